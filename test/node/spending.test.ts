/*
 * Plays purchases, draws and refreshes with taps at set intervals, and then checks which requests
 * left, what was spent and what the player sees. The tests take turns with one imported client, so
 * every test begins with gifts and closed windows and ends with the delay removed. Slow lines come
 * from `client.delay`, changed shop data from `amend`, and a new day or week from moving the
 * server's clock. Amended data reaches the windows when the client asks for it again, which is why
 * `send` follows.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { refreshCoin } from '../../content/tables/itemIds';
import { day, periodOf, periodStart, week } from '../../server/game/clock';
import { amountOf } from '../../server/game/player/items';
import { makeVeteran } from '../../server/testing';
import { HallCollection, ShopEnum } from '../../src/common';
import { findAll, tap } from '../../src/dev';
import type { Picture } from '../../src/engine';
import { factories } from '../../src/framework';
import { AdvertisementCollection, send } from '../../src/model';
import { amend, client, startInHall, tapTwice } from './hall';

// The player pays for nothing twice, and for nothing without having agreed to it.

startInHall();

beforeEach(async () => {
  // A player who has already reached level 20 is not prepared again.
  if (client.player.record.level < 20) makeVeteran(client.world, client.player);
  await client.give({ id: refreshCoin, num: 5 }, { id: 1000026, num: 1000 });
  await client.closeWindows();
});
afterEach(() => {
  // A delay left behind would also slow the gifts and closing windows that prepare the next test.
  client.delay = undefined;
});

async function goToShop(section: ShopEnum): Promise<void> {
  factories.get('HallFactory').dispatchAction('.go.to.shop', section);
  await client.pass(2500);
}

// The delay counts for each direction, so an answer takes twice as long: with 60 ms it is back
// after 120 ms, between the pauses of 60 and 200 ms. With 300 and 400 the second tap still comes
// before the answer at 600 ms.
test.each([
  [5, 120],
  [5, 400],
  [60, 60],
  [60, 200],
  [300, 400],
])('with a delay of %i ms, two taps %i ms apart refresh the premium mall only once', async (delay, pause) => {
  await goToShop(ShopEnum.HIGH_MALL_SHOP);
  const coins = amountOf(client.player, refreshCoin);
  client.delay = () => delay;
  await tapTwice('刷新商品', pause);
  // The coins in the server's record are compared, so a second refresh would show up as a second
  // coin spent.
  expect(amountOf(client.player, refreshCoin)).toBe(coins - 1);
});

test.each([60, 200, 400])('two taps %i ms apart on an item open its window without buying it', async (pause) => {
  await goToShop(ShopEnum.HIGH_MALL_SHOP);
  // Only the index is kept from this search. The element is looked up again for each tap, after
  // the window of the one before has closed.
  for (const [index] of findAll('HighMallElement').entries()) {
    await tapTwice(findAll('HighMallElement')[index], pause);
    await client.closeWindows();
  }
  expect(client.timesSent('SHOP_LEGEND_BUY')).toBe(0);
});

test('a draw waits until its price is known, and the player sees the spinner before it and during it', async () => {
  amend('FORTUNECAT_INFO', { times: 1, needdiamond: 10 });
  await client.open('FortunecatFactory', 'FortuneCatPanel');
  client.delay = () => 300;
  // This asks for the price on the slow line, so the first tap comes while the answer is still 600
  // ms away.
  send('FORTUNECAT_INFO');
  const seen = [];
  for (let times = 0; times < 2; times++) {
    tap('开启好运');
    seen.push([client.timesSent('FORTUNECAT_REWARD'), client.sees('TurnLoad')]);
    await client.pass(700);
    seen.push(client.sees('TurnLoad'));
  }
  // The first tap sends no draw but shows the spinner, which is gone 700 ms later, when the price
  // is known. The second tap sends the one draw and shows the spinner until its answer.
  expect(seen).toEqual([[0, true], false, [1, true], false]);
});

test('tapping a free daily item twice shows no error', async () => {
  await goToShop(ShopEnum.DAILY_SHOP);
  client.delay = () => 60;
  // The answer to the first tap is back after about 120 ms, so the second tap at 180 ms comes just
  // after it.
  await tapTwice('免费', 180);
  expect([client.timesSent('SHOP_BUY'), client.sees('商品已售出')]).toEqual([1, false]);
});

test('two quick taps on the diamond counter open the shop where diamonds are sold', async () => {
  client.turnTo(HallCollection.Function_Hall_Fight);
  await client.pass(1000);
  await tapTwice('diamondGrid', 120);
  await client.pass(1500);
  expect(client.sees('RechargeShop')).toBe(true);
});

test.each([
  ['premium goods', ShopEnum.HIGH_MALL_SHOP, 'HighMallElement', day, 'SHOP_LEGEND_BUY'],
  ['dice for points', ShopEnum.ROYAL_CHEST, 'ExchangeElement', week, 'SHOP_POINTS_GET_REWARD'],
] as const)(
  '%s that changed while their window was open are offered again instead of being bought',
  async (_, section, cell, period, command) => {
    // The items of both days are drawn at random, and must differ.
    const random = vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0);
    // The clock goes to the last five seconds of the next period, not of the current one. The
    // goods on show thus belong to a period that begins after `random` was fixed at 0.
    client.servers.time = periodStart(period, periodOf(period, client.servers.time) + 2) - 5000;
    await client.pass(1000);
    await goToShop(section);
    // Goods for points are in a window of their own, while the premium goods are on the shop page
    // itself.
    if (cell === 'ExchangeElement') await client.open('PointsExchangeFactory', cell);
    tap(findAll(cell).at(-1)!);
    await client.until('GoodsPanel');
    const shown = () => (findAll('goodsIcon') as Picture[]).map(({ src }) => src);
    const before = shown();
    // The draw for the following period now gets 0.9 instead of 0, which makes its goods differ
    // from those in `before`.
    random.mockReturnValue(0.9);
    // The period ends during this wait, with the goods window still open.
    await client.pass(15_000);
    await client.tap('购买');
    await client.pass(500);
    // The first confirmation was given for goods that are gone, so it may only bring the new ones
    // into the window. The second, given with the new ones in view, buys.
    expect(client.timesSent(command)).toBe(0);
    expect(shown()).not.toEqual(before);
    await client.tap('购买');
    expect(client.timesSent(command)).toBe(1);
  },
);

test('a royal chest whose discount ends while its window is open is offered at the new price', async () => {
  const setDiscount = async (discount: number) => {
    amend('SHOP_INFO', { activityboxdiscount: [10, 10, discount], treasureshopkey: [] });
    // The amended discount has no effect on the client until it has asked for the shop data again.
    await client.sentBy(() => send('SHOP_INFO'));
  };
  await goToShop(ShopEnum.ROYAL_CHEST);
  await setDiscount(5);
  tap('ChestBuyElement');
  await client.until('ChestTreasurePanel');
  // The window was opened at discount 5 and stays open while the value changes to 10.
  await setDiscount(10);
  await client.tap('购买');
  await client.until('2500');
  // The tap on the old price has only made 2500 appear; the purchase needs another tap.
  expect(client.timesSent('SHOP_BUY')).toBe(0);
  await client.tap('购买');
  expect(client.timesSent('SHOP_BUY')).toBe(1);
});

test('a daily item that is removed while its window is open is reported as sold out', async () => {
  await goToShop(ShopEnum.DAILY_SHOP);
  tap('DailyShopElement');
  // The list is emptied after the window has opened, so the window still shows an item that the
  // shop no longer has.
  amend('SHOP_INFO', { everydayshoplist: [] });
  await client.sentBy(() => send('SHOP_INFO'));
  await client.tap('购买');
  expect([client.sees('商品已售出'), client.timesSent('SHOP_BUY')]).toEqual([true, 0]);
});

test('a double tap on “once more” does not buy a fortune stick, even after a lost answer', async () => {
  vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.5);
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(false);
  await client.open('GoodLuckSignFactory', 'GoodLuckSignPanel');
  // The answers are lost during the first draw, so the reward has to turn up without them before
  // it can be claimed below.
  await client.loseAnswers(async () => {
    await client.tap('开启好运');
    await client.pass(2000);
  });
  await client.tap('领取');
  await client.pass(500);
  await tapTwice('再开一次', 400);
  // After the first tap the paid button “20开启” is on show. The second tap, 400 ms later, must not
  // press it.
  expect([client.sees('20开启'), client.timesSent('LUCKSIGN_AD')]).toEqual([true, 0]);
});
