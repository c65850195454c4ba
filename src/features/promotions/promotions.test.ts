/*
 * Drives the promotion windows through a test client with a game world behind it: open a window,
 * tap what the player would, then compare what was sent with the latest reply. The client is made
 * once and what was paid stays paid, so the order of the tests matters: 6 and then 30 make the 36
 * that the lifetime ladder expects. A purchase added in between would shift such sums. The last
 * test needs no client and works on a wheel alone.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { purchase } from '../../../server/game/shop/purchases';
import { TestClient } from '../../../test/node/client';
import type { StageClosePanel } from '../../common';
import { tenthsOf } from '../../common/activity';
import { Node } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { latest, userInfo } from '../../model';
import { DiscountWheel } from './luckyDiscount';

let client: TestClient;

/** Pays as the shop would, whatever the host. */
async function buy(kind: number, amount: number, id = 0) {
  // Calls the purchase code directly, then settles the player and lets time pass, so that a test
  // finds the outcome in the latest replies.
  const { game } = client.world;
  const player = game.realm.player(userInfo.serveruid)!;
  const isSold = purchase({ player, realm: game.realm }, kind, amount, id);
  game.settle(player);
  await client.pass(300);
  return isSold;
}

async function open(name: ModuleName, ...args: unknown[]) {
  await factories.get(name).prepare();
  // Emptied after preparing, so that counts in a test begin with the opening itself.
  client.sent.length = 0;
  client.start(name, ...args);
  await client.pass(800);
}

beforeAll(async () => {
  client = new TestClient();
  const modules = ['SceneFactory', 'HallFactory'] as const;
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  client.start('StartFactory');
  await client.until('HallTool');
  await client.pass(1000);
});

// The client is shared, so what one test leaves open would still be there for the next.
afterEach(async () => {
  app.toppopUpManager.removeChildrens();
  app.popUpManager.removeChildrens();
  app.topEffectLayer.clear();
  await client.pass(500);
});

test('a ladder tells what is missing, pays once, and leads to the shop for the rest', async () => {
  await buy(0, 6);
  await open('LeiChongFactory');
  // The 6 paid reach the first step; the step of 30 lacks 24.
  expect(['累计充值6元', '已达成', '再充24元'].map((text) => client.sees(text))).toEqual([true, true, true]);
  await client.tap('领取');
  await client.pass(800);
  expect([client.lastSent('LEI_CHONG_GET'), latest('LEI_CHONG_INFO')?.rewardinfo[0].status]).toMatchObject([{ id: 0 }, 2]);
  // What came out of the chest.
  await client.tap('确定');
  const tellHall = vi.spyOn(factories.get('HallFactory'), 'dispatchAction');
  await client.tap('充值');
  expect(factories.get('LeiChongFactory').isStart).toBe(false);
  expect(tellHall).toHaveBeenCalledWith('.go.to.shop', 5);
});

test('a window with tabs opens on the one asked for; each look at another asks once', async () => {
  await buy(0, 30);
  await open('CaristmasRechargeFactory', 1);
  // Opening on tab 1 must not ask a second time for the selected tab.
  expect(client.timesSent('CARISTMAS_RECHARGE_INFO')).toBe(1);
  await client.tap('领取');
  await client.pass(800);
  expect(client.lastSent('CARISTMAS_RECHARGE_GET')).toMatchObject({ id: 1, type: 1 });
  // Without this, the question from opening the window would be counted again below.
  client.sent.length = 0;
  await client.tap('单日充值');
  await client.pass(800);
  expect(client.timesSent('CARISTMAS_RECHARGE_INFO')).toBe(1);
});

test('the ladder without end opens step by step', async () => {
  await open('RecharGecourtestGraphFactory');
  const states = () => latest('LIFT_TIME_RECHARGE')?.chargemx.map(({ rewardstatus }) => rewardstatus);
  // The 36 are the 6 and 30 paid in the tests above; another 68 make 104, which reaches the step
  // of 100 and opens the one of 300.
  expect([states(), client.sees('36/100')]).toEqual([[1, 0, 3, 3, 3], true]);
  await buy(0, 68);
  expect([states(), client.sees('104/300')]).toEqual([[1, 1, 0, 3, 3], true]);
});

test('the three-day gift is bought once and claimed day by day', async () => {
  await open('SpecialGiftFactory');
  await client.tap('领取');
  expect(client.timesSent('SPECIALGIFT_REWARDS')).toBe(0);
  // A wrong amount is refused, the right one is sold, and a repeat is refused.
  expect([await buy(11, 1), await buy(11, 12), await buy(11, 12)]).toEqual([false, true, false]);
  const states = () => latest('SPECIALGIFT_INFO')?.specialgiftreward.map(({ state }) => state);
  expect(states()).toEqual([1, 0, 0]);
  await client.tap('领取');
  await client.pass(800);
  expect(states()).toEqual([2, 0, 0]);
  // What came out of the chest.
  await client.tap('确定');
});

test('the wheel stops on the discount that was drawn; its packs are sold once, and no others', async () => {
  await open('LuckyDiscountFactory');
  await client.tap('抽取折扣');
  await client.pass(6000);
  const { discount, discountlist, giftids } = latest('LUCKY_DISCOUNT_INFO')!;
  expect([client.sees('DiscountGiftPanel'), giftids.length]).toEqual([true, 3]);
  const [{ id }] = giftids;
  const price = 2 * discountlist[discount];
  // The first attempt names another pack than the one on offer: 240 if that is 230, otherwise 230.
  // The last repeats the pack just sold.
  expect([await buy(1, price, id === 230 ? 240 : 230), await buy(1, price, id), await buy(1, price, id)]).toEqual([
    false,
    true,
    false,
  ]);
  expect(latest('LUCKY_DISCOUNT_INFO')?.giftids[0]).toMatchObject({ id, num: 0 });
});

test('the poster shows the pack on offer, and gives way to the next notice', async () => {
  const nextNotice = vi.spyOn(factories.get('LoginNotifyFactory'), 'dispatchAction');
  userInfo.upactivityshopid = 81;
  await open('FragmentFactory');
  const [poster] = app.popUpManager.getAllPanels() as StageClosePanel[];
  expect(poster.frame.src).toContain('bg/shop_bg_fragment.png');
  poster.closePanel();
  await client.pass(500);
  expect(factories.get('FragmentFactory').isStart).toBe(false);
  expect(nextNotice).toHaveBeenCalledWith('.next.step.event');
});

test('the wheel holds 4 to 9 at least, with the chosen discount in the third place', () => {
  const wheel = new DiscountWheel(new Node(), {});
  const cells = () => wheel.children[0].children.filter((child) => child instanceof Node);
  for (const [list, count, value] of [
    [[3, 4, 5, 6, 7, 8, 9], 7, 3],
    [[5, 6, 7, 8, 9], 6, 9],
    [[], 9, 1],
  ] as const) {
    wheel.setValues([...list]);
    wheel.select(value);
    // The cells end at 9, so a wheel of 7 starts at 10 - 7 = 3 and holds 3 in cell 0; with 6
    // cells, 9 is in cell 9 - 4 = 5.
    const chosen = cells()[value - (10 - count)];
    expect([cells().length, chosen.y]).toEqual([count, 228]);
  }
  // 30 / 125 is 0.24, so 2.4 tenths; 68 / 198 gives about 3.43 and keeps one decimal, while a
  // whole 10 has none.
  expect([tenthsOf(30, 125), tenthsOf(68, 198), tenthsOf(5, 5)]).toEqual(['2.4', '3.4', '10']);
});
