/*
 * Runs one scenario in which the loader under key 0 rejects once and a tap on the gold counter
 * must still end in the gold section.
 */
import { expect, test, vi } from 'vitest';
import { TestClient } from '../../../../test/node/client';
import { takeErrors } from '../../../../test/node/errors';
import { pageLoaders } from './pages';

test('a hall page whose code failed to load is fetched again, and opens at the requested section', async () => {
  const fetchShop = vi.spyOn(pageLoaders, 0 as never) as unknown as ReturnType<typeof vi.fn>;
  fetchShop.mockRejectedValueOnce(new Error('offline'));
  const client = new TestClient();
  await client.enterHall();
  await client.tap('goldGrid');
  await client.until('ShopPanel');
  await client.pass(1000);
  expect(client.sees('GoldShop')).toBe(true);
  expect(takeErrors()).toEqual([expect.stringContaining('offline')]);
  // One failed call and one retry; a third would mean the page was fetched again after arriving.
  expect(fetchShop).toHaveBeenCalledTimes(2);
});
