/*
 * Builds the rows for combos, line-ups, skins, emotes and the codex pages of the dice. The rows
 * are made once, when the module loads, and keep the order of the content, which in several tables
 * also gives the sort number or the id. Some rows join two lists: combos take their texts from the
 * skill of their type, while showcase and codex pages look up line-ups. Lists of dice are stored
 * as ids joined by commas.
 */
import { bands, comboSkills, combos, emotes, lineUps, phrases, showcase, skins } from '../../content/tables/collection';
import { dice } from '../../content/tables/dice';
import { skills } from '../../content/tables/dice/skills';
import type { Text } from '../../content/tables/text';
import { FaceSource } from '../../src/protocol';
import { Currency } from '../../src/protocol/codes';
import { qualityOf } from './dice';
import { emoteItem, skinItem } from './items';
import { type RawRow, reward } from './raw';

/**
 * The cost by level, as item and count. There are five entries for the six levels of `QUALITY_AT`,
 * so a sixth level has no cost and its `consume` stays undefined.
 */
const UPGRADES = [
  '1000023:5,1000001:2000',
  '1000023:10,1000001:5000',
  '1000024:1,1000023:25,1000001:10000',
  '1000023:50,1000001:20000',
  '1000025:1,1000023:100,1000001:50000',
];
const QUALITY_AT = [1, 2, 2, 3, 3, 4];

/**
 * Each value of a skill becomes a level of its own. The id joins type and level: the second value
 * of type 3 has id 3002.
 */
export const syncytiumskillRows: RawRow[] = comboSkills.flatMap((skill) =>
  skill.values.map((num, index) => ({
    id: skill.type * 1000 + index + 1,
    type: skill.type,
    name: skill.name,
    icon: `combo_name_${skill.type}.png`,
    level: index + 1,
    quality: QUALITY_AT[index],
    consume: UPGRADES[index],
    describe: skill.about,
    numtype: skill.plain ? 0 : 1,
    display: 0,
    num,
  })),
);

/**
 * The type must exist. For an unknown one this gives undefined, and reading its name stops the
 * build while the module loads.
 */
const comboSkill = (type: number) => comboSkills.find((skill) => skill.type === type)!;

/**
 * Name and description come from the skill, so combos of one type share them and differ in dice
 * and numbers.
 */
export const syncytiumdiceRows: RawRow[] = combos.map(([id, type, group, coefficient, priority, sort, gold]) => ({
  id,
  dicegroup: group.join(','),
  name: comboSkill(type).name,
  describe: comboSkill(type).raises,
  type,
  coefficient,
  priority,
  sort,
  reward: reward([Currency.gold, gold]),
}));

/**
 * Bands count from 1, hence the -1 for the name. A line-up without a band gets type 1 but no type
 * name. The sort number is its place in the content.
 */
export const recommenddiceRows: RawRow[] = lineUps.map((lineUp, index) => ({
  id: lineUp.id,
  type: lineUp.band ?? 1,
  functiontype: lineUp.use,
  typename: lineUp.band && bands.versus[lineUp.band - 1],
  name: lineUp.name,
  dice: lineUp.dice.join(','),
  describe: lineUp.about,
  sort: index + 1,
  win: lineUp.win,
  reward: reward([Currency.diamond, 20]),
}));

export const skinRows: RawRow[] = skins.map((skin) => ({
  id: skin.id,
  name: skin.name,
  articleid: skinItem(skin.id),
  icon: `skin_${skin.id}.jpg`,
  icon1: `skin_${skin.id}_self.jpg`,
  icon2: `skin_${skin.id}_coop.jpg`,
  icon3: `skin_${skin.id}_single.jpg`,
  icon4: `skin_${skin.id}_oppo.jpg`,
  channel: 1,
  isdefault: skin.isDefault ? 1 : 0,
  describe: skin.about,
}));

/**
 * Emotes and phrases share one table, told apart by `isdefault` and `emtype`. For phrases the id
 * decides the kind: 2999 gives `emtype` 1, 3000 gives 2. The activation texts are filled only for
 * emotes of the monthly card.
 */
export const expressionRows: RawRow[] = [
  ...emotes.map((emote) => ({
    id: emote.id,
    articleid: emoteItem(emote.id),
    icon: emote.icon,
    isdefault: emote.monthly ? FaceSource.monthCard : FaceSource.given,
    time: 100,
    type: 1,
    describe: emote.monthly && (['购买月卡激活', 'Comes with the monthly card'] as Text),
    word: emote.monthly && (['月卡专属', 'Monthly card'] as Text),
    emtype: 0,
    icon1: 0,
  })),
  ...phrases.map((phrase) => ({
    id: phrase.id,
    isdefault: FaceSource.phrase,
    emtype: phrase.id < 3000 ? 1 : 2,
    eminfo: phrase.text,
  })),
];

/**
 * Ids follow the order of the content, so inserting an entry renumbers those after it. An unknown
 * line-up leaves `dicegroup` undefined instead of throwing.
 */
export const diceshowRows: RawRow[] = showcase.map((show, index) => ({
  id: index + 1,
  diceid: show.dice,
  icon: `show_name_${show.dice}.png`,
  icon1: `show_combo_${show.lineUp}.png`,
  dicegroup: lineUps.find((lineUp) => lineUp.id === show.lineUp)?.dice.join(','),
  describe: show.tips,
}));

const ROLE_TAGS: Record<string, Text> = {
  attack: ['输出', 'Damage'],
  support: ['辅助', 'Support'],
  control: ['控制', 'Control'],
};
/**
 * Read by quality minus 1, like `SOURCES`; both need an entry for each quality that a die can
 * have.
 */
const QUALITY_TAGS: Text[] = [
  ['普通', 'Normal'],
  ['稀有', 'Rare'],
  ['史诗', 'Epic'],
  ['传说', 'Legendary'],
];
/**
 * Each text is itself a list joined by commas, and the translation keeps the same number of parts.
 */
const SOURCES: Text[] = [
  ['对战宝箱,合作宝箱,每日特价', 'Battle chests,Co-op chests,Daily specials'],
  ['对战宝箱,皇家宝箱,每日特价', 'Battle chests,Royal chests,Daily specials'],
  ['骑士宝箱,皇家宝箱,每日特价', 'Knight’s chests,Royal chests,Daily specials'],
  ['龙巢宝箱,王者宝箱,高级商城,限时招募', 'Dragon’s chests,King’s chests,Premium mall,Limited Recruiting'],
];

/**
 * Builds the Chinese and the English list side by side from the same words, so both hold the same
 * tags in the same order. Two words give two entries, each a picture, "#" and the word.
 */
const tags = (...words: Text[]): Text => [
  words.map(([cn]) => `bq_leixing.png#${cn}`).join(','),
  words.map(([, en]) => `bq_leixing.png#${en}`).join(','),
];

/** The codex page of a kind; its pairings are the recommended line-ups that it plays in. */
export const dicedetailsRows: RawRow[] = dice.map((die) => {
  const quality = qualityOf(die);
  // At most five, to fit the numbered columns `dicegroup1` to `dicegroup5` that the reference
  // check knows. With more matches, the order of the line-ups decides which are shown. A die in no
  // line-up gets none of these columns.
  const pairings = lineUps.filter((lineUp) => lineUp.dice.includes(die.id)).slice(0, 5);
  return {
    id: die.id,
    name: die.name,
    icon: tags(QUALITY_TAGS[quality - 1], ROLE_TAGS[die.role]),
    describe1: die.about,
    describe2: skills[die.skill].tip as Text,
    describe3: die.motto,
    ...Object.assign(
      {},
      ...pairings.map((lineUp, index) => ({
        [`groupname${index + 1}`]: lineUp.name,
        [`dicegroup${index + 1}`]: lineUp.dice.join(','),
        [`groupdescribe${index + 1}`]: lineUp.about,
      })),
    ),
    channel: SOURCES[quality - 1],
  };
});
