/*
 * Connects the line-up panel to the server and to the windows where dice can be had. Replies and
 * the countdown both draw from the shared lineUpEvent, so no copy is kept here that could go
 * stale. A press on a step sends a claim, while the button below the dice opens an alert whose
 * choice runs one of the openers.
 */
import { gotoRecharge, ShopEnum } from '../../../common';
import { ActivityGraphWorker } from '../../../common/eventWindow';
import { factories } from '../../../framework';
import { send } from '../../../model';
import { DieSource, RewardState } from '../../../protocol';
import { lineUpEvent } from './model';
import { NoviceCombinationAlert, type NoviceCombinationPanel, type Source, type Step } from './panel';

/**
 * Only the factory name is checked by the compiler; the other arguments are passed on as unknown,
 * so a wrong tab number would not be noticed here.
 */
const start = (...[name, ...args]: [Parameters<typeof factories.get>[0], ...unknown[]]) =>
  factories.get(name).startFactory(...args);

const GiftTab = { firstRecharge: 0, totalRecharge: 1 };

const openers: Record<number, () => void> = {
  [DieSource.firstRecharge]: () => start('GiftBagFactory', GiftTab.firstRecharge),
  [DieSource.shop]: () => gotoRecharge(ShopEnum.SALES_GIFT),
  [DieSource.growthPlan]: () => start('ActivityGrowUpFactory'),
  [DieSource.totalRecharge]: () => start('GiftBagFactory', GiftTab.totalRecharge),
  [DieSource.legendSummon]: () => start('LegendSummonFactory'),
};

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
      // Steps in other states are ignored. The id is the index in the list, so the third step
      // sends 2, whatever its `hasnum` is.
      if (status === RewardState.ready) send('NOVICE_COMBINATION_GET', { id });
    });
    panel.contentbtn.on('tap', () =>
      new NoviceCombinationAlert(lineUpEvent.dice, (source) => this.openSource(source)).openAlert(),
    );
  }

  private openSource({ getid }: Source): void {
    // A source without an opener opens nothing, yet the line-up window still closes.
    openers[getid]?.();
    this.base.closePanel();
  }
}
