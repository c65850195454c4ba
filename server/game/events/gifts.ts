/*
 * Keeps three offers for a player: a pack that newcomers can buy once, a pack paid once and handed
 * out over three days, and shop packs at a discount that the player draws. `takeOnceGift`,
 * `deliverThreeDays` and `takeDiscountPack` record a purchase and return false, with the state
 * unchanged, when it does not count; they hand out no items themselves. The commands read the same
 * state to show the offers, claim the days and draw the discount.
 */
import { diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { DiscountPayment, SpecialGiftType } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { day, periodOf, week } from '../clock';
import { type Commands, type Context, checkAdverts, type RedDots, refuse } from '../feature';
import { type Item, take } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { lastOfWeek, newcomer, startOfWeek } from './event';

// Gifts that are bought once, and packs at a price that was drawn.

export const [discountSection, onceSection] = [26, 27];
const rows = (section: number) => DataBase.getTableByName('shop').filter(({ shoptype }) => shoptype === section);

/** One pack that is offered to newcomers, and never again. */
const onceGiftOf = ({ player }: Context) => player.part('onceGift', () => ({ isBought: false }));

/**
 * A true result has already used up the offer, so call this once for each purchase.
 */
export function takeOnceGift(context: Context): boolean {
  const gift = onceGiftOf(context);
  if (gift.isBought || newcomer(context).left <= 0) return false;
  gift.isBought = true;
  return true;
}

/** A pack that is paid for once and handed out over three days. */
const threeDaysPrice = 12;
/**
 * The outer index is the number of days since the purchase and also the id that a claim names. The
 * window shows it as `day`, which is one higher.
 */
const threeDays: Item[][] = [
  [
    { id: diamond, num: 120 },
    { id: gold, num: 3000 },
    { id: ironChest, num: 1 },
  ],
  [
    { id: goldenChest, num: 2 },
    { id: gold, num: 5000 },
    { id: diamond, num: 30 },
  ],
  [
    { id: kingsChest, num: 1 },
    { id: diamondChest, num: 1 },
    { id: diamond, num: 30 },
  ],
];
/**
 * `boughtOn` is the number of a day, or -1 before the purchase; `done` holds the indices already
 * claimed.
 */
const threeDaysOf = ({ player }: Context) => player.part('threeDays', () => ({ boughtOn: -1, done: [] as number[] }));
const today = ({ realm }: Context) => periodOf(day, realm.now());
/**
 * Bought on day 100, index 2 is due from day 102 on and stays due. The `in` check turns down ids
 * outside the table, such as 3 or -1.
 */
const isDue = (context: Context, index: number) => {
  const { boughtOn } = threeDaysOf(context);
  return boughtOn >= 0 && index in threeDays && today(context) >= boughtOn + index;
};

export function deliverThreeDays(context: Context, amount: number): boolean {
  const gift = threeDaysOf(context);
  // `boughtOn` is not set back anywhere here, so the pack can be bought once per player.
  if (gift.boughtOn >= 0 || amount !== threeDaysPrice) return false;
  gift.boughtOn = today(context);
  return true;
}

/** In tenths of the price. */
const discounts = [3, 4, 5, 6, 7, 8, 9];
const draws = 3;
const drawPrice = 30;

/**
 * A new week resets the draws, the discount and the list of bought packs together.
 */
const discountOf = ({ player, realm }: Context) =>
  player.periodic('discount', week, realm.now(), () => ({ drawn: -1, draws: 0, bought: [] as number[] }));
/**
 * A pack at price 60 with `displaynum` 18 gives 180 / 60 = 3 and belongs to index 0. Before the
 * first draw the index is -1, `discounts[-1]` is undefined, and no pack matches.
 */
const packsAt = (index: number) =>
  rows(discountSection).filter(({ displaynum, price }) => (Number(displaynum) * 10) / Number(price) === discounts[index]);

/**
 * Just the packs of the latest draw can be bought; drawing again gives up those of the earlier
 * discount.
 */
export function takeDiscountPack(context: Context, id: number): boolean {
  const { drawn, bought } = discountOf(context);
  if (bought.includes(id) || !packsAt(drawn).some((row) => row.id === id)) return false;
  bought.push(id);
  return true;
}

export const giftCommands = {
  ONEGIFT_INFO(context) {
    const [pack] = rows(onceSection);
    const { left } = newcomer(context);
    const reward = pack.giftList.map(({ id, num }) => ({ id, num }));
    return {
      onegift: { show: left > 0 ? 1 : 0, state: onceGiftOf(context).isBought ? 1 : 0, shopid: pack.id, cdtime: left, reward },
    };
  },

  SPECIALGIFT_INFO(context) {
    const { boughtOn, done } = threeDaysOf(context);
    return {
      type: boughtOn < 0 ? SpecialGiftType.onSale : SpecialGiftType.bought,
      specialgiftreward: threeDays.map((articlelist, index) => ({
        articlelist,
        day: index + 1,
        state: stateOf(done, index, isDue(context, index)),
      })),
      money: threeDaysPrice,
      showmoney: `${threeDaysPrice}`,
    };
  },
  SPECIALGIFT_REWARDS: (context, { id }) => claim(context, threeDaysOf(context).done, id, isDue(context, id), threeDays[id]),

  LUCKY_DISCOUNT_INFO(context) {
    // Without a draw, `discount` is sent as 7, one past the last index of the list.
    const { drawn, draws: made, bought } = discountOf(context);
    return {
      discount: drawn < 0 ? discounts.length : drawn,
      discountlist: discounts,
      giftids: packsAt(drawn).map(({ id }) => ({ id, num: bought.includes(id) ? 0 : 1 })),
      extractnum: draws - made,
      diamonds: drawPrice,
      isfree: made === 0 ? 1 : 0,
      begintime: startOfWeek(context),
      endtime: lastOfWeek(context),
    };
  },
  LUCKY_DISCOUNT_EXTRACT(context, { type }) {
    const state = discountOf(context);
    if (state.draws >= draws) refuse('抽取次数已用完');
    // The first draw of the week is free; the other two cost an advert or 30 diamonds.
    if (state.draws > 0) {
      if (type === DiscountPayment.advert) checkAdverts(context);
      else take(context.player, diamond, drawPrice);
    }
    // Counted after the payment, so that a refused draw does not use up one of the three.
    state.draws++;
    // A random value of 0.5 gives floor(3.5) = 3, which is 6 tenths of the price.
    state.drawn = Math.floor(context.realm.random() * discounts.length);
    return { discount: state.drawn };
  },
} satisfies Commands;

export const giftDots: RedDots = {
  DISCOUNT_GIFT_TIP_ID: (context) => discountOf(context).draws === 0,
};
