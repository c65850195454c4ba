import {
  Alert,
  addMsg,
  CloseType,
  getArticle,
  hear,
  ItemViewNumGrid,
  MusicPlayer,
  PanelModule,
  paper,
  StageClosePanel,
  showAlert,
} from '../../../common';
import { grid, label, markup, scroll, type Touch } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { queue } from '../../../framework/data';
import { onTick, refresh, send, sock } from '../../../model';
import { DataBase, t } from '../../../tables';
import { GoodsCell } from '../goodsCell';
import { type Goods, pointsExchange } from '../model';
import { offerGoods } from '../purchases';
import { timeText } from '../shopGrid';

/** What the points of royal chests buy, until the next goods come. */
class PointsExchangePanel extends StageClosePanel {
  private readonly held;
  private readonly shelves;
  private readonly clock;

  constructor() {
    super({ height: 923, title: t('积分兑换'), closeType: CloseType.both });
    paper(this, { y: 91, across: 30, down: 167 });
    label(this.body, { look: 'paper', text: t('已拥有积分：'), x: 40, y: 118 });
    this.held = new ItemViewNumGrid(this.body, { right: 40, y: 118, width: 130 });
    const shelf = scroll(this.body, { centerX: 0, y: 172, width: 628, height: 660 });
    this.shelves = grid(shelf.content, { columns: 3, spaceX: 14, spaceY: 22, x: 6, y: 14 });
    this.clock = markup(this.body, { look: 'value', centerX: 0, bottom: 26 });
  }

  setInfo(): void {
    const { mallacticle, senior } = pointsExchange;
    this.held.setInfo(mallacticle);
    this.shelves.clear();
    for (const goods of senior) {
      const cell = new GoodsCell(this.shelves, goods);
      cell.currency?.on('tap', (touch: Touch) => {
        touch.stop();
        this.emit('.show.currency', goods);
      });
      cell.on('tap', () => this.emit('.shop.buy.exchange.mall.goods', goods));
    }
    this.setTime();
  }

  setTime(): void {
    this.clock.text = timeText('商品刷新倒计时X', pointsExchange.mallpointtime);
  }
}

class PointsExchangeGraphWorker extends GraphWorker<PointsExchangePanel> {
  constructor(panel: PointsExchangePanel) {
    super('PointsExchangeGraphWorker', panel);
    panel.on('.show.currency', ({ currency }: Goods) => {
      MusicPlayer.playSound('click');
      const item = DataBase.getElementById('article', currency);
      if (item?.ischangecoin) showAlert(item.description, { title: item.name, flag: Alert.SINGLE_CONFIRM });
    });
    panel.on('.shop.buy.exchange.mall.goods', (goods: Goods) => {
      offerGoods(goods, t('积分兑换'), () => {
        const { id, held, price, currency } = goods;
        if (held >= price) send('SHOP_POINTS_GET_REWARD', { id });
        else addMsg(t('兑换币不足', [DataBase.getElementById('article', currency)?.name ?? '']));
      });
    });
    hear(this, 'SHOP_POINTS_INFO', () => panel.setInfo());
    hear(this, 'SHOP_POINTS_GET_REWARD', ({ articlelist }) => {
      getArticle(articlelist);
      send('SHOP_INFO');
      send('SHOP_POINTS_INFO');
    });
    onTick(this, 'SHOP_POINTS_INFO', () => {
      if (pointsExchange.mallpointtime <= 0) refresh('SHOP_POINTS_INFO');
      else panel.setTime();
    });
  }
}

export class PointsExchangeModule extends PanelModule {
  override readonly dataWorkers = [sock, queue];
  readonly panel = new PointsExchangePanel();
  override readonly graphWorkers = [new PointsExchangeGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('SHOP_POINTS_INFO');
  }
}
