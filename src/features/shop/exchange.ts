import { ItemViewNumGrid } from '../../common';
import type { Node, Touch } from '../../engine';
import { GoodsCell } from './goodsCell';
import { type Exchange, exchangeMall } from './model';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

/** Fills the shelves of an exchange, and the counter of the item that it takes. */
export function showExchange({ goods: all }: Exchange, shelf: Node, held: ItemViewNumGrid, target: Target): void {
  const [first] = all;
  held.visible = !!first;
  if (first) held.setInfo({ id: first.currency, num: first.held });
  shelf.clear();
  for (const goods of all) {
    const cell = new GoodsCell(shelf, goods);
    cell.currency?.on('tap', (touch: Touch) => {
      touch.stop();
      target.emit('.show.currency', goods);
    });
    cell.on('tap', () => target.emit('.shop.buy.exchange.mall.goods', goods));
  }
}

/** Goods for tokens. They come with a reply of their own. */
export class ExchangeMallShop extends ShopGrid {
  private readonly held = new ItemViewNumGrid(this.content, { width: 130 });
  private readonly shelf = shelves(this.content);

  constructor(target: Target) {
    super(ShopEnum.EXCHANGE_MALL_SHOP, target);
  }

  override setInfo(): void {
    showExchange(exchangeMall, this.shelf, this.held, this.target);
  }
}
