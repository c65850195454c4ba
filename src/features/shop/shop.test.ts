/*
 * Plays the shop through a test client: most tests open a section by a link, tap what a player
 * would tap, and then check the commands sent, the player's goods, the shared models and the nodes
 * on the stage. A few need no client and feed made-up replies into a fresh ShopInfo. The others
 * share one client and one player, so purchases and goods carry over from test to test. That is
 * why tests set the amounts they depend on, and reset stock that an earlier purchase may have
 * changed.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { amountOf, take } from '../../../server/game/player/items';
import { seniorRank, stockOf } from '../../../server/game/shop/stock';
import { TestClient } from '../../../test/node/client';
import type { RotationStack } from '../../common';
import { findAll, middleOf, tap, texts } from '../../dev';
import { type Button, type Node, pointer, type Scroll } from '../../engine';
import { app, factories } from '../../framework';
import { by, send, userInfo } from '../../model';
import { Currency, commands, create, RefreshPayment } from '../../protocol';
import type { HallTool } from '../hall/hallTool';
import { exchangeMall, pointsExchange, SaleState, ShopInfo, shopInfo } from './model';
import type { ShopPanel } from './shopPanel';
import { ShopEnum } from './shopTypes';

const diamonds = Currency.diamond;
const [goldenKey, token, points, refreshCoin] = [1000032, 1000015, 1000026, 1000008];
let client: TestClient;

const page = () => findAll('ShopPanel')[0] as ShopPanel;
/**
 * Measured on the stage and not within the parent, so scrolling the tab changes the result.
 */
const topOf = (section: string) => findAll(section)[0].toStage().y;
/**
 * Looks at everything in `client.sent`, so the answer covers the time since that list was last
 * emptied, usually by `visit`.
 */
const isSent = (command: keyof typeof commands) => client.sent.includes(commands[command].id);

/**
 * The wait of 1500 is longer than the 1000 for which a tab remembers its scroll target, so a later
 * reply is less likely to scroll the tab again in mid-test. Emptying `sent` last keeps the
 * commands of the visit itself out of later checks.
 */
async function visit(type: ShopEnum) {
  factories.get('HallFactory').dispatchAction('.go.to.shop', type);
  await client.pass(1500);
  client.sent.length = 0;
}

/** Leaves the player with exactly `num` of an item, whatever other tests did. */
async function hold(id: number, num: number) {
  // Taking the whole present amount first makes the result independent of what was there: with 5
  // held and `num` 3, it goes to 0 and then to 3.
  take(client.player, id, amountOf(client.player, id));
  await client.give({ id, num });
}

/** Skips and confirms the reveal of a chest. */
async function passReveal() {
  // Handles one chest; a purchase of several needs one call for each.
  await client.tap('跳过');
  await client.tap('确定');
}

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
});

// Closes windows only; what the player owns or has bought stays for the next test.
afterEach(() => client.closeWindows());

test('discounts: events lower their own chest, and the shop lowers the last chest and the last gold pack', () => {
  const shop = new ShopInfo();
  const price = (list: { price: number }[]) => list.map((one) => one.price);
  const chests = { treasureshoplist: [1, 2, 3], discount: 7 };
  const reply = (fields: object) => create('ShopMain', { ...chests, ...fields });
  shop.setInfo(reply({ activityboxdiscount: [0, 8, 0] }));
  // Discounts count in tenths: the event makes 750 into 600 (8), and the shop's own 7 makes the
  // last chest 1750 instead of 2500.
  expect(price(shop.chestList)).toEqual([250, 600, 1750]);
  expect(shop.chestList.map(({ isEvent }) => isEvent)).toEqual([false, true, false]);
  shop.setInfo(reply({ activityboxdiscount: [0, 0, 5], showcardmoney: '30', cdtime: 5000 }));
  // An event on the last chest replaces the shop's discount and is not multiplied with it: 2500 at
  // 5 tenths is 1250, where both together would give 875. The second chest is back at 750, as its
  // event is gone.
  expect(price(shop.chestList)).toEqual([250, 750, 1250]);
  shop.setInfo(reply({ goldshoplist: [4, 5, 6].map((goldid) => ({ goldid, discount: 7 })) }));
  // The last pack is 4500 at 7 tenths, which is 3150.
  expect(price(shop.goldList)).toEqual([60, 500, 3150]);
  // Fields that are only sent now and then keep their values; countdowns do not.
  expect([shop.showcardmoney, shop.cdtime]).toEqual(['30', 0]);
});

test('empty entries in the server’s lists are no offers, and each pack keeps its own state', () => {
  const shop = new ShopInfo();
  const limitlist = [{ id: 0 }, { id: 51, time: 1000 }];
  // The pack id -1 has to vanish together with the status at its position, and the id 0 is dropped
  // from both `limitlist` and `shopids`.
  shop.setInfo(create('ShopMain', { shopbagids: [41, -1, 43], shopbagstatuss: [0, 1, 1], limitlist, shopids: [0, 1301] }));
  expect(shop.shopbagArr).toEqual([
    { id: 41, status: 0 },
    { id: 43, status: 1 },
  ]);
  expect([shop.limitlist.length, shop.rateupid]).toEqual([1, [1301]]);
  // The 1000 ms of pack 51 run out in the first step, so only that call reports a change; the
  // second finds nothing left to end.
  expect([shop.refreshTime(1), shop.refreshTime(1)]).toEqual([true, false]);
  // The status list is shorter than the goods list on purpose: the second item has no status and
  // counts as on sale. Likewise the fourth free chest has no advert id.
  shop.setInfo(create('ShopMain', { everydayshoplist: [1, 2], edshopbuystatus: [1], treasurelist: [{}, {}, {}, {}] }));
  expect(shop.everydayList.map(({ state }) => state)).toEqual([SaleState.sold, SaleState.onSale]);
  expect(shop.freeList.map(({ adid }) => adid)).toEqual([5, 6, 7, undefined]);
});

// A countdown that reaches zero calls for a reload: 1000 ms do so after one second, 2000 ms do
// not. The last row has times that run out without `lucklyBoxopen` or `signopen`, and these must
// not cause one.
test.each([
  [{ upgradepack: [{ id: 61, time: 1000 }] }, true],
  [{ upgradepack: [{ id: 61, time: 2000 }] }, false],
  [{ lucklyBoxopen: 1, lucklyBoxtime: 1000 }, true],
  [{ signopen: 1, signactivitytime: 1000 }, true],
  [{ lucklyBoxtime: 1000, signactivitytime: 1000, activitygifttime: 1000 }, false],
])('a second after %j the shop needs to reload: %s', (fields, isOver) => {
  const shop = new ShopInfo();
  // The three countdowns of 9000 are still running after one second, so the row's own fields
  // decide the outcome.
  shop.setInfo(create('ShopMain', { cdtime: 9000, shopbagcdtime: 9000, pointtime: 9000, ...fields }));
  shop.refreshTime(1);
  expect(shop.isOutdated).toBe(isOver);
});

test('dragging a banner does not scroll the tab, and the tab always opens with the first banner', async () => {
  await visit(ShopEnum.FIRST_RECHARGE);
  const carousel = findAll('RotationStack')[0] as RotationStack;
  const top = topOf('FirstChargeShop');
  await client.drag(carousel, { x: 360, y: 200 });
  // The banner raises `.stop.move.scene` while it follows the finger, and the tab locks its scroll
  // panel in answer; without that the section would move.
  expect(topOf('FirstChargeShop')).toBe(top);
  await client.pass(5000);
  // The carousel must have left its first banner by now, or the check for 0 at the end would prove
  // nothing.
  expect(carousel.index).toBe(1);
  await client.tap('热卖商城');
  await client.tap('限时商城');
  expect(carousel.index).toBe(0);
});

test('a link opens the right tab and section of the shop, and turning to its page shows the first tab', async () => {
  await visit(ShopEnum.GOLD_SHOP);
  expect(page().tabNavigator.selectIndex).toBe(1);
  expect(topOf('GoldShop')).toBeLessThan(app.StageHeight - 300);
  await visit(ShopEnum.DAILY_SHOP);
  expect(page().tabNavigator.selectIndex).toBe(2);
  // Turns the hall to another page by its button, without a link, and waits for the slide to end,
  // since the page chooses its tab only on arrival.
  const turn = async (position: number) => {
    tap((findAll('HallTool')[0] as HallTool).buttons[position]);
    await client.pass(800);
  };
  await turn(2);
  await turn(0);
  // The link's tab is used up once opened: `selectIndex` went back to -1, and `Math.max(0, -1)`
  // selects tab 0.
  expect(page().tabNavigator.selectIndex).toBe(0);
});

test('a free daily item is taken with one tap, and only once', async () => {
  await visit(ShopEnum.DAILY_SHOP);
  // Searches anew on each call, because the label changes with the purchase and an earlier result
  // would hide that.
  const free = () => findAll('DailyShopElement').find((cell) => texts(cell).includes('免费'));
  tap(free()!);
  await client.pass(500);
  expect(client.lastSent('SHOP_BUY')).toMatchObject({ type: 0 });
  expect(free()).toBeUndefined();
  expect(shopInfo.everydayList[0].state).toBe(SaleState.sold);
});

test('the shop refuses a purchase without enough diamonds and leads to where they are sold', async () => {
  await hold(diamonds, 0);
  await visit(ShopEnum.GOLD_SHOP);
  const dearest = () => findAll('100000')[0].parent as Node;
  tap(dearest());
  // This first confirmation is for the purchase, which must stop before any command is sent; the
  // second one below accepts the way to the diamonds.
  await client.tap('确定');
  expect(isSent('SHOP_BUY')).toBe(false);
  await client.tap('确定');
  await client.pass(1000);
  expect(topOf('RechargeShop')).toBeLessThan(400);
});

test('a royal chest opens with its key, and costs diamonds without one', async () => {
  // Starting from no points makes the 10 that come with the chest an exact number.
  await hold(points, 0);
  await hold(goldenKey, 3);
  await visit(ShopEnum.ROYAL_CHEST);
  const before = userInfo.diamond;
  // The last cell found is the chest with id 1, which is `chestList[0]` in the model.
  tap(findAll('ChestBuyElement').at(-1)!);
  await client.tap('开启');
  await client.pass(500);
  expect(client.lastSent('SHOP_BUY')).toMatchObject({ id: 1, type: 1, num: 1 });
  // Paying by key leaves the diamonds alone and lowers the keys from 3 to 2.
  expect([userInfo.diamond, shopInfo.chestList[0].key.num, shopInfo.mallacticle?.num]).toEqual([before, 2, 10]);
  await passReveal();

  await hold(goldenKey, 0);
  await visit(ShopEnum.ROYAL_CHEST);
  // `before` still holds, since the key paid for the first chest. The 200 make sure that the price
  // of 175 can be paid, which leaves `before` + 25.
  await client.give({ id: diamonds, num: 200 });
  tap(findAll('ChestBuyElement').at(-1)!);
  await client.tap('购买');
  await client.pass(500);
  // At a newcomer's price.
  expect(userInfo.diamond).toBe(before + 200 - 175);
  await passReveal();
});

test('the key dialog’s hidden counter stops at the keys owned, and opens that many chests at once', async () => {
  await hold(goldenKey, 3);
  await visit(ShopEnum.ROYAL_CHEST);
  tap(findAll('ChestBuyElement').at(-1)!);
  await client.until('OpenChestBoxPanel');
  expect(client.sees('1/3')).toBe(false);
  // The counter has to be visible before its buttons can be tapped. `chooser` is not accessible
  // from outside the panel, hence the cast.
  (findAll('OpenChestBoxPanel')[0] as unknown as { chooser: Node }).chooser.visible = true;
  // Counts 1, 2, 3, stays at 3 because only three keys are owned, then goes down to 2. Without the
  // limit it would end at 3.
  for (const step of ['+', '+', '+', '-']) await client.tap(step);
  await client.tap('开启');
  expect([client.lastSent('SHOP_BUY')?.num, amountOf(client.player, goldenKey)]).toEqual([2, 1]);
  for (let chests = 2; chests > 0; chests--) await passReveal();
  await hold(goldenKey, 0);
});

test('real money: the first purchase of diamonds counts double, and packs are sold once', async () => {
  await visit(ShopEnum.RECHARGE_DIAMOND);
  const before = userInfo.diamond;
  await client.tap('60+60');
  await client.pass(500);
  expect(userInfo.diamond).toBe(before + 120);
  expect(client.sees('60+60')).toBe(false);

  // Another test may have brought the next packs.
  stockOf({ player: client.player, realm: client.world.game.realm }).packsTurn = 0;
  // The line above changes the stock on the server's side only; the client learns of it by asking
  // again.
  send('SHOP_INFO');
  await visit(ShopEnum.SALES_GIFT);
  await client.tap('新兵补给');
  await client.pass(1000);
  expect(shopInfo.shopbagArr[0]).toEqual({ id: 41, status: 1 });
  for (let chests = 2; chests > 0; chests--) await passReveal();
  expect(texts(findAll('新兵补给')[0].parent!.parent as Node)).toEqual(expect.arrayContaining(['原价:￥30', '￥6']));
});

test('only packs near the screen are built, and unchanged packs survive a reload', async () => {
  await visit(ShopEnum.FIRST_RECHARGE);
  expect(client.count('PackBanner')).toBeLessThan(3);
  await visit(ShopEnum.ACTIVE_GIFT_SHOP);
  const name = findAll('庆典小礼包')[0] as Node;
  await visit(ShopEnum.ACTIVE_GIFT_SHOP);
  // Comparing the node itself, not its text, shows that the second visit kept it: a rebuilt pack
  // would look the same but be another object.
  expect([name.destroyed, findAll('庆典小礼包')[0] === name]).toEqual([false, true]);
});

// The numbers cut the list of packs: 0 to 1 leaves only the first, so the second place becomes
// empty; 1 to 3 drops the first, so the rest move up and another pack comes under the finger.
test.each([
  ['nothing', 0, 1],
  ['another one', 1, 3],
])('a pack that disappears under the finger is not opened, nor is what takes its place: %s', async (_, from, to) => {
  // Another test may have bought a pack.
  stockOf({ player: client.player, realm: client.world.game.realm }).bought = [];
  send('SHOP_INFO');
  await visit(ShopEnum.HOT_BUY);
  // Sorted by height, so that index 1 is the second banner from the top whatever order the search
  // returns.
  const { x, y } = middleOf(findAll('PackBanner').sort(by((pack) => pack.y))[1]);
  pointer.down(x, y);
  // The new list has to arrive between pressing and releasing; a tap that began on one pack must
  // not count for another.
  client.tell('SHOP_INFO', { limitlist: shopInfo.limitlist.slice(from, to) });
  pointer.up(x, y);
  await client.pass(500);
  expect(client.sees('DiceListPanel')).toBe(false);
});

test('the exchange mall lists affordable goods first, and says when tokens are missing', async () => {
  await hold(token, 7);
  await client.open('ExchangeMallFactory', 'ExchangeElement');
  const before = userInfo.gold;
  const buy = async () => {
    await client.tap('x500');
    return client.sentBy(() => client.tap('购买'));
  };
  expect(await buy()).toEqual(['SHOP_LEGEND_GET_REWARD', 'EXCHANGE_MALL_INFO']);
  // The goods cost 5 tokens, so 7 become 2. That is too few for a second purchase, which therefore
  // sends nothing and shows the message.
  expect([userInfo.gold, exchangeMall.goods[0].held]).toEqual([before + 500, 2]);
  expect([await buy(), client.sees('骰子币不足')]).toEqual([[], true]);

  const goods = (id: number, number: number, num: number) => ({ id, sort: id, number, exchange: [{ id: token, num }] });
  // Here `number` is what the player holds and `num` the price: 3 of 2 and 20 of 10 are enough, 5
  // of 10 is not. So 2 and 3 come first, in the order of `sort`, and 1 comes last.
  client.tell('EXCHANGE_MALL_INFO', { senior: [goods(3, 3, 2), goods(1, 5, 10), goods(2, 20, 10)] });
  expect(exchangeMall.goods.map(({ id }) => id)).toEqual([2, 3, 1]);
});

test('the points exchange shares the shop’s countdown, sells for points and keeps its counter without goods', async () => {
  await hold(points, 65);
  await visit(ShopEnum.ROYAL_CHEST);
  await client.tap('购买宝箱获得');
  await client.until('ExchangeElement');
  expect(Math.abs(shopInfo.pointtime - pointsExchange.mallpointtime)).toBeLessThan(2000);
  await client.tap('刷新币');
  expect(await client.sentBy(() => client.tap('购买'))).toEqual(['SHOP_POINTS_GET_REWARD', 'SHOP_INFO', 'SHOP_POINTS_INFO']);

  const free = { id: 1, number: 1, articlelist: [{ id: Currency.gold, num: 7 }], exchange: [{ id: points, num: 0 }] };
  client.tell('SHOP_POINTS_INFO', { senior: [free], mallpointtime: 60_000, mallacticle: { id: points, num: 25 } });
  expect([await client.sentBy(() => client.tap('x7')), client.sees('GoodsPanel')]).toEqual([[], true]);
  // A reply without goods must still update the points; the pattern accepts 4321 with or without a
  // thousands separator.
  client.tell('SHOP_POINTS_INFO', { mallacticle: { id: points, num: 4321 } });
  expect(texts('PointsExchangePanel').join()).toMatch(/4,?321/);
});

test('the premium mall sells the tapped item, and refreshes for a coin or, after a confirmation, for diamonds', async () => {
  await client.give({ id: Currency.gold, num: 4000 }, { id: diamonds, num: 30 });
  client.player.record.maxrank = seniorRank;
  await hold(refreshCoin, 1);
  await visit(ShopEnum.HIGH_MALL_SHOP);
  await client.tap('刷新商品');
  expect(client.lastSent('SHOP_REFRESH_HIGT')).toMatchObject({ type: RefreshPayment.coins });
  // The only coin went on the first refresh, so this tap just raises the question, and nothing is
  // sent until it is confirmed.
  expect(await client.sentBy(() => client.tap('刷新商品'))).toEqual([]);
  await client.tap('确定');
  expect(client.lastSent('SHOP_REFRESH_HIGT')).toMatchObject({ type: RefreshPayment.diamonds });
  tap(findAll('HighMallElement').at(-3)!);
  await client.tap('购买');
  expect([client.lastSent('SHOP_LEGEND_BUY')?.id, shopInfo.highMallList[2].state]).toEqual([2, SaleState.sold]);
});

test.each([
  [ShopEnum.DAILY_SHOP, 'SHOP_REFRESH'],
  [ShopEnum.SALES_GIFT, 'SHOP_REFRESH_LIMIT'],
] as const)('section %i can be refreshed for an advert, and then only after a pause', async (section, command) => {
  await visit(section);
  const button = findAll('刷新特价商品')[0].parent as Button;
  // Scrolls until the button stands in the middle of the screen: on a stage 1000 high, a button at
  // 1400 adds 900 to the offset.
  (findAll('Scroll', page())[0] as Scroll).offset += button.toStage().y - app.StageHeight / 2;
  // Compared loosely, since other commands may be sent along with these two.
  expect(await client.sentBy(() => tap(button))).toEqual(expect.arrayContaining([command, 'SHOP_INFO']));
  expect([client.lastSent(command), button.disabled]).toMatchObject([{ type: RefreshPayment.free }, true]);
});

test('the free privilege gift can be claimed once, and the others need a privilege', async () => {
  await visit(ShopEnum.PRIVILEGE_GIFT_SHOP);
  const claim = () => client.sentBy(() => client.tap('每日小心意'));
  expect([await claim(), await claim()]).toEqual([['SHOP_PRIVILEGE_GETREWARD', 'SHOP_INFO'], []]);
  await client.tap('骑士特权');
  expect(client.sees('尚未激活任意特权，快去获得特权吧')).toBe(true);
});

test('a hot sale says when it renews, and sells its chest for diamonds', async () => {
  await client.give({ id: diamonds, num: 900 });
  await visit(ShopEnum.HOT_BUY);
  expect(texts('PackBanner').join()).toContain('商品自动刷新倒计时');
  await client.tap('晴雨宝箱');
  expect(texts('DiceListPanel')).not.toContain('×1');
  await client.tap('购买');
  expect(client.lastSent('SHOP_LIMIT_BUY')).toMatchObject({ id: 51 });
  await client.tap('恭喜获得');
});

test('recruiting asks for confirmation until the player switches the question off', async () => {
  await client.give({ id: diamonds, num: 1000 });
  await visit(ShopEnum.FRAGMENT_GIFT_SHOP);
  await client.tap('招募1次');
  await client.tap('本次登入不再提示');
  await client.tap('取消');
  // The box was ticked but the dialog cancelled, so the choice is not kept: this tap asks again,
  // and the box needs another tick before confirming.
  await client.tap('招募1次');
  expect(isSent('UP_SHOP_DRAW')).toBe(false);
  await client.tap('本次登入不再提示');
  await client.tap('确定');
  await client.pass(500);
  expect(isSent('UP_SHOP_DRAW')).toBe(true);
  app.topEffectLayer.clear();
  // Without this, the command of the recruitment just made would satisfy the last check.
  client.sent.length = 0;
  await client.tap('招募1次');
  expect(isSent('UP_SHOP_DRAW')).toBe(true);
});
