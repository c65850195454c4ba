import { type CommandName, decodeRequest, encodeReply, type Fields, type Message, type ReplyName } from '../../src/protocol';
import { Allowance, type Peer, type Receiver } from '../connection';
import { Battle } from './battle';
import { Bot } from './bot';
import type { Combatant } from './combatant';
import { damageOf, snapshot } from './messages';
import { loading, type Mode } from './modes';
import { type MoveRequest, moveDice, powerUp } from './moves';
import { rules } from './rules';
import type { Side } from './side';
import type { BattleTables } from './tables';

/** How a battle ended for one player. */
export interface Outcome {
  fighttype: number;
  won: boolean;
  /** Lives taken from the other side. */
  crowns: number;
  /** Lives that were left. */
  lives: number;
  rounds: number;
  seconds: number;
  /** A battle between friends who met by a room code. */
  room: boolean;
  rival?: Combatant;
  damage: Fields<'Dicefightblood'>[];
}

export interface TableOptions {
  id: number;
  room: number;
  mode: Mode;
  players: (Combatant & { botSkill?: number })[];
  tables: BattleTables;
  random: () => number;
  /** Hands out what the battle earned, and returns what the result screen shows of it. */
  finish: (uid: number, outcome: Outcome) => Partial<Fields<'Gameover'>>;
}

interface Seat {
  side: Side;
  bot?: Bot;
  peer?: Peer;
  loaded: boolean;
  started: boolean;
  allowance: Allowance;
}

/** Seats people and bots at a battle: lets them in, carries their moves, and waits for those who dropped. */
export class Table {
  readonly id: number;
  readonly room: number;
  readonly battle: Battle;
  private readonly seats: Seat[];
  private ready = false;
  private age = 0;
  private lonely = 0;
  private overFor = 0;
  private results?: Map<Side, Fields<'Gameover'>>;

  constructor(private readonly options: TableOptions) {
    this.id = options.id;
    this.room = options.room;
    this.battle = new Battle({
      ...options,
      tell: (side, command, fields) => this.tell(side, command, fields),
      watched: (side) => this.seatOf(side).peer !== undefined,
    });
    this.seats = this.battle.sides.map((side, index) => {
      const seat: Seat = { side, loaded: false, started: false, allowance: new Allowance(40, 15) };
      const { botSkill } = options.players[index];
      if (botSkill !== undefined) {
        seat.bot = new Bot(side, this.handsOf(seat), botSkill);
        seat.loaded = seat.started = true;
      }
      return seat;
    });
  }

  get hasBot() {
    return this.seats.some((seat) => seat.bot);
  }

  get over() {
    return this.battle.over;
  }

  /** Nobody can want anything of this table any more. */
  get abandoned() {
    return this.overFor > 60_000;
  }

  seated(uid: number) {
    return this.seats.some((seat) => !seat.bot && seat.side.player.uid === uid);
  }

  step() {
    this.age += rules.step;
    if (this.over) {
      this.overFor += rules.step;
      return;
    }
    const people = this.seats.filter((seat) => !seat.bot);
    this.lonely = people.length === 0 || people.some((seat) => seat.peer) ? 0 : this.lonely + rules.step;
    if (this.lonely > rules.deserted) {
      for (const seat of people) seat.side.life = 0;
      this.battle.over = true;
    }
    if (!this.ready && (this.age > rules.loading || people.every((seat) => seat.loaded))) {
      this.ready = true;
      this.age = 0;
      for (const seat of people) if (seat.loaded) this.tell(seat.side, 'CROSS_PVP_LOADING', loading(this.battle));
    }
    // The opening of one player may take longer than that of the other.
    const waiting = people.some((seat) => seat.loaded && !seat.started) && this.age < 12_000;
    if (this.ready && !this.battle.running && !waiting) this.battle.start();
    for (const seat of this.seats) seat.bot?.step();
    this.battle.step();
    if (this.battle.over) this.finish();
  }

  /** Seats a connection; one that the player had before is closed. */
  enter(uid: number, peer: Peer, again: boolean) {
    const seat = this.seats.find(({ bot, side }) => !bot && side.player.uid === uid);
    if (!seat) return undefined;
    if (seat.peer && seat.peer !== peer) seat.peer.close();
    seat.peer = peer;
    // Whoever comes late skips the opening, and asks once more when he has loaded.
    const late = this.battle.running || this.over;
    this.tell(seat.side, 'CROSS_PVP_ENTER', snapshot(seat.side, late && !again ? 1 : 0));
    const result = this.results?.get(seat.side);
    if (result) this.tell(seat.side, 'CROSS_PVP_RESULT', result);
    return {
      receive: (frame) => this.receive(seat, frame),
      closed: () => {
        if (seat.peer === peer) seat.peer = undefined;
      },
    } satisfies Receiver;
  }

  /** Sends everybody away, with a word of why. */
  dismiss(info: string) {
    for (const { side } of this.seats) this.tell(side, 'MESSAGE_PUSH', { status: 1, info });
  }

  private receive(seat: Seat, frame: Uint8Array) {
    if (!seat.allowance.take(this.battle.now)) return;
    const { id, message } = decodeRequest(frame);
    if (message) this.commands[id]?.(seat, message as never);
  }

  private readonly commands: Record<number, (seat: Seat, message: never) => void> = {
    2002: (seat) => {
      seat.loaded = true;
      if (this.ready) this.tell(seat.side, 'CROSS_PVP_LOADING', loading(this.battle));
    },
    2003: (seat) => {
      if (!this.ready) return;
      seat.loaded = seat.started = true;
      this.tell(seat.side, 'CROSS_PVP_START', { status: 0 });
    },
    2004: (seat, request: Message<'Synfightdicesend'>) => {
      if (!this.move(seat, request)) this.tell(seat.side, 'CROSS_PVP_SYN_DICE', { status: 1 });
    },
    2005: (seat, request: Message<'Sytechnologysend'>) => {
      if (!this.powerUp(seat, request.id)) this.tell(seat.side, 'CROSS_PVP_SYN_SCIENCE', { status: 1 });
    },
    2009: (seat) => {
      if (!this.battle.running || this.over) return;
      seat.side.surrendered = true;
      seat.side.life = 0;
      this.battle.over = true;
      this.finish();
    },
    2014: (seat, request: Message<'CommonSend'>) => this.emote(seat, request.id),
  };

  private handsOf(seat: Seat) {
    return {
      move: (request: MoveRequest) => this.move(seat, request),
      powerUp: (id: number) => this.powerUp(seat, id),
      emote: (id: number) => this.emote(seat, id),
    };
  }

  private move(seat: Seat, request: MoveRequest) {
    const reply = moveDice(seat.side, request);
    if (reply) this.tellAll(seat, 'CROSS_PVP_SYN_DICE', (flag) => ({ ...reply, flag }));
    this.battle.flush();
    return reply !== undefined;
  }

  private powerUp(seat: Seat, id: number) {
    const reply = powerUp(seat.side, id);
    if (reply) this.tellAll(seat, 'CROSS_PVP_SYN_SCIENCE', (flag) => ({ ...reply, flag }));
    return reply !== undefined;
  }

  private emote(seat: Seat, id: number) {
    const { battle } = this;
    if (!seat.side.player.emotes.includes(id) && !battle.tables.phrases(battle.mode.coop).includes(id)) return;
    for (const other of this.seats) if (other !== seat) this.tell(other.side, 'CROSS_PVP_CHAT', { status: 0, id });
  }

  private finish() {
    const { battle } = this;
    const [first, second] = battle.sides;
    if (second && first.life <= 0 === second.life <= 0) {
      // Both fell in the same moment, or neither did: who killed more has won.
      const winner =
        first.life === second.life ? (first.kills >= second.kills ? first : second) : first.life > second.life ? first : second;
      winner.life = Math.max(1, winner.life);
      if (winner.rival) winner.rival.life = 0;
    }
    this.results = new Map(this.seats.map(({ side, bot }) => [side, this.resultOf(side, bot !== undefined)]));
    for (const [side, result] of this.results) this.tell(side, 'CROSS_PVP_RESULT', result);
  }

  private resultOf(side: Side, bot: boolean): Fields<'Gameover'> {
    const { rival, player } = side;
    const outcome: Outcome = {
      fighttype: this.battle.mode.fighttype,
      won: side.life > 0,
      crowns: rival ? rules.lives - Math.max(0, rival.life) : 0,
      lives: Math.max(0, side.life),
      rounds: this.battle.round,
      seconds: this.battle.seconds,
      room: this.room > 0,
      rival: rival?.player,
      damage: damageOf(side),
    };
    return {
      life: Math.max(0, side.life),
      level: player.level,
      rank: player.rank,
      playername: player.name,
      avatar: player.avatar,
      fightblood: outcome.damage,
      tolife: Math.max(0, rival?.life ?? 0),
      tolevel: rival?.player.level,
      torank: rival?.player.rank,
      toplayername: rival?.player.name,
      toavatar: rival?.player.avatar,
      tofightblood: rival && damageOf(rival),
      tosurrender: rival?.surrendered ? 1 : 0,
      fighttype: outcome.fighttype,
      roomtype: outcome.room ? 1 : 0,
      ...(bot ? {} : this.options.finish(player.uid, outcome)),
    } as Fields<'Gameover'>;
  }

  private seatOf(side: Side) {
    return this.seats[this.battle.sides.indexOf(side)];
  }

  private tell<C extends CommandName>(side: Side, command: C, fields: Fields<ReplyName<C>>) {
    this.seatOf(side).peer?.send(encodeReply(command, fields));
  }

  private tellAll<C extends CommandName>(actor: Seat, command: C, fields: (flag: 0 | 1) => Fields<ReplyName<C>>) {
    for (const seat of this.seats) if (seat.peer) this.tell(seat.side, command, fields(seat === actor ? 0 : 1));
  }
}
