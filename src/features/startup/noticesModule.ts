import { Module } from '../../framework';
import { LoginNotifyGraphWorker } from './notices';

/** Shows what is new, window by window, once the player is in the hall. */
export class LoginNotifyModule extends Module {
  private readonly worker = new LoginNotifyGraphWorker();
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.showPanel();
  }
}
