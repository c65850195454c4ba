import { seeded } from '../random';
import type { Combatant } from './combatant';
import { modeOf } from './modes';
import { Table, type TableOptions } from './table';
import { battleTables } from './tables';

/** Somebody with these dice at level 10, and nothing else to his name. */
export const combatant = (uid: number, dice = [1001, 1002, 1003, 1004, 1005], awaken = 0): Combatant => ({
  uid,
  name: `player ${uid}`,
  level: 1,
  rank: 1,
  avatar: 1001,
  skin: 1001,
  emotes: [],
  dice: dice.map((id) => ({ id, level: 10, awaken })),
  criticalDamage: 2000,
  comboSkills: [],
  privilege: 0,
});

export const bot = (player: Combatant, botSkill = 0.8) => ({ ...player, botSkill });

/** A table without a server around it; its luck is the same every time. */
export const openTable = (fighttype: number, players: TableOptions['players'], more: Partial<TableOptions> = {}) =>
  new Table({
    id: 1,
    room: 0,
    now: Date.UTC(2027, 0, 15),
    mode: modeOf(fighttype)!,
    players,
    tables: battleTables(),
    random: seeded(3),
    finish: () => ({}),
    ...more,
  });
