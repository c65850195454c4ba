/*
 * Runs a prize wheel that is paid for with tickets. Each YEAR_TURNT_INFO reply goes through the
 * worker into the panel's `setInfo`, which refreshes prizes, ticket count and end time. A tap on
 * the draw button sends YEAR_TURNT_EXTRACT; its reply spins the wheel, then shows the gifts and
 * asks for the info again. The worker remembers the first won item between replies, so that the
 * refresh after a spin can still show it.
 */
import { Alert, addMsg, CloseType, costButton, hear, type Item, showAlert, showGiftReward } from '../../common';
import { activityModule } from '../../common/activity';
import { button } from '../../engine';
import { send } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { DrawGraphWorker, endsIn, iconOf, TicketBoothPanel, Wheel } from './kit';

type Birthday = Reply<'YEAR_TURNT_INFO'>;

class YearTurntablePanel extends TicketBoothPanel {
  readonly wheel = new Wheel(this.body, {
    x: 49,
    y: 292,
    cell: 'yearturntable/reward_bg',
    lights: [`${AppConfig.BG_URL}yeal_ligth1.png`, `${AppConfig.BG_URL}yeal_ligth2.png`],
    rest: 500,
  });
  readonly btnDraw = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 900, text: t('开始抽奖'), price: 1 });
  readonly btnTasks = button(this.body, { look: 'blue', text: t('获取奖券'), width: 250, right: 70, y: 900 });

  constructor() {
    super({
      background: 'year_turn_bg.png',
      closeType: CloseType.both,
      help: { title: '周年庆转盘说明', rules: ['周年庆转盘说明内容'] },
    });
  }

  setInfo({ rewards, ticketid: id, ticket: num, endtime }: Birthday, won?: Item): void {
    const ticket = { id, num };
    this.wheel.setPrizes(rewards);
    this.wheel.showWon(won);
    this.tickets.setInfo(ticket);
    this.btnDraw.setIcon(iconOf(ticket));
    this.timeTxt.text = endsIn('活动结束倒计时', endtime, '抽奖活动结束');
  }
}

class YearTurntableGraphWorker extends DrawGraphWorker<YearTurntablePanel, 'YEAR_TURNT_INFO'> {
  private won: Item | undefined;

  constructor(panel: YearTurntablePanel) {
    super('YearTurntableGraphWorker', panel, 'YEAR_TURNT_INFO');
    // Pairs each button with its red dot. The returned function is called after each `setInfo`.
    const showTips = this.trackRedDots([panel.btnTasks, 'YEALTURN_TASK_TIP_ID'], [panel.btnDraw, 'YEALTURN_EXTRACT_TIP_ID']);
    this.onInfo((reply) => {
      panel.setInfo(reply, this.won);
      showTips();
    });
    hear(this, 'YEAR_TURNT_EXTRACT', ({ articlelist, oldid }) => this.turn(articlelist, oldid));
    this.goals('YEAR_TURNT_TASKLIST', {
      title: '获取奖券',
      claim: 'YEAR_TURNT_TASK_GET',
      // Here `num` is the progress and `tasknum` the target: 2 and 5 read as 2 of 5. Fields not
      // renamed pass through with `...task`.
      read: ({ tasks }) => ({
        goals: tasks.map(({ taskdescribe, reward, num, tasknum, ...task }) => {
          return { ...task, text: taskdescribe, rewards: reward, reached: num, needed: tasknum };
        }),
        note: t('奖券任务每天零点刷新'),
      }),
    });
    panel.btnDraw.on('tap', () => this.draw());
    panel.btnTasks.on('tap', this.openTasks);
  }

  /**
   * Field initializers run as soon as `super` returns, so the constructor can already pass this
   * on.
   */
  private readonly openTasks = (): void => send('YEAR_TURNT_TASKLIST');

  /**
   * The order of the checks matters: an ended event is reported even to a player without tickets,
   * who would otherwise be sent off to earn some.
   */
  private draw(): void {
    const { info } = this;
    if (!info) return;
    if (info.endtime === 0) addMsg(t('抽奖活动已经结束'));
    else if (info.ticket === 0) {
      const names = [t('前往获取'), t('取消')];
      showAlert(t('道具不足，是否前往获取？'), { flag: Alert.CONFIRM_CANCEL, names, confirm: this.openTasks });
    } else send('YEAR_TURNT_EXTRACT');
  }

  private turn(items: Item[], index: number): void {
    // An empty list keeps the item won before. This is set ahead of the spin because the info
    // asked for afterwards reads it.
    this.won = items[0] ?? this.won;
    this.spin(this.base.wheel, index, () => {
      showGiftReward(items);
      this.ask();
    });
  }
}

export default activityModule({
  pictures: ['year_turn_bg.png', 'yeal_ligth1.png', 'yeal_ligth2.png'],
  panel: () => new YearTurntablePanel(),
  worker: (panel) => new YearTurntableGraphWorker(panel),
  isReleased: true,
});
