import { day, evening, taskWeek, week } from '../clock';
import { isAllRaised } from '../dice/collection';
import { capped, largestCount } from './limits';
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

type Counts = Partial<Record<Deed, number>>;

/** Periods over which deeds are counted, besides the total. An evening runs from one draw to the next. */
export type Period = 'day' | 'week' | 'taskWeek' | 'evening';

const total = (player: Player) => player.part<Counts>('deeds', () => ({}));
const periods: Record<Period, (player: Player, now: number) => Counts> = {
  day: (player, now) => player.periodic('deedsToday', day, now, () => ({})),
  week: (player, now) => player.periodic('deedsOfWeek', week, now, () => ({})),
  taskWeek: (player, now) => player.numbered('deedsOfTaskWeek', taskWeek(now), () => ({})),
  evening: (player, now) => player.numbered('deedsOfEvening', evening(now), () => ({})),
};

/** What was last counted on a day and in a week that are over. Each is handed over once. */
export const takeLastCounts = (player: Player, now: number) => ({
  day: player.takePast<Counts>('deedsToday', day, now),
  week: player.takePast<Counts>('deedsOfWeek', week, now),
});

export function count(player: Player, now: number, deed: Deed, times = 1) {
  for (const counts of [total(player), ...Object.values(periods).map((countsOf) => countsOf(player, now))])
    counts[deed] = capped((counts[deed] ?? 0) + times);
}

/** When nothing is left to upgrade or awaken, tasks that ask for it count as done. */
export function countOf(player: Player, now: number, deed: Deed, period?: Period): number {
  if ((deed === 'upgrades' || deed === 'awakenings') && isAllRaised(player, deed)) return largestCount;
  return (period ? periods[period](player, now) : total(player))[deed] ?? 0;
}
