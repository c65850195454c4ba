import { DataBase } from '../../../src/tables';
import { collectionOf, criticalDamage } from '../collection';
import { countOf, type Deed, day } from '../counters';
import type { Commands, Context } from '../feature';
import type { Item } from '../items';
import { claim, type Ladder, rungs } from '../ladder';
import { historyOf, winRate } from '../profile';
import { bestOf, stateOf } from '../progress';
import { diamond, gold, goldenChest, ironChest, kingsChest, newcomer, newcomerDays } from './event';

const [toBattle, toDice, toShop, nowhere] = [101, 2, 0, -1];
const points = 1000019;

interface Task {
  describe: string;
  deed: Deed;
  num: number;
  goto: number;
  reward: Item;
}

const task = (describe: string, deed: Deed, num: number, goto: number, reward: Item): Task => ({
  describe,
  deed,
  num,
  goto,
  reward,
});

/** Each day of the plan adds its tasks; what was done before counts. */
const days: Task[][] = [
  [
    task('完成3场对战', 'battles', 3, toBattle, { id: gold, num: 300 }),
    task('召唤60颗骰子', 'summons', 60, toBattle, { id: gold, num: 300 }),
  ],
  [
    task('升级1颗骰子', 'upgrades', 1, toDice, { id: gold, num: 500 }),
    task('开启2个宝箱', 'chests', 2, nowhere, { id: diamond, num: 20 }),
  ],
  [
    task('完成1场协同作战', 'coops', 1, nowhere, { id: diamond, num: 20 }),
    task('赢得2场对战', 'wins', 2, toBattle, { id: gold, num: 500 }),
  ],
  [
    task('完成10场对战', 'battles', 10, toBattle, { id: ironChest, num: 1 }),
    task('在商城购买1件商品', 'purchases', 1, toShop, { id: gold, num: 500 }),
  ],
  [
    task('完成5场协同作战', 'coops', 5, nowhere, { id: diamond, num: 40 }),
    task('登录5天', 'logins', 5, nowhere, { id: ironChest, num: 1 }),
  ],
  [
    task('赢得15场对战', 'wins', 15, toBattle, { id: goldenChest, num: 1 }),
    task('击败30名首领', 'bosses', 30, toBattle, { id: diamond, num: 60 }),
  ],
  [
    task('开启15个宝箱', 'chests', 15, nowhere, { id: goldenChest, num: 1 }),
    task('升级骰子50次', 'upgrades', 50, toDice, { id: diamond, num: 100 }),
  ],
];
const tasks = days.flat();
const pointsPerTask = 10;

const forPoints: Ladder = [
  [20, gold, 1000],
  [50, ironChest, 2],
  [80, diamond, 100],
  [110, goldenChest, 2],
  [140, kingsChest, 1],
];
const freeGift = { id: gold, num: 200 };
const dailyReward = { id: diamond, num: 10 };

const planOf = ({ player }: Context) =>
  player.part('plan', () => ({ tasks: [] as number[], points: [] as number[], free: [] as number[], days: [] as number[] }));

const reachedBy = ({ player, realm }: Context, { deed, num }: Task) => Math.min(num, countOf(player, realm.now(), deed));

export const planCommands: Commands = {
  ACTIVITY_GROWUP(context) {
    const { day: today, left } = newcomer(context);
    const plan = planOf(context);
    const reached = plan.tasks.length * pointsPerTask;
    return {
      day: Math.min(today, newcomerDays),
      endtime: left,
      seven: days.map((list, index) => ({
        day: index + 1,
        unlock: index < today ? 1 : 0,
        taks: list.map((one) => {
          const id = tasks.indexOf(one) + 1;
          const completenum = reachedBy(context, one);
          const type = index >= today ? 3 : stateOf(plan.tasks, id, completenum >= one.num);
          const { num: number, describe, goto, reward } = one;
          return { id, number, completenum, type, describe, reward: [reward, { id: points, num: pointsPerTask }], goto };
        }),
        freedreward: [{ ...freeGift, state: stateOf(plan.free, index, index < today) }],
      })),
      active: rungs(forPoints, reached, plan.points).map(({ at, articlelist }) => ({ number: at, reward: [articlelist] })),
      activenum: { id: points, num: reached },
      signreward: days.map((_, index) => ({ ...dailyReward, state: stateOf(plan.days, index, index < today) })),
    };
  },
  ACTIVITY_GROWUP_GET_TASK_REWARD(context, { id }) {
    const one = tasks[id - 1];
    const isOpen = one && days.findIndex((list) => list.includes(one)) < newcomer(context).day;
    return claim(context, planOf(context).tasks, id, isOpen && reachedBy(context, one) >= one.num, one && [one.reward]);
  },
  ACTIVITY_GROWUP_GET_ACTIVE_REWARD(context, { id }) {
    const plan = planOf(context);
    const [at, article, num] = forPoints[id] ?? [];
    return claim(context, plan.points, id, plan.tasks.length * pointsPerTask >= at, [{ id: article, num }]);
  },
  ACTIVITY_GROWUP_GET_SIGN_REWARD(context, { id }) {
    const earned = days[id] !== undefined && id < newcomer(context).day;
    return claim(context, planOf(context).days, id, earned, [dailyReward]);
  },
  ACTIVITY_GROWUP_GET_FREE_REWARD(context, { id }) {
    const earned = days[id] !== undefined && id < newcomer(context).day;
    return claim(context, planOf(context).free, id, earned, [freeGift]);
  },
  /** How far the player has come since his first day. */
  GROWUP_INFO(context) {
    const { player, realm } = context;
    const { since } = newcomer(context);
    const { dice } = collectionOf(player);
    const { battles, wins } = historyOf(player);
    return {
      registertime: since,
      days: Math.floor((realm.now() - since) / day),
      dicecount: dice.length,
      legenddice: dice.filter(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality === 4).length,
      crit: criticalDamage(player),
      fightcount: battles,
      fightwin: wins,
      fightodds: winRate(player),
      synergy: countOf(player, realm.now(), 'coops'),
      maxsynergy: bestOf(player).coop,
    };
  },
};
