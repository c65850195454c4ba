/*
 * Carries out a move that the server has already decided, on the board of the side that made it
 * and, for some side effects, on the rival's. Dice are placed first, then a merge's side effect is
 * applied, and only then are muzzles replaced and the kind's counter updated. The resulting die is
 * taken from the message, not worked out here.
 */
import type { Message } from '../../../protocol';
import { DiceCollection, fedState, MoveType, mostPips, SideEffect } from '../../../protocol';
import type { BattleSide } from './battleSide';
import type { FightDiceVo } from './fightDice';

type Move = Message<'Synfightdicereceive'>;

interface MoveContext {
  move: Move;
  side: BattleSide;
  rival: BattleSide;
  isCoop: boolean;
}

/** Changes both boards as a move of `side` requires. */
export function applyMove(context: MoveContext): void {
  const { move, side, rival } = context;
  const to = side.diceTower[move.to];
  const from = side.diceTower[move.from];
  if (!to || (!from && move.type !== MoveType.summon)) return;
  // The default suits every type but a copy, where `to` gets `awakennum1` and `from` gets
  // `awakennum`.
  const put = (awakennum = move.awakennum) => side.setDice(to, move.diceid, move.level, awakennum);
  switch (move.type) {
    case MoveType.summon:
      to.removeDice();
      put();
      break;
    case MoveType.merge:
      // Placing a die does not reset these, so the tag and stage of the die that lay here would
      // pass to the merged one.
      Object.assign(to, { tagfight: 0, state: 0 });
      to.clearTag();
      put();
      // Has to come before the side effect: an extra die that lands on the cell just vacated would
      // otherwise be wiped.
      from.removeDice();
      applySideEffect(context);
      break;
    case MoveType.swap:
      swap(side, from, to);
      break;
    case MoveType.copy:
      put(move.awakennum1);
      side.setDice(from, move.diceid, move.level, move.awakennum);
      if (move.totype1 === SideEffect.awakenedCopy) to.copy = 1;
      break;
    default:
      // Read before `from` is cleared, which sets its tag to 0.
      to.tagfight = from.tagfight;
      to.clearTag();
      if (move.type !== MoveType.panda) to.state = fedState;
      put();
      from.removeDice();
  }
  // Emptied before the new muzzles are added, so that the move's own ones are not thrown away.
  for (const cell of reloadedCells(context)) if (cell) cell.batteryList = [];
  side.addMuzzles(move.fightmuzzle);
  rival.addMuzzles(move.tofightmuzzle);
  const { userDice, totype1 } = move;
  if (!userDice) return;
  const marks = [SideEffect.doubleCombo, SideEffect.dragonCombo].map((effect) => Number(totype1 === effect));
  side.diceDic.get(userDice.id)?.count(userDice.num, ...marks);
}

function swap(side: BattleSide, from: FightDiceVo, to: FightDiceVo): void {
  // Kept aside because the next line overwrites them.
  const { diceid, level, awakennum } = to;
  side.setDice(to, from.diceid, from.level, from.awakennum);
  side.setDice(from, diceid, level, awakennum);
  for (const tag of ['tagfight', 'shenshengtag', 'xingyantag'] as const) [from[tag], to[tag]] = [to[tag], from[tag]];
  const { type } = from.dice ?? {};
  // A die that has eaten stays full wherever it goes.
  if (type === DiceCollection.Eat_Dice || type === DiceCollection.Swallow_Dice) [from.state, to.state] = [to.state, 0];
}

const addPip = (cell: FightDiceVo) => {
  cell.level = Math.min(mostPips, cell.level + 1);
};

function applySideEffect({ move, side, rival, isCoop }: MoveContext): void {
  const hit = rival.diceTower[move.to1];
  const own = side.diceTower[move.to1];
  switch (move.totype1) {
    case SideEffect.kill:
      if (!hit) break;
      hit.kill = 1;
      // The same effect helps in co-op and harms otherwise: a die of level 3 goes to 4 or to 2.
      // From level 1 it falls to 0 but keeps its `diceid`; `skipAnimations` removes such a die.
      if (isCoop) addPip(hit);
      else hit.level = Math.max(0, hit.level - 1);
      break;
    case SideEffect.band:
      if (!isCoop) for (const id of move.lockid) rival.diceTower[id]?.setBand(1);
      break;
    case SideEffect.sakura:
      if (!hit) break;
      if (isCoop) addPip(hit);
      else hit.tagdice = 1;
      break;
    case SideEffect.angel:
      if (hit) hit.tagfight = 1;
      break;
    case SideEffect.sacrifice:
      // An empty cell has level 0, so it is skipped like a die that cannot grow any more, and
      // neither gets the mark.
      if (!own || own.level < 1 || own.level >= mostPips) break;
      own.sacrifice = 1;
      addPip(own);
      break;
    case SideEffect.summon:
      addExtraDie(side, own, move.diceid1, move.level1, move.awakennum1, 1);
      if (move.diceid1) addExtraDie(side, side.diceTower[move.to2], move.diceid2, move.level2, move.awakennum2, 2);
      break;
  }
}

function addExtraDie(
  side: BattleSide,
  cell: FightDiceVo | undefined,
  diceid: number,
  level: number,
  awakennum: number,
  order: number,
) {
  if (!cell || !diceid) return;
  // The removal animation of the previous die may still be playing.
  cell.removeDice();
  side.setDice(cell, diceid, level, awakennum);
  // Set last, since `removeDice` resets it to 0.
  cell.summon = order;
}

/** The cells whose muzzles the move replaces. */
function reloadedCells({ move, side, rival }: MoveContext): (FightDiceVo | undefined)[] {
  const { to, from, to1, to2, totype1, type, diceid1, diceid2 } = move;
  const cells = [side.diceTower[to]];
  // `totype1` counts as a side effect of this kind in merges only; a copy uses the field too, but
  // replaces the muzzles of both its cells.
  const effect = type === MoveType.merge ? totype1 : 0;
  // The vacated cell can be left out here, as `removeDice` has already emptied its muzzles.
  if (effect === SideEffect.band || effect === SideEffect.angel) return cells;
  if ((effect === SideEffect.kill || effect === SideEffect.sakura) && to1 >= 0) return [...cells, rival.diceTower[to1]];
  if (effect === SideEffect.sacrifice && to1 >= 0) return [...cells, side.diceTower[to1]];
  if (effect !== SideEffect.summon || !diceid1) return [...cells, side.diceTower[from]];
  return [...cells, side.diceTower[to1], diceid2 ? side.diceTower[to2] : undefined];
}
