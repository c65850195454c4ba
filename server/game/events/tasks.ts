import { countOf, type Deed, day, week } from '../counters';
import type { Context } from '../feature';
import type { Item } from '../items';
import { claim } from '../ladder';
import { stateOf } from '../progress';
import { claimsOf } from './event';

export const [toBattle, toDice, toShop, nowhere] = [101, 2, 0, -1];

/** Tasks of an event, each on what the player did since the day or the week began. */
export interface EventTask {
  id: number;
  describe: string;
  deed: Deed;
  num: number;
  goto: number;
  reward: Item[];
}

const periods = { day, week };

export const progressOf = (context: Context, event: string, tasks: readonly EventTask[], period: 'day' | 'week' = 'week') => {
  const done = claimsOf(context, `${event} tasks`, periods[period]);
  return tasks.map((task) => {
    const hasnum = Math.min(task.num, countOf(context.player, context.realm.now(), task.deed, period));
    return { ...task, hasnum, status: stateOf(done, task.id, hasnum >= task.num) };
  });
};

export function finishTask(
  context: Context,
  event: string,
  tasks: readonly EventTask[],
  id: number,
  period: 'day' | 'week' = 'week',
) {
  const task = progressOf(context, event, tasks, period).find((one) => one.id === id);
  const done = claimsOf(context, `${event} tasks`, periods[period]);
  return claim(context, done, id, task && task.hasnum >= task.num, task?.reward);
}

/** A few everyday tasks that pay with the ticket of an event. */
export const tasksFor = (ticket: number): EventTask[] => [
  { id: 1, describe: '完成3场对战', deed: 'battles', num: 3, goto: toBattle, reward: [{ id: ticket, num: 1 }] },
  { id: 2, describe: '赢得2场对战', deed: 'wins', num: 2, goto: toBattle, reward: [{ id: ticket, num: 1 }] },
  { id: 3, describe: '开启2个宝箱', deed: 'chests', num: 2, goto: nowhere, reward: [{ id: ticket, num: 1 }] },
  { id: 4, describe: '完成1场协同作战', deed: 'coops', num: 1, goto: nowhere, reward: [{ id: ticket, num: 1 }] },
  { id: 5, describe: '在商城购买1件商品', deed: 'purchases', num: 1, goto: toShop, reward: [{ id: ticket, num: 2 }] },
];
