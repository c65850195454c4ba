import { confirmDiamonds, currencyEnough } from '../../../../common';
import { t } from '../../../../tables';

/** How one kind of draw is paid for, as the server names it. */
export interface Price {
  type: string;
  /** The number of tickets. */
  consumption: string;
}

export const isFree = (price?: Price): boolean => !!price && Number(price.type) === 0 && ticketsFor(price) === 0;
export const ticketsFor = (price?: Price): number => Number(price?.consumption ?? 0);

/** Asks before diamonds are spent, unless the player has turned the question off. `goShop` is offered when they are short. */
export function payDiamonds(question: string, amount: number, goShop: () => void, draw: () => void): void {
  const pay = () => {
    if (currencyEnough('diamond', amount, goShop)) draw();
  };
  if (amount) confirmDiamonds(t(question, [amount]), pay);
  else pay();
}
