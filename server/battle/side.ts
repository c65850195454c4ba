import type { Fields } from '../../src/protocol';
import { boardColumns, mostPips, Owner, stoppingBuffs } from '../../src/protocol';
import type { Battle } from './battle';
import type { Combatant } from './combatant';
import { boostOf } from './combos';
import { Die, type Muzzle } from './die';
import { Kind, orZero } from './kind';
import { type Buff, Monster } from './monster';
import { rules } from './rules';
import type { Landing, Shot } from './shot';
import { skillOf } from './skills';

/** Something that lies on a path: a trap, a mine, a shield, a cloud. */
export interface Ground {
  id: number;
  buffid: number;
  starttime: number;
  endtime: number;
  distance: number;
  radius: number;
  buffnum: number;
  touch(monster: Monster): void;
  /** `once`: it is gone after its first monster. `again`: it acts on a monster for as long as the monster stands in it. */
  once: boolean;
  again: boolean;
  /** Monsters that it has already dealt with. */
  touched: Set<Monster>;
}

export interface GroundOptions extends Partial<Pick<Ground, 'once' | 'again' | 'starttime'>> {
  touch(monster: Monster, ground: Ground): void;
  stage?: number;
}

export interface BuffOptions {
  /** The most stages to which it can stack. */
  most?: number;
  weakness?: number;
  /** Makes it deal damage every second, which counts as this die's. */
  by?: Die;
}

/** What the client is to show of a cell whose die changed without a move. */
export type CellChange = Partial<
  Record<'change' | 'changemuzzle' | 'del' | 'del1' | 'downgrade' | 'grow' | 'exchange' | 'type' | 'tagdicedowngrade', number>
>;

/** One player's half of the field: a board of 15 cells beside a path. */
export class Side {
  rival?: Side;
  readonly kinds: Kind[];
  readonly cells: (Die | undefined)[] = Array(rules.cells).fill(undefined);
  monsters: Monster[] = [];
  ground: Ground[] = [];
  sp = rules.startSp;
  life = rules.lives;
  summons = 0;
  /** When the player last moved a die or bought a power-up. */
  movedAt = 0;
  discount = 0;
  kills = 0;
  bosses = 0;
  /** Monsters that have come so far. */
  walkerCount = 0;
  surrendered = false;
  /** Whether the battle is over for this side, and its place among all. */
  out = false;
  place = 0;
  /** Whether the player has reported their partner as idle. */
  reported = false;
  /** Until then a door that the opponent opened makes monsters come faster onto this path. */
  doorUntil = 0;

  skillHits: Fields<'Dicefightskill'>[] = [];
  pathHits: Fields<'Groundfight'>[] = [];

  /** Shots on their way, and those that the next synchronisation is to announce. */
  landings: Landing[] = [];
  announced: Shot[] = [];
  readonly changes = new Map<number, CellChange & { die: Die }>();

  constructor(
    readonly battle: Battle,
    readonly player: Combatant,
  ) {
    this.kinds = player.dice.map(
      ({ id, level, awaken }) =>
        new Kind(battle.config.dice(id), level, awaken, battle.mode.coop, boostOf(id, player.comboSkills)),
    );
  }

  /** The sides whose players see this one: itself, and its rival or partner. */
  get pair(): Side[] {
    return this.rival ? [this, this.rival] : [this];
  }

  get damage() {
    return this.kinds.reduce((sum, kind) => sum + kind.damage, 0);
  }

  /** Whether the player has done nothing for a minute, and has left or could have summoned. A full board may rest. */
  get idle() {
    const { battle } = this;
    const isQuiet = battle.now - Math.max(battle.startedAt, this.movedAt) > 60_000;
    return isQuiet && (!battle.isWatched(this) || (this.sp >= this.price && this.emptyCells.length > 0));
  }

  /** Whether the player is idle after a report. The partner who made the report is checked too. */
  get judgedIdle() {
    return this.idle && (this.reported || this.rival?.reported === true);
  }

  get hasBoss() {
    return this.monsters.some((monster) => monster.isBoss && monster.blood > 0);
  }

  get price() {
    return Math.max(0, rules.firstPrice + this.summons * rules.priceStep - this.discount);
  }

  kind(id: number) {
    return this.kinds.find((kind) => kind.id === id);
  }

  get emptyCells() {
    return this.cells.flatMap((die, cell) => (die ? [] : [cell]));
  }

  get takenCells() {
    return this.cells.flatMap((die, cell) => (die ? [cell] : []));
  }

  /** Monsters worth another shot, the foremost first. */
  get targets() {
    return this.monsters.filter((monster) => monster.isTargetable).sort((a, b) => b.distance - a.distance);
  }

  neighbours(cell: number) {
    const column = cell % boardColumns;
    const beside = [column > 0 ? cell - 1 : -1, column < boardColumns - 1 ? cell + 1 : -1];
    return [cell - boardColumns, cell + boardColumns, ...beside].flatMap((near) => this.cells[near] ?? []);
  }

  cellOf(die: Die) {
    return this.cells.indexOf(die);
  }

  /** A new die of that kind; an awakened kind brings an awakened one by chance. */
  create(kind: Kind, level: number, awakened?: boolean) {
    const chance = orZero(kind.awakeningRow?.probability) / 1000;
    return new Die(kind, level, (awakened ?? this.battle.random() < chance) ? kind.awakening : 0);
  }

  put(cell: number, die: Die) {
    this.remove(cell);
    this.cells[cell] = die;
    die.born = this.battle.now;
    this.arm(die);
    this.battle.boardChanged();
  }

  remove(cell: number) {
    const die = this.cells[cell];
    if (!die) return;
    this.cells[cell] = undefined;
    this.disarm(die);
    this.battle.boardChanged();
  }

  /** Gives the die a muzzle for every pip, spread evenly over one interval. */
  arm(die: Die) {
    this.disarm(die);
    const count = die.level === mostPips ? 1 : die.level;
    const start = this.battle.now + rules.lead + Math.floor(this.battle.random() * rules.step);
    die.muzzles = Array.from({ length: count }, (_, index): Muzzle => {
      return { id: this.battle.nextId(), firesAt: start + Math.floor((index * die.interval) / count) };
    });
  }

  /** Queues a cell change for both players: of the die on the cell, or of the one that has just been removed. */
  queueChange(cell: number, change: CellChange = {}, die = this.cells[cell]) {
    if (die) this.changes.set(cell, { ...this.changes.get(cell), ...change, die });
  }

  replace(cell: number, die: Die, change: CellChange) {
    this.put(cell, die);
    this.queueChange(cell, { ...change, changemuzzle: 1 });
  }

  destroy(cell: number, change: CellChange) {
    const die = this.cells[cell];
    this.remove(cell);
    this.queueChange(cell, change, die);
  }

  /** Takes a pip from a die, or adds one. */
  addPips(cell: number, pips: number, change: CellChange) {
    const die = this.cells[cell];
    if (!die) return;
    die.level = Math.min(mostPips, die.level + pips);
    if (die.level < 1) return this.destroy(cell, change);
    this.free(die);
    this.arm(die);
    this.queueChange(cell, { ...change, changemuzzle: 1 });
  }

  /** Frees a die from stone, as a blow that changes its pips does. */
  free(die: Die) {
    die.locked = false;
    die.boundUntil = 0;
    this.battle.boardChanged();
  }

  link(die: Die, links: number) {
    if (die.links !== links) this.queueChange(this.cellOf(die));
    die.links = links;
  }

  gainSp(amount: number) {
    this.sp = Math.min(rules.mostSp, this.sp + Math.floor(amount));
  }

  spawn(monsterid: number, blood: number, addsp: number, distance = 0) {
    const monster = new Monster(this.battle.nextId(), this.battle.config.monster(monsterid), Math.ceil(blood), Math.round(addsp));
    monster.distance = distance;
    this.monsters.push(monster);
    return monster;
  }

  hurt(monster: Monster, blood: number, die?: Die) {
    if (monster.blood <= 0) return;
    const dealt = Math.min(monster.blood, blood);
    monster.blood -= dealt;
    if (die) die.kind.damage += dealt;
    if (monster.blood > 0 || this.battle.bosses.tryRebirth(this, monster)) return;
    for (const buff of [...monster.buffs.values()]) buff.onDeath?.();
    this.kills++;
    if (monster.isBoss) this.bosses++;
    this.gainSp(monster.addsp);
    for (const owned of this.cells) if (owned) skillOf(owned)?.killed?.(this, owned, monster, owned === die);
    this.battle.mode.killed?.(this, monster);
  }

  /** Lays a buff on a monster; laid again it grows by a stage, up to `most`. */
  addBuff(monster: Monster, buffid: number, num: number, duration: number, { most = 1, weakness = 0, by }: BuffOptions = {}) {
    const at = this.battle.now;
    const interval = by ? 1000 : 0;
    const row = this.battle.config.buff(buffid);
    if (!row || monster.blood <= 0 || monster.hatchesAt) return;
    // A stopping buff holds a boss only a third as long.
    const endtime = at + (monster.isBoss && stoppingBuffs.includes(row.type) ? duration / 3 : duration);
    const old = monster.buffs.get(row.type);
    const buffnum = Math.min(most, (old?.buffnum ?? 0) + 1);
    const buff: Buff = {
      buffid,
      type: row.type,
      starttime: old ? Math.min(old.starttime, at) : at,
      endtime: Math.max(old?.endtime ?? 0, endtime),
      num: most > 1 ? num * buffnum : Math.max(num, old?.num ?? 0),
      intervaltime: interval,
      nexttime: old?.nexttime ?? at + interval,
      buffnum,
      weakness,
      by,
      onDeath: old?.onDeath,
    };
    monster.buffs.set(row.type, buff);
  }

  /** Lays the common buff of a type, for skills whose kind names none of its own. */
  addBuffOfType(monster: Monster, type: number, num: number, duration: number) {
    const buffid = this.battle.config.effect(type);
    if (buffid) this.addBuff(monster, buffid, num, duration);
  }

  lay(buffid: number, distance: number, radius: number, duration: number, options: GroundOptions): Ground {
    const { touch, once = false, again = false, starttime = this.battle.now, stage = 1 } = options;
    const endtime = starttime + duration;
    const touched = new Set<Monster>();
    const ground: Ground = {
      id: this.battle.nextId(),
      buffid,
      distance,
      radius,
      starttime,
      endtime,
      buffnum: stage,
      touch: (monster) => touch(monster, ground),
      once,
      again,
      touched,
    };
    this.ground.push(ground);
    return ground;
  }

  /** Damage of a ground buff; without one, of a blast on the path. */
  hurtOnPath(ground: Ground | undefined, monsters: Monster[], damage: number, die: Die) {
    this.blast(monsters, damage, die, (fightmonsterlist) => {
      this.pathHits.push({ groundbuffid: ground?.id ?? 0, fightmonsterlist });
    });
  }

  /** Makes a defeated monster explode, which damages those near it. */
  explode(monster: Monster, damage: number, radius: number, die: Die) {
    const near = this.monsters.filter((other) => other.blood > 0 && Math.abs(other.distance - monster.distance) <= radius);
    this.blast(near, damage, die, (fightmonsterlist) => {
      for (const side of this.pair) {
        const type = side === this ? Owner.self : Owner.oppo;
        const { id, distance } = monster;
        this.battle.tell(side, 'CROSS_MONSTER_EXPLOSION', { type, monsterid: id, distance, fightmonsterlist });
      }
    });
  }

  /** SP that a die brings in, shown rising from its cell. */
  earn(die: Die, amount: number, look: 0 | 1 | 2 | 3) {
    const addsp = Math.floor(amount);
    this.gainSp(addsp);
    this.battle.tellSides(this, 'CROSS_PVP_SP_ADD', { id: this.cellOf(die), addsp, type: look });
  }

  /** Hurts them all at once. The clients are told first, since a death may set off the next blast. */
  private blast(monsters: Monster[], damage: number, die: Die, tell: (hits: { monsterid: number; delblood: number }[]) => void) {
    const hits = monsters.map((monster) => ({ monster, blood: monster.damageTaken(damage, this.battle.now) }));
    tell(hits.map(({ monster, blood }) => ({ monsterid: monster.id, delblood: blood })));
    for (const { monster, blood } of hits) this.hurt(monster, blood, die);
  }

  /** Takes the muzzles from a die, and calls off the shots that it has planned but not yet fired. */
  private disarm(die: Die) {
    if (die.muzzles.length === 0) return;
    die.muzzles = [];
    const { now } = this.battle;
    this.announced = this.announced.filter((shot) => shot.die !== die);
    this.landings = this.landings.filter(({ shot }) => {
      if (shot.die !== die || shot.time <= now) return true;
      for (const { monster, blood } of shot.hits) monster.incomingDamage -= blood;
      return false;
    });
  }
}
