/*
 * Shows the shop's packs as a column of banners, for several shop types that differ by their entry
 * in one table. An entry picks the offers out of the shop's info and sets the event, the ground
 * and the looks. setInfo joins each offer with its table row and fills the list, a tap raises the
 * entry's event with the offer, and showTime moves the countdowns on. The day's packs add a button
 * that asks for other packs, paid with an advert or with diamonds.
 */
import { AdvertisementManager, CellGrid, chestOf, currencyButton } from '../../common';
import { AdvertisementCollection } from '../../model';
import { Quality, RefreshPayment } from '../../protocol';
import { AppConfig, type ArticleEntity, DataBase, PackContent, type ShopVo, t } from '../../tables';
import type { ShopInfo } from './model';
import { Notice, timeText } from './notice';
import { type BannerLooks, bannerSize, type Offer, PackBanner, type ShownPack } from './packBanner';
import { ShopGrid, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

const { getAdOpen, SHOP_RESTRICT_REFRESH } = AdvertisementCollection;

export interface PackKind extends BannerLooks {
  packs: (shop: ShopInfo) => Offer[];
  /** The event that a tap on a pack raises on the tab. */
  event: string;
  /** In place of the pack's own ground. */
  ground?: (pack: ShopVo) => string;
  /** The items, if the pack gives only one of them. */
  choices?: (pack: ShopVo) => ArticleEntity[];
  /** Meant for new players only. */
  isForNovices?: (shop: ShopInfo) => boolean;
}

/**
 * The highest pinzhi among the pack's gifts. A gift without an article counts as 0, and an empty
 * giftList gives -Infinity, which ranks below every quality.
 */
const best = ({ giftList }: ShopVo) => Math.max(...giftList.map(({ article }) => article?.pinzhi ?? 0));

/**
 * Checked with satisfies and not annotated, so the exact keys survive: PackShop's constructor
 * accepts just the types listed here.
 */
export const packKinds = {
  [ShopEnum.SALES_GIFT]: {
    packs: ({ shopbagArr }) => shopbagArr,
    event: '.shop.buy.gift',
    ground: ({ articleType }) => `shop/gift_bg_${articleType === PackContent.die ? 1 : 0}.png`,
    isForNovices: ({ novicegiftflag }) => novicegiftflag === 1,
    keepsPrices: true,
    hasHelp: true,
  },
  [ShopEnum.ACTIVE_GIFT_SHOP]: {
    packs: ({ activegiftArr }) => activegiftArr,
    event: '.shop.buy.gift',
    ground: (pack) => `${AppConfig.BG_URL}gift_bg_${best(pack) >= Quality.legendary ? 4 : 3}.png`,
    hasHelp: true,
  },
  [ShopEnum.DICE_HELP_GIFT_SHOP]: {
    packs: ({ diceuplist }) => diceuplist,
    event: '.shop.buy.dice.grow.up',
    ground: () => 'shop/dice_growup_bg.png',
    hasHelp: true,
    hasPlusSigns: true,
    countdown: '结束倒计时xxxx',
  },
  [ShopEnum.GROW_SHOP]: {
    packs: ({ upgradepack }) => upgradepack,
    event: '.shop.grow.gift',
    hasHelp: true,
    countdown: '结束倒计时xxxx',
  },
  [ShopEnum.LINEUP_GIFT_SHOP]: {
    packs: ({ squadgiftlist }) => squadgiftlist,
    event: '.lineup.gift.click',
    countdown: '结束倒计时xxxx',
  },
  [ShopEnum.HOT_BUY]: {
    packs: ({ limitlist }) => limitlist,
    event: '.shop.buy.dice',
    countdown: '商品刷新倒计时X',
    // Flattens the dice of all groups in the chest into one list. An unknown chest gives an empty
    // list, whereas kinds without this function leave choices undefined.
    choices: ({ boxid }) => chestOf(boxid)?.treasure.diceList.flatMap(({ diceList }) => diceList) ?? [],
  },
} satisfies Partial<Record<ShopEnum, PackKind>>;

/** Packs below each other. Each has its own remaining time, or all end together. */
export class PackShop extends ShopGrid {
  protected readonly clock = new Notice(this.content);
  private readonly list = new CellGrid<ShownPack, PackBanner>(this.content, {
    cell: bannerSize,
    spaceY: 18,
    make: (parent) => new PackBanner(parent),
    idOf: ({ offer }) => offer.id,
  });
  private readonly kind: PackKind;

  constructor(type: keyof typeof packKinds, target: Target) {
    super(type, target);
    this.kind = packKinds[type];
    // The handler reads the kind at the tap, and passes on the server's offer, not the table row.
    this.list.on('pick', ({ offer }: ShownPack) => this.raise(this.kind.event, offer));
  }

  override setInfo(shop: ShopInfo): void {
    const { packs, ground, choices, isForNovices } = this.kind;
    // An offer whose id has no row in the shop table is dropped, since an empty array adds nothing
    // to a flatMap. Without a ground function the pack's own banner is used.
    const shown = packs(shop).flatMap((offer) => {
      const pack = DataBase.getElementById('shop', offer.id);
      if (!pack) return [];
      return {
        offer,
        pack,
        ground: ground?.(pack) ?? pack.banner,
        choices: choices?.(pack),
        isForNovices: !!isForNovices?.(shop),
        looks: this.kind,
      };
    });
    this.list.show(shown);
  }

  /**
   * Banners update their own time; the shared clock is set here for the active gift shop alone,
   * from activitygifttime.
   */
  override showTime(shop: ShopInfo): void {
    for (const banner of this.list.cells) banner.showTime();
    if (this.shopType === ShopEnum.ACTIVE_GIFT_SHOP) this.showEnd(shop.activitygifttime);
  }

  /**
   * Protected so that a subclass can feed the same clock from another field.
   */
  protected showEnd(time: number): void {
    this.clock.text = timeText('刷新倒计时：', time);
  }
}

/** The day's packs, which can be changed for others. */
export class RestrictShop extends PackShop {
  private readonly btnRefresh = currencyButton(this.content, { look: 'yellow', width: 300, height: 76 });
  private readonly pause = new Notice(this.content);

  constructor(target: Target) {
    super(ShopEnum.SALES_GIFT, target);
    this.btnRefresh.on('tap', () => {
      // The way of payment travels with the event. With the advert open, nothing is raised until
      // confirmAd calls back; otherwise the tap raises the diamond payment at once.
      const choose = (way: RefreshPayment) => this.raise('.shop.restrict.shop', way);
      if (getAdOpen(SHOP_RESTRICT_REFRESH))
        AdvertisementManager.confirmAd(SHOP_RESTRICT_REFRESH, () => choose(RefreshPayment.free));
      else choose(RefreshPayment.diamonds);
    });
  }

  override setInfo(shop: ShopInfo): void {
    super.setInfo(shop);
    const { btnRefresh } = this;
    const isVideo = getAdOpen(SHOP_RESTRICT_REFRESH);
    // Two separate flags: isrefresh decides whether the button is there, islimitlook of 0 shows it
    // disabled.
    btnRefresh.visible = shop.isrefresh === 1;
    btnRefresh.disabled = shop.islimitlook === 0;
    btnRefresh.currency = isVideo ? 'video' : 'diamond';
    // The price slot takes words for the advert and the diamond count otherwise.
    btnRefresh.price = isVideo ? t('刷新特价商品') : shop.freshdiamond;
  }

  override showTime(shop: ShopInfo): void {
    super.showTime(shop);
    // The parent leaves the clock alone for this shop type, so the end of the day's packs is set
    // here.
    this.showEnd(shop.shopbagcdtime);
    // This second countdown needs both conditions: the refresh is on offer and its waiting time is
    // above 0.
    this.pause.text = shop.isrefresh === 1 && shop.limitcdtime > 0 ? timeText('倒计时XX', shop.limitcdtime) : '';
  }
}
