import { changeSecondToDateString, currencyButton, discountText, showArticleTip, showChoiceChest } from '../../common';
import { button, type Label, label, Node, picture, type Row, row, type Touch } from '../../engine';
import { Currency } from '../../protocol';
import { type ArticleEntity, ColorEnum, type ShopVo, t } from '../../tables';
import { greyOut } from './goodsCell';
import { contentsOf, priceTag, starTag } from './priceTag';
import { seconds } from './shopGrid';

export const bannerSize = { width: 650, height: 304 };
const room = 606;
const gap = 8;
const forDiamonds = 1;
const choiceChest = 3;

const heaps: Record<number, string> = {
  [Currency.gold]: 'shop/gold_4.png',
  [Currency.diamond]: 'shop/diamond_4.png',
};

/** One thing in a pack; without its number where it only may be in there. */
export function tile(parent: Node, { id, num, article }: ArticleEntity, width: number, isSure = true): void {
  const ground = picture(parent, { src: 'shop/tile.png', slice: '18,18,18,18', width, height: 138 });
  const side = Math.min(width + 8, article?.isdice ? 112 : 98);
  picture(ground, { src: heaps[id] ?? article?.iconUrl, width: side, height: side, centerX: 0, centerY: -16, fit: 'grow' });
  const line = { x: 5, width: width - 10, overflow: 'shrink' } as const;
  if (isSure) label(ground, { ...line, look: 'amount', text: `×${num}`, y: 80, align: 'right' });
  label(ground, { ...line, look: 'small', text: article?.name, y: 106, height: 28, align: 'center', valign: 'middle' });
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
  /** It gives one of these. */
  choices?: ArticleEntity[];
  isForNovices: boolean;
}

/** A pack with what is in it and its price. */
export class PackBanner extends Node implements Row<ShownPack> {
  private shown: ShownPack | undefined;
  private clock: Label | undefined;

  constructor(parent: Node) {
    super(parent, bannerSize);
  }

  show(shown: ShownPack): void {
    const looks = (one?: ShownPack) => `${one?.offer.id} ${one?.offer.status} ${one?.isForNovices}`;
    if (looks(shown) !== looks(this.shown)) this.build(shown);
    this.shown = shown;
    this.showTime();
  }

  showTime(): void {
    if (this.clock) this.clock.text = changeSecondToDateString(seconds(this.shown?.offer.time ?? 0));
  }

  private build({ offer, pack, ground, choices, isForNovices }: ShownPack): void {
    this.clear();
    picture(this, { src: ground, ...bannerSize });
    const head = row(this, { x: 26, y: 16, space: 14, align: 'middle' });
    label(head, { look: 'heading', text: pack.name });
    label(head, { look: 'caption', text: pack.content, color: ColorEnum.COLOR_YELLOW_TEXT });
    const items = choices ?? contentsOf(pack);
    const things = row(this, { centerX: 0, y: 66, space: gap });
    for (const item of items) tile(things, item, Math.min(160, (room + gap) / items.length - gap), !choices);
    this.addNotes(pack, offer.time !== undefined);
    this.touchable = !offer.status;
    if (offer.status) {
      greyOut(this);
      picture(this, { src: 'shop/have_buy.png', right: 24, y: 198 });
      return;
    }
    const [place, size] = [
      { right: 22, y: 214 },
      { width: 176, height: 66 },
    ];
    if (pack.type === forDiamonds)
      currencyButton(this, { look: 'yellow', ...size, ...place, currency: 'diamond', price: pack.num });
    else {
      priceTag(this, pack, { size, ...place });
      starTag(this, discountText(pack), 92);
    }
    if (isForNovices) picture(this, { src: 'shop/new_player.png', left: -24, top: 54 });
  }

  /** What explains the best thing in it, and how long it is still to be had. */
  private addNotes({ articleType, boxid, reward, giftList }: ShopVo, hasEnd: boolean): void {
    const notes = row(this, { x: 22, y: 222, space: 10, align: 'middle' });
    const onTap = (touch: Touch) => {
      touch.stop();
      if (articleType === choiceChest) showChoiceChest(giftList.find(({ article }) => article?.isChoiceChest) ?? reward);
      else showArticleTip(boxid);
    };
    if (boxid) button(notes, { skin: 'library/btn_help.png', onTap });
    this.clock = undefined;
    if (!hasEnd) return;
    const plate = picture(notes, { src: 'shop/notice.png', slice: '18,20,18,20', width: 170, height: 54 });
    const line = { width: 170, align: 'center' } as const;
    label(plate, { ...line, look: 'small', text: t('结束倒计时'), y: 3 });
    this.clock = label(plate, { ...line, look: 'caption', color: ColorEnum.COLOR_GREEN_TEXT, y: 25 });
  }
}
