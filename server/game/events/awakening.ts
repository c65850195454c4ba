import type { Commands, Context } from '../feature';
import { climb, type Ladder } from '../ladder';
import { claimsOf, crystal, diamond, endOfWeek, gold, goldenChest, ironChest, startOfWeek, stepsOf } from './event';
import { type EventTask, finishTask, nowhere, progressOf, toBattle, toDice } from './tasks';

const point = { id: 1000019, num: 10 };

const tasks: EventTask[] = [
  { id: 1, describe: '觉醒1颗骰子', deed: 'awakenings', num: 1, goto: toDice, reward: [{ id: diamond, num: 50 }] },
  { id: 2, describe: '觉醒3颗骰子', deed: 'awakenings', num: 3, goto: toDice, reward: [{ id: crystal, num: 1 }] },
  { id: 3, describe: '升级骰子5次', deed: 'upgrades', num: 5, goto: toDice, reward: [{ id: gold, num: 800 }] },
  { id: 4, describe: '赢得15场对战', deed: 'wins', num: 15, goto: toBattle, reward: [{ id: ironChest, num: 1 }] },
  { id: 5, describe: '开启15个宝箱', deed: 'chests', num: 15, goto: nowhere, reward: [{ id: crystal, num: 1 }] },
];

const ladder: Ladder = [
  [10, gold, 500],
  [20, diamond, 30],
  [30, goldenChest, 1],
  [50, crystal, 2],
];

/** The festival and the newcomers' one are alike, each with claims of its own. */
const commandsOf = (event: string) => {
  const points = (context: Context) => claimsOf(context, `${event} tasks`).length * point.num;
  return {
    info(context: Context) {
      return {
        rewardlist: stepsOf(ladder, points(context), claimsOf(context, event)),
        tasklist: progressOf(context, event, tasks),
        begintime: startOfWeek(context),
        endtime: endOfWeek(context) - context.realm.now(),
        number: points(context),
        article: point,
      };
    },
    task: (context: Context, { id }: { id: number }) => finishTask(context, event, tasks, id),
    step: (context: Context, { id }: { id: number }) => climb(context, ladder, points(context), claimsOf(context, event), id),
  };
};

const [festival, first] = [commandsOf('awakening'), commandsOf('firstAwakening')];

export const awakeningCommands: Commands = {
  AWAKENING_INFO: festival.info,
  AWAKENING_TASK_GET: festival.task,
  AWAKENING_ACTIVITY_GET: festival.step,
  NEW_AWAKENING_INFO: first.info,
  NEW_AWAKENING_TASK_GET: first.task,
  NEW_AWAKENING_ACTIVITY_GET: first.step,
};
