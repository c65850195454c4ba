/*
 * Derives the tables of the dice: one row per die, four awakening rows for each die that can
 * awaken, and the upgrade costs per quality. The id of a die carries meaning: its quality, item,
 * material and awakening rows are all computed from it, so giving a die another id moves it in
 * several tables at once. Special effects are named in the content and looked up for label, unit
 * and icon. The same effect table serves the normal and the awakened form.
 */
import { dice } from '../../content/tables/dice';
import { effects } from '../../content/tables/dice/effects';
import type { DiceRow } from '../../content/tables/dice/row';
import type { Text } from '../../content/tables/text';
import { Currency } from '../../src/protocol/codes';
import { type RawRow, reward } from './raw';

/**
 * The hundreds of the id hold the quality: 1003 gives 1, 1205 gives 3. Ids from 1000 to 1399 cover
 * the four qualities that have upgrade costs.
 */
export const qualityOf = (die: DiceRow) => Math.floor(die.id / 100) - 9;
/**
 * Qualities 1 to 4 begin at levels 1, 3, 5 and 7.
 */
export const firstLevelOf = (quality: number) => quality * 2 - 1;
/**
 * Die 1001 has item 1000101 and material 1003001. Both must exist as articles, or the reference
 * check complains.
 */
export const itemOf = (die: DiceRow) => die.id + 999100;
export const materialOf = (die: DiceRow) => die.id + 1002000;

const ROLES = { attack: 1, support: 2, control: 3 };
const TARGETS = { front: 0, random: 1, strongest: 2 };
const DISPLAY_MODES = { number: 0, percent: 1, seconds: 2 };

/** The costs and bonuses of each awakening level; the kinds add their own effects. Rates in per mille. */
const AWAKENING_LEVELS = [
  { level: 1, dicelevel: 9, material: 20, gold: 20000, chance: 250, attack: 60, speed: 10, crit: 100 },
  { level: 2, dicelevel: 11, material: 50, gold: 60000, chance: 400, attack: 120, speed: 20, crit: 200 },
  { level: 3, dicelevel: 13, material: 100, gold: 150000, chance: 600, attack: 200, speed: 35, crit: 350 },
  { level: 4, dicelevel: 15, material: 200, gold: 400000, chance: 1000, attack: 300, speed: 50, crit: 500 },
];

/** The columns of one special effect. Values that fall as the die improves carry their direction in `uptype`. */
function effectColumns(die: DiceRow, n: 1 | 2): RawRow {
  const effect = die.effects?.[n - 1];
  // Spreading an empty object adds nothing, so a die without this effect lacks its columns
  // altogether.
  if (!effect) return {};
  const [name, base, perLevel, perPower] = effect;
  const [label, unit, icon] = effects[name];
  // The amounts lose their sign: an effect that changes by -0.5 per level gets `uptype` 1 and
  // `upgradeeffect` 0.5. The one flag covers both amounts, so they must not point in opposite
  // directions.
  return {
    [`special${n}`]: label,
    [`specialicon${n}`]: `attr_${icon}.png`,
    [`displaymode${n}`]: DISPLAY_MODES[unit],
    [`num${n}`]: base,
    [`uptype${n}`]: perLevel < 0 || perPower < 0 ? 1 : 0,
    [`upgradeeffect${n}`]: Math.abs(perLevel),
    [`effectup${n}`]: Math.abs(perPower),
  };
}

/** What a die gains with `count` pips. */
function pipText({ speed, skill }: DiceRow, count: number): Text {
  // Has to come before the speed test, or an aura without speed would be said to grow with its
  // pips.
  if (skill.startsWith('aura')) return [`${count} 点，加成不变`, `${count} pips, same bonus`];
  if (!speed) return [`提升至 ${count} 点`, `Grows to ${count} pips`];
  return count === 7
    ? ['七点合一，火力全开', 'Seven pips become one big light']
    : [`炮口提升至${count}个`, `Fires from ${count} barrels`];
}

export const diceRows: RawRow[] = dice.map((die, index) => {
  const quality = qualityOf(die);
  // A die that shoots but names no bullets uses the one of its own id; without speed it has none.
  // The bullet table gathers its ids by the same rule, so change both together. The awakened form
  // falls back to these bullets.
  const bullets = die.bullets ?? (die.speed ? [die.id] : []);
  const awakens = die.awakening ? 1 : 0;
  // `risestar1` to `risestar6` describe 2 to 7 pips. `sort` groups by quality and then keeps the
  // content order. The `awaken` ids are the die's id with the level appended: 1001 gives 10011 to
  // 10014.
  return {
    id: die.id,
    name: die.name,
    articleid: itemOf(die),
    bonescartoon: `sz_${die.id}`,
    icon1: `sz_${die.id}_power.png`,
    icon2: `sz_${die.id}_small.png`,
    icon3: awakens ? `sz_${die.id}_awake.png` : undefined,
    icon4: awakens ? `sz_${die.id}_awake_power.png` : undefined,
    number: die.states ?? 0,
    number1: die.states ?? 0,
    bulletid: bullets.join(','),
    bulletid1: (die.awakenedBullets ?? bullets).join(','),
    quality,
    dicelevel: firstLevelOf(quality),
    describe: die.about,
    type: die.type,
    output: die.role === 'attack' ? 3 : 1,
    auxiliary: die.role === 'attack' ? 1 : 3,
    attacktype: ROLES[die.role],
    explain: die.attack ? (die.physical ? ['物理', 'Physical'] : ['魔法', 'Magic']) : undefined,
    attack: die.attack?.[0] ?? 0,
    upgradeattack: die.attack?.[1] ?? 0,
    attackup: die.attack?.[2] ?? 0,
    speed: die.speed?.[0] ?? 0,
    upgradespeed: die.speed?.[1] ?? 0,
    critrate: die.crit ?? 50,
    targettype: die.target ? TARGETS[die.target] : -1,
    ...effectColumns(die, 1),
    ...effectColumns(die, 2),
    buffid: die.buffs?.[0],
    buffid1: die.buffs?.[1],
    content: die.content,
    ...Object.fromEntries([2, 3, 4, 5, 6, 7].map((count) => [`risestar${count - 1}`, pipText(die, count)])),
    sort: 1000 * quality + index,
    describe2: die.motto,
    whetherawaken: awakens,
    awaken: awakens ? AWAKENING_LEVELS.map(({ level }) => die.id * 10 + level).join(',') : undefined,
    skilltype: die.skill,
  };
});

const MERGE_NOTE: Text = ['召唤和合成时，都有机会以觉醒形态登场。', 'Summoned or merged, it may arrive awakened.'];

export const diceawakenRows: RawRow[] = dice.flatMap((die) => {
  const { awakening } = die;
  // A die without awakening adds no rows, just as its own row then leaves `awaken` undefined.
  if (!awakening) return [];
  return AWAKENING_LEVELS.map(({ level, dicelevel, material, gold, chance, attack, speed, crit }) => {
    // `column` is the place in the row and `n` the added effect. The bonus grows evenly with the
    // level: 5 becomes 5, 10, 15 and 20.
    const effect = (column: number, n: number): RawRow => {
      const added = awakening.adds[n];
      if (!added) return {};
      const [name, bonus] = added;
      const [label, unit, icon] = effects[name];
      return {
        [`special${column}`]: label,
        [`specialicon${column}`]: `attr_${icon}.png`,
        [`displaymode${column}`]: DISPLAY_MODES[unit],
        [`num${column}`]: bonus * level,
      };
    };
    // The id must follow the same sum as `awaken` in the dice row, or the reference breaks.
    // Bonuses to attack and crit are 0 for a die without attack, and those to speed for one
    // without speed. `attack1` is half as much again: 60 at level 1 gives 90. Columns 3 and 4
    // repeat the effects of 1 and 2.
    return {
      id: die.id * 10 + level,
      diceid: die.id,
      name: awakening.name,
      level,
      consume: reward([materialOf(die), material], [Currency.gold, gold]),
      dicelevel,
      describe: awakening.about,
      describe1: awakening.about,
      describe2: MERGE_NOTE,
      critratedamage: die.attack ? crit : 0,
      probability: chance,
      attack: die.attack ? attack : 0,
      attack1: die.attack ? attack * 1.5 : 0,
      speed: die.speed ? speed : 0,
      speed1: die.speed ? speed : 0,
      ...effect(1, 0),
      ...effect(2, 1),
      ...effect(3, 0),
      ...effect(4, 1),
    };
  });
});

/** Gold for each step to the next level, the same for every quality; rarer kinds begin at a higher level. */
const UPGRADE_GOLD = [5, 20, 50, 150, 400, 1000, 2000, 4000, 8000, 15000, 30000, 60000, 150000, 400000];
/**
 * One list per quality, with the dice needed for each step. A quality that begins two levels later
 * has two entries fewer (14, 12, 10, 8), so all of them end at level 15. A longer list would also
 * need more entries in `UPGRADE_GOLD`.
 */
const UPGRADE_DICE = [
  [2, 4, 10, 20, 50, 100, 200, 400, 600, 800, 1200, 1800, 2600, 4000],
  [2, 4, 10, 20, 50, 100, 160, 240, 360, 520, 740, 1000],
  [2, 4, 10, 20, 32, 48, 70, 100, 140, 200],
  [1, 2, 4, 7, 11, 16, 24, 36],
];

export const diceconsumeRows: RawRow[] = UPGRADE_DICE.flatMap((cards, band) => {
  const quality = band + 1;
  const first = firstLevelOf(quality);
  // The added undefined makes a row for the highest level, from which no step leads on; its cost
  // columns stay undefined.
  return [...cards, undefined].map((consumedice, step) => {
    const level = first + step;
    // Gold goes by level, not by step: quality 2 begins at level 3, so its first row has id 203
    // and costs 50 gold and 2 dice.
    return {
      id: quality * 100 + level,
      quality,
      level,
      consumegold: consumedice && UPGRADE_GOLD[level - 1],
      consumedice,
      critratedamage: consumedice && 10 * quality,
    };
  });
});
