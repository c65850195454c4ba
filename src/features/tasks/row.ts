/*
 * Draws the rows of the three task lists. Each class hands ActivityRow a view function, and all of
 * them lead to viewOf, which turns a task into text, rewards, progress and a button. Daily and
 * weekly rows also badge doubled rewards; achievement rows do not.
 */
import { addComponentImage } from '../../common';
import { ActivityRow, claimButton, type RowOptions, type RowView, taskButton, yellowButton } from '../../common/eventWindow';
import { type Node, picture } from '../../engine';
import { Destination, RewardState, TaskType } from '../../protocol';
import { AppConfig } from '../../tables';
import { type Achievement, doubled, type Task, type WeeklyTask } from './models';

type AnyTask = Pick<Task, 'name' | 'describe' | 'hasnum' | 'num' | 'reward' | 'status' | 'gotos'> & { type?: number };

/** A claimed task shows a full bar, whatever its counter says. `sharing` is written on the button of the sharing task. */
const viewOf = ({ name, describe, hasnum, num, type, reward, status, gotos }: AnyTask, sharing = ''): RowView => ({
  state: status,
  text: describe,
  name,
  rewards: reward,
  progress: { reached: status === RewardState.claimed ? num : hasnum, needed: num },
  button:
    type === TaskType.sharing
      ? claimButton(status, yellowButton(sharing))
      : taskButton(status, type === TaskType.binding && !AppConfig.isApp ? Destination.nowhere : gotos),
});

const hostWithoutShareIcon = 'qq';
const arrangement = 'stacked';
const markDoubled: RowOptions<unknown>['decorate'] = (cell, { state }) => {
  if (state === doubled) addComponentImage(cell, 'task/double_Icon.png');
};

export class DailyTaskElement extends ActivityRow<Task> {
  private readonly shareIcon = picture(this.face, { src: 'task/share_icon.png', y: 11, touchable: false });

  constructor(parent: Node, press: (task: Task) => void) {
    super(parent, { arrangement, view: (task) => viewOf(task, '分享'), press, decorate: markDoubled });
  }

  override show(task: Task, index: number): void {
    // Must run first: the icon is placed behind the text, whose width has to be that of the new
    // task.
    super.show(task, index);
    // Set both ways, so a row that showed the sharing task loses its icon when it is given
    // another.
    this.shareIcon.visible = task.type === TaskType.sharing && AppConfig.device.miniGameHost !== hostWithoutShareIcon;
    this.shareIcon.x = this.text.x + this.text.textWidth + 6;
  }
}

export class WeeklyTabTaskElement extends ActivityRow<WeeklyTask> {
  constructor(parent: Node, press: (task: WeeklyTask) => void) {
    // Weekly tasks name their counters differently: num is what is done and tasknum what is
    // needed, so num 3 with tasknum 15 becomes hasnum 3 and num 15.
    const view = ({ taskname, taskdescribe, num, tasknum, ...task }: WeeklyTask) =>
      viewOf({ ...task, name: taskname, describe: taskdescribe, hasnum: num, num: tasknum });
    super(parent, { arrangement, view, press, decorate: markDoubled });
  }
}

export class AchieveElement extends ActivityRow<Achievement> {
  constructor(parent: Node, press: (task: Achievement) => void) {
    // No decorate is passed, so a reward whose state is 1 gets no double badge.
    super(parent, { arrangement, view: (task) => viewOf(task, '获取'), press });
  }
}
