/*
 * Maps the id of an activity to the place its row leads to and to the red dots it depends on, and
 * answers from that table whether something waits for the player. The table is fixed; what changes
 * is the shared `redDots` of the model, which the functions at the end ask again on each call, so
 * no answer is stored here. An id without an entry, or an entry without `tips`, is treated as
 * having an empty list of dots. One entry in `activities` is thus enough for all three functions
 * to take a new activity into account.
 */
import { ShopEnum } from '../../common';
import type { ModuleName } from '../../framework';
import { redDots } from '../../model';
import { ActivityEnum, type CommandName, type RedDot } from '../../protocol';

/**
 * All fields are optional, so the compiler would accept an entry that leads nowhere. The rule that
 * the table keeps is that an entry has either `module` or `shop`, not both. The functions below
 * read only `tips` and `isQuiet`. For example, `Activity_Halloween_Consume` has two tips and is
 * quiet: `getTips` asks for both dots, while `getActiveTip` passes over the entry before it looks
 * at them.
 */
export interface Activity {
  /** Where its row in the list leads: a module, which may need the activity's id, or a section of the shop. */
  module?: ModuleName;
  /**
   * Set where one module serves several activities, so that the module's name alone doesn't tell
   * which of them was opened: the banner entries share `ActivityBannerFactory`, and the two letter
   * activities share `letterFactory`. Set it as well when a module already in the table is given
   * to a second activity.
   */
  needsId?: boolean;
  /**
   * A section from `ShopEnum`, used in place of `module`. Activities may share one:
   * `Activity_Chest_Sales`, `Activity_Box_Discount` and `Activity_Box` all lead to `ROYAL_CHEST`,
   * and only the second of them has a command and a dot. A section therefore can't be turned back
   * into an activity. Compare this with undefined instead of testing its truth, because a numeric
   * enum may contain 0.
   */
  shop?: number;
  /** Sent to the server when the player opens the activity. */
  reportCommand?: CommandName;
  /** The red dots in its window, in their order there. Any of them also lights the dot of its row. */
  tips?: (RedDot | number)[];
  /** Its dot lights its own row only, not the button of the list. */
  isQuiet?: boolean;
}

/**
 * Collects the names after the module into `tips` and keeps their order, which is also the order
 * of the answers from `getActiveTips`: if only the task dot of `Activity_Lucky_Card` is lit, the
 * result is [false, false, true]. Swapping two names would move a dot to the wrong place in the
 * window. Without names, as for `Activity_Lucky_Player`, both lists are empty. Each call makes a
 * new object, so an entry can spread it and add `needsId`, `isQuiet` or `reportCommand` without
 * changing another one.
 */
const leadsTo = (module: ModuleName, ...tips: (RedDot | number)[]): Activity => ({ module, tips });
/** For activities without a screen: a banner explains them. */
const banner: Activity = { module: 'ActivityBannerFactory', needsId: true };

/** Every activity that the client knows, by its id. */
export const activities: Record<number, Activity> = {
  [ActivityEnum.Activity_Extra_Gold]: banner,
  [ActivityEnum.Activity_Newer_Cup]: banner,
  [ActivityEnum.Activity_Lucky_Card]: leadsTo('LuckyCardFactory', 'Lucky_Red_Tip', 'Lucky_Box_Tip', 'Lucky_Task_Tip'),
  [ActivityEnum.Activity_Win_Fight]: leadsTo('VictoryFactory', 'Victory_Red'),
  [ActivityEnum.Activity_ROUND_TABLE]: leadsTo(
    'CaristmasRoundTableFactory',
    'Aintsty_Red',
    'Christmas_Red_Tip',
    'National_Draw_Tip',
  ),
  [ActivityEnum.Activity_Consume]: leadsTo('CaristmasRechargeFactory', 'Christmas_Change_Tip'),
  [ActivityEnum.Activity_Christmas]: leadsTo('CaristmasRewardFactory', 'Christmas_Boss_Tip'),
  [ActivityEnum.Activity_Change]: banner,
  [ActivityEnum.Activity_Recharge_Double]: { shop: ShopEnum.RECHARGE_DIAMOND },
  [ActivityEnum.Activity_Halloween_Consume]: {
    ...leadsTo('HalloweenMasonryFactory', 'Halloween_Days_Red', 'Halloween_Cumulative_Red'),
    isQuiet: true,
  },
  [ActivityEnum.Activity_Gift]: { shop: ShopEnum.ACTIVE_GIFT_SHOP },
  [ActivityEnum.Activity_Lucky_Player]: leadsTo('LuckyCharmFactory'),
  [ActivityEnum.Activity_Chest_Sales]: { shop: ShopEnum.ROYAL_CHEST },
  [ActivityEnum.Activity_Weekend_Sign]: leadsTo('WeekendSignFactory', 'WEEKEND_SIGN_Tip'),
  [ActivityEnum.Activity_GrowUp]: leadsTo('ActivityGrowUpFactory', 'ACTIVITY_GROW_Tip'),
  [ActivityEnum.Activity_Recharge_Feedback]: banner,
  [ActivityEnum.Activity_Good]: leadsTo('GoodGiftFactory', 'To_Pupsend_Props_Tip'),
  [ActivityEnum.Activity_Wish]: leadsTo('WishFactory', 'Wish_Pool_Free_Tip', 'Wish_Pool_Tip'),
  [ActivityEnum.Activity_RiChong]: leadsTo('RiChongFactory', 'ACTIVITY_RI_CHONG_TIP'),
  [ActivityEnum.Activity_LeiChong]: leadsTo('LeiChongFactory', 'ACTIVITY_LEI_CHONG_TIP'),
  [ActivityEnum.Activity_RiXiao]: leadsTo('RiXiaoFactory', 'ACTIVITY_RI_XIAO_TIP'),
  [ActivityEnum.Activity_LeiXiao]: leadsTo('LeiXiaoFactory', 'ACTIVITY_LEI_XIAO_TIP'),
  [ActivityEnum.Activity_UNDERGROUND]: leadsTo('UndergroundFactory', 'UNDERGROUND_TIP'),
  [ActivityEnum.Activity_New_Lucky_Charm]: leadsTo('NewLuckyCharmFactory'),
  [ActivityEnum.Activity_WISHING_TREE]: leadsTo('WishingTreeFactory', 'WISHING_TREE_TIP'),
  [ActivityEnum.Activity_FORTUNECAT]: leadsTo('FortunecatFactory', 'FORTUNECAT_TIP_ID'),
  [ActivityEnum.Activity_DUEL]: leadsTo('DuelFactory', 'DUEL_TIP'),
  [ActivityEnum.Activity_MIDSIGN]: leadsTo('MidSignFactory', 'NEW_YEAR_SIGN_TIP'),
  [ActivityEnum.Activity_FESTIVAL]: leadsTo('FestivalFactory', 'FESTIVAL_TIP'),
  [ActivityEnum.Activity_JIG]: leadsTo('JigsawPuzzleFactory', 'JIGSAW_TIP'),
  [ActivityEnum.Activity_LUCKSIGN]: leadsTo('GoodLuckSignFactory', 'LUCKGIFT_TIP_ID', 'LUCKSHOP_TIP_ID'),
  [ActivityEnum.Activity_LUCKY_DICE]: leadsTo('LuckyDiceFactory', 'LUCKY_DICE_COUNT_TIP', 'LUCKY_DICE_TASK_TIP'),
  [ActivityEnum.Activity_Fragment]: { shop: ShopEnum.FRAGMENT_GIFT_SHOP },
  [ActivityEnum.Activity_CollectWord]: leadsTo('CollectWordsFactory', 'COLLECTWORD_TIP_ID'),
  [ActivityEnum.Activity_NEW_LETTER]: { ...leadsTo('letterFactory', 'NEW_LETTER_TIP'), needsId: true },
  [ActivityEnum.Activity_LAST_LETTER]: { ...leadsTo('letterFactory', 'LETTER_TIP'), needsId: true },
  [ActivityEnum.Activity_StayingUp]: leadsTo('StayingUpFactory', 'STAYINGUP_TIP_ID'),
  [ActivityEnum.Activity_TASK_DOUBLE]: leadsTo('TaskFactory'),
  [ActivityEnum.Activity_BLIND_BOX]: leadsTo('BlindBoxFactory', 'BLIND_BOX_TASK_TIP'),
  [ActivityEnum.Activity_ContinuousRecharge]: leadsTo(
    'ContinuousRechargeFactory',
    'CONTINUOUS_RECHARGE_FIREST_TIP_ID',
    'CONTINUOUS_RECHARGE_SECOND_TIP_ID',
  ),
  [ActivityEnum.Activity_Lantern]: leadsTo('LanternFactory', 'GUESSING_RIDDLE_ID'),
  [ActivityEnum.Activity_OUTING]: leadsTo('OutingFactory', 'OUTING_TIP'),
  [ActivityEnum.Activity_LuckyDiscount]: leadsTo('LuckyDiscountFactory', 'DISCOUNT_GIFT_TIP_ID'),
  [ActivityEnum.Activity_New_FORTUNECAT]: leadsTo('NewFortuneCatFactory', 'NEW_FORTUNECAT_TIP_ID'),
  [ActivityEnum.Activity_Double_Diamonds]: {
    shop: ShopEnum.RECHARGE_DIAMOND,
    reportCommand: 'NEW_DISCOUNT_TIPS',
    tips: ['NEW_NOVICEZS_TIP'],
  },
  [ActivityEnum.Activity_Box_Discount]: { shop: ShopEnum.ROYAL_CHEST, reportCommand: 'NEW_BOX_TIPS', tips: ['NEW_NOVICECA_TIP'] },
  [ActivityEnum.Activity_New_ContinuousRecharge]: leadsTo('NewContinuousRechargeFactory', 'NEW_CONTINUOUS_TIP'),
  [ActivityEnum.Activity_New_OpenChest]: leadsTo('OpenChestFactory', 'OPENCHEST_TIP_ID'),
  [ActivityEnum.Activity_ChestGift]: leadsTo('ChestGiftFactory', 'CHEST_GIFT_TIP_ID'),
  [ActivityEnum.Activity_Legend]: { ...leadsTo('LegendSummonFactory', 'LEGEND_TIP'), reportCommand: 'LEGEND_SUMMON_CLICK' },
  [ActivityEnum.Activity_SeekingTreasures]: leadsTo('SeekingTreasuresFactory', 'SEEK_TREASURE_TIP_ID', 'TREASUR_REWARD_TIP_ID'),
  [ActivityEnum.Activity_Novice]: leadsTo('NoviceCombinationFactory', 'NOVICE_COM_TIP'),
  [ActivityEnum.Activity_New_Sign]: leadsTo('SignFactory', 'NEW_SIGN_TIP'),
  [ActivityEnum.Activity_Box]: { shop: ShopEnum.ROYAL_CHEST },
  [ActivityEnum.Activity_Awakening]: leadsTo('AwakeningFactory', 'AWAKENING_TIP'),
  [ActivityEnum.NEW_Activity_Awakening]: leadsTo('NewAwakeningFactory', 'NEW_AWAKENING_TIP'),
  [ActivityEnum.NEW_Activity_YearTurn]: leadsTo('YearTurntableFactory', 'YEALTURN_TASK_TIP_ID', 'YEALTURN_EXTRACT_TIP_ID'),
  [ActivityEnum.NEW_Activity_Admittance]: leadsTo('AdmittanceFactory'),
  [ActivityEnum.NEW_Activity_NoviceLogin]: leadsTo('NoviceLoginFactory', 'NOVICELOGIN_TIP_ID'),
};

/** Whether something waits for the player in an activity. */
export const getTips = (id: number): boolean => redDots.has(...(activities[id]?.tips ?? []));

/** The dots of an activity that shows several, in their order. */
export const getActiveTips = (id: number): boolean[] => (activities[id]?.tips ?? []).map((tip) => redDots.has(tip));

/** Whether something waits in any activity: the dot of the list's button. */
export const getActiveTip = (): boolean =>
  Object.values(activities).some(({ tips = [], isQuiet }) => !isQuiet && redDots.has(...tips));
