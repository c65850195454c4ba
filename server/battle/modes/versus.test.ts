import { beforeAll, expect, it } from 'vitest';
import { loadTables } from '../../../src/tables/node';
import { seeded } from '../../random';
import { bot, combatant, openTable } from '../testing';

beforeAll(() => loadTables());

const onlookers = () =>
  openTable(
    0,
    [1, 2].map((uid) => bot(combatant(uid), -1)),
  );

it('sends a defeated monster on to the opponent, once', () => {
  const table = onlookers();
  const [first, second] = table.battle.sides;
  const settle = () => {
    for (let step = 0; step < 10; step++) table.step();
    return [first.monsters.length, second.monsters.length];
  };
  const [wave] = settle();
  first.hurt(first.monsters[0], 1e9);
  expect(settle()).toEqual([wave - 1, wave + 1]);
  second.hurt(second.monsters.at(-1)!, 1e9);
  expect(settle()).toEqual([wave - 1, wave]);
});

it('leaves seconds between two lost lives', () => {
  const table = onlookers();
  const [side] = table.battle.sides;
  while (side.life === 3) table.step();
  for (let step = 0; step < 12; step++) table.step();
  expect(side.life).toBe(2);
});

it.each([
  ['plain', [1011, 1006, 1001, 1003, 1010]],
  ['legendary', [1319, 1326, 1342, 1320, 1336]],
])('keeps %s dice busy for three to six minutes', (_, dice) => {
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
    expect(battle.seconds).toBeLessThan(390);
    expect(farthest).toBeGreaterThan(400);
  }
});
