// Rewards for spending real money: a gift for the first purchase, one for a sum, and a ladder over all time.
import { goldenChest, kingsChest } from '../../../content/tables/itemIds';
import {
  Currency,
  type Fields,
  lockedTier,
  RecommendedOffer,
  RewardState,
  TopUpGift,
  TopUpGiftsLeft,
} from '../../../src/protocol';
import { DataBase, parseRewards } from '../../../src/tables';
import type { Commands, Context, RedDots } from '../feature';
import { capped } from '../player/limits';
import type { Player } from '../player/player';
import { seasonPrice } from '../player/prices';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { cards } from './cards';
import { section, shopRows } from './sections';
import { doubled, packsOnSale, stockOf } from './stock';

/**
 * Both gifts are item lists because the same list serves as the articlelist shown to the player
 * and as the reward handed to claim.
 */
const firstGift = [{ id: 1009031, num: 1 }];
const sumGift = [{ id: 1009032, num: 1 }];
/** The die of the first gift, which the diamonds advertise. */
export function firstGiftDie(): number {
  const contents = parseRewards(DataBase.getElementById('article', firstGift[0].id)?.ids ?? '');
  // A dice article carries the id of its die in secondid, which differs from the article's own id.
  // The answer is 0 when the gift holds no die.
  return contents.find(({ article }) => article?.isdice)?.article?.secondid ?? 0;
}

const sumForGift = 100;
/**
 * The order matters: targets must rise, since LIFT_TIME_RECHARGE takes the first target above the
 * money spent as the next one. The ids are what the player's list of claimed tiers is matched
 * against, so changing one would detach it from earlier claims.
 */
const tiers = [
  { id: 1, target: 30, articlelist: [{ id: Currency.gold, num: 5000 }] },
  { id: 2, target: 100, articlelist: [{ id: goldenChest, num: 2 }] },
  { id: 3, target: 300, articlelist: [{ id: Currency.diamond, num: 500 }] },
  { id: 4, target: 1000, articlelist: [{ id: kingsChest, num: 3 }] },
  { id: 5, target: 3000, articlelist: [{ id: kingsChest, num: 10 }] },
];

/**
 * All three rewards compare with the one running total in money and never use it up. The two lists
 * hold what was already claimed: ids of TopUpGift in gifts, ids of the ladder in tiers.
 */
const spent = (player: Player) => player.part('spent', () => ({ money: 0, gifts: [] as number[], tiers: [] as number[] }));
const { first, sum } = TopUpGift;

export function noteMoney(player: Player, amount: number) {
  spent(player).money = capped(spent(player).money + amount);
}

/**
 * The first gift passes 1 as the needed sum, so a single unit of money opens it, while the other
 * passes sumForGift.
 */
function claimGift(context: Context, gift: number, needed: number, items: typeof firstGift) {
  const { money, gifts } = spent(context.player);
  const claimed = claim(context, gifts, gift, money >= needed, items);
  // Checked after the claim so that the gift just taken counts. Two entries mean both gifts are
  // gone, in whichever order they were taken.
  if (gifts.length === 2) context.player.record.ischarge = 0;
  return { ...claimed, rewardstatus: [RewardState.claimed] };
}

/** Which of the two gifts a player can still get. */
export function giftsLeft(player: Player) {
  // A player who has taken both still gets the answer for the sum gift, as there is no separate
  // value here for none; ischarge tells that case.
  const { gifts } = spent(player);
  if (gifts.includes(first)) return TopUpGiftsLeft.sum;
  return gifts.includes(sum) ? TopUpGiftsLeft.first : TopUpGiftsLeft.both;
}

/** Cheaper diamond packs are not advertised. */
const leastPrice = 30;

/** Only what the player can still have: diamonds that count double, a pack that is not sold out. */
function recommendedOffers(context: Context): Fields<'Recommendedprops'>[] {
  const { player } = context;
  // Takes the first row in table order that costs enough and still has its first double, so after
  // a purchase the next such row moves up.
  const diamondPack = shopRows(section.diamonds).find(({ id, num }) => num >= leastPrice && !doubled(player).includes(id));
  const pack = packsOnSale(stockOf(context)).find(({ id }) => !stockOf(context).bought.includes(id));
  // Offers that do not apply stand in the list as undefined or false until the filter drops them.
  // The month card has no condition and is listed each time.
  return [
    diamondPack && {
      type: RecommendedOffer.diamonds,
      isdouble: 1,
      num: `${diamondPack.num}`,
      num2: diamondPack.reward.num,
      rmb: diamondPack.num,
    },
    pack && { type: RecommendedOffer.pack, num: `${pack.num}`, num2: pack.id },
    { type: RecommendedOffer.monthCard, num: `${cards.month.price}` },
    player.record.rankvip !== 1 && { type: RecommendedOffer.season, num: `${seasonPrice}` },
  ].filter((offer) => !!offer);
}

/**
 * The map is checked with satisfies rather than given the type Commands, which keeps the exact
 * result of each method. The last red dot below needs that to read chargemx directly.
 */
export const rechargeCommands = {
  RECHARGE_TYPE: ({ player }) => ({ type: spent(player).gifts.includes(first) ? sum : first }),
  FIRST_CHARGE_INFO({ player }) {
    const { money, gifts } = spent(player);
    return { articlelist: firstGift, rewardstatus: [stateOf(gifts, first, money > 0)], firstcharge: money > 0 ? 1 : 0 };
  },
  FIRST_CHARGE_REWARD: (context) => claimGift(context, first, 1, firstGift),
  RECHARGE_INFO(context) {
    const { money, gifts } = spent(context.player);
    // With 40 spent, neednomey is 60; with 130 spent it stays at 0 instead of going to -30.
    return {
      articlelist: sumGift,
      rewardstatus: [stateOf(gifts, sum, money >= sumForGift)],
      rechargemoney: money,
      neednomey: Math.max(0, sumForGift - money),
      allrecharge: sumForGift,
      propslist: recommendedOffers(context),
    };
  },
  RECHARGE_REWARD: (context) => claimGift(context, sum, sumForGift, sumGift),
  LIFT_TIME_RECHARGE({ player }) {
    const { money, tiers: done } = spent(player);
    // Undefined once the highest target is reached, and then no tier is locked.
    const next = tiers.find(({ target }) => money < target);
    // Only tiers beyond the next one are locked. With 150 spent the next target is 300: the tiers
    // for 30 and 100 are ready or claimed, 300 is open but not reached, and 1000 and 3000 are
    // locked.
    const state = (tier: (typeof tiers)[number]) =>
      next && tier.target > next.target ? lockedTier : stateOf(done, tier.id, money >= tier.target);
    return { rechargemoney: money, chargemx: tiers.map((tier) => ({ ...tier, rewardstatus: state(tier) })) };
  },
  LIFT_TIME_RECHARGE_GET(context, { id }) {
    const { money, tiers: done } = spent(context.player);
    const tier = tiers.find((one) => one.id === id);
    // An unknown id finds no tier, so claim gets a falsy condition and no items.
    return claim(context, done, id, tier && money >= tier.target, tier?.articlelist);
  },
} satisfies Commands;

const isFirstGiftReady = ({ player }: Context) => spent(player).money > 0 && !spent(player).gifts.includes(first);
const isSumGiftReady = ({ player }: Context) => spent(player).money >= sumForGift && !spent(player).gifts.includes(sum);

export const rechargeDots: RedDots = {
  Any_Amount_Tip: isFirstGiftReady,
  GIFT_Bag_Tip: isSumGiftReady,
  Rechange_Red_Tip: (context) => isFirstGiftReady(context) || isSumGiftReady(context),
  // Asks the ladder command itself, so the dot and the page cannot disagree on which tiers are
  // ready.
  RECHARGE_COURTESY_TIP: (context) =>
    rechargeCommands.LIFT_TIME_RECHARGE(context).chargemx.some(({ rewardstatus }) => rewardstatus === RewardState.ready),
};
