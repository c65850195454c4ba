/*
 * Runs two awakening events with the same tasks and the same ladder of rewards, one within a week
 * and one for newcomers. Claimed tasks are worth points and points open the rungs of the ladder.
 * No total is stored: it is worked out from the number of claimed tasks whenever it is needed, so
 * the list of claims is the one source for it.
 */
import { activityPoints, crystal, diamond, gold, goldenChest, ironChest } from '../../../content/tables/itemIds';
import { anyReady, type Commands, type Context, type RedDots } from '../feature';
import { claimRung, type Ladder } from '../rewards';
import { claimsOf, type Span, secondWeekLeft, spans, startOfWeek, stepsOf, timeLeft } from './event';
import { goal } from './goals';
import { type EventTask, finishTask, progressOf } from './tasks';

/**
 * Shown as an extra reward of each task; its `num` is also the factor that turns claimed tasks
 * into points.
 */
const point = { id: activityPoints, num: 10 };

const tasks: EventTask[] = [
  { id: 1, ...goal('awakenings', 1), reward: [{ id: diamond, num: 50 }] },
  { id: 2, ...goal('awakenings', 3), reward: [{ id: crystal, num: 1 }] },
  { id: 3, ...goal('upgrades', 5), reward: [{ id: gold, num: 800 }] },
  { id: 4, ...goal('wins', 15), reward: [{ id: ironChest, num: 1 }] },
  { id: 5, ...goal('chests', 15), reward: [{ id: crystal, num: 1 }] },
];

/**
 * Each rung is the points needed, the item and its number. Five tasks give 50 points at most, so
 * the last rung needs all of them; a task fewer or a higher rung would put it out of reach.
 */
const ladder: Ladder = [
  [10, gold, 500],
  [20, diamond, 30],
  [30, goldenChest, 1],
  [50, crystal, 2],
];

/** The awakening festival and the one for newcomers work alike, each with claims of its own. */
const commandsOf = (event: string, span: Span, left: (context: Context) => number) => {
  const done = (context: Context) => claimsOf(context, event, spans[span]);
  // Three claimed tasks make 30 points and reach the third rung. Tasks that are fulfilled but not
  // yet claimed add nothing.
  const points = (context: Context) => claimsOf(context, `${event} tasks`, spans[span]).length * point.num;
  return {
    info(context: Context) {
      return {
        rewardlist: stepsOf(ladder, points(context), done(context)),
        tasklist: progressOf(context, event, tasks, span).map((task) => ({ ...task, reward: [...task.reward, point] })),
        begintime: startOfWeek(context),
        endtime: left(context),
        number: points(context),
        article: point,
      };
    },
    // The event's name and span must be the same here as in `info` and `points`, or claims would
    // be looked up in different lists.
    task: (context: Context, { id }: { id: number }) => finishTask(context, event, tasks, id, span),
    step: (context: Context, { id }: { id: number }) => claimRung(context, ladder, points(context), done(context), id),
  };
};

const festival = commandsOf('awakening', 'week', (context) => timeLeft(context, 'week'));
/**
 * The different name keeps these claims apart from the weekly festival's, and the span `ever`
 * stands in place of `week`.
 */
const first = commandsOf('firstAwakening', 'ever', secondWeekLeft);

export const awakeningCommands: Commands = {
  AWAKENING_INFO: festival.info,
  AWAKENING_TASK_GET: festival.task,
  AWAKENING_ACTIVITY_GET: festival.step,
  NEW_AWAKENING_INFO: first.info,
  NEW_AWAKENING_TASK_GET: first.task,
  NEW_AWAKENING_ACTIVITY_GET: first.step,
};

/**
 * A task waiting to be claimed lights the dot just as a rung does.
 */
const isAnyReady = ({ rewardlist, tasklist }: ReturnType<typeof festival.info>) => anyReady(rewardlist, tasklist);

export const awakeningDots: RedDots = {
  AWAKENING_TIP: (context) => isAnyReady(festival.info(context)),
  NEW_AWAKENING_TIP: (context) => isAnyReady(first.info(context)),
};
