import { openRecharge } from '../../common';
import type { ModuleName } from '../../framework';
import { activityList, redDots, userInfo } from '../../model';
import { AdvertisementCollection, AppConfig, GuideBranch, isGuided } from '../../tables';
import { getActiveTip } from '../activities/registry';
import { oneGift, specialGift } from '../promotions/models';
import { moreLogin } from '../signin/loginGifts';

interface HallFunction {
  module?: ModuleName;
  /** The account's field that says at which level it opens. */
  level?: 'rankingunlocklv' | 'halloffameunlocklv' | 'friendinvitationlv' | 'questionnairelv';
  /** Only then it is listed. */
  isListed?: () => boolean;
  tip?: () => boolean;
  /** The next gift behind a side button, which shows it in place of its own picture and name. */
  nextGift?: () => { id: number; hint: string } | undefined;
}

const isRunning = (activity: number) => () => activityList.getActiveById(activity)?.isopen === 1;
const isPaper = () => AppConfig.OpenPaper && FCollection.isFunOpen(109);

/** Entries of the menu window (from 100) and side buttons of the fight page (from 300). */
const functions: Record<number, HallFunction> = {
  101: { module: 'UpdateDescriptionFactory' },
  102: { module: 'BattleRankFactory', level: 'rankingunlocklv' },
  104: { module: 'CombatRecordFactory' },
  105: { module: 'MailboxFactory', tip: () => redDots.has('Mail_Tip') },
  106: { module: 'InstallFactory', tip: () => redDots.has('Change_Name_Tip') },
  107: { module: 'ReportNewsFactory', isListed: () => AppConfig.OpenReport, tip: () => redDots.has('Report_News_Tip') },
  108: { module: 'SignFactoty', tip: () => redDots.has('Sign_Tip') },
  109: { level: 'questionnairelv', isListed: () => AppConfig.OpenPaper, tip: isPaper },
  110: { module: 'AuthenticationFactory', isListed: () => ![0, 4].includes(AppConfig.Auth_type) && AppConfig.Auth_state === 0 },
  111: { module: 'AllActivityFactory' },
  113: { module: 'TaskFactory' },
  114: { module: 'DownLoadFactory', isListed: () => AppConfig.weixin_down, tip: () => redDots.has('DOWNLOAD_TIP') },
  115: { module: 'BinDingFactory', isListed: () => AppConfig.Mobile_Bind && userInfo.phonenum <= 0 },
  117: { module: 'SuggestFactory', isListed: () => userInfo.level >= userInfo.feedbacklv },
  118: { module: 'HallFameFactory', level: 'halloffameunlocklv' },
  119: { module: 'WeChatFactory', isListed: () => AppConfig.DeskTop, tip: () => redDots.has('Desk_Top_TIP') },
  120: { module: 'InviteFriendFactory', level: 'friendinvitationlv' },
  121: { module: 'TreasureBookFactory' },
  122: { module: 'GiftBagCodeFactory', isListed: () => AppConfig.APP_SHEN_HE !== 1 },

  300: {
    module: 'AllActivityFactory',
    isListed: () => activityList.openList.length > 0 && openRecharge(),
    tip: getActiveTip,
  },
  301: {
    module: 'GiftBagFactory',
    isListed: () => openRecharge() && userInfo.ischarge === 1,
    tip: () => redDots.has('Any_Amount_Tip', 'GIFT_Bag_Tip'),
  },
  306: {
    module: 'RecharGecourtestGraphFactory',
    isListed: () => openRecharge() && ![3, 4].includes(AppConfig.LANG_GAME_TYPE),
    tip: () => redDots.has('RECHARGE_COURTESY_TIP'),
  },
  302: {
    module: 'ActivityGrowUpFactory',
    isListed: () => openRecharge() && activityList.huodonglist.some(({ id }) => id === 18),
    tip: () => redDots.has('ACTIVITY_GROW_Tip'),
  },
  303: { module: 'TaskFactory', tip: () => redDots.has('Daily_Task_Tip', 'Achieve_Task_Tip', 'TAKE_WEEK_TIP') },
  305: { isListed: () => AppConfig.CHANNEL === 'qorgame51' && !AppConfig.device.ios && !AppConfig.device.android },
  307: { isListed: () => AppConfig.OpenNewPaper && userInfo.loginstatus === 1, tip: () => true },
  309: {
    module: 'AdvertiseChestFactory',
    isListed: () => AdvertisementCollection.getAdOpen(5) && openRecharge(),
    tip: () => redDots.has('ADVERTISE_CHEST_TIP'),
  },
  310: { module: 'RegressFactory', isListed: () => userInfo.segressionSign === 1, tip: () => redDots.has('NEW_REGRESS') },
  311: { module: 'CriticalstrikeRankFactory', isListed: isRunning(65) },
  312: { module: 'AdmittanceFactory', isListed: isRunning(66), tip: () => redDots.has('ADMITTANCE_TIP_ID') },
  313: { module: 'OneGiftFactory', isListed: () => oneGift.canShowMenu() && openRecharge() },
  315: {
    module: 'MoreLoginFactory',
    isListed: () => !isGuided(GuideBranch.firstPlay) && moreLogin.canShowMenu(),
    nextGift: moreLogin.nextGift,
    tip: () => redDots.has('LOGINGIFT_TIP_ID'),
  },
  316: {
    module: 'SpecialGiftFactory',
    isListed: () => !isGuided(GuideBranch.firstPlay) && specialGift.canShowMenu() && openRecharge(),
    tip: () => redDots.has('SPECIALGIFT_TIP_ID') || specialGift.isWaiting(),
    nextGift: specialGift.nextGift,
  },
};

/** In the order of display. */
const sideButtons = [300, 301, 306, 302, 303, 305, 307, 309, 310, 311, 312, 313, 315, 316];
const isListed = (id: number) => functions[id]?.isListed?.() ?? true;

/** Everything that the hall opens by a number. */
export const FCollection = {
  /** The menu window's entries; what is done for good is taken out. */
  MENU_FUNCTION_ARRAY: [109, 107, 114, 108, 115, 101, 102, 104, 110, 119, 106, 117, 121, 105, 122],

  getOpenlv(id: number): number {
    const level = functions[id]?.level;
    return level ? userInfo[level] : 0;
  },
  isFunOpen: (id: number): boolean => userInfo.level >= FCollection.getOpenlv(id),
  moduleOf: (id: number): ModuleName | undefined => functions[id]?.module,
  hasTip: (id: number): boolean => functions[id]?.tip?.() ?? false,
  nextGift: (id: number) => functions[id]?.nextGift?.(),

  getMenuList: (): number[] => FCollection.MENU_FUNCTION_ARRAY.filter(isListed),
  /** Of the menu button, which stands for all of its entries. */
  getMenuTip: (): boolean => [105, 106, 107, 108, 109, 119, 114].some(FCollection.hasTip),
  getOpenList: (): number[] => sideButtons.filter(isListed),
};
