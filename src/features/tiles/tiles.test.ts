/*
 * Checks the tile game in two layers: first the plain board functions, on boards written as
 * strings, then the panel and worker together, driven by taps. The last two tests share one panel
 * and one worker, so each begins by entering a level with its own board. Animations are stepped
 * through by advancing the clock by hand.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { findAll, tap, texts } from '../../dev';
import { clock } from '../../engine';
import { app, Factory } from '../../framework';
import { loadTables } from '../../tables/loadTables';
import { bonusAfter, closeUp, fall, fullBonus, groupAt, groupScore, type Kinds, rowCount, targetScore } from './board';
import { StarGameMissionPanel } from './missionPanel';
import { StarGameMissionGraphWorker } from './missionWorker';
import { StarGameElement } from './tile';

/** A board from its last rows; everything above them is empty. */
function board(...rows: string[]): Kinds {
  const empty = Array.from({ length: rowCount - rows.length }, () => '........');
  // A dot gives NaN, which `|| 0` turns into 0, the mark of an empty cell.
  return [...empty, ...rows].map((row) => [...row].map((sign) => Number(sign) || 0));
}
const lastRows = (kinds: Kinds, count: number) => kinds.slice(-count).map((row) => row.join('').replaceAll('0', '.'));

test('the scores of groups, levels and leftover tiles follow the rules', () => {
  // Up to 20 tiles these values fit 5 × n × (n − 1), so 10 give 450; beyond that each tile adds
  // 50, so 25 give 1900 + 250.
  expect([2, 3, 4, 10, 20, 21, 25].map(groupScore)).toEqual([10, 30, 60, 450, 1900, 1950, 2150]);
  expect([1, 2, 3, 5].map(targetScore)).toEqual([600, 1250, 1950, 3500]);
  // Each value is 500 − 5 × left², but not below zero: 9 tiles leave 500 − 405 = 95, and 10 use it
  // up.
  expect([0, 1, 2, 3, 9, 10, 12].map((left) => bonusAfter(fullBonus(1), left))).toEqual([500, 495, 480, 455, 95, 0, 0]);
});

test('a group of tiles connects around corners, but not diagonally or across the edge', () => {
  const kinds = board('1......1', '12111111', '11121111');
  // The sixteen 1s hang together because column 2 holds a 1 in both lower rows and so leads around
  // the 2s.
  expect(groupAt(kinds, { column: 0, row: 9 })).toHaveLength(16);
  expect(groupAt(kinds, { column: 1, row: 8 })).toHaveLength(1);
});

test('tiles fall without changing their order, and columns close several gaps', () => {
  const kinds = board('12.34.51', '.....1..', '43.2..15');
  expect(fall(kinds)).toContainEqual({ column: 4, row: 7, by: 2 });
  expect(lastRows(kinds, 3)).toEqual(['........', '12.3..51', '43.24115']);
  const gaps = board('12.34.51');
  // The gaps are columns 2 and 5: columns 3 and 4 pass one of them, 6 and 7 pass both.
  expect(closeUp(gaps).map(({ column, by }) => [column, by])).toEqual([
    [3, 1],
    [4, 1],
    [6, 2],
    [7, 2],
  ]);
  expect(lastRows(gaps, 1)).toEqual(['123451..']);
});

const panel = new StarGameMissionPanel();
const worker = new StarGameMissionGraphWorker(panel);
const tapTile = (column: number, row: number) =>
  tap(
    findAll('StarGameElement').find(
      (tile) => tile instanceof StarGameElement && tile.cell.column === column && tile.cell.row === row,
    )!,
  );
const isLocked = () => app.lockLayer.width > 0;

beforeAll(() => {
  clock.takeOver();
  loadTables('zh', 'build/res');
  worker.register(new Factory('StarGameFactory'));
  app.uiLayer.add(panel);
});

test('a level ends when no move is left, and the bonus, reduced by leftover tiles, can still pass it', () => {
  worker.enterMission(1, board('11234...'));
  // The pair adds 10, and the three tiles left cut the bonus to 455: 200 + 10 + 455 = 665, above
  // the 600 of level 1.
  panel.score = 200;
  // A lone tile stays.
  tapTile(3, 9);
  expect([panel.score, isLocked()]).toEqual([200, false]);

  tapTile(0, 9);
  expect(isLocked()).toBe(true);
  clock.advance(199);
  expect(panel.score).toBe(200);
  // Two columns to close, of five frames each.
  clock.advance(200);
  expect([panel.score, panel.rewardScore]).toEqual([210, 500]);
  const bonuses = [0, 1, 2].map(() => {
    clock.advance(300);
    return panel.rewardScore;
  });
  expect(bonuses).toEqual([495, 480, 455]);
  expect([panel.score, panel.complete]).toEqual([665, false]);

  clock.advance(1500);
  tap('进入下一关');
  clock.advance(1000);
  expect([panel.mission, panel.score, isLocked()]).toEqual([2, 665, false]);
  expect(texts(panel)).toEqual(expect.arrayContaining(['第2关', '1250', '665']));
});

test('reaching the target is celebrated once; a missed one leads back to the first level', () => {
  const celebrate = vi.spyOn(panel, 'showStartAni');
  worker.enterMission(2, board('112255..', '34343434', '43434343'));
  panel.score = 1235;
  // Each pair adds 10, so the second one crosses the target of 1250. The full rows below keep the
  // columns from closing up, so the later coordinates still hold.
  const seen = [0, 2, 4].map((column) => {
    tapTile(column, 7);
    clock.advance(1000);
    return [panel.score, celebrate.mock.calls.length];
  });
  expect(seen).toEqual([
    [1245, 0],
    [1255, 1],
    [1265, 1],
  ]);
  clock.advance(10_000);
  // Sixteen tiles were left, so there is no bonus.
  expect([panel.score, texts(panel).includes('+0')]).toEqual([1265, true]);

  tap('进入下一关');
  clock.advance(1000);
  // No two neighbours match, so there is no move; sixteen leftover tiles bring no bonus, and 1265
  // stays below 1950.
  worker.enterMission(3, board('12121212', '21212121'));
  tapTile(0, 9);
  clock.advance(10_000);
  tap('重新开始');
  clock.advance(1000);
  expect([panel.mission, panel.score]).toEqual([1, 0]);
});
