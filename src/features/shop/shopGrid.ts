import { changeSecondToHourString } from '../../common';
import { type Boxes, column, grid, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import { ColorEnum, Locale } from '../../tables';
import type { ShopInfo } from './model';
import { type ShopEnum, shopName } from './shopTypes';

/** What the player has chosen is told to the tab, whose controller knows what follows. */
export type Target = Node;

/** One section of a tab: a title, and below it whatever stands in `content`. */
export class ShopGrid extends Node {
  protected readonly content: Boxes;

  constructor(
    readonly shopType: ShopEnum,
    protected readonly target: Target,
  ) {
    super(null, { width: app.StageWidth });
    const title = picture(this, { src: 'shop/gold_title.png', width: 640, height: 66, centerX: 0 });
    label(title, { look: 'yellow', text: shopName(shopType), width: 640, height: 60, align: 'center', valign: 'middle' });
    this.content = column(this, { y: 88, centerX: 0, space: 20, align: 'center' });
    this.content.on('resize', () => {
      this.height = this.content.y + this.content.height;
    });
  }

  /** Shows the shop anew. */
  setInfo(_shop: ShopInfo): void {}
  /** The red dots have changed. */
  showTip(): void {}
  /** Follows the countdowns, once a second. */
  showTime(_shop: ShopInfo): void {}

  protected raise(type: string, ...body: unknown[]): void {
    this.target.emit(type, ...body);
  }
}

/** Three places side by side. */
export const shelves = (parent: Node): Boxes => grid(parent, { columns: 3, spaceX: 24, spaceY: 20 });

/** A line about a remaining time; the time stands out. */
export const timeText = (key: string, milliseconds: number, ...more: (string | number)[]): string => {
  const time = changeSecondToHourString(Math.max(0, Math.floor(milliseconds / 1000)));
  return Locale.getHtmlString(key, [ColorEnum.COLOR_GREEN_TEXT, time, ...more]) ?? '';
};
