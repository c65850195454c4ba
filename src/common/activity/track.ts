import { bar, label, Node, type NodeOptions, picture, scroll } from '../../engine';
import { Quality, RewardState } from '../../protocol';
import { EffectDirectMove, entityOf, type Item, PackageGrid, selectionCover, setComponentRed } from '..';

/** A step of a ladder that points lead up. */
export interface Step {
  /** The points that it takes. */
  needed: number;
  item?: Item;
  state: number;
  /** What else it asks for, below the points. */
  note?: string;
}

const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** A reward on a ladder: lit and shining while it can be claimed, ticked afterwards. */
export class StepReward extends Node {
  private readonly grid = new PackageGrid(this, { width: this.width, height: this.height, touchable: false });
  private readonly glass = new Node(this, { x: 4, y: 4, width: this.width - 8, height: this.height - 12 });
  private readonly light = new EffectDirectMove(this.glass, 'scene/chest_light.png', this.width);
  private readonly cover = selectionCover(this);

  constructor(parent: Node, { size, ...place }: NodeOptions & { size: number }) {
    super(parent, { ...place, width: size, height: size, touchable: true });
    this.glass.clip = true;
  }

  setInfo({ item = {}, state }: Pick<Step, 'item' | 'state'>): void {
    const isReady = state === RewardState.ready;
    this.grid.setInfo(item);
    this.grid.setSelect(isReady, 'library/item_bg_1.png');
    this.cover.visible = state === RewardState.claimed;
    this.glass.visible = isReady || entityOf(item).article?.pinzhi === Quality.legendary;
    if (this.glass.visible) this.light.playEffect();
    else this.light.stopEffect();
    setComponentRed(this, isReady, 0.7);
  }
}

const cellSize = 74;
const closest = 84;
/** Where the bar begins, and what is left behind the last step. */
const [start, rest] = [54, 52];
const middle = 52;
const barHeight = 24;

/**
 * Rewards on a bar that reaches each of them when the player's points do; these stand at its beginning. It scrolls where the
 * steps need more room than there is. Emits '.click' with the index of a step.
 */
export class PointsTrack extends Node {
  private readonly area;
  private readonly bar;
  private readonly steps;
  private readonly icon;
  private readonly pointsTxt;

  /** `icon` shows what is counted. */
  constructor(parent: Node, { icon = 'library/task_points.png', ...options }: NodeOptions & { width: number; icon?: string }) {
    super(parent, { height: 130, ...options });
    const size = { width: this.width, height: this.height };
    picture(this, { src: 'library/task_quiet.png', slice: '24,24,24,24', ...size });
    this.area = scroll(this, { ...size, horizontal: true });
    const { content } = this.area;
    const skins = { skin: 'scene/prograss_normal.png', fill: 'scene/prograss_normal$bar.png' };
    this.bar = bar(content, { ...skins, x: start, y: middle - barHeight / 2, height: barHeight });
    this.icon = picture(content, { src: icon, x: start - 42, y: middle - 32, width: 64, height: 64, fit: 'grow' });
    this.pointsTxt = label(content, { ...centred, look: 'emphasis', size: 25, x: start - 48, y: 88, width: 76, height: 32 });
    this.steps = new Node(content);
  }

  /** The item that is counted. */
  set counts(item: Item) {
    this.icon.src = entityOf(item).article?.iconUrl ?? this.icon.src;
  }

  /** `toPoints` brings the place that the player has reached to the middle. */
  setInfo(steps: Step[], points: number, toPoints = false): void {
    const interval = Math.max(closest, (this.width - start - rest) / Math.max(1, steps.length));
    const length = steps.length * interval;
    this.area.content.width = start + length + rest;
    this.bar.width = length;
    this.steps.clear();
    for (const [index, step] of steps.entries()) this.addStep(step, index, start + (index + 1) * interval);
    const marks = steps.map(({ needed }) => needed);
    const place = placeOf(points, marks);
    // The bar is seen between the rewards only: that is where it grows.
    const seen = place % 1 && (cellSize / 2 + (place % 1) * (interval - cellSize)) / interval;
    this.bar.value = length && ((Math.floor(place) + seen) * interval) / length;
    this.pointsTxt.text = points;
    if (toPoints) this.area.offset = start + place * interval - this.width / 2;
  }

  private addStep(step: Step, index: number, x: number): void {
    const reward = new StepReward(this.steps, { x: x - cellSize / 2, y: middle - cellSize / 2, size: cellSize });
    reward.setInfo(step);
    reward.on('tap', () => this.emit('.click', index));
    label(this.steps, { ...centred, look: 'caption', text: step.needed, x: x - 42, y: 90, width: 84, height: 28 });
    if (step.note) label(this.steps, { ...centred, look: 'small', text: step.note, x: x - 50, y: 116, width: 100, height: 26 });
  }
}

/** How many steps the points have climbed, with the part of the next one; beyond the last they stay there. */
export function placeOf(points: number, steps: readonly number[]): number {
  const next = steps.findIndex((needed) => points <= needed);
  if (next < 0) return steps.length;
  const before = steps[next - 1] ?? 0;
  const height = steps[next] - before;
  return height > 0 ? next + (points - before) / height : next + 1;
}
