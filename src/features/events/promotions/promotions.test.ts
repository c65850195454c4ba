/*
 * Plays the promotion windows through a simulated client joined to a game world in the same
 * process, and checks what the player sees and which commands go out. One client serves the whole
 * suite: it enters the hall once, and each test starts a week later, so state from earlier tests
 * may remain. `buy` acts on the server's side, while `client.tell` hands the client a made-up
 * message, which lets a test fix a state without playing up to it. The last test needs no window
 * and checks the wheel and the rounding of discounts directly.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { purchase } from '../../../../server/game/shop/purchases';
import { EventClient, hasDot } from '../../../../test/node/eventClient';
import { RechargeManager, RechargeType, type StageClosePanel } from '../../../common';
import { tenthsOf } from '../../../common/eventWindow';
import { findAll, texts } from '../../../dev';
import { Node } from '../../../engine';
import { app, factories } from '../../../framework';
import { latest, userInfo } from '../../../model';
import { RED_DOTS, SpecialGiftType } from '../../../protocol';
import { t } from '../../../tables';
import { DiscountWheel } from './luckyDiscount';

let client: EventClient;

/** Pays as the shop would, whatever the host. */
async function buy(kind: number, amount: number, id = 0) {
  const { game } = client.world;
  // Goes straight to the server's purchase code, so a refusal comes from the rules of the game and
  // not from a button that is out of reach.
  const isSold = purchase({ player: client.player, realm: game.realm }, kind, amount, id);
  // The client learns of the purchase only through this, and the wait after it gives the messages
  // time to arrive. Without both, the next window could show the state before the purchase.
  game.synchronise(client.player);
  await client.pass(300);
  return isSold;
}

beforeAll(async () => {
  client = new EventClient();
  await client.enterHall();
});
beforeEach(() => client.nextWeek());

test('the three-day gift is bought once and claimed day by day', async () => {
  // Looks for the button anew on each call, since showing the window again replaces the buttons.
  // The result is the list of commands that the press sent.
  const claim = () => client.sentBy(() => client.press(client.buttons('领取')[0]));
  await client.show('SpecialGiftFactory');
  client.tell('SPECIALGIFT_INFO', { type: 0, specialgiftreward: [{}, {}, {}] });
  // The elements are evaluated from left to right, so the press comes before the look at the
  // message. The button is not grey before the purchase, yet a press sends nothing and only asks
  // the player to buy first.
  expect([client.buttons('领取')[0].grey, await claim(), client.sees('请先购买')]).toEqual([false, [], true]);
  const kind = RechargeType.specialGift;
  // The order matters: a wrong amount is refused, 12 is accepted, and the same 12 is refused once
  // the gift is owned.
  expect([await buy(kind, 1), await buy(kind, 12), await buy(kind, 12)]).toEqual([false, true, false]);
  for (const id of [0, 1, 2]) {
    await client.show('SpecialGiftFactory');
    await claim();
    expect([client.lastSent('SPECIALGIFT_REWARDS')?.id, client.buttons('已领取')[0].grey]).toEqual([id, true]);
    await client.nextDay();
  }
});

test('the three-day gift has a red dot in the hall only when one of its own days can be claimed', async () => {
  // The first day has state 1 in both messages, so only the type can make the difference between
  // the two expectations.
  const tell = (type: number) => client.tell('SPECIALGIFT_INFO', { type, specialgiftreward: [{ state: 1 }, {}, {}] });
  tell(SpecialGiftType.onSale);
  const button = findAll(t('fun_name_316'))[0].parent as Node;
  // Lights the dot of another offer, which must not spread to this button.
  client.tell('NEW_TIP', { reds: [{ id: RED_DOTS.NOVICE_COM_TIP, type: 1 }] });
  expect(hasDot(button)).toBe(false);
  tell(SpecialGiftType.bought);
  expect(hasDot(button)).toBe(true);
});

test('the gift from heaven is unlocked by a purchase', async () => {
  await client.show('GoodGiftFactory');
  expect(client.sees('前往充值')).toBe(true);
  await buy(0, 6);
  await client.show('GoodGiftFactory');
  await client.tap('领取');
  expect(await client.sentBy(() => client.tap('已领取'))).toEqual([]);
});

test('the button of the one-time gift counts down, and disappears with the offer', async () => {
  client.tell('ONEGIFT_INFO', { onegift: { show: 0 } });
  client.tell('ONEGIFT_INFO', { onegift: { show: 1, cdtime: 3000 } });
  await client.until('00:00:02', 2000);
  // Nothing is tapped here: the client itself asks for the offer again when its 3000 ms have run
  // out.
  expect(await client.sentBy(() => {}, 3000)).toContain('ONEGIFT_INFO');
  client.tell('ONEGIFT_INFO', { onegift: { show: 0 } });
  expect(texts().filter((text) => /^\d\d:\d\d:\d\d$/.test(text))).toEqual([]);
});

test('hot offers are shown two to a row in the given order, and a top-up charges its own amount', async () => {
  const offers = [0, 2, 3].map((type) => ({ type, num: '30', num2: 300, rmb: 28, isdouble: 1 }));
  const recharge = vi.spyOn(RechargeManager, 'startRecharge').mockImplementation(() => {});
  expect(await client.sentBy(() => client.show('HotEventsFactory', offers))).toEqual([]);
  // Sorted by row and then by column, so the test doesn't depend on the order in which the
  // elements are found.
  const [first, second, third] = findAll('HotEventsElement').sort((a, b) => a.y - b.y || a.x - b.x);
  expect([texts(first), second.y, third.x]).toEqual([['30元钻石', '300+300', '￥30'], first.y, first.x]);
  await client.press(first);
  // The charge is `rmb`, 28, although the element shows ￥30 from `num`.
  expect(recharge.mock.calls[0][0]).toBe(28);
  recharge.mockRestore();
});

test.each([
  [2, 'MonthlyCardFactory'],
  [3, 'BoxTokenFactory'],
  [4, 'RankLevelRewardFactory'],
  [5, 'LeagueBuyFactory'],
  [6, 'BigMonthlyCardFactory'],
] as const)('an offer of kind %i leads to %s', async (type, module) => {
  await client.show('HotEventsFactory', [{ type, num: '30' }]);
  await client.press(findAll('HotEventsElement')[0]);
  await client.pass(1000);
  expect(factories.get(module).isStart).toBe(true);
  factories.get(module).disposeFactory();
});

test('the discount wheel stops on the drawn discount, and sells only its packs, each once', async () => {
  await client.show('LuckyDiscountFactory');
  await client.tap('抽取折扣');
  // While the wheel turns, its button is disabled but the rest of the screen stays unlocked.
  expect([client.buttons('查看礼包')[0].disabled, app.lockLayer.width]).toEqual([true, 0]);
  await client.pass(4000);
  const { discount, discountlist, giftids } = latest('LUCKY_DISCOUNT_INFO')!;
  expect([client.count(`${discountlist[discount]}\n折`), giftids.length]).toEqual([3, 3]);
  const [{ id }] = giftids;
  // `discount` is an index into `discountlist`, whose values are tenths. A pack costs two for each
  // tenth: with 5 drawn, the price is 10.
  const price = 2 * discountlist[discount];
  // The first try takes an id other than the drawn one: 240 if that is 230, otherwise 230. The
  // price is right in all three, so the first fails because of its id and the last because the
  // pack is already sold.
  expect([await buy(1, price, id === 230 ? 240 : 230), await buy(1, price, id), await buy(1, price, id)]).toEqual([
    false,
    true,
    false,
  ]);
  const before = client.count('已购买');
  await client.press(client.buttons('已购买')[0]);
  expect(client.count('已购买')).toBeGreaterThan(before);
});

test('the poster shows the pack on offer, and closing it brings the next notice', async () => {
  const nextNotice = vi.spyOn(factories.get('LoginNotifyFactory'), 'dispatchAction');
  // Must be set before the window is shown, because the panel takes its picture from this id when
  // it is created.
  userInfo.upactivityshopid = 81;
  await client.show('FragmentFactory');
  const [poster] = app.popUpManager.getAllPanels() as StageClosePanel[];
  expect(poster.frame.src).toContain('bg/shop_bg_fragment.png');
  await client.tapShade();
  expect(factories.get('FragmentFactory').isStart).toBe(false);
  expect(nextNotice).toHaveBeenCalledWith('.next.step.event');
});

test('the discount wheel shows at least the discounts 4 to 9, with the chosen one in third place', () => {
  const wheel = new DiscountWheel(new Node(), {});
  const cells = () => wheel.children[0].children.filter((child) => child instanceof Node);
  for (const [list, count, value] of [
    [[3, 4, 5, 6, 7, 8, 9], 7, 3],
    [[5, 6, 7, 8, 9], 6, 9],
    [[], 9, 1],
  ] as const) {
    wheel.setValues([...list]);
    wheel.select(value);
    // The cells end with discount 9, so the first one stands for 10 - count. For the list from 5
    // to 9 there are 6 cells, starting at 4, and discount 9 is at index 9 - 4 = 5.
    const chosen = cells()[value - (10 - count)];
    expect([cells().length, chosen.y]).toEqual([count, 228]);
  }
  // Price over full price, in tenths with at most one decimal: 30 / 125 = 0.24 gives 2.4, 68 / 198
  // = 0.343 gives 3.4, and equal prices give 10 without a decimal.
  expect([tenthsOf(30, 125), tenthsOf(68, 198), tenthsOf(5, 5)]).toEqual(['2.4', '3.4', '10']);
});
