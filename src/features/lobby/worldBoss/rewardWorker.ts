/*
 * Fills the tabs of the reward window and handles claims. Each tab's worker sends its request in
 * `ask` and passes the entries of the accepted reply to its tab. The window's worker opens the
 * wanted tab and keeps the red dot in step with `redDots`.
 */
import { getArticle, TabGraphWorker } from '../../../common';
import { GraphWorker } from '../../../framework';
import { onReply, redDots, send } from '../../../model';
import { RewardState } from '../../../protocol';
import type { Band, Goal, RewardTab, WorldBossRewardWindow } from './rewardWindow';

export class PersonRewardTCGraphWorker extends TabGraphWorker<RewardTab<Goal>> {
  constructor(tab: RewardTab<Goal>) {
    super('PersonRewardTCGraphWorker', tab);
    this.onAcceptedWhileShown('WORLD_BOSS_TASK_INFO', ({ rewards }) => tab.setInfo(rewards), { refusal: 'ignored' });
    // The list is requested anew after a claim, so the changed status comes from the server and is
    // not guessed here.
    this.onAcceptedWhileShown('WORLD_BOSS_TASK_GET', ({ articlelist }) => {
      this.ask();
      getArticle(articlelist);
    });
    // Only a goal that is ready is claimed; a tap in any other state sends nothing.
    tab.on('.claim', ({ id, status }: Goal) => status === RewardState.ready && send('WORLD_BOSS_TASK_GET', { id }));
  }

  protected override ask(): void {
    send('WORLD_BOSS_TASK_INFO');
  }
}

export class RankRewardTCGraphWorker extends TabGraphWorker<RewardTab<Band>> {
  constructor(tab: RewardTab<Band>) {
    super('RankRewardTCGraphWorker', tab);
    this.onAcceptedWhileShown('WORLD_BOSS_RANK_REWARD_INFO', ({ rewardlist }) => tab.setInfo(rewardlist), { refusal: 'ignored' });
  }

  protected override ask(): void {
    send('WORLD_BOSS_RANK_REWARD_INFO');
  }
}

export class WorldBossRewardGraphWorker extends GraphWorker<WorldBossRewardWindow> {
  constructor(panel: WorldBossRewardWindow) {
    super('WorldBossRewardGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTip());
  }

  /**
   * The dot is set right here as well, since a tip that arrived earlier would otherwise stay
   * unseen until the next NEW_TIP.
   */
  startup(tab: number): void {
    this.base.norTab.open(tab);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('World_Boss_Personal_Red'));
  }
}
