import { AppConfig } from '../tables/appConfig';

/** What rewarded adverts are used for. The server entry says which of these slots are open. */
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
    return [this.COOPERATION_TIMES_ADD, this.DAILY_SHOP_REFRESH].every(this.getAdOpen);
  },
  openFreeChest(): boolean {
    return [this.FREE_CHEST_1, this.FREE_CHEST_2, this.FREE_CHEST_3].every(this.getAdOpen);
  },
};

/** The functions of the hall's menu. Their icons and names are found by these numbers. */
export enum MenuFunction {
  updateNotes = 101,
  ranking = 102,
  records = 104,
  mail = 105,
  settings = 106,
  gazette = 107,
  signIn = 108,
  questionnaire = 109,
  realName = 110,
  activities = 111,
  recommendation = 112,
  tasks = 113,
  downloadGuide = 114,
  phoneBinding = 115,
  feedback = 117,
  hallOfFame = 118,
  desktopGuide = 119,
  inviteFriends = 120,
  codex = 121,
  giftCode = 122,
}

/** The side buttons of the fight page. */
export enum SideFunction {
  activities = 300,
  rechargeGifts = 301,
  growthPlan = 302,
  tasks = 303,
  desktopClient = 305,
  rechargeLadder = 306,
  questionnaire = 307,
  advertChest = 309,
  comeback = 310,
  criticalRank = 311,
  admittance = 312,
  oneGift = 313,
  loginGift = 315,
  specialGift = 316,
}
