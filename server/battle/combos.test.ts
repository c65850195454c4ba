import { beforeAll, expect, it } from 'vitest';
import { loadTables } from '../../src/tables/node';
import type { Combatant } from './combatant';
import { combatant, openTable } from './testing';

beforeAll(() => loadTables());

it('hastens only the dice of an active group, each by the coefficient of its own group', () => {
  const intervals = (comboSkills: Combatant['comboSkills']) => {
    const player = { ...combatant(1, [1010, 1012, 1302, 1308, 1001]), comboSkills };
    return openTable(0, [player, combatant(2)]).battle.sides[0].kinds.map((kind) => kind.interval);
  };
  const plain = intervals([]);
  const hastened = intervals([{ type: 2, level: 1, combinationskillid: [2007, 2003] }]);
  expect(plain.map((interval, slot) => (interval / hastened[slot]).toFixed(3))).toEqual([
    '1.050',
    '1.050',
    '1.075',
    '1.075',
    '1.000',
  ]);
});
