import { bar, label, Node, type NodeOptions, picture, row, scroll } from '../../engine';
import { DataBase } from '../../tables';
import { CursorElement, EffectDirectMove, entityOf, type Item, PackageGrid, progressBar, RewardState, selectionCover } from '..';

/** A step of a ladder that points lead up. */
export interface Step {
  /** The points that it takes. */
  needed: number;
  item?: Item;
  state: number;
}

const nodeSize = 76;
/** Rewards of this quality glisten. */
const legendary = 4;

/** A step's reward, with what it takes below. */
export class StepNode extends Node {
  readonly grid: PackageGrid;
  private readonly cover;
  private readonly text;
  private readonly points;
  private readonly light;

  constructor(parent: Node, size = nodeSize) {
    super(parent, { width: size, height: size + 36, touchable: true });
    this.grid = new PackageGrid(this, { width: size, height: size, touchable: false });
    const glass = new Node(this.grid, { x: 4, y: 4, width: size - 8, height: size - 12 });
    glass.clip = true;
    this.light = new EffectDirectMove(glass, 'scene/chest_light.png', size);
    this.cover = selectionCover(this.grid);
    this.text = label(this, { look: 'caption', y: size + 4, height: 30, valign: 'middle' });
    this.points = picture(this, { y: size + 2, width: 32, height: 32, fit: 'inside' });
  }

  /** `points`: the item that the player gathers. */
  setInfo({ needed, item, state }: Step, points = 0): void {
    if (item) this.grid.setInfo(item);
    const isBest = entityOf(item ?? {}).article?.pinzhi === legendary;
    this.light.visible = isBest;
    if (isBest) this.light.playEffect();
    this.grid.setSelect(state === RewardState.ready, 'library/item_bg_1.png');
    this.cover.visible = state === RewardState.claimed;
    this.text.text = needed;
    this.points.src = DataBase.getElementById('article', points)?.iconUrl ?? '';
    const icon = this.points.src ? this.points.width + 2 : 0;
    this.text.x = (this.width - this.text.textWidth - icon) / 2;
    this.points.x = this.text.x + this.text.textWidth + 2;
  }
}

/**
 * Steps side by side over a bar that fills with the player's points. Emits '.click' with the index of a step.
 */
export class PointsLadder extends Node {
  private readonly steps;
  private readonly nodes;
  private readonly bar;
  private readonly badge;
  private readonly badgeTxt;

  constructor(parent: Node, { space = 22, badge, ...options }: NodeOptions & { width: number; space?: number; badge: string }) {
    super(parent, { height: 174, ...options });
    this.steps = scroll(this, { x: 8, width: this.width - 16, height: nodeSize + 40, horizontal: true });
    this.nodes = row(this.steps.content, { space, y: 2 });
    this.bar = progressBar(this, { x: 40, y: 134, width: this.width - 60, height: 28 });
    this.badge = picture(this, { src: badge, x: 4, y: 118, width: 60, height: 60 });
    this.badgeTxt = label(this.badge, {
      look: 'caption',
      width: 52,
      x: 4,
      height: 60,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
  }

  setInfo(steps: Step[], points: Item): void {
    this.nodes.clear();
    steps.forEach((step, index) => {
      const node = new StepNode(this.nodes);
      node.setInfo(step, points.id);
      node.on('tap', () => this.emit('.click', index));
    });
    this.nodes.x = Math.max(2, (this.steps.width - this.nodes.width) / 2);
    const { num = 0 } = points;
    const last = steps.at(-1)?.needed ?? 0;
    this.bar.value = last ? num / last : 0;
    this.bar.text = `${num}/${last}`;
    this.badgeTxt.text = num;
  }
}

/** The steps along a bar that reaches each of them when the points do. Emits '.click' with the index of a step. */
export class PointsTrack extends Node {
  private readonly area;
  private readonly bar;
  private readonly bubble;
  private nodes: StepNode[] = [];

  constructor(
    parent: Node,
    options: NodeOptions & { width: number },
    private readonly interval = 126,
  ) {
    super(parent, { height: 166, ...options });
    this.area = scroll(this, { width: this.width, height: this.height, horizontal: true });
    const skin = 'scene/prograss_normal.png';
    this.bar = bar(this.area.content, { skin, fill: 'scene/prograss_normal$bar.png', y: 14, height: 24 });
    this.bubble = new CursorElement(this.area.content, { y: 6 });
  }

  /** `toPoints` brings the place that the player has reached to the middle. */
  setInfo(steps: Step[], points: number, toPoints = false): void {
    const length = (steps.length + 1) * this.interval;
    if (steps.length !== this.nodes.length) this.build(steps.length, length);
    for (const [index, step] of steps.entries()) this.nodes[index].setInfo(step);
    const end = placeOf(
      points,
      steps.map(({ needed }) => needed),
    );
    this.bar.value = (end * this.interval) / length;
    this.bubble.visible = points > 0;
    this.bubble.setInfo(points);
    this.bubble.x = Math.min(end * this.interval + 4, length - this.bubble.width);
    if (toPoints) this.area.offset = end * this.interval - this.width / 2;
  }

  private build(count: number, length: number): void {
    const { content } = this.area;
    for (const node of this.nodes) node.destroy();
    content.width = this.bar.width = length;
    this.nodes = Array.from({ length: count }, (_, index) => {
      const node = new StepNode(content);
      node.set({ x: (index + 1) * this.interval - nodeSize / 2, y: 50 });
      node.on('tap', () => this.emit('.click', index));
      return node;
    });
    content.add(this.bubble);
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
