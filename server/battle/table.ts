import {
  type CommandName,
  commandById,
  decodeRequest,
  encodeReply,
  type Fields,
  Owner,
  type ReplyName,
} from '../../src/protocol';
import type { Peer, Receiver } from '../connection';
import { sendTranslated } from '../translation';
import { Battle } from './battle';
import { Bot } from './bot';
import type { Combatant } from './combatant';
import type { ConfigTables } from './configTables';
import { loading, snapshot } from './messages';
import type { Earned, Mode } from './modes';
import { type Actor, handlers } from './playerCommands';
import { rules } from './rules';
import type { Side } from './side';

/** How a battle ended for one player. */
export interface Outcome {
  fighttype: number;
  /** When the players were brought together. */
  began: number;
  won: boolean;
  /** Lives taken from the other side, and lives that were left. */
  crowns: number;
  lives: number;
  rounds: number;
  kills: number;
  summons: number;
  bosses: number;
  seconds: number;
  keys: number;
  /** What the rankings of this mode count. */
  score: number;
  /** Everybody in the battle, the best first; `place` is 0 for those who still fight. */
  standings: { player: Combatant; place: number; score: number }[];
  /** Whether the player was found idle in a co-op battle, and whether they rightly reported a partner who was. */
  idle: boolean;
  spared: boolean;
  /** A battle between friends who met by a room code. */
  room: boolean;
  rival?: Combatant;
  /** Whether the rival's totals lack this battle: results are handed out one by one. */
  isRivalUncounted: boolean;
}

export interface TableOptions {
  id: number;
  /** Code of the friend room that it comes from; 0 for a matched battle. */
  room: number;
  mode: Mode;
  players: (Combatant & { botSkill?: number })[];
  config: ConfigTables;
  random: () => number;
  now: number;
  isDressedUp?: boolean;
  /** Puts a battle into a certain state before anybody enters, or when it begins. */
  prepare?: (battle: Battle) => void;
  begin?: (battle: Battle) => void;
  /** Called when the battlefield opens. From then on nobody can call the battle off. */
  opened?: () => void;
  /** Called at the end of the battle, with the players who have lost it. */
  ended?: (losers: number[]) => void;
  /** The combo skills of a player whose dice are only picked at the table. */
  combosOf?: (player: Combatant, diceids: number[]) => Combatant['comboSkills'];
  /** Hands out what the battle earned, and returns what the result screen shows of it. */
  finish: (uid: number, outcome: Outcome) => Earned;
}

export interface Seat {
  side: Side;
  actor: Actor;
  bot?: Bot;
  peer?: Peer;
  /** Spectators who see the battle from this seat. */
  watchers: Set<Peer>;
  loaded: boolean;
  /** Whether the client has been told that the battlefield is open. */
  isToldReady: boolean;
  started: boolean;
  /** The frame with the result, for a player who comes back after the end. */
  result?: Uint8Array;
  /** Whether the result has reached the player, or a later one has. */
  hasSeenResult?: boolean;
}

/** How long a battle is kept after its end for players who reconnect, and for those who have not seen their result. */
const stay = 60_000;
const longestStay = 86_400_000;

const isResultUnseen = ({ bot, result, hasSeenResult }: Seat) => !bot && result !== undefined && !hasSeenResult;

/** Connects people and bots to a battle: lets them in, passes on their moves, and waits for those who lost their connection. */
export class Table {
  readonly id: number;
  readonly room: number;
  readonly battle: Battle;
  readonly seats: Seat[];
  /** Whether the battlefield is shown. Players may then act, while the monsters wait for the opening animations to end. */
  ready = false;
  private age = 0;
  private desertedFor = 0;
  private overFor = 0;

  constructor(private readonly options: TableOptions) {
    this.id = options.id;
    this.room = options.room;
    this.battle = new Battle({
      ...options,
      tell: (side, command, fields) => this.tell(side, command, fields),
      isWatched: (side) => this.isWatched(side),
    });
    options.prepare?.(this.battle);
    this.seats = this.battle.sides.map((side, index) => {
      const { botSkill } = options.players[index];
      const isBot = botSkill !== undefined;
      const actor = this.actorOf(side);
      const bot = isBot ? new Bot(side, actor, botSkill) : undefined;
      return { side, actor, bot, watchers: new Set(), loaded: isBot, isToldReady: false, started: isBot };
    });
  }

  get fighttype() {
    return this.battle.mode.fighttype;
  }

  get hasBot() {
    return this.seats.some((seat) => seat.bot);
  }

  get watchers() {
    return this.seats.reduce((sum, seat) => sum + seat.watchers.size, 0);
  }

  get over() {
    return this.battle.over;
  }

  /** The battle has been over for so long that the table can be dropped. */
  get expired() {
    return this.overFor > (this.seats.some(isResultUnseen) ? longestStay : stay);
  }

  /** Whether that player still fights here. */
  seated(uid: number) {
    return this.seats.some(({ bot, side }) => !bot && !side.out && side.player.uid === uid);
  }

  /** Whether that player has yet to see the result of this battle. */
  hasUnseenResult(uid: number) {
    return this.seats.some((seat) => isResultUnseen(seat) && seat.side.player.uid === uid);
  }

  /** Marks the result as seen by that player. */
  markResultSeen(uid: number) {
    for (const seat of this.seats) if (seat.result && seat.side.player.uid === uid) seat.hasSeenResult = true;
  }

  step() {
    this.age += rules.step;
    if (this.over) {
      this.overFor += rules.step;
      return;
    }
    this.open();
    for (const seat of this.seats) if (!seat.side.out) seat.bot?.step();
    this.battle.step();
    this.handOutResults();
  }

  /** Seats a connection; one that the player had before is closed. */
  enter(uid: number, peer: Peer, again: boolean): Receiver | undefined {
    const seat = this.seats.find(({ bot, side }) => !bot && side.player.uid === uid);
    if (!seat) return undefined;
    if (seat.peer && seat.peer !== peer) seat.peer.close();
    seat.peer = peer;
    seat.isToldReady = false;
    // A client that enters after moves are allowed skips the opening, and enters again when it has loaded. The result is sent
    // only then: the connection may break before the player could see it.
    const late = this.ready && !again;
    peer.send(encodeReply('CROSS_PVP_ENTER', snapshot(seat.side, late ? 1 : 0)));
    if (seat.result && !late) peer.send(seat.result, () => this.markResultSeen(uid));
    return {
      receive: (frame) => this.receive(seat, frame),
      closed: () => {
        if (seat.peer === peer) seat.peer = undefined;
      },
    };
  }

  /** Tells a client that the battlefield is open. One that is still loading then knows that it misses moves. */
  tellReady(seat: Seat) {
    if (seat.isToldReady) return;
    seat.isToldReady = true;
    this.tell(seat.side, 'CROSS_PVP_LOADING', loading(this.battle));
  }

  /** Adds a spectator. */
  watch(peer: Peer, place = 0): Receiver {
    const seat = this.seats[place];
    seat.watchers.add(peer);
    peer.send(encodeReply('CROSS_PVP_ENTER', snapshot(seat.side, 0)));
    return { receive: () => {}, closed: () => seat.watchers.delete(peer) };
  }

  /** Kicks all players, with this text. */
  dismiss(info: string) {
    for (const { peer } of this.seats) if (peer) sendTranslated(peer, 'MESSAGE_PUSH', { status: 1, info });
  }

  /** Hands out the results of all who are done. */
  handOutResults() {
    for (const seat of this.seats) {
      if (!seat.side.out || seat.result) continue;
      const earned = seat.bot ? {} : this.options.finish(seat.side.player.uid, this.outcomeOf(seat.side));
      const { command, fields } = this.battle.mode.result(seat.side, earned);
      seat.result = encodeReply(command, fields as never);
      this.send(seat, seat.result, () => this.markResultSeen(seat.side.player.uid));
    }
    if (this.over) this.options.ended?.(this.battle.sides.filter(({ life }) => life <= 0).map(({ player }) => player.uid));
  }

  /** Begins the battle when everybody is there, or when those present have waited long enough. */
  private open() {
    const people = this.seats.filter((seat) => !seat.bot);
    this.desertedFor = people.length === 0 || people.some((seat) => seat.peer) ? 0 : this.desertedFor + rules.step;
    if (this.desertedFor > rules.deserted) {
      for (const seat of people) seat.side.life = 0;
      this.battle.end();
    }
    if (this.battle.running) return;
    if (!this.ready && (this.age > rules.loading || people.every((seat) => seat.loaded))) {
      this.ready = true;
      this.age = 0;
      for (const seat of people) this.tellReady(seat);
      this.options.opened?.();
    }
    // The opening of one player may take longer than that of the other.
    const waiting = people.some((seat) => seat.loaded && !seat.started) && this.age < rules.opening;
    if (!this.ready || waiting) return;
    this.battle.start();
    this.options.begin?.(this.battle);
  }

  private receive(seat: Seat, frame: Uint8Array) {
    const { id, message } = decodeRequest(frame);
    const command = commandById(id);
    if (command && message) handlers[command.name]?.(this, seat, message as never);
  }

  private actorOf(side: Side): Actor {
    return {
      tellAll: (command, fields) => {
        for (const other of side.pair) this.tell(other, command, fields(other === side ? Owner.self : Owner.oppo));
      },
      side,
    };
  }

  private outcomeOf(side: Side): Outcome {
    const { battle, rival } = side;
    return {
      fighttype: battle.mode.fighttype,
      began: this.options.now,
      won: side.life > 0,
      crowns: rival ? rules.lives - Math.max(0, rival.life) : 0,
      lives: Math.max(0, side.life),
      rounds: battle.round,
      kills: side.kills,
      summons: side.summons,
      bosses: side.bosses,
      seconds: battle.seconds,
      keys: battle.keys,
      score: battle.mode.score(side),
      standings: battle.sides
        .map((one) => ({ player: one.player, place: one.place, score: battle.mode.score(one) }))
        .sort((a, b) => a.place - b.place || b.score - a.score),
      idle: side.judgedIdle,
      spared: side.reported && rival?.judgedIdle === true && !side.judgedIdle,
      room: this.room > 0,
      rival: rival?.player,
      isRivalUncounted: this.seats.some((seat) => seat.side === rival && (seat.bot || !seat.result)),
    };
  }

  private isWatched(side: Side) {
    const seat = this.seatOf(side);
    return seat.peer !== undefined || seat.watchers.size > 0;
  }

  private seatOf(side: Side) {
    return this.seats[this.battle.sides.indexOf(side)];
  }

  private tell<C extends CommandName>(side: Side, command: C, fields: Fields<ReplyName<C>>) {
    if (this.isWatched(side)) this.send(this.seatOf(side), encodeReply(command, fields));
  }

  private send(seat: Seat, frame: Uint8Array, arrived?: () => void) {
    seat.peer?.send(frame, arrived);
    for (const watcher of seat.watchers) watcher.send(frame);
  }
}
