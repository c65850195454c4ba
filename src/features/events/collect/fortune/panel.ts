/*
 * Shows the fortune stick window with two tabs, the stick and its shop, both filled from one
 * `Luck` reply. The shop page comes in as an argument, so the caller keeps track of it.
 */
import { CloseType, durationToTheMinute, norTabs, richText } from '../../../../common';
import { PicturePanel } from '../../../../common/eventWindow';
import { markup } from '../../../../engine';
import { t } from '../../../../tables';
import { GoodLuckShopContainer } from './shopTab';
import { GoodLuckSignContainer, type Luck, SignState } from './signTab';

export class GoodLuckSignPanel extends PicturePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', width: 680, y: 292, align: 'center' });
  readonly tabs = norTabs(this.body, { width: 680, height: 700, tabY: 236, buttonWidth: 230 });
  readonly sign = new GoodLuckSignContainer();
  /**
   * Receives the panel as target, so purchases and gift claims are emitted on the panel itself.
   */
  readonly shop = new GoodLuckShopContainer(this);

  constructor() {
    super({
      background: 'goodluck_bg.png',
      closeType: CloseType.both,
      help: { title: '吉祥幸运签说明', rules: ['吉祥幸运签说明内容'] },
    });
    this.sign.y = this.shop.y = 320;
    this.tabs.addTab(t('幸运签'), this.sign);
    this.tabs.addTab(t('幸运商店'), this.shop);
  }

  /**
   * Set `sign.state` first: it is read here to hide the tabs, the countdown and the help button,
   * and again by the stick tab.
   */
  setInfo(luck: Luck, page: number): void {
    this.showSignVisible(this.sign.state !== SignState.show);
    this.sign.setInfo(luck);
    this.shop.setInfo(luck.luckshop, page);
    this.timeTxt.text = richText('重置倒计时x', durationToTheMinute(Math.floor(luck.endtime / 1000)));
  }

  /** Hides everything around the stick while the fallen stick is shown. */
  private showSignVisible(isVisible: boolean): void {
    this.timeTxt.visible = this.tabs.tab.visible = this.btnHelp.visible = isVisible;
  }
}
