/*
 * Decides what to do in a turn by trying options in a fixed order, mostly until one returns true.
 * `shooters` and `eaters` build a strategy from the kinds and extra steps of a line-up, and share
 * `climb`, `hasRoom` and `isStuck`; `jokers` has an order of its own. Counts come from the last
 * `setDice`, so it has to precede the queries, whereas `buyDice` reads the live data and may come
 * first.
 */
import { boardCells } from '../../../protocol';
import { fightData } from '../model/fightData';
import { type CheatBase, kinds } from './cheatBase';

/** Plays one turn. */
export type Strategy = (cheat: CheatBase) => void;

const { baida, moshu, moxing, jinhua, zhiyuan, ganrao, zhaocai, yanlong, leishen, heidong, jipin, xiongmao } = kinds;
const highCost = 1200;

const isRich = () => fightData.self.sp > 7 * fightData.cost;

/** Merges the main kind level by level: each of the levels 3 to 6 once enough of its pips lie on the board. */
function climb(cheat: CheatBase, main: number, pips: number[], mayTop: () => boolean = () => true): boolean {
  const points = cheat.getdicePoint(main);
  // A jinhua on level 5 or 6 brings the merge of the level below forward, at 18 or 20 pips. With
  // the thresholds 22, 24, 26, 40 a pair of level 4 would otherwise wait for 24.
  const mayCopy = [5, 6].filter((level) => cheat.countAt(jinhua, level) && points >= 10 + 2 * (level - 1));
  if (mayCopy.some((level) => cheat.synCheck(main, level - 1, level - 1))) return true;
  if (cheat.synCheck(main, 1, 2)) return true;
  // The first entry belongs to level 3. The last one must be exceeded: with a threshold of 35, 35
  // pips are too few and 36 enough, provided `mayTop` agrees.
  return pips.some((needed, i) => {
    const isTop = i === pips.length - 1;
    return (isTop ? points > needed && mayTop() : points >= needed) && cheat.synCheck(main, i + 3, i + 3);
  });
}

/**
 * True ends the turn without a merge of the main kind: with 12 dice, free cells and 9 pips it
 * waits, with 10 pips or a full board it goes on.
 */
const hasRoom = (cheat: CheatBase, main: number) =>
  cheat.diceNum < 10 || (cheat.getdicePoint(main) < 10 && cheat.diceNum !== boardCells);

const isStuck = (cheat: CheatBase) => cheat.diceNum === boardCells && cheat.getChangeDiceNum() === 0;

/** Line-ups around one kind that shoots. */
const shooters =
  (main: number, early: (cheat: CheatBase) => boolean, late: (cheat: CheatBase) => boolean): Strategy =>
  (cheat) => {
    if (cheat.buyDice()) return;
    cheat.setDice();
    if (cheat.copyDice(main, 7, 7) || cheat.copyDice(jinhua) || early(cheat)) return;
    if (hasRoom(cheat, main)) return;
    if (climb(cheat, main, [16, 18, 20, 35]) || cheat.copyMoshu()) return;
    if (isStuck(cheat) && (late(cheat) || cheat.copyDice(main, 1, 6) || cheat.synCheck(moxing, 1, 6))) return;
    if (cheat.diceNum > 10 && cheat.getdicePoint(main) > 10) cheat.buyScienceHandler(main, 1.5);
  };

/** Line-ups around the kind that eats others. */
const eaters =
  (helper: number, mayTop?: () => boolean): Strategy =>
  (cheat) => {
    if (cheat.buyDice()) return;
    cheat.setDice();
    if (cheat.copyDice(jinhua) || cheat.synCheck(helper, 1, 3) || feed(cheat) || cheat.eatDice(helper, 7, 4)) return;
    if (hasRoom(cheat, heidong)) return;
    if (climb(cheat, heidong, [22, 24, 26, 40], mayTop) || cheat.copyMoshu() || !isStuck(cheat)) return;
    if (cheat.copyDice(helper, 1, 3) || cheat.synCheck(heidong, 1, 5) || cheat.copyDice(heidong, 1, 5)) return;
    if (!cheat.eatDice(moxing, 7, 6)) cheat.synCheck(moxing, 1, 3);
  };

function feed(cheat: CheatBase): boolean {
  // From a price of 1200 on, this function feeds dice only with over 30 heidong pips and SP of
  // more than seven times the price, so above 8400 at 1200. Otherwise it tries to drop a copying
  // die on a heidong of level 5 to 7.
  if (fightData.cost >= highCost && !(isRich() && cheat.getdicePoint(heidong) > 30)) return cheat.copyDice(heidong, 5, 7);
  return [jinhua, moxing, moshu].some((kind) => cheat.eatDice(kind, 7, 7));
}

/** The line-up around jokers. */
const jokers: Strategy = (cheat) => {
  cheat.setDice();
  const own = cheat.count(yanlong);
  if (cheat.copyDice(zhiyuan, 1, 6)) return;
  if (own > 0) {
    // The result is not used, so a merge here does not end the turn, and later moves are still
    // chosen from the same snapshot.
    cheat.synCheck(zhaocai, 1, 6, false, true);
    // Two of a level need a joker beside them, three do not: 2 + 1 passes, 2 + 0 does not.
    const pairs = [1, 2, 3, 4].filter((level) => {
      const count = cheat.countAt(zhiyuan, level);
      return count > 1 && count + cheat.countAt(baida, level) >= 3;
    });
    if (pairs.some((level) => cheat.synCheck(zhiyuan, level, level, true, true))) return;
    if (cheat.synCheck(zhiyuan, 5, 6, true, true)) return;
  }
  if (cheat.buyDice()) return;
  if (cheat.diceNum >= 14) cheat.buyScienceHandler(yanlong, 1.5);
  if (cheat.diceNum !== boardCells) return;
  if (own === 0) {
    const order = [zhaocai, zhiyuan, moxing];
    if (!cheat.synCheckHightoLow(baida)) order.some((kind) => cheat.synCheckHightoLow(kind, 6, 1, true));
    return;
  }
  if (own >= 7) cheat.synCheck(yanlong, 1, 6, false, true);
  const levels = [1, 2, 3, 4, 5, 6];
  const withJoker = levels.filter((level) => own >= 6 && cheat.countAt(yanlong, level) && cheat.countAt(baida, level));
  const bothAwake = levels.filter((level) => [moxing, yanlong].every((kind) => cheat.at(kind, level)?.awakenArr.length));
  if (withJoker.some((level) => cheat.synCheck(yanlong, level, level, true, true))) return;
  if (cheat.synCheck(zhaocai, 1, 6, true, true) || cheat.synCheckHightoLow(zhiyuan, 4, 3, true, true)) return;
  if (cheat.copyDice(zhaocai, 1, 6) || cheat.synCheckHightoLow(zhiyuan, 2, 1, true, true)) return;
  if (cheat.synCheck(baida, 1, 6) || cheat.synCheck(moxing, 1, 6, true)) return;
  // Copying yanlong is tried just on levels where it and moxing both have an awakened die; failing
  // that, a merge with a joker or a second yanlong is the last option.
  if (!bothAwake.some((level) => cheat.copyDice(yanlong, level, level))) cheat.synCheck(yanlong, 1, 6, true, true);
};

/** The strategies by the line-up that they play: ids of the kinds in ascending order. */
export const strategies: Record<string, Strategy> = {
  '1212,1304,1309,1326,1346': shooters(
    leishen,
    (cheat) => cheat.synCheck(xiongmao, 1, 5) || cheat.pandaEat(),
    (cheat) => cheat.copyDice(xiongmao, 1, 1),
  ),
  '1204,1304,1310,1323,1324': jokers,
  '1212,1304,1309,1336,1339': eaters(jipin),
  '1212,1304,1309,1310,1336': eaters(zhiyuan, () => fightData.cost >= highCost && isRich()),
  '1212,1304,1309,1318,1346': shooters(
    ganrao,
    (cheat) => cheat.synCheck(xiongmao, 1, 6) || cheat.copyDice(xiongmao, 2, 6),
    (cheat) => cheat.copyDice(xiongmao, 1, 1),
  ),
  '1212,1304,1309,1326,1339': shooters(
    leishen,
    (cheat) => cheat.synCheck(jipin, 1, 6),
    (cheat) => cheat.copyDice(jipin, 1, 6),
  ),
};
