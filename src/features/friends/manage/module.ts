import { CloseType, norTabs, PanelModule, StageClosePanel, setComponentRed } from '../../../common';
import { label } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { onReply, redDots, sock, userInfo } from '../../../model';
import { t } from '../../../tables';
import { ApplyTabContainer, BlackTabContainer, RecommendTabContainer, tabHeight, tabWidth } from './tabs';
import { ApplyTCGraphWorker, BlackTCGraphWorker, RecommendTCGraphWorker } from './tabWorkers';

const applications = 1;

class FriendManagerPanel extends StageClosePanel {
  readonly norTab = norTabs(this.body, { x: 17, width: tabWidth, height: tabHeight + 130, tabY: 66, buttonWidth: 184 });
  readonly recommend = new RecommendTabContainer();
  readonly apply = new ApplyTabContainer();
  readonly black = new BlackTabContainer();
  private readonly idTxt = label(this.body, { look: 'caption', x: 26, bottom: 18 });

  constructor() {
    super({ height: 1026, closeType: CloseType.both, title: t('好友管理') });
    this.norTab.container.y = 128;
    this.norTab.addTab(t('找朋友'), this.recommend);
    this.norTab.addTab(t('申请'), this.apply);
    this.norTab.addTab(t('黑名单'), this.black);
  }

  setInfo(id: number): void {
    this.idTxt.text = t('我的ID', [id]);
  }

  setTip(hasApplications: boolean): void {
    setComponentRed(this.norTab.getBtn(applications)!, hasApplications, 0.8);
  }
}

class FriendManagerGraphWorker extends GraphWorker<FriendManagerPanel> {
  constructor(panel: FriendManagerPanel) {
    super('FriendManagerGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTip());
  }

  startup(tab: number): void {
    this.base.setInfo(userInfo.fuid);
    this.base.norTab.open(tab);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('FRIENDS_APPLY_TIP'));
  }
}

export default class FriendManagerModule extends PanelModule {
  readonly panel = new FriendManagerPanel();
  override readonly dataWorkers = [sock, queue];
  private readonly worker = new FriendManagerGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RecommendTCGraphWorker(this.panel.recommend),
    new ApplyTCGraphWorker(this.panel.apply),
    new BlackTCGraphWorker(this.panel.black),
  ];

  /** The tabs are those of strangers, applications and blocked players. */
  override start(tab = 0): void {
    super.start();
    this.worker.startup(tab);
  }
}
