import type { Combatant } from '../../battle/combatant';
import type { Earned } from '../../battle/modes';
import type { Outcome, TableOptions } from '../../battle/table';
import type { OwnedDie } from '../dice/collection';
import type { Context, Realm } from '../feature';
import type { Player } from '../player/player';
import type { Unlock } from '../player/unlocks';

export type ModeDie = Pick<OwnedDie, 'diceid' | 'level' | 'awakennum'>;
export type Seating = Pick<TableOptions, 'players' | 'prepare' | 'opened' | 'combosOf'>;

/** What an event mode asks of a player before a battle, and what it makes of the result. */
export interface EventMode {
  unlock: Unlock;
  /** Why the player may not fight now; undefined if they may. */
  refusal?(context: Context): string | undefined;
  /** What the player has paid for this battle, where that differs between players. */
  stake?(context: Context): number;
  /** Dice that replace the player's line-up. */
  dice?(context: Context): ModeDie[];
  /** The only dice that the player may choose from, where the battle begins with a choice. */
  pool?(context: Context): number[];
  /** The level of all combo skills, where it is not the player's own. */
  comboLevel?: number;
  /** The resident whom the player meets when nobody else comes; by default one with about as many trophies. */
  resident?(context: Context): Player | undefined;
  /** What the mode changes about the matched players and their battle. */
  seat?(realm: Realm, players: Seating['players']): Seating;
  finish(context: Context, outcome: Outcome): Earned;
}

export const topLevel = 15;
/** Damage of critical hits where collections do not count: 1500%. */
export const evenCritical = 15_000;

/** The player with all dice at one level, and critical hits as strong as everybody's. */
export const levelled = <Player extends Combatant>(player: Player, level: number): Player => ({
  ...player,
  dice: player.dice.map(({ id }) => ({ id, level, awaken: 0 })),
  criticalDamage: evenCritical,
});
