/*
 * Shows battle records as a list, or a note when there are none. The worker hands in each reply
 * through setInfo, which replaces the whole list.
 */
import { EmptyNote, TitleBasePanel } from '../../common';
import { list, picture } from '../../engine';
import { t } from '../../tables';
import { type BattleRecord, CombatRecordElement } from './recordElement';

/** The player's last battles. */
export class CombatRecordPanel extends TitleBasePanel {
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
      // The list makes its rows itself, so their events are raised again on the panel, where the
      // worker listens. An event missing from this array would end at the row.
      for (const event of ['.combat.record.report', '.add.friend']) element.on(event, (body) => this.emit(event, body));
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
