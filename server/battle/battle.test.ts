import { beforeAll, describe, expect, it } from 'vitest';
import { PVPFightData } from '../../src/features/battle/model/fightData';
import { type CommandName, decode, type Message } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { loadTables } from '../../src/tables/node';
import { seeded } from '../random';
import { move, requests } from './hands';
import { modeOf } from './modes';
import { rules } from './rules';
import type { Side } from './side';
import type { Outcome, Seat, Table } from './table';
import { bot, combatant, openTable } from './testing';

beforeAll(() => loadTables());

function open(fighttype: number, lineups: number[][], random = seeded(3), awaken = 0) {
  const player = (index: number) => bot(combatant(index + 1, lineups[index % lineups.length], awaken));
  return openTable(
    fighttype,
    Array.from({ length: modeOf(fighttype)!.seats }, (_, index) => player(index)),
    { random },
  );
}

const people = () => [combatant(1), combatant(2)];

/** A client that only follows: its model, with every animation over at once. */
function follow(table: Table, seat = 0) {
  const fight = new PVPFightData();
  const apply: Record<number, (message: never) => void> = {
    2001: (message) => fight.init(message),
    2004: (message: Message<'Synfightdicereceive'>) => message.status === 0 && fight.updateDice(message),
    2005: (message) => fight.updateScience(message),
    2006: (message) => fight.updateMonster(message),
    2007: (message) => fight.updateBoss(message),
    2010: (message) => fight.diceChange(message),
  };
  const finishAnimations = () => {
    for (const cell of fight.sides.flatMap((side) => side.diceTower)) {
      const gone = cell.del || cell.del1 || ((cell.downgrade || cell.kill || cell.tagdicedowngrade) && cell.level <= 0);
      if (gone) cell.removeDice();
      Object.assign(cell, { del: 0, del1: 0, downgrade: 0, kill: 0, change: 0, grow: 0, exchange: 0, sacrifice: 0, summon: 0 });
    }
  };
  const receive = (frame: Uint8Array) => {
    const { id, message } = decode(frame);
    apply[id]?.(message as never);
    finishAnimations();
  };
  table.watch({ host: '', send: receive, close: () => {} }, seat);
  return fight;
}

const boardOf = (side: Side) =>
  side.cells.map((die) => (die ? [die.kind.id, die.level, die.awakened, ...die.muzzles.map(({ id }) => id)] : [0, 0]));

const seenOf = ({ diceTower }: PVPFightData['self']) =>
  diceTower.map(({ diceid, level, awakennum, batteryList }) =>
    diceid ? [diceid, level, awakennum, ...batteryList.map(({ id }) => id)] : [0, 0],
  );

describe('a client that only follows the messages', () => {
  const legendary = (from: number) => [0, 1, 2, 3, 4].map((index) => 1301 + ((from + index) % 51));
  it.each([
    ['simple dice', [1001, 1002, 1004, 1005, 1009], 0],
    ['dice that act on others when they merge', [1310, 1312, 1329, 1333, 1215], 0],
    ['dice that eat, copy and change places', [1304, 1336, 1346, 1348, 1209], 4],
    ['dice that change by themselves', [1309, 1212, 1208, 1311, 1347], 0],
    ['awakened dice', [1301, 1302, 1309, 1322, 1324], 4],
    ['a bit of everything', legendary(30), 2],
  ])('sees both boards, monsters and lives as they are: %s', (_, lineup, awaken) => {
    const table = open(0, [lineup, [1310, 1312, 1301, 1329, 1339]], seeded(11), awaken);
    const clients = [follow(table, 0), follow(table, 1)];
    const [first, second] = table.battle.sides;
    while (!table.over) {
      table.step();
      for (const [client, own, other] of [
        [clients[0], first, second],
        [clients[1], second, first],
      ] as const) {
        expect(seenOf(client.self)).toEqual(boardOf(own));
        expect(seenOf(client.oppo)).toEqual(boardOf(other));
        if (client.locked || table.over) continue;
        expect(client.self.monsters.map(({ id }) => id).sort()).toEqual(own.monsters.map(({ id }) => id).sort());
        expect([client.self.life, client.oppo.life, client.self.sp]).toEqual([own.life, other.life, own.sp]);
      }
    }
    expect(table.battle.seconds).toBeGreaterThan(60);
    expect([first.life > 0, second.life > 0].filter(Boolean)).toHaveLength(1);
  });
});

it('lets every kind fight, plain and awakened, and every mode run without a fault', () => {
  const kinds = DataBase.getTableByName('dice').map(({ id }) => id);
  const random = seeded(5);
  const modes = [0, 1, 5, 6, 100, 102];
  for (let first = 0; first < kinds.length * 2; first += 5) {
    const lineup = [0, 1, 2, 3, 4].map((next) => kinds[(first + next) % kinds.length]);
    const table = open(modes[(first / 5) % modes.length], [lineup], random, first < kinds.length ? 0 : 4);
    follow(table);
    for (let step = 0; step < 240 && !table.over; step++) table.step();
    for (const side of table.battle.sides) {
      expect(Number.isFinite(side.sp + side.life + side.damage)).toBe(true);
      expect(side.monsters.every(({ blood, distance }) => blood > 0 && Number.isFinite(blood + distance))).toBe(true);
    }
  }
});

it('starts without those who never load, and ends when nobody looks any more', () => {
  const table = openTable(0, [combatant(1), bot(combatant(2))]);
  const steps = (time: number) => {
    for (let passed = 0; passed < time; passed += rules.step) table.step();
  };
  steps(rules.loading + 1000);
  expect(table.battle.running).toBe(true);
  steps(rules.deserted);
  expect(table.over).toBe(true);
  expect(table.battle.sides[0].life).toBe(0);
});

const summon = { type: 0, from: -1, to1: -1, diceid1: 0, level: 0 };

it('takes moves as soon as the battlefield is shown, while the monsters still wait', () => {
  const table = openTable(0, people());
  const ask = (command: CommandName, seat: Seat, message?: object) => requests[command]!(table, seat, message as never);
  for (const seat of table.seats) ask('CROSS_PVP_LOADING', seat);
  ask('CROSS_PVP_SYN_DICE', table.seats[1], { ...summon, to: 0, diceid: 1001 });
  table.step();
  ask('CROSS_PVP_SYN_DICE', table.seats[0], { ...summon, to: 0, diceid: 1001 });
  expect(table.battle.running).toBe(false);
  expect(table.battle.sides.map((side) => side.summons)).toEqual([1, 0]);
});

it('finds an idle partner guilty only after a report, and lets the other one keep his try', () => {
  const verdict = (reports: boolean) => {
    const found: Record<number, Pick<Outcome, 'idle' | 'spared'>> = {};
    const finish = (uid: number, { idle, spared }: Outcome) => {
      found[uid] = { idle, spared };
      return {};
    };
    const table = openTable(1, people(), { finish });
    const [player] = table.seats;
    for (const side of table.battle.sides) side.life = 999;
    const peer = { host: '', send: () => {}, close: () => {} };
    for (const seat of table.seats) Object.assign(seat, { loaded: true, started: true, peer });
    table.step();
    for (let cell = 0; cell < 3; cell++) move(player.hands, { ...summon, to: cell, diceid: 1001 });
    for (let time = 0; time < 62_000; time += rules.step) table.step();
    if (reports) requests.CROSS_REORT_PLAYER!(table, player, undefined as never);
    table.battle.end();
    table.settle();
    return found;
  };
  const nothing = { idle: false, spared: false };
  expect(verdict(false)).toEqual({ 1: nothing, 2: nothing });
  expect(verdict(true)).toEqual({ 1: { idle: false, spared: true }, 2: { idle: true, spared: false } });
});
