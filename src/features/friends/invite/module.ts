/*
 * Shows the invitation panel and asks for its data each time it starts.
 */
import { PanelModule } from '../../../common';
import { AppConfig } from '../../../tables';
import { InviteFriendGraphWorker } from './inviteWorker';
import { InviteFriendPanel } from './panels';

export default class InviteFriendModule extends PanelModule {
  /**
   * A function, so `BG_URL` is read when the assets are asked for and not when the class is
   * loaded.
   */
  static assets = () =>
    ['bind_gfit_bg.png', 'invite_share_bg.jpg'].map((file) => ({ url: AppConfig.BG_URL + file, kind: 'picture' as const }));
  readonly panel = new InviteFriendPanel();
  /**
   * Must stay below `panel`, because fields are initialised in order.
   */
  private readonly worker = new InviteFriendGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
