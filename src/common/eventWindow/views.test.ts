/*
 * Checks rows and reward ladders as they are laid out in a real window on the stage. Each test
 * opens a window, builds the view in its body, shows data and then measures areas, reads texts or
 * taps. The client and the stage are shared by the tests, so windows are removed after each one.
 */
import { afterEach, beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { areaOf, findAll, flaws, tap, texts } from '../../dev';
import { app } from '../../framework';
import { Currency, RewardState } from '../../protocol';
import { t } from '../../tables';
import { loadTables } from '../../tables/loadTables';
import { StageClosePanel } from '..';
import { ActivityRow, claimButton, fillEnd, greyButton, type LadderOptions, RewardLadder, type RowView, yellowButton } from '.';

let client: TestClient;

beforeAll(() => {
  client = new TestClient();
});
// `findAll` is often called without a root and would otherwise also find views of earlier tests.
afterEach(() => app.popUpManager.removeAll());

async function openWindow() {
  const panel = new StageClosePanel({ height: 600 });
  app.popUpManager.addPopUp(panel);
  await client.pass(500);
  return panel.body;
}

const gold = (count: number) => Array.from({ length: count }, () => ({ id: Currency.gold, num: 12000 }));

describe('an event window row', () => {
  const cases = ['zh', 'zh-TW', 'en'].flatMap((language) => [[language, 'beside'] as const, [language, 'stacked'] as const]);

  test.each(cases)('in %s, arranged %s, keeps its text readable and its button uncovered', async (language, arrangement) => {
    loadTables(language);
    // The tables are shared, so Chinese is restored even when an expectation fails.
    onTestFinished(() => loadTables('zh'));
    const row = new ActivityRow<RowView>(await openWindow(), { arrangement, view: (view) => view });
    const text = t('累计消耗x砖石', [3000]);
    // One row is reused for all counts, so what an earlier count left behind would show up too.
    for (const count of [1, 2, 3, 4, 5, 8]) {
      row.show({ text, rewards: gold(count), progress: { reached: 1, needed: 300 }, button: yellowButton('前往获取') }, 0);
      const [shelf, bar] = ['RewardShelf', 'NProgressBar'].map((name) => areaOf(findAll(name, row)[0]));
      expect(flaws().filter((flaw) => !flaw.endsWith('is blank'))).toEqual([]);
      expect(shelf.x + shelf.width).toBeLessThan(areaOf(row.btn).x);
      expect(bar.width).toBeGreaterThan(190);
    }
  });

  // Both claimed cases have the same state; only the grey button passed in makes the first one
  // answer.
  test.each([
    ['a yellow button', claimButton(RewardState.waiting), 1],
    ['a grey button', claimButton(RewardState.claimed, null, greyButton('已领取')), 1],
    ['a disabled button', claimButton(RewardState.claimed), 0],
  ])('passes on taps unless its button is disabled: %s', async (_, button, answers) => {
    const press = vi.fn();
    const row = new ActivityRow(await openWindow(), { view: () => ({ text: '', rewards: [], button }), press });
    row.show('entry', 3);
    tap(row.btn);
    // With 0 answers the expected list is empty, so a single call fails the test.
    expect(press.mock.calls).toEqual(Array(answers).fill(['entry', 3]));
  });
});

describe('a reward ladder', () => {
  const spacing = { side: 40, interval: 123, beyond: 20 };
  // The states run 2, 1, 0: claimed, ready, waiting.
  const steps = [25, 50, 80].map((needed, index) => ({ needed, item: { id: Currency.gold, num: 7, state: 2 - index } }));
  const make = async (options: Partial<LadderOptions>) =>
    new RewardLadder(await openWindow(), { y: 100, width: 525, ...options });

  // Steps lie at 163, 286 and 409. 8 points are halfway from 6 to 10, which adds half of 123; 12
  // points go past the last step and add `beyond`, 20.
  test.each([
    [0, 40],
    [3, 163],
    [8, 286 + 61.5],
    [10, 409],
    [12, 429],
  ])('with steps at 3, 6 and 10 and %i points fills its bar to %d pixels', (points, end) => {
    expect(fillEnd([3, 6, 10], points, spacing)).toBe(end);
  });

  test('passes on every tap, and shakes only rewards that can be claimed', async () => {
    const ladder = await make({ spacing, reward: { shakes: true } });
    const taps = vi.fn();
    ladder.on('.select', taps);
    ladder.setInfo(steps, 60);
    await client.pass(50);
    expect(findAll('PackageGrid').map(({ angle }) => angle !== 0)).toEqual([false, true, false]);
    // Cells are found from the last step to the first, so they are reversed to be tapped in the
    // order 0, 1, 2.
    for (const cell of findAll('StepReward').reverse()) tap(cell);
    expect(taps.mock.calls.map(([index]) => index)).toEqual([0, 1, 2]);
  });

  test('puts its marker at the end of the filled part, and keeps it on the bar', async () => {
    const ladder = await make({ layout: 'shares', spacing: { side: 0, interval: 175 }, marker: 'aboveZero' });
    const places = [0, 40, 200].map((points) => {
      ladder.setInfo(steps, points);
      const [marker] = findAll('CursorElement');
      return marker && [marker.x, marker.x + marker.width];
    });
    // No marker at 0 points. 40 points end at 175 + 15/25 × 175 = 280, and the marker starts 17.5
    // before that. At 200 its right edge stops at the bar's width.
    expect([places[0], places[1][0], places[2][1]]).toEqual([undefined, 262.5, 525]);
  });

  test('with a total also shows points beyond its last step', async () => {
    const ladder = await make({ layout: 'total' });
    ladder.setInfo(steps, 95);
    expect(texts(ladder)).toContain('95/80');
  });
});
