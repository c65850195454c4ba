import { expect, test, vi } from 'vitest';
import type { TestClient } from '../../../../test/node/client';

/**
 * Opens the page. With `servers` and `token` the same player comes back, and only then are there notices: those of the first
 * visit would come up in the second.
 */
async function enter(servers?: TestClient['servers'], token = '') {
  vi.resetModules();
  const client: TestClient = new (await import('../../../../test/node/client')).TestClient(servers, !!servers);
  const { app, factories } = await import('../../../framework');
  const { AppConfig } = await import('../../../tables');
  const modules = ['SceneFactory', 'HallFactory', 'LoginNotifyFactory', 'SignFactory', 'letterFactory'] as const;
  await Promise.all([import('../../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  if (token) AppConfig.TOKEN = token;
  client.start('StartFactory');
  await client.until('HallTool');
  return { client, app, token: AppConfig.TOKEN };
}

test('a returning player sees the calendar first, and then a letter', async () => {
  const first = await enter();
  for (const { record } of first.client.world.game.realm.players()) record.level = 2;
  const { client, app } = await enter(first.client.servers, first.token);
  await client.until('CalendarPanel');
  await client.pass(300);
  app.popUpManager.getTopPanel()!.removeForParent();
  await client.until('LetterPanel');
  expect(client.sees('CalendarPanel')).toBe(false);
}, 180_000);
