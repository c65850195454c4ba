/*
 * Answers the shop's commands and delivers packs and diamonds bought with real money. What a
 * player has been offered and has taken today sits in one stock, which the commands fetch through
 * stockOf and change in place, and which SHOP_INFO turns into the client's view. Sales for game
 * currency pass through sell, which takes the price before it grants the goods; the calling
 * command marks a good as sold only afterwards. Purchases with real money skip sell and come in
 * through the two deliver functions, which answer false when the amount matches nothing.
 */
import type { Fields } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { drawIndex } from '../random';
import { cardsOf } from './cards';
import { count, day, untilNext } from './counters';
import { type Commands, type Context, refuse } from './feature';
import { grant, holds, type Item, take } from './items';

const [gold, diamond, chestPoints, refreshCoin] = [1000001, 1000002, 1000026, 1000008];
/** Sections of the shop table. */
const section = { first: 1, packs: 2, chests: 4, diamonds: 5, gold: 6, hot: 9, growth: 11, privileges: 20 };
/**
 * Maps the row id of a chest in the shop table to the item that opens it in place of diamonds.
 * Rows without an entry have no key.
 */
const keys: Record<number, number> = { 11: 1000032, 12: 1000033, 13: 1000034 };
const refreshPrice = 20;
const seniorPrice = 30;
/**
 * Four hours between two free refreshes of the daily goods.
 */
const pause = 4 * 3_600_000;

/**
 * A senior good with its terms. The price is the full one and discount is in tenths of it, so 10
 * means no reduction and 7 means 70 percent. A buytype of 1 is paid in diamonds, 0 in gold.
 */
interface Good extends Item {
  good: number;
  buytype: 0 | 1;
  price: number;
  discount: number;
  sold: boolean;
}

/**
 * One player's shop for one day. refreshedAt is the time of the last free refresh, and 0 means
 * that none has been used, so the first is available at once.
 */
interface Stock {
  goods: { id: number; sold: boolean }[];
  refreshedAt: number;
  senior: Good[];
  /** Offers bought today, and free chests taken with the time of the last one. */
  bought: number[];
  /**
   * Keyed by chest id. An entry appears with the first advert; looked counts adverts since the
   * last chest, and at stays 0 until one has been taken.
   */
  free: Record<number, { taken: number; looked: number; at: number }>;
}

/** Free for adverts: one advert each, or several for a better chest. */
const freeChests = [
  { id: 1, item: 1002106, most: 5, wait: 5 * 60_000, adverts: 1 },
  { id: 2, item: 1002102, most: 2, wait: 30 * 60_000, adverts: 2 },
  { id: 3, item: 1002103, most: 1, wait: 30 * 60_000, adverts: 4 },
];

/**
 * Keeps the order of the table, so lists built by separate calls, such as the pack ids and their
 * statuses, match by position.
 */
const rows = (type: number) => DataBase.getTableByName('shop').filter((row) => row.shoptype === type);

/**
 * Draws one good from each of six groups by weight. The weights are divided by their sum first, so
 * they need not add up to 1: weights 30 and 90 become 0.25 and 0.75.
 */
function dailyGoods(random: () => number) {
  const table = DataBase.getTableByName('everydayshop');
  return [1, 2, 3, 4, 5, 6].flatMap((group) => {
    const choice = table.filter((row) => row.type === group);
    const total = choice.reduce((sum, row) => sum + row.probability, 0);
    const index = drawIndex(
      choice.map((row) => row.probability / total),
      random(),
    );
    // A group without a drawn row adds nothing, so the list can be shorter than six.
    return choice[index] ? [{ id: choice[index].id, sold: false }] : [];
  });
}

/** Rare dice and stones, some of them cheaper today. */
function seniorGoods(random: () => number): Good[] {
  // filter returns a new array, so the splice below removes rows from this copy and not from the
  // table.
  const kinds = DataBase.getTableByName('dice').filter((row) => row.quality >= 3 && row.show !== 1);
  return Array.from({ length: 6 }, (_, index) => {
    // Taking the drawn row out keeps a die from being offered twice. There must be at least six
    // matching rows, or row would be undefined here.
    const [row] = kinds.splice(Math.floor(random() * kinds.length), 1);
    const legendary = row.quality === 4;
    // Three in ten goods are cheaper, with a discount from 5 to 8. A second draw of 0.6 gives 5 +
    // floor(2.4) = 7, so a price of 600 becomes 420.
    const discount = random() < 0.3 ? 5 + Math.floor(random() * 4) : 10;
    const buytype = legendary ? 1 : 0;
    return {
      good: index + 1,
      id: row.articleid,
      num: legendary ? 1 : 3,
      buytype,
      price: legendary ? 600 : 4000,
      discount,
      sold: false,
    };
  });
}

/**
 * The commands write to the object returned here, for example when they mark a good as sold, and
 * count on getting the same one back for the rest of the day.
 */
const stockOf = ({ player, realm }: Context) =>
  player.periodic<Stock>('shop', day, realm.now(), () => {
    return { goods: dailyGoods(realm.random), refreshedAt: 0, senior: seniorGoods(realm.random), bought: [], free: {} };
  });

/**
 * A bought offer keeps its place in the list but loses its id and articles, so the positions of
 * the others do not shift.
 */
const offers = (type: number, bought: number[], time: number): Fields<'LimitGift'>[] =>
  rows(type).map((row) =>
    bought.includes(row.id) ? { id: 0, time } : { id: row.id, time, articlelist: row.giftList.map(plain) },
  );

/**
 * Drops the other fields of a good or table row, so that only the id and number reach grant or the
 * client.
 */
const plain = ({ id, num }: Item) => ({ id, num });

/**
 * The order matters: if take throws, the purchase is neither counted nor granted. A price of 0
 * skips the payment but still counts as a purchase.
 */
function sell(context: Context, price: Item, items: Item[]) {
  const { player, realm } = context;
  if (price.num > 0) take(player, price.id, price.num);
  count(player, realm.now(), 'purchases');
  return { articlelist: grant(player, items, realm.random) };
}

export const shopCommands: Commands = {
  SHOP_INFO(context) {
    const { player, realm } = context;
    const now = realm.now();
    const stock = stockOf(context);
    const left = untilNext(day, now);
    const cards = cardsOf(player, now);
    const firstPurchase = player.record.ischarge;
    return {
      everydayshoplist: stock.goods.map(({ id }) => id),
      edshopbuystatus: stock.goods.map(({ sold }) => (sold ? 1 : 0)),
      treasureshoplist: rows(section.chests).map(({ id }) => id),
      treasureshopkey: rows(section.chests).map(({ id }) => ({ id: keys[id] ?? 0, num: holds(player, keys[id] ?? 0) })),
      goldshoplist: rows(section.gold).map(({ id }) => ({ goldid: id, discount: 10 })),
      diamondlist: rows(section.diamonds).map(({ reward, num }) => {
        return { diamond: reward.num, rmb: num, chargediamond: 1, showmoney: String(num), activitedouble: 1 };
      }),
      cdtime: left,
      advertisementtime: Math.max(1, stock.refreshedAt + pause - now),
      islook: stock.refreshedAt + pause > now ? 1 : 0,
      advdiamond: refreshPrice,
      isviplook: 1,
      discount: 10,
      treasurelist: freeChests.map(({ id, item, most, wait, adverts }) => {
        // A chest untouched today has no entry yet. Listing uses zeros without storing them; at 0
        // then gives a cd of 0, which is ready.
        const { taken, looked, at } = stock.free[id] ?? { taken: 0, looked: 0, at: 0 };
        // The wait runs from the last chest taken, not from the last advert. With a wait of 5
        // minutes and a chest taken 2 minutes ago, 3 minutes are left.
        const cd = Math.max(0, at + wait - now);
        const type = adverts > 1 ? 1 : 0;
        return {
          treasureid: id,
          articleid: item,
          cd,
          looknum: looked,
          needlooknum: adverts,
          rewardnum: taken,
          rewardmax: most,
          type,
        };
      }),
      shopbagids: rows(section.packs).map(({ id }) => id),
      shopbagstatuss: rows(section.packs).map(({ id }) => (stock.bought.includes(id) ? 1 : 0)),
      shopbagcdtime: left,
      limitlist: offers(section.hot, stock.bought, left),
      upgradepack: offers(section.growth, stock.bought, left),
      privilegelist: rows(section.privileges).map(({ id, gifttype }) => {
        // A privilege pack is open when its gifttype is not above the player's best card; status
        // says separately whether it was taken today.
        return { id, type: gifttype, status: stock.bought.includes(id) ? 1 : 0, Privilegestatus: gifttype <= cards.best ? 1 : 0 };
      }),
      activitygifttime: left,
      ischarge: firstPurchase,
      firststate: firstPurchase,
      monthcard: cards.month,
      monthcardbigreward: cards.big,
      weekcardreward: cards.week,
      privilegestate: [1, 1, 1, 0, 1],
      showcardmoney: '30',
      showcardweed: '12',
      shopinfolist: stock.senior.map(({ good, id, num, buytype, price, discount, sold }) => {
        return { id: good, articlelist: { id, num }, buytype, price, discount, state: sold ? 1 : 0 };
      }),
      legendrefprice: seniorPrice,
      legendrefarticle: { id: refreshCoin, num: holds(player, refreshCoin) },
      legendrefnum: 1,
      mallacticle: { id: chestPoints, num: holds(player, chestPoints) },
      pointarticle: { id: chestPoints, num: 1 },
      pointtime: left,
      signactivitytime: left,
      lucklyBoxtime: left,
      needrefreshnum: 10,
      awakentype: 0,
    };
  },
  // Type 0 buys one of today's goods by its table id; other types buy a chest or gold from the
  // shop table.
  SHOP_BUY(context, { id, type, num }) {
    const { player } = context;
    if (type === 0) {
      // refuse has to throw, since good is used below without a check. Looking only in the current
      // stock also keeps out rows that were not drawn for this player.
      const good = stockOf(context).goods.find((one) => one.id === id && !one.sold) ?? refuse('商品已售出');
      const row = DataBase.getElementById('everydayshop', id)!;
      const bought = sell(context, { id: row.moneytype === 1 ? diamond : gold, num: row.price }, [
        { id: row.articleid, num: row.num },
      ]);
      // Set after the sale, so a payment that throws leaves the good on offer.
      good.sold = true;
      return bought;
    }
    const row = DataBase.getElementById('shop', id);
    // Other sections are refused here, so packs meant for real money cannot be bought for diamonds
    // by sending their id.
    if (!row || (row.shoptype !== section.chests && row.shoptype !== section.gold)) refuse('商品不存在');
    // Chests bring a point for every 10 diamonds of the row's price, rounded up: 125 gives 13. The
    // points are the same when keys pay for the chest. Gold brings none.
    const points = row.shoptype === section.chests ? Math.ceil(row.num / 10) : 0;
    // A num of 0 means one purchase for diamonds; larger numbers are capped at 50.
    const times = num > 0 ? Math.min(num, 50) : 1;
    // For id 11 and num 3 the price is three of item 1000032; with num 0 it is the row's price in
    // diamonds.
    const price = num > 0 && keys[id] ? { id: keys[id], num: times } : { id: diamond, num: row.num };
    const bought = sell(context, price, [{ id: row.reward.id, num: row.reward.num * times }]);
    grant(player, [{ id: chestPoints, num: points * times }], context.realm.random);
    if (row.shoptype === section.chests) count(player, context.realm.now(), 'royals', times);
    return bought;
  },
  // Type 1 pays diamonds and leaves the free pause as it is. Other types use the free refresh and
  // start a new pause of four hours.
  SHOP_REFRESH(context, { type }) {
    const stock = stockOf(context);
    const now = context.realm.now();
    if (type === 1) take(context.player, diamond, refreshPrice);
    else if (stock.refreshedAt + pause > now) refuse('刷新冷却中');
    else stock.refreshedAt = now;
    // Reached only after payment or the pause check. The whole list is replaced, so goods already
    // sold can be drawn again.
    stock.goods = dailyGoods(context.realm.random);
  },
  SHOP_LIMIT_BUY(context, { id }) {
    const { bought } = stockOf(context);
    const row = DataBase.getElementById('shop', id);
    if (!row || row.shoptype !== section.hot || bought.includes(id)) refuse('商品已售出');
    const sold = sell(context, { id: diamond, num: row.num }, [plain(row.reward)]);
    // Recorded after the sale, so a failed payment does not use up the offer.
    bought.push(id);
    return sold;
  },
  FREE_CHEST_OPEN: (context, { id }) => freeChest(context, id),
  FREE_CHEST_ADVERSE: (context, { id }) => freeChest(context, id),
  SHOP_LEGEND_BUY(context, { id }) {
    const good = stockOf(context).senior[id];
    if (!good || good.sold) refuse('商品已售出');
    // Works out the tenths and rounds down: 4000 at discount 5 is 4000 * 5 / 10 = 2000 gold.
    const price = { id: good.buytype === 1 ? diamond : gold, num: Math.floor((good.price * good.discount) / 10) };
    const sold = sell(context, price, [plain(good)]);
    good.sold = true;
    return sold;
  },
  // Type 2 pays one refresh coin, type 0 is refused and the rest pay 30 diamonds. Payment comes
  // before the draw, so all six goods stay as they were if take throws.
  SHOP_REFRESH_HIGT(context, { type }) {
    if (type === 0) refuse('没有免费刷新次数');
    take(context.player, type === 2 ? refreshCoin : diamond, type === 2 ? 1 : seniorPrice);
    stockOf(context).senior = seniorGoods(context.realm.random);
  },
  SHOP_PRIVILEGE_GETREWARD(context) {
    const { bought } = stockOf(context);
    // The free reward is the privileges row with gifttype 0. It shares the bought list with the
    // paid packs, which limits it to once a day.
    const row = rows(section.privileges).find(({ gifttype }) => gifttype === 0);
    if (!row || bought.includes(row.id)) refuse('奖励已领取');
    bought.push(row.id);
    return { articlelist: grant(context.player, row.getParseReward(row.content1).map(plain), context.realm.random) };
  },
};

/** Counts an advert; the last one needed brings the chest. */
function freeChest(context: Context, id: number) {
  // Both free chest commands end here, and each call stands for one advert. The limit and the wait
  // are checked before counting, so adverts cannot be collected during the wait.
  const { player, realm } = context;
  const { free } = stockOf(context);
  const chest = freeChests.find((one) => one.id === id) ?? refuse('宝箱不存在');
  free[id] ??= { taken: 0, looked: 0, at: 0 };
  const state = free[id];
  if (state.taken >= chest.most) refuse('今日次数已用完');
  if (state.at + chest.wait > realm.now()) refuse('宝箱冷却中');
  state.looked++;
  // Chest 3 needs four adverts: three calls return an empty list, the fourth brings looked to 4
  // and goes on to the reward.
  if (state.looked < chest.adverts) return { articlelist: [] };
  // looked returns to 0 so that the next chest needs its full number of adverts, and the wait
  // starts now.
  Object.assign(state, { taken: state.taken + 1, looked: 0, at: realm.now() });
  return { articlelist: grant(player, [{ id: chest.item, num: 1 }], realm.random) };
}

/** What a pack of the shop holds once it is paid for with real money. */
export function deliverPack(context: Context, id: number, amount: number): boolean {
  const row = DataBase.getElementById('shop', id);
  // The amount must equal the row's price, so a cheap payment cannot name a dearer pack. An
  // unknown id fails the first test, because row?.type is then undefined.
  if (row?.type !== 2 || row.num !== amount || amount <= 0) return false;
  const { bought } = stockOf(context);
  // The check keeps each id in the list once.
  if (!bought.includes(id)) bought.push(id);
  // Privilege packs hold several items, written in content1; other packs have a single reward.
  const items = row.shoptype === section.privileges ? row.getParseReward(row.content1) : [row.reward];
  grant(context.player, items.map(plain), context.realm.random);
  return true;
}

export function deliverDiamonds({ player, realm }: Context, amount: number): boolean {
  // The amount alone picks the row, so the diamond rows need distinct prices. When nothing
  // matches, nothing is granted and the answer is false.
  const row = rows(section.diamonds).find(({ num }) => num === amount);
  if (row) grant(player, [plain(row.reward)], realm.random);
  return row !== undefined;
}
