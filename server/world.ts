import { Accounts } from './accounts';
import { configTables } from './battle/configTables';
import { BattleServer } from './battle/server';
import { guarded, type Peer, RateLimiter, RateLimiters, type Receiver } from './connection';
import { devTools } from './dev';
import { systemTime } from './game/clock';
import { Special, specialToday } from './game/events/specials';
import { GameServer } from './game/server';
import { paymentOrder } from './game/shop/purchases';
import { Logins } from './logins';
import { MatchServer } from './match';
import { Records } from './records';
import type { Settings } from './settingNames';
import { settings } from './settings';
import { memoryStore, type Store } from './store';
import { createWeb, type WebHandler, type WebReply, type WebRequest } from './web';

export interface WorldOptions {
  /** Where the records are kept; in memory unless given. */
  store?: Store;
  /** The clock of all servers; tests set it by hand. */
  now?: () => number;
  random?: () => number;
  /** Whether new players get the tutorial. Otherwise they count as having finished it. */
  guide?: boolean;
  /** Replace those of the settings file. */
  settings?: Partial<Settings>;
  /** Opens the web addresses that help developing, below "/dev/". */
  dev?: boolean;
}

/**
 * All servers of the game without a network: frames and web requests go in and come out as values. The configuration
 * tables must have been read before one is made.
 */
export interface World {
  /** Connects a client to the socket with that address, as the log-in or the match server gave it. */
  connect(address: string, peer: Peer): Receiver;
  /** Answers a web request; nothing when the address is none of the game's. */
  request(request: WebRequest): Promise<WebReply | undefined>;
  /** Lets time pass: to be called every 50 ms or so. */
  step(): void;
  accounts: Accounts;
  records: Records;
  game: GameServer;
  battles: BattleServer;
}

/** Battle sockets per player: one is enough, the rest cover those that a phone dropped without closing. */
const battleSocketsEach = 4;

const nobody: Receiver = { receive: () => {}, closed: () => {} };

export function createWorld({
  store = memoryStore(),
  now = systemTime,
  random = Math.random,
  guide = false,
  dev = false,
  settings: changes,
}: WorldOptions = {}): World {
  const records = new Records(store);
  const accounts = new Accounts(records);
  const tables = configTables();
  const battles: BattleServer = new BattleServer(
    records,
    tables,
    random,
    (uid, outcome) => game.finish(uid, outcome),
    () => specialToday(game.realm) === Special.dressUp,
  );
  const game = new GameServer(records, accounts, battles, now, random, guide, { ...settings, ...changes });
  const match = new MatchServer(game, battles, now, random);

  const orderLimits = new RateLimiters<number>(100, 5);
  // Clients that wait for a battle ask once a second. At this rate nobody finds a room by trying codes.
  const matchLimits = new RateLimiters<number>(30, 3);

  const order: WebHandler = (query, request) => {
    const account = accounts.byToken(query('token'));
    if (account) request.language = game.languageOf(account.uid) ?? request.language;
    const [kind, amount, id] = ['rechargetype', 'amount', 'libaoid'].map((name) => Number(query(name)));
    const sold = account !== undefined && orderLimits.of(account.uid).take(now()) && game.buy(account.uid, kind, amount, id);
    return sold
      ? { status: 0, message: '', data: paymentOrder(game.player(account.uid)!, amount, id) }
      : { status: 1, message: '订单无效' };
  };
  const tools = dev ? devTools(game) : {};
  const web = createWeb(accounts, new Logins(accounts, now), game, ([first, ticket]): WebHandler | undefined => {
    if (first === 'dev' && Object.hasOwn(tools, ticket))
      return (query, request) => records.transaction(() => tools[ticket](query, request));
    if (first === 'order') return order;
    if (first !== 'match' && first !== 'bonus') return undefined;
    return (query, request) => {
      const uid = game.holder(ticket ?? '');
      if (uid === undefined || uid !== Number(query('serveruid'))) return { status: 1, info: '登录已失效，请重新登录', data: {} };
      if (first === 'bonus') return { status: game.rewardAdvert(uid) ? 0 : 1 };
      request.language = game.languageOf(uid) ?? request.language;
      if (!matchLimits.of(uid).take(now())) return { status: 1, info: '操作太频繁，请稍后再试', data: {} };
      return records.transaction(() => match.answer(uid, query, request));
    };
  });

  /** Each player's sockets to the battle server, oldest first. */
  const battleSockets = new Map<number, Set<Peer>>();

  function connectToBattle(ticket: string, peer: Peer): Receiver {
    const uid = game.holder(ticket);
    if (uid === undefined) {
      peer.close();
      return nobody;
    }
    const own = battleSockets.get(uid) ?? new Set();
    battleSockets.set(uid, own.add(peer));
    for (const old of [...own].slice(0, -battleSocketsEach)) old.close();
    peer.language = game.languageOf(uid);
    const { token } = accounts.get(uid)!;
    const receiver = battles.connect(uid, peer);
    return {
      receive: (frame) =>
        accounts.get(uid)!.token === token ? records.transaction(() => receiver.receive(frame)) : peer.close(),
      closed() {
        own.delete(peer);
        receiver.closed();
      },
    };
  }

  return {
    accounts,
    records,
    game,
    battles,
    connect(address, socket) {
      const [kind, ticket] = address
        .replace(/^wss?:\/\/[^/]*/, '')
        .split(/[/?]/)
        .filter(Boolean);
      // Frames are sent only after the transaction that produced them has been committed.
      const peer: Peer = {
        ...socket,
        send: (frame, arrived) => records.afterCommit(() => socket.send(frame, arrived)),
        close: () => records.afterCommit(() => socket.close()),
      };
      if (kind === 'game') return guarded(game.connect(peer), peer, new RateLimiter(150, 40), now);
      return guarded(connectToBattle(kind === 'battle' ? (ticket ?? '') : '', peer), peer, new RateLimiter(60, 20), now);
    },
    request: web,
    step: () => {
      battles.step(now());
      game.step();
    },
  };
}
