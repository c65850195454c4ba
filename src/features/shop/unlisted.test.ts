// Sections and controls that the shop page does not show at present, each on a tab of the test's own.
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { norTabs } from '../../common';
import { findAll, tap, texts } from '../../dev';
import { column, type Node, type Picture } from '../../engine';
import { app, factories } from '../../framework';
import { userInfo } from '../../model';
import { RewardState } from '../../protocol';
import { DataBase } from '../../tables';
import { exchangeMall } from './model';
import { LuckyShop } from './offers';
import { FirstChargeElement, GiftTab } from './popUps/giftParts';
import { type Gift, PrivilegeGiftGrid } from './privileges';
import { SalesTabContainer, ShopButton } from './shopPanel';
import { ShopEnum } from './shopTypes';
import { SalesTCGraphWorker } from './shopWorker';

/**
 * The same item serves as the first-purchase reward and as the currency that the exchange test
 * hands out and spends.
 */
const token = 1000015;
/**
 * Shared by the tests in their order, so gold, opened chests and held items carry over from one to
 * the next. Expected amounts are therefore taken relative to values read just before.
 */
let client: TestClient;

/** Lays a selected tab with these sections over the hall. */
async function showTab(...types: ShopEnum[]): Promise<SalesTabContainer> {
  const { StageWidth: width, StageHeight: height } = app;
  const navigator = norTabs(app.uiLayer, { width, height });
  const tab = new SalesTabContainer(width, height, types);
  const worker = new SalesTCGraphWorker('TestTCGraphWorker', tab);
  worker.register(factories.get('SceneFactory'));
  // Runs whether the test passes or fails. Without it the next test's findAll calls that name no
  // root could meet nodes of this tab or of a pop-up left open.
  onTestFinished(async () => {
    worker.remove();
    navigator.destroy();
    app.toppopUpManager.removeAll();
    await client.pass(500);
  });
  navigator.addTab('商店', tab);
  await client.pass(500);
  return tab;
}

/**
 * Only the end of the source is compared, so the folder does not matter. The result is undefined
 * when nothing matches, which is why callers turn it into a boolean.
 */
const pictureOf = (root: Node, file: string) => findAll('Picture', root).find((node) => (node as Picture).src.endsWith(file));

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
});

test('sections without goods have their titles, and the crown banner leads to the pass', async () => {
  const { LUCKY_BRAND, CARNIVAL_SHOP, CHRISTMAS_SHOP, DOUBLE_ELEVEN_SHOP } = ShopEnum;
  await factories.get('CrownBoxFactory').prepare();
  const tab = await showTab(ShopEnum.CROWN_GIFT, LUCKY_BRAND, CARNIVAL_SHOP, CHRISTMAS_SHOP, DOUBLE_ELEVEN_SHOP);
  // The titles come in the order in which the types were passed to showTab.
  expect(texts(tab).slice(0, 5)).toEqual(['皇家通行证', '幸运卡牌', '狂欢八天乐', '万圣狂欢夜', '双十一活动']);
  // findAll gives the grid further down the page first, hence the order of the two names.
  const [lower, upper] = findAll('ShopGrid');
  expect(lower.y - upper.y).toBeGreaterThan(66);
  await client.tap('CrownShop');
  await client.until('CrownBoxPanel');
  // The cleanup of showTab knows nothing of this module, which the tap has opened, so it is
  // disposed of here.
  factories.get('CrownBoxFactory').disposeFactory();
});

test('the lucky-card banner leads to the card flip', async () => {
  // The start is stubbed: the card flip does not open, and only the call is recorded.
  const start = vi.spyOn(factories.get('LuckyCardFactory'), 'startFactory').mockReturnValue();
  const tab = await showTab();
  tap(pictureOf(tab.add(new LuckyShop(tab)), 'banner_lucky.png')!);
  // One empty list inside the outer one means a single call without arguments.
  expect(start.mock.calls).toEqual([[]]);
});

test('the older privilege cell names what it needs, and its help button passes the gift on', async () => {
  const tab = await showTab();
  const pack = DataBase.getTableByName('shop').find(({ gifttype }) => gifttype === 1)!;
  const gift = { id: pack.id, status: 0, type: 1 } as Gift;
  const help = vi.fn();
  tab.on('.shop.privilege.help', help);
  // The name given last ends up in the condition: '月卡' is shown as '需要激活月卡'.
  const cell = new PrivilegeGiftGrid(tab, tab, gift, pack, '月卡');
  expect(texts(cell)).toContain('需要激活月卡');
  tap(findAll('btnHelp', cell)[0]);
  expect(help.mock.calls).toEqual([[gift]]);
});

test('a first-purchase reward can be claimed once, and each gift tab has its own red dot', async () => {
  const stand = column(await showTab(), { x: 100, y: 200 });
  const heard = vi.fn();
  const cell = new FirstChargeElement(stand);
  cell.on('.click', heard);
  // One cell goes through the three states in turn, so a cover or button left over from the state
  // before would show. Whole texts are compared with '领取', so a longer text that merely contains
  // it causes no tap.
  const covers = [RewardState.waiting, RewardState.ready, RewardState.claimed].map((state) => {
    cell.setInfo({ id: token, num: 3, state });
    if (texts(cell).includes('领取')) tap(findAll('Button', cell)[0]);
    return !!pictureOf(cell, 'icon_get.png');
  });
  expect(covers).toEqual([false, false, true]);

  const bar = new GiftTab(stand, ['a', 'b']);
  bar.on('.select', heard);
  bar.buttons[1].setTip(true);
  tap(bar.buttons[1]);
  expect(bar.buttons.map((button) => !!pictureOf(button, 'newtips.png'))).toEqual([false, true]);
  // The cell and the bar report to the same spy, which checks the order too: one click with the
  // ready reward, then the index 1 of the second tab.
  expect(heard.mock.calls).toEqual([[{ id: token, num: 3, state: RewardState.ready }], [1]]);
});

test('free chests: the first opens for one advert and then pauses, and the second opens after two adverts', async () => {
  await showTab(ShopEnum.FREE_CHEST);
  // findAll gives the last chest first, so the list is turned round to make index 0 the first one.
  // The cell is looked up anew on each call.
  const cell = (index: number) => findAll('FreeChestElement').reverse()[index];
  // Selects a chest, presses a button and gives the names of the chest and advert messages this
  // sent, in order; other traffic is left out.
  const choose = async (index: number, button: string) => {
    tap(cell(index));
    const sent = await client.sentBy(() => client.tap(button));
    return sent.filter((name) => /FREE_CHEST|WATCH_VIDEO/.test(name));
  };
  expect(await choose(0, '观看广告')).toEqual(['FREE_CHEST_OPEN', 'WATCH_VIDEO_SUCCESS']);
  for (const button of ['跳过', '确定']) await client.tap(button);
  // Kept to compare with the texts a second later, when the running countdown must have changed
  // them.
  const waiting = texts(cell(0));
  expect(waiting).toContain('剩余次数：4');
  // The list is evaluated from left to right, so the notice is looked for only after the attempt,
  // which must send nothing.
  expect([await choose(0, '观看广告'), client.sees('宝箱冷却中')]).toEqual([[], true]);
  await client.pass(1000);
  expect(texts(cell(0))).not.toEqual(waiting);

  // The counter is read before each advert: 0/2, then 1/2. After the second advert the button
  // reads '打开', and pressing it sends FREE_CHEST_ADVERSE without another advert.
  for (const watched of ['0/2', '1/2']) {
    expect(texts(cell(1))).toContain(watched);
    expect(await choose(1, '观看广告')).toEqual(['FREE_CHEST_ADVERSE', 'WATCH_VIDEO_SUCCESS']);
  }
  expect(client.lastSent('WATCH_VIDEO_SUCCESS')).toMatchObject({ id: 6 });
  expect(await choose(1, '打开')).toEqual(['FREE_CHEST_ADVERSE']);
  for (const button of ['跳过', '确定']) await client.tap(button);
  expect(texts(cell(1))).toContain('剩余次数：1');
});

test('the exchange mall also works as a section of the shop', async () => {
  await client.give({ id: token, num: 1000 });
  await showTab(ShopEnum.EXCHANGE_MALL_SHOP);
  // Both numbers are copied before the purchase. With 1000 held, the section must show 995
  // afterwards and the gold must have grown by 500.
  const [gold, { held }] = [userInfo.gold, exchangeMall.goods[0]];
  expect(held).toBeGreaterThanOrEqual(1000);
  // The search stays inside the section, since 'x500' might also stand elsewhere on the stage.
  tap(findAll('x500', findAll('ExchangeMallShop')[0])[0]);
  await client.tap('购买');
  expect([userInfo.gold, client.sees(`${held - 5}`)]).toEqual([gold + 500, true]);
});

test('a jump button scrolls its tab to its section; a tab of few sections has none', async () => {
  const { DAILY_SHOP, ROYAL_CHEST, RECHARGE_DIAMOND, GOLD_SHOP } = ShopEnum;
  const tab = await showTab(DAILY_SHOP, ROYAL_CHEST, RECHARGE_DIAMOND, GOLD_SHOP);
  // Measured on the stage, so the value includes how far the tab has been scrolled.
  const top = () => findAll('ChestShop', tab)[0].toStage().y;
  expect([client.sees('ShopButton'), top() > 600]).toEqual([false, true]);
  // Four sections bring no jump button of their own, so one is made by hand for the chest section.
  tap(new ShopButton(tab, ROYAL_CHEST, tab));
  await client.pass(100);
  expect(top()).toBeLessThan(50);
});
