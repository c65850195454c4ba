import { CursorElement, PackageGrid, progressBar, selectionCover } from '../../../common';
import { bar, label, list, Node, picture, type Row, scroll } from '../../../engine';
import { ArticleEntity, type LegionPersonalVo, t } from '../../../tables';
import type { UnionTaskVo, unionTasks } from '../model/unions';

/** Of tasks and rewards alike. */
export enum RewardState {
  ahead,
  ready,
  claimed,
}

/** The margin before the first reward and after the last, and the way from one to the next. */
const side = 134;
const interval = 120;
const trackTop = 62;

/** Where on the track a contribution lies. */
export function placeOf(contribution: number, steps: number[]): number {
  const next = steps.findIndex((step) => contribution <= step);
  if (next < 0) return side + (steps.length - 1) * interval + side / 3;
  const before = steps[next - 1] ?? 0;
  return side + (next - 1) * interval + (interval * (contribution - before)) / (steps[next] - before);
}

class UnionReward extends Node {
  private readonly grid = new PackageGrid(this, { x: 14, y: 26, width: 68, height: 68 });
  private readonly cover = selectionCover(this.grid);

  constructor(parent: Node, { consume, rewardVo }: LegionPersonalVo, x: number) {
    super(parent, { x: x - 48, y: trackTop + 34, width: 96, height: 96 });
    label(this, { look: 'small', text: consume, width: 96, align: 'center' });
    this.grid.setInfo(rewardVo);
  }

  set state(state: RewardState) {
    this.grid.setSelect(state === RewardState.ready);
    this.cover.visible = state === RewardState.claimed;
  }
}

/** The rewards for what the player has given, along a track. */
export class UnionContribution extends Node {
  private readonly area;
  private readonly rewards: UnionReward[];
  private readonly steps: number[];
  private readonly fill;
  private readonly bubble;

  constructor(parent: Node, rows: readonly LegionPersonalVo[]) {
    super(parent, { width: parent.width, height: 210, touchable: true });
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', x: 8, width: this.width - 16, height: 210 });
    label(this, { look: 'value', text: t('个人贡献'), centerX: 0, y: 16 });
    this.steps = rows.map(({ consume }) => consume);
    const length = 2 * side + (rows.length - 1) * interval;
    this.area = scroll(this, { x: 20, width: this.width - 40, height: 198, horizontal: true });
    this.area.content.width = length;
    const place = { y: trackTop, width: length, height: 24 };
    this.fill = bar(this.area.content, { ...place, skin: 'scene/prograss_normal.png', fill: 'scene/prograss_normal$bar.png' });
    this.rewards = rows.map((row, i) => {
      const x = side + i * interval;
      picture(this.area.content, { src: 'scene/bar_line.jpg', x, y: trackTop + 2, height: 20 });
      const reward = new UnionReward(this.area.content, row, x);
      reward.on('tap', () => this.emit('.union.selected.reward', row, i));
      return reward;
    });
    this.bubble = new CursorElement(this.area.content, { y: trackTop - 8 });
  }

  setInfo(states: number[]): void {
    this.rewards.forEach((reward, i) => {
      reward.state = states[i] ?? RewardState.ahead;
    });
  }

  setCup(contribution: number, toMiddle: boolean): void {
    const end = placeOf(contribution, this.steps);
    this.fill.value = end / this.area.content.width;
    this.bubble.setInfo(contribution);
    this.bubble.x = end + 6;
    if (toMiddle) this.area.offset = end - this.area.width / 2;
  }
}

class UnionTaskElement extends Node implements Row<UnionTaskVo> {
  private readonly nameTxt;
  private readonly describeTxt;
  private readonly reward;
  private readonly rewardTxt;
  private readonly cover;
  private readonly proBar;
  private vo: UnionTaskVo | undefined;

  constructor(parent: Node, claim: (task?: UnionTaskVo) => void) {
    super(parent, { width: 700, height: 190 });
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width: 700, height: 190 });
    this.nameTxt = label(this, { look: 'value', x: 28, y: 18 });
    const plate = picture(this, { src: 'library/jiemian8.png', slice: '10,10,10,10', x: 24, y: 58, width: 440, height: 62 });
    this.describeTxt = label(plate, { look: 'caption', x: 14, width: 412, height: 58, valign: 'middle', overflow: 'shrink' });
    label(this, { look: 'caption', text: t('奖励'), x: 486, y: 20, width: 190, align: 'center' });
    this.reward = picture(this, { src: 'library/item_bg.png', slice: '13,13,13,13', x: 486, y: 52, width: 190, height: 72 });
    const text = { look: 'amount', size: 20, x: 6, width: 178, height: 66, align: 'center', valign: 'middle' } as const;
    this.rewardTxt = label(this.reward, { ...text, overflow: 'shrink' });
    this.cover = selectionCover(this.reward);
    this.reward.on('tap', () => claim(this.vo));
    this.proBar = progressBar(this, { x: 24, y: 134, width: 652, height: 30 });
  }

  show(task: UnionTaskVo): void {
    const { name, describe, num, hasnum, status, reward } = task;
    this.vo = task;
    this.nameTxt.text = name;
    this.describeTxt.text = describe;
    const last = reward.at(-1);
    const { article, num: count } = new ArticleEntity().setArticleInfo(last ?? {});
    this.rewardTxt.text = last ? `${article?.name ?? ''}+${count}` : '';
    this.reward.src = status === RewardState.ready ? 'library/reward_bg.png' : 'library/item_bg.png';
    this.cover.visible = status === RewardState.claimed;
    this.proBar.value = hasnum / num;
    this.proBar.text = `${hasnum}/${num}`;
  }
}

/** What the player can do for the union today. */
export class UnionTaskPanel extends Node {
  contribution: UnionContribution | undefined;
  private readonly tasks;
  private readonly doneTxt;

  constructor(width: number, height: number) {
    super(null, { width, height });
    const place = { x: 10, y: 220, width: 700, height: height - 228 };
    const claim = (task?: UnionTaskVo) => this.emit('.click', task);
    this.tasks = list<UnionTaskVo>(this, { ...place, space: 10, row: (parent) => new UnionTaskElement(parent, claim) });
    this.doneTxt = label(this, {
      look: 'heading',
      text: t('今日任务已完成'),
      centerX: 0,
      y: 220 + (height - 220) / 2,
      visible: false,
    });
  }

  setLeague(rows: readonly LegionPersonalVo[]): UnionContribution {
    this.contribution = new UnionContribution(this, rows);
    return this.contribution;
  }

  setInfo({ tasklist, activerewardlist, active }: typeof unionTasks, toMiddle: boolean): void {
    this.contribution?.setInfo(activerewardlist);
    this.contribution?.setCup(active, toMiddle);
    this.tasks.items = tasklist;
    this.doneTxt.visible = tasklist.length === 0;
  }
}
