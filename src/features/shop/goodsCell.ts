import { currencyIcon, DiceProgress, revealItem, setComponentRed } from '../../common';
import { label, Node, type NodeOptions, Picture, picture, row } from '../../engine';
import { Currency } from '../../protocol';
import { ColorEnum, DataBase, t } from '../../tables';
import { type Goods, isNewDie } from './model';

/** By the quality of what is sold. */
const grounds: Record<number, string> = { 3: 'shop/item_violet_bg.png', 4: 'shop/item_oriange_bg.png' };

export const pictureOf = (item: number): string => {
  if (item === Currency.gold || item === Currency.diamond) return currencyIcon(item === Currency.gold ? 'gold' : 'diamond');
  return DataBase.getElementById('article', item)?.iconUrl ?? '';
};

const badges: Record<number, string> = { 5: 'five', 6: 'six', 7: 'seven_discount', 8: 'eight', 9: 'nine' };

/** The mark of a discount in tenths; the usual ones have one. */
export const discountMark = (discount = 0): string => (badges[discount] ? `shop/${badges[discount]}.png` : '');

export interface Price {
  icon?: string;
  text: string | number;
  color?: string;
}

export const priceOf = ({ price, currency, held, isSold }: Goods): Price => {
  if (isSold) return { text: t('已购买'), color: ColorEnum.COLOR_GREEN_TEXT };
  if (!price) return { text: t('免费') };
  return { icon: pictureOf(currency), text: price, color: held >= price ? undefined : ColorEnum.COLOR_RED_TEXT };
};

/** Takes the colours from what is sold out; its words stay readable. */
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

  /** Hands out the line, and in it the picture of what is paid with. */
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

  addMark(src: string, place: NodeOptions = { x: -10, y: 36, scale: 0.85 }): void {
    if (src) picture(this, { src, ...place });
  }
}

/** Something that is sold once for gold, diamonds or points. */
export class GoodsCell extends ShelfCell {
  readonly currency: Picture | undefined;

  constructor(parent: Node, goods: Goods) {
    const { item, icon, price, discount, isSold } = goods;
    const { article } = item;
    super(parent, { skin: grounds[article?.pinzhi ?? 1] });
    const isDie = !!article?.isdice;
    const side = isDie ? 126 : 112;
    picture(this, { src: icon || article?.iconUrl, centerX: 0, y: isDie ? 32 : 42, width: side, height: side, fit: 'grow' });
    this.addName(article?.name);
    if (isDie) {
      label(this, { look: 'value', text: `×${item.num}`, right: 16, y: 122 });
      new DiceProgress(this, { x: 42, y: 162, scale: 0.55 }).setInfo(revealItem(item));
    } else this.addCount(`×${item.num}`, 154);
    this.currency = this.addPrice(priceOf(goods)).money;
    this.addMark(discountMark(discount));
    if (isNewDie(goods)) this.addMark('shop/no_available.png', { right: -6, y: 42, scale: 0.85 });
    if (isSold) greyOut(this);
    setComponentRed(this, price === 0 && !isSold);
  }
}
