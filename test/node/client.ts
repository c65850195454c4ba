import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { grant } from '../../server/game/player/items';
import type { Player } from '../../server/game/player/player';
import { seeded } from '../../server/random';
import { createWorld, type World, type WorldOptions } from '../../server/world';
import * as dev from '../../src/dev';
import { clock, files, Node, type Point, pointer, timers } from '../../src/engine';
import { app, factories, type ModuleName } from '../../src/framework';
import { platform } from '../../src/framework/data';
import { fsock, sock, userInfo } from '../../src/model';
import {
  type CommandName,
  commandById,
  commands,
  decode,
  decodeRequest,
  encodeReply,
  type Fields,
  frameId,
  type ReplyName,
  type RequestFields,
} from '../../src/protocol';
import { setUp } from '../../src/setUp';
import { loadTables } from '../../src/tables/loadTables';
import { notices, offers } from '../notices';
import { codeFetched } from './imports';

const resources = fileURLToPath(new URL('../../build/res/', import.meta.url));
const frame = 1000 / 60;

/** A text or name that the player sees, a node, or a place on the stage. */
type Target = string | Node | Point;

const placeOf = (target: Target): Point =>
  typeof target === 'string' || target instanceof Node ? dev.middleOf(dev.find(target)) : target;

/** One direction of a connection. What is sent first arrives first, even if the line was slower then. */
class Line {
  private readonly inFlight: (() => void)[] = [];
  private freeAt = 0;

  constructor(
    private readonly client: { delay?: () => number },
    private readonly deliverFast: (deliver: () => void) => void,
  ) {}

  carry(arrive: () => void): void {
    this.inFlight.push(arrive);
    const deliver = () => {
      while (this.inFlight.includes(arrive)) this.inFlight.shift()!();
    };
    const { delay } = this.client;
    this.freeAt = delay ? Math.max(this.freeAt, clock.now() + delay()) : 0;
    if (delay) timers.once(this.freeAt - clock.now(), {}, deliver);
    else this.deliverFast(deliver);
  }

  loseAll(): void {
    this.inFlight.length = 0;
  }
}

/** All servers, with a clock of their own. They outlive the clients that play on them. */
export class TestServers {
  /** Every test begins on the same day, at noon local time. */
  time = new Date(2027, 0, 15, 12).getTime();
  readonly world: World;

  constructor(options?: WorldOptions) {
    loadTables('zh', resources);
    this.world = createWorld({ random: seeded(7), ...options, now: () => Math.floor(this.time) });
  }
}

/**
 * The client and its servers in one process: no network, no browser, no real time. For another client in the same file call
 * `vi.resetModules()` and import this file again.
 */
export class TestClient {
  /** Ids of the commands that the client has sent and of those it has received, in order. */
  readonly sent: number[] = [];
  readonly received: number[] = [];
  /** The last message sent with each command. */
  readonly asked = new Map<number, unknown>();
  /** Nobody answers while this is set. */
  isOffline = false;
  /** The servers hear and answer, but nothing of it arrives while this is set. */
  isDeaf = false;
  /** What the server hands out as the page. */
  page = '';
  /** A slow line: the milliseconds that the next message or request takes, each way. */
  delay?: () => number;
  /** What closes each open connection, with the line that carries its answers. */
  private readonly connections = new Map<() => void, Line>();
  private readonly requests = new Set<Promise<unknown>>();

  /**
   * A player who reloads the page comes back to the same servers. Offers stay away, and notices unless asked for: they would
   * cover what is tested.
   */
  constructor(
    readonly servers = new TestServers(),
    hasNotices = false,
  ) {
    setUp();
    for (const name of hasNotices ? offers : notices) factories.get(name).startFactory = () => {};
    clock.takeOver(servers.time);
    loadTables('zh', resources);
    files.read = async (address) => new Uint8Array(readFileSync(resources + address.split('?')[0]));
    platform.openSocket = (url) => this.connect(url) as WebSocket;
    platform.addScript = (url, done) => this.runScript(url, done);
    platform.fetch = (url) => this.fetch(url);
  }

  get world(): World {
    return this.servers.world;
  }

  /** The player as the game server knows them. */
  get player(): Player {
    return this.world.game.realm.player(userInfo.serveruid)!;
  }

  start(module: ModuleName, ...args: unknown[]): void {
    factories.get(module).startFactory(...args);
  }

  async enterHall(): Promise<void> {
    this.start('StartFactory');
    await this.until('HallTool');
    await this.pass(1000);
  }

  /** Opens a window and waits until it has come to rest. */
  async open(module: ModuleName, panel: string, ...args: unknown[]): Promise<void> {
    await factories.get(module).prepare();
    this.start(module, ...args);
    await this.until(panel);
    await this.pass(500);
  }

  /** Hands items out as an event would, and lets them arrive. */
  async give(...items: { id: number; num: number }[]): Promise<void> {
    grant(this.player, items, () => 0.5);
    this.world.game.synchronise(this.player);
    await this.pass(300);
  }

  /** Lets a message arrive as if the server had sent it. */
  tell<C extends CommandName>(command: C, fields: Fields<ReplyName<C>>): void {
    const { id, message } = decode(encodeReply(command, fields));
    const { socket } = commands[command] as { socket?: string };
    (socket === 'battle' ? fsock : sock).update2(id, message!);
  }

  /** The last message that was sent with a command. */
  lastSent<C extends CommandName>(command: C): RequestFields<C> | undefined {
    return this.asked.get(commands[command].id) as RequestFields<C>;
  }

  timesSent(command: CommandName): number {
    return this.sent.filter((id) => id === commands[command].id).length;
  }

  /** Names of the commands that the client sends because of `act`, without heartbeats. */
  async sentBy(act: () => unknown, time = 300): Promise<CommandName[]> {
    const before = this.sent.length;
    await act();
    await this.pass(time);
    const names = this.sent.slice(before).map((id) => commandById(id)!.name);
    return names.filter((name) => name !== 'HEART_BEAT');
  }

  /** Lets time pass frame by frame. Between two frames, pending promises can settle. */
  async pass(ms: number): Promise<void> {
    for (let time = 0; time < ms; time += frame) {
      await codeFetched();
      this.servers.time += frame;
      clock.advance(frame);
      this.world.step();
      await new Promise(setImmediate);
      await Promise.all(this.requests);
    }
  }

  /** Waits until the player sees a text, or a node of that name. */
  async until(what: string, longest = 20_000): Promise<void> {
    for (let time = 0; !this.sees(what); time += 100) {
      if (time > longest) throw new Error(`"${what}" does not appear. There are: ${dev.texts().join(' | ')}`);
      await this.pass(100);
    }
  }

  sees = (what: string): boolean => this.count(what) > 0;
  count = (what: string): number => dev.findAll(what).length;

  /** Taps what the player sees under a text or name, as soon as it is there and has come to rest. */
  async tap(what: string): Promise<void> {
    await this.until(what);
    await this.pass(300);
    dev.tap(what);
    await this.pass(300);
  }

  /** Moves a finger from one thing or place to another within a fifth of a second, and lets go. */
  async drag(from: Target, to: Target): Promise<void> {
    const [start, end] = [from, to].map(placeOf);
    const steps = 12;
    pointer.down(start.x, start.y);
    for (let step = 1; step <= steps; step++) {
      await this.pass(frame);
      pointer.move(start.x + ((end.x - start.x) * step) / steps, start.y + ((end.y - start.y) * step) / steps);
    }
    pointer.up(end.x, end.y);
    await this.pass(300);
  }

  /** Shows a page of the hall, named by its `HallCollection` number. */
  turnTo(page: number): void {
    factories.get('HallFactory').dispatchAction('.scene.function.select', [page, false]);
  }

  /** Takes away every window, reveal and message, so that the next test begins in the bare hall. */
  async closeWindows(): Promise<void> {
    app.toppopUpManager.removeAll();
    app.popUpManager.removeAll();
    app.topEffectLayer.clear();
    await this.pass(500);
  }

  /** Gives up the battle, which is not possible while it opens, and returns to the hall. */
  async leaveBattle(): Promise<void> {
    await this.pass(7000);
    for (const step of ['btnGiveUp', '确定']) await this.tap(step);
    await this.until('战斗统计');
    await this.tap('确定');
    await this.pass(1000);
  }

  /** Cuts every connection. Answers on their way are lost. */
  cut(): void {
    for (const [close, answers] of [...this.connections]) {
      answers.loseAll();
      close();
    }
  }

  /** Does something whose answers are lost with the connection, and reconnects. */
  async loseAnswers(act: () => unknown): Promise<void> {
    this.isDeaf = true;
    await act();
    await this.pass(300);
    this.cut();
    this.isDeaf = false;
    await this.tap('重新连接');
    await this.pass(1000);
  }

  private connect(url: string): Partial<WebSocket> {
    const socket: { -readonly [Name in keyof WebSocket]?: WebSocket[Name] } = { readyState: 0 };
    const there = new Line(this, (deliver) => deliver());
    const back = new Line(this, setImmediate);
    const call = (name: 'onopen' | 'onclose' | 'onmessage', event: object = {}) =>
      back.carry(() => (socket[name] as ((event: object) => void) | undefined)?.(event));
    const close = () => {
      if (!this.connections.delete(close)) return;
      socket.readyState = 3;
      receiver.closed();
      call('onclose');
    };
    const send = (data: Uint8Array, arrived?: () => void) => {
      this.received.push(frameId(data));
      if (this.isDeaf) return;
      call('onmessage', { data: data.slice().buffer });
      if (arrived) back.carry(arrived);
    };
    const receiver = this.world.connect(url, { host: 'localhost', send, close });
    this.connections.set(close, back);
    socket.close = close;
    socket.send = (data) => {
      const bytes = data as Uint8Array;
      const { id, message } = decodeRequest(bytes);
      this.sent.push(id);
      this.asked.set(id, message);
      const copy = bytes.slice();
      there.carry(() => this.connections.has(close) && receiver.receive(copy as never));
    };
    if (this.isOffline) setImmediate(close);
    else {
      socket.readyState = 1;
      call('onopen');
    }
    return socket;
  }

  private async fetch(url: string): Promise<Response> {
    const { pathname, search } = new URL(url, 'http://localhost');
    await this.roundTrip();
    if (this.isOffline) throw new TypeError('Failed to fetch');
    if (pathname === '/') return new Response(this.page);
    const reply = await this.wait(this.world.request({ url: pathname + search, host: 'localhost' }));
    return new Response(reply?.body, { status: reply ? 200 : 404 });
  }

  /** Waits for the delay of both ways at once, before the request is answered. */
  private async roundTrip(): Promise<void> {
    const { delay } = this;
    if (delay) await new Promise<void>((arrive) => timers.once(delay() + delay(), {}, arrive));
  }

  /** The game's clock stands still until the request is answered: passwords take real time to check. */
  private wait<Result>(request: Promise<Result>): Promise<Result> {
    const waiting = request.finally(() => this.requests.delete(waiting));
    this.requests.add(waiting);
    return waiting;
  }

  /** What a script element does with the answer to a JSONP request. */
  private runScript(url: string, done: () => void): object {
    const script = {};
    const run = async () => {
      const reply = this.isOffline ? undefined : await this.world.request({ url: `/${url}`, host: 'localhost' });
      const [, callback, body] = /^(\w+)\((.*)\)$/s.exec(reply?.body ?? '') ?? [];
      platform.currentScript = () => script;
      if (callback) (globalThis as unknown as Record<string, (reply: unknown) => void>)[callback](JSON.parse(body));
      platform.currentScript = () => null;
      done();
    };
    this.roundTrip().then(() => this.wait(new Promise(setImmediate).then(run)));
    return script;
  }
}
