/*
 * Draws an icon, a name and a value with its gain behind it, and is reused for changing attributes
 * through `show`. The gain has no fixed place: it follows the measured width of the value.
 */
import { label, Node, type NodeOptions, picture } from '../../../engine';
import { ColorEnum } from '../../../tables';
import { type Attribute, noValue } from '../attributes';

const plain = 'diceres/attr_bg.png';

/** One attribute of a die, with what it gains. */
export class AttributeCell extends Node {
  private readonly ground;
  private readonly icon;
  private readonly labelTxt;
  private readonly valueTxt;
  private readonly gainTxt;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 288, height: 86, ...options });
    const { width, height } = this;
    this.ground = picture(this, { src: plain, slice: '14,14,14,14', width, height });
    picture(this, { src: 'diceres/attr_icon_bg.png', x: 10, y: 9 });
    this.icon = picture(this, { x: 17, y: 15, width: 50, height: 50, fit: 'grow' });
    // Shared by the three labels; shrinking keeps long translations inside the cell.
    const line = { x: 84, height: 32, valign: 'middle', overflow: 'shrink' } as const;
    this.labelTxt = label(this, { ...line, look: 'small', color: '#d5e6ff', y: 7, width: width - 94 });
    this.valueTxt = label(this, { ...line, look: 'amount', y: 41, width: width - 94 });
    this.gainTxt = label(this, { ...line, look: 'good', y: 41 });
  }

  /** `ground` marks an attribute that gains. */
  show({ icon, label: name, value, gain = '' }: Attribute, ground = plain): void {
    const { valueTxt, gainTxt } = this;
    this.ground.src = gain ? ground : plain;
    this.alpha = name === noValue ? 0.45 : 1;
    this.icon.src = icon;
    this.labelTxt.text = name;
    // Set before the widths are computed, since both texts are measured below.
    gainTxt.text = gain;
    valueTxt.text = value;
    // The gain's width plus a gap of 8 is reserved first. In a cell of 288 with a gain 40 wide,
    // the value gets 288 - 94 - 48 = 146.
    valueTxt.width = this.width - 94 - (gain ? gainTxt.textWidth + 8 : 0);
    gainTxt.x = valueTxt.x + Math.min(valueTxt.textWidth, valueTxt.width) + 8;
  }

  set grey(value: boolean) {
    this.icon.grey = value;
    this.valueTxt.color = this.labelTxt.color = value ? ColorEnum.COLOR_GRAY_TEXT : ColorEnum.COLOR_WHITE;
  }
}
