import { unlocks } from '../../../content/tables/unlocks';
import type { CommandName } from '../../../src/protocol';
import type { RedDot } from '../../../src/tables';
import { day, untilNext, week } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { bonusToday, dailyBonuses } from './bonus';
import { isWeekend, untilWeekendEnds } from './calendars';
import { newcomer, secondWeekLeft } from './event';
import { isFirstLetterRead } from './letters';
import { Special, specialsOfWeek, specialToday } from './specials';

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
  ...each(forNewcomers, 18, 67, 59, 57, 2),
  [63, secondWeekLeft],
  ...each(atWeekends, 17, 44),
  ...[...dailyBonuses, ...specialsOfWeek].map((id) => [id, onItsDay(id)] as const),
  ...each(thisWeek, 60, 7, 10, 41),
  // It counts wins of the ban mode.
  [30, (context) => (context.player.record.level >= unlocks.ban.level ? thisWeek(context) : 0)],
  [42, (context) => (isFirstLetterRead(context) ? thisWeek(context) : 0)],
  ...each(thisWeek, 31, 48, 43, 62, 33, 40, 47, 28, 34, 35),
  ...each(thisWeek, 3, 8, 21, 26, 45, 58, 64, 15, 27, 29),
  ...each(forNewcomers, 50, 55, 54, 52, 53),
  ...each(thisWeek, 49, 20, 14, 39, 61, 56, 32, 9, 13, 46, 22, 23, 24, 25, 65, 66),
]);

export const isRunning = (context: Context, id: number) => (schedule.get(id)?.(context) ?? 0) > 0;

/** What pays in the events that come to an end, by their ids: unclaimed rewards lapse with them. */
const payingIn: Record<number, CommandName[]> = {
  17: ['WEEKEND_SING_GET_REWARD', 'WEEKEND_SING_BOUND_GET_REWARD'],
  18: [
    'ACTIVITY_GROWUP_GET_TASK_REWARD',
    'ACTIVITY_GROWUP_GET_ACTIVE_REWARD',
    'ACTIVITY_GROWUP_GET_SIGN_REWARD',
    'ACTIVITY_GROWUP_GET_FREE_REWARD',
  ],
  50: ['NEW_FORTUNECAT_REWARD'],
  54: ['NEW_CONTINUOUS_RECHARGE_GET', 'NEW_CONTINUOUS_RECHARGE_LOADING'],
  55: ['NEW_OPENCHEST_GETREWARD'],
  57: ['LEGEND_DICE_GET'],
  59: ['NOVICE_COMBINATION_GET'],
  63: ['NEW_AWAKENING_TASK_GET', 'NEW_AWAKENING_ACTIVITY_GET'],
  67: ['NOVICELOGIN_GET_REWARDS'],
};

/** The same commands, but those that pay are refused while their event does not run. */
export function whileRunning(commands: Commands): Commands {
  const guarded = Object.entries(payingIn).flatMap(([id, names]) =>
    names.map((name) => {
      const handler = (context: Context, request: never) =>
        isRunning(context, Number(id)) ? commands[name]?.(context, request) : refuse('活动已结束');
      return [name, handler];
    }),
  );
  return { ...commands, ...Object.fromEntries(guarded) };
}

/** The events that do not always run, by their dots. */
const eventOfDot: { [D in RedDot]?: number } = {
  WEEKEND_SIGN_Tip: 17,
  ACTIVITY_GROW_Tip: 18,
  LETTER_TIP: 42,
  NEW_FORTUNECAT_TIP_ID: 50,
  NEW_NOVICEZS_TIP: Special.firstDiamonds,
  NEW_NOVICECA_TIP: Special.firstChests,
  NEW_CONTINUOUS_TIP: 54,
  OPENCHEST_TIP_ID: 55,
  LEGEND_TIP: 57,
  NOVICE_COM_TIP: 59,
  NEW_AWAKENING_TIP: 63,
  NOVICELOGIN_TIP_ID: 67,
};

/** The same dots, but an event that cannot be opened calls for nobody. */
export function litWhileRunning(dots: RedDots): RedDots {
  const guarded = Object.entries(eventOfDot).map(([name, id]) => [
    name,
    (context: Context) => isRunning(context, id) && dots[name as RedDot]?.(context),
  ]);
  return { ...dots, ...Object.fromEntries(guarded) };
}
