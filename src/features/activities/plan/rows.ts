/*
 * Builds rows for tasks, free gifts and packs that get their data when they are constructed.
 * Ordinary tasks go through ActivityRow with a view made by taskView, while the special task and
 * the free gift extend ShakingRow, which draws the ground and the reward and leaves the text to
 * them. The rows only report a press to the callback they were given; the caller decides what it
 * means in the present state.
 */
import { entityOf, type Item, progressBar, ShakeRewardGrid } from '../../../common';
import { ActivityRow, buttonOf, greyButton, type PackView, type RowView, taskButton } from '../../../common/activity';
import { label, markup, Node, picture } from '../../../engine';
import { RewardState } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { type GrowPack, type GrowTask, isOnSale, TaskState } from './model';

export const rowWidth = 504;

function describe({ describe: text, type, completenum, number }: GrowTask): string {
  // Only a task in progress has its count in red; one that opens tomorrow is green like a finished
  // one.
  const color = type === TaskState.inProgress ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_GREEN_TEXT;
  // The plain text stands in when the lookup gives null or undefined.
  return Locale.getHtmlString('七日任务描述', [text, color, completenum, number]) ?? text;
}

/** A task whose day has not come waits like one that is not done. */
const stateOf = ({ type }: GrowTask) => (type === TaskState.tomorrow ? RewardState.waiting : type);

function taskView(task: GrowTask): RowView {
  const { type, goto, reward } = task;
  // A task in progress gets a button that may lead somewhere, the others one that depends on the
  // state. For tomorrow's task the result is replaced below.
  const button =
    type === TaskState.inProgress ? taskButton(type, goto, greyButton('前往')) : buttonOf(type, null, greyButton('已领取'));
  return {
    state: stateOf(task),
    text: describe(task),
    // As entities, chests, packs and skins show large and without a count.
    rewards: reward.map(entityOf),
    button: type === TaskState.tomorrow ? greyButton('明日开启') : button,
  };
}

/** An ordinary task; its button answers in every state. */
export class ActivityGrowUpElement extends ActivityRow<GrowTask> {
  constructor(parent: Node, task: GrowTask, press: () => void) {
    super(parent, { width: rowWidth, arrangement: 'titled', scrolls: true, view: taskView, press });
    // Drawn at once, because no list calls show for this row.
    this.show(task, 0);
  }
}

/** A row without a button: its reward shakes while it can be claimed, and explains itself otherwise. */
class ShakingRow extends Node {
  /**
   * Open to subclasses, which add their own texts around it.
   */
  protected readonly reward;

  constructor(parent: Node, ground: string, item: Item | undefined, state: number, press: () => void) {
    super(parent, { width: rowWidth, height: 122 });
    // Fixed at construction, as are ground and tip: a change of state needs a new row.
    const isReady = state === RewardState.ready;
    picture(this, {
      src: isReady ? 'library/task_ready.png' : ground,
      slice: '24,24,24,24',
      width: rowWidth,
      height: this.height,
    });
    this.reward = new ShakeRewardGrid(this, { right: 34, y: 12, width: 92, height: 92 });
    // Without an item the grid stays empty, but the row keeps its size.
    if (item) this.reward.setInfo(item, state);
    // The tip is off while the reward can be claimed, so that the tap serves the claim alone.
    this.reward.showTip = !isReady;
    this.reward.on('tap', press);
  }
}

/**
 * Shared by both rows below; each sets its own y after spreading it.
 */
const line = { look: 'amount', x: 20, width: 340, height: 36, valign: 'middle', overflow: 'shrink' } as const;

/** The special task of a day. */
export class ActivityGrowUpTaskElement extends ShakingRow {
  constructor(parent: Node, task: GrowTask, press: () => void) {
    // Just the first reward of the task is shown.
    super(parent, 'library/task_grand.png', task.reward[0], stateOf(task), press);
    markup(this, { ...line, text: describe(task), y: 18 });
    const bar = progressBar(this, { x: 20, y: 64, width: 340, height: 28 });
    // A fraction: 3 of 5 gives 0.6, with the text 3/5.
    bar.value = task.completenum / task.number;
    bar.text = `${task.completenum}/${task.number}`;
  }
}

export class ActivityGiftFreeElement extends ShakingRow {
  constructor(parent: Node, gift: Item, isTomorrow: boolean, press: () => void) {
    // A gift without a state is treated as waiting, so it neither shakes nor hides its tip.
    super(parent, 'library/task_open.png', gift, gift.state ?? RewardState.waiting, press);
    markup(this, { ...line, text: t('每天都有免费宝箱领取哦'), y: 40 });
    const text = isTomorrow ? t('明日可领') : `x${gift.num}`;
    label(this, { look: 'emphasis', size: 20, text, right: 20, y: 82, width: 120, align: 'center', overflow: 'shrink' });
  }
}

/**
 * The number left stops at 0: with a limit of 2 and 3 bought it is 0, not -1. A pack on sale names
 * no button of its own.
 */
export const packView = (pack: GrowPack): PackView => ({
  shopId: pack.id,
  rewards: pack.reward.map(entityOf),
  left: Math.max(0, pack.number - pack.completenum),
  button: isOnSale(pack) ? undefined : greyButton('明日开启'),
});
