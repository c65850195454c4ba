/*
 * Checks the versus rules on whole tables: monsters passed between paths, lost lives, the draw of
 * bosses, a bot's merges and the length of a battle. Most tests step a table until the rule shows;
 * the boss test only draws.
 */
import { beforeAll, expect, it } from 'vitest';
import { loadTables } from '../../../src/tables/loadTables';
import { seeded } from '../../random';
import { bot, combatant, openTable } from '../testing';

beforeAll(() => loadTables());

const onlookers = () =>
  openTable(
    0,
    [1, 2].map((uid) => bot(combatant(uid), -1)),
  );

it('sends a defeated monster on to the opponent, but not back', () => {
  const table = onlookers();
  const [first, second] = table.battle.sides;
  // A defeated monster first waits at the rival's gate, so the counts are read only after some
  // steps.
  const settle = () => {
    for (let step = 0; step < 10; step++) table.step();
    return [first.monsters.length, second.monsters.length];
  };
  const [wave] = settle();
  first.hurt(first.monsters[0], 1e9);
  expect(settle()).toEqual([wave - 1, wave + 1]);
  // The last monster is the guest, queued behind the wave. Guests are not marked as travellers, so
  // its death adds nothing to the first path.
  second.hurt(second.monsters.at(-1)!, 1e9);
  expect(settle()).toEqual([wave - 1, wave]);
});

it('never takes two lives from a player within a few seconds', () => {
  const table = onlookers();
  const [side] = table.battle.sides;
  while (side.life === 3) table.step();
  // Each leak throws the other monsters back to 0.6 of their distance, say from 1000 to 600, which
  // keeps the next ones from leaking within these steps.
  for (let step = 0; step < 12; step++) table.step();
  expect(side.life).toBe(2);
});

it('draws most bosses from the league of the weaker player', () => {
  const bossesAt = (...ranks: number[]) => {
    const { battle } = openTable(
      0,
      ranks.map((rank, uid) => ({ ...bot(combatant(uid), -1), rank })),
    );
    const drawn = Array.from({ length: 400 }, () => battle.nextBoss());
    // If draws are even, a usual boss among six comes about 60 times in 400 and a rare one about 6
    // times, so 40 separates them.
    return battle.config.bosses.flatMap(({ id }) => (drawn.filter((one) => one === id).length > 40 ? id : []));
  };
  // Rank 5 decides here: floor((5 - 1) / 5) is league 0, the first three bosses. Rank 6 is already
  // in league 1.
  expect(bossesAt(5, 20)).toEqual([10021, 10022, 10023]);
  expect(bossesAt(6, 6)).toEqual([10021, 10022, 10023, 10024, 10025, 10026]);
  expect(bossesAt(20, 20)).toEqual([10023, 10024, 10025, 10026, 10027]);
});

it('lets a bot without SP merge its dice when none of them shoots', () => {
  const table = openTable(0, [bot(combatant(1, [1101, 1302])), bot(combatant(2))]);
  const [side] = table.battle.sides;
  for (const cell of [0, 1]) side.put(cell, side.create(side.kinds[0], 1));
  // Below the price a summon is refused, so the merged die stays alone on the board.
  side.sp = 0;
  for (let step = 0; step < 20; step++) table.step();
  expect(side.cells.flatMap((die) => die?.level ?? [])).toEqual([2]);
});

it.each([
  ['plain', [1011, 1006, 1001, 1003, 1010]],
  ['legendary', [1319, 1326, 1342, 1320, 1336]],
])('lasts three to six and a half minutes with %s dice', (_, dice) => {
  for (const seed of [1, 2, 3]) {
    const table = openTable(
      0,
      [1, 2].map((uid) => bot(combatant(uid, dice), 0.5)),
      { random: seeded(seed) },
    );
    const { battle } = table;
    let farthest = 0;
    while (!table.over) {
      table.step();
      if (battle.round <= 2)
        farthest = Math.max(farthest, ...battle.sides.flatMap(({ monsters }) => monsters.map((one) => one.distance)));
    }
    expect(battle.seconds).toBeGreaterThan(180);
    // By 390 seconds the overtime factor on health is 2 ** ((390 - 310) / 20) = 16.
    expect(battle.seconds).toBeLessThan(390);
    expect(farthest).toBeGreaterThan(400);
  }
});
