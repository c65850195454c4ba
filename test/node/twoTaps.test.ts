/*
 * Measures how many requests leave when a player taps twice, on lines of different speed, and
 * whether a payment can slip out unintended. `timesSent` repeats one preparation and one double
 * tap for each entry of `lines`, and the resulting six counts are compared with a pattern such as
 * `once` or `onceSeen`. The later tests follow single payments: a helper opens the paying window
 * and returns the element that opened it, so that the test can tap it again while the answer is
 * still on its way. All tests share one client, whose delay and windows are reset before each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { chestPoints, cookie, refreshCoin } from '../../content/tables/itemIds';
import { collectionOf } from '../../server/game/dice/collection';
import { count, type Deed } from '../../server/game/player/counters';
import { makeVeteran } from '../../server/testing';
import { HallCollection, ShopEnum } from '../../src/common';
import { findAll, tap } from '../../src/dev';
import type { Input, Node } from '../../src/engine';
import { app, factories, type ModuleName } from '../../src/framework';
import { AdvertisementCollection, comboSkills, diceList, send } from '../../src/model';
import { arenaGivenUp, type CommandName, RewardState } from '../../src/protocol';
import { amend, answer, buttonOf, client, inOrder, startInHall, tapTwice } from './hall';

// A request leaves as often as the player means it, however slow the line is.

const token = 1000015;

startInHall();

beforeEach(async () => {
  // Tests leave their delay set. It has to go before the gifts and windows below, which would
  // otherwise wait for a slow line.
  client.delay = undefined;
  if (client.player.record.level < 20) makeVeteran(client.world, client.player);
  // Every event has something to claim.
  const deeds: Deed[] = ['battles', 'wins', 'coops', 'summons', 'chests', 'chestPoints', 'upgrades', 'money', 'diamonds'];
  // Each deed is counted 3000 times on the server, at the server's own time.
  for (const deed of deeds) count(client.player, client.servers.time, deed, 3000);
  await client.give();
  await client.closeWindows();
});

/** Milliseconds: how long a message is on its way, and how soon the second tap follows the first. */
const lines = [
  [5, 60],
  [60, 60],
  [60, 180],
  [60, 400],
  [300, 60],
  [300, 400],
];
/**
 * Counts in the order of `lines`. This pattern is for switches, where a second tap means switching
 * back and so has to be sent as well.
 */
const always = [2, 2, 2, 2, 2, 2];
/**
 * For payments and messages, where the second tap must not send again even when the answer is
 * already there.
 */
const once = [1, 1, 1, 1, 1, 1];
/** The second tap sends again only after the second answer, which brings the window up to date. */
const onceSeen = [2, 1, 1, 2, 1, 1];
/**
 * One answer is enough here, and that takes twice the delay. On the line of 60 and 180 ms it is
 * back after 120 ms, so the second tap sends again. For `onceSeen` a second answer must follow, at
 * 240 ms, so the same tap sends nothing.
 */
const onceAnswered = [2, 1, 2, 2, 1, 1];

/** How often a command leaves on each line for two taps on one place. */
async function timesSent(command: CommandName, prepare: () => Promise<unknown>, what: string): Promise<number[]> {
  const times = [];
  for (const [delay, pause] of lines) {
    // The preparation runs without delay, so that the window is complete before the line becomes
    // slow.
    client.delay = undefined;
    await prepare();
    client.delay = () => delay;
    // The preparation may have sent the same command; only what the two taps send must count.
    client.sent.length = 0;
    await tapTwice(inOrder(what)[0], pause);
    times.push(client.timesSent(command));
    // The next round must open the window anew, in its first state, instead of finding this one.
    await client.closeWindows();
  }
  return times;
}

/**
 * Returns a function, so the window is opened by each round of `timesSent` and not while the table
 * of tests is being built.
 */
const open = (module: ModuleName, what: string, page?: number) => () => client.open(module, what, page);

async function write() {
  await client.open('SuggestFactory', 'SuggestPanel');
  // The input is searched inside the suggestion window, and the text is typed again in every
  // round.
  (findAll('Input', findAll('SuggestPanel')[0])[0] as Input).type('more dice');
}

async function readStick() {
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(false);
  // The answer is amended to a stick that is already claimed, so that the window offers “再开一次”.
  // That tap leads to the paid button “20开启”, which is the one under test.
  amend('LUCKSIGN_INFO', { singnum: 1, rewardtype: RewardState.claimed, singtype: 0, singcard: undefined });
  await client.open('GoodLuckSignFactory', 'GoodLuckSignPanel');
  await client.tap('再开一次');
  await client.pass(500);
}

async function visitFriends() {
  client.turnTo(HallCollection.Function_Hall_Friend);
  await client.pass(1500);
}

// Claims expect `onceSeen`, since a tap after the window is up to date may go to the next reward.
// The paid stick and the suggestion expect `once`, and the three switches `always`.
test.each<[CommandName, () => Promise<unknown>, string, number[]]>([
  ['ACTIVITY_GROWUP_GET_TASK_REWARD', open('ActivityGrowUpFactory', '领取'), '领取', onceSeen],
  ['CARISTMAS_RECHARGE_GET', open('CaristmasRechargeFactory', '领取'), '领取', onceSeen],
  ['CHEST_GIFT_GETREWARD', open('ChestGiftFactory', '领取'), '领取', onceSeen],
  ['DAILY_GET', open('TaskFactory', '领取'), '领取', onceSeen],
  ['DICE_GROUP_GETREWARDS', open('RecommendDiceFactory', 'PackageGrid'), 'PackageGrid', onceSeen],
  ['HALLOWEEN_REWARD_GET', open('HalloweenMasonryFactory', '领取'), '领取', onceSeen],
  ['LEGEND_DICE_GET', open('LegendSummonFactory', '领取'), '领取', onceSeen],
  ['LEI_CHONG_GET', open('LeiChongFactory', '领取'), '领取', onceSeen],
  ['LEI_XIAO_GET', open('LeiXiaoFactory', '领取'), '领取', onceSeen],
  ['NEW_OPENCHEST_GETREWARD', open('OpenChestFactory', '领取'), '领取', onceSeen],
  ['RI_CHONG_GET', open('RiChongFactory', '领取'), '领取', onceSeen],
  ['RI_XIAO_GET', open('RiXiaoFactory', '领取'), '领取', onceSeen],
  ['LUCKSIGN_AD', readStick, '20开启', once],
  ['SUGGEST_SEND', write, '发送', once],
  ['FRIEND_BLACK_INVITATION', visitFriends, '屏蔽好友游戏邀请', always],
  ['FRIEND_APPLY_SHIELD', open('FriendManagerFactory', '屏蔽好友申请', 1), '屏蔽好友申请', always],
  ['COLLECT_WORDS_EXCHAGNE_HINT', open('CollectWordsFactory', '兑换提醒'), '兑换提醒', always],
])('two taps on one button send %s only as often as intended', async (command, prepare, what, expected) => {
  answer(command);
  expect(await timesSent(command, prepare, what)).toEqual(expected);
});

test.each<[ModuleName, string, string, string, CommandName]>([
  ['ExchangeMallFactory', 'ExchangeElement', 'x500', '购买', 'SHOP_LEGEND_GET_REWARD'],
  ['PointsExchangeFactory', 'ExchangeElement', '刷新币', '购买', 'SHOP_POINTS_GET_REWARD'],
  ['WishFactory', 'WishPanel', 'OfferCell', 'btnConfirm', 'WISH_POOL_SHOP_EXCHANGE'],
])('on a slow line %s buys each time that the player confirms', async (module, panel, offer, confirm, command) => {
  // 500 of each currency pay for two purchases, whichever of the three shops the row names.
  for (const id of [token, chestPoints, cookie]) await client.give({ id, num: 500 });
  await client.open(module, panel);
  // The wish window shows its offers only after this tap.
  if (module === 'WishFactory') await client.tap('兑换');
  client.delay = () => 300;
  for (let times = 1; times <= 2; times++) {
    tap(inOrder(offer)[0]);
    await client.pass(300);
    await tapTwice(inOrder(confirm)[0], 60, 300);
    // Each round puts two taps on the confirmation but adds one request. The guard must swallow
    // the quick second tap and still let the next confirmed purchase through, though the line is
    // slow.
    expect(client.timesSent(command)).toBe(times);
  }
});

// Each of these opens a window that takes a payment, and returns what opens it.

async function chooseName() {
  // The name has to be typed before the confirmation can send it, so this helper leaves the window
  // open with the text filled in.
  await client.open('InstallFactory', 'InstallPanel');
  const opener = inOrder('更改昵称')[0];
  tap(opener);
  await client.until('首次更改昵称免费');
  (findAll('Input')[0] as Input).type('Ann');
  return opener;
}

async function raiseComboSkill() {
  await turnToDice();
  await client.tap('组合技');
  await client.until('等级提升');
  // The gift makes the upgrade affordable. The client then asks for the skills again, and only
  // after that is the button looked up, in the refreshed window.
  await client.give(...comboSkills.list[0].articleList);
  send('COMBO_SKILL_INFO');
  await client.pass(300);
  const opener = inOrder('等级提升')[0];
  tap(opener);
  return opener;
}

async function awaken() {
  const { dice, diceid } = diceList.getDiceById(1301)!;
  // Only the first awakening step matters: it names the level the die needs and the articles it
  // consumes.
  const [{ dicelevel, consumeArr }] = dice!.awakenArr;
  // The level is written straight into the server's record; the gift that follows supplies the
  // die's own article and the materials.
  collectionOf(client.player).dice.find((die) => die.diceid === diceid)!.level = dicelevel;
  await client.give({ id: dice!.articleid, num: 1 }, ...consumeArr);
  await client.closeWindows();
  await turnToDice();
  const opener = inOrder('大炸弹')[0];
  tap(opener);
  await client.tap('觉醒');
  // The word now stands on more than one element, and the last one found opens the awakening
  // window.
  tap(inOrder('觉醒').at(-1));
  await client.until('DiceAwakePanel');
  return opener;
}

async function smelt() {
  await client.open('SmeltingFactory', 'SmeltingElement');
  // The first element is looked up again for each of the five taps, as the list may change with
  // every one.
  for (let copy = 0; copy < 5; copy++) tap(inOrder('SmeltingElement')[0]);
  const opener = buttonOf('熔炼')!;
  tap(opener);
  return opener;
}

async function skipLevel() {
  await client.open('CrownBoxFactory', 'CrownBoxPanel');
  // The button is reached through the panel's own field, which the general `Node` type does not
  // know; hence the cast.
  return (findAll('CrownBoxPanel')[0] as Node & { skip: Node }).skip;
}

async function skipAnniversaryLevel() {
  await client.open('AdmittanceFactory', 'AdmittancePanel');
  return (findAll('AdmittancePanel')[0] as Node & { moneyGrid: Node }).moneyGrid;
}

async function replaceBoxes() {
  // With advertisements off, new boxes are paid for, which is the case that the test needs.
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(false);
  await client.open('BlindBoxFactory', 'BlindBoxPanel');
  return buttonOf('换一批')!;
}

async function replaceArenaDice() {
  client.turnTo(HallCollection.Function_Hall_Active);
  await client.until('ActivePanel');
  // A run that another test has begun.
  send('ACTIVE_ARENA_END', { type: arenaGivenUp });
  // The order matters: the old run is given up first, so that this purchase begins a new one whose
  // dice can be chosen.
  send('ACTIVE_ARENA_BUY');
  await client.tap('阵容挑选');
  return buttonOf('换一批')!;
}

async function turnToDice() {
  client.turnTo(HallCollection.Function_Hall_Dice);
  await client.until('DicePanel');
  // Leaves the page time to settle after the panel appears, before a helper looks for elements on
  // it.
  await client.pass(300);
}

test.each([
  ['chooses a name', chooseName, '确定', 'UPDATE_USER_NAME'],
  ['raises a combo skill', raiseComboSkill, '升级', 'COMBO_SKILL_LEVEL_UP'],
  ['awakens a die', awaken, '觉醒', 'DICE_AWAKE'],
  ['smelts dice', smelt, '确定', 'AWAKENINGBOX_BACK'],
] as const)('on a slow line a player who %s cannot pay again before the answer', async (_, offer, confirm, command) => {
  const opener = await offer();
  await client.pass(500);
  // The paying window was opened at full speed; only the payment itself is slow.
  client.delay = () => 300;
  tap(inOrder(confirm).at(-1));
  // After 350 ms the request has reached the server, but the answer comes at 600 ms. The opener is
  // tapped in between, and the check at 500 ms is still before the answer.
  await client.pass(350);
  tap(opener);
  await client.pass(150);
  // One request and no open popup: the confirmation has closed, and the second tap on the opener
  // has not brought it back.
  expect([client.timesSent(command), app.toppopUpManager.getAllPanels().length]).toEqual([1, 0]);
});

test.each([
  ['a level of the crown pass', skipLevel, '100', 'CROWN_SKIP'],
  ['a level of the anniversary pass', skipAnniversaryLevel, '确定', 'ADMITTANCE_SKIP'],
  ['new mystery boxes', replaceBoxes, '确定', 'BLIND_BOX_RESET'],
  ['new arena dice', replaceArenaDice, '确定', 'ACTIVE_ARENA_RESET_DICE'],
] as const)(
  'after paying for %s, the player sees the spinner until the next price is known',
  async (_, prepare, confirm, command) => {
    // The opener is kept because the same element is tapped again at each of the three moments
    // below.
    const opener = await prepare();
    tap(opener);
    await client.pass(500);
    client.delay = () => 300;
    tap(inOrder(confirm).at(-1));
    const seen = [];
    // Before the answer, between the answer and the new price, and after both.
    for (const pause of [350, 500, 700]) {
      // With the 50 ms after each tap, the looks fall at 350, 900 and 1650 ms. The answer arrives
      // at 600 and the new price at 1200, so they lie before, between and after the two.
      await client.pass(pause);
      seen.push(client.sees('TurnLoad'));
      tap(opener);
      await client.pass(50);
      seen.push(app.toppopUpManager.getAllPanels().length);
    }
    // While the spinner shows, a tap opens no popup. Once the price is known the spinner is gone
    // and the tap opens one, but still only one payment has left.
    expect([seen, client.timesSent(command)]).toEqual([[true, 0, true, 0, false, 1], 1]);
  },
);

test('after a refused request the next tap is sent at once', async () => {
  answer('LEI_XIAO_GET', { status: 1, info: 'Later' });
  // A refusal changes nothing that the window would have to fetch, so one answer frees the button,
  // as `onceAnswered` says.
  expect(await timesSent('LEI_XIAO_GET', open('LeiXiaoFactory', '领取'), '领取')).toEqual(onceAnswered);
});

test('a lost connection ends the spinner of a claim, which can then be sent again', async () => {
  answer('LEI_XIAO_GET');
  await client.open('LeiXiaoFactory', '领取');
  // Both taps fall into the time without answers and together send one request. The tap after it
  // makes the second.
  await client.loseAnswers(() => tapTwice(inOrder('领取')[0], 60, 300));
  tap(inOrder('领取')[0]);
  expect([client.timesSent('LEI_XIAO_GET'), client.sees('TurnLoad')]).toEqual([2, false]);
});

test('new arena dice cannot be bought before the last ones have been shown', async () => {
  await replaceArenaDice();
  const times = [];
  for (const delay of [5, 60, 300]) {
    client.delay = () => delay;
    client.sent.length = 0;
    // Two full purchases, with 350 ms after each tap. The second confirmation comes 700 ms after
    // the first.
    for (const what of ['换一批', '确定', '换一批', '确定']) {
      tap(what);
      await client.pass(350);
    }
    await client.pass(1500);
    times.push(client.timesSent('ACTIVE_ARENA_RESET_DICE'));
  }
  // With delays of 5 and 60 ms the new dice are there after 20 and 240 ms, so both purchases go
  // out. With 300 ms they arrive only after 1200 ms, and the second confirmation at 700 ms must
  // send nothing.
  expect(times).toEqual([2, 2, 1]);
});

test('on a stalled line every further tap shows the spinner, and soon the weak network warning', async () => {
  await client.give({ id: refreshCoin, num: 5 });
  factories.get('HallFactory').dispatchAction('.go.to.shop', ShopEnum.HIGH_MALL_SHOP);
  await client.pass(2500);
  // No answer can arrive during this test: four rounds of 6.2 s end after 24.8 s.
  client.delay = () => 40_000;
  const seen = [];
  for (let times = 0; times < 4; times++) {
    tap('刷新商品');
    await client.pass(200);
    seen.push(['TurnLoad', 'SignalWeak'].map(client.sees));
    await client.pass(6000);
  }
  // The looks come 0.2, 6.4, 12.6 and 18.8 s after the first tap. The warning is absent at 6.4 s
  // and present from 12.6 s on.
  expect(seen).toEqual([
    [true, false],
    [true, false],
    [true, true],
    [true, true],
  ]);
  // The three further taps show the spinner but send nothing while the first request is open.
  expect(client.timesSent('SHOP_REFRESH_HIGT')).toBe(1);
});
