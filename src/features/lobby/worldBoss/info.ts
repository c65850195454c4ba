import type { Leader } from '../../../common';
import { bindReplies, messageModel } from '../../../model';
import { BossPhase, type Message } from '../../../protocol';

export class WorldBossInfo extends messageModel('WorldBoss') {
  /** Whether the player has to wait for the next attack. */
  get isWaiting(): boolean {
    return this.resetstate !== 0;
  }

  /** Whether an advert would end the wait. */
  get canWatch(): boolean {
    return this.isWaiting && this.type === BossPhase.present && this.advertisementstate === 1;
  }
}

export const worldBossInfo = bindReplies(new WorldBossInfo(), { WORLD_BOSS_INFO: 'whole' }, ['cdtime', 'boostypecdtime']);

/** Converts a player of the ranking for boards and ranking windows. */
export const leaderOf = (one: Message<'WoldBossRank'>): Leader => ({
  ...one,
  place: one.ranking,
  monthlycard: one.monthcard,
  monthlycardbig: one.monthcardbig,
  value: one.damage,
});
