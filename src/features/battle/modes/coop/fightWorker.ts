/*
 * Steers a co-op battle: it turns server commands and taps into calls on the panel and carries the
 * opening through its steps. After the opening comes the mentor scene, if there is one, and then
 * the boss; a new round is announced on the road before play goes on. Chat lines are stored in the
 * shared fight data first and then drawn from there.
 */
import { addMsg } from '../../../../common';
import { latest, send } from '../../../../model';
import { isInTutorial, TutorBranch, t } from '../../../../tables';
import { fightAlerts } from '../../fightAlerts';
import { fightData } from '../../model/fightData';
import { RoundGraphWorker } from '../roundWorker';
import type { PVEFightPanel } from './fightPanel';
import { PVEReportPanel } from './reportPanel';
import { PVEFightResultPanel } from './resultPanel';

export class PVEFightGraphWorker extends RoundGraphWorker<PVEFightPanel> {
  constructor(id: string, base: PVEFightPanel) {
    super(id, base);
    this.onCommandUnwatched('CROSS_PVE_RESULT', () => this.showResult());
    // Reports and chat go on while a battle hangs, so their commands do not reset the silence watchdog.
    const showInfo = ({ info }: { info?: string }) => addMsg(info ?? '');
    this.onCommandUnwatched('CROSS_REORT_PLAYER', () => addMsg(t('举报成功')), showInfo);
    this.onCommandUnwatched('CROSS_PVE_CHAT_SEND', () => {}, showInfo);
    this.onCommandUnwatched('CROSS_PVE_CHAT_PUSH', (line) => {
      // The player's own lines are always shown. Those of the partner are dropped while `openchat`
      // is off, and as they are not stored here either, switching it on later does not bring them
      // back.
      const isOwn = line.serveruid === fightData.self.serveruid;
      if (!isOwn && !this.base.openchat) return;
      fightData.addChat(line);
      this.base.showTalk(fightData, true);
    });
  }

  override relinkOk(): void {
    super.relinkOk();
    // After a reconnection the chat is drawn again from the fight data, without a slide, because
    // its last line is not a new message.
    this.base.showTalk(fightData, false);
  }

  override addBaseEvent(): void {
    super.addBaseEvent();
    const { selfPrivilege, oppoPrivilege, imgReport, ticker, chatPanel } = this.base;
    for (const badge of [selfPrivilege, oppoPrivilege]) badge.on('tap', this.onclickPrivilege, this);
    imgReport.on('tap', this.onReportClick, this);
    chatPanel.btnSend.on('tap', this.onSendChatHandler, this);
    chatPanel.inputTxt.on('submit', this.onSendChatHandler, this);
    ticker.on('tap', (touch) => {
      // Ends the tap at the ticker, so that no node above it handles the same touch.
      touch.stop();
      this.base.startChat();
    });
  }

  protected override openingOver(): void {
    this.base.playMentor(fightData, () => this.addBoss());
  }

  /** In the tutorial, the player is first told what this battle is about. */
  protected override openRound(round: number): void {
    // For round 1 of the tutorial this method does not start the announcement; that is left to a
    // later call of `startRoundAni`.
    if (round === 1 && isInTutorial(TutorBranch.coop)) this.dispatchAction('.tutor.next');
    else this.startRoundAni(round);
  }

  startRoundAni(round: number): void {
    // The round goes on only after the strip has faded out and been removed.
    this.base.playRound(round, () => this.endBossAni());
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVE_RESULT');
    // Without a stored result there is nothing to show, so neither the panel nor the tutorial step
    // is started.
    if (!result) return;
    this.result.open(new PVEFightResultPanel(result, fightData, this.leave));
    if (isInTutorial(TutorBranch.coop)) this.dispatchAction('.tutor.next');
  }

  onclickPrivilege(): void {
    addMsg(t('该玩家正在使用协同特权，本场战斗获得钥匙数翻倍'));
  }

  onReportClick(): void {
    fightAlerts.open(new PVEReportPanel(fightData.self.reported > 0, () => this.confirmReport()));
  }

  confirmReport(): void {
    // Checked again here, because the state may have changed since the dialog opened.
    if (fightData.self.reported > 0) addMsg(t('你已经举报过了'));
    else send('CROSS_REORT_PLAYER');
  }

  /** The message shows only when the server sends it back. */
  onSendChatHandler(): void {
    const { inputTxt } = this.base.chatPanel;
    const str = inputTxt.text.trim();
    // Text of spaces only is not sent, and the field is left as it is.
    if (!str) return;
    send('CROSS_PVE_CHAT_SEND', { str });
    inputTxt.text = '';
  }
}
