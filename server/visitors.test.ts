/*
 * Checks that no single visitor can overload the server, lock out others or pass for somebody
 * else. Most tests talk to a world in memory, whose replies are there as soon as a message is sent
 * and whose clock moves only when the test calls `pass` or sets it; limits that depend on time
 * therefore give the same result in every run. The tests of the host open real ports and
 * connections instead, since they are about pings, proxy headers and pipelining.
 */
import { once } from 'node:events';
import { get, type IncomingMessage, type OutgoingHttpHeaders } from 'node:http';
import { connect } from 'node:net';
import { json } from 'node:stream/consumers';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { Currency, encode } from '../src/protocol';
import { DataBase } from '../src/tables';
import { befriend } from './game/friends/friends';
import { grant } from './game/player/items';
import { largestCount } from './game/player/limits';
import { startServer } from './host';
import { Logins } from './logins';
import { memoryStore } from './store';
import { fetchJson, logInAs, makeVeteran, quickPlayer, TestSocket, testWorld } from './testing';

describe('one visitor', () => {
  it('cannot own more of an item than a message can carry', () => {
    const { world } = testWorld();
    const { socket, self, token } = quickPlayer(world, 'ann');
    const [{ articleid }] = DataBase.getTableByName('dice');
    const fortune = [Currency.gold, Currency.diamond, articleid].map((id) => ({ id, num: largestCount - 5 }));
    // Each amount is five short of the limit and granted twice, so the sum would far exceed it;
    // the count has to stop exactly at the limit.
    grant(self, [...fortune, ...fortune], Math.random);
    // Logs in again because the first reply still holds the amounts from before the grant.
    socket.send('USER_LOGIN', { token });
    socket.send('DICE_LIST');
    expect(socket.last('USER_LOGIN')).toMatchObject({ status: 0, gold: largestCount, diamond: largestCount });
    expect(socket.last('DICE_LIST')!.dicelist.map(({ hasnum }) => hasnum)).toContain(largestCount);
  });

  it('cannot flood the battle server with requests or try out room codes', async () => {
    const { world, pass } = testWorld();
    const { uid, match } = await logInAs(world, 'ann');
    const socket = new TestSocket(world, `ws://test/battle/${world.game.ticket(uid)}`);
    // The clock stands still during the loop, so no allowance can refill: of 1,000 requests fewer
    // than 100 may be answered.
    for (let roomid = 0; roomid < 1000; roomid++) socket.send('CROSS_WATCH_FIGHT_ENTER', { roomid });
    expect(socket.heard.length).toBeLessThan(100);
    const tryRoom = async () => (await match('roomid=123456&roomtype=2')).info;
    // These tries only use up the allowance. The next is told that it comes too often, and one
    // second later the answer is again that the room does not exist.
    for (let tries = 0; tries < 50; tries++) await tryRoom();
    expect(await tryRoom()).toBe('操作太频繁，请稍后再试');
    pass(1000);
    expect(await tryRoom()).toBe('房间不存在');
  });

  it('is slowed down after wrong passwords, without delaying the owner of the account', async () => {
    const { world, pass } = testWorld();
    // The first log-in under a name opens its account and sets the password. Without it, the
    // thief's first guess would do so.
    await logInAs(world, 'ann');
    const logIn = async (visitor: string, password: string) => {
      const reply = await world.request({ url: `/Index/qorToken?account=ann&password=${password}`, host: 'test', visitor });
      return JSON.parse(reply!.body).info;
    };
    const guesses = await Promise.all(Array.from({ length: 380 }, (_, guess) => logIn('thief', `guess${guess}`)));
    // Only five guesses are told that account or password is wrong; the other 375 learn nothing
    // about theirs.
    expect(guesses.filter((info) => info === '账号或密码错误')).toHaveLength(5);
    // The thief is refused even with the right password, while the owner gets in at the same
    // moment: failures count against the visitor, not the account. An empty `info` means success.
    expect([await logIn('thief', 'secret'), await logIn('owner', 'secret')]).toEqual(['操作太频繁，请稍后再试', '']);
    pass(11_000);
    expect(await logIn('thief', 'secret')).toBe('');
  });

  // A visitor who hangs up at once has no address any more.
  it.each(['192.0.2.1', ''])('cannot open accounts without end from address "%s"', async (visitor) => {
    const names = new Set(['ann']);
    // `add` returns the set, which is truthy, so a log-in records the name and yields the token.
    const accounts = { has: (name: string) => names.has(name), logIn: async (name: string) => names.add(name) && 'token' };
    // With a clock that stays at 0, no allowance ever comes back.
    const logins = new Logins(accounts as never, () => 0);
    for (let opened = 0; opened < 600; opened++) await logins.check(visitor, `new${opened}`, 'secret');
    // Ann and 500 new names: the last 100 of the 600 attempts open nothing.
    expect(names.size).toBe(501);
    // The limit concerns new accounts only. The same visitor still reaches an existing one, and
    // another visitor can open one.
    const others = [logins.check(visitor, 'ann', 'secret'), logins.check('newcomer', 'ben', 'secret')];
    expect(await Promise.all(others)).toEqual([{ token: 'token' }, { token: 'token' }]);
  });

  it('keeps nobody else waiting with a flood of log-ins', () => {
    const store = memoryStore();
    // The spy passes each call on to the real store, so the world works as usual while its writes
    // are counted.
    const write = vi.fn(store.write);
    const { world, pass } = testWorld({ store: { ...store, write } });
    const [{ token }, ben] = [quickPlayer(world, 'ann'), quickPlayer(world, 'ben')];
    // Forgets the writes that creating the two players has caused.
    write.mockClear();
    const sockets = Array.from({ length: 50 }, () => new TestSocket(world, 'ws://test/game'));
    // 7,500 log-ins with a valid token while the clock stands still.
    for (const socket of sockets) for (let time = 0; time < 150; time++) socket.send('USER_LOGIN', { token });
    // Each write waits for the disk, and everybody with it.
    expect(write.mock.calls.length).toBeLessThan(100);
    ben.socket.send('HEART_BEAT');
    expect(ben.socket.last('HEART_BEAT')).toBeDefined();
    pass(1000);
    // The flood must not shut the player out for good: after a second, one of the same sockets can
    // log in.
    sockets[49].send('USER_LOGIN', { token });
    expect(sockets[49].last('USER_LOGIN')!.status).toBe(0);
  });

  it('leaves no stale socket, ticket or online player behind', async () => {
    const { world, pass } = testWorld();
    const silent = new TestSocket(world, 'ws://test/game');
    const [ann, ben, cem] = [await logInAs(world, 'ann'), await logInAs(world, 'ben'), await logInAs(world, 'cem')];
    // Ann's socket now belongs to ben, which replaces his own socket and leaves ann without one.
    ann.socket.send('USER_LOGIN', { token: ben.token });
    // A new token for cem ends his earlier log-in, and with it the socket and the match address
    // that came from it.
    await fetchJson(world, '/Index/qorToken?account=cem&password=secret');
    pass(25_000);
    // In this order: never logged in, in use by ben, replaced, outdated. Only the second may stay
    // open.
    expect([silent, ann.socket, ben.socket, cem.socket].map(({ closed }) => closed)).toEqual([true, false, true, true]);
    expect(world.game.realm.online().map(({ uid }) => uid)).toEqual([ben.uid]);
    expect(await cem.match('type=0&state=0&groupid=0')).toMatchObject({ info: '登录已失效，请重新登录' });
  });

  it('is matched in the mirror mode only with players who bought the same ticket', async () => {
    const { world } = testWorld();
    const states: number[] = [];
    // The order matters. Ben comes after ann and would be paired with her if tickets were ignored,
    // but he gets state 0 and waits; cem has ben's ticket and gets state 1, which puts both into a
    // battle.
    for (const [name, type] of Object.entries({ ann: 0, ben: 1, cem: 1 })) {
      const { socket, uid, match } = await logInAs(world, name);
      makeVeteran(world, world.game.realm.player(uid)!);
      socket.send('ACTIVE_MIRROR_BUY', { type });
      states.push((await match('type=2&state=0&groupid=0')).data.state);
    }
    expect(states).toEqual([0, 0, 1]);
    expect(world.game.realm.online().map(({ uid }) => !!world.battles.of(uid))).toEqual([false, true, true]);
  });

  it('cannot open an account under another player’s name', () => {
    const { world } = testWorld();
    quickPlayer(world, 'ann').socket.send('UPDATE_USER_NAME', { str: 'Queen' });
    // The account name "Queen" is still free, but ann's player already bears it as a display name,
    // so the newcomer's gets a number.
    expect(quickPlayer(world, 'Queen').self.record.playername).toBe('Queen2');
  });

  it('has names and messages delivered untranslated and on one line', () => {
    const { world } = testWorld();
    // This name means "gold" and is also a word of the game, so it would be translated if it were
    // taken for one of the server's own texts.
    const [ann, ben] = [quickPlayer(world, '金币'), quickPlayer(world, 'ben')];
    for (const { self } of [ann, ben]) makeVeteran(world, self);
    befriend(ann.self, ben.self);
    // The texts are written in simplified Chinese, so a wrong translation shows only to a reader
    // of another language.
    ben.socket.send('USER_LOGIN', { token: ben.token, language: 3 });
    // Each of these signs takes two UTF-16 units, 120 in all, and the message has to arrive whole.
    const dice = '🎲'.repeat(60);
    for (const content of ['确定', `up${'\n'.repeat(50)}down`, dice])
      ann.socket.send('FRIEND_CHAT_SEND', { touid: ben.self.uid, content });
    ben.socket.send('UNION_PLAYER_INFO', { lid: ann.self.uid });
    expect(ben.socket.last('UNION_PLAYER_INFO')!.name).toBe('金币');
    const said = (socket: TestSocket) =>
      socket.all('FRIEND_CHAT_PUSH').map(({ chatinfo: chat }) => `${chat!.playername}: ${chat!.content}`);
    // Fifty line breaks have become one space; otherwise one message could push all others off the
    // screen.
    expect(said(ben.socket)).toEqual(['金币: 确定', '金币: up down', `金币: ${dice}`]);
    ann.socket.send('DICE_GROUP_NAME_CHANGE', { name: '确定', lineup: 0 });
    expect(ann.socket.last('DICE_GROUP_NAME_CHANGE')!.name).toBe('确定');
  });
});

describe('the host', () => {
  const pingTime = 100;

  async function start() {
    // Port 0 lets the system choose a free port, which is then read from the host's address. The
    // host is closed even if the test fails.
    const host = await startServer({ port: 0, pingTime });
    onTestFinished(() => host.close());
    return { ...host, port: Number(new URL(host.address).port) };
  }

  it('logs out a player whose connection is dead', async () => {
    // The pings wait for the test: a slow log-in must not count as a dead connection.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    onTestFinished(() => void vi.useRealTimers());
    const { world, port } = await start();
    const { token, self, socket } = quickPlayer(world, 'ann');
    // Leaves the connection below as the only one that can keep the player online.
    socket.drop();
    // Without automatic pongs the connection stays open but silent, like one whose other end has
    // vanished.
    const dead = new WebSocket(`ws://127.0.0.1:${port}/game`, { autoPong: false });
    await once(dead, 'open');
    dead.send(encode('USER_LOGIN', { token }));
    await once(dead, 'message');
    vi.advanceTimersByTime(pingTime);
    await once(dead, 'ping');
    expect(self.online).toBe(true);
    // The first interval sent a ping and the player stayed online; the second finds it unanswered,
    // 200 ms after the start.
    vi.advanceTimersByTime(pingTime);
    // The closing passes through real sockets, so its effect does not show at once.
    await vi.waitFor(() => expect(self.online).toBe(false), 20_000);
  });

  /** The reply to a request that has passed a proxy on this machine. */
  async function ask(port: number, path: string, headers: OutgoingHttpHeaders) {
    const [reply] = (await once(get({ port, path, headers }), 'response')) as [IncomingMessage];
    return (await json(reply)) as { info: string; data: { url: string } };
  }

  it.each([
    ['localhost:8080', undefined, 'ws://localhost:8080/game'],
    ['dice.example:8443', 'https://dice.example:8443/?lang=en', 'wss://dice.example:8443/game'],
    ['localhost:8080', 'https://dice.example/', 'wss://dice.example/game'],
    ['dice.example', 'https://portal.example/', 'ws://dice.example/game'],
  ])('gives a socket address that the browser can reach: host %s, page %s, socket %s', async (host, referer, url) => {
    const { world, port } = await start();
    const { token } = quickPlayer(world, 'ann');
    // The page decides on ws or wss if its host is the requested one, and replaces the host if
    // that is only localhost. In the last case both are public and differ, so the request's host
    // stands.
    expect((await ask(port, `/Game/getServers?token=${token}`, { host, ...(referer && { referer }) })).data.url).toBe(url);
  });

  it('tells visitors behind a proxy apart, and ignores addresses that they add themselves', async () => {
    const { port } = await start();
    const logIn = async (visitor: string, password: string) =>
      (await ask(port, `/Index/qorToken?account=ann&password=${password}`, { 'x-forwarded-for': visitor })).info;
    await logIn('192.0.2.1', 'secret');
    // A proxy appends the address it has seen, so only the last entry counts. The first entries
    // change with every guess, yet all five fall on the same visitor.
    for (const guess of [1, 2, 3, 4, 5]) await logIn(`192.0.2.${guess}, 192.0.2.99`, `guess${guess}`);
    expect(await logIn('192.0.2.1, 192.0.2.99', 'secret')).toBe('操作太频繁，请稍后再试');
    // This address stood first in one of the guesses, and must not be blamed for it.
    expect(await logIn('192.0.2.1', 'secret')).toBe('');
  });

  it('closes a connection with too many pipelined requests, but answers a few', async () => {
    const { port } = await start();
    const answersTo = async (count: number) => {
      // The server may cut the connection while requests are still being written; without a
      // listener that error would end the test.
      const socket = connect(port, '127.0.0.1').on('error', () => {});
      const request = (connection: string) =>
        `GET /update/filetable1.txt HTTP/1.1\r\nHost: test\r\nConnection: ${connection}\r\n\r\n`;
      // Sends everything in one go. The last request asks to close, so the promise below also
      // resolves when all are answered.
      socket.write(request('keep-alive').repeat(count - 1) + request('close'));
      let heard = '';
      await new Promise((closed) => socket.on('data', (part) => (heard += part)).on('close', closed));
      return heard.split('200 OK').length - 1;
    };
    expect(await answersTo(200)).toBeLessThan(10);
    expect(await answersTo(3)).toBe(3);
  });
});

it('goes on answering after its clock was set back', async () => {
  const { world, clock } = testWorld();
  const { socket } = await logInAs(world, 'ann');
  // One hour back: time spans measured across this change come out negative, and the heartbeat
  // must be answered all the same.
  clock.now -= 3_600_000;
  socket.send('HEART_BEAT');
  expect(socket.last('HEART_BEAT')).toBeDefined();
});
