/*
 * Checks that hasty taps on a slow line send no more draws, purchases or window requests than they
 * should. A test usually opens its window at normal speed and only then calls onSlowLine, so that
 * just the tapping under test is delayed. It lets game time pass afterwards, so that a surplus
 * request would have gone out before it is counted. The counts come from the commands the client
 * has sent, from a spy on the world's requests, or from the windows on screen.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sendMail } from '../../server/game/mail';
import { grant } from '../../server/game/player/items';
import { findAll, tap } from '../../src/dev';
import type { Node } from '../../src/engine';
import { app, factories, type ModuleName } from '../../src/framework';
import { runState } from '../../src/model';
import { type CommandName, Currency } from '../../src/protocol';
import { amend, answer, client, startInHall } from './hall';

// A player who taps again before the first tap has had an effect.

startInHall();

beforeEach(() => {
  runState.mid_skip_alert = true;
});
// Runs after a failed test too, so that a delay set in one test cannot slow down the next.
afterEach(() => {
  client.delay = undefined;
});

const onSlowLine = () => {
  client.delay = () => 300;
};
const prize = [{ id: Currency.gold, num: 5 }];

/** Taps three times within half a second, wherever the thing is by then. */
async function tapHastily(what: string): Promise<void> {
  // The taps fall at about 0, 220 and 440. With the 300 of onSlowLine, the second comes before
  // that delay has run out and the third after it. What was tapped may be gone by then, so each
  // tap first checks that it is still there.
  await client.until(what);
  for (const again of [true, true, false]) {
    if (client.sees(what)) tap(what);
    if (again) await client.pass(220);
  }
}

test.each<[ModuleName, string, string, CommandName]>([
  ['CaristmasRoundTableFactory', 'ChristmasRoundTablePanel', '转11次', 'MID_TURN_START'],
  ['WishFactory', 'WishPanel', '免费许愿', 'WISH_POOL_REWARD'],
  ['SeekingTreasuresFactory', 'SeekingTreasuresPanel', '探宝10次', 'SEEKING_TREASURES_LOTTERY'],
  ['YearTurntableFactory', 'YearTurntablePanel', '开始抽奖', 'YEAR_TURNT_EXTRACT'],
  ['FortunecatFactory', 'FortuneCatPanel', '开启好运', 'FORTUNECAT_REWARD'],
  ['LuckyDiscountFactory', 'LuckyDiscountPanel', '抽取折扣', 'LUCKY_DISCOUNT_EXTRACT'],
])('%s draws once for several quick taps', async (module, panel, button, command) => {
  runState.HintSkip_SeekingTreasure = true;
  await client.give({ id: 1000035, num: 5 });
  await client.open(module, panel);
  onSlowLine();
  await tapHastily(button);
  // A second draw sent late would go unnoticed if the count were taken at once.
  await client.pass(1500);
  expect(client.timesSent(command)).toBe(1);
});

test('the next draw waits until the last one is answered and its price is known', async () => {
  answer('MID_TURN_START', { index: -1, articlelist: prize });
  await client.open('CaristmasRoundTableFactory', 'ChristmasRoundTablePanel');
  onSlowLine();
  await client.tap('转11次');
  await client.until('确定');
  const draws = () => client.timesSent('MID_TURN_START');
  await client.tap('确定');
  // No time passes between the confirmation and this tap, so it must be ignored: the count is
  // still 1.
  tap('转11次');
  expect(draws()).toBe(1);
  await client.pass(700);
  client.delay = () => 4000;
  tap('转11次');
  // The second draw is still held up by the delay of 4000 when the next tap comes, so the count
  // has to stay at 2.
  await client.pass(7500);
  tap('转11次');
  expect(draws()).toBe(2);
  // The answer is lost with its connection.
  client.delay = undefined;
  // The button must not stay blocked by an answer that will not come. After the reconnection a tap
  // sends the third draw.
  client.cut();
  await client.tap('重新连接');
  tap('转11次');
  expect(draws()).toBe(3);
});

test.each<[ModuleName, string, number]>([
  ['BoxTokenFactory', 'BoxTokenPanel', 1],
  ['TreasuresShopFactory', 'PackCard', 3],
])('%s sells no more for real money than there is, and then shows everything as bought', async (module, seller, number) => {
  // The spy lets requests through and only counts them, so the purchases really happen and the
  // stock runs out.
  const request = vi.spyOn(client.world, 'request');
  await client.open(module, seller);
  onSlowLine();
  const { btn } = findAll(seller)[0] as Node & { btn?: Node };
  // Twelve tries of 250 per article: with a stock of 3 that is 36 tries in 9 seconds, far more
  // than can be sold.
  for (let i = 0; i < 12 * number; i++) {
    // A tap from here would not be stopped by the lock layer as a player's is, so it is left out
    // while that layer has a width.
    if (!app.lockLayer.width) tap(btn ?? seller);
    await client.pass(250);
  }
  expect([request.mock.calls.length, client.sees('已购买')]).toEqual([number, true]);
});

test.each<[ModuleName, string, string]>([
  ['MailboxFactory', '急信', 'MessageContent'],
  ['NewLuckyCharmFactory', '点击查看', 'NewWhiteLuckyCharmPanel'],
])('%s opens the window that comes with a reply only once', async (module, button, window) => {
  sendMail(client.player, client.servers.time, '急信', '');
  amend('NEW_LUCKY_CHARM_INFO', { openday: 0, listbrocad: [{ open: 1 }] });
  await client.open(module, button);
  onSlowLine();
  await tapHastily(button);
  await client.until(window);
  await client.pass(1000);
  expect(client.count(window)).toBe(1);
});

test('the task window shows nothing to tap before its first answer arrives', async () => {
  // Preparing comes before the slow line, so that the 400 below are spent waiting for the answer
  // and not for the module.
  await factories.get('TaskFactory').prepare();
  onSlowLine();
  client.start('TaskFactory');
  await client.pass(400);
  expect(['TaskPanel', 'DailyTaskRewardElement'].map(client.sees)).toEqual([true, false]);
  await client.until('DailyTaskRewardElement');
});

test('two chests are revealed one after the other', async () => {
  // The constant random source makes both chests give the same content in every run.
  for (let chest = 0; chest < 2; chest++) grant(client.player, [{ id: 1002102, num: 1 }], () => 0);
  await client.until('LotteryPanel');
  // Chests that another test has won may stand in the line as well.
  let revealed = 0;
  for (; client.sees('LotteryPanel'); revealed++) {
    expect(client.count('LotteryPanel')).toBe(1);
    if (client.sees('跳过')) await client.tap('跳过');
    await client.tap('确定');
    await client.pass(500);
  }
  expect(revealed).toBeGreaterThan(1);
});
