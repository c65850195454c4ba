/*
 * Drives the plan window: it turns each reply into a plan, keeps the day being looked at and
 * answers the panel's events with claims, purchases or jumps. Opening takes several steps, as
 * begin marks the stage busy, openWindow only starts a short delay, and reveal ends the busy state
 * and shows the window. Removal clears both the delay and the busy mark, since either may still be
 * pending.
 */
import { claimOrExplain, type Item, RechargeManager, RechargeType, showArticleTip } from '../../../common';
import { ActivityGraphWorker, type ActivityWindow, paragraphs } from '../../../common/eventWindow';
import { timers } from '../../../engine';
import { startBusy, stopBusy } from '../../../framework/data';
import { send } from '../../../model';
import { GrowTaskState, RewardState } from '../../../protocol';
import { DataBase, t } from '../../../tables';
import { checkSpecialTask, type GrowPack, type GrowTask, isOnSale, type Plan, planOf } from './model';
import type { ActivityGrowUpPanel } from './panel';

const help = [
  '1.该活动开放7天。所有7天的任务及特惠礼包，逐天解锁，每天可完成当天任务和购买当天特惠礼包，以及查看次日的任务及特惠礼包',
  '2.未解锁的任务可以提前完成，但是奖励只能在任务开启时领取',
  '3.完成任务可以获得活跃度，活跃度累积到一定值可领取对应奖励',
  '4.活动期间，还有每日登录奖励可以领取',
];

const busyKey = 'sevenday';
const openingDelay = 200;
/** Seconds: a reply that never comes must not lock the stage for good. */
const longestWait = 10;

export class ActivityGrowUpGraphWorker extends ActivityGraphWorker<ActivityGrowUpPanel, 'ACTIVITY_GROWUP'> {
  private plan!: Plan;
  /** The day that the player looks at; today when the window opens. */
  private day: number | undefined;

  constructor(panel: ActivityGrowUpPanel) {
    super('ActivityGrowUpGraphWorker', panel, 'ACTIVITY_GROWUP');
    panel.setHelpInfo(t('七日成长计划活动说明'), paragraphs(...help));
    this.onInfo((reply) => {
      this.plan = planOf(reply);
      // Set only on the first reply after opening, so a reply after a claim does not throw the
      // player back to today. The server's day counts from 1: day 3 becomes index 2.
      this.day ??= this.plan.day - 1;
      // Has to come before selectDay, which reads the plan stored by this call.
      panel.setInfo(this.plan);
      panel.selectDay(this.day);
    });
    this.onClaim(
      [
        'ACTIVITY_GROWUP_GET_TASK_REWARD',
        'ACTIVITY_GROWUP_GET_ACTIVE_REWARD',
        'ACTIVITY_GROWUP_GET_SIGN_REWARD',
        'ACTIVITY_GROWUP_GET_FREE_REWARD',
      ],
      { showsFirst: true },
    );
    this.askAfterPurchase();
    panel.on('.activity_grow.select.day', (day: number) => {
      this.day = day;
      panel.selectDay(day);
    });
    // A finished task is claimed, and an ordinary one in progress leads to the place where it can
    // be done. The special task has no such place, so it does nothing until it is ready.
    panel.on('.activity_grow.task.get.reward', (task: GrowTask) => {
      if (task.type === GrowTaskState.ready) send('ACTIVITY_GROWUP_GET_TASK_REWARD', { id: task.id });
      else if (task.type === GrowTaskState.inProgress && !checkSpecialTask(task)) this.goTo(task.goto, task.shop);
    });
    panel.on('.activity_grow.active.get.reward', (id: number) => {
      // The id is the index of the step, not its points, and is looked up in the latest plan.
      const [reward] = this.plan.active[id].reward;
      claimOrExplain(reward?.state, reward, () => send('ACTIVITY_GROWUP_GET_ACTIVE_REWARD', { id }));
    });
    // Not emitted at present: the window has no cells for the log-in rewards.
    panel.on('.activity_grow.sign.get.reward', (id: number) => {
      const reward = this.plan.signreward[id];
      claimOrExplain(reward?.state, reward, () => send('ACTIVITY_GROWUP_GET_SIGN_REWARD', { id }));
    });
    // Here the id is the index of the day, which the panel adds to the item.
    panel.on('.activity_grow.giftfree.get.reward', ({ state }: Item, id: number) => {
      if (state === RewardState.ready) send('ACTIVITY_GROWUP_GET_FREE_REWARD', { id });
    });
    panel.on('.activity_grow.gift.get.reward', (pack: GrowPack) => this.buy(pack));
    // Does nothing when no reward qualified as featured.
    panel.sp.on('tap', () => this.plan.featured && showArticleTip(this.plan.featured));
  }

  override begin(window: ActivityWindow): void {
    // The worker serves more than one opening; clearing the day makes the next first reply choose
    // today again.
    this.day = undefined;
    startBusy(busyKey, longestWait);
    super.begin(window);
  }

  override ask(): void {
    send(this.command);
  }

  override onRemove(): void {
    super.onRemove();
    // Without this, a window removed during the delay would still be opened by the pending call.
    // The busy mark is lifted below because reveal will then not do it.
    timers.clear(this, this.reveal);
    stopBusy(busyKey);
  }

  protected override openWindow(): void {
    // The window is not shown yet; reveal calls the base method once the delay is over.
    timers.once(openingDelay, this, this.reveal);
  }

  private reveal(): void {
    stopBusy(busyKey);
    super.openWindow();
  }

  private buy(pack: GrowPack): void {
    const offer = DataBase.getElementById('shop', pack.id);
    // A pack for a later day, a sold-out pack and one without a shop entry are passed over
    // silently.
    if (isOnSale(pack) && pack.completenum < pack.number && offer)
      RechargeManager.startRecharge(offer.num, RechargeType.growthPlan, offer.id);
  }
}
