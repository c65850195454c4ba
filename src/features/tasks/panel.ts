/*
 * Lays out the task window: a title, three tabs and their contents. The weekly and achievement
 * tabs built here draw what setInfo gives them and emit events for taps, leaving the commands to
 * their controllers. Positions come from the size that TaskPanel hands down, around a shared
 * column 608 wide that starts 108 from the top.
 */
import { norTabs, richText, setComponentRed, TitleBasePanel, timeLeft } from '../../common';
import { RewardLadder } from '../../common/eventWindow';
import { button, label, list, markup, Node } from '../../engine';
import { t } from '../../tables';
import { DailyTabContainer } from './dailyTab';
import type { AchieveList, Achievement, WeeklyList, WeeklyTask } from './models';
import { AchieveElement, WeeklyTabTaskElement } from './row';

const width = 608;
const top = 108;

/** The week's tasks below the rewards for their points. Emits '.click' with a task, '.week.get.click' with a step's index. */
export class WeeklyTabContainer extends Node {
  readonly helpbtn;
  readonly ladder;
  private readonly tasks;
  private readonly timeTxt;

  constructor(size: { width: number; height: number }) {
    super(null, size);
    const x = (size.width - width) / 2;
    const title = { text: t('任务积分换好礼'), x, y: top, height: 44, width, align: 'center', valign: 'middle' } as const;
    label(this, { look: 'amount', ...title });
    this.helpbtn = button(this, { skin: 'library/btn_help.png', right: x, y: top, scale: 0.85 });
    this.ladder = new RewardLadder(this, {
      x,
      y: top + 44,
      width,
      spacing: { side: 0, interval: 126, tail: 125 },
      marker: 'aboveZero',
    });
    // The index is the step's place in week.progress, as setInfo maps the steps without sorting or
    // dropping; the controller looks the step up by it.
    this.ladder.on('.select', (index: number) => this.emit('.week.get.click', index));
    // Title and ladder take the first 210 below top and the countdown the last 62, so a height of
    // 1040 leaves 1040 - 108 - 210 - 62 = 660 for the list.
    const place = { x, y: top + 210, width, height: size.height - top - 210 - 62 };
    const row = (parent: Node) => new WeeklyTabTaskElement(parent, (task) => this.emit('.click', task));
    this.tasks = list<WeeklyTask>(this, { ...place, space: 8, row });
    this.timeTxt = markup(this, { look: 'caption', width: size.width, bottom: 24, height: 26, align: 'center' });
  }

  setInfo(week: WeeklyList, scrolls: boolean): void {
    // A step shows only its first reward, the same one whose tip the weekly controller opens.
    const steps = week.progress.map(({ hasnum, reward, status }) => ({ needed: hasnum, item: reward[0], state: status }));
    this.ladder.setInfo(steps, week.integral, scrolls);
    this.tasks.items = week.tasks;
    this.setTime(week);
  }

  /**
   * Also called on its own at each tick, so the countdown moves without the list being set again.
   */
  setTime({ endtime }: WeeklyList): void {
    this.timeTxt.text = richText('周任务重置倒计时', timeLeft(endtime));
  }
}

/** The list of achievements. Emits '.click' with an achievement. */
export class AchieveTabContainer extends Node {
  private readonly tasks;

  constructor(size: { width: number; height: number }) {
    super(null, size);
    const place = { x: (size.width - width) / 2, y: top, width, height: size.height - top - 24 };
    const row = (parent: Node) => new AchieveElement(parent, (task) => this.emit('.click', task));
    this.tasks = list<Achievement>(this, { ...place, space: 8, row });
  }

  setInfo({ achievelist }: AchieveList): void {
    this.tasks.items = achievelist;
  }
}

export class TaskPanel extends TitleBasePanel {
  /**
   * These fields are set after super returns, when the panel has its size, and before the addTab
   * calls that need them.
   */
  readonly norTab = norTabs(this.body, { width: this.width, height: this.height, tabY: 40, space: 26 });
  private readonly size = { width: this.width, height: this.height };
  readonly daily = new DailyTabContainer(this.size);
  readonly weekly = new WeeklyTabContainer(this.size);
  readonly achieve = new AchieveTabContainer(this.size);

  constructor() {
    super({ height: 1040, title: t('任务') });
    // The order gives the tabs their numbers 0, 1 and 2, which startup and the flags of setTip
    // rely on.
    this.norTab.addTab(t('日常任务'), this.daily);
    this.norTab.addTab(t('每周任务'), this.weekly);
    this.norTab.addTab(t('成就任务'), this.achieve);
  }

  setTip(tips: boolean[]): void {
    tips.forEach((isLit, index) => {
      const tab = this.norTab.getBtn(index);
      if (tab) setComponentRed(tab, isLit, 0.8);
    });
  }
}
