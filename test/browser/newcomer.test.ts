import { afterAll, expect, test } from 'vitest';
import type { Table } from '../../server/battle/table';
import { startServer } from '../../server/host';
import type { TutorBase } from '../../src/features/tutorial/tutorBase';
import type { Game } from './game';
import { join } from './journey';

const server = await startServer({ port: 0, guide: true });
afterAll(() => server.close());

/** Trophies that the first battle brings. */
const guided = 31;

/** Touches what the guide points at, or drags from one thing to the other. Where it only waits, a window may want a tap. */
async function followGuide({ page }: Game): Promise<void> {
  for (;;) {
    const touch = await page.evaluate(() => {
      const { AppConfig, app, onPage } = window.game;
      if (AppConfig.TUTOR_STEP === -1) return undefined;
      const step = app.tutorLayer.children.find((child): child is TutorBase => 'targets' in child);
      if (!step?.touchable) return [onPage('OK')];
      return step.targets.length > 0 ? step.targets.map((target) => onPage(target)) : [onPage(step)];
    });
    if (!touch) return;
    const [from, to = from] = touch;
    if (from && to) {
      await page.mouse.move(from.x, from.y);
      await page.mouse.down();
      await page.mouse.move(to.x, to.y);
      await page.mouse.up();
    }
    await page.waitForTimeout(100);
  }
}

/** The oldest browsers that the game runs in lack these. */
const makeOld = "for (const name of ['findLast', 'findLastIndex', 'toReversed', 'toSorted']) delete Array.prototype[name]";

test('a newcomer is guided through the first battle and chest, wins a ranked battle and finds it in the profile', async () => {
  const game = await join(server.address, { lang: 'en', prepare: (page) => page.addInitScript(makeOld) });
  await game.save('newcomer 1 hall');
  await followGuide(game);

  await game.save('newcomer 2 versus');
  await game.tap('btnMatch');
  await game.tap('btnBuy');
  await game.waitFor('20');
  await game.save('newcomer 3 battle');
  const uid = await game.page.evaluate(() => window.game.AppConfig.SERVERUID);
  const { battle } = server.world.battles.of(uid) as Table;
  // The bot has had enough.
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
  expect(score).toBeGreaterThan(guided);
  await game.waitFor(`${score}`);
  await game.save('newcomer 6 profile');
}, 600_000);
