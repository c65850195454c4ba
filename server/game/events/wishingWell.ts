/*
 * Runs the weekly wishing well and the shop for its cookies and stars. Paid wishes draw from a
 * table of odds, raise the contest score and fill a luck bar; a full bar pays for a spin among six
 * prizes picked for the week. Luck carries over into a new week, while the choice does not.
 * Cookies also drop from chests up to a daily cap, and old coins are turned into gold. Two pairs
 * of shop commands work on the same goods, purchase counts and limits.
 */
import {
  chestPoints,
  cookie,
  crystal,
  diamond,
  diamondChest,
  gold,
  goldenChest,
  ironChest,
  kingsChest,
  shovel,
  star,
  torch,
  wheelTicket,
  wishCoin,
} from '../../../content/tables/itemIds';
import { OfferCoin, Quality, unlimitedOffer } from '../../../src/protocol';
import { day, untilNext, week } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { sendMail } from '../mail';
import { addScore, newContest } from '../modes/contest';
import { amountOf, grant, type Item, take } from '../player/items';
import { type Chance, diceOf, draw, drawPrizes, news, plain, ticketDraw } from './chance';
import { endOfWeek, ranksOf, startOfWeek, takeLeftovers } from './event';

// The wishing well: coins buy wishes, and wishes fill a bar of luck that opens one of six chosen prizes.

const tickets = ticketDraw({ name: 'wish', ticket: wishCoin, price: 100, atOnce: 11 });
/**
 * The bar of 300 takes 30 wishes, so three turns of eleven fill it with 30 to spare.
 */
const luckPerWish = 10;
const luckNeeded = 300;
const choices = 6;

const { epic, legendary } = Quality;
/**
 * Takes the first kinds dice of one quality, or fewer if there are not that many, each with the
 * same amount.
 */
const dice = (quality: number, kinds: number, num: number): Item[] =>
  diceOf(quality)
    .slice(0, kinds)
    .map(({ articleid }) => ({ id: articleid, num }));

/** Dice to wish for: the rarer, the fewer of a kind. */
const luckyPrizes = (): Item[] => [...dice(legendary, 8, 1), ...dice(epic, 8, 8)];

/** What lies in the well, by the odds that its rules name. */
const wellPrizes = (): Chance[] => {
  // Splits the odds of a group evenly over its items, so the group keeps its total however many
  // dice it has. Eight legendary dice get 2.3 / 8 = 0.2875 each. All the shares below add up to
  // 100.
  const share = (chance: number, items: Item[]) => items.map((item) => ({ ...item, chance: chance / items.length }));
  return [
    ...share(2.3, dice(legendary, 8, 1)),
    ...share(22.7, dice(epic, 8, 2)),
    { id: chestPoints, num: 12, chance: 29 },
    { id: star, num: 10, chance: 9 },
    { id: cookie, num: 8, chance: 22 },
    { id: gold, num: 1500, chance: 15 },
  ];
};
const contest = newContest({
  name: 'wishes',
  period: week,
  // At 400 trophies this gives 2 + 20 / 4 = 7.
  residentScore: (trophies) => 2 + Math.sqrt(trophies) / 4,
  title: '许愿池',
  prizes: drawPrizes,
});

interface Good {
  /**
   * Purchases are counted under this id, so it must be unique and must not move to another good
   * during a week.
   */
  id: number;
  /**
   * Item id of the currency, which also decides the shelf that shows the good.
   */
  coin: number;
  item: Item;
  /**
   * Coins for one purchase of the whole item, num included.
   */
  price: number;
  /** How often it can be bought in a week. */
  limit: number;
}

/** What cookies and stars buy; the wheel of joy takes them too. */
const goods: Good[] = [
  { id: 1, coin: cookie, item: { id: gold, num: 1000 }, price: 4, limit: unlimitedOffer },
  { id: 2, coin: cookie, item: { id: ironChest, num: 1 }, price: 5, limit: unlimitedOffer },
  { id: 3, coin: cookie, item: { id: diamond, num: 20 }, price: 8, limit: 10 },
  { id: 4, coin: cookie, item: { id: goldenChest, num: 1 }, price: 15, limit: 5 },
  { id: 5, coin: star, item: { id: goldenChest, num: 1 }, price: 15, limit: unlimitedOffer },
  { id: 6, coin: star, item: { id: crystal, num: 1 }, price: 40, limit: 5 },
  { id: 7, coin: star, item: { id: kingsChest, num: 1 }, price: 60, limit: 2 },
  { id: 8, coin: cookie, item: { id: chestPoints, num: 20 }, price: 10, limit: 10 },
  { id: 9, coin: cookie, item: { id: wheelTicket, num: 1 }, price: 20, limit: 5 },
  { id: 10, coin: cookie, item: { id: torch, num: 3 }, price: 20, limit: 5 },
  { id: 11, coin: cookie, item: { id: shovel, num: 1 }, price: 12, limit: 5 },
  { id: 12, coin: star, item: { id: gold, num: 6000 }, price: 10, limit: unlimitedOffer },
  { id: 13, coin: star, item: { id: diamond, num: 100 }, price: 20, limit: 5 },
  { id: 14, coin: star, item: { id: chestPoints, num: 80 }, price: 20, limit: 5 },
  { id: 15, coin: star, item: { id: diamondChest, num: 1 }, price: 35, limit: 3 },
  { id: 16, coin: star, item: { id: wishCoin, num: 1 }, price: 15, limit: 5 },
];

/** Pays out last week's cookies and stars in gold, at the price that gold has in their shop. */
export function payForOldCoins(context: Context) {
  const { player, realm } = context;
  // The rates follow goods 1 and 12: 1000 gold for 4 cookies is 250 each, and 6000 for 10 stars is
  // 600 each. Leftovers of 3 cookies and 2 stars pay 750 + 1200 = 1950.
  const num = 250 * takeLeftovers(context, 'cookies of', [cookie]) + 600 * takeLeftovers(context, 'stars of', [star]);
  // Players without leftovers get neither gold nor a letter.
  if (num === 0) return;
  grant(player, [{ id: gold, num }], realm.random);
  // The letter only informs; the gold was granted in the step before.
  sendMail(player, realm.now(), '许愿池', '兑换结束了，剩下的幸运星星和幸运饼干已换成金币，放进了你的账户。');
}

/**
 * Maps good ids to this week's purchases. It starts empty, so readers treat a missing id as 0.
 */
const bought = ({ player, realm }: Context) =>
  player.periodic<Record<number, number>>('exchanged', week, realm.now(), () => ({}));
const shelf = (context: Context, coin: number) =>
  goods
    .filter((good) => good.coin === coin)
    .map(({ id, item, price, limit }) => {
      // An unlimited good shows the marker in place of its count, matching the limit sent beside
      // it.
      const buynum = limit === unlimitedOffer ? unlimitedOffer : (bought(context)[id] ?? 0);
      return {
        id,
        articlelist: [item],
        price,
        order: id,
        number: limit,
        buynum,
        subtype: coin === cookie ? OfferCoin.first : OfferCoin.second,
        buytype: coin,
      };
    });

/** The well and the wheel share a shop. Its messages differ only in the names of the two coins. */
const shopOf = (context: Context) => ({
  shoplist: shelf(context, cookie),
  shoplist2: shelf(context, star),
  remainingtime: untilNext(week, context.realm.now()),
});
/**
 * Cookies come first and stars second; both shop commands unpack the pair by position.
 */
const coinsOf = ({ player }: Context) => [cookie, star].map((id) => ({ id, num: amountOf(player, id) }));

/**
 * Looks up the good, checks the count and the weekly limit, and only then takes coins, so a
 * refusal by these checks changes nothing.
 */
function exchange(context: Context, id: number, count: number) {
  const { player, realm } = context;
  const good = goods.find((one) => one.id === id) ?? refuse('商品不存在');
  if (count < 1) refuse('设置无效');
  // Orders above 999 are cut to 999, and the price, the count and the goods all use the cut
  // number.
  const times = Math.min(999, count);
  const before = bought(context)[id] ?? 0;
  // Refuses the order as a whole: with a limit of 3 and 2 bought, asking for 2 fails although one
  // is left.
  if (good.limit !== unlimitedOffer && before + times > good.limit) refuse('商品已售出');
  take(player, good.coin, good.price * times);
  // The count is kept for unlimited goods too.
  bought(context)[id] = before + times;
  return grant(player, [{ id: good.item.id, num: good.item.num * times }], realm.random);
}

/**
 * Two per chest and twenty a day, so the first ten chests of a day hold cookies.
 */
const [cookiesPerChest, cookiesADay] = [2, 20];

/**
 * Returns the cookies for the caller to hand out and does not grant them itself. Each call uses up
 * part of the day's allowance, so it should run once per opened chest.
 */
export function cookiesInChest({ player, realm }: Context): Item[] {
  const today = player.periodic('chest cookies', day, realm.now(), () => ({ found: 0 }));
  // At 18 found a chest still gives two and brings the count to 20; the next one gives an empty
  // list.
  if (today.found >= cookiesADay) return [];
  today.found += cookiesPerChest;
  return [{ id: cookie, num: cookiesPerChest }];
}

interface Well {
  luck: number;
  /**
   * Positions in luckyPrizes, not item ids. Empty until the player has chosen.
   */
  chosen: number[];
}

/** The prizes are chosen anew every week. The luck stays: it is paid for. */
const wellOf = ({ player, realm }: Context) => {
  // The past record is fetched before this week's is made, so that its luck can be the starting
  // value: 290 left over begins the new week at 290, with no prizes chosen. A player without a
  // past record starts at 0.
  const last = player.takePast<Well>('well', week, realm.now())?.data;
  return player.periodic<Well>('well', week, realm.now(), () => ({ luck: last?.luck ?? 0, chosen: [] }));
};

export const wellCommands: Commands = {
  WISH_POOL_INFO(context) {
    const { luck, chosen } = wellOf(context);
    return {
      articlelist: dice(legendary, 3, 1),
      contents: news(context),
      ticketnum: tickets.held(context).num,
      ticketprice: tickets.price,
      ticketarticle: tickets.held(context),
      luckyGuy: tickets.costs(context),
      starttime: startOfWeek(context),
      endtime: endOfWeek(context),
      remainingtime: untilNext(week, context.realm.now()),
      maxluckyvalue: luckNeeded,
      luckyvalue: luck,
      allreward: wellPrizes().map(plain),
      lucklyreward: luckyPrizes(),
      choicelucklyreward: chosen.map((index) => luckyPrizes()[index]),
      othernum: tickets.atOnce,
    };
  },
  WISH_POOL_REWARD(context, { type }) {
    const { player, realm } = context;
    // The number of wishes comes from the payment, and luck, score and prizes all follow it.
    const count = tickets.pay(context, type);
    wellOf(context).luck += count * luckPerWish;
    addScore(realm, contest, player, count);
    // Built once for the whole request, so the position that draw returns points into the very
    // list it was drawn from.
    const prizes = wellPrizes();
    const won = Array.from({ length: count }, () => plain(prizes[draw(context, prizes)]));
    return { articlelist: grant(player, won, realm.random) };
  },
  WISH_POOL_CHOICE_REWARD(context, { intlist }) {
    const offered = luckyPrizes();
    // Removes repeated ids and turns each into its position on offer; an unknown id becomes -1 and
    // fails the next check.
    const chosen = [...new Set(intlist)].map((id) => offered.findIndex((prize) => prize.id === id));
    if (chosen.length !== choices || chosen.includes(-1)) refuse('设置无效');
    // A choice holds for the rest of the week. This check keeps a player from swapping prizes
    // between spins.
    if (wellOf(context).chosen.length > 0) refuse('奖励已领取');
    wellOf(context).chosen = chosen;
    return { articlelist: chosen.map((index) => offered[index]) };
  },
  WISH_POOL_LUCKLY_REWARD(context) {
    const { player, realm } = context;
    const well = wellOf(context);
    // Both are needed: a full bar and a choice to spin over.
    if (well.luck < luckNeeded || well.chosen.length === 0) refuse('奖励不可领取');
    // Luck above the price stays, so 330 becomes 30.
    well.luck -= luckNeeded;
    const index = Math.floor(realm.random() * well.chosen.length);
    const prize = luckyPrizes()[well.chosen[index]];
    // index tells which of the six chosen prizes won, as a position in that choice.
    return { articlelist: grant(player, [prize], realm.random), index };
  },
  WISH_POOL_SHOP_INFO: (context) => {
    const [exchange1, exchange2] = coinsOf(context);
    return { ...shopOf(context), exchange1, exchange2 };
  },
  // The number of purchases arrives in the field called type.
  WISH_POOL_SHOP_EXCHANGE: (context, { id, type }) => ({ articlelist: exchange(context, id, type) }),
  WISH_POOL_RANKING_INFO(context) {
    const { list, score, ranking } = ranksOf(context, contest);
    return { rankinfo: list, score, ranking };
  },
  MID_TURN_SHOP_LIST: (context) => {
    const [mooncake1, mooncake2] = coinsOf(context);
    return { ...shopOf(context), mooncake1, mooncake2 };
  },
  // Counts against the same weekly limits as WISH_POOL_SHOP_EXCHANGE.
  MID_TURN_SHOP_BUY: (context, { id, type }) => ({ reward: exchange(context, id, type) }),
};

export const wellDots: RedDots = {
  // Looks at the luck alone, so it also calls a player who has yet to choose prizes.
  Wish_Pool_Tip: (context) => wellOf(context).luck >= luckNeeded,
  Wish_Pool_Free_Tip: tickets.isFree,
};
