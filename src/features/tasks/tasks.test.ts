import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { HallCollection } from '../../common';
import { findAll } from '../../dev';
import { factories } from '../../framework';
import { create, type Message } from '../../protocol';
import { AppConfig } from '../../tables';
import { AchieveList, DailyList, dailyList } from './models';

let client: TestClient;

beforeAll(async () => {
  client = new TestClient();
  await Promise.all([
    import('../startup'),
    ...(['SceneFactory', 'HallFactory', 'TaskFactory'] as const).map((name) => factories.get(name).prepare()),
  ]);
  // No offer stands before the tasks.
  client.start('StartFactory');
  await client.until('HallTool');
});

beforeEach(() => {
  client.sent.length = 0;
});

const tasks = (...list: Partial<Message<'Task'>>[]) => list.map((task, id) => ({ id, ...task }));

test('lists what can be claimed first, then the tasks outside of the game, and only those that the host offers', () => {
  const tasklist = tasks(
    {
      type: 5,
      difficulty: 2,
      reward: [
        { id: 7, num: 20 },
        { id: 1000001, num: 500 },
      ] as never,
    },
    { type: 7, difficulty: 9, status: 1 },
    { type: 1000 },
    { type: 999, status: 2 },
  );
  const reply = create('TaskMain', { tasklist: tasklist as never, integralaid: 7, isdouble: 1 });
  const list = new DailyList();
  const order = () => {
    list.setInfo(reply);
    return list.taskList.map(({ id }) => id);
  };
  Object.assign(AppConfig, { OPEN_SHARE: true, BindAccount: true });
  expect(order()).toEqual([1, 2, 0, 3]);
  expect(list.taskList[2].reward.map(({ state }) => state)).toEqual([1, 0]);
  Object.assign(AppConfig, { OPEN_SHARE: false, BindAccount: false });
  expect(order()).toEqual([1, 0]);

  const achievements = new AchieveList();
  const dailytasklist = [
    [2, 1],
    [0, 5],
    [1, 9],
    [0, 3],
  ].map(([status, id]) => ({ status, id }));
  achievements.setInfo(create('DailyTaskMain', { dailytasklist }));
  expect(achievements.achievelist.map(({ id }) => id)).toEqual([9, 3, 5, 1]);
});

test('opens with the day, pays for staying, and reloads each tab that is chosen', async () => {
  client.start('TaskFactory');
  await client.tap('可领取');
  expect([client.timesSent('DALIY_BOX'), client.timesSent('DAILY_LIST')]).toEqual([1, 2]);
  await client.tap('每周任务');
  await client.tap('日常任务');
  expect([client.timesSent('WEEKEND_TASK_INFO'), client.timesSent('DAILY_LIST')]).toEqual([1, 3]);
  factories.get('TaskFactory').disposeFactory();
  client.start('TaskFactory');
  await client.pass(300);
  expect(client.timesSent('DAILY_LIST')).toBe(4);
});

test('a gift that falls due is asked for, and a task leads away from the window', async () => {
  const due = async () => {
    for (let minute = 0; minute < 6; minute++) await client.pass(60_000);
  };
  await due();
  expect(client.timesSent('DAILY_LIST')).toBeGreaterThan(0);
  await client.until('可领取');
  const task = dailyList.taskList.find(({ name }) => name === '升级');
  const tellHall = vi.spyOn(factories.get('HallFactory'), 'dispatchAction');
  findAll('DailyTabContainer')[0].emit('.daily.task.grown', task);
  expect(factories.get('TaskFactory').isStart).toBe(false);
  expect(tellHall).toHaveBeenCalledWith('.scene.function.select', [HallCollection.Function_Hall_Dice, true]);
});
