import { CloseType, PanelModule, paper, StageClosePanel } from '../../common';
import { markup, scroll } from '../../engine';
import { AppConfig, t } from '../../tables';

/** What the publisher has to say. */
class UpdateDescriptionPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 95, across: 26, down: 132 });
  private readonly area = scroll(this.ground, { x: 24, y: 20, width: 582, height: 740 });
  private readonly text = markup(this.area.content, { look: 'paper', size: 25, leading: 8, width: 582, wrap: true });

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
    // The server entry does not know the player's language: a text that the packs know is translated here.
    this.panel.setInfo(t(AppConfig.Announce));
    super.start();
  }
}
