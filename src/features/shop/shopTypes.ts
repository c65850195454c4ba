/*
 * Gives the shop's sections their displayed titles. `shopName` looks up the text for a type,
 * passes it through `t`, and capitalises the first letter of the result, so "gold" would become
 * "Gold".
 */
import { ShopEnum } from '../../common';
import { t } from '../../tables';

export { ShopEnum };

/**
 * As a Record over ShopEnum this has to be complete: a new member without a title here does not
 * compile.
 */
const titles: Record<ShopEnum, string> = {
  [ShopEnum.CROWN_GIFT]: '皇家通行证',
  [ShopEnum.FIRST_RECHARGE]: '超值首充',
  [ShopEnum.SALES_GIFT]: '限定特价',
  [ShopEnum.DAILY_SHOP]: '每日特价',
  [ShopEnum.ROYAL_CHEST]: '皇家宝箱',
  [ShopEnum.RECHARGE_DIAMOND]: '钻石',
  [ShopEnum.GOLD_SHOP]: '金币',
  [ShopEnum.MONTH_CARD]: '特权',
  [ShopEnum.FREE_CHEST]: '免费宝箱',
  [ShopEnum.HOT_BUY]: '限时热卖',
  [ShopEnum.LUCKY_BRAND]: '幸运卡牌',
  [ShopEnum.GROW_SHOP]: '限时成长礼包',
  [ShopEnum.CARNIVAL_SHOP]: '狂欢八天乐',
  [ShopEnum.CHRISTMAS_SHOP]: '万圣狂欢夜',
  [ShopEnum.DOUBLE_ELEVEN_SHOP]: '双十一活动',
  [ShopEnum.ACTIVE_GIFT_SHOP]: '活动礼包',
  [ShopEnum.HIGH_MALL_SHOP]: '高级商城',
  [ShopEnum.EXCHANGE_MALL_SHOP]: '兑换商城',
  [ShopEnum.FRAGMENT_GIFT_SHOP]: '限时礼包',
  [ShopEnum.LINEUP_GIFT_SHOP]: '限时阵容礼包',
  [ShopEnum.PRIVILEGE_GIFT_SHOP]: '特权礼包',
  [ShopEnum.DICE_HELP_GIFT_SHOP]: '助力礼包',
  [ShopEnum.AWAKE_SMELTING]: '觉醒熔炼',
};

/** Capitalised, since some titles are words that are used within sentences elsewhere. */
export const shopName = (type: ShopEnum): string => t(titles[type]).replace(/^./, (letter) => letter.toUpperCase());
