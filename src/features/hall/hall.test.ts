import { beforeEach, expect, test, vi } from 'vitest';
import type { TestClient } from '../../../test/node/client';

let client: TestClient;
let engine: typeof import('../../engine');
let framework: typeof import('../../framework');
let model: typeof import('../../model');
let protocol: typeof import('../../protocol');
let find: typeof import('../../dev').findAll;
let texts: typeof import('../../dev').texts;

/** A player of level 3 in the hall: shop, dice, battle and friends are open, events too, the union is not. */
beforeEach(async () => {
  vi.resetModules();
  [engine, framework, model, protocol] = await Promise.all([
    import('../../engine'),
    import('../../framework'),
    import('../../model'),
    import('../../protocol'),
  ]);
  ({ findAll: find, texts } = await import('../../dev'));
  client = new (await import('../../../test/node/client')).TestClient();
  client.start('StartFactory');
  await client.until('HallTool');
  await client.pass(500);
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 3 }] });
  await client.tap('确定');
  await client.pass(500);
});

const tell: TestClient['tell'] = (command, fields) => client.tell(command, fields);

const page = () => find('SceneFrame')[0].child('')!.children as import('../../common').BaseScenePanel[];
const shownTypes = () => page().map(({ type }) => type);

test('a page follows the finger from 60 pixels on and turns beyond a quarter, past locked ones', async () => {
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
  // So short a way is still a tap, on the league.
  await client.tap('关闭');
  await client.pass(500);
  expect(await swipe(-30, -60)).toBe(-60);
  expect(await swipe(-60, -180)).toBe(-180);
  expect(shownTypes()).toEqual([2]);
  userInfo.activitylocklv = userInfo.unionlocklv = 50;
  await swipe(-60, -181);
  expect(shownTypes()).toEqual([5]);
  // Nothing lies behind the last page.
  expect(await swipe(-60, -300)).toBe(0);
  expect(shownTypes()).toEqual([5]);
  // Scrolling is no swiping.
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

  // Gold without trophies: the chain goes on all the same, and only once.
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

  // The same result is not celebrated again, nor is a lost one.
  end();
  expect(client.sees('CoinItem')).toBe(false);
  tell('CROSS_PVP_RESULT', { life: 0, tolife: 2 });
  end();
  expect(client.count('CoinItem')).toBe(5);
  await client.pass(2000);
  end();
  expect(client.sees('CoinItem')).toBe(false);
  expect(offer).toHaveBeenCalledTimes(1);

  // No battle is covered; its end makes up for it, whatever kind it was.
  const battle = factories.get('CircleFightFactory');
  battle.isStart = true;
  tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 5 }] });
  await client.pass(500);
  expect(shown()).toEqual([]);
  battle.isStart = false;
  factories.dispatchAllFactory('.circle.fight.end');
  await client.pass(500);
  expect(shown()).toEqual(['UserLevelUpPanel']);
});

test('a chest unlocks, can be bought for what is left of its time, and opens', async () => {
  const { chestList, userInfo, send } = model;
  const slots = () => find('TimeTreasureElement').reverse();
  const { tap } = await import('../../dev');
  const player = client.world.game.realm.players().find(({ uid }) => uid === userInfo.serveruid)!;
  const { winChest } = await import('../../../server/game/chests');
  winChest(player, () => 0);
  send('USER_CHEST_LIST');
  await client.pass(1500);
  tap(slots()[0]);
  await client.tap('开始解锁');
  await client.pass(500);
  const [chest] = chestList.list;
  expect(chest.state).toBe(1);

  const { priceOf } = await import('../fightpage/chestPanels');
  const priceAt = (time: number) => priceOf({ time, treasure: { money: 3600 } } as typeof chest);
  expect([5401, 3600, 1].map(priceAt)).toEqual([2, 1, 1]);

  // When the time is up the client asks the server, whose clock decides.
  player.part<{ opensAt: number }[]>('chests', () => [])[0].opensAt = 0;
  chest.time = 1;
  client.sent.length = 0;
  await client.pass(2500);
  expect(client.sent.filter((id) => id === protocol.commands.USER_CHEST_LIST.id)).toHaveLength(1);
  await client.tap('可领取');
  await client.until('LotteryPanel');
  await client.pass(500);
  expect(chestList.list[0].articleid).toBe(0);
});

test('the flag on the battle button counts what a win has added', async () => {
  const flag = () => texts(find('pvpGrid')[0]).find((text) => /^\d+\/\d+$/.test(text));
  expect(flag()).toMatch(/^0\//);
  const outcome = { fighttype: 0, won: true, crowns: 3, lives: 3, rounds: 1, summons: 1, bosses: 0 };
  client.world.game.finish(client.player.uid, outcome as import('../../../server/battle/table').Outcome);
  await client.pass(300);
  expect(flag()).toMatch(/^[1-9]/);
});

test('the button of battles together is locked, counts its tries, and then sells new ones', async () => {
  const shown = (key: string, value: number) => {
    tell('USER_INFO_SYN', { intlist: [{ key, value }] });
    return texts(find('CoopEntry')[0]);
  };
  model.userInfo.coordinationlv = 9;
  expect(shown('coordinationtime', 2)).toEqual(['等级达到9级开启']);
  model.userInfo.coordinationlv = 3;
  expect(shown('coordinationtime', 1)).toEqual(['协同', '1/5']);
  expect(shown('coordinationtime', 0)).toEqual(['重置次数', `${model.userInfo.coordinationdiamond}`]);
  await client.tap('CoopEntry');
  expect(await client.sentBy(() => client.tap('确定'))).toContain('BUY_COOP_TIMES');
});
