/*
 * Plays each listed battle mode from start to end against a test server, through the button taps
 * and pointer drags that a player would use. `enterBattle` seats a new player and the bots, points
 * the client's configuration at their table and starts the mode's module. `play` then makes at
 * most one summon and one merge per time step until the statistics button shows. The tests share
 * one client, whose `pass` moves the time on, so each battle has to be cleared away before the
 * next one begins.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { Combatant } from '../../../server/battle/combatant';
import { modeOf } from '../../../server/battle/modes';
import type { Table } from '../../../server/battle/table';
import { player } from '../../../server/testing';
import { TestClient } from '../../../test/node/client';
import { tap } from '../../dev';
import { pointer } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { AppConfig, ConstCollection, FIGHT_TYPES } from '../../tables';
import { FightResources } from '../battle/fightResources';
import { fightData } from '../battle/model/fightData';
import { cansyn } from '../battle/model/rules';
import { PVPFightPanel } from '../battle/view';

const statistics = '战斗统计';
const modes = { coop: 1, mirror: 2, arena: 3, circle: 5, survival: 6, 'open fire': 9, single: 100, 'world boss': 102 };

let client: TestClient;
let players = 0;

beforeAll(async () => {
  client = new TestClient();
  await import('../battle/loadingModule');
});

beforeEach(() => {
  vi.spyOn(console, 'info').mockReturnValue();
  vi.spyOn(FightResources.prototype, 'load').mockResolvedValue(true);
});

// Disposes of whatever a failed test has left open, then lets 2000 ms pass so that delayed work
// runs out before the next battle.
afterEach(async () => {
  vi.restoreAllMocks();
  factories.disposeAllFactory([]);
  await client.pass(2000);
});

const field = () => app.uiLayer.children.find((child) => child instanceof PVPFightPanel) as PVPFightPanel;
const table = () => client.world.battles.of(AppConfig.SERVERUID) as Table;

/** Opens a battle against bots, whatever its event asks for first. */
async function enterBattle(fighttype: number) {
  const { game, battles } = client.world;
  const { uid } = await player(client.world, `mode${players++}`);
  const combatant = game.combatant(uid, 0, 0) as Combatant;
  const mode = modeOf(fighttype)!;
  // The player takes one seat and bots take the others, so a mode with a single seat gets none.
  const bots = Array.from({ length: mode.seats - 1 }, () => game.opponent(combatant, fighttype));
  const { id } = battles.open(mode, [combatant, ...bots], client.servers.time);
  // `table` finds the battle by this uid, so it has to be set before the waiting loop below.
  AppConfig.SERVERUID = uid;
  Object.assign(ConstCollection, { fight_socket_url: `/battle/${game.ticket(uid)}`, fight_table_id: id });
  const battle = factories.get(FIGHT_TYPES[fighttype].module as ModuleName);
  await battle.prepare();
  battle.startFactory();
  // Gives up after 20,000 ms, which is 200 steps of 100, and returns even if the battle is not
  // running by then.
  for (let time = 0; !table()?.battle.running && time < 20_000; time += 100) await client.pass(100);
  return battle;
}

/** Summons whenever there is SP, and merges when the board is full. */
function play() {
  const { diceTower, sp } = fightData.self;
  if (fightData.cost <= sp) tap(field().btnBuy);
  // Merging begins with 12 occupied cells out of 15; below that the function only summons.
  if (diceTower.filter(({ diceid }) => diceid).length < 12) return;
  const from = diceTower.find((cell) => diceTower.some((other) => cansyn(cell, other) > 0));
  const to = from && diceTower.find((cell) => cansyn(from, cell) > 0);
  if (!from || !to) return;
  const [start, end] = [from, to].map(({ id }) => field().self.towers[id].toStage(38, 38));
  pointer.down(start.x, start.y);
  pointer.move(end.x, end.y);
  pointer.up(end.x, end.y);
}

it.each(Object.entries(modes))(
  'plays a whole battle: %s',
  async (_, fighttype) => {
    const ends = vi.spyOn(factories, 'dispatchAllFactory');
    const battle = await enterBattle(fighttype);
    expect(field().self.towers).toHaveLength(15);
    // Keeps the highest count seen, because the monsters may be gone again by the time the battle
    // is over.
    let most = 0;
    for (let time = 0; !client.sees(statistics) && time < 900_000; time += 250) {
      await client.pass(250);
      play();
      most = Math.max(most, field().monsterSp.children.length);
    }
    expect(most).toBeGreaterThan(2);
    await client.tap('确定');
    await client.pass(2000);
    expect(battle.isStart).toBe(false);
    expect(ends).toHaveBeenCalledWith(FIGHT_TYPES[fighttype].endAction);
    const layers = [app.uiLayer, app.effectLayer, app.hpLayer, app.moveLayer, app.topLayer];
    expect(layers.map((layer) => layer.children.length)).toEqual([0, 0, 0, 0, 0]);
  },
  60_000,
);
