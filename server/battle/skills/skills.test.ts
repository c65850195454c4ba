/*
 * Plays real battles step by step and checks skills by the state of dice and monsters and by the
 * messages that a watcher hears. Each test builds its own table through `board`, sends monsters or
 * moves, lets time go by with `pass` and then compares. Battle time moves only in `pass`, so what
 * a test does between two calls happens at one moment. The tables are loaded once, ahead of all
 * tests.
 */
import { beforeAll, expect, it } from 'vitest';
import { decode, FightTypeEnum, GroundBuffId, type Message, MoveType } from '../../../src/protocol';
import { loadTables } from '../../../src/tables/loadTables';
import { move, raisePower } from '../playerCommands';
import { rules } from '../rules';
import type { Side } from '../side';
import { bot, combatant, openTable } from '../testing';

beforeAll(() => loadTables());

const [breeze, venom, beacon, spikes, star, plague, cog, tide] = [1003, 1004, 1102, 1103, 1105, 1205, 1210, 1211];
const [engineer, sword, guardian, clock, mars, dragon] = [1302, 1305, 1307, 1318, 1321, 1324];
const [thunderer, raven, cross] = [1326, 1347, 1350];

/** Dice by cell as kind and pips, the same on both boards. No monsters come but those that the test sends. */
function board(dice: Record<number, [kind: number, pips: number]>, { fighttype = 0, awaken = 0 } = {}) {
  // A kind that stands on several cells is listed once, as the player's set of dice needs it.
  const kinds = [...new Set(Object.values(dice).map(([kind]) => kind))];
  const table = openTable(
    fighttype,
    [1, 2].map((uid) => bot(combatant(uid, kinds, awaken), -1)),
  );
  const { battle } = table;
  const [side] = battle.sides;
  // With the mode's own step silenced, no wave can add to the damage and shots that the tests
  // count.
  battle.mode.step = () => {};
  for (const one of battle.sides) {
    for (const [cell, [kind, pips]] of Object.entries(dice)) one.put(Number(cell), one.create(one.kind(kind)!, pips));
  }
  const heard: ReturnType<typeof decode>[] = [];
  table.watch({ host: '', send: (frame) => heard.push(decode(frame)), close: () => {} });
  // The cast is not checked, so each caller must pair the id with the right message type.
  const all = <M>(id: number) => heard.filter((frame) => frame.id === id).map(({ message }) => message as M);
  const pass = (time: number) => {
    // Rounds up to whole steps: if a step were 100, a `time` of 250 would play three.
    for (let passed = 0; passed < time; passed += rules.step) table.step();
  };
  // One step is played before the test gets the board, so that auras are already worked out; the
  // test of auras below reads them without passing time.
  pass(rules.step);
  return {
    side,
    pass,
    actor: table.seats[0].actor,
    // Looks the cell up at each call, so after a merge or a swap it gives the die that stands
    // there now.
    die: (cell: number) => side.cells[cell]!,
    monster: () => side.spawn(10010, 1e6, 0),
    cells: () => all<Message<'Syfightdice'>>(2010).flatMap(({ fightdice }) => fightdice),
    shots: () =>
      all<Message<'Symonster'>>(2006).flatMap(({ fightmuzzle }) => fightmuzzle.flatMap(({ nextattack }) => nextattack)),
    traps: () => all<Message<'SyGroundBuff'>>(2015).flatMap(({ groundfight }) => groundfight),
  };
}

it('strengthens the remaining dragon dice when some of them merge', () => {
  const { actor, die, pass } = board({ 0: [dragon, 1], 1: [dragon, 1], 2: [dragon, 1] });
  // The die on cell 2 takes no part in the merge, so a higher attack must come from what dice of
  // the kind share.
  const before = die(2).attack;
  move(actor, { type: MoveType.merge, from: 0, to: 1, diceid: dragon, to1: -1, diceid1: 0, level: 0 });
  pass(rules.step);
  expect(die(2).attack).toBeGreaterThan(before);
});

it('speeds Mars dice up only while a boss is on the field', () => {
  const { side, die, pass } = board({ 0: [mars, 1] });
  const boss = side.battle.bosses.arrive(side, 10021, 1e6, 0);
  pass(rules.step);
  expect(die(0).haste).toBeGreaterThan(0);
  // Hurting the boss by all the blood it has left defeats it in one blow. The next step must then
  // take the bonus away completely.
  side.hurt(boss, boss.blood);
  pass(rules.step);
  expect(die(0).haste).toBe(0);
});

it('frees petrified dice when the co-op partner defeats the boss', () => {
  const { side, die, pass } = board({ 0: [breeze, 1] }, { fighttype: FightTypeEnum.PVE_FIGHT });
  const boss = side.battle.bosses.arrive(side, 10021, 1e6, 0);
  // Locked by hand, so the test need not wait for the boss to do it.
  die(0).locked = true;
  // The blow comes from the partner's side, while the locked die stands on the first one.
  side.rival!.hurt(boss, boss.blood);
  pass(rules.step);
  expect(die(0).isFree).toBe(true);
});

it('lets a power-up strengthen an aura at once', () => {
  const { actor, die, pass } = board({ 0: [beacon, 1], 1: [breeze, 1] });
  // The power-up goes to the beacon, but the haste is read from its neighbour, which gets it
  // through the aura.
  const before = die(1).haste;
  raisePower(actor, beacon);
  pass(rules.step);
  expect(die(1).haste).toBeGreaterThan(before);
});

it('gives auras to the dice on which the client shows them', () => {
  // The two breeze dice differ in cell and pips. The one on cell 4 must get both effects and the
  // one on cell 5 neither.
  const { die } = board({ 0: [cross, 1], 4: [breeze, 2], 5: [breeze, 3], 14: [clock, 2] });
  expect([4, 5].map((cell) => die(cell).strength > 0)).toEqual([true, false]);
  expect([4, 5].map((cell) => die(cell).haste < 0)).toEqual([true, false]);
});

it('tells the client about linked cogs, a raven’s count, a sword’s swing and a wave', () => {
  const { cells, shots, monster, pass, die } = board({ 0: [cog, 1], 1: [cog, 1], 4: [raven, 1], 10: [sword, 1], 14: [tide, 1] });
  // Three monsters, so that the wave has to show three hits and the sword finds a second victim.
  for (let count = 0; count < 3; count++) monster();
  pass(8000);
  // Two cogs side by side each count themselves and the other, which makes 2.
  expect(cells().filter(({ diceid }) => diceid === cog)).toMatchObject([{ numconnection: 2 }, { numconnection: 2 }]);
  expect(cells().filter(({ diceid }) => diceid === raven)).toMatchObject([{ layer: 2 }]);
  expect(shots().find(({ fighttype }) => fighttype === 1)?.listnextattack).toHaveLength(2);
  const wave = shots().find(({ fightskill }) => fightskill === 1)!;
  // The same shot also carries the normal hit on its target, so the hits are picked out by the
  // wave's own damage.
  expect(wave.listnextattack.filter(({ fightblood }) => fightblood === die(14).num1)).toHaveLength(3);
});

it('leaves the cloud of an infected monster that dies on a trap', () => {
  const { side, monster, pass } = board({ 0: [plague, 1] });
  const victim = monster();
  // Gives the plague die time to infect the monster before the trap is laid under it.
  pass(3000);
  // The trap takes all the blood left, so the death comes from the ground and not from a shot. The
  // cloud must appear all the same, listed after the thorns because it is laid later.
  side.lay(GroundBuffId.thorns, victim.distance, 100, 5000, { touch: () => side.hurt(victim, victim.blood) });
  pass(rules.step);
  expect(side.ground.map(({ buffid }) => buffid)).toEqual([GroundBuffId.thorns, GroundBuffId.cloud]);
});

it('counts poison damage for the player whose die caused it', () => {
  const { side, monster, pass } = board({ 0: [venom, 1] });
  const victim = monster();
  pass(5000);
  // Nothing else hurts the monster, so the side's damage must match all the blood lost. Poison
  // that went uncounted would leave the first number smaller.
  expect(side.damage).toBe(victim.maxBlood - victim.blood);
});

it.each<[string, number, (side: Side) => void]>([
  ['a boss', FightTypeEnum.PVP_FIGHT, (side) => side.spawn(10021, 1e6, 0)],
  [
    'the monsters of a partner',
    FightTypeEnum.PVE_FIGHT,
    ({ rival, battle }) => rival!.spawn(10010, 1e6, 0, battle.mode.joinDistance),
  ],
  ['a monster on its second lap', FightTypeEnum.CIRCLE_FIGHT, (side) => side.spawn(10010, 1e6, 0, side.battle.mode.pathLength)],
])('lets traps hurt and shields stop %s', (_, fighttype, send) => {
  const { side, pass, traps } = board({ 0: [spikes, 6], 1: [engineer, 6], 2: [guardian, 1] }, { fighttype });
  send(side);
  // Searches both boards, since in the partner's case the monster belongs to the other side.
  const [monster] = side.pair.flatMap(({ monsters }) => monsters);
  let [stood, longest] = [0, 0];
  for (let time = 0; time < 20_000; time += rules.step) {
    const { distance } = monster;
    pass(rules.step);
    // Adds up the time without movement and starts again from 0 as soon as the monster moves.
    stood = monster.distance === distance ? stood + rules.step : 0;
    longest = Math.max(longest, stood);
  }
  expect(traps().length).toBeGreaterThan(3);
  // A trap may be reported only together with monsters that it hit.
  expect(traps().filter(({ fightmonsterlist }) => fightmonsterlist.length === 0)).toEqual([]);
  // The shield's hold lasts 800 at a time, so a stop of more than 1500 shows that it is renewed
  // without a gap.
  expect(longest).toBeGreaterThan(1500);
});

it('gives an awakened die stronger critical hits', () => {
  const sharpness = (awaken: number) => {
    const { monster, pass, shots } = board({ 0: [thunderer, 1], 1: [star, 1] }, { awaken });
    monster();
    pass(15_000);
    // Takes the first hit of each shot, which leaves out the strikes that lightning adds on
    // others.
    const blows = shots().map(({ listnextattack: [hit] }) => hit);
    const [plain, critical] = [0, 1].map((critrate) => blows.find((hit) => hit.critrate === critrate)!.fightblood);
    // Dividing by the plain hit removes the attack from the result, so dice with and without
    // awakening can be compared.
    return critical / plain;
  };
  // One digit of precision allows a difference of less than 0.05.
  expect(sharpness(0)).toBeCloseTo(2, 1);
  expect(sharpness(4)).toBeCloseTo(2.5, 1);
});

it.each([
  ['lightning that jumps', thunderer],
  ['spikes', spikes],
  ['poison', venom],
  ['the count of a raven', raven],
])('makes %s hurt a weakened monster more', (_, kind) => {
  const damage = (weakness: number) => {
    const { side, monster, pass } = board({ 0: [kind, 3] });
    // Two monsters give the lightning somewhere to jump. The buff outlasts the 15 seconds, and the
    // run with 0 lays it too, so that the two runs differ in nothing but its value.
    for (const one of [monster(), monster()]) side.addBuff(one, 1010, 0, 60_000, { weakness });
    pass(15_000);
    return side.damage;
  };
  // The value is in thousandths, so 1000 adds as much again and doubles the damage.
  expect(damage(1000) / damage(0)).toBeCloseTo(2, 1);
});

it('lays more traps for a trap die with seven pips than for one with six', () => {
  const laid = (pips: number) => {
    const { monster, pass, shots } = board({ 0: [1103, pips] });
    monster();
    pass(15_000);
    // Each shot of this die lays one trap, so counting shots counts traps.
    return shots().length;
  };
  expect(laid(7)).toBeGreaterThan(laid(6));
});

it('still fires the pips of a die one after the other after a pause', () => {
  const { monster, pass, shots } = board({ 0: [breeze, 4] });
  // The die waits without a target, which is the pause that the test is about.
  pass(2000);
  monster();
  pass(1000);
  const times = shots().map(({ fighttime }) => fighttime);
  expect(times.length).toBeGreaterThan(4);
  // If the pips had saved up their shots during the pause, some would share a time and the set
  // would be smaller than the list.
  expect(new Set(times).size).toBe(times.length);
});
