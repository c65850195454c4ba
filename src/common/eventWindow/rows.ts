import {
  type Button,
  type ButtonLook,
  button,
  Layout,
  label,
  markup,
  Node,
  type NodeOptions,
  picture,
  type Row,
  row,
  Scroll,
} from '../../engine';
import { RewardState } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { type Item, NProgressBar, PackageGrid, setComponentRed } from '..';

type Decorate = (cell: PackageGrid, item: Item, isLast: boolean) => void;

/** Rewards side by side; a tap explains one. */
export class Rewards extends Layout {
  private readonly size: number;
  private readonly decorate: Decorate | undefined;
  private shownKey = '';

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
    if (key === this.shownKey) return;
    this.shownKey = key;
    this.clear();
    for (const [index, item] of items.entries()) {
      const cell = new PackageGrid(this, { width: size, height: size });
      cell.setInfo(item);
      cell.showTip = true;
      this.decorate?.(cell, item, index === items.length - 1);
    }
  }
}

export interface ShelfOptions {
  /** Between the rewards. */
  space?: number;
  /** Many rewards keep their size and scroll sideways, instead of getting smaller first. */
  scrolls?: boolean;
  /** Adds to a reward's cell. */
  decorate?: Decorate;
}

const cell = { size: 80, smallest: 66 };
/** Around a shelf's rewards, for the badges that overhang them. */
const rim = 8;

/** Rewards in a limited width. If they do not fit, they scroll, and a cell that is cut off shows that they do. */
export class RewardShelf extends Scroll {
  private readonly rewards;
  private readonly options: ShelfOptions;

  constructor(parent: Node, { space = rim, scrolls, decorate, ...place }: NodeOptions & ShelfOptions) {
    super(parent, { ...place, horizontal: true, height: cell.size + 2 * rim });
    this.options = { space, scrolls };
    this.rewards = new Rewards(this.content, { x: rim, space, decorate });
  }

  /** Becomes as wide as the items need, but no wider than `room`. */
  setItems(items: Item[], room: number): void {
    const { rewards } = this;
    const { space = rim, scrolls } = this.options;
    const fitting = Math.floor((room - 2 * rim + space) / items.length) - space;
    const size = scrolls || fitting < cell.smallest ? cell.size : Math.min(fitting, cell.size);
    rewards.setItems(items, size);
    rewards.y = (this.height - size) / 2;
    this.content.width = rewards.width + 2 * rim;
    this.width = Math.min(this.content.width, room);
    this.clip = this.end > 0;
  }
}

export interface ButtonView {
  text: string;
  look: ButtonLook;
  /** Looks disabled, but still takes taps. */
  grey?: boolean;
  /** Grey, and takes no taps. */
  disabled?: boolean;
}

export const yellowButton = (text: string): ButtonView => ({ text, look: 'yellow-small' });
export const greenButton = (text: string): ButtonView => ({ text, look: 'green-small' });
export const greyButton = (text: string): ButtonView => ({ ...yellowButton(text), grey: true });
export const disabledButton = (text: string): ButtonView => ({ ...yellowButton(text), disabled: true });

/** The button of a reward: `waiting` before it can be claimed (null for none), and `claimed` afterwards. */
export function claimButton(
  state: number,
  waiting: ButtonView | null = yellowButton('待领取'),
  claimed = disabledButton('已领取'),
): ButtonView | undefined {
  if (state === RewardState.ready) return greenButton('领取');
  return state === RewardState.waiting ? (waiting ?? undefined) : claimed;
}

/** The button of a task leads to where the task is done; `fallback` is for tasks without such a place. */
export const taskButton = (state: number, goto: number, fallback?: ButtonView | null): ButtonView | undefined =>
  claimButton(state, goto < 0 ? fallback : yellowButton('前往'));

export function showButton(target: Button, view: ButtonView | undefined): void {
  target.visible = !!view;
  if (!view) return;
  target.look = view.look;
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
  /** Yellow if left out. */
  nameColor?: string;
  /** Markup in place of the bar, if there is no `progress`. */
  note?: string;
  rewards: Item[];
  button?: ButtonView;
  /** How far the player has come with it. */
  progress?: { reached: number; needed: number };
  /** The best of its list. */
  isGrand?: boolean;
  /** Covered, with a note that the row before it must be completed first. */
  isLocked?: boolean;
}

export interface RowOptions<T> extends ShelfOptions {
  width?: number;
  height?: number;
  /**
   * 'beside': rewards, text and button in one line. 'stacked': the text on a strip, rewards and button below it, and the bar or
   * note at the foot. 'titled': the same without a foot.
   */
  arrangement?: keyof typeof heights;
  /** Rewards stand in the middle of a row that has no button. Not for 'beside'. */
  isCentred?: boolean;
  view: (entry: T, index: number) => RowView;
  /** Every tap on a button that is not disabled. */
  press?: (entry: T, index: number) => void;
}

const heights = { beside: 118, titled: 154, stacked: 186 };
const margin = 16;
const gap = 14;
const buttonSize = { width: 136, height: 56 };
const stripHeight = 44;
/** The width that rewards must leave to a text beside them. */
const narrowestText = 196;
/** The height of the card's edge below its face. */
const thickness = 6;
const line = { valign: 'middle', overflow: 'shrink' } as const;

function groundOf(state: number, { isGrand, isLocked }: RowView): string {
  if (state === RewardState.claimed || isLocked) return 'library/task_quiet.png';
  if (state === RewardState.ready) return 'library/task_ready.png';
  return isGrand ? 'library/task_grand.png' : 'library/task_open.png';
}

/** Darkens a row and keeps taps from it. */
function lockCover(parent: Node): Node {
  const { width, height } = parent;
  const cover = picture(parent, { src: 'library/task_cover.png', slice: '24,24,24,24', width, height, touchable: true });
  const band = picture(cover, { src: 'library/lock_band.png', centerX: 0, centerY: 0 });
  const words = row(band, { centerX: 0, centerY: -2, space: 8, align: 'middle' });
  picture(words, { src: 'library/lock.png', width: 34, height: 34, fit: 'inside' });
  label(words, { look: 'amount', text: t('完成上一档解锁') });
  return cover;
}

/** A task, a step or a day of an activity: what it gives, what it is about, and a button. */
export class ActivityRow<T> extends Node implements Row<T> {
  /** The `RewardState` that is shown. */
  state: number = RewardState.waiting;
  protected readonly ground = picture(this, { slice: '24,24,24,24', width: this.width, height: this.height });
  protected readonly face = new Node(this, { width: this.width, height: this.height - thickness });
  private readonly strip = picture(this.face, { src: 'library/jiemian8.png', slice: '12,12,12,12', x: 6, y: 6, alpha: 0.6 });
  private readonly shelf;
  private readonly nameTxt = label(this.face, { ...line, look: 'emphasis', size: 20, strokeWidth: 3, height: 24 });
  protected readonly text = markup(this.face, { ...line, look: 'amount', height: 32 });
  private readonly note = markup(this.face, { ...line, look: 'caption', height: 28 });
  private readonly bar = new NProgressBar(this.face, { height: 26 });
  protected readonly buttonArea = new Node(this.face, { right: margin, ...buttonSize });
  readonly btn = button(this.buttonArea, { look: 'blue-small', ...buttonSize });
  private cover: Node | undefined;
  private entry: { value: T; index: number } | undefined;

  constructor(
    parent: Node,
    private readonly options: RowOptions<T>,
  ) {
    super(parent, { width: options.width ?? 608, height: options.height ?? heights[options.arrangement ?? 'beside'] });
    const { space, scrolls, decorate } = options;
    this.shelf = new RewardShelf(this.face, { x: margin - rim, space, scrolls, decorate });
    this.strip.set({ width: this.width - 12, height: stripHeight, visible: !this.isBeside });
    const middle = this.isBeside ? this.face.height / 2 : 6 + stripHeight + this.shelf.height / 2;
    this.shelf.y = middle - this.shelf.height / 2;
    this.buttonArea.y = middle - this.buttonArea.height / 2;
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
    const room = this.width - 2 * margin - (view.button ? buttonSize.width + gap : 0);
    this.shelf.setItems(view.rewards, 2 * rim + (this.isBeside ? room - gap - narrowestText : room));
    this.shelf.alpha = this.state === RewardState.claimed ? 0.55 : 1;
    const shelfWidth = this.shelf.width - 2 * rim;
    this.showLines(view);
    if (this.isBeside) this.arrangeBeside(margin + shelfWidth + gap, room - shelfWidth - gap);
    else this.arrangeStacked();
    this.updateButton(view);
    if (view.isLocked) this.cover ??= lockCover(this);
    if (this.cover) this.cover.visible = !!view.isLocked;
  }

  private showLines({ name = '', nameColor = ColorEnum.COLOR_YELLOW_TEXT, text, note = '', progress, isLocked }: RowView): void {
    this.nameTxt.text = name;
    this.nameTxt.color = nameColor;
    this.text.text = text;
    this.note.text = note;
    this.nameTxt.visible = !!name;
    this.bar.visible = !!progress;
    this.note.visible = !this.bar.visible && !!this.note.text;
    // The cover's band would hide only a part of the text.
    this.text.visible = !isLocked || !this.isBeside;
    if (!progress) return;
    this.bar.value = progress.reached / progress.needed;
    this.bar.text = `${progress.reached}/${progress.needed}`;
  }

  /** The text takes a second line if the other lines leave room for it. */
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

  private arrangeStacked(): void {
    const width = this.width - 2 * margin;
    const onStrip = { y: this.strip.y, height: stripHeight };
    // At its last width the name may have shrunk, and would be measured at that size.
    this.nameTxt.width = width;
    const nameWidth = this.nameTxt.visible ? Math.min(this.nameTxt.textWidth + gap, width * 0.4) : 0;
    this.nameTxt.restyle({ align: 'right' });
    this.nameTxt.set({ ...onStrip, x: margin + width - nameWidth, width: nameWidth });
    this.text.set({ ...onStrip, x: margin + 2, width: width - nameWidth - 2 });
    for (const foot of [this.note, this.bar]) foot.set({ x: margin, y: this.face.height - 34, width });
    if (this.options.isCentred) this.shelf.x = (this.width - this.shelf.width) / 2;
  }

  private updateButton({ button: view }: RowView): void {
    showButton(this.btn, view);
    setComponentRed(this.btn, this.state === RewardState.ready, 0.8);
  }
}
