import { beforeAll, expect, test, vi } from 'vitest';
import { grant } from '../../../server/game/items';
import { player as newPlayer } from '../../../server/testing';
import { TestClient, TestServers } from '../../../test/node/client';
import { areaOf, findAll, tap } from '../../dev';
import { pointer } from '../../engine';
import { app, factories } from '../../framework';
import { diceList, userInfo } from '../../model';
import { AppConfig } from '../../tables';
import { fightData } from '../battle/model/fightData';
import type { FightDiceTabContainer } from '../dice/lineup/fightDiceTab';
import { enterBattle } from '../match/enterBattle';
import type { TutorFightGraphWorker } from './robot/fightGraphWorker';
import { TutorBase } from './tutorBase';

let client: TestClient;
const guide = factories.get('TutorFactory');

beforeAll(async () => {
  client = new TestClient(new TestServers({ guide: true }));
  client.start('StartFactory');
  await client.until('HallTool');
});

const player = () => client.world.game.realm.player(userInfo.serveruid)!;
const view = () => app.tutorLayer.children.find((child) => child instanceof TutorBase);
const middle = { x: 360, y: 640 };

/** Touches what the guide points at, or drags from one thing to the other. Where it only waits, a window may want a tap. */
function obey(): void {
  const step = view();
  if (!step?.touchable) {
    tap('确定');
    return;
  }
  const [from = middle, to = from] = step.targets.map((target) => {
    const { x, y, width, height } = areaOf(target);
    return { x: x + width / 2, y: y + height / 2 };
  });
  pointer.down(from.x, from.y);
  pointer.move(to.x, to.y);
  pointer.up(to.x, to.y);
}

/** Follows the guide until it has nothing more to show; answers the steps that were seen. */
async function follow(): Promise<number[]> {
  const steps: number[] = [];
  for (let time = 0; AppConfig.TUTOR_STEP !== -1; time += 300) {
    if (time > 900_000) throw new Error(`The guide stays at step ${AppConfig.TUTOR_STEP}`);
    if (steps.at(-1) !== AppConfig.TUTOR_STEP) steps.push(AppConfig.TUTOR_STEP);
    obey();
    await client.pass(300);
  }
  return steps;
}

/** Logs in with that much done. */
function comeBack(noviceguidance: string): void {
  guide.disposeFactory();
  AppConfig.TUTOR_STEP = -1;
  userInfo.noviceguidance = noviceguidance;
  userInfo.init();
  guide.startFactory();
}

test('whoever comes back goes on at the beginning of the lesson, or is done with it', () => {
  const cases = {
    5: [0, '5'],
    40: [38, '40'],
    50: [48, '50'],
    55: [-1, '999'],
    '999,1003': [-1, '999,1999'],
    '999,1999,2999': [-1, '999,1999,2999'],
  };
  for (const [stored, expected] of Object.entries(cases)) {
    comeBack(stored);
    expect([AppConfig.TUTOR_STEP, userInfo.noviceguidance]).toEqual(expected);
  }
  // Somebody who has put other dice into the line-up knows the game already.
  const { diceidlist } = diceList.getGroupById(diceList.fightid)!;
  diceidlist.reverse();
  comeBack('5');
  expect([AppConfig.TUTOR_STEP, userInfo.noviceguidance]).toEqual([-1, '999']);
  diceidlist.reverse();
  comeBack('');
  expect(AppConfig.TUTOR_STEP).toBe(0);
});

test('a new player wins the first battle, opens a chest and puts what was in it into the line-up', async () => {
  expect(AppConfig.TUTOR_STEP).toBe(0);
  const steps = await follow();
  expect(steps).toEqual(steps.toSorted((a, b) => a - b));
  expect(diceList.getGroupById(diceList.fightid)?.diceidlist).toContain(1012);
  expect(userInfo).toMatchObject({ score: 31, gold: 1052, nowexp: 52 });
  expect(player().record.noviceguidance).toBe('999');
}, 60_000);

/** Later the player has grown, and has seen all news. */
async function grow(record: Partial<ReturnType<typeof player>['record']>, ...items: { id: number; num: number }[]) {
  Object.assign(player().record, record);
  grant(player(), items, () => 0.5);
  client.world.game.settle(player());
  await client.pass(500);
  for (; findAll('LotteryPanel').length; await client.pass(300)) if (!tap('跳过')) tap('确定');
  app.topEffectLayer.clear();
  for (const manager of [app.popUpManager, app.toppopUpManager]) manager.removeChildrens();
  factories.get('MatchFactory').disposeFactory();
}

const turnTo = async (page: number) => {
  factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', page);
  await client.pass(1000);
};
async function begins(): Promise<void> {
  for (let time = 0; AppConfig.TUTOR_STEP === -1 && time < 20_000; time += 100) await client.pass(100);
}

test('the first upgrade leads to what critical hits do', async () => {
  await grow({}, { id: 1000101, num: 10 });
  await turnTo(1);
  const [tab] = findAll('FightDiceTabContainer') as FightDiceTabContainer[];
  tap(tab.myDiceList.find(({ vo }) => vo?.diceid === 1001)!.icon);
  await client.tap('升级');
  await begins();
  expect(await follow()).toEqual([2000, 2001, 2002, 2003, 2004]);
});

test('the first battle with a partner ends at the chest that both have earned', async () => {
  await grow({ level: 3, keynum: 10 });
  await turnTo(2);
  client.start('MatchFactory', 1);
  await client.tap('btnMatch');
  await begins();
  expect(await follow()).toEqual([1000, 1001, 1002, 1003, 1004, 1005, 1006]);
  expect(player().record).toMatchObject({ noviceguidance: '999,2999,1999' });
}, 60_000);

test('against the robot the first dice come where they help, and the first merge makes another kind', async () => {
  await grow({});
  const { uid, match } = await newPlayer(client.world, 'robot');
  const { data } = await match('type=0&state=0&groupid=0&robot=1');
  AppConfig.SERVERUID = uid;
  AppConfig.TUTOR_STEP = 60;
  enterBattle(0, data);
  const robot = factories.get('TutorFightFactory');
  // The guide holds the battle up twice.
  const held = vi.fn();
  robot.actions.on('.tutor.next', {}, held);
  while (!held.mock.calls.length) await client.pass(100);
  robot.graphWorker<TutorFightGraphWorker>('TutorFightGraphWorker')!.addBoss();
  while (held.mock.calls.length < 2) await client.pass(100);
  AppConfig.TUTOR_STEP = -1;
  robot.graphWorker<TutorFightGraphWorker>('TutorFightGraphWorker')!.endBossAni();
  await client.pass(500);

  for (let summon = 0; summon < 4; summon++) {
    tap('btnBuy');
    await client.pass(200);
  }
  const { dices, diceTower } = fightData.self;
  const board = diceTower.flatMap(({ id, diceid }) => (diceid ? [[id, dices.findIndex((die) => die.id === diceid)]] : []));
  expect(board).toEqual([
    [0, 3],
    [6, 0],
    [8, 0],
    [12, 4],
  ]);
  robot.disposeFactory();
  await client.pass(1000);
});
