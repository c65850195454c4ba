import {
  CloseType,
  getArticle,
  ItemViewElement,
  norTabs,
  PanelModule,
  progressBar,
  StageClosePanel,
  setComponentRed,
  TabGraphWorker,
} from '../../../common';
import { placesOf } from '../../../common/activity/prizes';
import { type Button, button, label, list, Node, picture, type Row, row } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { onReply, redDots, send } from '../../../model';
import type { Message } from '../../../protocol';
import { t } from '../../../tables';

type Goal = Message<'WordPersonalReward'>;
type Band = Message<'RewardInfo'>;
type Items = readonly Message<'ArticleInfo'>[];

const width = 604;

/** A card with a title and items. */
class RewardCard extends Node {
  private readonly titleTxt;
  protected readonly items;

  constructor(parent: Node, height: number) {
    super(parent, { width, height });
    picture(this, { src: 'library/grid_bg_1.png', slice: '15,15,15,15', width, height });
    const strip = picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: 50 });
    this.titleTxt = label(strip, { look: 'amount', x: 22, width: width - 44, height: 48, valign: 'middle', overflow: 'shrink' });
    this.items = row(this, { x: 22, y: 62, space: 16 });
  }

  protected fill(title: string, items: Items): void {
    this.titleTxt.text = title;
    this.items.clear();
    for (const item of items) {
      const cell = new ItemViewElement(this.items, { width: 88, height: 88 });
      cell.setInfo(item);
      cell.showTip = true;
    }
  }
}

const buttons: Record<number, { look: 'blue-small' | 'green-small'; text: string }> = {
  0: { look: 'blue-small', text: '未达成' },
  1: { look: 'green-small', text: '领取' },
  2: { look: 'green-small', text: '已领取' },
};

class PersonRewardElement extends RewardCard implements Row<Goal> {
  private btnGet: Button | undefined;
  private readonly probar = progressBar(this, { x: 22, y: 162, width: width - 44, height: 30 });

  constructor(
    parent: Node,
    private readonly claim: (goal: Goal) => void,
  ) {
    super(parent, 206);
  }

  show(goal: Goal): void {
    const { describe, reward, status, num, hasnum } = goal;
    this.fill(describe, reward);
    const { look, text } = buttons[status] ?? buttons[2];
    this.btnGet?.destroy();
    const place = { width: 140, right: 22, y: 84, grey: status > 1 };
    this.btnGet = button(this, { look, text: t(text), ...place, onTap: () => this.claim(goal) });
    this.probar.value = hasnum ? num / hasnum : Math.min(1, num);
    this.probar.text = `${num}/${hasnum}`;
  }
}

class RankRewardElement extends RewardCard implements Row<Band> {
  constructor(parent: Node) {
    super(parent, 166);
  }

  show(band: Band): void {
    this.fill(placesOf(band), band.articlelist);
    this.items.centerX = 0;
  }
}

/** Rewards below each other. */
class RewardTab<Entry> extends Node {
  private readonly rows;

  constructor(make: (parent: Node) => Row<Entry>) {
    super(null, { width: 656, height: 900 });
    const place = { x: 12, y: 60, width: 632, height: 820 };
    const ground = picture(this, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    this.rows = list<Entry>(ground, { x: 14, y: 14, width, height: 792, space: 11, row: make });
  }

  setInfo(entries: Entry[]): void {
    this.rows.items = entries;
  }
}

class WorldBossRewardWindow extends StageClosePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 900, y: 70 });
  readonly person = new RewardTab<Goal>((parent) => new PersonRewardElement(parent, (goal) => this.person.emit('.claim', goal)));
  readonly rank = new RewardTab<Band>((parent) => new RankRewardElement(parent));

  constructor() {
    super({ height: 980, closeType: CloseType.both, title: t('伤害奖励') });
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
    super('PersonRewardTCGraphWorker', tab, '.world.boss.reward.leave');
    this.hear('WORLD_BOSS_TASK_INFO', ({ rewards }) => tab.setInfo(rewards));
    this.hear('WORLD_BOSS_TASK_GET', ({ articlelist }) => {
      this.onSelect();
      getArticle(articlelist);
    });
    tab.on('.claim', ({ id, status }: Goal) => status === 1 && send('WORLD_BOSS_TASK_GET', { id }));
  }

  protected override onSelect(): void {
    send('WORLD_BOSS_TASK_INFO');
  }
}

class RankRewardTCGraphWorker extends TabGraphWorker<RewardTab<Band>> {
  constructor(tab: RewardTab<Band>) {
    super('RankRewardTCGraphWorker', tab, '.world.boss.reward.leave');
    this.hear('WORLD_BOSS_RANK_REWARD_INFO', ({ rewardlist }) => tab.setInfo(rewardlist));
  }

  protected override onSelect(): void {
    send('WORLD_BOSS_RANK_REWARD_INFO');
  }
}

class WorldBossRewardGraphWorker extends GraphWorker<WorldBossRewardWindow> {
  constructor(panel: WorldBossRewardWindow) {
    super('WorldBossRewardGraphWorker', panel);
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
  readonly panel = new WorldBossRewardWindow();
  private readonly worker = new WorldBossRewardGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new RankRewardTCGraphWorker(this.panel.rank),
    new PersonRewardTCGraphWorker(this.panel.person),
  ];

  override start(tab: number | string = 0): void {
    super.start();
    this.worker.startup(Number.parseInt(`${tab}`, 10) || 0);
  }
}
