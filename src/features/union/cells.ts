import { type CurrencyButton, currencyButton, levelBadge, progressBar } from '../../common';
import {
  type ButtonOptions,
  button,
  type Label,
  label,
  Node,
  type NodeOptions,
  type Picture,
  picture,
  type Tabs,
  tabs,
} from '../../engine';
import { emblemIcon, type UnionVo } from './model/unions';

/** A dark ground let into a window. */
export const recess = (parent: Node, place: NodeOptions): Picture =>
  picture(parent, { src: 'library/jiemian8.png', slice: '10,10,10,10', ...place });

/** A framed ground on the page. */
export const board = (parent: Node, place: NodeOptions): Picture =>
  picture(parent, { src: 'library/panelbg_b.png', slice: '20,20,25,20', ...place });

/** A union's level, and its way to the next. */
export class LevelBar extends Node {
  private readonly bar = progressBar(this, { x: 30, y: 13, width: this.width - 30, height: 34 });
  private readonly levelTxt = levelBadge(this, { size: 60 });

  setInfo({ level, maxlevel, contribution, maxcontribution }: UnionVo): void {
    this.bar.value = level === maxlevel ? 1 : contribution / maxcontribution;
    this.bar.text = `${contribution}/${maxcontribution}`;
    this.levelTxt.text = level;
  }
}

/** The ground of a row in a list; every other one is darker. */
export class StripedRow extends Node {
  private readonly ground = picture(this, { slice: '14,14,14,14' });

  constructor(parent: Node, width: number, height: number) {
    super(parent, { width, height });
    this.ground.resize(width, height);
  }

  protected showStripe(index: number): void {
    this.ground.src = `union/legion_bg_${1 + (index % 2)}.png`;
  }
}

export const emblem = (parent: Node, options: { x: number; y: number; size?: number; iconid?: number }): Picture => {
  const { size = 92, iconid, ...place } = options;
  return picture(parent, { ...place, width: size, height: size, fit: 'grow', src: iconid ? emblemIcon(iconid) : '' });
};

/** A name with the level right behind it. */
export class NameLine {
  readonly name: Label;
  private readonly badge: Label;
  private readonly longest: number;

  constructor(parent: Node, options: { x: number; y: number; longest: number }) {
    const { x, y, longest } = options;
    this.name = label(parent, { look: 'value', x, y, height: 34, valign: 'middle' });
    this.longest = longest;
    this.badge = levelBadge(parent, { x, y: y - 5, size: 46 });
  }

  setInfo(name: string, level: number): void {
    this.name.text = name;
    this.name.scale.x = Math.min(1, this.longest / (this.name.textWidth || 1));
    this.badge.text = level;
    const shield = this.badge.parent as Node;
    shield.x = this.name.x + Math.min(this.longest, this.name.textWidth) + 10;
  }
}

type Step = (value: number, direction: 1 | -1) => number;

/** The next or previous of `steps`. With `hasEntrance`, a number that is not among them can be raised to the first. */
export const stepThrough =
  (steps: number[], hasEntrance = false): Step =>
  (value, direction) => {
    const at = steps.indexOf(value);
    const enters = hasEntrance && direction > 0 && value < (steps.at(-1) ?? value);
    return at < 0 && !enters ? value : (steps[at + direction] ?? value);
  };

/** A number between two buttons that change it. Emits 'change' with the direction. */
export class Stepper extends Node {
  private readonly text: Label;
  private count: number;

  constructor(parent: Node, options: NodeOptions & { value: number; step: Step }) {
    super(parent, { width: 354, height: 50, ...options });
    this.count = options.value;
    const plate = picture(this, { src: 'union/round_bg.png', slice: '0,16,0,16', x: 62, y: 5, width: 230, height: 40 });
    this.text = label(plate, { look: 'amount', text: options.value, width: 230, height: 38, align: 'center', valign: 'middle' });
    const turn = (direction: 1 | -1) => () => {
      this.value = options.step(this.count, direction);
      this.emit('change', direction);
    };
    button(this, { skin: 'union/btn_minus.png', name: 'minus', onTap: turn(-1) });
    button(this, { skin: 'union/btn_plus.png', name: 'plus', x: 302, onTap: turn(1) });
  }

  get value(): number {
    return this.count;
  }
  set value(value: number) {
    this.count = value;
    this.text.text = value;
  }
}

/** A radio button, which is lit while it is selected. */
class Option extends Node {
  private readonly face;

  constructor(text: string) {
    super(null, { width: 170, height: 50 });
    this.face = button(this, { look: 'green-small', text, width: 170, height: 50, textSize: 22 });
  }

  set selected(isChosen: boolean) {
    this.face.grey = !isChosen;
  }
}

/** A row of radio buttons. */
export const radioButtons = (parent: Node, names: string[], options: NodeOptions & { index?: number } = {}): Tabs =>
  tabs(parent, { names, space: 14, make: (name) => new Option(name), ...options });

/** A button with an icon before its text. */
export function iconButton(parent: Node, { icon, text, ...options }: ButtonOptions & { icon: string }): CurrencyButton {
  const one = currencyButton(parent, { ...options, price: text });
  one.setIcon(icon);
  return one;
}
