import { day, untilNext, week } from '../counters';
import type { Context } from '../feature';
import { bonusToday, dailyBonuses } from './bonus';
import { isWeekend, untilWeekendEnds } from './calendars';
import { newcomer } from './event';
import { isFirstLetterRead } from './letters';
import { specialsOfWeek, specialToday } from './specials';

/** How long an event still runs; 0 when it does not. */
type Left = (context: Context) => number;

const forNewcomers: Left = (context) => newcomer(context).left;
const thisWeek: Left = ({ realm }) => untilNext(week, realm.now());
const atWeekends: Left = (context) => (isWeekend(context) ? untilWeekendEnds(context) : 0);
export const isForToday = (context: Context, id: number) => bonusToday(context) === id || specialToday(context.realm) === id;
const onItsDay =
  (id: number): Left =>
  (context) =>
    isForToday(context, id) ? untilNext(day, context.realm.now()) : 0;
const each = (left: Left, ...ids: number[]) => ids.map((id) => [id, left] as const);

/** The events that this server holds, by their ids in the activity table: presents first, then games, then offers. */
export const schedule = new Map<number, Left>([
  ...each(forNewcomers, 18, 67, 59, 63, 57, 2),
  ...each(atWeekends, 17, 44),
  ...[...dailyBonuses, ...specialsOfWeek].map((id) => [id, onItsDay(id)] as const),
  ...each(thisWeek, 60, 7, 10, 30, 41),
  [42, (context) => (isFirstLetterRead(context) ? thisWeek(context) : 0)],
  ...each(thisWeek, 31, 48, 43, 62, 33, 40, 47, 28, 34, 35),
  ...each(thisWeek, 3, 8, 21, 26, 45, 58, 64, 15, 27, 29),
  ...each(forNewcomers, 50, 55, 54, 52, 53),
  ...each(thisWeek, 49, 20, 14, 39, 61, 56, 32, 9, 13, 46, 22, 23, 24, 25, 65, 66),
]);

export const isRunning = (context: Context, id: number) => (schedule.get(id)?.(context) ?? 0) > 0;
