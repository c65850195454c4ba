import { clock } from '../engine';
import type { GraphWorker } from '../framework';
import { type SocketContent, SocketDataWorker } from '../framework/data';
import {
  type Command,
  type CommandName,
  commandById,
  commands,
  decode,
  encode,
  frameId,
  type Message,
  type MessageName,
  type Reply,
  type RequestFields,
} from '../protocol';
import { receive } from './store';

const shortestTimeBetweenRefreshes = 10_000;

const content: SocketContent = {
  frameId,
  decode: (frame) => decode(frame).message,
  store(id, message) {
    receive(id, message as Message<MessageName>);
    return message;
  },
  isWatched: (id) => commandById(id)?.watched !== false,
  isQuiet: (id) => commandById(id)?.quiet === true,
  isMomentary: (id) => id === commands.CROSS_PVP_SYN_FIGHT.id,
};

/** The connection to the game server. */
export const sock = new SocketDataWorker('SocketDataWorker', '.socket', { ...content, logIn: commands.USER_LOGIN.id });

/** The connection to the battle server, open during a battle. */
export const fsock = new SocketDataWorker('F_SocketDataWorker', '.f.socket', content);

const socketOf = (command: CommandName) => ((commands[command] as Command).socket === 'battle' ? fsock : sock);

/** Sends a command with its fields on the socket that carries it; `busy` shows the spinner until the answer comes. */
export function send<C extends CommandName>(command: C, fields?: RequestFields<C>, busy = false): void {
  socketOf(command).send(encode(command, fields), busy);
}

const refreshes = new Map<CommandName, number>();

/** Asks for what a countdown that ran out has made old; ticks may call it again and again. */
export function refresh<C extends CommandName>(command: C, fields?: RequestFields<C>): void {
  const now = clock.now();
  if (now - (refreshes.get(command) ?? Number.NEGATIVE_INFINITY) < shortestTimeBetweenRefreshes) return;
  refreshes.set(command, now);
  send(command, fields);
}

/** The type of the action that announces a command's reply. */
export const replyType = (command: CommandName, socket = socketOf(command)): string => socket.command + commands[command].id;

/** The type of the action that announces each second of a command's countdown. */
export const tickType = (command: CommandName): string => `.queue${commands[command].id}`;

/** Lets a controller hear the replies of a command. Models are up to date by then. */
export function onReply<C extends CommandName>(worker: GraphWorker, command: C, handler: (reply: Reply<C>) => void): void {
  worker.on(replyType(command), handler);
}

export function onTick(worker: GraphWorker, command: CommandName, handler: () => void): void {
  worker.on(tickType(command), handler);
}
