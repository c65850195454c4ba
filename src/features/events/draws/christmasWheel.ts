/*
 * Runs a prize wheel that is paid for with tickets, with a ranking, goals and an exchange shop
 * beside it. An MID_TURN_INFO reply fills the panel; a tap on a draw button passes through the
 * payment to MID_TURN_START, whose reply either spins the wheel to one cell or opens a list of
 * prizes. Both ways end by asking for the info again and ending the show. The two countdowns live
 * outside the classes, and the panel and the shop window read them again on each tick.
 */
import { addMsg, CloseType, checkNewDice, claimOrExplain, costButton, entityOf, type Item, onAccepted } from '../../../common';
import { activityModule, openPrizes } from '../../../common/eventWindow';
import { button } from '../../../engine';
import { onTick, send } from '../../../model';
import { DrawKind, OfferCoin, type Reply } from '../../../protocol';
import { AppConfig, t } from '../../../tables';
import {
  Broadcast,
  Countdown,
  DrawGoalsPanel,
  DrawGraphWorker,
  DrawRankingPanel,
  ExchangePanel,
  endsIn,
  type Goal,
  goalsOf,
  isFree,
  MidComboLotteryPanel,
  MidExchangeAlert,
  newsPlace,
  prizeViewTime,
  type Shelf,
  showGain,
  sortGoals,
  TicketDrawPanel,
  textOf,
  ticketsFor,
  Wheel,
} from './kit';

const drawCountdown = new Countdown('MID_TURN_INFO');
const shopCountdown = new Countdown('MID_TURN_SHOP_LIST');

const rules = [
  '1.本活动抽奖分转1次（每天首次免费，零点刷新）和转11次（只消耗10张抽奖券）',
  '2.每次抽奖需消耗一张【抽奖券】，奖券不足时按100钻/张价格补足',
  '3.抽取次数到达指定值，还可在【奖励】处，领取对应奖励',
  '4.抽取次数前50名还可获得排名奖励，排名奖励通过邮件形式发放',
];
/** The `showgame` of a wheel that can no longer be turned. */
const drawingOver = 1;

/** An offer of either shelf may be priced in either coin. */
function shelvesOf({ shoplist, shoplist2, mooncake1, mooncake2 }: Reply<'MID_TURN_SHOP_LIST'>): Shelf[] {
  // The shelf has its own coin, but an offer picks its coin by `subtype`, so an offer on the first
  // shelf can cost the second coin. A coin missing from the reply becomes an empty item. `limit`
  // shows bought over allowed: `buynum` 4 of `number` 5 reads 4/5.
  const shelf = (goods: typeof shoplist, coin: Item = {}): Shelf => ({
    coin,
    offers: goods.map((good) => ({
      ...good,
      coin: (good.subtype === OfferCoin.first ? mooncake1 : mooncake2) ?? {},
      limit: t('可兑换次数x', [`${good.buynum}/${good.number}`]),
    })),
  });
  return [shelf(shoplist, mooncake1), shelf(shoplist2, mooncake2)];
}

class ChristmasRoundTablePanel extends TicketDrawPanel {
  readonly news = new Broadcast(this.body, newsPlace);
  readonly wheel = new Wheel(this.body, {
    x: 49,
    y: 326,
    cell: 'caristamsroundtable/item_bg',
    lights: [`${AppConfig.BG_URL}midaut_light_1.png`, `${AppConfig.BG_URL}midaut_light_2.png`],
  });
  readonly btnOnce = costButton(this.body, { look: 'yellow', text: t('转x次', [1]), width: 250, x: 70, y: 924 });
  readonly btnMany = costButton(this.body, { look: 'blue', text: t('转x次', [11]), width: 250, right: 70, y: 924 });
  readonly btnRewards = button(this.body, { look: 'yellow-small', text: t('奖励'), width: 160, x: 115, y: 1022 });
  readonly btnRank = button(this.body, { look: 'green-small', text: t('排名'), width: 160, right: 115, y: 1022 });

  constructor() {
    super({ background: 'caristams_roundtable_bg.png', closeType: CloseType.shade, help: { title: '糖果转转转', rules } });
  }

  /**
   * Takes the first entry of `luckyGuy` as the price of a single turn and the second as that of
   * the multiple one.
   */
  setInfo({ articlelist, ticketarticle, luckyGuy: [once, many], showgame }: Reply<'MID_TURN_INFO'>): void {
    this.wheel.setPrizes(articlelist);
    // Written on each reply, so the closing note also disappears if a later reply reopens the
    // wheel.
    this.wheel.setNote(showgame === drawingOver ? t('抽奖活动结束') : '');
    // A reply without the ticket item leaves the ticket display as it was.
    if (ticketarticle) this.tickets.setInfo(ticketarticle);
    // Just the single turn can be free; the multiple one shows its ticket price in any case.
    this.setPrice(this.btnOnce, isFree(once) ? 'free' : ticketsFor(once), ticketarticle);
    this.setPrice(this.btnMany, ticketsFor(many), ticketarticle);
    this.btnOnce.grey = this.btnMany.grey = showgame === drawingOver;
    this.setTime();
  }

  /**
   * Reads the countdown itself, so a new reply and a tick can both call it without passing a time.
   */
  setTime(): void {
    this.timeTxt.text = endsIn('距离抽奖结束', drawCountdown.remainingtime, '抽奖活动结束');
  }
}

class ChristmasGraphWorker extends DrawGraphWorker<ChristmasRoundTablePanel, 'MID_TURN_INFO'> {
  constructor(panel: ChristmasRoundTablePanel) {
    super('CaristmasGraphWorker', panel, 'MID_TURN_INFO');
    const showTips = this.trackRedDots([panel.btnRewards, 'Christmas_Red_Tip'], [panel.btnOnce, 'Aintsty_Red']);
    this.onInfo((reply) => {
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
      showTips();
    });
    onTick(this, 'MID_TURN_INFO', () => panel.setTime());
    this.onDraw('MID_TURN_START', (reply) => this.turn(reply));
    this.onRanking('LUCKY_BUY_RANKING_INFO', () => new DrawRankingPanel('抽奖次数'));
    onAccepted(this, 'LUCKY_BUY_RANK_REWARD', ({ rewardlist }) => openPrizes(rewardlist, { closeType: CloseType.button }));
    this.listenToGoals();
    this.listenToShop();
    panel.btnOnce.on('tap', () => this.draw(DrawKind.single));
    panel.btnMany.on('tap', () => this.draw(DrawKind.multi));
    panel.btnRewards.on('tap', () => send('CARISTMAS_TASK_INFO'));
    panel.btnRank.on('tap', () => send('LUCKY_BUY_RANKING_INFO'));
  }

  private draw(type: number): void {
    // Tests the same flag that greys the buttons, so a tap after the end gets a message and no
    // payment.
    if (this.info?.showgame === drawingOver) addMsg(t('抽奖活动已经结束'));
    else this.payTickets(this.info, type, '道具不足，花费钻石抽奖', () => this.sendDraw('MID_TURN_START', { type }));
  }

  /**
   * A negative `index` means there is no cell to stop on, and the prizes are listed instead.
   * Otherwise the wheel spins to that cell, and the first item of the list is the prize.
   */
  private turn({ index, articlelist, thebreadarticle: extra }: Reply<'MID_TURN_START'>): void {
    const { wheel } = this.base;
    const [prize] = articlelist;
    if (index < 0) {
      new MidComboLotteryPanel(() => {
        checkNewDice();
        this.ask();
        this.endShow();
      }).setInfo(articlelist);
    } else {
      // The prize is announced in the callback, after the wheel has stopped; earlier it would give
      // the result away. `prizeViewTime` delays the end of the show, so that a won chest is not
      // revealed over the prize at once.
      this.spin(wheel, index, () => {
        wheel.showWon(prize);
        this.ask();
        if (prize) addMsg(textOf(prize));
        this.endShow(prizeViewTime);
      });
    }
    // Outside both branches: the extra item is announced right away, even while the wheel is still
    // turning.
    if (extra) addMsg(textOf(extra, '×'));
  }

  private listenToGoals(): void {
    const press = ({ id, status, rewards: [first] }: Goal) =>
      claimOrExplain(status, first, () => send('CARISTMAS_GET_REWARD', { id }));
    const window = this.sideWindow(() => new DrawGoalsPanel(press, { isOnPaper: true }));
    // Goals are sorted before they are shown, so the list may differ in order from the reply.
    const show = (reply: Reply<'CARISTMAS_TASK_INFO'>) => window.open().setInfo(sortGoals(goalsOf(reply)), reply.number);
    onAccepted(this, 'CARISTMAS_TASK_INFO', show, { refusal: 'ignored' });
    this.onClaim('CARISTMAS_GET_REWARD', {
      ask: () => send('CARISTMAS_TASK_INFO'),
      // If `oldid` names a dice chest, nothing is announced here. With `oldid` 0 and 7 gold, the 7
      // gold get a message and a gain effect.
      show: (items, { oldid }) => {
        // The reveal of a chest shows its contents.
        if (entityOf({ id: oldid }).article?.isdicechest) return;
        for (const item of items) {
          addMsg(textOf(item));
          showGain(item);
        }
      },
    });
  }

  /** No control of the wheel asks for the shop: it opens when the server sends its list. */
  private listenToShop(): void {
    const window = this.sideWindow(
      () =>
        new ExchangePanel({
          QuantityAlert: MidExchangeAlert,
          exchange: (id, type) => send('MID_TURN_SHOP_BUY', { id, type }),
          note: '活动结束后，未兑换的月饼会折算成金币，以邮件形式发放',
        }),
    );
    // Ticks go on while the shop is closed; `shown` is then empty and the tick does nothing.
    const showTime = () => window.shown?.setTime(shopCountdown.remainingtime);
    // Sets the time right after opening, because the window would otherwise wait for the next tick
    // to show it.
    const show = (reply: Reply<'MID_TURN_SHOP_LIST'>) => {
      window.open().setInfo(shelvesOf(reply));
      showTime();
    };
    onAccepted(this, 'MID_TURN_SHOP_LIST', show, { refusal: 'ignored' });
    onTick(this, 'MID_TURN_SHOP_LIST', showTime);
    // A purchase requests the list again, and its reply passes through `show` and brings the new
    // limits and coin counts.
    this.onClaim('MID_TURN_SHOP_BUY', { ask: () => send('MID_TURN_SHOP_LIST'), show: () => addMsg(t('兑换成功！')) });
  }
}

export default activityModule({
  pictures: ['caristams_roundtable_bg.png', 'midaut_light_1.png', 'midaut_light_2.png'],
  panel: () => new ChristmasRoundTablePanel(),
  worker: (panel) => new ChristmasGraphWorker(panel),
  releasesOnClose: true,
});
