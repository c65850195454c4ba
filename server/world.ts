import { type Account, Accounts } from './accounts';
import { BattleServer } from './battle/server';
import { battleTables } from './battle/tables';
import type { Peer, Receiver } from './connection';
import { devTools } from './dev';
import { Special, specialToday } from './game/events/specials';
import { GameServer } from './game/server';
import { MatchServer } from './match';
import { memoryStore, type Store } from './store';
import { createWeb, type WebHandler, type WebReply, type WebRequest } from './web';

export interface WorldOptions {
  /** Where accounts are kept; in memory unless given. */
  store?: Store<Account>;
  /** The clock of everything; tests turn it by hand. */
  now?: () => number;
  random?: () => number;
  /** New players are guided; without it they count as having seen it all. */
  guide?: boolean;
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
  close(): Promise<void>;
  game: GameServer;
  battles: BattleServer;
}

const nobody: Receiver = { receive: () => {}, closed: () => {} };

export function createWorld({
  store = memoryStore(),
  now = Date.now,
  random = Math.random,
  guide = false,
  dev = false,
}: WorldOptions = {}): World {
  const accounts = new Accounts(store);
  const tables = battleTables();
  const battles: BattleServer = new BattleServer(
    tables,
    random,
    (uid, outcome) => game.finish(uid, outcome),
    () => specialToday(game.realm) === Special.dressUp,
  );
  const game = new GameServer(accounts, battles, now, random, guide);
  const match = new MatchServer(game, battles, now, random);

  const order: WebHandler = (query) => {
    const account = accounts.byToken(query('token'));
    const [kind, amount, id] = ['rechargetype', 'amount', 'libaoid'].map((name) => Number(query(name)));
    const sold = account !== undefined && game.buy(account.uid, kind, amount, id);
    return sold
      ? { status: 0, message: '', data: { amount, rechargetype: kind, libaoid: id } }
      : { status: 1, message: '订单无效' };
  };
  const tools = dev ? devTools(game) : {};
  const web = createWeb(accounts, ([first, ticket]): WebHandler | undefined => {
    if (first === 'dev' && Object.hasOwn(tools, ticket)) return tools[ticket];
    if (first === 'order') return order;
    if (first !== 'match' && first !== 'bonus') return undefined;
    return (query, request) => {
      const uid = game.holder(ticket ?? '');
      if (uid === undefined || uid !== Number(query('serveruid'))) return { status: 1, info: '登录已失效，请重新登录', data: {} };
      if (first === 'bonus') return { status: game.rewardAdvert(uid) ? 0 : 1 };
      request.language = game.languageOf(uid) ?? request.language;
      return match.answer(uid, query, request);
    };
  });

  return {
    game,
    battles,
    connect(address, peer) {
      const [kind, ticket] = address
        .replace(/^wss?:\/\/[^/]*/, '')
        .split(/[/?]/)
        .filter(Boolean);
      if (kind === 'game') return game.connect(peer);
      const uid = kind === 'battle' ? game.holder(ticket ?? '') : undefined;
      if (uid !== undefined) {
        peer.language = game.languageOf(uid);
        return battles.connect(uid, peer);
      }
      peer.close();
      return nobody;
    },
    request: web,
    step: () => {
      battles.step(now());
      game.step();
    },
    close: () => store.flush(),
  };
}
