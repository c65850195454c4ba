/*
 * Builds two event windows, one general and one for newcomers, from the same panel and worker.
 * Server replies land in an `AwakeningList` that exists apart from any window; the worker then
 * hands this object to the panel and turns taps into the commands of its event. Tasks bring
 * points, and the points open the steps of the ladder. What differs between the events is held in
 * `Commands` and in the separate list objects.
 */
import { CloseType, claimOrExplain, richText, StageClosePanel, timeLeft } from '../../../common';
import { ActivityGraphWorker, ActivityRow, activityModule, RewardLadder, taskButton } from '../../../common/eventWindow';
import { list, markup, type Node } from '../../../engine';
import { bindReplies, by, ClientObject, claimOrder, copyFields, send } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { AppConfig } from '../../../tables';

type Task = Message<'JigsawTask'>;

/** Tasks that bring points, and the rewards for these. */
class AwakeningList extends ClientObject {
  rewardlist: Message<'CommonRewardInfo'>[] = [];
  tasklist: Task[] = [];
  article: Message<'ArticleInfo'> | undefined = undefined;
  number = 0;
  endtime = 0;

  setInfo(reply: Reply<'AWAKENING_INFO'>): void {
    // Has to come before the sort, because it would otherwise put the unsorted task list back.
    copyFields(this, reply, true);
    const order = by<Task>(
      ({ status }) => claimOrder(status),
      ({ id }) => id,
    );
    // Sorts a copy, so the reply keeps its own order. Tasks are ranked by claim state, and those
    // of equal rank by id.
    this.tasklist = [...reply.tasklist].sort(order);
  }
}

class AwakeningPanel extends StageClosePanel {
  readonly ladder = new RewardLadder(this.body, { x: 24, y: 230, width: 632, layout: 'total', reward: { size: 75 } });
  private readonly tasks;
  private readonly timeTxt = markup(this.body, { look: 'caption', width: 680, bottom: 24, height: 28, align: 'center' });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}awaken_bg.png`, closeType: CloseType.both });
    // In a task `num` is the target and `hasnum` the progress, so 1 and 3 in `hasnum` and `num`
    // read as 1 of 3.
    const view = ({ describe, hasnum, num, reward, status, goto }: Task) => ({
      state: status,
      text: describe,
      rewards: reward,
      progress: { reached: hasnum, needed: num },
      button: taskButton(status, goto, null),
    });
    // The panel only reports the task; the worker decides by its status whether to claim or to
    // lead elsewhere.
    const press = (task: Task) => this.emit('.awaken.get.click', task);
    const row = (parent: Node) => new ActivityRow<Task>(parent, { width: 632, arrangement: 'stacked', view, press });
    this.tasks = list<Task>(this.body, { x: 24, y: 398, width: 632, height: 614, space: 8, row });
  }

  setInfo(event: AwakeningList): void {
    // Steps keep the order of `rewardlist`, since the position is what '.select' returns. Just the
    // first article of a step is shown.
    const steps = event.rewardlist.map(({ num, articlelist, status }) => ({ needed: num, item: articlelist[0], state: status }));
    this.ladder.countedItem = event.article ?? {};
    this.ladder.setInfo(steps, event.number);
    this.tasks.items = event.tasklist;
    this.setTime(event);
  }

  /**
   * Kept apart from `setInfo` so that the countdown renews this line without rebuilding the list
   * of tasks.
   */
  setTime({ endtime }: AwakeningList): void {
    this.timeTxt.text = richText('距离活动结束', timeLeft(endtime));
  }
}

/** One event is for everybody, the other for newcomers; each has its own commands. */
interface Commands {
  name: string;
  info: 'AWAKENING_INFO' | 'NEW_AWAKENING_INFO';
  task: 'AWAKENING_TASK_GET' | 'NEW_AWAKENING_TASK_GET';
  step: 'AWAKENING_ACTIVITY_GET' | 'NEW_AWAKENING_ACTIVITY_GET';
}

class AwakeningGraphWorker extends ActivityGraphWorker<AwakeningPanel> {
  constructor(panel: AwakeningPanel, event: AwakeningList, { name, info, task: taskCommand, step }: Commands) {
    super(name, panel, info);
    // The reply itself isn't used here: `bindReplies` has it copied into `event`, which is what
    // the panel reads.
    this.onInfo(() => panel.setInfo(event));
    this.onCountdown(
      () => event.endtime <= 0,
      () => panel.setTime(event),
    );
    this.onClaim([taskCommand, step], { showsFirst: true });
    panel.ladder.on('.select', (id: number) => {
      // This `id` is a position in the ladder, unlike the one in a task claim, which is the task's
      // own.
      const { status, articlelist } = event.rewardlist[id];
      claimOrExplain(status, articlelist[0], () => send(step, { id }));
    });
    panel.on('.awaken.get.click', ({ id, status, goto, shop }: Task) => {
      // A waiting task leads to the place where it can be done, a ready one is claimed, and any
      // other status makes the tap do nothing.
      if (status === RewardState.waiting) this.goTo(goto, shop);
      else if (status === RewardState.ready) send(taskCommand, { id });
    });
  }
}

const awakening = (event: AwakeningList, commands: Commands) =>
  activityModule({
    pictures: ['awaken_bg.png'],
    panel: () => new AwakeningPanel(),
    worker: (panel) => new AwakeningGraphWorker(panel, event, commands),
  });

/**
 * Each event needs its own list object: with a shared one, a reply for one event would overwrite
 * the tasks and points of the other. Both are created on import, so they can take replies before a
 * window is opened.
 */
const generalEvent = bindReplies(new AwakeningList(), { AWAKENING_INFO: (event, reply) => event.setInfo(reply) }, ['endtime']);
const newcomerEvent = bindReplies(new AwakeningList(), { NEW_AWAKENING_INFO: (event, reply) => event.setInfo(reply) }, [
  'endtime',
]);

export const AwakeningModule = awakening(generalEvent, {
  name: 'BinDingGraphWorker',
  info: 'AWAKENING_INFO',
  task: 'AWAKENING_TASK_GET',
  step: 'AWAKENING_ACTIVITY_GET',
});
export const NewAwakeningModule = awakening(newcomerEvent, {
  name: 'NewAwakeningGraphWorker',
  info: 'NEW_AWAKENING_INFO',
  task: 'NEW_AWAKENING_TASK_GET',
  step: 'NEW_AWAKENING_ACTIVITY_GET',
});
