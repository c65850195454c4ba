/*
 * Drives the circle mode by hand: the test spawns, kills and calls judge itself instead of
 * stepping the battle, so its own counts decide how full each ring is.
 */
import { beforeAll, expect, it } from 'vitest';
import { FightTypeEnum } from '../../../src/protocol';
import { loadTables } from '../../../src/tables/loadTables';
import { bot, combatant, openTable } from '../testing';

beforeAll(() => loadTables());

it('sends a boss to the other ring after twenty kills, and defeats a player whose ring is full', () => {
  const players = [1, 2].map((uid) => bot(combatant(uid), -1));
  const { battle } = openTable(FightTypeEnum.CIRCLE_FIGHT, players);
  const [side, rival] = battle.sides;
  const [{ id }] = battle.config.walkers;
  const kill = () => side.hurt(side.spawn(id, 1, 0), 1e9);
  for (let kills = 0; kills < 19; kills++) kill();
  expect(rival.hasBoss).toBe(false);
  kill();
  expect(rival.hasBoss).toBe(true);
  // The boss counts three.
  for (let count = 0; count < 46; count++) rival.spawn(id, 1, 0);
  // 46 walkers of load 1 plus the boss's 3 make 49, one short of the 50 at which judge sets a life
  // to 0.
  battle.mode.judge(battle);
  expect(battle.over).toBe(false);
  rival.spawn(id, 1, 0);
  battle.mode.judge(battle);
  expect([battle.over, side.life > 0, rival.life]).toEqual([true, true, 0]);
});
