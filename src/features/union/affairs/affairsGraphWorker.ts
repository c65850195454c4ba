/*
 * Connects one window, which holds both the union's log and the applications to join, with the
 * server. Showing the window sends no request by itself: each of its two views asks for its data
 * on '.select'. Log records go from the reply straight into the view, while applications are drawn
 * from the shared `unionApplies` model.
 */
import { hear } from '../../../common';
import { app, factories, GraphWorker } from '../../../framework';
import { onReply, redDots, send } from '../../../model';
import { applicationOutdated, Decision } from '../../../protocol';
import { type ApplyVo, isOfficer, unionApplies } from '../model/unions';
import { AffairsPanel } from './affairsPanel';

export class AffairsGraphWorker extends GraphWorker<AffairsPanel> {
  constructor() {
    super('AffairsGraphWorker', new AffairsPanel());
    const { base: panel } = this;
    const { things, applies } = panel;
    this.on('.union.show.affairs', () => {
      app.popUpManager.addPopUp(panel);
      panel.setInfo(isOfficer());
      this.showTip();
    });
    onReply(this, 'NEW_TIP', () => this.showTip());
    things.on('.select', () => send('UNION_TRANSACTION_RECORD'));
    onReply(this, 'UNION_TRANSACTION_RECORD', ({ listtransactionRecord }) => things.setInfo(listtransactionRecord));

    applies.on('.select', () => send('APPLY_JOIN_INFO'));
    hear(this, 'APPLY_JOIN_INFO', () => applies.setInfo(unionApplies.applyinfolist));
    hear(this, 'AGREE_JOIN', () => applies.setInfo(unionApplies.applyinfolist));
    // Works beside the handler above, which redraws from the model. An outdated application also
    // asks for the whole list again, and the 'APPLY_JOIN_INFO' handler draws the answer.
    onReply(this, 'AGREE_JOIN', ({ status }) => status === applicationOutdated && send('APPLY_JOIN_INFO'));
    applies.on('.agree.apply', ({ uid }: ApplyVo) => send('AGREE_JOIN', { type: Decision.agree, lid: uid }));
    applies.on('.refuse.apply', ({ uid }: ApplyVo) => send('AGREE_JOIN', { type: Decision.refuse, lid: uid }));
    applies.on('.union.player.info', ({ uid }: ApplyVo) => factories.get('MemberInfoFactory').startFactory(uid));
  }

  private showTip(): void {
    this.base.setTip(redDots.has('Affairs_Tip'));
  }
}
