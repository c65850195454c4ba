/*
 * Builds the reward window with one worker for the window and one for each tab, all sharing the
 * same panel.
 */
import { PanelModule } from '../../../common';
import { WorldBossRewardWindow } from './rewardWindow';
import { PersonRewardTCGraphWorker, RankRewardTCGraphWorker, WorldBossRewardGraphWorker } from './rewardWorker';

/** What a player's damage to the boss, and his place among all, bring. */
export default class WorldBossRewardModule extends PanelModule {
  readonly panel = new WorldBossRewardWindow();
  private readonly worker = new WorldBossRewardGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RankRewardTCGraphWorker(this.panel.rank),
    new PersonRewardTCGraphWorker(this.panel.person),
  ];

  /**
   * The tab may come as text: "1" opens tab 1, while text that is not a number parses to NaN and
   * falls back to 0.
   */
  override start(tab: number | string = 0): void {
    super.start();
    this.worker.startup(Number.parseInt(`${tab}`, 10) || 0);
  }
}
