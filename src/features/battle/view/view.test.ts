/*
 * Plays battle scenes on a real PVPFightPanel in Node and checks where things are drawn, when
 * shots land and what is left behind. A test calls enter with a battle snapshot, feeds further
 * server messages through fightData, and moves time with pass, which advances the clock and
 * updates the panel frame by frame. The panel lives in the shared variable field, which enter
 * fills and the cleanup destroys, so a test has to enter a battle first. Loading runs in real
 * time, outside that clock, so it is awaited with eventually before anything is measured.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { eventually } from '../../../../test/node/eventually';
import { MusicPlayer, SystemTime } from '../../../common';
import { findAll } from '../../../dev';
import { assets, clock, files, Label, Node, pointer, Skeleton } from '../../../engine';
import { app } from '../../../framework';
import { runState } from '../../../model';
import { BuffTypeEnum, create, DiceCollection as D, type Fields, MoveType } from '../../../protocol';
import { DataBase } from '../../../tables';
import { loadTables } from '../../../tables/loadTables';
import { clearNumbers, DamageTarget, DamageVo } from '../damage';
import { effects } from '../fightResources';
import { fightData } from '../model/fightData';
import { Phoenix } from '../model/monster';
import { aurasOn } from './auras';
import type { Dice } from './dice';
import type { DiceGrid } from './diceGrid';
import type { DiceTower } from './diceTower';
import { PVPFightPanel } from './fightPanel';
import type { MonsterBase } from './monsterBase';

/**
 * Server time at which the battles begin. Times in messages are written as start plus an offset,
 * so an offset of 200 means 200 ms into the battle.
 */
const start = 1_000_000;
const frame = 1000 / 60;
/**
 * Needs the tables, so it may be called inside a test but not while the tests are being declared;
 * the case lists therefore hold kinds, not ids.
 */
const idOf = (kind: D) => DataBase.getTableByName('dice').find((row) => row.type === kind)!.id;
const walker = 10001;
const dragonKing = 10025;
const phoenix = 10026;
/**
 * Pins a monster to its place, so that tests of shots can rely on a target that does not walk on.
 */
const held = { buffid: 1003, type: BuffTypeEnum.LOCK_BUFF, buffnum: 1, starttime: start };

let field: PVPFightPanel;

beforeAll(() => {
  loadTables();
  // Resources come from the build folder, relative to the working directory, so they must have
  // been built before the tests run.
  files.read = async (address) => new Uint8Array(readFileSync(`build/res/${address}`));
});

// Each test starts with the clock under manual control and set back, so no time from an earlier
// test leaks into its timings.
beforeEach(() => {
  clock.takeOver(0);
  clock.reset();
  runState.fight_state = true;
});

// Numbers hang in app.hpLayer and not inside the panel, hence their own cleanup. Restoring the
// mocks matters too, since several tests spy on the prototype that all DamageVo objects share.
afterEach(() => {
  runState.fight_state = false;
  field.destroy();
  clearNumbers();
  vi.restoreAllMocks();
});

/**
 * Builds all 15 cells, because the position in the list is the cell's number. Cells not mentioned
 * get an id alone and stay empty; the optional fourth entry is spread last and can override the
 * others.
 */
const board = (dice: [cell: number, kind: D, level: number, more?: Fields<'FightDice'>][]) =>
  Array.from({ length: 15 }, (_, id) => {
    const found = dice.find(([cell]) => cell === id);
    return found ? { id, diceid: idOf(found[1]), level: found[2], ...found[3] } : { id };
  });
const lineUp = (...kinds: D[]) => kinds.map((kind) => ({ id: idOf(kind), level: 1, technologylevel: 1 }));

/** The battlefield with a battle on it, and all pictures loaded. */
async function enter(snapshot: Fields<'Crossmain'>): Promise<void> {
  // The snapshot is spread last, so a test can override any default. Both sides have 3 lives, and
  // the prices start at 10 and rise by 10.
  fightData.init(create('Crossmain', { life: 3, tolife: 3, firstsp: 10, addsp: 10, currentTime: start, ...snapshot }) as never);
  field = new PVPFightPanel();
  field.init();
  app.uiLayer.add(field);
  field.setBaseInfo(fightData);
  field.setInfo(fightData);
  field.setTower(fightData);
  field.setHp(fightData);
  // A die counts as loading while it shows no pips. Empty cells have no diceid and are not waited
  // for.
  await eventually(() => {
    const waiting = [...field.self.towers, ...field.oppo.towers].some(({ vo, dice }) => vo?.diceid && !dice?.batteryNum);
    if (waiting) throw new Error('Dice are still loading');
  });
}

/**
 * Sends one server update and returns the views in the order of the list. Ids default to the
 * position, so a second call with one entry addresses monster 1 again unless it names another id.
 * The result can hold undefined despite its type, when the monster has not been drawn.
 */
function monsters(...list: Fields<'Monstercross'>[]): MonsterBase[] {
  const monsterlist = list.map((one, i) => ({ id: i + 1, monsterid: walker, blood: 100, ...one }));
  fightData.updateMonster(create('Symonster', { monsterlist, currentTime: SystemTime.now() }) as never);
  field.setMonster(fightData);
  return monsterlist.map(({ id }) => field.getMonster(id)!);
}

/**
 * Goes in steps of at most one frame, as a single long step would skip what happens in between.
 * For 50 ms that makes three steps of 16.67; the 0.01 keeps a rounding remainder from adding a
 * fourth.
 */
function pass(time: number): void {
  for (let left = time; left > 0.01; left -= frame) {
    clock.advance(Math.min(frame, left));
    field.update();
  }
}

/**
 * Lists the node itself first, then its descendants depth first. Children that are no Node are
 * skipped.
 */
const within = (node: Node): Node[] => [node, ...node.children.flatMap((child) => (child instanceof Node ? within(child) : []))];
/** Whether a picture or an animation of that name is on the field. */
const shows = (name: string) =>
  [...within(field), ...within(field.overlay)].some((node) => {
    // Pictures carry a src and animations an atlas. The slash and the dot around the name make it
    // match the whole file name, so a longer name with the same beginning does not count.
    const { src, atlas } = node as { src?: string; atlas?: string };
    return (src ?? atlas)?.includes(`/${name}.`);
  });
/**
 * Takes the explosion's address from the bullet table, so that it can be loaded before the shot is
 * fired.
 */
const explosionOf = (bulletid: number) => ({
  url: DataBase.getElementById('bullet', bulletid)!.explosionURL,
  kind: 'atlas' as const,
});

/**
 * Converts through the stage, because cells of the two boards have different parents. The spread
 * relies on toStage giving x before y.
 */
const placeOf = (cell: DiceGrid) => field.container.fromStage(...(Object.values(cell.toStage()) as [number, number]));
/**
 * A shot with a single blow of 5, from a fixed starting point far from the target.
 */
const fireball = (target: MonsterBase, cell: DiceGrid) =>
  new DamageVo(cell, {
    target,
    bulletid: 1001,
    pos: { x: 100, y: 800 },
    damageList: [new DamageTarget(target, { fightblood: 5, fightmonster: target.vo!.id })],
  });

it('seats the players opposite each other, and lets monsters walk around their boards', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  const { self, oppo } = field;
  // The boards are point reflections of each other: the places of equally numbered cells add up to
  // (642, 1013), as in 153 + 489 and 744 + 269 for cell 0.
  expect([self.towers[0], self.towers[14], oppo.towers[0], oppo.towers[14]].map(placeOf)).toEqual([
    { x: 153, y: 744 },
    { x: 489, y: 918 },
    { x: 489, y: 269 },
    { x: 153, y: 95 },
  ]);
  // The monsters cover about 10 units in 100 ms. The first one goes from 350 to 400 in the 500 ms,
  // which is the corner at (60, 665), and then turns to walk along x.
  const [first, second] = monsters({ distance: 350 }, { distance: 200 });
  pass(500);
  expect([first.x, first.y]).toEqual([60, expect.closeTo(665)]);
  pass(100);
  expect([first.x, first.y]).toEqual([expect.closeTo(70), 665]);
  // The leading monster is drawn in front.
  expect(field.monsterSp.children).toEqual([second, first]);

  // The explicit id moves the second monster, not the first. From 1399 the next steps take it past
  // the end of the path, where its view must leave both the layer and the lookup.
  monsters({ id: 2, distance: 1399 });
  pass(100);
  expect([second.parent, field.getMonster(2)]).toEqual([null, undefined]);
});

it('matches a monster’s steps to its speed, and stops them while it is held', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  const [monster] = monsters({ distance: 100 });
  // The skeleton sits two levels below the monster. Its frame means nothing until the data is
  // loaded, so the test waits for ready.
  const body = monster.children.flatMap(({ children }) => children).find((part) => part instanceof Skeleton)!;
  await eventually(() => expect(body.ready).toBe(true));
  const stepsIn = (time: number) => {
    const before = body.frame;
    pass(time);
    return body.frame - before;
  };
  // One frame lets the new monster state reach the view before the steps are counted.
  pass(frame);
  // A precision of -1 accepts a difference below 5, so between 10 and 20 animation frames in 250
  // ms will do.
  expect(stepsIn(250)).toBeCloseTo(15, -1);
  monsters({ distance: 130, buff: [held] });
  pass(frame);
  expect(stepsIn(250)).toBe(0);
});

it('covers the cells that a dragged die cannot merge with, until the die is back in its cell', async () => {
  const { Fire_Dice, Elec_Dice } = D;
  const dice = board([
    [0, Fire_Dice, 2],
    [1, Fire_Dice, 2],
    [2, Elec_Dice, 2],
    [3, Fire_Dice, 3],
  ]);
  await enter({ fightdice: dice, tofightdice: dice });
  const grabbed = vi.fn();
  field.on('.start.move.dice', grabbed);
  const { towers } = field.self;
  // Presses the same cell on both boards. The opponent's die must not react, so one call is
  // expected, with the player's cell.
  for (const { center } of [towers[0], field.oppo.towers[0]]) {
    const { x, y } = field.container.toStage(center.x, center.y);
    pointer.down(x, y);
    pointer.up(x, y);
  }
  expect(grabbed.mock.calls.map(([cell]) => cell)).toEqual([towers[0]]);

  const die = towers[0].dice!;
  // Recognises a cover by its height of 79 among the visible effects of a cell, and returns the
  // numbers of the covered cells.
  const covered = () =>
    towers.flatMap((cell, i) => (cell.effectSp.children.some((one) => one.visible && one.height === 79) ? i : []));
  field.startMove(towers[0].vo!);
  app.moveLayer.add(die);
  // A redraw of the cell leaves the dragged die at the finger.
  towers[0].refreshGrid();
  // refreshGrid redraws at the end of the frame, so time has to pass before the check can tell
  // whether the die was pulled back.
  pass(50);
  // Cell 1 holds the same kind at the same level and stays open. Cell 2 differs in kind and cell 3
  // in level, so both are covered.
  expect([covered(), die.parent]).toEqual([[2, 3], app.moveLayer]);
  // No time passes after this call: the covers and the die's parent must be right at once.
  field.stopMove(towers[0].vo!);
  expect([covered(), die.parent]).toEqual([[], towers[0]]);
});

it('fires each planned shot of a die once and on time, then goes on by itself', async () => {
  const shots = [200, 500].map((time) => ({ fighttime: start + time, fightmonster: 1 }));
  await enter({
    fightdice: board([[4, D.Fire_Dice, 1]]),
    tofightdice: board([]),
    fightmuzzle: [{ id: 1, fightdiceid: 4, nextattack: shots }],
  });
  const fired: string[] = [];
  // Shots fall on frames and so come slightly late; rounding to 50 ms hides that.
  const note = (kind: string) => () => fired.push(`${kind} ${Math.round((SystemTime.now() - start) / 50) * 50}`);
  field.on('.battery.order.fire', note('planned'));
  field.on('.battery.fire', note('filler'));
  // The filler shots continue from the last planned one: 500 + 800 = 1300, then 2100. The next
  // would be due at 2900, after this stretch.
  pass(2200);
  // The fire die shoots every 800 ms.
  expect(fired).toEqual(['planned 200', 'planned 500', 'filler 1300', 'filler 2100']);

  // Shots missed while a boss arrived are not made up for.
  field.stopUpdate();
  // The clock jumps to 6200 without an update of the panel. Shots due at 2900, 3700, 4500, 5300
  // and 6100 are replaced by a single one at 6300; the next is back in the old rhythm, at 2100 + 6
  // × 800 = 6900.
  clock.advance(4000);
  pass(850);
  expect(fired.slice(4)).toEqual(['filler 6300', 'filler 6900']);
});

it('destroys the target of a fireball, but not a die that has replaced it', async () => {
  const { Fire_Dice, Elec_Dice } = D;
  const dice = board([
    [0, Fire_Dice, 2],
    [1, Fire_Dice, 2],
  ]);
  await enter({ fightdice: dice, tofightdice: dice });
  const [hit, replaced] = field.self.towers.map(({ vo }) => vo!);
  // Both dice are marked as struck before changeDice shows it, so both effects are running when
  // the second cell gets its new die.
  hit.del1 = replaced.del1 = 1;
  field.changeDice(fightData);
  // The summon message arrives while the strike on cell 1 is still being shown. The end of that
  // effect must not clear the newcomer.
  fightData.updateDice(create('Synfightdicereceive', { type: MoveType.summon, to: 1, diceid: idOf(Elec_Dice), level: 1 }));
  // New muzzles do not make it another die.
  hit.batteryList = [];
  // The effects need both loading and battle time, so each attempt advances the clock a little.
  // The cells become movable again once the strikes are over.
  await eventually(() => {
    pass(100);
    expect([hit.canmove, replaced.canmove]).toEqual([true, true]);
  });
  expect([hit.diceid, replaced.diceid]).toEqual([0, idOf(Elec_Dice)]);
});

it('lets a shot hit a moving monster after 250 ms, or vanish if the monster is gone', async () => {
  await enter({ fightdice: board([[0, D.Fire_Dice, 1]]), tofightdice: board([]) });
  const [target] = monsters({ distance: 300 });
  pass(frame);
  const [cell] = field.self.towers;
  // The spy still calls the real explosion; it merely counts the blows.
  const hit = vi.spyOn(DamageVo.prototype, 'explosion');
  field.addDiceBullet(fireball(target, cell));
  // Kept in a variable so that its last position can be read after the hit.
  const [bullet] = field.bulletSp.children;
  pass(200);
  expect(hit).not.toHaveBeenCalled();
  // Brings the flight to 260 ms, just past the 250. The bullet must end at the monster's present
  // place, not where it stood when the shot was fired.
  pass(60);
  expect([hit.mock.calls.length, bullet.x, bullet.y]).toEqual([1, target.x, target.y]);

  field.addDiceBullet(fireball(target, cell));
  // The monster goes while the second bullet is in the air: the count of hits stays at 1 and the
  // bullet is still cleared away.
  target.retire();
  pass(300);
  expect([hit.mock.calls.length, field.bulletSp.children.length]).toEqual([1, 0]);
});

it('shows every hit with its number, which rises from the monster and is gone after 800 ms', async () => {
  const heard = vi.spyOn(MusicPlayer, 'playSound').mockReturnValue();
  await enter({ fightdice: board([[0, D.Fire_Dice, 1]]), tofightdice: board([]) });
  const [target] = monsters({ distance: 700, buff: [held] });
  pass(frame);
  for (let shot = 0; shot < 5; shot++) field.addDiceBullet(fireball(target, field.self.towers[0]));
  // The flight takes 250 ms, which leaves the numbers 700 of their 800 ms: fully risen but still
  // there. The 150 ms further down carry them past their end.
  pass(950);
  const { x, y } = target.toStage();
  const numbers = (app.hpLayer.children as Node[]).map((one) => one.toStage(one.width / 2, one.height / 2));
  // Sideways the numbers may scatter by up to 20; in height all five have come to rest 100 above
  // the monster.
  expect(numbers.map((one) => [Math.abs(one.x - x) <= 20, Math.round(y - one.y)])).toEqual(Array(5).fill([true, 100]));
  expect(heard.mock.calls.map(([name]) => name)).toEqual(Array(5).fill('explosion'));
  pass(150);
  expect(app.hpLayer.children).toEqual([]);
});

it.each([
  // The crosshair takes its own time, and has no skill explosion.
  ['a beam', 1203, { at: [250, 290], isSkillShown: true }],
  ['a crosshair', 1324, { at: [300, 900], isSkillShown: false }],
  ['a chain', 1002, { at: [250, 290], isSkillShown: false }],
])('%s hits once, at the right time, and leaves no trace', async (_, bulletid, { at: [earliest, latest], isSkillShown }) => {
  await enter({ fightdice: board([[0, D.Fire_Dice, 1]]), tofightdice: board([]) });
  // Loaded beforehand, so that the check for the skill explosion does not depend on how fast files
  // are read.
  await assets.load([...effects('gun_target', 'skill_explorsion'), explosionOf(bulletid)]);
  // Two targets share one shot, which must still explode once, not once per target.
  const targets = monsters({ distance: 700, buff: [held] }, { distance: 600, buff: [held] });
  pass(frame);
  const hits: number[] = [];
  // Replaces the explosion by a note of its time. Times count from the start of the battle, so
  // they include the frame that passes before the shot.
  vi.spyOn(DamageVo.prototype, 'explosion').mockImplementation(() => void hits.push(SystemTime.now() - start));
  const damageList = targets.map((one) => new DamageTarget(one, { fightblood: 5, fightmonster: one.vo!.id }));
  const shot = { target: targets[0], bulletid, pos: { x: 100, y: 800 }, fightskill: 1, damageList };
  field.addDiceBullet(new DamageVo(field.self.towers[0], shot));
  // Stops at the first hit or when the latest time is reached. Without a hit, hits[0] is undefined
  // and the next check fails, so this guards the upper limit to within a frame.
  while (!hits.length && SystemTime.now() < start + latest) pass(frame);
  expect(hits[0]).toBeGreaterThanOrEqual(earliest);
  expect(shows('skill_explorsion')).toBe(isSkillShown);
  expect(shows('dice_light_yellow')).toBe(bulletid === 1002);
  pass(1500);
  expect([hits.length, field.bulletSp.children.length, shows('dice_light_yellow')]).toEqual([1, 0, false]);
});

it('takes the trail off a dashing boss when another skill cuts the dash short', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  // Sends the same boss with one skill that lasts 500 ms from the given offset.
  const casting = (skillid: number, from: number) => {
    const monsterskill = [{ skillid, starttime: start + from, endtime: start + from + 500, nexttime: start + from + 5000 }];
    monsters({ monsterid: dragonKing, distance: 100, monsterskill });
  };
  casting(1008, 0);
  // At 700 ms the dash's endtime of 500 has passed and the trail is still shown, so its
  // disappearance below is due to the next skill.
  pass(700);
  expect(shows('boss_sprint_light')).toBe(true);
  // Its words lie over the marks on the dice.
  expect(field.overlay.children).toHaveLength(1);
  casting(1007, 700);
  pass(50);
  expect([shows('boss_sprint_light'), shows('boss_dragon')]).toEqual([false, true]);
});

// The die shows one more than the merges counted. The text shrinks as digits are added, from 55
// for two to 44 for three; four digits get 33 on one kind and 44 on another.
it.each([
  [D.Combination_Dice, 98, ['99', 55]],
  [D.Combination_Dice, 99, ['100', 44]],
  [D.Oracle_Dice, 999, ['1000', 33]],
  [D.Satan_Dice, 999, ['1000', 44]],
])('shows the merge count on a die of kind %i after %i merges', async (kind, num, shown) => {
  // The count belongs to the kind in the line-up, not to the single die on the board.
  await enter({ dices: [{ ...lineUp(kind)[0], num }], fightdice: board([[0, kind, 3]]), tofightdice: board([]) });
  const counter = within(field.self.towers[0]).find((node) => node instanceof Label);
  expect([counter?.text, counter?.size]).toEqual(shown);
});

it('keeps hidden pips hidden when the level changes, until they are shown again', async () => {
  await enter({ fightdice: board([[0, D.Fire_Dice, 3]]), tofightdice: board([]) });
  const { vo, dice } = field.self.towers[0];
  const face = findAll('Dice', dice as DiceTower)[0] as Dice;
  face.setBatteryShow(false);
  const counts = [dice?.batteryNum];
  // The level changes while the pips are hidden. When shown again they must follow the new level,
  // 5, and not the 3 from before.
  vo!.level = 5;
  face.activeState = 0;
  counts.push(dice?.batteryNum);
  face.setBatteryShow(true);
  expect([...counts, dice?.batteryNum]).toEqual([0, 0, 5]);
});

it('leaves an assassin’s victim its pips until the blow has landed', async () => {
  await enter({ fightdice: board([[0, D.Kill_Dice, 1]]), tofightdice: board([[3, D.Fire_Dice, 3]]) });
  const victim = field.oppo.towers[3];
  // The data already holds the lower level when the blow starts, while the view must go on showing
  // 3 pips until it lands.
  Object.assign(victim.vo!, { kill: 1, level: 2 });
  victim.dicekill(field.self.towers[0], 0);
  field.changeDice(fightData);
  pass(100);
  expect(victim.dice?.batteryNum).toBe(3);
  await eventually(() => {
    pass(100);
    expect(victim.dice?.batteryNum).toBe(2);
  });
});

it('keeps a phoenix in its place while it is an egg, and shows its rebirth', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  const [boss] = monsters({ monsterid: phoenix, distance: 100 });
  // Reads y before the change and compares it after 100 ms. That is enough to see movement, as at
  // this distance the boss walks along y.
  const after = (phoenixState: Phoenix) => {
    const { y } = boss;
    boss.vo!.phoenixState = phoenixState;
    pass(100);
    return [boss.y !== y, shows('egg'), shows('boss_revive')];
  };
  // The states are applied in turn to the same boss, so the order matters: the last case also
  // checks that the egg is gone.
  expect([Phoenix.normal, Phoenix.egg, Phoenix.reborn].map(after)).toEqual([
    [true, false, false],
    [false, true, false],
    [true, false, true],
  ]);
});

it('keeps a mine past its time, until a monster steps on it', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  const mine = create('GroundBuff', { id: 1, buffid: 1012, buffnum: 1, starttime: start, intervaltime: 100 });
  fightData.self.updateGroundBuffs([mine], 0);
  field.addBuff(fightData.self.groundBuffs[0], 0);
  // Ten times the mine's intervaltime of 100 ms, so elapsed time alone must not remove it.
  pass(1000);
  expect(field.groundSp.children).toHaveLength(1);
  field.touchGroundBuff(1);
  await eventually(() => {
    pass(200);
    expect(field.groundSp.children).toHaveLength(0);
  });
});

it('holds a thrown trap back until its time has come', async () => {
  await enter({ fightdice: board([[0, D.Trap_Dice, 1]]), tofightdice: board([]) });
  fightData.self.updateGroundBuffs([create('GroundBuff', { id: 1, buffid: 1011, distance: 700, starttime: start + 400 })], 0);
  const placed = vi.fn();
  field.on('.place.ground.buff', placed);
  // A throw has no target and no blow; it aims at a distance along the path.
  const thrown = { bulletid: 1106, pos: { x: 100, y: 800 }, buffuid: 1, distance: 700, path: field.self.path };
  field.addDiceBullet(new DamageVo(field.self.towers[0], thrown));
  pass(300);
  // The trap waits where it will lie: the corner at distance 400 is (60, 665), and 300 more lead
  // to x = 360. It is placed after starttime, 400 ms.
  expect(field.bulletSp.children).toMatchObject([{ x: 360, y: 665 }]);
  expect(placed).not.toHaveBeenCalled();
  pass(200);
  expect([placed.mock.calls, field.bulletSp.children]).toEqual([[[1, 0]], []]);
});

it('shows a trap whose throw got lost', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  fightData.self.updateGroundBuffs([create('GroundBuff', { id: 1, buffid: 1011, starttime: start, intervaltime: 9000 })], 0);
  const lying = (time: number) => {
    pass(time);
    field.setGroundBuff(fightData);
    return field.groundSp.children.length;
  };
  // The times add up, so the checks are at 200, 700 and 1200 ms. No bullet was fired; the trap
  // first gets time to arrive, then appears by itself, and the third check shows that it is not
  // added twice.
  expect([lying(200), lying(500), lying(500)]).toEqual([0, 1, 1]);
});

it('reuses dice and monsters without anything from their previous use', async () => {
  const gun = [0, D.Arrow_Dice, 3, { state: 0 }] as [number, D, number, Fields<'FightDice'>];
  await enter({ fightdice: board([gun]), tofightdice: board([]) });
  const [cell, next] = field.self.towers;
  const die = cell.dice!;
  const [plain, second] = cell.vo!.bulletArr;
  const skillShot = () => create('Dicenextattack', { fighttype: 1, fighttime: start });
  die.fire(skillShot());
  // The skill shot loads the second bullet, and taking it uses it up, so the following one is
  // plain again.
  expect([cell.takeBullet(), cell.takeBullet()]).toEqual([second, plain]);
  // Loads the second bullet once more and leaves it unused. If that survived the reuse, the next
  // owner of the die would fire it.
  die.fire(skillShot());
  const [monster] = monsters({ distance: 100, buff: [{ buffid: 1001, type: 1, starttime: start }] });
  pass(frame);
  monster.retire();
  cell.vo!.removeDice();
  cell.refreshGrid();
  pass(1100);

  Object.assign(next.vo!, { diceid: idOf(D.Arrow_Dice), level: 1 });
  next.refreshGrid();
  pass(frame);
  expect([next.dice, next.takeBullet()]).toEqual([die, plain]);
  const [other] = monsters({ id: 7, distance: 100 });
  pass(frame);
  // toBe proves that the very same view is in use again, now under id 7; below, its old id must
  // find nothing.
  expect(other).toBe(monster);
  const icons = other.children.flatMap((part) => part.children).filter((part) => 'src' in part && part.src);
  expect([icons, field.getMonster(1)]).toEqual([[], undefined]);
});

it('plays a sound only for the player’s own lost lives, and shows the countdown to the boss', async () => {
  const heard = vi.spyOn(MusicPlayer, 'playSound').mockReturnValue();
  await enter({ fightdice: board([]), tofightdice: board([]), sp: 29, buynum: 2 });
  // The third purchase costs 10 + 2 × 10 = 30, and with 29 the button is grey.
  expect([field.priceTxt?.text, field.btnBuy?.grey]).toEqual(['30', true]);
  fightData.oppo.life = 2;
  field.setHp(fightData);
  expect(heard).not.toHaveBeenCalled();
  fightData.self.life = 2;
  field.setHp(fightData);
  // The second call with unchanged lives must stay silent, so one sound is expected in all.
  field.setHp(fightData);
  expect(heard.mock.calls).toEqual([['losehp']]);

  fightData.countTime = 65_000;
  field.showCount(fightData);
  expect([field.countTxt.visible, field.countTxt.text]).toEqual([true, expect.stringContaining('01:05')]);
  field.showCount(fightData, false);
  expect(field.countTxt.visible).toBe(false);
});

it('gives the hidden button for developers no text', async () => {
  await enter({ fightdice: board([]), tofightdice: board([]) });
  expect([field.btnCheat?.visible, field.btnCheat?.text]).toEqual([false, '']);
});

it('knows which auras reach a die', async () => {
  const { Fire_Dice, Light_Dice, Cross_Buff_Dice, Time_Dice } = D;
  await enter({
    dices: lineUp(Fire_Dice, Light_Dice, Cross_Buff_Dice),
    todices: lineUp(Time_Dice),
    fightdice: board([
      [0, Fire_Dice, 3],
      [1, Light_Dice, 1],
      [4, Cross_Buff_Dice, 1],
      [9, Cross_Buff_Dice, 1],
      [5, Light_Dice, 1, { lock: 1 }],
      [6, Fire_Dice, 4],
    ]),
    tofightdice: board([[12, Time_Dice, 3, { awakennum: 1 }]]),
  });
  const { self, oppo } = fightData;
  const on = (cell: number) => Object.fromEntries(aurasOn(self.diceTower[cell], self, oppo));
  // With five cells to a row, cell 1 touches both cell 0 and cell 6, while the locked light die in
  // cell 5 adds nothing. The opponent's time die has level 3 and reaches cell 0, also level 3, but
  // not cell 6 with level 4.
  expect(on(0)).toEqual({ [Light_Dice]: 1, [Cross_Buff_Dice]: 1, [Time_Dice]: 2 });
  expect(on(6)).toEqual({ [Light_Dice]: 1, [Cross_Buff_Dice]: 1 });
  // Completes the last column, cells 4, 9 and 14. Cell 0 then gets 2 although it shares neither
  // row nor column with cell 14.
  Object.assign(self.diceTower[14], { diceid: idOf(Cross_Buff_Dice), level: 1 });
  expect(on(0)[Cross_Buff_Dice]).toBe(2);
  expect(on(2)).toEqual({});
});
