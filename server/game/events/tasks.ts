import type { Deed } from '../counters';
import type { Context } from '../feature';
import { goal } from '../goals';
import type { Item } from '../items';
import { claim } from '../ladder';
import { stateOf } from '../progress';
import { claimsOf, countIn, type Span, spans } from './event';

export { toBattle, toDice } from '../goals';

/** Tasks of an event, each on what the player did since the day or the week began. */
export interface EventTask {
  id: number;
  describe: string;
  deed: Deed;
  num: number;
  goto: number;
  reward: Item[];
}

export const progressOf = (context: Context, event: string, tasks: readonly EventTask[], period: Span = 'week') => {
  const done = claimsOf(context, `${event} tasks`, spans[period]);
  return tasks.map((task) => {
    const hasnum = Math.min(task.num, countIn(context, task.deed, period));
    return { ...task, hasnum, status: stateOf(done, task.id, hasnum >= task.num) };
  });
};

export function finishTask(context: Context, event: string, tasks: readonly EventTask[], id: number, period: Span = 'week') {
  const task = progressOf(context, event, tasks, period).find((one) => one.id === id);
  const done = claimsOf(context, `${event} tasks`, spans[period]);
  return claim(context, done, id, task && task.hasnum >= task.num, task?.reward);
}

/** A few everyday tasks that pay with the ticket of an event. */
export const tasksFor = (ticket: number): EventTask[] => [
  { id: 1, ...goal('battles', 3), reward: [{ id: ticket, num: 1 }] },
  { id: 2, ...goal('wins', 2), reward: [{ id: ticket, num: 1 }] },
  { id: 3, ...goal('chests', 2), reward: [{ id: ticket, num: 1 }] },
  { id: 4, ...goal('coops', 1), reward: [{ id: ticket, num: 1 }] },
  { id: 5, ...goal('purchases', 1), reward: [{ id: ticket, num: 2 }] },
];
