/*
 * Follows one visitor through a server restart and a page reload, and then compares the account
 * with that of a second visitor. Both server runs use the same `store`, which is how the account
 * outlives the first run. `server` is replaced on the way, so the final hook closes whichever run
 * is current.
 */
import { afterAll, expect, test } from 'vitest';
import { type Host, startServer } from '../../server/host';
import { memoryStore } from '../../server/store';
import type { Game } from './game';
import { join } from './journey';

const store = memoryStore();
let server: Host;

afterAll(() => server?.close());

const nameOf = ({ page }: Game) => page.evaluate(() => window.game.AppConfig.USERNAME);
const lost = '与服务器断开连接';

test('a visitor plays at once, keeps the account, and can reconnect after a server restart', async () => {
  server = await startServer({ port: 0, store });
  const { address } = server;
  const port = Number(new URL(address).port);
  const game = await join(address);
  const name = await nameOf(game);

  await server.close();
  await game.waitFor(lost);
  // Port 0 let the system choose a port. The second run must take that same one, because the open
  // page reconnects to the address it knows.
  server = await startServer({ port, store });
  expect((await game.texts()).filter((text) => text === lost)).toHaveLength(1);
  await game.save('start 1 server lost');
  await game.tap('重新连接');
  await game.waitUntilGone(lost);
  expect(await game.isOpen('HallFactory')).toBe(true);
  await game.save('start 2 server back');
  // Requests had to fail while the server was down.
  game.problems.length = 0;

  await game.page.reload();
  await game.waitForModule('HallFactory');
  expect(await nameOf(game)).toBe(name);
  expect(game.page.url()).not.toContain('token');

  const other = await join(address, { lang: 'en' });
  expect(await nameOf(other)).not.toBe(name);
}, 600_000);
