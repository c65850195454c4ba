import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { type CommandName, commands, decodeRequest, type Message, type MessageName } from '../../src/protocol';
import type { Account, Accounts } from '../accounts';
import type { Combatant } from '../battle/combatant';
import type { BattleServer } from '../battle/server';
import type { Outcome } from '../battle/table';
import { Allowance, type Peer, type Receiver } from '../connection';
import type { Lobby } from '../match';
import { Rooms } from '../rooms';
import { say } from '../speech';
import { socketAddress } from '../web';
import { type LoginRequest, loginReply, newRecord } from './account';
import { takeAdvertBonus } from './advertBonus';
import { combatantOf, finishBattle, opponentOf, seatingOf } from './battles';
import { day, periodOf } from './clock';
import { count } from './counters';
import { Dots } from './dots';
import { holdEveningDraws } from './events/evening';
import { type Context, type Realm, Refusal } from './feature';
import { handlers } from './features';
import type { Seating } from './modes/mode';
import { callToRoyales } from './modes/royale';
import { beginSession, endSession } from './online';
import { Player } from './player';
import { purchase } from './shop/purchases';
import { socialOf } from './social/friends';
import { foundUnion, settleResidents } from './social/residents';
import { passMidnight, welcome } from './welcome';

const login = 1001;
/** The account that holds what players have in common. No player can have this name. */
const common = '*';
const names = new Map<number, CommandName>(Object.entries(commands).map(([name, { id }]) => [id, name as CommandName]));

/** The accounts at play: logs players in, answers their commands and tells them what changes. */
export class GameServer implements Lobby {
  private readonly known = new Map<number, Player>();
  private readonly peers = new Map<Player, Peer>();
  /** Battles and matchmaking know a player by a word that only this server can make. */
  private readonly secret = randomBytes(32);
  readonly realm: Realm;
  private readonly residents: Set<number>;
  /** Records that somebody looked at and may have changed: they are saved when the command is done. */
  private readonly changed = new Set<Account>();
  private readonly dots = new Dots();
  private today: number;
  private later: { time: number; act: () => void }[] = [];

  constructor(
    private readonly accounts: Accounts,
    battles: BattleServer,
    now: () => number,
    random: () => number,
    private readonly guide: boolean,
  ) {
    this.realm = {
      now,
      random,
      battles,
      rooms: new Rooms(now, random),
      player: (uid) => this.player(uid),
      players: () => [...accounts.all()].flatMap(({ uid, name }) => (name === common ? [] : (this.player(uid) ?? []))),
      isResident: (uid) => this.residents.has(uid),
      shared: (name, create) => {
        const { account } = accounts.resident(common);
        account.game[name] ??= create();
        this.changed.add(account);
        return account.game[name] as ReturnType<typeof create>;
      },
      after: (time, act) => this.later.push({ time: now() + time, act }),
      save: (player) => {
        this.settle(player);
        this.dots.touch(player, now());
      },
      announce: (content) => {
        for (const player of this.peers.keys()) player.push('SYSTEM_BROADCAST', { content });
      },
      battleAddress: (player) =>
        `${socketAddress(this.peers.get(player) ?? { host: 'localhost' }, 'battle')}/${this.ticket(player.uid)}`,
      webAddress: (player, service) => {
        const { secure, host = 'localhost' } = this.peers.get(player) ?? {};
        return `${secure ? 'https' : 'http'}://${host}/${service}/${this.ticket(player.uid)}`;
      },
    };
    this.today = periodOf(day, now());
    this.residents = settleResidents(accounts, (uid) => this.player(uid));
    foundUnion(this.realm);
    callToRoyales(this.realm);
    holdEveningDraws(this.realm);
  }

  step() {
    const now = this.realm.now();
    this.turnDay();
    this.attempt('The red dots', () => this.dots.step(this.realm));
    const due = this.later.filter(({ time }) => time <= now);
    if (due.length === 0) return;
    this.later = this.later.filter(({ time }) => time > now);
    for (const { act } of due) this.attempt('Something planned', act);
  }

  /** Begins the new day for all who are online. Nothing may be answered in it before that. */
  private turnDay() {
    const today = periodOf(day, this.realm.now());
    if (today === this.today) return;
    this.today = today;
    for (const player of this.peers.keys()) {
      this.attempt('The new day', () => passMidnight({ player, realm: this.realm }));
      this.realm.save(player);
    }
  }

  ticket(uid: number) {
    return `${uid}-${createHmac('sha256', this.secret).update(String(uid)).digest('hex').slice(0, 32)}`;
  }

  /** Whose ticket it is; nothing for a forged one. */
  holder(ticket: string): number | undefined {
    const uid = Number.parseInt(ticket, 10);
    const [given, right] = [Buffer.from(ticket), Buffer.from(this.ticket(uid))];
    return given.length === right.length && timingSafeEqual(given, right) ? uid : undefined;
  }

  player(uid: number): Player | undefined {
    const account = this.accounts.get(uid);
    if (!account) return undefined;
    let player = this.known.get(uid);
    if (!player) {
      player = new Player(account, () => newRecord(account.name, this.guide));
      this.known.set(uid, player);
    }
    return player;
  }

  languageOf(uid: number) {
    const player = this.player(uid);
    return player && this.peers.get(player)?.language;
  }

  connect(peer: Peer): Receiver {
    const allowance = new Allowance(150, 40);
    let player: Player | undefined;
    return {
      receive: (frame) => {
        if (!allowance.take(this.realm.now())) return;
        const { id, message } = decodeRequest(frame);
        if (!message) return;
        this.turnDay();
        if (id === login) player = this.logIn(peer, message as LoginRequest);
        else if (player && this.peers.get(player) === peer) this.answer(player, peer, id, message);
      },
      closed: () => {
        if (player && this.peers.get(player) === peer) this.leave(player);
      },
    };
  }

  /** Hands on what other servers changed about a player. */
  settle(player: Player) {
    player.synchronise();
    this.accounts.save(player.account);
    for (const account of this.changed) this.accounts.save(account);
    this.changed.clear();
  }

  combatant(uid: number, fighttype: number, group: number): Combatant | string {
    const player = this.player(uid);
    return player ? combatantOf({ player, realm: this.realm }, fighttype, group) : '账号不存在';
  }

  opponent(model: Combatant, seated?: readonly number[]) {
    return opponentOf(this.realm, model, seated);
  }

  seating(fighttype: number, players: Seating['players']) {
    return seatingOf(this.realm, fighttype, players);
  }

  finish(uid: number, outcome: Outcome) {
    const player = this.player(uid);
    if (!player) return {};
    const result = finishBattle(player, outcome, this.realm);
    this.settle(player);
    this.dots.touch(player, this.realm.now());
    return result;
  }

  private logIn(peer: Peer, request: LoginRequest): Player | undefined {
    if (request.language) peer.language = request.language;
    const account = this.accounts.byToken(request.token);
    if (!account) {
      say(peer, 'USER_LOGIN', { status: 1, info: '登录已失效，请重新登录' });
      return undefined;
    }
    const player = this.player(account.uid)!;
    const other = this.peers.get(player);
    if (other && other !== peer) {
      say(other, 'MESSAGE_PUSH', { status: 1, info: '账号在其他地方登录' });
      other.close();
    }
    this.peers.set(player, peer);
    player.online = true;
    beginSession(player, this.realm.now());
    player.push = (command, fields) => say(peer, command, fields);
    const httpurl = this.realm.webAddress(player, 'match');
    say(peer, 'USER_LOGIN', loginReply(player, this.realm.now(), httpurl));
    player.remember();
    this.dots.renew(player, this.realm.now());
    welcome({ player, realm: this.realm });
    this.settle(player);
    return player;
  }

  /** Sells something for real money; the price and what it buys are checked against the tables. */
  buy(uid: number, kind: number, amount: number, id: number): boolean {
    const player = this.player(uid);
    const sold = player !== undefined && purchase({ player, realm: this.realm }, kind, amount, id);
    if (sold) this.settle(player);
    return sold;
  }

  /** Grants what the last result screen offered for an advert. */
  rewardAdvert(uid: number): boolean {
    const player = this.player(uid);
    const granted = player !== undefined && takeAdvertBonus({ player, realm: this.realm });
    if (granted) this.settle(player);
    return granted;
  }

  private leave(player: Player) {
    this.peers.delete(player);
    player.online = false;
    endSession(player, this.realm.now());
    player.push = () => {};
    socialOf(player).seen = this.realm.now();
    this.accounts.save(player.account);
  }

  /** A feature that fails takes nothing else with it. */
  private attempt(what: string, act: () => unknown): object | undefined {
    try {
      return act() as object | undefined;
    } catch (error) {
      if (error instanceof Refusal) return { status: 1, info: error.message };
      console.error(`${what} failed:`, error);
      return { status: 1, info: '服务器繁忙，请稍后再试' };
    }
  }

  private answer(player: Player, peer: Peer, id: number, message: Message<MessageName>) {
    const name = names.get(id);
    if (!name) return;
    const handler = handlers[name] as ((context: Context, request: object) => object | undefined) | undefined;
    const { diamond } = player.record;
    const reply = this.attempt(`Command ${name}`, () => handler?.({ player, realm: this.realm }, message)) ?? {};
    if (player.record.diamond < diamond) count(player, this.realm.now(), 'diamonds', diamond - player.record.diamond);
    say(peer, name, reply as never);
    this.settle(player);
    if (name === 'NEW_TIP') this.dots.renew(player, this.realm.now());
    this.dots.touch(player, this.realm.now());
  }
}
