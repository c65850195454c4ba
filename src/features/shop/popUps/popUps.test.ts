/*
 * Drives the pop-up offers, cards and gifts of the shop the way a player would, mostly through one
 * test client. A test opens a window as an offer or a module, feeds it server messages, taps on
 * its texts and checks the words shown, the requests sent or the diamonds gained. The client
 * enters the hall once before the first test and windows are closed after each one, so the
 * player's data carries over between tests. Countdowns depend on `client.pass`, which moves time
 * on in milliseconds.
 */
import { afterEach, beforeAll, expect, onTestFinished, test } from 'vitest';
import { offerGrowthPack } from '../../../../server/game/shop/pushedPacks';
import { TestClient } from '../../../../test/node/client';
import { HallCollection } from '../../../common';
import { findAll, texts } from '../../../dev';
import { assets } from '../../../engine';
import { app, Factory, factories, type ModuleName } from '../../../framework';
import { userInfo } from '../../../model';
import { Currency } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { BigMonthlyCardPanel, MonthlyCardPanel } from './cardPanels';

const goldenChest = 1002103;
let client: TestClient;

const textsOf = (panel: string) => texts(panel);
/** The texts of a panel without their markup. */
const wordsOf = (panel: string) => textsOf(panel).join('|').replace(/<.*?>/g, '');

/** Starts an offer although the test client keeps offers away by replacing `startFactory`. */
async function offer(name: ModuleName, ...args: unknown[]) {
  // The start is not awaited, so the module is prepared first and the 600 ms afterwards give the
  // window time to open.
  await factories.get(name).prepare();
  // Calling the prototype's method with the factory as `this` goes past a replacement on the
  // factory itself. `args` is an array here and arrives as separate parameters.
  Factory.prototype.startFactory.apply(factories.get(name), args);
  await client.pass(600);
}

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
});

afterEach(() => client.closeWindows());

test('a dice pack shows the items of the latest push, and never a chest button', async () => {
  const push = (articlelist: { id: number; num: number }[]) =>
    client.tell('SHOP_PUSH_DICE_PACK', { dicepack: { id: 103, time: 65_000, articlelist } });
  // Pushed before the offer starts, so the window has contents as soon as it opens.
  push([{ id: Currency.diamond, num: 777 }]);
  await offer('DiceGrowGiftFactory');
  // Counts are the texts that begin with x, so the filter drops title, price and countdown.
  expect(textsOf('DiceGrowGiftPanel').filter((text) => /^x/.test(text))).toEqual(['x777']);
  // This push reaches a window that is already open. Its five chests must take the place of the
  // diamonds, hence five cells and not six.
  push([1, 2, 3, 4, 5].map((num) => ({ id: goldenChest, num })));
  expect([client.count('DiceGrowGiftGrid'), client.sees('查看宝箱详情')]).toEqual([5, false]);
  // The push gives 65,000 ms; a second later the countdown reads 64 seconds, written 00:01:04.
  await client.pass(1000);
  expect(wordsOf('DiceGrowGiftPanel')).toMatch(/自选宝箱在邮箱里等你.*￥98.*礼包消失倒计时：00:01:04/);
});

test('an upgrade pack has either its words or a button for its chest, and sells what it shows', async () => {
  client.tell('SHOP_PUSH_UPGRADEPACK', { upgradepack: { id: 61, time: 9000, articlelist: [{ id: Currency.gold, num: 5 }] } });
  await offer('GradeGrowthFactory');
  // `sees` goes to `map` without its client, so it must work without `this`.
  expect(['站稳脚跟', '500%', '查看宝箱详情'].map(client.sees)).toEqual([true, true, false]);

  // Without a real new level, whose window would cover the offer.
  const { record } = client.player;
  const { level } = record;
  // Level 10 holds only while `offerGrowthPack` runs; the old level returns directly afterwards,
  // so later tests meet the player unchanged.
  record.level = 10;
  offerGrowthPack(client.player);
  record.level = level;
  await client.pass(100);
  expect(['站稳脚跟', 'x8000', '查看宝箱详情'].map(client.sees)).toEqual([false, true, true]);
  const before = userInfo.diamond;
  await client.tap('￥12');
  await client.pass(500);
  // A purchase must both credit the 200 diamonds and close the offer by itself.
  expect([userInfo.diamond - before, factories.get('GradeGrowthFactory').isStart]).toEqual([200, false]);
  // Two chests come up one after the other, each with a button to skip and one to confirm; both
  // are tapped away so that nothing stays open.
  for (let chests = 2; chests > 0; chests--) for (const button of ['跳过', '确定']) await client.tap(button);
});

test('a line-up offer shows its dice and closes when its time is up', async () => {
  // The arguments are the pack's id and its remaining time. 2500 ms is shown rounded up, as
  // 00:00:03.
  await offer('FormatGiftFactory', 91, 2500);
  expect([findAll('DiceIcon', findAll('FormatGiftPanel')[0]).length, wordsOf('FormatGiftPanel')]).toEqual([
    3,
    expect.stringContaining('00:00:03'),
  ]);
  // With the 600 ms from `offer`, 3600 ms have gone by, well past the 2500.
  await client.pass(3000);
  expect(factories.get('FormatGiftFactory').isStart).toBe(false);
});

test.each([
  ['WeekCardFactory', '￥12', '可领取', ['SHOP_WEEK_GET_REWARD', 'SHOP_INFO', 'SHOP_WEEK_INFO'], 20, '已领取'],
  ['MonthlyCardFactory', '￥30', '领取', ['MONTH_REWORD', 'MONTH_INFO', 'SHOP_INFO'], 50, '续费￥30'],
  ['BigMonthlyCardFactory', '￥68', '可领取', ['SHOP_MONTH_GET_REWARD', 'SHOP_INFO', 'MONTH_BIG_INFO'], 80, '续费￥68'],
] as const)('%s is bought, then claimed once a day', async (module, price, claim, requests, diamonds, afterwards) => {
  await client.open(module, price);
  await client.tap(price);
  // Read after the purchase, so that only the claim counts towards the 20, 50 or 80 diamonds.
  const before = userInfo.diamond;
  // The order of the requests matters too: the claim goes first, then the reloads of the shop and
  // the card.
  expect(await client.sentBy(() => client.tap(claim))).toEqual(requests);
  expect([userInfo.diamond - before, client.sees(afterwards)]).toEqual([diamonds, true]);
  if (module !== 'BigMonthlyCardFactory') return;
  // The big card brings a chest too, and lists what it paid.
  for (const button of ['跳过', '确定']) await client.tap(button);
  expect(findAll('PackageGrid', findAll('BigMonthlyCardRewardItem')[0])).toHaveLength(2);
});

test.each([
  [MonthlyCardPanel, 'tt_monthly_card_bg.png'],
  [BigMonthlyCardPanel, 'tt_big_monthly_card_02.png'],
])('month card %# uses the host’s own picture if there is one', async (Panel, src) => {
  // Taken before the host changes, to show that the usual picture is not the host's.
  const usual = Panel.background();
  const { miniGameHost } = AppConfig.device;
  // Registered before the host is changed, so the old value returns even if an expectation fails.
  onTestFinished(() => void Object.assign(AppConfig.device, { miniGameHost }));
  Object.assign(AppConfig.device, { miniGameHost: 'tt' });
  // The panel is built directly here, without its module, so the test loads the picture itself.
  await assets.load([{ url: Panel.background(), kind: 'picture' }]);
  const panel = new Panel();
  expect([Panel.background(), usual.includes('tt_')]).toEqual([AppConfig.BG_URL + src, false]);
  expect(panel.height).toBeGreaterThan(500);
  // Nothing else owns this panel, so it is destroyed by hand.
  panel.destroy();
});

test.each([
  [0, 'RestrictShop'],
  [1, 'PackShop'],
])('advert %i leads to its section of the shop', async (type, section) => {
  await client.open('CommodityFactory', '前往购买', type);
  await client.tap('前往购买');
  await client.pass(1500);
  expect(factories.get('CommodityFactory').isStart).toBe(false);
  expect(texts(section)[0]).toBe(type ? '限时热卖' : '限时特价');
  // The tap has led to the shop; this selects the fight page again for the tests that follow.
  factories.get('HallFactory').dispatchAction('.scene.function.select', [HallCollection.Function_Hall_Fight]);
});

test('an expired week card reloads itself and the shop', async () => {
  await client.open('WeekCardFactory', 'WeekCardPanel');
  // An owned card with no time left counts as expired at once. The 1100 ms leave room for a timer
  // that ticks each second.
  const sent = await client.sentBy(() => client.tell('SHOP_WEEK_INFO', { weeklycard: 1, cdtime: 0, money: 12 }), 1100);
  // Only the first two requests are compared, so further ones in the same span do no harm.
  expect(sent.slice(0, 2)).toEqual(['SHOP_INFO', 'SHOP_WEEK_INFO']);
});

test.each([
  ['WeekCardFactory', 'WeekCardPanel', 'SHOP_WEEK_INFO', false],
  ['MonthlyCardFactory', 'MonthlyCardPanel', 'MONTH_INFO', true],
] as const)('%s answers a refusal with an alert only if it is the month card', async (module, panel, command, hasAlert) => {
  await client.open(module, panel);
  client.tell(command, { status: 1, info: '稍后再试' });
  expect(client.sees('稍后再试')).toBe(hasAlert);
});

test('the top-up gift shows the missing amount and its die, and can be claimed at the threshold', async () => {
  await client.open('GiftBagFactory', 'RechargeContainer', 1);
  const gift = { articlelist: [{ id: 1009032, num: 1 }], allrecharge: 100 };
  // Status 0 means that the gift can't be claimed yet: 30 of 100 are paid and 70 are missing.
  client.tell('RECHARGE_INFO', { ...gift, rewardstatus: [0], rechargemoney: 30, neednomey: 70 });
  expect(wordsOf('RechargeContainer')).toMatch(/30\/100.*当前累计充值30元，再充值70元.*前往充值/);
  // Below the threshold a tap on the claim button must send nothing.
  expect(await client.sentBy(() => client.tap('领取'))).toEqual([]);
  await client.tap('取消');
  await client.tap('area');
  await client.until('天马');
  // Clears the window that the tap on the die opened before the next message is checked.
  app.toppopUpManager.removeAll();

  // `neednomey` is still 5 although 100 of 100 are paid. The panel must nevertheless show the
  // reached sum and drop the top-up button.
  client.tell('RECHARGE_INFO', { ...gift, rewardstatus: [1], rechargemoney: 100, neednomey: 5 });
  expect([wordsOf('RechargeContainer'), client.sees('前往充值')]).toEqual([expect.stringContaining('当前已充值100元'), false]);
  expect(await client.sentBy(() => client.tap('领取'))).toContain('RECHARGE_REWARD');
});

test('the torch shop shows how often a pack can still be bought', async () => {
  await client.open('TreasuresShopFactory', 'PackCard');
  // Each tap buys one pack, so three taps use up all three purchases.
  for (let left = 3; left > 0; left--) await client.tap('几支火炬');
  expect([client.count('已购买'), wordsOf('TreasuresShopPanel')]).toEqual([1, expect.stringContaining('剩余购买次数：0')]);
});
