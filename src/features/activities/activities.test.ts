/*
 * Plays through the activity screens with a test client: red dots, the activity list, the growth
 * plan, the advert wheel and the letters. All tests share one client that is started once, so each
 * has to leave its window closed for the next. Before each test the sent messages and the notice
 * counter are emptied, which makes the counts in the expectations those of a single test.
 * `nextNotice` stands for the queue of notices after the log-in: a call means that the next one
 * may come.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll } from '../../dev';
import { Button, type Node } from '../../engine';
import { pointer } from '../../engine/stage';
import { app, factories, type ModuleName } from '../../framework';
import { activityList, redDots, userInfo } from '../../model';
import { AppConfig, ConstCollection } from '../../tables';
import { placeOf as placeOfPrize, travelTo } from './advert/roulette';
import { getActiveTip, getActiveTips, getTips } from './registry';

let client: TestClient;
const isOpen = (name: ModuleName) => factories.get(name).isStart;
/**
 * A text can also stand in a plain label, so just the nodes that are buttons are counted.
 */
const buttons = (text: string) => findAll(text).filter((node) => node instanceof Button).length;
const nextNotice = vi.fn();

beforeAll(async () => {
  client = new TestClient();
  const modules: ModuleName[] = ['SceneFactory', 'HallFactory', 'AllActivityFactory', 'TaskFactory', 'letterFactory'];
  modules.push('ActivityGrowUpFactory', 'AdvertiseChestFactory');
  // The modules are prepared up front, so the tests need not wait for them to load when they start
  // one.
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  client.start('StartFactory');
  await client.until('HallTool');
  await client.pass(1000);
  // Clears away whatever popped up after the start, which could otherwise cover the screens under
  // test.
  app.popUpManager.removeChildrens();
  // Listens to the event by which a notice says that it is done.
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, nextNotice);
});

beforeEach(() => {
  client.sent.length = 0;
  nextNotice.mockClear();
});

test('red dots: each activity has its own, and all but the quiet one light the list', () => {
  vi.spyOn(ConstCollection, 'getTipOpen').mockReturnValue(true);
  const before = getActiveTip();
  redDots.setTipStatus(36, 1);
  // Dot 36 lights activity 13 but leaves the dot of the whole list as it was: this is the quiet
  // one.
  expect([getTips(13), getActiveTip()]).toEqual([true, before]);
  redDots.setTipStatus(65, 0);
  redDots.setTipStatus(66, 1);
  // Activity 34 has two dots, 65 and 66. One of them is enough to light it, and the list of both
  // keeps their order.
  expect([getTips(34), getActiveTips(34), getActiveTip()]).toEqual([true, [false, true], true]);
  // Activities without a lit dot give false, and an unknown id gives an empty list instead of an
  // error.
  expect([getTips(27), getTips(1), getActiveTips(999)]).toEqual([false, false, []]);
});

test('the list leads to what is tapped; only a player who closes it is done with it', async () => {
  client.start('AllActivityFactory');
  await client.until('AllActivityPanel');
  await client.pass(300);
  findAll('AllActivityPanel')[0].emit('.activity.selected', { id: 44 });
  await client.pass(300);
  // Choosing an activity closes the list but does not count as being done with it, so no notice
  // follows.
  expect([isOpen('AllActivityFactory'), isOpen('TaskFactory'), nextNotice.mock.calls.length]).toEqual([false, true, 0]);
  expect(client.lastSent('NEW_ACTIVITY_CLICK')).toMatchObject({ id: 44 });
  factories.get('TaskFactory').disposeFactory();

  client.start('AllActivityFactory');
  await client.pass(600);
  // A tap in the corner of the stage closes the list without choosing anything, and this time the
  // notices go on.
  pointer.down(5, 5);
  pointer.up(5, 5);
  await client.pass(400);
  expect([isOpen('AllActivityFactory'), nextNotice.mock.calls.length]).toEqual([false, 1]);
});

test('a list without activities does not open, and the notices go on', async () => {
  // Replaces the step that stores the reply, so the list ends up empty whatever the server
  // answers.
  const answer = vi.spyOn(activityList, 'setInfo').mockImplementation(() => {
    activityList.huodonglist = [];
  });
  client.start('AllActivityFactory');
  await client.pass(300);
  expect([isOpen('AllActivityFactory'), client.sees('AllActivityPanel'), nextNotice.mock.calls.length]).toEqual([
    false,
    false,
    1,
  ]);
  // Without this the list would stay empty for the tests that follow.
  answer.mockRestore();
});

test('the growth plan keeps the chosen day while rewards are claimed, and locks what is far ahead', async () => {
  client.start('ActivityGrowUpFactory');
  await client.tap('第二天');
  await client.tap('第三天');
  expect(client.sees('即将开启，敬请期待！')).toBe(true);
  // The third day is refused with a message and the second stays in view: it is announced for
  // tomorrow and has no button that leads anywhere.
  expect([client.sees('明日开启'), buttons('前往')]).toEqual([true, 0]);
  await client.tap('特惠礼包');
  await client.tap('第一天');
  await client.tap('领取');
  expect(client.lastSent('ACTIVITY_GROWUP_GET_FREE_REWARD')).toMatchObject({ id: 0 });
  // The claim brings a second request for the plan, and the first day is still the one in view
  // afterwards.
  expect([client.timesSent('ACTIVITY_GROWUP'), client.sees('已领取')]).toEqual([2, true]);
  factories.get('ActivityGrowUpFactory').disposeFactory();
});

test.each([0, 1, 5, 7])('prize %i of eight stops in the frame', (index) => {
  // Wherever a prize stands on the wheel, its own travel has to bring it to the same position,
  // 196. The cases take both ends and the middle.
  expect(placeOfPrize(index, travelTo(index, 8), 8)).toBe(196);
});

test('an advert turns the wheel once, and nothing can be touched until it has stopped', async () => {
  AppConfig.isApp = false;
  client.start('AdvertiseChestFactory');
  await client.until('AdvertiseChestPanel');
  await client.pass(400);
  (findAll('AdvertiseChestPanel')[0] as unknown as { btnWatch: Node }).btnWatch.emit('tap', {} as never);
  await client.pass(4000);
  // Four seconds in, the prize is already decided but not yet shown, because the wheel is still
  // turning.
  expect([client.timesSent('ADVERTISE_CHEST_LOTTERY'), client.sees('恭喜获得')]).toEqual([1, false]);
  await client.until('恭喜获得');
  // The list is asked for once at the opening and once when the wheel has stopped.
  expect(client.timesSent('ADVERTISE_CHEST_LIST')).toBe(2);
  await client.tap('确定');
  factories.get('AdvertiseChestFactory').disposeFactory();
});

test('a letter is opened, read and emptied, and the notices go on', async () => {
  client.start('letterFactory', 41);
  await client.until('LetterPanel');
  await client.pass(300);
  (findAll('LetterPanel')[0] as unknown as { sp: Node }).sp.emit('tap', {} as never);
  await client.until('LetterContentPanel');
  // Copied before the tap, since the claim changes `userInfo` itself.
  const { diamond } = userInfo;
  (findAll('LetterContentPanel')[0] as unknown as { btn: Node }).btn.emit('tap', {} as never);
  await client.pass(500);
  expect([isOpen('letterFactory'), nextNotice.mock.calls.length, userInfo.diamond]).toEqual([false, 1, diamond + 50]);
  client.start('letterFactory', -1);
  // There is no letter for -1, so the module ends within `start`, and the notices go on without
  // any waiting. The count of 2 includes the letter before.
  expect([isOpen('letterFactory'), nextNotice.mock.calls.length]).toEqual([false, 2]);
});
