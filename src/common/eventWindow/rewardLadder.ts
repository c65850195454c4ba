import { label, markup, Node, type NodeOptions, picture, row, scroll, type Touch } from '../../engine';
import { RewardState } from '../../protocol';
import { CursorElement, entityOf, type Item, NProgressBar } from '..';
import { type RewardLook, StepReward } from './stepReward';

export interface Step {
  /** The points that it takes. */
  needed: number;
  item?: Item;
  /** A `RewardState`; the item's own if left out. */
  state?: number;
  /** Markup below the reward: what else the step requires. */
  note?: string;
  /** A reward above the bar, for players who have a privilege. */
  extra?: Item;
}

/** How a ladder is spaced, in pixels. */
export interface LadderSpacing {
  /** Before the mark "0". A ladder without such a margin has no such mark. */
  side: number;
  interval: number;
  /** Behind the last mark; as long as `side` if left out. */
  tail?: number;
  /** How far the fill goes beyond the last mark for those who have reached more. */
  beyond?: number;
}

/** Where the fill ends when it grows evenly from mark to mark. */
export function fillEnd(marks: readonly number[], reached: number, { side, interval, beyond = 0 }: LadderSpacing): number {
  const next = marks.findIndex((mark) => reached <= mark);
  if (next < 0) return side + marks.length * interval + beyond;
  const before = marks[next - 1] ?? 0;
  const span = marks[next] - before;
  return side + interval * (next + (span > 0 ? (reached - before) / span : 0));
}

/** What shows a step. The ladder centres it on its place and emits its taps. */
export type LadderCell = Node & { setInfo(step: Step): void };

export interface LadderOptions extends NodeOptions {
  width: number;
  /** Without one, the steps share the width. */
  spacing?: LadderSpacing;
  /**
   * 'steps': evenly spaced marks with their numbers and rewards below, and a fill that grows from mark to mark.
   * 'shares': fill and marks stand at their share of the last step, numbers above; the cells below are evenly spaced.
   * 'total': rewards with their numbers over a bar without marks, which reads "points/last" and turns green when full.
   */
  layout?: 'steps' | 'shares' | 'total';
  reward?: RewardLook;
  /** Makes cells that are no rewards. */
  cell?: (parent: Node, index: number) => LadderCell;
  /** The look of the steps' `extra` rewards, if they have any. */
  extra?: RewardLook;
  /** Shows the player's points at the end of the fill: always, or once there are any. */
  marker?: 'always' | 'aboveZero';
  /** Turns the points of marks and marker into text. */
  format?: (points: number) => string;
  /** Where scrolling puts the end of the fill, from the left edge; in the middle if left out. */
  scrollAnchor?: number;
}

const barHeight = 30;
const numberHeight = 30;
const noteHeight = 26;
const iconSize = 28;
const usualSize = 78;
/** Room for the swing and the red dot of a cell, and for the marker. */
const padding = 10;
/** The badge with the points, which covers the bar's left end in a 'total' ladder. */
const badgeSize = 64;
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** The tops of a ladder's lines. */
function topsOf({ layout = 'steps', reward, extra }: LadderOptions) {
  const size = reward?.size ?? usualSize;
  if (layout === 'total') {
    const bar = padding + size + numberHeight + 6;
    return { cells: padding, numbers: padding + size, bar, end: bar + barHeight + 2 * padding };
  }
  const top = layout === 'shares' ? numberHeight + 4 : padding;
  const bar = top + (extra ? (extra.size ?? usualSize) + 2 * padding : 0);
  const numbers = layout === 'shares' ? 0 : bar + barHeight + 2;
  const cells = bar + barHeight + (layout === 'shares' ? 14 : numberHeight + 4);
  return { bar, numbers, cells, end: cells + size + padding };
}

/** A reward of the privilege: a lock hangs on it until it is reached. */
class ExtraReward extends StepReward {
  readonly lock = picture(this, { src: 'scene/yellow_lock.png', right: -10, y: -16, width: 46, height: 46, touchable: true });

  override setInfo({ item }: { item?: Item }): void {
    super.setInfo({ item });
    this.lock.visible = item?.state === RewardState.waiting;
  }
}

/**
 * Rewards along a bar that grows with the player's points; it scrolls where it is longer than its view. A tap on a step emits
 * '.select' with index and step, one on an extra reward '.selecetd.vip.reward' with item and index, and one on its lock
 * '.click.lock' with the item.
 */
export class RewardLadder extends Node {
  private readonly options: LadderOptions;
  private readonly tops;
  private readonly area = scroll(this, { horizontal: true, width: this.width, height: this.height });
  private readonly bar;
  private readonly marks = new Node(this.area.content);
  private readonly marker: CursorElement | undefined;
  private readonly badge;
  private readonly badgeTxt;
  private steps: readonly Step[] = [];
  private cells: LadderCell[] = [];
  private extras: ExtraReward[] = [];
  private pointsIcon: string | undefined;
  /** Identifies the steps that the marks and cells were made for. */
  private builtKey: string | undefined;

  constructor(parent: Node, options: LadderOptions) {
    const { spacing, layout, reward, cell, extra, marker, format, scrollAnchor, ...place } = options;
    super(parent, { height: topsOf(options).end, ...place });
    this.options = options;
    this.tops = topsOf(options);
    const { content } = this.area;
    const skin = layout === 'total' ? undefined : 'scene/prograss_normal2.png';
    this.bar = new NProgressBar(content, { skin, slice: '0,20,0,20', y: this.tops.bar, height: barHeight, under: true });
    if (marker) this.marker = new CursorElement(content, { y: this.tops.bar - 5, touchable: false });
    if (layout !== 'total') return;
    const size = { width: badgeSize, height: badgeSize };
    this.badge = picture(content, { src: 'library/points_badge.png', ...size, y: this.tops.bar + (barHeight - badgeSize) / 2 });
    this.badgeTxt = label(this.badge, { ...centred, look: 'amount', ...size, x: 6, width: badgeSize - 12 });
  }

  /** The item that is counted: its picture stands beside the numbers. */
  set countedItem(item: Item | undefined) {
    this.pointsIcon = item && entityOf(item).article?.iconUrl;
  }

  /** `scrolls` brings the end of the fill into sight. */
  setInfo(steps: readonly Step[], points: number, scrolls = false): void {
    const { layout = 'steps', marker, scrollAnchor = this.width / 2 } = this.options;
    const { bar } = this;
    const needs = steps.map(({ needed }) => needed);
    this.steps = steps;
    this.build();
    steps.forEach((step, index) => {
      this.cells[index].setInfo(step);
      this.extras[index]?.setInfo({ item: step.extra });
    });
    const last = needs.at(-1) ?? 0;
    bar.value = layout === 'steps' ? fillEnd(needs, points, this.spacing) / bar.width : points / last;
    const end = bar.x + bar.value * bar.width;
    if (this.badgeTxt) {
      this.badgeTxt.text = points;
      bar.text = `${points}/${last}`;
    }
    if (this.marker) {
      this.marker.setInfo(this.format(points));
      this.marker.set({ x: Math.min(end, bar.width - this.marker.width), visible: marker === 'always' || points > 0 });
    }
    if (scrolls) this.area.offset = end - scrollAnchor;
  }

  private get spacing(): LadderSpacing {
    const { spacing, layout, reward } = this.options;
    if (spacing) return spacing;
    const closest = (reward?.size ?? usualSize) + padding;
    const [side, tail] = [layout === 'total' ? padding : 0, closest / 2];
    return { side, tail, interval: Math.max(closest, (this.width - side - tail) / Math.max(1, this.steps.length)) };
  }

  private format(points: number): string {
    return this.options.format?.(points) ?? `${points}`;
  }

  /** Cells are replaced only when the steps change, so that a press or an animation is not interrupted. */
  private build(): void {
    const key = JSON.stringify([this.pointsIcon, this.steps.map(({ needed, note }) => [needed, note])]);
    if (key === this.builtKey) return;
    this.builtKey = key;
    const { layout = 'steps' } = this.options;
    const { side, interval, tail = side } = this.spacing;
    const length = side + this.steps.length * interval + tail;
    const last = this.steps.at(-1)?.needed || 1;
    const inset = this.badge ? badgeSize / 2 : 0;
    this.area.content.width = length;
    this.bar.set({ x: inset, width: length - inset });
    this.marks.clear();
    this.cells = [];
    this.extras = [];
    if (layout === 'steps' && side > 0) {
      this.addMark(side, length);
      this.addNumber(0, side, length);
    }
    this.steps.forEach((step, index) => {
      const x = side + (index + 1) * interval;
      const mark = layout === 'shares' ? Math.floor((length * step.needed) / last) : x;
      if (layout !== 'total') this.addMark(mark, length);
      this.addNumber(step.needed, mark, length);
      this.addCells(step, index, layout === 'shares' ? x - interval / 2 : x, length);
    });
  }

  private addMark(x: number, length: number): void {
    if (x < length) picture(this.marks, { src: 'scene/bar_line.jpg', x: x - 1, y: this.tops.bar, height: barHeight });
  }

  private addNumber(points: number, x: number, length: number): void {
    const line = row(this.marks, { y: this.tops.numbers, align: 'middle' });
    label(line, { look: 'amount', text: this.format(points) });
    if (this.pointsIcon) picture(line, { src: this.pointsIcon, width: iconSize, height: iconSize, fit: 'inside' });
    line.x = Math.max(0, Math.min(x - line.width / 2, length - line.width));
  }

  private addCells({ note }: Step, index: number, x: number, length: number): void {
    const { reward = {}, extra, cell: make } = this.options;
    const cell = make?.(this.marks, index) ?? new StepReward(this.marks, reward);
    cell.set({ x: Math.min(x - cell.width / 2, length - cell.width), y: this.tops.cells });
    cell.on('tap', () => this.emit('.select', index, this.steps[index]));
    this.cells.push(cell);
    if (note) {
      const width = this.spacing.interval - padding;
      markup(this.marks, {
        ...centred,
        look: 'small',
        text: note,
        x: x - width / 2,
        y: cell.y + cell.height,
        width,
        height: noteHeight,
      });
    }
    if (!extra) return;
    const upper = new ExtraReward(this.marks, { ...extra, y: 2 * padding });
    upper.x = x - upper.width / 2;
    upper.on('tap', () => this.emit('.selecetd.vip.reward', this.steps[index].extra, index));
    upper.lock.on('tap', (touch: Touch) => {
      touch.stop();
      this.emit('.click.lock', this.steps[index].extra);
    });
    this.extras.push(upper);
  }
}
