/*
 * Combines a box picture, a tick centred on it and a caption into one tappable control. No
 * separate flag holds the state: the tick is visible exactly while the control is checked, and a
 * tap flips that before it tells the listeners. The control's own size follows from its parts.
 */
import type { Node, NodeOptions } from '../node';
import { AutoSizeNode } from '../pictures/autoSizeNode';
import { Picture } from '../pictures/picture';
import { Label } from '../text/label';
import type { Look } from '../text/looks';

export interface CheckBoxOptions extends NodeOptions {
  skin?: string;
  /** The picture that lies on the box while it is checked. */
  tick?: string;
  text?: string;
  textLook?: Look;
  checked?: boolean;
}

const gap = 10;

/** A check box with a caption. A tap toggles it and emits 'change'. */
export class CheckBox extends AutoSizeNode {
  readonly box: Picture;
  readonly caption: Label;
  private readonly tick: Picture;

  constructor(parent?: Node | null, options: CheckBoxOptions = {}) {
    super();
    const { skin = 'combat/report_btn.png', tick = 'scene/icon_get.png', text, textLook = 'value', checked = false } = options;
    this.box = new Picture(this, { src: skin });
    this.tick = new Picture(this.box, { src: tick, centerX: 0, centerY: 0, visible: checked });
    this.caption = new Label(this, { text, look: textLook });
    this.set(options);
    // The layout depends on both sizes, so a change of either must rerun it; `arrange` itself only
    // moves the two parts and does not size them.
    for (const part of [this.box, this.caption]) part.on('resize', this.arrange, this);
    this.arrange();
    this.touchable = true;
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
    // Gap and caption count only when there is text: 30 for the box, 50 for the text and 10
    // between make 90, and an empty caption leaves 30.
    const textWidth = caption.text ? caption.textWidth + gap : 0;
    this.fitContent(box.width + textWidth, Math.max(box.height, caption.text ? caption.height : 0));
    box.y = (this.height - box.height) / 2;
    caption.x = box.width + gap;
    caption.y = (this.height - caption.height) / 2;
  }
}

export const checkBox = (parent?: Node | null, options?: CheckBoxOptions): CheckBox => new CheckBox(parent, options);
