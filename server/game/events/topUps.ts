/*
 * Rewards purchases by the days on which they were made, and the buying of king's chests by their
 * number. `noteTopUp` writes each amount into a record of the week and, for newcomers, notes the
 * day in a list that is not tied to a week. The info commands, claims and dots all derive their
 * rungs from these records and from the player's counters, so they agree with each other.
 * `takeRestOfWeek` later gathers what a finished week earned and left unclaimed.
 */
import { diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { RewardState, StreakRung, StreakTier } from '../../../src/protocol';
import { day, periodOf, week } from '../clock';
import { anyReady, type Commands, type Context, type RedDots } from '../feature';
import { countOf } from '../player/counters';
import type { Item } from '../player/items';
import { stateOf } from '../player/progress';
import { claim, claimRung, hasReadyRung, type Ladder, restOfLadder } from '../rewards';
import { claimsOf, countIn, endOfWeek, newcomer, spans, startOfWeek, stepsOf, takeOldClaims } from './event';

// Rewards for days with a purchase, and for the king's chests that were bought.

const gears = [6, 30];
/** A rung for every day: clients count the days by the rungs that are reached. */
const forDays: [Ladder, Ladder] = [
  [
    [1, gold, 1000],
    [2, diamond, 20],
    [3, ironChest, 2],
    [4, gold, 2000],
    [5, goldenChest, 1],
    [6, diamond, 40],
    [7, diamondChest, 1],
  ],
  [
    [1, diamond, 60],
    [2, gold, 5000],
    [3, goldenChest, 1],
    [4, diamond, 100],
    [5, diamondChest, 1],
    [6, gold, 10_000],
    [7, kingsChest, 1],
  ],
];
/** For newcomers: a present on every day with a purchase, and a big one after enough of these days. */
const dailyGift = { id: diamond, num: 20 };
/**
 * The seven days need not be in a row, since `isLuxuryEarned` looks only at how many days are in
 * the list.
 */
const luxury = { day: 7, rewards: [{ id: kingsChest, num: 1 }] };
const weeklyGift = [
  { id: diamond, num: 66 },
  { id: ironChest, num: 1 },
  { id: gold, num: 1888 },
];

const forKingsChests: Ladder = [
  [1, gold, 1000],
  [5, diamond, 50],
  [10, goldenChest, 2],
  [20, kingsChest, 1],
];

/** What was paid on each day of a week. */
type Amounts = Record<number, number>;
const amountsOf = ({ player, realm }: Context) => player.periodic<Amounts>('topUps', week, realm.now(), () => ({}));

/** The days on which a player bought anything as a newcomer. */
const firstDaysOf = ({ player }: Context) => player.part<number[]>('firstTopUps', () => []);
/**
 * The span `ever` matches the list of days, which does not start over either; weekly claims would
 * let the same days pay again.
 */
const firstClaims = (context: Context, what: string) => claimsOf(context, `firstTopUps ${what}`, spans.ever);
const isLuxuryEarned = (context: Context) => firstDaysOf(context).length >= luxury.day;

export function noteTopUp(context: Context, amount: number) {
  const amounts = amountsOf(context);
  const today = periodOf(day, context.realm.now());
  // A day enters the list once, however many purchases it has, and only if the player is a
  // newcomer at the time of the purchase.
  if (newcomer(context).left > 0 && !firstDaysOf(context).includes(today)) firstDaysOf(context).push(today);
  // Amounts of one day add up: purchases of 6 and 24 make 30 and reach the second gear.
  amounts[today] = (amounts[today] ?? 0) + amount;
}

/**
 * A day counts for each gear that its amount reaches. Days with 6, 30 and 10 give 3 for gear 0 and
 * 1 for gear 1.
 */
const daysIn = (amounts: Amounts, gear: number) => Object.values(amounts).filter((amount) => amount >= gears[gear]).length;
const daysOf = (context: Context, gear: number) => daysIn(amountsOf(context), gear);

/**
 * Renames the fields of the common steps to those that the streak replies use, with the rung's
 * threshold as `day`.
 */
const rungsOf = (ladder: Ladder, days: number, done: number[]) =>
  stepsOf(ladder, days, done).map(({ num, status, articlelist }) => ({ day: num, status, rewards: articlelist }));
const entries = (context: Context, gear: number) =>
  rungsOf(forDays[gear], daysOf(context, gear), claimsOf(context, `topUps ${gear}`));

const moneyToday = ({ player, realm }: Context) => countOf(player, realm.now(), 'money', 'day');
const hasPaidThisWeek = (context: Context) => countIn(context, 'money', 'week') > 0;
const kingsChestsBought = ({ player, realm }: Context) => countOf(player, realm.now(), 'kingsChests', 'week');

/** What the purchases of a week that is over have earned, and the player has not claimed. */
export function takeRestOfWeek(context: Context): Item[] {
  const last = context.player.takePast<Amounts>('topUps', week, context.realm.now());
  // Without a purchase there is nothing to hand over, and the weekly gift below relies on this
  // check: past it, the player is known to have paid in that week.
  if (!last || Object.keys(last.data).length === 0) return [];
  // Looks up the claims by the number of the week that the amounts belong to, so a reward claimed
  // back then is not given twice. The event names must stay the same as in the claim commands.
  const done = (event: string) => takeOldClaims(context, event, week, last.number);
  const forStreak = forDays.flatMap((ladder, gear) => restOfLadder(ladder, daysIn(last.data, gear), done(`topUps ${gear}`)));
  // The weekly gift has a single claim, 0, and is added whole if that is not in the list.
  return [...forStreak, ...(done('heavenly').includes(0) ? [] : weeklyGift)];
}

export const topUpCommands = {
  CONTINUOUS_RECHARGE_INFO: (context) => ({
    continone: entries(context, 0),
    contintwo: entries(context, 1),
    daymoney: moneyToday(context),
    gear: gears[0],
    gear2: gears[1],
  }),
  CONTINUOUS_RECHARGE_GETREWARD(context, { id, type }) {
    const gear = type === StreakTier.second ? 1 : 0;
    // The request names the day, while `claimRung` wants the place in the ladder: day 3 is at
    // index 2. A day that is not in the ladder gives -1.
    const index = forDays[gear].findIndex(([days]) => days === id);
    return claimRung(context, forDays[gear], daysOf(context, gear), claimsOf(context, `topUps ${gear}`), index);
  },
  NEW_CONTINUOUS_RECHARGE_INFO: (context) => ({
    continone: rungsOf(forDays[0], firstDaysOf(context).length, firstClaims(context, 'days')),
    daymoney: moneyToday(context),
    reward: { ...dailyGift, state: stateOf(claimsOf(context, 'top-up gift', day), 0, moneyToday(context) > 0) },
    daynum: firstDaysOf(context).length,
    othercontinone: { ...luxury, status: stateOf(firstClaims(context, 'luxury'), 0, isLuxuryEarned(context)) },
  }),
  NEW_CONTINUOUS_RECHARGE_GET(context, { id, type }) {
    // The big present is a single claim with a list of its own, so it can be taken independently
    // of the rungs for the days.
    if (type === StreakRung.luxury)
      return claim(context, firstClaims(context, 'luxury'), 0, isLuxuryEarned(context), luxury.rewards);
    // Here the id goes to `claimRung` as the rung's index, without the search by day that
    // `CONTINUOUS_RECHARGE_GETREWARD` makes.
    return claimRung(context, forDays[0], firstDaysOf(context).length, firstClaims(context, 'days'), id);
  },
  // Claimed under the span of a day, so it can be had again on another day with a purchase. The
  // name and span must match those in `NEW_CONTINUOUS_RECHARGE_INFO`, which shows its state.
  NEW_CONTINUOUS_RECHARGE_LOADING: (context) =>
    claim(context, claimsOf(context, 'top-up gift', day), 0, moneyToday(context) > 0, [dailyGift]),

  /** A gift for players who have bought anything this week. */
  GOOD_INFO(context) {
    // `oldid` carries the state of the claim, not an id; the dot `To_Pupsend_Props_Tip` compares
    // it with `RewardState.ready`.
    return { articlelist: weeklyGift, oldid: stateOf(claimsOf(context, 'heavenly'), 0, hasPaidThisWeek(context)) };
  },
  GOOD_GET_REWARD: (context) => claim(context, claimsOf(context, 'heavenly'), 0, hasPaidThisWeek(context), weeklyGift),

  KING_BOX_INFO: (context) => ({
    rewardlist: stepsOf(forKingsChests, kingsChestsBought(context), claimsOf(context, 'royals')),
    begintime: startOfWeek(context),
    endtime: endOfWeek(context),
    number: kingsChestsBought(context),
  }),
  // Takes the rung by its index, and passes on only the articles that `claimRung` returns, under
  // the name `reward`.
  KING_BOX_GET_REWARD: (context, { id }) => ({
    reward: claimRung(context, forKingsChests, kingsChestsBought(context), claimsOf(context, 'royals'), id).articlelist,
  }),
} satisfies Commands;

export const topUpDots: RedDots = {
  FESTIVAL_TIP: (context) => hasReadyRung(forKingsChests, kingsChestsBought(context), claimsOf(context, 'royals')),
  CONTINUOUS_RECHARGE_FIREST_TIP_ID: (context) => anyReady(entries(context, 0)),
  CONTINUOUS_RECHARGE_SECOND_TIP_ID: (context) => anyReady(entries(context, 1)),
  NEW_CONTINUOUS_TIP(context) {
    // Asks the info command itself, so the dot is lit by the same states that the screen shows:
    // the days, the daily gift and the big present.
    const { continone, reward, othercontinone } = topUpCommands.NEW_CONTINUOUS_RECHARGE_INFO(context);
    return anyReady(continone, [reward, othercontinone]);
  },
  To_Pupsend_Props_Tip: (context) => topUpCommands.GOOD_INFO(context).oldid === RewardState.ready,
};
