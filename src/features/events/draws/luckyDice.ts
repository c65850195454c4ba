/*
 * Lets the player choose up to four dice a day and compares them with the dice drawn later. The
 * controller keeps the reply, and `showInfo` draws the day of the selected tab from it and then
 * updates the red dot. A tap on a candidate travels as '.click' to `pick`, which checks the day
 * and the remaining picks before asking for confirmation. The panel does not mark the die itself:
 * an accepted pick requests new information, and that reply redraws everything. Tasks in a side
 * window earn more picks.
 */
import {
  Alert,
  addMsg,
  CloseType,
  changeTimeToDateFormat,
  DiceIcon,
  ItemNumGrid,
  onAccepted,
  richText,
  selectionCover,
  setComponentRed,
  showAlert,
} from '../../../common';
import { activityModule, PicturePanel } from '../../../common/eventWindow';
import { button, grid, label, markup, Node, picture, row, scroll } from '../../../engine';
import { DiceEntity, onReply, redDots, refresh, send } from '../../../model';
import { DrawDayState, PickState, type Reply, RewardState } from '../../../protocol';
import { DataBase, t } from '../../../tables';
import { DayTabs, DrawGraphWorker, type Goal, GoalRow, GoalsPanel, iconOf, sortGoals } from './kit';

type Lotto = Reply<'LUCKY_DICE_INFO'>;

const slots = 4;
const help = [
  '1.可在所有待选骰子里，选出你的4个幸运骰子，开奖后，会根据你的中奖情况，将奖励发送至你的邮箱',
  '2.每天你都会有一次免费的选择次数，剩下的次数需要你完成任务去获得',
  '3.本活动每天22点重置，22点之后完成的任务，将会计算在下次开奖周期内',
  '4.中奖分【4中4】,【4中3】,【4中2】,【4中1】四种情况，中的越多，奖励越多',
];

/** A die that was drawn or chosen, or the place for one. */
function addDie(parent: Node, id = 0, state: number = PickState.undecided): void {
  const cell = new Node(parent, { width: 100, height: 100 });
  picture(cell, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', width: 100, height: 100 });
  // An empty slot passes no id and falls back to 0; an id that is not in the table is tolerated as
  // well.
  const src = DataBase.getElementById('dice', id)?.article?.iconUrl ?? '';
  picture(cell, { src, x: -12, y: -18, width: 124, height: 124, fit: 'grow', alpha: state === PickState.miss ? 0.6 : 1 });
  // Dice on the winning row are passed without a state, so they end here and get neither mark;
  // only the player's own dice carry a result.
  if (state === PickState.undecided) return;
  picture(cell, { src: `luckydice/${state === PickState.hit ? '' : 'not_'}winning.png`, centerX: 0, y: 56 });
}

class LuckyDicePanel extends PicturePanel {
  readonly days = new DayTabs(this.body, { x: 34, y: 240, width: 612 });
  /**
   * Stands in the same area as `winners`: the countdown belongs to a day before its draw, the dice
   * to a day after it.
   */
  private readonly time = row(this.body, { centerX: 0, y: 372, space: 8, align: 'middle', visible: false });
  private readonly timeTxt = markup(this.time, { look: 'heading', size: 28 });
  private readonly winners = row(this.body, { x: 95, y: 346, space: 30 });
  private readonly picks = new ItemNumGrid(this.body, { x: 76, y: 492, width: 170 });
  readonly btnPicks = button(this.body, { look: 'yellow-small', text: t('获取次数'), right: 50, y: 484, width: 160 });
  private readonly chosen = row(this.body, { x: 95, y: 566, space: 30 });
  private readonly candidates = grid(scroll(this.body, { x: 34, y: 732, width: 612, height: 366 }).content, {
    x: 26,
    y: 22,
    columns: 5,
    spaceX: 15,
    spaceY: 14,
  });

  constructor() {
    super({ background: 'lukcy_dice_bg.png', closeType: CloseType.shade, help: { title: '幸运骰子活动说明', rules: help } });
    picture(this.time, { src: 'library/clock.png', width: 46, height: 46, fit: 'grow', under: true });
    label(this.body, { look: 'amount', text: t('请从一下骰子中进行选择'), x: 50, y: 698 });
  }

  setInfo({ daydice, dicelist, openday }: Lotto): void {
    // True once every day is drawn; the button for earning picks then disappears.
    const isOver = daydice.every(({ open }) => open === DrawDayState.drawn);
    this.days.setDays(daydice, openday, !isOver);
    this.days.lockAfter(openday);
    // Read after the tabs have been given the new days, so that the content matches the tab that
    // is really selected.
    const { index } = this.days;
    const day = daydice[index];
    if (!day) return;
    const isDrawn = day.open === DrawDayState.drawn;
    this.btnPicks.visible = !isOver;
    // More picks can be earned only for the open day, so other tabs show the button disabled.
    this.btnPicks.disabled = index !== openday;
    this.time.visible = !isDrawn;
    this.timeTxt.text = richText('开奖倒数计时', changeTimeToDateFormat(day.opentime, 'YYYY-MM-dd hh:mm'));
    this.winners.clear();
    // `day.dicelist` holds the dice drawn that day, whereas the `dicelist` of the reply itself
    // holds the candidates.
    if (isDrawn) for (let slot = 0; slot < slots; slot++) addDie(this.winners, day.dicelist[slot]);
    if (day.remainingnum) {
      this.picks.iconName = iconOf(day.remainingnum);
      this.picks.value = t('剩余次数：', [day.remainingnum.num]);
    }
    this.chosen.clear();
    // Draws four places whatever was chosen: with two dice, slots 2 and 3 pass undefined and
    // `addDie` uses its defaults for an undecided, empty place.
    for (let slot = 0; slot < slots; slot++) addDie(this.chosen, day.selectdice[slot]?.id, day.selectdice[slot]?.state);
    this.candidates.clear();
    const picked = day.selectdice.map(({ id }) => id);
    for (const id of dicelist) {
      // An id of 0 is a gap in the layout; an empty node of 100 by 100 keeps the following dice in
      // their columns.
      if (id) this.addCandidate(id, picked.includes(id));
      else new Node(this.candidates, { width: 100, height: 100 });
    }
  }

  private addCandidate(id: number, isChosen: boolean): void {
    const cell = new DiceIcon(this.candidates);
    cell.setInfo(new DiceEntity({ diceid: id }));
    // The entity is made from an id alone, so level and type are hidden, and this happens after
    // `setInfo` has filled the icon.
    cell.levelBg.visible = cell.typeImg.visible = false;
    selectionCover(cell).visible = isChosen;
    cell.on('tap', () => this.emit('.click', id));
  }
}

class LuckyDiceGraphWorker extends DrawGraphWorker<LuckyDicePanel, 'LUCKY_DICE_INFO'> {
  constructor(panel: LuckyDicePanel) {
    super('LuckyDiceGraphWorker', panel, 'LUCKY_DICE_INFO');
    // The base controller stores the reply in `info` before this runs, so `showInfo` can read it
    // from there for replies and tab changes alike.
    this.onInfo(() => this.showInfo());
    onReply(this, 'NEW_TIP', () => this.showTip());
    onAccepted(this, 'LUCKY_DICE_SELECT_DICE', () => this.ask());
    this.listenToTasks();
    panel.days.on('change', () => this.showInfo());
    panel.days.on('due', () => refresh('LUCKY_DICE_INFO'));
    panel.btnPicks.on('tap', () => send('LUCKY_DICE_TASK_INFO'));
    panel.on('.click', (id: number) => this.pick(id));
  }

  override onRegister(): void {
    this.base.days.reset();
  }

  private listenToTasks(): void {
    const press = ({ id, status }: Goal) => status === RewardState.ready && send('LUCKY_DICE_TASK_GET', { id });
    const window = this.sideWindow(
      () => new GoalsPanel({ title: '次数获取任务', closeType: CloseType.both, row: (parent) => new GoalRow(parent, press) }),
    );
    const show = ({ tasklist }: Reply<'LUCKY_DICE_TASK_INFO'>) => {
      const goals = tasklist.map(({ id, taskname, taskdescribe, article, state, completenum, tasknum }) => {
        // A task has at most one reward here, while the shared row expects a list.
        const rewards = article ? [article] : [];
        return { id, name: taskname, text: taskdescribe, rewards, status: state, reached: completenum, needed: tasknum };
      });
      window.open().rows.items = sortGoals(goals);
    };
    onAccepted(this, 'LUCKY_DICE_TASK_INFO', show, { refusal: 'drawn' });
    this.onClaim('LUCKY_DICE_TASK_GET', {
      // A claimed task may add picks, so the tasks and the day's information are both requested
      // again.
      ask: () => {
        send('LUCKY_DICE_TASK_INFO');
        this.ask();
      },
    });
  }

  private get isToday(): boolean {
    // False before the first reply, when there is no `openday` to compare with.
    return this.base.days.index === this.info?.openday;
  }

  private showInfo(): void {
    // The panel goes first because it can move the selected tab, on which `isToday` and with it
    // the red dot depend.
    if (this.info) this.base.setInfo(this.info);
    this.showTip();
  }

  private showTip(): void {
    // The dot is limited to the open day, the one on which the button works.
    setComponentRed(this.base.btnPicks, this.isToday && redDots.has('LUCKY_DICE_TASK_TIP'), 0.9);
  }

  private pick(id: number): void {
    const day = this.info?.daydice[this.base.days.index];
    if (!day) return;
    const { open, remainingnum } = day;
    // The first obstacle that applies is the one reported: another day, then a draw already held,
    // then no picks left. A missing `remainingnum` counts as 0 picks.
    if (!this.isToday) addMsg(t('无法选择！'));
    else if (open !== DrawDayState.waiting) addMsg(t('今日已开奖'));
    else if ((remainingnum?.num ?? 0) <= 0) addMsg(t('次数不足'));
    else showAlert(t('是否选择该骰子'), { flag: Alert.CONFIRM_CANCEL, confirm: () => send('LUCKY_DICE_SELECT_DICE', { id }) });
  }
}

export default activityModule({
  pictures: ['lukcy_dice_bg.png'],
  panel: () => new LuckyDicePanel(),
  worker: (panel) => new LuckyDiceGraphWorker(panel),
});
