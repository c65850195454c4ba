/*
 * Tests battles on the server, largely by running the client's own model beside them and comparing
 * the two. Messages go through the real encoding, so a difference in rules or in the protocol
 * shows up as boards that do not match. Time is simulated: a test calls step() as often as it
 * needs. Seeded random numbers make a failing run repeatable. The later tests leave the client out
 * and check loading, prices, idleness and watching on the server's state directly.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { PVPFightData } from '../../src/features/battle/model/fightData';
import { FightDiceVo } from '../../src/features/battle/model/fightDice';
import { cansyn, Merge } from '../../src/features/battle/model/rules';
import { mergeRequest } from '../../src/features/battle/requests';
import {
  type CommandName,
  commandById,
  DiceCollection as D,
  decode,
  decodeRequest,
  encode,
  FightTypeEnum,
  fedState,
  type Message,
  MoveType,
  mostPips,
  type RequestFields,
} from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { loadTables } from '../../src/tables/loadTables';
import { seeded } from '../random';
import { Records } from '../records';
import { memoryStore } from '../store';
import { configTables } from './configTables';
import type { Die } from './die';
import { modeOf } from './modes';
import { moveOf, powerUp } from './moves';
import { handlers, move } from './playerCommands';
import { rules } from './rules';
import { BattleServer } from './server';
import type { Side } from './side';
import type { Outcome, Seat, Table } from './table';
import { bot, clientBoard, combatant, openTable, serverBoard } from './testing';

// The lists given to it.each are built before this hook runs. They therefore hold kinds from the
// enum, and the tests turn them into table ids themselves.
beforeAll(() => loadTables());

/**
 * Fills the seats of the mode with bots and deals the line-ups in turn: with two line-ups, seats 0
 * and 2 get the first and seat 1 the second. The default random source is created anew for each
 * call, so tables do not influence one another.
 */
function open(fighttype: number, lineups: number[][], random = seeded(3), awaken = 0) {
  const player = (index: number) => bot(combatant(index + 1, lineups[index % lineups.length], awaken));
  return openTable(
    fighttype,
    Array.from({ length: modeOf(fighttype)!.seats }, (_, index) => player(index)),
    { random },
  );
}

const idOf = (kind: number) => DataBase.getTableByName('dice').find((row) => row.type === kind)!.id;
/**
 * Leaves out monsters without blood and sorts the rest, so that two lists compare equal whatever
 * order they were kept in.
 */
const idsOf = (monsters: { id: number; blood: number }[]) => monsters.flatMap(({ id, blood }) => (blood > 0 ? id : [])).sort();
/**
 * A basis for moves: tests spread it and replace the fields that matter to them.
 */
const summon = { type: MoveType.summon, from: -1, to1: -1, diceid1: 0, level: 0 };
const people = () => [combatant(1), combatant(2)];

/** A client that makes no moves: only its model, with animations that end at once. */
function follow(table: Table, seat = 0) {
  const fight = new PVPFightData();
  // Keyed by message id. Messages without an entry are decoded and then ignored, and a refused
  // dice move (2004 with another status than 0) changes nothing.
  const apply: Record<number, (message: never) => void> = {
    2001: (message) => fight.init(message),
    2004: (message: Message<'Synfightdicereceive'>) => message.status === 0 && fight.updateDice(message),
    2005: (message) => fight.updateScience(message),
    2006: (message) => fight.updateMonster(message),
    2007: (message) => fight.updateBoss(message),
    2010: (message) => fight.diceChange(message),
  };
  const receive = (frame: Uint8Array) => {
    const { id, message } = decode(frame);
    apply[id]?.(message as never);
    fight.skipAnimations();
  };
  // Joins as a spectator of the given seat, so the seat itself stays in the hands of its bot or of
  // the test. The returned model keeps changing while the table steps.
  table.watch({ host: '', send: receive, close: () => {} }, seat);
  return fight;
}

it('gives any two dice the same move on client and server, whatever their kinds, pips and states', () => {
  const kinds = DataBase.getTableByName('dice').map(({ id }) => id);
  // A single line-up with every kind, so that side.kinds below covers the whole table of dice.
  const [side] = open(FightTypeEnum.PVP_FIGHT, [kinds]).battle.sides;
  // Some requests name a further kind or cell. Only the type of the move is compared here, so
  // empty answers will do.
  const choice = { kind: () => 0, emptyCell: () => undefined, enemyCell: () => undefined };
  /** Each die that can lie on that cell, as the server and as the client keep it. */
  const diceOn = (cell: number, states: number[]) =>
    side.kinds.flatMap((kind) =>
      Array.from({ length: mostPips }, (_, i) => i + 1).flatMap((level) =>
        states.map((state) => ({
          kept: Object.assign(side.create(kind, level), { state }),
          seen: Object.assign(new FightDiceVo(), { id: cell, diceid: kind.id, level, state }),
        })),
      ),
    );
  // Fed dice occur only as the dragged die; targets are tested in their plain state.
  const dragged = diceOn(0, [0, fedState]);
  const targets = diceOn(1, [0]);
  // Keeps the first differing target for each dragged die, which limits a failure to one readable
  // pair per die.
  const differing = dragged.flatMap((from) => {
    const to = targets.find((target) => {
      const merge = cansyn(from.seen, target.seen);
      // Without a merge this is undefined, the same answer that moveOf gives when there is no
      // move.
      const asked = merge > Merge.missed ? mergeRequest(merge, from.seen, target.seen, choice).type : undefined;
      return asked !== moveOf(from.kept, target.kept);
    });
    return to ? [[from, to].map(({ seen }) => `${seen.dice!.name} ${seen.level}, state ${seen.state}`)] : [];
  });
  expect(differing).toEqual([]);
});

describe('a client that only applies the server’s messages', () => {
  /** Dice that change other dice. Every kind is tested together with some of them. */
  const meddlers = [
    [D.Change_Dice, D.Joker_Dice],
    [D.Panda_Dice, D.Kill_Dice],
    [D.Eat_Dice, D.Pharaoh_Dice],
    [D.Swallow_Dice, D.Sakura_Dice],
    [D.Change_Dice, D.Angel_Dice],
    [D.Summon_Dice, D.Sacrifice_Dice],
  ];
  // Serves as the highest kind number: the line-ups below draw their kinds from 1 to this number.
  const kindCount = D.Ice_Dragon_Dice;

  type Put = [kind: number, pips: number, more?: Partial<Die>];
  it.each<[string, Put, Put, Put?]>([
    ['a charged Sun die changes places', [D.Change_Dice, 2], [D.Sun_Dice, 2, { state: 1 }]],
    ['a Panda climbs a charged die', [D.Panda_Dice, 1], [D.Sun_Dice, 2, { state: 1 }]],
    ['an assassin strikes a petrified die', [D.Kill_Dice, 1], [D.Kill_Dice, 1], [D.Fire_Dice, 3, { locked: true }]],
  ])('shows the same boards as the server after %s', (_, dragged, target, victim) => {
    const table = open(FightTypeEnum.PVP_FIGHT, [[dragged[0], target[0], D.Fire_Dice].map(idOf)]);
    const [own, other] = table.battle.sides;
    const put = (side: Side, cell: number, [kind, pips, more]: Put) =>
      side.put(cell, Object.assign(side.create(side.kind(idOf(kind))!, pips), more));
    put(own, 0, dragged);
    put(own, 1, target);
    if (victim) put(other, 0, victim);
    // Joins after the dice are placed, so the client learns of them from its first messages and of
    // the move from a later one.
    const client = follow(table);
    // The server's own rule names the move. The test thus checks how the result is told, not which
    // move is chosen.
    const type = moveOf(own.cells[0], own.cells[1])!;
    expect(move(table.seats[0].actor, { ...summon, type, from: 0, to: 1, diceid: idOf(D.Fire_Dice) })).toBe(true);
    expect(client.sides.map(clientBoard)).toEqual([own, other].map(serverBoard));
  });

  // Each index covers six new kinds, three per side. Index 0 gives one side kinds 2, 3 and 4 and
  // the other 5, 6 and 7; the remainder wraps round, which brings in kind 1 at the end.
  it.each(Array.from({ length: Math.ceil(kindCount / 6) }, (_, i) => i))('keeps step with the server: line-ups %i', (index) => {
    const lineUp = (side: number) => {
      const own = [1, 2, 3].map((next) => ((index * 6 + side * 3 + next) % kindCount) + 1);
      // A meddler may be among the three kinds already. The set removes the double, so a line-up
      // has three to five kinds.
      return [...new Set([...own, ...meddlers[(index + side * 2) % meddlers.length]])].map(idOf);
    };
    // Every fourth line-up plays co-op, and odd ones use dice awakened to 4.
    const table = open(
      index % 4 === 3 ? FightTypeEnum.PVE_FIGHT : FightTypeEnum.PVP_FIGHT,
      [lineUp(0), lineUp(1)],
      seeded(index + 1),
      index % 2 ? 4 : 0,
    );
    const { battle } = table;
    const clients = [follow(table, 0), follow(table, 1)];
    // Players with much SP merge a lot, and short rounds bring bosses, which change dice too.
    battle.mode.countdown = 12_000;
    for (let step = 0; step < 300; step++) {
      // Refilled before every step, so that neither a lack of SP nor lost lives stops the moves.
      for (const side of battle.sides) Object.assign(side, { sp: 9000, life: 9 });
      // Bots avoid moves that gain them nothing, such as swaps, so the test makes random moves too.
      for (const { side, actor } of table.seats) {
        const [from, to] = [battle.pick(side.takenCells), battle.pick(side.takenCells)];
        const type = moveOf(side.cells[from], side.cells[to]);
        if (type) move(actor, { ...summon, type, from, to, diceid: battle.pick(side.kinds).id });
        for (const [place, client] of clients.entries()) {
          // The pair lists the side's own board first, as the client does. Without that, the
          // second client would compare its boards crosswise.
          const [seen, kept] = [client.sides.map(clientBoard), battle.sides[place % 2].pair.map(serverBoard)];
          if (`${seen}` !== `${kept}`) expect(seen).toEqual(kept);
        }
      }
      // This client has missed 200 steps and must reach the same state from what a newcomer is
      // sent.
      if (step === 200) clients.push(follow(table, 0));
      table.step();
      for (const [place, client] of clients.entries()) {
        const own = battle.sides[place % 2];
        // Monsters, lives and SP are compared only while the client is not locked; the boards have
        // to match in either case.
        const isWalking = !client.locked;
        const seen = [
          client.sides.map(clientBoard),
          isWalking && [idsOf(client.self.monsters), client.self.life, client.self.sp],
        ];
        const kept = [own.pair.map(serverBoard), isWalking && [idsOf(own.monsters), own.life, own.sp]];
        // The latecomer, at place 2, is excused while the battle rests. The two clients from the
        // start are not.
        if (`${seen}` !== `${kept}` && (place < 2 || battle.now >= battle.restsUntil)) expect(seen).toEqual(kept);
      }
    }
    // Guards against an empty success: boards on which hardly anything happened would match too.
    expect(Math.min(...battle.sides.map(({ summons }) => summons))).toBeGreaterThan(20);
  });
});

// Bots name a second cell with every merge, a player's client only with some.
it.each<[string, dragged: D, target: D, boards: number[]]>([
  ['Pharaoh', D.Pharaoh_Dice, D.Pharaoh_Dice, [1]],
  ['Sakura', D.Sakura_Dice, D.Sakura_Dice, [1]],
  ['Angel', D.Angel_Dice, D.Angel_Dice, [1]],
  ['Assassin', D.Kill_Dice, D.Kill_Dice, [1]],
  ['Reinforcements', D.Summon_Dice, D.Summon_Dice, [0]],
  ['Plant Food for an Assassin', D.Nutrition_Dice, D.Kill_Dice, []],
  ['Plant Food for Reinforcements', D.Nutrition_Dice, D.Summon_Dice, []],
])('lets a merge affect varying cells of the right board, and feeding affect none: %s', (_, dragged, target, boards) => {
  // Shared by all twelve tables. A new source with the same seed each time would repeat one
  // result, and no variation could show.
  const random = seeded(1);
  const reached = new Set<number>();
  for (let times = 0; times < 12; times++) {
    const table = open(FightTypeEnum.PVP_FIGHT, [[dragged, target, D.Fire_Dice].map(idOf)], random);
    const [own, other] = table.battle.sides;
    const put = (side: Side, cell: number, kind: D) => side.put(cell, side.create(side.kind(idOf(kind))!, 2));
    put(own, 1, dragged);
    put(own, 2, target);
    // Fills the opponent's board, so that a merge aimed at it can find a die on any cell.
    for (const cell of other.cells.keys()) put(other, cell, D.Fire_Dice);
    // Both boards in one list, own cells first. An index from rules.cells upwards therefore
    // belongs to the opponent.
    const before = [own, other].flatMap(serverBoard);
    const client = follow(table);
    const [, from, to] = client.self.diceTower;
    const request = mergeRequest(cansyn(from, to), from, to, {
      kind: () => idOf(D.Fire_Dice),
      emptyCell: () => client.getEmptyGrid(),
      enemyCell: () => client.getEnemyGrid(),
    });
    // Encoding and decoding gives the move the form in which the server would receive it from a
    // client.
    const { message } = decodeRequest(encode('CROSS_PVP_SYN_DICE', request));
    expect(move(table.seats[0].actor, message as never)).toBe(true);
    // The two merged cells change anyway, so they do not count as reached.
    for (const [place, die] of [own, other].flatMap(serverBoard).entries())
      if (die !== before[place] && place !== from.id && place !== to.id) reached.add(place);
  }
  // Dividing by the cells per board turns a place into a board: 0 is the player's own, 1 the
  // opponent's.
  expect([...new Set([...reached].map((place) => Math.floor(place / rules.cells)))]).toEqual(boards);
  // More than one place must be reached where a board is expected, which shows that the target
  // varies. Feeding must reach none.
  expect(reached.size > 1).toBe(boards.length > 0);
});

it('runs with every kind of dice, plain and awakened, without invalid numbers', () => {
  const kinds = DataBase.getTableByName('dice').map(({ id }) => id);
  const random = seeded(5);
  const modes = [0, 1, 5, 6, 100, 102];
  // Moves through the kinds in groups of five, twice over: starts below kinds.length use plain
  // dice, later ones dice awakened to 4. The mode changes with each group.
  for (let first = 0; first < kinds.length * 2; first += 5) {
    const lineup = [0, 1, 2, 3, 4].map((next) => kinds[(first + next) % kinds.length]);
    const table = open(modes[(first / 5) % modes.length], [lineup], random, first < kinds.length ? 0 : 4);
    follow(table);
    for (let step = 0; step < 240 && !table.over; step++) table.step();
    for (const side of table.battle.sides) {
      // A sum is finite only if its parts are, so one check finds NaN or infinity in any of the
      // three.
      expect(Number.isFinite(side.sp + side.life + side.damage)).toBe(true);
      expect(side.monsters.every(({ blood, distance }) => blood > 0 && Number.isFinite(blood + distance))).toBe(true);
    }
  }
});

it('starts without players who never load, and ends when all players stay away', () => {
  // The first player never connects, while the bot needs no client.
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

it('keeps sending to a player who reconnected before the old connection was closed', () => {
  const table = openTable(0, people());
  const send = vi.fn();
  const enter = () => table.enter(1, { host: '', send, close: () => {} }, true)!;
  // Both connections share one send function. Closing the first must leave the second in place.
  const [lost] = [enter(), enter()];
  lost.closed();
  // Forgets what was sent on entering, so that only messages after the close can satisfy the test.
  send.mockClear();
  table.step();
  expect(send).toHaveBeenCalled();
});

it('takes moves as soon as the battlefield is shown, while the monsters still wait', () => {
  const table = openTable(0, people());
  const ask = (command: CommandName, seat: Seat, message?: object) => handlers[command]!(table, seat, message as never);
  for (const seat of table.seats) ask('CROSS_PVP_LOADING', seat);
  // Asked before the first step, this summon has no effect: the expected count for this seat is 0.
  ask('CROSS_PVP_SYN_DICE', table.seats[1], { ...summon, to: 0, diceid: 1001 });
  table.step();
  ask('CROSS_PVP_SYN_DICE', table.seats[0], { ...summon, to: 0, diceid: 1001 });
  expect(table.battle.running).toBe(false);
  expect(table.battle.sides.map((side) => side.summons)).toEqual([1, 0]);
  // The cell is taken by now, so the second die lands on another one.
  ask('CROSS_PVP_SYN_DICE', table.seats[0], { ...summon, to: 0, diceid: 1001 });
  expect(table.battle.sides[0].takenCells).toHaveLength(2);
});

it('sells the power-ups of a die kind for SP, level by level up to the highest', () => {
  const [side] = openTable(0, people()).battle.sides;
  const levels = () => Array.from({ length: 6 }, () => powerUp(side, side.kinds[0].id)?.level);
  const prices = rules.powerPrices;
  // One SP short of two levels. The first purchase succeeds, prices[1] - 1 is left, and the other
  // five attempts fail without costing anything.
  side.sp = prices[0] + prices[1] - 1;
  expect([levels(), side.sp]).toEqual([[2, ...Array(5).fill(undefined)], prices[1] - 1]);
  side.sp = 10_000;
  // Continues from level 2. Three purchases reach level 5, and the further attempts are refused
  // although there is SP left.
  expect(levels()).toEqual([3, 4, 5, undefined, undefined, undefined]);
  expect(side.sp).toBe(10_000 - prices[1] - prices[2] - prices[3]);
});

it('judges an idle co-op partner only after a report, and then spares the reporter’s try', () => {
  const verdict = (reports: boolean) => {
    const found: Record<number, Pick<Outcome, 'idle' | 'spared'>> = {};
    const finish = (uid: number, { idle, spared }: Outcome) => {
      found[uid] = { idle, spared };
      return {};
    };
    const table = openTable(1, people(), { finish });
    const [player, partner] = table.seats;
    // Plenty of lives, so that the battle does not end before the partner has been idle long
    // enough.
    for (const side of table.battle.sides) side.life = 999;
    const peer = { host: '', send: () => {}, close: () => {} };
    // Skips loading and starting by setting the flags directly. The silent peer makes both seats
    // count as connected.
    for (const seat of table.seats) Object.assign(seat, { loaded: true, started: true, peer });
    table.step();
    // Every 20 seconds each given seat summons one die; seats that are not named do nothing. The
    // 1000 SP pay for the summon.
    const play = (seconds: number, ...seats: Seat[]) => {
      for (let second = 0; second < seconds; second += 20) {
        for (const { side, actor } of seats) {
          side.sp = 1000;
          move(actor, { ...summon, to: second / 20, diceid: 1001 });
        }
        for (let time = 0; time < 20_000; time += rules.step) table.step();
      }
    };
    play(60, player, partner);
    // The partner now stays idle for 80 seconds, after a minute in which both have played.
    play(80, player);
    if (reports) handlers.CROSS_REORT_PLAYER!(table, player, undefined as never);
    table.battle.end();
    table.handOutResults();
    return found;
  };
  const nothing = { idle: false, spared: false };
  // The same idleness has no consequences without a report. With one, the partner is judged and
  // the reporter is spared.
  expect(verdict(false)).toEqual({ 1: nothing, 2: nothing });
  expect(verdict(true)).toEqual({ 1: { idle: false, spared: true }, 2: { idle: true, spared: false } });
});

it('does not judge a bot idle when its board leaves it no move', () => {
  const table = openTable(
    1,
    people().map((one) => bot(one)),
  );
  const [side] = table.battle.sides;
  // Stops the course of the mode, so that nothing disturbs the prepared boards.
  table.battle.mode.step = () => {};
  // One kind with 7 pips on every cell: there is no room to summon, and the bot finds nothing to
  // merge.
  for (const cell of side.cells.keys()) side.put(cell, side.create(side.kinds[0], 7));
  for (let time = 0; time < 80_000; time += rules.step) table.step();
  expect([side.summons, side.idle]).toEqual([0, false]);
});

it('lets players watch only listed battles with room left, and refuses a table that is gone', () => {
  const server = new BattleServer(new Records(memoryStore()), configTables(), seeded(1), () => ({}));
  const [royale, ended, ranked] = [FightTypeEnum.ROYALE_FIGHT, FightTypeEnum.ROYALE_FIGHT, FightTypeEnum.PVP_FIGHT].map(
    (fighttype) =>
      server.open(
        modeOf(fighttype)!,
        people().map((one) => bot(one)),
        0,
      ) as Table,
  );
  server.step(1000);
  // Ended after the step, so this table is still known to the server but no longer open to
  // watchers.
  ended.battle.end();
  const answerTo = <C extends CommandName>(command: C, fields: RequestFields<C>) => {
    const answers: string[] = [];
    const send = (frame: Uint8Array) => {
      const { id, message } = decode(frame);
      // Notes the text of a refusal, or else the name of the command. A successful entry thus
      // reads as two names joined by a comma.
      answers.push((message as { info?: string }).info || commandById(id)!.name);
    };
    // Player 9 has no seat at these tables, which seat players 1 and 2.
    server.connect(9, { host: '', send, close: () => {} }).receive(encode(command, fields));
    return answers.join();
  };
  const watch = ({ id }: Table) => answerTo('CROSS_WATCH_FIGHT_ENTER', { roomid: id });
  expect(server.watchable().map(({ id }) => id)).toEqual([royale.id]);
  expect([royale, ended, ranked].map(watch)).toEqual(['CROSS_WATCH_FIGHT_ENTER,CROSS_PVP_ENTER', '战斗已结束', '战斗已结束']);
  // Counts from 1 because the expectation above has already taken one place. After the loop
  // rules.watchers places are in use, and the next attempt is refused.
  for (let seat = 1; seat < rules.watchers; seat++) watch(royale);
  expect(watch(royale)).toBe('观战人数已满');
  expect(answerTo('CROSS_BAN_FIGHT_INFO', { id: 999 })).toBe('战斗已结束');
});

it('lets a co-op pair with stronger dice survive clearly more rounds', () => {
  const roundsAt = (level: number, seed: number) => {
    const pair = people().map((one) => bot({ ...one, dice: one.dice.map((die) => ({ ...die, level })) }));
    const table = openTable(FightTypeEnum.PVE_FIGHT, pair, { random: seeded(seed) });
    while (!table.over) table.step();
    const [first, second] = table.battle.sides;
    // Co-op partners share their lives, so both sides must end with the same number.
    expect(first.life).toBe(second.life);
    return table.battle.round;
  };
  // Both levels play with the same three seeds, and the differences are added up. Averaging keeps
  // one lucky battle from deciding the result: gains of 2, 3 and 4 rounds, for example, would just
  // pass.
  const gained = [1, 2, 3].reduce((sum, seed) => sum + roundsAt(12, seed) - roundsAt(2, seed), 0);
  expect(gained / 3).toBeGreaterThanOrEqual(3);
});
