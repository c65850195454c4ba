/*
 * Drives the daily tab: DAILY_LIST replies fill the shared dailyList, and the handlers here draw
 * it and answer the tab's taps by sending commands. Claims of tasks and gifts go through onClaim,
 * which also asks for the list again; sharing and the points chest reload it through ask. A tick
 * keeps the countdowns moving and reloads once a gift falls due. In the app, a share is reported
 * only when the share event comes back.
 */
import { hostPage, MusicPlayer, showArticleTip, showDiceChest } from '../../common';
import { factories } from '../../framework';
import { sdk } from '../../framework/data';
import { onTick, refresh, send } from '../../model';
import { RewardState, TaskType } from '../../protocol';
import { AppConfig, DataBase } from '../../tables';
import { type DailyTabContainer, RewardExplainAlert } from './dailyTab';
import { type DailyGift, dailyList, type Task } from './models';
import { evenIfRefused, flyCurrencies, TasksGraphWorker } from './worker';

export class DailyTabGraphWorker extends TasksGraphWorker<DailyTabContainer> {
  constructor(tab: DailyTabContainer) {
    super('DailyTabGraphWorker', tab, 'DAILY_LIST');
    this.onAcceptedWhileShown(
      'DAILY_LIST',
      () => {
        this.fetchBindingReward();
        tab.setInfo(dailyList);
      },
      evenIfRefused,
    );
    onTick(this, 'DAILY_LIST', () => {
      // Read afresh on each tick, because setInfo and refreshTime replace these arrays instead of
      // changing them.
      const { giftList, taskgiftcds } = dailyList;
      if (!this.isShown) return;
      tab.setTime(dailyList);
      // A gift of 1500 ms goes to 500 and then to -500 in two one-second steps, hence the test for
      // zero or less.
      if (giftList.some(({ status }, index) => status === RewardState.waiting && taskgiftcds[index] <= 0)) refresh('DAILY_LIST');
    });
    this.onClaim(['DAILY_GET', 'DALIY_BOX'], flyCurrencies);
    this.onAcceptedWhileShown('TASK_WECHAT', () => this.ask());
    this.onAcceptedWhileShown('TASK_BOX_REWARD', () => this.ask());
    this.onAcceptedWhileShown('TASK_BOX_REWARD_LIST', ({ articlelist }) => new RewardExplainAlert(articlelist).openAlone());
    this.on('.sdksdkShareBack', ({ status }: { status: number }) => {
      if (status === 0 && this.isShown) this.reportShares();
    });
    tab.helpbtn.on('tap', () => send('TASK_BOX_REWARD_LIST'));
    tab.box.on('tap', () => this.openBox());
    tab.on('.get.daily.reward', ({ status, item }: DailyGift, id: number) => {
      if (status === RewardState.ready) send('DALIY_BOX', { id });
      else showArticleTip(item);
    });
    tab.on('.daily.task.grown', (task: Task) => {
      // A waiting binding task is caught here, as press would try to lead to a page; once ready,
      // it is claimed like the others.
      if (task.status === RewardState.waiting && task.type === TaskType.binding) this.bind(task);
      else this.press(task, () => send('DAILY_GET', { id: task.id }));
    });
    tab.on('.we.chat.grown', (task: Task) => this.share(task));
  }

  private openBox(): void {
    const { integral, needintegral, taskboxid, boxarticleid } = dailyList;
    MusicPlayer.playSound('click');
    // Enough points alone do not claim: with 100 of 100 points and a taskboxid of 0, the tap falls
    // through to the chest, which is shown if it is a dice chest.
    if (integral >= needintegral && taskboxid) send('TASK_BOX_REWARD', { id: taskboxid });
    else if (DataBase.getElementById('article', boxarticleid)?.isdicechest) showDiceChest(boxarticleid);
  }

  private bind({ gotos }: Task): void {
    if (gotos >= 0 && AppConfig.isApp) sdk.send('sdkBind');
  }

  /** An account that is already bound has done the binding task. */
  private fetchBindingReward(): void {
    const task = dailyList.taskList.find(({ type }) => type === TaskType.binding);
    if (AppConfig.isBind && task?.status === RewardState.waiting) send('BIND_AOUNT_REWARD');
  }

  /** The app reports later whether the share went through; a browser cannot know, so there it counts at once. */
  private share(task: Task): void {
    if (AppConfig.isApp) {
      factories.get('SDKFactory').dispatchAction('.share.game');
      return;
    }
    const { CHANNEL, SERVERID, OLD_SERVERID } = AppConfig;
    hostPage.shareUrl?.(CHANNEL, SERVERID, OLD_SERVERID);
    // The command takes the task's num, not its id, as in reportShares.
    send('TASK_WECHAT', { id: task.num });
  }

  private reportShares(): void {
    for (const { type, status, num } of dailyList.taskList) {
      if (type === TaskType.sharing && status === RewardState.waiting) send('TASK_WECHAT', { id: num });
    }
  }
}
