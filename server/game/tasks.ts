/*
 * Turns counted deeds into daily, weekly and achievement rewards. Progress is read from the
 * player's counters with `countOf`; the claims record what has been paid and the points earned.
 * `finish` pays a task from any of the three lists and moves its point items into the claims,
 * where they open the daily boxes or the weekly milestones. The lists shown, the claims and the
 * red dots have to agree on ids, periods and thresholds.
 */
import {
  activityPoints,
  diamondChest,
  goldenChest,
  ironChest,
  wheelTicket,
  wishCoin,
  woodenChest,
} from '../../content/tables/itemIds';
import { Currency, TaskType } from '../../src/protocol';
import { day, taskWeek, taskWeekEnd } from './clock';
import { isWeekend } from './events/calendars';
import { type Goal, type GoalKind, goal } from './events/goals';
import { type Commands, type Context, checkAdverts, type RedDots, refuse } from './feature';
import { count, countOf } from './player/counters';
import { grant, type Item } from './player/items';
import { onlineToday } from './player/online';
import type { Player } from './player/player';
import { claimed, ready, stateOf } from './player/progress';

interface Task extends Goal {
  id: number;
  name: string;
  reward: Item[];
}

const gold = (num: number): Item => ({ id: Currency.gold, num });
const diamonds = (num: number): Item => ({ id: Currency.diamond, num });
const weekPointsId = 1000020;
/**
 * Eight daily tasks of 20 points make 160, exactly what the last box needs, so outside weekends a
 * player must claim them all to open it.
 */
const dayPoints = { id: activityPoints, num: 20 };
/** The tickets of two prize draws. */
const aTicket = { id: wheelTicket, num: 1 };
const aWishCoin = { id: wishCoin, num: 1 };
const weekPoints = (num: number): Item => ({ id: weekPointsId, num });
const ordinary = 1;

const task = (id: number, name: string, deed: GoalKind, num: number, ...reward: Item[]): Task => {
  return { id, name, ...goal(deed, num), reward };
};

/**
 * The claims store these ids, and 9 belongs to the binding task in the same client list.
 */
const daily = [
  task(1, '热身', 'battles', 3, dayPoints, gold(100)),
  task(2, '得胜', 'wins', 2, dayPoints, gold(200)),
  task(3, '召集', 'summons', 60, dayPoints, aWishCoin),
  task(4, '开箱', 'chests', 2, dayPoints, diamonds(5)),
  task(5, '升级', 'upgrades', 1, dayPoints, gold(150)),
  task(6, '协作', 'coops', 1, dayPoints, aTicket),
  task(7, '逛街', 'purchases', 1, dayPoints, gold(100)),
  task(8, '奔走相告', 'shares', 1, dayPoints, diamonds(5)),
];

/** Linking the account to one of the phone's own is rewarded once, not every day. */
const bindingReward = [gold(2000), diamonds(100)];
const binding = (player: Player) => player.part('accountBinding', () => ({ isDone: false }));
export const isAccountBound = (player: Player | undefined): boolean => player !== undefined && binding(player).isDone;

/**
 * The status goes from 0 straight to claimed, as the reward is paid by `BIND_AOUNT_REWARD` and not
 * through `finish`, which would find no task 9.
 */
function bindingTask({ player, realm }: Context) {
  if (!realm.settings.accountBinding) return [];
  const isBound = isAccountBound(player);
  return [
    {
      id: 9,
      type: TaskType.binding,
      name: '绑定帐号',
      describe: '绑定帐号，换手机不丢进度',
      num: 1,
      hasnum: isBound ? 1 : 0,
      status: isBound ? claimed : 0,
      reward: bindingReward,
    },
  ];
}

/**
 * The six tasks carry 200 points in total and the last milestone needs 160, so any one of them can
 * be missed.
 */
const weekly = [
  task(101, '明天见', 'logins', 5, weekPoints(30)),
  task(102, '常胜', 'wins', 15, weekPoints(40)),
  task(103, '屠龙者', 'bosses', 30, weekPoints(40)),
  task(104, '宝箱猎人', 'chests', 15, weekPoints(30)),
  task(105, '好搭档', 'coops', 5, weekPoints(30)),
  task(106, '精益求精', 'upgrades', 8, weekPoints(30)),
];

/** Each kind of deed shows one achievement at a time: when it is claimed, the next one takes its place. */
const series = (type: number, name: string, deed: GoalKind, ...steps: number[]) => ({
  type,
  tasks: steps.map((num, step) =>
    task(type * 100 + step, name, deed, num, type % 2 ? diamonds(20 * (step + 1)) : gold(1000 * (step + 1))),
  ),
});
/**
 * An id is a hundred times the type plus the step, and odd types pay diamonds, even ones gold: the
 * third step of series 2 is task 202, for 50 wins, and pays 3000 gold. Ids such as 101 also occur
 * among the weekly tasks, which does not matter because the claims are kept apart.
 */
const achievements = [
  series(1, '百战老兵', 'battles', 10, 50, 100, 500, 1000),
  series(2, '胜者', 'wins', 5, 25, 50, 250, 500),
  series(3, '好搭档', 'coops', 3, 15, 50, 150),
  series(4, '收藏家', 'chests', 10, 50, 150, 500),
  series(5, '精益求精', 'upgrades', 10, 50, 150, 300),
  series(6, '首领克星', 'bosses', 20, 100, 500, 2000),
  series(7, '召集', 'summons', 500, 2500, 10_000, 50_000),
  series(8, '明天见', 'logins', 3, 7, 30, 100),
];

const milestones = [
  { id: 1, num: 30, reward: [gold(500)] },
  { id: 2, num: 70, reward: [diamonds(30)] },
  { id: 3, num: 110, reward: [{ id: goldenChest, num: 1 }] },
  { id: 4, num: 160, reward: [{ id: diamondChest, num: 1 }] },
];

/** The day's points open these one after the other. */
const boxes = [
  { id: 1, needed: 60, chest: woodenChest },
  { id: 2, needed: 100, chest: ironChest },
  { id: 3, needed: 160, chest: goldenChest },
];
/**
 * Time online today, in milliseconds, that opens the gift at the same index of `gifts`; the two
 * lists must stay equally long.
 */
const giftDelays = [1, 5, 30].map((minutes) => minutes * 60_000);
const gifts = [gold(100), diamonds(5), { id: woodenChest, num: 1 }];

/**
 * Daily and weekly claims share this shape but use `gifts` differently: by day it holds indexes
 * into the list of gifts, by week the ids of milestones. `boxes` is the id of the last box opened
 * and is absent until the first.
 */
type Claims = { done: number[]; points: number; boxes?: number; gifts: number[] };

const dailyClaims = (player: Player, now: number) =>
  player.periodic<Claims>('daily', day, now, () => ({ done: [], points: 0, gifts: [] }));
const weeklyClaims = (player: Player, now: number) =>
  player.numbered<Claims>('weekly', taskWeek(now), () => ({ done: [], points: 0, gifts: [] }));
export const achievementClaims = (player: Player) => player.part<{ done: number[] }>('achievements', () => ({ done: [] }));

/** Gives a task's reward, the points that it carries included. */
function finish(
  { player, realm }: Context,
  tasks: Task[],
  id: number,
  claims: { done: number[]; points?: number },
  period?: 'day' | 'taskWeek',
) {
  const one = tasks.find((each) => each.id === id) ?? refuse('任务不存在');
  if (stateOf(claims.done, id, countOf(player, realm.now(), one.deed, period) >= one.num) !== ready) refuse('奖励不可领取');
  claims.done.push(id);
  // Points are added to the claims instead of being granted as items: a weekend claim of task 1
  // adds 40 points and grants just the 100 gold.
  const earned = one.reward.filter((item) => item.id === activityPoints || item.id === weekPointsId);
  // Achievement claims start without points, hence the fallback to 0.
  claims.points = (claims.points ?? 0) + earned.reduce((sum, item) => sum + item.num, 0);
  grant(
    player,
    one.reward.filter((item) => !earned.includes(item)),
    realm.random,
  );
  return { articlelist: one.reward, oldid: 0 };
}

const listed = ({ id, name, describe, num, reward, goto, shop, deed }: Task) => {
  return { id, name, describe, num, reward, gotos: goto, shop, type: deed === 'shares' ? TaskType.sharing : ordinary };
};

/** At weekends the day's tasks bring twice their points. */
const dailyOf = (context: Context): Task[] =>
  daily.map((one) => {
    const times = isWeekend(context) ? 2 : 1;
    // Builds new items, because changing those in `daily` would double them again at each call.
    return { ...one, reward: one.reward.map(({ id, num }) => ({ id, num: id === activityPoints ? num * times : num })) };
  });

/**
 * Once the last step is claimed it goes on being returned, so the list shows it as claimed and a
 * further claim is refused.
 */
const nextOf = (player: Player, tasks: Task[]) =>
  tasks.find(({ id }) => !achievementClaims(player).done.includes(id)) ?? tasks.at(-1)!;

function dailyList(context: Context) {
  const { player, realm } = context;
  const now = realm.now();
  const claims = dailyClaims(player, now);
  // Milliseconds still to wait, not below 0: after 3 minutes online these are 0, 120000 and
  // 1620000.
  const waiting = giftDelays.map((delay) => Math.max(0, delay - onlineToday(player, now)));
  // Box ids run 1, 2, 3, so the id of the last one opened is also the index of the next. With 3
  // opened there is no next: the reply then has box id 0 and repeats the last box's chest and
  // threshold.
  const next = boxes[claims.boxes ?? 0];
  const { chest, needed } = next ?? boxes.at(-1);
  return {
    taskgifts: gifts,
    taskgiftstatus: waiting.map((time, index) => (claims.gifts.includes(index) ? claimed : time === 0 ? ready : 0)),
    taskgiftcds: waiting,
    taskgifttime: giftDelays.map((delay) => delay / 60_000),
    tasklist: [
      ...bindingTask(context),
      ...dailyOf(context).map((one) => {
        const hasnum = Math.min(one.num, countOf(player, now, one.deed, 'day'));
        return { ...listed(one), hasnum, status: stateOf(claims.done, one.id, hasnum >= one.num), difficulty: one.id };
      }),
    ],
    taskboxid: next?.id ?? 0,
    boxarticleid: chest,
    integral: claims.points,
    needintegral: needed,
    integralaid: activityPoints,
    isdouble: isWeekend(context) ? 1 : 0,
  };
}

export const taskCommands: Commands = {
  DAILY_LIST: dailyList,
  // Takes the list with the weekend's points, not `daily`, so that the points paid match those
  // shown.
  DAILY_GET: (context, { id }) => finish(context, dailyOf(context), id, dailyClaims(context.player, context.realm.now()), 'day'),
  DALIY_BOX({ player, realm }, { id }) {
    const claims = dailyClaims(player, realm.now());
    // `id` is an index from 0 to 2. An unknown one has to be refused by the first test: its delay
    // would be undefined, and a comparison with that is false and would let the claim pass.
    if (!gifts[id] || claims.gifts.includes(id) || onlineToday(player, realm.now()) < giftDelays[id]) refuse('奖励不可领取');
    claims.gifts.push(id);
    return { articlelist: grant(player, [gifts[id]], realm.random), oldid: gifts[id].id };
  },
  // Opens the boxes strictly in order. Points are compared but not spent, so after the box at 60
  // another 40 are enough for the one at 100.
  TASK_BOX_REWARD({ player, realm }, { id }) {
    const claims = dailyClaims(player, realm.now());
    const box = boxes[claims.boxes ?? 0];
    if (box?.id !== id || claims.points < box.needed) refuse('奖励不可领取');
    claims.boxes = id;
    grant(player, [{ id: box.chest, num: 1 }], realm.random);
  },
  TASK_BOX_REWARD_LIST: () => ({ articlelist: boxes.map(({ chest }) => ({ id: chest, num: 1 })) }),
  TASK_WECHAT({ player, realm }) {
    count(player, realm.now(), 'shares');
  },
  /** The phone links the accounts; this server learns of it only by this claim of the reward. */
  BIND_AOUNT_REWARD(context) {
    const { player, realm } = context;
    if (!realm.settings.accountBinding) refuse('功能未开启');
    if (isAccountBound(player)) refuse('奖励已领取');
    // Must precede the push, or the list sent would still show the task as open.
    binding(player).isDone = true;
    // The client asks for no new list after this one.
    player.push('DAILY_LIST', dailyList(context));
    return { articlelist: grant(player, bindingReward, realm.random) };
  },
  ACHIEVE_LIST({ player, realm }) {
    return {
      dailytasklist: achievements.map(({ type, tasks }) => {
        const one = nextOf(player, tasks);
        const hasnum = Math.min(one.num, countOf(player, realm.now(), one.deed));
        return { ...listed(one), type, hasnum, status: stateOf(achievementClaims(player).done, one.id, hasnum >= one.num) };
      }),
    };
  },
  // `id` is the type of a series, and the step to be paid is chosen here, so steps cannot be
  // skipped.
  ACHIEVE_GET(context, { id }) {
    const { tasks } = achievements.find(({ type }) => type === id) ?? refuse('任务不存在');
    return finish(context, tasks, nextOf(context.player, tasks).id, achievementClaims(context.player));
  },
  WEEKEND_TASK_INFO({ player, realm }) {
    const now = realm.now();
    const claims = weeklyClaims(player, now);
    return {
      tasks: weekly.map((one) => {
        const num = Math.min(one.num, countOf(player, now, one.deed, 'taskWeek'));
        const { id, name, describe, reward, goto: gotos, shop } = one;
        const status = stateOf(claims.done, id, num >= one.num);
        return { id, tasknum: one.num, num, taskname: name, taskdescribe: describe, reward, status, gotos, shop };
      }),
      progress: milestones.map(({ id, num, reward }) => {
        // `hasnum` is the threshold of the milestone here, while the player's own points go out as
        // `integral`.
        return { id, hasnum: num, reward, status: stateOf(claims.gifts, id, claims.points >= num) };
      }),
      integral: claims.points,
      endtime: taskWeekEnd(now) - now,
    };
  },
  WEEKEND_TASK_GET: (context, { id }) =>
    finish(context, weekly, id, weeklyClaims(context.player, context.realm.now()), 'taskWeek'),
  // Milestones can be claimed in any order, unlike the daily boxes, and leave the points as they
  // are.
  WEEKEND_TASK_PRO_GET({ player, realm }, { id }) {
    const claims = weeklyClaims(player, realm.now());
    const step = milestones.find((one) => one.id === id);
    if (!step || stateOf(claims.gifts, id, claims.points >= step.num) !== ready) refuse('奖励不可领取');
    claims.gifts.push(id);
    return { articlelist: grant(player, step.reward, realm.random) };
  },
  WATCH_VIDEO_SUCCESS({ player, realm }) {
    checkAdverts({ realm });
    count(player, realm.now(), 'adverts');
  },
};

const isAnyDone = ({ player, realm }: Context, tasks: Task[], done: number[], period?: 'day' | 'taskWeek') =>
  tasks.some(({ id, deed, num }) => !done.includes(id) && countOf(player, realm.now(), deed, period) >= num);

export const taskDots: RedDots = {
  // Plain `daily` is enough here, since weekends change the rewards and not the goals. Once the
  // third box is open the needed points are undefined, the comparison is false and the boxes raise
  // no dot.
  Daily_Task_Tip(context) {
    const now = context.realm.now();
    const claims = dailyClaims(context.player, now);
    return (
      isAnyDone(context, daily, claims.done, 'day') ||
      giftDelays.some((delay, index) => !claims.gifts.includes(index) && onlineToday(context.player, now) >= delay) ||
      claims.points >= boxes[claims.boxes ?? 0]?.needed
    );
  },
  TAKE_WEEK_TIP(context) {
    const claims = weeklyClaims(context.player, context.realm.now());
    const isReached = milestones.some(({ id, num }) => !claims.gifts.includes(id) && claims.points >= num);
    return isReached || isAnyDone(context, weekly, claims.done, 'taskWeek');
  },
  // Looks at the step shown of each series, because a later one cannot be claimed yet; a finished
  // series yields its last step, which is in `done` and raises no dot.
  Achieve_Task_Tip(context) {
    const shown = achievements.map(({ tasks }) => nextOf(context.player, tasks));
    return isAnyDone(context, shown, achievementClaims(context.player).done);
  },
};
