import { activityPoints, diamond, gold, goldenChest, ironChest } from '../../../content/tables/itemIds';
import { Destination, firstSpecialTask, GrowTaskState, Quality, RewardState } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { collectionOf, criticalDamage } from '../dice/collection';
import type { Commands, Context, RedDots } from '../feature';
import { countOf } from '../player/counters';
import { historyOf, winRate } from '../player/profile';
import { mostRoundsOf, ready, stateOf } from '../player/progress';
import { claim, claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { claimsOf, newcomer, newcomerDays, spans } from './event';
import { type GoalKind, goal } from './goals';

export const planSection = 28;
const pointsPerTask = 10;

const task = (deed: GoalKind, num: number, id: number, count: number) => ({ ...goal(deed, num), reward: { id, num: count } });

/** Each day of the plan adds its tasks; what was done before counts. */
const days = [
  [task('battles', 3, gold, 300), task('summons', 60, gold, 300), task('upgrades', 1, diamond, 10)],
  [task('wins', 3, gold, 500), task('chests', 3, diamond, 20), task('bosses', 5, gold, 400)],
  [task('coops', 1, diamond, 20), task('upgrades', 5, gold, 500), task('purchases', 1, gold, 500)],
  [task('battles', 15, ironChest, 1), task('summons', 500, gold, 600), task('chests', 8, diamond, 30)],
  [task('coops', 5, diamond, 40), task('logins', 5, ironChest, 1), task('wins', 10, gold, 800)],
  [task('upgrades', 15, gold, 1000), task('bosses', 30, diamond, 60), task('purchases', 3, ironChest, 1)],
  [task('wins', 15, goldenChest, 1), task('chests', 15, diamond, 100), task('battles', 30, gold, 2000)],
];
const forAllOfADay = { id: ironChest, num: 1 };

/** One of the line-up that newcomers are told to collect. */
const legendOfThePlan = 1000420;
const forPoints: Ladder = [
  [30, gold, 1000],
  [80, ironChest, 2],
  [130, diamond, 100],
  [190, goldenChest, 2],
  [250, legendOfThePlan, 1],
];
const loginGifts = days.map((_, index) => ({ id: gold, num: 100 * (index + 1) }));
const freeGift = { id: gold, num: 200 };

const planOf = ({ player }: Context) =>
  player.part('plan', () => ({ tasks: [] as number[], points: [] as number[], free: [] as number[] }));
const loginClaims = (context: Context) => claimsOf(context, 'plan log-ins', spans.ever);
const hasEnoughLogins = ({ player, realm }: Context, index: number) => index < countOf(player, realm.now(), 'logins');
const packsBought = ({ player }: Context) => player.part<number[]>('planPacks', () => []);

/** The tasks of a day as the window lists them. The special one is done by doing the others. */
function tasksOf(context: Context, index: number) {
  const { player, realm } = context;
  const own = days[index].map((one) => ({ ...one, tasktype: 0, reached: countOf(player, realm.now(), one.deed) }));
  const reached = own.filter((one) => one.reached >= one.num).length;
  const words = { describe: `完成今日${own.length}个任务`, goto: Destination.nowhere, shop: 0 };
  const all = { ...words, num: own.length, reached, reward: forAllOfADay, tasktype: firstSpecialTask + index };
  return [...own, all].map(({ num: number, reached, reward, describe, goto, shop, tasktype }, place) => {
    const id = (index + 1) * 10 + place;
    const type = index < newcomer(context).day ? stateOf(planOf(context).tasks, id, reached >= number) : GrowTaskState.tomorrow;
    const rewards = [reward, { id: activityPoints, num: pointsPerTask }];
    return { id, number, completenum: Math.min(reached, number), type, describe, reward: rewards, goto, shop, tasktype };
  });
}

const packsADay = 3;
const packsOf = (index: number) =>
  DataBase.getTableByName('shop')
    .filter(({ shoptype }) => shoptype === planSection)
    .slice(index * packsADay, (index + 1) * packsADay);

export function takePlanPack(context: Context, id: number): boolean {
  const { day: today, left } = newcomer(context);
  const isOnSale = left > 0 && days.slice(0, today).some((_, index) => packsOf(index).some((pack) => pack.id === id));
  if (!isOnSale || packsBought(context).includes(id)) return false;
  packsBought(context).push(id);
  return true;
}

export const planCommands: Commands = {
  ACTIVITY_GROWUP(context) {
    const { day: today, left } = newcomer(context);
    const plan = planOf(context);
    const reached = plan.tasks.length * pointsPerTask;
    return {
      day: Math.min(today, newcomerDays),
      endtime: left,
      seven: days.map((_, index) => {
        const unlock = index < today ? 1 : 0;
        const gift = packsOf(index).map(({ id, giftList }) => {
          const reward = giftList.map((item) => ({ id: item.id, num: item.num }));
          return { id, number: 1, completenum: packsBought(context).includes(id) ? 1 : 0, reward, type: unlock };
        });
        return {
          day: index + 1,
          unlock,
          taks: tasksOf(context, index),
          gift,
          freedreward: [{ ...freeGift, state: stateOf(plan.free, index, index < today) }],
        };
      }),
      active: rungs(forPoints, reached, plan.points).map(({ at, articlelist }) => ({ number: at, reward: [articlelist] })),
      activenum: { id: activityPoints, num: reached },
      signreward: loginGifts.map((gift, index) => ({
        ...gift,
        state: stateOf(loginClaims(context), index, hasEnoughLogins(context, index)),
      })),
    };
  },
  ACTIVITY_GROWUP_GET_TASK_REWARD(context, { id }) {
    const one = days.flatMap((_, index) => tasksOf(context, index)).find((each) => each.id === id);
    return claim(context, planOf(context).tasks, id, one?.type === ready, one?.reward.slice(0, 1));
  },
  ACTIVITY_GROWUP_GET_ACTIVE_REWARD(context, { id }) {
    const plan = planOf(context);
    return claimRung(context, forPoints, plan.tasks.length * pointsPerTask, plan.points, id);
  },
  ACTIVITY_GROWUP_GET_SIGN_REWARD: (context, { id }) =>
    claim(context, loginClaims(context), id, id in loginGifts && hasEnoughLogins(context, id), [loginGifts[id]]),
  ACTIVITY_GROWUP_GET_FREE_REWARD(context, { id }) {
    const earned = days[id] !== undefined && id < newcomer(context).day;
    return claim(context, planOf(context).free, id, earned, [freeGift]);
  },
  /** How far the player has come since their first day. */
  GROWUP_INFO(context) {
    const { player, realm } = context;
    const { since, day: today } = newcomer(context);
    const { dice } = collectionOf(player);
    const { battles, wins } = historyOf(player);
    return {
      registertime: since,
      days: today,
      dicecount: dice.length,
      legenddice: dice.filter(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality === Quality.legendary).length,
      crit: criticalDamage(player),
      fightcount: battles,
      fightwin: wins,
      fightodds: winRate({ battles, wins }),
      synergy: countOf(player, realm.now(), 'coops'),
      maxsynergy: mostRoundsOf(player),
    };
  },
};

export const planDots: RedDots = {
  ACTIVITY_GROW_Tip(context) {
    const plan = planOf(context);
    // Free gifts and log-in rewards do not count: the window shows neither.
    const waitsOn = (index: number) => tasksOf(context, index).some(({ type }) => type === RewardState.ready);
    return (
      hasReadyRung(forPoints, plan.tasks.length * pointsPerTask, plan.points) ||
      days.slice(0, newcomer(context).day).some((_, index) => waitsOn(index))
    );
  },
};
