import { chestItemOf, currencyIcon, DiceProgress } from '../../common';
import { label, Node, type NodeOptions, Picture, picture, row } from '../../engine';
import { Currency, Quality } from '../../protocol';
import { ColorEnum, DataBase, t } from '../../tables';
import { type Goods, isNewDie, SaleState } from './model';

const groundOfQuality: Record<number, string> = {
  [Quality.epic]: 'shop/item_violet_bg.png',
  [Quality.legendary]: 'shop/item_oriange_bg.png',
};

export const pictureOf = (item: number): string => {
  if (item === Currency.gold || item === Currency.diamond) return currencyIcon(item === Currency.gold ? 'gold' : 'diamond');
  return DataBase.getElementById('article', item)?.iconUrl ?? '';
};

/** Discount badges by tenths of the full price; a discount that is not listed gets none. */
export type Badges = Record<number, string>;
export const shopBadges: Badges = { 5: 'shop/five.png', 7: 'shop/seven_discount.png' };

export interface Price {
  icon?: string;
  text: string | number;
  color?: string;
}

/** Green while the player can pay, else red. */
export function priceOf({ price, currency, held, state }: Goods): Price {
  if (state === SaleState.sold) return { text: t('已购买'), color: ColorEnum.COLOR_GREEN_TEXT };
  return { icon: pictureOf(currency), text: price, color: held >= price ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT };
}

/** Greys the pictures of sold-out goods; their texts stay readable. */
export function greyOut(node: Node): void {
  if (node instanceof Picture) node.grey = true;
  for (const child of node.children) if (child instanceof Node) greyOut(child);
}

const cellSize = { width: 206, height: 244 };

/** A place on a shelf: the goods, and the price on the shelf's edge. */
export class ShelfCell extends Node {
  constructor(parent: Node, { skin = 'shop/item_blue_bg.png', ...options }: NodeOptions & { skin?: string } = {}) {
    super(parent, { ...cellSize, ...options });
    const { width, height } = this;
    picture(this, { src: skin, slice: '25,25,55,25', width, height });
  }

  /** Returns the price line, and the picture of the currency in it. */
  addPrice({ icon, text, color }: Price): { tag: Node; money?: Picture } {
    const tag = row(this, { centerX: 0, y: this.height - 49, space: 6, align: 'middle' });
    const money = icon ? picture(tag, { src: icon, width: 38, height: 38, fit: 'inside' }) : undefined;
    label(tag, { look: 'value', size: 24, text, color, height: 38, valign: 'middle' });
    return { tag, money };
  }

  addName(text = ''): void {
    label(this, { look: 'caption', text, x: 14, y: 12, width: this.width - 28, align: 'center', overflow: 'shrink' });
  }

  addCount(text: string, y: number, color?: string): void {
    label(this, { look: 'value', text, color, y, width: this.width, align: 'center' });
  }

  /** Badges stay inside the cell's width, so that they never reach a neighbour. */
  addBadge(src: string | undefined, place: NodeOptions = { x: 2, y: 2 }): void {
    if (src) picture(this, { src, scale: 0.8, ...place });
  }
}

/** The place of a badge in a cell that has a name. */
export const badgeBelowName = { x: 2, y: 38 };

/** Something that is sold for gold, diamonds or points: picture, count and, for a die, its progress. */
export class GoodsCell extends ShelfCell {
  protected readonly currency: Picture | undefined;

  constructor(
    parent: Node,
    private readonly goods: Goods,
    price = priceOf(goods),
  ) {
    const { item, icon, state } = goods;
    const { article } = item;
    super(parent, { skin: groundOfQuality[article?.pinzhi ?? Quality.normal] });
    const isDie = !!article?.isdice;
    const side = isDie ? 126 : 112;
    picture(this, { src: icon || article?.iconUrl, centerX: 0, y: isDie ? 32 : 42, width: side, height: side, fit: 'grow' });
    this.addName(article?.name);
    if (isDie) {
      label(this, { look: 'value', text: `x${item.num}`, right: 16, y: 122 });
      new DiceProgress(this, { x: 42, y: 162, scale: 0.55 }).setInfo(chestItemOf(item));
    } else this.addCount(`x${item.num}`, 154);
    this.currency = this.addPrice(price).money;
    if (state === SaleState.sold) greyOut(this);
  }

  protected markNewDie(): void {
    if (isNewDie(this.goods)) this.addBadge('shop/no_available.png', { right: 2, y: 42 });
  }
}
