import type { BattleSide } from '../../src/features/battle/model/battleSide';
import { seeded } from '../random';
import type { Combatant } from './combatant';
import { configTables } from './configTables';
import { modeOf } from './modes';
import type { Side } from './side';
import { Table, type TableOptions } from './table';

/** A player with these dice at level 10 and nothing else. */
export const combatant = (uid: number, dice = [1001, 1002, 1003, 1004, 1005], awaken = 0): Combatant => ({
  uid,
  name: `player ${uid}`,
  level: 1,
  rank: 1,
  avatar: 1001,
  skin: 2,
  emotes: [],
  dice: dice.map((id) => ({ id, level: 10, awaken })),
  criticalDamage: 2000,
  comboSkills: [],
  privilege: 0,
});

export const bot = (player: Combatant, botSkill = 0.8) => ({ ...player, botSkill });

/** A table without a server around it, and with the same random numbers every time. */
export const openTable = (fighttype: number, players: TableOptions['players'], more: Partial<TableOptions> = {}) =>
  new Table({
    id: 1,
    room: 0,
    now: Date.UTC(2027, 0, 15),
    mode: modeOf(fighttype)!,
    players,
    config: configTables(),
    random: seeded(3),
    finish: () => ({}),
    ...more,
  });

/** Every cell of a board in a line of text, to be compared with what `clientBoard` says of a client's. */
export const serverBoard = ({ cells }: Side) =>
  cells.map((die) => {
    if (!die) return 'empty';
    const marks = [die.locked, die.boundUntil, die.marks.tagdice, die.marks.tagfight];
    return line(die.kind.id, [die.level, die.awakening, die.state], marks, die.muzzles);
  });

export const clientBoard = ({ diceTower }: BattleSide) =>
  diceTower.map((cell) => {
    if (!cell.diceid) return 'empty';
    const marks = [cell.lockState, cell.bandState, cell.tagdice, cell.tagfight];
    return line(cell.diceid, [cell.level, cell.awakennum, cell.state], marks, cell.batteryList);
  });

const line = (kind: number, form: number[], marks: unknown[], muzzles: { id: number }[]) =>
  `${kind} form ${form} marks ${marks.map((mark) => (mark ? 1 : 0))} muzzles ${muzzles.map(({ id }) => id)}`;
