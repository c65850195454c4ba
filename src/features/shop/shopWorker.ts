import {
  BaseSceneGraphWorker,
  checkNewDice,
  DiceGetPanel,
  entityOf,
  getArticle,
  LimitLotteryPanel,
  openRecharge,
  StatisManager,
  showCurrencyEffect,
  TabGraphWorker,
} from '../../common';
import { pointer } from '../../engine';
import { app } from '../../framework';
import { latest, onReply, onTick, redDots, refresh, send } from '../../model';
import { Currency } from '../../protocol';
import { shopInfo } from './model';
import { sectionHandlers } from './purchases';
import { getTabIndex } from './sections';
import type { SalesTabContainer, ShopPanel } from './shopPanel';
import { ShopEnum } from './shopTypes';

/** Controls the page: the selected tab and the red dots of the tabs. */
export class ShopGraphWorker extends BaseSceneGraphWorker<ShopPanel> {
  /** The tab to select when the page has arrived; -1 for none. */
  private selectIndex = -1;
  private hasAsked = false;
  private isFilled = false;

  constructor(page: ShopPanel) {
    super('ShopGraphWorker', page);
    this.on('.go.to.shop', (type: number) => {
      this.selectIndex = getTabIndex(type);
      // A page that still slides in chooses its tab when it has arrived.
      if (this.selected && !this.scenemove && this.selectIndex >= 0) this.selectTab();
    });
    this.on('.login.notify.end', () => {
      if (!this.hasAsked) send('SHOP_INFO');
      this.hasAsked = true;
    });
    // Fills the first tab early, so that the page does not slide in empty.
    onReply(this, 'SHOP_INFO', () => {
      if (!this.isFilled) page.tabs[0].setInfo(shopInfo, openRecharge());
      this.isFilled = true;
    });
    onReply(this, 'NEW_TIP', () => this.selected && this.showTips());
  }

  protected override onMoveOver(): void {
    super.onMoveOver();
    if (!this.selected) return;
    this.selectTab();
    this.showTips();
    StatisManager.reportMilestone('viewOrder');
  }

  protected override onUnSelectPage(): void {
    super.onUnSelectPage();
    this.dispatchAction('.unselect.shop');
  }

  private selectTab(): void {
    this.base.tabNavigator.open(Math.max(0, this.selectIndex));
    this.selectIndex = -1;
  }

  private showTips(): void {
    this.base.setTips([
      redDots.has('Any_Amount_Tip', 'GIFT_Bag_Tip'),
      redDots.has('CHEST_BOX_TIP'),
      redDots.has('Shop_Chest_Tip', 'EVERYDAY_SHOP_TIP_ID'),
      redDots.has('Month_Card_Tip', 'Big_Month_Card_Tip', 'Rank_Level_Reward_Tip', 'PRIVILEGE_TIP', 'WEEK_TIP_ID'),
    ]);
  }
}

/** Controls one tab: keeps it up to date while it is shown, and handles the events of its sections. */
export class SalesTCGraphWorker extends TabGraphWorker<SalesTabContainer> {
  constructor(name: string, tab: SalesTabContainer) {
    super(name, tab, '.unselect.shop');
    tab.on('.stop.move.scene', (isStopped: boolean) => {
      this.dispatchAction('.stop.move.scene', isStopped);
      tab.lockPanel(isStopped);
    });
    for (const [type, act] of Object.entries(sectionHandlers)) tab.on(type, act);
    this.on('.go.to.shop', (type: number) => tab.scrollToSection(type));
    tab.on('.go.to.shop', tab.scrollToSection, tab);

    this.onReplyWhileShown('SHOP_INFO', () => this.show());
    this.onReplyWhileShown('USER_INFO_SYN', () => tab.setAccount(shopInfo));
    this.onReplyWhileShown('EXCHANGE_MALL_INFO', () => this.show());
    this.onReplyWhileShown('NEW_TIP', () => tab.showTip());
    onTick(this, 'SHOP_INFO', () => this.isShown && this.showTime());
    // Until the new goods and prices arrive, the old ones cannot be tapped.
    const renew = () => send('SHOP_INFO', undefined, true);
    this.onReplyWhileShown('RECHARGE_PUSH', renew);
    for (const command of [
      'SHOP_REFRESH',
      'SHOP_REFRESH_LIMIT',
      'SHOP_REFRESH_HIGT',
      'SHOP_LIMIT_BUY',
      'FREE_CHEST_OPEN',
    ] as const) {
      this.onAcceptedWhileShown(command, renew);
    }
    for (const command of ['SHOP_BUY', 'SHOP_PRIVILEGE_GETREWARD'] as const) {
      this.onAcceptedWhileShown(command, ({ articlelist }) => {
        renew();
        getArticle(articlelist);
      });
    }
    this.onAcceptedWhileShown('SHOP_LEGEND_BUY', ({ articlelist }) => {
      for (const item of articlelist) {
        const { article } = entityOf(item);
        if (article?.isgold || article?.isdiamond) showCurrencyEffect(pointer.lastPoint, article.isgold ? 'gold' : 'diamond');
        else if (article?.isdice) new DiceGetPanel().setInfo(item);
      }
      renew();
    });
    this.onAcceptedWhileShown('FREE_CHEST_ADVERSE', ({ articlelist }) => {
      const middle = { x: app.StageWidth / 2, y: app.StageHeight / 2 };
      if (articlelist.some(({ id }) => id === Currency.gold)) showCurrencyEffect(middle, 'gold');
      renew();
    });
    this.onAcceptedWhileShown('SHOP_LEGEND_GET_REWARD', ({ articlelist }) => {
      if (!this.hasExchange) return;
      send('EXCHANGE_MALL_INFO');
      getArticle(articlelist);
    });
    this.onAcceptedWhileShown('UP_SHOP_DRAW', ({ rewards }) => {
      new LimitLotteryPanel(checkNewDice).setData(rewards);
    });
  }

  protected override onSelect(): void {
    if (latest('SHOP_INFO')) this.show();
    this.base.onSelect();
  }

  protected override ask(): void {
    send('SHOP_INFO');
    if (this.hasExchange) send('EXCHANGE_MALL_INFO');
  }

  /** Whether the tab has the exchange mall. Its goods come with a reply of their own, which the mall's window hears too. */
  private get hasExchange(): boolean {
    return this.base.types.includes(ShopEnum.EXCHANGE_MALL_SHOP);
  }

  private show(): void {
    this.base.setInfo(shopInfo, openRecharge());
  }

  private showTime(): void {
    if (shopInfo.isOutdated) refresh('SHOP_INFO');
    else this.base.setTime(shopInfo);
  }
}
