import { countOf, type Deed, week } from '../counters';
import type { Commands, Context } from '../feature';
import type { Item } from '../items';
import { claim, climb, type Ladder } from '../ladder';
import { stateOf } from '../progress';
import { claimsOf, diamond, endOfWeek, gold, goldenChest, ironChest, startOfWeek, stepsOf } from './event';

const crystal = 1000027;
const point = { id: 1000019, num: 10 };
const [toBattle, toDice, nowhere] = [101, 2, -1];

const tasks: { id: number; describe: string; deed: Deed; num: number; goto: number; reward: Item[] }[] = [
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
  const reached = ({ player, realm }: Context, deed: Deed) => countOf(player, realm.now(), deed, 'week');
  const points = (context: Context) => claimsOf(context, `${event} tasks`).length * point.num;
  return {
    info(context: Context) {
      const done = claimsOf(context, `${event} tasks`);
      return {
        rewardlist: stepsOf(ladder, points(context), claimsOf(context, event)),
        tasklist: tasks.map((task) => {
          const hasnum = Math.min(task.num, reached(context, task.deed));
          return { ...task, hasnum, status: stateOf(done, task.id, hasnum >= task.num) };
        }),
        begintime: startOfWeek(context),
        endtime: endOfWeek(context) - context.realm.now(),
        number: points(context),
        article: point,
      };
    },
    task(context: Context, { id }: { id: number }) {
      const task = tasks.find((one) => one.id === id);
      const earned = task && reached(context, task.deed) >= task.num;
      return claim(context, claimsOf(context, `${event} tasks`, week), id, earned, task?.reward);
    },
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
