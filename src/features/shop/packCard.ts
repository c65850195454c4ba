/*
 * Draws one pack as a fixed 316 by 290 card: ground, name, a row of its contents, and a foot that
 * depends on the pack's state. Sold is tested before free, so a claimed free pack is greyed out
 * and gets no button.
 */
import { discountText } from '../../common';
import { button, label, Node, picture, row } from '../../engine';
import { ColorEnum, type ShopVo, t } from '../../tables';
import { greyOut } from './goodsCell';
import { tile } from './packBanner';
import { contentsOf, priceTag, starTag } from './priceTag';

const size = { width: 316, height: 290 };
const foot = { centerX: 0, y: 208 };

interface CardOptions {
  ground: string;
  isFree?: boolean;
  isSold: boolean;
}

/** A small pack: two stand side by side. */
export class PackCard extends Node {
  constructor(parent: Node, pack: ShopVo, { ground, isFree, isSold }: CardOptions) {
    super(parent, size);
    picture(this, { src: ground, ...size });
    label(this, { look: 'value', text: pack.name, x: 18, y: 16, width: isFree ? 280 : 222, overflow: 'shrink' });
    const things = row(this, { centerX: 0, y: 60, space: 5 });
    const contents = contentsOf(pack);
    // The 5 taken off each share matches the row's spacing: three items give 291 / 3 - 5 = 92
    // each, while a single item would give 286 and is capped at 170.
    for (const item of contents) tile(things, item, Math.min(170, 291 / contents.length - 5));
    if (isSold) {
      greyOut(this);
      label(this, { look: 'heading', text: t(isFree ? '已领取' : '已购买'), color: ColorEnum.COLOR_GREEN_TEXT, ...foot, y: 218 });
      this.touchable = false;
    } else if (isFree) button(this, { look: 'yellow', text: t('领取'), width: 180, height: 62, ...foot });
    else {
      priceTag(this, pack, { size: { width: 136, height: 62 }, ...foot });
      starTag(this, discountText(pack), 78);
    }
  }
}
