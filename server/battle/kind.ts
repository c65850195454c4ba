import type { DiceVo } from '../../src/tables';
import type { Boost } from './combos';

/** One of the five dice that a player brings. All its dice on the board share power-up level, counter and statistics. */
export class Kind {
  /** Raised with SP during the battle, 1 to 5. */
  power = 1;
  /** What some kinds count from merge to merge or kill to kill. */
  count = 0;
  damage = 0;

  constructor(
    readonly row: DiceVo,
    readonly level: number,
    readonly awakening: number,
    readonly coop: boolean,
    readonly boost: Boost,
  ) {}

  get id() {
    return this.row.id;
  }

  get type() {
    return this.row.type;
  }

  get attack() {
    const { attack, upgradeattack, attackup } = this.row;
    if (!attack) return 0;
    const own = attack + this.levels * whole(upgradeattack) + (this.power - 1) * whole(attackup);
    return (own + this.boost.plain) * (1 + this.boost.attack / 1000);
  }

  get interval() {
    const own = this.row.speed - this.levels * whole(this.row.upgradespeed);
    return Math.max(100, own / (1 + this.boost.speed / 1000));
  }

  /** The values of the kind's own effects, as its description names them. */
  get num1() {
    return this.effect(this.row.num1, this.row.upgradeeffect1, this.row.effectup1, this.row.uptype1);
  }

  get num2() {
    return this.effect(this.row.num2, this.row.upgradeeffect2, this.row.effectup2, this.row.uptype2);
  }

  /** The same values for an awakened die. */
  get awakened1() {
    return this.awaken(this.num1, this.coop ? this.awakened?.num3 : this.awakened?.num1, this.row.uptype1);
  }

  get awakened2() {
    return this.awaken(this.num2, this.coop ? this.awakened?.num4 : this.awakened?.num2, this.row.uptype2);
  }

  get awakenedAttack() {
    return whole(this.coop ? this.awakened?.attack1 : this.awakened?.attack);
  }

  get awakenedSpeed() {
    return whole(this.coop ? this.awakened?.speed1 : this.awakened?.speed);
  }

  get awakened() {
    const rows = this.row.awakenArr;
    return this.awakening > 0 ? rows[Math.min(this.awakening, rows.length) - 1] : undefined;
  }

  private get levels() {
    return Math.max(0, this.level - whole(this.row.dicelevel));
  }

  private awaken(value: number, change: number | undefined, falls: number) {
    return Math.max(0, value + (falls === 1 ? -whole(change) : whole(change)));
  }

  private effect(base: number, perLevel: number, perPower: number, falls: number) {
    const change = this.levels * whole(perLevel) + (this.power - 1) * whole(perPower);
    return whole(base) && Math.max(0, whole(base) + (falls === 1 ? -change : change));
  }
}

/** Turns an empty table cell, which reads as NaN, into 0. */
export const whole = (value: number | undefined) => value || 0;
