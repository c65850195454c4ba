/*
 * Plays the draw events through a test client and checks which commands go out and which panels,
 * texts and nodes appear. One client and its player are made once and shared by the tests, so what
 * one test changes in the player's record can still be there in the next; pop-ups, diamonds and
 * the skip flag are reset in between. Most tests open a panel through the helper, tap texts or
 * nodes, let time pass and then assert.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Player } from '../../../server/game/player';
import { TestClient } from '../../../test/node/client';
import { findAll, tap, texts } from '../../dev';
import { Node } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { activityList, send, userInfo } from '../../model';
import { ConstCollection } from '../../tables';
import { around, Ring } from './kit';

let client: TestClient;
let player: Player;

/**
 * Prepares the module's factory before starting it, waits until the panel is there, then lets 400
 * ms more pass so that the taps that follow meet a settled window.
 */
async function open(module: ModuleName, panel: string): Promise<void> {
  await factories.get(module).prepare();
  client.start(module);
  await client.until(panel);
  await client.pass(400);
}

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  const { realm } = client.world.game;
  player = client.player;
  // Draws bring a few diamonds, nothing that wants to be revealed.
  vi.spyOn(realm, 'random').mockReturnValue(0.3);
});

beforeEach(async () => {
  app.toppopUpManager.removeChildrens();
  app.popUpManager.removeChildrens();
  // payDiamonds sets this flag when its question is confirmed with the box ticked; left on, it
  // would suppress the question in later tests.
  ConstCollection.mid_skip_alert = false;
  // The player's record and the client's own figure are set together, so that both sides start
  // from the same amount.
  player.record.diamond = userInfo.diamond = 5000;
  await client.pass(300);
});

test('the light runs clockwise and rests on the drawn cell', async () => {
  const lit: number[] = [];
  // Each stand-alone cell gets a setter that notes its index when it is lit; switching it off is
  // not recorded, so `lit` is the plain order of the light.
  const make = (parent: Node, index: number) =>
    Object.defineProperty(new Node(parent), 'select', { set: (isLit) => isLit && lit.push(index) }) as Node & { select: boolean };
  const ring = new Ring(new Node(), { places: around(4, 4), stepX: 10, stepY: 10, make });
  // A 4 by 4 ring has 12 cells, counted from the top left. With steps of 10, index 5 is column 3,
  // row 2, index 8 is column 1 of the bottom row, and index 11 is the cell just below the start.
  expect([5, 8, 11].map((index) => [ring.cells[index].x, ring.cells[index].y])).toEqual([
    [30, 20],
    [10, 30],
    [0, 10],
  ]);
  const ended = vi.fn();
  ring.on('.complete', ended);
  ring.startTurn(5);
  // Brackets the length of the run: not over after 2900 ms, over by 3100 ms. More than 36
  // lightings then prove that the light made over three laps of 12 cells.
  await client.pass(2900);
  expect(ended).not.toHaveBeenCalled();
  await client.pass(200);
  expect(ended).toHaveBeenCalledWith(5);
  expect(lit.at(-1)).toBe(5);
  expect(lit.length).toBeGreaterThan(3 * 12);
});

test('the wheel is free once, then asks before it takes diamonds for missing tickets', async () => {
  await open('CaristmasRoundTableFactory', 'ChristmasRoundTablePanel');
  await client.tap('转1次');
  expect(client.lastSent('MID_TURN_START')).toMatchObject({ type: 0 });
  await client.pass(4000);
  expect(player.record.diamond).toBeGreaterThanOrEqual(5000);
  const before = client.timesSent('MID_TURN_START');
  await client.tap('转11次');
  // The count is unchanged because the question is still open; the command goes out once it is
  // confirmed.
  expect(client.timesSent('MID_TURN_START')).toBe(before);
  await client.tap('本次登入不再提示');
  await client.tap('确定');
  await client.until('MidComboLotteryPanel');
  expect(findAll('LotteryElement', findAll('MidComboLotteryPanel')[0])).toHaveLength(11);
  expect(ConstCollection.mid_skip_alert).toBe(true);
  await client.tap('确定');
  await client.tap('转11次');
  // One command from the confirmed question and one from the tap just before, which went straight
  // through because the box had been ticked.
  expect(client.timesSent('MID_TURN_START')).toBe(before + 2);
  await client.tap('确定');
  await client.tap('奖励');
  await client.until('领取');
  await client.pass(300);
  tap(findAll('领取').at(-1)!);
  await client.pass(300);
  expect(client.timesSent('CARISTMAS_GET_REWARD')).toBe(1);
});

test('a card is turned for its price, and what lies open costs nothing more', async () => {
  await open('LuckyCardFactoty', 'LuckyRemakePanel');
  await client.tap('确定');
  // Confirming without a choice must send nothing; the choice is made by the tap on the holder of
  // a LotteryElement that follows.
  expect(client.timesSent('LUCKY_BOX_CHOICE')).toBe(0);
  tap(findAll('LotteryElement').at(-1)!.parent as Node);
  await client.tap('确定');
  await client.until('重置卡牌');
  const [card] = findAll('CardElement');
  tap(card);
  await client.tap('确定');
  await client.pass(600);
  expect(client.timesSent('LOCKY_LUCK_DRAW')).toBe(1);
  // The same card again: neither a second command nor a question may come of it.
  tap(card);
  await client.pass(300);
  expect([client.timesSent('LOCKY_LUCK_DRAW'), client.sees('确定')]).toEqual([1, false]);
  await client.tap('获取次数');
  const clock = () => texts().find((text) => text.includes('任务刷新倒计时'));
  const before = clock();
  await client.pass(2000);
  // The first value proves that the countdown was found at all; without it, a text that appeared
  // late would pass for one that had changed.
  expect([!!before, clock() === before]).toEqual([true, false]);
});

test('a wish flies into the well before it shows what it brought', async () => {
  await open('WishFactory', 'WishPanel');
  await client.tap('许愿1次');
  // Checked straight after the tap, before time is given to the flight; the panel is awaited on
  // the next line.
  expect(client.sees('MidComboLotteryPanel')).toBe(false);
  await client.until('MidComboLotteryPanel');
  await client.tap('确定');
  expect([client.sees('MidComboLotteryPanel'), client.sees('免费')]).toEqual([false, false]);
});

test('six wishes fill the parcels, and luck opens one of them', async () => {
  await open('WishFactory', 'WishPanel');
  await client.tap('幸运抽奖');
  const candidates = findAll('PackageGrid', findAll('ChoicePanel')[0]).reverse();
  // Five are one short of the six needed, so the confirmation below must send nothing.
  for (const cell of candidates.slice(0, 5)) tap(cell);
  await client.tap('确定');
  expect(client.timesSent('WISH_POOL_CHOICE_REWARD')).toBe(0);
  // Taps one of the five again and three new ones. The list that is sent must still hold exactly
  // six.
  for (const index of [0, 5, 6, 7]) tap(candidates[index]);
  await client.tap('确定');
  expect(client.lastSent('WISH_POOL_CHOICE_REWARD')).toHaveProperty('intlist.length', 6);
  await client.tap('开始抽奖');
  expect(client.timesSent('WISH_POOL_LUCKLY_REWARD')).toBe(0);
  // Luck is raised in the player's record on the server's side, so the client has to ask for the
  // pool's info again before the same button can start the draw.
  player.part('well', () => ({ data: { luck: 0 } })).data.luck = 300;
  send('WISH_POOL_INFO');
  await client.pass(300);
  await client.tap('开始抽奖');
  await client.pass(3500);
  const parcels = findAll('WishChoiceRewardElement').reverse();
  expect(parcels.map((parcel) => findAll('ItemGrid', parcel).length)).toEqual([0, 1, 0, 0, 0, 0]);
});

test('goods cost coins, and never more than the player has', async () => {
  await open('WishFactory', 'WishPanel');
  await client.tap('兑换');
  await client.until('ExchangePanel');
  await client.pass(300);
  tap(findAll('GoodCell').at(-1)!);
  await client.pass(400);
  const [alert] = findAll('ExchangeAlert');
  // The alert opens with a count of 1. As even that is more than the coins allow, it stays open
  // and no exchange is sent.
  tap(findAll('兑换', alert).at(0)!);
  await client.pass(300);
  expect([client.timesSent('WISH_POOL_SHOP_EXCHANGE'), client.sees('ExchangeAlert')]).toEqual([0, true]);
});

test('torches lead to a stage, whose reward the ring draws once', async () => {
  // Put into the bag before the panel opens, to pay for the ten draws below.
  player.part<Record<number, number>>('bag', () => ({}))[1000009] = 10;
  await open('SeekingTreasuresFactory', 'SeekingTreasuresPanel');
  await client.tap('总榜');
  await client.until('RankRow');
  // Takes the ranking, the last panel opened, off the screen so that the buttons beneath can be
  // used.
  app.popUpManager.removePopUp(app.popUpManager.getAllPanels().at(-1)!, false);
  await client.tap('探宝10次');
  await client.until('MidComboLotteryPanel');
  await client.tap('确定');
  await client.tap('1阶段进度奖');
  await client.until('SeekingProgressPanel');
  await client.tap('领取');
  await client.pass(3500);
  expect(client.sees('GiftBagElement')).toBe(true);
  await client.tap('确定');
  // A second try at the reward already drawn; the count of 1 shows that it sends nothing more.
  await client.tap('领取');
  expect(client.timesSent('SEEKING_TREASURES_PROGRESS_REWARDS_GET')).toBe(1);
});

test('every booth of the fair is on the list of events, and opens from there', async () => {
  const booths = {
    3: 'LuckyRemakePanel',
    8: 'ChristmasRoundTablePanel',
    15: 'LuckyCharmPanel',
    21: 'WishPanel',
    26: 'UndergroundPanel',
    27: 'NewLuckyCharmPanel',
    28: 'WishingTreePanel',
    29: 'FortuneCatPanel',
    33: 'JigsawPuzzlePanel',
    34: 'GoodLuckSignPanel',
    35: 'LuckyDicePanel',
    40: 'CollectWordsPanel',
    45: 'BlindBoxPanel',
    47: 'LanternPanel',
    50: 'FortuneCatPanel',
    57: 'LegendSummonPanel',
    58: 'SeekingTreasuresPanel',
    64: 'YearTurntablePanel',
  };
  for (const [id, panel] of Object.entries(booths)) {
    app.popUpManager.removeChildrens();
    await open('AllActivityFactory', 'AllActivityPanel');
    // Object.entries turns the numeric keys into strings, hence the conversion back before
    // comparing ids.
    const event = activityList.huodonglist.find((one) => one.id === Number(id));
    // The panel's name is the message on failure, which tells which booth of the loop is absent.
    expect(event, panel).toBeDefined();
    findAll('AllActivityPanel')[0].emit('.activity.selected', event);
    await client.until(panel);
  }
});
