/*
 * Ties the mailbox panel to its worker and asks for the letters at every start, once the base
 * class has started.
 */
import { PanelModule } from '../../common';
import { MailboxPanel } from './mailboxPanel';
import { MailboxGraphWorker } from './mailboxWorker';

export default class MailModule extends PanelModule {
  readonly panel = new MailboxPanel();
  private readonly worker = new MailboxGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    this.worker.refresh();
  }
}
