import { afterAll, expect, test } from 'vitest';
import { type Host, startServer } from '../../server/host';
import { memoryStore } from '../../server/store';
import { openBrowser } from './chromium';
import { openGame } from './game';

const store = memoryStore<never>();
const browser = await openBrowser();
let server: Host | undefined;

afterAll(async () => {
  await browser.close();
  await server?.close();
});

test('a visitor plays at once, keeps the account, and finds back after a lost connection', async () => {
  server = await startServer({ port: 0, store });
  const { address } = server;
  const port = Number(new URL(address).port);
  const game = await openGame(browser, address);
  const nameOf = ({ page }: typeof game) => page.evaluate(() => window.game.AppConfig.USERNAME);
  const name = await nameOf(game);

  await server.close();
  await game.waitFor('与服务器断开连接');
  server = await startServer({ port, store });
  await game.tap('重新连接');
  await game.page.waitForFunction(() => !window.game.findAll('与服务器断开连接').length);
  expect(await game.page.evaluate(() => window.game.factories.get('HallFactory').isStart)).toBe(true);

  await game.page.reload();
  await game.waitForModule('HallFactory');
  expect(await nameOf(game)).toBe(name);
  expect(game.page.url()).not.toContain('token');

  const other = await openGame(browser, address, { lang: 'en' });
  expect(await nameOf(other)).not.toBe(name);
  expect([...game.problems, ...other.problems].filter((problem) => problem.startsWith('error: '))).toEqual([]);
}, 180_000);
