/*
 * Checks the battle model against the real tables: the merge rules, monster speed, ground buffs,
 * power-ups, the arrival of a boss and path geometry. Most tests feed in server messages built
 * with `create` and read the resulting state, so the expected values also record how the model
 * treats fields that a message leaves out. Tables are loaded once, while the clock is set again
 * before each test.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { SystemTime } from '../../../common';
import { clock } from '../../../engine';
import { fsock } from '../../../model';
import { commands, create, DiceCollection as D } from '../../../protocol';
import { DataBase } from '../../../tables';
import { loadTables } from '../../../tables/loadTables';
import { BattleSide } from './battleSide';
import { fightData, PVPFightData } from './fightData';
import { FightDiceVo } from './fightDice';
import { GroundState, WipeState } from './groundBuff';
import { PVPFightMonster } from './monster';
import { MonsterPath } from './path';
import { cansyn, Merge } from './rules';

beforeAll(() => loadTables());
// Every test starts at 1000 ms. The speed test depends on this: a buff with start time 0 has
// begun, one with 1001 has not.
beforeEach(() => {
  clock.takeOver(0);
  clock.reset();
  SystemTime.setTime(1000);
});

const idOf = (kind: D) => DataBase.getTableByName('dice').find((row) => row.type === kind)!.id;

/**
 * The random id makes each die a cell of its own; with equal ids `cansyn` would take the two for
 * one cell and refuse every pair.
 */
function die(kind: D, level: number, state = 0): FightDiceVo {
  return Object.assign(new FightDiceVo(), { id: Math.random(), diceid: idOf(kind), level, state });
}

it('knows the result of dropping one die on another', () => {
  const { Fire_Dice, Elec_Dice, Adapt_Dice, Joker_Dice, Change_Dice, Nutrition_Dice, Eat_Dice, Panda_Dice, Swallow_Dice } = D;
  // Read from the table in the same way as in `cansyn`, so the two Eat_Dice cases stay on either
  // side of the limit if the table changes: 3 + appetite is still eaten, 4 + appetite is not.
  const appetite = Number.parseInt(DataBase.getElementById('dice', idOf(Eat_Dice))!.content, 10);
  const cases: [Merge, FightDiceVo, FightDiceVo][] = [
    [Merge.equal, die(Fire_Dice, 3), die(Fire_Dice, 3)],
    [Merge.missed, die(Fire_Dice, 3), die(Fire_Dice, 4)],
    [Merge.missed, die(Fire_Dice, 7), die(Fire_Dice, 7)],
    [Merge.refused, die(Fire_Dice, 3), die(Elec_Dice, 3)],
    [Merge.refused, die(Fire_Dice, 3), new FightDiceVo()],
    [Merge.adapt, die(Fire_Dice, 3), die(Adapt_Dice, 3)],
    [Merge.joker, die(Joker_Dice, 7), die(Fire_Dice, 7)],
    [Merge.equal, die(Joker_Dice, 2), die(Joker_Dice, 2)],
    [Merge.change, die(Change_Dice, 2), die(Fire_Dice, 2)],
    [Merge.nutrition, die(Nutrition_Dice, 2), die(Fire_Dice, 2)],
    [Merge.eat, die(Eat_Dice, 3), die(Fire_Dice, 3 + appetite)],
    [Merge.refused, die(Eat_Dice, 3), die(Fire_Dice, 4 + appetite)],
    [Merge.missed, die(Eat_Dice, 3, 1), die(Fire_Dice, 1)],
    [Merge.panda, die(Panda_Dice, 2), die(Fire_Dice, 3)],
    [Merge.refused, die(Panda_Dice, 2), die(Fire_Dice, 2)],
    [Merge.swallow, die(Swallow_Dice, 4), die(Fire_Dice, 1)],
    [Merge.refused, die(Swallow_Dice, 4), die(Fire_Dice, 5)],
  ];
  expect(cases.map(([, from, to]) => cansyn(from, to))).toEqual(cases.map(([merge]) => merge));
});

it('slows, stops or speeds up monsters only by buffs that have begun', () => {
  const walker = DataBase.getTableByName('monster').find((row) => row.type === 1)!;
  // Gives the speed as a share of the table's speed, so the expected numbers hold whatever the
  // chosen monster's own pace is.
  const speedWith = (...buff: { type: number; num?: number; buffnum?: number; starttime?: number }[]) => {
    const monster = new PVPFightMonster();
    monster.setData(create('Monstercross', { monsterid: walker.id, buff }), 0);
    return monster.speed / walker.speed;
  };
  // The two add up to 1000 per mille, which would be a standstill, but slowing is capped and a
  // fifth of the speed remains.
  expect(speedWith({ type: 2, num: 600 }, { type: 21, num: 400 })).toBeCloseTo(0.2);
  expect(speedWith({ type: 16, num: 200 })).toBeCloseTo(1.2);
  expect(speedWith({ type: 3, buffnum: 1 })).toBe(0);
  // Neither buff stops the monster: the first is at stage 2 and only stage 1 stops, the second
  // begins a millisecond from now.
  expect(speedWith({ type: 3, buffnum: 2 }, { type: 20, buffnum: 1, starttime: 1001 })).toBe(1);
});

it('shows a ground buff as long as its own list names it', () => {
  const side = new BattleSide(0);
  const list = (...ids: number[]) => ids.map((id) => create('GroundBuff', { id, buffid: id === 3 ? 1027 : 1014 }));
  side.updateGroundBuffs(list(1, 3), 0);
  side.updateGroundBuffs(list(2), 1);
  const states = () => [1, 2, 3].map((id) => side.groundBuffDic.get(id)!.wipe);
  expect(side.groundBuffDic.get(1)!.state).toBe(GroundState.thrown);
  expect(side.groundBuffDic.get(3)!.state).toBe(GroundState.fresh);
  // List 0 no longer names buff 1, which is therefore removed. Buff 2 is missing too but stays
  // live, because it came with list 1.
  side.updateGroundBuffs(list(3), 0);
  expect(states()).toEqual([WipeState.removed, WipeState.live, WipeState.live]);
  side.groundBuffDic.get(3)!.wipe = WipeState.exploded;
  // Being listed again revives a removed buff, but not an exploded one.
  side.updateGroundBuffs(list(1, 3), 0);
  expect(states()).toEqual([WipeState.live, WipeState.live, WipeState.exploded]);
  // The first empty list only marks buff 1 as removed, the second drops it. Buff 3 stays because
  // it has exploded, buff 2 because it belongs to the other list.
  for (let times = 0; times < 2; times++) side.updateGroundBuffs([], 0);
  expect(side.groundBuffs.map(({ id }) => id)).toEqual([3, 2]);
});

it('leaves levels and SP as they are when a power-up is refused', () => {
  const id = idOf(D.Fire_Dice);
  fightData.init(create('Crossmain', { sp: 500, dices: [{ id, technologylevel: 1 }] }));
  // Sends the answer through the socket's dispatcher, so the link between command and model is
  // tested as well. Status 0 means accepted. The refusal has to be tried first, while level 1 and
  // 500 SP are still in place.
  const answer = (status: number) => {
    fsock.update2(commands.CROSS_PVP_SYN_SCIENCE.id, create('Sytechnologyreceive', { status, id, level: 2, sp: 400 }));
    return [fightData.self.dices[0].technologylevel, fightData.self.sp];
  };
  expect(answer(1)).toEqual([1, 500]);
  expect(answer(0)).toEqual([2, 400]);
});

it('holds everything still while a boss arrives, until monsters are listed again', () => {
  const fight = new PVPFightData();
  const sync = (fields: object) => fight.updateMonster(create('Symonster', { life: 2, tolife: 3, sp: 77, ...fields }));
  fight.init(create('Crossmain', { life: 3, sp: 5 }));
  fight.updateBoss(create('Appearmonster', { id: 8, toid: 9, monsterid: 10021, blood: 100, toblood: 100 }));
  // Without a monster list the whole message is ignored while locked, its life and SP included.
  sync({});
  expect([fight.locked, fight.self.life, fight.self.sp]).toEqual([true, 3, 5]);
  sync({ monsterlist: [{ id: 8, monsterid: 10021, blood: 90 }] });
  expect([fight.locked, fight.self.life, fight.self.sp]).toEqual([false, 2, 77]);
  expect([fight.self.monsters.length, fight.oppo.monsters.length]).toEqual([1, 0]);
});

it('calculates places and directions on the monsters’ path', () => {
  const path = new MonsterPath([
    [60, 1065],
    [60, 665],
    [660, 665],
    [660, 1065],
  ]);
  expect(path.length).toBe(1400);
  // The segments end at 400, 1000 and 1400. Distance 700 is thus 300 into the second one, at x =
  // 60 + 300, and -10 extends the first segment backwards to y = 1075.
  const places = [-10, 200, 400, 700, 1400, 9999].map((distance) => Object.values(path.at(distance)));
  expect(places).toEqual([
    [60, 1075],
    [60, 865],
    [60, 665],
    [360, 665],
    [660, 1065],
    [660, 1065],
  ]);
  expect([200, 700, 1200].map((distance) => path.heading(distance))).toEqual([-90, 0, 90]);
});
