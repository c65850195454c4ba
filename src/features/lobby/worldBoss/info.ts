import type { Leader } from '../../../common';
import { holding, keep } from '../../../model';
import { BossPhase, type Message } from '../../../protocol';

export class WorldBossInfo extends holding('WorldBoss') {
  /** Whether the player has to wait for the next attack. */
  get isWaiting(): boolean {
    return this.resetstate !== 0;
  }

  /** An advert would end the wait. */
  get canWatch(): boolean {
    return this.isWaiting && this.type === BossPhase.present && this.advertisementstate === 1;
  }
}

export const worldBossInfo = keep(new WorldBossInfo(), { WORLD_BOSS_INFO: 'whole' }, ['cdtime', 'boostypecdtime']);

/** Converts a player of the ranking for boards and ranking windows. */
export const byDamage = (one: Message<'WoldBossRank'>): Leader => ({
  ...one,
  place: one.ranking,
  monthlycard: one.monthcard,
  monthlycardbig: one.monthcardbig,
  value: one.damage,
});
