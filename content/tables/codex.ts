/*
 * Supplies the reading matter of the game in both languages: pages about the modes, pages about
 * the basics, and the news board. The first two share one page shape with marked-up text, while
 * the news consists of pictures with their heights and has no text besides a title. Nothing is
 * computed here, so rules quoted in the pages must be kept in step with the game by hand.
 */
import type { Text } from './text';

/**
 * Serves both lists of pages, so a new field has to make sense for modes and basics alike.
 */
export interface Page {
  /**
   * Modes count from 3001 and basics from 4001, so an id stays unique across both lists.
   */
  id: number;
  name: Text;
  /**
   * A short name without a file ending, unlike the pictures of the news.
   */
  icon: string;
  /** Paragraphs are separated by "#p". */
  text: Text;
}

/**
 * Splitting the English text of 3001 at its marks gives three paragraphs. Both languages have the
 * same number of them on each page; keep that when translating.
 */
export const modes: Page[] = [
  {
    id: 3001,
    name: ['竞技模式', 'Ranked Battle'],
    icon: 'pvp',
    text: [
      '两位玩家，各守一条路。#p怪物走到终点就少一条命，首领少两条，三条命用完就输。#p每隔一段时间首领登场，撑过去再说。',
      'Two players, two paths.#pA monster that reaches the end costs a life, a boss two. Lose three and it is over.#pEvery so often a boss drops by. Outlast it.',
    ],
  },
  {
    id: 3002,
    name: ['合作模式', 'Co-op'],
    icon: 'pve',
    text: [
      '和伙伴一起守同一个终点，共用三条命。#p回合越多，怪物越硬，钥匙越多。',
      'You and a partner guard one gate and share three lives.#pThe further you get, the tougher they are and the more keys you earn.',
    ],
  },
  {
    id: 3003,
    name: ['随机战场', 'Random Arena'],
    icon: 'arena',
    text: [
      '从随机骰子里现场组队，三败出局。#p适合喜欢惊喜的人。',
      'Draft a line-up from random dice. Three losses and you are out.#pFor people who like surprises.',
    ],
  },
  {
    id: 3004,
    name: ['循环战场', 'Magic Circles'],
    icon: 'circle',
    text: [
      '怪物绕圈走，不会离开。#p圈里怪物太多，就算你输。',
      'Monsters walk in circles and never leave.#pToo many in the ring, and you lose.',
    ],
  },
  {
    id: 3005,
    name: ['吃鸡战场', 'Royale'],
    icon: 'royale',
    text: ['很多人开局，一个人吃鸡。#p输一场就淘汰。', 'Many begin, one has dinner.#pLose once and you are out.'],
  },
];

/**
 * These pages repeat figures such as level 9 for awakening as words, in both languages. If such a
 * rule changes, change both strings.
 */
export const basics: Page[] = [
  {
    id: 4001,
    name: ['召唤', 'Summoning'],
    icon: 'summon',
    text: [
      '花能量（SP）召唤一颗随机骰子。#p每召唤一次，下一次就贵一点。',
      'Spend SP to summon a random die of your line-up.#pEach one costs a little more than the last.',
    ],
  },
  {
    id: 4002,
    name: ['合成', 'Merging'],
    icon: 'merge',
    text: [
      '两颗相同且同点数的骰子可以合成。#p得到一颗点数加一的随机骰子。',
      'Two matching dice with the same pips can merge.#pYou get one random die with one more pip.',
    ],
  },
  {
    id: 4003,
    name: ['强化', 'Power-Ups'],
    icon: 'power',
    text: [
      '点击下方图标，用能量强化一种骰子。#p场上所有同种骰子都会变强。',
      'Tap a die in the bottom row to power it up with SP.#pEvery die of that type gets stronger.',
    ],
  },
  {
    id: 4004,
    name: ['暴击', 'Critical Hits'],
    icon: 'crit',
    text: [
      '升级骰子会提高全体暴击伤害。#p所以冷门骰子也值得升级。',
      'Every upgrade raises the critical damage of all your dice.#pSo even the shy ones are worth it.',
    ],
  },
  {
    id: 4005,
    name: ['觉醒', 'Awakening'],
    icon: 'awake',
    text: [
      '部分骰子升到九级后可以觉醒。#p觉醒后的骰子会在战斗中以金色形态登场。',
      'Some dice can awaken from level 9.#pThey may then appear in battle in their golden form.',
    ],
  },
];

/** The pages of the news board: pictures from top to bottom with their heights. */
export const news: { name: Text; pictures: [string, number][] }[] = [
  {
    name: ['王国快报', 'News of the Day'],
    pictures: [
      ['news_1_1.jpg', 600],
      ['news_1_2.jpg', 886],
    ],
  },
  { name: ['本周骰子', 'Die of the Week'], pictures: [['news_2_1.jpg', 900]] },
  { name: ['阵容推荐', 'Line-ups We Like'], pictures: [['news_3_1.jpg', 900]] },
  { name: ['怪物来信', 'Letters from Monsters'], pictures: [['news_4_1.jpg', 900]] },
];
