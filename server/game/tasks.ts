import { DataBase } from '../../src/tables';
import { collectionOf, criticalDamage } from './collection';
import { count, countOf, type Deed, day, untilNext, week } from './counters';
import { currency } from './currency';
import { type Commands, type Context, refuse } from './feature';
import { grant, type Item } from './items';
import type { Player } from './player';
import { claimed, ready, stateOf } from './progress';

interface Task {
  id: number;
  name: string;
  describe: string;
  deed: Deed;
  num: number;
  reward: Item[];
  /** Where its button leads; -1 for tasks without one. */
  gotos: number;
}

const gold = (num: number): Item => ({ id: currency.gold, num });
const diamonds = (num: number): Item => ({ id: currency.diamond, num });
const [points, weeklyPoints] = [1000019, 1000020];
const [toBattle, toDice, toShop] = [101, 2, 0];

const task = (id: number, name: string, describe: string, deed: Deed, num: number, gotos: number, ...reward: Item[]): Task => {
  return { id, name, describe, deed, num, gotos, reward };
};

const daily = [
  task(1, '热身', '完成3场对战', 'battles', 3, toBattle, { id: points, num: 20 }, gold(100)),
  task(2, '得胜', '赢得2场对战', 'wins', 2, toBattle, { id: points, num: 20 }, gold(200)),
  task(3, '召集', '召唤60颗骰子', 'summons', 60, toBattle, { id: points, num: 20 }, gold(100)),
  task(4, '开箱', '开启2个宝箱', 'chests', 2, -1, { id: points, num: 20 }, diamonds(5)),
  task(5, '升级', '升级1颗骰子', 'upgrades', 1, toDice, { id: points, num: 20 }, gold(150)),
  task(6, '协作', '完成1场协同作战', 'coops', 1, -1, { id: points, num: 20 }, gold(200)),
  task(7, '逛街', '在商城购买1件商品', 'purchases', 1, toShop, { id: points, num: 20 }, gold(100)),
];

const weekly = [
  task(101, '七日之约', '登录5天', 'logins', 5, -1, { id: weeklyPoints, num: 30 }),
  task(102, '常胜', '赢得15场对战', 'wins', 15, toBattle, { id: weeklyPoints, num: 40 }),
  task(103, '屠龙者', '击败30名首领', 'bosses', 30, toBattle, { id: weeklyPoints, num: 40 }),
  task(104, '宝箱猎人', '开启15个宝箱', 'chests', 15, -1, { id: weeklyPoints, num: 30 }),
  task(105, '好搭档', '完成5场协同作战', 'coops', 5, -1, { id: weeklyPoints, num: 30 }),
];

const achievements = [
  task(1, '初出茅庐', '完成10场对战', 'battles', 10, toBattle, diamonds(20)),
  task(2, '百战老兵', '完成100场对战', 'battles', 100, toBattle, diamonds(100)),
  task(3, '胜者', '赢得50场对战', 'wins', 50, toBattle, diamonds(80)),
  task(4, '收藏家', '开启50个宝箱', 'chests', 50, -1, diamonds(80)),
  task(5, '精益求精', '升级骰子50次', 'upgrades', 50, toDice, diamonds(80)),
  task(6, '首领克星', '击败100名首领', 'bosses', 100, toBattle, diamonds(100)),
];

const milestones = [
  { id: 1, num: 30, reward: [gold(500)] },
  { id: 2, num: 70, reward: [diamonds(30)] },
  { id: 3, num: 110, reward: [{ id: 1002103, num: 1 }] },
  { id: 4, num: 160, reward: [{ id: 1002104, num: 1 }] },
];

const pointsForBox = 100;
const pointsBox = 1002102;
const giftDelays = [0, 5 * 60_000, 30 * 60_000];
const gifts = [gold(100), diamonds(5), { id: 1002101, num: 1 }];

type Claims = { done: number[]; points: number; box: boolean; gifts: number[]; since: number };

const dailyClaims = (player: Player, now: number) =>
  player.periodic<Claims>('daily', day, now, () => ({ done: [], points: 0, box: false, gifts: [], since: now }));
const weeklyClaims = (player: Player, now: number) =>
  player.periodic<Claims>('weekly', week, now, () => ({ done: [], points: 0, box: false, gifts: [], since: now }));
const achieved = (player: Player) => player.part<{ done: number[] }>('achievements', () => ({ done: [] }));

/** Gives a task's reward, the points that it carries included. */
function finish(
  { player, realm }: Context,
  tasks: Task[],
  id: number,
  claims: { done: number[]; points?: number },
  period?: 'day' | 'week',
) {
  const one = tasks.find((each) => each.id === id) ?? refuse('任务不存在');
  if (stateOf(claims.done, id, countOf(player, realm.now(), one.deed, period) >= one.num) !== ready) refuse('奖励不可领取');
  claims.done.push(id);
  const earned = one.reward.filter((item) => item.id === points || item.id === weeklyPoints);
  claims.points = (claims.points ?? 0) + earned.reduce((sum, item) => sum + item.num, 0);
  grant(
    player,
    one.reward.filter((item) => !earned.includes(item)),
    realm.random,
  );
  return { articlelist: one.reward, oldid: 0 };
}

const listed = ({ id, name, describe, num, reward, gotos }: Task) => ({
  id,
  name,
  describe,
  num,
  reward,
  gotos,
  type: 1,
  shop: 1,
});

/** Progress of the badges of honour, by the number of the goal. */
const honourCounts = (player: Player, now: number): Record<number, number> => ({
  3: player.record.maxscore,
  5: collectionOf(player).dice.length,
  6: Math.round(criticalDamage(player) / 10),
  7: countOf(player, now, 'adverts'),
  9: countOf(player, now, 'chests'),
  15: player.record.maxrank,
});
const honours = (player: Player) => player.part<{ done: number[] }>('honours', () => ({ done: [] }));

export const taskCommands: Commands = {
  DAILY_LIST({ player, realm }) {
    const now = realm.now();
    const claims = dailyClaims(player, now);
    const waiting = giftDelays.map((delay) => Math.max(0, claims.since + delay - now));
    return {
      taskgifts: gifts,
      taskgiftstatus: waiting.map((time, index) => (claims.gifts.includes(index) ? claimed : time === 0 ? ready : 0)),
      taskgiftcds: waiting,
      taskgifttime: giftDelays.map((delay) => delay / 60_000).join(),
      tasklist: daily.map((one) => {
        const hasnum = Math.min(one.num, countOf(player, now, one.deed, 'day'));
        return { ...listed(one), hasnum, status: stateOf(claims.done, one.id, hasnum >= one.num), difficulty: one.id };
      }),
      taskboxid: claims.box ? 0 : 1,
      boxarticleid: pointsBox,
      integral: claims.points,
      needintegral: pointsForBox,
      integralaid: points,
      isdouble: 0,
    };
  },
  DAILY_GET: (context, { id }) => finish(context, daily, id, dailyClaims(context.player, context.realm.now()), 'day'),
  DALIY_BOX({ player, realm }, { id }) {
    const claims = dailyClaims(player, realm.now());
    if (!gifts[id] || claims.gifts.includes(id) || realm.now() < claims.since + giftDelays[id]) refuse('奖励不可领取');
    claims.gifts.push(id);
    return { articlelist: grant(player, [gifts[id]], realm.random), oldid: gifts[id].id };
  },
  TASK_BOX_REWARD({ player, realm }) {
    const claims = dailyClaims(player, realm.now());
    if (claims.box || claims.points < pointsForBox) refuse('奖励不可领取');
    claims.box = true;
    grant(player, [{ id: pointsBox, num: 1 }], realm.random);
  },
  TASK_BOX_REWARD_LIST: () => ({ articlelist: [gold(250), { id: pointsBox, num: 1 }] }),
  ACHIEVE_LIST({ player, realm }) {
    return {
      dailytasklist: achievements.map((one) => {
        const hasnum = Math.min(one.num, countOf(player, realm.now(), one.deed));
        return { ...listed(one), type: one.id, hasnum, status: stateOf(achieved(player).done, one.id, hasnum >= one.num) };
      }),
    };
  },
  ACHIEVE_GET: (context, { id }) => finish(context, achievements, id, achieved(context.player)),
  WEEKEND_TASK_INFO({ player, realm }) {
    const now = realm.now();
    const claims = weeklyClaims(player, now);
    return {
      tasks: weekly.map((one) => {
        const num = Math.min(one.num, countOf(player, now, one.deed, 'week'));
        const { id, name, describe, reward, gotos } = one;
        const status = stateOf(claims.done, id, num >= one.num);
        return { id, tasknum: one.num, num, taskname: name, taskdescribe: describe, reward, status, gotos, shop: 1 };
      }),
      progress: milestones.map(({ id, num, reward }) => {
        return { id, hasnum: num, reward, status: stateOf(claims.gifts, id, claims.points >= num) };
      }),
      integral: claims.points,
      endtime: untilNext(week, now),
    };
  },
  WEEKEND_TASK_GET: (context, { id }) => finish(context, weekly, id, weeklyClaims(context.player, context.realm.now()), 'week'),
  WEEKEND_TASK_PRO_GET({ player, realm }, { id }) {
    const claims = weeklyClaims(player, realm.now());
    const step = milestones.find((one) => one.id === id);
    if (!step || stateOf(claims.gifts, id, claims.points >= step.num) !== ready) refuse('奖励不可领取');
    claims.gifts.push(id);
    return { articlelist: grant(player, step.reward, realm.random) };
  },
  HONOR_LIST({ player, realm }) {
    const counts = honourCounts(player, realm.now());
    return {
      honorlist: DataBase.getTableByName('honor').map(({ id, num }) => {
        const hasnum = Math.min(num, counts[id] ?? 0);
        return { id, hasnum, status: stateOf(honours(player).done, id, hasnum >= num), isadvertising: id === 7 ? 1 : 0 };
      }),
    };
  },
  HONOR_GET({ player, realm }, { id }) {
    const row = DataBase.getElementById('honor', id) ?? refuse('奖励不可领取');
    const { done } = honours(player);
    if (stateOf(done, id, (honourCounts(player, realm.now())[id] ?? 0) >= row.num) !== ready) refuse('奖励不可领取');
    done.push(id);
    return { reward: grant(player, [row.rewardVo], realm.random) };
  },
  WATCH_VIDEO_SUCCESS({ player, realm }) {
    count(player, realm.now(), 'adverts');
  },
};
