/*
 * Builds the tables of progress: ranks, the trophy road, player levels and honors. Rewards come
 * from small functions that choose by step, rank or level, and `reward` turns them into text. The
 * list `rankStarts` serves both ranks and road, so a change to it moves the steps of the road and
 * with them the rewards that follow.
 */
import {
  diamondChest,
  epicChoice,
  goldenChest,
  ironChest,
  kingsChest,
  legendaryChoice,
  rareChoice,
  woodenChest,
} from '../../content/tables/itemIds';
import { honors, rankStarts, resetFrom, roadSteps, tiers } from '../../content/tables/progress';
import { silentUnlock, type Unlock, unlocks } from '../../content/tables/unlocks';
import { Currency } from '../../src/protocol/codes';
import { type RawRow, reward } from './raw';

const GRADES = ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'Ⅴ'];
const ROMAN = ['I', 'II', 'III', 'IV', 'V'];

/**
 * Five grades make a tier: index 7 is level 8, the third grade of the second tier. `tiers`
 * therefore needs an entry for every five ranks begun. `consume` is where the next rank starts, so
 * the last rank has none. The trophies lost stay at 17 and 21 for indexes 1 to 5, then rise by one
 * a rank until both limits are reached at index 18.
 */
export const rankRows: RawRow[] = rankStarts.map((_, index) => {
  const [cn, en] = tiers[Math.floor(index / 5)];
  const grade = index % 5;
  return {
    level: index + 1,
    name: [cn + GRADES[grade], `${en} ${ROMAN[grade]}`],
    icon: `rank_${index + 1}.png`,
    consume: rankStarts[index + 1],
    reward: reward([Currency.exp, 52 + index * 20], [Currency.gold, 12 + index * 4]),
    gettrophy: '28,34',
    // If defeats cost less, all players would rise until they lose two battles of three.
    reducetrophy: index === 0 ? '4,12' : `${Math.min(30, 12 + Math.max(index, 5))},${Math.min(34, 16 + Math.max(index, 5))}`,
  };
});

type Prize = readonly [item: number, count: number];

/** Rewards along the trophy road: four in turn, growing; a new rank always brings a chest. */
function roadPrize(step: number, rank: number | undefined): Prize {
  // A rank goes before the cycle, and the highest limit must be tested first. Without a rank, step
  // 5 gives 5 % 4 = 1, the second prize: 15 diamonds.
  if (rank) return [rank > 15 ? kingsChest : rank > 10 ? diamondChest : rank > 5 ? goldenChest : ironChest, 1];
  const prizes: Prize[] = [
    [Currency.gold, 100 * step],
    [Currency.diamond, 10 + step],
    [woodenChest, 1],
    [Currency.crown, 5 + step],
  ];
  return prizes[step % prizes.length];
}

/**
 * The first rank of each tier, such as 6 or 11, brings the legendary choice. Between ranks, odd
 * steps give diamonds (step 3 gives 36) and even ones a rare choice.
 */
function passPrize(step: number, rank: number | undefined): Prize {
  if (rank) return [rank % 5 === 1 ? legendaryChoice : epicChoice, 1];
  return step % 2 ? [Currency.diamond, 30 + 2 * step] : [rareChoice, 1];
}

/**
 * The first rank is left out because players begin in it. Sorting must come before numbering, as
 * the position sets both id and prize; the comparison is needed because a plain sort would order
 * the numbers as text.
 */
export const trophyRows: RawRow[] = [...roadSteps, ...rankStarts.slice(1)]
  .sort((a, b) => a - b)
  .map((consume, index) => {
    // `indexOf` gives -1 for a step that starts no rank, which becomes 0 and then undefined.
    const rank = rankStarts.indexOf(consume) + 1 || undefined;
    const resets = consume >= resetFrom;
    return {
      id: index + 1,
      consume,
      reward: reward(roadPrize(index + 1, rank)),
      reset: resets ? 1 : 0,
      vipreward: resets ? undefined : reward(passPrize(index + 1, rank)),
      rank,
    };
  });

const LEVELS = 50;

/** Experience for the next level: 200 at first, 118100 for the last one. Some thirty-five wins open every mode. */
function experience(level: number): number {
  // Runs from 0 at level 1 to 1 at level 49, the last level that has a next one. The fourth power
  // keeps the early levels cheap: level 25 is halfway and needs 7780.
  const way = (level - 1) / (LEVELS - 2);
  return Math.round(20 + 48 * way + 11742 * way ** 4) * 10;
}

/**
 * Tens are tested before fives, since every multiple of ten is also one of five. Level 7 gives 34
 * diamonds, level 8 gives 1600 gold.
 */
function levelPrize(level: number): Prize {
  if (level % 10 === 0) return [kingsChest, 1];
  if (level % 5 === 0) return [diamondChest, 1];
  return level % 2 ? [Currency.diamond, 20 + 2 * level] : [Currency.gold, 200 * level];
}

/** The features that a level unlocks: their numbers, and their names in each language. */
function openedAt(level: number): RawRow {
  // Returns before the other unlocks are looked at, so nothing else is announced at this level.
  if (level === silentUnlock.level) return { open: silentUnlock.open };
  const all: Unlock[] = Object.values(unlocks);
  // The number of a feature is its place in `unlocks`, counted over all entries, including those
  // without a name. Reordering that object renumbers the features.
  const opened = all.flatMap(({ level: from, name }, index) => (from === level && name ? [{ id: index + 1, name }] : []));
  if (opened.length === 0) return {};
  const names = (language: 0 | 1) => opened.map(({ name }) => name[language]).join('#');
  return { open: opened.map(({ id }) => id).join(','), describe: [names(0), names(1)] };
}

/**
 * Level 1 has no prize and level 50 no experience. Only currencies have an icon here; for a chest
 * the lookup finds nothing.
 */
export const levelRows: RawRow[] = Array.from({ length: LEVELS }, (_, index) => {
  const level = index + 1;
  const prize = level > 1 ? levelPrize(level) : undefined;
  return {
    level,
    experience: level < LEVELS ? experience(level) : undefined,
    reward: prize && reward(prize),
    prize: level % 5 === 0 ? 1 : 0,
    icon: prize && { [Currency.gold]: 'dj_jinbi_1.png', [Currency.diamond]: 'dj_zuanshi_1.png' }[prize[0]],
    ...openedAt(level),
  };
});

export const honorRows: RawRow[] = honors.map((honor, index) => ({
  id: honor.id,
  name: honor.name,
  icon: `honor_${honor.id}.png`,
  type: honor.id,
  num: honor.num,
  reward: reward(honor.big ? [kingsChest, 1] : [Currency.diamond, 100]),
  sort: 1001 + index,
}));
