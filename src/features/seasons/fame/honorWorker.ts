/*
 * Loads the player's honours into their tab and claims their rewards. A tap on a ready honour
 * keeps its state object and sends its id; the accepted reply shows the reward, marks that same
 * object as claimed and starts the animation on its card.
 */
import { getArticle, showArticleTip, TabGraphWorker } from '../../../common';
import { type HonorState, honorList, send } from '../../../model';
import { RewardState } from '../../../protocol';

import type { HonorTabContainer } from './honors';

export class HonorTCGraphWorker extends TabGraphWorker<HonorTabContainer> {
  private claimed: HonorState | undefined;

  constructor(tab: HonorTabContainer) {
    super('HonorTCGraphWoker', tab);
    this.onReplyWhileShown('HONOR_LIST', () => tab.setInfo(honorList.list));
    this.onAcceptedWhileShown('HONOR_GET', ({ reward }) => {
      getArticle(reward);
      if (!this.claimed) return;
      // Its card may be out of sight, or scroll away before the animation ends.
      this.claimed.status = RewardState.claimed;
      // The status has to be set before this, because the card is redrawn from the same object
      // when the burst ends.
      tab.startAni(this.claimed);
    });
    tab.on('.honor.get.reward', (state: HonorState) => {
      if (state.status !== RewardState.ready) return;
      this.claimed = state;
      send('HONOR_GET', { id: state.id });
    });
    tab.on('.honor.show.reward', ({ honor }: HonorState) => honor && showArticleTip(honor.rewardVo));
  }

  protected override ask(): void {
    send('HONOR_LIST');
  }
}
