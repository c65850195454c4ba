import { Alert, currencyEnough, entityOf, type Item, showSkipAlert } from '../../../common';
import { ConstCollection, t } from '../../../tables';

/** How one kind of draw is paid for, as the server names it. */
export interface Price {
  /** Tickets. */
  consumption: string;
}

export const iconOf = (item: Item = {}): string => entityOf(item).article?.iconUrl ?? '';

export const isFree = (price?: Price): boolean => !!price && Number(price.consumption) === 0;
export const ticketsFor = (price?: Price): number => Number(price?.consumption ?? 0);

/** Asks before diamonds are spent, until the player has had enough of the question. `goShop` leads to more of them. */
export function payDiamonds(question: string, amount: number, goShop: () => void, draw: () => void): void {
  const pay = () => {
    if (currencyEnough('diamond', amount, goShop)) draw();
  };
  if (!amount || ConstCollection.mid_skip_alert) {
    pay();
    return;
  }
  let isConfirmed = false;
  const closed = (isTicked: boolean) => {
    if (isConfirmed) ConstCollection.mid_skip_alert = isTicked;
  };
  const confirm = () => {
    isConfirmed = true;
    pay();
  };
  showSkipAlert(t(question, [amount]), { label: t('本次登入不再提示'), closed }, { flag: Alert.CONFIRM_CANCEL, confirm });
}
