import { ShopEnum } from '../../common';
import type { ModuleName } from '../../framework';
import { redDots } from '../../model';
import type { CommandName } from '../../protocol';
import type { RedDot } from '../../tables';

export interface Activity {
  /** Where its row in the list leads: a module, which may need the activity's id, or a section of the shop. */
  module?: ModuleName;
  needsId?: boolean;
  shop?: number;
  /** Told to the server when the player goes there. */
  tells?: CommandName;
  /** Any of these lights its red dot, in the order in which its window shows them. */
  tips?: (RedDot | number)[];
  /** Its dot lights its own row only, not the button of the list. */
  isQuiet?: boolean;
}

const leadsTo = (module: ModuleName, ...tips: (RedDot | number)[]): Activity => ({ module, tips });
/** Nothing to do there but to read about it. */
const banner: Activity = { module: 'ActivityBannerFactory', needsId: true };

/** Every activity that the client knows, by its id. */
export const activities: Record<number, Activity> = {
  1: banner,
  2: banner,
  3: leadsTo('LuckyCardFactoty', 'Lucky_Red_Tip', 'Lucky_Box_Tip', 'Lucky_Task_Tip'),
  7: leadsTo('VictoryFactory', 'Victory_Red'),
  8: leadsTo('CaristmasRoundTableFactory', 'Aintsty_Red', 'Christmas_Red_Tip', 'National_Draw_Tip'),
  9: leadsTo('CaristmasRechargeFactory', 'Christmas_Change_Tip'),
  10: leadsTo('CaristmasRewardFactory', 'Christmas_Boss_Tip'),
  11: banner,
  12: { shop: ShopEnum.RECHARGE_DIAMOND },
  13: { ...leadsTo('HalloweenMasonryFactory', 'Halloween_Days_Red', 'Halloween_Cumulative_Red'), isQuiet: true },
  14: { shop: ShopEnum.ACTIVE_GIFT_SHOP },
  15: leadsTo('LuckyCharmFactory'),
  16: { shop: ShopEnum.ROYAL_CHEST },
  17: leadsTo('WeekendSignFactory', 'WEEKEND_SIGN_Tip'),
  18: leadsTo('ActivityGrowUpFactory', 'ACTIVITY_GROW_Tip'),
  19: banner,
  20: leadsTo('GoodGiftFactory', 'To_Pupsend_Props_Tip'),
  21: leadsTo('WishFactory', 'Wish_Pool_Free_Tip', 'Wish_Pool_Tip'),
  22: leadsTo('RiChongFactory', 'ACTIVITY_RI_CHONG_TIP'),
  23: leadsTo('LeiChongFactory', 'ACTIVITY_LEI_CHONG_TIP'),
  24: leadsTo('RiXiaoFactory', 'ACTIVITY_RI_XIAO_TIP'),
  25: leadsTo('LeiXiaoFactory', 'ACTIVITY_LEI_XIAO_TIP'),
  26: leadsTo('UndergroundFactory', 'UNDERGROUND_TIP'),
  27: leadsTo('NewLuckyCharmFactory'),
  28: leadsTo('WishingTreeFactory', 'WISHING_TREE_TIP'),
  29: leadsTo('FortunecatFactory', 'FORTUNECAT_TIP_ID'),
  30: leadsTo('DuelFactory', 'DUEL_TIP'),
  31: leadsTo('MidSignFactory', 'NEW_YEAR_SIGN_TIP'),
  32: leadsTo('FestivalFactory', 'FESTIVAL_TIP'),
  33: leadsTo('JigsawPuzzleFactory', 'JIGSAW_TIP'),
  34: leadsTo('GoodLuckSignFactory', 'LUCKGIFT_TIP_ID', 'LUCKSHOP_TIP_ID'),
  35: leadsTo('LuckyDiceFactory', 'LUCKY_DICE_COUNT_TIP', 'LUCKY_DICE_TASK_TIP'),
  39: { shop: ShopEnum.FRAGMENT_GIFT_SHOP },
  40: leadsTo('CollectWordsFactory', 'COLLECTWORD_TIP_ID'),
  41: { ...leadsTo('letterFactory', 'NEW_LETTER_TIP'), needsId: true },
  42: { ...leadsTo('letterFactory', 'LETTER_TIP'), needsId: true },
  43: leadsTo('StayingUpFactory', 'STAYINGUP_TIP_ID'),
  44: leadsTo('TaskFactory'),
  45: leadsTo('BlindBoxFactory', 'BLIND_BOX_TASK_TIP'),
  46: leadsTo('ContinuousRechargeFactory', 'CONTINUOUS_RECHARGE_FIREST_TIP_ID', 'CONTINUOUS_RECHARGE_SECOND_TIP_ID'),
  47: leadsTo('LanternFactory', 'GUESSING_RIDDLE_ID'),
  48: leadsTo('OutingFactory', 'OUTING_TIP'),
  49: leadsTo('LuckyDiscountFactory', 'DISCOUNT_GIFT_TIP_ID'),
  50: leadsTo('NewFortuneCatFactory', 'NEW_FORTUNECAT_TIP_ID'),
  52: { shop: ShopEnum.RECHARGE_DIAMOND, tells: 'NEW_DISCOUNT_TIPS', tips: ['NEW_NOVICEZS_TIP'] },
  53: { shop: ShopEnum.ROYAL_CHEST, tells: 'NEW_BOX_TIPS', tips: ['NEW_NOVICECA_TIP'] },
  54: leadsTo('NewContinuousRechargeFactory', 'NEW_CONTINUOUS_TIP'),
  55: leadsTo('OpenChestFactory', 'OPENCHEST_TIP_ID'),
  56: leadsTo('ChestGiftFactory', 'CHEST_GIFT_TIP_ID'),
  57: { ...leadsTo('LegendSummonFactory', 'LEGEND_TIP'), tells: 'LEGEND_SUMMON_CLICK' },
  58: leadsTo('SeekingTreasuresFactory', 'SEEK_TREASURE_TIP_ID', 'TREASUR_REWARD_TIP_ID'),
  59: leadsTo('NoviceCombinationFactory', 'NOVICE_COM_TIP'),
  60: leadsTo('SignFactoty', 'NEW_SIGN_TIP'),
  61: { shop: ShopEnum.ROYAL_CHEST },
  62: leadsTo('AwakeningFactory', 'AWAKENING_TIP'),
  63: leadsTo('NewAwakeningFactory', 'NEW_AWAKENING_TIP'),
  64: leadsTo('YearTurntableFactory', 'YEALTURN_TASK_TIP_ID', 'YEALTURN_EXTRACT_TIP_ID'),
  66: leadsTo('AdmittanceFactory'),
  67: leadsTo('NoviceLoginFactory', 'NOVICELOGIN_TIP_ID'),
};

/** Whether something waits for the player in an activity. */
export const getTips = (id: number): boolean => redDots.has(...(activities[id]?.tips ?? []));

/** The dots of an activity that shows several, in their order. */
export const getActiveTips = (id: number): boolean[] => (activities[id]?.tips ?? []).map((tip) => redDots.has(tip));

/** Whether something waits in any activity: the dot of the list's button. */
export const getActiveTip = (): boolean =>
  Object.values(activities).some(({ tips = [], isQuiet }) => !isQuiet && redDots.has(...tips));
