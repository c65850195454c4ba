/*
 * Measures the CPU time that a battle step takes and turns it into the number of battles that one
 * core can keep up with. The dice are drawn from a fixed seed, and the battles are built before
 * the clock starts, so only the stepping counts.
 */
import { FightTypeEnum } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { seeded } from '../random';
import { rules } from './rules';
import { bot, combatant, openTable } from './testing';

/** How many battles one core can run in real time, with both sides watched. */
export function battlesPerCore(tables = 100, seconds = 180): number {
  const random = seeded(1);
  const kinds = DataBase.getTableByName('dice').filter(({ attack }) => attack > 0);
  const player = (uid: number) =>
    bot(
      combatant(
        uid,
        Array.from({ length: 5 }, () => kinds[Math.floor(random() * kinds.length)].id),
      ),
      1,
    );
  const peer = { host: '', send: () => {}, close: () => {} };
  const battles = Array.from({ length: tables }, (_, id) => {
    const table = openTable(FightTypeEnum.PVP_FIGHT, [player(1), player(2)], { id, random });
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
  // If a step covered 100 ms of play and cost 50 microseconds, the result would be 100 * 1000 / 50
  // = 2000.
  return Math.round((rules.step * 1000) / microseconds);
}
