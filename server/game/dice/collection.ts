import { DataBase } from '../../../src/tables';
import { capped } from '../player/limits';
import type { Player } from '../player/player';
import { offerBoost } from '../shop/pushedPacks';

export interface OwnedDie {
  diceid: number;
  level: number;
  hasnum: number;
  awakennum: number;
  havenew: 0 | 1;
}

export interface Group {
  diceidlist: number[];
  groupname: string;
  status: 0 | 1;
}

interface Collection {
  dice: OwnedDie[];
  groups: Group[];
  /** The line-up last used in each fight type. */
  chosen: Record<number, number>;
}

const startingDice = [1001, 1002, 1003, 1004, 1005, 1006, 1011, 1010];
const firstLineup = [1011, 1006, 1001, 1003, 1010];
const groupsInAll = 3;
/** Line-ups that are open from the start. The others are bought. */
const openAtFirst = 2;
const baseCritical = 2000;

/**
 * Line-ups that replace the player's own in the first battles: always the one that the tutorial has just had the player put
 * together, at levels that they have not reached yet.
 */
export const trialLineups = [3, 3, 4, 4].map((level) => {
  const diceidlist = [1011, 1006, 1012, 1003, 1010];
  return { diceidlist, levellist: diceidlist.map(() => level) };
});

export const collectionOf = (player: Player): Collection =>
  player.part('dice', () => ({
    dice: startingDice.map((diceid) => newDie(diceid)),
    groups: Array.from({ length: groupsInAll }, (_, id) => ({
      diceidlist: [...firstLineup],
      groupname: `阵容${id + 1}`,
      status: id < openAtFirst ? 1 : 0,
    })),
    chosen: {},
  }));

export const newDie = (diceid: number): OwnedDie => ({
  diceid,
  level: DataBase.getElementById('dice', diceid)?.dicelevel || 1,
  hasnum: 0,
  awakennum: 0,
  havenew: 0,
});

/** Cards of a kind: the first one is the die itself, the others wait for its next level. */
export function gainDice(player: Player, diceid: number, count: number) {
  const { dice } = collectionOf(player);
  let die = dice.find((owned) => owned.diceid === diceid);
  const isnew = die ? 0 : 1;
  if (die) {
    die.hasnum = capped(die.hasnum + count);
  } else {
    die = { ...newDie(diceid), hasnum: capped(count - 1), havenew: 1 };
    dice.push(die);
  }
  player.push('DICE_CHANGE', { diceinfo: [{ ...die, isnew }] });
  if (isnew) offerBoost(player, diceid);
}

/** What the next level of a die takes; at the top there is none. */
export function nextLevel({ diceid, level }: OwnedDie) {
  const cost = DataBase.getDiceConsumeByLevelAndQuality(DataBase.getElementById('dice', diceid)!.quality, level);
  return cost?.consumedice ? cost : undefined;
}
export const nextAwakening = ({ diceid, awakennum }: OwnedDie) => DataBase.getElementById('dice', diceid)?.awakenArr[awakennum];

/** Whether the player has every die, and none of them can be raised any further. */
export function isAllRaised(player: Player, by: 'upgrades' | 'awakenings'): boolean {
  const { dice } = collectionOf(player);
  const next = by === 'upgrades' ? nextLevel : nextAwakening;
  return dice.length >= DataBase.getTableByName('dice').length && !dice.some(next);
}

/** Damage of critical hits in per mille. Each level of a die in the collection raises it for all dice. */
export function criticalDamage(player: Player) {
  return collectionOf(player).dice.reduce((sum, die) => {
    const quality = DataBase.getElementById('dice', die.diceid)?.quality ?? 1;
    const reached = DataBase.getTableByName('diceconsume').filter((row) => row.quality === quality && row.level < die.level);
    return sum + reached.reduce((bonus, row) => bonus + row.critratedamage, 0);
  }, baseCritical);
}

/** The line-up for one of the first four ranked battles, which everybody fights with the same dice. */
export const trialOf = ({ record }: Player): OwnedDie[] | undefined =>
  trialLineups[record.novicefightnum - 1]?.diceidlist.map((diceid, slot) => {
    return { ...newDie(diceid), level: trialLineups[record.novicefightnum - 1].levellist[slot] };
  });

/** Combinations whose dice all stand in a line-up. */
export const combosOf = (diceids: number[]) =>
  DataBase.getTableByName('syncytiumdice')
    .filter((row) => row.dicegroup.split(',').every((id) => diceids.includes(Number(id))))
    .map((row) => row.id);

export const lineupOf = (player: Player, group: number) => {
  const { dice, groups } = collectionOf(player);
  const ids = (groups[group]?.status === 1 ? groups[group] : groups[0]).diceidlist;
  return ids.map((id) => dice.find((die) => die.diceid === id) ?? newDie(id));
};
