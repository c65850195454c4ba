/*
 * Defines what the shop is made of: how each section is built, when it has something to offer,
 * whether it takes real money and in which tab it stands. The record and the tab lists are
 * separate. Each `ShopEnum` value must have an entry in `sections`, but only the values named in
 * `shopTabs` belong to a tab, in the order given there. `getTabIndex` goes the other way, from a
 * section to its tab.
 */
import { AdvertisementCollection } from '../../model';
import { AppConfig } from '../../tables';
import { ChestShop } from './chests';
import { DailyShop } from './daily';
import { ExchangeMallShop } from './exchange';
import { FreeChestShop } from './freeChests';
import { HighMallShop } from './highMall';
import type { ShopInfo } from './model';
import { GoldShop, RechargeShop } from './money';
import { AwakeShop, CrownShop, FirstChargeShop, FragmentGiftShop } from './offers';
import { PackShop, RestrictShop } from './packs';
import { MonthlyCardShop, PrivilegeNewGiftShop } from './privileges';
import { ShopGrid, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

interface Section {
  /**
   * A function rather than a finished grid, so loading the table builds no sections and each call
   * gives a new one for its target.
   */
  make: (target: Target) => ShopGrid;
  /** Whether the shop has anything to show there. */
  isOffered?: (shop: ShopInfo) => boolean;
  /** Sells for real money. */
  sellsForMoney?: boolean;
}

/**
 * Several sections differ only in the type given to `PackShop`. The parameter type is taken from
 * its constructor, so a type that `PackShop` doesn't accept fails to compile.
 */
const packs = (type: ConstructorParameters<typeof PackShop>[0]) => (target: Target) => new PackShop(type, target);
/**
 * Uses the base grid itself, with no subclass to fill it and no condition for showing it.
 */
const titleOnly = (type: ShopEnum): Section => ({ make: (target) => new ShopGrid(type, target) });

/**
 * The `Record` type makes a new `ShopEnum` value fail to compile until it has an entry here. An
 * entry without `isOffered`, such as the gold shop, sets no condition of its own.
 */
export const sections: Record<ShopEnum, Section> = {
  [ShopEnum.FIRST_RECHARGE]: {
    make: (target) => new FirstChargeShop(target),
    isOffered: ({ ischarge }) => ischarge === 1,
    sellsForMoney: true,
  },
  [ShopEnum.FRAGMENT_GIFT_SHOP]: {
    make: (target) => new FragmentGiftShop(target),
    // The activity can be missing or carry the id 0, and neither counts as an offer.
    isOffered: ({ upactivityshop }) => !!upactivityshop && upactivityshop.id > 0,
  },
  [ShopEnum.ACTIVE_GIFT_SHOP]: {
    make: packs(ShopEnum.ACTIVE_GIFT_SHOP),
    // Each pack section looks at a list of its own, so packs in `diceuplist` don't bring up this
    // one.
    isOffered: ({ activegiftArr }) => activegiftArr.length > 0,
    sellsForMoney: true,
  },
  [ShopEnum.DICE_HELP_GIFT_SHOP]: {
    make: packs(ShopEnum.DICE_HELP_GIFT_SHOP),
    isOffered: ({ diceuplist }) => diceuplist.length > 0,
    sellsForMoney: true,
  },
  [ShopEnum.GROW_SHOP]: {
    make: packs(ShopEnum.GROW_SHOP),
    isOffered: ({ upgradepack }) => upgradepack.length > 0,
    sellsForMoney: true,
  },
  [ShopEnum.LINEUP_GIFT_SHOP]: {
    make: packs(ShopEnum.LINEUP_GIFT_SHOP),
    isOffered: ({ squadgiftlist }) => squadgiftlist.length > 0,
    sellsForMoney: true,
  },
  [ShopEnum.SALES_GIFT]: {
    make: (target) => new RestrictShop(target),
    // Two conditions apply: `APP_SHEN_HE` must be exactly 0 and there must be a pack. Any other
    // setting hides the section however many packs there are.
    isOffered: ({ shopbagArr }) => AppConfig.APP_SHEN_HE === 0 && shopbagArr.length > 0,
    sellsForMoney: true,
  },
  [ShopEnum.HOT_BUY]: { make: packs(ShopEnum.HOT_BUY), isOffered: ({ limitlist }) => limitlist.length > 0, sellsForMoney: true },
  [ShopEnum.ROYAL_CHEST]: { make: (target) => new ChestShop(target) },
  [ShopEnum.AWAKE_SMELTING]: { make: (target) => new AwakeShop(target), isOffered: ({ awakentype }) => awakentype === 1 },
  [ShopEnum.RECHARGE_DIAMOND]: { make: (target) => new RechargeShop(target), sellsForMoney: true },
  [ShopEnum.GOLD_SHOP]: { make: (target) => new GoldShop(target) },
  [ShopEnum.DAILY_SHOP]: { make: (target) => new DailyShop(target) },
  [ShopEnum.HIGH_MALL_SHOP]: {
    make: (target) => new HighMallShop(target),
    isOffered: ({ shopinfolist }) => shopinfolist.length > 0,
  },
  [ShopEnum.PRIVILEGE_GIFT_SHOP]: {
    make: (target) => new PrivilegeNewGiftShop(target),
    // The setting comes first: if `PrivilegeGift` is off, a filled list makes no difference.
    isOffered: ({ privilegelist }) => AppConfig.PrivilegeGift && privilegelist.length > 0,
  },
  [ShopEnum.MONTH_CARD]: { make: (target) => new MonthlyCardShop(target), sellsForMoney: true },

  // In no tab at present. To show one, add it to a list below.
  [ShopEnum.CROWN_GIFT]: { make: (target) => new CrownShop(target) },
  [ShopEnum.FREE_CHEST]: {
    make: (target) => new FreeChestShop(target),
    // Needs both the permission for adverts with free chests and at least one chest, so an empty
    // list hides the section.
    isOffered: ({ freeList }) => AdvertisementCollection.openFreeChest() && freeList.length > 0,
  },
  [ShopEnum.EXCHANGE_MALL_SHOP]: { make: (target) => new ExchangeMallShop(target) },
  [ShopEnum.LUCKY_BRAND]: titleOnly(ShopEnum.LUCKY_BRAND),
  [ShopEnum.CARNIVAL_SHOP]: titleOnly(ShopEnum.CARNIVAL_SHOP),
  [ShopEnum.CHRISTMAS_SHOP]: titleOnly(ShopEnum.CHRISTMAS_SHOP),
  [ShopEnum.DOUBLE_ELEVEN_SHOP]: titleOnly(ShopEnum.DOUBLE_ELEVEN_SHOP),
};

/**
 * Short names for the lists below; a section added to a tab must be named here too, or be written
 * with `ShopEnum`. Put each value in one list only, since `getTabIndex` returns the first tab that
 * has it: `GOLD_SHOP` gives 1, `DAILY_SHOP` 2 and `CROWN_GIFT`, which is in no list, -1.
 */
const {
  FIRST_RECHARGE,
  FRAGMENT_GIFT_SHOP,
  ACTIVE_GIFT_SHOP,
  DICE_HELP_GIFT_SHOP,
  GROW_SHOP,
  LINEUP_GIFT_SHOP,
  SALES_GIFT,
  HOT_BUY,
  ROYAL_CHEST,
  AWAKE_SMELTING,
  RECHARGE_DIAMOND,
  GOLD_SHOP,
  DAILY_SHOP,
  HIGH_MALL_SHOP,
  PRIVILEGE_GIFT_SHOP,
  MONTH_CARD,
} = ShopEnum;

/** The tabs with their sections from top to bottom. */
export const shopTabs: { name: string; label: string; types: ShopEnum[] }[] = [
  {
    name: 'LimitTCGraphWorker',
    label: '限时热销',
    types: [FIRST_RECHARGE, FRAGMENT_GIFT_SHOP, ACTIVE_GIFT_SHOP, DICE_HELP_GIFT_SHOP, GROW_SHOP, LINEUP_GIFT_SHOP, SALES_GIFT],
  },
  {
    name: 'SalesTCGraphWorker',
    label: '特惠活动',
    types: [HOT_BUY, ROYAL_CHEST, AWAKE_SMELTING, RECHARGE_DIAMOND, GOLD_SHOP],
  },
  { name: 'StoreTCGraphWorker', label: '热卖商店', types: [DAILY_SHOP, HIGH_MALL_SHOP] },
  { name: 'LegendTCGraphWorker', label: '传说商城', types: [PRIVILEGE_GIFT_SHOP, MONTH_CARD] },
];

/** The tab that has a section; -1 for none. */
export const getTabIndex = (type: number): number => shopTabs.findIndex(({ types }) => types.includes(type));
