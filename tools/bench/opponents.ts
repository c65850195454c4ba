/*
 * Checks the balance of the game by letting scripted players fight and comparing how they fare.
 * All series are queued at the start, each group of seeds as one child process, with no more
 * processes at a time than there are cores. The results are awaited in a fixed order, so the
 * report keeps its order whichever process ends first. The tables must be loaded before the
 * queueing, because some line-ups are picked from them.
 */
import { execFile } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';
import { FightTypeEnum, Quality } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { loadTables } from '../../src/tables/loadTables';
import { report } from './budget';
import type { Habit, Series, SeriesResult } from './modelPlayers';

type Dice = NonNullable<Series['dice']>;

const habits: Habit[] = ['never', 'nowAndThen', 'whileCheap', 'well'];
/** Percentage points by which two runs of the same players differ anyway. */
const noise = 8;

let freeCores = availableParallelism();
const waiting: (() => void)[] = [];

/** Plays a series once for each of `seeds` seeds, in a process of its own as soon as a core is free. */
async function run(seeds: number, series: (seed: number) => Series): Promise<SeriesResult[]> {
  if (freeCores === 0) await new Promise<void>((go) => waiting.push(go));
  else freeCores--;
  // Seeds count from 1 in each group, so that groups of the same size are compared on equal seeds.
  const asked = Array.from({ length: seeds }, (_, index) => [series(index + 1), index + 1]);
  const args = [...process.execArgv, 'tools/bench/modelPlayers.ts', JSON.stringify(asked)];
  // The child must print its results and nothing else, since the whole output is parsed as JSON.
  const { stdout } = await promisify(execFile)(process.execPath, args);
  // The core passes straight to whoever has waited longest, while freeCores stays 0. Counting it
  // up as well would let a newcomer take the same core.
  const next = waiting.shift();
  if (next) next();
  else freeCores++;
  return JSON.parse(stdout);
}

/**
 * An empty list gives NaN, which fails the comparisons below, so that a budget without data is
 * missed.
 */
const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
/**
 * Pools the battles of all players: 12 players with 12 battles each give a percentage of 144. The
 * first battles of each player can be left out through from.
 */
const wins = (played: SeriesResult[], from = 0) => 100 * mean(played.flatMap(({ won }) => won.slice(from)));
/** Percent won of the battles that follow a defeat, and of those that follow a win. */
const winsAfter = (played: SeriesResult[]) =>
  [0, 1].map((last) => 100 * mean(played.flatMap(({ won }) => won.filter((_, battle) => won[battle - 1] === last))));
/** The average of the last 50 battles: a single one changes the trophies by more than habits differ. */
const trophies = (played: SeriesResult[]) => mean(played.flatMap((one) => one.trophies.slice(-50)));
const rounded = (values: number[]) => values.map((value) => value.toFixed(0)).join(', ');
/**
 * Equal neighbours do not count as rising.
 */
const isRising = (values: number[]) => values.every((value, index) => index === 0 || value > values[index - 1]);

/**
 * The order matters: withBetter drops dice from the front, so a count of 1 replaces 1011.
 */
const commons = (level: number): Dice => [1011, 1006, 1001, 1003, 1010].map((id) => [id, level]);

/** Common dice, `count` of them replaced by better ones that shoot; the seed decides which. */
function withBetter(level: number, quality: number, count: number, seed: number): Dice {
  const rows = DataBase.getTableByName('dice').filter((row) => row.quality === quality && row.attack > 0 && row.attacktype === 1);
  // Spreads the seeds over the rows: with 8 rows, seed 2 takes row 6 and then row 11 % 8 = 3.
  const better = Array.from({ length: count }, (_, index) => rows[(seed * 3 + index * 5) % rows.length]);
  // A die whose own dicelevel is higher keeps it: 7 stays 7 beside commons of level 4.
  return [...commons(level).slice(count), ...better.map(({ id, dicelevel }): Dice[number] => [id, Math.max(level, dicelevel)])];
}

/** Model players against the opponents that the server finds: progress must pay, and no habit may keep losing. */
export async function opponents(): Promise<void> {
  loadTables();
  const first = habits.map((habit) => run(12, () => ({ habit, battles: 12 })));
  const long = habits.map((habit) => run(8, () => ({ habit, battles: 120 })));
  const raised = [1, 5].map((level) => run(4, () => ({ habit: 'well', battles: 100, dice: commons(level) })));

  // The trophies are set back to 400 before each battle, so that a line-up that wins does not
  // climb and all are compared at the same height.
  const atBronze = (dice: (seed: number) => Dice) =>
    run(18, (seed) => ({ habit: 'well', battles: 12, trophies: 400, dice: dice(seed) }));
  const lineUps = [
    atBronze(() => commons(4)),
    atBronze(() => commons(6)),
    atBronze((seed) => withBetter(4, Quality.epic, 1, seed)),
    atBronze((seed) => withBetter(4, Quality.legendary, 1, seed)),
    atBronze((seed) => withBetter(4, Quality.legendary, 2, seed)),
  ];

  // 40 seeds with 3 battles each make 120 battles for every figure.
  const inMode = (fighttype: number, dice: (seed: number) => Dice = () => commons(7)) =>
    run(40, (seed) => ({ habit: 'well', battles: 3, fighttype, trophies: 1000, dice: dice(seed) }));
  const { CIRCLE_FIGHT, MULTIPLY_FIGHT, MIRROR_FIGHT, ARENA_FIGHT, OPENFIRE_FIGHT, BAN_FIGHT, ROYALE_FIGHT } = FightTypeEnum;
  const crowded = Object.entries({ 'Magic Circles': CIRCLE_FIGHT, 'To the Bitter End': MULTIPLY_FIGHT }).map(([name, type]) => ({
    name,
    runs: [inMode(type), inMode(type, (seed) => withBetter(7, Quality.legendary, 1, seed))],
  }));
  const even = Object.entries({
    'Mirror Match': MIRROR_FIGHT,
    'Random Arena': ARENA_FIGHT,
    'Full Fire': OPENFIRE_FIGHT,
    'Ban and Pick': BAN_FIGHT,
    Royale: ROYALE_FIGHT,
  }).map(([name, type]) => ({ name, run: inMode(type) }));
  const coop = inMode(FightTypeEnum.PVE_FIGHT);
  const solo = inMode(FightTypeEnum.PERSON_FIGHT);

  const least = [30, 40, 55, 60];
  // Wrapped in a function, since map would otherwise pass the index as from and skip battles.
  const beginnings = (await Promise.all(first)).map((played) => wins(played));
  const isGentle = beginnings.every((won, index) => won >= least[index] && won <= 90);
  report('Won of the first 12: who powers up never to well', `${rounded(beginnings)} %`, `${rounded(least)} to 90 %`, isGentle);

  const later = await Promise.all(long);
  const ends = later.map((played) => wins(played, 70));
  const isSteady = ends.every((won) => won >= 25 && won <= 75);
  report('  of the last 50 of 120', `${rounded(ends)} %`, '25 to 75 %', isSteady);
  const next = later.map(winsAfter);
  // 40/60 passes, 40/70 does not: the last result should hardly tell the next.
  const isIndependent = next.every(([defeat, win]) => Math.abs(defeat - win) <= 25);
  report(
    '  after a defeat/after a win',
    `${next.map((won) => won.map(Math.round).join('/')).join(', ')} %`,
    'at most 25 points apart',
    isIndependent,
  );
  const heights = later.map(trophies);
  report('  trophies then', rounded(heights), 'who knows more has more', isRising(heights));

  const [low, high] = (await Promise.all(raised)).map(trophies);
  // 400 trophies with the low dice ask for 500 with the high ones.
  report('Trophies after 100, with dice 4 levels higher', rounded([low, high]), '1.25 ×', high >= 1.25 * low);

  const [plain, ...better] = (await Promise.all(lineUps)).map((played) => wins(played));
  // With commons at 50 %, each other line-up needs at least 42 %, and the last one, with two
  // legendaries, 58 %.
  const pays = better.every((won) => won >= plain - noise) && better.at(-1)! >= plain + noise;
  report('Commons; 2 levels more, epic, 1, 2 legendaries', `${rounded([plain, ...better])} %`, 'no less, the last more', pays);

  for (const { name, runs } of crowded) {
    const [without, withLegend] = (await Promise.all(runs)).map((played) => wins(played));
    report(`${name}: commons; a legendary`, `${rounded([without, withLegend])} %`, 'no less', withLegend >= without - noise);
  }
  for (const { name, run } of even) {
    const won = wins(await run);
    report(name, `${rounded([won])} %`, '33 to 75 %', won >= 33 && won <= 75);
  }
  // Judged by the keys of an average battle, not by the share that was won.
  const keys = mean((await coop).flatMap((played) => played.keys));
  report('Co-op: keys', keys.toFixed(1), '16', keys >= 16);
  const rounds = mean((await solo).flatMap((played) => played.rounds));
  report('Solo Challenge: rounds', rounds.toFixed(1), '14', rounds >= 14);
}
