/*
 * Shows the seven-day plan as day tabs, a ladder of rewards for points and pages of rows for the
 * chosen day. The worker calls setInfo first, which stores the plan and sets the locks, and then
 * selectDay, which fills the pages from that stored plan. Presses go out as events, and a tap on a
 * day changes nothing until the worker answers with selectDay. Rows are kept and refilled, so
 * turning to another day builds new ones only when more are needed than before.
 */
import {
  addMsg,
  CloseType,
  coarseTimeLeft,
  entityOf,
  norTabs,
  richText,
  StageClosePanel,
  setComponentRed,
} from '../../../common';
import { PackRow, RewardLadder, type Step } from '../../../common/eventWindow';
import { Button, box, column, markup, type Node, picture, type Row, Scroll } from '../../../engine';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { checkSpecialTask, type GrowPack, type GrowTask, type Plan, planDays } from './model';
import {
  ActivityGiftFreeElement,
  ActivityGrowUpElement,
  ActivityGrowUpTaskElement,
  type FreeGift,
  packView,
  rowWidth,
} from './rows';

const lowerArea = { y: 392, height: 626 };

/**
 * Shows only the first reward of a step. With an empty reward list `item` stays undefined, and
 * entityOf is not called.
 */
const stepsOf = ({ active }: Plan): Step[] =>
  active.map(({ number, reward: [item] }) => ({ needed: number, item: item && entityOf(item) }));

/** The tab of a day. */
class ActivityDayElement extends Button {
  /**
   * Doubles as the lock flag, since isLocked reads its visibility. A tab counts as open until
   * setInfo says otherwise.
   */
  private readonly cover = picture(this, { src: 'activity_grow/day_cover.png', visible: false, touchable: false });

  constructor(parent: Node, index: number) {
    super(parent, { skin: 'activity_grow/day.png', width: 116, height: 66, text: t(`day_${index}`), textLook: 'amount' });
    picture(this.cover, { src: 'library/lock.png', x: -6, y: -8, width: 32, height: 32, fit: 'inside' });
  }

  get isLocked(): boolean {
    return this.cover.visible;
  }

  setInfo(isLocked: boolean, hasTip: boolean): void {
    this.cover.visible = isLocked;
    setComponentRed(this, hasTip, 0.8, { x: 6, y: 4 });
  }

  setSelect(isSelected: boolean): void {
    this.skin = `activity_grow/day${isSelected ? '_on' : ''}.png`;
  }
}

/** The rows of one kind in a page. Those that a day does not need are kept for the next. */
class Rows<T> {
  private readonly made: (Node & Row<T>)[] = [];

  constructor(
    private readonly parent: Node,
    private readonly make: (parent: Node) => Node & Row<T>,
  ) {}

  /** Shows a row for each entry, below everything else on the page. */
  append(entries: T[]): void {
    // Takes off the old rows of this kind and adds the needed ones back at the end, so the order
    // in which the kinds are appended is their order on the page. If five rows were made and a day
    // has three entries, rows 0 to 2 return and the other two wait in `made`.
    for (const row of this.made) row.remove();
    entries.forEach((entry, index) => {
      // Makes a row only the first time this position is needed; later calls refill it through
      // show.
      this.made[index] ??= this.make(this.parent);
      this.parent.add(this.made[index]).show(entry, index);
    });
  }
}

/** Rows of several kinds below each other. */
class Page extends Scroll {
  readonly rows = column(this.content, { space: 8 });

  constructor() {
    // Starts without a parent, because the page gets its place only when it is handed to addTab.
    super(null, { width: rowWidth, height: lowerArea.height });
  }
}

/**
 * The points as a bar with marks; no window shows it. Emits '.activity_grow.active.get.reward' with the index of a step, and
 * '.no.dragging' and '.can.dragging' around a press, so that the page does not turn meanwhile.
 */
export class ActivityGrowActiveGrid extends RewardLadder {
  constructor(parent: Node) {
    super(parent, {
      width: 655,
      spacing: { side: 40, interval: 123, beyond: 20 },
      marker: 'always',
      reward: { size: 64, sweeps: true },
    });
    this.on('.select', (index: number) => this.emit('.activity_grow.active.get.reward', index));
    this.on('down', () => this.emit('.no.dragging'));
    this.on('up', () => this.emit('.can.dragging'));
  }

  show(plan: Plan): void {
    // `points` is present even when the reply has none, as planOf then puts in a zero count.
    this.countedItem = plan.points;
    this.setInfo(stepsOf(plan), plan.points.num);
  }
}

/** Seven days with their tasks, and the rewards for the points that tasks bring. The page of packs is filled, but has no tab. */
export class ActivityGrowUpPanel extends StageClosePanel {
  /** The scene above the days, which shows the best of the rewards. */
  readonly sp = box(this.body, { y: 20, width: 600, height: 190, touchable: true });
  private readonly activeView = new RewardLadder(this.body, {
    x: 24,
    y: 230,
    width: 632,
    layout: 'total',
    reward: { size: 64, sweeps: true },
  });
  private readonly daysList = column(this.body, { x: 24, y: lowerArea.y + 4, space: 26 });
  private readonly norTab = norTabs(this.body, { x: 152, width: rowWidth, ...lowerArea });
  /**
   * Both pages must stay above the Rows fields: fields are initialised in the order written, and
   * those read `rows` at once.
   */
  private readonly growContainer = new Page();
  private readonly giftContainer = new Page();
  private readonly pressTask = (task: GrowTask) => this.emit('.activity_grow.task.get.reward', task);
  /**
   * Adds the day at the moment of the press, as the rows are reused for other days and the item
   * does not carry its day.
   */
  private readonly pressGift = ({ item }: FreeGift) => this.emit('.activity_grow.giftfree.get.reward', item, this.dayIndex);
  private readonly pressPack = (pack: GrowPack) => this.emit('.activity_grow.gift.get.reward', pack);
  private readonly specialTasks = new Rows<GrowTask>(
    this.growContainer.rows,
    (page) => new ActivityGrowUpTaskElement(page, this.pressTask),
  );
  private readonly tasks = new Rows<GrowTask>(this.growContainer.rows, (page) => new ActivityGrowUpElement(page, this.pressTask));
  private readonly freeGifts = new Rows<FreeGift>(
    this.giftContainer.rows,
    (page) => new ActivityGiftFreeElement(page, this.pressGift),
  );
  private readonly packs = new Rows<GrowPack>(
    this.giftContainer.rows,
    (page) => new PackRow(page, { width: rowWidth, view: packView, press: this.pressPack }),
  );
  private readonly starttxt = markup(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });
  private readonly days;
  private plan: Plan | undefined;
  private dayIndex = 0;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}activity_grow.png`, closeType: CloseType.both });
    this.norTab.addTab(t('成长任务'), this.growContainer);
    this.norTab.addTab(t('特惠礼包'), this.giftContainer);
    this.norTab.tab.visible = false;
    this.activeView.on('.select', (index: number) => this.emit('.activity_grow.active.get.reward', index));
    this.days = Array.from({ length: planDays }, (_, index) => {
      const tab = new ActivityDayElement(this.daysList, index);
      // A locked day gives a message and the day on display does nothing. Any other tap only asks
      // for the change, so that the worker can record the day and keep it through later replies.
      tab.on('tap', () => {
        if (tab.isLocked) addMsg(t('即将开启，敬请期待！'));
        else if (index !== this.dayIndex) this.emit('.activity_grow.select.day', index);
      });
      return tab;
    });
  }

  /**
   * Here `plan.day` counts from 1 and tab indexes from 0, so `plan.day < index` leaves tomorrow
   * open. On day 3, tabs 0 to 3 can be opened and tabs 4 to 6 are locked. The rows are not
   * touched; selectDay has to follow to show the new data.
   */
  setInfo(plan: Plan): void {
    this.plan = plan;
    // Today, the days before and tomorrow can be looked at.
    for (const [index, tab] of this.days.entries()) tab.setInfo(plan.day < index, plan.days[index]?.isReady ?? false);
    this.activeView.countedItem = plan.points;
    this.activeView.setInfo(stepsOf(plan), plan.points.num);
    this.starttxt.text = richText('活动倒计时', coarseTimeLeft(plan.endtime), ColorEnum.COLOR_RED_TEXT);
  }

  selectDay(dayIndex: number): void {
    const { plan, growContainer, giftContainer } = this;
    const day = plan?.days[dayIndex];
    // Must be worked out before `dayIndex` is overwritten. A reply for the same day, such as after
    // a claim, gives false and so keeps the scroll position.
    const isNew = dayIndex !== this.dayIndex;
    this.dayIndex = dayIndex;
    for (const [index, tab] of this.days.entries()) tab.setSelect(index === dayIndex);
    // Without a plan, or with an index outside it, the tab is marked but the rows stay as they
    // were.
    if (!day) return;
    // Appended before the ordinary tasks, which puts the special task at the top of the page.
    this.specialTasks.append(day.tasks.filter(checkSpecialTask));
    this.tasks.append(day.tasks.filter((task) => !checkSpecialTask(task)));
    // The day number from 1 equals the index of tomorrow: on day 3, index 3 is the fourth day.
    this.freeGifts.append(day.gifts.map((item) => ({ item, isTomorrow: dayIndex === plan.day })));
    this.packs.append(day.packs);
    // Another day starts from the top of both pages, even the one that is not on display.
    if (isNew) growContainer.offset = giftContainer.offset = 0;
    setComponentRed(this.norTab.getBtn(0)!, day.isReady, 0.8);
  }
}
