/*
 * Keeps the daily, weekly and achievement lists that the tabs draw. Each reply goes through
 * bindReplies into setInfo of one shared instance, which sorts the tasks by claimOrder first;
 * daily tasks and achievements that are not on offer are dropped. The AppConfig switches are read
 * at that moment, so a changed switch shows only after the next reply. Between replies,
 * refreshTime runs the gift countdowns down.
 */
import { HallCollection, type Item, openRecharge } from '../../common';
import { bindReplies, by, ClientObject, claimOrder, copyFields, type Timed } from '../../model';
import { type Message, type Reply, RewardState, TaskType } from '../../protocol';
import { AppConfig } from '../../tables';

/** The `state` of a reward whose points count double today. */
export const doubled = 1;

export type Task = Message<'Task'>;
export type WeeklyTask = Message<'TaskWeekendList'>;
export type Achievement = Message<'DailyTask'>;

/** A reward for time spent online. */
export interface DailyGift {
  item: Item;
  status: number;
  /** Minutes of play that it takes. */
  minutes: number;
}

/** The day's tasks, their points and the chest that these open. */
export class DailyList extends ClientObject implements Timed {
  taskList: Task[] = [];
  giftList: DailyGift[] = [];
  /** Milliseconds until each gift is due. */
  taskgiftcds: number[] = [];
  taskboxid = 0;
  boxarticleid = 0;
  integralaid = 0;
  integral = 0;
  needintegral = 0;

  setInfo(reply: Reply<'DAILY_LIST'>): void {
    // Nothing else in setInfo sets integral, needintegral or the countdowns, so they depend on
    // this copy; giftList and taskList are built below.
    copyFields(this, reply, true);
    const { integralaid, isdouble } = reply;
    const stateOf = (id: number) => (isdouble === 1 && id === integralaid ? doubled : 0);
    // Marks the reply's own items, which taskList goes on to share: with integralaid 7 and
    // isdouble 1, item 7 gets state 1 and the others get 0.
    for (const item of reply.tasklist.flatMap(({ reward }) => reward)) item.state = stateOf(item.id);
    // The gift arrays run in parallel, so the index ties a gift to its status, its minutes and its
    // entry in taskgiftcds.
    this.giftList = reply.taskgifts.map((gift, index) => ({
      item: { id: gift.id, num: gift.num, state: stateOf(gift.id) },
      status: reply.taskgiftstatus[index] ?? 0,
      minutes: reply.taskgifttime[index] ?? 0,
    }));
    const isOffered = ({ type, gotos, status }: Task) => {
      if (type === TaskType.binding) return AppConfig.BindAccount;
      if (type === TaskType.sharing) return AppConfig.OPEN_SHARE;
      // Without a shop there is nowhere to do what it asks.
      return gotos !== HallCollection.Function_Hall_Shop || status !== RewardState.waiting || openRecharge();
    };
    this.taskList = reply.tasklist.filter(isOffered).sort(
      by(
        ({ status }) => claimOrder(status),
        ({ type }) => (type === TaskType.binding ? 0 : type === TaskType.sharing ? 1 : 2),
        ({ difficulty }) => difficulty,
      ),
    );
  }

  /**
   * Returns whether a countdown was running before this step, so the call that takes 500 ms to
   * -500 still returns true. Finished countdowns are left as they are.
   */
  refreshTime(seconds: number): boolean {
    const isRunning = (time: number) => time > 0;
    const goesOn = this.taskgiftcds.some(isRunning);
    this.taskgiftcds = this.taskgiftcds.map((time) => (isRunning(time) ? time - seconds * 1000 : time));
    return goesOn;
  }
}

const inOrder = by<{ status: number; id: number }>(
  ({ status }) => claimOrder(status),
  ({ id }) => id,
);

/** The week's tasks, and the rewards along their points. */
export class WeeklyList extends ClientObject {
  tasks: WeeklyTask[] = [];
  progress: Message<'TaskProgress'>[] = [];
  integral = 0;
  /** Milliseconds until the weekly reset. */
  endtime = 0;

  setInfo(reply: Reply<'WEEKEND_TASK_INFO'>): void {
    copyFields(this, reply, true);
    // Sorts a copy, since sort would otherwise reorder the reply's own array.
    this.tasks = [...reply.tasks].sort(inOrder);
  }
}

export class AchieveList extends ClientObject {
  achievelist: Achievement[] = [];

  setInfo({ dailytasklist }: Reply<'ACHIEVE_LIST'>): void {
    this.achievelist = dailytasklist.filter(({ type }) => type !== TaskType.binding || AppConfig.BindAccount).sort(inOrder);
  }
}

export const dailyList = bindReplies(new DailyList(), { DAILY_LIST: (list, reply) => list.setInfo(reply) });
export const weeklyList = bindReplies(new WeeklyList(), { WEEKEND_TASK_INFO: (list, reply) => list.setInfo(reply) }, ['endtime']);
export const achieveList = bindReplies(new AchieveList(), { ACHIEVE_LIST: (list, reply) => list.setInfo(reply) });
