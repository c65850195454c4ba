/*
 * Turns the battle content into table rows for skills, monsters, bosses, bullets and buffs. Most
 * rows map one entry to one row. Bosses are repeated for each variant set, and bullets have no
 * list of their own but are gathered from the dice that shoot them. Picture names are built from
 * ids, icon names or positions, so changing one of these also changes which file is asked for.
 */
import { type Boss, bosses, buffs, flights, monsters, monsterskill } from '../../content/tables/battle';
import { dice } from '../../content/tables/dice';
import type { RawRow } from './raw';

/**
 * The type is the id without its thousand: skill 1003 has type 3.
 */
export const monsterskillRows: RawRow[] = monsterskill.map(([id, name, describe]) => ({ id, type: id - 1000, name, describe }));

/** Four variants of the bosses: ranked, summoned, and two for event modes. Our server uses only the first. */
const BOSS_SETS = [
  { first: 10021, ranked: 1, pace: 1, delay: 2000, every: 14000, count: 7 },
  { first: 10041, ranked: undefined, pace: 0.9, delay: 4000, every: 18000, count: 6 },
  { first: 10051, ranked: undefined, pace: 1.15, delay: 2000, every: 12000, count: 7 },
  { first: 10061, ranked: undefined, pace: 1, delay: 3000, every: 10000, count: 7 },
];

/**
 * `index` is the boss's place in the content and fixes its id, type and pictures, so reordering
 * bosses changes them all. The three skill columns are parallel lists. Starts lie 7000 apart: with
 * a delay of 2000, three skills begin at "2000,9000,16000".
 */
const bossRow = (boss: Boss, index: number, { first, ranked, pace, delay, every }: (typeof BOSS_SETS)[number]): RawRow => ({
  id: first + index,
  type: 3,
  bosstype: ranked,
  monstertype: index + 1,
  name: boss.name,
  background: boss.story,
  background2: boss.more,
  icon: `boss0${index + 1}.png`,
  icon1: `boss0${index + 1}_small.png`,
  icon2: `wsj_boss0${index + 1}.png`,
  icon3: `wsj_boss0${index + 1}_small.png`,
  speed: Math.round(boss.speed * pace),
  initialskilltime: boss.skills.map((_, n) => delay + n * 7000).join(','),
  skillgroup: boss.skills.join(','),
  skillcd: boss.skills.map(() => every).join(','),
  proportion: 1,
  radius: 40,
  display: ranked,
  sort: 1001 + index,
  key: boss.tags,
});

export const monsterRows: RawRow[] = [
  ...monsters.map((monster, index) => ({
    id: monster.id,
    type: monster.type,
    name: monster.name,
    background: monster.story,
    background2: monster.more,
    icon: `${monster.icon}.png`,
    icon2: `wsj_${monster.icon}.png`,
    speed: monster.speed,
    proportion: monster.size,
    radius: monster.radius,
    display: monster.group ? 1 : 0,
    sort: 2001 + index,
    key: monster.tags,
  })),
  ...BOSS_SETS.flatMap((set) => bosses.slice(0, set.count).map((boss, index) => bossRow(boss, index, set))),
];

/** Every bullet that a die names. Each has its own picture and explosion; mines only explode. */
const bulletIds = new Set(
  dice.flatMap((die) => [...(die.bullets ?? (die.speed ? [die.id] : [])), ...(die.awakenedBullets ?? [])]),
);

/**
 * The set drops bullets that several dice share. The comparison is needed because a plain sort
 * would order numbers as text. Ids without an entry in `flights` get type 3.
 */
export const bulletRows: RawRow[] = [...bulletIds]
  .sort((a, b) => a - b)
  .map((id) => ({
    id,
    type: flights[id] ?? 3,
    bulletanimation: `zd_${id}.png`,
    explosionanimation: `bz_${id}`,
    proportion: 1,
  }));

/**
 * A missing name stays undefined, so no file called "buff_undefined.png" is asked for.
 */
const picture = (name?: string) => name && `buff_${name}.png`;

/**
 * Only a buff with exactly three pictures gets `superposition` 3; others get 1. `cover` is set
 * just for those that are not on the path.
 */
export const buffRows: RawRow[] = buffs.map(([id, type, pictures, onPath, deathbuff]) => ({
  id,
  icon: picture(pictures[0]),
  icon1: picture(pictures[1]),
  icon2: picture(pictures[2]),
  targettype: onPath,
  type,
  cover: onPath ? undefined : 1,
  superposition: pictures.length === 3 ? 3 : 1,
  deathbuff,
}));
