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
import { t } from '../../tables';
import { type Item, PackageGrid, progressBar, RewardState, setComponentRed } from '..';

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
  disabled?: boolean;
  grey?: boolean;
}

/** The button of whatever can be claimed. `waiting` is its text before that. */
export function buttonOf(state: number, waiting = '待领取'): ButtonView {
  if (state === RewardState.waiting) return { text: waiting, look: 'yellow-small' };
  if (state === RewardState.ready) return { text: '领取', look: 'green-small' };
  return { text: '已领取', look: 'yellow-small', disabled: true };
}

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
  /** At the end of the same line. */
  name?: string;
  rewards: Item[];
  button?: ButtonView;
  /** How far the player has come with it. */
  progress?: { reached: number; needed: number };
}

export interface RowOptions<T> {
  width?: number;
  height?: number;
  view: (entry: T, index: number) => RowView;
  press: (entry: T, index: number) => void;
  /** Adds to a reward's cell. */
  decorate?: Decorate;
}

const headHeight = 46;

/** A task, a step or a day of an activity: what it is about, what it gives, and a button. */
export class ActivityRow<T> extends Node implements Row<T> {
  private readonly text;
  private readonly nameTxt;
  private readonly rewards;
  private readonly bar;
  private readonly btn;
  private entry: { value: T; index: number } | undefined;

  constructor(
    parent: Node,
    private readonly options: RowOptions<T>,
  ) {
    const { width = 608, height = 188 } = options;
    super(parent, { width, height });
    picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height });
    picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: headHeight });
    const line = { height: headHeight - 2, valign: 'middle', overflow: 'shrink' } as const;
    this.text = markup(this, { ...line, look: 'amount', x: 18 });
    this.nameTxt = label(this, { ...line, look: 'emphasis', size: 20, align: 'right', right: 18, width: 200 });
    this.rewards = new Rewards(this, { x: 16, y: headHeight + 8, size: 80, decorate: options.decorate });
    this.bar = progressBar(this, { x: 16, y: height - 36, width: width - 32, height: 24 });
    this.btn = button(this, { look: 'yellow-small', width: 150, height: 54, right: 16, y: headHeight + 22 });
    this.btn.on('tap', () => this.entry && options.press(this.entry.value, this.entry.index));
  }

  show(value: T, index: number): void {
    this.entry = { value, index };
    const { text, name = '', rewards, button: view, progress } = this.options.view(value, index);
    this.nameTxt.text = name;
    this.text.width = this.width - 36 - (name ? this.nameTxt.textWidth + 16 : 0);
    this.text.text = text;
    this.rewards.setItems(rewards);
    showButton(this.btn, view);
    setComponentRed(this.btn, view?.look === 'green-small', 0.8);
    this.bar.visible = !!progress;
    if (!progress) return;
    this.bar.value = progress.reached / progress.needed;
    this.bar.text = `${progress.reached}/${progress.needed}`;
  }
}
