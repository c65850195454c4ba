/*
 * Builds the price list of the shop: one flat array of offers, each naming its section, its
 * contents and its price. Most of the list is written out by hand, while the wheel's bargains and
 * the growth plan's packs are computed when the module loads and spread into the same array. Their
 * ids are worked out from discount, day and position, so those formulas must stay clear of the
 * handwritten ids. The daily specials are a table of their own with another shape: there
 * `diamonds` is a flag beside `price`, whereas in an offer it is the price itself.
 */
import { Currency } from '../../src/protocol/codes';
import {
  diamondChest,
  diamondKey,
  epicChoice,
  goldenChest,
  goldenKey,
  ironChest,
  kingsChest,
  kingsKey,
  legendaryChoice,
  normalChoice,
  torch,
  wheelTicket,
  woodenChest,
} from './itemIds';
import type { Text } from './text';

/**
 * Currencies and items share the first slot, so gold is sold the same way as a chest:
 * `[Currency.gold, 1000]` next to `[goldenChest, 2]`. The readonly modifiers let the `as const`
 * pairs of the growth plan fit, and let several offers share one list without changing it.
 */
type Contents = readonly (readonly [item: number, count: number])[];

/**
 * Each offer in the list sets either `diamonds` or `money`, not both and not neither. The type
 * cannot enforce this because both are optional, so keep to it by hand when adding one.
 */
export interface Offer {
  /**
   * Unique over the whole list, including the computed ranges: 230 to 292 for the wheel and 410 to
   * 472 for the growth plan. Nothing here rejects a duplicate.
   */
  id: number;
  /** Section of the shop page. */
  section: number;
  /**
   * Not a key: the 21 growth packs share one name, and each bargain's name appears once per
   * discount. Only the id tells them apart.
   */
  name: Text;
  /** What is sold: one item, or several that become a pack with an item of its own. */
  sells: Contents;
  /** Diamonds, or whole units of real money with the price before the discount. */
  diamonds?: number;
  /**
   * Zero is a real price, used by the free daily offer 94. Compare with undefined to learn whether
   * an offer costs money, since a truthiness test would treat that one as having no price.
   */
  money?: number;
  /**
   * In this list it appears only beside `money` and is higher than it. Offers priced in diamonds
   * have none, and neither do the plain diamond purchases 21 to 26.
   */
  before?: number;
  /**
   * A short playful line in addition to the name. Many offers have none, among them the computed
   * ones, so it cannot be relied on for display.
   */
  title?: Text;
  /** What the window of a pushed offer says about it. */
  about?: Text;
  /** A recommended line-up that the pack is made for. */
  lineUp?: number;
  /** How long a pushed offer stays open. */
  hours?: number;
  /**
   * Set only in section 20, where it runs from 0 for the free offer to 3 and rises with the price:
   * 0, 12, 30, 68.
   */
  tier?: number;
  /**
   * Names a style of picture and not a section: `grow` serves sections 11 and 28, `active` 15 and
   * 26, `first` 1 and 27. Some offers leave it out, such as the gold in section 6 and the torches.
   */
  picture?: string;
}

/**
 * Shared by the three boosts 101 to 103. It names neither the kind nor the number of chests, so
 * one text fits packs holding three normal, three epic or two legendary choices. Wording that
 * mentions either would be wrong for some of them.
 */
const pickInMailbox: Text = [
  '自选宝箱在邮箱里等你，每个都可以八选一。',
  'The choice chests wait in your mailbox. Each lets you pick one of eight dice.',
];

/** What the wheel of discounts sells. Each pack is on sale once for every discount that the wheel can stop on. */
const bargains: Pick<Offer, 'name' | 'sells' | 'before'>[] = [
  {
    name: ['小折扣包', 'Pocket Bargain'],
    sells: [
      [Currency.diamond, 150],
      [Currency.gold, 3000],
    ],
    before: 20,
  },
  {
    name: ['中折扣包', 'Basket Bargain'],
    sells: [
      [goldenChest, 2],
      [Currency.diamond, 400],
      [Currency.gold, 10000],
    ],
    before: 60,
  },
  {
    name: ['大折扣包', 'Cartload Bargain'],
    sells: [
      [kingsChest, 1],
      [Currency.diamond, 1000],
      [Currency.gold, 20000],
    ],
    before: 130,
  },
];
/**
 * `tenths` is the share of the old price that is still paid, so 3 means 70% off and 9 means 10%
 * off. Seven discounts times three bargains give 21 offers, ordered by discount first. `flatMap`
 * removes the inner arrays, so the result can be spread straight into `offers`.
 */
const discounted = [3, 4, 5, 6, 7, 8, 9].flatMap((tenths) =>
  bargains.map((pack, i): Offer => {
    // Multiplying before dividing keeps the sum on whole numbers until the last step: 130 at 7
    // tenths is 910 / 10 = 91. Prices come out whole because each `before` is a multiple of ten;
    // 25 at 3 tenths would give 7.5. The `!` is needed because `Pick` keeps `before` optional, and
    // a bargain without it would get NaN as its price.
    const money = (pack.before! * tenths) / 10;
    // The id encodes discount and position: 7 tenths of the second bargain is 200 + 70 + 1 = 271,
    // priced 60 * 7 / 10 = 42. Reordering `bargains` therefore gives existing ids to other packs,
    // so add new ones at the end. There is room for ten; an eleventh would take the id of the
    // first bargain at the next discount. The spread copies only the outer object, so all seven
    // versions of a bargain share one `sells` array.
    return { ...pack, id: 200 + tenths * 10 + i, section: 26, money, picture: 'active' };
  }),
);

/** Three packs for each day of the growth plan; they grow a little from day to day. */
const planPacks = Array.from({ length: 7 }, (_, day) =>
  [
    { chest: ironChest, diamonds: 80, money: 6, before: 24 },
    { chest: goldenChest, diamonds: 260, money: 18, before: 60 },
    { chest: diamondChest, diamonds: 650, money: 45, before: 128 },
  ].map(({ chest, diamonds, ...prices }, size): Offer => {
    // `day` runs from 0 to 6, so the small pack holds 80 diamonds on the first day and 80 + 60 =
    // 140 on the last, while chest and price stay the same. Without `as const` the pairs would be
    // inferred as plain number arrays, which do not fit `Contents`.
    const sells = [
      [chest, 1],
      [Currency.diamond, diamonds + 10 * day],
    ] as const;
    // The id is built like the wheel's: the middle pack of the third day is 410 + 20 + 1 = 431.
    // `prices` holds only `money` and `before`, because `chest` and `diamonds` were taken out of
    // it above. That matters for `diamonds`: spread into the offer, the amount inside the pack
    // would become its price in diamonds.
    return { id: 410 + 10 * day + size, section: 28, name: ['成长礼包', 'Growth Pack'], sells, ...prices, picture: 'grow' };
  }),
).flat();

/**
 * Neither ids nor sections are in order here: the computed offers stand between 114 and 301, and
 * 121 to 124 close the list. Find an offer by its id, never by its position. Both computed lists
 * must be defined above this point, since they are spread in at once. Bare numbers in `sells`,
 * such as 1000207, are item ids that have no named constant in the imports.
 */
export const offers: Offer[] = [
  { id: 1, section: 4, name: ['黄金宝箱', 'Golden Chest'], sells: [[goldenChest, 1]], diamonds: 250, picture: 'chest' },
  { id: 2, section: 4, name: ['钻石宝箱', 'Diamond Chest'], sells: [[diamondChest, 1]], diamonds: 750, picture: 'chest' },
  { id: 3, section: 4, name: ['王者宝箱', 'King’s Chest'], sells: [[kingsChest, 1]], diamonds: 2500, picture: 'chest' },
  { id: 4, section: 6, name: ['一袋金币', 'Bag of Gold'], sells: [[Currency.gold, 1000]], diamonds: 60 },
  { id: 5, section: 6, name: ['一桶金币', 'Barrel of Gold'], sells: [[Currency.gold, 10000]], diamonds: 500 },
  { id: 6, section: 6, name: ['一车金币', 'Cartload of Gold'], sells: [[Currency.gold, 100000]], diamonds: 4500 },
  { id: 21, section: 5, name: ['几颗钻石', 'A Few Diamonds'], sells: [[Currency.diamond, 60]], money: 6 },
  { id: 22, section: 5, name: ['一把钻石', 'Handful of Diamonds'], sells: [[Currency.diamond, 320]], money: 30 },
  { id: 23, section: 5, name: ['一罐钻石', 'Jar of Diamonds'], sells: [[Currency.diamond, 750]], money: 68 },
  { id: 24, section: 5, name: ['一盒钻石', 'Box of Diamonds'], sells: [[Currency.diamond, 1450]], money: 128 },
  { id: 25, section: 5, name: ['一箱钻石', 'Crate of Diamonds'], sells: [[Currency.diamond, 3800]], money: 328 },
  { id: 26, section: 5, name: ['一屋钻石', 'Roomful of Diamonds'], sells: [[Currency.diamond, 7800]], money: 648 },
  {
    id: 31,
    section: 1,
    name: ['首充礼包', 'First Purchase'],
    sells: [
      [1000411, 1],
      [Currency.diamond, 200],
      [Currency.gold, 5000],
    ],
    money: 6,
    before: 60,
    title: ['太阳骰子送到家', 'The Sun, delivered'],
    picture: 'first',
  },
  {
    id: 32,
    section: 1,
    name: ['累充礼包', 'Regular’s Gift'],
    sells: [
      [1000425, 1],
      [kingsChest, 1],
      [Currency.gold, 20000],
    ],
    money: 98,
    before: 328,
    title: ['天马驾到', 'A Pegasus of your own'],
    picture: 'first',
  },
  {
    id: 41,
    section: 2,
    name: ['新兵补给', 'Recruit’s Rations'],
    sells: [
      [Currency.diamond, 120],
      [ironChest, 2],
      [1000207, 10],
    ],
    money: 6,
    before: 30,
    title: ['管饱', 'Filling'],
    picture: 'pack',
  },
  {
    id: 42,
    section: 2,
    name: ['骑士补给', 'Knight’s Rations'],
    sells: [
      [Currency.diamond, 400],
      [goldenChest, 3],
      [Currency.gold, 10000],
    ],
    money: 30,
    before: 128,
    title: ['含马料', 'Hay included'],
    picture: 'pack',
  },
  {
    id: 43,
    section: 2,
    name: ['国王补给', 'King’s Rations'],
    sells: [
      [Currency.diamond, 1000],
      [diamondChest, 3],
      [kingsChest, 1],
    ],
    money: 98,
    before: 328,
    title: ['银盘盛上', 'On a silver plate'],
    picture: 'pack',
  },
  {
    id: 44,
    section: 2,
    name: ['面包师补给', 'Baker’s Rations'],
    sells: [
      [Currency.diamond, 150],
      [goldenChest, 1],
      [1000207, 10],
    ],
    money: 6,
    before: 30,
    title: ['刚出炉', 'Still warm'],
    picture: 'pack',
  },
  {
    id: 45,
    section: 2,
    name: ['魔法师补给', 'Conjurer’s Rations'],
    sells: [
      [Currency.diamond, 350],
      [diamondChest, 1],
      [Currency.gold, 12000],
    ],
    money: 30,
    before: 128,
    title: ['会发光，正常', 'The glow is normal'],
    picture: 'pack',
  },
  {
    id: 46,
    section: 2,
    name: ['巨龙补给', 'Dragon’s Rations'],
    sells: [
      [Currency.diamond, 1400],
      [kingsChest, 1],
      [Currency.gold, 40000],
    ],
    money: 98,
    before: 328,
    title: ['趁热吃', 'Served very hot'],
    picture: 'pack',
  },
  {
    id: 51,
    section: 9,
    name: ['晴雨宝箱', 'Weather Chest'],
    sells: [[1002110, 1]],
    diamonds: 900,
    title: ['带伞了吗', 'Forecast: legendary'],
    hours: 24,
    picture: 'hot',
  },
  {
    id: 52,
    section: 9,
    name: ['猛兽宝箱', 'Beast Chest'],
    sells: [[1002111, 1]],
    diamonds: 900,
    title: ['喂饱了再开', 'Fed this morning'],
    hours: 24,
    picture: 'hot',
  },
  {
    id: 53,
    section: 9,
    name: ['捣蛋宝箱', 'Trouble Chest'],
    sells: [[1002112, 1]],
    diamonds: 900,
    title: ['概不退换', 'No returns, ever'],
    hours: 24,
    picture: 'hot',
  },
  {
    id: 61,
    section: 11,
    name: ['十级成长礼包', 'Level 10 Pack'],
    sells: [
      [goldenChest, 2],
      [Currency.diamond, 200],
      [Currency.gold, 8000],
    ],
    money: 12,
    before: 60,
    title: ['站稳脚跟', 'Finding your feet'],
    about: ['十级了！给骰子们添点行头。', 'Level 10! Your dice have earned a treat.'],
    hours: 48,
    picture: 'grow',
  },
  {
    id: 62,
    section: 11,
    name: ['二十级成长礼包', 'Level 20 Pack'],
    sells: [
      [diamondChest, 2],
      [Currency.diamond, 500],
      [Currency.gold, 20000],
    ],
    money: 30,
    before: 168,
    title: ['小有名气', 'Making a name'],
    about: ['二十级的对手可不客气。', 'Rivals at level 20 have no manners.'],
    hours: 48,
    picture: 'grow',
  },
  {
    id: 63,
    section: 11,
    name: ['三十级成长礼包', 'Level 30 Pack'],
    sells: [
      [kingsChest, 1],
      [Currency.diamond, 1000],
      [Currency.gold, 50000],
    ],
    money: 68,
    before: 328,
    title: ['国王也听说了', 'The king has heard'],
    about: ['三十级，配得上王者宝箱。', 'Level 30 deserves a King’s Chest.'],
    hours: 48,
    picture: 'grow',
  },
  {
    id: 71,
    section: 15,
    name: ['庆典小礼包', 'Little Festival Pack'],
    sells: [
      [Currency.diamond, 100],
      [wheelTicket, 5],
    ],
    money: 6,
    before: 18,
    picture: 'active',
  },
  {
    id: 72,
    section: 15,
    name: ['庆典大礼包', 'Big Festival Pack'],
    sells: [
      [Currency.diamond, 600],
      [wheelTicket, 30],
      [diamondChest, 1],
    ],
    money: 45,
    before: 128,
    picture: 'active',
  },
  {
    id: 81,
    section: 18,
    name: ['限时招募', 'Limited Recruiting'],
    sells: [[1000442, 1]],
    diamonds: 150,
    title: ['概率提升', 'Better odds'],
    picture: 'fragment',
  },
  {
    id: 91,
    section: 19,
    name: ['狼群阵容礼包', 'Wolves’ Line-up Pack'],
    sells: [
      [1000427, 3],
      [1000435, 2],
      [1000320, 10],
      [Currency.gold, 10000],
    ],
    money: 30,
    before: 128,
    lineUp: 101,
    hours: 2,
    picture: 'lineup',
  },
  {
    id: 92,
    section: 19,
    name: ['寒冰阵容礼包', 'Winter Line-up Pack'],
    sells: [
      [1000441, 3],
      [1000408, 2],
      [1000105, 60],
      [Currency.gold, 10000],
    ],
    money: 30,
    before: 128,
    lineUp: 102,
    hours: 2,
    picture: 'lineup',
  },
  {
    id: 93,
    section: 19,
    name: ['连击阵容礼包', 'Combo Line-up Pack'],
    sells: [
      [1000419, 3],
      [1000410, 2],
      [1000304, 10],
      [Currency.gold, 10000],
    ],
    money: 30,
    before: 128,
    lineUp: 103,
    hours: 2,
    picture: 'lineup',
  },
  {
    id: 94,
    section: 20,
    name: ['每日小心意', 'Daily Little Something'],
    sells: [
      [Currency.diamond, 10],
      [Currency.gold, 200],
    ],
    money: 0,
    tier: 0,
    title: ['免费特权', 'A free treat'],
    picture: 'privilege',
  },
  {
    id: 95,
    section: 20,
    name: ['骑士特权', 'Knight’s Privilege'],
    sells: [
      [Currency.diamond, 180],
      [Currency.gold, 3000],
      [ironChest, 1],
    ],
    money: 12,
    before: 45,
    tier: 1,
    title: ['多一点', 'A little extra'],
    picture: 'privilege',
  },
  {
    id: 96,
    section: 20,
    name: ['公爵特权', 'Duke’s Privilege'],
    sells: [
      [Currency.diamond, 500],
      [Currency.gold, 8000],
      [goldenChest, 2],
    ],
    money: 30,
    before: 128,
    tier: 2,
    title: ['多很多', 'Quite a bit extra'],
    picture: 'privilege',
  },
  {
    id: 97,
    section: 20,
    name: ['国王特权', 'King’s Privilege'],
    sells: [
      [Currency.diamond, 1200],
      [Currency.gold, 20000],
      [kingsChest, 1],
    ],
    money: 68,
    before: 328,
    tier: 3,
    title: ['多到拿不动', 'More than you can carry'],
    picture: 'privilege',
  },
  {
    id: 101,
    section: 21,
    name: ['普通助力包', 'Normal Boost'],
    sells: [
      [normalChoice, 3],
      [Currency.gold, 5000],
    ],
    money: 6,
    before: 18,
    title: ['自己挑，邮件送到', 'Your pick, by mail'],
    about: pickInMailbox,
    hours: 24,
    picture: 'help',
  },
  {
    id: 102,
    section: 21,
    name: ['史诗助力包', 'Epic Boost'],
    sells: [
      [epicChoice, 3],
      [Currency.gold, 15000],
    ],
    money: 30,
    before: 98,
    title: ['自己挑，邮件送到', 'Your pick, by mail'],
    about: pickInMailbox,
    hours: 24,
    picture: 'help',
  },
  {
    id: 103,
    section: 21,
    name: ['传说助力包', 'Legendary Boost'],
    sells: [
      [legendaryChoice, 2],
      [Currency.gold, 40000],
    ],
    money: 98,
    before: 328,
    title: ['自己挑，邮件送到', 'Your pick, by mail'],
    about: pickInMailbox,
    hours: 24,
    picture: 'help',
  },
  { id: 111, section: 23, name: ['几支火炬', 'A Few Torches'], sells: [[torch, 6]], money: 6, before: 12 },
  { id: 112, section: 23, name: ['一捆火炬', 'Bundle of Torches'], sells: [[torch, 35]], money: 30, before: 68 },
  { id: 113, section: 23, name: ['一车火炬', 'Cartload of Torches'], sells: [[torch, 85]], money: 68, before: 168 },
  { id: 114, section: 23, name: ['一城灯火', 'City Lights'], sells: [[torch, 170]], money: 128, before: 328 },
  ...discounted,
  ...planPacks,
  {
    id: 301,
    section: 27,
    name: ['绝版礼包', 'Once-in-a-Lifetime Pack'],
    sells: [
      [1000438, 1],
      [1000426, 1],
      [kingsKey, 1],
      [Currency.diamond, 500],
      [Currency.gold, 20000],
    ],
    money: 30,
    before: 198,
    title: ['错过不再有', 'Blink and it is gone'],
    picture: 'first',
  },
  {
    id: 121,
    section: 24,
    name: ['吉祥小礼包', 'Little Lucky Pack'],
    sells: [
      [Currency.diamond, 80],
      [ironChest, 1],
    ],
    money: 6,
    before: 25,
  },
  {
    id: 122,
    section: 24,
    name: ['四叶草礼包', 'Clover Pack'],
    sells: [
      [Currency.diamond, 200],
      [goldenChest, 1],
    ],
    money: 18,
    before: 60,
  },
  {
    id: 123,
    section: 24,
    name: ['好运礼包', 'Good Fortune Pack'],
    sells: [
      [Currency.gold, 12000],
      [diamondChest, 1],
    ],
    money: 30,
    before: 125,
  },
  {
    id: 124,
    section: 24,
    name: ['鸿运当头', 'Lucky Streak'],
    sells: [
      [Currency.diamond, 600],
      [kingsChest, 1],
    ],
    money: 68,
    before: 258,
  },
];

/** What the daily specials offer besides dice cards: shelf, item, count, price. Shelf 1 is free. */
export const dailyGoods = [
  { shelf: 1, item: Currency.gold, count: 100, price: 0, weight: 400 },
  { shelf: 1, item: Currency.gold, count: 200, price: 0, weight: 200 },
  { shelf: 1, item: Currency.diamond, count: 5, price: 0, weight: 200 },
  { shelf: 1, item: Currency.diamond, count: 10, price: 0, weight: 100 },
  { shelf: 1, item: 1000023, count: 1, price: 0, weight: 100 },
  { shelf: 6, item: 1000023, count: 5, price: 60, diamonds: true, weight: 200 },
  { shelf: 6, item: 1000024, count: 1, price: 150, diamonds: true, weight: 60 },
  { shelf: 6, item: 1000025, count: 1, price: 400, diamonds: true, weight: 20 },
  { shelf: 6, item: goldenKey, count: 1, price: 200, diamonds: true, weight: 150 },
  { shelf: 6, item: diamondKey, count: 1, price: 600, diamonds: true, weight: 80 },
  { shelf: 6, item: kingsKey, count: 1, price: 2000, diamonds: true, weight: 20 },
  { shelf: 6, item: woodenChest, count: 1, price: 800, weight: 200 },
  { shelf: 6, item: ironChest, count: 1, price: 2500, weight: 100 },
];
