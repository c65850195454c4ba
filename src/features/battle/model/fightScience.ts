import { copyFields } from '../../../model';
import type { Message } from '../../../protocol';
import { DataBase } from '../../../tables';

/** One kind of a side's line-up. */
export class FightScienceVo {
  id = 0;
  /** The level in the player's collection. */
  level = 1;
  /** The power-up level of this battle. */
  technologylevel = 1;
  /** The kind's running counter, such as the count of its combos. */
  num = 0;
  awakennum = 0;
  readonly maxLevel = 5;
  priceArr = [100, 200, 400, 700];
  /** The last change of the counter was a double one, or a dragon's. */
  combodouble = 0;
  combodragon = 0;
  /** Set for the view, which resets it when it has shown the power-up. */
  levelup = false;

  setData(entry: Message<'UserDice'>): void {
    copyFields(this, entry, true);
  }

  setCost(prices: readonly number[]): void {
    this.priceArr = [...prices];
  }

  /** A move or a growth changed the counter. */
  count(num: number, double = 0, dragon = 0): void {
    if (num === this.num) return;
    Object.assign(this, { num, combodouble: double, combodragon: dragon });
  }

  get dice() {
    return DataBase.getElementById('dice', this.id);
  }
  get isMax(): boolean {
    return this.technologylevel >= this.maxLevel;
  }
  /** SP for the next power-up; 0 when there is none. */
  get price(): number {
    return this.priceArr[this.technologylevel - 1] ?? 0;
  }
  get buff() {
    return DataBase.getElementById('buff', this.dice?.buffid ?? 0);
  }
  get buff1() {
    return DataBase.getElementById('buff', this.dice?.buffid1 ?? 0);
  }
  get buff2() {
    return DataBase.getElementById('buff', this.dice?.buffid2 ?? 0);
  }
}
