/*
 * Opens the page that the panel reports as picked and sends its id as REPORT_STATICS. The back
 * button fills the list anew, while the confirm button runs the inherited close, which also brings
 * the next log-in notice.
 */
import { send } from '../../../model';
import { DataBase, type DiceTabloidVo } from '../../../tables';
import { NoticeGraphWorker } from './noticeWorker';
import type { ReportNewsPanel } from './reportPanel';

export class ReportNewsGraphWorker extends NoticeGraphWorker<ReportNewsPanel> {
  constructor(panel: ReportNewsPanel) {
    super('ReportNewsGraphWorker', panel);
    panel.on('.select', (page: DiceTabloidVo) => {
      panel.showPage(page);
      send('REPORT_STATICS', { id: page.id });
    });
    panel.btnBack.on('tap', () => this.startup());
    panel.btnConfirm.on('tap', () => this.close());
  }

  /** Shows the list of banners. */
  startup(): void {
    this.base.setInfo([...DataBase.getTableByName('dicetabloid')]);
  }
}
