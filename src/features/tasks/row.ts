import { addComponentImage } from '../../common';
import { ActivityRow, buttonOf, type RowView, taskButton, yellowButton } from '../../common/activity';
import type { Node } from '../../engine';
import { RewardState } from '../../protocol';
import { type Achievement, type Task, TaskType, type WeeklyTask } from './models';

/** What the three kinds of tasks have in common. */
interface AnyTask {
  title: string;
  describe: string;
  reached: number;
  needed: number;
  reward: Task['reward'];
  status: number;
  gotos: number;
  /** Instead of leading somewhere. */
  waiting?: string;
}

const named =
  (sharing: string) =>
  ({ name, describe, hasnum, num, type, reward, status, gotos }: Task | Achievement): AnyTask => {
    const waiting = type === TaskType.sharing ? sharing : undefined;
    return { title: name, describe, reached: hasnum, needed: num, reward, status, gotos, waiting };
  };
export const dailyTask = named('分享');
export const achievement = named('获取');
export const weeklyTask = ({ taskname, taskdescribe, num, tasknum, reward, status, gotos }: WeeklyTask): AnyTask => {
  return { title: taskname, describe: taskdescribe, reached: num, needed: tasknum, reward, status, gotos };
};

/** What is done counts as whole, whatever the counter says. */
const viewOf = ({ title, describe, reached, needed, reward, status, gotos, waiting }: AnyTask): RowView => ({
  state: status,
  text: describe,
  name: title,
  rewards: reward,
  progress: { reached: status === RewardState.claimed ? needed : reached, needed },
  button: waiting ? buttonOf(status, yellowButton(waiting)) : taskButton(status, gotos),
});

export const taskRow =
  <T>(read: (task: T) => AnyTask, press: (task: T) => void) =>
  (parent: Node): ActivityRow<T> =>
    new ActivityRow<T>(parent, {
      view: (task) => viewOf(read(task)),
      press,
      // Points that count double today.
      decorate: (cell, { state }) => state === 1 && addComponentImage(cell, 'task/double_Icon.png'),
    });
