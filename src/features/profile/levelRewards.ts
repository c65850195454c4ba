/*
 * Shows a player's level and experience above a scrolling ladder of level rewards, with a strip
 * below for the next major one. The container passes states and level down to the grid, which
 * passes each state to its row; taps come back up as '.click' events that the grid emits again for
 * its owner. Nothing is claimed or sent here. Rows start at the second level, so row `i` belongs
 * to `levels[i + 1]` and `states[i + 1]`, a shift that the whole code depends on.
 */
import { experienceText, ItemGrid, progressBar } from '../../common';
import {
  type Button,
  button,
  type Label,
  label,
  Node,
  type Picture,
  picture,
  type Scroll,
  scroll,
  stage,
  type Touch,
} from '../../engine';
import { app } from '../../framework';
import type { UserInfo } from '../../model';
import { RewardState } from '../../protocol';
import { DataBase, type LevelVo, t } from '../../tables';

/** The margin before the first reward of the ladder and after the last one. */
const margin = 164;
const interval = 132;
const rowHeight = 80;
const middle = { align: 'center', valign: 'middle' } as const;

/** Where the reward of a level lies on the ladder. The first level has none. */
const placeOf = (level: number): number => margin + (level - 2) * interval;

/** How far the ladder is filled at a level. */
export function ladderHeight(level: number, levels: number): number {
  if (level < 2) return margin / 2;
  return level < levels ? placeOf(level) : placeOf(levels) + margin / 2;
}

/** A level's reward. Any tap on it emits '.click' with the level's row, the state and the row's place in the table. */
class LevelRewardElement extends Node {
  private readonly ground: Picture;
  private readonly plate: Picture;
  private readonly icon: Picture;
  private readonly claim: Button;
  private readonly pending: Label;
  state: number = RewardState.waiting;

  constructor(
    parent: Node,
    private readonly row: LevelVo,
    index: number,
  ) {
    super(parent, { x: 72, y: placeOf(row.level) - rowHeight / 2, width: 525, height: rowHeight });
    const { width, height } = this;
    this.ground = picture(this, { slice: '30,30,30,30', width, height });
    this.plate = picture(this, { slice: '30,30,30,30', width: 124, height });
    label(this.plate, {
      look: 'value',
      size: 23,
      text: t('x级', [row.level]),
      x: 6,
      width: 112,
      height: 76,
      ...middle,
      overflow: 'shrink',
    });
    this.icon = picture(this, { x: 145, width: 80, height: 76, fit: 'inside' });
    label(this, { look: 'value', text: `x${row.rewardVo?.num ?? 0}`, x: 240, height: 76, valign: 'middle' });
    this.claim = button(this, { look: 'green-small', x: 375, y: 17 });
    this.pending = label(this, { look: 'caption', text: t('未达成'), x: 375, width: 136, height: 76, ...middle });
    // Reads the state at the time of the tap, not of the construction. While the reward is waiting
    // the button is hidden, so only the icon can emit.
    const click = () => this.emit('.click', row, this.state, index);
    this.claim.on('tap', click);
    this.icon.on('tap', click);
    // The ground and plate were made without a source and get their pictures here.
    this.setBoxStatus(RewardState.waiting);
  }

  /**
   * Every state other than waiting and ready is dimmed and labelled as claimed, but the opened
   * picture needs exactly `claimed` and an article with an `icon`. A row without an article gets
   * an empty source.
   */
  setBoxStatus(state: number): void {
    this.state = state;
    const skin = state === RewardState.ready ? 'get' : 'normal';
    this.ground.src = `user/${skin}_bg.png`;
    this.plate.src = `user/${skin}_icon.png`;
    const looksClaimed = state !== RewardState.waiting && state !== RewardState.ready;
    this.alpha = looksClaimed ? 0.4 : 1;
    this.claim.visible = state !== RewardState.waiting;
    this.pending.visible = state === RewardState.waiting;
    this.claim.grey = looksClaimed;
    this.claim.text = t(looksClaimed ? '已领取' : '领取');
    const article = this.row.rewardVo?.article;
    const isOpened = state === RewardState.claimed && article?.icon;
    this.icon.src = (isOpened ? article.iconopenUrl : article?.iconUrl) ?? '';
  }
}

/** The rewards of all levels along a bar that grows with the player. */
export class LevelRewardGrid extends Node {
  private readonly panel: Scroll;
  private readonly bar: Picture;
  private readonly rows: LevelRewardElement[];

  constructor(
    parent: Node,
    private readonly levels: readonly LevelVo[],
    options: { x: number; y: number; width: number; height: number },
  ) {
    super(parent, options);
    const length = placeOf(levels.length) + margin;
    this.panel = scroll(this, { width: this.width, height: this.height });
    const { content } = this.panel;
    content.resize(this.width, length);
    const slice = '0,15,0,15';
    // The rotation makes widths run downwards, so the bar grows by its `width` and its thickness
    // reaches left from 50 to 20.
    const track = new Node(content, { x: 50, angle: 90 });
    picture(track, { src: 'scene/prograss_normal2.png', slice, width: length, height: 30 });
    this.bar = picture(track, { src: 'scene/prograss_normal2$bar.png', slice, x: 3, y: 3 });
    this.rows = levels.slice(1).map((level, i) => {
      picture(content, { src: 'scene/bar_line.jpg', x: 50, y: placeOf(level.level) - 2, angle: 90 });
      const row = new LevelRewardElement(content, level, i + 1);
      // Passes row, state and index on unchanged, so that an owner listens to the grid instead of
      // to each row.
      row.on('.click', (...args) => this.emit('.click', ...args));
      return row;
    });
    this.panel.on('scroll', this.hideFar, this);
    // No scroll event has come yet, so the rows below the view have to be hidden once by hand.
    this.hideFar();
  }

  setStatus(states: number[]): void {
    this.rows.forEach((row, i) => {
      // Skips the entry of the first level; a missing entry counts as waiting.
      row.setBoxStatus(states[i + 1] ?? RewardState.waiting);
    });
  }

  setBarHeight(level: number): void {
    // Takes off the 3 pixels by which the bar is set into the track.
    this.bar.width = ladderHeight(level, this.levels.length) - 3;
  }

  /** Brings a level's reward to the middle. */
  scrollTo(level: number, duration = 0): void {
    // In a grid 818 high, level 5 gives 560 - 409 = 151. Without a duration the view jumps there
    // instead of gliding.
    const position = placeOf(level) - this.height / 2;
    if (duration) this.panel.glide(position, duration);
    else this.panel.offset = position;
  }

  /** The level of the first major reward that is not claimed yet; the last level if all are. */
  get nextPrize(): LevelVo {
    // `next` counts rows, so one is added to get back to the table: row 3 stands for `levels[4]`.
    // It depends on the states last given to `setStatus`.
    const next = this.rows.findIndex((row, i) => this.levels[i + 1].prize === 1 && row.state !== RewardState.claimed);
    return next < 0 ? this.levels.at(-1)! : this.levels[next + 1];
  }

  /**
   * Rows that do not overlap the view are only made invisible. They stay in place and keep
   * receiving states, so they are up to date when they scroll in. At offset 500, a row at 420 ends
   * exactly at the edge and is hidden.
   */
  private hideFar(): void {
    const { offset } = this.panel;
    for (const row of this.rows) row.visible = row.y + rowHeight > offset && row.y < offset + this.height;
  }
}

/** Level, experience and what the levels bring. */
export class LevelTabContainer extends Node {
  readonly progressBar = progressBar(this, { x: 76, y: 112, width: 530, height: 38 });
  private readonly levelTxt: Label;
  readonly grown = new LevelRewardGrid(this, DataBase.getTableByName('level'), { x: 20, y: 172, width: 616, height: 818 });
  private readonly prize = picture(this, {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    x: 26,
    y: 1002,
    width: 604,
    height: 104,
  });
  private readonly prizeIcon = new ItemGrid(this.prize, { x: 20, y: 8, width: 88, height: 88 });
  private readonly prizeTxt = label(this.prize, {
    look: 'value',
    x: 124,
    width: 460,
    height: 104,
    valign: 'middle',
    wrap: true,
    overflow: 'shrink',
  });
  /**
   * Set only while the hint is on screen, which also marks that its stage listener is in place.
   */
  private hint: Picture | undefined;

  constructor() {
    super();
    const badge = picture(this, { src: 'hall/levelbg.png', x: 40, y: 97, width: 68, height: 68, touchable: false });
    this.levelTxt = label(badge, { look: 'value', width: 68, height: 64, ...middle });
    this.prize.on('tap', () => this.grown.scrollTo(this.grown.nextPrize.level, 400));
    this.progressBar.on('tap', (touch: Touch) => {
      // Stops the tap before it reaches the stage, where it would close the hint that it has just
      // opened.
      touch.stop();
      this.showLevelHint();
    });
    // The hint hangs on a layer outside this node and would otherwise stay behind when the tab
    // goes.
    this.on('leave', this.hideLevelHint, this);
  }

  setBoxStatus(states: number[]): void {
    // Comes first because `nextPrize` below is worked out from the states of the rows.
    this.grown.setStatus(states);
    const { level, rewardVo } = this.grown.nextPrize;
    if (rewardVo) this.prizeIcon.setInfo(rewardVo);
    this.prizeTxt.text = t('级可领取', [level, rewardVo?.article?.name ?? '']);
  }

  setRoleInfo({ level, nowexp, nextexp }: UserInfo, scrolls: boolean): void {
    this.levelTxt.text = level;
    this.progressBar.value = nowexp / nextexp;
    this.progressBar.text = experienceText(level, nowexp, nextexp);
    this.grown.setBarHeight(level);
    // Jumps straight to the level, while a tap on the prize strip glides for 400.
    if (scrolls) this.grown.scrollTo(level);
  }

  /** Explains levels until the next tap anywhere. */
  private showLevelHint(): void {
    // A second tap on the bar changes nothing, so there is one picture and one listener at most.
    if (this.hint) return;
    // The bar and the layer have different coordinates, so the point goes through those of the
    // stage.
    const corner = this.progressBar.toStage(18, 50);
    this.hint = picture(app.topEffectLayer, { ...app.topEffectLayer.fromStage(corner.x, corner.y), src: 'user/jiemian2.png' });
    stage.once('tap', this.hideLevelHint, this);
  }

  private hideLevelHint(): void {
    // Needed when the tab is left before any tap has used up the listener. With no hint open, the
    // whole method has no effect.
    stage.off('tap', this.hideLevelHint, this);
    this.hint?.destroy();
    this.hint = undefined;
  }
}
