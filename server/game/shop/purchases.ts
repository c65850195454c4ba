/*
 * Turns a purchase with real money into goods. purchase picks the delivery by kind, and each
 * delivery decides whether the amount fits and answers true only when it has given something. Only
 * then are the counters, top-up events and the client told, so a refused order leaves no trace in
 * them. paymentOrder merely builds the data of an order and delivers nothing.
 */
import { randomUUID } from 'node:crypto';
import { RechargeType } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { deliverBirthdayPass } from '../events/birthdayPass';
import { deliverThreeDays } from '../events/gifts';
import { giveKoiTicket } from '../events/koi';
import { giveMoneyBack } from '../events/specials';
import { deliverLuckyPack } from '../events/sticks';
import { noteTopUp } from '../events/topUps';
import { type Context, serverFields } from '../feature';
import { deliverCirclePass } from '../modes/circle';
import { count } from '../player/counters';
import type { Player } from '../player/player';
import { seasonPrice } from '../player/prices';
import { gainTrophies } from '../player/progress';
import { deliverToken } from '../seasons/crownPass';
import { deliverRankFund } from '../seasons/season';
import { deliverCard } from './cards';
import { noteMoney } from './recharge';
import { deliverDiamonds, deliverPack } from './shop';

/**
 * Swaps the last two arguments: deliveries get the amount first, deliverPack wants the id first.
 * Both are numbers, so the compiler would not notice a mix-up.
 */
const deliverRow = (context: Context, amount: number, id: number) => deliverPack(context, id, amount);

/** What each kind of purchase brings. The amount must be the price, else nothing is sold. */
const deliveries: Record<number, (context: Context, amount: number, id: number) => boolean> = {
  [RechargeType.diamonds]: deliverDiamonds,
  [RechargeType.pack]: deliverRow,
  [RechargeType.crownToken]: deliverToken,
  [RechargeType.card]: deliverCard,
  // The rankvip flag both marks the pass as owned and blocks buying it twice. It must be set
  // before gainTrophies, whose call with 0 adds no trophies and serves only to open the rewards.
  [RechargeType.season]: ({ player }, amount) => {
    if (amount !== seasonPrice || player.record.rankvip === 1) return false;
    player.record.rankvip = 1;
    // Opens the second rewards of all steps reached so far.
    gainTrophies(player, 0);
    return true;
  },
  [RechargeType.circlePass]: deliverCirclePass,
  [RechargeType.growthPack]: deliverRow,
  [RechargeType.rankRewards]: deliverRankFund,
  [RechargeType.growthPlan]: deliverRow,
  [RechargeType.luckyPack]: deliverLuckyPack,
  [RechargeType.birthdayPass]: deliverBirthdayPass,
  [RechargeType.specialGift]: deliverThreeDays,
};

/** An order as the payment service of a phone takes it. */
export function paymentOrder({ uid, record }: Player, amount: number, id: number) {
  // One random number fills both order fields below, so they name the same order.
  const number = randomUUID();
  return {
    ...serverFields,
    roleid: uid,
    rolename: record.playername,
    rolelevel: record.level,
    cpOrder: number,
    qorOrderId: number,
    price: amount,
    goodsId: id,
    goodsName: DataBase.getElementById('shop', id)?.name ?? `¥${amount}`,
  };
}

/** This server takes no money: an order counts as paid at once. */
export function purchase(context: Context, kind: number, amount: number, id: number): boolean {
  // An unknown kind has no delivery and gives undefined, which counts as a refusal like false.
  // Everything after this line may assume that the goods were handed over.
  if (!deliveries[kind]?.(context, amount, id)) return false;
  const { player, realm } = context;
  count(player, realm.now(), 'purchases');
  // Adds the amount paid, while the counter above goes up by one for each purchase.
  count(player, realm.now(), 'money', amount);
  noteMoney(player, amount);
  // The events get the amount alone, so they treat all kinds of purchase alike.
  noteTopUp(context, amount);
  giveKoiTicket(context, amount);
  giveMoneyBack(context, amount);
  // Sent last, when the goods and the extras of the events are already on the account.
  player.push('RECHARGE_PUSH', { status: 0 });
  return true;
}
