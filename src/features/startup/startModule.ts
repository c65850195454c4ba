import { Module } from '../../framework';
import { http, sdk } from '../../framework/data';
import { sock } from '../../model';
import { StartGraphWorker } from './startWorker';

/** Leads from the first frame into the hall, then watches the connection for as long as the client runs. */
export class StartModule extends Module {
  private readonly worker = new StartGraphWorker();
  override readonly dataWorkers = [sock, sdk, http];
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.startup();
  }
}
