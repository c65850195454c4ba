/*
 * Works out which events run for a player and how long each has left, and closes claim commands
 * and red dots while their event does not run. The `schedule` map ties an event id to a function
 * that computes the time left from the context, and `isRunning` takes anything above 0 as running.
 * `whileRunning` and `litWhileRunning` wrap whole tables of handlers around that check. No result
 * is stored here, so an answer follows the realm's clock and the player's state at the moment of
 * the call.
 */
import { unlocks } from '../../../content/tables/unlocks';
import { ActivityEnum, type ActivityName, type CommandName, type RedDot } from '../../../src/protocol';
import { day, untilNext, week } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { bonusToday, dailyBonuses } from './bonus';
import { fortnight, isWeekend, untilDailyStartsOver, untilWeekendEnds } from './calendars';
import { newcomer, secondWeekLeft } from './event';
import { isFirstLetterRead } from './letters';
import { Special, specialsOfWeek, specialToday } from './specials';

/** How long an event still runs; 0 when it does not. */
type TimeLeft = (context: Context) => number;

const forNewcomers: TimeLeft = (context) => newcomer(context).left;
const thisWeek: TimeLeft = ({ realm }) => untilNext(week, realm.now());
const thisFortnight: TimeLeft = ({ realm }) => untilNext(fortnight, realm.now());
/**
 * `lengthOf` recognises this function and `thisFortnight` by identity, so the map has to hold
 * these very constants; wrapping one in another arrow function would make its events count as a
 * week long.
 */
const atWeekends: TimeLeft = (context) => (isWeekend(context) ? untilWeekendEnds(context) : 0);
/**
 * The specials fill only Monday to Thursday, so on Friday `specialToday` gives undefined, which
 * equals no id.
 */
const isForToday = (context: Context, id: number) => bonusToday(context) === id || specialToday(context.realm) === id;
/**
 * Takes the id first because a `TimeLeft` receives nothing but the context. On the event's own day
 * it counts down to the next day, on other days it gives 0.
 */
const onItsDay =
  (id: number): TimeLeft =>
  (context) =>
    isForToday(context, id) ? untilNext(day, context.realm.now()) : 0;
/** The duel ranking counts wins of the ban mode. */
const withBanMode: TimeLeft = (context) => (context.player.record.level >= unlocks.ban.level ? thisWeek(context) : 0);
/**
 * Until the first letter is read this gives 0, which also keeps `LETTER_TIP` dark, since
 * `eventOfDot` ties that dot to the same event.
 */
const afterFirstLetter: TimeLeft = (context) => (isFirstLetterRead(context) ? thisWeek(context) : 0);
/**
 * Pairs every name's id with one shared function, in the [key, value] form that the Map
 * constructor takes. If two entries had the same id, the later function would win but keep the
 * earlier place in the order.
 */
const each = (left: TimeLeft, ...names: ActivityName[]) => names.map((name) => [ActivityEnum[name], left] as const);

/** The events that this server holds, by their ids in the activity table: presents first, then games, then offers. */
export const schedule = new Map<number, TimeLeft>([
  ...each(
    forNewcomers,
    'Activity_GrowUp',
    'NEW_Activity_NoviceLogin',
    'Activity_Novice',
    'Activity_Legend',
    'Activity_Newer_Cup',
  ),
  ...each(secondWeekLeft, 'NEW_Activity_Awakening'),
  ...each(atWeekends, 'Activity_Weekend_Sign', 'Activity_TASK_DOUBLE'),
  ...[...dailyBonuses, ...specialsOfWeek].map((id) => [id, onItsDay(id)] as const),
  ...each(untilDailyStartsOver, 'Activity_New_Sign'),
  ...each(thisWeek, 'Activity_Win_Fight', 'Activity_Christmas', 'Activity_NEW_LETTER'),
  ...each(withBanMode, 'Activity_DUEL'),
  ...each(afterFirstLetter, 'Activity_LAST_LETTER'),
  ...each(thisFortnight, 'Activity_MIDSIGN'),
  ...each(
    thisWeek,
    'Activity_OUTING',
    'Activity_StayingUp',
    'Activity_Awakening',
    'Activity_JIG',
    'Activity_CollectWord',
    'Activity_Lantern',
    'Activity_WISHING_TREE',
    'Activity_LUCKSIGN',
    'Activity_LUCKY_DICE',
  ),
  ...each(
    thisWeek,
    'Activity_Lucky_Card',
    'Activity_ROUND_TABLE',
    'Activity_Wish',
    'Activity_UNDERGROUND',
    'Activity_BLIND_BOX',
    'Activity_SeekingTreasures',
    'NEW_Activity_YearTurn',
    'Activity_Lucky_Player',
    'Activity_New_Lucky_Charm',
    'Activity_FORTUNECAT',
  ),
  ...each(
    forNewcomers,
    'Activity_New_FORTUNECAT',
    'Activity_New_OpenChest',
    'Activity_New_ContinuousRecharge',
    'Activity_Double_Diamonds',
    'Activity_Box_Discount',
  ),
  ...each(
    thisWeek,
    'Activity_LuckyDiscount',
    'Activity_Good',
    'Activity_Gift',
    'Activity_Fragment',
    'Activity_Box',
    'Activity_ChestGift',
    'Activity_FESTIVAL',
    'Activity_Consume',
    'Activity_Halloween_Consume',
    'Activity_ContinuousRecharge',
    'Activity_RiChong',
    'Activity_LeiChong',
    'Activity_RiXiao',
    'Activity_LeiXiao',
    'NEW_Activity_CriticalRank',
    'NEW_Activity_Admittance',
  ),
]);

/** How long it runs from its first day to its last. */
export function lengthOf(context: Context, id: number) {
  // Compares the function itself and does not call it, so a weekend event has its length of two
  // days on a Wednesday too.
  const left = schedule.get(id);
  if (left === thisFortnight) return fortnight;
  if (left === atWeekends) return 2 * day;
  // Depends on today: on a Tuesday the id of `Special.doubleDiamonds` gives a day, on a Monday it
  // gives a week. Newcomers' events and ids that are not in the schedule come out as a week as
  // well.
  return isForToday(context, id) ? day : week;
}

/**
 * An id without an entry counts as 0 left, so an unknown event is simply not running.
 */
export const isRunning = (context: Context, id: number) => (schedule.get(id)?.(context) ?? 0) > 0;

/** The claim commands of the events that come to an end: unclaimed rewards lapse with them. */
const claimCommandsOf: { [A in ActivityName]?: CommandName[] } = {
  Activity_Weekend_Sign: ['WEEKEND_SING_GET_REWARD', 'WEEKEND_SING_BOUND_GET_REWARD'],
  Activity_GrowUp: [
    'ACTIVITY_GROWUP_GET_TASK_REWARD',
    'ACTIVITY_GROWUP_GET_ACTIVE_REWARD',
    'ACTIVITY_GROWUP_GET_SIGN_REWARD',
    'ACTIVITY_GROWUP_GET_FREE_REWARD',
  ],
  Activity_New_FORTUNECAT: ['NEW_FORTUNECAT_REWARD'],
  Activity_New_ContinuousRecharge: ['NEW_CONTINUOUS_RECHARGE_GET', 'NEW_CONTINUOUS_RECHARGE_LOADING'],
  Activity_New_OpenChest: ['NEW_OPENCHEST_GETREWARD'],
  Activity_Legend: ['LEGEND_DICE_GET'],
  Activity_Novice: ['NOVICE_COMBINATION_GET'],
  NEW_Activity_Awakening: ['NEW_AWAKENING_TASK_GET', 'NEW_AWAKENING_ACTIVITY_GET'],
  NEW_Activity_NoviceLogin: ['NOVICELOGIN_GET_REWARDS'],
};

/** The same commands, but those that pay are refused while their event does not run. */
export function whileRunning(commands: Commands): Commands {
  const guarded = Object.entries(claimCommandsOf).flatMap(([activity, names]) =>
    names.map((name) => {
      // The check sits inside the handler, so it is made at every request and not once when the
      // table is built. `never` as the request type lets one wrapper stand in for handlers whose
      // requests differ.
      const handler = (context: Context, request: never) =>
        isRunning(context, ActivityEnum[activity as ActivityName]) ? commands[name]?.(context, request) : refuse('活动已结束');
      return [name, handler];
    }),
  );
  // The guarded handlers are spread last so that they replace the plain ones of the same name. The
  // table passed in stays unchanged.
  return { ...commands, ...Object.fromEntries(guarded) };
}

/** The events that do not always run, by their dots. */
const eventOfDot: { [D in RedDot]?: number } = {
  WEEKEND_SIGN_Tip: ActivityEnum.Activity_Weekend_Sign,
  ACTIVITY_GROW_Tip: ActivityEnum.Activity_GrowUp,
  LETTER_TIP: ActivityEnum.Activity_LAST_LETTER,
  NEW_FORTUNECAT_TIP_ID: ActivityEnum.Activity_New_FORTUNECAT,
  NEW_NOVICEZS_TIP: Special.firstDiamonds,
  NEW_NOVICECA_TIP: Special.firstChests,
  NEW_CONTINUOUS_TIP: ActivityEnum.Activity_New_ContinuousRecharge,
  OPENCHEST_TIP_ID: ActivityEnum.Activity_New_OpenChest,
  LEGEND_TIP: ActivityEnum.Activity_Legend,
  NOVICE_COM_TIP: ActivityEnum.Activity_Novice,
  NEW_AWAKENING_TIP: ActivityEnum.NEW_Activity_Awakening,
  NOVICELOGIN_TIP_ID: ActivityEnum.NEW_Activity_NoviceLogin,
};

/** The same dots, but dark while their event does not run. */
export function litWhileRunning(dots: RedDots): RedDots {
  // `&&` stops at an event that is not running, so the dot's own check is then not evaluated at
  // all.
  const guarded = Object.entries(eventOfDot).map(([name, id]) => [
    name,
    (context: Context) => isRunning(context, id) && dots[name as RedDot]?.(context),
  ]);
  // As with the commands, the order of the spreads matters: the other way round, the unguarded
  // dots would win.
  return { ...dots, ...Object.fromEntries(guarded) };
}
