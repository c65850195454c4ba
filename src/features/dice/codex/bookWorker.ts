/*
 * Refills the page from the shared treasureBook when TREASUREBOOK_INFO is accepted and when
 * another tab is selected, opens the detail factory with the id of a clicked entry, and disposes
 * its own factory on '.remove'.
 */
import { onAccepted } from '../../../common';
import { factories, GraphWorker } from '../../../framework';
import { type STreasureBook, treasureBook } from '../../../model';
import type { TreasureBookPanel } from './bookPanel';

export class TreasureBookGraphWorker extends GraphWorker<TreasureBookPanel> {
  constructor(page: TreasureBookPanel) {
    super('TreasureBookGraphWorker', page);
    onAccepted(this, 'TREASUREBOOK_INFO', () => page.setInfo(treasureBook));
    page.tabNavigator.on('.select', () => page.setInfo(treasureBook));
    page.on('.click', ({ id }: STreasureBook) => factories.get('TreasureDetailFactory').startFactory(id));
    page.on('.remove', () => this.factory?.disposeFactory());
  }
}
