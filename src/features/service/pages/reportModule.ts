/*
 * Joins the gazette's panel to its worker and names the background picture as an asset. Each start
 * runs the base start and then the worker's startup, which fills the list of headlines from the
 * table.
 */
import { PanelModule } from '../../../common';
import type { Asset } from '../../../engine';
import { AppConfig } from '../../../tables';
import { ReportNewsPanel } from './reportPanel';
import { ReportNewsGraphWorker } from './reportWorker';

/** The gazette: news, tips and letters of the kingdom. */
export default class ReportNewsModule extends PanelModule {
  static assets = (): Asset[] => [{ url: `${AppConfig.BG_URL}report_bg.png`, kind: 'picture' }];

  readonly panel = new ReportNewsPanel();
  private readonly worker = new ReportNewsGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
