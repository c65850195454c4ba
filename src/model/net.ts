import { clock, timers } from '../engine';
import type { DataAction, GraphWorker } from '../framework';
import { SocketDataWorker, type SocketProtocol, stopBusy } from '../framework/data';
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
import { isRefusal, receive } from './store';

interface Request {
  time: number;
  /** The encoded request, to recognise a repeated one. */
  fingerprint: string;
  /** Only for a query: sends it again. */
  resend?: () => void;
  /** When the server said that it is done. */
  doneAt?: number;
}

/** The last request of each command, except answered queries and requests that were refused or lost. */
const requests = new Map<number, Request>();
/** Queries whose answers were lost with a connection. */
const lostQueries = new Map<number, Request>();

const protocol: SocketProtocol = {
  frameId,
  decode: (frame) => decode(frame).message,
  store(id, message) {
    const request = requests.get(id);
    if (request && !request.resend && !isRefusal(message)) request.doneAt = clock.now();
    else requests.delete(id);
    receive(id, message as Message<MessageName>);
    if (!isRefusal(message)) refreshes.get(id)?.answered();
    return message;
  },
  isWatched: (id) => commandById(id)?.watched !== false,
  isQuiet: (id) => commandById(id)?.quiet === true,
  isMomentary: (id) => id === commands.CROSS_PVP_SYN_FIGHT.id,
  lost(socket) {
    for (const [id, request] of requests) {
      if (socketOf(commandById(id)!.name) !== socket) continue;
      requests.delete(id);
      stopBusy(id);
      if (request.resend) lostQueries.set(id, request);
    }
  },
};

/** The connection to the game server. */
export const sock = new SocketDataWorker('SocketDataWorker', '.socket', { ...protocol, logInId: commands.USER_LOGIN.id });

/** The connection to the battle server, open during a battle. */
export const fsock = new SocketDataWorker('F_SocketDataWorker', '.f.socket', protocol);

const socketOf = (command: CommandName) => ((commands[command] as Command).socket === 'battle' ? fsock : sock);

/** On a slow line an answer may take many seconds. A lost connection ends the wait at once. */
const longestWait = 60_000;

const isPending = ({ time, doneAt }: Request) => doneAt === undefined && clock.now() - time < longestWait;

/**
 * The command whose answer must arrive before the same request may be sent again: the request's own, or a query sent as soon
 * as it was done, because only that answer shows the player what has changed.
 */
function blockingCommand(id: number, fingerprint: string): number | undefined {
  const last = requests.get(id);
  if (last?.fingerprint !== fingerprint) return undefined;
  const first = [...requests].find(([, one]) => isPending(one) && (one === last || (one.resend && one.time === last.doneAt)));
  return first?.[0];
}

/**
 * Sends a command with its fields on the socket that carries it; `busy` shows the spinner until the answer comes. An impatient
 * player who taps again before the answer does not pay, claim or change anything twice, and sees the spinner instead.
 */
export function send<C extends CommandName>(command: C, fields?: RequestFields<C>, busy = false): void {
  const { id, query, repeats, socket }: Command = commands[command];
  const encoded = encode(command, fields);
  const fingerprint = encoded.join();
  const awaited = query || repeats || socket ? undefined : blockingCommand(id, fingerprint);
  if (awaited !== undefined) {
    sock.noteRepeat(awaited);
    return;
  }
  requests.set(id, { time: clock.now(), fingerprint, resend: query && (() => send(command, fields, busy)) });
  socketOf(command).send(encoded, busy);
}

/** Repeats, on a new connection, the queries whose answers were lost with the old one. */
export function repeatLostQueries(): void {
  for (const [id, { fingerprint, resend }] of lostQueries) if (requests.get(id)?.fingerprint !== fingerprint) resend?.();
  lostQueries.clear();
}

/** Whether the answer to a command is still to come. */
export function isAwaited(command: CommandName): boolean {
  const last = requests.get(commands[command].id);
  return !!last && isPending(last);
}

/** For a tap that counts only after these commands are answered: whether it comes too early. The player sees the spinner then. */
export function mustWaitFor(names: CommandName[]): boolean {
  const awaited = names.find(isAwaited);
  if (awaited) sock.noteRepeat(commands[awaited].id);
  return !!awaited;
}

/**
 * The pause after each request of a series. Countdowns run in whole seconds, so the first answer may say that a fraction is still
 * left, and the second request follows soon. A server that keeps sending a time that is over is asked less often.
 */
const pauses = [1000, 10_000];
/** Countdowns that stay quiet for this long have been renewed: the next request begins a new series. */
const quietUntilNewSeries = 2500;

/** Throttles the requests that a command's countdowns cause. One that comes too soon is delayed: there may be no later tick. */
class Refresh {
  private sent = 0;
  private allowedAt = 0;
  private activeAt = Number.NEGATIVE_INFINITY;

  ask(request: () => void): void {
    const now = clock.now();
    if (now - this.activeAt > quietUntilNewSeries) this.sent = this.allowedAt = 0;
    this.activeAt = now;
    if (now < this.allowedAt) timers.once(this.allowedAt - now, this, this.send, request);
    else this.send(request);
  }

  /** The reply has brought new times, and their ticks ask again when necessary. */
  answered(): void {
    timers.clear(this);
  }

  private send(request: () => void): void {
    timers.clear(this);
    this.activeAt = clock.now();
    this.allowedAt = this.activeAt + pauses[Math.min(this.sent++, pauses.length - 1)];
    request();
  }
}

const refreshes = new Map<number, Refresh>();

/** Requests fresh data when a countdown has run out. Throttled, so every tick may call it. */
export function refresh<C extends CommandName>(command: C, fields?: RequestFields<C>): void {
  const { id } = commands[command];
  if (!refreshes.has(id)) refreshes.set(id, new Refresh());
  refreshes.get(id)!.ask(() => send(command, fields));
}

/** The type of the action that announces a command's reply. */
export const replyType = (command: CommandName, socket = socketOf(command)): DataAction =>
  `${socket.command}${commands[command].id}`;

/** The type of the action that announces each second of a command's countdown. */
export const tickType = (command: CommandName): DataAction => `.queue${commands[command].id}`;

/** Lets a controller hear the replies of a command. Models are up to date by then. */
export function onReply<C extends CommandName>(worker: GraphWorker, command: C, handler: (reply: Reply<C>) => void): void {
  worker.on(replyType(command), handler);
}

/** Calls `ask` when a day begins. The list of activities arrives then: pushed, or requested because its times have run out. */
export function onNewDay(worker: GraphWorker, ask: () => void): void {
  onReply(worker, 'ACTIVITY_MAIN', ask);
}

/** Calls `ask` after a reconnection, because pushes and answers to requests that changed something may have been lost. */
export function onReconnection(worker: GraphWorker, ask: () => void): void {
  onReply(worker, 'USER_LOGIN', ({ status }) => status === 0 && sock.reconnecting && ask());
}

export function onTick(worker: GraphWorker, command: CommandName, handler: () => void): void {
  worker.on(tickType(command), handler);
}
