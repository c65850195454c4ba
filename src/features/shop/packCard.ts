import { label, Node, Picture, picture, row } from '../../engine';
import { ColorEnum, type ShopVo, t } from '../../tables';
import { contentsOf, discountText, oldPrice } from './packs';

const size = { width: 316, height: 290 };

interface CardOptions {
  ground: string;
  isFree?: boolean;
  isSold: boolean;
}

/** A small pack: two stand side by side. */
export class PackCard extends Node {
  constructor(parent: Node, pack: ShopVo, { ground, isFree, isSold }: CardOptions) {
    super(parent, size);
    const [name] = pack.content.split('@');
    const middle = { width: size.width, align: 'center', overflow: 'shrink' } as const;
    picture(this, { src: ground, ...size });
    label(this, { look: 'value', text: name || pack.name, x: 20, y: 16, width: 214, overflow: 'shrink' });
    const things = row(this, { centerX: 0, y: 62, space: 6 });
    const contents = contentsOf(pack);
    const width = contents.length === 1 ? 124 : 92;
    for (const { article, num } of contents) {
      const place = new Node(things, { width, height: width + 40 });
      picture(place, { src: article?.iconUrl, width, height: width, fit: 'grow' });
      label(place, { look: 'amount', text: `x${num}`, y: width + 2, width, align: 'center' });
    }
    const foot = row(this, { centerX: 0, y: 226, space: 14, align: 'middle' });
    const state = isFree ? (isSold ? '已领取' : '领取') : '已购买';
    if (isSold || isFree) label(foot, { look: 'value', text: t(state), color: ColorEnum.COLOR_GREEN_TEXT });
    else {
      oldPrice(foot, pack);
      label(foot, { look: 'heading', text: t('xRMB', [pack.displaynum]) });
      const tag = picture(this, { src: 'shop/sales_bg_1.png', right: -8, y: -12, width: 80, height: 80 });
      label(tag, { ...middle, look: 'caption', text: discountText(pack), width: 80, height: 76, valign: 'middle' });
    }
    if (!isSold) return;
    for (const child of this.children) if (child instanceof Picture) child.grey = true;
    this.touchable = false;
  }
}
