import { bar, label, Node, type NodeOptions, picture, scroll, type Touch } from '../../engine';
import { factories } from '../../framework';
import type { Message } from '../../protocol';
import { CursorElement, ShakePackageRewardGrid, setComponentRed } from '..';

type Item = Message<'ArticleInfo'>;

export interface Step {
  /** What must be reached for it. */
  at: number;
  item?: Item;
  /** For those who have the mode's privilege. */
  extra?: Item;
}

/** How a ladder is spaced, in pixels. */
interface Shape {
  /** Before the first mark and after the last one. */
  side: number;
  interval: number;
  /** How far the bar goes beyond the last mark for those who have reached more. */
  beyond?: number;
}

/** Where the bar ends: it grows evenly from mark to mark. */
export function fillOf(marks: readonly number[], reached: number, { side, interval, beyond = 0 }: Shape): number {
  const next = marks.findIndex((mark) => reached <= mark);
  if (next < 0) return side + marks.length * interval + beyond;
  const before = marks[next - 1] ?? 0;
  const span = marks[next] - before;
  return side + interval * (next + (span > 0 ? (reached - before) / span : 0));
}

const cellSize = 84;
const barHeight = 30;

/** A reward of the privilege: a lock lies on it until it is reached. */
class ExtraReward extends Node {
  private readonly cell = new ShakePackageRewardGrid(this, { width: cellSize, height: cellSize });
  private readonly veil = new Node(this, { width: cellSize, height: cellSize, touchable: true });
  private item: Item | undefined;

  constructor(parent: Node, x: number, index: number, ladder: Node) {
    super(parent, { x: x - cellSize / 2, y: 20, width: cellSize, height: cellSize });
    const lock = picture(this.veil, { src: 'scene/yellow_lock.png', x: 48, y: -16, width: 46, height: 46, touchable: true });
    lock.on('tap', (touch: Touch) => {
      touch.stop();
      ladder.emit('.click.lock', this.item);
    });
    this.on('tap', () => ladder.emit('.selecetd.vip.reward', this.item, index));
  }

  setInfo(item: Item): void {
    this.item = item;
    this.cell.setInfo(item);
    this.veil.visible = item.state === 0;
    setComponentRed(this.cell, item.state === 1, 0.7);
  }
}

/**
 * Rewards along a bar that grows with what the player has reached. A tap explains a reward, or emits '.select'
 * with its place when it can be claimed; privileged ones emit '.selecetd.vip.reward', or '.click.lock' for their lock.
 */
export class RewardLadder extends Node {
  private readonly area = scroll(this, { horizontal: true, width: this.width, height: this.height });
  private readonly hasExtra: boolean;
  private readonly shape: Shape;
  private marks: number[] = [];
  private steps: Node[] = [];
  private cells: ShakePackageRewardGrid[] = [];
  private extras: ExtraReward[] = [];
  private items: (Item | undefined)[] = [];
  private readonly track;
  private readonly marker: CursorElement | undefined;

  constructor(
    parent: Node,
    {
      shape,
      hasExtra = false,
      hasCursor = false,
      ...options
    }: NodeOptions & { shape: Shape; hasExtra?: boolean; hasCursor?: boolean },
  ) {
    super(parent, { width: 720, height: hasExtra ? 270 : 170, ...options });
    this.shape = shape;
    this.hasExtra = hasExtra;
    this.area.resize(this.width, this.height);
    this.track = bar(this.area.content, {
      skin: 'scene/prograss_normal.png',
      fill: 'scene/prograss_normal$bar.png',
      y: this.barTop,
      height: barHeight,
    });
    if (hasCursor) this.marker = new CursorElement(this.area.content, { y: this.barTop - 5, touchable: false });
    // While a finger is on the ladder, the hall does not turn its pages.
    const keepPage = (stays: boolean) => factories.get('SceneFactory').dispatchAction('.stop.move.scene', stays);
    this.on('down', () => keepPage(true));
    this.on('up', () => keepPage(false));
  }

  private get barTop(): number {
    return this.hasExtra ? 114 : 10;
  }

  /** The first info of a visit brings the end of the bar into sight. */
  setInfo(steps: readonly Step[], reached: number, scrolls: boolean): void {
    const marks = steps.map(({ at }) => at);
    if (String(marks) !== String(this.marks)) this.build(marks);
    steps.forEach(({ item, extra }, i) => {
      this.items[i] = item;
      if (item) this.cells[i].setInfo(item);
      setComponentRed(this.cells[i], item?.state === 1, 0.7);
      if (extra) this.extras[i]?.setInfo(extra);
    });
    const end = fillOf(marks, reached, this.shape);
    this.track.value = end / this.track.width;
    this.marker?.setInfo(reached);
    if (this.marker) this.marker.x = Math.min(end, this.track.width - this.marker.width);
    if (scrolls) this.area.offset = end - this.width / 2;
  }

  private build(marks: number[]): void {
    const { area, barTop, shape } = this;
    const length = 2 * shape.side + marks.length * shape.interval;
    for (const step of this.steps) step.destroy();
    this.marks = marks;
    this.cells = [];
    this.extras = [];
    area.content.width = this.track.width = length;
    this.steps = [0, ...marks].map((mark, i) => {
      const x = shape.side + i * shape.interval;
      const step = new Node(null, { x });
      area.content.addChildAt(step, area.content.getChildIndex(this.track) + 1);
      picture(step, { src: 'scene/bar_line.jpg', x: -1, y: barTop, height: barHeight });
      label(step, { look: 'amount', text: mark, x: -60, y: barTop + barHeight + 1, width: 120, align: 'center' });
      if (i === 0) return step;
      const cell = new ShakePackageRewardGrid(step, { x: -cellSize / 2, y: barTop + 62, width: cellSize, height: cellSize });
      cell.on('tap', () => this.items[i - 1]?.state === 1 && this.emit('.select', i - 1));
      this.cells.push(cell);
      if (this.hasExtra) this.extras.push(new ExtraReward(step, 0, i - 1, this));
      return step;
    });
  }
}
