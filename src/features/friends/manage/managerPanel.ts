/*
 * Frames the friend manager: three tab pages under one title, with the player's own ID at the
 * bottom. It fills only the ID and the red dot; the pages are public so that separate workers can
 * fill them.
 */
import { CloseType, norTabs, StageClosePanel, setComponentRed } from '../../../common';
import { label } from '../../../engine';
import { t } from '../../../tables';
import { ApplyTabContainer, BlackTabContainer, RecommendTabContainer, tabHeight, tabWidth } from './tabs';

/**
 * Index of the applications tab; it must follow the order of the `addTab` calls below.
 */
const applications = 1;

export class FriendManagerPanel extends StageClosePanel {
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
    // The tabs exist since the constructor, so the button at this index is there.
    setComponentRed(this.norTab.getBtn(applications)!, hasApplications, 0.8);
  }
}
