import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Table } from '../../../server/battle/table';
import { Alert } from '../../common';
import { texts } from '../../dev';
import { type Node, pointer } from '../../engine';
import { app, factories } from '../../framework';
import { fsock } from '../../model';
import { create, decodeRequest } from '../../protocol';
import { AppConfig, ConstCollection } from '../../tables';
import { fightData } from './model/fightData';
import { PVPFightResultPanel } from './result/resultPanel';
import { battleground, FieldDouble } from './testing';
import { WaitOtherPanel } from './waitOtherPanel';

vi.mock('./view', () => ({ PVPFightPanel: FieldDouble }));

let ground: Awaited<ReturnType<typeof battleground>>;
beforeEach(async () => {
  ground = await battleground();
});
afterEach(() => {
  ground.battle.disposeFactory();
  vi.restoreAllMocks();
});

const isLocked = () => app.lockLayer.width > 0;
const resultPanel = () => app.uiLayer.children.find((child) => child instanceof PVPFightResultPanel) as PVPFightResultPanel;
const alertOf = (text: string) =>
  ground.windows().find((panel): panel is Alert => panel instanceof Alert && panel.message.text === text);
const press = (node: Node | undefined) => {
  const { x, y } = node!.toStage(5, 5);
  pointer.down(x, y);
  pointer.up(x, y);
};

async function enterBattle() {
  const { battle, pass, finishLoad } = ground;
  battle.startFactory();
  await pass(200);
  finishLoad();
  await pass(1000);
  return FieldDouble.last;
}

it('leads from the hand-over through loading into the running battle, to its result and out of it', async () => {
  const { battle, pass, finishLoad } = ground;
  battle.startFactory();
  expect(isLocked()).toBe(true);
  await pass(200);
  expect(isLocked()).toBe(false);
  expect(factories.find('LoadingFightFactory')!.isStart).toBe(true);
  expect(FieldDouble.last.told).toEqual([]);

  finishLoad();
  await pass(1000);
  const { told, self, btnBuy } = FieldDouble.last;
  expect(factories.find('LoadingFightFactory')!.isStart).toBe(false);
  expect(ground.windows().some((panel) => panel instanceof WaitOtherPanel)).toBe(false);
  expect(told.slice(0, 3)).toEqual(['init', 'createChat', 'setBaseInfo']);
  expect(told).toContain('update');

  const { sp } = fightData.self;
  expect(fightData.cost).toBe(10);
  press(btnBuy);
  expect(fightData.self.sp).toBe(sp);
  await pass(50);
  const cell = fightData.self.diceTower.findIndex(({ diceid }) => diceid);
  expect(fightData.self.diceTower[cell]).toMatchObject({ level: 1, open: true });
  expect(self.towers[cell].refreshGrid).toHaveBeenCalled();
  expect(fightData.cost).toBe(20);

  press(FieldDouble.last.btnGiveUp);
  await pass(200);
  press(alertOf('是否投降放弃比赛？')?.buttons.confirm);
  await pass(200);
  expect(!!resultPanel()).toBe(true);
  const updates = told.filter((name) => name === 'update').length;
  await pass(500);
  expect(told.filter((name) => name === 'update')).toHaveLength(updates);
});

it('lets go of everything at whatever stage it closes', async () => {
  const { battle, pass, finishLoad } = ground;
  const ends = vi.spyOn(factories, 'dispatchAllFactory');
  const steps: Record<string, () => unknown> = {
    connecting: () => {},
    entering: () => pass(50),
    loading: () => pass(150),
    'waiting for the server': finishLoad,
    fighting: () => pass(1000),
    'asking to give up': () => press(FieldDouble.last.btnGiveUp),
  };
  for (const stage of Object.keys(steps)) {
    battle.startFactory();
    for (const step of Object.keys(steps)) {
      await steps[step]();
      if (step === stage) break;
    }
    battle.disposeFactory();
    battle.disposeFactory();
    const left = {
      stage,
      views: [app.uiLayer, app.topLayer, app.moveLayer, app.hpLayer].flatMap((layer) => layer.children.map(String)),
      open: [...factories.open.keys()],
      isConnected: fsock.isConnect(),
      isFighting: ConstCollection.fight_state,
      panel: FieldDouble.last.destroyed,
    };
    const nothing = { views: [], open: [], isConnected: false, isFighting: false, panel: true };
    expect(left).toEqual({ stage, ...nothing });
    await pass(3000);
    expect([stage, isLocked(), ground.windows().length]).toEqual([stage, false, 0]);
  }
  expect(ends.mock.calls.filter(([type]) => type === '.pvp.fight.end')).toHaveLength(Object.keys(steps).length);
});

it('tells of a refused entry, and of one that nobody answers, and frees those who wait', async () => {
  const { battle, pass, connections } = ground;
  const broadcasts = vi.spyOn(factories, 'dispatchAllFactory');
  const freed = () => broadcasts.mock.calls.filter(([type]) => type === '.close.match.game').length;
  ConstCollection.fight_table_id = 999;
  battle.startFactory();
  await pass(200);
  expect([battle.isStart, isLocked(), freed()]).toEqual([false, false, 1]);
  expect(texts()).toContain('战斗已结束');

  battle.startFactory();
  connections.at(-1)!.silent = true;
  await pass(9000);
  expect([battle.isStart, isLocked()]).toEqual([true, true]);
  await pass(2000);
  expect([battle.isStart, isLocked(), freed()]).toEqual([false, false, 2]);
});

it('shows a result that came while the battle was loading', async () => {
  const { battle, pass, finishLoad, world } = ground;
  battle.startFactory();
  await pass(200);
  const table = world.battles.of(AppConfig.SERVERUID) as Table;
  table.battle.end();
  table.settle();
  await pass(200);
  expect(!!resultPanel()).toBe(false);
  finishLoad();
  await pass(500);
  expect(!!resultPanel()).toBe(true);
  expect(factories.find('LoadingFightFactory')!.isStart).toBe(false);
});

it('leaves a silent connection and enters the battle again on a new one', async () => {
  const { pass, connections } = ground;
  const field = await enterBattle();
  press(field.btnBuy);
  await pass(100);
  connections[0].silent = true;
  await pass(9000);
  expect(fsock.isConnect()).toBe(true);
  await pass(4000);
  const alert = alertOf('与服务器断开连接');
  const updates = () => field.told.filter((name) => name === 'update').length;
  const before = updates();
  await pass(500);
  expect(updates()).toBe(before);

  press(alert?.buttons.confirm);
  await pass(500);
  expect(fightData.self.diceTower.filter(({ diceid }) => diceid)).toHaveLength(1);
  expect(updates()).toBeGreaterThan(before);
  expect(ConstCollection.fight_relink).toBe(false);
});

it('joins a battle that went on without this client', async () => {
  const { battle, pass, finishLoad } = ground;
  await enterBattle();
  battle.disposeFactory();
  await pass(500);
  battle.startFactory();
  await pass(200);
  expect(fightData.offline).toBe(1);
  finishLoad();
  await pass(500);
  expect(fightData.offline).toBe(0);
  expect(FieldDouble.last.told.filter((name) => name === 'update').length).toBeGreaterThan(0);
});

it('drags a die under the finger, asks for the merge on release, and gives up a die that changes meanwhile', async () => {
  const { pass } = ground;
  const field = await enterBattle();
  const { self } = field;
  const { diceTower, dices } = fightData.self;
  fightData.self.setDice(diceTower[2], dices[0].id, 1, 0);
  fightData.self.setDice(diceTower[4], dices[0].id, 1, 0);
  const sent = vi.spyOn(fsock, 'send');
  const requests = () => sent.mock.calls.map(([frame]) => decodeRequest(frame).message);
  const middle = (cell: number) => self.towers[cell].toStage(38, 38);
  for (const cell of [2, 4]) {
    const grid = self.towers[cell];
    grid.on('down', (touch) => field.emit('.start.move.dice', grid, touch));
  }

  const from = middle(2);
  const to = middle(4);
  pointer.down(from.x, from.y);
  pointer.move(to.x, to.y);
  expect(app.moveLayer.children).toEqual([self.towers[2].dice]);
  expect(self.towers[2].dice).toMatchObject({ x: to.x - 38, y: to.y - 38 - 20 });
  pointer.up(to.x, to.y);
  expect(requests()).toMatchObject([{ type: 1, from: 2, to: 4 }]);

  pointer.down(to.x, to.y);
  expect(field.told.at(-1)).toBe('startMove');
  fsock.update2(2004, create('Synfightdicereceive', { type: 1, from: 2, to: 4, diceid: dices[1].id, level: 2 }));
  expect(field.told).toContain('stopMove');
  pointer.move(from.x, from.y);
  pointer.up(from.x, from.y);
  expect(requests()).toHaveLength(1);
  await pass(50);
});
