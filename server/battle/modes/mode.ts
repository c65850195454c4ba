import type { CommandName, Fields, ReplyName } from '../../../src/protocol';
import type { MonsterVo } from '../../../src/tables';
import type { Battle } from '../battle';
import type { Monster } from '../monster';
import type { Side } from '../side';

/** What the game server adds to a player's result: rewards, and what the player had achieved before. */
export type Earned = Partial<
  Fields<'Gameover'> & Fields<'Gameovercooperation'> & Fields<'Gameoverfuben'> & Fields<'Gameoverworldboss'>
>;

export type Result = { [C in CommandName]: { command: C; fields: Fields<ReplyName<C>> } }[CommandName];

/** The rules of a fight type. Each battle has an instance of its own, which keeps the state of its waves. */
export interface Mode {
  fighttype: number;
  /** Length of the monsters' path. */
  pathLength: number;
  /** On a ring monsters go round until they are defeated. */
  ring?: boolean;
  coop: boolean;
  /** Where the paths of both sides become one. */
  joinDistance?: number;
  seats: number;
  /** Milliseconds until the first boss arrives. */
  countdown: number;
  /** The basis of the monsters' health, given the damage per second of the players' average die. */
  strength(average: number): number;
  /** The bosses to draw from, where not all of them come. */
  usualBosses?(battle: Battle): readonly MonsterVo[];
  /** Sends monsters. */
  step(battle: Battle): void;
  /** Sends a monster of that kind, with the health that monsters have by now. */
  spawn(side: Side, row: MonsterVo, distance?: number): Monster;
  leaked(side: Side, monster: Monster): void;
  killed?(side: Side, monster: Monster): void;
  /** Ends the battle for the sides for which it is decided. */
  judge(battle: Battle): void;
  /** Fields that only this mode sends with snapshots and synchronisations. */
  extras?(side: Side): Pick<Fields<'Symonster'>, 'circlemessage' | 'tocirclemessage' | 'manypeoplelist'>;
  /** What a player has reached so far, as the rankings of this mode count it. */
  score(side: Side): number;
  result(side: Side, earned: Earned): Result;
}
