/*
 * Plays through the ladder windows with a client and the game's server code, and checks texts, red
 * dots, sent commands and the way to the shop. One client enters the hall once and is shared by
 * the tests; it moves on a week before each of them, so what a player keeps over weeks is carried
 * from test to test. Most steps follow one pattern: do a deed, show the window again, read a row,
 * claim. Some tests feed in a reply of their own with `tell` to get states that are hard to reach
 * by play.
 */
import { beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { noteTopUp } from '../../../../../server/game/events/topUps';
import type { Deed } from '../../../../../server/game/player/counters';
import { noteMoney } from '../../../../../server/game/shop/recharge';
import { EventClient, hasDot } from '../../../../../test/node/eventClient';
import { ShopEnum } from '../../../../common';
import { findAll, texts } from '../../../../dev';
import type { List } from '../../../../engine';
import { factories, type ModuleName } from '../../../../framework';
import { latest, SideFunction } from '../../../../model';
import { Currency, LadderTab } from '../../../../protocol';
import { FCollection } from '../../../hall/functions';
import { getTips } from '../../registry';

let client: EventClient;

beforeAll(async () => {
  client = new EventClient();
  await client.enterHall();
});
beforeEach(() => client.nextWeek());

/**
 * A `DayList` is looked up under its own name although it extends `RungList`. With several lists
 * the first one found counts.
 */
const rungs = () => [...findAll('RungList'), ...findAll('DayList')][0] as List<{ num: number }>;

/** The row of a rung, scrolled into sight. */
function rowOf(index: number) {
  // A rung out of sight has no row, so `rowOf` would give undefined without the scrolling.
  rungs().scrollTo(index);
  return rungs().rowOf(index)!;
}

async function claim(index: number) {
  await client.press(findAll('领取', rowOf(index)).at(-1));
  // The answer to the claim must have arrived before the row is read. The row is fetched again, in
  // case the new reply has replaced it.
  await client.settle();
  expect(texts(rowOf(index))).toContain('已领取');
}

/** The ladder, its activity, what it counts, and what a rung says when one more is needed. */
const counted: [ModuleName, number, Deed, (needed: number) => string][] = [
  ['LeiChongFactory', 23, 'money', () => '再充1元'],
  ['RiChongFactory', 22, 'money', () => '再充1元'],
  ['RiXiaoFactory', 24, 'diamonds', (needed) => `${needed - 1}/${needed}`],
  ['LeiXiaoFactory', 25, 'diamonds', (needed) => `${needed - 1}/${needed}`],
  ['ChestGiftFactory', 56, 'chestPoints', () => '前往开箱'],
  ['OpenChestFactory', 55, 'chestPoints', () => '前往开箱'],
];

test.each(counted)('%s pays every step, with a red dot only while a reward waits', async (module, id, deed, missing) => {
  await client.show(module);
  let reached = 0;
  for (const [index, { num }] of rungs().items.entries()) {
    // Stops one short of the mark, so that the next single unit decides. For marks of 10 and 30
    // the deeds are 9, 1, 19 and 1.
    await client.does(deed, num - 1 - reached);
    await client.show(module);
    expect([texts(rowOf(index)), getTips(id)]).toEqual([expect.arrayContaining([missing(num)]), false]);
    await client.does(deed, 1);
    await client.show(module);
    expect(getTips(id)).toBe(true);
    await claim(index);
    reached = num;
  }
  // `reached > 0` fails if the ladder was empty and the loop never ran.
  expect([reached > 0, getTips(id)]).toEqual([true, false]);
});

describe('a window with two tabs', () => {
  test.each([
    ['CaristmasRechargeFactory', 'money', 6, ['单日充值', '累计充值'], '再充24元', 23],
    ['HalloweenMasonryFactory', 'diamonds', 50, ['单日消耗', '累计消耗'], '再消耗150钻石', 25],
  ] as const)('%s has its own claims and red dot on each tab', async (module, deed, amount, tabs, missing, sibling) => {
    // A function, because the dots are read anew after each claim.
    const dots = () => tabs.map((name) => hasDot(client.buttons(name)[0]));
    await client.does(deed, amount);
    await client.show(module, 1);
    // The amounts reach the first rung and show what the second one lacks: 6 paid and 24 missing
    // make a mark of 30, 50 spent and 150 missing one of 200.
    expect([dots(), texts(rowOf(0)).includes('已达成'), client.sees(missing)]).toEqual([[true, true], true, true]);
    await claim(0);
    // The window was opened on its second tab, so the claim clears the second dot and leaves the
    // first.
    expect(dots()).toEqual([true, false]);
    // Changing the tab must send exactly one command.
    expect(await client.sentBy(() => client.press(client.buttons(tabs[0])[0]))).toHaveLength(1);
    await claim(0);
    // The same deed also counts for the ladder of the sibling activity, whose reward is still
    // unclaimed, so its red dot has to stay.
    expect([dots(), getTips(sibling)]).toEqual([[false, false], true]);
  });

  test.each([
    ['CaristmasRechargeFactory', 'money', (missing: number) => `再充${missing}元`],
    ['HalloweenMasonryFactory', 'diamonds', (missing: number) => `再消耗${missing}钻石`],
  ] as const)('%s pays every step on both tabs, and midnight resets only the first tab', async (module, deed, missing) => {
    await client.show(module);
    const marks = rungs().items.map(({ num }) => num);
    for (const [index, num] of marks.entries()) {
      // Does just the difference to the mark before. Marks of 6 and 30 take 6 and then 24, which
      // brings both tabs to the same rung.
      await client.does(deed, num - (marks[index - 1] ?? 0));
      for (const tab of [LadderTab.today, LadderTab.total]) {
        await client.show(module, tab);
        await claim(index);
        if (index + 1 < marks.length) expect(texts(rowOf(index + 1))).toContain(missing(marks[index + 1] - num));
      }
    }
    await client.show(module, LadderTab.today);
    // The first tab is open at midnight and the test doesn't call `show` again before it reads the
    // first rung as unreached.
    await client.nextDay();
    expect(texts(rowOf(0))).toContain(missing(marks[0]));
    await client.show(module, LadderTab.total);
    expect(texts(rowOf(marks.length - 1))).toContain('已领取');
  });

  test('for diamond spending claims a step by its id, and sends nothing for an unreached one', async () => {
    await client.show('HalloweenMasonryFactory');
    // The ids 7 and 9 differ from the indexes 0 and 1, so a claim that sent the index would fail
    // the test. The marks become 70 and 90, and the 70 in the reply fits a ready and an unreached
    // rung.
    const rung = (id: number, status: number) => ({ id, num: 10 * id, status, articlelist: [{ id: Currency.gold, num: 1 }] });
    client.tell('HALLOWEEN_INFO', { rewardlist: [rung(7, 1), rung(9, 0)], todayrecharge: 70 });
    expect(await client.sentBy(() => client.press(findAll('未达成', rowOf(1)).at(-1)))).toEqual([]);
    await client.press(findAll('领取', rowOf(0)).at(-1));
    expect(client.lastSent('HALLOWEEN_REWARD_GET')).toMatchObject({ id: 7, type: 0 });
  });
});

describe('days with a purchase', () => {
  // A purchase is reported twice: to the top-up events and to the count of money.
  const pay = async () => {
    noteTopUp({ player: client.player, realm: client.world.game.realm }, 6);
    await client.does('money', 6);
  };
  // The number of days is coloured by markup, so it stands between tags: `daysOf(3, 7)` looks for
  // '>3<' and an ending of '/7'.
  const daysOf = (reached: number, needed: number) => expect.stringMatching(`累计达成天数：.*>${reached}<.*/${needed}$`);

  test('count for a week, with one reward a day', async () => {
    for (let days = 1; days <= 7; days++) {
      await pay();
      await client.show('ContinuousRechargeFactory');
      // On day n the rung of day n has just been reached, so both numbers are equal and the dot of
      // the first tab is lit until the claim.
      expect([texts(rowOf(days - 1)), hasDot(client.buttons('6元累充')[0])]).toEqual([
        expect.arrayContaining([daysOf(days, days)]),
        true,
      ]);
      await claim(days - 1);
      expect(hasDot(client.buttons('6元累充')[0])).toBe(false);
      if (days < 7) await client.nextDay();
    }
  });

  test('give a newcomer a daily gift, and the luxury reward after seven of them', async () => {
    const luxury = () => findAll('LuxuryRung')[0];
    // The shared player has already paid in earlier tests. The list is emptied in place, so that
    // the player counts as a newcomer again.
    client.player.part<number[]>('firstTopUps', () => []).length = 0;
    for (let days = 1; days <= 7; days++) {
      await pay();
      await client.show('NewContinuousRechargeFactory');
      // For six days the luxury rung shows the count and has no button; on the seventh the button
      // takes its place.
      expect(texts(luxury())).toContainEqual(days < 7 ? daysOf(days, 7) : '领取');
      expect(findAll('Button', luxury())).toHaveLength(days < 7 ? 0 : 1);
      expect(await client.sentBy(() => client.press(findAll('DailyGift')[0]))).toContain('NEW_CONTINUOUS_RECHARGE_LOADING');
      await claim(days - 1);
      if (days < 7) await client.nextDay();
    }
    await client.press(findAll('Button', luxury())[0]);
    await client.settle();
    // The luxury rung is claimed with id 0 and type 1. After that nothing waits any more, so the
    // red dot is gone.
    expect([client.lastSent('NEW_CONTINUOUS_RECHARGE_GET'), getTips(54)]).toMatchObject([{ id: 0, type: 1 }, false]);
  });
});

test.each([
  ['LeiChongFactory', '充值', ShopEnum.RECHARGE_DIAMOND],
  ['LeiXiaoFactory', '前往', ShopEnum.ROYAL_CHEST],
  ['ChestGiftFactory', '前往开箱', ShopEnum.ROYAL_CHEST],
  ['FestivalFactory', '前往购买', ShopEnum.ROYAL_CHEST],
] as const)('%s leads to the shop with "%s"', async (module, text, section) => {
  await client.show(module);
  // The hall's action is replaced, so the test sees the request for the shop without opening it.
  // The restore is registered at once and runs even if an expectation fails.
  const tellHall = vi.spyOn(factories.get('HallFactory'), 'dispatchAction').mockImplementation(() => {});
  onTestFinished(() => tellHall.mockRestore());
  await client.press(client.buttons(text)[0]);
  expect(tellHall).toHaveBeenCalledWith('.go.to.shop', section);
  expect(factories.get(module).isStart).toBe(false);
});

test('the lifetime top-up ladder unlocks step by step over weeks, with a red dot only while a reward waits', async () => {
  const module = 'RecharGecourtestGraphFactory';
  const waits = () => FCollection.hasTip(SideFunction.rechargeLadder);
  await client.show(module);
  // Read from the reply, which is there only after `show`.
  const targets = latest('LIFT_TIME_RECHARGE')!.chargemx.map(({ target }) => target);
  for (const [index, target] of targets.entries()) {
    const paid = targets[index - 1] ?? 0;
    // Collects the indexes of the locked rows. At index 1 of four rungs, 2 and 3 must be locked.
    const locked = targets.flatMap((_, place) => (texts(rowOf(place)).includes('完成上一档解锁') ? [place] : []));
    expect([client.sees(`${paid}/${target}`), locked, waits()]).toEqual([true, [...targets.keys()].slice(index + 1), false]);
    noteMoney(client.player, target - paid);
    // A week goes by between payment and claim, which shows that the total doesn't start again
    // with a new week.
    await client.nextWeek();
    await client.show(module);
    expect(waits()).toBe(true);
    await claim(index);
  }
  expect([client.sees('3000/3000'), texts().some((text) => text.includes('即可领取下档奖励')), waits()]).toEqual([
    true,
    false,
    false,
  ]);
});

test('the lifetime top-up ladder covers locked steps, scrolls to the open one and claims by id', async () => {
  await client.show('RecharGecourtestGraphFactory');
  // Two claimed rungs, a ready one, a waiting one and three locked ones, with ids from 11 and
  // targets from 10 to 70.
  const chargemx = [2, 2, 1, 0, 3, 3, 3].map((rewardstatus, index) => ({
    id: 11 + index,
    target: 10 * (index + 1),
    rewardstatus,
  }));
  client.tell('LIFT_TIME_RECHARGE', { chargemx, rechargemoney: 32.5 });
  // Longer than the 100 that `scrollToOpen` waits before it scrolls.
  await client.pass(200);
  // The bar aims at 40, the target of the waiting rung. The list has moved to index 2, so rung 1
  // has no row any more while the locked rung 4 does.
  expect([client.sees('32.5/40'), rungs().rowOf(1), texts(rungs().rowOf(4))]).toEqual([
    true,
    undefined,
    expect.arrayContaining(['完成上一档解锁']),
  ]);
  expect(await client.sentBy(() => client.press(findAll('充值', rungs().rowOf(4)).at(-1)))).toEqual([]);
  await client.press(client.buttons('领取')[0]);
  expect(client.lastSent('LIFT_TIME_RECHARGE_GET')).toMatchObject({ id: 13 });
});

test('opened king’s chests fill the bar, and each reward is claimed by a tap', async () => {
  await client.does('kingsChests', 20);
  await client.show('FestivalFactory');
  expect([client.sees('已开宝箱:20'), getTips(32)]).toEqual([true, true]);
  // The nodes are looked up once and pressed in turn. Twenty chests are enough for all four rungs,
  // hence four claims and no red dot.
  for (const node of findAll('StepReward')) await client.press(node);
  await client.settle();
  expect([client.timesSent('KING_BOX_GET_REWARD'), getTips(32)]).toEqual([4, false]);
});
