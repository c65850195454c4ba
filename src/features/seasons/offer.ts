import { RechargeManager, RechargeType } from '../../common';
import type { Button } from '../../engine';
import { send } from '../../model';
import type { Reply } from '../../protocol';
import { t } from '../../tables';

export type Token = Reply<'CROWN_TOKEN_INFO'>;

export interface Offer {
  isOwned: boolean;
  amount: number;
  /** As it is written on the button. */
  price: string;
}

export const tokenOffer = ({ crownvip, money, showmoney }: Token): Offer => ({
  isOwned: crownvip !== 0,
  amount: money,
  price: showmoney,
});

/** Hides the button while the price is unknown. */
export function showOffer(btn: Button, offer: Offer | undefined): void {
  btn.visible = !!offer && (offer.isOwned || offer.amount > 0);
  if (!offer) return;
  btn.disabled = offer.isOwned;
  btn.text = offer.isOwned ? t('已购买') : t('x元', [offer.price]);
}

export function buy(offer: Offer | undefined, type: RechargeType): void {
  if (offer && !offer.isOwned) RechargeManager.startRecharge(offer.amount, type);
}

/** Buys the token that a `BuyTokenPanel` offers; if the season has ended meanwhile, asks for the new pass. */
export function confirmBuyEveryday(token: Token, isSeasonOver: boolean): void {
  buy(tokenOffer(token), RechargeType.crownToken);
  if (isSeasonOver) send('CROWN_INFO');
}
