/*
 * Hands out rewards for being there, through several calendars that differ in what they count:
 * places in a week, visits in a fortnight, days ever logged in, the two days of a weekend, or
 * hours of today. For each, an info command turns counters and claims into states, and a claim
 * command tests the same condition again before it grants anything. The daily and the outing
 * calendar share `sign`, which also makes up missed days. Visits are noted apart from claims by
 * `countVisit`, and the red dots follow from the same states.
 */
import { diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { missedDay, OutingClaim, RewardState, SignClaim, VigilPhase } from '../../../src/protocol';
import { day, hour, periodOf, periodStart, timeInto, untilNext, week } from '../clock';
import { anyReady, type Commands, type Context, checkAdverts, type Realm, type RedDots, refuse } from '../feature';
import { countOf } from '../player/counters';
import { grant, type Item, take } from '../player/items';
import { claimed, ready, stateOf } from '../player/progress';
import { claim } from '../rewards';
import { claimsOf, endOfWeek, newcomer, newcomerDays, startOfWeek } from './event';

// Rewards for logging in: each kind of calendar counts days in its own way.

const item = (id: number, num: number): Item => ({ id, num });

/**
 * The place in the list is the day's index, 0 to 6. Its length also sets how many signed days the
 * bonus needs.
 */
const signDays = [
  item(gold, 200),
  item(diamond, 10),
  item(ironChest, 1),
  item(gold, 800),
  item(diamond, 30),
  item(goldenChest, 1),
  item(diamond, 60),
];
const allSeven = item(kingsChest, 1);
const bonusOf = (calendar: string) => (calendar === 'daily' ? item(diamondChest, 1) : allSeven);
const weekendGifts = [item(diamond, 20), item(goldenChest, 1)];
const weekendBonus = item(diamond, 50);
/**
 * Reuses the seven daily rewards, so a change to `signDays` changes this calendar too.
 */
const eightDays = [...signDays, allSeven];
/** The client announces the gifts of days 2, 5 and 7 as big ones. */
const firstDays = [
  item(gold, 1000),
  item(goldenChest, 1),
  item(diamond, 80),
  item(ironChest, 2),
  item(gold, 5000),
  item(diamond, 150),
  item(kingsChest, 1),
];
/**
 * Weekdays count from 1 for Monday. Subtracting `saturday` from one gives the index into
 * `weekendGifts`.
 */
const [saturday, sunday] = [6, 7];
const makeUpPrice = 20;
/**
 * The limit holds for each calendar and week, for diamonds and adverts together. A full week thus
 * needs at least four days signed on the day itself.
 */
const makeUps = 3;

/** Today's place in the running week, from 0. */
const dayOfWeek = ({ realm }: Pick<Context, 'realm'>) => Math.floor(timeInto(week, realm.now()) / day);
/** Periods of a week begin on a Thursday. */
const weekdayOf = (index: number) => ((index + 3) % 7) + 1;

/** The daily calendar begins on a player's own first day; the others begin for everybody at once. */
const daysOf = (context: Context, calendar: string) =>
  calendar === 'daily' ? newcomer(context).day - 1 : periodOf(day, context.realm.now());
/**
 * On a newcomer day of 10 the daily calendar has 9 days behind it, which gives index 2 here and
 * week 1 in `weekOf`.
 */
const todayOf = (context: Context, calendar: string) => daysOf(context, calendar) % 7;
const weekOf = (context: Context, calendar: string) => Math.floor(daysOf(context, calendar) / 7);

/**
 * Signing belongs to one week of one calendar. `days` holds signed indexes, `madeUp` counts the
 * repairs, and `bonus` holds 0 once the bonus is claimed.
 */
const calendarOf = (context: Context, calendar: string) =>
  context.player.numbered(`calendar ${calendar}`, weekOf(context, calendar), () => ({
    days: [] as number[],
    madeUp: 0,
    bonus: [] as number[],
  }));

function signedDays(context: Context, calendar: string) {
  const { days, madeUp } = calendarOf(context, calendar);
  const today = todayOf(context, calendar);
  // With today at 3 and days 0 and 2 signed, day 1 can be repaired, day 3 is ready and may be
  // doubled, and days 4 to 6 have state 0.
  const signinlist = signDays.map((reward, index) => ({
    articlelist: { ...reward, state: days.includes(index) ? claimed : index === today ? ready : 0 },
    isrepair: index < today && !days.includes(index) ? 1 : 0,
    isdouble: index === today && !days.includes(index) ? 1 : 0,
  }));
  return { signinlist, days, madeUp };
}

/**
 * The two calendars number their ways of making up a day in enums of their own, so the type is
 * turned into a name here. Other types give `undefined`, which `sign` accepts for today but
 * refuses for a missed day.
 */
const makeUpOf = (claims: { diamonds: number; advert: number }, type: number) =>
  (['diamonds', 'advert'] as const).find((way) => claims[way] === type);

/** Signs today, or makes up a day that was missed. */
function sign(context: Context, calendar: string, index: number, makeUp: 'diamonds' | 'advert' | undefined, times = 1) {
  const { player, realm } = context;
  // A doubled reward depends on adverts, and this is checked before anything changes.
  if (times > 1) checkAdverts(context);
  const state = calendarOf(context, calendar);
  const today = todayOf(context, calendar);
  // Refuses an index outside the calendar, a day still to come and a day already signed.
  if (!signDays[index] || index > today || state.days.includes(index)) refuse('奖励不可领取');
  if (index < today) {
    // A missed day needs a way of making up and one of the three repairs. Both are settled before
    // diamonds are taken.
    if (!makeUp || state.madeUp >= makeUps) refuse('奖励不可领取');
    if (makeUp === 'advert') checkAdverts(context);
    else take(player, diamond, makeUpPrice);
    state.madeUp++;
  }
  // Made-up days enter the same list as the others, so they count towards the bonus in full.
  state.days.push(index);
  const { id, num } = signDays[index];
  // Builds a new item because `signDays` is shared by all players. Doubling 200 gold grants 400
  // and leaves the table as it is.
  return grant(player, [{ id, num: num * times }], realm.random);
}

function bonusState(context: Context, calendar: string) {
  const { days, bonus } = calendarOf(context, calendar);
  // Index 0 stands for the one bonus. Indexes cannot repeat in `days`, so its length is the number
  // of different days signed.
  return stateOf(bonus, 0, days.length >= signDays.length);
}

/**
 * A bonus already claimed no longer has the state `ready`, so this one comparison covers both a
 * week that is not full and a second claim.
 */
const claimBonus = (context: Context, calendar: string) =>
  claim(context, calendarOf(context, calendar).bonus, 0, bonusState(context, calendar) === ready, [bonusOf(calendar)]);

/** The eight-day calendar needs more than a week. */
export const fortnight = 2 * week;
/** The days of this fortnight on which the player was there. */
const visits = ({ player, realm }: Context) => player.periodic<number[]>('visits', fortnight, realm.now(), () => []);
/**
 * Has the same period as `visits`, so gifts and the days that earn them start over together.
 */
const eightDayClaims = (context: Context) => claimsOf(context, 'eightDays', fortnight);
/** On how many days the player has ever been there. */
const loginDays = ({ player, realm }: Context) => countOf(player, realm.now(), 'logins');

/** Presents that players can claim between these hours. */
const slots = [
  { from: 0, to: 24, reward: [item(gold, 200)] },
  { from: 12, to: 13, reward: [item(gold, 300), item(diamond, 5)] },
  { from: 18, to: 19, reward: [item(gold, 300)] },
  { from: 20, to: 21, reward: [item(gold, 300), item(ironChest, 1)] },
  { from: 22, to: 23, reward: [item(diamond, 10)] },
];

/**
 * Indexes into `slots`; the list is kept for a day because each slot opens again the next day.
 */
const slotsTaken = ({ player, realm }: Context) => player.periodic<number[]>('slots', day, realm.now(), () => []);

function slotsOf(context: Context) {
  const time = timeInto(day, context.realm.now());
  const done = slotsTaken(context);
  return slots.map(({ from, to, reward }, index) => {
    // The start belongs to a slot and the end does not: at 13:00 sharp the slot from 12 to 13 is
    // over. At 12:30 it is open with half an hour left, while the one from 18 has five and a half
    // hours to go. The time left runs to the start for a slot ahead and to the end for an open
    // one.
    const type = time < from * hour ? VigilPhase.ahead : time < to * hour ? VigilPhase.open : VigilPhase.over;
    return {
      articlelist: reward,
      status: stateOf(done, index, type === VigilPhase.open),
      needtime: `${from}:00`,
      cdtime: type === VigilPhase.over ? 0 : (type === VigilPhase.ahead ? from : to) * hour - time,
      type,
    };
  });
}

/** Counts today for the eight-day calendar. */
export function countVisit(context: Context) {
  const today = periodOf(day, context.realm.now());
  // Stores the period number of the day and skips one that is there already, so repeated log-ins
  // on one day count once and the length of the list is the number of days.
  if (!visits(context).includes(today)) visits(context).push(today);
}

/** Notes whether the daily calendar opens after a log-in: not before level 2. */
export function remindToSign(context: Context) {
  // Looks at today's place alone; missed days that could be made up do not raise the reminder.
  const isSigned = calendarOf(context, 'daily').days.includes(todayOf(context, 'daily'));
  context.player.record.issignin = isSigned || context.player.record.level < 2 ? 0 : 1;
}

/** 1 for a Monday. */
export const weekday = (realm: Realm) => weekdayOf(dayOfWeek({ realm }));
/**
 * Periods of a week start on a Thursday, so Saturday and Sunday have the places 2 and 3 and a
 * weekend lies within one week.
 */
export const isWeekend = ({ realm }: Context) => weekday(realm) >= saturday;

export const calendarCommands = {
  SIGN_INFO(context) {
    const { signinlist, days, madeUp } = signedDays(context, 'daily');
    // The number of repairs here is the number used, while the outing calendar sends how many are
    // left. The week is shown from 1.
    return {
      signinlist,
      repairnum: madeUp,
      repairdiamond: makeUpPrice,
      extrareward: { ...bonusOf('daily'), state: bonusState(context, 'daily') },
      day: days.length,
      maxrepairnum: makeUps,
      week: 1 + weekOf(context, 'daily'),
    };
  },
  SIGN_REWARD(context, { id, type }) {
    const makeUp = makeUpOf(SignClaim, type);
    // Doubling is not a way of making up a day, so `makeUp` is `undefined` then and a missed day
    // is refused. Today's reward can be doubled.
    const articlelist = sign(context, 'daily', id, makeUp, type === SignClaim.double ? 2 : 1);
    context.player.record.issignin = 0;
    return { articlelist };
  },
  SIGN_EXTRA_REWARD: (context) => claimBonus(context, 'daily'),

  OUTING_SIGN_INFO(context) {
    const { signinlist, madeUp } = signedDays(context, 'outing');
    return {
      signinfo: signinlist,
      othersigninfo: { articlelist: { ...allSeven, state: bonusState(context, 'outing') } },
      times: makeUps - madeUp,
      diamonds: makeUpPrice,
      begintime: startOfWeek(context),
      endtime: endOfWeek(context),
    };
  },
  OUTING_SIGN_GET(context, { id, type }) {
    // The id just past the last day asks for the bonus. It must be caught here, since `sign` has
    // no reward at that index and would refuse it.
    if (id === signDays.length) return { reward: claimBonus(context, 'outing').articlelist };
    return { reward: sign(context, 'outing', id, makeUpOf(OutingClaim, type)) };
  },

  /** One gift for each day on which the player was there. */
  NEW_MID_SIGN_INFO(context) {
    const now = context.realm.now();
    // The number of visits opens the gifts in order, whichever days they fell on: after five
    // visits the first five are open. A day away delays the next gift without losing one.
    const reached = visits(context).length;
    const done = eightDayClaims(context);
    return {
      signinfo: eightDays.map((reward, index) => ({ ...reward, state: stateOf(done, index, index < reached) })),
      begintime: periodStart(fortnight, periodOf(fortnight, now)),
      // Clients show the date of this moment as the last day.
      endtime: now + untilNext(fortnight, now) - 1,
    };
  },
  NEW_MID_SIGN_REWARD(context, { id }) {
    // A fortnight can bring 14 visits but there are eight gifts, so the count alone would let an
    // id of 8 or more pass.
    const earned = id < visits(context).length && eightDays[id] !== undefined;
    return { reward: claim(context, eightDayClaims(context), id, earned, [eightDays[id]]).articlelist };
  },

  WEEKEND_SIGN_INFO(context) {
    const done = claimsOf(context, 'weekend');
    // Gives 0 on Saturday and 1 on Sunday, and a negative number on other days, when no gift is
    // ready or counts as missed.
    const today = weekday(context.realm) - saturday;
    const articlelist = weekendGifts.map((gift, index) => ({
      ...gift,
      state: stateOf(done, index, index === today) || (index < today ? missedDay : 0),
    }));
    // One missed gift puts the bonus out of reach. On a Sunday without Saturday's claim, the first
    // gift and the bonus show as missed while the second is still ready.
    const isLost = articlelist.some(({ state }) => state === missedDay);
    const bonus = stateOf(claimsOf(context, 'weekend bonus'), 0, done.length === weekendGifts.length);
    return {
      articlelist,
      Bonus: { ...weekendBonus, state: bonus || (isLost ? missedDay : 0) },
      opneday: [saturday, sunday],
    };
  },
  WEEKEND_SING_GET_REWARD(context, { id }) {
    // Both tests are needed: on a Monday the difference is -5, so an id of -5 would equal it
    // although there is no such gift.
    const isToday = weekendGifts[id] !== undefined && id === weekday(context.realm) - saturday;
    return { rewards: claim(context, claimsOf(context, 'weekend'), id, isToday, [weekendGifts[id]]).articlelist };
  },
  WEEKEND_SING_BOUND_GET_REWARD(context) {
    // Needs the claims of both days. Being there without claiming does not count.
    const isWhole = claimsOf(context, 'weekend').length === weekendGifts.length;
    return { rewards: claim(context, claimsOf(context, 'weekend bonus'), 0, isWhole, [weekendBonus]).articlelist };
  },

  NOVICELOGIN_INFO(context) {
    const { since, left } = newcomer(context);
    // Counts all days the player has ever logged in, so the gifts may be collected over more than
    // a week. The day shown is capped because this number goes on growing.
    const reached = loginDays(context);
    const { done } = context.player.part('firstDays', () => ({ done: [] as number[] }));
    return {
      rewardlist: firstDays.map((reward, index) => ({ ...reward, state: stateOf(done, index, index < reached) })),
      starttime: since,
      endtime: left,
      day: Math.min(reached, newcomerDays),
    };
  },
  NOVICELOGIN_GET_REWARDS(context, { id }) {
    const { done } = context.player.part('firstDays', () => ({ done: [] as number[] }));
    // The login count soon exceeds the list, so an id must also have a gift behind it.
    const earned = firstDays[id] !== undefined && id < loginDays(context);
    return { rewardlist: claim(context, done, id, earned, [firstDays[id]]).articlelist };
  },

  STAYINGUP_INFO: (context) => ({ stayup: slotsOf(context) }),
  STAYINGUP_GETREWARD(context, { id }) {
    // An id without a slot gives `undefined` in place of a phase, which does not equal `open`, so
    // it is not earned. The time is read anew, so a slot that closed after the client asked can no
    // longer be claimed.
    return claim(context, slotsTaken(context), id, slotsOf(context)[id]?.type === VigilPhase.open, slots[id]?.reward);
  },
} satisfies Commands;

/** The daily calendar starts over on the weekday of the player's first day. */
export const untilDailyStartsOver = (context: Context) =>
  (6 - todayOf(context, 'daily')) * day + untilNext(day, context.realm.now());

/**
 * Whole days up to Sunday plus what is left of today: on a Saturday at 18:00 that is one day and
 * six hours.
 */
export const untilWeekendEnds = (context: Context) =>
  (sunday - weekday(context.realm)) * day + untilNext(day, context.realm.now());

/**
 * Lights for today's signature or for a bonus that waits, as it can after the seventh day is
 * signed. Missed days that could be made up do not light it.
 */
const canSign = (calendar: string) => (context: Context) =>
  !calendarOf(context, calendar).days.includes(todayOf(context, calendar)) || bonusState(context, calendar) === RewardState.ready;

export const calendarDots: RedDots = {
  Sign_Tip: canSign('daily'),
  NEW_SIGN_TIP: canSign('daily'),
  OUTING_TIP: canSign('outing'),
  WEEKEND_SIGN_Tip(context) {
    const { articlelist, Bonus } = calendarCommands.WEEKEND_SIGN_INFO(context);
    // The bonus is a single object, so it is put into a list to be looked at like the gifts.
    return anyReady(articlelist, [Bonus]);
  },
  NEW_YEAR_SIGN_TIP: (context) => anyReady(calendarCommands.NEW_MID_SIGN_INFO(context).signinfo),
  NOVICELOGIN_TIP_ID: (context) => anyReady(calendarCommands.NOVICELOGIN_INFO(context).rewardlist),
  STAYINGUP_TIP_ID: (context) => anyReady(slotsOf(context)),
};
