import { PanelModule, StageClosePanel } from '../../../common';
import type { Asset } from '../../../engine';
import { send } from '../../../model';
import { MenuPage } from '../../../protocol';
import { AppConfig } from '../../../tables';

const guide = () => `${AppConfig.BG_URL}we_chat_bg.png`;

class WeChatPanel extends StageClosePanel {
  constructor() {
    super({ picture: guide() });
  }
}

/** Shows how the game gets a place on the desktop. */
export default class WeChatModule extends PanelModule {
  static assets = (): Asset[] => [{ url: guide(), kind: 'picture' }];

  readonly panel = new WeChatPanel();

  override start(): void {
    super.start();
    send('REMOVE_REPORT_TIP', { type: MenuPage.desktopGuide });
  }
}
