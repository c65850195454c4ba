import { DataBase } from '../../src/tables';
import { loadTables } from '../../src/tables/node';
import { seeded } from '../random';
import { type Combatant, noBoost } from './combatant';
import { modeOf } from './modes';
import { rules } from './rules';
import { Table } from './table';
import { battleTables } from './tables';

/** How many battles one core can run in real time, with both players looking: run by `npx tsx server/battle/bench.ts`. */
export function battlesPerCore(tables = 100, seconds = 180): number {
  const random = seeded(1);
  const rows = battleTables();
  const kinds = DataBase.getTableByName('dice').filter(({ attack }) => attack > 0);
  const player = (uid: number): Combatant & { botSkill: number } => {
    const dice = Array.from({ length: 5 }, () => ({ id: kinds[Math.floor(random() * kinds.length)].id, level: 9, awaken: 0 }));
    const looks = { name: 'bot', level: 1, rank: 1, avatar: 1001, skin: 1001, emotes: [], privilege: 0 };
    return { uid, ...looks, dice, criticalDamage: 2000, comboSkills: [], boost: noBoost, botSkill: 1 };
  };
  const peer = { host: '', send: () => {}, close: () => {} };
  const battles = Array.from({ length: tables }, (_, id) => {
    const players = [player(1), player(2)];
    const table = new Table({ id, room: 0, mode: modeOf(0)!, players, tables: rows, random, finish: () => ({}) });
    for (const seat of [0, 1]) table.watch(peer, seat);
    return table;
  });
  let steps = 0;
  const start = process.cpuUsage();
  for (let time = 0; time < seconds * 1000; time += rules.step) {
    for (const battle of battles) {
      if (battle.over) continue;
      battle.step();
      steps++;
    }
  }
  const { user, system } = process.cpuUsage(start);
  const microseconds = (user + system) / steps;
  return Math.round((rules.step * 1000) / microseconds);
}

if (process.argv[1] === import.meta.filename) {
  loadTables();
  console.log(`Battle server: ${battlesPerCore()} battles a core (budget 500)`);
}
