import {
  type CommandName,
  type Fields,
  type Message,
  type RedDot,
  type ReplyName,
  type RequestName,
  RewardState,
} from '../../src/protocol';
import type { BattleServer } from '../battle/server';
import type { RecordGroup } from '../records';
import type { Rooms } from '../rooms';
import type { Settings } from '../settingNames';
import type { Player } from './player/player';

/** This server, as web replies name it. */
export const serverFields = { serverid: 1, servername: '本地服务器' };

/** What features know of the rest of the server. */
export interface Realm {
  settings: Settings;
  now(): number;
  random(): number;
  player(uid: number): Player | undefined;
  players(): Player[];
  /** For a look at all players, such as a ranking: `look` must change nothing, which makes it many times cheaper. */
  peek<T>(look: () => T): T;
  online(): Player[];
  residents(): Player[];
  /** Whether the player is simulated by the server: residents always count as online, and bots play for them. */
  isResident(uid: number): boolean;
  /** A record that belongs to no single player; stored like those of players. */
  shared<T extends object>(name: string, create: () => T): T;
  /** Things of one kind that belong to no single player, each a record of its own. */
  collection<T extends object>(kind: 'unions' | `scores ${string}`): RecordGroup<T>;
  /** Does something later, by the clock of the server, in a transaction of its own. */
  after(time: number, act: () => void): void;
  /** Tells a player what somebody else's command has changed for them. */
  tellChanges(player: Player): void;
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

/** A feature's red dots, each with whether it is lit for a player. When a number changes, the dot is sent again. */
export type RedDots = { [D in RedDot]?: (context: Context) => boolean | number | undefined };

/** Whether a reward of these lists waits to be claimed. Some messages call its state `status`. */
export const anyReady = (...lists: (readonly ({ state: number } | { status: number })[])[]) =>
  lists.some((list) => list.some((one) => ('state' in one ? one.state : one.status) === RewardState.ready));

export class Refusal extends Error {}

/** Refuses the rewards of adverts on a server whose operator shows none. */
export function checkAdverts({ realm }: Pick<Context, 'realm'>): void {
  if (!realm.settings.adverts) refuse('功能未开启');
}

/** Ends a command with a text for the player; whatever the command has changed or sent is undone. */
export function refuse(text: string): never {
  throw new Refusal(text);
}
