/*
 * Joins the settings window to its worker, which needs `panel` built first, and starts the worker
 * after the base module.
 */
import { PanelModule } from '../../common';
import { InstallPanel } from './settingsPanel';
import { InstallGraphWorker } from './settingsWorker';

export default class InstallModule extends PanelModule {
  readonly panel = new InstallPanel();
  private readonly worker = new InstallGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
