import type { CommandName, Fields, Message, ReplyName, RequestName } from '../../src/protocol';
import type { BattleServer } from '../battle/server';
import type { Rooms } from '../rooms';
import type { Player } from './player';

/** What features know of the rest of the server. */
export interface Realm {
  now(): number;
  random(): number;
  player(uid: number): Player | undefined;
  players(): Player[];
  /** Whether that player belongs to the server: he is always there, and plays as a bot. */
  isResident(uid: number): boolean;
  /** What belongs to no single player; kept like an account. */
  shared<T extends object>(name: string, create: () => T): T;
  /** Does something later, by the clock of the server. */
  after(time: number, act: () => void): void;
  /** Keeps what a command changed of somebody else than its sender. */
  save(player: Player): void;
  /** A line that scrolls over everybody's screen. */
  announce(content: string): void;
  battles: BattleServer;
  rooms: Rooms;
  /** Where the player's client finds the battle server. */
  battleAddress(player: Player): string;
  /** A web address that only this player can use. */
  webAddress(player: Player, service: 'match' | 'bonus'): string;
}

export interface Context {
  player: Player;
  realm: Realm;
}

type Request<C extends CommandName> = Message<[RequestName<C>] extends [never] ? 'CommonSend' : RequestName<C>>;

/** What a feature answers to commands. An answer without fields says that all went well. */
export type Commands = {
  [C in CommandName]?: (context: Context, request: Request<C>) => Fields<ReplyName<C>> | undefined;
};

export class Refusal extends Error {}

/** Ends a command with a text for the player; whatever the command has changed must not need undoing. */
export function refuse(text: string): never {
  throw new Refusal(text);
}
