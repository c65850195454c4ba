import { button, label, type Node, type NodeOptions, picture, row } from '../../engine';
import { type ArticleEntity, parseRewards, type ShopVo, t } from '../../tables';

/** A pack is one item that holds others, or a single thing. */
export const contentsOf = ({ reward }: ShopVo): ArticleEntity[] =>
  reward.article?.isgift ? parseRewards(reward.article.ids) : [reward];

/** A red star on the upper right corner. */
export function starTag(parent: Node, text: string, size: number): Node {
  const tag = picture(parent, { src: 'shop/sales_bg_1.png', right: -size / 9, y: -size / 7, width: size, height: size });
  const place = { x: size * 0.12, width: size * 0.76, height: size * 0.96, align: 'center', valign: 'middle' } as const;
  label(tag, { ...place, look: 'amount', size: Math.round(size / 4), text, overflow: 'shrink' });
  return tag;
}

interface PriceOptions extends NodeOptions {
  /** Of the button. */
  size: { width: number; height: number };
  look?: 'amount' | 'paper';
  onTap?: () => void;
}

/** The price of before, struck through, and a button with the price of now. */
export function priceTag(parent: Node, pack: ShopVo, { size, look = 'amount', onTap, ...place }: PriceOptions): Node {
  const prices = row(parent, { ...place, space: 14, align: 'middle' });
  const before = label(prices, { look, size: size.width < 150 ? 20 : 25, text: t('原价:xRMB', [pack.price]) });
  picture(before, { src: 'shop/slash.png', x: -4, centerY: 0, width: before.width + 8 });
  button(prices, { look: 'yellow', ...size, text: t('xRMB', [pack.displaynum]), onTap });
  return prices;
}
