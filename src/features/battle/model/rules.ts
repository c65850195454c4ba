import { DiceCollection, fedState, mostPips } from '../../../protocol';
import type { FightDiceVo } from './fightDice';

/** The result of dropping one die on another. Values above 0 are moves. */
export enum Merge {
  /** The two dice do not go together. */
  refused = -1,
  /** The levels differ or are already the highest, or the dragged die has already eaten. */
  missed = 0,
  equal = 1,
  adapt = 2,
  joker = 3,
  change = 4,
  nutrition = 5,
  eat = 6,
  panda = 7,
  swallow = 8,
}

/** The result of dragging a die from one cell to another. The server's `moveOf` must agree. */
export function cansyn(from: FightDiceVo, to: FightDiceVo): Merge {
  const [a, b] = [from.dice, to.dice];
  if (from.id === to.id || !a || !b) return Merge.refused;
  const drags = (kind: DiceCollection) => a.type === kind && b.type !== kind;
  if (drags(DiceCollection.Eat_Dice)) {
    if (from.state === fedState) return Merge.missed;
    const reach = Number.parseInt(a.content, 10) || 0;
    return to.level <= from.level + reach ? Merge.eat : Merge.refused;
  }
  if (drags(DiceCollection.Panda_Dice) && to.level === from.level + 1) return Merge.panda;
  if (drags(DiceCollection.Swallow_Dice)) {
    if (from.state === fedState) return Merge.missed;
    return from.level >= to.level ? Merge.swallow : Merge.refused;
  }
  if (from.level !== to.level) return Merge.missed;
  if (drags(DiceCollection.Joker_Dice)) return Merge.joker;
  if (drags(DiceCollection.Change_Dice)) return Merge.change;
  if (from.level === mostPips) return Merge.missed;
  if (a.type === DiceCollection.Nutrition_Dice) return Merge.nutrition;
  if (a.type === DiceCollection.Adapt_Dice || b.type === DiceCollection.Adapt_Dice) return Merge.adapt;
  return from.diceid === to.diceid ? Merge.equal : Merge.refused;
}

/** Chances in percent of the levels 1, 2, … of the extra die, by the level of the dice that merge. */
const summonOdds = [[], [100], [100], [60, 40], [50, 40, 10], [30, 30, 30, 10], [0, 40, 30, 20, 10]];

/** Draws the level of the die that a Summon die adds when it is merged at `level`. */
export function summonDiceLevel(level: number): number {
  let left = Math.random() * 100;
  const index = (summonOdds[level] ?? []).findIndex((chance) => {
    left -= chance;
    return left < 0;
  });
  return Math.max(index, 0) + 1;
}
