/*
 * Rewards players for the dice they own, with one ladder over the number of legendary dice and
 * another over a fixed line-up of five. Neither keeps a counter: the collection is counted afresh
 * for each window, claim and red dot, and only the claimed steps are stored. Those claims are not
 * tied to a day or week, so a step pays once for good.
 */
import { crystal, diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { DieSource, lockedTier, Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { collectionOf } from '../dice/collection';
import type { Commands, Context, RedDots } from '../feature';
import type { Item } from '../player/items';
import { stateOf } from '../player/progress';
import { claim, claimRung, hasReadyRung, type Ladder } from '../rewards';
import { claimsOf, newcomer, spans, stepsOf } from './event';

// Rewards for owning legends, and a line-up that newcomers are told to collect.

const forLegends = [1, 3, 6, 10, 15];
/** One of the line-up below. */
const legendOfTheSummons = 1000404;
/**
 * Runs parallel to forLegends by position. The second step, at 3 legends, hands out the summon
 * item that the line-up's legendSummon entry describes, and the text there names that target, so
 * change them together.
 */
const legendRewards: Item[][] = [
  [{ id: gold, num: 2000 }],
  [
    { id: goldenChest, num: 1 },
    { id: legendOfTheSummons, num: 1 },
  ],
  [{ id: diamond, num: 150 }],
  [{ id: crystal, num: 2 }],
  [{ id: kingsChest, num: 1 }],
];
/**
 * A die without a row in the table has no quality and is not counted.
 */
const legendsOf = ({ player }: Context) =>
  collectionOf(player).dice.filter(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality === Quality.legendary).length;
/**
 * Returns the stored list itself, not a copy, created empty on first use.
 */
const legendClaims = ({ player }: Context) => player.part('legends', () => ({ done: [] as number[] })).done;

const lineup = [
  { diceid: 1107, getid: DieSource.shop, getname: '在商城中购买' },
  { diceid: 1320, getid: DieSource.growthPlan, getname: '领取七日成长计划的最终奖励' },
  { diceid: 1304, getid: DieSource.legendSummon, getname: '拥有3颗传说骰子后领取' },
  { diceid: 1311, getid: DieSource.firstRecharge, getname: '首次充值后领取' },
  { diceid: 1325, getid: DieSource.totalRecharge, getname: '累计充值达标后领取' },
];
/** The first combo that dice of the line-up make together. */
const comboOfLineup = () => {
  const isWithin = (id: number) => lineup.some(({ diceid }) => diceid === id);
  // A combo qualifies if all of its dice are in the line-up, whether or not the player owns them.
  // Without such a combo the reply is an empty list.
  const combo = DataBase.getTableByName('syncytiumdice').find(({ diceids }) => diceids.every(isWithin));
  return combo ? [{ syncytiumid: combo.id, sycytiumlevel: 1, type: combo.type }] : [];
};
/**
 * Returns the very objects of lineup, which lets the window test ownership with includes; copies
 * would never match.
 */
const ownedOfLineup = ({ player }: Context) =>
  lineup.filter((one) => collectionOf(player).dice.some(({ diceid }) => diceid === one.diceid));
/**
 * There is no step for four dice: whoever owns four stands at the step for 3 until the line-up is
 * complete.
 */
const forLineup: Ladder = [
  [1, gold, 500],
  [2, ironChest, 1],
  [3, diamond, 50],
  [5, goldenChest, 2],
];

export const legendCommands: Commands = {
  // A step is locked until the one below it is reached. With 2 legends, the step at 3 is open, as
  // 2 is not below 1, while the step at 6 is locked, as 2 is below 3. The first step has none
  // below and falls back to 0.
  LEGEND_DICE_INFO: (context) => ({
    chargemx: forLegends.map((target, id) => ({
      id,
      target,
      rewardstatus:
        legendsOf(context) < (forLegends[id - 1] ?? 0)
          ? lockedTier
          : stateOf(legendClaims(context), id, legendsOf(context) >= target),
      articlelist: legendRewards[id],
    })),
    rechargemoney: legendsOf(context),
  }),
  // An id outside the list compares with undefined, which is false, so the goal counts as not
  // reached.
  LEGEND_DICE_GET: (context, { id }) =>
    claim(context, legendClaims(context), id, legendsOf(context) >= forLegends[id], legendRewards[id]),

  NOVICE_COMBINATION_INFO(context) {
    const owned = ownedOfLineup(context);
    return {
      dice: lineup.map((one) => ({ ...one, type: owned.includes(one) ? 1 : 0 })),
      dicellist: stepsOf(forLineup, owned.length, claimsOf(context, 'lineup', spans.ever)).map(({ num, status, articlelist }) => {
        return { status, hasnum: num, rewards: articlelist };
      }),
      num: owned.length,
      enttime: newcomer(context).left,
      syncy: comboOfLineup(),
    };
  },
  NOVICE_COMBINATION_GET: (context, { id }) =>
    claimRung(context, forLineup, ownedOfLineup(context).length, claimsOf(context, 'lineup', spans.ever), id),
};

export const legendDots: RedDots = {
  // Claims are by position, so the dot compares the target but looks up the index.
  LEGEND_TIP(context) {
    const owned = legendsOf(context);
    return forLegends.some((target, id) => owned >= target && !legendClaims(context).includes(id));
  },
  NOVICE_COM_TIP: (context) => hasReadyRung(forLineup, ownedOfLineup(context).length, claimsOf(context, 'lineup', spans.ever)),
};
