import { changeSecondToHourString, rich } from '../../common';
import { type Boxes, column, grid, label, markup, Node, picture } from '../../engine';
import { app } from '../../framework';
import type { ShopInfo } from './model';
import { type ShopEnum, shopName } from './shopTypes';

/** The tab on which a section raises its events. */
export type Target = Node;

const titleHeight = 66;

/** One section of a tab: a title, and below it whatever stands in `content`. */
export class ShopGrid extends Node {
  protected readonly content: Boxes;

  constructor(
    readonly shopType: ShopEnum,
    protected readonly target: Target,
  ) {
    super(null, { width: app.StageWidth, height: titleHeight });
    const title = picture(this, { src: 'shop/gold_title.png', width: 640, height: titleHeight, centerX: 0 });
    label(title, { look: 'yellow', text: shopName(shopType), width: 640, height: 60, align: 'center', valign: 'middle' });
    this.content = column(this, { y: 80, centerX: 0, space: 18, align: 'center' });
    this.content.on('resize', () => {
      this.height = this.content.y + this.content.height;
    });
  }

  /** Shows the shop anew. */
  setInfo(_shop: ShopInfo): void {}
  /** The account has changed. */
  setAccount(_shop: ShopInfo): void {}
  /** The player has come to the section's tab. */
  onSelect(): void {}
  /** The red dots have changed. */
  showTip(): void {}
  /** Follows the countdowns, once a second. */
  showTime(_shop: ShopInfo): void {}

  protected raise(type: string, ...body: unknown[]): void {
    this.target.emit(type, ...body);
  }
}

/** A line or two on a dark plate, where the sky alone would be too bright. Without a text it takes no room. */
export class Notice extends Node {
  private readonly plate = picture(this, { src: 'shop/notice.png', slice: '18,20,18,20' });
  private readonly words = markup(this, { look: 'caption', centerX: 0, y: 7, align: 'center', leading: 4 });

  /** The plate grows in steps, so that a countdown does not make it tremble. */
  constructor(
    parent: Node,
    text = '',
    private readonly widths = { narrowest: 360, step: 60 },
  ) {
    super(parent);
    this.text = text;
  }

  set text(text: string) {
    const { words, plate } = this;
    words.text = text;
    this.visible = !!text;
    const { narrowest, step } = this.widths;
    plate.resize(Math.max(narrowest, Math.ceil(words.textWidth / step) * step + 40), words.textHeight + 15);
    this.resize(plate.width, plate.height);
  }
}

export const seconds = (milliseconds: number): number => Math.max(0, Math.floor(milliseconds / 1000));

/** Three places side by side. */
export const shelves = (parent: Node): Boxes => grid(parent, { columns: 3, spaceX: 16, spaceY: 18 });

/** A line about a remaining time; the time stands out. */
export const timeText = (key: string, milliseconds: number): string => rich(key, changeSecondToHourString(seconds(milliseconds)));
