/*
 * Holds the fixed data about whatever walks the path: bosses and their skills, other monsters,
 * lasting effects and the flight of bullets. The tables refer to each other by number: a boss
 * lists ids from the first column of the skills, and the fifth column of an effect names the
 * effect it leaves behind, as 1004 leaves 1008. The tags are built while the module loads, so the
 * helper and the shared words must stand above the tables that use them. The flight table merges
 * three id lists into one lookup, where a later list would win over an earlier one.
 */
import type { Text } from './text';

/**
 * Turns word pairs into one text per language, each word prefixed with its picture sheet and the
 * entries joined by commas. `tag(slow, tough)` gives "bq_shuxing.png#Slow,bq_shuxing.png#Tough" as
 * its English half. A comma inside a word would look like the start of another entry, so keep
 * words free of it.
 */
const tag = (...words: Text[]): Text => [
  words.map(([cn]) => `bq_shuxing.png#${cn}`).join(','),
  words.map(([, en]) => `bq_shuxing.png#${en}`).join(','),
];

/**
 * Words that several creatures share are kept once, so a new wording reaches bosses and monsters
 * together. Words with a single user, such as "Heals", are written in place.
 */
const slow: Text = ['慢速', 'Slow'];
/**
 * Goes with the quick ones, whose speeds start at 130. The tag is set by hand, so changing a speed
 * does not add or remove it.
 */
const fast: Text = ['迅捷', 'Fast'];
/**
 * Stands for health, which has no column in these tables; the tag is the one hint at it here.
 */
const tough: Text = ['血厚', 'Tough'];
/**
 * Marks the small monsters that come in groups. How many arrive is not set here.
 */
const many: Text = ['成群', 'In crowds'];
/**
 * Belongs to the two monsters of group 3. The skills of the bosses are described as calling, but
 * no column links a skill to the monster it brings.
 */
const summoned: Text = ['召唤', 'Summoned'];

/**
 * Each row is id, name and description. The amounts, such as a quarter of its life or five
 * seconds, exist here as words in two languages, so a change of balance has to be carried into
 * both texts by hand. `as const` keeps the ids as literal types, while `satisfies` still checks
 * the shape of each row.
 */
export const monsterskill = [
  [1001, ['唤醒墓友', 'Wake the Neighbours'], ['召唤两只普通怪物和一只迅捷怪物。', 'Calls two plain monsters and a fast one.']],
  [1002, ['石化凝视', 'Stone Stare'], ['石化两颗骰子，直到首领倒下。', 'Turns two dice to stone until the boss falls.']],
  [
    1003,
    ['大变骰子', 'Hocus Pocus'],
    ['把所有骰子变成阵容里的随机种类，点数不变。', 'Turns every die into a random kind of its line-up. Pips stay.'],
  ],
  [1004, ['天降陨石', 'Holy Rock'], ['用陨石砸毁一颗骰子。', 'Drops a rock on one die. It does not get up.']],
  [1005, ['净化', 'Spring Clean'], ['清除自己身上所有负面效果。', 'Washes off every effect you put on it.']],
  [1006, ['祷告', 'Second Helping'], ['恢复自己四分之一的生命。', 'Heals a quarter of its life.']],
  [
    1007,
    ['龙威', 'Royal Roar'],
    ['让四到八颗骰子各少一个点，一点的骰子会被震碎。', 'Takes a pip from four to eight dice. Dice with one pip break.'],
  ],
  [1008, ['冲刺', 'Late for Dinner'], ['向前冲刺一小段路。', 'Dashes a short way along the path.']],
  [
    1009,
    ['火雨', 'Rain of Feathers'],
    ['火雨摧毁一到两颗骰子，并恢复自身生命。', 'Fire destroys one or two dice and heals the boss.'],
  ],
  [
    1010,
    ['涅槃', 'Breakfast Egg'],
    [
      '濒死时化为蛋，五秒内没打碎就满血复活。',
      'Near death it becomes an egg. Crack it within five seconds or it hatches as new.',
    ],
  ],
  [1011, ['呼朋唤友', 'Plus One'], ['随机召唤另一位首领。', 'Brings another boss. Any boss.']],
] as const satisfies (readonly [number, Text, Text])[];

/**
 * One entry per boss. There is no id field: a boss is known by its place in the array, so
 * inserting or sorting entries would give the later ones another figure.
 */
export interface Boss {
  /**
   * Chinese first, English second, the order in which `tag` also takes its pairs apart.
   */
  name: Text;
  /**
   * The longer introduction. Either language may contain commas and full stops freely, since it is
   * not joined like the tags.
   */
  story: Text;
  /**
   * A second, shorter joke about the boss. In the monster table the field of the same name holds
   * advice on fighting instead.
   */
  more: Text;
  /**
   * The result of `tag`, not plain words: a list of picture references for each language. Write
   * new ones through the helper so that the prefix stays the same.
   */
  tags: Text;
  /**
   * Ids from `monsterskill`, one or two for each boss. The type is plain numbers, so the compiler
   * accepts an id that has no row there; check it by hand when adding one.
   */
  skills: readonly number[];
  /**
   * On the same scale as the monsters' speed. Bosses range from 58 to 64, which puts them among
   * the slowest walkers: the other monsters go from 60 to 170.
   */
  speed: number;
}

/** The seven bosses, in the order of their figures. */
export const bosses: Boss[] = [
  {
    name: ['守墓者', 'Grave Keeper'],
    story: [
      '他守了三百年的墓，从来没人来打扰。直到你们的骰子滚了进来。',
      'Three hundred quiet years among the graves. Then your dice rolled in and woke everybody.',
    ],
    more: ['他的灯笼里住着一只萤火虫，名叫小光。', 'The firefly in his lantern is called Kevin.'],
    tags: tag(['召唤怪物', 'Calls monsters'], slow),
    skills: [1001],
    speed: 60,
  },
  {
    name: ['美杜莎', 'Gorgon'],
    story: ['她只是想看看你的骰子长什么样。真的只是看看。', 'She only wants to look at your dice. Looking is the problem.'],
    more: ['她的蛇们各有各的发型师。', 'Each of her snakes has its own hairdresser.'],
    tags: tag(['石化骰子', 'Petrifies dice'], tough),
    skills: [1002],
    speed: 62,
  },
  {
    name: ['魔法师', 'Conjurer'],
    story: [
      '皇家魔法学院连续九年的留级生。他的咒语总能成功，只是不是他想要的那种。',
      'Nine years in the first form of the royal school of magic. His spells always work, just never as planned.',
    ],
    more: ['帽子里的兔子已经辞职了。', 'The rabbit in his hat has resigned.'],
    tags: tag(['变换骰子', 'Swaps your dice'], tough),
    skills: [1003],
    speed: 62,
  },
  {
    name: ['祭司', 'High Priest'],
    story: [
      '他为每一颗被砸碎的骰子祈祷，然后再砸一颗。',
      'He says a kind word for every die he smashes. He has a lot of kind words.',
    ],
    more: ['他的祷告词里夹着一份购物清单。', 'Half of his prayers are shopping lists.'],
    tags: tag(['单体摧毁', 'Smashes a die'], ['回血', 'Heals']),
    skills: [1004, 1006],
    speed: 60,
  },
  {
    name: ['魔龙王', 'Dragon King'],
    story: [
      '他的宝藏全是骰子，每一颗都只剩一个点，因为他喜欢整齐。',
      'His hoard is all dice, each down to a single pip. He likes things tidy.',
    ],
    more: ['他怕蝴蝶，别告诉别人。', 'He is afraid of butterflies. You did not hear it here.'],
    tags: tag(['群体降级', 'Takes pips'], ['冲刺', 'Dashes']),
    skills: [1007, 1008],
    speed: 60,
  },
  {
    name: ['凤凰', 'Phoenix'],
    story: ['每次谢幕她都说这是最后一次。已经说了四千次了。', 'Every farewell is her last one. This is number four thousand.'],
    more: ['千万别问她早餐吃什么。', 'Do not ask what she has for breakfast.'],
    tags: tag(['火雨', 'Rains fire'], ['重生', 'Comes back']),
    skills: [1009, 1010],
    speed: 64,
  },
  {
    name: ['恶魔之王', 'Demon King'],
    story: ['他不喜欢一个人出场，所以总会带上一位同事。', 'He hates arriving alone, so he always brings a colleague.'],
    more: ['他的王座是租的。', 'The throne is rented.'],
    tags: tag(['召唤首领', 'Calls a boss'], tough),
    skills: [1011],
    speed: 58,
  },
];

/** All other monsters. `group` sorts the codex: 1 minions, 2 elites, 3 summoned. */
export const monsters = [
  {
    id: 10001,
    type: 1,
    group: 1,
    name: ['小团子', 'Grumblet'],
    tags: tag(many),
    speed: 100,
    size: 0.6,
    radius: 20,
    icon: 'monster01',
    more: [
      '一只不难，二十只就不一样了。能打一片的骰子最能对付它们。',
      'One is easy. Twenty are not. Dice that hit many at once make short work of them.',
    ],
    story: ['王国里最常见的怪物，也最常被忽略。它为此很生气。', 'The most common monster in the kingdom, and cross about it.'],
  },
  {
    id: 10002,
    type: 1,
    group: 1,
    name: ['飞毛腿', 'Zippy'],
    tags: tag(fast),
    speed: 170,
    size: 0.46,
    radius: 16,
    icon: 'monster02',
    more: [
      '等你看见它，它已经跑过半条路了。减速和陷阱最管用。',
      'By the time you see it, half the path is behind it. Slow it down or lay a trap.',
    ],
    story: ['它迟到了，一直都迟到了。', 'Late for something. Always late for something.'],
  },
  {
    id: 10003,
    type: 2,
    group: 2,
    name: ['大块头', 'Lumber'],
    tags: tag(slow, tough),
    speed: 70,
    size: 1,
    radius: 30,
    icon: 'monster03',
    more: ['把最强的骰子留给它，并且别急：它也不急。', 'Keep your strongest dice for it, and take your time. It does.'],
    story: ['走得慢，想得更慢，挨了半天打才喊疼。', 'Walks slowly, thinks slower, minds being hit slowest of all.'],
  },
  {
    id: 10004,
    type: 1,
    group: 1,
    name: ['铁皮桶', 'Bucketeer'],
    tags: tag(tough),
    speed: 85,
    size: 0.6,
    radius: 22,
    icon: 'monster04',
    more: ['桶能挡住不少火力。桶没了，他就只剩勇气了。', 'The bucket takes a beating. Without it he has only his courage.'],
    story: ['桶是借来的，他打算还。', 'The bucket is borrowed. He means to return it.'],
  },
  {
    id: 10005,
    type: 1,
    group: 1,
    name: ['小蘑菇', 'Shroomling'],
    tags: tag(many),
    speed: 95,
    size: 0.46,
    radius: 16,
    icon: 'monster05',
    more: ['它们挤在一起走，所以溅射伤害一次能打到好几个。', 'They walk huddled together, so one splash wets them all.'],
    story: ['下雨后会多出一倍，说不清为什么。', 'After rain there are twice as many. Nobody asks.'],
  },
  {
    id: 10006,
    type: 1,
    group: 1,
    name: ['打盹精', 'Dozer'],
    tags: tag(slow),
    speed: 75,
    size: 0.6,
    radius: 20,
    icon: 'monster06',
    more: ['他走得很慢，可以放心地先对付后面的怪物。', 'He is slow enough to deal with whoever comes behind him first.'],
    story: ['他正在梦游，请不要叫醒他。算了，叫醒吧。', 'Sleepwalking. Please do not wake him. Actually, do.'],
  },
  {
    id: 10007,
    type: 1,
    group: 1,
    name: ['小火苗', 'Hothead'],
    tags: tag(fast),
    speed: 130,
    size: 0.46,
    radius: 16,
    icon: 'monster07',
    more: ['跑得快，血不多。一两下就能让它冷静下来。', 'Quick, but with little health. One or two hits cool it down.'],
    story: ['三句话不到就冒烟。', 'Starts smoking after three words.'],
  },
  {
    id: 10008,
    type: 2,
    group: 2,
    name: ['石头人', 'Boulderdash'],
    tags: tag(slow, tough),
    speed: 65,
    size: 1,
    radius: 30,
    icon: 'monster08',
    more: ['又慢又硬。按百分比造成伤害的骰子不在乎他有多硬。', 'Slow and hard. Dice that hurt by percent do not care how hard.'],
    story: ['他从山上滚下来的时候，心情还不错。', 'He was in a good mood until the hill ended.'],
  },
  {
    id: 10009,
    type: 2,
    group: 2,
    name: ['骑士壳', 'Sir Shellby'],
    tags: tag(tough),
    speed: 80,
    size: 1,
    radius: 28,
    icon: 'monster09',
    more: ['盔甲很厚，毒药却能从缝里钻进去。', 'Thick armour. Poison finds the gaps.'],
    story: ['盔甲闪亮，里面的蜗牛很骄傲。', 'Shining armour. Very proud snail.'],
  },
  {
    id: 10010,
    type: 1,
    group: 0,
    name: ['稻草人', 'Strawman'],
    tags: tag(slow),
    speed: 60,
    size: 0.6,
    radius: 22,
    icon: 'monster10',
    more: ['想练什么都可以拿他练手，他不会说出去。', 'Practise on him as you like. He will not tell.'],
    story: ['专门用来教学，从不抱怨。', 'Teaches beginners. Never complains.'],
  },
  {
    id: 10031,
    type: 4,
    group: 0,
    name: ['钱袋怪', 'Piggy Bank'],
    tags: tag(['送能量', 'Brings SP']),
    speed: 140,
    size: 0.6,
    radius: 18,
    icon: 'monster31',
    more: ['打倒它，能量立刻到手。别让它溜走。', 'Fell it and its SP is yours. Do not let it slip by.'],
    story: [
      '打倒它能得到能量。它不明白为什么大家见它都这么高兴。',
      'Full of SP. It wonders why everybody is so pleased to see it.',
    ],
  },
  {
    id: 10032,
    type: 4,
    group: 3,
    name: ['墓地小鬼', 'Ghostling'],
    tags: tag(summoned, fast),
    speed: 160,
    size: 0.46,
    radius: 16,
    icon: 'monster32',
    more: ['守墓者叫它来的。它跑得比他快，先打它。', 'The Grave Keeper calls it, and it soon runs ahead of him. Hit it first.'],
    story: ['刚被叫醒，起床气很大。', 'Just woken up, and not a morning ghost.'],
  },
  {
    id: 10033,
    type: 4,
    group: 3,
    name: ['野门来客', 'Gatecrasher'],
    tags: tag(summoned),
    speed: 90,
    size: 0.6,
    radius: 22,
    icon: 'monster33',
    more: ['对手的野径送来的，打倒它也没有能量。', 'Your opponent’s Wild Path sends it. Showing it out brings no SP.'],
    story: ['没有请柬，也不打算走。', 'No invitation. No plans to leave.'],
  },
] satisfies {
  /**
   * Unique, but with gaps: the ids jump from 10010 to 10031, so find a monster by its id and not
   * by its index.
   */
  id: number;
  /**
   * Takes the values 1, 2 and 4. It is not the same as the group: type 4 covers both summoned
   * monsters and the Piggy Bank, which has group 0.
   */
  type: number;
  /**
   * Also 0, for the Strawman and the Piggy Bank, which belong to none of the three sorted groups.
   */
  group: number;
  name: Text;
  tags: Text;
  /**
   * The Strawman's 60 is the lowest and Zippy's 170 the highest, so Zippy covers nearly three
   * times the distance in the same time.
   */
  speed: number;
  /**
   * Three steps are in use: 0.46 for the little ones, 0.6 for the middling ones and 1 for the
   * elites.
   */
  size: number;
  /**
   * Grows with the size but is not computed from it: size 0.46 goes with 16, size 0.6 with 18 to
   * 22, and size 1 with 28 or 30. When resizing a monster, change both.
   */
  radius: number;
  /**
   * "monster" and the last two digits of the id, so 10031 has "monster31". The name is written
   * out, not derived, so a new id needs its own.
   */
  icon: string;
  /** How to deal with it. */
  more: Text;
  /**
   * Flavour only; what helps the player in a fight belongs in `more`.
   */
  story: Text;
}[];

/**
 * Effects on monsters and on the path, by id: effect kind, pictures for one to three stacks, 1 for the path, and what is
 * left behind when the monster falls.
 */
export const buffs = [
  [1001, 1, ['du'], 0],
  [1002, 2, ['bing', 'bing2', 'bing3'], 0],
  [1003, 3, ['suo'], 0],
  [1004, 4, ['bingdu'], 0, 1008],
  [1005, 5, ['sp'], 0],
  [1006, 6, ['chuansong'], 0],
  [1007, 7, ['ganran'], 0],
  [1008, 10, ['duyun'], 1],
  [1009, 9, [], 0],
  [1010, 8, ['pojia'], 0],
  [1011, 11, ['dici'], 1],
  [1012, 12, ['dilei', 'dilei1', 'dilei2'], 1],
  [1013, 13, ['liusha'], 1],
  [1014, 14, ['dun'], 1],
  [1015, 15, [], 0],
  [1016, 16, ['jiasu'], 0],
  [1017, 17, ['jiansu'], 0],
  [1018, 18, ['miwu'], 1],
  [1019, 19, [], 0],
  [1020, 20, ['moyan'], 0],
  [1021, 21, ['yinyue'], 0],
  [1022, 22, ['paopao', 'paopao2', 'paopao3'], 0],
  [1023, 23, ['nangua'], 0],
  [1024, 24, ['yanjiang'], 0],
  [1025, 25, ['qi'], 0],
  [1027, 26, ['niu'], 1],
  [1028, 29, ['bingfeng'], 0],
  [2001, 27, ['zhadan'], 1],
  [2002, 28, ['dilei', 'dilei1', 'dilei2'], 1],
  [2003, 30, ['ruodian'], 0],
  [2004, 31, ['dangao'], 0],
] as const satisfies (readonly [id: number, type: number, pictures: readonly string[], onPath: 0 | 1, deathbuff?: number])[];

/** Bullets that do not fly as arrows: 1 plain, 2 beam, 4 thrown onto the path. */
export const flights: Record<number, number> = {
  ...Object.fromEntries([1007, 1216, 1218, 1221, 1222, 1302, 1305, 1311, 1312].map((id) => [id, 1])),
  ...Object.fromEntries([1203, 1324, 1365].map((id) => [id, 2])),
  ...Object.fromEntries([1106, 1320, 1321, 1322, 1323, 1331, 2001].map((id) => [id, 4])),
};
