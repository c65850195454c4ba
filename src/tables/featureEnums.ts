import { AppConfig } from './appConfig';
import { find } from './store';

/** What the registries below need from the layers above them; the application fills it in at start. */
export const registries = {
  /** Sends a general request on the main socket. */
  send: (_command: number, _fields: { id?: number; type?: number }): void => {},
  /** Opens a module by its registered name. */
  open: (_module: string, ..._args: unknown[]): void => {},
  /** Buys with real money: amount, recharge type and pack id. */
  buy: (_amount: number, _rechargeType: number, _pack?: number): void => {},
  userLevel: () => 0,
};

/** The advert pop-ups of the log-in notices. */
export const CommodityEnum = {
  LEAGUE_BUY: 0,
  MONTHLY_CARD: 1,
  COMMODITY_JUMP_0: 2,
  COMMODITY_JUMP_1: 3,
  panelRate: [1, 1, 2],

  /** Draws one of the kinds by weight. */
  getPanelRate(kinds: number[], random = Math.random): number {
    let rest = random() * kinds.reduce((sum, kind) => sum + this.panelRate[kind], 0);
    for (const kind of kinds) {
      rest -= this.panelRate[kind];
      if (rest < 0) return kind;
    }
    return kinds[0];
  },
  createJumpPage(kind: number) {
    if (kind === this.LEAGUE_BUY) registries.open('league');
    else if (kind === this.MONTHLY_CARD) registries.open('card');
    else if (kind === this.COMMODITY_JUMP_0 || kind === this.COMMODITY_JUMP_1) registries.open('commodity', kind - 2);
  },
};

const POINT_OF_MENU: Record<number, number> = {
  101: 45,
  104: 46,
  105: 47,
  106: 49,
  107: 40,
  108: 41,
  110: 50,
  111: 43,
  112: 48,
  113: 42,
  115: 44,
};

/** The steps of new players that the server counts. */
export const DotEnum = {
  PVP_MATCH: 10,
  PVP_MATCH_CANCEL: 11,
  PVE_MATCH: 12,
  JOIN_ROOM: 20,
  CREATE_PVP_ROOM: 21,
  CREATE_PVE_ROOM: 22,
  OPEN_CROWN: 30,
  COOP_CHEST: 31,
  LEAGUE_REWARD: 32,
  USER_INFO: 33,
  FIGHT_CHEST: 34,
  DICE_PAPER: 40,
  SIGN_OPEN: 41,
  TASK_OPEN: 42,
  ACTIVITY_OPEN: 43,
  BIND_OPEN: 44,
  ANNOUNCE_OPEN: 45,
  RECORD_OPEN: 46,
  MAIL_OPEN: 47,
  FORMAT_OPEN: 48,
  SETTING_OPEN: 49,
  AUTH_OPEN: 50,
  SHOP_FIRST: 60,
  SHOP_RESTRICT: 61,
  SHOP_HOT: 62,
  SHOP_MONTH: 63,
  SHOP_MONTH_BIG: 64,
  SHOP_RANK: 65,
  SHOP_LEAGUE: 66,
  SHOP_FREE_CHEST: 67,
  SHOP_DAILY: 68,
  SHOP_CHEST: 69,
  SHOP_DIAMOND: 70,
  SHOP_GOLD: 71,
  DICE_COMBO: 80,
  DICE_FACE: 81,
  DICE_INFO: 82,
  SINGLE_FIGHT: 90,

  /** Reports a step once the guide is over, and only while the player is new. */
  addDot(point: number) {
    if (AppConfig.TUTOR_STEP === -1 && registries.userLevel() < 3) registries.send(1072, { id: point });
  },
  clickMenu(menu: number) {
    if (POINT_OF_MENU[menu]) this.addDot(POINT_OF_MENU[menu]);
  },
};

/** Bitmap fonts to load; this edition needs none. */
export const FontEnum = { FONT_ARRAY: [] as string[], SALES_FONT: 'salesfont' };

const OFFER_MODULES: Record<number, string> = { 2: 'card', 3: 'token', 4: 'ranklevel', 5: 'league', 6: 'bigcard' };

/** Where the recharge offers lead. */
export const HotEnum = {
  HOT_EVENTS: false,
  COMMODITY_JUMP_0: 0,
  COMMODITY_JUMP_1: 1,
  COMMODITY_JUMP_2: 2,
  COMMODITY_JUMP_3: 3,
  COMMODITY_JUMP_4: 4,
  COMMODITY_JUMP_5: 5,
  COMMODITY_JUMP_6: 6,

  createJumpPage(kind: number, shopId: number, amount = 0) {
    if (kind === this.COMMODITY_JUMP_0) registries.buy(amount, 0);
    else if (kind === this.COMMODITY_JUMP_1) {
      const offer = find('shop', shopId);
      if (offer) registries.buy(offer.num, 1, offer.id);
    } else if (OFFER_MODULES[kind]) registries.open(OFFER_MODULES[kind]);
  },
  getUrl: (kind: number): string | undefined => (kind >= 0 && kind <= 6 ? `giftbag/hot_events_${kind}.png` : undefined),
};

/** The uses of rewarded adverts, each a slot that the server entry opens. */
export const AdvertisementCollection = {
  COOPERATION_TIMES_ADD: 1,
  DAILY_SHOP_REFRESH: 2,
  ACTIVE_TIMES_ADD: 3,
  SIGN_TIMES_ADD: 4,
  FREE_CHEST_1: 5,
  FREE_CHEST_2: 6,
  FREE_CHEST_3: 7,
  SIGN_REPAIR: 8,
  BLOODY_COUNT_ADD: 9,
  SHOP_RESTRICT_REFRESH: 10,
  CHEST_COUNT: 11,
  WORLD_BOSS_COUNT_ADD: 12,
  HIGH_MALL_SHOP_ADD: 13,
  LUCK_SIGN_ADD: 14,
  LUCK_SHOP_ADD: 15,
  BLIND_BOX_ADD: 16,
  OUT_SIGN_REPAIR: 17,
  LUCKY_DISCOUNT: 18,
  FIGHT_RESULT_REWARD: 19,

  getAdOpen: (slot: number): boolean => AppConfig.advertiseState?.[slot] === 1,
  openAd(): boolean {
    return this.getAdOpen(1) && this.getAdOpen(2);
  },
  openFreeChest(): boolean {
    return [5, 6, 7].every(this.getAdOpen);
  },
};

export const UIStatisticsEnum = {
  UIType_Smelting: 1,
  addUIStatistics: (type: number) => registries.send(5038, { type }),
};
