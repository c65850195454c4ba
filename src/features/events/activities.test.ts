/*
 * Plays the event windows through one shared client: tests open a window, tap in it, and compare
 * the commands sent, the texts, the red dots and the windows left open. The client enters the hall
 * once, and each test starts by moving on a week and clearing the notice spy. Some tests hand in a
 * server message with `tell` to reach a state directly. Times passed to the client have to fit the
 * timings of the windows, such as the five seconds that the roulette turns.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { handlers } from '../../../server/game/features';
import { EventClient, hasDot } from '../../../test/node/eventClient';
import { areaOf, findAll, texts } from '../../dev';
import type { List } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { type ActivityVo, activityList, activityPushes, latest, redDots, userInfo } from '../../model';
import { Currency } from '../../protocol';
import { AppConfig } from '../../tables';
import { cellX, distanceTo } from './advert/roulette';
import { planOf } from './plan/model';
import { ActivityGrowActiveGrid } from './plan/panel';
import { activities, getActiveTip, getActiveTips, getTips } from './registry';

let client: EventClient;
const isOpen = (name: ModuleName) => factories.get(name).isStart;
/**
 * Listens for '.next.step.event'. Its call count shows how often a closing window has let the next
 * notice come.
 */
const nextNotice = vi.fn();

beforeAll(async () => {
  client = new EventClient();
  await client.enterHall();
  // Registered once for all tests, since `mockClear` later drops the recorded calls but not the
  // listener.
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, nextNotice);
});

beforeEach(async () => {
  // The week passes first, so that notices raised meanwhile are wiped by the line below and don't
  // count in the test.
  await client.nextWeek();
  nextNotice.mockClear();
});

/** The row of an activity in the list, scrolled into sight. */
function rowOf(id: number) {
  const list = findAll('List', findAll('AllActivityPanel')[0])[0] as List<ActivityVo>;
  // The id has to be in the list: a missing one gives -1, and the assertion on the return would
  // hide the absent row from the type checker.
  const index = list.items.findIndex((one) => one.id === id);
  list.scrollTo(index);
  return list.rowOf(index)!;
}

describe('the activity list', () => {
  test('lights its button for every red dot, except those of the quiet activity', () => {
    const lit = vi.spyOn(redDots, 'has');
    // Each call replaces the former mock, so one named dot is lit at a time. `has` takes several
    // dots and is true if the lit one is among them.
    const light = (name: string) => lit.mockImplementation((...dots) => dots.includes(name as never));
    light('Halloween_Days_Red');
    // Activity 13 is the quiet one: its own tip is lit while the tip of the whole button stays
    // off.
    expect([getTips(13), getActiveTip()]).toEqual([true, false]);
    light('LUCKSHOP_TIP_ID');
    // Activity 34 has two dots and `getActiveTips` gives a flag for each; the lit one is the
    // second.
    expect([getTips(34), getActiveTips(34), getActiveTip()]).toEqual([true, [false, true], true]);
    // Activities that don't depend on the lit dot stay dark, and an unknown id gives an empty list
    // instead of failing.
    expect([getTips(27), getTips(1), getActiveTips(999)]).toEqual([false, false, []]);
    lit.mockRestore();
  });

  test('shows a red dot, fully inside the row, as soon as a reward waits there', async () => {
    await client.show('AllActivityFactory');
    expect(hasDot(rowOf(24))).toBe(false);
    await client.does('diamonds', 50);
    // The row is looked up again after the deed, then both areas are compared: the right edge of
    // the dot may not pass that of the row, nor its top lie above the row's.
    const [row, dot] = [rowOf(24), findAll('redImage', rowOf(24))[0]].map(areaOf);
    expect([dot.x + dot.width <= row.x + row.width, dot.y >= row.y]).toEqual([true, true]);
  });

  test('opens the tapped activity, and brings the next notice only when the player closes it', async () => {
    await factories.get('RiXiaoFactory').prepare();
    await client.show('AllActivityFactory');
    await client.press(rowOf(24));
    // Opening an activity closes the list as well, but must not count as the player closing it, so
    // the spy still stands at 0.
    expect([isOpen('AllActivityFactory'), isOpen('RiXiaoFactory'), nextNotice.mock.calls.length]).toEqual([false, true, 0]);
    expect(client.lastSent('NEW_ACTIVITY_CLICK')).toMatchObject({ id: 24 });
    await client.show('AllActivityFactory');
    await client.tapShade();
    expect([isOpen('AllActivityFactory'), nextNotice.mock.calls.length]).toEqual([false, 1]);
  });

  test('lists only activities that lead somewhere, and the battle button shows each day’s bonus', async () => {
    // Collects the id featured on each of 14 days. The set drops repeats, so its size is the
    // number of different activities; an undefined id would count as one too.
    const featured = new Set<number | undefined>();
    for (let days = 0; days < 14; days++) {
      await client.show('AllActivityFactory');
      // An entry is dead if the registry gives its id neither a module to open nor a shop.
      const dead = activityList.huodonglist.filter(({ id }) => !activities[id]?.module && !activities[id]?.shop);
      expect([dead, activityPushes.showActivity!.time > 0]).toEqual([[], true]);
      featured.add(activityPushes.showActivity?.id);
      await client.nextDay();
    }
    expect(featured.size).toBe(5);
  });

  test('closes when no activity is left, and brings the next notice', async () => {
    await client.show('AllActivityFactory');
    // An empty list arriving while the window is open has to close it without a tap, and still
    // counts as one close for the next notice.
    client.tell('ACTIVITY_MAIN', { huodonglist: [] });
    expect([isOpen('AllActivityFactory'), nextNotice.mock.calls.length]).toEqual([false, 1]);
  });
});

test('a banner reports its ticked box when it closes', async () => {
  await client.show('ActivityBannerFactory', 2);
  await client.tap('本次活动不再提示');
  // Ticking the box sends nothing by itself here; the single report goes out while the shade tap
  // closes the banner.
  expect(await client.sentBy(() => client.tapShade())).toEqual(['ACTIVITY_TIPS']);
  expect([client.lastSent('ACTIVITY_TIPS'), isOpen('ActivityBannerFactory')]).toMatchObject([{ id: 2, type: 1 }, false]);
});

test('the growth plan locks future days, keeps the chosen day and clears its red dot with the last claim', async () => {
  await client.show('ActivityGrowUpFactory');
  expect([client.sees('特惠礼包'), client.sees('PackRow'), getTips(18)]).toEqual([false, false, false]);
  await client.tap('第二天');
  await client.tap('第三天');
  // Day two can be looked at, with its three buttons greyed until tomorrow. Day three just answers
  // with a message, so the buttons on view are still those of day two.
  expect([client.sees('即将开启，敬请期待！'), client.buttons('明日开启').map(({ grey }) => grey)]).toEqual([
    true,
    [true, true, true],
  ]);

  // Three kinds of deeds make the three tasks of day one claimable; summons need 60, the others 3
  // each.
  for (const deed of ['battles', 'summons', 'upgrades'] as const) await client.does(deed, deed === 'summons' ? 60 : 3);
  await client.nextDay();
  await client.show('ActivityGrowUpFactory');
  await client.tap('第一天');
  expect(getTips(18)).toBe(true);
  // A claimed button changes its text, so the first match is a different task in each round.
  for (const _ of [1, 2, 3]) await client.press(client.buttons('领取')[0]);
  await client.press(findAll('ShakeRewardGrid')[0]);
  await client.press(findAll('StepReward').at(-1));
  await client.settle();
  // The dot goes out only after the tasks, the shaking reward and the step reward have all been
  // claimed.
  expect([client.buttons('已领取').length, client.sees('40/250'), getTips(18)]).toEqual([3, true, false]);
});

test('the growth plan’s unused points bar reports its taps and presses', async () => {
  await client.show('ActivityGrowUpFactory');
  // Built by hand on top of the open window and filled from the latest ACTIVITY_GROWUP reply, so
  // it has to be destroyed by hand too.
  const grid = new ActivityGrowActiveGrid(app.popUpManager.getTopPanel()!);
  const events: unknown[] = [];
  for (const type of ['.no.dragging', '.can.dragging', '.activity_grow.active.get.reward'])
    grid.on(type, () => events.push(type));
  grid.show(planOf(latest('ACTIVITY_GROWUP')!));
  await client.press(findAll('StepReward', grid).at(-1));
  grid.destroy();
  // The order counts: dragging is switched off and on again before the reward is reported.
  expect(events).toEqual(['.no.dragging', '.can.dragging', '.activity_grow.active.get.reward']);
});

test('the awakening event pays for tasks and points, and shows no button for a task that leads nowhere', async () => {
  await client.does('upgrades', 5);
  await client.show('AwakeningFactory');
  await client.tap('领取');
  await client.press(findAll('StepReward').at(-1));
  await client.settle();
  // Id 0 is a real id, the first step of the ladder. Had nothing been sent, the optional chaining
  // would give undefined and the comparison would fail.
  expect([client.sees('10/50'), client.lastSent('AWAKENING_ACTIVITY_GET')?.id, getTips(62)]).toEqual([true, 0, false]);
  // A `goto` of -1 stands for no destination, so the row must come out without any button.
  client.tell('AWAKENING_INFO', { tasklist: [{ id: 1, num: 1, goto: -1 }] });
  expect(findAll('Button', findAll('ActivityRow')[0])).toEqual([]);
});

test('the newcomers’ line-up leads to where a missing die can be obtained', async () => {
  await factories.get('ActivityGrowUpFactory').prepare();
  await client.show('NoviceCombinationFactory');
  // A tap on the missing die opens an alert from local data, hence the empty list of commands.
  expect(await client.sentBy(() => client.press(client.buttons('未获取')[0]))).toEqual([]);
  await client.tap('获取途径');
  // The alert offers several ways, so the right row is found by its text about the final reward of
  // the seven-day plan.
  const way = findAll('NoviceCombinationAlertElement').find((row) => texts(row).includes('领取七日成长计划的最终奖励'))!;
  await client.press(findAll('前往获取', way).at(-1));
  await client.until('ActivityGrowUpPanel');
  expect([isOpen('NoviceCombinationFactory'), client.sees('NoviceCombinationAlert')]).toEqual([false, false]);
});

describe('the advert chest', () => {
  test.each([0, 1, 5, 7])('stops with prize %i of eight in the frame', (index) => {
    // The frame stands at place 2, and 2 * 98 = 196. For prize 5 the strip travels 98 * 3 = 294,
    // and 490 - 294 = 196. Prize 0 travels 588 to -588, which wraps round by the strip's 784 to
    // 196.
    expect(cellX(index, distanceTo(index, 8), 8)).toBe(196);
  });

  test('turns once for an advert, and nothing can be touched until it has stopped', async () => {
    AppConfig.isApp = false;
    await client.show('AdvertiseChestFactory');
    await client.press(findAll('Button').find((node) => 'skin' in node && `${node.skin}`.includes('btn_watch')));
    // Four seconds fall within the five-second turn, so the shade tap must be swallowed by the
    // lock layer and the prize not yet shown.
    await client.pass(4000);
    await client.tapShade();
    expect([app.lockLayer.width > 0, isOpen('AdvertiseChestFactory'), client.sees('恭喜获得')]).toEqual([true, true, false]);
    await client.until('恭喜获得');
    await client.pass(300);
    // The list is requested twice: on opening and again after the turn.
    expect([client.timesSent('ADVERTISE_CHEST_LOTTERY'), client.timesSent('ADVERTISE_CHEST_LIST')]).toEqual([1, 2]);
    expect(app.lockLayer.width).toBe(0);
  });

  test('reloads once when the time of its gifts runs out, and then shows no countdown', async () => {
    await client.show('AdvertiseChestFactory');
    const cooling = { cdstatus: 1, cdtime: 60_000 };
    // The answer to the reload has no `issueendtime`, so the worker sees no gifts to wait for and
    // doesn't reload again. The cooldown of 60 seconds outlasts the 25 seconds watched.
    const answer = vi.spyOn(handlers, 'ADVERTISE_CHEST_LIST').mockReturnValue(cooling);
    const begin = () => client.tell('ADVERTISE_CHEST_LIST', { ...cooling, issueendtime: 2000 });
    expect(await client.sentBy(begin, 25_000)).toEqual(['ADVERTISE_CHEST_LIST']);
    answer.mockRestore();
    expect(texts(findAll('AdvertiseChestPanel')[0]).join()).not.toContain('距赠礼结束');
  });

  test('has no help without a featured die, and closes on a refusal', async () => {
    await client.show('AdvertiseChestFactory');
    // Gold is marked as featured by its state of 1, yet it is no die, so there is nothing to
    // explain and the help stays shut.
    client.tell('ADVERTISE_CHEST_LIST', { article: [{ id: Currency.gold, num: 1, state: 1 }], issueendtime: 60_000 });
    await client.press(findAll('Button').find((node) => 'skin' in node && `${node.skin}`.includes('btn_help')));
    expect(client.sees('HelpInfoAlert')).toBe(false);
    client.tell('ADVERTISE_CHEST_LIST', { status: 1, info: '活动已结束' });
    expect([isOpen('AdvertiseChestFactory'), client.sees('活动已结束')]).toEqual([false, true]);
  });
});

describe('a letter', () => {
  test('can be opened and its gift claimed, and then brings the next notice', async () => {
    await client.show('letterFactory', 41);
    await client.tap('LetterPanel');
    const { diamond } = userInfo;
    expect(await client.sentBy(() => client.tap('领取'))).toEqual(['PLAYER_LETTER_GET', 'OPEN_LETTER']);
    expect([isOpen('letterFactory'), nextNotice.mock.calls.length, userInfo.diamond]).toEqual([false, 1, diamond + 50]);
    // With -1 there is no letter to show: no window opens, and the next notice comes at once as
    // the second call.
    client.start('letterFactory', -1);
    expect([isOpen('letterFactory'), nextNotice.mock.calls.length]).toEqual([false, 2]);
  });

  test('can be closed even if the server refuses it', async () => {
    await client.show('letterFactory', 42);
    client.tell('THE_PLAYER_LETTER_INFO', { status: 1, open: 1 });
    await client.until('LetterContentPanel');
    await client.pass(400);
    await client.tapShade();
    expect([isOpen('letterFactory'), nextNotice.mock.calls.length]).toEqual([false, 1]);
  });
});

test('level rewards stand on both sides of the bar, and each tap claims the right one', async () => {
  await client.show('HierarchicalGrowthFactory');
  // Only the middle reward is claimable. Its position in this array, 1, is the id expected in the
  // claim.
  client.tell('LEVEL_INFO', { reward: [0, 1, 0] });
  // The search finds the later reward first, hence the reversal.
  const [second, third] = findAll('GrownReward').reverse();
  expect([texts(second), texts(third), second.x < third.x]).toEqual([['X400', '可领取'], ['X26', '3级'], true]);
  await client.press(second);
  expect(client.lastSent('LEVEL_INFO_GET')).toMatchObject({ id: 1 });
});
