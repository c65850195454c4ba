/*
 * Shows the union tasks and, above them, a track of rewards for the player's own contribution. The
 * track needs the reward table, so it is not built with the panel but by setLeague, which hands it
 * back for its listeners to be attached. After that setInfo passes the reward states and the
 * contribution to the track and the tasks to the list. Taps do not change anything here: they are
 * emitted with the task or the reward, and the worker decides what follows.
 */
import { CursorElement, EmptyNote, entityOf, PackageGrid, progressBar, selectionCover } from '../../../common';
import { bar, label, list, Node, picture, type Row, scroll } from '../../../engine';
import { RewardState } from '../../../protocol';
import { type LegionPersonalVo, t } from '../../../tables';
import { board, recess } from '../cells';
import type { UnionTaskVo, unionTasks } from '../model/unions';

/** The margin before the first reward and after the last, and the way from one to the next. */
const margin = 134;
const interval = 120;
const trackTop = 62;

/** Where on the track a contribution lies. */
export function placeOf(contribution: number, steps: number[]): number {
  // The steps must rise, and the first must be above 0, or a contribution of 0 would divide 0 by
  // 0. With steps 10, 30 and 60, a contribution of 20 finds step 30 at index 1, and 10 before it:
  // 134 + 0 + 120 * 10 / 20 = 194. A contribution equal to a step lands exactly on its mark.
  const next = steps.findIndex((step) => contribution <= step);
  // Past the last step the distance no longer grows. Three steps give 134 + 240 + 44.7, about 419,
  // for 61 as well as for 1000.
  if (next < 0) return margin + (steps.length - 1) * interval + margin / 3;
  const before = steps[next - 1] ?? 0;
  return margin + (next - 1) * interval + (interval * (contribution - before)) / (steps[next] - before);
}

class UnionReward extends Node {
  private readonly grid = new PackageGrid(this, { x: 14, y: 26, width: 68, height: 68 });
  private readonly cover = selectionCover(this.grid);

  constructor(parent: Node, { consume, rewardVo }: LegionPersonalVo, x: number) {
    // x is the mark on the track; half the width of 96 is taken off to centre the reward under it.
    super(parent, { x: x - 48, y: trackTop + 34, width: 96, height: 96 });
    label(this, { look: 'small', text: consume, width: 96, align: 'center' });
    this.grid.setInfo(rewardVo);
  }

  /**
   * Ready highlights the reward and claimed covers it. A waiting one gets neither, and both are
   * set each time so that an earlier state does not linger.
   */
  set state(state: number) {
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
    board(this, { x: 8, width: this.width - 16, height: 210 });
    label(this, { look: 'value', text: t('个人贡献'), centerX: 0, y: 16 });
    this.steps = rows.map(({ consume }) => consume);
    // A margin at both ends and the intervals between the rewards: three rows make 268 + 240 =
    // 508.
    const length = 2 * margin + (rows.length - 1) * interval;
    this.area = scroll(this, { x: 20, width: this.width - 40, height: 198, horizontal: true });
    this.area.content.width = length;
    const place = { y: trackTop, width: length, height: 24 };
    this.fill = bar(this.area.content, { ...place, skin: 'scene/prograss_normal.png', fill: 'scene/prograss_normal$bar.png' });
    this.rewards = rows.map((step, i) => {
      const x = margin + i * interval;
      picture(this.area.content, { src: 'scene/bar_line.jpg', x, y: trackTop + 2, height: 20 });
      const reward = new UnionReward(this.area.content, step, x);
      // The position goes along with the row because the reward states are a plain list in the
      // order of the rows.
      reward.on('tap', () => this.emit('.union.selected.reward', step, i));
      return reward;
    });
    this.bubble = new CursorElement(this.area.content, { y: trackTop - 8 });
  }

  setInfo(states: number[]): void {
    this.rewards.forEach((reward, i) => {
      // A state that the reply lacks counts as waiting, so the reward cannot look claimable by
      // mistake.
      reward.state = states[i] ?? RewardState.waiting;
    });
  }

  setCup(contribution: number, scrolls: boolean): void {
    const end = placeOf(contribution, this.steps);
    // The bar takes a share of its length, so the place is divided by the full width: 194 of 508
    // is about 0.38. The last place lies a third of a margin past the last mark, so the share
    // stays below 1.
    this.fill.value = end / this.area.content.width;
    this.bubble.setInfo(contribution);
    this.bubble.x = end + 6;
    // Puts the end of the bar in the middle of the visible part.
    if (scrolls) this.area.offset = end - this.area.width / 2;
  }
}

/**
 * The box spans 464 to 674 of a row 700 wide, which leaves 12 between it and the plate that ends
 * at 452.
 */
const boxPlace = { right: 26, y: 52, width: 210, height: 62 };
const boxText = { look: 'amount', height: 60, valign: 'middle', overflow: 'shrink' } as const;

class UnionTaskElement extends Node implements Row<UnionTaskVo> {
  /**
   * Field initialisers run right after super returns, so this.width is already 700 here. They also
   * run from top to bottom: ground has to come before plate, and rewardBox before its text and
   * cover.
   */
  private readonly ground = board(this, { width: this.width, height: this.height });
  private readonly nameTxt = label(this, { look: 'value', x: 28, y: 16, width: 420, overflow: 'shrink' });
  private readonly plate = recess(this.ground, { x: 24, y: boxPlace.y, width: 428, height: boxPlace.height });
  private readonly describeTxt = label(this.plate, { ...boxText, x: 14, width: 400 });
  /** A tap on it claims the reward. */
  private readonly rewardBox = picture(this, { ...boxPlace, slice: '13,13,13,13', name: 'rewardBox' });
  private readonly rewardTxt = label(this.rewardBox, { ...boxText, x: 10, width: boxPlace.width - 20, align: 'center' });
  private readonly cover = selectionCover(this.rewardBox);
  private readonly proBar = progressBar(this, { x: 26, y: 126, width: this.width - 52, height: 30 });
  private vo: UnionTaskVo | undefined;

  constructor(parent: Node, claim: (task?: UnionTaskVo) => void) {
    super(parent, { width: 700, height: 182 });
    label(this, { look: 'amount', text: t('奖励'), right: boxPlace.right, y: 18, width: boxPlace.width, align: 'center' });
    // Reads vo at the moment of the tap, so the claim is for the task shown now, not for the one
    // that the row had first.
    this.rewardBox.on('tap', () => claim(this.vo));
  }

  show(task: UnionTaskVo): void {
    const { name, describe, num, hasnum, status } = task;
    // Of several rewards the last one is shown. A task without rewards gets an empty text.
    const reward = task.reward.at(-1);
    this.vo = task;
    this.nameTxt.text = name;
    this.describeTxt.text = describe;
    this.rewardBox.src = `library/${status === RewardState.ready ? 'item_bg_1' : 'item_bg'}.png`;
    this.rewardTxt.text = reward ? `${entityOf(reward).article?.name ?? ''}+${reward.num}` : '';
    this.cover.visible = status === RewardState.claimed;
    this.proBar.value = hasnum / num;
    this.proBar.text = `${hasnum}/${num}`;
  }
}

/** What the player can do for the union today. */
export class UnionTaskPanel extends Node {
  contribution: UnionContribution | undefined;
  private readonly tasks;
  private readonly done;

  constructor(width: number, height: number) {
    super(null, { width, height });
    // The track above is 210 high, so the list starts 10 below it and ends 8 above the bottom.
    const place = { x: 10, y: 220, width: 700, height: height - 228 };
    const claim = (task?: UnionTaskVo) => this.emit('.click', task);
    this.tasks = list<UnionTaskVo>(this, { ...place, space: 10, row: (parent) => new UnionTaskElement(parent, claim) });
    this.done = new EmptyNote(this, t('今日任务已完成'), { centerY: 100, visible: false });
  }

  /**
   * To be called once, since each call adds another track to the panel.
   */
  setLeague(rows: readonly LegionPersonalVo[]): UnionContribution {
    this.contribution = new UnionContribution(this, rows);
    return this.contribution;
  }

  setInfo({ tasklist, activerewardlist, active }: typeof unionTasks, scrolls: boolean): void {
    // Before setLeague there is no track, and the tasks are shown without it.
    this.contribution?.setInfo(activerewardlist);
    this.contribution?.setCup(active, scrolls);
    this.tasks.items = tasklist;
    this.done.visible = tasklist.length === 0;
  }
}
