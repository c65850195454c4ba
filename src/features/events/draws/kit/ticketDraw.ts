import { type CurrencyButton, type Item, ItemViewNumGrid } from '../../../../common';
import { PicturePanel } from '../../../../common/eventWindow';
import { markup } from '../../../../engine';
import { t } from '../../../../tables';
import { iconOf } from './prizes';

/** The place of the broadcast bar. */
export const newsPlace = { x: 40, y: 284 };

/** The window of a draw for tickets: below its name stand the player's tickets and the time that is left. */
export class TicketDrawPanel extends PicturePanel {
  protected readonly tickets = new ItemViewNumGrid(this.body, { x: 86, y: 238, width: 110 });
  protected readonly timeTxt = markup(this.body, {
    look: 'amount',
    right: 60,
    y: 238,
    height: 30,
    valign: 'middle',
    align: 'right',
  });

  /** What a draw costs, on its button. */
  protected setPrice(btn: CurrencyButton, tickets: number | 'free', ticket?: Item): void {
    btn.setIcon(tickets === 'free' ? '' : iconOf(ticket));
    btn.price = tickets === 'free' ? t('免费') : tickets;
  }
}
