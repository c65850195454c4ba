/*
 * Connects the union window with the server. Taps and events send commands, and the accepted
 * replies redraw the window from the shared unionDetail. A UNION_DETAILS reply opens the window
 * for whichever union was asked for, while replies about changes go through showInfo, which acts
 * only if unionDetail holds the player's own union. The settings window is opened from here too
 * and hands its results back through callbacks.
 */
import { Alert, addMsg, onAccepted, StatisManager, showAlert } from '../../../common';
import { app, factories, GraphWorker } from '../../../framework';
import { onReconnection, send } from '../../../model';
import { TotemsUse, UnionExit } from '../../../protocol';
import { t } from '../../../tables';
import type { LegionRules } from '../join/legionForm';
import { totems, type UnionPlayerVo, UnionState, unionDetail, unionStateOf } from '../model/unions';
import { UnionDetailPanel } from './detailPanel';
import { ModifyLegionPanel } from './modifyLegionPanel';

/** The controller of a union's window. It also hears the replies to what officers do on a member's card. */
export class UnionDetailGraphWorker extends GraphWorker<UnionDetailPanel> {
  constructor() {
    super('UnionDetailGraphWorker', new UnionDetailPanel());
    const { base: panel } = this;
    // Only asks; the window opens once the reply has been accepted.
    this.on('.union.show.detail', (lid: number) => send('UNION_DETAILS', { lid }));
    onAccepted(this, 'UNION_DETAILS', () => this.open());
    onAccepted(this, 'UNION_APPLY', () => {
      addMsg(t('申请成功'));
      panel.closePanel();
      StatisManager.reportMilestone('enterUnion');
    });
    onAccepted(this, 'UNION_CHANGE_ANNOUNCE', () => {
      this.showInfo();
      addMsg(t('公告修改成功'));
    });
    onAccepted(this, 'UPDATE_UNION_POSITION', ({ touid }) => touid > 0 && this.showInfo());
    // After leaving, the window closes, since its buttons no longer fit the player; after an
    // expulsion it stays and the list of members is redrawn.
    onAccepted(this, 'UNION_QUIT', ({ type }) => {
      addMsg(t(type === UnionExit.left ? '退出成功' : '踢出成功'));
      if (type === UnionExit.left) panel.closePanel();
      else if (type === UnionExit.expelled) this.showInfo();
    });
    // The reply can carry other types as well, and those must not open the settings.
    onAccepted(this, 'TOTEMS_INFO', ({ type }) => type === TotemsUse.settings && this.showSetUnion());
    onAccepted(this, 'UPDATE_UNION_APPLY', () => this.showInfo());
    // The settings window may have been closed before the reply came, hence the optional call.
    onAccepted(this, 'UNION_CHANGE_NAME', ({ unionname }) => {
      addMsg(t('军团名修改成功！'));
      this.settingsPanel()?.showName(unionname);
      this.showInfo();
    });
    // Asks again only while the window is up, which its manager tells, and for the union last
    // shown.
    onReconnection(this, () => panel.manager && send('UNION_DETAILS', { lid: unionDetail.union?.unionid }));

    panel.btnJoin.on('tap', () => send('UNION_APPLY', { lid: unionDetail.union?.unionid }));
    panel.btnQuit.on('tap', () => {
      const text = t('退出军团后1小时内不能创建军团或者加入其他军团');
      showAlert(text, { flag: Alert.CONFIRM_CANCEL, confirm: () => send('UNION_QUIT') });
    });
    panel.btnSetting.on('tap', () => send('TOTEMS_INFO'));
    panel.btnEdit.on('tap', () => panel.setAnnounceType(true));
    panel.btnAnnounce.on('tap', () => this.announce());
    panel.on('.union.player.info', ({ uid }: UnionPlayerVo) => factories.get('MemberInfoFactory').startFactory(uid));
  }

  private open(): void {
    // A member's card may lie above the window, and must stay there.
    if (!this.base.manager) app.popUpManager.addPopUp(this.base);
    this.base.setInfo(unionDetail);
  }

  /** Changes concern the player's own union, which need not be the one last looked at. */
  private showInfo(): void {
    // Goes through open, so a window that is not up is put up as well.
    const { union } = unionDetail;
    if (union && unionStateOf(union) === UnionState.own) this.open();
  }

  private announce(): void {
    const { announcement: str } = this.base;
    // Empty or unchanged text is not sent. After a real change the edit mode ends when the
    // accepted reply reaches setInfo, not at the tap.
    if (str && str !== unionDetail.union?.describe) send('UNION_CHANGE_ANNOUNCE', { str });
  }

  private settingsPanel(): ModifyLegionPanel | undefined {
    // Looks the window up each time instead of keeping a reference, so the result is undefined
    // once it has been closed.
    return app.toppopUpManager.getAllPanels().find((panel) => panel instanceof ModifyLegionPanel);
  }

  private showSetUnion(): void {
    // A second reply must not stack another settings window on the one already open.
    if (this.settingsPanel()) return;
    const handlers = {
      modify: (rules: LegionRules) => send('UPDATE_UNION_APPLY', rules),
      rename: (str: string) => send('UNION_CHANGE_NAME', { str }, true),
    };
    new ModifyLegionPanel(totems, handlers).openAlert();
  }
}
