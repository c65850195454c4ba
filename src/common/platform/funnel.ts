/*
 * Sends the server two kinds of counts: steps that new players take, and openings of a window.
 * Menu taps go through clickMenu, which looks up the step for the menu and hands it to addDot, so
 * both ways of reporting obey the same two conditions. The count of window openings is sent
 * without any condition.
 */
import { MenuFunction, send, userInfo } from '../../model';
import { isInTutorial } from '../../tables';

/** From this level on a player no longer counts as new. */
const settledLevel = 3;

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

  /** Reports a step once the tutorial is over, and only while the player is new. */
  addDot(point: number) {
    // With the limit at 3, a player of level 2 is still reported and one of level 3 is not.
    if (!isInTutorial() && userInfo.level < settledLevel) send('USER_DOT', { id: point });
  },
  clickMenu(menu: number): void {
    // A menu without an entry in the table yields undefined and reports nothing.
    if (POINT_OF_MENU[menu]) this.addDot(POINT_OF_MENU[menu]);
  },
};

/**
 * Stands below DotEnum because it reads the steps while the module loads; clickMenu reads this
 * table only when called.
 */
const POINT_OF_MENU: Record<number, number> = {
  [MenuFunction.updateNotes]: DotEnum.ANNOUNCE_OPEN,
  [MenuFunction.records]: DotEnum.RECORD_OPEN,
  [MenuFunction.mail]: DotEnum.MAIL_OPEN,
  [MenuFunction.settings]: DotEnum.SETTING_OPEN,
  [MenuFunction.gazette]: DotEnum.DICE_PAPER,
  [MenuFunction.signIn]: DotEnum.SIGN_OPEN,
  [MenuFunction.realName]: DotEnum.AUTH_OPEN,
  [MenuFunction.activities]: DotEnum.ACTIVITY_OPEN,
  [MenuFunction.recommendation]: DotEnum.FORMAT_OPEN,
  [MenuFunction.tasks]: DotEnum.TASK_OPEN,
  [MenuFunction.phoneBinding]: DotEnum.BIND_OPEN,
};

export const UIStatisticsEnum = {
  UIType_Smelting: 1,
  addUIStatistics: (type: number) => send('OPEN_UI_STATISTICS', { type }),
};
