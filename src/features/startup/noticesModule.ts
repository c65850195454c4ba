import { Module } from '../../framework';
import { userInfo } from '../../model';
import { anniversaryPicture } from './notices';
import { LoginNotifyGraphWorker } from './noticesWorker';

/** Shows what is new, window by window, once the player is in the hall. */
export class LoginNotifyModule extends Module {
  static assets = () => (userInfo.activitytip === 0 ? [{ url: anniversaryPicture(), kind: 'picture' as const }] : []);
  private readonly worker = new LoginNotifyGraphWorker();
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.showPanel();
  }
}
