import type { Fields } from '../../src/protocol';
import { DiceCollection as D, fedState, MoveType, mostPips, SideEffect } from '../../src/protocol';
import type { Die } from './die';
import { muzzlesOf, userDice } from './messages';
import { rules } from './rules';
import type { Side } from './side';
import { skillOf } from './skills';

type Reply = Fields<'Synfightdicereceive'>;

/** A move that a player asks for. What the numbers mean depends on its type. */
export type MoveRequest = Record<'type' | 'from' | 'to' | 'diceid' | 'to1' | 'diceid1' | 'level', number>;

/** A merge as the skills of its dice see it. They may add one side effect to the reply. */
export interface Merge {
  side: Side;
  /** The dice that merged, and what came of them. */
  dice: [Die, Die];
  cell: number;
  result: Die;
  request: MoveRequest;
  reply: Reply;
}

/** Which move it is to drop die A on die B; nothing when the two do not go together. The client's `cansyn` must agree. */
export function moveOf(a: Die | undefined, b: Die | undefined): number | undefined {
  if (!a || !b || a === b) return undefined;
  const [kind, other] = [a.kind.type, b.kind.type];
  if (kind === D.Eat_Dice && other !== D.Eat_Dice) {
    return a.state !== fedState && b.level <= a.level + (Number.parseInt(a.kind.row.content, 10) || 0) ? MoveType.eat : undefined;
  }
  if (kind === D.Panda_Dice && other !== D.Panda_Dice && b.level === a.level + 1) return MoveType.panda;
  if (kind === D.Swallow_Dice && other !== D.Swallow_Dice)
    return a.state !== fedState && a.level >= b.level ? MoveType.swallow : undefined;
  if (a.level !== b.level) return undefined;
  if (kind === D.Joker_Dice && other !== D.Joker_Dice) return MoveType.copy;
  if (kind === D.Change_Dice && other !== D.Change_Dice) return MoveType.swap;
  if (a.level === mostPips) return undefined;
  return kind === D.Nutrition_Dice || kind === D.Adapt_Dice || other === D.Adapt_Dice || a.kind === b.kind
    ? MoveType.merge
    : undefined;
}

/** Carries out a player's move, or refuses it. Both players get the reply, except that `flag` and the SP differ. */
export function moveDice(side: Side, request: MoveRequest): Reply | undefined {
  if (side.out) return undefined;
  return request.type === MoveType.summon ? summon(side, request) : combine(side, request);
}

function summon(side: Side, request: MoveRequest): Reply | undefined {
  const empty = side.emptyCells;
  const kind = side.kind(request.diceid);
  if (!kind || empty.length === 0 || side.sp < side.price) return undefined;
  // Two quick summons may name the same cell: the second one gets another.
  const cell = empty.includes(request.to) ? request.to : side.battle.pick(empty);
  side.sp -= side.price;
  side.summons++;
  const die = side.create(kind, 1);
  side.put(cell, die);
  return reply(side, { type: MoveType.summon, from: -1, to: cell, ...dieFields(die) }, [cell]);
}

function combine(side: Side, request: MoveRequest): Reply | undefined {
  const { from, to } = request;
  const [a, b] = [side.cells[from], side.cells[to]];
  const move = moveOf(a, b);
  if (!a || !b || move === undefined || move !== request.type || !a.isFree || !b.isFree) return undefined;
  const common = { type: move, from, to };

  if (move === MoveType.swap) {
    side.cells[from] = b;
    side.cells[to] = a;
    // A blossom lies on the cell, not on the die.
    [a.marks.tagdice, b.marks.tagdice] = [b.marks.tagdice, a.marks.tagdice];
    for (const die of [a, b]) side.arm(die);
    restate(side, from, to);
    side.battle.boardChanged();
    return reply(side, { ...common, ...dieFields(a) }, [from, to]);
  }
  if (move === MoveType.copy) {
    const copy = side.create(b.kind, b.level, b.awakening > 0);
    Object.assign(copy.marks, a.marks);
    copy.spell = a.spell;
    side.put(from, copy);
    side.arm(b);
    return reply(side, { ...common, ...dieFields(b), awakennum: copy.awakening, awakennum1: b.awakening }, [from, to]);
  }
  if (move !== MoveType.merge) {
    const eater = side.create(a.kind, a.level, a.awakening > 0);
    eater.state = move === MoveType.panda ? 0 : fedState;
    eater.marks.tagfight = a.marks.tagfight;
    eater.spell = a.spell;
    skillOf(a)?.ate?.(side, eater, b);
    side.remove(from);
    side.put(to, eater);
    restate(side, to);
    return reply(side, { ...common, ...dieFields(eater), userDice: userDice(a.kind) }, [to]);
  }

  const isFed = a.kind.type === D.Nutrition_Dice;
  const kind = side.kind(isFed ? b.kind.id : request.diceid);
  if (!kind) return undefined;
  const result = side.create(kind, a.level + 1);
  side.remove(from);
  side.put(to, result);
  const answer: Reply = { ...common, ...dieFields(result), totype1: 0, to1: -1 };
  const merge: Merge = { side, dice: [a, b], cell: to, result, request, reply: answer };
  for (const die of a.kind === b.kind ? [a] : [a, b]) {
    // The player's client chooses what these two kinds do, and chooses nothing when they are fed.
    const isExempt = isFed && (die.kind.type === D.Kill_Dice || die.kind.type === D.Summon_Dice);
    if (!answer.totype1 && !isExempt) skillOf(die)?.merged?.(merge, die);
  }
  const more = [answer.diceid1 || answer.totype1 === SideEffect.sacrifice ? answer.to1 : -1, answer.diceid2 ? answer.to2 : -1];
  const answered = reply(side, answer, [to, ...more.flatMap((cell) => (cell === undefined || cell < 0 ? [] : [cell]))]);
  // The client hears of the lost pip after the merge itself.
  if (a.marks.tagdice || b.marks.tagdice) side.addPips(to, -1, { tagdicedowngrade: 1 });
  return answered;
}

/** Sends cells in full: the reply to a move names only kind and pips, and a client keeps the cell's other values. */
function restate(side: Side, ...cells: number[]) {
  for (const cell of cells) side.queueChange(cell, { type: 1 });
}

const dieFields = (die: Die) => ({ diceid: die.kind.id, level: die.level, awakennum: die.awakening });

function reply(side: Side, fields: Partial<Reply>, cells: number[]) {
  const common = { status: 0, sp: side.sp, buynum: side.summons, delsp: side.discount, fightmuzzle: muzzlesOf(side, cells) };
  return { ...fields, ...common } as Reply;
}

export function powerUp(side: Side, id: number): Fields<'Sytechnologyreceive'> | undefined {
  const kind = side.kind(id);
  const price = kind && rules.powerPrices[kind.power - 1];
  if (side.out || !price || side.sp < price) return undefined;
  side.sp -= price;
  kind.power++;
  side.battle.boardChanged();
  return { status: 0, id, level: kind.power, sp: side.sp };
}
