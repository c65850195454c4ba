/*
 * Shows the announcement from the configuration in a scrollable window. On start the worker
 * translates the text and hands it to the panel, which fits the scroll area to it.
 */
import { CloseType, PanelModule, paper, StageClosePanel } from '../../common';
import { markup, scroll } from '../../engine';
import { GraphWorker } from '../../framework';
import { AppConfig, t } from '../../tables';

/** The announcement text of the server entry. */
class UpdateDescriptionPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 95, insetX: 26, insetY: 132 });
  private readonly area = scroll(this.ground, { x: 24, y: 20, width: 582, height: 740 });
  private readonly text = markup(this.area.content, { look: 'paper', size: 25, leading: 8, width: 582, wrap: true });

  constructor() {
    super({ height: 912, title: t('公告'), closeType: CloseType.both });
  }

  /**
   * The order matters: the height can be measured once the text is in place, and the content needs
   * that height to scroll to the end of a long announcement. The offset of 0 shows the beginning
   * again, even after an earlier text was scrolled down.
   */
  setInfo(text: string): void {
    this.text.text = text;
    this.area.content.height = this.text.textHeight;
    this.area.offset = 0;
  }
}

class UpdateDescriptionGraphWorker extends GraphWorker<UpdateDescriptionPanel> {
  constructor(panel: UpdateDescriptionPanel) {
    super('UpdateDescriptionGraphWorker', panel);
  }

  startup(): void {
    // The server entry does not know the player's language: a text that the packs know is translated here.
    this.base.setInfo(t(AppConfig.Announce));
  }
}

export default class UpdateDescriptionModule extends PanelModule {
  readonly panel = new UpdateDescriptionPanel();
  private readonly worker = new UpdateDescriptionGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
