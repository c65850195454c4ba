import { CloseType, PanelModule, paper, StageClosePanel } from '../../common';
import { markup, scroll } from '../../engine';
import { AppConfig, t } from '../../tables';

/** What the publisher has to say. */
class UpdateDescriptionPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 90, across: 26, down: 122 });
  private readonly area = scroll(this.ground, { x: 18, y: 15, width: 594, height: 758 });
  private readonly text = markup(this.area.content, { look: 'paper', size: 25, width: 594, wrap: true });

  constructor() {
    super({ height: 912, title: t('公告'), closeType: CloseType.both });
  }

  setInfo(text: string): void {
    this.text.text = text;
    this.area.content.height = this.text.textHeight;
    this.area.offset = 0;
  }
}

export default class UpdateDescriptionModule extends PanelModule {
  readonly panel = new UpdateDescriptionPanel();

  override start(): void {
    super.start();
    this.panel.setInfo(AppConfig.Announce);
  }
}
