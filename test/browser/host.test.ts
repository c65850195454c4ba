/*
 * Checks what the page takes from its host at the start and how it handles raw input: several
 * fingers, the right mouse button and the keyboard. Both tests share one server, but each opens a
 * page of its own.
 */
import { afterAll, expect, test } from 'vitest';
import { startServer } from '../../server/host';
import { join, visit } from './journey';

const server = await startServer({ port: 0 });

afterAll(() => server.close());

test('the host’s start hook can set globals, and a second finger or mouse button presses nothing', async () => {
  const game = await join(server.address, {
    prepare: (page) => page.addInitScript("window.initApp = () => { window.$version = '7.1'; }"),
  });
  const { page } = game;
  expect(await page.evaluate(() => window.game.AppConfig.VERSION)).toBe('7.1');

  await game.start('TaskFactory');
  await page.waitForFunction(() => !window.game.app.lockLayer.width);
  // Playwright's own touch and mouse calls handle one pointer, so the fingers go in through the
  // browser's debugging protocol.
  const input = await page.context().newCDPSession(page);
  /** Puts fingers down one after the other, and tells whether the game took the last of them. */
  const press = async (...places: { x: number; y: number }[]) => {
    const fingers = places.map((place, id) => ({ ...place, id }));
    const before = await page.evaluateHandle(() => ({ node: undefined as unknown }));
    for (const count of fingers.keys()) {
      // Noted anew before each finger, so that in the end the effect of the last one alone is
      // compared. The nodes stay in the page behind a handle, and returning `undefined` keeps them
      // from being sent over.
      await before.evaluate((last) => Object.assign(last, { node: window.game.lastTouched() }) && undefined);
      await input.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers.slice(0, count + 1) });
      await page.evaluate(() => new Promise(requestAnimationFrame));
    }
    await input.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
    return before.evaluate(({ node }) => node !== window.game.lastTouched());
  };
  const [shade, tab] = [{ x: 5, y: 640 }, (await page.evaluate(() => window.game.onPage('每周任务')))!];
  // The tab ignores a second finger, and the next line proves that it would take a first one.
  expect(await press(shade, tab)).toBe(false);
  expect(await press(tab)).toBe(true);
  const touched = await page.evaluateHandle(() => window.game.lastTouched());
  await page.mouse.click(shade.x, shade.y, { button: 'right' });
  expect(await touched.evaluate((node) => node === window.game.lastTouched())).toBe(true);
}, 600_000);

test('a keyboard is enough to log in, and the page declares its language', async () => {
  // `visit` and not `join`, which would wait for the hall before anybody has logged in.
  const game = await visit(server.address, { lang: 'en', storage: { account: '' } });
  const { page } = game;
  await game.tap('Enter your account');
  await page.keyboard.type('ann');
  await page.keyboard.press('Tab');
  await page.keyboard.type('secret');
  await page.keyboard.press('Enter');
  await game.waitForModule('HallFactory');
  expect(await page.evaluate(() => [window.game.AppConfig.USERNAME, document.documentElement.lang])).toEqual(['ann', 'en']);
}, 180_000);
