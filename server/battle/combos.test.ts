/*
 * Checks how combo skills reach the dice, through real tables loaded once before the tests. The
 * first test compares firing intervals with and without a speed skill; the second plays a short
 * battle twice, with and without a luck skill, and compares what the die earned.
 */
import { beforeAll, expect, it } from 'vitest';
import { MoveType } from '../../src/protocol';
import { loadTables } from '../../src/tables/loadTables';
import type { Combatant } from './combatant';
import { move } from './playerCommands';
import { rules } from './rules';
import { bot, combatant, openTable } from './testing';

beforeAll(() => loadTables());

it('speeds up only the dice of active combos, each by the factor of its combo', () => {
  const intervals = (comboSkills: Combatant['comboSkills']) => {
    const player = { ...combatant(1, [1010, 1012, 1302, 1308, 1001]), comboSkills };
    return openTable(0, [player, combatant(2)]).battle.sides[0].kinds.map((kind) => kind.interval);
  };
  const plain = intervals([]);
  const hastened = intervals([{ type: 2, level: 1, combinationskillid: [2007, 2003] }]);
  // Dividing the plain interval by the hastened one gives the factor itself: 50 per mille yields
  // 1.050. Dice 1001 is in neither group, so it stays at 1.000.
  expect(plain.map((interval, slot) => (interval / hastened[slot]).toFixed(3))).toEqual([
    '1.050',
    '1.050',
    '1.075',
    '1.075',
    '1.000',
  ]);
});

it.each([
  ['a battery', 5001, 1107],
  ['a big bomb', 5002, 1301],
  ['a pegasus', 5003, 1325],
])('lets a combo skill, with luck, double the effect of %s', (_, group, diceid) => {
  const gain = (combinationskillid: number[]) => {
    const player = { ...combatant(1, [diceid]), comboSkills: [{ type: 5, level: 1, combinationskillid }] };
    const { battle, seats } = openTable(0, [bot(player, -1), bot(combatant(2), -1)], { random: () => 0 });
    const [side] = battle.sides;
    // Without waves, the monster spawned below is the only target in both runs.
    battle.mode.step = () => {};
    for (const cell of [0, 1]) side.put(cell, side.create(side.kinds[0], 1));
    const before = side.sp;
    side.spawn(10010, 1e6, 0);
    move(seats[0].actor, { type: MoveType.merge, from: 0, to: 1, diceid, to1: -1, diceid1: 0, level: 0 });
    // Drops the merged die's own shots, which would add damage that luck does not double.
    side.cells[1]!.muzzles = [];
    battle.start();
    for (let time = 0; time < 8000; time += rules.step) battle.step();
    return side.sp - before + side.damage;
  };
  expect(gain([group])).toBe(2 * gain([]));
});
