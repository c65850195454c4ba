import type { Asset } from '../../../engine';
import { send } from '../../../model';
import { AppConfig, DataBase, type DiceTabloidVo } from '../../../tables';
import { NoticeModule } from './noticeModule';
import { ReportNewsPanel } from './reportPanel';

/** News, tips and letters of the kingdom. */
export default class ReportNewsModule extends NoticeModule {
  static assets = (): Asset[] => [{ url: `${AppConfig.BG_URL}report_bg.png`, kind: 'picture' }];

  readonly panel = new ReportNewsPanel();

  constructor(...args: ConstructorParameters<typeof NoticeModule>) {
    super(...args);
    const { panel } = this;
    panel.on('.select', (page: DiceTabloidVo) => {
      panel.showPage(page);
      send('REPORT_STATICS', { id: page.id });
    });
    panel.btnBack.on('tap', () => this.showList());
    panel.btnConfirm.on('tap', () => this.close());
  }

  override start(): void {
    super.start();
    this.showList();
  }

  private showList(): void {
    this.panel.setInfo([...DataBase.getTableByName('dicetabloid')]);
  }
}
