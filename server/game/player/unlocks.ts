/*
 * Compares a player's level with the one that the table sets for an unlock; reaching it exactly is
 * enough.
 */
import { unlocks } from '../../../content/tables/unlocks';
import { refuse } from '../feature';
import type { Player } from './player';

export type Unlock = keyof typeof unlocks;

export const levelTooLow = '等级不足';

export const hasUnlocked = ({ record }: Player, unlock: Unlock): boolean => record.level >= unlocks[unlock].level;

export function requireUnlocked(player: Player, unlock: Unlock): void {
  if (!hasUnlocked(player, unlock)) refuse(levelTooLow);
}
