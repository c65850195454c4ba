/*
 * Draws a box with a tick lying on it and a caption beside it, and turns taps into a toggled
 * state. The tick's visibility is the only record of that state, so `checked` reads and writes it
 * directly. Whenever box or caption changes size, the layout is worked out again and the control
 * fits itself around both.
 */
import type { Node, NodeOptions } from '../node';
import { Picture } from '../pictures/picture';
import { Sized } from '../pictures/sized';
import type { Look } from '../text/looks';
import { Label } from '../text/text';

export interface CheckOptions extends NodeOptions {
  skin?: string;
  /** The picture that lies on the box while it is checked. */
  tick?: string;
  text?: string;
  textLook?: Look;
  checked?: boolean;
}

const gap = 10;

/** A check box with a caption. A tap toggles it and emits 'change'. */
export class Check extends Sized {
  readonly box: Picture;
  readonly caption: Label;
  private readonly tick: Picture;

  constructor(parent?: Node | null, options: CheckOptions = {}) {
    super();
    const { skin = 'combat/report_btn.png', tick = 'scene/icon_get.png', text, textLook = 'value', checked = false } = options;
    this.box = new Picture(this, { src: skin });
    this.tick = new Picture(this.box, { src: tick, centerX: 0, centerY: 0, visible: checked });
    this.caption = new Label(this, { text, look: textLook });
    this.set(options);
    for (const part of [this.box, this.caption]) part.on('resize', this.arrange, this);
    this.arrange();
    this.touchable = true;
    // Toggles before emitting, so listeners receive the new state; setting `checked` from code
    // emits nothing.
    this.on('tap', () => {
      this.checked = !this.checked;
      this.emit('change', this.checked);
    });
    parent?.add(this, options.under);
  }

  get checked(): boolean {
    return this.tick.visible;
  }
  set checked(value: boolean) {
    this.tick.visible = value;
  }

  get text(): string {
    return this.caption.text;
  }
  set text(value: string) {
    this.caption.text = value;
  }

  protected override arrange(): void {
    const { box, caption } = this;
    // An empty caption adds neither width nor gap: a box 40 wide with text 60 wide gives 40 + 60 +
    // 10 = 110, without text 40.
    const textWidth = caption.text ? caption.textWidth + gap : 0;
    this.fitContent(box.width + textWidth, Math.max(box.height, caption.text ? caption.height : 0));
    box.y = (this.height - box.height) / 2;
    caption.x = box.width + gap;
    caption.y = (this.height - caption.height) / 2;
  }
}

export const check = (parent?: Node | null, options?: CheckOptions): Check => new Check(parent, options);
