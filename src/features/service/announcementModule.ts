import { CloseType, PanelModule, paper, StageClosePanel } from '../../common';
import { markup, picture, scroll } from '../../engine';
import { AppConfig, t } from '../../tables';

/** What the publisher has to say. */
class UpdateDescriptionPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 70, across: 26, down: 96 });
  private readonly area = scroll(this.ground, { x: 28, y: 200, width: 574 });
  private readonly text = markup(this.area.content, { look: 'paper', size: 25, width: 574, wrap: true });

  constructor() {
    super({ title: t('公告'), closeType: CloseType.both });
    picture(this.ground, { src: `${AppConfig.BG_URL}notice_head.png`, centerX: 0, y: 14 });
  }

  setInfo(text: string): void {
    this.text.text = text;
    this.area.content.height = this.text.textHeight;
    this.area.height = Math.min(this.text.textHeight, 640);
    this.area.offset = 0;
    this.height = this.area.height + 330;
  }
}

export default class UpdateDescriptionModule extends PanelModule {
  readonly panel = new UpdateDescriptionPanel();

  override start(): void {
    this.panel.setInfo(AppConfig.Announce);
    super.start();
  }
}
