/*
 * Checks the task lists on their own and the whole window through a simulated client. The first
 * test feeds replies straight into the list classes; the others open the window with client.show,
 * tap its buttons by their text, and then look at the commands sent or the nodes drawn. With
 * client.tell a test puts in a reply of its own choosing. The client enters the hall once and is
 * shared, as are AppConfig and userInfo, so a value set in one test is still there in the next.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { EventClient, hasDot } from '../../../test/node/eventClient';
import { HallCollection } from '../../common';
import { findAll } from '../../dev';
import type { Picture } from '../../engine';
import { factories } from '../../framework';
import { platform, sdk } from '../../framework/data';
import { userInfo } from '../../model';
import { Currency, create, type Message, RewardState, TaskType } from '../../protocol';
import { AppConfig } from '../../tables';
import { AchieveList, DailyList, dailyList } from './models';

let client: EventClient;

beforeAll(async () => {
  client = new EventClient();
  await client.enterHall();
});
// One client serves all the tests, so each starts in a new week, away from the tasks of the one
// before.
beforeEach(() => client.nextWeek());

const shows = (src: string) => findAll('Picture').some((node) => (node as Picture).src.endsWith(src));

/**
 * A task without an id gets its position as id, so the expected orders below read as positions in
 * the list.
 */
const tasks = (...list: Partial<Message<'Task'>>[]) => list.map((task, id) => ({ id, ...task }));

test('claimable tasks come first, then the sharing task, and tasks that the host does not offer are hidden', () => {
  const tasklist = tasks(
    {
      type: 5,
      difficulty: 2,
      reward: [
        { id: 7, num: 20 },
        { id: 1000001, num: 500 },
      ] as never,
      gotos: HallCollection.Function_Hall_Fight,
    },
    { type: 7, difficulty: 9, status: 1, gotos: HallCollection.Function_Hall_Shop },
    { type: 1000 },
    { type: 999, status: 2 },
    { type: 8, difficulty: 3, gotos: HallCollection.Function_Hall_Shop },
  );
  // Article 7 is the doubled one, so of the first task's two rewards only the first gets state 1.
  const reply = create('TaskMain', { tasklist: tasklist as never, integralaid: 7, isdouble: 1 });
  const list = new DailyList();
  const order = () => {
    list.setInfo(reply);
    return list.taskList.map(({ id }) => id);
  };
  Object.assign(AppConfig, { OPEN_SHARE: true, BindAccount: true });
  // Task 1 is ready and 2 is the sharing task; 0 and 4 follow by difficulty, 2 before 3; 3 is
  // claimed and so last, although it is the binding task.
  expect(order()).toEqual([1, 2, 0, 4, 3]);
  expect(list.taskList[2].reward.map(({ state }) => state)).toEqual([1, 0]);
  Object.assign(AppConfig, { OPEN_SHARE: false, BindAccount: false });
  userInfo.recharge = 1;
  // With recharge at 1 the waiting shop task 4 drops out, but task 1 stays because its reward is
  // already there to claim.
  expect(order()).toEqual([1, 0]);
  userInfo.recharge = 0;

  const achievements = new AchieveList();
  const dailytasklist = [
    [2, 1],
    [0, 5],
    [1, 9],
    [0, 3],
  ].map(([status, id]) => ({ status, id }));
  achievements.setInfo(create('DailyTaskMain', { dailytasklist }));
  // Status 1 comes first, then status 0 with ids 3 and 5, then status 2.
  expect(achievements.achievelist.map(({ id }) => id)).toEqual([9, 3, 5, 1]);
});

test('the task window opens on the daily tasks, pays the online gift and reloads each chosen tab', async () => {
  await client.show('TaskFactory');
  await client.tap('可领取');
  // Opening the window asks for the list once, and the claim asks again.
  expect([client.timesSent('DALIY_BOX'), client.timesSent('DAILY_LIST')]).toEqual([1, 2]);
  await client.tap('每周任务');
  await client.tap('日常任务');
  expect([client.timesSent('WEEKEND_TASK_INFO'), client.timesSent('DAILY_LIST')]).toEqual([1, 3]);
  await client.show('TaskFactory');
  expect(client.timesSent('DAILY_LIST')).toBe(4);
});

test('an open task window shows the new day at midnight, and reloads after a refused claim', async () => {
  await client.does('battles', 3);
  await client.show('TaskFactory');
  const [task] = dailyList.taskList;
  expect(client.buttons('领取')).toHaveLength(1);
  // The window stays open, so the list has to reload without a tab being chosen.
  await client.nextDay();
  expect(client.buttons('领取')).toEqual([]);
  // Shows the task as ready without the progress behind it; the claim is refused, and the reload
  // takes the button away again.
  client.tell('DAILY_LIST', { tasklist: [{ ...task, status: RewardState.ready }] });
  await client.tap('领取');
  expect([client.lastSent('DAILY_GET')?.id, client.buttons('领取')]).toEqual([task.id, []]);
});

test('tasks reload when a gift becomes ready, and a task’s button leads to its page', async () => {
  await client.show('TaskFactory');
  const tasklist = [{ id: 5, num: 1, gotos: HallCollection.Function_Hall_Dice }];
  // The countdown of 1500 ms runs out within the 3000 ms given below.
  const gift = { taskgifts: [{ id: Currency.gold, num: 1 }], taskgiftstatus: [0], taskgiftcds: [1500], taskgifttime: [5] };
  client.tell('DAILY_LIST', { ...gift, tasklist });
  expect(await client.sentBy(() => {}, 3000)).toContain('DAILY_LIST');
  // The reload may have brought another list, so the dice task is put in again.
  client.tell('DAILY_LIST', { tasklist });
  const tellHall = vi.spyOn(factories.get('HallFactory'), 'dispatchAction').mockImplementation(() => {});
  await client.tap('前往');
  expect(factories.get('TaskFactory').isStart).toBe(false);
  expect(tellHall).toHaveBeenCalledWith('.scene.function.select', [HallCollection.Function_Hall_Dice, true]);
  tellHall.mockRestore();
});

test('the sharing task has its icon and reports at once in a browser', async () => {
  Object.assign(AppConfig, { OPEN_SHARE: true, isApp: false });
  await client.show('TaskFactory');
  // id and num differ, so the check below proves that num is what gets sent.
  client.tell('DAILY_LIST', { tasklist: [{ id: 8, type: 1000, num: 4, gotos: -1 }] });
  expect(shows('share_icon.png')).toBe(true);
  await client.tap('分享');
  expect(client.lastSent('TASK_WECHAT')).toMatchObject({ id: 4 });
});

test('the task to bind the account works on the phone and is claimed with the binding', async () => {
  client.world.game.realm.settings.accountBinding = true;
  Object.assign(AppConfig, { BindAccount: true, isApp: true });
  // Plays the app's part: sdkBind is answered at once with sdkBindBack and status 0.
  const call = vi.fn((name: string) => name === 'sdkBind' && sdk.callback({ type: 'sdkBindBack', status: 0 }));
  const bridge = vi.spyOn(platform, 'bridge').mockReturnValue({ os: 'android', call });
  const { record } = client.player;
  const before = record.diamond;
  await client.show('TaskFactory');
  const isBound = () => dailyList.taskList.find(({ type }) => type === TaskType.binding)?.status === RewardState.claimed;
  expect(isBound()).toBe(false);
  await client.press(client.buttons('前往')[0]);
  await client.settle();
  expect([isBound(), record.diamond - before]).toEqual([true, 100]);
  // AppConfig is shared by the tests, so the app switch is turned off again.
  AppConfig.isApp = false;
  bridge.mockRestore();
});

test('a weekly task brings points, which unlock a reward on the bar', async () => {
  await client.does('wins', 15);
  await client.show('TaskFactory', 1);
  await client.tap('领取');
  await client.press(findAll('StepReward').at(-1));
  await client.settle();
  expect([client.lastSent('WEEKEND_TASK_GET')?.id, client.lastSent('WEEKEND_TASK_PRO_GET')?.id]).toEqual([102, 1]);
  expect(hasDot(client.buttons('每周任务')[0])).toBe(false);
});

test('an achievement is claimed by its kind, has no double badge and does not reveal a won die', async () => {
  // State 1 is what daily and weekly rows badge as doubled, so the first check would fail if
  // achievement rows did the same.
  const die = { id: 1000104, num: 1, state: 1 };
  await client.show('TaskFactory', 2);
  client.tell('ACHIEVE_LIST', { dailytasklist: [{ id: 301, type: 3, status: 1, reward: [die] }] });
  expect(shows('double_Icon.png')).toBe(false);
  await client.tap('领取');
  client.tell('ACHIEVE_GET', { articlelist: [die] });
  // Gives a reveal time to open, without which its absence would prove little.
  await client.pass(300);
  expect([client.lastSent('ACHIEVE_GET')?.id, client.sees('DiceGetPanel')]).toEqual([3, false]);
});
