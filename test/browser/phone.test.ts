/*
 * Checks what a phone's browser does to the page: it takes graphics memory away, holds a word in
 * composition, installs the page, lacks WebGL or a newer array method, or follows a link with
 * someone else's token. All tests share one server, but each opens a page of its own. Where
 * Playwright has no direct call, a test talks to the browser through a CDP session.
 */
import sharp from 'sharp';
import { afterAll, expect, test, vi } from 'vitest';
import { handlers } from '../../server/game/features';
import { startServer } from '../../server/host';
import { veteran } from '../../server/testing';
import type { Game } from './game';
import { join, visit } from './journey';

const server = await startServer({ port: 0 });
afterAll(() => server.close());

/** How many of the picture's pixels are black, which nothing in the game is. */
async function blackPixels(game: Game, name: string): Promise<number> {
  // A greyscale picture gives one brightness value for a pixel, so counting zeros counts pixels. A
  // value of 1 is already not black.
  const pixels = await sharp(await game.save(name))
    .greyscale()
    .raw()
    .toBuffer();
  return pixels.filter((value) => value === 0).length;
}

test('everything is drawn again after the phone has taken the graphics memory away', async () => {
  const game = await join(server.address, { lang: 'en' });
  await game.waitFor('pvpGrid');
  await game.page.waitForTimeout(2000);
  const before = await blackPixels(game, 'phone 1 before');
  await game.page.evaluate(async () => {
    const canvas = document.querySelector('canvas')!;
    const context = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    const event = (name: string) => new Promise((done) => canvas.addEventListener(name, done, { once: true }));
    context.loseContext();
    // The browser fires this event in a later task, so a listener added just after `loseContext()`
    // still hears it.
    await event('webglcontextlost');
    await new Promise((done) => setTimeout(done, 1500));
    // A browser restores the context only if the page has called `preventDefault()` on the loss
    // event. Otherwise the next wait never ends and the test times out.
    context.restoreContext();
    await event('webglcontextrestored');
  });
  expect([before, await blackPixels(game, 'phone 2 restored')]).toEqual([0, 0]);
}, 180_000);

test('a tap on "Send" includes the word still being composed, and a new window ends the text input', async () => {
  // If the test is tried again, it must see only its own calls.
  const heard = vi.spyOn(handlers, 'SUGGEST_SEND').mockClear();
  const game = await join(server.address);
  const { page } = game;
  await game.start('SuggestFactory');
  await game.tap('感谢您对游戏的支持～点击此处输入您的建议或意见哦～');
  const browser = await page.context().newCDPSession(page);
  await browser.send('Input.insertText', { text: 'good luck ' });
  // The first words are committed text, but this one stays in composition, with the caret at 8,
  // behind its last letter.
  await browser.send('Input.imeSetComposition', { text: 'tomorrow', selectionStart: 8, selectionEnd: 8 });
  const finger = (await page.evaluate(() => window.game.onPage('发送')))!;
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [finger] });
  // `touchPoints` lists the fingers that are still down, so it is empty when the only one is
  // lifted.
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await game.waitFor('我知道了');
  // Exactly one call with the whole text: a second sending, or one without the composed word,
  // fails here.
  expect(heard.mock.calls.map(([, { str }]) => str)).toEqual(['good luck tomorrow']);
  await game.tap('我知道了');
  await game.tap('good luck tomorrow');
  const field = page.locator('textarea');
  await field.waitFor();
  await game.start('TaskFactory');
  await field.waitFor({ state: 'detached' });
  await game.save('phone 3 writing ended');
}, 180_000);

test('without WebGL the splash says what is wrong', async () => {
  // Playwright runs this inside the page before the page's own scripts, so it can't use variables
  // of the test.
  const withoutGraphics = () => Object.assign(HTMLCanvasElement.prototype, { getContext: Function('return null') });
  const game = await visit(server.address, { lang: 'en', prepare: (page) => page.addInitScript(withoutGraphics) });
  expect(await game.page.getByRole('alert').textContent()).toContain('needs WebGL');
  await game.save('phone 4 no graphics');
  // Counts the one expected problem and takes it out of the list in the same step.
  expect(game.problems.splice(0)).toHaveLength(1);
}, 180_000);

test('the page can be installed, and then stays upright', async () => {
  const { page } = await join(server.address);
  const browser = await page.context().newCDPSession(page);
  const { data = '{}', errors } = await browser.send('Page.getAppManifest');
  const { orientation, icons } = JSON.parse(data);
  const icon = await fetch(`${server.address}/${icons[0].src}`);
  const { width, height } = await sharp(await icon.arrayBuffer()).metadata();
  // The icon's real size must match the declared one: a picture 192 pixels wide and high has to be
  // listed as `192x192`.
  expect([errors, orientation, `${width}x${height}`]).toEqual([[], 'portrait', icons[0].sizes]);
}, 180_000);

test('a browser that is too old gets a message that says so', async () => {
  const game = await visit(server.address, { prepare: (page) => page.addInitScript('delete Array.prototype.at') });
  expect(await game.page.getByRole('alert').textContent()).toContain('too old');
}, 180_000);

test('a link with another player’s token does not change the browser’s account', async () => {
  const [own, other] = [await veteran(server.world, 'Own'), await veteran(server.world, 'Other')];
  // The browser already stores the account of `own` while the address names `other`. The stored
  // token must win, and the address must lose its token.
  const game = await join(server.address, { storage: own, query: `channel=local&tokenName=${other.token}&qorid=Other` });
  expect(await game.page.evaluate(() => [window.game.AppConfig.TOKEN, location.search.includes('token')])).toEqual([
    own.token,
    false,
  ]);
}, 180_000);
