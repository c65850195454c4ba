/*
 * Assembles the friend manager from its panel, one worker for the frame and one for each tab page.
 */
import { PanelModule } from '../../../common';
import { queue } from '../../../framework/data';
import { sock } from '../../../model';
import { FriendManagerPanel } from './managerPanel';
import { FriendManagerGraphWorker } from './managerWorker';
import { ApplyTCGraphWorker, BlackTCGraphWorker, RecommendTCGraphWorker } from './tabWorkers';

export default class FriendManagerModule extends PanelModule {
  readonly panel = new FriendManagerPanel();
  override readonly dataWorkers = [sock, queue];
  /**
   * Kept in a field of its own because `start` has to call its `startup`. It must stand after
   * `panel` and before `graphWorkers`, which use each other in that order.
   */
  private readonly worker = new FriendManagerGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RecommendTCGraphWorker(this.panel.recommend),
    new ApplyTCGraphWorker(this.panel.apply),
    new BlackTCGraphWorker(this.panel.black),
  ];

  /** `tab`: 0 for strangers, 1 for applications, 2 for blocked players. */
  override start(tab = 0): void {
    super.start();
    this.worker.startup(tab);
  }
}
