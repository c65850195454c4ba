import {
  AdvertisementManager,
  changeSecondToDateString,
  chestOf,
  currencyButton,
  showArticleTip,
  showChoiceChest,
} from '../../common';
import { button, column, type Label, label, markup, Node, Picture, picture, row, type Touch } from '../../engine';
import {
  AdvertisementCollection,
  AppConfig,
  type ArticleEntity,
  ColorEnum,
  ConstCollection,
  DataBase,
  parseRewards,
  type ShopVo,
  t,
} from '../../tables';
import { Refresh } from './daily';
import type { ShopInfo } from './model';
import { ShopGrid, type Target, timeText } from './shopGrid';
import { ShopEnum } from './shopTypes';

const { getAdOpen, SHOP_RESTRICT_REFRESH } = AdvertisementCollection;

/** A pack is one item that holds others, or a single thing. */
export const contentsOf = ({ reward }: ShopVo): ArticleEntity[] =>
  reward.article?.isgift ? parseRewards(reward.article.ids) : [reward];

/** How much cheaper: languages count either what is left of the price, in tenths, or what is saved of it. */
export function discountText({ displaynum, price }: ShopVo): string {
  const part = Number(displaynum) / Number(price);
  return t('x折', [AppConfig.LANG_PACK_VO?.sales ? Math.round((1 - part) * 100) : (part * 10).toFixed(1)]);
}

/** The price before, struck through. */
export function oldPrice(parent: Node, { price }: ShopVo): void {
  const text = label(parent, { look: 'value', text: t('原价:xRMB', [price]), color: ColorEnum.COLOR_RED_TEXT });
  picture(text, { src: 'shop/slash.png', x: -4, y: text.height / 2 - 3, width: text.width + 8 });
}

const legendary = 4;
const pictures: Record<number, string> = {
  [ConstCollection.gold_id]: 'shop/gold_4.png',
  [ConstCollection.diamond_id]: 'shop/diamond_4.png',
};

/** One thing in a pack, with light behind it. */
function content(parent: Node, { id, num, article }: ArticleEntity, isLegend: boolean): void {
  const place = new Node(parent, { width: 148, height: 140 });
  const side = article?.isdice ? 120 : 104;
  picture(place, { src: `shop/light_${isLegend ? 'y' : 'p'}.png`, centerX: 0, y: -22 });
  picture(place, { src: pictures[id] ?? article?.iconUrl, width: side, height: side, centerX: 0, bottom: 32, fit: 'grow' });
  const text = `${article?.name ?? ''} x${num}`;
  label(place, { look: 'caption', text, y: 110, width: 148, align: 'center', overflow: 'shrink' });
}

/** Explains the best thing in a pack. */
function explain({ articleType, boxid, reward }: ShopVo): void {
  if (articleType === 3) showChoiceChest(reward);
  else showArticleTip(boxid);
}

interface Offer {
  id: number;
  /** 0 while it is on sale. */
  status?: number;
  time?: number;
}

const size = { width: 650, height: 304 };

/** A pack with what is in it and its price. */
class PackBanner extends Node {
  private readonly clock: Label;

  constructor(
    parent: Node,
    pack: ShopVo,
    private readonly offer: Offer,
    { ground, contents = contentsOf }: PackKind,
  ) {
    super(parent, size);
    const { name, content: line, articleType, boxid, banner } = pack;
    picture(this, { src: ground?.(pack) ?? banner, ...size });
    const head = row(this, { x: 28, y: 16, space: 14, align: 'bottom' });
    label(head, { look: 'heading', text: name });
    if (line) label(head, { look: 'caption', text: line });
    const things = row(this, { centerX: 0, y: 70, space: 2 });
    for (const item of contents(pack).slice(0, 4)) content(things, item, articleType === 2);
    const end = column(this, { x: 26, y: 226, visible: offer.time !== undefined });
    label(end, { look: 'caption', text: t('结束倒计时') });
    this.clock = label(end, { look: 'caption', color: ColorEnum.COLOR_GREEN_TEXT });
    const prices = row(this, { centerX: 20, y: 222, space: 18, align: 'middle' });
    if (pack.type === 1) {
      currencyButton(prices, { look: 'yellow', width: 190, height: 62, currency: 'diamond', price: pack.num });
    } else {
      oldPrice(prices, pack);
      button(prices, { look: 'yellow', width: 150, height: 62, text: t('xRMB', [pack.displaynum]) });
      const tag = picture(this, { src: 'shop/sales_bg_1.png', right: -8, y: -14, width: 96, height: 96 });
      const place = { width: 96, height: 92, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
      label(tag, { look: 'amount', text: discountText(pack), ...place });
    }
    if (boxid) {
      const onTap = (touch: Touch) => {
        touch.stop();
        explain(pack);
      };
      button(this, { skin: 'library/btn_help.png', right: 22, bottom: 28, onTap });
    }
    if (!offer.status) return;
    for (const child of this.children) if (child instanceof Picture) child.grey = true;
    prices.visible = false;
    picture(this, { src: 'shop/have_buy.png', centerX: 0, y: 204 });
    this.touchable = false;
  }

  showTime(): void {
    const { time } = this.offer;
    if (time === undefined) return;
    this.clock.text = changeSecondToDateString(Math.max(0, Math.floor(time / 1000)));
  }
}

export interface PackKind {
  packs: (shop: ShopInfo) => Offer[];
  /** What the tab hears when one is chosen. */
  action: string;
  /** In place of the pack's own ground. */
  ground?: (pack: ShopVo) => string;
  /** In place of what the pack holds. */
  contents?: (pack: ShopVo) => ArticleEntity[];
  /** Meant for new players only. */
  isForNovices?: (shop: ShopInfo) => boolean;
}

const best = ({ giftList }: ShopVo) => Math.max(...giftList.map(({ article }) => article?.pinzhi ?? 0));

export const packKinds = {
  [ShopEnum.SALES_GIFT]: {
    packs: ({ shopbagArr }) => shopbagArr,
    action: '.shop.buy.gift',
    ground: ({ articleType }) => `shop/gift_bg_${articleType === 2 ? 1 : 0}.png`,
    isForNovices: ({ novicegiftflag }) => novicegiftflag === 1,
  },
  [ShopEnum.ACTIVE_GIFT_SHOP]: {
    packs: ({ activegiftArr }) => activegiftArr,
    action: '.shop.buy.gift',
    ground: (pack) => `${AppConfig.BG_URL}gift_bg_${best(pack) >= legendary ? 4 : 3}.png`,
  },
  [ShopEnum.DICE_HELP_GIFT_SHOP]: {
    packs: ({ diceuplist }) => diceuplist,
    action: '.shop.buy.dice.grow.up',
    ground: () => 'shop/dice_growup_bg.png',
  },
  [ShopEnum.GROW_SHOP]: { packs: ({ upgradepack }) => upgradepack, action: '.shop.grow.gift' },
  [ShopEnum.LINEUP_GIFT_SHOP]: { packs: ({ squadgiftlist }) => squadgiftlist, action: '.lineup.gift.click' },
  [ShopEnum.HOT_BUY]: {
    packs: ({ limitlist }) => limitlist,
    action: '.shop.buy.dice',
    contents: ({ boxid }) => chestOf(boxid)?.treasure.diceList.flatMap(({ diceList }) => diceList) ?? [],
  },
} satisfies Partial<Record<ShopEnum, PackKind>>;

/** Packs below each other; each has a time of its own, or all go at once. */
export class PackShop extends ShopGrid {
  protected readonly clock = markup(this.content, { look: 'value', visible: false });
  private readonly list = column(this.content, { space: 18 });
  private readonly kind: PackKind;

  constructor(type: keyof typeof packKinds, target: Target) {
    super(type, target);
    this.kind = packKinds[type];
  }

  override setInfo(shop: ShopInfo): void {
    const { packs, action, isForNovices } = this.kind;
    this.list.clear();
    for (const offer of packs(shop)) {
      const pack = DataBase.getElementById('shop', offer.id);
      if (!pack) continue;
      const banner = new PackBanner(this.list, pack, offer, this.kind);
      if (isForNovices?.(shop)) picture(banner, { src: 'shop/new_player.png', left: -14, top: 110 });
      banner.on('tap', () => this.raise(action, offer));
    }
  }

  override showTime(shop: ShopInfo): void {
    for (const banner of this.list.children) (banner as PackBanner).showTime();
    if (this.shopType === ShopEnum.ACTIVE_GIFT_SHOP) this.showEnd(shop.activitygifttime);
  }

  protected showEnd(time: number): void {
    this.clock.text = timeText('刷新倒计时：', time);
    this.clock.visible = true;
  }
}

/** The day's packs, which can be changed for others. */
export class RestrictShop extends PackShop {
  private readonly btnRefresh = currencyButton(this.content, { look: 'yellow', width: 300, height: 76 });
  private readonly pause = markup(this.content, { look: 'amount' });

  constructor(target: Target) {
    super(ShopEnum.SALES_GIFT, target);
    this.btnRefresh.on('tap', () => {
      const choose = (way: Refresh) => this.raise('.shop.restrict.shop', way);
      if (getAdOpen(SHOP_RESTRICT_REFRESH)) AdvertisementManager.confirmAd(SHOP_RESTRICT_REFRESH, () => choose(Refresh.free));
      else choose(Refresh.diamonds);
    });
  }

  override setInfo(shop: ShopInfo): void {
    super.setInfo(shop);
    const { btnRefresh } = this;
    const isVideo = getAdOpen(SHOP_RESTRICT_REFRESH);
    btnRefresh.visible = shop.isrefresh === 1;
    btnRefresh.disabled = shop.islimitlook === 0;
    btnRefresh.currency = isVideo ? 'video' : 'diamond';
    btnRefresh.price = isVideo ? t('刷新特价商品') : shop.freshdiamond;
  }

  override showTime(shop: ShopInfo): void {
    super.showTime(shop);
    this.showEnd(shop.shopbagcdtime);
    this.pause.visible = shop.isrefresh === 1 && shop.limitcdtime > 0;
    this.pause.text = timeText('倒计时XX', shop.limitcdtime);
  }
}
