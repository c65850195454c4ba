import { BuffTypeEnum, MonsterType, mostSlowing, slowingBuffs, stoppingBuffs } from '../../src/protocol';
import type { MonsterVo } from '../../src/tables';
import type { Die } from './die';

export interface Buff {
  buffid: number;
  type: number;
  starttime: number;
  endtime: number;
  num: number;
  /** Time between two ticks of damage or SP; 0 for effects without ticks. */
  intervaltime: number;
  nexttime: number;
  /** How many times the buff is stacked, 1 to 3. */
  buffnum: number;
  /** How much more damage the monster takes meanwhile, in per mille. */
  weakness: number;
  /** The die that deals the damage of its ticks. */
  by?: Die;
  /** Called when the monster dies while it has the buff. */
  onDeath?: () => void;
}

export interface BossSkill {
  skillid: number;
  starttime: number;
  endtime: number;
  nexttime: number;
  addblood: number;
  speed: number;
  /** Whether its effect has taken place. */
  cast: boolean;
}

export class Monster {
  distance = 0;
  /** Damage of shots already on their way. */
  incomingDamage = 0;
  readonly buffs = new Map<number, Buff>();
  skill?: BossSkill;
  /** When each skill of a boss is due next. */
  skillTimes: number[] = [];
  /** An egg neither walks nor acts; it hatches at this time. */
  hatchesAt = 0;
  reborn = false;

  constructor(
    readonly id: number,
    readonly row: MonsterVo,
    public blood: number,
    /** SP for defeating it. */
    public addsp: number,
    readonly maxBlood = blood,
  ) {}

  get isBoss() {
    return this.row.type === MonsterType.boss;
  }

  /** Whether it will survive the shots already on their way, so that another is not wasted. */
  get isTargetable() {
    return this.blood > this.incomingDamage;
  }

  has(type: number, now: number) {
    const buff = this.buffs.get(type);
    return buff !== undefined && buff.starttime <= now;
  }

  amount(type: number, now: number) {
    return this.has(type, now) ? this.buffs.get(type)!.num : 0;
  }

  /** The health that it loses to that damage, given how weakened it is at that time. */
  damageTaken(damage: number, now: number) {
    let weakness = 0;
    for (const buff of this.buffs.values()) if (buff.starttime <= now) weakness += buff.weakness;
    return Math.max(0, Math.floor(damage * (1 + weakness / 1000)));
  }

  /** Pixels a second: the client moves it by the same rule between two synchronisations. */
  speed(now: number) {
    if (this.hatchesAt) return 0;
    const { skill } = this;
    if (skill && now >= skill.starttime && now < skill.endtime) return 0;
    if (this.buffs.size > 0 && stoppingBuffs.some((type) => this.has(type, now) && this.buffs.get(type)!.buffnum === 1)) return 0;
    if (skill?.speed && now >= skill.endtime && now <= skill.nexttime) return skill.speed;
    if (this.buffs.size === 0) return this.row.speed;
    const slower =
      slowingBuffs.reduce((sum, type) => sum + this.amount(type, now), 0) - this.amount(BuffTypeEnum.SPEED_UP_BUFF, now);
    return this.row.speed * (1 - Math.min(mostSlowing, slower) / 1000);
  }
}
