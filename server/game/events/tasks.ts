/*
 * Shows and pays out the tasks of events. Progress is not stored per task: it is read from the
 * player's counters for the period, and only the ids of claimed tasks are kept, under the event's
 * name. Showing and finishing a task must therefore be given the same event and period.
 */
import { evening } from '../clock';
import type { Context } from '../feature';
import type { Deed } from '../player/counters';
import type { Item } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { claimsOf, countIn, type Span, spans } from './event';
import { goal } from './goals';

/** Tasks of an event, each on what the player did since the day or the week began. */
export interface EventTask {
  id: number;
  describe: string;
  deed: Deed;
  num: number;
  goto: number;
  reward: Item[];
}

type TaskSpan = Span | 'evening';

/**
 * Evening claims are kept under the number that `evening` gives for the current time, the other
 * spans under `claimsOf`.
 */
const tasksDone = (context: Context, event: string, period: TaskSpan) =>
  period === 'evening'
    ? context.player.numbered(`event ${event} tasks`, evening(context.realm.now()), () => ({ done: [] as number[] })).done
    : claimsOf(context, `${event} tasks`, spans[period]);

export const progressOf = <Task extends EventTask>(
  context: Context,
  event: string,
  tasks: readonly Task[],
  period: TaskSpan = 'week',
) => {
  const done = tasksDone(context, event, period);
  return tasks.map((task) => {
    // Capped at the goal, so 5 battles for a goal of 3 show as 3 and still count as done.
    const hasnum = Math.min(task.num, countIn(context, task.deed, period));
    return { ...task, hasnum, status: stateOf(done, task.id, hasnum >= task.num) };
  });
};

export function finishTask(context: Context, event: string, tasks: readonly EventTask[], id: number, period: TaskSpan = 'week') {
  const task = progressOf(context, event, tasks, period).find((one) => one.id === id);
  const done = tasksDone(context, event, period);
  // With an unknown id `task` is undefined, so `claim` gets neither a fulfilled condition nor a
  // reward.
  return claim(context, done, id, task && task.hasnum >= task.num, task?.reward);
}

/** A few everyday tasks that pay with the ticket of an event. */
export const tasksFor = (ticket: number): (EventTask & { name: string })[] => [
  { id: 1, name: '热身运动', ...goal('battles', 3), reward: [{ id: ticket, num: 1 }] },
  { id: 2, name: '旗开得胜', ...goal('wins', 2), reward: [{ id: ticket, num: 1 }] },
  { id: 3, name: '开箱时刻', ...goal('chests', 2), reward: [{ id: ticket, num: 1 }] },
  { id: 4, name: '并肩作战', ...goal('coops', 1), reward: [{ id: ticket, num: 1 }] },
  { id: 5, name: '逛逛商城', ...goal('purchases', 1), reward: [{ id: ticket, num: 2 }] },
];
