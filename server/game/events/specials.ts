import { diamond } from '../../../content/tables/itemIds';
import { ActivityEnum } from '../../../src/protocol';
import type { Commands, Context, Realm, RedDots } from '../feature';
import { sendMail } from '../mail';
import { countOf } from '../player/counters';
import { weekday } from './calendars';
import { newcomer } from './event';

// Events without a screen of their own: they change the monsters' looks, a price, or what a purchase brings.

export const Special = {
  dressUp: ActivityEnum.Activity_Change,
  doubleDiamonds: ActivityEnum.Activity_Recharge_Double,
  chestSale: ActivityEnum.Activity_Chest_Sales,
  moneyBack: ActivityEnum.Activity_Recharge_Feedback,
  firstDiamonds: ActivityEnum.Activity_Double_Diamonds,
  firstChests: ActivityEnum.Activity_Box_Discount,
};

/** From Monday on; the weekend has events of its own. */
export const specialsOfWeek = [Special.dressUp, Special.doubleDiamonds, Special.chestSale, Special.moneyBack];
export const specialToday = (realm: Realm): number | undefined => specialsOfWeek[weekday(realm) - 1];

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

/** A newcomer's offers have a red dot until the player has looked at them. */
const seenOffers = ({ player }: Context) => player.part<number[]>('seenOffers', () => []);
const isUnseen = (offer: number) => (context: Context) => !seenOffers(context).includes(offer);

const markSeen = (offer: number) => (context: Context) => {
  if (isUnseen(offer)(context)) seenOffers(context).push(offer);
  return {};
};

export const specialCommands: Commands = {
  NEW_DISCOUNT_TIPS: markSeen(Special.firstDiamonds),
  NEW_BOX_TIPS: markSeen(Special.firstChests),
};

export const specialDots: RedDots = {
  NEW_NOVICEZS_TIP: isUnseen(Special.firstDiamonds),
  NEW_NOVICECA_TIP: isUnseen(Special.firstChests),
};
