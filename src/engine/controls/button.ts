import { ease } from '../motion/ease';
import { tween } from '../motion/tween';
import type { Node, NodeOptions, Point } from '../node';
import { AutoSizeNode } from '../pictures/autoSizeNode';
import { Picture } from '../pictures/picture';
import { Label } from '../text/label';
import type { Look } from '../text/looks';
import type { Touch } from '../touch';

type Tone = 'yellow' | 'blue' | 'green' | 'red';
export type ButtonLook = Tone | `${Tone}-small`;

export interface ButtonOptions extends NodeOptions {
  /** One of the eight standard buttons, with its picture, size and text style. */
  look?: ButtonLook;
  skin?: string;
  slice?: string;
  /** How many pictures the skin holds, one below the other: normal, pressed, selected. */
  states?: 1 | 2 | 3;
  text?: string | number;
  textLook?: Look;
  textSize?: number;
  /** Looks disabled, but still takes taps, so that a tap can tell why. */
  grey?: boolean;
  /** Grey, and takes no taps. */
  disabled?: boolean;
  onTap?: (touch: Touch) => void;
}

const sizes = {
  large: { width: 197, height: 70, slice: '0,27,0,27', depth: 8 },
  small: { width: 120, height: 44, slice: '0,17,0,17', depth: 5 },
};
const skins: Record<ButtonLook, string> = {
  yellow: 'library/button_yellow.png',
  blue: 'library/button_blue.png',
  green: 'library/button_green.png',
  red: 'library/button_red.png',
  'yellow-small': 'library/button_yellow_small.png',
  'blue-small': 'library/button_blue_small.png',
  'green-small': 'library/button_green_small.png',
  'red-small': 'library/button_red_small.png',
};
const lookOfSkin = new Map(Object.entries(skins).map(([look, skin]) => [skin, look as ButtonLook]));

const greyStroke = '#6b7391';
const pressedScale = 0.94;
/** A finger may slip this far off the edge and still press the button. */
const slack = 12;
const textMargin = 10;

export class Button extends AutoSizeNode {
  readonly face: Picture;
  readonly caption: Label;
  private readonly states: number;
  private standardLook: ButtonLook | undefined;
  private textLook: Look | undefined;
  private isGrey = false;
  private isDisabled = false;
  private isSelected: boolean | undefined;
  private isPressed = false;
  private squashed = 1;

  constructor(parent?: Node | null, options: ButtonOptions = {}) {
    super();
    const { look, skin = look ? skins[look] : '', slice, states = 1, text, textLook, textSize, onTap } = options;
    this.states = states;
    this.textLook = textLook;
    this.face = new Picture(this, { slice, states });
    this.caption = new Label(this, { text, size: textSize, align: 'center', valign: 'middle', overflow: 'shrink' });
    this.set(options);
    this.face.on('ready', this.measure, this);
    this.skin = skin;
    this.touchable = true;
    this.on('down', () => this.press(true));
    this.on('move', (touch: Touch) => this.press(touch.inside && !touch.dragged));
    this.on('up', () => this.press(false));
    if (onTap) this.on('tap', onTap);
    this.grey = options.grey ?? false;
    this.disabled = options.disabled ?? false;
    parent?.add(this, options.under);
  }

  get skin(): string {
    return this.face.src;
  }
  /** A standard skin also sets the button's size, and the look and size of its caption, as far as none were given. */
  set skin(name: string) {
    this.standardLook = lookOfSkin.get(name);
    if (this.standardSize) this.face.slice ??= this.standardSize.slice;
    this.face.src = name;
    this.caption.look = this.textLook ?? this.standardLook ?? 'heading';
    this.measure();
  }

  get look(): ButtonLook | undefined {
    return this.standardLook;
  }
  set look(look: ButtonLook) {
    this.skin = skins[look];
  }

  get text(): string {
    return this.caption.text;
  }
  set text(value: string | number) {
    this.caption.text = value;
  }

  get grey(): boolean {
    return this.isGrey;
  }
  set grey(value: boolean) {
    this.isGrey = value;
    this.shade();
  }

  get disabled(): boolean {
    return this.isDisabled;
  }
  set disabled(value: boolean) {
    this.isDisabled = value;
    this.touchable = !value;
    if (value) this.press(false);
    this.shade();
  }

  /** Whether it is the chosen one of several; undefined for a button that stands alone. */
  get selected(): boolean | undefined {
    return this.isSelected;
  }
  set selected(value: boolean | undefined) {
    this.isSelected = value;
    this.showState();
  }

  /** How much the press squeezes the button around its middle: 1 is its full size. */
  get squash(): number {
    return this.squashed;
  }
  set squash(value: number) {
    this.scale.set((this.scale.x / this.squashed) * value, (this.scale.y / this.squashed) * value);
    this.squashed = value;
  }

  override covers({ x, y }: Point): boolean {
    const more = this.isPressed ? slack : 0;
    return x >= -more && y >= -more && x < this.width + more && y < this.height + more;
  }

  private get standardSize() {
    return this.standardLook && sizes[this.standardLook.endsWith('small') ? 'small' : 'large'];
  }

  private press(down: boolean): void {
    if (down === this.isPressed) return;
    this.isPressed = down;
    this.showState();
    if (down) tween(this).to({ squash: pressedScale }, 50, ease.quadOut);
    else tween(this).to({ squash: 1 }, 320, ease.elasticOut);
  }

  private showState(): void {
    if (this.isSelected && this.states > 1) this.face.state = this.states - 1;
    else this.face.state = this.isPressed && this.states > 1 ? 1 : 0;
    // A skin without a selected state shows the selection by dimming the other buttons.
    const dim = this.isSelected === false && this.states === 1;
    this.face.tint = dim ? '#a9b3dc' : '#ffffff';
    this.caption.alpha = dim ? 0.8 : 1;
  }

  private shade(): void {
    const grey = this.isGrey || this.isDisabled;
    for (const child of this.children) if (child instanceof Picture) child.grey = grey;
    this.caption.restyle({ stroke: grey ? greyStroke : undefined });
  }

  private measure(): void {
    this.fitContent(this.standardSize?.width ?? this.face.naturalWidth, this.standardSize?.height ?? this.face.naturalHeight);
    this.arrange();
  }

  protected override arrange(): void {
    const { width, height } = this;
    this.face.resize(width, height);
    this.caption.resize(Math.max(0, width - 2 * textMargin), height - (this.standardSize?.depth ?? 0));
    this.caption.x = textMargin;
    this.origin.set(width / 2, height / 2);
  }
}

export const button = (parent?: Node | null, options?: ButtonOptions): Button => new Button(parent, options);
