import { PanelModule } from '../../../common';
import { WorldBossRewardWindow } from './rewardWindow';
import { PersonRewardTCGraphWorker, RankRewardTCGraphWorker, WorldBossRewardGraphWorker } from './rewardWorker';

/** The rewards for a player's damage to the boss, and for their place in the ranking. */
export default class WorldBossRewardModule extends PanelModule {
  readonly panel = new WorldBossRewardWindow();
  private readonly worker = new WorldBossRewardGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RankRewardTCGraphWorker(this.panel.rank),
    new PersonRewardTCGraphWorker(this.panel.person),
  ];

  override start(tab: number | string = 0): void {
    super.start();
    this.worker.startup(Number.parseInt(`${tab}`, 10) || 0);
  }
}
