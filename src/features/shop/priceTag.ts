import { button, type Label, label, type Node, type NodeOptions, picture, row } from '../../engine';
import { type ArticleEntity, parseRewards, type ShopVo, t } from '../../tables';

/** A pack is one item that holds others, or a single thing. */
export const contentsOf = ({ reward }: ShopVo): ArticleEntity[] =>
  reward.article?.isgift ? parseRewards(reward.article.ids) : [reward];

/** A red star, by default on the upper right corner. Returns its text. */
export function starTag(
  parent: Node,
  text: string,
  size: number,
  place: NodeOptions = { right: -size / 9, y: -size / 7 },
): Label {
  const tag = picture(parent, { src: 'shop/sales_bg_1.png', ...place, width: size, height: size });
  const inside = { x: size * 0.12, width: size * 0.76, height: size * 0.96, align: 'center', valign: 'middle' } as const;
  return label(tag, { ...inside, look: 'amount', size: Math.round(size / 4), text, overflow: 'shrink' });
}

export function struckPrice(parent: Node, text: string, options: Parameters<typeof label>[1]): void {
  const price = label(parent, { ...options, text });
  picture(price, { src: 'shop/slash.png', x: -4, centerY: 0, width: price.width + 8 });
}

interface PriceOptions extends NodeOptions {
  /** The size of the button. */
  size: { width: number; height: number };
}

/** The list price, struck through, and a button with the price to pay. */
export function priceTag(parent: Node, pack: ShopVo, { size, ...place }: PriceOptions): void {
  const prices = row(parent, { ...place, space: 14, align: 'middle' });
  struckPrice(prices, t('原价:xRMB', [pack.price]), { look: 'amount', size: size.width < 150 ? 20 : 25 });
  button(prices, { look: 'yellow', ...size, text: t('xRMB', [pack.displaynum]) });
}
