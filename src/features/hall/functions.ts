/*
 * Describes the hall's functions in one table keyed by number: what module they start, from which
 * level, when they are listed and when they carry a red dot. The exported collection answers
 * questions about an id by looking it up there, with defaults for entries that leave a field out.
 * Two ordered lists feed the menu window and the side buttons, filtered anew on each request.
 * Conditions are stored as functions, so they follow the current account and configuration. Being
 * listed and being open are separate: a listed entry may still be locked by level.
 */
import { openRecharge } from '../../common';
import type { ModuleName } from '../../framework';
import { AdvertisementCollection, activityList, MenuFunction, redDots, SideFunction, userInfo } from '../../model';
import { ActivityEnum, Identity } from '../../protocol';
import { AppConfig, isInTutorial, TutorBranch } from '../../tables';
import { oneGift, specialGift } from '../events/promotions/models';
import { getActiveTip } from '../events/registry';
import { moreLogin } from '../events/signin/loginGifts';

interface HallFunction {
  /**
   * Left out for functions that openFunction handles itself, such as the surveys.
   */
  module?: ModuleName;
  /** The account's field that says at which level it opens. */
  levelField?: 'rankingunlocklv' | 'halloffameunlocklv' | 'friendinvitationlv' | 'questionnairelv';
  /** The condition for listing it; without one it is always listed. */
  isListed?: () => boolean;
  /**
   * Without it the function never carries a red dot.
   */
  hasTip?: () => boolean;
  /** The next gift behind a side button, which shows it in place of its own picture and name. */
  nextGift?: () => { id: number; hint: string } | undefined;
}

/**
 * Returns a function so that the activity is looked up at every check. The table is built once,
 * and a plain boolean would freeze the state of that moment.
 */
const isRunning = (activity: number) => () => !!activityList.getActiveById(activity)?.isOpen;
/**
 * Refers to FCollection, which is defined further down. That works because the body runs only when
 * a tip is asked for, after the module has loaded.
 */
const isSurveyOpen = () => AppConfig.OpenPaper && FCollection.isFunOpen(MenuFunction.questionnaire);

/**
 * Ids from the menu and from the side buttons share this table, so their numbers must not overlap.
 * A new function also needs a place in one of the two ordered lists to be shown.
 */
const functions: Record<number, HallFunction> = {
  [MenuFunction.updateNotes]: { module: 'UpdateDescriptionFactory' },
  [MenuFunction.ranking]: { module: 'BattleRankFactory', levelField: 'rankingunlocklv' },
  [MenuFunction.records]: { module: 'CombatRecordFactory' },
  [MenuFunction.mail]: { module: 'MailboxFactory', hasTip: () => redDots.has('Mail_Tip') },
  [MenuFunction.settings]: { module: 'InstallFactory', hasTip: () => redDots.has('Change_Name_Tip') },
  [MenuFunction.gazette]: {
    module: 'ReportNewsFactory',
    isListed: () => AppConfig.OpenReport,
    hasTip: () => redDots.has('Report_News_Tip'),
  },
  [MenuFunction.signIn]: { module: 'SignFactory', hasTip: () => redDots.has('Sign_Tip') },
  [MenuFunction.questionnaire]: { levelField: 'questionnairelv', isListed: () => AppConfig.OpenPaper, hasTip: isSurveyOpen },
  [MenuFunction.realName]: {
    module: 'AuthenticationFactory',
    // Listed only while Auth_state is 0 and the type is neither none nor byPhone. The entry is
    // also removed from the menu array once verification succeeds.
    isListed: () => ![Identity.none, Identity.byPhone].includes(AppConfig.Auth_type) && AppConfig.Auth_state === 0,
  },
  [MenuFunction.activities]: { module: 'AllActivityFactory', hasTip: getActiveTip },
  [MenuFunction.tasks]: { module: 'TaskFactory' },
  [MenuFunction.downloadGuide]: {
    module: 'DownLoadFactory',
    isListed: () => AppConfig.weixin_down,
    hasTip: () => redDots.has('DOWNLOAD_TIP'),
  },
  [MenuFunction.phoneBinding]: { module: 'BinDingFactory', isListed: () => AppConfig.Mobile_Bind && userInfo.phonenum <= 0 },
  [MenuFunction.feedback]: { module: 'SuggestFactory', isListed: () => userInfo.level >= userInfo.feedbacklv },
  [MenuFunction.hallOfFame]: { module: 'HallFameFactory', levelField: 'halloffameunlocklv' },
  [MenuFunction.desktopGuide]: {
    module: 'WeChatFactory',
    isListed: () => AppConfig.DeskTop,
    hasTip: () => redDots.has('Desk_Top_TIP'),
  },
  [MenuFunction.inviteFriends]: { module: 'InviteFriendFactory', levelField: 'friendinvitationlv' },
  [MenuFunction.codex]: { module: 'TreasureBookFactory' },
  [MenuFunction.giftCode]: { module: 'GiftBagCodeFactory', isListed: () => AppConfig.APP_SHEN_HE !== 1 },

  [SideFunction.activities]: {
    module: 'AllActivityFactory',
    // Needs at least one open activity as well as openRecharge; an empty list hides the button.
    isListed: () => activityList.openList.length > 0 && openRecharge(),
    hasTip: getActiveTip,
  },
  [SideFunction.rechargeGifts]: {
    module: 'GiftBagFactory',
    isListed: () => openRecharge() && userInfo.ischarge === 1,
    hasTip: () => redDots.has('Any_Amount_Tip', 'GIFT_Bag_Tip'),
  },
  [SideFunction.rechargeLadder]: {
    module: 'RecharGecourtestGraphFactory',
    // Hidden for game types 3 and 4 even when recharging is open.
    isListed: () => openRecharge() && ![3, 4].includes(AppConfig.LANG_GAME_TYPE),
    hasTip: () => redDots.has('RECHARGE_COURTESY_TIP'),
  },
  [SideFunction.growthPlan]: {
    module: 'ActivityGrowUpFactory',
    // Looks for the activity's id in the list and does not check whether it is marked as open.
    isListed: () => openRecharge() && activityList.huodonglist.some(({ id }) => id === ActivityEnum.Activity_GrowUp),
    hasTip: () => redDots.has('ACTIVITY_GROW_Tip'),
  },
  [SideFunction.tasks]: {
    module: 'TaskFactory',
    hasTip: () => redDots.has('Daily_Task_Tip', 'Achieve_Task_Tip', 'TAKE_WEEK_TIP'),
  },
  [SideFunction.desktopClient]: {
    // Offered on one channel and only when the device is neither iOS nor Android. It has no
    // module, because its handler calls the host page's download.
    isListed: () => AppConfig.CHANNEL === 'qorgame51' && !AppConfig.device.ios && !AppConfig.device.android,
  },
  [SideFunction.questionnaire]: { isListed: () => AppConfig.OpenNewPaper && userInfo.loginstatus === 1, hasTip: () => true },
  [SideFunction.advertChest]: {
    module: 'AdvertiseChestFactory',
    isListed: () => AdvertisementCollection.getAdOpen(AdvertisementCollection.FREE_CHEST_1) && openRecharge(),
    hasTip: () => redDots.has('ADVERTISE_CHEST_TIP'),
  },
  [SideFunction.comeback]: {
    module: 'RegressFactory',
    isListed: () => userInfo.segressionSign === 1,
    hasTip: () => redDots.has('NEW_REGRESS'),
  },
  [SideFunction.criticalRank]: {
    module: 'CriticalstrikeRankFactory',
    isListed: isRunning(ActivityEnum.NEW_Activity_CriticalRank),
  },
  [SideFunction.admittance]: {
    module: 'AdmittanceFactory',
    isListed: isRunning(ActivityEnum.NEW_Activity_Admittance),
    hasTip: () => redDots.has('ADMITTANCE_TIP_ID'),
  },
  [SideFunction.oneGift]: { module: 'OneGiftFactory', isListed: () => oneGift.canShowMenu() && openRecharge() },
  [SideFunction.loginGift]: {
    module: 'MoreLoginFactory',
    // Hidden during the first-play tutorial branch, whatever the gift itself says. The worker
    // rebuilds the buttons when the tutorial ends, so it can appear then.
    isListed: () => !isInTutorial(TutorBranch.firstPlay) && moreLogin.canShowMenu(),
    nextGift: moreLogin.nextGift,
    hasTip: () => redDots.has('LOGINGIFT_TIP_ID'),
  },
  [SideFunction.specialGift]: {
    module: 'SpecialGiftFactory',
    // Three conditions checked from left to right, so openRecharge is asked only after the
    // tutorial and the gift allow the button.
    isListed: () => !isInTutorial(TutorBranch.firstPlay) && specialGift.canShowMenu() && openRecharge(),
    hasTip: specialGift.canClaim,
    nextGift: specialGift.nextGift,
  },
};

/** In the order of display. */
const sideButtons = [
  SideFunction.activities,
  SideFunction.rechargeGifts,
  SideFunction.rechargeLadder,
  SideFunction.growthPlan,
  SideFunction.tasks,
  SideFunction.desktopClient,
  SideFunction.questionnaire,
  SideFunction.advertChest,
  SideFunction.comeback,
  SideFunction.criticalRank,
  SideFunction.admittance,
  SideFunction.oneGift,
  SideFunction.loginGift,
  SideFunction.specialGift,
];
/**
 * An id without a table entry or without a condition counts as listed, so only entries that may be
 * hidden need one.
 */
const isListed = (id: number) => functions[id]?.isListed?.() ?? true;

/** Everything that the hall opens by a number. */
export const FCollection = {
  /** The menu window's entries; those that are done for good are removed. */
  MENU_FUNCTION_ARRAY: [
    MenuFunction.questionnaire,
    MenuFunction.gazette,
    MenuFunction.downloadGuide,
    MenuFunction.signIn,
    MenuFunction.phoneBinding,
    MenuFunction.updateNotes,
    MenuFunction.ranking,
    MenuFunction.records,
    MenuFunction.realName,
    MenuFunction.desktopGuide,
    MenuFunction.settings,
    MenuFunction.feedback,
    MenuFunction.codex,
    MenuFunction.mail,
    MenuFunction.giftCode,
  ],

  getOpenlv(id: number): number {
    // Entries without a level field return 0 and are thus open from the start. With
    // rankingunlocklv at 8, the ranking gives 8: level 7 is refused and level 8 is accepted.
    const field = functions[id]?.levelField;
    return field ? userInfo[field] : 0;
  },
  // Goes through FCollection and not "this", so it also works when passed on as a bare function.
  isFunOpen: (id: number): boolean => userInfo.level >= FCollection.getOpenlv(id),
  moduleOf: (id: number): ModuleName | undefined => functions[id]?.module,
  // Gives false for an unknown id or an entry without a tip, so callers can pass the result
  // straight on to a red dot.
  hasTip: (id: number): boolean => functions[id]?.hasTip?.() ?? false,
  nextGift: (id: number) => functions[id]?.nextGift?.(),

  // Filters the current array on each call. Removed entries stay out because removeFun replaces
  // the array itself, while unlisted ones can come back when their condition changes.
  getMenuList: (): number[] => FCollection.MENU_FUNCTION_ARRAY.filter(isListed),
  /** Whether the menu button has a red dot. It stands for all entries. */
  getMenuTip: (): boolean => FCollection.MENU_FUNCTION_ARRAY.some(FCollection.hasTip),
  // Keeps the display order, which also decides the side: the panel puts even positions on the
  // left and odd ones on the right. If the first of three buttons drops out, the other two change
  // sides.
  getOpenList: (): number[] => sideButtons.filter(isListed),
};
