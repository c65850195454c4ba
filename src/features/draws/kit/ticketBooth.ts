import { type CurrencyButton, type Item, ItemViewNumGrid } from '../../../common';
import { BoothPanel } from '../../../common/activity';
import { markup } from '../../../engine';
import { t } from '../../../tables';
import { Broadcast } from './broadcast';
import { iconOf, isFree, type Price, ticketsFor } from './pay';

/** Below its name stand the player's tickets and the time that is left, and the news of other players. */
export class TicketBoothPanel extends BoothPanel {
  protected readonly tickets = new ItemViewNumGrid(this.body, { x: 86, y: 238, width: 110 });
  protected readonly timeTxt = markup(this.body, {
    look: 'amount',
    right: 60,
    y: 238,
    height: 30,
    valign: 'middle',
    align: 'right',
  });
  readonly news = new Broadcast(this.body, { x: 40, y: 284 });

  /** What a draw costs, on its button. */
  protected setPrice(btn: CurrencyButton, text: string, price: Price | undefined, ticket?: Item): void {
    btn.text = text;
    btn.setIcon(isFree(price) ? '' : iconOf(ticket));
    btn.price = isFree(price) ? t('免费') : ticketsFor(price);
  }
}
