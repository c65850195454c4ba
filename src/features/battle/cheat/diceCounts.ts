import { DiceCollection, mostPips } from '../../../protocol';
import type { FightDiceVo } from '../model/fightDice';
import type { FightScienceVo } from '../model/fightScience';

/** Where the dice of one kind and level are. */
export class LevelDice {
  readonly gridArr: number[] = [];
  readonly awakenArr: number[] = [];
  readonly normalArr: number[] = [];
  /** Eat dice that have not eaten yet. */
  readonly heidongArr: number[] = [];

  get dicenum(): number {
    return this.gridArr.length;
  }

  /** All of them, the awakened ones first or last. */
  ordered(awakefirst: boolean): number[] {
    const { awakenArr, normalArr } = this;
    return awakefirst ? [...awakenArr, ...normalArr] : [...normalArr, ...awakenArr];
  }

  add({ id, awakennum, dice, state }: FightDiceVo): void {
    this.gridArr.push(id);
    (awakennum > 0 ? this.awakenArr : this.normalArr).push(id);
    if (dice?.type === DiceCollection.Eat_Dice && state === 0) this.heidongArr.push(id);
  }
}

/** All dice of one kind on the player's board. */
export class DiceStatis {
  readonly diceid: number;
  readonly awakennum: number;
  readonly levelArr = Array.from({ length: mostPips }, () => new LevelDice());

  constructor({ id, awakennum }: FightScienceVo, board: readonly FightDiceVo[]) {
    this.diceid = id;
    this.awakennum = awakennum;
    for (const cell of board) if (cell.diceid === id && cell.level > 0) this.levelArr[cell.level - 1].add(cell);
  }

  get dicenum(): number {
    return this.levelArr.reduce((sum, { dicenum }) => sum + dicenum, 0);
  }
  /** All pips together. */
  get pointnum(): number {
    return this.levelArr.reduce((sum, { dicenum }, i) => sum + dicenum * (i + 1), 0);
  }
}
