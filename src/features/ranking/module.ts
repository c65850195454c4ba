/*
 * Joins the ranking window to its workers, which share one panel; `start` runs the common start
 * first and then opens the tab asked for.
 */
import { PanelModule } from '../../common';
import { BattleRankPanel } from './rankPanel';
import { BattleRankGraphWorker, boardWorkers } from './worker';

export default class BattleRankModule extends PanelModule {
  readonly panel = new BattleRankPanel();
  override readonly graphWorkers = [new BattleRankGraphWorker(this.panel), ...boardWorkers(this.panel)];

  /** `tab`: 0 for crowns, 1 for trophies, 2 for pairs. */
  override start(tab = 0): void {
    super.start();
    this.panel.norTab.open(tab);
  }
}
