/*
 * Runs a wheel with draws of 1 or 11 turns, paid with tickets or with diamonds for the missing
 * ones. The info reply sets prizes, prices and the closed state; a tap leads through `draw` to the
 * start command, and its answer through `turn` to the light on the wheel or to a list of prizes.
 * Ranking, goals and the candy exchange use the flows of the base worker. Drawing and exchanging
 * have separate countdowns, so the shop can show a time of its own.
 */
import { addMsg, CloseType, costButton, hear, showAddItem } from '../../common';
import { activityModule } from '../../common/activity';
import { button } from '../../engine';
import { onTick, send } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { Countdown, DrawGraphWorker, drawGoals, endsIn, MidComboLotteryPanel, sorted, TicketBoothPanel, Wheel } from './kit';

/**
 * The countdowns belong to the module, not to a window, so the panel and the worker read the same
 * ones.
 */
const drawing = new Countdown('MID_TURN_INFO');
const exchanging = new Countdown('MID_TURN_SHOP_LIST');

const help = [
  '1.本活动抽奖分转1次（每天首次免费，零点刷新）和转11次（只消耗10张抽奖券）',
  '2.每次抽奖需消耗一张【抽奖券】，奖券不足时按100钻/张价格补足',
  '3.抽取次数到达指定值，还可在【奖励】处，领取对应奖励',
  '4.抽取次数前50名还可获得排名奖励，排名奖励通过邮件形式发放',
];
/**
 * The value of `showgame` at which drawing has ended.
 */
const isOver = 1;

class ChristmasRoundTablePanel extends TicketBoothPanel {
  readonly wheel = new Wheel(this.body, {
    x: 49,
    y: 326,
    cell: 'caristamsroundtable/item_bg',
    lights: [`${AppConfig.BG_URL}midaut_light_1.png`, `${AppConfig.BG_URL}midaut_light_2.png`],
  });
  readonly btnOnce = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 924 });
  readonly btnMany = costButton(this.body, { look: 'blue', width: 250, right: 70, y: 924 });
  readonly btnRewards = button(this.body, { look: 'blue-small', text: t('奖励'), width: 160, x: 115, y: 1022 });
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('排名'), width: 160, right: 115, y: 1022 });

  constructor() {
    super({ background: 'caristams_roundtable_bg.png', closeType: CloseType.both, help: { title: '糖果转转转', rules: help } });
  }

  /**
   * `luckyGuy` holds the price of the single draw first and that of the eleven turns second;
   * `draw` picks from it by the same position.
   */
  setInfo({ articlelist, ticketarticle, luckyGuy: [once, many], showgame }: Reply<'MID_TURN_INFO'>): void {
    this.wheel.setPrizes(articlelist);
    this.wheel.setNote(showgame === isOver ? t('抽奖活动结束') : '');
    // Without a ticket article the counter keeps what it showed before.
    if (ticketarticle) this.tickets.setInfo(ticketarticle);
    this.setPrice(this.btnOnce, t('转x次', [1]), once, ticketarticle);
    this.setPrice(this.btnMany, t('转x次', [11]), many, ticketarticle);
    // The grey buttons still take taps, and `draw` answers them with a message that the activity
    // has ended.
    this.btnOnce.grey = this.btnMany.grey = showgame === isOver;
    this.setTime();
  }

  /**
   * Called by `setInfo` and again on ticks. It reads the countdown itself, so no time has to be
   * passed in.
   */
  setTime(): void {
    this.timeTxt.text = endsIn('距离抽奖结束:', drawing.remainingtime, '抽奖活动结束');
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
    hear(this, 'MID_TURN_START', (reply) => this.turn(reply));
    // The reply already has the shape of a ranking and needs no conversion.
    this.ranks('LUCKY_BUY_RANKING_INFO', '抽奖次数', (reply) => reply, { prizes: 'LUCKY_BUY_RANK_REWARD' });
    this.goals('CARISTMAS_TASK_INFO', {
      title: '个人抽奖奖励',
      claim: 'CARISTMAS_GET_REWARD',
      read: (reply) => {
        const { goals, note } = drawGoals(reply);
        return { goals: sorted(goals), note };
      },
    });
    this.trades('MID_TURN_SHOP_LIST', 'MID_TURN_SHOP_BUY', {
      time: exchanging,
      note: '活动结束后，未兑换的糖果会折算成金币，直接发放至你的账户中',
      // A missing coin is replaced by an empty object, so shelves and prices can be set without
      // checks.
      show: (shop, { shoplist, shoplist2, mooncake1 = {}, mooncake2 = {} }) => {
        const shelves = [
          { goods: shoplist, coin: mooncake1 },
          { goods: shoplist2, coin: mooncake2 },
        ];
        // Goods with `subtype` 1 are paid with the first coin and others with the second, in line
        // with the shelves above.
        shop.setInfo(shelves, ({ subtype }) => (subtype === 1 ? mooncake1 : mooncake2));
      },
    });
    panel.btnOnce.on('tap', () => this.draw(0));
    panel.btnMany.on('tap', () => this.draw(1));
    panel.btnRewards.on('tap', () => send('CARISTMAS_TASK_INFO'));
    panel.btnRank.on('tap', () => send('LUCKY_BUY_RANKING_INFO'));
  }

  private draw(type: 0 | 1): void {
    const { info } = this;
    if (!info) return;
    // The countdown isn't asked here: whether drawing has ended is decided by the state in the
    // last info reply.
    if (info.showgame === isOver) {
      addMsg(t('抽奖活动已经结束'));
      return;
    }
    const { luckyGuy, ticketarticle, ticketprice } = info;
    // The help text gives 10 tickets for eleven turns and 100 diamonds for a missing one. With 4
    // tickets in hand, 6 are missing, which makes 600. The command goes out from the callback,
    // after the payment step.
    this.payTickets(luckyGuy[type], ticketarticle, ticketprice, '道具不足，花费钻石抽奖', () => send('MID_TURN_START', { type }));
  }

  private turn({ index, articlelist, thebreadarticle }: Reply<'MID_TURN_START'>): void {
    const { wheel } = this.base;
    // This extra item is shown at once and doesn't wait for the wheel.
    if (thebreadarticle) showAddItem([thebreadarticle]);
    // A negative index names no cell of the wheel: the prizes appear together in a panel, which
    // gets the renewal of the info as its callback.
    if (index < 0) {
      new MidComboLotteryPanel(() => this.ask()).setInfo(articlelist);
      return;
    }
    // The info is asked for after the light has stopped, because its answer sets the prizes of the
    // wheel anew, which would disturb a running turn. Just the first article is shown, as the
    // light points at one cell.
    this.spin(wheel, index, () => {
      wheel.showWon(articlelist[0]);
      this.ask();
      showAddItem(articlelist.slice(0, 1));
    });
  }
}

export default activityModule({
  pictures: ['caristams_roundtable_bg.png', 'midaut_light_1.png', 'midaut_light_2.png'],
  panel: () => new ChristmasRoundTablePanel(),
  worker: (panel) => new ChristmasGraphWorker(panel),
  isReleased: true,
});
