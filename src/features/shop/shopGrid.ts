import { column, grid, type Layout, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import type { ShopInfo } from './model';
import { type ShopEnum, shopName } from './shopTypes';

/** The tab on which a section raises its events. */
export type Target = Node;

const titleHeight = 66;

/** One section of a tab: a title, and below it whatever stands in `content`. */
export class ShopGrid extends Node {
  protected readonly content: Layout;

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

  /** New data of the shop has arrived. */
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

/** Three places side by side. */
export const shelves = (parent: Node): Layout => grid(parent, { columns: 3, spaceX: 16, spaceY: 18 });
