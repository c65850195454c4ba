import { type Combatant, noBoost } from './battle/combatant';
import { type Mode, modeOf } from './battle/modes';
import type { BattleServer } from './battle/server';
import { socketAddress, type WebRequest } from './web';

/** What matchmaking asks of the game server. */
export interface Lobby {
  /** The player as he enters a battle of that type, or the reason why he may not. */
  combatant(uid: number, fighttype: number, group: number): Combatant | string;
  /** Somebody of about his strength for the time when nobody else is there. */
  opponent(player: Combatant, fighttype: number): Combatant & { botSkill: number };
  /** Deals out dice where the fight type does: everybody gets the same ones. */
  dealt(fighttype: number): Combatant['dice'] | undefined;
  ticket(uid: number): string;
}

interface Seeker {
  uid: number;
  fighttype: number;
  group: number;
  since: number;
  seen: number;
  /** How long he waits for a person. */
  patience: number;
}

interface Room {
  code: number;
  fighttype: number;
  owner: Seeker;
}

interface Found {
  table: ReturnType<BattleServer['open']>;
  group: number;
  until: number;
}

/** A seeker asks every second; one who has stopped asking is gone. */
const silence = 6000;
const roomLife = 10 * 60_000;
const roomFights = [0, 1];

export class MatchServer {
  private readonly seekers = new Map<number, Seeker>();
  private readonly rooms = new Map<number, Room>();
  /** Battles that were found, until both players have heard of them. */
  private readonly found = new Map<number, Found>();

  constructor(
    private readonly lobby: Lobby,
    private readonly battles: BattleServer,
    private readonly now: () => number,
    private readonly random: () => number,
  ) {}

  answer(uid: number, query: (name: string) => string, request: WebRequest): object {
    this.forget();
    const number = (name: string) => Number.parseInt(query(name), 10) || 0;
    const [fighttype, group, code] = [number('type'), number('groupid'), number('roomid')];
    const roomtype = number('roomtype');

    if (roomtype === 2) {
      const room = this.rooms.get(code);
      return room ? success({ type: room.fighttype }) : failure('房间不存在');
    }
    if (number('state') === 1) {
      this.cancel(uid);
      return success({ state: 0 });
    }
    const found = this.found.get(uid);
    if (found && !found.table.over) return success(this.handOver(uid, found, request));

    const mode = modeOf(fighttype);
    if (!mode) return failure('暂未开放');
    const player = this.lobby.combatant(uid, fighttype, group);
    if (typeof player === 'string') return failure(player);
    const running = this.battles.of(uid);
    if (running) return success(this.handOver(uid, { table: running, group, until: 0 }, request));

    if (roomtype === 1) return this.room(uid, fighttype, group, code, player, request);

    const seeker = this.seek(uid, fighttype, group);
    const waited = this.now() - seeker.since;
    const other = mode.seats > 1 && !number('robot') ? this.partnerOf(seeker) : undefined;
    if (other) {
      const partner = this.lobby.combatant(other.uid, fighttype, other.group);
      if (typeof partner !== 'string') return success(this.seat(mode, seeker, [seeker, other], [player, partner], request));
      this.seekers.delete(other.uid);
    }
    if (mode.seats === 1) return success(this.seat(mode, seeker, [seeker], [player], request));
    if (waited < seeker.patience && !number('robot')) return success({ state: 0 });
    const bots = Array.from({ length: mode.seats - 1 }, () => this.lobby.opponent(player, fighttype));
    return success(this.seat(mode, seeker, [seeker], [player, ...bots], request));
  }

  private room(uid: number, fighttype: number, group: number, code: number, player: Combatant, request: WebRequest) {
    if (!roomFights.includes(fighttype)) return failure('暂未开放');
    const seeker = this.seek(uid, fighttype, group, true);
    if (code === 0) {
      const own = [...this.rooms.values()].find(({ owner }) => owner.uid === uid && owner.fighttype === fighttype);
      return success({ state: 0, roomid: (own ?? this.openRoom(seeker)).code });
    }
    const room = this.rooms.get(code);
    if (!room) return failure('房间不存在');
    if (room.owner.uid === uid) return failure('不能加入自己的房间');
    if (room.fighttype !== fighttype) return failure('房间类型错误');
    const owner = this.lobby.combatant(room.owner.uid, fighttype, room.owner.group);
    if (typeof owner === 'string') return failure('房间不存在');
    this.rooms.delete(code);
    return success(this.seat(modeOf(fighttype)!, seeker, [room.owner, seeker], [owner, player], request, code));
  }

  private openRoom(owner: Seeker) {
    let code = 0;
    do code = 100_000 + Math.floor(this.random() * 900_000);
    while (this.rooms.has(code));
    const room = { code, fighttype: owner.fighttype, owner };
    this.rooms.set(code, room);
    return room;
  }

  /** Opens the battle; whoever is not asking just now hears of it when he next does. */
  private seat(
    mode: Mode,
    asking: Seeker,
    people: Seeker[],
    players: (Combatant & { botSkill?: number })[],
    request: WebRequest,
    code = 0,
  ) {
    const dice = this.lobby.dealt(mode.fighttype);
    const seated = dice ? players.map((player) => ({ ...player, dice, comboSkills: [], boost: noBoost })) : players;
    const table = this.battles.open(mode, seated, this.now(), { room: code });
    for (const { uid, group } of people) {
      this.cancel(uid);
      this.found.set(uid, { table, group, until: this.now() + 20_000 });
    }
    return this.handOver(asking.uid, this.found.get(asking.uid)!, request);
  }

  private handOver(uid: number, { table, group }: Found, request: WebRequest) {
    return {
      state: 1,
      socketurl: `${socketAddress(request, 'battle')}/${this.lobby.ticket(uid)}`,
      id: table.id,
      roomid: table.room,
      topariserverid: 1,
      wssid: 1,
      robot: table.hasBot ? 1 : 0,
      groupid: group,
    };
  }

  private seek(uid: number, fighttype: number, group: number, inRoom = false): Seeker {
    const now = this.now();
    const old = this.seekers.get(uid) ?? [...this.rooms.values()].find(({ owner }) => owner.uid === uid)?.owner;
    if (old?.fighttype === fighttype) return Object.assign(old, { group, seen: now });
    this.cancel(uid);
    const seeker = { uid, fighttype, group, since: now, seen: now, patience: 4000 + this.random() * 3000 };
    if (!inRoom) this.seekers.set(uid, seeker);
    return seeker;
  }

  private partnerOf({ uid, fighttype }: Seeker) {
    return [...this.seekers.values()].find((other) => other.uid !== uid && other.fighttype === fighttype);
  }

  private cancel(uid: number) {
    this.seekers.delete(uid);
    for (const { code, owner } of this.rooms.values()) if (owner.uid === uid) this.rooms.delete(code);
  }

  private forget() {
    const now = this.now();
    for (const [uid, { seen }] of this.seekers) if (now - seen > silence) this.seekers.delete(uid);
    for (const [uid, { until }] of this.found) if (now > until) this.found.delete(uid);
    for (const [code, { owner }] of this.rooms) {
      if (now - owner.seen > silence || now - owner.since > roomLife) this.rooms.delete(code);
    }
  }
}

const success = (data: object) => ({ status: 0, info: '', data });
const failure = (info: string) => ({ status: 1, info, data: {} });
