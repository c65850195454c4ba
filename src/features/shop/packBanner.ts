import { currencyButton, discountText, richText, showArticleTip, showChoiceChest, timeLeft } from '../../common';
import { button, label, Node, type Picture, picture, type Row, row, type Touch } from '../../engine';
import { Currency } from '../../protocol';
import { type ArticleEntity, ColorEnum, PackContent, ShopPayment, type ShopVo } from '../../tables';
import { greyOut } from './goodsCell';
import { Notice } from './notice';
import { contentsOf, priceTag, starTag } from './priceTag';

export const bannerSize = { width: 650, height: 304 };
const room = 606;
const gap = 8;
const plusSize = 40;

const heaps: Record<number, string> = {
  [Currency.gold]: 'shop/gold_4.png',
  [Currency.diamond]: 'shop/diamond_4.png',
};

/** One item of a pack; without its count if the pack only may contain it. */
export function tile(parent: Node, { id, num, article }: ArticleEntity, width: number, isSure = true): Picture {
  const ground = picture(parent, { src: 'shop/tile.png', slice: '18,18,18,18', width, height: 138 });
  const side = Math.min(width + 8, article?.isdice ? 112 : 98);
  picture(ground, { src: heaps[id] ?? article?.iconUrl, width: side, height: side, centerX: 0, centerY: -16, fit: 'grow' });
  const line = { x: 5, width: width - 10, overflow: 'shrink' } as const;
  if (isSure) label(ground, { ...line, look: 'amount', text: `x${num}`, y: 80, align: 'right' });
  label(ground, { ...line, look: 'small', text: article?.name, y: 106, height: 28, align: 'center', valign: 'middle' });
  return ground;
}

export interface Offer {
  id: number;
  /** 0 while it is on sale. */
  status?: number;
  time?: number;
}

/** An offer as its section shows it. */
export interface ShownPack {
  offer: Offer;
  pack: ShopVo;
  ground: string;
  /** The pack gives one of these. */
  choices?: ArticleEntity[];
  isForNovices: boolean;
  looks: BannerLooks;
}

/** How the banners of one section differ from those of the others. */
export interface BannerLooks {
  /** A bought pack still shows its prices and badges beside the stamp. */
  keepsPrices?: boolean;
  /** Has a button that explains the chest or die in the pack. */
  hasHelp?: boolean;
  /** Puts plus signs between the items. */
  hasPlusSigns?: boolean;
  /** Text key of the line with the pack's remaining time, if there is one. */
  countdown?: string;
}

/** A pack with what is in it and its price. */
export class PackBanner extends Node implements Row<ShownPack> {
  private shown: ShownPack | undefined;
  private clock: Notice | undefined;

  constructor(parent: Node) {
    super(parent, bannerSize);
  }

  show(shown: ShownPack): void {
    const keyOf = (one?: ShownPack) => `${one?.offer.id} ${one?.offer.status} ${one?.isForNovices}`;
    if (keyOf(shown) !== keyOf(this.shown)) this.build(shown);
    this.shown = shown;
    this.showTime();
  }

  showTime(): void {
    const { clock, shown } = this;
    if (clock && shown?.looks.countdown) clock.text = richText(shown.looks.countdown, timeLeft(shown.offer.time ?? 0));
  }

  private build({ offer, pack, ground, choices, isForNovices, looks }: ShownPack): void {
    this.clear();
    picture(this, { src: ground, ...bannerSize });
    const head = row(this, { x: 26, y: 16, space: 14, align: 'middle' });
    label(head, { look: 'heading', text: pack.name });
    label(head, { look: 'caption', text: pack.content, color: ColorEnum.COLOR_YELLOW_TEXT });
    if (looks.hasHelp && pack.boxid) addHelp(this, pack);
    const items = choices ?? contentsOf(pack);
    const things = row(this, { centerX: 0, y: 66, space: gap });
    items.forEach((item, i) => {
      const ground = tile(things, item, Math.min(160, (room + gap) / items.length - gap), !choices);
      if (looks.hasPlusSigns && i > 0) picture(ground, { src: 'shop/gift_add.png', x: -(gap + plusSize) / 2, centerY: -16 });
    });
    this.clock = looks.countdown ? new Notice(this, '', { narrowest: 0, step: 20 }).set({ x: 22, y: 228 }) : undefined;
    const isSold = !!offer.status;
    if (!isSold || looks.keepsPrices) {
      this.addPrices(pack);
      if (isForNovices) picture(this, { src: 'shop/new_player.png', left: -24, top: 54 });
    }
    this.touchable = !isSold;
    if (!isSold) return;
    greyOut(this);
    picture(this, { src: 'shop/have_buy.png', ...(looks.keepsPrices ? { x: 40 } : { right: 24 }), y: 198 });
  }

  private addPrices(pack: ShopVo): void {
    const place = { right: 22, y: 214 };
    const size = { width: 176, height: 66 };
    if (pack.type === ShopPayment.diamonds) {
      currencyButton(this, { look: 'yellow', ...size, ...place, currency: 'diamond', price: pack.num });
      return;
    }
    priceTag(this, pack, { size, ...place });
    starTag(this, discountText(pack), 92);
  }
}

/** Explains the chest, die or choice chest in a pack. */
function addHelp(parent: Node, { articleType, boxid, reward }: ShopVo): void {
  const onTap = (touch: Touch) => {
    touch.stop();
    if (articleType === PackContent.choiceChest) showChoiceChest(reward);
    else showArticleTip(boxid);
  };
  button(parent, { skin: 'library/btn_help.png', right: 18, y: 150, onTap });
}
