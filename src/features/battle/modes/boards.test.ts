/*
 * Plays battles on the test server with a whole client attached and checks that both show the same
 * boards. The load of the resources is replaced by a promise that finishLoad resolves, so a test
 * decides how long the loading screen stays. open starts a battle and returns play, which moves
 * the players and the clock in small steps and can run expectBoards after each one.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { Bot } from '../../../../server/battle/bot';
import { modeOf } from '../../../../server/battle/modes';
import type { Table } from '../../../../server/battle/table';
import { bot, clientBoard, combatant, serverBoard } from '../../../../server/battle/testing';
import { logInAs } from '../../../../server/testing';
import { TestClient } from '../../../../test/node/client';
import { enterWatching } from '../../../common';
import { clock } from '../../../engine';
import { app, factories } from '../../../framework';
import { runState } from '../../../model';
import { DiceCollection as D, FightTypeEnum } from '../../../protocol';
import { AppConfig, DataBase } from '../../../tables';
import { FightResources } from '../fightResources';
import { fightData } from '../model/fightData';
import { PVPFightPanel } from '../view';

// Compares the boards of the whole client, animations included, with those of the server.

const lineUps = [
  [D.Sun_Dice, D.Change_Dice, D.Kill_Dice, D.Panda_Dice, D.Summon_Dice],
  [D.Pharaoh_Dice, D.Sakura_Dice, D.Eat_Dice, D.Grow_Dice, D.Joker_Dice],
];

let client: TestClient;
let finishLoad: () => void;
/**
 * Gives each login its own name: boards0, then boards1.
 */
let players = 0;

beforeAll(async () => {
  client = new TestClient();
  await Promise.all(
    (['LoadingFightFactory', 'PVPFactory', 'WatchRoyaleFightFactory'] as const).map((name) => factories.get(name).prepare()),
  );
});

beforeEach(() => {
  // A slow load that never stalls: the loading screen waits for it.
  vi.spyOn(FightResources.prototype, 'load').mockImplementation((onProgress) => {
    const since = clock.now();
    // Progress grows with the clock and would reach 1 after 100 s, so 35 s of loading end at 0.35
    // and the value never stands still.
    const stop = clock.beforeDraw(() => onProgress((clock.now() - since) / 100_000));
    return new Promise((done) => {
      finishLoad = () => {
        // Ends the progress reports before the load counts as done.
        stop();
        done(true);
      };
    });
  });
});

afterEach(async () => {
  factories.disposeAllFactory([]);
  await client.pass(2000);
  vi.restoreAllMocks();
});

/** A battle of rich players who merge all the time, with a boss every few seconds. A bot moves for the client's player too. */
async function open(isWatcher: boolean) {
  const { uid } = await logInAs(client.world, `boards${players++}`);
  const [own, other] = lineUps.map((kinds, seat) => {
    const ids = kinds.map((kind) => DataBase.getTableByName('dice').find(({ type }) => type === kind)!.id);
    // The client's player takes seat 0 in their own battle. For a spectator, both seats go to
    // other ids, 1 and 2.
    return combatant(seat === 0 && !isWatcher ? uid : seat + 1, ids);
  });
  const mode = Object.assign(modeOf(isWatcher ? FightTypeEnum.ROYALE_FIGHT : FightTypeEnum.PVP_FIGHT)!, { countdown: 12_000 });
  const table = client.world.battles.open(mode, [isWatcher ? bot(own) : own, bot(other)], client.servers.time) as Table;
  const [{ side, actor }] = table.seats;
  const helper = new Bot(side, actor, isWatcher ? -1 : 0.8);
  AppConfig.SERVERUID = uid;
  const url = `/battle/${client.world.game.ticket(uid)}`;
  Object.assign(runState, { fight_socket_url: url, fight_table_id: table.id });
  await client.pass(300);
  if (isWatcher) enterWatching({ url, roomid: table.id, wssid: 1, status: 0 });
  else client.start('PVPFactory');

  const play = async (time: number, look = () => {}) => {
    for (let passed = 0; passed < time; passed += 250) {
      // Refilled before every step, so that neither side runs out of points to summon with or
      // loses its lives during the long run.
      for (const one of table.battle.sides) Object.assign(one, { sp: 9000, life: 9 });
      helper.step();
      await client.pass(250);
      // What the last step has sent arrives.
      await new Promise(setImmediate);
      look();
    }
  };
  return { table, play };
}

/** A die whose removal is still playing is already gone on the server. */
function expectBoards({ battle }: Table): void {
  const field = app.uiLayer.children.find((child) => child instanceof PVPFightPanel)!;
  for (const side of fightData.sides) {
    // Marks the cells whose removal is playing, or which hold a die without a level. The same
    // indexes are dropped from both boards, so the remaining cells still pair up.
    const isEnding = side.diceTower.map(({ delAni, diceid, level }) => delAni || (diceid && !level));
    const standing = (_: string, cell: number) => !isEnding[cell];
    expect(clientBoard(side).filter(standing)).toEqual(serverBoard(battle.sides[side.type]).filter(standing));
    const { towers } = side.type === 0 ? field.self : field.oppo;
    // Compares by identity: each tower has to show the very object in the data, as an equal copy
    // would miss later changes.
    expect(towers.every(({ vo }, cell) => vo === side.diceTower[cell])).toBe(true);
  }
}

it.each([
  ['a player', false],
  ['a spectator', true],
])(
  'shows the server’s boards to %s after 35 s of loading, and again after a reconnection',
  async (_, isWatcher) => {
    const { table, play } = await open(isWatcher);
    await play(35_000);
    // Proves that the battle went on during loading; otherwise two nearly empty boards could match
    // without testing much.
    expect(table.battle.sides[1].summons).toBeGreaterThan(5);
    finishLoad();
    await client.pass(300);
    await play(15_000, () => expectBoards(table));

    // Moves the clock on in one jump instead of in steps. The button tapped below is the one for
    // reconnecting.
    clock.advance(13_000);
    await play(5000);
    await client.tap('重新连接');
    await play(10_000, () => expectBoards(table));
  },
  30_000,
);
