/*
 * Shows a daily number raffle: tabs for the days, the winning numbers of the chosen day or a
 * notice of the coming draw, and the player's own tickets. One reply holds the days together, and
 * the worker keeps it, so changing the tab redraws from memory without asking the server.
 */
import { changeTimeToDateFormat } from '../../../common';
import { activityModule } from '../../../common/activity';
import { label, list, Node, picture, type Row } from '../../../engine';
import type { Reply } from '../../../protocol';
import { t } from '../../../tables';
import { BoothPanel, DayTabs, DrawGraphWorker } from '../kit';
import { drawn, TicketList } from './tickets';

type Raffle = Reply<'LUCKY_CHARM_INFO'>;

const help = [
  '活动3•幸运锦鲤大放送',
  '1.活动期间进行任意人民币消费行为，都会获得锦鲤券一张（锦鲤券上会记录消费金额）',
  '2.活动期间每晚22点开奖，届时，玩家可以查看自己的奖券是否中奖，中奖的玩家，将会获得中奖锦鲤券对应档位金额*20的钻石奖励，奖励通过邮件发放',
  '3.每晚22点后获取的锦鲤券，将会纳入下次抽奖的抽奖池',
];

/** A number that won. */
class TodayLuckyCharmElement extends Node implements Row<number> {
  constructor(parent: Node) {
    super(parent, { width: 570, height: 60 });
  }

  show(number: number, index: number): void {
    // A row may be shown again with another number, so the old digits have to go first.
    this.clear();
    if (index % 2 === 0) picture(this, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', width: 570, height: 60 });
    const digits = [...`${number}`];
    // Centres the digits, each in a box of 70. Four digits take 280, so `left` is 145 and the
    // boxes start at 145, 215, 285 and 355. Up to eight digits fit into the width of 570.
    const left = (570 - digits.length * 70) / 2;
    digits.forEach((digit, place) => {
      label(this, { look: 'title', text: digit, x: left + place * 70, width: 70, height: 58, align: 'center', valign: 'middle' });
    });
  }
}

class LuckyCharmPanel extends BoothPanel {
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
   * Lies over the same area as the list of numbers. `setInfo` fills one of the two and leaves the
   * other empty.
   */
  private readonly next = label(this.body, {
    look: 'heading',
    x: 90,
    y: 320,
    width: 500,
    height: 280,
    align: 'center',
    valign: 'middle',
    wrap: true,
  });
  private readonly tickets = new TicketList(this.body, 'lucky_charm', { y: 646, height: 388 });

  constructor() {
    super('lucky_charm_bg.png', '幸运锦鲤大放送', help);
  }

  setInfo({ listActivitybuyall, openday }: Raffle): void {
    // The tabs get their days before `index` is read from them to pick the day to show.
    this.days.setDays(listActivitybuyall, openday);
    const today = listActivitybuyall[this.days.index];
    // Without an entry for the chosen tab the rest of the panel stays as it was.
    if (!today) return;
    const { luckydrawnum, opentime, opennum, open, listactivitybuy } = today;
    this.numbers.items = luckydrawnum;
    const coming = t('x开奖抽取x条锦鲤', [changeTimeToDateFormat(opentime, 'MM-dd hh'), opennum]);
    this.next.text = luckydrawnum.length ? '' : coming;
    // The ticket list takes `number` as text, so `num` is renamed and converted, and the other
    // fields pass through. The second argument says whether the day's draw has taken place.
    this.tickets.setInfo(
      listactivitybuy.map(({ num, ...ticket }) => ({ ...ticket, number: `${num}` })),
      open === drawn,
    );
  }
}

class LuckyCharmGraphWorker extends DrawGraphWorker<LuckyCharmPanel, 'LUCKY_CHARM_INFO'> {
  constructor(panel: LuckyCharmPanel) {
    super('LuckyCharmGraphWorker', panel, 'LUCKY_CHARM_INFO');
    // Holds the last reply for the tab listener below, which does nothing while no reply has come.
    let info: Raffle | undefined;
    this.shows((reply) => {
      info = reply;
      panel.setInfo(reply);
    });
    panel.days.on('change', () => info && panel.setInfo(info));
  }

  override onRegister(): void {
    this.base.days.begin();
  }
}

export default activityModule({
  pictures: ['lucky_charm_bg.png'],
  panel: () => new LuckyCharmPanel(),
  worker: (panel) => new LuckyCharmGraphWorker(panel),
});
