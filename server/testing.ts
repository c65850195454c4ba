import {
  type CommandName,
  Currency,
  commands,
  decode,
  encode,
  type Message,
  type ReplyName,
  type RequestFields,
} from '../src/protocol';
import { DataBase } from '../src/tables';
import { loadTables } from '../src/tables/loadTables';
import { grant } from './game/player/items';
import type { Player } from './game/player/player';
import { gainExperience } from './game/player/progress';
import { seniorRank } from './game/shop/stock';
import { seeded } from './random';
import { createWorld, type World, type WorldOptions } from './world';

/** A world with a clock that the test sets, and the same random numbers every time. */
export function testWorld(options: WorldOptions = {}) {
  loadTables();
  const clock = { now: 1_800_000_000_000 };
  const world = createWorld({ now: () => clock.now, random: seeded(1), ...options });
  const pass = (time: number) => {
    for (const end = clock.now + time; clock.now < end; ) {
      clock.now += 50;
      world.step();
    }
  };
  return { world, clock, pass };
}

const host = 'test';

export async function fetchJson(world: World, url: string) {
  const reply = await world.request({ url, host });
  return JSON.parse(reply?.body ?? 'null');
}

/** A client's end of a socket. It collects all messages for the test to look at. */
export class TestSocket {
  readonly heard: { id: number; message: object }[] = [];
  closed = false;
  /** Whether the line is dead, though neither end knows it yet. */
  isDead = false;
  private readonly receiver;

  constructor(world: World, address: string) {
    this.receiver = world.connect(address, {
      host,
      send: (frame, arrived) => {
        if (this.isDead) return;
        const { id, message } = decode(frame);
        if (!message) throw new Error(`The server sent something unreadable as command ${id}`);
        this.heard.push({ id, message });
        arrived?.();
      },
      close: () => {
        this.closed = true;
      },
    });
  }

  send<C extends CommandName>(command: C, ...[fields]: RequestFields<C> extends undefined ? [] : [RequestFields<C>?]) {
    this.receiver.receive(encode(command, fields as RequestFields<C>));
  }

  sendBytes(frame: Uint8Array) {
    this.receiver.receive(frame);
  }

  /** Breaks the connection. */
  drop() {
    this.receiver.closed();
  }

  all<C extends CommandName>(command: C) {
    const { id } = commands[command];
    return this.heard.filter((frame) => frame.id === id).map((frame) => frame.message as Message<ReplyName<C>>);
  }

  last<C extends CommandName>(command: C) {
    return this.all(command).at(-1);
  }
}

export async function logInAs(world: World, account: string) {
  const { data } = await fetchJson(world, `/Index/qorToken?account=${account}&password=secret`);
  const entry = await fetchJson(world, `/Game/getServers?token=${data.token}&channel=local`);
  const socket = new TestSocket(world, entry.data.url);
  socket.send('USER_LOGIN', { token: data.token });
  const record = socket.last('USER_LOGIN')!;
  const match = (query: string) => {
    return fetchJson(world, `${record.httpurl.replace(`http://${host}`, '')}?serveruid=${record.serveruid}&sid=1&${query}`);
  };
  return { socket, record, match, uid: record.serveruid, token: data.token as string };
}

/** A player without a password, for tests with many players: checking a password takes a twentieth of a second. */
export function quickPlayer(world: World, name: string) {
  const token = world.accounts.newToken(world.accounts.resident(name).account);
  const socket = new TestSocket(world, 'ws://test/game');
  socket.send('USER_LOGIN', { token });
  return { socket, token, self: world.game.realm.player(socket.last('USER_LOGIN')!.serveruid)! };
}

/** Makes a player look as if they had played for weeks: with everything unlocked, every die, and money to spend. */
export function makeVeteran(world: World, player: Player) {
  const dice = DataBase.getTableByName('dice').map(({ articleid }) => ({ id: articleid, num: 30 }));
  const wealth = { gold: 250_000, diamond: 12_000, trophy: 1240, key: 24 } as const;
  const money = Object.entries(wealth).map(([name, num]) => ({ id: Currency[name as keyof typeof wealth], num }));
  grant(player, [...dice, ...money], world.game.realm.random);
  player.record.novicefightnum = 0;
  player.record.maxrank = Math.max(player.record.maxrank, seniorRank);
  reachLevel(player, 20);
}

export function reachLevel(player: Player, level: number) {
  while (player.record.level < level) gainExperience(player, player.record.nextexp);
}

/** A new veteran's name and token, as their browser remembers them. */
export async function veteran(world: World, username: string) {
  const { uid, token, socket } = await logInAs(world, username);
  socket.drop();
  makeVeteran(world, world.game.realm.player(uid)!);
  return { username, token };
}

/** Enters the battle that the match server has found, and reports it as loaded. With `sendtype` 1 the player only returns. */
export function enter(world: World, found: { socketurl: string; id: number }, uid: number, sendtype: 0 | 1 = 0) {
  const socket = new TestSocket(world, found.socketurl);
  socket.send('CROSS_PVP_ENTER', { id: found.id, serveruid: uid, sid: 1, sendtype });
  if (sendtype === 0) socket.send('CROSS_PVP_LOADING');
  return socket;
}
