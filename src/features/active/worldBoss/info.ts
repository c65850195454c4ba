/*
 * Holds the state of the world boss as one object for its screens to share, and turns entries of
 * the damage ranking into leader board rows whose value and detail both come from the damage.
 */
import { type Leader, type Ranked, rich } from '../../../common';
import { holding, keep } from '../../../model';
import type { Message } from '../../../protocol';

export class WorldBossInfo extends holding('WorldBoss') {}

export const worldBossInfo = keep(new WorldBossInfo(), { WORLD_BOSS_INFO: 'whole' }, ['cdtime', 'boostypecdtime']);

/** A player as boards and rankings know him. */
export const byDamage = (one: Message<'WoldBossRank'>): Leader & Ranked => ({
  ...one,
  place: one.ranking,
  monthlycard: one.monthcard,
  monthlycardbig: one.monthcardbig,
  value: one.damage,
  detail: damageDone(one.damage),
});

export const damageDone = (damage: number) => rich('造成伤害', damage);
