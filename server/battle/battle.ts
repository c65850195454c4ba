import type { CommandName, Fields, ReplyName } from '../../src/protocol';
import { Aim, BuffTypeEnum, Owner } from '../../src/protocol';
import { Bosses } from './bosses';
import type { Combatant } from './combatant';
import type { ConfigTables } from './configTables';
import type { Die } from './die';
import { orZero } from './kind';
import { fightDice, loading, muzzlesOf, stateOf, synchronisation } from './messages';
import type { Mode } from './modes';
import type { Buff, Monster } from './monster';
import { rules } from './rules';
import { Shot } from './shot';
import { type Ground, Side } from './side';
import { skillOf } from './skills';

export interface BattleOptions {
  mode: Mode;
  /** Code of the friend room that it comes from; 0 for a matched battle. */
  room: number;
  players: Combatant[];
  config: ConfigTables;
  random: () => number;
  /** When the battle is opened. */
  now: number;
  /** Whether the monsters come in their festive looks. */
  isDressedUp?: boolean;
  /** Carries a message to the player of a side. */
  tell: <C extends CommandName>(side: Side, command: C, fields: Fields<ReplyName<C>>) => void;
  /** Whether a player or watcher is connected to that side: otherwise its messages are not built. */
  isWatched: (side: Side) => boolean;
}

/** One battle, advanced by `step`. It knows nothing of sockets, bots or real time. */
export class Battle {
  /** Milliseconds since 1970, moved on in steps: the clock that both clients follow. */
  now: number;
  readonly mode: Mode;
  readonly room: number;
  readonly isDressedUp: boolean;
  readonly config: ConfigTables;
  readonly random: () => number;
  readonly tell: BattleOptions['tell'];
  readonly isWatched: BattleOptions['isWatched'];
  readonly sides: Side[];
  readonly bosses = new Bosses(this);
  /** Damage per second from which the health of monsters is calculated. */
  strength: number;

  running = false;
  startedAt = 0;
  private endedAt = 0;
  round = 1;
  /** Keys that a co-op pair has earned in all, and in the last round. */
  keys = 0;
  keysGained = 0;
  boss: number;
  /** The world boss's remaining health, which is kept outside the battle. */
  bossHealth?: number;
  bossAt = 0;
  restsUntil = 0;
  private lastId = 0;
  private hasStaleAuras = false;

  constructor(options: BattleOptions) {
    this.now = options.now;
    this.mode = options.mode;
    this.room = options.room;
    this.isDressedUp = options.isDressedUp ?? false;
    this.config = options.config;
    this.random = options.random;
    this.tell = options.tell;
    this.isWatched = options.isWatched;
    this.sides = options.players.map((player) => new Side(this, player));
    if (this.sides.length === 2) {
      [this.sides[0].rival, this.sides[1].rival] = [this.sides[1], this.sides[0]];
    }
    const attackers = this.sides.flatMap((side) => side.kinds).filter((kind) => kind.attack > 0 && kind.row.speed > 0);
    const total = attackers.reduce((sum, kind) => sum + (kind.attack * 1000) / kind.interval, 0);
    const average = Math.max(5, total / Math.max(1, attackers.length));
    this.strength = this.mode.strength(average);
    this.boss = this.nextBoss();
  }

  get countdown() {
    return this.running ? Math.max(0, this.bossAt - this.now) : this.mode.countdown;
  }

  get seconds() {
    return ((this.endedAt || this.now) - this.startedAt) / 1000;
  }

  /** Sides that the battle is not over for. */
  get playing() {
    return this.sides.filter((side) => !side.out);
  }

  get over() {
    return this.sides.every((side) => side.out);
  }

  /** Id of the boss at which the reel stops. */
  nextBoss(): number {
    return this.pick(this.mode.usualBosses?.(this) ?? this.config.bosses).id;
  }

  /** Ends the battle for one side, or for all. */
  end(...sides: Side[]) {
    for (const side of sides.length > 0 ? sides : this.sides) side.out = true;
    if (this.over) this.endedAt = this.now;
  }

  /** Announces the next round; `triggeredBy` is the id of the player who triggered it early. */
  announceRound(triggeredBy = -1) {
    for (const side of this.playing) this.tell(side, 'CROSS_PVP_LOADING', loading(this, triggeredBy));
  }

  nextId() {
    return ++this.lastId;
  }

  readonly pick = <T>(list: readonly T[]): T => list[Math.floor(this.random() * list.length)];

  /** Marks the auras as out of date: they are worked out again before the next shots are planned. */
  boardChanged() {
    this.hasStaleAuras = true;
  }

  start() {
    this.running = true;
    this.startedAt = this.now;
    this.bossAt = this.now + this.mode.countdown;
  }

  step() {
    this.now += rules.step;
    if (this.over) return;
    if (this.running && this.now >= this.restsUntil) {
      for (const side of this.playing) this.move(side);
      this.mode.step(this);
      if (this.hasStaleAuras) this.refreshAuras();
      for (const side of this.playing) this.aim(side);
    }
    this.flush();
    this.tellEffects();
    // A rest may begin in the very step that takes somebody's last life, which the clients must still hear of.
    if (this.now >= this.restsUntil || this.sides.some(({ life }) => life <= 0)) this.synchronise();
    if (this.running && !this.over) this.mode.judge(this);
  }

  tellAll<C extends CommandName>(command: C, fields: Fields<ReplyName<C>>) {
    for (const side of this.sides) if (this.isWatched(side)) this.tell(side, command, fields);
  }

  /** Sends the cells that changed without a move. */
  flush() {
    if (this.sides.every((side) => side.changes.size === 0)) return;
    const changed = this.sides.map((side) => ({
      fightdice: [...side.changes].map(([cell, { die, ...change }]) => fightDice(cell, die, change)),
      fightmuzzle: muzzlesOf(
        side,
        [...side.changes].flatMap(([cell, { changemuzzle }]) => (changemuzzle ? [cell] : [])),
      ),
    }));
    for (const side of this.sides) {
      side.changes.clear();
      const own = changed[this.sides.indexOf(side)];
      const other = side.rival && changed[this.sides.indexOf(side.rival)];
      if (!this.isWatched(side)) continue;
      this.tell(side, 'CROSS_PVP_DICE_CHANGE', { ...own, tofightdice: other?.fightdice, tofightmuzzle: other?.fightmuzzle });
    }
  }

  /** Tells both players of something on one side: `flag` is 0 for its own player. */
  tellSides<C extends CommandName>(side: Side, command: C, fields: Fields<ReplyName<C>>) {
    for (const other of side.pair) {
      if (this.isWatched(other))
        this.tell(other, command, { ...fields, flag: other === side ? Owner.self : Owner.oppo } as Fields<ReplyName<C>>);
    }
  }

  /** Hits that need no shot: skills of dice, and traps on the path. */
  private tellEffects() {
    for (const side of this.sides) {
      const { skillHits, pathHits } = side;
      if (skillHits.length > 0) {
        this.tell(side, 'CROSS_DICE_SKILL', { list: skillHits });
        if (side.rival) this.tell(side.rival, 'CROSS_DICE_SKILL', { tolist: skillHits });
      }
      if (pathHits.length > 0) {
        this.tell(side, 'CROSS_PVP_GROUND_TRAP', { groundfight: pathHits });
        if (side.rival) this.tell(side.rival, 'CROSS_PVP_GROUND_TRAP', { togroundfight: pathHits });
      }
      side.skillHits = [];
      side.pathHits = [];
    }
  }

  private synchronise() {
    if (this.sides.some(this.isWatched)) {
      const states = this.sides.map(stateOf);
      for (const [index, side] of this.sides.entries()) {
        if (!this.isWatched(side)) continue;
        const other = side.rival && states[this.sides.indexOf(side.rival)];
        this.tell(side, 'CROSS_PVP_SYN_FIGHT', synchronisation(side, states[index], other));
      }
    }
    for (const side of this.sides) side.announced = [];
  }

  private move(side: Side) {
    const due = side.landings.filter((landing) => landing.time <= this.now);
    if (due.length > 0) {
      side.landings = side.landings.filter((landing) => landing.time > this.now);
      for (const { shot } of due) shot.land();
    }
    for (const monster of side.monsters) {
      if (monster.blood <= 0) continue;
      for (const buff of monster.buffs.values()) this.tick(side, monster, buff);
      monster.distance += (monster.speed(this.now) * rules.step) / 1000;
      if (monster.isBoss) this.bosses.act(side, monster);
    }
    const gone = side.ground.filter((ground) => ground.endtime <= this.now || !this.touchPassing(side, ground));
    // A monster that has died meanwhile may have left something new on the path.
    side.ground = side.ground.filter((ground) => !gone.includes(ground));
    if (!this.mode.ring) {
      for (const monster of side.monsters) {
        if (monster.blood > 0 && monster.distance >= this.mode.pathLength) this.mode.leaked(side, monster);
      }
    }
    for (const [cell, die] of side.cells.entries()) if (die) this.tickDie(side, cell, die);
    side.monsters = side.monsters.filter((monster) => monster.blood > 0);
  }

  /** Lets something on the path act on the monsters that have come to it. Returns whether it stays. */
  private touchPassing(side: Side, ground: Ground): boolean {
    if (ground.starttime > this.now) return true;
    for (const monster of this.passing(side, ground.distance)) {
      const reach = ground.radius + orZero(monster.row.radius);
      if (monster.blood <= 0 || Math.abs(this.positionOf(monster) - ground.distance) > reach) continue;
      if (!ground.again && ground.touched.has(monster)) continue;
      ground.touched.add(monster);
      ground.touch(monster);
      if (ground.once) return false;
    }
    return true;
  }

  /** Monsters that can touch what this side has laid at `distance`. Where the paths have joined, the partner's can too. */
  passing(side: Side, distance: number) {
    const { joinDistance = Number.POSITIVE_INFINITY } = this.mode;
    if (distance <= joinDistance || !side.rival) return side.monsters;
    return [...side.monsters, ...side.rival.monsters.filter((monster) => monster.distance >= joinDistance)];
  }

  /** A monster's place on the path. On a ring, `distance` includes the laps before. */
  positionOf({ distance }: Monster) {
    return this.mode.ring ? distance % this.mode.pathLength : distance;
  }

  /** Ends what other dice have done to a die for a time, and lets its skill act. */
  private tickDie(side: Side, cell: number, die: Die) {
    if (die.boundUntil && die.boundUntil <= this.now) {
      die.boundUntil = 0;
      side.arm(die);
      side.queueChange(cell, { changemuzzle: 1 });
      this.boardChanged();
    }
    if (die.spell && die.spell.until <= this.now) {
      die.spell = undefined;
      delete die.marks.tagfight;
      side.queueChange(cell);
      this.boardChanged();
    }
    if (die.isFree) skillOf(die)?.tick?.(side, die);
  }

  private tick(side: Side, monster: Monster, buff: Buff) {
    while (buff.intervaltime > 0 && buff.nexttime <= Math.min(this.now, buff.endtime)) {
      buff.nexttime += buff.intervaltime;
      if (buff.type === BuffTypeEnum.SP_BUFF) side.gainSp(buff.num);
      else side.hurt(monster, monster.damageTaken(buff.num, this.now), buff.by);
    }
    if (buff.endtime <= this.now) monster.buffs.delete(buff.type);
  }

  /** Plans every shot that will be fired between the next synchronisation and the one after it. */
  private aim(side: Side) {
    const until = this.now + rules.lead + rules.step;
    const own = side.targets;
    // Partners help out on each other's path when their own is clear.
    const targetSide = own.length === 0 && this.mode.coop && side.rival ? side.rival : side;
    const targets = targetSide === side ? own : targetSide.targets;
    for (const die of side.cells) {
      if (!die?.isFree || die.muzzles.length === 0) continue;
      const skill = skillOf(die);
      if (!skill?.shoot && (die.kind.attack === 0 || die.kind.row.targettype === Aim.nobody)) continue;
      if (!(die.kind.row.speed > 0)) continue;
      for (const muzzle of die.muzzles) {
        const interval = Math.floor(die.interval);
        // Shots missed during a pause are not made up for.
        if (muzzle.firesAt < this.now) muzzle.firesAt += Math.ceil((this.now - muzzle.firesAt) / interval) * interval;
        for (; muzzle.firesAt < until; muzzle.firesAt += interval) {
          const target = this.target(die, targets);
          // An idle muzzle keeps its rhythm: otherwise all would fire at the next monster at once.
          if (!target) continue;
          const shot = new Shot(side, targetSide, die, muzzle, muzzle.firesAt, target);
          die.shots++;
          if (skill?.shoot) skill.shoot(shot);
          else shot.hit(target);
          side.announced.push(shot);
          side.landings.push({ shot, time: shot.landsAt });
        }
      }
    }
  }

  private target(die: Die, targets: Monster[]) {
    const standing = targets.filter((monster) => monster.isTargetable);
    if (die.kind.row.targettype === Aim.random) return this.pick(standing);
    if (die.kind.row.targettype !== Aim.strongest) return standing[0];
    return standing.reduce<Monster | undefined>(
      (best, monster) => (best && best.blood >= monster.blood ? best : monster),
      undefined,
    );
  }

  private refreshAuras() {
    this.hasStaleAuras = false;
    for (const side of this.sides) {
      for (const die of side.cells) {
        if (die) Object.assign(die, { haste: 0, critrate: 0, strength: die.spell?.strength ?? 0, deathrate: 0, extra: 0 });
      }
    }
    for (const side of this.sides) {
      for (const die of side.cells) if (die?.isFree) skillOf(die)?.aura?.(side, die);
    }
  }
}
