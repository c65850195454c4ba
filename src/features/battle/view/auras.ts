/*
 * Finds the auras that reach one cell and how strong each is. The side's `buff` bits decide which
 * kinds are looked for: neighbours and crosses on the cell's own board, Time dice on the rival's.
 * Several givers of one kind don't add up; the strongest counts.
 */
import { boardCells, boardColumns, DiceCollection } from '../../../protocol';
import type { BattleSide } from '../model/battleSide';
import { auras, checkRoundBuff } from '../model/buffs';
import type { FightDiceVo } from '../model/fightDice';

const rows = boardCells / boardColumns;

/** How strong each aura is on a cell, by the kind of die that gives it: 1 or 2. */
export type AuraStrengths = Map<DiceCollection, 1 | 2>;

const kindOf = (cell: FightDiceVo) => cell.dice?.type;
/**
 * An empty cell, one in lock state 1 or one without a real die gives nothing.
 */
const givesAura = (cell: FightDiceVo) => cell.diceid > 0 && cell.lockState !== 1 && cell.getRealDice() !== 0;
const givesCross = (cell: FightDiceVo) => givesAura(cell) && kindOf(cell) === DiceCollection.Cross_Buff_Dice;

function neighbours({ id }: FightDiceVo, board: readonly FightDiceVo[]): FightDiceVo[] {
  const column = id % boardColumns;
  const beside = [
    column > 0 && id - 1,
    column < boardColumns - 1 && id + 1,
    id >= boardColumns && id - boardColumns,
    id + boardColumns,
  ];
  // Compares with false because place 0 is valid: it is the left neighbour of cell 1. Places below
  // the last row find no cell and drop out.
  return beside.flatMap((place) => (place !== false && board[place]) || []);
}

/** The auras that act on a cell. For a Berserker die, also notes in `bufftype` whether there is a die beside it. */
export function aurasOn(cell: FightDiceVo, { buff, diceTower }: BattleSide, rival: BattleSide): AuraStrengths {
  const found: AuraStrengths = new Map();
  if (!cell.diceid || !buff) return found;
  const add = (kind: DiceCollection, isStrong: boolean) => {
    // A strong aura replaces a weak one, never the reverse, so the order of the givers doesn't
    // matter.
    if (isStrong || !found.has(kind)) found.set(kind, isStrong ? 2 : 1);
  };

  if (checkRoundBuff(buff)) {
    const around = neighbours(cell, diceTower);
    for (const one of around.filter(givesAura)) {
      const aura = auras.find(({ kind, reachesNeighbours }) => reachesNeighbours && kind === kindOf(one));
      if (aura) add(aura.kind, one.awakennum > 0);
    }
    const isBerserker = kindOf(cell) === DiceCollection.Berserker_Dice;
    // Written just when the side has a neighbour buff; otherwise the old value stays.
    cell.bufftype = isBerserker && around.some((one) => one.getRealDice() !== 0) ? 1 : 0;
  }

  // Each aura has its own bit in `buff`: bit 3 is tested with the mask 8. The kind must be listed
  // in `auras`.
  const has = (kind: DiceCollection) => (buff & (1 << auras.find((aura) => aura.kind === kind)!.bit)) !== 0;
  if (has(DiceCollection.Cross_Buff_Dice)) {
    for (const one of diceTower.filter(({ posY }) => posY === cell.posY).filter(givesCross)) {
      // A cross reaches its whole row, and is strong when its column holds nothing but crosses
      // that give their aura.
      const line = diceTower.filter(({ posX }) => posX === one.posX).filter(givesCross);
      add(DiceCollection.Cross_Buff_Dice, line.length === rows);
    }
  }
  if (has(DiceCollection.Time_Dice)) {
    for (const one of rival.diceTower) {
      // A Time die reaches cells of its own level or lower: one of level 3 leaves a cell of level
      // 4 alone.
      const reaches = kindOf(one) === DiceCollection.Time_Dice && one.lockState !== 1 && one.level >= cell.level;
      if (reaches) add(DiceCollection.Time_Dice, one.awakennum > 0);
    }
  }
  return found;
}
