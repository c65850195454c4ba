/*
 * Splits the work on the union's affairs between one worker for the window and one for each tab.
 * The window's worker opens it and sets the red dot, and requests no lists. Each tab's worker
 * sends its request in `ask` and fills its tab when the reply comes in.
 */
import { addMsg, TabGraphWorker } from '../../../common';
import { app, factories, GraphWorker } from '../../../framework';
import { onLit, onReply, redDots, send } from '../../../model';
import { applicationOutdated, Decision } from '../../../protocol';
import { type ApplyVo, isOfficer, unionApplies } from '../model/unions';
import type { AffairsContainer, AffairsPanel, ThingsPanel } from './affairsPanel';

/** Opens the window of the union's affairs and keeps its red dot. */
export class AffairsCGraphWorker extends GraphWorker<AffairsContainer> {
  constructor(window: AffairsContainer) {
    super('AffairsCGraphWorker', window);
    const showTip = () => window.setTip(redDots.has('Affairs_Tip'));
    this.on('.union.show.affairs', () => {
      app.popUpManager.addPopUp(window);
      window.setInfo(isOfficer());
      showTip();
    });
    onReply(this, 'NEW_TIP', showTip);
  }
}

export class ThingsGraphWorker extends TabGraphWorker<ThingsPanel> {
  constructor(tab: ThingsPanel) {
    super('ThingsGraphWorker', tab);
    this.onAcceptedWhileShown('UNION_TRANSACTION_RECORD', (reply) => tab.setInfo(reply.listtransactionRecord), {
      refusal: 'drawn',
    });
  }

  protected override ask(): void {
    send('UNION_TRANSACTION_RECORD');
  }
}

export class AffairsGraphWorker extends TabGraphWorker<AffairsPanel> {
  constructor(tab: AffairsPanel) {
    super('AffairsGraphWorker', tab);
    // Reads the model at each call, so the same function serves a newly loaded list and an
    // accepted decision.
    const show = () => tab.setInfo(unionApplies.applyinfolist);
    this.onAcceptedWhileShown('APPLY_JOIN_INFO', show);
    // `onStage` is checked too, since the tab stays selected while its window is closed.
    onLit(this, 'Affairs_Tip', () => this.isShown && tab.onStage && this.ask());
    this.onReplyWhileShown('AGREE_JOIN', ({ status, info }) => {
      // The new request brings a fresh list, which `show` draws when it arrives. A non-zero status
      // shows the server's text and leaves the rows as they are; zero redraws them at once.
      if (status === applicationOutdated) this.ask();
      if (status) addMsg(info);
      else show();
    });
    // Nothing is removed at the tap. The row stays until a reply leads to a redraw.
    tab.on('.agree.apply', ({ uid }: ApplyVo) => send('AGREE_JOIN', { type: Decision.agree, lid: uid }));
    tab.on('.refuse.apply', ({ uid }: ApplyVo) => send('AGREE_JOIN', { type: Decision.refuse, lid: uid }));
    tab.on('.union.player.info', ({ uid }: ApplyVo) => factories.get('MemberInfoFactory').startFactory(uid));
  }

  protected override ask(): void {
    send('APPLY_JOIN_INFO');
  }
}
