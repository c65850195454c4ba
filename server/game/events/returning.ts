import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { giftForAllDays } from '../../../src/protocol';
import { day, periodOf, periodStart } from '../clock';
import { anyReady, type Commands, type Context, type RedDots } from '../feature';
import type { Item } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';

/** Days of absence after which a player counts as returning. */
const longAbsence = 7;
/** Days within which the presents must be claimed. */
const daysOfWelcome = 7;

const presents: Item[][] = [
  [
    { id: gold, num: 1000 },
    { id: ironChest, num: 1 },
  ],
  [
    { id: diamond, num: 50 },
    { id: ironChest, num: 2 },
  ],
  [{ id: goldenChest, num: 2 }],
];
const forAll: Item[] = [{ id: kingsChest, num: 1 }];

const welcomeOf = ({ player }: Context) =>
  player.part('return', () => ({ since: 0, days: [] as number[], done: [] as number[] }));

const today = ({ realm }: Context) => periodOf(day, realm.now());
const isWelcome = (context: Context) => {
  const { since, done } = welcomeOf(context);
  return since > 0 && today(context) < since + daysOfWelcome && done.length <= presents.length;
};

/** `absence`: days since the player's last visit. */
export function welcomeBack(context: Context, absence: number) {
  const welcome = welcomeOf(context);
  if (absence >= longAbsence) Object.assign(welcome, { since: today(context), days: [], done: [] });
  if (isWelcome(context) && !welcome.days.includes(today(context))) welcome.days.push(today(context));
  context.player.record.segressionSign = isWelcome(context) ? 1 : 0;
}

export const returningCommands = {
  REGRESSION_INFO(context) {
    const { since, days, done } = welcomeOf(context);
    const state = stateOf(done, giftForAllDays, days.length >= presents.length);
    return {
      sing: presents.map((rewards, index) => ({ day: index + 1, status: stateOf(done, index, index < days.length), rewards })),
      rewards: forAll.map((item) => ({ ...item, state })),
      endtime: Math.max(0, periodStart(day, since + daysOfWelcome) - context.realm.now()),
    };
  },
  REGRESSION_GET(context, { id }) {
    const { days, done } = welcomeOf(context);
    const isForAll = id === giftForAllDays;
    const earned = isWelcome(context) && (isForAll ? days.length >= presents.length : id in presents && id < days.length);
    return claim(context, done, id, earned, isForAll ? forAll : presents[id]);
  },
} satisfies Commands;

export const returningDots: RedDots = {
  NEW_REGRESS(context) {
    const { sing, rewards } = returningCommands.REGRESSION_INFO(context);
    return anyReady(sing, rewards);
  },
};
