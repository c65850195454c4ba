import { DataBase } from '../../../src/tables';
import { collectionOf } from '../dice/collection';
import type { Commands, Context, RedDots } from '../feature';
import type { Item } from '../items';
import { claim, climb, hasReadyRung, type Ladder } from '../ladder';
import { stateOf } from '../progress';
import { claimsOf, crystal, diamond, gold, goldenChest, ironChest, kingsChest, newcomer, spans, stepsOf } from './event';

// Legends: steps for owning them. And a line-up that newcomers are told to collect.

const forLegends = [1, 3, 6, 10, 15];
const legendRewards: Item[][] = [
  [{ id: gold, num: 2000 }],
  [{ id: goldenChest, num: 1 }],
  [{ id: diamond, num: 150 }],
  [{ id: crystal, num: 2 }],
  [{ id: kingsChest, num: 1 }],
];
/** Not before the step below has been reached. */
const behindLock = 3;
const legendsOf = ({ player }: Context) =>
  collectionOf(player).dice.filter(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality === 4).length;
const legendClaims = ({ player }: Context) => player.part('legends', () => ({ done: [] as number[] })).done;

const combos = () => DataBase.getTableByName('syncytiumdice');
/** The first line-up of the guide that holds a whole combo. */
function lineup(): number[] {
  const lineups = DataBase.getTableByName('recommenddice').map(({ dice }) => dice.split(',').map(Number));
  return lineups.find((dice) => combos().some(({ diceids }) => diceids.every((id) => dice.includes(id)))) ?? lineups[0];
}
/** The combo that all dice of the line-up make together. */
const comboOfLineup = () => {
  const dice = lineup();
  const combo = combos().find(({ diceids }) => diceids.every((id) => dice.includes(id)));
  return combo ? [{ syncytiumid: combo.id, sycytiumlevel: 1, type: combo.type }] : [];
};
const ownedOfLineup = ({ player }: Context) => {
  return lineup().filter((id) => collectionOf(player).dice.some(({ diceid }) => diceid === id));
};
const forLineup: Ladder = [
  [2, gold, 500],
  [3, ironChest, 1],
  [4, diamond, 50],
  [5, goldenChest, 2],
];

export const legendCommands: Commands = {
  LEGEND_DICE_INFO: (context) => ({
    chargemx: forLegends.map((target, id) => ({
      id,
      target,
      rewardstatus:
        legendsOf(context) < (forLegends[id - 1] ?? 0)
          ? behindLock
          : stateOf(legendClaims(context), id, legendsOf(context) >= target),
      articlelist: legendRewards[id],
    })),
    rechargemoney: legendsOf(context),
  }),
  LEGEND_DICE_GET: (context, { id }) =>
    claim(context, legendClaims(context), id, legendsOf(context) >= forLegends[id], legendRewards[id]),

  NOVICE_COMBINATION_INFO(context) {
    const owned = ownedOfLineup(context);
    return {
      dice: lineup().map((diceid) => ({ diceid, type: owned.includes(diceid) ? 1 : 0, getid: 1, getname: '商城' })),
      dicellist: stepsOf(forLineup, owned.length, claimsOf(context, 'lineup', spans.ever)).map(({ num, status, articlelist }) => {
        return { status, hasnum: num, rewards: articlelist };
      }),
      num: owned.length,
      enttime: newcomer(context).left,
      syncy: comboOfLineup(),
    };
  },
  NOVICE_COMBINATION_GET: (context, { id }) =>
    climb(context, forLineup, ownedOfLineup(context).length, claimsOf(context, 'lineup', spans.ever), id),
};

export const legendDots: RedDots = {
  LEGEND_TIP(context) {
    const owned = legendsOf(context);
    return forLegends.some((target, id) => owned >= target && !legendClaims(context).includes(id));
  },
  NOVICE_COM_TIP: (context) => hasReadyRung(forLineup, ownedOfLineup(context).length, claimsOf(context, 'lineup', spans.ever)),
};
