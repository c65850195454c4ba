/*
 * Draws the daily tab: a block with the points and their chest, and below it a scrolled column
 * with online gifts and tasks. `setInfo` takes a whole list, keeps the gifts for later taps, and
 * ends with `setTime`, which can also be called alone to refresh the countdowns. Taps on gifts and
 * tasks are only emitted as events, so claiming is left to whoever listens. A separate panel shows
 * the boxes that points can open.
 */
import {
  CloseType,
  changeSecondToMinuteString,
  type Item,
  ItemGrid,
  paper,
  progressBar,
  RewardGrid,
  StageClosePanel,
  setComponentRed,
  showDiceChest,
} from '../../common';
import { button, column, grid, label, Node, picture, row, scroll } from '../../engine';
import { RewardState, TaskType } from '../../protocol';
import { AppConfig, DataBase, t } from '../../tables';
import type { DailyGift, DailyList, Task } from './models';
import { DailyTaskElement } from './row';

const width = 608;
const blockHeight = 132;

/** A reward for time spent online. */
class DailyTaskRewardElement extends RewardGrid {
  private readonly caption = label(this, { look: 'caption', y: 10, width: this.width, align: 'center', overflow: 'shrink' });
  private status: number = RewardState.waiting;

  constructor(parent: Node) {
    super(parent, { width: 196, height: 180, touchable: true, visible: false });
    this.iconBg.set({ x: 30, y: 38, width: this.width - 60 });
    this.icon.x = this.numTxt.x = -30;
  }

  /**
   * Must run before `setTime`, which shows its text together with the status remembered here.
   */
  setInfo({ item, status, minutes }: DailyGift): void {
    this.status = status;
    this.setArticleEntity({ ...item, state: status });
    this.caption.text = t('在线x分钟', [minutes]);
  }

  setTime(left: number): void {
    // `left` is in milliseconds and rounded down to seconds, so 90 500 shows as 90 seconds. At
    // zero or below the text is emptied.
    this.setTextValue(this.status, left > 0 ? changeSecondToMinuteString(Math.floor(left / 1000)) : '');
  }
}

/**
 * The day's tasks and their points. Emits '.get.daily.reward' with a gift and its index, '.we.chat.grown' with a sharing task
 * that is still to be done, and '.daily.task.grown' with any other.
 */
export class DailyTabContainer extends Node {
  private readonly block = picture(this, { src: `${AppConfig.BG_URL}jiemian4.png`, y: 108, width, height: blockHeight });
  readonly box = new ItemGrid(this.block, { x: 18, y: 12, width: 104, height: 104 });
  private readonly boxTxt = label(this.block, { look: 'value', x: 140, y: 14, width: 390, overflow: 'shrink' });
  private readonly hintTxt = label(this.block, { look: 'small', x: 140, y: 48, width: 390, overflow: 'shrink' });
  readonly helpbtn = button(this.block, { skin: 'library/btn_help.png', right: 14, top: 14 });
  private readonly probar = progressBar(this.block, { x: 160, y: 82, width: 428, height: 28 });
  private readonly points = new ItemGrid(this.block, { x: 136, y: 75, width: 42, height: 42 });
  private readonly area = scroll(this, { y: 108 + blockHeight + 8, width });
  private readonly content = column(this.area.content, { space: 8 });
  private readonly gifts: DailyTaskRewardElement[];
  private giftList: DailyGift[] = [];
  private rows: DailyTaskElement[] = [];

  constructor(size: { width: number; height: number }) {
    super(null, size);
    this.block.x = this.area.x = (size.width - width) / 2;
    // The area starts at 108 + 132 + 8 = 248 and leaves 24 free at the bottom, so a tab 900 high
    // gives it 628.
    this.area.height = size.height - this.area.y - 24;
    label(this.content, { look: 'amount', text: t('每日在线奖励'), height: 30, width, align: 'center', valign: 'middle' });
    const cells = row(this.content, { space: 10 });
    this.gifts = [0, 1, 2].map((index) => {
      const cell = new DailyTaskRewardElement(cells);
      // The gift is looked up at the tap, so the handler set once here still emits the right one
      // after `setInfo` has brought a new list.
      cell.on('tap', () => this.emit('.get.daily.reward', this.giftList[index], index));
      return cell;
    });
  }

  setInfo(list: DailyList): void {
    const { integral, needintegral, boxarticleid, giftList, taskList } = list;
    this.giftList = giftList;
    this.points.setInfo({ id: list.integralaid });
    this.probar.value = integral / needintegral;
    this.probar.text = `${integral}/${needintegral}`;
    this.box.setInfo({ id: boxarticleid, num: 1 });
    this.boxTxt.text = DataBase.getElementById('article', boxarticleid)?.name ?? '';
    this.hintTxt.text = t(list.taskboxid ? '累积活跃度开启宝箱' : '已领取');
    // A `taskboxid` of 0 means that the chest is already claimed, so the mark stays off however
    // many points there are.
    setComponentRed(this.box, integral >= needintegral && list.taskboxid > 0);
    this.gifts.forEach((cell, index) => {
      // There are three cells: those without a gift are hidden, and gifts beyond the third are not
      // shown.
      cell.visible = index < giftList.length;
      if (cell.visible) cell.setInfo(giftList[index]);
    });
    this.showTasks(taskList);
    this.setTime(list);
  }

  setTime({ taskgiftcds, giftList }: DailyList): void {
    // A gift without a countdown counts as 0, which empties its text. Gifts without a cell are
    // skipped.
    for (const index of giftList.keys()) this.gifts[index]?.setTime(taskgiftcds[index] ?? 0);
  }

  private showTasks(tasks: Task[]): void {
    const press = (task: Task) => {
      // A sharing task that is no longer waiting takes the ordinary event, like the other tasks.
      const isToShare = task.type === TaskType.sharing && task.status === RewardState.waiting;
      this.emit(isToShare ? '.we.chat.grown' : '.daily.task.grown', task);
    };
    // Rows are reused between lists. With five rows and three tasks nothing is added and the last
    // two are destroyed; with more tasks than rows only the difference is created. Afterwards each
    // task has its row at the same index.
    while (this.rows.length < tasks.length) this.rows.push(new DailyTaskElement(this.content, press));
    for (const extra of this.rows.splice(tasks.length)) extra.destroy();
    for (const [index, task] of tasks.entries()) this.rows[index].show(task, index);
  }
}

/** A chest or another item that the points may bring. */
class TaskBoxElement extends Node {
  constructor(parent: Node, item: Item) {
    super(parent, { width: 150, height: 140 });
    const grid = new ItemGrid(this, { x: 27, width: 96, height: 96 });
    grid.setInfo(item);
    const article = DataBase.getElementById('article', item.id ?? 0);
    label(this, { look: 'paper', text: article?.name ?? '', y: 100, width: 150, align: 'center', overflow: 'shrink' });
    if (article?.isdicechest) grid.on('tap', () => showDiceChest(article.id));
  }
}

/** Lists the boxes that daily points can open. */
export class RewardExplainAlert extends StageClosePanel {
  constructor(items: Item[]) {
    // Each row of three boxes takes 164, a box of 140 and the gap of 24. Four items need two rows,
    // so the height is 220 + 328 = 548.
    super({ height: 220 + 164 * Math.ceil(items.length / 3), closeType: CloseType.both, title: t('奖励说明') });
    const ground = paper(this, { y: 84, insetX: 44, insetY: 124 });
    label(ground, {
      look: 'paperTitle',
      size: 25,
      text: t('收集积分即可获得以下奖励'),
      y: 24,
      width: ground.width,
      align: 'center',
    });
    const cells = grid(ground, { y: 84, columns: 3, spaceX: 30, spaceY: 24 });
    for (const item of items) new TaskBoxElement(cells, item);
    // Centred last, when the boxes are in the grid and its width can be read.
    cells.x = (ground.width - cells.width) / 2;
  }
}
