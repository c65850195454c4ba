/*
 * Checks that the hall asks again for a page whose code failed to load.
 */
import { expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { factories } from '../../framework';
import { pages } from './pages';

test('a page whose code a lost connection kept back arrives later', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const fetchShop = vi.spyOn(pages, 0 as never) as unknown as ReturnType<typeof vi.fn>;
  // Only the first call fails; the next one reaches the real loader, which makes two calls in all.
  fetchShop.mockRejectedValueOnce(new Error('offline'));
  const client = new TestClient();
  await client.enterHall();
  factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', 0);
  await client.until('ShopPanel');
  expect(fetchShop).toHaveBeenCalledTimes(2);
});
