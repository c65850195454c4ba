/*
 * Turns the player's board into moves for the automatic play. `setDice` takes a snapshot of the
 * board, the queries and merge methods look for cells in it, and the cells found go through `drop`
 * to `movePackGrid`, which checks the live board and sends the request. A move does not update the
 * snapshot, so `setDice` has to run again before a turn that relies on the counts.
 */
import { send } from '../../../model';
import { boardCells, MoveType } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { fightData } from '../model/fightData';
import { cansyn, Merge } from '../model/rules';
import { mergeRequest } from '../requests';
import { DiceStatis, type LevelDice } from './diceCounts';

/** The dice that the strategies know, with their ids in the `dice` table. */
export const kinds = {
  baida: 1204,
  moshu: 1212,
  moxing: 1304,
  jinhua: 1309,
  zhiyuan: 1310,
  ganrao: 1318,
  zhaocai: 1323,
  yanlong: 1324,
  leishen: 1326,
  heidong: 1336,
  jipin: 1339,
  xiongmao: 1346,
};

const range = (from: number, to: number) => Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i);

/** What a strategy can see and do. A method that returns true has chosen a move, which ends the turn. */
export class CheatBase {
  diceNum = 0;
  private diceDic = new Map<number, DiceStatis>();
  /** For each cell: in how many turns a magic die there may be copied; -1 without one. */
  private readonly moshuArr = Array<number>(boardCells).fill(-1);

  /**
   * A magic die starts at 5, or at 15 with cheat type 1, and loses one with each later call: 5, 4,
   * 3, 2, 1, 0 makes it ripe at the sixth. The count belongs to the cell and goes back to -1 once
   * another kind or nothing is found there. Turns that end before this call do not count.
   */
  setDice(): void {
    const { dices, diceTower } = fightData.self;
    this.diceDic = new Map(dices.map((entry) => [entry.id, new DiceStatis(entry, diceTower)]));
    this.diceNum = diceTower.filter((cell) => cell.diceid).length;
    for (const [i, { diceid }] of diceTower.entries()) {
      const left = this.moshuArr[i];
      if (diceid !== kinds.moshu) this.moshuArr[i] = -1;
      else this.moshuArr[i] = left < 0 ? (AppConfig.cheatType() === 1 ? 15 : 5) : Math.max(0, left - 1);
    }
  }

  buyDice(): boolean {
    const cell = fightData.getEmptyGrid();
    if (fightData.cost > fightData.self.sp || !cell) return false;
    send('CROSS_PVP_SYN_DICE', { type: MoveType.summon, from: -1, to: cell.id, diceid: randomKind() });
    return true;
  }

  /**
   * Cells are addressed by index here, while `LevelDice` collects cell ids, so the two must agree.
   * Nothing is sent if either cell may not move or if `cansyn` gives no more than `Merge.missed`.
   */
  movePackGrid(from: number, to: number): void {
    const { diceTower } = fightData.self;
    const [source, target] = [diceTower[from], diceTower[to]];
    if (!source.canmove || !target.canmove) return;
    const merge = cansyn(source, target);
    if (merge <= Merge.missed) return;
    const choice = {
      kind: randomKind,
      emptyCell: () => fightData.getEmptyGrid(),
      enemyCell: () => fightData.getEnemyGrid(),
    };
    const request = mergeRequest(merge, source, target, choice);
    send('CROSS_PVP_SYN_DICE', merge === Merge.nutrition ? { ...request, diceid: source.diceid } : request);
  }

  /** Buys a power-up when the SP are at least `rate` times its price. It never ends the turn. */
  buyScienceHandler(diceid: number, rate = 1): void {
    const entry = fightData.self.diceDic.get(diceid);
    if (entry && !entry.isMax && entry.price * rate <= fightData.self.sp) send('CROSS_PVP_SYN_SCIENCE', { id: diceid });
  }

  /** Merges the lowest pair of a kind; with `joker`, one of the kind and a joker. */
  synCheck(diceid: number, from = 1, to = 6, joker = false, awakefirst = false): boolean {
    return range(from, to).some((level) => this.synLevel(diceid, level, joker, awakefirst));
  }

  synCheckHightoLow(diceid: number, from = 6, to = 1, joker = false, awakefirst = false): boolean {
    return range(to, from)
      .reverse()
      .some((level) => this.synLevel(diceid, level, joker, awakefirst));
  }

  /** Drops a copying die on one of the kind. */
  copyDice(diceid = kinds.jinhua, from = 1, to = 6): boolean {
    // For an awakened kind the pair is mixed where possible: an awakened copy goes to a normal
    // target, and a normal copy to an awakened one. With an awakened copy on 4 and targets on 2
    // (awakened) and 9 (normal), 4 is dropped on 9.
    const isAwake = (this.diceDic.get(diceid)?.awakennum ?? 0) > 0;
    return range(from, to).some((level) => {
      const copies = this.at(kinds.moxing, level);
      const targets = this.at(diceid, level);
      if (!copies?.dicenum || !targets?.dicenum) return false;
      const [source] = copies.ordered(isAwake);
      const [unlike] = targets.ordered(!copies.awakenArr.includes(source));
      return this.drop(source, isAwake ? unlike : targets.gridArr[0]);
    });
  }

  copyMoshu(): boolean {
    return range(1, 5).some((level) => {
      const magic = this.at(kinds.moshu, level);
      const isRipe = magic?.dicenum === 1 && this.moshuArr[magic.gridArr[0]] === 0;
      return isRipe && (this.at(kinds.moxing, level)?.dicenum ?? 0) >= 3 && this.copyDice(kinds.moshu, level, level);
    });
  }

  pandaEat(): boolean {
    return this.drop(this.at(kinds.xiongmao, 6)?.gridArr[0], this.at(kinds.jinhua, 7)?.normalArr[0]);
  }

  /** Feeds a die of the kind to the smallest Eat die that can take it. */
  eatDice(diceid: number, from = 7, to = 1): boolean {
    return range(to, from)
      .reverse()
      .some((level) => {
        // Food of level 4 may go to an eater of level 3 or higher, the lowest first. The eater is
        // the die that moves, onto the cell of its food.
        const eaters = range(Math.max(1, level - 1), 7).flatMap((one) => this.at(kinds.heidong, one)?.heidongArr ?? []);
        return this.drop(eaters[0], this.at(diceid, level)?.gridArr[0]);
      });
  }

  getChangeDiceNum(): number {
    return range(1, 6).reduce((sum, level) => sum + this.countAt(kinds.jinhua, level) + this.countAt(kinds.moshu, level), 0);
  }

  getdicePoint = (diceid: number): number => this.diceDic.get(diceid)?.pointnum ?? 0;
  count = (diceid: number): number => this.diceDic.get(diceid)?.dicenum ?? 0;
  at = (diceid: number, level: number): LevelDice | undefined => this.diceDic.get(diceid)?.levelArr[level - 1];
  countAt = (diceid: number, level: number): number => this.at(diceid, level)?.dicenum ?? 0;

  /**
   * With normal dice on 3 and 9 and an awakened one on 7, 3 goes to 9, or 7 to 3 if `awakefirst`
   * is set. A joker of the same level replaces the second die; without one the method falls back
   * to a pair, and a lone die gives false.
   */
  private synLevel(diceid: number, level: number, joker: boolean, awakefirst: boolean): boolean {
    const own = this.at(diceid, level);
    if (!own?.dicenum) return false;
    const wild = joker ? this.at(kinds.baida, level) : undefined;
    const [first, second] = own.ordered(awakefirst);
    return this.drop(first, wild?.dicenum ? wild.gridArr[0] : second);
  }

  /**
   * True means that two cells were found, even if `movePackGrid` then sends nothing.
   */
  private drop(from: number | undefined, to: number | undefined): boolean {
    if (from === undefined || to === undefined) return false;
    this.movePackGrid(from, to);
    return true;
  }
}

function randomKind(): number {
  const { dices } = fightData.self;
  return dices[Math.floor(Math.random() * dices.length)].id;
}
