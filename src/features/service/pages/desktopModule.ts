/*
 * Shows a single guide picture in a window and, at every start, sends the request that clears the
 * matching red dot. The module builds the panel and the worker and calls the worker's startup
 * after the base start.
 */
import { PanelModule, StageClosePanel } from '../../../common';
import type { Asset } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { send } from '../../../model';
import { MenuPage } from '../../../protocol';
import { AppConfig } from '../../../tables';

/**
 * A function, so that BG_URL is read when it is needed; the asset list and the panel both use it
 * and so name the same file.
 */
const guidePicture = () => `${AppConfig.BG_URL}we_chat_bg.png`;

class WeChatPanel extends StageClosePanel {
  constructor() {
    super({ picture: guidePicture() });
  }
}

class WeChatGraphWorker extends GraphWorker<WeChatPanel> {
  constructor(panel: WeChatPanel) {
    super('WeChatGraphWorker', panel);
  }

  /** Clears the red dot of the guide's menu entry. */
  startup(): void {
    send('REMOVE_REPORT_TIP', { type: MenuPage.desktopGuide });
  }
}

/** The guide to putting a shortcut to the game on the desktop. */
export default class WeChatModule extends PanelModule {
  static assets = (): Asset[] => [{ url: guidePicture(), kind: 'picture' }];

  readonly panel = new WeChatPanel();
  private readonly worker = new WeChatGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
