import type { Player } from './player';

/** The badges of honour whose progress is noted when it happens, by their ids in the table. */
export enum Feat {
  arena = 2,
  coop = 4,
  vault = 8,
  circle = 10,
  survival = 11,
  solo = 12,
  lastBlow = 14,
}

export const featsOf = (player: Player) => player.part<Record<number, number>>('feats', () => ({}));

/** The most that was ever reached counts. */
export function noteFeat(player: Player, feat: Feat, reached = 1) {
  featsOf(player)[feat] = Math.max(featsOf(player)[feat] ?? 0, reached);
}
