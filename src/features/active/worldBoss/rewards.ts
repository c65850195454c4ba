/*
 * Shows the rewards for the world boss in a window with two tabs, one for the player's own goals
 * and one for the bands of the ranking. Both tabs are the same list class and differ in the
 * function that turns an entry into a row. Each tab has a worker that asks for its list when the
 * tab is selected and fills it from the reply, while the window's worker opens the wanted tab and
 * keeps the red dot up to date. A claim goes from the row through '.claim' to the worker, and its
 * reply makes the list be asked for again.
 */
import { CloseType, getArticle, norTabs, PanelModule, StageClosePanel, setComponentRed, TabGraphWorker } from '../../../common';
import { ActivityRow, buttonOf, greyButton, placesOf, type RowView, yellowButton } from '../../../common/activity';
import { list, Node, picture } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { onReply, redDots, send } from '../../../model';
import { type Message, RewardState } from '../../../protocol';
import { t } from '../../../tables';

type Goal = Message<'WordPersonalReward'>;
type Band = Message<'RewardInfo'>;

const width = 604;

/**
 * `num` is what the player has reached and `hasnum` what the goal needs. The status picks the
 * button: the two made here are for a goal not yet reached and for one already claimed.
 */
const goalOf = ({ describe, reward, status, num, hasnum }: Goal): RowView => ({
  state: status,
  text: describe,
  rewards: reward,
  progress: { reached: num, needed: hasnum },
  button: buttonOf(status, yellowButton('未达成'), greyButton('已领取')),
});

/**
 * A band has neither state nor button, as its row just tells which places get what.
 */
const bandOf = (band: Band): RowView => ({ text: placesOf(band), rewards: band.articlelist });

/** Rewards below each other. */
class RewardTab<Entry> extends Node {
  /**
   * Has no written type: it follows from the assignment in the constructor.
   */
  private readonly rows;

  /**
   * `view` is the one thing that differs between the tabs. The list itself knows nothing about
   * goals or bands.
   */
  constructor(view: (entry: Entry) => RowView) {
    super(null, { width: 656, height: 900 });
    const place = { x: 12, y: 60, width: 632, height: 820 };
    const ground = picture(this, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    // A press hands over the whole entry, so the listener can check the status without looking it
    // up again.
    const row = (parent: Node) => new ActivityRow(parent, { width, view, press: (entry) => this.emit('.claim', entry) });
    this.rows = list<Entry>(ground, { x: 14, y: 14, width, height: 792, space: 11, row });
  }

  setInfo(entries: Entry[]): void {
    this.rows.items = entries;
  }
}

class WorldBossRewardWindow extends StageClosePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 900, y: 70 });
  readonly person = new RewardTab(goalOf);
  readonly rank = new RewardTab(bandOf);

  constructor() {
    super({ height: 980, closeType: CloseType.both, title: t('伤害奖励') });
    // The order counts: the personal tab has to be number 0, because `setTip` puts the red dot on
    // that button and `start` opens number 0 by default.
    this.norTab.addTab(t('个人奖励'), this.person);
    this.norTab.addTab(t('排名奖励'), this.rank);
  }

  setTip(hasReward: boolean): void {
    const tab = this.norTab.getBtn(0);
    if (tab) setComponentRed(tab, hasReward);
  }
}

class PersonRewardTCGraphWorker extends TabGraphWorker<RewardTab<Goal>> {
  constructor(tab: RewardTab<Goal>) {
    super('PersonRewardTCGraphWorker', tab);
    this.hearWhileShown('WORLD_BOSS_TASK_INFO', ({ rewards }) => tab.setInfo(rewards), { refusal: 'ignored' });
    // Asks for the list again before showing what was won, because the claimed goal has a new
    // status which this reply is not used for.
    this.hearWhileShown('WORLD_BOSS_TASK_GET', ({ articlelist }) => {
      this.onSelect();
      getArticle(articlelist);
    });
    // A press on a goal that is not ready sends nothing.
    tab.on('.claim', ({ id, status }: Goal) => status === RewardState.ready && send('WORLD_BOSS_TASK_GET', { id }));
  }

  /**
   * Also called after a claim, so it serves both as the first request and as the refresh.
   */
  protected override onSelect(): void {
    send('WORLD_BOSS_TASK_INFO');
  }
}

class RankRewardTCGraphWorker extends TabGraphWorker<RewardTab<Band>> {
  constructor(tab: RewardTab<Band>) {
    super('RankRewardTCGraphWorker', tab);
    this.hearWhileShown('WORLD_BOSS_RANK_REWARD_INFO', ({ rewardlist }) => tab.setInfo(rewardlist), { refusal: 'ignored' });
  }

  protected override onSelect(): void {
    send('WORLD_BOSS_RANK_REWARD_INFO');
  }
}

class WorldBossRewardGraphWorker extends GraphWorker<WorldBossRewardWindow> {
  constructor(panel: WorldBossRewardWindow) {
    super('WorldBossRewardGraphWorker', panel);
    // Red dots can change while the window is open, for instance after the last claim, so the dot
    // is set on this message as well as at the start.
    onReply(this, 'NEW_TIP', () => this.showTip());
  }

  startup(tab: number): void {
    this.base.norTab.open(tab);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('World_Boss_Personal_Red'));
  }
}

/** What a player's damage to the boss, and his place among all, bring. */
export default class WorldBossRewardModule extends PanelModule {
  /**
   * Has to stay above the workers: fields are set from top to bottom, and both fields below read
   * `panel`.
   */
  readonly panel = new WorldBossRewardWindow();
  private readonly worker = new WorldBossRewardGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RankRewardTCGraphWorker(this.panel.rank),
    new PersonRewardTCGraphWorker(this.panel.person),
  ];

  override start(tab: number | string = 0): void {
    super.start();
    // Accepts a number or a string: '1' opens tab 1, while text that does not begin with a number
    // gives NaN and so tab 0. The window is started first, and then the tab is opened in it.
    this.worker.startup(Number.parseInt(`${tab}`, 10) || 0);
  }
}
