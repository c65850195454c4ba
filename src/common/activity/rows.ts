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
} from '../../engine';
import { RewardState } from '../../protocol';
import { t } from '../../tables';
import { type Item, NProgressBar, PackageGrid, setComponentRed } from '..';

type Decorate = (cell: PackageGrid, item: Item) => void;

/** Rewards side by side; a tap explains one. */
export class Rewards extends Boxes {
  private readonly size: number;
  private readonly decorate: Decorate | undefined;

  constructor(
    parent: Node | null | undefined,
    { size = 88, space = 12, decorate, ...options }: NodeOptions & { size?: number; space?: number; decorate?: Decorate },
  ) {
    super(parent, options, { columns: Number.POSITIVE_INFINITY, spaceX: space, spaceY: 0 });
    this.size = size;
    this.decorate = decorate;
  }

  setItems(items: Item[]): void {
    this.clear();
    for (const item of items) {
      const cell = new PackageGrid(this, { width: this.size, height: this.size });
      cell.setInfo(item);
      cell.showTip = true;
      this.decorate?.(cell, item);
    }
  }
}

export interface ButtonView {
  text: string;
  look: ButtonLook;
  /** There is nothing to do: a row shows the text alone. */
  disabled?: boolean;
  grey?: boolean;
}

const claimed: ButtonView = { text: '已领取', look: 'blue-small', disabled: true };

/** In place of a button, where the player can only wait. */
export const word = (text: string): ButtonView => ({ text, look: 'blue-small', disabled: true });

/** The button of whatever can be claimed. `waiting` stands there before that: a word, or the text of a button that leads on. */
export function buttonOf(state: number, waiting: string | ButtonView = word('待领取')): ButtonView {
  if (state === RewardState.ready) return { text: '领取', look: 'green-small' };
  if (state !== RewardState.waiting) return claimed;
  return typeof waiting === 'string' ? { text: waiting, look: 'blue-small' } : waiting;
}

/** A task leads to where it is done, if there is such a place. */
export const taskButton = (state: number, goto: number): ButtonView => buttonOf(state, goto < 0 ? undefined : '前往');

export function showButton(target: Button, view: ButtonView | undefined): void {
  target.visible = !!view;
  if (!view) return;
  target.look = view.look;
  target.text = t(view.text);
  target.disabled = view.disabled ?? false;
  if (!view.disabled) target.grey = view.grey ?? false;
}

/** What a row of an activity says. */
export interface RowView {
  /** Markup. */
  text: string;
  /** Above the text. */
  name?: string;
  /** Markup below the text, where there is no bar. */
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
  view: (entry: T, index: number) => RowView;
  press: (entry: T, index: number) => void;
  /** Adds to a reward's cell. */
  decorate?: Decorate;
}

const margin = 16;
const cellSize = 80;
const buttonWidth = 136;
/** Of the card, below its face. */
const thickness = 6;
const line = { valign: 'middle', overflow: 'shrink' } as const;

function groundOf({ button: view, isGrand, isLocked }: RowView): string {
  if (view === claimed || isLocked) return 'library/task_quiet.png';
  if (view?.look === 'green-small') return 'library/task_ready.png';
  return isGrand ? 'library/task_grand.png' : 'library/task_open.png';
}

/** A task, a step or a day of an activity: what it gives, what it is about, and a button. */
export class ActivityRow<T> extends Node implements Row<T> {
  private readonly ground = picture(this, { slice: '24,24,24,24', width: this.width, height: this.height });
  private readonly face = new Node(this, { width: this.width, height: this.height - thickness });
  private readonly rewards;
  private readonly nameTxt = label(this.face, { ...line, look: 'emphasis', size: 18, strokeWidth: 3, height: 24 });
  private readonly text = markup(this.face, { ...line, look: 'amount', height: 32 });
  private readonly note = markup(this.face, { ...line, look: 'caption', height: 28 });
  private readonly bar = new NProgressBar(this.face, { height: 26 });
  private readonly end = new Node(this.face, { right: margin, centerY: 0, width: buttonWidth, height: 56 });
  private readonly btn = button(this.end, { look: 'blue-small', width: buttonWidth, height: 56 });
  private readonly wordTxt = label(this.end, { ...line, look: 'caption', align: 'center', width: buttonWidth, height: 56 });
  private readonly mark = picture(this.end, { centerX: 0, width: 44, height: 44, fit: 'inside' });
  private entry: { value: T; index: number } | undefined;

  constructor(
    parent: Node,
    private readonly options: RowOptions<T>,
  ) {
    super(parent, { width: options.width ?? 608, height: options.height ?? 118 });
    const y = (this.face.height - cellSize) / 2;
    this.rewards = new Rewards(this.face, { x: margin, y, size: cellSize, space: 8, decorate: options.decorate });
    this.btn.on('tap', () => this.entry && options.press(this.entry.value, this.entry.index));
  }

  show(value: T, index: number): void {
    this.entry = { value, index };
    const view = this.options.view(value, index);
    this.ground.src = groundOf(view);
    this.rewards.setItems(view.rewards);
    this.rewards.alpha = view.button === claimed ? 0.55 : 1;
    this.showLines(view);
    this.showEnd(view);
  }

  /** Those that say something stand in the middle, between the rewards and the button. */
  private showLines({ name = '', text, note = '', progress, isLocked }: RowView): void {
    const x = margin + this.rewards.width + 14;
    const width = this.width - x - buttonWidth - margin - 14;
    this.nameTxt.text = name;
    this.text.text = text;
    this.note.text = isLocked ? t('完成上一档解锁') : note;
    this.nameTxt.visible = !!name;
    this.bar.visible = !!progress && !isLocked;
    this.note.visible = !this.bar.visible && !!this.note.text;
    const lines = [this.nameTxt, this.text, this.note, this.bar].filter(({ visible }) => visible);
    let y = (this.face.height - lines.reduce((sum, { height }) => sum + height, 0)) / 2;
    for (const one of lines) {
      one.set({ x, y, width });
      y += one.height;
    }
    if (!progress) return;
    this.bar.value = progress.reached / progress.needed;
    this.bar.text = `${progress.reached}/${progress.needed}`;
  }

  private showEnd({ button: view, isLocked }: RowView): void {
    const isClaimed = view === claimed;
    showButton(this.btn, isLocked || view?.disabled ? undefined : view);
    setComponentRed(this.btn, view?.look === 'green-small', 0.8);
    this.wordTxt.text = !isLocked && view?.disabled ? t(view.text) : '';
    this.wordTxt.y = isClaimed ? 24 : 0;
    this.mark.src = isLocked ? 'library/lock.png' : isClaimed ? 'scene/icon_get.png' : '';
    this.mark.y = isClaimed ? -6 : 6;
  }
}
