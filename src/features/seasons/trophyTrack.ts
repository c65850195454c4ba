/*
 * Draws the trophy road as a horizontally scrolling strip whose positions are calculated from step
 * numbers. The constructor lays out the bars, ticks and rewards once; setInfo then updates the
 * rewards and the title, and setCup the fill, the marker and the scroll position. The layout and
 * the fill both go through startOf, which adds the season gap for steps beyond it, so the marker
 * and the ticks stay aligned.
 */
import { label, Node, type NodeOptions, picture, row, scroll } from '../../engine';
import { app, factories } from '../../framework';
import type { UserInfo } from '../../model';
import { RewardState, RewardTrack } from '../../protocol';
import { isInTutorial, type TrophyVo, t } from '../../tables';
import { RoadReward } from './road';

/** Widths: before the first tick, between two ticks, and of the gap at the season's end. */
const [side, interval, centerW] = [250, 185, 350];
const titleHeight = 53;
const groundHeight = 312;
const bar = { y: 146, height: 30, slice: '0,14,0,14' };
const cup = 'library/icon_cup.png';
/** Free rewards lie above the bar, paid ones below it. */
const places = { [RewardTrack.free]: { y: 20, scale: 0.92 }, [RewardTrack.paid]: { y: 208, scale: 0.64 } };

/**
 * The road of trophies as a strip from left to right, drawn from the atlas "format". Like a road's page it emits '.click' and
 * '.click.lock' with the track and the index of a step. No screen shows it at present.
 */
export class LeagueRewardGrid extends Node {
  private readonly title;
  private readonly area;
  private readonly maxBar;
  private readonly orangebar;
  private readonly bar;
  private readonly privilege;
  private readonly marker;
  private readonly cups;
  private readonly rewardArr;
  private readonly vipRewardArr;
  /** The first step beyond the gap. */
  private readonly index;

  /** The steps come in the order of their trophies. */
  constructor(
    parent: Node,
    private readonly steps: readonly TrophyVo[],
    options?: NodeOptions,
  ) {
    super(parent, { ...options, width: app.StageWidth, height: titleHeight + groundHeight });
    const { width, height } = this;
    // The first step flagged with reset opens the part beyond the gap. If none is flagged, the
    // last step alone stands there.
    const reset = steps.findIndex((step) => step.reset === 1);
    this.index = reset < 0 ? steps.length - 1 : reset;
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', x: -14, width: width + 28, height: height + 14 });
    picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: titleHeight });
    this.title = label(this, { look: 'heading', width, height: titleHeight, align: 'center', valign: 'middle' });
    this.area = scroll(this, { horizontal: true, y: titleHeight, width, height: groundHeight });
    const { content } = this.area;
    // One side margin at each end, an interval per step and the gap: ten steps take 500 + 1850 +
    // 350 = 2700.
    content.width = 2 * side + steps.length * interval + centerW;
    // The left edge of the gap, which is also the end of the step before it. With index 5 that is
    // 250 + 5 * 185 = 1175, and step 5 begins at 1525.
    const gap = this.startOf(this.index) - centerW;
    picture(content, { src: 'format/track.png', ...bar, width: content.width });
    this.maxBar = picture(content, { src: 'format/track_best.png', ...bar });
    this.orangebar = picture(content, { src: 'format/track_beyond.png', ...bar, x: gap });
    this.bar = picture(content, { src: 'format/track_lit.png', ...bar });
    picture(content, { src: cup, x: gap + centerW / 2 - 50, y: bar.y - 36, width: 100, height: 100, fit: 'grow' });
    this.privilege = picture(content, { x: 20, y: 226, width: 196, height: 55 });
    this.privilege.on('tap', () => factories.get('LeagueBuyFactory').startFactory());

    this.addTick(side, 0);
    // The threshold before the gap appears at both of its ends: the loop below puts it on the left
    // end, as the end of that step, and this line repeats it on the right. If the gap comes first,
    // the number is 0.
    this.addTick(gap + centerW, steps[this.index - 1]?.consume ?? 0);
    for (const [i, { consume }] of steps.entries()) this.addTick(this.startOf(i) + interval, consume);
    this.rewardArr = steps.map((_, i) => this.addReward(RewardTrack.free, i));
    // Paid rewards end at the gap, so this list is shorter than the free one and setInfo has to
    // skip the missing entries.
    this.vipRewardArr = steps.slice(0, this.index).map((_, i) => this.addReward(RewardTrack.paid, i));

    // Not touchable, so that the marker doesn't catch taps meant for what lies beneath it.
    this.marker = row(content, { y: bar.y - 4, align: 'middle', touchable: false });
    picture(this.marker, { src: 'format/track_arrow.png' });
    picture(this.marker, { src: cup, width: 38, height: 38, fit: 'grow' });
    this.cups = label(this.marker, { look: 'emphasis' });
  }

  setInfo({ rewards, rankvipreward, rankvip, rankcycle }: UserInfo): void {
    this.title.text = t('Sx赛季奖励', [rankcycle]);
    this.privilege.src = rankvip ? 'library/privilege.png' : 'library/open_privilege.png';
    this.steps.forEach(({ rewardVo, vipRewardVo }, i) => {
      this.rewardArr[i].setInfo({ item: rewardVo, state: rewards[i] ?? RewardState.waiting });
      this.vipRewardArr[i]?.setInfo({ item: vipRewardVo, state: rankvipreward[i] ?? RewardState.waiting });
    });
  }

  /** Fills the bar up to the player's trophies, and more faintly up to their best. */
  setCup(cups: number, best: number, scrolls = true): void {
    // The fill is split at the gap. With the gap at 1175, a place of 1300 gives 1175 to the first
    // bar and 125 to the second; a place before the gap hides the second. The bar for the best
    // result is a single piece from the start.
    const x = this.placeOf(cups);
    const gap = this.orangebar.x;
    this.bar.width = Math.min(x, gap);
    this.orangebar.width = Math.max(0, x - gap);
    this.orangebar.visible = x > gap;
    this.maxBar.width = this.placeOf(best);
    this.marker.x = x;
    this.cups.text = cups;
    // Puts the marker in the middle of the view, except during the tutorial, where the strip stays
    // where it is.
    if (scrolls && !isInTutorial()) this.area.offset = x - this.width / 2;
  }

  /** Where the way to a step begins. */
  private startOf(step: number): number {
    return side + step * interval + (step < this.index ? 0 : centerW);
  }

  /**
   * Finds the step being worked towards and interpolates within it. A threshold met exactly counts
   * as the beginning of the next step, so meeting the last one before the gap moves the marker
   * across it, from 1175 to 1525 with index 5. The final step has no successor, so meeting its
   * threshold puts the marker at its end.
   */
  private placeOf(cups: number): number {
    const { steps } = this;
    const next = steps.findIndex(({ consume }, i) => consume > cups || (consume === cups && i === steps.length - 1));
    // More trophies than the last step needs: a fixed place a third of the way into the right
    // margin, however large the surplus.
    if (next < 0) return this.startOf(steps.length) + side / 3;
    const from = steps[next - 1]?.consume ?? 0;
    // With thresholds of 100 and 200, 150 cups lie 92.5 into the interval. Thresholds must rise
    // strictly, or the divisor could be zero.
    return this.startOf(next) + (interval * (cups - from)) / (steps[next].consume - from);
  }

  /**
   * Takes the centre of the tick; the offsets of 5 and 60 shift the picture and the 120 wide
   * number to the left of it.
   */
  private addTick(x: number, cups: number): void {
    const { content } = this.area;
    picture(content, { src: 'format/track_tick.png', x: x - 5, y: bar.y - 5 });
    const line = { x: x - 60, y: bar.y + bar.height + 4, width: 120, align: 'center' } as const;
    label(content, { ...line, look: 'amount', text: cups });
  }

  /**
   * Centres the reward on the tick at the end of its step. The width is multiplied by the scale
   * because it is measured before scaling. The reward's own events carry no position, so they are
   * emitted again with the track and index.
   */
  private addReward(track: RewardTrack, index: number): RoadReward {
    const { y, scale } = places[track];
    const reward = new RoadReward(this.area.content, track, 'format', { y, scale });
    reward.x = this.startOf(index) + interval - (reward.width * scale) / 2;
    for (const event of ['.click', '.click.lock']) reward.on(event, () => this.emit(event, track, index));
    return reward;
  }
}
