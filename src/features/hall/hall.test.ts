import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { TestClient } from '../../../test/node/client';

let client: TestClient;
let engine: typeof import('../../engine');
let framework: typeof import('../../framework');
let model: typeof import('../../model');
let find: typeof import('../../dev').findAll;

/** A player of level 3 in the hall: shop, dice, battle and friends are open, events too, the union is not. */
beforeEach(async () => {
  vi.resetModules();
  [engine, framework, model] = await Promise.all([import('../../engine'), import('../../framework'), import('../../model')]);
  ({ findAll: find } = await import('../../dev'));
  client = new (await import('../../../test/node/client')).TestClient();
  client.start('StartFactory');
  await client.until('HallTool');
  await client.pass(500);
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 3 }] });
  await client.tap('确定');
  await client.pass(500);
});

const tell: TestClient['tell'] = (command, fields) => client.tell(command, fields);

const page = () => find('SceneFrame')[0].findChild('')!.children as import('../../common').BaseScenePanel[];
const shownTypes = () => page().map(({ type }) => type);

test('a page follows a swipe after 60 pixels, turns after a quarter of the screen and skips locked pages', async () => {
  const { pointer } = engine;
  const { userInfo } = model;
  expect(shownTypes()).toEqual([2]);
  const swipe = async (...ways: number[]) => {
    pointer.down(400, 700);
    for (const way of ways) pointer.move(400 + way, 700);
    const x = page().find(({ type }) => type === shownTypes()[0])!.x;
    pointer.up(400 + ways.at(-1)!, 700);
    await client.pass(350);
    return x;
  };
  expect(await swipe(-59)).toBe(0);
  expect(await swipe(-30, -60)).toBe(-60);
  expect(await swipe(-60, -180)).toBe(-180);
  expect(shownTypes()).toEqual([2]);
  userInfo.activitylocklv = userInfo.unionlocklv = 50;
  await swipe(-60, -181);
  expect(shownTypes()).toEqual([5]);
  // Nothing lies behind the last page.
  expect(await swipe(-60, -300)).toBe(0);
  expect(shownTypes()).toEqual([5]);
  // A vertical scroll does not turn the page.
  pointer.down(300, 700);
  pointer.move(340, 750);
  pointer.move(500, 750);
  expect(page()[0].x).toBe(0);
  pointer.up(500, 750);
});

test('after a battle everything is shown once: rewards, then rank, then level, then the offer', async () => {
  const { factories } = framework;
  const { userInfo } = model;
  const offer = vi.spyOn(factories.get('GradeGrowthFactory'), 'startFactory').mockReturnValue();
  const end = () => factories.dispatchAllFactory('.mirror.fight.end');
  const changes = (rank: number, level: number) => {
    userInfo.upDic.set('rank', rank - userInfo.rank).set('level', level - userInfo.level);
    Object.assign(userInfo, { rank, level });
  };
  const screens = ['UserRankUpPanel', 'UserRankDownPanel', 'UserLevelUpPanel'];
  const shown = () => screens.filter(client.sees);

  // Gold without trophies: the chain runs all the same, and only once.
  changes(2, 4);
  tell('SHOP_PUSH_UPGRADEPACK', {});
  tell('CROSS_PVP_RESULT', { life: 2, award: [{ id: 1000001, num: 50 }] });
  end();
  expect(client.count('CoinItem')).toBe(10);
  await client.pass(1500);
  tell('USER_INFO_SYN', { longlist: [{ key: 'gold', value: 5000 }] });
  expect(shown()).toEqual([]);
  await client.pass(500);
  expect(shown()).toEqual(['UserRankUpPanel']);
  expect(client.sees('确定')).toBe(false);
  await client.tap('确定');
  expect(shown()).toEqual(['UserLevelUpPanel']);
  expect(offer).not.toHaveBeenCalled();
  await client.tap('确定');
  await client.pass(500);
  expect(shown()).toEqual([]);
  expect(offer).toHaveBeenCalledTimes(1);

  // A result is celebrated only once, whether the battle was won or lost.
  end();
  expect(client.sees('CoinItem')).toBe(false);
  tell('CROSS_PVP_RESULT', { life: 0, tolife: 2 });
  end();
  expect(client.count('CoinItem')).toBe(5);
  await client.pass(2000);
  end();
  expect(client.sees('CoinItem')).toBe(false);
  expect(offer).toHaveBeenCalledTimes(1);

  // Nothing covers a battle; what came up meanwhile is shown when it ends, whatever its kind.
  model.runState.fight_state = true;
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 5 }] });
  await client.pass(500);
  expect(shown()).toEqual([]);
  model.runState.fight_state = false;
  factories.dispatchAllFactory('.circle.fight.end');
  await client.pass(500);
  expect(shown()).toEqual(['UserLevelUpPanel']);

  // A level reached in the hall is shown at once.
  await client.tap('确定');
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 6 }] });
  await client.pass(500);
  expect(shown()).toEqual(['UserLevelUpPanel']);
});

test('after a battle a mini-game host shows its customer service again, whether or not it can record', async () => {
  const { AppConfig } = await import('../../tables');
  const page = globalThis as { kfShow?: () => void };
  page.kfShow = vi.fn();
  onTestFinished(() => void delete page.kfShow);
  AppConfig.device.miniGame = true;
  framework.factories.dispatchAllFactory('.mirror.fight.end');
  expect(page.kfShow).toHaveBeenCalledTimes(1);
});

test.each([
  ['a battle', () => framework.factories.dispatchAllFactory('.mirror.fight.end')],
  [
    'a choice of dice that is called off',
    async () => {
      const { game } = client.world;
      Object.assign(model.runState, { fight_table_id: 999, fight_socket_url: `/battle/${game.ticket(client.player.uid)}` });
      client.start('BanDiceFactory');
      await client.tap('退出战斗');
    },
  ],
])('a log-in that leads into %s shows its notices when the player is back', async (_, comeBack) => {
  const { factories } = framework;
  const notices = vi.spyOn(factories.get('LoginNotifyFactory'), 'startFactory');
  factories.get('HallFactory').disposeFactory();
  tell('RELINK_FIGHT_GAME', { id: 7 });
  client.start('HallFactory');
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 4 }] });
  await client.pass(500);
  expect([notices.mock.calls.length, client.sees('UserLevelUpPanel')]).toEqual([0, false]);
  await comeBack();
  await client.tap('确定');
  await client.pass(500);
  expect(notices).toHaveBeenCalledTimes(1);
});

test('inviting a friend goes on when another invitation is withdrawn, and gives way to one that arrives', async () => {
  client.start('InviteFightFactory', 0, 5);
  tell('FRIEND_INVITE_PUSH', { type: 1 });
  await client.until('btnMatch');
  tell('FRIEND_INVITE_PUSH', { uid: 5, id: 9, playername: 'Ann' });
  await client.until('ReceiveFightPanel');
  await client.pass(500);
  expect(client.sees('btnMatch')).toBe(false);
});
