/*
 * Plays the collecting events the way a player would, opening windows, tapping captions and
 * checking what is seen, which commands were sent and whether a module is still started. Replies
 * replaced with `answer` or `amend` have to be in place before the window that requests them
 * opens. Countdowns and animations advance through `client.pass`, and some tests set the player's
 * daily records directly to reach a late state quickly.
 */
import { expect, test, vi } from 'vitest';
import { day, hour } from '../../../../server/game/clock';
import { amountOf } from '../../../../server/game/player/items';
import { beginSession } from '../../../../server/game/player/online';
import { amend, answer, buttonOf, client, reads, startInHall, tapNth, tapShade } from '../../../../test/node/hall';
import { areaOf, findAll } from '../../../dev';
import { app, factories, type ModuleName } from '../../../framework';
import { AdvertisementCollection } from '../../../model';

startInHall();

/**
 * Reads the factory's own flag, so it tells whether the module runs, not which of its windows is
 * on top.
 */
const isOpen = (name: ModuleName) => factories.get(name).isStart;

test('the quiz takes one answer per question, and continues where it was left', async () => {
  await client.open('LanternFactory', 'LanternPanel');
  await client.tap('开始答题');
  await client.until('第1/10题');
  await client.tap('下一题');
  // Moving on without an answer is refused with a message, so the first question stays and can
  // still be answered below.
  expect(client.sees('请先作答该题')).toBe(true);
  await client.tap('5');
  await client.tap('4');
  // The tap on 4 meets a question that already has its answer, so the count of sent answers stays
  // at one.
  expect([client.timesSent('RIDDLEANSWER_ANSWER'), reads('已答对：1题')]).toEqual([1, true]);
  await client.tap('下一题');
  await client.until('第2/10题');

  await tapShade();
  await tapShade();
  expect(isOpen('LanternFactory')).toBe(false);
  await client.open('LanternFactory', 'LanternAnswerPanel');
  // The module was closed completely in between, so finding question 2 again shows that the
  // progress does not live in the window.
  expect(client.sees('第2/10题')).toBe(true);
  await client.tap('结束答题');
  // The first question is answered and the second was on screen: 10 - 2 leaves 8, so an opened
  // question no longer counts as remaining.
  expect(reads('剩余题目：8题')).toBe(true);
  // The time runs out while the player is still thinking about it.
  await client.pass(120_000);
  // Running out of time closes the answer window and is reported as lateness, not as a wrong
  // choice.
  expect([client.sees('LanternAnswerPanel'), client.sees('时间到'), client.sees('点错了')]).toEqual([false, true, false]);
  expect(buttonOf('已作答')?.grey).toBe(true);
});

test('collected words buy a box only when they are complete, and their reminder can be switched off', async () => {
  const [first, second] = [1000041, 1000042];
  await client.give({ id: first, num: 1 });
  await client.open('CollectWordsFactory', 'CollectWordsPanel');
  const trade = () => tapNth('兑换');
  await trade();
  // Only one of the two words is owned here, so the trade offers to fetch the missing one instead
  // of buying.
  expect([client.sees('去获取'), reads('竞技宝箱和合作宝箱')]).toEqual([true, true]);
  app.toppopUpManager.removeAll();
  await client.give({ id: second, num: 1 });
  // The tap resolves to the commands it sent, in order: first the switch, then a request for the
  // event's state.
  expect(await tapNth('兑换提醒')).toEqual(['COLLECT_WORDS_EXCHAGNE_HINT', 'COLLECT_WORDS_INFO']);
  await trade();
  await client.tap('确定');
  // Each word was given once and the trade takes one of each, so both amounts return to zero.
  expect([amountOf(client.player, first), amountOf(client.player, second)]).toEqual([0, 0]);
  await client.until('LotteryPanel');
});

test('a fortune stick must be read and its gift claimed before the next one can be bought', async () => {
  // The sticks bring a few diamonds, no prize that opens a reveal.
  vi.spyOn(client.world.game.realm, 'random').mockReturnValue(0.5);
  // With adverts closed the next stick is priced in diamonds, which is why the caption 20开启 can be
  // tapped below.
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(false);
  await client.open('GoodLuckSignFactory', 'GoodLuckSignPanel');
  await client.tap('开启好运');
  // The stick falls while the player looks at the shop.
  await client.tap('幸运商店');
  // Falling alone sends no LUCKSIGN_SIGN; the reading has not been asked for yet.
  expect(client.timesSent('LUCKSIGN_SIGN')).toBe(0);
  await client.tap('立即解签');
  await client.tap('再开一次');
  // The gift of the first stick is still unclaimed, and that blocks the next draw until 领取 is
  // tapped.
  expect(client.sees('还有奖励没有领取哦')).toBe(true);
  await client.tap('领取');
  await client.tap('再开一次');
  await client.tap('20开启');
  await client.tap('立即解签');
  // The grey 已开启 needs two things at once: the second stick has been read, and the sticks of the
  // day are used up.
  expect([client.lastSent('LUCKSIGN_AD')?.type, buttonOf('已开启')?.grey]).toEqual([2, true]);
});

test('the wishing tree grants a wish after enough time online, then shows the next one', async () => {
  // Resets the time that other tests have spent online.
  beginSession(client.player, client.servers.time);
  client.player.periodic('onlineToday', day, client.servers.time, () => ({ time: 0 })).time = 0;
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  expect(app.popUpManager.getAllPanels()).toEqual([]);
  // The first wish takes two minutes online.
  await client.pass(121_000);
  await client.tap('开始许愿');
  await client.tap('领取奖励');
  await client.pass(600);
  // After the claim the alert is up and the claim button is disabled, so the same wish cannot be
  // claimed by a second tap.
  expect([client.sees('WishingTreeAlert'), buttonOf('领取奖励')?.disabled]).toEqual([true, true]);
  // The reopened window receives this reply. State 0 is a wish that cannot be claimed yet, as the
  // refusal below shows.
  answer('WISHING_TREE_INFO', { state: 0, endtime: 60_000 });
  await tapShade();
  await client.tap('closebtn');
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  await client.tap('开始许愿');
  expect([client.sees('当前奖励不可领取！'), client.sees('WishingTreeAlert')]).toEqual([true, false]);
});

test('the wishing tree shows no further wish after the last one of the day', async () => {
  const now = client.servers.time;
  client.player.periodic('onlineToday', day, now, () => ({ time: 0 })).time = hour;
  // Keeps hold of the stored record itself, so the claim made through the window shows up here as
  // 4 becoming 5.
  const wishes = client.player.periodic('tree', day, now, () => ({ taken: 0 }));
  wishes.taken = 4;
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  await client.tap('开始许愿');
  await client.tap('领取奖励');
  await client.pass(600);
  expect([wishes.taken, client.sees('WishingTreeAlert')]).toEqual([5, false]);
});

test('ribbons with wishes keep coming while the wishing tree is open, and again at the next visit', async () => {
  answer('WISHING_TREE_BARRAGE_LIST', { barrage: ['a', 'b'] });
  const ribbons = () => findAll('WishingTreeRibbonItem');
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  const first = ribbons();
  await client.pass(11_000);
  // An empty list arrives while ribbons are under way and must not stop them.
  client.tell('WISHING_TREE_BARRAGE_LIST', {});
  const later = ribbons();
  // Two wishes give two ribbons at once. After 11 seconds the first is gone, while others are on
  // screen.
  expect([first.length, first[0].destroyed, later.length > 0]).toEqual([2, true, true]);
  await client.tap('closebtn');
  // Closing has to destroy the ribbons still on their way, not just the window around them.
  expect([later.every(({ destroyed }) => destroyed), isOpen('WishingTreeFactory')]).toEqual([true, false]);
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  expect(ribbons()).toHaveLength(2);
});

test('sixteen jigsaw pieces fit above the ladder, and an unlit piece leads to its task', async () => {
  // Index 0 gets status 1 and is the lit piece; indexes 1 to 15 get status 0.
  const piece = (_: unknown, index: number) => ({ describe: `任务${index}`, status: index ? 0 : 1, goto: 2 });
  amend('JIG_SA_INFO', { jigsawtasklist: Array.from({ length: 16 }, piece) });
  await client.open('JigsawPuzzleFactory', 'JigsawPuzzlePanel');
  const last = areaOf(findAll('JigsawPuzzleElement')[0]);
  expect(last.y + last.height).toBeLessThanOrEqual(areaOf(findAll('RewardLadder')[0]).y);
  await tapNth('JigsawPuzzleElement', 0);
  expect([client.sees('任务0'), isOpen('JigsawPuzzleFactory')]).toEqual([true, true]);
  await tapNth('JigsawPuzzleElement', 15);
  // Piece 15 is unlit, so the tap leaves the puzzle for the task, unlike the lit piece, which only
  // shows its text.
  expect(isOpen('JigsawPuzzleFactory')).toBe(false);
});

test.each([
  ['LanternFactory', 'LanternPanel', 'LANTERNRIDDLE_INFO', false],
  ['CollectWordsFactory', 'CollectWordsPanel', 'COLLECT_WORDS_INFO', true],
  ['JigsawPuzzleFactory', 'JigsawPuzzlePanel', 'JIG_SA_INFO', false],
  ['LegendSummonFactory', 'LegendSummonPanel', 'LEGEND_DICE_INFO', false],
  ['WishingTreeFactory', 'WishingTreePanel', 'WISHING_TREE_INFO', false],
  ['GoodLuckSignFactory', 'GoodLuckSignPanel', 'LUCKSIGN_INFO', false],
] as const)('%s opens although its request is refused', async (module, panel, command, isTold) => {
  answer(command, { status: 1, info: '稍后再试' });
  await client.open(module, panel);
  // The last column says whether the refusal is shown to the player; just the words event does so,
  // yet all six windows open.
  expect([isOpen(module), client.sees('稍后再试')]).toEqual([true, isTold]);
});

test('the second page of the New Year’s shop stays a mystery until it is refreshed', async () => {
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(false);
  const { LuckSignPanel } = await import('./fortune/newYear');
  const panel = new LuckSignPanel();
  // The same pack fills both pages. Its type 1 counts as sold, hence the 已购买 expected below.
  const packs = [{ shopid: 123, type: 1 }] as never[];
  const record = { sing: 1, singmiddle: 0, singnum: 2, singtype: 0, expendDiamond: 20, rewardtype: 2, endtime: 60_000 };
  // Between the two calls only `shoptype` differs: 0 keeps the second page hidden, 1 reveals it.
  const show = (shoptype: number) => panel.setInfo({ ...record, shop: packs, shop2: packs, shoptype });
  app.popUpManager.addPopUp(panel);
  show(0);
  await client.tap('元旦礼');
  expect(buttonOf('已领取')?.grey).toBe(true);
  await client.tap('幸运商店');
  expect([client.sees('已购买'), client.sees('20刷新')]).toEqual([true, false]);
  // Pulling 400 to the left turns the shop to its second page.
  await client.drag({ x: 560, y: 700 }, { x: 160, y: 700 });
  await client.pass(500);
  expect([client.sees('刷新后展示神秘商品哦！'), client.sees('20刷新')]).toEqual([true, true]);
  show(1);
  await client.pass(300);
  // The second page is still selected after the new record, now with its pack's name and without
  // the refresh price.
  expect([client.sees('好运礼包'), client.sees('20刷新')]).toEqual([true, false]);
});

test('legendary dice are locked until the step before them is reached', async () => {
  await client.open('LegendSummonFactory', 'LegendSummonPanel');
  expect(findAll('完成上一档解锁').length).toBeGreaterThan(1);
  await tapNth('前往获取', 0, 2000);
  expect(isOpen('LegendSummonFactory')).toBe(false);
  // Following the way to the dice leaves the window and must not claim anything.
  expect(client.timesSent('LEGEND_DICE_GET')).toBe(0);
});
