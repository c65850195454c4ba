import { DataBase } from '../tables';
import { isEnough } from './materials';
import { userInfo } from './userInfo';

const highestLevel = 100;

/** A die in the player's collection, or a placeholder for a missing kind. Its name, picture and stats come from the tables. */
export class DiceEntity {
  diceid = 0;
  level = 0;
  /** Awakenings done. */
  awakennum = 0;
  /** The power-up level within a battle; only for dice that a battle shows. */
  scienceLv = 0;
  /** Copies held toward the next upgrade. */
  hasnum = 0;
  isnew = 0;
  havenew = 0;
  /** Whether the player owns it. */
  active = false;

  constructor(values: Partial<DiceEntity> = {}) {
    Object.assign(this, values);
  }

  clone(): DiceEntity {
    const { diceid, level, hasnum, awakennum } = this;
    return new DiceEntity({ diceid, level, hasnum, awakennum });
  }

  get dice() {
    return DataBase.getElementById('dice', this.diceid);
  }

  /** What the next upgrade costs. */
  get diceConsume() {
    return this.consumeAt(this.level);
  }

  get enough(): boolean {
    return this.hasnum >= (this.diceConsume?.consumedice ?? Number.POSITIVE_INFINITY);
  }

  get isMax(): boolean {
    return !this.diceConsume?.consumedice;
  }

  checkCanLevel(): boolean {
    return !this.isMax && this.enough;
  }

  /** The upgrades that the player can afford now, one after another: their number, and their price in gold. */
  get upgrades(): { count: number; gold: number } {
    let dice = 0;
    let gold = 0;
    let paid = 0;
    for (let level = this.level; level <= highestLevel; level++) {
      const row = this.consumeAt(level);
      if (!row?.consumedice) return { count: level - this.level, gold: paid };
      dice += row.consumedice;
      gold += row.consumegold;
      if (dice > this.hasnum || gold > userInfo.gold) return { count: level - this.level, gold: paid };
      paid = gold;
    }
    return { count: highestLevel + 1 - this.level, gold: paid };
  }

  get uplevel(): number {
    return this.upgrades.count;
  }
  get upgold(): number {
    return this.upgrades.gold;
  }

  get attack(): number {
    const row = this.dice;
    return row ? this.grown(row.attack, row.upgradeattack) : 0;
  }

  /** Milliseconds from shot to shot. */
  get speed(): number {
    const row = this.dice;
    return row ? this.grown(row.speed, row.upgradespeed, 1) : 0;
  }

  get num1(): number {
    const row = this.dice;
    return row ? this.grown(row.num1, row.upgradeeffect1, row.uptype1) : 0;
  }

  get num2(): number {
    const row = this.dice;
    return row ? this.grown(row.num2, row.upgradeeffect2, row.uptype2) : 0;
  }

  /** The awakening reached, or the first one while there is none yet. */
  get awakeConsume() {
    return this.awakenings.find((row) => row.level >= this.awakennum) ?? this.awakenings.at(-1);
  }

  get nextAwakeConsume() {
    const current = this.awakeConsume;
    if (!current || !this.awakennum) return current;
    return this.awakenings[this.awakenings.indexOf(current) + 1] ?? current;
  }

  /** The die level that the next awakening asks for; 0 when there is none. */
  get awakeLevel(): number {
    return this.awakenings[this.awakennum]?.dicelevel ?? 0;
  }

  get awakeLevelenough(): boolean {
    const next = this.awakenings[this.awakennum];
    return !!next && this.level >= next.dicelevel;
  }

  get awakeenough(): boolean {
    return !!this.awakenings[this.awakennum]?.consumeArr.every(isEnough);
  }

  get canAwake(): boolean {
    return this.awakeLevelenough && this.awakeenough;
  }

  get isMaxAwake(): boolean {
    return this.awakenings.length > 0 && this.awakeConsume === this.awakenings.at(-1);
  }

  get awakeAttack(): number {
    return this.strengthened(this.awakeConsume?.attack);
  }
  /** `awakeAttack` in co-op battles. */
  get awakeAttack1(): number {
    return this.strengthened(this.awakeConsume?.attack1);
  }
  get awakeSpeed(): number {
    return this.speed - (this.awakeConsume?.speed ?? 0);
  }
  get awakeSpeed1(): number {
    return this.speed - (this.awakeConsume?.speed1 ?? 0);
  }

  private get awakenings() {
    return this.dice?.awakenArr ?? [];
  }

  private get levelsGained(): number {
    return this.level - (this.dice?.dicelevel ?? 0);
  }

  private consumeAt(level: number) {
    return DataBase.getDiceConsumeByLevelAndQuality(this.dice?.quality ?? 0, level);
  }

  /** Some values shrink with the level, such as the time between shots. A value that starts at 0 stays 0. */
  private grown(start: number, perLevel: number, shrinks = 0): number {
    return start ? start + this.levelsGained * (perLevel || 0) * (shrinks ? -1 : 1) : 0;
  }

  private strengthened(perMille = 0): number {
    return perMille ? Math.floor((this.attack * (1000 + perMille)) / 1000) : this.attack;
  }
}
