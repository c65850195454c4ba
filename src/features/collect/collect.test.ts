/*
 * Plays the collecting events through a test client, tapping by the words on screen and checking
 * both what is seen and how many messages of a kind were sent. Most tests open a panel through its
 * factory; the ribbon and New Year tests build their object directly. One client, one player and
 * one game are shared by the whole run, so progress carries over from test to test. Before each
 * test the open popups, the diamonds and the log of sent messages are reset, and nothing else.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { grant, holds } from '../../../server/game/items';
import type { Player } from '../../../server/game/player';
import { TestClient } from '../../../test/node/client';
import type { RotationStack } from '../../common';
import { findAll, tap, texts } from '../../dev';
import { Button, Node } from '../../engine';
import { app, type BasePanel, factories, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import { WishingTreeRibbonGroup } from './tree';

let client: TestClient;
let player: Player;

/** Whatever the colours of its words. */
const reads = (text: string) => texts().some((line) => line.replace(/<[^>]*>/g, '').includes(text));
const isOpen = (name: ModuleName) => factories.get(name).isStart;
/**
 * Other nodes can carry the same text, so the first one that is a Button is taken. The result is
 * undefined when there is none, hence the ?. or ! at each use.
 */
const buttonOf = (text: string) => findAll(text).find((node) => node instanceof Button) as Button | undefined;

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  // The spy below replaces random on this realm object, so every draw made through it gives 0.5
  // from then on.
  const { realm } = client.world.game;
  player = client.player;
  // Sticks bring a few diamonds, nothing that wants to be revealed.
  vi.spyOn(realm, 'random').mockReturnValue(0.5);
});

beforeEach(async () => {
  app.toppopUpManager.removeChildrens();
  app.popUpManager.removeChildrens();
  // Both the game's record and the client's copy are set, so that the two sides agree on what the
  // player can pay.
  player.record.diamond = userInfo.diamond = 5000;
  await client.pass(400);
  // Emptied last, so that messages sent during the 400 ms wait do not count towards the test.
  client.sent.length = 0;
});

test('the quiz asks until it is stopped, takes one answer each, and goes on where it was left', async () => {
  await client.open('LanternFactory', 'LanternPanel');
  await client.tap('开始答题');
  await client.until('第1/10题');
  await client.tap('下一题');
  expect(client.sees('请先作答该题')).toBe(true);
  await client.tap('5');
  // The first answer stands: after two taps one message has gone out, and one question counts as
  // right.
  await client.tap('4');
  expect([client.timesSent('RIDDLEANSWER_ANSWER'), reads('已答对：1题')]).toEqual([1, true]);
  await client.tap('下一题');
  await client.until('第2/10题');

  // Closing every popup ends the factory as well. Opening it again goes straight to the answer
  // panel, at question 2 and not at 1.
  app.popUpManager.removeChildrens();
  await client.pass(400);
  expect(isOpen('LanternFactory')).toBe(false);
  await client.open('LanternFactory', 'LanternAnswerPanel');
  expect(client.sees('第2/10题')).toBe(true);
  await client.tap('结束答题');
  // Of 10 questions, 2 have been shown, which leaves 8: the open question is not among those
  // remaining.
  expect(reads('剩余题目：8题')).toBe(true);
  // The time runs out while the player is still thinking about it.
  await client.pass(120_000);
  // Running out of time takes the answer panel away with the message for lateness, not the one for
  // a wrong answer.
  expect([client.sees('LanternAnswerPanel'), client.sees('时间到'), client.sees('点错了')]).toEqual([false, true, false]);
  expect(buttonOf('已作答')?.grey).toBe(true);
});

test('words buy their box only when all are there, and can be hushed', async () => {
  const [dice, within] = [1000041, 1000042];
  // Math.random is passed in here, so this grant does not draw from the mocked realm.
  grant(player, [{ id: dice, num: 1 }], Math.random);
  await client.open('CollectWordsFactory', 'CollectWordsPanel');
  // Looks the button up again on every call and emits 'tap' on it directly.
  const trade = () => buttonOf('兑换')!.emit('tap', {} as never);
  // With one of the two words held, the tap leads to an offer to fetch the rest instead of a
  // trade.
  trade();
  await client.pass(300);
  expect(client.sees('去获取')).toBe(true);
  app.toppopUpManager.removeChildrens();
  grant(player, [{ id: within, num: 1 }], Math.random);
  const [hint] = findAll('兑换提醒');
  // The text belongs to a label inside the switch, so the change is emitted on its parent.
  (hint.parent as Node).emit('change', true);
  await client.pass(300);
  expect([client.timesSent('COLLECT_WORDS_EXCHAGNE_HINT'), buttonOf('兑换')!.grey]).toEqual([1, false]);
  trade();
  await client.tap('确定');
  // One of each word was granted and one of each is spent, so both counts fall from 1 to 0.
  expect([client.timesSent('COLLECT_WORDS_EXCHAGNE'), holds(player, dice), holds(player, within)]).toEqual([1, 0, 0]);
  expect(buttonOf('兑换')!.grey).toBe(true);
  // The chest has been opened on the spot.
  await client.tap('确定');
});

test('a stick has to be read and its present taken before the next one, which is paid for', async () => {
  await client.open('GoodLuckSignFactory', 'GoodLuckSignPanel');
  await client.tap('开启好运');
  // The tap alone sends nothing; the request follows while the next 1500 ms pass.
  expect(client.timesSent('LUCKSIGN_SIGN')).toBe(0);
  await client.pass(1500);
  await client.tap('立即解签');
  await client.tap('再开一次');
  expect(client.sees('还有奖励没有领取哦')).toBe(true);
  await client.tap('领取');
  await client.tap('再开一次');
  // Emitted by hand in place of the player's own unlocking of the next stick.
  findAll('GoodLuckSignContainer')[0].emit('.unlock');
  await client.pass(2200);
  // Two sticks make two sign messages, and the second one alone adds LUCKSIGN_AD.
  expect([client.timesSent('LUCKSIGN_SIGN'), client.timesSent('LUCKSIGN_AD')]).toEqual([2, 1]);
  await client.tap('立即解签');
  expect(buttonOf('已开启')?.grey).toBe(true);
});

test('the tree grants a wish to who stays, then shows the next one', async () => {
  await client.open('WishingTreeFactory', 'WishingTreePanel');
  // The first wish takes two minutes.
  await client.pass(121_000);
  await client.tap('开始许愿');
  await client.tap('领取奖励');
  await client.pass(600);
  expect([client.sees('WishingTreeAlert'), buttonOf('领取奖励')?.disabled]).toEqual([true, true]);
  app.popUpManager.removePopUp(findAll('WishingTreeAlert')[0] as BasePanel);
  await client.tap('开始许愿');
  // The next wish has only just begun, so the same tap now brings a refusal and no alert.
  expect([client.sees('当前奖励不可领取！'), client.sees('WishingTreeAlert')]).toEqual([true, false]);
});

test('ribbons bring their wishes back for as long as the tree is seen', async () => {
  const group = new WishingTreeRibbonGroup(new Node());
  group.addArr(['a', 'b']);
  await client.pass(1000);
  expect(group.children.length).toBe(2);
  const first = group.children[0];
  await client.pass(11_000);
  // After 12 seconds in all the first ribbon is destroyed, yet the group is not empty: its wishes
  // have come round again.
  expect([first.destroyed, group.children.length > 0]).toEqual([true, true]);
  // Adding nothing leaves the running wishes alone; moveEnd is what clears them.
  group.addArr([]);
  expect(group.children.length).toBeGreaterThan(0);
  group.moveEnd();
  await client.pass(100);
  expect(group.children.length).toBe(0);
});

test('a dark piece of the jigsaw leads to its task', async () => {
  await client.open('JigsawPuzzleFactory', 'JigsawPuzzlePanel');
  findAll('JigsawPuzzleElement')[3].emit('tap', {} as never);
  await client.pass(400);
  expect(isOpen('JigsawPuzzleFactory')).toBe(false);
});

test('the second page of the New Year’s shop stays a mystery until it is refreshed', async () => {
  const { LuckSignPanel } = await import('./fortune/newYear');
  const panel = new LuckSignPanel();
  const packs = [{ shopid: 123, type: 1 }] as never[];
  const record = { sing: 1, singmiddle: 0, singnum: 2, singtype: 0, expendDiamond: 20, rewardtype: 2, endtime: 60_000 };
  // Both shops get the same packs, so what differs between the two calls of show comes from
  // shoptype alone.
  const show = (shoptype: number) => panel.setInfo({ ...record, shop: packs, shop2: packs, shoptype });
  app.popUpManager.addPopUp(panel);
  show(0);
  await client.tap('元旦礼');
  expect(buttonOf('已领取')?.grey).toBe(true);
  await client.tap('幸运商店');
  expect([client.sees('已购买'), client.sees('刷新')]).toEqual([true, false]);
  const [stack] = findAll('RotationStack') as RotationStack[];
  // Turns to the second page, where the mystery and the refresh button appear while shoptype is 0.
  stack.select(1);
  await client.pass(500);
  expect([client.sees('刷新后展示神秘商品哦！'), client.sees('刷新')]).toEqual([true, true]);
  show(1);
  await client.pass(300);
  expect([client.sees('好运礼包'), client.sees('刷新')]).toEqual([true, false]);
});

// Last, since it leads to the shop.
test('legends lie behind a lock until the step before is reached', async () => {
  await client.open('LegendSummonFactory', 'LegendSummonPanel');
  expect(findAll('完成上一档解锁').length).toBeGreaterThan(1);
  // The last match is tapped, and no dice may be claimed on the way out.
  tap(findAll('前往获取').at(-1)!);
  await client.pass(2000);
  expect(isOpen('LegendSummonFactory')).toBe(false);
  expect(client.timesSent('LEGEND_DICE_GET')).toBe(0);
});
