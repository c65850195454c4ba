/*
 * Puts the task window together: one panel with three tabs, a controller for the window and one
 * for each tab. Starting it opens the wanted tab through the window's controller.
 */
import { PanelModule } from '../../common';
import { queue, sdk } from '../../framework/data';
import { sock } from '../../model';
import { AppConfig } from '../../tables';
import { AchieveGraphWorker } from './achieveWorker';
import { DailyTabGraphWorker } from './dailyWorker';
import { TaskPanel } from './panel';
import { WeeklyTabGraphWorker } from './weeklyWorker';
import { TaskGraphWorker } from './worker';

export default class TaskModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}jiemian4.png`, kind: 'picture' as const }];
  /**
   * Fields initialise in order, so the panel must stand before the controllers that take it or its
   * tabs.
   */
  readonly panel = new TaskPanel();
  override readonly dataWorkers = [sock, queue, sdk];
  private readonly worker = new TaskGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new DailyTabGraphWorker(this.panel.daily),
    new WeeklyTabGraphWorker(this.panel.weekly),
    new AchieveGraphWorker(this.panel.achieve),
  ];

  /** The number of the tab to begin with: daily, weekly, achievements. */
  override start(tab = 0): void {
    super.start();
    this.worker.startup(tab);
  }
}
