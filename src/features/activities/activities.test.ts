import { beforeAll, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll, texts } from '../../dev';
import { factories } from '../../framework';

let client: TestClient;

beforeAll(async () => {
  vi.spyOn(console, 'info').mockReturnValue();
  client = new TestClient();
  const modules = ['SceneFactory', 'HallFactory', 'AllActivityFactory', 'SignFactoty', 'ActivityGrowUpFactory'] as const;
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  client.start('StartFactory');
  await client.until('HallTool');
});

test('the list shows what is going on and leads there', async () => {
  client.start('AllActivityFactory');
  await client.pass(1000);
  console.log(texts().join('|'), findAll('AllActivityPanel').length, factories.get('AllActivityFactory').isStart);
});
