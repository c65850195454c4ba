/*
 * Serves a weekly wishing well, the shop for the coins it yields, and a daily wishing tree. A wish
 * is paid with the day's free turn, with leaves or with diamonds, and it adds luck, contest score,
 * a common prize, stars and cookies. Enough luck buys a spin among six prizes that the player has
 * chosen beforehand. The shop is reached through two pairs of commands that share one stock and
 * one purchase count. The tree hands out five gifts in a row, each after a wait that starts when
 * the one before it was taken.
 */
import { DataBase } from '../../../src/tables';
import { addScore, type Contest } from '../contest';
import { day, untilNext, week } from '../counters';
import { type Commands, type Context, refuse } from '../feature';
import { grant, holds, type Item, take } from '../items';
import { award, commonPrizes, draw, drawPrizes, news, plain } from './chance';
import {
  claimsOf,
  cookie,
  crystal,
  diamond,
  endOfWeek,
  gold,
  goldenChest,
  ironChest,
  kingsChest,
  ranksOf,
  star,
  startOfWeek,
} from './event';

// The wishing well: leaves buy wishes, and wishes fill a bar of luck that turns a wheel of one's own choice.

const leaf = 1000012;
/**
 * Diamonds charged for each leaf that the player lacks.
 */
const leafPrice = 100;
/** Eleven for the price of ten. */
const atOnce = 11;
/**
 * At 10 a wish, 30 wishes fill the bar of 300.
 */
const luckPerWish = 10;
const luckNeeded = 300;
/**
 * The number of different prizes that a choice must name, no more and no fewer.
 */
const choices = 6;

/** Dice to wish for: the rarer, the fewer of a kind. */
const luckyPrizes = (): Item[] =>
  DataBase.getTableByName('dice')
    .filter((row) => row.quality >= 3 && row.show !== 1)
    .slice(0, 16)
    .map((row) => ({ id: row.articleid, num: row.quality === 4 ? 1 : 8 }));
const showcase: Item[] = [
  { id: goldenChest, num: 1 },
  { id: kingsChest, num: 1 },
  { id: crystal, num: 1 },
];
const contest: Contest = {
  name: 'wishes',
  period: week,
  // At 400 trophies this gives 2 + 20 / 4 = 7.
  resident: (trophies) => 2 + Math.sqrt(trophies) / 4,
  prizes: drawPrizes,
};

interface Good {
  /**
   * Also the key under which purchases are counted, so it must stay unique and keep its meaning
   * during a week.
   */
  id: number;
  /**
   * Item id of the currency; shelf splits the goods by it.
   */
  coin: number;
  item: Item;
  /**
   * Coins for one purchase, which gives the whole item with its num.
   */
  price: number;
  /** How often it can be had in a week; -1 without a limit. */
  limit: number;
}

/** What cookies and stars buy; the wheel of joy takes them too. */
const goods: Good[] = [
  { id: 1, coin: cookie, item: { id: gold, num: 1000 }, price: 4, limit: -1 },
  { id: 2, coin: cookie, item: { id: ironChest, num: 1 }, price: 5, limit: -1 },
  { id: 3, coin: cookie, item: { id: diamond, num: 20 }, price: 8, limit: 10 },
  { id: 4, coin: cookie, item: { id: goldenChest, num: 1 }, price: 15, limit: 5 },
  { id: 5, coin: star, item: { id: goldenChest, num: 1 }, price: 15, limit: -1 },
  { id: 6, coin: star, item: { id: crystal, num: 1 }, price: 40, limit: 5 },
  { id: 7, coin: star, item: { id: kingsChest, num: 1 }, price: 60, limit: 2 },
];
/**
 * Purchases of this week by good id, empty at first. exchange writes into this same object.
 */
const bought = ({ player, realm }: Context) =>
  player.periodic<Record<number, number>>('exchanged', week, realm.now(), () => ({}));
const shelf = (context: Context, coin: number) =>
  goods
    .filter((good) => good.coin === coin)
    .map(({ id, item, price, limit }) => {
      // Goods without a limit report -1 here, although exchange counts their purchases too.
      const buynum = limit < 0 ? -1 : (bought(context)[id] ?? 0);
      return {
        id,
        articlelist: [item],
        price,
        order: id,
        number: limit,
        buynum,
        subtype: coin === cookie ? 1 : 2,
        buytype: coin,
      };
    });

/**
 * Buys a good count times. The checks on the good and its limit stand before the payment, so a
 * refusal there costs no coins.
 */
function exchange(context: Context, id: number, count: number) {
  const { player, realm } = context;
  const good = goods.find((one) => one.id === id) ?? refuse('商品不存在');
  // Forces the count into 1 to 999: 0 buys once and 5000 buys 999 times.
  const times = Math.min(999, Math.max(1, count));
  const before = bought(context)[id] ?? 0;
  // The whole order must fit. With a limit of 5 and 3 bought, an order of 3 is refused and not cut
  // down to 2.
  if (good.limit >= 0 && before + times > good.limit) refuse('商品已售出');
  take(player, good.coin, good.price * times);
  bought(context)[id] = before + times;
  // Three purchases of good 3 give 3 * 20 = 60 diamonds for 24 cookies.
  return grant(player, [{ id: good.item.id, num: good.item.num * times }], realm.random);
}

/**
 * Luck and choice live in one weekly record, so both begin anew together. Callers change the
 * record directly.
 */
const wellOf = ({ player, realm }: Context) =>
  player.periodic('well', week, realm.now(), () => ({ luck: 0, chosen: [] as number[] }));

// The wishing tree: it gives something for every while that somebody stays.

const waits = [2, 5, 10, 20, 30].map((minutes) => minutes * 60_000);
/**
 * Runs parallel to waits: gift n becomes due after wait n, so both lists need the same length.
 */
const treeGifts: Item[] = [
  { id: gold, num: 200 },
  { id: diamond, num: 5 },
  { id: gold, num: 600 },
  { id: ironChest, num: 1 },
  { id: diamond, num: 20 },
];
const wishLines = [
  '愿你的骰子都是六点！',
  '愿首领今天放假。',
  '愿队友从不掉线。',
  '愿宝箱里有惊喜。',
  '愿每次合成都刚刚好。',
  '愿怪物都迷路。',
  '愿金币多到数不清。',
  '愿明天也能赢一局。',
  '愿小猪永远好胃口。',
];

/**
 * The first look at the tree on a day creates the record, and the first wait counts from that
 * moment.
 */
const treeOf = ({ player, realm }: Context) =>
  player.periodic('tree', day, realm.now(), () => ({ taken: 0, since: realm.now() }));

/**
 * Tells how the next gift stands: state 0 is still waiting, 1 is ready and 2 means that all are
 * taken. endtime is the milliseconds left.
 */
function nextGift(context: Context) {
  const { taken, since } = treeOf(context);
  // Has to come before the lookup below, since waits has no entry at this position.
  if (taken === waits.length) return { state: 2, endtime: 0 };
  // With one gift taken the wait is 5 minutes; 2 minutes after that gift, 180,000 ms remain. Waits
  // that are over stay at 0.
  const endtime = Math.max(0, since + waits[taken] - context.realm.now());
  return { state: endtime === 0 ? 1 : 0, endtime };
}

const line = ({ realm }: Context) => wishLines[Math.floor(realm.random() * wishLines.length)];

export const wishCommands: Commands = {
  // The two luckyGuy rows stand for the types of WISH_POOL_REWARD. Type 0 shows a cost of '0'
  // while the day's free wish is unused and '1' after that; type 1 shows ten leaves for its eleven
  // wishes.
  WISH_POOL_INFO(context) {
    const { player, realm } = context;
    const { luck, chosen } = wellOf(context);
    const leaves = holds(player, leaf);
    return {
      articlelist: showcase,
      contents: news(context),
      ticketnum: leaves,
      ticketprice: leafPrice,
      ticketarticle: { id: leaf, num: leaves },
      luckyGuy: [
        { id: leaf, type: '0', consumption: claimsOf(context, 'free wish', day).length === 0 ? '0' : '1' },
        { id: leaf, type: '1', consumption: String(atOnce - 1) },
      ],
      starttime: startOfWeek(context),
      endtime: endOfWeek(context),
      remainingtime: untilNext(week, realm.now()),
      maxluckyvalue: luckNeeded,
      luckyvalue: luck,
      allreward: [...showcase, ...luckyPrizes(), ...commonPrizes.map(plain)],
      lucklyreward: luckyPrizes(),
      choicelucklyreward: chosen.map((index) => luckyPrizes()[index]),
      othernum: atOnce,
    };
  },
  WISH_POOL_REWARD(context, { type }) {
    const { player, realm } = context;
    // Any type other than 1 counts as a single wish.
    const count = type === 1 ? atOnce : 1;
    const free = claimsOf(context, 'free wish', day);
    // The free turn applies to a single wish only; eleven at once leave it unused. The pushed
    // value has no meaning, as only the length of the list is looked at.
    if (count === 1 && free.length === 0) free.push(0);
    else {
      const price = count === 1 ? 1 : count - 1;
      // Leaves go first and diamonds fill the gap. Eleven wishes cost 10 leaves, so a player with
      // 4 pays those and 6 * 100 = 600 diamonds.
      const own = Math.min(price, holds(player, leaf));
      take(player, diamond, (price - own) * leafPrice);
      take(player, leaf, own);
    }
    // Free wishes add luck as well: one gives 10, eleven give 110.
    wellOf(context).luck += count * luckPerWish;
    addScore(realm, contest, player, count);
    const won = Array.from({ length: count }, () => plain(commonPrizes[draw(context, commonPrizes)]));
    // Eleven wishes bring 11 stars and 22 cookies besides their prizes.
    const coins = [
      { id: star, num: count },
      { id: cookie, num: 2 * count },
    ];
    const [thebreadarticle] = grant(player, coins, realm.random);
    return { articlelist: award(context, won), thebreadarticle };
  },
  WISH_POOL_CHOICE_REWARD(context, { intlist }) {
    // Doubled ids are dropped first, so naming one prize six times counts as one choice. An id
    // that is not on offer turns into -1.
    const chosen = [...new Set(intlist)].map((id) => luckyPrizes().findIndex((prize) => prize.id === id));
    if (chosen.length !== choices || chosen.includes(-1)) refuse('设置无效');
    // Stores positions in luckyPrizes instead of item ids, so they hold only as long as that list
    // keeps its order. A new choice replaces the old one.
    wellOf(context).chosen = chosen;
    return { articlelist: chosen.map((index) => luckyPrizes()[index]) };
  },
  WISH_POOL_LUCKLY_REWARD(context) {
    const { player, realm } = context;
    const well = wellOf(context);
    // Without a choice there would be nothing to pick from, however much luck there is.
    if (well.luck < luckNeeded || well.chosen.length === 0) refuse('奖励不可领取');
    // Subtracts the price and keeps the rest: 330 luck leaves 30 for the next spin.
    well.luck -= luckNeeded;
    const index = Math.floor(realm.random() * well.chosen.length);
    const prize = luckyPrizes()[well.chosen[index]];
    // index is the position among the chosen six, not in the full list of lucky prizes.
    return { articlelist: grant(player, [prize], realm.random), index };
  },
  WISH_POOL_SHOP_INFO: (context) => ({
    shoplist: shelf(context, cookie),
    shoplist2: shelf(context, star),
    exchange1: { id: cookie, num: holds(context.player, cookie) },
    exchange2: { id: star, num: holds(context.player, star) },
    remainingtime: untilNext(week, context.realm.now()),
  }),
  // The request's type field carries the number of purchases here.
  WISH_POOL_SHOP_EXCHANGE: (context, { id, type }) => ({ articlelist: exchange(context, id, type) }),
  WISH_POOL_RANKING_INFO(context) {
    const { list, score, ranking } = ranksOf(context, contest);
    return { rankinfo: list, score, ranking };
  },
  // The same shelves as WISH_POOL_SHOP_INFO, with the coin balances under other names.
  MID_TURN_SHOP_LIST: (context) => ({
    shoplist: shelf(context, cookie),
    shoplist2: shelf(context, star),
    mooncake1: { id: cookie, num: holds(context.player, cookie) },
    mooncake2: { id: star, num: holds(context.player, star) },
    remainingtime: untilNext(week, context.realm.now()),
  }),
  MID_TURN_SHOP_BUY: (context, { id, type }) => ({ reward: exchange(context, id, type) }),

  WISHING_TREE_INFO: (context) => nextGift(context),
  WISHING_TREE_GET(context) {
    const { player, realm } = context;
    const tree = treeOf(context);
    // Refuses while the wait runs and also after the fifth gift, because both give a state other
    // than 1.
    if (nextGift(context).state !== 1) refuse('奖励不可领取');
    // Read before the counter goes up, or the player would get the gift after this one.
    const gift = treeGifts[tree.taken];
    // Writes into the stored record. The new start time makes the next wait begin at this claim,
    // so idle time does not count towards later gifts.
    Object.assign(tree, { taken: tree.taken + 1, since: realm.now() });
    return { articlelist: grant(player, [gift], realm.random) };
  },
  // When all gifts are taken, the slice is empty and rewardlist is an empty list.
  WISHING_TREE_REWARD_INFO(context) {
    const { taken } = treeOf(context);
    return { state: nextGift(context).state, rewardlist: treeGifts.slice(taken, taken + 1), barrage: line(context) };
  },
  WISHING_TREE_BARRAGE: (context) => ({ barrage: line(context) }),
  WISHING_TREE_BARRAGE_LIST: () => ({ barrage: wishLines }),
  // rank carries the wait in minutes as text: 120,000 ms becomes '2'.
  WISHING_TREE_REWARD_LIST: () => ({
    rewardlist: treeGifts.map((gift, index) => ({ rank: String(waits[index] / 60_000), articlelist: [gift] })),
  }),
};
