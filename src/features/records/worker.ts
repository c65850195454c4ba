/*
 * Fills the record panel from replies and turns its events into requests. A tap on report opens a
 * new form, whose callback brings the answers back together with the record it was opened for.
 */
import { addMsg } from '../../common';
import { GraphWorker } from '../../framework';
import { onReply, send } from '../../model';
import { t } from '../../tables';
import type { BattleRecord } from './recordElement';
import type { CombatRecordPanel } from './recordPanel';
import { ReportPanel } from './reportPanel';

export class CombatRecordGraphWorker extends GraphWorker<CombatRecordPanel> {
  constructor(panel: CombatRecordPanel) {
    super('CombatRecordGraphWorker', panel);
    panel.on('.add.friend', (uid: number) => send('FRIEND_APPLY', { longlist: [uid] }));
    panel.on('.combat.record.report', (record: BattleRecord) =>
      new ReportPanel((reasons, content) => this.report(record, reasons, content)).openAlert(),
    );
    onReply(this, 'FIGHT_RECORD', ({ fithginfo }) => panel.setInfo(fithginfo));
    // Status 0 passes silently; any other shows the info of the reply.
    onReply(this, 'REPORT_SEND', ({ status, info }) => status && addMsg(info));
  }

  /**
   * The form is already closed here, so a report refused for its empty text has to be started
   * again.
   */
  private report({ playerserveruid1, playerserveruid2 }: BattleRecord, reasons: number[], content: string): void {
    if (!content) {
      addMsg(t('请输入举报消息内容！'));
      return;
    }
    send('REPORT_SEND', { type: reasons.join(), content, toserveruid: playerserveruid1, fromserveruid: playerserveruid2 });
  }
}
