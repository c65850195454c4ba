/*
 * Checks the shop bubble in the hall against a test server, from the player's view: which picture
 * is shown, and which command a tap sends. Both tests share one client that entered the hall once,
 * so the state left by the first is there for the second.
 */
import { beforeAll, expect, test } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll, tap } from '../../dev';
import type { Node, Picture } from '../../engine';
import { sock } from '../../model';
import { Quality } from '../../protocol';
import { DataBase } from '../../tables';

const client = new TestClient();
beforeAll(() => client.enterHall());

const shown = () => (findAll('shopBubble') as Picture[]).map(({ src }) => src);

test('a new legendary die brings a shop bubble, which survives a reconnection and goes when tapped', async () => {
  const legend = DataBase.getTableByName('dice').findLast(({ quality }) => quality === Quality.legendary)!;
  await client.give({ id: legend.articleid, num: 1 });
  // Empties the client's list first, so the bubble seen below must have come back with the
  // reconnection.
  client.tell('BUBBLE_LIST', { bubblelist: [] });
  sock.reconnect();
  await client.pass(500);
  expect(shown()).toEqual(['hall/bubble_tip_5.png']);
  expect(await client.sentBy(() => tap(findAll('shopBubble')[0].parent as Node))).toContain('BUBBLE_REMOVE');
  sock.reconnect();
  await client.pass(500);
  expect(shown()).toEqual([]);
});

test('the shop shows the bubble with the most time left, of equal ones the lower type, and none when their time is up', async () => {
  // Types 4 and 1 tie at 9000 and beat type 3 with 5000; the lower type, 1, wins the tie.
  const bubblelist = [
    [3, 5000],
    [4, 9000],
    [1, 9000],
  ].map(([type, cdtime]) => ({ type, cdtime }));
  client.tell('BUBBLE_LIST', { bubblelist });
  expect(shown()).toEqual(['hall/bubble_tip_1.png']);
  // Longer than the longest time of 9000, so all three have run out.
  await client.pass(10_500);
  expect(shown()).toEqual([]);
});
