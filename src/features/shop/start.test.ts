/*
 * Enters the hall and checks that SHOP_INFO has been sent exactly once by then, and that a further
 * '.login.notify.end' action sends nothing.
 */
import { expect, test } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { factories } from '../../framework';

test('the shop is requested once after the log-in notices, even if its page arrives later', async () => {
  const client = new TestClient(undefined, true);
  await client.enterHall();
  await client.pass(2000);
  expect(client.timesSent('SHOP_INFO')).toBe(1);
  expect(await client.sentBy(() => factories.get('SceneFactory').dispatchAction('.login.notify.end'))).toEqual([]);
});
