import { day, periodOf, periodStart } from '../clock';

export const seasonTime = 30 * day;
export const seasonIndex = (now: number) => periodOf(seasonTime, now);
export const seasonEnd = (now: number) => periodStart(seasonTime, seasonIndex(now) + 1);
/** The last moment of the season, for clients that show its date as the last day. */
export const seasonLast = (now: number) => seasonEnd(now) - 1;
/** The numbers of seasons run from 1 to 12, and then start over. */
export const seasonNumber = (now: number) => 1 + (seasonIndex(now) % 12);
