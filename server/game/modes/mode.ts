import type { Earned } from '../../battle/modes';
import type { Outcome } from '../../battle/table';
import type { OwnedDie } from '../collection';
import { currency } from '../currency';
import type { Context } from '../feature';

export type RunDie = Pick<OwnedDie, 'diceid' | 'level' | 'awakennum'>;

/** What an event mode of the active page asks of a player before a battle, and what it makes of the result. */
export interface EventMode {
  /** Why the player may not fight now; nothing when he may. */
  refusal?(context: Context): string | undefined;
  /** Dice that take the place of his line-up. */
  dice?(context: Context): RunDie[];
  /** The only dice that he may choose from, where the battle begins with a choice. */
  pool?(context: Context): number[];
  /** What the mode adds to the damage of critical hits, in per mille. */
  critical?(context: Context): number;
  finish(context: Context, outcome: Outcome): Earned;
}

export const { gold } = currency;
export const { diamond } = currency;
export const [smallChest, chest, bigChest] = [1002102, 1002103, 1002105];
