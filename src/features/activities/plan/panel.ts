import {
  addMsg,
  CloseType,
  changeSecondToDateString1,
  type Item,
  norTabs,
  RewardState,
  StageClosePanel,
  setComponentRed,
} from '../../../common';
import { ActivityRow, buttonOf, PointsLadder, type RowView } from '../../../common/activity';
import { box, button, column, list, markup, Node } from '../../../engine';
import { AppConfig, ColorEnum, DataBase, Locale, t } from '../../../tables';
import { checkSpecialTask, type GrowPack, type GrowTask, type Plan, TaskState } from './model';

const html = (key: string, ...parameters: (string | number)[]) => Locale.getHtmlString(key, parameters) ?? '';
const tomorrow = { text: '明日开启', look: 'yellow-small', grey: true } as const;

function taskView(task: GrowTask): RowView {
  const { describe, type, completenum, number, reward } = task;
  const color = type ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT;
  const isWaiting = type === TaskState.inProgress;
  const own = isWaiting
    ? { ...buttonOf(type, '前往'), grey: task.goto < 0 }
    : type === TaskState.tomorrow
      ? tomorrow
      : buttonOf(type);
  return {
    text: html('七日任务描述', describe, color, completenum, number),
    rewards: reward,
    button: isWaiting && checkSpecialTask(task) ? undefined : own,
    progress: { reached: completenum, needed: number },
  };
}

function packView({ id, type, number, completenum, reward }: GrowPack): RowView {
  const { displaynum = 0, price = 0 } = DataBase.getElementById('shop', id) ?? {};
  const left = Math.max(0, number - completenum);
  const color = left ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT;
  const sold = { text: '已购买', look: 'yellow-small', grey: true } as const;
  const tenths = `${(Number(displaynum) * 10) / Number(price)}`.slice(0, 3);
  return {
    text: html('剩余购买次数', color, left),
    name: Number(price) ? t('x折换行', [tenths]).replace('\n', '') : '',
    rewards: reward,
    button: type !== 1 ? tomorrow : left ? { text: t('符号价格', [displaynum]), look: 'yellow-small' } : sold,
  };
}

function giftView(item: Item, isTomorrow: boolean): RowView {
  const { state = 0 } = item;
  return {
    text: t('每天都有免费宝箱领取哦'),
    rewards: [{ id: item.id, num: item.num }],
    button: isTomorrow && state === RewardState.waiting ? { ...tomorrow, text: '明日可领' } : buttonOf(state),
  };
}

/** A row of either page, with the event that its button emits. */
interface Entry {
  view: RowView;
  event: [type: string, ...args: unknown[]];
}

const pageWidth = 506;

class Page extends Node {
  private readonly rows;

  constructor(height: number, emit: (...event: Entry['event']) => void) {
    super(null, { width: pageWidth, height });
    const options = {
      width: pageWidth,
      height: 178,
      view: ({ view }: Entry) => view,
      press: ({ event }: Entry) => emit(...event),
    };
    const row = (parent: Node) => new ActivityRow<Entry>(parent, options);
    this.rows = list<Entry>(this, { y: 62, width: pageWidth, height: height - 62, space: 10, row });
  }

  setInfo(entries: Entry[], isNew: boolean): void {
    this.rows.items = entries;
    if (isNew) this.rows.scrollTo(0);
  }
}

/** Seven days with their tasks and packs, and the rewards for the points that tasks bring. */
export class ActivityGrowUpPanel extends StageClosePanel {
  /** The scene above the days, which shows the best of the rewards. */
  readonly sp = box(this.body, { y: 20, width: 600, height: 190, touchable: true });
  readonly ladder = new PointsLadder(this.body, { x: 18, y: 226, width: 644, badge: 'activity_grow/now_activity.png' });
  private readonly days = column(this.body, { x: 22, y: 426, space: 24 });
  private readonly norTab = norTabs(this.body, { x: 150, y: 420, width: pageWidth, height: 630, buttonWidth: 225, space: 20 });
  private readonly emitter = (...[type, ...args]: Entry['event']) => this.emit(type, ...args);
  private readonly growContainer = new Page(630, this.emitter);
  private readonly giftContainer = new Page(630, this.emitter);
  private readonly starttxt = markup(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });
  private readonly dayButtons;
  private plan: Plan | undefined;
  private dayIndex = -1;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}activity_grow.png`, closeType: CloseType.both });
    this.norTab.addTab(t('成长任务'), this.growContainer);
    this.norTab.addTab(t('特惠礼包'), this.giftContainer);
    this.dayButtons = Array.from({ length: 7 }, (_, index) => {
      const place = { width: 118, height: 62, text: t(`day_${index}`), textLook: 'amount' } as const;
      return button(this.days, { ...place, skin: 'activity_grow/day.png', onTap: () => this.choose(index) });
    });
  }

  setInfo(plan: Plan): void {
    this.plan = plan;
    const { day, days, active, points, endtime } = plan;
    this.dayButtons.forEach((tab, index) => {
      tab.grey = day < index;
      setComponentRed(tab, days[index]?.isReady && index < day, 0.8);
    });
    const steps = active.map(({ number, reward: [item] }) => ({ needed: number, item, state: item?.state ?? 0 }));
    this.ladder.setInfo(steps, points);
    this.starttxt.text = html('活动倒计时', ColorEnum.COLOR_RED_TEXT, changeSecondToDateString1(Math.floor(endtime / 1000)));
  }

  selectDay(dayIndex: number): void {
    const { plan } = this;
    const day = plan?.days[dayIndex];
    const isNew = dayIndex !== this.dayIndex;
    this.dayIndex = dayIndex;
    this.dayButtons.forEach((tab, index) => {
      tab.skin = `activity_grow/day${index === dayIndex ? '_on' : ''}.png`;
    });
    if (!plan || !day) return;
    const tasks = day.tasks.map((task): Entry => ({ view: taskView(task), event: ['.activity_grow.task.get.reward', task] }));
    const gifts = day.gifts.map((gift): Entry => {
      return { view: giftView(gift, dayIndex === plan.day), event: ['.activity_grow.giftfree.get.reward', gift, dayIndex] };
    });
    const packs = day.packs.map((pack): Entry => ({ view: packView(pack), event: ['.activity_grow.gift.get.reward', pack] }));
    this.growContainer.setInfo(tasks, isNew);
    this.giftContainer.setInfo([...gifts, ...packs], isNew);
    setComponentRed(this.norTab.getBtn(0)!, day.isReady && dayIndex < plan.day, 0.8);
    setComponentRed(
      this.norTab.getBtn(1)!,
      day.gifts.some(({ state }) => state === RewardState.ready),
      0.8,
    );
  }

  /** Today, the days before and tomorrow can be looked at. */
  private choose(index: number): void {
    if (this.plan && index > this.plan.day) addMsg(t('即将开启，敬请期待！'));
    else if (index !== this.dayIndex) this.emit('.activity_grow.select.day', index);
  }
}
