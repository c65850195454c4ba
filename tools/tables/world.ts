/*
 * Builds the tables around the battles: profile pictures, union pictures and rewards, activities,
 * the codex, news and the tutorial. Most are plain mappings of a content list, where the position
 * gives the id or the sorting. The codex is put together from several sources, among them the
 * finished monster rows, so './battle' must have loaded before.
 */
import { activities } from '../../content/tables/activities';
import { monsters } from '../../content/tables/battle';
import { basics, modes, news, type Page } from '../../content/tables/codex';
import { dice } from '../../content/tables/dice';
import { avatars, totems, unionRoad } from '../../content/tables/profile';
import type { Text } from '../../content/tables/text';
import { tutor } from '../../content/tables/tutor';
import { monsterRows } from './battle';
import { qualityOf } from './dice';
import { avatarItem } from './items';
import { type RawRow, reward } from './raw';

/**
 * `articleid` uses the same function as the article rows, which links a picture to its item. A
 * rank decides the channel before a label does, so a picture with both gets 2.
 */
export const photoRows: RawRow[] = avatars.map((avatar, index) => ({
  id: avatar.id,
  name: avatar.name,
  articleid: avatarItem(avatar.id),
  icon: `${avatar.icon}.png`,
  channel: avatar.rank ? 2 : avatar.label ? 4 : 0,
  num: avatar.rank,
  describe: avatar.about,
  sort: index + 1,
  word: avatar.label,
}));

export const legionphotoRows: RawRow[] = totems.map((totem, index) => ({
  id: totem.id,
  name: totem.name,
  icon: `${totem.icon}.png`,
  channel: totem.level ? 1 : 0,
  num: totem.level,
  describe: totem.level && ([`军团等级达到${totem.level}级解锁`, `Opens at union level ${totem.level}`] as Text),
  sort: index + 1,
  word: totem.level && (['等级解锁', 'Union level'] as Text),
}));

export const legionpersonalRows: RawRow[] = unionRoad.map(([consume, item, count], index) => ({
  id: index + 1,
  consume,
  reward: reward([item, count]),
}));

/**
 * The position gives the id, the type and the picture names together, so moving an activity in the
 * list changes all of them. Without a priority of its own the third activity gets 1003.
 */
export const activityRows: RawRow[] = activities.map((activity, index) => {
  const id = index + 1;
  return {
    id,
    type: id,
    name: activity.name,
    time: activity.newcomer ? 2 : 1,
    continuedtime: activity.newcomer && 7,
    icon: `activity_${id}.png`,
    icon1: activity.text && `activity_bg_${id}.png`,
    reward: activity.reward,
    content: activity.goal,
    desc: activity.text,
    priority: activity.priority ?? 1000 + id,
    clientdisplay: activity.hidden ? 1 : 0,
  };
});

const QUALITIES: Text[] = [
  ['普通', 'Normal'],
  ['稀有', 'Rare'],
  ['史诗', 'Epic'],
  ['传说', 'Legendary'],
];
const MONSTER_GROUPS: Text[] = [
  ['首领', 'Bosses'],
  ['小怪', 'Minions'],
  ['精英怪', 'Elites'],
  ['召唤怪', 'Summoned'],
];

/**
 * `sort` starts at 1 in each list, while the ids come from the content and must be unique across
 * the whole codex.
 */
const pages = (type: number, typename: Text, list: Page[]) =>
  list.map(
    (page, index): RawRow => ({
      id: page.id,
      type,
      subtype: 0,
      sort: index + 1,
      typename,
      name: page.name,
      icon: `codex_${page.icon}.png`,
      pic: `codex_${page.icon}_banner.png`,
      describe: page.text,
    }),
  );

/**
 * Groups index MONSTER_GROUPS. A row with a `bosstype` goes to group 0 whatever the content says;
 * any other takes its group from this map. A missing group, or 0 without a `bosstype`, becomes -1
 * and is filtered out. The ids from 2001 are given after sorting by group, so a monster added to
 * an early group shifts those behind it.
 */
const groupOf = new Map(monsters.map((monster) => [monster.id, monster.group]));

/** Bosses, minions, elites and summoned monsters, each with a page from 2001 on. */
const monsterPages = monsterRows
  .map((row) => ({ row, group: row.bosstype ? 0 : groupOf.get(row.id as number) || -1 }))
  .filter(({ group }) => group >= 0)
  .sort((a, b) => a.group - b.group)
  .map(
    ({ row, group }, index): RawRow => ({
      id: 2001 + index,
      type: 1,
      subtype: group,
      diceid: row.id,
      sort: index + 1,
      typename: MONSTER_GROUPS[group],
      name: row.name,
    }),
  );

/**
 * Qualities count from 1 but subtypes and names from 0, so a die of quality 4 gets subtype 3.
 */
export const knowledgeRows: RawRow[] = [
  ...dice.map((die, index) => ({
    id: die.id,
    type: 0,
    subtype: qualityOf(die) - 1,
    diceid: die.id,
    sort: index + 1,
    typename: QUALITIES[qualityOf(die) - 1],
    name: die.name,
  })),
  ...monsterPages,
  ...pages(2, ['常驻模式', 'Always Open'], modes),
  ...pages(3, ['基础', 'Basics'], basics),
];

/**
 * The two lists run in step: the second height belongs to the second picture. Names must not
 * contain commas, because `wantedPictures` splits the column at them.
 */
export const dicetabloidRows: RawRow[] = news.map((page, index) => ({
  id: index + 1,
  name: page.name,
  banner: `news_${index + 1}.png`,
  icon: page.pictures.map(([name]) => name).join(','),
  size: page.pictures.map(([, height]) => height).join(','),
}));

/**
 * Steps without a place leave both `factory` and `worker` empty, and a missing type becomes 0.
 */
export const tutorRows: RawRow[] = tutor.map((step) => ({
  id: step.id,
  content: step.says,
  posit: step.posit,
  direct: step.direct,
  type: step.type ?? 0,
  factory: step.place?.[0],
  worker: step.place?.[1],
  element: step.element,
  eventType: step.eventType,
  commond: step.until,
  backid: step.back,
  className: step.special,
  forced: 1,
  nextStep: step.next,
}));
