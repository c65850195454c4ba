/*
 * Runs a daily draw of fortune sticks with graded rewards, along with a free box and a shelf of
 * packs. Commands and dots share one record per player and day: `open` allows a draw, `drawn`
 * counts the draws, `stick` holds the latest one and `claimed` lists what was collected. The order
 * is draw, claim, pay to reopen, draw again.
 */
import { diamond, gold, ironChest } from '../../../content/tables/itemIds';
import { LuckyPackState, RewardState, StickGift, StickPayment, sticksADay } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { day, untilNext } from '../clock';
import { type Commands, type Context, checkAdverts, type RedDots, refuse } from '../feature';
import { grant, type Item, take } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';

// Fortune sticks: one a day, and a second for diamonds or an advert.

const grades: Item[][] = [
  [{ id: diamond, num: 50 }],
  [{ id: ironChest, num: 2 }],
  [{ id: diamond, num: 20 }],
  [{ id: gold, num: 800 }],
  [{ id: gold, num: 400 }],
];
const secondStickPrice = 20;
const freeBox = { id: gold, num: 200 };

/**
 * `open` starts as true, which makes the first draw free. In `claimed`, 0 stands for the free box
 * and 1 and up for the draw with that number, so the two kinds never clash.
 */
const sticksOf = ({ player, realm }: Context) =>
  player.periodic('sticks', day, realm.now(), () => ({
    drawn: 0,
    open: true,
    stick: null as number[] | null,
    claimed: [] as number[],
  }));

/**
 * Only the first number decides the reward: [0, 3, 1] pays `grades[0]`, 50 diamonds.
 */
const cardOf = ([sing, singmiddle, singavoid]: number[]) => ({ sing, singmiddle, singavoid, reward: grades[sing] });

const luckySection = 24;
const luckyPacks = () => DataBase.getTableByName('shop').filter(({ shoptype }) => shoptype === luckySection);
const luckyBought = ({ player, realm }: Context) =>
  player.periodic('lucky packs', day, realm.now(), () => ({ ids: [] as number[] })).ids;
const { onSale, sold, locked } = LuckyPackState;

/** Two packs a page; the last one is only for those who have the first. */
function luckyShelves(context: Context) {
  const bought = luckyBought(context);
  const [basic, ...others] = luckyPacks();
  const last = others.at(-1);
  // `sold` is tested before the lock. Until the first pack of the table is bought, the last one is
  // `locked`; afterwards the first shows as `sold` and the last as `onSale`.
  const shelf = [basic, ...others].map((pack) => ({
    shopid: pack.id,
    type: bought.includes(pack.id) ? sold : pack === last && !bought.includes(basic.id) ? locked : onSale,
  }));
  return { shop: shelf.slice(0, 2), shop2: shelf.slice(2), shoptype: 1 };
}

/**
 * Returns false and grants nothing when no pack has both this id and this amount, or when the pack
 * is sold or locked. The shelf is worked out anew here, so the state that counts is the one at
 * delivery.
 */
export function deliverLuckyPack(context: Context, amount: number, id: number): boolean {
  const { shop, shop2 } = luckyShelves(context);
  const pack = luckyPacks().find((row) => row.id === id && row.num === amount);
  if (!pack || [...shop, ...shop2].find(({ shopid }) => shopid === id)?.type !== onSale) return false;
  luckyBought(context).push(id);
  grant(context.player, [{ id: pack.reward.id, num: pack.reward.num }], context.realm.random);
  return true;
}

export const stickCommands: Commands = {
  LUCKSIGN_INFO(context) {
    const { drawn, open, stick, claimed } = sticksOf(context);
    return {
      singcard: stick ? cardOf(stick) : undefined,
      singnum: drawn,
      singtype: open ? 1 : 0,
      rewardtype: stick && !claimed.includes(drawn) ? RewardState.ready : RewardState.claimed,
      luckshop: {
        ...luckyShelves(context),
        expendDiamond: secondStickPrice,
        freebox: { ...freeBox, state: stateOf(claimed, 0, true) },
      },
      endtime: untilNext(day, context.realm.now()),
    };
  },
  LUCKSIGN_SIGN(context) {
    const sticks = sticksOf(context);
    // A new draw overwrites `stick`, so an uncollected reward has to be claimed first or it would
    // be lost.
    if (!sticks.open || (sticks.stick && !sticks.claimed.includes(sticks.drawn))) refuse('奖励不可领取');
    const any = (count: number) => Math.floor(context.realm.random() * count);
    // The raised `drawn` is the new stick's key in `claimed`, which makes its reward claimable
    // even though the previous one was collected.
    Object.assign(sticks, { drawn: sticks.drawn + 1, open: false, stick: [any(grades.length), any(4), any(4)] });
    return cardOf(sticks.stick!);
  },
  LUCKSIGN_GIFT_REWARD(context, { type }) {
    const { drawn, stick, claimed } = sticksOf(context);
    if (type === StickGift.free) return claim(context, claimed, 0, true, [freeBox]);
    // Before the first draw `drawn` is 0, the key of the free box; the test for a null stick keeps
    // the two apart.
    return claim(context, claimed, drawn, stick !== null, stick ? grades[stick[0]] : []);
  },
  LUCKSIGN_AD(context, { type }) {
    const sticks = sticksOf(context);
    // Refuses while a draw is still available, so nobody pays for nothing, and once the day's
    // limit is reached.
    if (sticks.open || sticks.drawn >= sticksADay) refuse('今日次数已用完');
    if (type === StickPayment.advert) checkAdverts(context);
    else take(context.player, diamond, secondStickPrice);
    // Set only after the payment, so a payment that throws leaves the draw closed.
    sticks.open = true;
    return {};
  },
};

export const stickDots: RedDots = {
  LUCKGIFT_TIP_ID(context) {
    const { open, stick, drawn, claimed } = sticksOf(context);
    // Lit while there is something to do: a draw is available, or the latest stick has not been
    // claimed.
    return open || (stick !== null && !claimed.includes(drawn));
  },
  LUCKSHOP_TIP_ID: (context) => !sticksOf(context).claimed.includes(0),
};
