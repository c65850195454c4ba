import { countOf } from '../counters';
import type { Commands, Context, Realm, RedDots } from '../feature';
import { sendMail } from '../social/mail';
import { weekday } from './calendars';
import { diamond, newcomer } from './event';

// Events without a screen of their own: they change the monsters' looks, a price, or what a purchase brings.

/** By their ids in the activity table. */
export enum Special {
  dressUp = 11,
  doubleDiamonds = 12,
  chestSale = 16,
  moneyBack = 19,
  firstDiamonds = 52,
  firstChests = 53,
}

/** From Monday on; the weekend has events of its own. */
export const specialsOfWeek = [Special.dressUp, Special.doubleDiamonds, Special.chestSale, Special.moneyBack];
export const specialToday = (realm: Realm): Special | undefined => specialsOfWeek[weekday(realm) - 1];

/** What royal chests cost now, in tenths of their price. */
export function chestDiscount(context: Context): number {
  if (specialToday(context.realm) === Special.chestSale) return 5;
  return newcomer(context).left > 0 ? 7 : 10;
}

const diamondsBack = 2;
export const moneyBackToday = ({ player, realm }: Context) => countOf(player, realm.now(), 'money', 'day') * diamondsBack;

export function giveMoneyBack({ player, realm }: Context, amount: number) {
  if (specialToday(realm) !== Special.moneyBack) return;
  sendMail(player, realm.now(), '充值返利', '感谢支持！这是活动返还给你的钻石。', [{ id: diamond, num: amount * diamondsBack }]);
}

/** A newcomer's offers call for him until he has gone to see them. */
const seenOffers = ({ player }: Context) => player.part<Special[]>('seenOffers', () => []);
const isUnseen = (offer: Special) => (context: Context) => !seenOffers(context).includes(offer);

const see = (offer: Special) => (context: Context) => {
  if (isUnseen(offer)(context)) seenOffers(context).push(offer);
  return {};
};

export const specialCommands: Commands = {
  NEW_DISCOUNT_TIPS: see(Special.firstDiamonds),
  NEW_BOX_TIPS: see(Special.firstChests),
};

export const specialDots: RedDots = {
  NEW_NOVICEZS_TIP: isUnseen(Special.firstDiamonds),
  NEW_NOVICECA_TIP: isUnseen(Special.firstChests),
};
