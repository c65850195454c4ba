import type { CommandName, Fields, ReplyName } from '../../../src/protocol';
import type { MonsterVo } from '../../../src/tables';
import type { Battle } from '../battle';
import type { Monster } from '../monster';
import type { Side } from '../side';

/** What the game server adds to a player's result: what he earned, and what he had achieved before. */
export type Earned = Partial<
  Fields<'Gameover'> & Fields<'Gameovercooperation'> & Fields<'Gameoverfuben'> & Fields<'Gameoverworldboss'>
>;

export type Result = { [C in CommandName]: { command: C; fields: Fields<ReplyName<C>> } }[CommandName];

/** What makes one fight type differ from another. One is made for each battle, and keeps the state of its waves. */
export interface Mode {
  fighttype: number;
  /** Length of the monsters' path. */
  path: number;
  /** On a ring monsters go round until they are defeated. */
  ring?: boolean;
  coop: boolean;
  /** Where the paths of both sides become one. */
  joins?: number;
  seats: number;
  /** Until the first boss arrives. */
  countdown: number;
  /** What monsters grow from, given what the players' average die does in a second. */
  strength(average: number): number;
  /** The bosses to draw from, where not all of them come. */
  usualBosses?(battle: Battle): readonly MonsterVo[];
  /** Sends monsters. */
  step(battle: Battle): void;
  /** A monster of that kind, as strong as they are by now. */
  spawn(side: Side, row: MonsterVo, distance?: number): Monster;
  leaked(side: Side, monster: Monster): void;
  killed?(side: Side, monster: Monster): void;
  /** Sends sides out of the battle when it is decided for them. */
  judge(battle: Battle): void;
  /** Fields that only this mode sends with snapshots and synchronisations. */
  extras?(side: Side): Pick<Fields<'Symonster'>, 'circlemessage' | 'tocirclemessage' | 'manypeoplelist'>;
  /** What a player has reached so far, as the rankings of this mode count it. */
  score(side: Side): number;
  result(side: Side, earned: Earned): Result;
}
