import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import {
  askedAtStart,
  type CommandName,
  commands,
  decodeRequest,
  FightTypeEnum,
  type Message,
  type MessageName,
} from '../../src/protocol';
import type { Account, Accounts } from '../accounts';
import type { Combatant } from '../battle/combatant';
import type { BattleServer } from '../battle/server';
import type { Outcome } from '../battle/table';
import { type Peer, RateLimiters, type Receiver } from '../connection';
import type { Lobby } from '../match';
import { RecordOwner, type Records } from '../records';
import { Rooms } from '../rooms';
import type { Settings } from '../settingNames';
import { inLanguage, sendTranslated } from '../translation';
import { socketAddress } from '../web';
import { day, periodOf } from './clock';
import { Dots } from './dots';
import { holdEveningDraws } from './events/evening';
import { type Context, type Realm, Refusal, refuse } from './feature';
import { handlers } from './features';
import { declineFor, resumeInvitation, withdraw } from './friends/battleInvitations';
import { absenceOf, noteRunningDay, noteSeen } from './friends/friends';
import { admitResidents, createFirstUnions } from './friends/residents';
import { takeAdvertBonus } from './modes/advertBonus';
import { combatantOf, finishBattle, opponentOf, seatingOf } from './modes/battles';
import { endContests } from './modes/contest';
import type { Seating } from './modes/mode';
import { callToRoyales } from './modes/royale';
import { freeName, type LoginRequest, loginReply, newRecord, offerAnniversaryPoster } from './player/account';
import { beginSession, endSession } from './player/online';
import { Player } from './player/player';
import { beginDay, mailOldRewards, welcome } from './player/welcome';
import { purchase } from './shop/purchases';
import { endOldWishes } from './union/help';
import { answerWishes } from './union/swapOffers';
import { answerApplications } from './union/union';

/** A socket that has not logged in by then is closed. */
const timeToLogIn = 20_000;
/** Invitations wait this long for a player who disconnects: clients do so after every battle, and then still show them. */
const timeToReturn = 5000;
const retryAfter = 60_000;
const failure = { status: 1, info: '服务器繁忙，请稍后再试' };
const commandNames = new Map<number, CommandName>(Object.entries(commands).map(([name, { id }]) => [id, name as CommandName]));

/** Logs players in, answers their commands and tells them what changes. */
export class GameServer implements Lobby {
  private readonly known = new Map<number, Player>();
  private readonly peers = new Map<Player, Peer>();
  /** Signs the tickets by which battles and matchmaking recognise a player. */
  private readonly secret = randomBytes(32);
  readonly realm: Realm;
  private readonly residents = new Set<number>();
  /** Sockets without a player, with the time at which they are closed. */
  private readonly strangers = new Map<Peer, number>();
  /** Limits the log-ins of an account: each one writes twice, and an account may open any number of sockets. */
  private readonly logIns = new RateLimiters<number>(20, 1);
  private readonly dots = new Dots();
  private today: number;
  private timers: { time: number; act: () => void }[] = [];

  constructor(
    private readonly records: Records,
    private readonly accounts: Accounts,
    battles: BattleServer,
    now: () => number,
    random: () => number,
    private readonly guide: boolean,
    settings: Settings,
  ) {
    this.realm = {
      settings,
      now,
      random,
      battles,
      rooms: new Rooms(now, random),
      player: (uid) => this.player(uid),
      players: () => [...accounts.all()].flatMap(({ uid }) => this.player(uid) ?? []),
      peek: (look) => records.peek(look),
      online: () => [...this.peers.keys()],
      residents: () => [...this.residents].map((uid) => this.player(uid)!),
      isResident: (uid) => this.residents.has(uid),
      shared: (name, create) => records.of(RecordOwner.shared).get(name, create),
      collection: (kind) => records.of(kind),
      after: (time, act) => {
        const timer = { time: now() + time, act: records.carryOver(act) };
        records.afterCommit(() => this.timers.push(timer));
      },
      tellChanges: (player) => {
        this.synchronise(player);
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
    records.onChange = (owner) => {
      const player = this.known.get(Number(owner));
      if (player) this.dots.touch(player, now());
    };
    accounts.onLogIn = (uid) => {
      const player = this.known.get(uid);
      if (player) this.displace(player);
    };
    records.transaction(() => {
      for (const uid of admitResidents(accounts, (account) => this.admit(account))) this.residents.add(uid);
      createFirstUnions(this.realm);
      answerApplications(this.realm);
      answerWishes(this.realm);
    });
    callToRoyales(this.realm);
    for (const begin of [noteRunningDay, holdEveningDraws, endContests, endOldWishes])
      records.transaction(() => begin(this.realm));
  }

  step() {
    const now = this.realm.now();
    this.updateDay();
    for (const [peer, deadline] of this.strangers) {
      if (deadline > now) break;
      this.strangers.delete(peer);
      peer.close();
    }
    for (const player of this.dots.due(now)) this.attempt('The red dots', () => this.dots.tell({ player, realm: this.realm }));
    const due = this.timers.filter(({ time }) => time <= now);
    if (due.length === 0) return;
    this.timers = this.timers.filter(({ time }) => time > now);
    for (const { act } of due) {
      // A draw that could not be written must still take place, and it plans the next.
      if (this.attempt('Something planned', act) === failure) this.timers.push({ time: now + retryAfter, act });
    }
  }

  /** Begins the new day for all who are online. Must run before anything is answered on that day. */
  private updateDay() {
    const today = periodOf(day, this.realm.now());
    if (today === this.today) return;
    this.today = today;
    this.attempt('The new day', () => noteRunningDay(this.realm));
    for (const player of this.peers.keys()) {
      this.attempt('The new day', () => {
        beginDay({ player, realm: this.realm });
        this.realm.tellChanges(player);
      });
    }
  }

  /** Identifies a player to battles and matchmaking, until the account's next log-in with its password. */
  ticket(uid: number) {
    const signed = `${uid} ${this.accounts.get(uid)?.token}`;
    return `${uid}-${createHmac('sha256', this.secret).update(signed).digest('hex').slice(0, 32)}`;
  }

  /** Whose ticket it is; nothing for a forged one. */
  holder(ticket: string): number | undefined {
    const uid = Number.parseInt(ticket, 10);
    const [given, right] = [Buffer.from(ticket), Buffer.from(this.ticket(uid))];
    return given.length === right.length && timingSafeEqual(given, right) ? uid : undefined;
  }

  player(uid: number): Player | undefined {
    const account = this.accounts.get(uid);
    const player = account && this.playerOf(account);
    return player?.exists ? player : undefined;
  }

  private playerOf(account: Account): Player {
    if (!this.known.has(account.uid)) this.known.set(account.uid, new Player(account, this.records, this.realm.now));
    return this.known.get(account.uid)!;
  }

  /** The player of that account, created if the account has never played. */
  admit(account: Account): Player {
    const player = this.playerOf(account);
    player.part('record', () => newRecord(freeName(this.realm, account.name), this.guide));
    return player;
  }

  languageOf(uid: number) {
    const player = this.player(uid);
    return player && this.peers.get(player)?.language;
  }

  connect(peer: Peer): Receiver {
    let player: Player | undefined;
    const current = () => (player && this.peers.get(player) === peer ? player : undefined);
    const awaitLogIn = () => {
      if (!this.strangers.has(peer)) this.strangers.set(peer, this.realm.now() + timeToLogIn);
    };
    awaitLogIn();
    return {
      receive: (frame) => {
        const { id, message } = decodeRequest(frame);
        if (!message) return;
        this.updateDay();
        const before = current();
        if (id !== commands.USER_LOGIN.id) return before && this.answer(before, peer, id, message);
        const request = message as LoginRequest;
        const account = this.accounts.byToken(request.token);
        if (account && !this.logIns.of(account.uid).take(this.realm.now()))
          return sendTranslated(peer, 'USER_LOGIN', { status: 1, info: '操作太频繁，请稍后再试' });
        if (before) this.leave(before);
        player = this.logIn(peer, account, request);
        if (player) this.strangers.delete(peer);
        else awaitLogIn();
      },
      closed: () => {
        this.strangers.delete(peer);
        const last = current();
        if (last) this.leave(last);
      },
    };
  }

  /** Tells a player what has changed in their account record. */
  synchronise(player: Player) {
    player.synchronise();
  }

  combatant(uid: number, fighttype: number, group: number): Combatant | string {
    const player = this.player(uid);
    return player ? combatantOf({ player, realm: this.realm }, fighttype, group) : '账号不存在';
  }

  opponent(model: Combatant, fighttype: number = FightTypeEnum.PVP_FIGHT, seated?: readonly number[]) {
    return opponentOf(this.realm, model, fighttype, seated);
  }

  seating(fighttype: number, players: Seating['players']) {
    return seatingOf(this.realm, fighttype, players);
  }

  finish(uid: number, outcome: Outcome) {
    const player = this.player(uid);
    if (!player) return {};
    mailOldRewards({ player, realm: this.realm });
    const result = finishBattle(player, outcome, this.realm);
    this.realm.tellChanges(player);
    return result;
  }

  private logIn(peer: Peer, account: Account | undefined, { language, reconnect }: LoginRequest): Player | undefined {
    if (language) peer.language = language;
    const { maintenance } = this.realm.settings;
    if (!account || maintenance) {
      sendTranslated(peer, 'USER_LOGIN', { status: 1, info: maintenance || '登录已失效，请重新登录' });
      return undefined;
    }
    const player = this.playerOf(account);
    // A restarted client has left the room in which it waited, and lost the invitation that it showed.
    if (!reconnect) {
      this.realm.rooms.close(player.uid);
      declineFor(player);
    }
    this.displace(player);
    this.peers.set(player, peer);
    player.online = true;
    player.push = (command, fields) => sendTranslated(peer, command, fields);
    const refusal = this.attempt('A log-in', () => {
      this.admit(account);
      beginSession(player, this.realm.now());
      const httpurl = this.realm.webAddress(player, 'match');
      const activitytip = offerAnniversaryPoster({ player, realm: this.realm }) ? 0 : 1;
      sendTranslated(peer, 'USER_LOGIN', { ...loginReply(player, this.realm.now(), httpurl), activitytip });
      player.remember();
      welcome({ player, realm: this.realm });
      this.synchronise(player);
      if (reconnect) {
        for (const command of askedAtStart) sendTranslated(peer, command, this.reply(player, command) as never);
        resumeInvitation(this.realm, player);
      }
    });
    if (refusal) {
      sendTranslated(peer, 'USER_LOGIN', refusal);
      this.leave(player);
      return undefined;
    }
    this.dots.renew(player, this.realm.now());
    return player;
  }

  /** An account plays in one place at a time. */
  private displace(player: Player) {
    const peer = this.peers.get(player);
    if (!peer) return;
    sendTranslated(peer, 'MESSAGE_PUSH', { status: 1, info: '账号在其他地方登录' });
    this.leave(player);
    peer.close();
  }

  /** Sells something for real money; the price and what it buys are checked against the tables. */
  buy(uid: number, kind: number, amount: number, id: number): boolean {
    return this.deliver(uid, 'A purchase', (context) => purchase(context, kind, amount, id));
  }

  /** Grants what the last result screen offered for an advert. */
  rewardAdvert(uid: number): boolean {
    return this.deliver(uid, 'An advert bonus', takeAdvertBonus);
  }

  /** Answers a request to the account services. The caller has checked that it comes from that player. */
  serve<Answer extends object>(player: Player, act: (context: Context) => Answer) {
    let answer: Answer | undefined;
    const refusal = this.attempt('An account service', () => {
      answer = act({ player, realm: this.realm });
      this.synchronise(player);
    });
    return inLanguage(refusal ? { status: 1, msg: refusal.info } : { status: 0, ...answer }, this.languageOf(player.uid));
  }

  /** Hands out what was asked for outside the socket. Returns whether that succeeded. */
  private deliver(uid: number, what: string, handOut: (context: Context) => boolean): boolean {
    const player = this.player(uid);
    if (!player) return false;
    const refusal = this.attempt(what, () => {
      const context = { player, realm: this.realm };
      mailOldRewards(context);
      if (!handOut(context)) refuse('订单无效');
      this.synchronise(player);
    });
    return refusal === undefined;
  }

  private leave(player: Player) {
    this.peers.delete(player);
    player.online = false;
    player.push = () => {};
    this.attempt('A log-out', () => {
      endSession(player, this.realm.now());
      noteSeen({ player, realm: this.realm });
      withdraw(player);
      this.realm.after(timeToReturn, () => {
        // The player may have come back and left again since.
        if ((absenceOf(this.realm, player) ?? 0) >= timeToReturn) declineFor(player);
      });
    });
  }

  /** Runs `act` as one transaction. When it refuses or fails, nothing has happened, and this returns what to answer. */
  private attempt(what: string, act: () => unknown): typeof failure | undefined {
    try {
      this.records.transaction(act);
      return undefined;
    } catch (error) {
      if (error instanceof Refusal) return { status: 1, info: error.message };
      console.error(`${what} failed:`, error);
      return failure;
    }
  }

  private reply(player: Player, command: CommandName, request: object = {}): object {
    const handler = handlers[command] as ((context: Context, request: object) => object | undefined) | undefined;
    return handler?.({ player, realm: this.realm }, request) ?? {};
  }

  private answer(player: Player, peer: Peer, id: number, message: Message<MessageName>) {
    const name = commandNames.get(id);
    if (!name) return;
    const refusal = this.attempt(`Command ${name}`, () => {
      sendTranslated(peer, name, this.reply(player, name, message) as never);
      this.synchronise(player);
    });
    if (refusal) sendTranslated(peer, name, refusal as never);
    if (name === 'NEW_TIP') this.dots.renew(player, this.realm.now());
    else this.dots.touchIfStale(player, this.realm.now());
  }
}
