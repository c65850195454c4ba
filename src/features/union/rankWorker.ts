/*
 * Asks for the ranking on '.union.show.rank' and opens the window when the accepted answer
 * arrives, not at the tap.
 */
import { onAccepted } from '../../common';
import { app, GraphWorker } from '../../framework';
import { send } from '../../model';
import { UnionRankPanel } from './rankPanel';

export class UnionRankGraphWorker extends GraphWorker<UnionRankPanel> {
  constructor() {
    super('UnionRankGraphWorker', new UnionRankPanel());
    this.on('.union.show.rank', () => send('UNION_RANK_INFO'));
    onAccepted(this, 'UNION_RANK_INFO', ({ unioninfo }) => {
      app.popUpManager.addPopUp(this.base);
      // Entries with a unionid of 0 are left out.
      this.base.setInfo(unioninfo.filter(({ unionid }) => unionid));
    });
  }
}
