/*
 * Keeps three sets of counters for each player: one without a period, one for the day and one for
 * the week. `count` raises all three together, and `countOf` reads the one that is asked for.
 */
import { day, week } from './clock';
import type { Player } from './player';

/** What tasks and achievements count. */
export type Deed =
  | 'battles'
  | 'wins'
  | 'coops'
  | 'summons'
  | 'bosses'
  | 'chests'
  | 'upgrades'
  | 'adverts'
  | 'purchases'
  | 'logins'
  | 'awakenings'
  | 'shares'
  /** Bought with diamonds: king's chests, and the points that all royal chests bring. */
  | 'kingsChests'
  | 'chestPoints'
  | 'money'
  | 'diamonds';

/**
 * A deed that has never been counted has no entry, and readers take that as 0.
 */
type Counts = Partial<Record<Deed, number>>;

export { day, untilNext, week } from './clock';

const total = (player: Player) => player.part<Counts>('deeds', () => ({}));
const today = (player: Player, now: number) => player.periodic<Counts>('deedsToday', day, now, () => ({}));
const thisWeek = (player: Player, now: number) => player.periodic<Counts>('deedsOfWeek', week, now, () => ({}));

/**
 * `times` is for deeds done several at once: a die raised by four levels in one command counts as
 * four upgrades.
 */
export function count(player: Player, now: number, deed: Deed, times = 1) {
  for (const counts of [total(player), today(player, now), thisWeek(player, now)]) counts[deed] = (counts[deed] ?? 0) + times;
}

export const countOf = (player: Player, now: number, deed: Deed, period?: 'day' | 'week') =>
  (period === 'day' ? today(player, now) : period === 'week' ? thisWeek(player, now) : total(player))[deed] ?? 0;
