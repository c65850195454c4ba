import { addMsg, costButton, hear, type Item, ItemGrid, progressBar } from '../../common';
import { activityModule } from '../../common/activity';
import { button } from '../../engine';
import { factories } from '../../framework';
import { send } from '../../model';
import type { Reply } from '../../protocol';
import { t } from '../../tables';
import { Countdown, DrawGraphWorker, MidComboLotteryPanel, TicketBoothPanel, timeLeft } from './kit';
import { ChoicePanel, ItemsPanel, LuckyDrawPanel } from './wishChoice';

type Well = Reply<'WISH_POOL_INFO'>;

const drawing = new Countdown('WISH_POOL_INFO');
const exchanging = new Countdown('WISH_POOL_SHOP_INFO');
const help = [1, 2, 3, 4, 5, 6].map((line) => `许愿池规则${line}`);

class WishPanel extends TicketBoothPanel {
  private readonly showcase = [0, 1, 2].map((i) => {
    const size = i === 1 ? 190 : 140;
    const cell = new ItemGrid(this.body, {
      x: 160 + i * 180 - size / 2,
      y: 445 - size / 2 - (i === 1 ? 10 : -10),
      width: size,
      height: size,
    });
    cell.showTip = true;
    return cell;
  });
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('排名'), x: 56, y: 574, width: 130 });
  readonly btnBrowse = button(this.body, { look: 'blue-small', text: t('奖励一览'), x: 196, y: 574, width: 160 });
  readonly btnShop = button(this.body, { look: 'green-small', text: t('兑换'), right: 56, y: 574, width: 130 });
  private readonly luck = progressBar(this.body, { skin: 'wish/prograss_red.png', x: 56, y: 650, width: 400, height: 30 });
  readonly btnLuck = button(this.body, { look: 'green-small', text: t('幸运抽奖'), right: 50, y: 642, width: 160 });
  readonly btnOnce = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 722 });
  readonly btnMany = costButton(this.body, { look: 'green', width: 250, right: 70, y: 722 });

  constructor() {
    super('wish_bg.png', '许愿池活动说明', help);
  }

  setInfo({ articlelist, ticketarticle, luckyGuy: [once, many], luckyvalue, maxluckyvalue, othernum }: Well): void {
    for (const [index, cell] of this.showcase.entries()) if (articlelist[index]) cell.setInfo(articlelist[index]);
    if (ticketarticle) this.tickets.setInfo(ticketarticle);
    this.setPrice(this.btnOnce, t('许愿x次', [1]), once, ticketarticle);
    this.setPrice(this.btnMany, t('许愿x次', [othernum]), many, ticketarticle);
    this.luck.value = maxluckyvalue ? luckyvalue / maxluckyvalue : 0;
    this.luck.text = `${t('幸运值')}${luckyvalue}/${maxluckyvalue}`;
    this.setTime();
  }

  setTime(): void {
    this.timeTxt.text = timeLeft('活动结束倒计时', drawing.remainingtime);
  }
}

class WishGraphWorker extends DrawGraphWorker<WishPanel, 'WISH_POOL_INFO'> {
  private info: Well | undefined;
  private readonly parcels = this.beside(() => this.makeParcels());
  private readonly browse = this.beside(() => new ItemsPanel('奖励一览'));

  constructor(panel: WishPanel) {
    super('WishGraphWorker', panel, 'WISH_POOL_INFO');
    const showTips = this.dots([panel.btnOnce, 'Wish_Pool_Free_Tip'], [panel.btnLuck, 'Wish_Pool_Tip']);
    this.shows((reply) => {
      this.info = reply;
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
      this.parcels.shown?.setLuck(reply.luckyvalue >= reply.maxluckyvalue);
      showTips();
    });
    this.counts(
      () => drawing.remainingtime <= 0,
      () => panel.setTime(),
    );
    hear(this, 'WISH_POOL_REWARD', ({ articlelist }) => new MidComboLotteryPanel(() => this.ask()).setInfo(articlelist));
    hear(this, 'WISH_POOL_CHOICE_REWARD', () => {
      this.ask();
      this.parcels.open();
    });
    hear(this, 'WISH_POOL_LUCKLY_REWARD', (reply) => this.unwrap(reply));
    this.ranks('WISH_POOL_RANKING_INFO', '许愿次数', (reply) => reply);
    this.trades('WISH_POOL_SHOP_INFO', 'WISH_POOL_SHOP_EXCHANGE', {
      time: exchanging,
      show: (shop, { shoplist, shoplist2, exchange1 = {}, exchange2 = {} }) =>
        shop.setInfo([
          { goods: shoplist, coin: exchange1 },
          { goods: shoplist2, coin: exchange2 },
        ]),
    });
    panel.btnOnce.on('tap', () => this.wish(0));
    panel.btnMany.on('tap', () => this.wish(1));
    panel.btnRank.on('tap', () => send('WISH_POOL_RANKING_INFO'));
    panel.btnShop.on('tap', () => send('WISH_POOL_SHOP_INFO'));
    panel.btnBrowse.on('tap', () => this.browse.open().setItems(this.info?.allreward ?? []));
    panel.btnLuck.on('tap', () => this.tryLuck());
  }

  private wish(type: 0 | 1): void {
    if (!this.info) return;
    const { luckyGuy, ticketarticle, ticketprice } = this.info;
    this.payTickets(luckyGuy[type], ticketarticle, ticketprice, '许愿币不足', () => send('WISH_POOL_REWARD', { type }));
  }

  private get chosen(): Item[] {
    return this.info?.choicelucklyreward ?? [];
  }

  /** The six wishes are chosen once; from then on the parcels wait. */
  private tryLuck(): void {
    if (this.chosen.length) this.parcels.open();
    else if (this.info)
      new ChoicePanel(this.info.lucklyreward, (intlist) => send('WISH_POOL_CHOICE_REWARD', { intlist })).openAlert();
  }

  private makeParcels(): LuckyDrawPanel {
    const panel = new LuckyDrawPanel();
    const isFull = () => !!this.info && this.info.luckyvalue >= this.info.maxluckyvalue;
    panel.setLuck(isFull());
    panel.btnStart.on('tap', () => (isFull() ? send('WISH_POOL_LUCKLY_REWARD') : addMsg(t('幸运值不足'))));
    panel.btnChosen.on('tap', () => {
      const chosen = new ItemsPanel('已选骰子');
      chosen.setItems(this.chosen);
      chosen.openAlert();
    });
    return panel;
  }

  private unwrap({ index, articlelist: [prize] }: Reply<'WISH_POOL_LUCKLY_REWARD'>): void {
    const panel = this.parcels.open();
    this.ask();
    this.lock(true);
    panel.ring.once('.complete', () => {
      this.lock(false);
      panel.ring.cells[index]?.setInfo(prize);
      factories.get('HallFactory').dispatchAction('.check.get.new.dice');
    });
    panel.startTurn(index);
  }
}

export default activityModule({
  pictures: ['wish_bg.png', 'wish_choise_bg.png'],
  panel: () => new WishPanel(),
  worker: (panel) => new WishGraphWorker(panel),
});
