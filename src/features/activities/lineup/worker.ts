/*
 * Binds the panel to the shared lineUpEvent, from which info, remaining time and dice are read
 * afresh when needed. A click on a step asks the server for its reward, but only while that step
 * is ready. The content button opens an alert, and the source picked there leads through the ways
 * table to another window.
 */
import { gotoRecharge, ShopEnum } from '../../../common';
import { ActivityGraphWorker } from '../../../common/activity';
import { factories } from '../../../framework';
import { send } from '../../../model';
import { RewardState } from '../../../protocol';
import { lineUpEvent } from './model';
import { NoviceCombinationAlert, type NoviceCombinationPanel, type Source, type Step } from './panel';

const start = (...[name, ...args]: [Parameters<typeof factories.get>[0], ...unknown[]]) =>
  factories.get(name).startFactory(...args);

/** Where dice come from, by the number of the way. */
const ways = [
  () => start('GiftBagFactory', 0),
  () => gotoRecharge(ShopEnum.SALES_GIFT),
  () => start('ActivityGrowUpFactory'),
  () => start('GiftBagFactory', 1),
  () => start('LegendSummonFactory'),
];

export class NoviceCombinationGraphWorker extends ActivityGraphWorker<NoviceCombinationPanel> {
  constructor(panel: NoviceCombinationPanel) {
    super('NoviceCombinationGraphWorker', panel, 'NOVICE_COMBINATION_INFO');
    this.onInfo(() => panel.setInfo(lineUpEvent));
    this.onCountdown(
      () => lineUpEvent.enttime < 0,
      () => panel.setTime(lineUpEvent),
    );
    this.onClaim('NOVICE_COMBINATION_GET');
    panel.on('.click', ({ status }: Step, id: number) => {
      if (status === RewardState.ready) send('NOVICE_COMBINATION_GET', { id });
    });
    panel.contentbtn.on('tap', () => new NoviceCombinationAlert(lineUpEvent.dice, (source) => this.follow(source)).openAlert());
  }

  private follow({ getid }: Source): void {
    // The getid is an index from 0, so 1 opens the sales gifts of the shop; a number without an
    // entry opens nothing, yet the panel closes.
    ways[getid]?.();
    this.base.closePanel();
  }
}
