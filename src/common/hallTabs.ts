import { redDots, userInfo } from '../model';
import { Destination } from '../protocol';
import { openRecharge } from './platform/recharge';

const {
  shop: Function_Hall_Shop,
  dice: Function_Hall_Dice,
  fight: Function_Hall_Fight,
  union: Function_Hall_Union,
  modes: Function_Hall_Active,
  friends: Function_Hall_Friend,
} = Destination;

const orderWithShop: number[] = [
  Function_Hall_Shop,
  Function_Hall_Dice,
  Function_Hall_Fight,
  Function_Hall_Active,
  Function_Hall_Union,
  Function_Hall_Friend,
];
const orderWithoutShop: number[] = [
  Function_Hall_Active,
  Function_Hall_Dice,
  Function_Hall_Fight,
  Function_Hall_Union,
  Function_Hall_Friend,
];

type RedDots = Parameters<typeof redDots.has>;

/** For each page, the red dots that also put one on its button. */
const pageRedDots: Record<number, RedDots> = {
  [Function_Hall_Shop]: [
    'Shop_Chest_Tip',
    'Any_Amount_Tip',
    'GIFT_Bag_Tip',
    'Rechange_Red_Tip',
    'Month_Card_Tip',
    'Advertisement_Tip',
    'Big_Month_Card_Tip',
    'Rank_Level_Reward_Tip',
    'PRIVILEGE_TIP',
    'CHEST_BOX_TIP',
    'EVERYDAY_SHOP_TIP_ID',
    'WEEK_TIP_ID',
  ],
  [Function_Hall_Dice]: ['Dice_Tip', 'DICE_GROUP_UNLOCK', 'NEW_SKIN_TIP', 'NEW_FACE_TIP', 'Exchange_Mall_Tip', 'COMBO_SKILL_TIP'],
  [Function_Hall_Active]: [
    'Loop_Tip',
    'World_Boss_Last_kill_Red',
    'World_Boss_Personal_Red',
    'World_Boss_All_Damage_Red',
    'FULLFIRE_TIP_ID',
  ],
  [Function_Hall_Friend]: ['FRIENDS_TIP', 'FRIENDS_APPLY_TIP', 'FRIENDS_LOVE_TIP'],
};

/** The pages of the hall: a page's type names it everywhere, its position is its place in the row of tabs. */
export const HallCollection = {
  Function_Hall_Shop,
  Function_Hall_Dice,
  Function_Hall_Fight,
  Function_Hall_Union,
  Function_Hall_Active,
  Function_Hall_Friend,

  /** The page that the player sees. */
  shownType: Function_Hall_Fight as number,
  /** The types from left to right. */
  Main_Fun_Arr: orderWithShop,
  /** The union's chat has an unread message, for which the server has no red dot. */
  UNION_CHAT_MESSAGE: false,

  /** Called when the hall is built, because the account is known by then. */
  init(): void {
    this.Main_Fun_Arr = openRecharge() ? orderWithShop : orderWithoutShop;
  },

  getOpenLv(type: number): number {
    if (type === Function_Hall_Union) return userInfo.unionlocklv;
    if (type === Function_Hall_Active) return userInfo.activitylocklv;
    return type === Function_Hall_Friend ? userInfo.friendunlocklv : 0;
  },

  isOpen: (type: number): boolean => userInfo.level >= HallCollection.getOpenLv(type),

  getTipByType(type: number): boolean {
    if (type !== Function_Hall_Union) return redDots.has(...(pageRedDots[type] ?? []));
    return this.UNION_CHAT_MESSAGE || redDots.has('Affairs_Tip', 'Union_Task_Tip', 'Union_Help_Tip');
  },

  /** The next page that is open to the left (0) or right (1) of a position; -1 where there is none. */
  getNextType(position: number, direction: number): number {
    const { Main_Fun_Arr: order } = this;
    const onWay = direction === 0 ? order.slice(0, position).reverse() : order.slice(position + 1);
    return onWay.find((type) => this.isOpen(type)) ?? -1;
  },
};
