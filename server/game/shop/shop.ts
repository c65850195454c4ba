/*
 * Answers the commands of the shop and delivers what was paid for with real money. SHOP_INFO
 * gathers the whole page in one reply; the other commands check the request, take the price and
 * hand over the goods, mostly through sell. They share the player's stock from stockOf, whose
 * goods, bought list, refresh times and counters decide what is still available. Purchases for
 * money come in through deliverPack and deliverDiamonds, which return false instead of refusing.
 * The order of checks, payment and marking matters: a refusal must come before anything is taken,
 * and goods are marked as sold after the payment.
 */
import { chestPoints, diamond, diamondKey, gold, goldenKey, kingsKey, refreshCoin } from '../../../content/tables/itemIds';
import { GoodsType, MoneyType, RefreshPayment } from '../../../src/protocol';
import { DataBase, ShopPayment, type ShopVo } from '../../../src/tables';
import { day, untilNext, week } from '../clock';
import { newcomer } from '../events/event';
import { discountSection, onceSection, takeDiscountPack, takeOnceGift } from '../events/gifts';
import { countRoyalChest } from '../events/ladders';
import { planSection, takePlanPack } from '../events/plan';
import { chestDiscount, Special, specialToday } from '../events/specials';
import { type Commands, type Context, checkAdverts, type RedDots, refuse } from '../feature';
import { count } from '../player/counters';
import { amountOf, contentsOfChest, grant, type Item, openChest, take } from '../player/items';
import { rankFundPrice } from '../player/prices';
import { rankFundState } from '../seasons/season';
import { cardStates, isPrivileged, cards as privilegeCards } from './cards';
import { freeChests } from './freeChests';
import { packOf, takeTimedPack, timedPacks } from './pushedPacks';
import { firstGiftDie, giftsLeft } from './recharge';
import { recruitingNow, starsOfWeek } from './recruiting';
import { section, shopRows } from './sections';
import { dailyGoods, doubled, legendShelf, luckOf, packsOnSale, seniorGoods, seniorRank, stockOf } from './stock';
import { takeTorchPack, torchSection } from './torches';

/** The key that opens a royal chest for free, and the points that come with the chest. */
const royalChests: Record<number, { key: number; points: number }> = {
  1: { key: goldenKey, points: 10 },
  2: { key: diamondKey, points: 30 },
  3: { key: kingsKey, points: 100 },
};
const refreshPrice = 20;
const packsPrice = 50;
const seniorPrice = 30;
const refreshesForLegend = 10;
/**
 * Four hours in milliseconds, used both for the daily goods, after a refresh by advert, and for
 * the packs, after any refresh.
 */
const pause = 4 * 3_600_000;

const isDoubleDay = ({ realm }: Context) => specialToday(realm) === Special.doubleDiamonds;
/**
 * The result follows the order of the offers, because the reply sends ids and statuses as two
 * parallel lists.
 */
const soldOf = (offers: ShopVo[], bought: number[]) => offers.map(({ id }) => (bought.includes(id) ? 1 : 0));

/**
 * Below the needed rank the list is empty, and this alone closes the senior shop: buying finds no
 * good and refreshing refuses.
 */
const seniorOf = (context: Context) => (context.player.record.maxrank >= seniorRank ? stockOf(context).senior : []);

/**
 * Table rows and goods carry more than an item needs, such as a price or a sold flag; this keeps
 * those fields out of what is granted.
 */
const plain = ({ id, num }: Item) => ({ id, num });

/**
 * The price is taken before the items are granted, so a refused payment gives nothing away. A
 * price of 0 skips the payment but still counts as a purchase.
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
    const cards = cardStates(player, now);
    const fund = rankFundState(player);
    const doubles = doubled(player);
    return {
      everydayshoplist: stock.goods.map(({ id }) => id),
      edshopbuystatus: stock.goods.map(({ sold }) => (sold ? 1 : 0)),
      treasureshoplist: shopRows(section.chests).map(({ id }) => id),
      activityboxdiscount: shopRows(section.chests).map(() => chestDiscount(context)),
      treasureshopkey: shopRows(section.chests).map(({ id }) => ({
        id: royalChests[id].key,
        num: amountOf(player, royalChests[id].key),
      })),
      goldshoplist: shopRows(section.gold).map(({ id }) => ({ goldid: id, discount: 10 })),
      diamondlist: shopRows(section.diamonds).map(({ id, reward, num }) => {
        // Here 1 means that the double of this pack has been used up, as doubles lists the packs
        // already bought at double.
        const chargediamond = doubles.includes(id) ? 1 : 0;
        return {
          diamond: reward.num,
          rmb: num,
          chargediamond,
          showmoney: String(num),
          activitedouble: isDoubleDay(context) ? 0 : 1,
        };
      }),
      cdtime: left,
      advertisementtime: Math.max(1, stock.refreshedAt + pause - now),
      islook: stock.refreshedAt + pause > now ? 1 : 0,
      advdiamond: refreshPrice,
      isviplook: stock.spared ? 1 : 0,
      discount: 10,
      treasurelist: freeChests(context),
      shopbagids: packsOnSale(stock).map(({ id }) => id),
      shopbagstatuss: soldOf(packsOnSale(stock), stock.bought),
      shopbagcdtime: left,
      novicegiftflag: newcomer(context).left > 0 ? 1 : 0,
      isrefresh: 1,
      islimitlook: stock.packsAt + pause > now ? 0 : 1,
      limitcdtime: Math.max(0, stock.packsAt + pause - now),
      freshdiamond: packsPrice,
      activitygiftbagids: shopRows(section.festival).map(({ id }) => id),
      activitygiftbagstatus: soldOf(shopRows(section.festival), stock.bought),
      limitlist: shopRows(section.hot).flatMap((row) => (stock.bought.includes(row.id) ? [] : packOf(row, left))),
      upgradepack: timedPacks(player, section.growth),
      squadgiftlist: timedPacks(player, section.lineUps),
      diceuplist: timedPacks(player, section.boosts),
      upactivityshop: recruitingNow(now),
      shopids: starsOfWeek(now).favoured.map(({ id }) => id),
      activityuptime: untilNext(week, now),
      privilegelist: shopRows(section.privileges).map(({ id, gifttype }) => {
        return {
          id,
          type: gifttype,
          status: stock.bought.includes(id) ? 1 : 0,
          Privilegestatus: Number(isPrivileged(player, now)),
        };
      }),
      activitygifttime: left,
      ischarge: player.record.ischarge,
      rechargestatus: giftsLeft(player),
      firststate: doubles.length < shopRows(section.diamonds).length ? 1 : 0,
      firstdiceid: firstGiftDie(),
      monthcard: cards.month,
      monthcardbigreward: cards.big,
      weekcardreward: cards.week,
      privilegestate: [1, 1, 1, 1, 1],
      showrankfund: String(rankFundPrice),
      rankfundstate: fund.bought ? 1 : 0,
      rankfundreward: fund.isReady ? 1 : 0,
      showcardmoney: String(privilegeCards.month.price),
      showcardweed: String(privilegeCards.week.price),
      shopinfolist: seniorOf(context).map(({ good, id, num, buytype, price, discount, sold }) => {
        return { id: good, articlelist: { id, num }, buytype, price, discount, state: sold ? 1 : 0 };
      }),
      legendrefprice: seniorPrice,
      legendrefarticle: { id: refreshCoin, num: amountOf(player, refreshCoin) },
      legendrefnum: 1,
      legendshopref: stock.adverts + (cards.big ? stock.exempt : 0),
      legendshopexemptref: cards.big ? stock.exempt : 0,
      mallacticle: { id: chestPoints, num: amountOf(player, chestPoints) },
      pointarticle: { id: chestPoints, num: 1 },
      pointtime: untilNext(week, now),
      signactivitytime: left,
      lucklyBoxtime: left,
      needrefreshnum: refreshesForLegend - luckOf(player).plain,
      awakentype: 1,
    };
  },
  SHOP_BUY(context, { id, type, num }) {
    if (type === GoodsType.daily) {
      // Only goods in the current stock that are not yet sold can be bought, whatever id the
      // request names.
      const good = stockOf(context).goods.find((one) => one.id === id && !one.sold) ?? refuse('商品已售出');
      const row = DataBase.getElementById('everydayshop', id)!;
      const bought = sell(context, { id: row.moneytype === MoneyType.diamond ? diamond : gold, num: row.price }, [
        { id: row.articleid, num: row.num },
      ]);
      // Marked after sell, so a good stays available when the payment is refused.
      good.sold = true;
      return bought;
    }
    const row = DataBase.getElementById('shop', id);
    if (row?.shoptype === section.gold) return sell(context, { id: diamond, num: row.num }, [row.reward]);
    if (row?.shoptype !== section.chests) refuse('商品不存在');
    return sellRoyalChests(context, row, num);
  },
  SHOP_REFRESH(context, { type }) {
    const { player, realm } = context;
    const stock = stockOf(context);
    const now = realm.now();
    // There are three ways to pay, tried in this order: diamonds, the one refresh that a month
    // card spares, and an advert. Only the advert has to wait for the pause and starts a new one.
    if (type === RefreshPayment.diamonds) take(player, diamond, refreshPrice);
    else if (cardStates(player, now).month && !stock.spared) stock.spared = true;
    else {
      checkAdverts(context);
      if (stock.refreshedAt + pause > now) refuse('刷新冷却中');
      stock.refreshedAt = now;
    }
    const luck = luckOf(player);
    // The tenth refresh in a row without a legend is forced to bring one: after nine plain ones, 9
    // + 1 reaches refreshesForLegend.
    stock.goods = dailyGoods(realm.random, luck.plain + 1 >= refreshesForLegend);
    const isLegend = stock.goods.some(({ id }) => DataBase.getElementById('everydayshop', id)?.type === legendShelf);
    // A legend that comes by luck resets the count just as a forced one does.
    luck.plain = isLegend ? 0 : luck.plain + 1;
  },
  /** Packs that were bought are for sale again. */
  SHOP_REFRESH_LIMIT(context, { type }) {
    const stock = stockOf(context);
    const now = context.realm.now();
    // Unlike the daily goods, packs have to wait even when diamonds are paid. The check stands
    // before the payment so that a refusal costs nothing.
    if (stock.packsAt + pause > now) refuse('刷新冷却中');
    if (type === RefreshPayment.diamonds) take(context.player, diamond, packsPrice);
    else checkAdverts(context);
    stock.packsAt = now;
    // The turn selects which packs are on sale, so it must move on before packsOnSale is asked
    // again. A stock without a turn counts as 0.
    stock.packsTurn = (stock.packsTurn ?? 0) + 1;
    const packs = packsOnSale(stock).map((row) => row.id);
    // Only the packs now on show are forgotten; other purchases in the same list stay.
    stock.bought = stock.bought.filter((id) => !packs.includes(id));
  },
  SHOP_LIMIT_BUY(context, { id }) {
    const { bought } = stockOf(context);
    const row = DataBase.getElementById('shop', id);
    if (!row || row.shoptype !== section.hot || bought.includes(id)) refuse('商品已售出');
    const sold = sell(context, { id: diamond, num: row.num }, [plain(row.reward)]);
    bought.push(id);
    return sold;
  },
  SHOP_LEGEND_BUY(context, { id }) {
    // The id is used as an index into the senior list, so the number that SHOP_INFO sends from
    // good must match the position.
    const good = seniorOf(context)[id];
    if (!good || good.sold) refuse('商品已售出');
    // Discounts count in tenths, and the result is rounded down: 255 at a discount of 9 gives
    // 229.5, so the price is 229.
    const price = { id: good.buytype === MoneyType.diamond ? diamond : gold, num: Math.floor((good.price * good.discount) / 10) };
    const sold = sell(context, price, [plain(good)]);
    good.sold = true;
    return sold;
  },
  SHOP_REFRESH_HIGT(context, { type }) {
    const { player, realm } = context;
    const stock = stockOf(context);
    // Stands before the payment, so nobody pays for a list that stays closed.
    if (seniorOf(context).length === 0) refuse('高级商城未开启');
    if (type === RefreshPayment.coins) take(player, refreshCoin, 1);
    else if (type === RefreshPayment.diamonds) take(player, diamond, seniorPrice);
    else if (cardStates(player, realm.now()).big && stock.exempt > 0) stock.exempt--;
    else {
      checkAdverts(context);
      if (stock.adverts === 0) refuse('没有免费刷新次数');
      stock.adverts--;
    }
    stock.senior = seniorGoods(context);
  },
  SHOP_PRIVILEGE_GETREWARD(context) {
    const { bought } = stockOf(context);
    // The row with gifttype 0 is the free reward of the section. It uses the same bought list as
    // paid packs, which limits it to once per stock.
    const row = shopRows(section.privileges).find(({ gifttype }) => gifttype === 0);
    if (!row || bought.includes(row.id)) refuse('奖励已领取');
    bought.push(row.id);
    return { articlelist: grant(context.player, [plain(row.reward)], context.realm.random) };
  },
};

/** Sells one chest for diamonds, or several at once for keys. */
function sellRoyalChests(context: Context, { id, num, reward }: ShopVo, keys: number) {
  const { player, realm } = context;
  const { key, points } = royalChests[id];
  // The discount counts in tenths here too: a price of 300 at 8 becomes 240.
  const price = Math.floor((num * chestDiscount(context)) / 10);
  // No keys means one chest for diamonds. Otherwise each key opens one chest, with 50 at most: a
  // request for 80 takes 50 keys and opens 50 chests.
  const times = Math.min(Math.max(keys, 1), 50);
  // Sells an empty list on purpose: this only takes the payment and counts the purchase, while the
  // contents are given by openChest below.
  const sold = sell(context, keys > 0 ? { id: key, num: times } : { id: diamond, num: price }, []);
  const chest = reward.article;
  const treasure = chest && DataBase.getTreasureByArticleId(chest.secondid, player.record.level);
  const favoured = starsOfWeek(realm.now()).favoured.map(({ articleid }) => articleid);
  for (let time = 0; chest && treasure && time < times; time++) {
    // Contents are drawn anew for each chest, with this week's favoured legends passed in.
    openChest(player, chest, realm.random, contentsOfChest(treasure, realm.random, favoured));
  }
  // Points grow with the number of chests: three of chest 2 bring 90.
  grant(player, [{ id: chestPoints, num: points * times }], realm.random);
  // Chests opened with keys are left out of this count.
  if (keys <= 0) countRoyalChest(context, reward.id);
  return sold;
}

const whileOffered = ({ player }: Context, id: number) => takeTimedPack(player, id);

/** For packs that are not limited to one a day: returns whether another one can be had, and counts it as taken. */
const takeBySection: Record<number, (context: Context, id: number) => boolean> = {
  [section.growth]: whileOffered,
  [section.boosts]: whileOffered,
  [section.lineUps]: whileOffered,
  [torchSection]: takeTorchPack,
  [discountSection]: takeDiscountPack,
  [onceSection]: takeOnceGift,
  [planSection]: takePlanPack,
};

/** Gives the player a shop pack that was paid for with real money. Returns false if it is not for sale. */
export function deliverPack(context: Context, id: number, amount: number): boolean {
  const row = DataBase.getElementById('shop', id);
  // The paid amount must equal the price exactly. An unknown id fails here as well, since its row
  // has no type.
  if (row?.type !== ShopPayment.money || row.num !== amount || amount <= 0) return false;
  if (row.shoptype === section.privileges && !isPrivileged(context.player, context.realm.now())) return false;
  const { bought } = stockOf(context);
  // A section with its own function decides alone, as its false is not replaced by the ??
  // operator. Calling it already uses up the offer, so checks that may still say no belong above
  // this line.
  const isLeft = takeBySection[row.shoptype]?.(context, id) ?? !bought.includes(id);
  if (!isLeft) return false;
  // Added for every section, so an id may appear here more than once; sections with their own
  // function do not look at this list.
  bought.push(id);
  grant(context.player, [plain(row.reward)], context.realm.random);
  return true;
}

/** The first purchase of every pack counts double; on a day when all do, that one is kept for later. */
export function deliverDiamonds(context: Context, amount: number): boolean {
  const { player, realm } = context;
  const row = shopRows(section.diamonds).find(({ num }) => num === amount);
  if (!row) return false;
  const doubles = doubled(player);
  // The two reasons to double do not multiply: a first purchase on a double day still brings twice
  // the diamonds, not four times.
  const times = isDoubleDay(context) || !doubles.includes(row.id) ? 2 : 1;
  // Used up only on ordinary days, which keeps the first double for later when the day already
  // gives one.
  if (times === 2 && !isDoubleDay(context)) doubles.push(row.id);
  grant(player, [{ id: row.reward.id, num: row.reward.num * times }], realm.random);
  return true;
}

export const shopDots: RedDots = {
  // Lights up while a daily good with a price of 0 has not been taken.
  Shop_Chest_Tip: (context) =>
    stockOf(context).goods.some(({ id, sold }) => !sold && DataBase.getElementById('everydayshop', id)?.price === 0),
  // One key of any kind is enough.
  CHEST_BOX_TIP: ({ player }) => Object.values(royalChests).some(({ key }) => amountOf(player, key) > 0),
  // Looks for the same free reward that SHOP_PRIVILEGE_GETREWARD gives out.
  PRIVILEGE_TIP: (context) =>
    shopRows(section.privileges).some(({ id, gifttype }) => !gifttype && !stockOf(context).bought.includes(id)),
};
