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
    const own = attack + this.levels * orZero(upgradeattack) + (this.power - 1) * orZero(attackup);
    return (own + this.boost.plain) * (1 + this.boost.attack / 1000);
  }

  get interval() {
    const own = this.row.speed - this.levels * orZero(this.row.upgradespeed);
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
    return this.awaken(this.num1, this.coop ? this.awakeningRow?.num3 : this.awakeningRow?.num1, this.row.uptype1);
  }

  get awakened2() {
    return this.awaken(this.num2, this.coop ? this.awakeningRow?.num4 : this.awakeningRow?.num2, this.row.uptype2);
  }

  get awakenedAttack() {
    return orZero(this.coop ? this.awakeningRow?.attack1 : this.awakeningRow?.attack);
  }

  get awakenedSpeed() {
    return orZero(this.coop ? this.awakeningRow?.speed1 : this.awakeningRow?.speed);
  }

  get awakeningRow() {
    const rows = this.row.awakenArr;
    return this.awakening > 0 ? rows[Math.min(this.awakening, rows.length) - 1] : undefined;
  }

  private get levels() {
    return Math.max(0, this.level - orZero(this.row.dicelevel));
  }

  private awaken(value: number, change: number | undefined, falls: number) {
    return Math.max(0, value + (falls === 1 ? -orZero(change) : orZero(change)));
  }

  private effect(base: number, perLevel: number, perPower: number, falls: number) {
    const change = this.levels * orZero(perLevel) + (this.power - 1) * orZero(perPower);
    return orZero(base) && Math.max(0, orZero(base) + (falls === 1 ? -change : change));
  }
}

/** Turns an empty table cell, which reads as NaN, into 0. */
export const orZero = (value: number | undefined) => value || 0;
