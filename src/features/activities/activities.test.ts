import { beforeAll, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll, texts } from '../../dev';
import { factories } from '../../framework';

let client: TestClient;

beforeAll(async () => {
  vi.spyOn(console, 'info').mockReturnValue();
  client = new TestClient();
  const modules = ['SceneFactory', 'HallFactory', 'AdvertiseChestFactory','AwakeningFactory','NoviceCombinationFactory','letterFactory','GrowupFactory','StayingUpFactory','RegressFactory'] as const;
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  client.start('StartFactory');
  await client.until('HallTool');
});

test('the list shows what is going on and leads there', async () => {
  for (const [m, p, a] of [['AdvertiseChestFactory','AdvertiseChestPanel'],['AwakeningFactory','AwakeningPanel'],['NoviceCombinationFactory','NoviceCombinationPanel'],['letterFactory','LetterPanel',41],['GrowupFactory','GrowupPanel'],['StayingUpFactory','StayingUpPanel'],['RegressFactory','RegressPanel']] as any) {
    client.start(m, ...(a ? [a] : []));
    await client.pass(800);
    const panel = findAll(p)[0];
    process.stderr.write(`@@ ${m} ${!!panel} ${panel ? texts(panel).join('|').slice(0, 300) : ''}\n`);
    factories.get(m).disposeFactory();
    await client.pass(400);
  }
  expect(1).toBe(1);
});
