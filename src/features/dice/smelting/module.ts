import { PanelModule, UIStatisticsEnum } from '../../../common';
import type { Asset } from '../../../engine';
import { send } from '../../../model';
import { AppConfig } from '../../../tables';
import { SmeltingPanel } from './panel';
import { SmeltingGraphWorker } from './worker';

export default class SmeltingModule extends PanelModule {
  static assets = (): Asset[] => [{ url: `${AppConfig.DICE_URL}ronglian.sk`, kind: 'skeleton' }];
  readonly panel = new SmeltingPanel();
  override readonly graphWorkers = [new SmeltingGraphWorker(this.panel)];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    send('AWAKENINGBOX_INFO');
    UIStatisticsEnum.addUIStatistics(UIStatisticsEnum.UIType_Smelting);
  }
}
