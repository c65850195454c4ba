import type { Die, Muzzle } from './die';
import { orZero } from './kind';
import type { Monster } from './monster';
import { rules } from './rules';
import type { Ground, Side } from './side';

export interface Hit {
  monster: Monster;
  blood: number;
  crit: boolean;
  /** How the client shows the hit. */
  fighttype: number;
  fightskill: number;
  fightskill1: number;
  /** What the hit does besides damage, when it lands. */
  effect?: (monster: Monster) => void;
}

interface HitOptions extends Partial<Pick<Hit, 'fighttype' | 'fightskill' | 'fightskill1' | 'crit' | 'effect'>> {
  /** Makes a critical hit that much stronger, in per mille. */
  critBonus?: number;
}

const deathMark = 1009;

export interface Landing {
  shot: Shot;
  time: number;
}

/** One shot of one muzzle, planned before it fires: what it will hit and how hard is settled then. */
export class Shot {
  readonly hits: Hit[] = [];
  fighttype = 0;
  fightskill = 0;
  /** Set when the shot lays something on the path instead of hitting a monster. */
  ground?: Ground;

  constructor(
    readonly side: Side,
    /** The side on whose path the target walks. */
    readonly targetSide: Side,
    readonly die: Die,
    readonly muzzle: Muzzle,
    readonly time: number,
    readonly target: Monster,
  ) {}

  /** Adds a hit with a share of the die's attack. */
  hit(monster: Monster, share = 1, options: HitOptions = {}) {
    const { die, side } = this;
    if (die.deathrate > 0 && !monster.isBoss && side.battle.random() * 1000 < die.deathrate)
      return this.execute(monster, deathMark);
    const crit = options.crit ?? side.battle.random() * 1000 < orZero(die.kind.row.critrate) + die.critrate + die.kind.boost.crit;
    const critical = crit ? (side.player.criticalDamage + die.criticalDamage + (options.critBonus ?? 0)) / 1000 : 1;
    return this.strike(monster, die.attack * share * critical, { ...options, crit });
  }

  /** Adds a hit with a given damage. */
  strike(
    monster: Monster,
    damage: number,
    { crit = false, fighttype = 0, fightskill = 0, fightskill1 = 0, effect }: HitOptions = {},
  ) {
    const blood = monster.damageTaken(damage, this.time);
    monster.incomingDamage += blood;
    this.hits.push({ monster, blood, crit, fighttype, fightskill, fightskill1, effect });
    return blood;
  }

  /** Defeats a monster at once, or hits a boss harder. The mark is sent now, so that the client has it when the monster dies. */
  execute(monster: Monster, buffid: number) {
    if (monster.isBoss) return this.strike(monster, this.die.attack * 5, { crit: true });
    this.side.addBuff(monster, buffid, 0, 2000);
    return this.strike(monster, monster.blood, { crit: true });
  }

  land() {
    for (const { monster, blood, effect } of this.hits) {
      monster.incomingDamage -= blood;
      if (monster.blood > 0) effect?.(monster);
      this.side.hurt(monster, blood, this.die);
    }
  }

  get landsAt() {
    return this.time + rules.flight;
  }
}
