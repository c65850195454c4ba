/*
 * Shows a Plan: seven day buttons and a ladder of point rewards, and below them two tabs with the
 * rows of one day. Tasks, packs and free gifts are turned into entries that pair a row's view with
 * the event its button emits, so both pages share one class and the panel emits for them. setInfo
 * stores the plan without touching the rows; selectDay fills them from the stored plan, so it has
 * to follow setInfo, also when a new plan arrives for the same day.
 */
import {
  addMsg,
  CloseType,
  entityOf,
  type Item,
  norTabs,
  rich,
  StageClosePanel,
  setComponentRed,
  timeLeft,
} from '../../../common';
import { ActivityRow, buttonOf, offerView, RewardLadder, type RowView, taskButton, word } from '../../../common/activity';
import { box, button, list, markup, Node, row } from '../../../engine';
import { RewardState } from '../../../protocol';
import { AppConfig, t } from '../../../tables';
import { checkSpecialTask, type GrowPack, type GrowTask, type Plan, TaskState } from './model';

function taskView(task: GrowTask): RowView {
  const { describe, type, completenum, number, reward, goto } = task;
  const isSpecial = checkSpecialTask(task);
  return {
    state: type === TaskState.tomorrow ? RewardState.waiting : type,
    text: describe,
    rewards: reward.map(entityOf),
    button: type === TaskState.tomorrow ? word('明日开启') : taskButton(type, isSpecial ? -1 : goto),
    progress: { reached: completenum, needed: number },
    isGrand: isSpecial,
  };
}

function packView({ id, type, number, completenum, reward }: GrowPack): RowView {
  // Clamped at zero: a pack bought 5 times with a limit of 3 shows 0 left, not -2.
  const view = offerView(id, reward.map(entityOf), Math.max(0, number - completenum));
  return type === 1 ? view : { ...view, button: word('明日开启') };
}

/**
 * A gift without a state counts as state 0.
 */
function giftView({ id, num, state = 0 }: Item): RowView {
  return {
    state,
    text: t('每天都有免费宝箱领取哦'),
    rewards: [entityOf({ id, num })],
    button: buttonOf(state, word('明日可领')),
  };
}

/** A row of either page, with the event that its button emits. */
interface Entry {
  view: RowView;
  event: [type: string, ...args: unknown[]];
}

const pageWidth = 632;

class Page extends Node {
  private readonly rows;

  constructor(height: number, emit: (...event: Entry['event']) => void) {
    super(null, { width: pageWidth, height });
    // The row takes its look from the entry's view; a press passes on the entry's event, type
    // first and arguments after it.
    const options = { width: pageWidth, view: ({ view }: Entry) => view, press: ({ event }: Entry) => emit(...event) };
    const make = (parent: Node) => new ActivityRow<Entry>(parent, options);
    this.rows = list<Entry>(this, { y: 62, width: pageWidth, height: height - 62, space: 8, row: make });
  }

  setInfo(entries: Entry[], isNew: boolean): void {
    this.rows.items = entries;
    // Goes back to the top for another day only, so that a refresh after a claim does not move the
    // list under the player's finger.
    if (isNew) this.rows.scrollTo(0);
  }
}

/** Seven days with their tasks and packs, and the rewards for the points that tasks bring. */
export class ActivityGrowUpPanel extends StageClosePanel {
  /** The scene above the days, which shows the best of the rewards. */
  readonly sp = box(this.body, { y: 20, width: 600, height: 190, touchable: true });
  readonly ladder = new RewardLadder(this.body, {
    x: 24,
    y: 222,
    width: pageWidth,
    layout: 'total',
    reward: { size: 64, sweeps: true },
  });
  private readonly days = row(this.body, { x: 24, y: 380, space: 5 });
  private readonly norTab = norTabs(this.body, { x: 24, y: 452, width: pageWidth, height: 562, buttonWidth: 250, space: 20 });
  /**
   * Has to stand above the two pages, because fields are initialized in order and each page
   * receives the emitter in its constructor.
   */
  private readonly emitter = (...[type, ...args]: Entry['event']) => this.emit(type, ...args);
  private readonly growContainer = new Page(562, this.emitter);
  private readonly giftContainer = new Page(562, this.emitter);
  private readonly starttxt = markup(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });
  private readonly dayButtons;
  private plan: Plan | undefined;
  /**
   * No day has the index -1, so the first selectDay counts as a new day and scrolls to the top.
   */
  private dayIndex = -1;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}activity_grow.png`, closeType: CloseType.both });
    this.norTab.addTab(t('成长任务'), this.growContainer);
    this.norTab.addTab(t('特惠礼包'), this.giftContainer);
    this.dayButtons = Array.from({ length: 7 }, (_, index) => {
      const place = { width: 86, height: 62, text: t(`day_${index}`), textLook: 'caption' } as const;
      return button(this.days, { ...place, skin: 'activity_grow/day.png', onTap: () => this.choose(index) });
    });
  }

  setInfo(plan: Plan): void {
    this.plan = plan;
    const { day, days, active, points, endtime } = plan;
    this.dayButtons.forEach((tab, index) => {
      tab.alpha = day < index ? 0.5 : 1;
      // Indexes count from 0 and day from 1. With day 3, buttons 0 to 2 have been reached and may
      // show a dot, button 3 is tomorrow, bright but without a dot, and 4 to 6 are dimmed.
      setComponentRed(tab, days[index]?.isReady && index < day, 0.8);
    });
    const steps = active.map(({ number, reward: [item] }) => ({
      needed: number,
      item: item && entityOf(item),
      state: item?.state ?? 0,
    }));
    this.ladder.counts = points;
    this.ladder.setInfo(steps, points.num);
    this.starttxt.text = rich('活动倒计时', timeLeft(endtime));
  }

  selectDay(dayIndex: number): void {
    const { plan } = this;
    const day = plan?.days[dayIndex];
    // Compared before dayIndex is overwritten below.
    const isNew = dayIndex !== this.dayIndex;
    this.dayIndex = dayIndex;
    this.dayButtons.forEach((tab, index) => {
      tab.skin = `activity_grow/day${index === dayIndex ? '_on' : ''}.png`;
    });
    // Without a plan, or for an index outside it, the button is still lit and the index kept, but
    // the pages keep their old rows.
    if (!plan || !day) return;
    const tasks = day.tasks.map((task): Entry => ({ view: taskView(task), event: ['.activity_grow.task.get.reward', task] }));
    const gifts = day.gifts.map((gift): Entry => {
      return { view: giftView(gift), event: ['.activity_grow.giftfree.get.reward', gift, dayIndex] };
    });
    const packs = day.packs.map((pack): Entry => ({ view: packView(pack), event: ['.activity_grow.gift.get.reward', pack] }));
    this.growContainer.setInfo(tasks, isNew);
    // Free gifts come before the packs, which are already sorted by the plan.
    this.giftContainer.setInfo([...gifts, ...packs], isNew);
    setComponentRed(this.norTab.getBtn(0)!, day.isReady && dayIndex < plan.day, 0.8);
    // Only a free gift lights the dot of the second tab; packs do not count.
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
