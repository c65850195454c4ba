/*
 * Runs a wishing well with two kinds of draw: wishes paid in tickets, and parcels that open once
 * the luck value has reached its maximum. A wish first tosses a coin into the water and then shows
 * its prizes; a parcel draw spins a light round a ring. Before the first parcel the player must
 * choose the possible prizes, and the worker keeps that choice in the info it holds. Each info
 * reply refreshes prices, luck, news and red dots, and each draw asks for a new one.
 */
import {
  addMsg,
  CloseType,
  costButton,
  EffectDirectMove,
  type Item,
  ItemGrid,
  MusicPlayer,
  onAccepted,
  rankRows,
  richText,
  setComponentRed,
  timeLeft,
} from '../../../common';
import { activityModule } from '../../../common/eventWindow';
import { bar, button, ease, label, Node, picture, tween } from '../../../engine';
import { send } from '../../../model';
import type { Reply } from '../../../protocol';
import { DrawKind } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import {
  Broadcast,
  Countdown,
  DrawGraphWorker,
  DrawRankingPanel,
  ExchangePanel,
  explainDie,
  ItemsPanel,
  iconOf,
  isFree,
  MidComboLotteryPanel,
  newsPlace,
  prizeViewTime,
  remainingOf,
  type Shelf,
  TicketDrawPanel,
  ticketsFor,
  WishExchangeAlert,
} from './kit';
import { explainWish, WishChangeSelectDiceAlert, WishChoiceRewardPanel } from './wishChoice';

type Well = Reply<'WISH_POOL_INFO'>;

/**
 * Lives outside the panel and the worker: the panel reads the time from it, the worker checks it
 * for the end.
 */
const drawCountdown = new Countdown('WISH_POOL_INFO');
const help = [1, 2, 3, 4, 5, 6, 7].map((line) => `许愿池规则${line}`);
const water = { x: 340, y: 578 };

/**
 * Pairs each goods list with the coin it is paid in. The coin is repeated on each offer, and an
 * undefined one becomes an empty object.
 */
function shelvesOf({ shoplist, shoplist2, exchange1, exchange2 }: Reply<'WISH_POOL_SHOP_INFO'>): Shelf[] {
  const shelf = (goods: typeof shoplist, coin: Item = {}): Shelf => ({
    coin,
    offers: goods.map((good) => ({
      ...good,
      coin,
      limit: richText('剩余兑换次数', remainingOf(good), ColorEnum.COLOR_WHITE),
      isBargain: !!good.icon,
    })),
  });
  return [shelf(shoplist, exchange1), shelf(shoplist2, exchange2)];
}

/** A prize that floats above the well in a bubble. */
function addBubble(parent: Node, x: number, y: number, size: number): ItemGrid {
  // x and y are the bubble's centre: 160, 466 with size 146 puts its corner at 87, 393.
  const bubble = picture(parent, { src: 'wish/bubble.png', x: x - size / 2, y: y - size / 2, width: size, height: size });
  const prize = new ItemGrid(bubble, { centerX: 0, centerY: 0, width: size * 0.84, height: size * 0.84 });
  prize.on('.select', (item: Item = {}) => explainDie(item));
  // Half a bob lasts 1160, 1340 or 1520 ms for the three bubbles, so they drift out of step.
  const rise = 1000 + x;
  tween(bubble)
    .to({ y: bubble.y - 14 }, rise, ease.sineInOut)
    .to({ y: bubble.y }, rise, ease.sineInOut)
    .repeat();
  return prize;
}

/** Turns golden and glistens when it is full. */
class LuckBar extends Node {
  private readonly bar = bar(this, { skin: 'wish/prograss_red.png', fill: 'wish/prograss_red$bar.png' });
  private readonly clipArea = new Node(this, { x: 12, y: 3, width: 376, height: 30 });
  private readonly light = new EffectDirectMove(this.clipArea, 'scene/chest_light.png', this.clipArea.width);
  private readonly text = label(this, { look: 'amount', width: 400, height: 34, align: 'center', valign: 'middle' });

  setInfo(luck: number, needed: number): void {
    const isFull = luck >= needed;
    this.bar.skin = `wish/prograss_${isFull ? 'yellow' : 'red'}$bar.png`;
    // Luck beyond the maximum is capped at 1, and a maximum of 0 counts as full, so nothing is
    // divided by 0; 30 of 120 gives 0.25.
    this.bar.value = isFull ? 1 : luck / needed;
    this.text.text = `${t('幸运值')}${luck}/${needed}`;
    // Clips the moving light to the bar's inside, and hides the whole area while the bar is not
    // full.
    this.clipArea.clip = this.clipArea.visible = isFull;
    if (isFull) this.light.playEffect();
    else this.light.stopEffect();
  }
}

class WishPanel extends TicketDrawPanel {
  readonly news = new Broadcast(this.body, newsPlace);
  private readonly showcase = [
    addBubble(this.body, 160, 466, 146),
    addBubble(this.body, 340, 440, 190),
    addBubble(this.body, 520, 466, 146),
  ];
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('排名'), x: 50, y: 768, width: 180 });
  readonly btnPrizes = button(this.body, { look: 'blue-small', text: t('奖励一览'), x: 250, y: 768, width: 180 });
  readonly btnShop = button(this.body, { look: 'blue-small', text: t('兑换'), x: 450, y: 768, width: 180 });
  private readonly luck = new LuckBar(this.body, { x: 52, y: 856 });
  readonly btnLuck = button(this.body, { look: 'green-small', text: t('幸运抽奖'), right: 50, y: 850, width: 160 });
  readonly btnOnce = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 936 });
  readonly btnFree = button(this.body, { look: 'yellow', text: t('免费抽奖'), width: 250, x: 70, y: 936, visible: false });
  readonly btnMany = costButton(this.body, { look: 'blue', width: 250, right: 70, y: 936 });

  constructor() {
    super({ background: 'wish_bg.png', closeType: CloseType.shade, help: { title: '许愿池活动说明', rules: help } });
  }

  setInfo({ articlelist, ticketarticle, ticketnum, luckyGuy: [once, many], luckyvalue, maxluckyvalue, othernum }: Well): void {
    for (const [index, cell] of this.showcase.entries()) cell.setInfo(articlelist[index] ?? {});
    this.tickets.setInfo({ id: ticketarticle?.id, num: ticketnum });
    // Both buttons lie on the same spot, so exactly one of them may be visible.
    this.btnFree.visible = isFree(once);
    this.btnOnce.visible = !isFree(once);
    this.btnOnce.text = t('许愿x次', [ticketsFor(once)]);
    this.btnMany.text = t('许愿x次', [othernum]);
    this.setPrice(this.btnOnce, ticketsFor(once), ticketarticle);
    this.setPrice(this.btnMany, ticketsFor(many), ticketarticle);
    setComponentRed(this.btnMany, ticketnum >= ticketsFor(many), 0.9);
    this.luck.setInfo(luckyvalue, maxluckyvalue);
    this.setTime();
  }

  /** The coin that was paid flies into the water. */
  toss(coin: Item | undefined, done: () => void): void {
    const flying = picture(this.body, { src: iconOf(coin), x: water.x, y: 960, width: 96, height: 96, pivotX: 48, pivotY: 48 });
    MusicPlayer.playSound('adturnstart');
    // Two tweens run side by side: two full turns in 700 ms, and a rise and fall of 420 + 280 =
    // 700 ms, so the spin ends as the coin meets the water.
    tween(flying).to({ angle: 720 }, 700);
    tween(flying)
      .to({ y: 360, scale: 1.4 }, 420, ease.quadOut)
      .to({ y: water.y, scale: 0.3 }, 280, ease.quadIn)
      .call(() => {
        flying.destroy();
        done();
      });
  }

  /**
   * Called by setInfo and by the worker's countdown, so the text also moves on between replies.
   */
  setTime(): void {
    this.timeTxt.text = richText('距离活动结束', timeLeft(drawCountdown.remainingtime));
  }
}

class WishGraphWorker extends DrawGraphWorker<WishPanel, 'WISH_POOL_INFO'> {
  private readonly parcels = this.sideWindow(() => this.makeParcels());
  private readonly prizes = this.sideWindow(() => new ItemsPanel('奖励一览'));

  constructor(panel: WishPanel) {
    super('WishGraphWorker', panel, 'WISH_POOL_INFO');
    // The paid and the free button carry the same tip, as only one of them is visible at a time.
    const showTips = this.trackRedDots(
      [panel.btnOnce, 'Wish_Pool_Free_Tip'],
      [panel.btnFree, 'Wish_Pool_Free_Tip'],
      [panel.btnLuck, 'Wish_Pool_Tip'],
    );
    this.onInfo((reply) => {
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
      this.parcels.shown?.setLuck(reply.luckyvalue >= reply.maxluckyvalue);
      showTips();
    });
    this.onCountdown(
      () => drawCountdown.remainingtime <= 0,
      () => panel.setTime(),
    );
    this.onDraw('WISH_POOL_REWARD', ({ articlelist }) => this.showWish(articlelist));
    onAccepted(this, 'WISH_POOL_CHOICE_REWARD', ({ articlelist }) => {
      // Written into the held info because tryLuck looks there right away; without it the list
      // would still be empty until ask is answered, and the choice would open again.
      if (this.info) this.info.choicelucklyreward = articlelist;
      this.ask();
      this.tryLuck();
    });
    this.onDraw('WISH_POOL_LUCKLY_REWARD', (reply) => this.openParcel(reply));
    const row = rankRows({ badges: ['level', 'league', 'cards'] });
    this.onRanking('WISH_POOL_RANKING_INFO', () => new DrawRankingPanel('许愿次数', { row }));
    this.listenToShop();
    for (const btn of [panel.btnOnce, panel.btnFree]) btn.on('tap', () => this.wish(DrawKind.single));
    panel.btnMany.on('tap', () => this.wish(DrawKind.multi));
    panel.btnRank.on('tap', () => send('WISH_POOL_RANKING_INFO'));
    panel.btnShop.on('tap', () => send('WISH_POOL_SHOP_INFO'));
    panel.btnPrizes.on('tap', () => this.prizes.open().setItems(this.info?.allreward ?? []));
    panel.btnLuck.on('tap', () => this.tryLuck());
  }

  private wish(type: number): void {
    this.payTickets(this.info, type, '许愿币不足', () => this.sendDraw('WISH_POOL_REWARD', { type }));
  }

  private showWish(items: Item[]): void {
    const done = () => {
      this.ask();
      this.endShow();
    };
    // Locked only for the 700 ms of the toss; the coin's landing releases the lock before the
    // prize window opens.
    this.lock(true);
    this.base.toss(this.info?.ticketarticle, () => {
      this.lock(false);
      new MidComboLotteryPanel(done).setInfo(items);
    });
  }

  private listenToShop(): void {
    // The message carries the quantity in its type field.
    const exchange = (id: number, count: number) => send('WISH_POOL_SHOP_EXCHANGE', { id, type: count });
    const window = this.sideWindow(() => new ExchangePanel({ QuantityAlert: WishExchangeAlert, exchange }));
    onAccepted(this, 'WISH_POOL_SHOP_INFO', (reply) => window.open().setInfo(shelvesOf(reply)), { refusal: 'drawn' });
    // The shop is asked for again after an exchange, and its reply refills the window through the
    // handler above.
    this.onClaim('WISH_POOL_SHOP_EXCHANGE', { ask: () => send('WISH_POOL_SHOP_INFO') });
  }

  /**
   * Empty both before the first info reply and while nothing has been chosen.
   */
  private get chosen(): Item[] {
    return this.info?.choicelucklyreward ?? [];
  }

  /** The six wishes can be chosen only once. After that, the window with the parcels opens. */
  private tryLuck(): void {
    const choose = (intlist: number[]) => send('WISH_POOL_CHOICE_REWARD', { intlist });
    if (this.chosen.length) this.parcels.open();
    else if (this.info) new WishChangeSelectDiceAlert(this.info.lucklyreward, choose).openAlert();
  }

  private makeParcels(): WishChoiceRewardPanel {
    const panel = new WishChoiceRewardPanel();
    // Evaluated anew at each tap, so it follows the latest info rather than the state in which the
    // window was built.
    const isFull = () => !!this.info && this.info.luckyvalue >= this.info.maxluckyvalue;
    panel.setLuck(isFull());
    panel.btnStart.on('tap', () => (isFull() ? this.sendDraw('WISH_POOL_LUCKLY_REWARD') : addMsg(t('幸运值不足'))));
    panel.btnHelp.on('tap', () => {
      const chosen = new ItemsPanel('已选骰子', explainWish);
      chosen.setItems(this.chosen);
      chosen.openAlert();
    });
    return panel;
  }

  private openParcel({ index, articlelist: [prize] }: Reply<'WISH_POOL_LUCKLY_REWARD'>): void {
    // Uses open, not shown: the window may have been closed before the reply came, and the spin
    // needs its ring.
    const { ring } = this.parcels.open();
    this.ask();
    // Clears the marks of an earlier turn before the light starts.
    for (const parcel of ring.cells) parcel.select = false;
    this.spin(ring, index, () => {
      // The prize is revealed only when the light has stopped, so the result is not given away
      // during the spin.
      if (prize) ring.cells[index]?.setInfo(prize);
      this.endShow(prizeViewTime);
    });
  }
}

export default activityModule({
  pictures: ['wish_bg.png', 'wish_choise_bg.png'],
  panel: () => new WishPanel(),
  worker: (panel) => new WishGraphWorker(panel),
});
