/*
 * Shows a raffle day by day: the numbers that won, or when the next draw takes place, and below
 * them the player's tickets. A reply is kept by the base controller and passed to `setInfo`, which
 * draws the day of the selected tab. Changing the tab draws again from the kept reply without
 * asking the server, while 'due' from the tabs requests a new one.
 */
import { CloseType, changeTimeToDateFormat } from '../../../../common';
import { activityModule, PicturePanel, section } from '../../../../common/eventWindow';
import { label, list, Node, picture, type Row } from '../../../../engine';
import { refresh } from '../../../../model';
import { DrawDayState, type Reply } from '../../../../protocol';
import { t } from '../../../../tables';
import { DayTabs, DrawGraphWorker } from '../kit';
import { TicketList } from './tickets';

type Raffle = Reply<'LUCKY_CHARM_INFO'>;

const help = [
  '1.活动期间进行任意人民币消费行为，都会获得锦鲤券一张（锦鲤券上会记录消费金额）',
  '2.活动期间每晚22点开奖，届时，玩家可以查看自己的奖券是否中奖，中奖的玩家，将会获得中奖锦鲤券对应档位金额*20的钻石奖励，奖励通过邮件发放',
  '3.每晚22点后获取的锦鲤券，将会纳入下次抽奖的抽奖池',
  '4.活动时间11月6日3点-11月11日（共6天）',
];

/** A number that won. */
class TodayLuckyCharmElement extends Node implements Row<number> {
  constructor(parent: Node) {
    super(parent, { width: 570, height: 76 });
  }

  show(number: number): void {
    this.clear();
    // The number is split into its decimal digits, one ball each, and the row is centred: 123
    // needs 3 * 84 = 252, so the balls start at (570 - 252) / 2 = 159 and follow at 243 and 327.
    const digits = [...`${number}`];
    const left = (this.width - digits.length * 84) / 2;
    for (const [place, text] of digits.entries()) {
      const ball = picture(this, { src: 'lucky_charm/ball.png', x: left + place * 84 });
      label(ball, { look: 'yellow', size: 40, text, width: 76, height: 72, align: 'center', valign: 'middle' });
    }
  }
}

class LuckyCharmPanel extends PicturePanel {
  readonly days = new DayTabs(this.body, { x: 34, y: 240, width: 612 });
  private readonly numbers = list<number>(this.body, {
    x: 55,
    y: 336,
    width: 570,
    height: 250,
    space: 8,
    row: (parent) => new TodayLuckyCharmElement(parent),
  });
  /**
   * Lies over the area of the number list, so `setInfo` shows it just while that list is empty.
   */
  private readonly next = label(this.body, {
    look: 'heading',
    x: 90,
    y: 395,
    width: 500,
    height: 130,
    align: 'center',
    valign: 'middle',
    wrap: true,
  });
  private readonly tickets = new TicketList(this.body, 'lucky_charm', { y: 646, height: 388 });

  constructor() {
    super({ background: 'lucky_charm_bg.png', closeType: CloseType.shade });
    this.setHelpInfo(t('全民狂欢季 优惠享福利'), section('活动3•幸运锦鲤大放送', ...help));
  }

  setInfo({ listActivitybuyall, openday }: Raffle): void {
    this.days.setDays(listActivitybuyall, openday);
    // The index is read after `setDays`, which gets the new list and the open day first. Without a
    // day at that index the rest of the window stays as it was.
    const day = listActivitybuyall[this.days.index];
    if (!day) return;
    const { luckydrawnum, opentime, opennum, open, listactivitybuy } = day;
    this.numbers.items = luckydrawnum;
    const coming = t('x开奖抽取x条锦鲤', [changeTimeToDateFormat(opentime, 'MM-dd hh'), opennum]);
    this.next.text = coming;
    this.next.visible = !luckydrawnum.length;
    this.tickets.setInfo(
      listactivitybuy.map(({ num, ...ticket }) => ({ ...ticket, number: `${num}` })),
      open === DrawDayState.drawn,
    );
  }
}

class LuckyCharmGraphWorker extends DrawGraphWorker<LuckyCharmPanel, 'LUCKY_CHARM_INFO'> {
  constructor(panel: LuckyCharmPanel) {
    super('LuckyCharmGraphWorker', panel, 'LUCKY_CHARM_INFO', { refusal: 'ignored' });
    this.onInfo((reply) => panel.setInfo(reply));
    // A tab can change before the first reply has arrived; there is nothing to draw then.
    panel.days.on('change', () => this.info && panel.setInfo(this.info));
    panel.days.on('due', () => refresh('LUCKY_CHARM_INFO'));
  }

  override onRegister(): void {
    this.base.days.reset();
  }
}

export default activityModule({
  pictures: ['lucky_charm_bg.png'],
  panel: () => new LuckyCharmPanel(),
  worker: (panel) => new LuckyCharmGraphWorker(panel),
});
