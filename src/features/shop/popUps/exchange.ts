/*
 * Runs two exchange windows, one for points and one for the mall, which share a panel, a worker
 * and a module factory. Starting a module requests the goods; an accepted reply redraws the panel
 * from the shop's model object. A purchase collects the articles and requests the goods again, as
 * do a reconnection and a countdown that has run out.
 */
import { CloseType, getArticle, ItemViewNumGrid, onAccepted, PanelModule, paper, StageClosePanel } from '../../../common';
import { grid, markup, scroll } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { onReconnection, onTick, refresh, send, sock } from '../../../model';
import { t } from '../../../tables';
import { showExchange } from '../exchange';
import { type Exchange, exchangeMall, pointsExchange } from '../model';
import { timeText } from '../notice';
import { type ExchangeCommand, exchangeHandlers } from '../purchases';

/**
 * The shop given here must be the one that the Panel class passes to its parent: the worker
 * watches this one's time, while the panel draws its own.
 */
interface ExchangeKind {
  name: string;
  shop: Exchange;
  Panel: new () => ExchangePanel;
  info: 'SHOP_POINTS_INFO' | 'EXCHANGE_MALL_INFO';
  buy: ExchangeCommand;
}

/** Goods for points or tokens, with how many of these the player has. */
abstract class ExchangePanel extends StageClosePanel {
  /**
   * These three fields take their types from the assignments in the constructor.
   */
  private readonly held;
  private readonly shelves;
  private readonly clock;

  constructor(
    title: string,
    private readonly shop: Exchange,
  ) {
    super({ width: 676, height: 920, title, closeType: CloseType.both });
    paper(this, { y: 112, insetX: 28, insetY: 138 });
    this.clock = markup(this.body, { look: 'amount', x: 28, y: 68 });
    this.held = new ItemViewNumGrid(this.body, { right: 30, y: 66, width: 130 });
    const shelf = scroll(this.body, { centerX: 0, y: 118, width: 648, height: 770 });
    this.shelves = grid(shelf.content, { columns: 3, spaceX: 6, spaceY: 10, x: 9, y: 8 });
  }

  /**
   * Sets the clock along with the goods, so that it does not wait for the next tick.
   */
  setInfo(): void {
    showExchange(this.shop, this.shelves, this.held, this);
    this.setTime();
  }

  setTime(): void {
    const { mallpointtime } = this.shop;
    // A shop without a refresh time leaves the clock as it is.
    if (mallpointtime !== undefined) this.clock.text = timeText('商品刷新倒计时X', mallpointtime);
  }
}

class PointsExchangePanel extends ExchangePanel {
  constructor() {
    super(t('积分兑换'), pointsExchange);
  }
}

class ExchangeMallPanel extends ExchangePanel {
  constructor() {
    super(t('兑换'), exchangeMall);
  }
}

class ExchangeGraphWorker extends GraphWorker<ExchangePanel> {
  constructor(panel: ExchangePanel, { name, shop, info, buy }: ExchangeKind) {
    super(name, panel);
    // The handlers are bound on the panel itself, which setInfo hands to showExchange as the last
    // argument.
    for (const [type, act] of Object.entries(exchangeHandlers(buy, shop))) panel.on(type, act);
    onAccepted(this, info, () => panel.setInfo());
    onAccepted(this, buy, ({ articlelist }) => {
      getArticle(articlelist);
      // The shop's page shows the points too.
      if (shop === pointsExchange) send('SHOP_INFO');
      // The reply to this request redraws the goods and the amount held; the purchase itself draws
      // neither.
      send(info);
    });
    onReconnection(this, () => send(info));
    onTick(this, info, () => {
      // A missing time counts as 0, so it leads to a request too.
      if ((shop.mallpointtime ?? 0) <= 0) refresh(info);
      else panel.setTime();
    });
  }
}

/**
 * The panel field comes before graphWorkers because the worker is built with it.
 */
const exchangeModule = (kind: ExchangeKind) =>
  class extends PanelModule {
    override readonly dataWorkers = [sock, queue];
    readonly panel = new kind.Panel();
    override readonly graphWorkers = [new ExchangeGraphWorker(this.panel, kind)];

    override start(): void {
      super.start();
      send(kind.info);
    }
  };

export const PointsExchangeModule = exchangeModule({
  name: 'PointsExchangeGraphWorker',
  Panel: PointsExchangePanel,
  shop: pointsExchange,
  info: 'SHOP_POINTS_INFO',
  buy: 'SHOP_POINTS_GET_REWARD',
});

/**
 * Since its shop is not pointsExchange, a purchase here requests EXCHANGE_MALL_INFO but not
 * SHOP_INFO.
 */
export const ExchangeMallModule = exchangeModule({
  name: 'ExchangeMallGraphWorker',
  Panel: ExchangeMallPanel,
  shop: exchangeMall,
  info: 'EXCHANGE_MALL_INFO',
  buy: 'SHOP_LEGEND_GET_REWARD',
});
