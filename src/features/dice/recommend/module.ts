/*
 * Joins the champions' line-up panel to its worker and asks the server for the line-ups on start.
 */
import { PanelModule } from '../../../common';
import { send } from '../../../model';
import { RecommendDicePanel } from './panel';
import { RecommendDiceGraphWorker } from './worker';

/** Line-ups of the champions. */
export default class RecommendDiceModule extends PanelModule {
  readonly panel = new RecommendDicePanel();
  /**
   * Reads `panel`, so it must stay declared after it.
   */
  override readonly graphWorkers = [new RecommendDiceGraphWorker(this.panel)];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    send('LIKE_RECOMMEND_INFO');
  }
}
