/*
 * Controls the task window and its three tabs. TaskGraphWorker opens a tab, lights the red dots
 * and, on removal, dispatches the action that the tab controllers were built with. Each tab
 * controller sends its list command when chosen, draws the shared list when the reply comes, and
 * turns taps into claims, jumps to other pages or article tips. A claim asks for the list again,
 * so the tab shows the server's state and not a local guess. Ticks on the daily and weekly tabs
 * move the countdowns and reload when they run out.
 */
import {
  getArticle,
  getHelpContent,
  gotoFunction,
  hostPage,
  MusicPlayer,
  showArticleTip,
  showDiceChest,
  showHelpAlert,
  TabGraphWorker,
} from '../../common';
import { paragraphs } from '../../common/activity';
import type { Node } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { sdk } from '../../framework/data';
import { onReply, onTick, redDots, refresh, send } from '../../model';
import { type CommandName, Currency, type Reply, RewardState } from '../../protocol';
import { AppConfig, DataBase, t } from '../../tables';
import { type DailyTabContainer, RewardExplainAlert } from './dailyTab';
import {
  type Achievement,
  achieveList,
  type DailyGift,
  dailyList,
  type Task,
  TaskType,
  type WeeklyTask,
  weeklyList,
} from './models';
import type { AchieveTabContainer, TaskPanel, WeeklyTabContainer } from './panel';

/** Told to the tabs when the window closes. */
const closing = '.tasks.close';
const { waiting: inProgress, ready: claimable } = RewardState;

export class TaskGraphWorker extends GraphWorker<TaskPanel> {
  constructor(panel: TaskPanel) {
    super('TaskGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTips());
  }

  startup(index: number): void {
    this.base.norTab.open(index);
    this.showTips();
  }

  override onRemove(): void {
    this.dispatchAction(closing);
  }

  private showTips(): void {
    // The three flags stand in the order of the tabs, since setTip matches them by index.
    this.base.setTip([redDots.has('Daily_Task_Tip'), redDots.has('TAKE_WEEK_TIP'), redDots.has('Achieve_Task_Tip')]);
  }
}

type Claim = 'DAILY_GET' | 'DALIY_BOX' | 'ACHIEVE_GET' | 'WEEKEND_TASK_GET' | 'WEEKEND_TASK_PRO_GET';
const drawn = { refusal: 'drawn' } as const;

/** Only gold and diamonds are shown, and not even these where a chest's reveal shows them. */
function flyCurrencies({ oldid, articlelist }: Reply<Claim>): void {
  // An oldid that has no article gives undefined here and goes on to the filter below.
  if (DataBase.getElementById('article', oldid)?.isdicechest) return;
  getArticle(articlelist.filter(({ id }) => id === Currency.gold || id === Currency.diamond));
}

/** Leads one kind of tasks: asks for their list when their tab is chosen, and after every claim. */
abstract class TasksGraphWorker<Tab extends Node> extends TabGraphWorker<Tab> {
  constructor(
    name: string,
    tab: Tab,
    private readonly command: CommandName,
  ) {
    super(name, tab, closing);
  }

  /**
   * Doubles as the reload: the sharing and chest handlers call it without a tab being chosen.
   */
  protected override onSelect(): void {
    send(this.command);
  }

  /**
   * The request for the list goes out before show runs, so the display of the rewards does not
   * hold it up.
   */
  protected onClaim(commands: Claim[], show: (reply: Reply<Claim>) => void): void {
    for (const command of commands) {
      this.hearWhileShown(command, (reply) => {
        send(this.command);
        show(reply);
      });
    }
  }

  /** The button of a task leads to where it is done, or claims it. */
  protected press({ status, gotos, shop }: { status: number; gotos: number; shop: number }, claim: () => void): void {
    // A task in neither state does nothing. The window closes only if gotoFunction returns
    // something truthy, so a jump that does not happen leaves it open.
    if (status === claimable) claim();
    else if (status === inProgress && gotoFunction(gotos, shop)) this.factory?.disposeFactory();
  }
}

export class DailyTabGraphWorker extends TasksGraphWorker<DailyTabContainer> {
  constructor(tab: DailyTabContainer) {
    super('DailyTabGraphWorker', tab, 'DAILY_LIST');
    this.hearWhileShown(
      'DAILY_LIST',
      () => {
        // dailyList already holds the new reply here, so the binding task is looked up in the
        // current list.
        this.fetchBindingReward();
        tab.setInfo(dailyList);
      },
      drawn,
    );
    onTick(this, 'DAILY_LIST', () => {
      // Taken from dailyList on each tick, since its arrays are replaced by replies and by
      // countdown steps.
      const { giftList, taskgiftcds } = dailyList;
      if (!this.isShown) return;
      tab.setTime(dailyList);
      // The index pairs a gift with its countdown. Gifts already claimable or claimed are passed
      // over, or their spent countdowns would ask for the list on every tick.
      if (giftList.some(({ status }, index) => status === inProgress && taskgiftcds[index] <= 0)) refresh('DAILY_LIST');
    });
    this.onClaim(['DAILY_GET', 'DALIY_BOX'], flyCurrencies);
    this.hearWhileShown('TASK_WECHAT', () => this.onSelect());
    this.hearWhileShown('TASK_BOX_REWARD', () => this.onSelect());
    this.hearWhileShown('TASK_BOX_REWARD_LIST', ({ articlelist }) => new RewardExplainAlert(articlelist).openAlert());
    this.on('.sdksdkShareBack', ({ status }: { status: number }) => {
      // Status 0 stands for a share that went through; any other result, or a hidden tab, reports
      // nothing.
      if (status === 0 && this.isShown) this.reportShares();
    });
    tab.helpbtn.on('tap', () => send('TASK_BOX_REWARD_LIST'));
    tab.box.on('tap', () => this.openBox());
    tab.on('.get.daily.reward', ({ status, item }: DailyGift, id: number) => {
      if (status === claimable) send('DALIY_BOX', { id });
      else showArticleTip(item);
    });
    tab.on('.daily.task.grown', (task: Task) => {
      // Tested before press, which would treat the waiting binding task as a jump to a page. Once
      // claimable, it goes through press like the rest.
      if (task.status === inProgress && task.type === TaskType.binding) this.bind(task);
      else this.press(task, () => send('DAILY_GET', { id: task.id }));
    });
    tab.on('.we.chat.grown', (task: Task) => this.share(task));
  }

  private openBox(): void {
    const { integral, needintegral, taskboxid, boxarticleid } = dailyList;
    MusicPlayer.playSound('click');
    // Both conditions are needed: 80 of 100 points, or a taskboxid of 0, claims nothing and shows
    // the chest instead, provided that it is a dice chest.
    if (integral >= needintegral && taskboxid) send('TASK_BOX_REWARD', { id: taskboxid });
    else if (DataBase.getElementById('article', boxarticleid)?.isdicechest) showDiceChest(boxarticleid);
  }

  private bind({ gotos }: Task): void {
    if (gotos >= 0 && AppConfig.isApp) sdk.send('sdkBind');
  }

  /** Who bound the account before this task came has earned its reward already. */
  private fetchBindingReward(): void {
    // The list leaves the binding task out when BindAccount is off, and then nothing is sent.
    const task = dailyList.taskList.find(({ type }) => type === TaskType.binding);
    if (AppConfig.isBind && task?.status === inProgress) send('BIND_AOUNT_REWARD');
  }

  /** A phone says later whether anything was shared; a page cannot know and is trusted. */
  private share(task: Task): void {
    if (AppConfig.isApp) {
      // Nothing is reported yet; reportShares does that when '.sdksdkShareBack' arrives.
      factories.get('SDKFactory').dispatchAction('.share.game');
      return;
    }
    const { CHANNEL, SERVERID, OLD_SERVERID } = AppConfig;
    hostPage.shareUrl?.(CHANNEL, SERVERID, OLD_SERVERID);
    send('TASK_WECHAT', { id: task.num });
  }

  private reportShares(): void {
    // The event is read for its status alone and names no task, so each sharing task in progress
    // is reported, by num as in share.
    for (const { type, status, num } of dailyList.taskList) {
      if (type === TaskType.sharing && status === inProgress) send('TASK_WECHAT', { id: num });
    }
  }
}

const weeklyHelp = [
  '1.每完成一个周任务都可获得周积分',
  '2.积分累计到一定数量即可领取对应奖励',
  '3.周任务每周四24：00重置，重置后未领取的奖励及任务会一并重置，请及时领取',
];

export class WeeklyTabGraphWorker extends TasksGraphWorker<WeeklyTabContainer> {
  /** The track goes to the player's points once; after that it stays where the player leaves it. */
  private scroll = true;

  constructor(tab: WeeklyTabContainer) {
    super('WeeklyTabGraphWorker', tab, 'WEEKEND_TASK_INFO');
    this.hearWhileShown(
      'WEEKEND_TASK_INFO',
      () => {
        tab.setInfo(weeklyList, this.scroll);
        this.scroll = false;
      },
      drawn,
    );
    onTick(this, 'WEEKEND_TASK_INFO', () => {
      if (!this.isShown) return;
      tab.setTime(weeklyList);
      // The countdown to the reset has run out, so the tasks on show belong to the old week.
      if (weeklyList.endtime <= 0) refresh('WEEKEND_TASK_INFO');
    });
    // Unlike on the daily tab, all the articles won are passed on, not only gold and diamonds.
    this.onClaim(['WEEKEND_TASK_GET', 'WEEKEND_TASK_PRO_GET'], ({ articlelist }) => getArticle(articlelist));
    tab.on('.click', (task: WeeklyTask) => this.press(task, () => send('WEEKEND_TASK_GET', { id: task.id })));
    tab.on('.week.get.click', (index: number) => {
      const { id, status, reward } = weeklyList.progress[index];
      if (status === claimable) send('WEEKEND_TASK_PRO_GET', { id });
      else showArticleTip(reward[0]);
    });
    tab.helpbtn.on('tap', () => showHelpAlert(getHelpContent(paragraphs(...weeklyHelp)), t('周任务说明')));
  }
}

export class AchieveGraphWorker extends TasksGraphWorker<AchieveTabContainer> {
  constructor(tab: AchieveTabContainer) {
    super('AchieveGraphWorker', tab, 'ACHIEVE_LIST');
    this.hearWhileShown('ACHIEVE_LIST', () => tab.setInfo(achieveList), drawn);
    // A won die is not announced here, as flyCurrencies keeps only gold and diamonds.
    this.onClaim(['ACHIEVE_GET'], flyCurrencies);
    // One kind of deed has one achievement at a time: the kind names it.
    tab.on('.click', (task: Achievement) => this.press(task, () => send('ACHIEVE_GET', { id: task.type })));
  }
}
