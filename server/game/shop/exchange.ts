/*
 * Runs the shops that take chest points and dice tokens, and melts spare legendary dice into
 * crystals. Offers are not stored: they are worked out from the current week each time, both for
 * listing and for buying, and only the number bought of each is kept. A purchase looks up its
 * offer by id and goes through sell. Melting uses no offers and keeps its remainder of copies in a
 * part of its own.
 */
import { chestPoints, crystal, goldenChest, ironChest, kingsChest, refreshCoin } from '../../../content/tables/itemIds';
import { Currency, Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { periodOf, untilNext, week } from '../clock';
import { collectionOf } from '../dice/collection';
import { type Commands, type Context, refuse } from '../feature';
import { count } from '../player/counters';
import { amountOf, grant, type Item, take } from '../player/items';

const token = 1000015;
const copiesForBox = 5;
const mostKinds = 5;

interface Offer {
  id: number;
  good: Item;
  price: number;
  limit: number;
}

/** Goods for the points that come with bought chests. Each can be bought `limit` times a week. */
const forPoints: Offer[] = [
  { id: 1, good: { id: goldenChest, num: 1 }, price: 60, limit: 3 },
  { id: 2, good: { id: refreshCoin, num: 2 }, price: 40, limit: 5 },
  { id: 3, good: { id: crystal, num: 1 }, price: 150, limit: 2 },
  { id: 4, good: { id: kingsChest, num: 1 }, price: 300, limit: 1 },
];

/** Offers dice of one quality, different ones every week. */
function diceOfWeek(now: number, quality: number, count: number, num: number, price: number): Offer[] {
  // Must not be empty, since the remainder below would be NaN and no row would be found.
  const all = DataBase.getTableByName('dice').filter((row) => row.quality === quality && row.show !== 1);
  return Array.from({ length: count }, (_, i) => {
    // Moves on by count places each week and wraps around. With 10 dice and count 3, week 4 starts
    // at 12 % 10 = 2 and takes places 2, 3, 4; week 5 takes 5, 6, 7. The token shop passes a time
    // one week ahead, so it shows the dice that the points shop offers next.
    const { articleid } = all[(periodOf(week, now) * count + i) % all.length];
    // Numbers the place and not the die: quality 4 gives 40, 41, 42 every week. These ids must not
    // meet those of the fixed goods, 1 to 4.
    return { id: quality * 10 + i, good: { id: articleid, num }, price, limit: 1 };
  });
}

const offersOfWeek = (now: number) => [
  ...diceOfWeek(now, Quality.legendary, 3, 1, 200),
  ...diceOfWeek(now, Quality.epic, 2, 5, 80),
  ...forPoints,
];

/** Goods for dice tokens, as many as the player likes. No button of the client leads to them. */
const forTokens = (now: number): Offer[] => [
  ...diceOfWeek(now + week, Quality.legendary, 3, 1, 50),
  ...diceOfWeek(now + week, Quality.epic, 2, 5, 20),
  { id: 1, good: { id: Currency.gold, num: 500 }, price: 5, limit: 0 },
  { id: 2, good: { id: ironChest, num: 1 }, price: 20, limit: 0 },
  { id: 3, good: { id: crystal, num: 1 }, price: 60, limit: 0 },
  { id: 4, good: { id: kingsChest, num: 1 }, price: 200, limit: 0 },
];

/** Turns tokens, which draws of earlier versions paid, into points. */
export function changeTokens({ player, realm }: Context) {
  // Takes the whole holding, so a repeated call finds nothing more to change. 7 tokens become 28
  // points.
  const num = amountOf(player, token);
  take(player, token, num);
  grant(player, [{ id: chestPoints, num: 4 * num }], realm.random);
}

/**
 * Counts by offer id, and starts empty each week. It has to follow the same week as diceOfWeek,
 * because the same id means another die in the next one.
 */
const bought = ({ player, realm }: Context) => player.periodic<Record<number, number>>('exchange', week, realm.now(), () => ({}));

/**
 * The caller decides what number means: purchases left in the points shop, tokens held in the
 * token shop.
 */
const listed = (offers: Offer[], currency: number, number: (offer: Offer) => number) =>
  offers.map((offer, sort) => ({
    id: offer.id,
    articlelist: [offer.good],
    exchange: [{ id: currency, num: offer.price }],
    number: number(offer),
    sort,
  }));

/**
 * Accepts a missing offer so that both shops share one refusal. The price is taken before the
 * grant, so nothing is given if take throws.
 */
function sell({ player, realm }: Context, offer: Offer | undefined, currency: number) {
  if (!offer) refuse('商品不存在');
  take(player, currency, offer.price);
  count(player, realm.now(), 'purchases');
  return { articlelist: grant(player, [offer.good], realm.random) };
}

/**
 * Copies left over from earlier melting; after each melt the number is from 0 to 4.
 */
const smelter = ({ player }: Context) => player.part('smelter', () => ({ copies: 0 }));

export const exchangeCommands: Commands = {
  SHOP_POINTS_INFO: (context) => ({
    senior: listed(offersOfWeek(context.realm.now()), chestPoints, ({ id, limit }) => limit - (bought(context)[id] ?? 0)),
    mallpointtime: untilNext(week, context.realm.now()),
    mallacticle: { id: chestPoints, num: amountOf(context.player, chestPoints) },
  }),
  SHOP_POINTS_GET_REWARD(context, { id }) {
    const offer = offersOfWeek(context.realm.now()).find((one) => one.id === id);
    // An unknown id passes the limit check below and is refused in sell.
    const times = bought(context)[id] ?? 0;
    if (offer && times >= offer.limit) refuse('商品已售出');
    const sold = sell(context, offer, chestPoints);
    // Written after the sale, so a failed payment does not use up one of the week's purchases.
    bought(context)[id] = times + 1;
    return sold;
  },
  EXCHANGE_MALL_INFO: ({ player, realm }) => ({ senior: listed(forTokens(realm.now()), token, () => amountOf(player, token)) }),
  SHOP_LEGEND_GET_REWARD(context, { id }) {
    const offer = forTokens(context.realm.now()).find((one) => one.id === id);
    // No limit is checked here, so the limit fields of the token offers have no effect.
    return sell(context, offer, token);
  },
  AWAKENINGBOX_INFO: (context) => ({
    articlelist: { id: crystal, num: 1 },
    hasnum: copiesForBox,
    num: smelter(context).copies,
  }),
  /** Melts spare copies of legendary dice; what does not fill a crystal is kept for the next time. */
  AWAKENINGBOX_BACK(context, { dice }) {
    const { player, realm } = context;
    const owned = collectionOf(player).dice;
    // Pairs each request with the player's own die object, so the subtraction below changes the
    // collection directly. die is undefined for a die the player does not own.
    const given = dice.map(({ diceid, num }) => ({ die: owned.find((one) => one.diceid === diceid), num }));
    // All entries are checked before any is changed, so one bad entry refuses the whole request
    // and melts nothing.
    const isRight = given.every(({ die, num }) => {
      return die && num > 0 && num <= die.hasnum && DataBase.getElementById('dice', die.diceid)?.quality === Quality.legendary;
    });
    // Repeated ids must be refused because each num is checked on its own: two entries of 3 for a
    // die with 4 copies would both pass and leave -2.
    if (!isRight || dice.length > mostKinds || new Set(dice.map(({ diceid }) => diceid)).size < dice.length) {
      refuse('骰子碎片不足');
    }
    const kept = smelter(context);
    for (const { die, num } of given) {
      die!.hasnum -= num;
      kept.copies += num;
    }
    // With 3 copies kept and 9 added, 12 copies give 2 crystals, and the next line keeps 2. The
    // division has to come before the remainder overwrites copies.
    const crystals = Math.floor(kept.copies / copiesForBox);
    kept.copies %= copiesForBox;
    // Sent after the subtraction, so the client gets the new counts. An empty request has nothing
    // to report and yields 0 crystals.
    if (given.length > 0) player.push('DICE_CHANGE', { diceinfo: given.map(({ die }) => ({ ...die, isnew: 0 })) });
    return { articlelist: grant(player, [{ id: crystal, num: crystals }], realm.random) };
  },
};
