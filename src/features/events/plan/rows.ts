/*
 * Builds the rows of the plan window from tasks, free gifts and packs. Ordinary tasks and packs
 * are described by a view function that returns texts, rewards and a button, while special tasks
 * and free gifts share a base row whose reward itself is pressed. A press hands back the entry as
 * it is, and whether it leads to a claim is decided by the worker.
 */
import { entityOf, type Item, progressBar, ShakeRewardGrid } from '../../../common';
import { ActivityRow, claimButton, greyButton, type PackView, type RowView, taskButton } from '../../../common/eventWindow';
import { label, markup, Node, picture } from '../../../engine';
import { GrowTaskState, RewardState } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { type GrowPack, type GrowTask, isOnSale } from './model';

export const rowWidth = 504;

/**
 * The count is red only while the task is in progress; other states, tomorrow's tasks included,
 * show green. Without a localised template the plain text is used.
 */
function describe({ describe: text, type, completenum, number }: GrowTask): string {
  const color = type === GrowTaskState.inProgress ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_GREEN_TEXT;
  return Locale.getHtmlString('七日任务描述', [text, color, completenum, number]) ?? text;
}

/** A task whose day has not come waits like one that is not done. */
const stateOf = ({ type }: GrowTask) => (type === GrowTaskState.tomorrow ? RewardState.waiting : type);

function taskView(task: GrowTask): RowView {
  const { type, goto, reward } = task;
  // Worked out for tomorrow's tasks too, but the returned view replaces it there. This way a task
  // finished early still shows that it opens tomorrow.
  const button =
    type === GrowTaskState.inProgress
      ? taskButton(type, goto, greyButton('前往'))
      : claimButton(type, null, greyButton('已领取'));
  return {
    state: stateOf(task),
    text: describe(task),
    // As entities, chests, packs and skins show large and without a count.
    rewards: reward.map(entityOf),
    button: type === GrowTaskState.tomorrow ? greyButton('明日开启') : button,
  };
}

/** An ordinary task; its button answers in every state. */
export class ActivityGrowUpElement extends ActivityRow<GrowTask> {
  constructor(parent: Node, press: (task: GrowTask) => void) {
    super(parent, { width: rowWidth, arrangement: 'titled', scrolls: true, view: taskView, press });
  }
}

const line = { look: 'amount', x: 20, width: 340, height: 36, valign: 'middle', overflow: 'shrink' } as const;

/** A row without a button: its reward shakes while it can be claimed, and opens its tip otherwise. */
class ShakingRow<T> extends Node {
  /**
   * The size can be read here because the base constructor has set it before the fields are
   * initialised.
   */
  private readonly ground = picture(this, { slice: '24,24,24,24', width: this.width, height: this.height });
  private readonly reward = new ShakeRewardGrid(this, { right: 34, y: 12, width: 92, height: 92 });
  private entry!: T;

  constructor(parent: Node, press: (entry: T) => void) {
    super(parent, { width: rowWidth, height: 122 });
    // The entry is read at the tap, so a reused row reports what it shows now. Subclasses must
    // call showReward before a tap can come.
    this.reward.on('tap', () => press(this.entry));
  }

  /**
   * Subclasses call this from show, with their own ground for the states other than ready. Without
   * an item the grid is hidden and keeps its old content, so a reused row does not show the reward
   * of another day.
   */
  protected showReward(entry: T, ground: string, item: Item | undefined, state: number): void {
    const isReady = state === RewardState.ready;
    this.entry = entry;
    this.ground.src = isReady ? 'library/task_ready.png' : ground;
    this.reward.visible = !!item;
    if (item) this.reward.setInfo(item, state);
    // The tip is off while the reward is ready, so the tap is just a claim. In other states the
    // press is still reported, and the worker ignores it.
    this.reward.showTip = !isReady;
  }
}

/** The special task of a day. */
export class ActivityGrowUpTaskElement extends ShakingRow<GrowTask> {
  private readonly descTxt = markup(this, { ...line, y: 18 });
  private readonly bar = progressBar(this, { x: 20, y: 64, width: 340, height: 28 });

  show(task: GrowTask): void {
    // Only the first reward fits in this row; an empty list passes undefined, which hides the
    // grid.
    this.showReward(task, 'library/task_grand.png', task.reward[0], stateOf(task));
    this.descTxt.text = describe(task);
    // The bar takes a fraction and the text the plain counts: 3 of 5 gives 0.6 and '3/5'.
    this.bar.value = task.completenum / task.number;
    this.bar.text = `${task.completenum}/${task.number}`;
  }
}

export interface FreeGift {
  item: Item;
  isTomorrow: boolean;
}

export class ActivityGiftFreeElement extends ShakingRow<FreeGift> {
  private readonly countTxt = label(this, {
    look: 'emphasis',
    size: 20,
    right: 20,
    y: 82,
    width: 120,
    align: 'center',
    overflow: 'shrink',
  });

  constructor(parent: Node, press: (gift: FreeGift) => void) {
    super(parent, press);
    markup(this, { ...line, text: t('每天都有免费宝箱领取哦'), y: 40 });
  }

  show(gift: FreeGift): void {
    const { item, isTomorrow } = gift;
    // An item without a state counts as waiting, so it neither shakes nor can be claimed.
    this.showReward(gift, 'library/task_open.png', item, item.state ?? RewardState.waiting);
    // The same label holds either the count or the note that the gift comes tomorrow.
    this.countTxt.text = isTomorrow ? t('明日可领') : `x${item.num}`;
  }
}

/**
 * The clamp keeps the remaining count from going below zero: a limit of 3 with 1 bought leaves 2,
 * and with 4 bought leaves 0. A pack on sale gets no button from here, one for a later day a grey
 * one.
 */
export const packView = (pack: GrowPack): PackView => ({
  shopId: pack.id,
  rewards: pack.reward.map(entityOf),
  left: Math.max(0, pack.number - pack.completenum),
  button: isOnSale(pack) ? undefined : greyButton('明日开启'),
});
