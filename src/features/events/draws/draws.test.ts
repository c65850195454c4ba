/*
 * Plays the draw events through a client in a test hall and checks what the player sees and which
 * requests leave. Replies are prepared with `answer` or `amend`, or pushed unasked with
 * `client.tell`; then a window is opened, tapped and given time to run. Lists of sent requests are
 * compared whole and in order, so an additional or missing request fails a test too. Where the
 * outcome of a draw matters, the random source of the server is fixed or the reply is written out.
 */
import { describe, expect, test, vi } from 'vitest';
import { count } from '../../../../server/game/player/counters';
import { amend, answer, buttonOf, client, inOrder, reads, startInHall, tapNth, tapShade } from '../../../../test/node/hall';
import { AdvertisementManager } from '../../../common';
import { areaOf, findAll, tap, texts } from '../../../dev';
import { Node } from '../../../engine';
import { app, factories } from '../../../framework';
import { AdvertisementCollection, latest, send, userInfo } from '../../../model';
import { Currency } from '../../../protocol';
import { type DrawRankingPanel, placesAround, Ring } from './kit';

startInHall();

const gold = (num: number) => ({ id: Currency.gold, num });
const [ironChest, cookie, badge] = [1002102, 1000021, 1000035];
/**
 * A reply that the server turns down. Several tests also check that its `info` text does not reach
 * the screen.
 */
const refusal = { status: 1, info: '稍后再试' };
/**
 * Builds the two draw prices as strings, the way the info replies carry them: `prices(0)` gives
 * type 0 at cost 0, a free single draw, and type 1 at cost 10.
 */
const prices = (once: number, many = 10) => [once, many].map((cost, type) => ({ type: `${type}`, consumption: `${cost}` }));
/**
 * The layer that blocks input has a width just while it is in force.
 */
const isLocked = () => app.lockLayer.width > 0;

test('the light of a prize ring runs clockwise and stops on the drawn cell', async () => {
  const lit: number[] = [];
  // The setter notes a cell when it is lit and ignores it when it goes dark, so `lit` holds the
  // path of the light.
  const make = (parent: Node, index: number) =>
    Object.defineProperty(new Node(parent), 'select', { set: (isLit) => isLit && lit.push(index) }) as Node & { select: boolean };
  const ring = new Ring(new Node(), { places: placesAround(4, 4), stepX: 10, stepY: 10, make });
  // The border of a 4 by 4 square has 12 cells, counted from the top left. Indexes 0 to 3 run
  // along the top, so 5 lies in the right column at (30, 20), 8 in the bottom row at (10, 30) and
  // 11 in the left column at (0, 10). These three fix the direction.
  expect([5, 8, 11].map((index) => [ring.cells[index].x, ring.cells[index].y])).toEqual([
    [30, 20],
    [10, 30],
    [0, 10],
  ]);
  const ended = vi.fn();
  ring.on('.complete', ended);
  ring.startTurn(5);
  // Brackets the length of a turn: not over after 2.9 seconds, over by 3.1.
  await client.pass(2900);
  expect(ended).not.toHaveBeenCalled();
  await client.pass(200);
  expect(ended).toHaveBeenCalledWith(5);
  expect(lit.at(-1)).toBe(5);
  // More than 36 lit cells means the light went round the 12 cells over three times before it
  // stopped.
  expect(lit.length).toBeGreaterThan(3 * 12);
});

test.each([
  [3, 'LuckyRemakePanel', false],
  [8, 'ChristmasRoundTablePanel', false],
  [15, 'LuckyCharmPanel', false],
  [21, 'WishPanel', false],
  [26, 'UndergroundPanel', false],
  [27, 'NewLuckyCharmPanel', true],
  [28, 'WishingTreePanel', false],
  [29, 'FortuneCatPanel', false],
  [33, 'JigsawPuzzlePanel', false],
  [34, 'GoodLuckSignPanel', true],
  [35, 'LuckyDicePanel', false],
  [40, 'CollectWordsPanel', false],
  [45, 'BlindBoxPanel', true],
  [47, 'LanternPanel', true],
  [50, 'FortuneCatPanel', false],
  [57, 'LegendSummonPanel', true],
  [58, 'SeekingTreasuresPanel', true],
  [64, 'YearTurntablePanel', true],
])('event %i of the list opens %s; close button: %s', async (id, panel, hasButton) => {
  // The event list has to be requested first, because the next line filters the latest reply.
  await client.sentBy(() => send('ACTIVITY_MAIN'));
  // Leaves a single event in the list, so the first row is the one under test.
  answer('ACTIVITY_MAIN', { huodonglist: latest('ACTIVITY_MAIN')!.huodonglist.filter((event) => event.id === id) });
  await client.open('AllActivityFactory', 'AllActivityPanel');
  await tapNth('AllActivityElement');
  await client.until(panel);
  expect((findAll(panel)[0] as Node & { btnClose: Node }).btnClose.visible).toBe(hasButton);
});

describe('the Wheel of Joy', () => {
  const open = () => client.open('CaristmasRoundTableFactory', 'ChristmasRoundTablePanel');

  test('turns for free, names its prizes, and reveals a won chest only when it has stopped', async () => {
    // The single turn is free, so no question about diamonds comes between the tap and the spin.
    amend('MID_TURN_INFO', { luckyGuy: prices(0) });
    // A fixed random value makes the wheel stop on the same prize each time, here the iron chest.
    vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.4);
    await open();
    expect(client.sees('金币x500')).toBe(true);
    await client.tap('转1次');
    // At 2.5 seconds the wheel still turns and input is locked. By 3 seconds it has stopped, the
    // prize is named and the lock is gone, but the chest opens later still.
    await client.pass(2500);
    expect([isLocked(), client.sees('LotteryPanel')]).toEqual([true, false]);
    await client.pass(500);
    expect([isLocked(), reads('铁宝箱x1'), client.sees('LotteryPanel')]).toEqual([false, true, false]);
    await client.until('LotteryPanel', 2000);
  });

  test('asks before spending diamonds, and reveals the won chests together after the list of prizes', async () => {
    vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.4);
    await open();
    // The first tap sends nothing: the question has to be answered before any request leaves.
    expect(await client.sentBy(() => client.tap('转11次'))).toEqual([]);
    expect(reads('是否花费1000钻石')).toBe(true);
    // Turns the question off for later draws. The last draw of this test relies on it, as its tap
    // has to send the request directly.
    await client.tap('本次登入不再提示');
    await client.tap('确定');
    await client.pass(10_000);
    // Eleven turns list eleven prizes, and the chests among them wait until the list is confirmed.
    expect([client.count('LotteryElement'), client.sees('LotteryPanel')]).toEqual([11, false]);
    await client.tap('确定');
    await client.pass(1000);
    // One reveal for all the won chests, not one for each.
    expect(client.count('LotteryPanel')).toBe(1);
    await client.tap('跳过');
    await client.tap('确定');
    answer('MID_TURN_START', refusal);
    expect(await client.sentBy(() => client.tap('转11次'))).toEqual(['MID_TURN_START']);
    // The refusal does not hold back the reveal of a later chest.
    await client.give({ id: ironChest, num: 1 });
    await client.until('LotteryPanel', 1000);
  });

  test.each([
    { oldid: 0, isTold: true },
    { oldid: ironChest, isTold: false },
  ])('pays a goal from its reward box; with oldid $oldid the items are announced: $isTold', async ({ oldid, isTold }) => {
    // The status decides what a tap on the reward box does: 1 can be claimed, 0 is not reached
    // yet, 2 goes to the end of the list.
    const goal = (id: number, status: number) => ({ id, status, describe: `目标${id}`, reward: [gold(7)], hasnum: 5 });
    answer('CARISTMAS_TASK_INFO', { rewards: [goal(1, 2), goal(2, 0), goal(3, 1)] });
    answer('CARISTMAS_GET_REWARD', { articlelist: [gold(7)], oldid });
    await open();
    await client.tap('奖励');
    // Replies with statuses 2, 0 and 1 for goals 1 to 3 are shown as 3, 2, 1: claimable first,
    // then unreached.
    expect(texts().filter((text) => text.startsWith('目标'))).toEqual(['目标3', '目标2', '目标1']);
    // The second box belongs to the unreached goal 2. It explains itself in an alert and sends
    // nothing.
    expect([await tapNth('rewardBox', 1), client.sees('Alert')]).toEqual([[], true]);
    await tapShade();
    expect(await tapNth('rewardBox', 0)).toEqual(['CARISTMAS_GET_REWARD', 'CARISTMAS_TASK_INFO']);
    // The claim names goal 3 although its box is the first in the window, so the id comes from the
    // goal and not from its place.
    expect([client.lastSent('CARISTMAS_GET_REWARD')?.id, client.sees('金币x7')]).toEqual([3, isTold]);
  });
});

describe('the exchange', () => {
  // Costs 40 coins and may be bought 5 times, of which `buynum` are already used.
  const good = (buynum: number) => ({ id: 4, articlelist: [gold(9)], price: 40, number: 5, buynum, subtype: 1 });

  test('of the Wheel of Joy lets the count pass the limit, but refuses sold-out goods', async () => {
    const list = (buynum: number) => ({ shoplist: [good(buynum)], mooncake1: { id: cookie, num: 200 } });
    await client.open('CaristmasRoundTableFactory', 'ChristmasRoundTablePanel');
    // The list is pushed because no control of the wheel asks for the shop.
    client.tell('MID_TURN_SHOP_LIST', list(4));
    await client.tap('OfferCell');
    expect([reads('可兑换次数4/5'), client.sees('最大数量')]).toEqual([true, false]);
    await client.tap('plus');
    // One purchase is left, yet the count goes to 2 and the price to 2 * 40 = 80.
    expect(client.sees('80')).toBe(true);
    // The list changes while the quantity window is open. With 5 of 5 bought, confirming sends
    // nothing and shows a message.
    client.tell('MID_TURN_SHOP_LIST', list(5));
    expect(await tapNth('btnConfirm')).toEqual([]);
    expect(client.sees('已超过购买次数上限！')).toBe(true);
  });

  test.each([
    { coins: 50, buynum: 0, taps: ['plus'], told: '兑换币不足', count: 1 },
    { coins: 500, buynum: 3, taps: ['plus', 'plus'], told: '超出兑换次数', count: 2 },
    { coins: 130, buynum: 0, taps: ['最大数量'], told: '120', count: 3 },
    { coins: 40, buynum: 0, taps: ['minus', 'plus'], told: '剩余兑换次数：5', count: 1 },
  ])('of the wishing well limits the count to $count for $coins coins', async ({ coins, buynum, taps, told, count }) => {
    // At 40 coins a piece, 50 coins pay for one, and 130 for three at 120. With 500 coins the
    // purchases are the limit: 3 of 5 are used, so the second plus is refused at 2.
    answer('WISH_POOL_SHOP_INFO', { shoplist: [good(buynum)], exchange1: { id: cookie, num: coins } });
    answer('WISH_POOL_SHOP_EXCHANGE');
    await client.open('WishFactory', 'WishPanel');
    for (const what of ['兑换', 'OfferCell', ...taps]) await client.tap(what);
    expect(reads(told)).toBe(true);
    expect(await tapNth('btnConfirm')).toEqual(['WISH_POOL_SHOP_EXCHANGE', 'WISH_POOL_SHOP_INFO']);
    // The chosen count travels in the field `type`. Unlike the shop of the wheel, this one shows
    // no message of success.
    expect([client.lastSent('WISH_POOL_SHOP_EXCHANGE')?.type, client.sees('兑换成功！')]).toEqual([count, false]);
  });
});

test('the birthday wheel opens its tasks at once, ignores a late list and reloads when they close', async () => {
  // `gotos` is -1, so the button of an unfinished task has no place to lead to.
  const task = (id: number, status: number) => ({ id, status, taskdescribe: '任务', tasknum: 2, gotos: -1, reward: [gold(1)] });
  answer('YEAR_TURNT_TASKLIST', { tasks: [task(1, 0), task(2, 1)] });
  answer('YEAR_TURNT_TASK_GET', { articlelist: [{ id: cookie, num: 1 }] });
  await client.open('YearTurntableFactory', 'YearTurntablePanel');
  await client.tap('开始抽奖');
  await client.tap('前往获取');
  // The button of the unfinished task 1 is grey, and a tap on it sends nothing.
  expect([buttonOf('前往')?.grey, await tapNth('前往')]).toEqual([true, []]);
  expect(await tapNth('领取')).toEqual(['YEAR_TURNT_TASK_GET', 'YEAR_TURNT_TASKLIST']);
  // Closing the tasks reloads the wheel, since a claimed task may have paid out something that it
  // counts.
  expect(await tapShade()).toEqual(['YEAR_TURNT_INFO']);
  // A list that arrives after closing must not open the window again.
  client.tell('YEAR_TURNT_TASKLIST', { tasks: [task(1, 0)] });
  expect(client.sees('GoalsPanel')).toBe(false);
});

test('the birthday wheel is locked while it turns, then shows the prize and ticks its cell', async () => {
  await client.give({ id: badge, num: 1 });
  vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0);
  await client.open('YearTurntableFactory', 'YearTurntablePanel');
  // For 3.3 seconds nothing follows the draw request; the reload waits for the wheel to stop.
  expect(await tapNth('开始抽奖', 0, 3300)).toEqual(['YEAR_TURNT_EXTRACT']);
  // Still locked, and the prize not yet given away.
  expect([isLocked(), client.sees('获得奖励')]).toEqual([true, false]);
  // Within the next 0.8 seconds the turn ends and the info is asked for once.
  expect(await client.sentBy(() => {}, 800)).toEqual(['YEAR_TURNT_INFO']);
  await client.tap('确定');
  // Once in its cell, once in the middle.
  expect([isLocked(), client.count('金币x500')]).toEqual([false, 2]);
});

test.each([
  ['CaristmasRoundTableFactory', 'ChristmasRoundTablePanel', '排名', 'LUCKY_BUY_RANKING_INFO', '抽奖次数：7', false],
  ['WishFactory', 'WishPanel', '排名', 'WISH_POOL_RANKING_INFO', '许愿次数：7', false],
  ['BlindBoxFactory', 'BlindBoxPanel', '排名', 'BLIND_BOX_RANK_INFO', '抽奖次数：7', true],
] as const)('the ranking of %s opens only with an accepted reply', async (module, panel, tab, command, own, hasPrizes) => {
  await client.open(module, panel);
  // After a refusal neither the window nor the text of the refusal may appear.
  answer(command, refusal);
  await client.tap(tab);
  expect(['DrawRankingPanel', refusal.info].map(client.sees)).toEqual([false, false]);
  // A reply with just a score has to do for the window: an empty ranking, an unranked player and
  // the own count.
  answer(command, { score: 7 });
  await client.tap(tab);
  expect(['暂无排行', '未上榜', own].map((text) => reads(text))).toEqual([true, true, true]);
  const { btnHelp } = findAll('DrawRankingPanel')[0] as DrawRankingPanel;
  // The help button is tapped directly, whether it is visible or not. Just the ranking of the
  // boxes has prizes behind it.
  await client.sentBy(() => tap(btnHelp));
  expect(client.sees('第4-10名')).toBe(hasPrizes);
});

test('the lucky discount waits for its price, and closing it during an advert does not hold back won chests', async () => {
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(true);
  // The stub shows no advert and calls nothing back, so the test decides when the advert has been
  // watched.
  const advert = vi.spyOn(AdvertisementManager, 'confirmAd').mockReturnValue();
  // While the client is deaf the info does not reach it, so the window stands open without a
  // price.
  client.isDeaf = true;
  await client.open('LuckyDiscountFactory', 'LuckyDiscountPanel');
  client.isDeaf = false;
  expect(client.sees('抽取折扣')).toBe(false);
  client.tell('LUCKY_DISCOUNT_INFO', { extractnum: 2 });
  await client.tap('抽取折扣');
  await tapShade();
  // The second argument is the callback for a watched advert. It is called after the window was
  // closed and still has to send the draw.
  const [[, watched]] = advert.mock.calls;
  expect(await client.sentBy(() => watched?.())).toEqual(['LUCKY_DISCOUNT_EXTRACT']);
  // A show that the closed window left unfinished would hold this chest back.
  await client.give({ id: ironChest, num: 1 });
  await client.until('LotteryPanel', 1000);
});

describe('the wishing well', () => {
  test('shows the prize of a free wish after the animation, then the price of the next wish', async () => {
    amend('WISH_POOL_INFO', { luckyGuy: prices(0) });
    answer('WISH_POOL_REWARD', { articlelist: [gold(5)] });
    await client.open('WishFactory', 'WishPanel');
    await client.tap('免费许愿');
    // Directly after the tap the animation still runs, so the prizes are not listed yet.
    expect(client.sees('MidComboLotteryPanel')).toBe(false);
    // Changed between the wish and its confirmation, so the new price and the 77 tickets can come
    // just from the reload that follows.
    amend('WISH_POOL_INFO', { luckyGuy: prices(2), ticketnum: 77 });
    await client.tap('确定');
    expect(['免费许愿', '许愿2次', '77'].map(client.sees)).toEqual([false, true, true]);
  });

  test('puts a new wish into an emptied slot, and the lucky draw opens one of the parcels', async () => {
    await client.open('WishFactory', 'WishPanel');
    await client.tap('幸运抽奖');
    // Taps the given cells in turn and then confirms; a second tap on a chosen cell takes it out
    // again.
    const choose = async (...indexes: number[]) => {
      for (const index of indexes) await tapNth('PackageGrid', index, 20);
      await client.tap('确定');
    };
    const ids = inOrder('PackageGrid').map((cell) => (cell as Node & { vo: { id: number } }).vo.id);
    // Cells 0 to 5 fill six slots, and the second tap on 1 empties one of them. Five wishes are
    // too few, so nothing is sent.
    await choose(0, 1, 2, 3, 4, 5, 1);
    expect([client.timesSent('WISH_POOL_CHOICE_REWARD'), client.sees('请选择6个心愿骰子')]).toEqual([0, true]);
    await choose(6, 7);
    // Cell 6 went into the slot that 1 had left, not to the end. Cell 7 found no free slot and was
    // ignored.
    const inSlots = [0, 6, 2, 3, 4, 5].map((index) => ids[index]);
    expect(client.lastSent('WISH_POOL_CHOICE_REWARD')?.intlist).toEqual(inSlots);
    // The lucky draw does nothing until its value is full, which the pushed reply with 300 of 300
    // brings about.
    expect(await tapNth('开始抽奖')).toEqual([]);
    answer('WISH_POOL_LUCKLY_REWARD', { index: 4, articlelist: [gold(1)] });
    client.tell('WISH_POOL_INFO', { luckyvalue: 300, maxluckyvalue: 300, remainingtime: 60_000 });
    await client.tap('开始抽奖');
    await client.pass(3500);
    // Reversed so that places match the `index` of the reply. Parcel 4 alone then holds an item.
    const parcels = findAll('WishChoiceRewardElement').reverse();
    expect(parcels.map((parcel) => findAll('ItemGrid', parcel).length)).toEqual([0, 0, 0, 0, 1, 0]);
  });
});

describe('the mystery boxes', () => {
  const open = () => client.open('BlindBoxFactory', 'BlindBoxPanel');

  test('stand three to a row, and keep their reduced price after a refused reply', async () => {
    // 50 with a discount of 8 tenths gives the 40 that the question names below.
    amend('BLIND_BOX_INFO', { isfrist: 1, discount: 8, oncediamond: 50 });
    answer('BLIND_BOX_GET', { rewards: [gold(5)] });
    await open();
    // Three different x positions mean three columns.
    expect(new Set(findAll('BlindBoxElement').map(({ x }) => x)).size).toBe(3);
    // If the refusal replaced the stored info, the next tap would find neither boxes nor a price.
    client.tell('BLIND_BOX_INFO', refusal);
    await tapNth('BlindBoxElement', 4);
    expect([reads('是否花费40钻石开启该盲盒'), client.sees(refusal.info)]).toEqual([true, false]);
    await client.tap('确定');
    // Type 0 is a single box, and the id is its index on the shelf.
    expect(client.lastSent('BLIND_BOX_GET')).toMatchObject({ type: 0, id: 4 });
    await client.until('MidComboLotteryPanel');
    expect(await tapNth('确定')).toEqual(['BLIND_BOX_INFO']);
  });

  test('can all be opened at once, and are reloaded when the list of prizes is confirmed', async () => {
    answer('BLIND_BOX_GET', { type: 1, rewards: [gold(5), gold(6)] });
    await open();
    await client.tap('全部开启');
    expect(await tapNth('确定')).toEqual(['BLIND_BOX_GET']);
    // Id -1 goes with opening all, where no single box is meant.
    expect([client.lastSent('BLIND_BOX_GET')?.id, client.sees('LimitLotteryPanel')]).toEqual([-1, true]);
    await client.tap('跳过');
    expect(await client.sentBy(() => client.tap('确定'))).toEqual(['BLIND_BOX_INFO']);
  });

  test.each([
    { way: 'free', isfreereset: 1, hasAdvert: true, taps: [], request: undefined },
    { way: 'advert', isfreereset: 0, hasAdvert: true, taps: [], request: { type: 0 } },
    { way: 'diamonds', isfreereset: 0, hasAdvert: false, taps: ['确定'], request: { type: 2, id: 1 } },
  ])('can be replaced by new ones: $way', async ({ way, isfreereset, hasAdvert, taps, request }) => {
    // The first case has an advert as well as a free replacement, which shows that the free one
    // goes first.
    vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(hasAdvert);
    amend('BLIND_BOX_INFO', { isfreereset, islook: 1 });
    answer('BLIND_BOX_RESET');
    await open();
    // The word for free appears just in the advert case, as the free case has its own button
    // without a price. That case also disables opening all.
    expect([client.sees('免费'), buttonOf('全部开启')?.disabled]).toEqual([way === 'advert', way === 'free']);
    for (const what of ['换一批', ...taps]) await client.tap(what);
    await client.pass(500);
    // The info is asked for twice: on opening and after the replacement.
    expect([client.timesSent('BLIND_BOX_RESET'), client.timesSent('BLIND_BOX_INFO')]).toEqual([1, 2]);
    if (request) expect(client.lastSent('BLIND_BOX_RESET')).toMatchObject(request);
  });
});

test.each([
  { times: 0, needmoney: -1, needdiamond: 10, told: '电磁猫猫太累了，招不动了', plays: 0 },
  { times: 0, needmoney: 30, needdiamond: 10, told: '电磁猫次数不足', plays: 0 },
  { times: 1, needmoney: 30, needdiamond: 9000, told: '钻石不足', plays: 0 },
  { times: 1, needmoney: 30, needdiamond: 10, told: '17.5', plays: 1 },
])('the fortune cat answers "$told"', async ({ told, plays, ...state }) => {
  // The first two cases have no turns left and are told apart by `needmoney`; the third has a turn
  // but too few diamonds for it.
  answer('FORTUNECAT_INFO', { ...state, nowmoney: 12.5 });
  answer('FORTUNECAT_REWARD', { rewardlist: [{ id: Currency.diamond, num: 88 }] });
  await client.open('FortunecatFactory', 'FortuneCatPanel');
  await client.tap('开启好运');
  expect([reads(told), client.timesSent('FORTUNECAT_REWARD')]).toEqual([true, plays]);
  // A turn that was played reloads the info within the time of its animation; a refused one sends
  // nothing more.
  expect(await client.sentBy(() => {}, 3200)).toEqual(plays ? ['FORTUNECAT_INFO'] : []);
});

test('the newcomers’ fortune cat has its own commands, and its reels stop on the won amount', async () => {
  // The amount has six digits, but the reels show the last five: 102088 reads 02088. The leading
  // zero must not be dropped.
  answer('NEW_FORTUNECAT_REWARD', { rewardlist: [{ id: Currency.diamond, num: 102_088 }] });
  await client.open('NewFortuneCatFactory', 'FortuneCatPanel');
  expect(await tapNth('开启好运', 0, 3500)).toEqual(['NEW_FORTUNECAT_REWARD', 'NEW_FORTUNECAT_INFO']);
  expect(inOrder('FortuneCatNumElement').map((reel) => texts(reel)[0])).toEqual([...'02088']);
});

describe('the treasure hunt', () => {
  const open = () => client.open('SeekingTreasuresFactory', 'SeekingTreasuresPanel');

  test('pays missing torches with diamonds, and shows each notice once', async () => {
    // Ten searches with 4 torches lack six, which cost 180 diamonds together.
    amend('SEEKING_TREASURES_INFO', { torchnum: 4, contents: ['一', '二'] });
    answer('SEEKING_TREASURES_LOTTERY', { articlelist: [gold(5)] });
    await open();
    await client.until('二');
    // Long enough for both notices to have run through; neither may come round again.
    await client.pass(6000);
    expect(['一', '二'].map(client.sees)).toEqual([false, false]);
    await client.tap('探宝10次');
    expect(reads('将花费180')).toBe(true);
    const sent = await tapNth('钻石抵扣');
    expect(sent).toEqual(['SEEKING_TREASURES_LOTTERY', 'SEEKING_TREASURES_INFO', 'SEEKING_TREASURES_RANK']);
  });

  test.each(['stops', 'is closed'])('shows the prize of a stage once when its ring %s', async (end) => {
    amend('SEEKING_TREASURES_PROGRESS_REWARDS_LIST', { num: 1 });
    answer('SEEKING_TREASURES_PROGRESS_REWARDS_GET', { index: 2, rewards: [gold(5)] });
    await open();
    await client.tap('1阶段进度奖');
    await client.tap('领取');
    // Input stays open while the ring turns, which is what makes the case of closing it early
    // possible.
    expect([isLocked(), client.sees('GiftBagElement')]).toEqual([false, false]);
    if (end === 'is closed') expect(await tapShade()).toEqual(['SEEKING_TREASURES_INFO']);
    // Time for the ring to stop, or for its leftover timers to run if the window is already
    // closed.
    await client.pass(3500);
    await client.tap('确定');
    // The prize was confirmed once and may not appear a second time.
    expect(client.sees('GiftBagElement')).toBe(false);
    if (end === 'stops') expect([await tapNth('领取'), client.sees('请先去探宝')]).toEqual([[], true]);
  });

  test('refuses an extra reward that is not reached, and asks only for the list after a claim', async () => {
    // Here status 0 is ready to claim and 1 is not reached, unlike the goals of the wheel, where 1
    // can be claimed.
    const rewards = [0, 1].map((status) => ({ id: status, status, hasnum: 9, rewards: [gold(1)] }));
    answer('SEEKING_COUNTREWATDS_INFO', { rewards });
    answer('SEEKING_COUNTREWATDS_GET');
    await open();
    await client.tap('额外奖励');
    const [ready, ahead] = findAll('ActivityRow').map((row) => findAll('领取', row)[0]);
    expect([await client.sentBy(() => tap(ahead)), client.sees('请先去探宝')]).toEqual([[], true]);
    // After the claim just the list is reloaded, not the info of the hunt itself.
    expect(await client.sentBy(() => tap(ready))).toEqual(['SEEKING_COUNTREWATDS_GET', 'SEEKING_COUNTREWATDS_INFO']);
  });
});

test('lucky cards can be turned after a wish is chosen, and a task brings a free turn', async () => {
  // The first wish has state 1 and is not offered, which leaves two choices out of three.
  const wishes = [1, 0, 0].map((state) => ({ ...gold(1), state }));
  amend('LUCKY_BOX_CHOICE_INFO', { articlelist: wishes });
  await client.open('LuckyCardFactory', 'LuckyRemakePanel');
  // Confirming without a choice sends nothing.
  expect([client.count('choice'), await tapNth('确定')]).toEqual([2, []]);
  await tapNth('choice', 1);
  await client.tap('确定');
  // The second choice on offer is the third wish of the reply, so the id 2 counts places in the
  // full list.
  expect(client.lastSent('LUCKY_BOX_CHOICE')?.id).toBe(2);
  expect([await tapNth('重置卡牌'), client.sees('至少翻牌一次才能重置！')]).toEqual([[], true]);
  vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.3);
  await tapNth('CardElement');
  expect(await tapNth('确定', 0, 1200)).toEqual(['LOCKY_LUCK_DRAW', 'LOCKY_BOX_DRAW_INFO']);
  // The turn is used up: a tap on another card neither sends a request nor asks anything.
  expect([await tapNth('CardElement'), client.sees('确定')]).toEqual([[], false]);
  // `time` is in milliseconds. Two seconds later the countdown must have left its first value of 9
  // seconds.
  answer('LUCKY_TASK_INFO', { time: 9000, tasklist: [{ id: 1, name: '名字', status: 1, num: 1, reward: [gold(1)] }] });
  answer('LUCKY_GET_REWARD');
  await client.tap('获取次数');
  await client.pass(2000);
  expect([client.sees('名字'), reads('任务刷新倒计时：00:00:0'), reads('00:00:09')]).toEqual([true, true, false]);
  // Besides the list of tasks the draw info is reloaded, because the claimed task adds a turn.
  expect(await tapNth('rewardBox')).toEqual(['LUCKY_GET_REWARD', 'LUCKY_TASK_INFO', 'LOCKY_BOX_DRAW_INFO']);
});

test('the underground palace offers every chest, and reveals a found one only on the way to the next floor', async () => {
  // Both states are offered here, whereas the lucky cards leave out a wish with state 1.
  amend('UNDERGROUND_SELECT_INFO', { articlelist: [1, 0].map((state) => ({ id: ironChest, num: 1, state })) });
  vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.01);
  await client.open('UndergroundFactory', 'UndergroundPanel');
  expect(client.count('choice')).toBe(2);
  await tapNth('choice');
  await client.tap('确定');
  await tapNth('CardElement', 3, 8000);
  // The chest is found and announced, but its reveal waits for the step to the next floor.
  expect(['恭喜找到本层的目标宝箱', 'LotteryPanel'].map(client.sees)).toEqual([true, false]);
  await client.tap('下一层');
  await client.until('LotteryPanel', 1000);
  await client.tap('跳过');
  await client.tap('确定');
  expect(client.sees('选择第2层目标宝箱')).toBe(true);
  await client.tap('closebtn');
  // Closing has to stop the factory too, not just remove the panel.
  expect([client.sees('UndergroundPanel'), factories.get('UndergroundFactory').isStart]).toEqual([false, false]);
});

describe('the evening draws', () => {
  // Seven days from 1 to 7 January, each drawn at 22:00 local time. The first five are open.
  const days = Array.from({ length: 7 }, (_, index) => ({
    open: index < 5 ? 1 : 0,
    opentime: +new Date(2027, 0, 1 + index, 22),
  }));

  test('fit the tabs of seven days into their window, keep the selected day and ignore a refusal', async () => {
    const reply = {
      openday: 5,
      listActivitybuyall: days.map((day, index) => ({ ...day, luckydrawnum: day.open ? [index] : [] })),
    };
    answer('LUCKY_CHARM_INFO', reply);
    await client.open('LuckyCharmFactory', 'LuckyCharmPanel');
    const [first, last] = ['1日', '7日'].map((name) => areaOf(buttonOf(name)!));
    // The tabs have to lie within the window from edge to edge. The date named is the sixth, the
    // first day that is not open yet.
    expect([first.x > 40, last.x + last.width < 680, reads('01-06 22点开奖')]).toEqual([true, true, true]);
    await client.tap('3日');
    client.tell('LUCKY_CHARM_INFO', reply);
    // Carries `openday` 1, so the selection would show if a refused reply were used after all.
    client.tell('LUCKY_CHARM_INFO', { ...refusal, openday: 1 });
    await client.pass(100);
    // The third day has index 2 and stays selected through both replies.
    expect([texts('TodayLuckyCharmElement'), client.sees(refusal.info)]).toEqual([['2'], false]);
  });

  test('show four prize tiers, and list the white carp winners of the selected day', async () => {
    // The days come without prizes, so each of the four tiers shows as undecided.
    answer('NEW_LUCKY_CHARM_INFO', { openday: 5, listbrocad: days });
    answer('NEW_WHITE_LUCKY_CHARM_INFO', { thewinning1: [{ playername: '阿鲤', serviceuid: userInfo.serveruid }] });
    await client.open('NewLuckyCharmFactory', 'NewLuckyCharmPanel');
    expect([client.count('待定'), client.sees('点击查看')]).toEqual([4, false]);
    await client.tap('2日');
    await client.tap('点击查看');
    // The second day is requested as 1: the id counts from 0.
    expect([client.lastSent('NEW_WHITE_LUCKY_CHARM_INFO')?.id, client.sees('阿鲤')]).toEqual([1, true]);
  });

  test('give a pick for a task, which can be spent on a die', async () => {
    // Raises the battle counter on the server directly, which completes the first task without
    // playing.
    count(client.player, client.world.game.realm.now(), 'battles', 3);
    await client.open('LuckyDiceFactory', 'LuckyDicePanel');
    await client.tap('获取次数');
    // The third task is not complete, so its box sends nothing.
    expect(await tapNth('rewardBox', 2)).toEqual([]);
    // The claim reloads both the tasks and the dice, as the new pick is shown in the panel behind.
    expect(await tapNth('rewardBox')).toEqual(['LUCKY_DICE_TASK_GET', 'LUCKY_DICE_TASK_INFO', 'LUCKY_DICE_INFO']);
    await tapShade();
    expect(reads('剩余次数：1')).toBe(true);
    await tapNth('DiceIcon', 2);
    expect(await tapNth('确定')).toEqual(['LUCKY_DICE_SELECT_DICE', 'LUCKY_DICE_INFO']);
    expect(reads('剩余次数：0')).toBe(true);
  });

  test.each([
    { tab: '2日', picks: 1, told: '选择无效' },
    { tab: '6日', picks: 0, told: '你的选择次数不足' },
    { tab: '7日', picks: 1, told: '是否选择该骰子' },
  ])('answer a pick on the tab $tab with "$told"', async ({ tab, picks, told }) => {
    // Gives each day the same number of picks, so the difference between the cases lies in the
    // day: the second is refused even with a pick, while the seventh asks for confirmation.
    amend('LUCKY_DICE_INFO', { openday: 5, daydice: days.map((day) => ({ ...day, remainingnum: gold(picks) })) });
    await client.open('LuckyDiceFactory', 'LuckyDicePanel');
    await client.tap(tab);
    await tapNth('DiceIcon');
    expect(reads(told)).toBe(true);
  });
});
