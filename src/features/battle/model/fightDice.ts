import { SystemTime } from '../../../common';
import { copyFields, runState } from '../../../model';
import type { Message } from '../../../protocol';
import { boardColumns, DiceCollection } from '../../../protocol';
import { DataBase } from '../../../tables';
import type { FightScienceVo } from './fightScience';

/** What the view still has to show of a lock. */
export enum LockDisplay {
  /** The state came with a whole board: show it as it is. */
  state = 0,
  locking = 1,
  unlocking = 2,
  shown = -1,
}

/** While one of these marks is set, a die can neither be dragged nor merged with. */
const blockingMarks = [
  'lockState',
  'bandState',
  'change',
  'del',
  'del1',
  'downgrade',
  'changeAni',
  'delAni',
  'downAni',
  'kill',
  'sacrifice',
] as const;

/** One cell of a board, with the die on it. The cell's view shows what is marked 1 and resets the mark. */
export class FightDiceVo {
  /** Row by row, five to a row. */
  id = 0;
  /** 0 on an empty cell. */
  diceid = 0;
  /** The pips, 1 to 7. */
  level = 0;
  awakennum = 0;
  /** The stage of kinds that charge up. */
  state = 0;
  /** What has happened to the die, as the server sends it. */
  type = 0;
  change = 0;
  /** Destroyed by a meteor, or by a fireball. */
  del = 0;
  del1 = 0;
  downgrade = 0;
  /** 1 if another die has grown into this one, 2 if that die was awakened. */
  grow = 0;
  exchange = 0;
  changemuzzle = 0;
  /** Gears linked with this one, itself included. */
  numconnection = 0;
  /** The count on a Nevermore die. */
  layer = 0;
  tagdice = 0;
  tagdicedowngrade = 0;
  tagfight = 0;
  shenshengtag = 0;
  xingyantag = 0;
  /** When each muzzle fires next by itself. */
  nextfighttime: number[] = [];

  // The fields above come from the server; those below are the client's own.
  userDice: FightScienceVo | undefined = undefined;
  /** The muzzles in the order of the pips. */
  batteryList: Message<'Dicefightmuzzle'>[] = [];
  lockState = 0;
  needLock = LockDisplay.state;
  bandState = 0;
  needBand = LockDisplay.state;
  changeAni = 0;
  delAni = 0;
  downAni = 0;
  /** The die appears as the first or second extra one of a merge. */
  summon = 0;
  kill = 0;
  sacrifice = 0;
  copy = 0;
  /** 1: a Berserker die has a die beside it. */
  bufftype = 0;
  scienceLvUp = false;
  /** Whether the die plays its opening animation again. */
  open = false;
  /** Whether the whole board was sent again and this cell differs. */
  unsame = false;
  /** Counts the dice that have left the cell, which tells a later die from an earlier one. */
  generation = 0;

  get dice() {
    return DataBase.getElementById('dice', this.diceid);
  }
  /** Milliseconds between two shots of one muzzle. */
  get speed(): number {
    return this.dice?.speed ?? 0;
  }
  get posX(): number {
    return this.id % boardColumns;
  }
  get posY(): number {
    return Math.floor(this.id / boardColumns);
  }
  get bulletArr(): readonly number[] {
    return (this.awakennum > 0 ? this.dice?.bulletArr1 : this.dice?.bulletArr) ?? [];
  }
  get bulletid(): number {
    return this.bulletArr[this.state] ?? this.bulletArr[0] ?? 0;
  }
  get canmove(): boolean {
    return blockingMarks.every((mark) => this[mark] !== 1);
  }

  /** The damage shown for a filler shot. */
  get damage(): number {
    const { dice, userDice } = this;
    if (!dice?.attack || !userDice) return 0;
    // Columns that a kind does not use are empty.
    const grown = (start: number, byLevel: number, byPower: number) =>
      (start || 0) + (userDice.level - dice.dicelevel) * (byLevel || 0) + (userDice.technologylevel - 1) * (byPower || 0);
    const isLesson = runState.new_Tutor_Fight && dice.type === DiceCollection.Crossbow_Dice;
    const attack = grown(dice.attack, dice.upgradeattack, isLesson ? 200 : dice.attackup);
    if (dice.type !== DiceCollection.Gear_Dice) return attack;
    const perGear = grown(dice.num1, dice.upgradeeffect1, dice.effectup1);
    return attack + (attack * (this.numconnection - 1) * perGear) / 1000;
  }

  /** The die that counts for its neighbours' auras: 0 once it is about to be removed. */
  getRealDice(): number {
    const isGoing = this.del === 1 || this.del1 === 1 || this.delAni === 1;
    const loses = [this.downgrade, this.tagdicedowngrade, this.kill, this.downAni].includes(1);
    return isGoing || (loses && this.level === 1) ? 0 : this.diceid;
  }

  /** Takes over the server's state of the cell; fields that it leaves out become 0. */
  setData(entry: Message<'FightDice'>): void {
    copyFields(this, entry, true);
    this.nextfighttime = [...entry.nextfighttime];
  }

  /** Links the die with its kind in the side's line-up. */
  setDiceInfo(entry: FightScienceVo | undefined): void {
    const old = this.userDice;
    if (old && entry && old.id === entry.id && old.technologylevel < entry.technologylevel) this.scienceLvUp = true;
    this.userDice = entry;
  }

  setDice(diceid: number, level: number, awakennum: number): void {
    const isOther = diceid !== 0 && diceid !== this.diceid;
    this.open ||= level > this.level || isOther || awakennum !== this.awakennum;
    Object.assign(this, { diceid, level, awakennum });
    if (this.open && this.dice?.type === DiceCollection.Nevermore_Dice) this.layer = 1;
  }

  removeDice(): void {
    const marks = { type: 0, summon: 0, kill: 0, grow: 0, exchange: 0, del: 0, del1: 0, change: 0, downgrade: 0, copy: 0 };
    const tags = { tagdice: 0, tagdicedowngrade: 0, tagfight: 0, bufftype: 0, shenshengtag: 0, xingyantag: 0 };
    Object.assign(this, marks, tags, { diceid: 0, level: 0, state: 0, lockState: 0, bandState: 0, layer: 0, numconnection: 0 });
    this.generation++;
    this.userDice = undefined;
    this.nextfighttime = [0, 0, 0, 0, 0, 0];
    this.batteryList = [];
  }

  /** Does at once what the cell's view does at the end of its animations, and forgets the shots that are past. */
  skipAnimations(): void {
    if (this.del || this.del1 || (this.diceid && this.level <= 0)) this.removeDice();
    if (this.kill || this.change || this.downgrade) Object.assign(this, { lockState: 0, bandState: 0 });
    Object.assign(this, { type: 0, change: 0, downgrade: 0, tagdicedowngrade: 0, grow: 0, exchange: 0, scienceLvUp: false });
    Object.assign(this, { kill: 0, sacrifice: 0, summon: 0, copy: 0, needLock: LockDisplay.state, needBand: LockDisplay.state });
    const now = SystemTime.now();
    for (const muzzle of this.batteryList) muzzle.nextattack = muzzle.nextattack.filter(({ fighttime }) => fighttime >= now);
  }

  clearTag(): void {
    this.shenshengtag = 0;
    this.xingyantag = 0;
  }

  setScienceUp(): void {
    this.scienceLvUp = true;
  }

  setLock(value: number): void {
    if (value !== this.lockState) this.needLock = value ? LockDisplay.locking : LockDisplay.unlocking;
    this.lockState = value;
  }

  setBand(value: number): void {
    if (value !== this.bandState) this.needBand = value ? LockDisplay.locking : LockDisplay.unlocking;
    this.bandState = value;
  }

  /** Spreads the cell's own shots evenly over one interval. */
  recoverBattery(): void {
    const now = SystemTime.now();
    this.nextfighttime = Array.from({ length: this.level }, (_, i) => now + Math.floor((i * this.speed) / this.level));
  }
}
