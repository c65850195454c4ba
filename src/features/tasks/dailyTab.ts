import {
  CloseType,
  changeSecondToMinuteString,
  type Item,
  ItemGrid,
  paper,
  progressBar,
  RewardGrid,
  RewardState,
  StageClosePanel,
  setComponentRed,
  showDiceChest,
} from '../../common';
import type { ActivityRow } from '../../common/activity';
import { button, column, grid, label, Node, picture, row, scroll } from '../../engine';
import { AppConfig, DataBase, t } from '../../tables';
import type { DailyGift, DailyList, Task } from './models';
import { dailyTask, taskRow } from './row';

const width = 608;
const blockHeight = 176;

/** A gift for staying a while. */
class DailyTaskRewardElement extends RewardGrid {
  private readonly caption = label(this, { look: 'small', y: 8, width: this.width, align: 'center', overflow: 'shrink' });
  private gift!: DailyGift;

  constructor(parent: Node, press: (gift: DailyGift) => void) {
    super(parent, { width: 170, height: 186 });
    this.iconBg.y = 34;
    this.on('tap', () => press(this.gift));
  }

  setInfo(gift: DailyGift): void {
    this.gift = gift;
    this.setArticleEntity({ ...gift.item, state: gift.status });
    this.caption.text = gift.minutes ? t('在线x分钟', [gift.minutes]) : t('登录即送');
  }

  setTime(left: number): void {
    const { status } = this.gift;
    this.setTextValue(status, left > 0 ? changeSecondToMinuteString(Math.floor(left / 1000)) : '');
    if (status === RewardState.claimed) this.select = true;
  }
}

/**
 * The day's tasks and their points. Emits '.get.daily.reward' with a gift and its index, and '.daily.task.grown' with a task.
 */
export class DailyTabContainer extends Node {
  private readonly block = picture(this, { src: `${AppConfig.BG_URL}jiemian4.png`, y: 108, width, height: blockHeight });
  readonly box = new ItemGrid(this.block, { x: 24, y: 16, width: 104, height: 104 });
  private readonly boxTxt = label(this.block, { look: 'value', x: 146, y: 34, width: 370, overflow: 'shrink' });
  private readonly hintTxt = label(this.block, { look: 'caption', x: 146, y: 72, width: 440, overflow: 'shrink' });
  readonly helpbtn = button(this.block, { skin: 'library/btn_help.png', right: 14, top: 14 });
  private readonly probar = progressBar(this.block, { x: 24, y: 130, width: 560, height: 28 });
  private readonly panel = scroll(this, { y: 108 + blockHeight + 10, width });
  private readonly content = column(this.panel.content, { space: 10 });
  private readonly giftBlock = new Node(this.content, { width, height: 252 });
  private readonly gifts: DailyTaskRewardElement[];
  private rows: ActivityRow<Task>[] = [];

  constructor(size: { width: number; height: number }) {
    super(null, size);
    this.block.x = this.panel.x = (size.width - width) / 2;
    this.panel.height = size.height - this.panel.y - 24;
    picture(this.giftBlock, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: 252 });
    picture(this.giftBlock, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: 46 });
    label(this.giftBlock, { look: 'amount', text: t('每日在线奖励'), height: 44, width, align: 'center', valign: 'middle' });
    const cells = row(this.giftBlock, { y: 56, space: 30 });
    this.gifts = [0, 1, 2].map(
      (index) => new DailyTaskRewardElement(cells, (gift) => this.emit('.get.daily.reward', gift, index)),
    );
    cells.x = (width - cells.width) / 2;
  }

  setInfo(list: DailyList): void {
    const { integral, needintegral, boxarticleid, giftList, taskList } = list;
    this.probar.value = integral / needintegral;
    this.probar.text = `${integral}/${needintegral}`;
    this.box.setInfo({ id: boxarticleid, num: 1 });
    this.boxTxt.text = DataBase.getElementById('article', boxarticleid)?.name ?? '';
    this.hintTxt.text = t('累积活跃度开启宝箱');
    setComponentRed(this.box, integral >= needintegral && list.taskboxid > 0);
    this.gifts.forEach((cell, index) => {
      cell.visible = index < giftList.length;
      if (cell.visible) cell.setInfo(giftList[index]);
    });
    this.showTasks(taskList);
    this.setTime(list);
  }

  setTime({ taskgiftcds, giftList }: DailyList): void {
    for (const index of giftList.keys()) this.gifts[index]?.setTime(taskgiftcds[index] ?? 0);
  }

  private showTasks(tasks: Task[]): void {
    const make = taskRow(dailyTask, (task: Task) => this.emit('.daily.task.grown', task));
    while (this.rows.length < tasks.length) this.rows.push(make(this.content));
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

/** What the points of the day bring. */
export class RewardExplainAlert extends StageClosePanel {
  constructor(items: Item[]) {
    super({ height: 595, closeType: CloseType.both, title: t('奖励说明') });
    const ground = paper(this, { y: 84, across: 44, down: 124 });
    label(ground, {
      look: 'paperTitle',
      size: 25,
      text: t('收集积分即可获得以下奖励'),
      y: 24,
      width: ground.width,
      align: 'center',
    });
    const cells = grid(ground, { y: 96, columns: 3, spaceX: 30, spaceY: 24 });
    for (const item of items) new TaskBoxElement(cells, item);
    cells.x = (ground.width - cells.width) / 2;
  }
}
