import {
  Boxes,
  type Button,
  type ButtonLook,
  button,
  label,
  markup,
  Node,
  type NodeOptions,
  picture,
  type Row,
  scroll,
} from '../../engine';
import { RewardState } from '../../protocol';
import { t } from '../../tables';
import { type Item, NProgressBar, PackageGrid, setComponentRed } from '..';

type Decorate = (cell: PackageGrid, item: Item) => void;

/** Rewards side by side; a tap explains one. */
export class Rewards extends Boxes {
  private readonly size: number;
  private readonly decorate: Decorate | undefined;
  private shown = '';

  constructor(
    parent: Node | null | undefined,
    { size = 88, space = 12, decorate, ...options }: NodeOptions & { size?: number; space?: number; decorate?: Decorate },
  ) {
    super(parent, options, { columns: Number.POSITIVE_INFINITY, spaceX: space, spaceY: 0 });
    this.size = size;
    this.decorate = decorate;
  }

  setItems(items: Item[], size = this.size): void {
    // A cell that is replaced between press and release loses the tap.
    const key = JSON.stringify([size, items.map(({ id, num, state }) => [id, num, state])]);
    if (key === this.shown) return;
    this.shown = key;
    this.clear();
    for (const item of items) {
      const cell = new PackageGrid(this, { width: size, height: size });
      cell.setInfo(item);
      cell.showTip = true;
      this.decorate?.(cell, item);
    }
  }
}

export interface ButtonView {
  text: string;
  /** Without one, a row shows the text alone. */
  look?: ButtonLook;
  /** Looks unusable, but still answers. */
  grey?: boolean;
  /** Grey, and takes no taps. */
  disabled?: boolean;
}

export const yellowButton = (text: string): ButtonView => ({ text, look: 'yellow-small' });
export const greenButton = (text: string): ButtonView => ({ text, look: 'green-small' });
export const blueButton = (text: string): ButtonView => ({ text, look: 'blue-small' });
export const greyButton = (text: string): ButtonView => ({ ...yellowButton(text), grey: true });
export const disabledButton = (text: string): ButtonView => ({ ...yellowButton(text), disabled: true });
/** A text in place of a button. */
export const word = (text: string): ButtonView => ({ text, disabled: true });

/** The button of whatever can be claimed: `waiting` before that (null for none), and `claimed` afterwards. */
export function buttonOf(
  state: number,
  waiting: ButtonView | null = yellowButton('待领取'),
  claimed = disabledButton('已领取'),
): ButtonView | undefined {
  if (state === RewardState.ready) return greenButton('领取');
  return state === RewardState.waiting ? (waiting ?? undefined) : claimed;
}

/** A task leads to where it is done. One without such a place shows `stranded`. */
export const taskButton = (state: number, goto: number, stranded?: ButtonView | null): ButtonView | undefined =>
  buttonOf(state, goto < 0 ? stranded : yellowButton('前往'));

export function showButton(target: Button, view: ButtonView | undefined): void {
  target.visible = !!view;
  if (!view) return;
  target.look = view.look ?? 'blue-small';
  target.text = t(view.text);
  target.disabled = view.disabled ?? false;
  target.grey = view.grey ?? false;
}

/** What a row of an activity says. */
export interface RowView {
  /** A `RewardState`: a ready row is lit and has a red dot, a claimed one is dimmed. Waiting if left out. */
  state?: number;
  /** Markup. */
  text: string;
  /** Above the text; in a stacked row at the right end of its line. */
  name?: string;
  /** Markup in the place of the bar, where there is none. */
  note?: string;
  rewards: Item[];
  button?: ButtonView;
  /** How far the player has come with it. */
  progress?: { reached: number; needed: number };
  /** The best of its list. */
  isGrand?: boolean;
  /** The one before it comes first. */
  isLocked?: boolean;
}

export interface RowOptions<T> {
  width?: number;
  height?: number;
  /**
   * 'beside': rewards, text and button in one line. 'stacked': the text on a strip, rewards and button below it, and the bar or
   * note at the foot. 'titled': the same without a foot.
   */
  arrangement?: keyof typeof heights;
  /** Rewards stand in the middle of a row that has no button. Not for 'beside'. */
  isCentred?: boolean;
  /** Many rewards keep their size and scroll sideways, instead of getting smaller first. */
  scrolls?: boolean;
  view: (entry: T, index: number) => RowView;
  /** Every tap on a button that is not disabled. */
  press?: (entry: T, index: number) => void;
  /** Adds to a reward's cell. */
  decorate?: Decorate;
}

const heights = { beside: 118, titled: 154, stacked: 186 };
const margin = 16;
const gap = 14;
const cell = { size: 80, smallest: 66, space: 8 };
const buttonSize = { width: 136, height: 56 };
const stripHeight = 44;
/** What the rewards must leave to a text that stands beside them. */
const narrowestText = 196;
/** Of the card, below its face. */
const thickness = 6;
const line = { valign: 'middle', overflow: 'shrink' } as const;

function groundOf(state: number, { isGrand, isLocked }: RowView): string {
  if (state === RewardState.claimed || isLocked) return 'library/task_quiet.png';
  if (state === RewardState.ready) return 'library/task_ready.png';
  return isGrand ? 'library/task_grand.png' : 'library/task_open.png';
}

/** A task, a step or a day of an activity: what it gives, what it is about, and a button. */
export class ActivityRow<T> extends Node implements Row<T> {
  /** The `RewardState` that is shown. */
  state: number = RewardState.waiting;
  protected readonly ground = picture(this, { slice: '24,24,24,24', width: this.width, height: this.height });
  protected readonly face = new Node(this, { width: this.width, height: this.height - thickness });
  private readonly strip = picture(this.face, { src: 'library/jiemian8.png', slice: '12,12,12,12', x: 6, y: 6, alpha: 0.6 });
  private readonly shelf = scroll(this.face, { horizontal: true, height: cell.size + 2 * cell.space });
  protected readonly rewards;
  private readonly nameTxt = label(this.face, { ...line, look: 'emphasis', size: 20, strokeWidth: 3, height: 24 });
  protected readonly text = markup(this.face, { ...line, look: 'amount', height: 32 });
  private readonly note = markup(this.face, { ...line, look: 'caption', height: 28 });
  private readonly bar = new NProgressBar(this.face, { height: 26 });
  protected readonly end = new Node(this.face, { right: margin, ...buttonSize });
  readonly btn = button(this.end, { look: 'blue-small', ...buttonSize });
  private readonly wordTxt = label(this.end, { ...line, look: 'caption', align: 'center', ...buttonSize });
  private readonly mark = picture(this.end, { centerX: 0, width: 44, height: 44, fit: 'inside' });
  private entry: { value: T; index: number } | undefined;

  constructor(
    parent: Node,
    private readonly options: RowOptions<T>,
  ) {
    super(parent, { width: options.width ?? 608, height: options.height ?? heights[options.arrangement ?? 'beside'] });
    this.rewards = new Rewards(this.shelf.content, { space: cell.space, decorate: options.decorate });
    this.strip.set({ width: this.width - 12, height: stripHeight, visible: !this.isBeside });
    const middle = this.isBeside ? this.face.height / 2 : 6 + stripHeight + this.shelf.height / 2;
    this.shelf.y = middle - this.shelf.height / 2;
    this.end.y = middle - this.end.height / 2;
    this.btn.on('tap', () => this.entry && options.press?.(this.entry.value, this.entry.index));
  }

  private get isBeside(): boolean {
    return (this.options.arrangement ?? 'beside') === 'beside';
  }

  show(value: T, index: number): void {
    if (index !== this.entry?.index) this.shelf.offset = 0;
    this.entry = { value, index };
    const view = this.options.view(value, index);
    this.state = Math.min(view.state ?? RewardState.waiting, RewardState.claimed);
    this.ground.src = groundOf(this.state, view);
    const hasEnd = !!view.button || !!view.isLocked;
    const room = this.width - 2 * margin - (hasEnd ? buttonSize.width + gap : 0);
    const taken = this.showRewards(view.rewards, this.isBeside ? room - gap - narrowestText : room);
    this.showLines(view);
    if (this.isBeside) this.arrangeBeside(margin + taken + gap, room - taken - gap);
    else this.arrangeStacked(taken);
    this.showEnd(view);
  }

  /** Answers the width that they take. What does not fit scrolls, and a cell that is cut off shows it. */
  private showRewards(items: Item[], room: number): number {
    const { shelf, rewards } = this;
    const fitting = Math.floor((room + cell.space) / items.length) - cell.space;
    const size = this.options.scrolls || fitting < cell.smallest ? cell.size : Math.min(fitting, cell.size);
    rewards.setItems(items, size);
    rewards.set({ x: cell.space, y: (shelf.height - size) / 2, alpha: this.state === RewardState.claimed ? 0.55 : 1 });
    const taken = Math.min(rewards.width, room);
    shelf.clip = rewards.width > room;
    shelf.set({ x: margin - cell.space, width: taken + 2 * cell.space });
    shelf.content.width = rewards.width + 2 * cell.space;
    if (shelf.offset > shelf.end) shelf.offset = shelf.end;
    return taken;
  }

  private showLines({ name = '', text, note = '', progress, isLocked }: RowView): void {
    this.nameTxt.text = name;
    this.text.text = text;
    this.note.text = isLocked ? t('完成上一档解锁') : note;
    this.nameTxt.visible = !!name;
    this.bar.visible = !!progress && !isLocked;
    this.note.visible = !this.bar.visible && !!this.note.text;
    if (!progress) return;
    this.bar.value = progress.reached / progress.needed;
    this.bar.text = `${progress.reached}/${progress.needed}`;
  }

  /** The text takes a second line where the other lines leave it one. */
  private arrangeBeside(x: number, width: number): void {
    const lines = [this.nameTxt, this.text, this.note, this.bar].filter(({ visible }) => visible);
    this.text.restyle({ wrap: lines.length < 3 });
    this.text.set({ width, height: lines.length < 3 ? 60 : 32 });
    let y = (this.face.height - lines.reduce((sum, { height }) => sum + height, 0)) / 2;
    for (const one of lines) {
      one.set({ x, y, width });
      y += one.height;
    }
  }

  private arrangeStacked(rewardsWidth: number): void {
    const width = this.width - 2 * margin;
    const onStrip = { y: this.strip.y, height: stripHeight };
    const nameWidth = this.nameTxt.visible ? Math.min(this.nameTxt.textWidth + gap, width / 3) : 0;
    this.nameTxt.restyle({ align: 'right' });
    this.nameTxt.set({ ...onStrip, x: margin + width - nameWidth, width: nameWidth });
    this.text.set({ ...onStrip, x: margin + 2, width: width - nameWidth - 2 });
    for (const foot of [this.note, this.bar]) foot.set({ x: margin, y: this.face.height - 34, width });
    if (this.options.isCentred) this.shelf.x = (this.width - rewardsWidth) / 2 - cell.space;
  }

  private showEnd({ button: view, isLocked }: RowView): void {
    const isWord = !!view && !view.look && !isLocked;
    const isTicked = isWord && this.state === RewardState.claimed;
    showButton(this.btn, isLocked || isWord ? undefined : view);
    setComponentRed(this.btn, this.state === RewardState.ready, 0.8);
    this.wordTxt.text = isWord ? t(view.text) : '';
    this.wordTxt.y = isTicked ? 24 : 0;
    this.mark.src = isLocked ? 'library/lock.png' : isTicked ? 'scene/icon_get.png' : '';
    this.mark.y = isTicked ? -6 : 6;
  }
}
