import { expect, test } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { factories } from '../../framework';

test('the shop is asked for once after the notices of the log-in, even if its page arrives later than they end', async () => {
  const client = new TestClient(undefined, true);
  await client.enterHall();
  await client.pass(2000);
  expect(client.timesSent('SHOP_INFO')).toBe(1);
  expect(await client.sentBy(() => factories.get('SceneFactory').dispatchAction('.login.notify.end'))).toEqual([]);
});
