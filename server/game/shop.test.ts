/*
 * Plays a player against a test world and checks the shop by its replies and the diamond balance.
 * Each test gets its own world and account from shopper, so balances do not leak between tests.
 * Expected costs are differences from a balance read just before the action, not absolute sums.
 */
import { expect, it } from 'vitest';
import { DataBase } from '../../src/tables';
import { player, testWorld, web } from '../testing';
import { holds } from './items';

const diamond = 1000002;
const hour = 3_600_000;

async function shopper(items: string) {
  const { world, clock } = testWorld({ dev: true });
  const { socket, uid, token } = await player(world, 'ann');
  await web(world, `/dev/give?account=ann&items=${items}`);
  // Reads the balance anew at each call, so a test can compare the values before and after a
  // command.
  const diamonds = () => holds(world.game.player(uid)!, diamond);
  const shop = () => {
    socket.send('SHOP_INFO');
    return socket.last('SHOP_INFO')!;
  };
  // Orders go through the web route with the player's token, while the other shop actions use the
  // socket.
  const order = (kind: number, amount: number, id = 0) =>
    web(world, `/order?token=${token}&rechargetype=${kind}&amount=${amount}&libaoid=${id}`);
  return { socket, clock, diamonds, shop, order };
}

it('sells the packs of a day once, until new ones are asked for', async () => {
  const { socket, clock, diamonds, shop, order } = await shopper(`${diamond}:500`);
  // Array elements are evaluated in order, so the first order is finished before the second is
  // sent: status 0, then 1.
  expect([(await order(1, 6, 41)).status, (await order(1, 6, 41)).status]).toEqual([0, 1]);
  expect(shop().shopbagstatuss).toEqual([1, 0, 0]);
  // Read after the order, so that whatever the pack brought does not blur the price of 50 checked
  // below.
  const before = diamonds();
  socket.send('SHOP_REFRESH_LIMIT', { type: 1 });
  expect([shop().shopbagstatuss, shop().islimitlook, diamonds()]).toEqual([[0, 0, 0], 0, before - 50]);
  socket.send('SHOP_REFRESH_LIMIT', { type: 1 });
  // Asking again at once must fail with status 1 and cost nothing: the balance is still only 50
  // lower.
  expect([socket.last('SHOP_REFRESH_LIMIT')!.status, diamonds()]).toEqual([1, before - 50]);
  clock.now += 4 * hour;
  expect(shop().islimitlook).toBe(1);
});

it('has a legend among the daily goods after ten refreshes at the latest', async () => {
  const { socket, shop } = await shopper(`${diamond}:5000`);
  const hasLegend = () => shop().everydayshoplist.some((id) => DataBase.getElementById('everydayshop', id)!.type === 5);
  let waits = 0;
  for (let time = 0; time < 100; time++) {
    // Must be read before the refresh, since the check below compares the new count with this one.
    const left = shop().needrefreshnum;
    socket.send('SHOP_REFRESH', { type: 1 });
    // Counts refreshes in a row without a legend. Nine are allowed; a tenth would bring waits to
    // 10 and fail.
    waits = hasLegend() ? 0 : waits + 1;
    expect(waits).toBeLessThan(10);
    expect(shop().needrefreshnum).toBe(hasLegend() ? 10 : left - 1);
  }
});

it('recruits for the whole price or not at all', async () => {
  const { socket, diamonds } = await shopper(`${diamond}:1400`);
  const before = diamonds();
  socket.send('UP_SHOP_DRAW', { type: 1 });
  expect([socket.last('UP_SHOP_DRAW')!.rewards.length, diamonds()]).toEqual([10, before - 1350]);
  for (let time = 0; time < 2; time++) socket.send('UP_SHOP_DRAW', { type: 0 });
  // The first single draw costs 150, which makes 1350 + 150 = 1500. The second is refused with
  // status 1 and takes nothing.
  expect([socket.last('UP_SHOP_DRAW')!.status, diamonds()]).toEqual([1, before - 1500]);
});
