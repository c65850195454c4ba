import { PanelModule, TitleBasePanel } from '../../common';
import { t } from '../../tables';
import { LevelTabContainer } from './levelRewards';
import { LevelTCGraphWorker } from './userWorkers';

/** The ladder of the player's own page in a window of its own. */
class HierarchicalGrowthPanel extends TitleBasePanel {
  readonly page = new LevelTabContainer();

  constructor() {
    super({ height: 1020, title: t('等级成长') });
    this.page.y = -66;
    this.body.add(this.page);
  }
}

export default class HierarchicalGrowthModule extends PanelModule {
  readonly panel = new HierarchicalGrowthPanel();
  override readonly graphWorkers = [new LevelTCGraphWorker(this.panel.page)];

  override start(): void {
    super.start();
    this.panel.page.emit('.select');
  }
}
