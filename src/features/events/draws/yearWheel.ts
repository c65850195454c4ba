/*
 * A wheel that is turned for tickets, with a side window of tasks that earn them. Info replies
 * fill the panel; a tap passes the checks in `draw`, and the draw's reply goes to `turn`, which
 * stores the prize, spins the wheel and then asks for the info again. The prize kept in `won` goes
 * back to the panel with every info reply. Claiming a task reloads just the task list, and the
 * ticket count follows when that window closes.
 */
import { Alert, addMsg, CloseType, costButton, type Item, onAccepted, showAlert } from '../../../common';
import { ActivityRow, activityModule, greyButton, type RowView, taskButton } from '../../../common/eventWindow';
import { button, type Node } from '../../../engine';
import { send } from '../../../model';
import { type Message, type Reply, RewardState } from '../../../protocol';
import { AppConfig, t } from '../../../tables';
import { DrawGraphWorker, endsIn, GoalsPanel, iconOf, TicketDrawPanel, Wheel } from './kit';

type WheelInfo = Reply<'YEAR_TURNT_INFO'>;
type Task = Message<'TaskWeekendList'>;

/**
 * A task with `num` 3 and `tasknum` 5 becomes a row with 3 reached of 5 needed.
 */
const taskView = ({ taskdescribe, reward, status, num, tasknum, gotos }: Task): RowView => ({
  state: status,
  text: taskdescribe,
  rewards: reward,
  progress: { reached: num, needed: tasknum },
  button: taskButton(status, gotos, greyButton('前往')),
});

class YearTurntablePanel extends TicketDrawPanel {
  readonly wheel = new Wheel(this.body, {
    x: 49,
    y: 292,
    cell: 'yearturntable/reward_bg',
    lights: [`${AppConfig.BG_URL}yeal_ligth1.png`, `${AppConfig.BG_URL}yeal_ligth2.png`],
    restTime: 500,
  });
  readonly btnDraw = costButton(this.body, { look: 'yellow', width: 240, centerX: 0, y: 900, text: t('开始抽奖'), price: 1 });
  readonly btnTasks = button(this.body, { look: 'green-small', text: t('获取奖券'), width: 164, right: 40, y: 916 });

  constructor() {
    super({
      background: 'year_turn_bg.png',
      closeType: CloseType.both,
      help: { title: '周年庆转盘说明', rules: ['周年庆转盘说明内容'] },
    });
    this.tickets.set({ x: 76, y: 924 });
    this.timeTxt.set({ width: this.width - 120 });
    this.timeTxt.restyle({ align: 'center' });
  }

  /**
   * `won` is undefined until a draw has brought a prize. The ticket fields are regrouped as `{ id,
   * num }`, the shape that both the ticket display and `iconOf` are given.
   */
  setInfo({ rewards, ticketid: id, ticket: num, endtime }: WheelInfo, won?: Item): void {
    const ticket = { id, num };
    this.wheel.setPrizes(rewards);
    this.wheel.showWon(won);
    this.tickets.setInfo(ticket);
    this.btnDraw.setIcon(iconOf(ticket));
    this.timeTxt.text = endsIn('活动结束倒计时', endtime, '抽奖活动结束');
  }
}

class YearTurntableGraphWorker extends DrawGraphWorker<YearTurntablePanel, 'YEAR_TURNT_INFO'> {
  private readonly tasks = this.sideWindow(() => this.makeTasks());
  /**
   * Lives as long as the worker and is not cleared between draws.
   */
  private won: Item | undefined;

  constructor(panel: YearTurntablePanel) {
    super('YearTurntableGraphWorker', panel, 'YEAR_TURNT_INFO', { refusal: 'told', lockKey: 'turnTable' });
    const showTips = this.trackRedDots([panel.btnTasks, 'YEALTURN_TASK_TIP_ID'], [panel.btnDraw, 'YEALTURN_EXTRACT_TIP_ID']);
    // `this.won` is read when the reply arrives, so the refresh after a spin already carries the
    // new prize.
    this.onInfo((reply) => {
      panel.setInfo(reply, this.won);
      showTips();
    });
    this.onDraw('YEAR_TURNT_EXTRACT', ({ articlelist, oldid }) => this.turn(articlelist, oldid));
    onAccepted(this, 'YEAR_TURNT_TASKLIST', ({ tasks }) => {
      // A list that arrives while the window is closed is dropped; `openTasks` requests a new one
      // each time.
      if (this.tasks.shown) this.tasks.shown.rows.items = tasks;
    });
    onAccepted(this, 'YEAR_TURNT_TASK_GET', () => send('YEAR_TURNT_TASKLIST'));
    panel.btnDraw.on('tap', () => this.draw());
    panel.btnTasks.on('tap', this.openTasks);
  }

  /**
   * An arrow function, because it is passed on bare as a tap handler and as the alert's `confirm`.
   * The window is opened before the request so that the reply finds it shown.
   */
  private readonly openTasks = (): void => {
    this.tasks.open();
    send('YEAR_TURNT_TASKLIST');
  };

  private makeTasks(): GoalsPanel<Task> {
    // A ready task is claimed. Otherwise the button leads to the task's place, and a negative
    // `gotos` means there is nowhere to go.
    const press = ({ id, status, gotos, shop }: Task) => {
      if (status === RewardState.ready) send('YEAR_TURNT_TASK_GET', { id });
      else if (gotos >= 0) this.goTo(gotos, shop);
    };
    const row = (parent: Node) => new ActivityRow(parent, { arrangement: 'stacked', view: taskView, press });
    const panel = new GoalsPanel({ title: '获取奖券', closeType: CloseType.both, note: 'below', row });
    panel.setNote(t('奖券任务每天零点刷新'));
    // The wheel shows newly claimed tickets when this window closes.
    panel.once('.remove', () => this.ask());
    return panel;
  }

  /**
   * The order of the tests decides the answer: before the first info nothing happens, and with
   * `endtime` 0 and 5 tickets left the player is told that the event is over and no draw is sent.
   * An empty ticket count offers the task window instead.
   */
  private draw(): void {
    const { info } = this;
    if (!info) return;
    if (info.endtime === 0) addMsg(t('抽奖活动已经结束'));
    else if (info.ticket === 0) {
      const names = [t('前往获取'), t('取消')];
      showAlert(t('道具不足，是否前往获取？'), { flag: Alert.CONFIRM_CANCEL, names, confirm: this.openTasks });
    } else this.sendDraw('YEAR_TURNT_EXTRACT');
  }

  private turn(items: Item[], index: number): void {
    // A reply without items keeps the earlier prize.
    this.won = items[0] ?? this.won;
    // Showing the prize and refreshing wait for the callback; asking earlier would repaint the
    // wheel and the ticket count during the spin.
    this.spin(this.base.wheel, index, () => {
      this.showPrize(items);
      this.ask();
    });
  }
}

/**
 * The names repeat the background and the two lights that the panel uses, so a renamed picture has
 * to be changed in both places.
 */
export default activityModule({
  pictures: ['year_turn_bg.png', 'yeal_ligth1.png', 'yeal_ligth2.png'],
  panel: () => new YearTurntablePanel(),
  worker: (panel) => new YearTurntableGraphWorker(panel),
  releasesOnClose: true,
});
