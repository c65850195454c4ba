import { ItemViewNumGrid } from '../../common';
import type { Node, Touch } from '../../engine';
import { ColorEnum } from '../../tables';
import { GoodsCell, priceOf } from './goodsCell';
import { type Exchange, exchangeMall, type Goods, SaleState } from './model';
import { ShopGrid, shelves, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

/** Goods for points or tokens. Sold out, it takes no taps. */
class ExchangeElement extends GoodsCell {
  constructor(parent: Node, goods: Goods, target: Target) {
    const isAffordable = goods.state !== SaleState.sold && goods.held >= goods.price;
    super(parent, goods, { ...priceOf(goods), ...(isAffordable && { color: ColorEnum.COLOR_WHITE }) });
    this.markNewDie();
    if (goods.state === SaleState.sold) return;
    this.currency?.on('tap', (touch: Touch) => {
      touch.stop();
      target.emit('.show.currency', goods);
    });
    this.on('tap', () => target.emit('.shop.buy.exchange.mall.goods', goods));
  }
}

/** Fills the shelves of an exchange, and the counter of the item that it takes. */
export function showExchange({ goods, balance }: Exchange, shelf: Node, counter: ItemViewNumGrid, target: Target): void {
  counter.visible = !!balance;
  if (balance) counter.setInfo(balance);
  shelf.clear();
  for (const one of goods) new ExchangeElement(shelf, one, target);
}

/** Goods for tokens. They come with a reply of their own. */
export class ExchangeMallShop extends ShopGrid {
  private readonly counter = new ItemViewNumGrid(this.content, { width: 130 });
  private readonly shelf = shelves(this.content);

  constructor(target: Target) {
    super(ShopEnum.EXCHANGE_MALL_SHOP, target);
  }

  override setInfo(): void {
    showExchange(exchangeMall, this.shelf, this.counter, this.target);
  }
}
