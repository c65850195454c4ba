/*
 * Plays a newcomer's whole session in a browser against a server that runs in the test's own
 * process: the guided start, then a battle from the match button, then the profile. Taps and waits
 * go through `game`, while the test reads and changes the server's world directly. The steps form
 * one chain, since each needs the screen that the one before has left.
 */
import type { Page } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import type { Table } from '../../server/battle/table';
import { startServer } from '../../server/host';
import { touchGuide } from './guide';
import { join } from './journey';

const server = await startServer({ port: 0, guide: true });
afterAll(() => server.close());

/** Trophies that the first battle brings. */
const guided = 31;

/** The oldest browsers that the game runs in lack these. */
const makeOld = "for (const name of ['findLast', 'findLastIndex', 'toReversed', 'toSorted']) delete Array.prototype[name]";
/** Files that never arrive: a picture of the first battle, and one that every battle begins with. */
const held = /monster_death\.atlas|fightloading1/;

test('a newcomer is guided through the first battle and chest, wins a ranked battle and finds it in the profile', async () => {
  // The handler neither fulfils nor aborts these requests, so they stay pending and never count as
  // failed.
  const prepare = (page: Page) => Promise.all([page.addInitScript(makeOld), page.route(held, () => {})]);
  const game = await join(server.address, { lang: 'en', prepare });
  await game.save('newcomer 1 hall');
  while (await touchGuide(game)) await game.page.waitForTimeout(100);

  await game.save('newcomer 2 versus');
  await game.tap('btnMatch');
  await game.summon(10);
  await game.save('newcomer 3 battle');
  const uid = await game.page.evaluate(() => window.game.AppConfig.SERVERUID);
  const { battle } = server.world.battles.of(uid) as Table;
  // The bot surrenders.
  for (const side of battle.sides) if (side.player.uid !== uid) Object.assign(side, { surrendered: true, life: 0 });
  await game.waitFor('Your opponent gave up');
  await game.tap('OK');
  await game.waitUntilGone('Your opponent gave up');
  await game.waitFor('Battle statistics');
  await game.save('newcomer 4 victory');
  await game.tap('OK');
  await game.waitUntilGone('btnBuy');
  await game.save('newcomer 5 hall');

  await game.tap('roleHead');
  await game.waitFor('Profile');
  const { score } = server.world.game.realm.player(uid)!.record;
  // The guided battle alone leaves 31, so only a higher score shows that the second victory was
  // counted as well.
  expect(score).toBeGreaterThan(guided);
  await game.waitFor(`${score}`);
  await game.save('newcomer 6 profile');
}, 600_000);
