/*
 * Runs the automatic play for three line-ups against the server code and checks the answers to the
 * player's moves. A server table is opened for the player and a bot, the battle module connects to
 * it by ticket, and the test lets time pass until the table runs. The replies are then read from a
 * spy on `fsock.update2`, so the test judges what the server answered and not what the strategy
 * sent.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import type { Combatant } from '../../../../server/battle/combatant';
import { modeOf } from '../../../../server/battle/modes';
import type { Table } from '../../../../server/battle/table';
import { seeded } from '../../../../server/random';
import { logInAs } from '../../../../server/testing';
import { TestClient } from '../../../../test/node/client';
import { clock } from '../../../engine';
import { factories } from '../../../framework';
import { fsock, runState } from '../../../model';
import type { Reply } from '../../../protocol';
import { MoveType } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { FightResources } from '../fightResources';
import { CheatManager } from './cheatManager';
import { strategies } from './strategies';

let client: TestClient;
beforeAll(async () => {
  vi.spyOn(FightResources.prototype, 'load').mockResolvedValue(true);
  // The same dice come up every time.
  vi.spyOn(Math, 'random').mockImplementation(seeded(7));
  client = new TestClient();
  await Promise.all([import('../module'), import('../loadingModule')]);
});

/** One of each sort of strategy. */
const lineUps = Object.keys(strategies).slice(0, 3);

it.each(lineUps)('plays the line-up %s with moves that the server accepts', async (lineUp) => {
  // Dropping the commas and the first two ids keeps the names short and still different:
  // 1212,1304,1309,1326,1346 becomes p130913261346.
  const { uid } = await logInAs(client.world, `p${lineUp.replaceAll(',', '').slice(8)}`);
  const dice = lineUp.split(',').map((id) => ({ id: Number(id), level: 10, awaken: 0 }));
  const fighter = { ...(client.world.game.combatant(uid, 0, 0) as Combatant), dice };
  const table = client.world.battles.open(modeOf(0)!, [fighter, { ...fighter, uid: 1, botSkill: 0.5 }], clock.date()) as Table;
  AppConfig.SERVERUID = uid;
  const ticket = client.world.game.ticket(uid);
  Object.assign(runState, { fight_socket_url: `ws://localhost/battle/${ticket}`, fight_table_id: table.id });
  const battle = factories.get('PVPFactory');
  battle.startFactory();
  while (!table.battle.running) await client.pass(100);

  const heard = vi.spyOn(fsock, 'update2');
  CheatManager.startCheat();
  await client.pass(60_000);
  battle.disposeFactory();
  await client.pass(1500);
  const moves = heard.mock.calls.flatMap(([id, message]) => (id === 2004 ? [message as Reply<'CROSS_PVP_SYN_DICE'>] : []));
  heard.mockRestore();
  const own = moves.filter(({ flag }) => !flag);
  // The strategy with jokers plans several moves at once: the board may have changed before the later ones.
  const late = lineUp.includes('1204') ? own.length / 5 : 0;
  // With 100 own moves the jokers may have 20 with a non-zero status, and the other line-ups none.
  expect(own.filter(({ status }) => status).length).toBeLessThanOrEqual(late);
  // A strategy that just buys, or sends nothing, would pass the check above, so at least one other
  // type of move is required.
  expect(own.some(({ type }) => type !== MoveType.summon)).toBe(true);
});
