/*
 * Lists what each chest can contain, as data without any drawing of cards. Ordinary chests carry
 * gold and up to four bands of cards, where the place in the array, not a field, tells the
 * quality. Choice chests stand in a table of their own, since their owner picks the die: they need
 * just a quality and a number of cards, falling from 40 normal cards to a single legendary one.
 * The item ids tie both tables to the rest of the items.
 */
import {
  battleChest,
  coopChest,
  crownChest,
  diamondChest,
  dragonsChest,
  epicChoice,
  freeChest,
  goldenChest,
  ironChest,
  kingsChest,
  knightsChest,
  legendaryChoice,
  normalChoice,
  rareChoice,
  woodenChest,
} from './itemIds';
import type { Text } from './text';

/** Cards of one quality: how many, of how many kinds, and the chance in per mille that there are any. */
type Band = readonly [cards: number, kinds: number, chance?: number];

/**
 * A chest has two numbers that must not be mixed up: its own `id` and the id of the item that
 * stands for it.
 */
export interface Chest {
  /** The chest's number; its item has the id `item`. */
  id: number;
  /**
   * Mostly a named constant from the item ids; four chests give the number directly. Keep it
   * unique across both tables.
   */
  item: number;
  name: Text;
  /**
   * Promises made here must agree with the numbers below: the King's Chest guarantees a legendary
   * die because its fourth band has no chance and so is not left to luck.
   */
  about: Text;
  /**
   * Pictures may be shared: the Weather Chest uses the one of the Diamond Chest, so an icon does
   * not identify a chest.
   */
  icon: string;
  /**
   * The rank of the chest itself, not of its cards: the Golden Chest has 2 and can still hold a
   * legendary card.
   */
  quality: 1 | 2 | 3 | 4;
  /** For chests won in battles: the minutes that unlocking takes. */
  battleMinutes?: number;
  /**
   * The amount before any growth. With a growth of 0.06, the Battle Chest's 40 gold gains 2.4 for
   * a level. Zero is allowed, as in the three chests that hold one legendary card.
   */
  gold: number;
  /** Normal, rare, epic, legendary. */
  bands: readonly [Band?, Band?, Band?, Band?];
  /** Contents grow with the player's level, by this share of the above for each level. */
  growth?: number;
  /**
   * Either true or left out, never false. The Golden, Diamond and King's Chests have it.
   */
  odds?: true;
  /** The legendary die is one of these. */
  legends?: readonly number[];
}

/**
 * The order is not that of the ids: the three chests with an unlocking time come first, so look
 * chests up by `id`. Read a band like this: `[1, 1, 400]` in second place is one rare card,
 * present in 40 per cent of cases. Missing lower qualities need `undefined` as a placeholder,
 * because without it a legendary `[1, 1]` would move to the front and become a normal card. No
 * band asks for more kinds than it has cards; keep it so, as each kind needs at least one.
 */
export const chests: Chest[] = [
  {
    id: 1006,
    item: battleChest,
    name: ['对战宝箱', 'Battle Chest'],
    about: ['对战胜利获得，等级越高装得越多。', 'Won in battle. The higher your level, the fuller it is.'],
    icon: 'duizhan',
    quality: 1,
    battleMinutes: 15,
    gold: 40,
    bands: [
      [6, 2],
      [1, 1, 400],
    ],
    growth: 0.06,
  },
  {
    id: 1009,
    item: knightsChest,
    name: ['骑士宝箱', 'Knight’s Chest'],
    about: ['对战胜利偶尔获得。骑士还没发现它不见了。', 'Won in battle now and then. The knight has not noticed yet.'],
    icon: 'qishi',
    quality: 2,
    battleMinutes: 180,
    gold: 180,
    bands: [
      [20, 3],
      [6, 2],
      [1, 1, 500],
    ],
    growth: 0.06,
  },
  {
    id: 1010,
    item: dragonsChest,
    name: ['龙巢宝箱', 'Dragon’s Chest'],
    about: ['难得一见。里面还有点热。', 'A rare find, still a little warm.'],
    icon: 'longchao',
    quality: 3,
    battleMinutes: 480,
    gold: 600,
    bands: [
      [50, 4],
      [18, 3],
      [4, 2],
      [1, 1, 120],
    ],
    growth: 0.06,
  },
  {
    id: 1001,
    item: woodenChest,
    name: ['木宝箱', 'Wooden Chest'],
    about: ['朴素，但心意满满。', 'Plain outside, well meant inside.'],
    icon: 'mu',
    quality: 1,
    gold: 100,
    bands: [
      [12, 3],
      [2, 1],
    ],
  },
  {
    id: 1002,
    item: ironChest,
    name: ['铁宝箱', 'Iron Chest'],
    about: ['撬不开的，别试了。', 'Crowbars need not apply.'],
    icon: 'tie',
    quality: 2,
    gold: 250,
    bands: [
      [24, 3],
      [8, 2],
      [1, 1],
    ],
  },
  {
    id: 1003,
    item: goldenChest,
    name: ['黄金宝箱', 'Golden Chest'],
    about: ['闪得刚刚好。', 'Exactly shiny enough.'],
    icon: 'huangjin',
    quality: 2,
    gold: 600,
    bands: [
      [60, 4],
      [20, 3],
      [4, 2],
      [1, 1, 60],
    ],
    odds: true,
  },
  {
    id: 1004,
    item: diamondChest,
    name: ['钻石宝箱', 'Diamond Chest'],
    about: ['史诗骰子住得很舒服。', 'Epic dice feel at home in here.'],
    icon: 'zuanshi',
    quality: 3,
    gold: 1800,
    bands: [
      [160, 5],
      [60, 4],
      [14, 3],
      [1, 1, 250],
    ],
    odds: true,
  },
  {
    id: 1005,
    item: kingsChest,
    name: ['王者宝箱', 'King’s Chest'],
    about: ['必有传说骰子。陛下亲自装的箱。', 'A legendary die, guaranteed. Packed by His Majesty.'],
    icon: 'wangzhe',
    quality: 4,
    gold: 6000,
    bands: [
      [400, 6],
      [160, 5],
      [40, 4],
      [2, 1],
    ],
    odds: true,
  },
  {
    id: 1007,
    item: freeChest,
    name: ['免费宝箱', 'Free Chest'],
    about: ['不要钱，只要你来。', 'Costs nothing. We just like seeing you.'],
    icon: 'mianfei',
    quality: 1,
    gold: 80,
    bands: [
      [8, 2],
      [2, 1, 600],
    ],
  },
  {
    id: 1008,
    item: 1002107,
    name: ['盲盒', 'Mystery Box'],
    about: ['摇一摇，听不出来。', 'Shaking it tells you nothing.'],
    icon: 'manghe',
    quality: 3,
    gold: 300,
    bands: [
      [20, 2],
      [10, 2],
      [5, 1],
      [1, 1, 100],
    ],
  },
  {
    id: 1011,
    item: coopChest,
    name: ['合作宝箱', 'Co-op Chest'],
    about: ['两个人的汗水，一个人的宝箱。对方也有一个。', 'Earned by two. Do not worry, your partner has one as well.'],
    icon: 'xietong',
    quality: 2,
    gold: 300,
    bands: [
      [30, 3],
      [10, 2],
      [2, 1],
    ],
    growth: 0.05,
  },
  {
    id: 1012,
    item: crownChest,
    name: ['皇冠宝箱', 'Crown Chest'],
    about: ['通行证路上的大奖。', 'The big ones along the crown pass.'],
    icon: 'huangguan',
    quality: 3,
    gold: 1000,
    bands: [
      [80, 4],
      [40, 3],
      [10, 2],
      [1, 1, 150],
    ],
  },
  {
    id: 1013,
    item: 1002110,
    name: ['晴雨宝箱', 'Weather Chest'],
    about: ['六种天气，任由天意。出门请带伞。', 'Six kinds of weather, one of them yours. Bring an umbrella.'],
    icon: 'zuanshi',
    quality: 4,
    gold: 0,
    bands: [undefined, undefined, undefined, [1, 1]],
    legends: [1308, 1311, 1315, 1320, 1326, 1334],
  },
  {
    id: 1014,
    item: 1002111,
    name: ['猛兽宝箱', 'Beast Chest'],
    about: ['里面有呼噜声。轻一点开。', 'Something in there is snoring. Open gently.'],
    icon: 'longchao',
    quality: 4,
    gold: 0,
    bands: [undefined, undefined, undefined, [1, 1]],
    legends: [1323, 1324, 1325, 1327],
  },
  {
    id: 1015,
    item: 1002112,
    name: ['捣蛋宝箱', 'Trouble Chest'],
    about: ['概不退换，它们也不想回来。', 'No returns. They would not come back anyway.'],
    icon: 'huangguan',
    quality: 4,
    gold: 0,
    bands: [undefined, undefined, undefined, [1, 1]],
    legends: [1301, 1304, 1328, 1330, 1335, 1336],
  },
];

/** Chests whose owner picks one of several dice: cards of each, by quality. */
export const choiceChests = [
  {
    item: normalChoice,
    quality: 1,
    cards: 40,
    name: ['普通自选箱', 'Pick-a-Normal'],
    about: ['从八种普通骰子里任选一种。', 'Eight normal dice. Choose one.'],
  },
  {
    item: rareChoice,
    quality: 2,
    cards: 20,
    name: ['稀有自选箱', 'Pick-a-Rare'],
    about: ['从八种稀有骰子里任选一种。', 'Eight rare dice. Choose one.'],
  },
  {
    item: epicChoice,
    quality: 3,
    cards: 6,
    name: ['史诗自选箱', 'Pick-an-Epic'],
    about: ['从八种史诗骰子里任选一种。慢慢挑。', 'Eight epic dice. Take your time.'],
  },
  {
    item: legendaryChoice,
    quality: 4,
    cards: 1,
    name: ['传说自选箱', 'Pick-a-Legend'],
    about: ['从八种传说骰子里任选一种。全都要？不行。', 'Eight legends. No, you cannot have them all.'],
  },
] as const satisfies { item: number; quality: number; cards: number; name: Text; about: Text }[];
