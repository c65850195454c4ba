import { FightTypeEnum, MatchRequest, MatchState, RoomRequest } from '../src/protocol';
import { DataBase } from '../src/tables';
import type { Combatant } from './battle/combatant';
import { type Mode, modeOf } from './battle/modes';
import type { BattleServer } from './battle/server';
import type { Seating } from './game/modes/mode';
import type { Rooms } from './rooms';
import { socketAddress, type WebRequest } from './web';

/** What matchmaking asks of the game server. */
export interface Lobby {
  /** The player as they enter a battle of that type, or the reason why they may not. */
  combatant(uid: number, fighttype: number, group: number): Combatant | string;
  /** A bot of about the player's strength, other than those already seated. */
  opponent(player: Combatant, fighttype: number, seated: readonly number[]): Combatant & { botSkill: number };
  /** What a fight type changes about its players: some deal out dice, or make them equally strong. */
  seating(fighttype: number, players: Seating['players']): Seating;
  ticket(uid: number): string;
  realm: { rooms: Rooms };
}

interface Seeker {
  player: Combatant;
  fighttype: number;
  seen: number;
  /** When a bot is taken if nobody else has come. */
  botAt: number;
}

/** Clients ask every second. A player who has been silent for longer may have closed the page, and is not matched. */
const presenceTimeout = 2000;
/** After a silence of this length, a search counts as a new one. */
const searchTimeout = 6000;

/** Two people meet in a ranked battle only if their ranks differ by no more than this. Others meet a bot. */
const ranksApart = 3;

const roomFights: number[] = [FightTypeEnum.PVP_FIGHT, FightTypeEnum.PVE_FIGHT];

/** A line-up with more support than damage. Two of them are never paired for a co-op battle. */
function isSupporter({ dice }: Combatant): boolean {
  const rows = dice.flatMap(({ id }) => DataBase.getElementById('dice', id) ?? []);
  return rows.reduce((lead, { output, auxiliary }) => lead + output - auxiliary, 0) <= 0;
}

export class MatchServer {
  private readonly seekers = new Map<number, Seeker>();

  constructor(
    private readonly lobby: Lobby,
    private readonly battles: BattleServer,
    private readonly now: () => number,
    private readonly random: () => number,
  ) {}

  private get rooms() {
    return this.lobby.realm.rooms;
  }

  answer(uid: number, query: (name: string) => string, request: WebRequest): object {
    this.forget();
    const number = (name: string) => Number.parseInt(query(name), 10) || 0;
    const [fighttype, group, code, roomtype] = ['type', 'groupid', 'roomid', 'roomtype'].map(number);

    if (roomtype === RoomRequest.check) {
      const room = this.rooms.find(code);
      return room ? success({ type: room.fighttype }) : failure('房间不存在');
    }
    if (number('state') === MatchRequest.cancel) {
      this.cancel(uid);
      // The player may have been seated since they last asked, or the answer that says so is still on its way.
      this.battles.callOff(uid, this.now(), '对方已取消，请重新匹配');
      return success({ state: MatchState.waiting });
    }
    const mode = modeOf(fighttype);
    if (!mode) return failure('暂未开放');
    if (!this.battles.of(uid)) {
      const player = this.lobby.combatant(uid, fighttype, group);
      if (typeof player === 'string') return failure(player);
      if (roomtype !== RoomRequest.enter) this.seek(mode, player, number('robot') === 1);
      else if (!roomFights.includes(fighttype)) return failure('暂未开放');
      else if (code === 0) return success({ state: MatchState.waiting, roomid: this.host(uid, fighttype, group) });
      else {
        const refusal = this.join(mode, player, code);
        if (refusal) return failure(refusal);
      }
    }
    const table = this.battles.of(uid);
    if (!table) return success({ state: MatchState.waiting });
    // The client would open the battlefield of the mode that it has asked for.
    if (table.fighttype !== fighttype) return failure('已经匹配上');
    return success({
      state: MatchState.found,
      socketurl: `${socketAddress(request, 'battle')}/${this.lobby.ticket(uid)}`,
      id: table.id,
      roomid: table.room,
      topariserverid: 1,
      wssid: 1,
      robot: table.hasBot ? 1 : 0,
      groupid: group,
    });
  }

  /** Seats the player with others who seek the same, or with bots when nobody comes. */
  private seek(mode: Mode, player: Combatant, wantsBot: boolean) {
    const { fighttype, seats } = mode;
    const now = this.now();
    const old = this.seekers.get(player.uid);
    const botAt = old?.fighttype === fighttype ? old.botAt : now + 4000 + this.random() * 3000;
    const others = wantsBot ? [] : [...this.seekers.values()].filter((other) => this.suits(other, player, fighttype));
    this.rooms.close(player.uid);
    this.seekers.set(player.uid, { player, fighttype, seen: now, botAt });

    const players = [player, ...others.map((other) => other.player)].slice(0, seats);
    if (players.length < seats && now < botAt && !wantsBot) return;
    const uids = () => players.map(({ uid }) => uid);
    while (players.length < seats) players.push(this.lobby.opponent(player, fighttype, uids()));
    this.seat(mode, players);
  }

  private suits({ player: other, fighttype, seen }: Seeker, player: Combatant, wanted: number): boolean {
    if (fighttype !== wanted || other.uid === player.uid || this.battles.of(other.uid)) return false;
    if (this.now() - seen > presenceTimeout) return false;
    if (other.stake !== player.stake) return false;
    if (fighttype === FightTypeEnum.PVP_FIGHT && Math.abs(other.rank - player.rank) > ranksApart) return false;
    return fighttype !== FightTypeEnum.PVE_FIGHT || !isSupporter(player) || !isSupporter(other);
  }

  /** Opens or keeps the player's room and returns its code. */
  private host(uid: number, fighttype: number, group: number): number {
    this.seekers.delete(uid);
    return this.rooms.keep(uid, fighttype, group).code;
  }

  /** Seats the player in a room, or returns the reason for a refusal. */
  private join(mode: Mode, player: Combatant, code: number): string | undefined {
    const room = this.rooms.find(code);
    if (!room || this.battles.of(room.owner)) return '房间不存在';
    if (room.owner === player.uid) return '不能加入自己的房间';
    if (room.fighttype !== mode.fighttype) return '房间类型错误';
    const owner = this.lobby.combatant(room.owner, room.fighttype, room.group);
    if (typeof owner === 'string') return '房间不存在';
    this.seat(mode, [owner, player], code);
    return undefined;
  }

  /** Opens the battle; the other players learn of it with their next poll. */
  private seat(mode: Mode, players: (Combatant & { botSkill?: number })[], room = 0) {
    const { players: seated, ...more } = this.lobby.seating(mode.fighttype, players);
    this.battles.open(mode, seated, this.now(), { room, ...more });
    for (const { uid } of players) this.cancel(uid);
  }

  private cancel(uid: number) {
    this.seekers.delete(uid);
    this.rooms.close(uid);
  }

  private forget() {
    for (const [uid, { seen }] of this.seekers) if (this.now() - seen > searchTimeout) this.seekers.delete(uid);
  }
}

const success = (data: object) => ({ status: 0, info: '', data });
const failure = (info: string) => ({ status: 1, info, data: {} });
