/*
 * Drives the chest window in a running client: each test opens it with `open`, then taps and
 * searches the nodes by name. One client enters the hall once for all tests, so `afterEach`
 * removes what a test leaves open.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { areaOf, findAll, tap } from '../../dev';
import { app } from '../../framework';
import { showDiceChest } from '..';

const [battleChest, kingsChest] = [1006551, 1002105];
const client = new TestClient();
beforeAll(() => client.enterHall());
afterEach(() => app.toppopUpManager.removeAll());

async function open(chest: number) {
  showDiceChest(chest);
  await client.pass(600);
}

test.each([
  [battleChest, true],
  [kingsChest, false],
])('chest %i says that it grows with the level: %s', async (chest, grows) => {
  await open(chest);
  expect(client.sees('等级越高获得奖励越多')).toBe(grows);
});

test('one bubble lists the dice of the band tapped last, stays on the screen and closes on the next tap', async () => {
  await open(kingsChest);
  const sizes = [0, 1].map((band) => {
    tap('btnDice', band);
    // A second board would land in `others`, so its length of 0 proves that the second tap reuses
    // the bubble.
    const [board, ...others] = findAll('TreasureShowBoard');
    const { x, y, width } = areaOf(board);
    expect([others.length, x >= 0, y >= 0, x + width <= app.StageWidth]).toEqual([0, true, true, true]);
    return findAll('Picture', board).length;
  });
  expect(sizes[0]).not.toBe(sizes[1]);
  tap('TreasureItemReward');
  expect([client.sees('TreasureShowBoard'), client.sees('TreasurePanel')]).toEqual([false, true]);
});
