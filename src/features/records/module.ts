import { addMsg, EmptyNote, PanelModule, TitleBasePanel } from '../../common';
import { list, picture } from '../../engine';
import { GraphWorker } from '../../framework';
import { onReply, send } from '../../model';
import { t } from '../../tables';
import { type BattleRecord, CombatRecordElement } from './recordElement';
import { ReportPanel } from './reportPanel';

/** The player's last battles. */
class CombatRecordPanel extends TitleBasePanel {
  private readonly ground = picture(this.body, {
    src: 'library/centerbg2.png',
    slice: '10,10,10,10',
    x: 13,
    y: 34,
    width: 630,
    height: 990,
  });
  private readonly nothing = new EmptyNote(this.ground, t('暂无战斗记录'), { visible: false });
  private readonly records = list<BattleRecord>(this.ground, {
    x: 12,
    y: 14,
    width: 606,
    height: 962,
    space: 18,
    row: (parent) => {
      const element = new CombatRecordElement(parent);
      element.on('.combat.record.report', (record: BattleRecord) => this.emit('.combat.record.report', record));
      return element;
    },
  });

  constructor() {
    super({ height: 1046, title: t('fun_name_104') });
  }

  setInfo(records: BattleRecord[]): void {
    this.records.items = records;
    this.nothing.visible = !records.length;
  }
}

class CombatRecordGraphWorker extends GraphWorker<CombatRecordPanel> {
  constructor(panel: CombatRecordPanel) {
    super('CombatRecordGraphWorker', panel);
    panel.on('.combat.record.report', (record: BattleRecord) =>
      new ReportPanel((reasons, content) => this.report(record, reasons, content)).openAlert(),
    );
    onReply(this, 'FIGHT_RECORD', ({ fithginfo }) => panel.setInfo(fithginfo));
    onReply(this, 'REPORT_SEND', ({ status, info }) => status && addMsg(info));
  }

  private report({ playerserveruid1, playerserveruid2 }: BattleRecord, reasons: number[], content: string): void {
    if (!content) {
      addMsg(t('请输入举报消息内容！'));
      return;
    }
    send('REPORT_SEND', { type: reasons.join(), content, toserveruid: playerserveruid1, fromserveruid: playerserveruid2 });
  }
}

export default class CombatRecordModule extends PanelModule {
  readonly panel = new CombatRecordPanel();
  override readonly graphWorkers = [new CombatRecordGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('FIGHT_RECORD');
  }
}
