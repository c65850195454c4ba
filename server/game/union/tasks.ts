/*
 * Offers daily union tasks and the steps of a personal activity reward. Progress is counted
 * elsewhere by deed, and this code compares it with each task's goal. Claiming a task pays a coin
 * and contribution and passes its points to `contribute`. The steps are measured against the
 * points in `meritOf`, and the red dot is worked out from the same reply that the task list shows.
 */
import { contribution } from '../../../content/tables/itemIds';
import { DataBase } from '../../../src/tables';
import { day } from '../clock';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { countOf } from '../player/counters';
import { grant, type Item } from '../player/items';
import { claimed, ready } from '../player/progress';
import { contribute, meritOf, ownUnion } from './registry';
import { exchangeCoin } from './swaps';

/**
 * The id also serves as the quality of the coin that `rewardOf` pays: task 3 brings coin 1000047
 * and 20 contribution. A new id therefore needs a quality that has a coin.
 */
const tasks = [
  { id: 1, name: '为公会而战', describe: '完成2场对战', deed: 'battles', num: 2, points: 15 },
  { id: 2, name: '旗开得胜', describe: '赢得1场对战', deed: 'wins', num: 1, points: 15 },
  { id: 3, name: '击败首领', describe: '击败3名首领', deed: 'bosses', num: 3, points: 20 },
  { id: 4, name: '并肩作战', describe: '完成1场合作', deed: 'coops', num: 1, points: 20 },
] as const;
/**
 * `UNION_TASK_REWARD` pushes claimed ids onto the list returned here, and `UNION_TASK_INFO` reads
 * them back from it.
 */
const tasksDone = ({ player, realm }: Context) =>
  player.periodic('unionDuty', day, realm.now(), () => ({ done: [] as number[] })).done;

/** Each task brings a swap coin of a different quality. */
const rewardOf = (task: number, points: number): Item[] => [
  { id: exchangeCoin(task), num: 1 },
  { id: contribution, num: points },
];

export const unionTaskCommands = {
  UNION_TASK_INFO(context) {
    const done = tasksDone(context);
    const { steps, points } = meritOf(context.player);
    return {
      tasklist: tasks.map(({ id, name, describe, deed, num, points: reward }) => {
        // Capped at the goal, so five battles in a task that asks for two show as 2.
        const hasnum = Math.min(num, countOf(context.player, context.realm.now(), deed, 'day'));
        // Claimed is tested first, since a claimed task still meets its goal.
        const status = done.includes(id) ? claimed : hasnum >= num ? ready : 0;
        return { id, name, describe, num, hasnum, status, type: 1, reward: rewardOf(id, reward) };
      }),
      activerewardlist: DataBase.getTableByName('legionpersonal').map(({ id, consume }) => {
        return steps.includes(id) ? claimed : points >= consume ? ready : 0;
      }),
      active: points,
    };
  },
  UNION_TASK_REWARD(context, { id }) {
    const { player, realm } = context;
    const union = ownUnion(realm, player);
    const done = tasksDone(context);
    const task = tasks.find((one) => one.id === id) ?? refuse('任务不存在');
    if (done.includes(id) || countOf(player, realm.now(), task.deed, 'day') < task.num) refuse('奖励不可领取');
    // Marks the task as claimed before paying, so that a repeated request is refused by the check
    // above.
    done.push(id);
    contribute(union, player, task.points);
    return { articlelist: grant(player, rewardOf(id, task.points), realm.random) };
  },
  UNION_ACTIVE_REWARD(context, { id }) {
    ownUnion(context.realm, context.player);
    const { steps, points } = meritOf(context.player);
    const step = DataBase.getElementById('legionpersonal', id);
    // Points are compared and not spent, so one total can open several steps, each of them once.
    if (!step || steps.includes(id) || points < step.consume) refuse('奖励不可领取');
    steps.push(id);
    const reward: Item = { id: step.rewardVo.id, num: step.rewardVo.num };
    return { articlelist: grant(context.player, [reward], context.realm.random) };
  },
} satisfies Commands;

export const unionTaskDots: RedDots = {
  Union_Task_Tip(context) {
    // Players outside a union get no dot, and their merit is not looked up.
    if (context.player.record.unionid <= 0) return false;
    const { tasklist, activerewardlist } = unionTaskCommands.UNION_TASK_INFO(context);
    return anyReady(tasklist) || activerewardlist.includes(ready);
  },
};
