import type { RequestFields } from '../../protocol';
import { DiceCollection, MoveType } from '../../protocol';
import type { FightDiceVo } from './model/fightDice';
import { Merge, summonDiceLevel } from './model/rules';

export type MoveRequest = NonNullable<RequestFields<'CROSS_PVP_SYN_DICE'>>;

/** What a new die is wanted for. */
export enum DrawReason {
  summon,
  merge,
  /** The extra die of a merge with a Summon die. */
  extra,
}

/** The parts of its own moves that the client may choose. */
export interface Choice {
  /** The kind of a new die. */
  kind(draw: DrawReason): number;
  /** Where the extra die of a merge goes. */
  emptyCell(): FightDiceVo | undefined;
  /** The opponent's cell that a Kill die hits. */
  enemyCell(): FightDiceVo | undefined;
}

const moveTypes: Partial<Record<Merge, MoveType>> = {
  [Merge.joker]: MoveType.copy,
  [Merge.change]: MoveType.swap,
  [Merge.eat]: MoveType.eat,
  [Merge.panda]: MoveType.panda,
  [Merge.swallow]: MoveType.swallow,
};

/** Asks for one die to be dropped on another. */
export function mergeRequest(merge: Merge, from: FightDiceVo, to: FightDiceVo, choice: Choice): MoveRequest {
  const cells = { from: from.id, to: to.id };
  const type = moveTypes[merge];
  if (type !== undefined) return { ...cells, type };
  if (merge === Merge.nutrition) return { ...cells, type: MoveType.merge, diceid: to.diceid };
  const request: MoveRequest = { ...cells, type: MoveType.merge, diceid: choice.kind(DrawReason.merge) };
  const involves = (kind: DiceCollection) => from.dice?.type === kind || to.dice?.type === kind;
  if (involves(DiceCollection.Summon_Dice)) {
    request.to1 = choice.emptyCell()?.id ?? from.id;
    request.diceid1 = choice.kind(DrawReason.extra);
    request.level = summonDiceLevel(from.level);
  }
  if (involves(DiceCollection.Kill_Dice)) request.to1 = choice.enemyCell()?.id ?? -1;
  return request;
}
