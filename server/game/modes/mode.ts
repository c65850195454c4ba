import type { Combatant } from '../../battle/combatant';
import type { Earned } from '../../battle/modes';
import type { Outcome, TableOptions } from '../../battle/table';
import type { OwnedDie } from '../dice/collection';
import type { Context, Realm } from '../feature';
import type { Player } from '../player/player';
import type { Unlock } from '../player/unlocks';

export type RunDie = Pick<OwnedDie, 'diceid' | 'level' | 'awakennum'>;
export type Seating = Pick<TableOptions, 'players' | 'prepare' | 'opened' | 'combosOf'>;

/** What an event mode of the active page asks of a player before a battle, and what it makes of the result. */
export interface EventMode {
  unlock: Unlock;
  /** Why the player may not fight now; nothing when he may. */
  refusal?(context: Context): string | undefined;
  /** What he has paid for this battle, where that differs between players. */
  stake?(context: Context): number;
  /** Dice that take the place of his line-up. */
  dice?(context: Context): RunDie[];
  /** The only dice that he may choose from, where the battle begins with a choice. */
  pool?(context: Context): number[];
  /** The level of his combo skills, where it is not his own. */
  comboLevel?: number;
  /** Which of the residents he meets when no other player comes; anybody of about his trophies unless it says. */
  resident?(context: Context): Player | undefined;
  /** What the mode changes about those who were matched, and about their battle. */
  seat?(realm: Realm, players: Seating['players']): Seating;
  finish(context: Context, outcome: Outcome): Earned;
}

export const topLevel = 15;
/** Where nobody's collection counts, critical hits do this much: 1500%. */
export const evenCritical = 15_000;

/** With all dice at one level, and critical hits like everybody's. */
export const levelled = <Player extends Combatant>(player: Player, level: number): Player => ({
  ...player,
  dice: player.dice.map(({ id }) => ({ id, level, awaken: 0 })),
  criticalDamage: evenCritical,
});
