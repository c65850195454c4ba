/*
 * Draws one step of a reward road: a badge on a vertical rail, a free reward and, where the step
 * has one, a paid reward. The owner creates a row once and calls show whenever the data changes,
 * so a row must be able to turn from any step into any other. Taps travel upwards: a reward emits
 * a plain event, the row adds the track, and the owner can add the index of the step.
 */
import { EffectDirectMove, type Item, PackageGrid, selectionCover } from '../../../common';
import { label, mask, movie, Node, type NodeOptions, picture, stage, type Touch } from '../../../engine';
import { RewardState, RewardTrack } from '../../../protocol';
import { AppConfig, DataBase } from '../../../tables';

export interface Reward {
  item: Item;
  state: number;
}

/**
 * The size and the pictures of a reward by track. The row reads the sizes too, to centre a reward
 * in its column before it exists.
 */
const looks = {
  [RewardTrack.free]: {
    width: 127,
    height: 125,
    plain: 'library/item_bg.png',
    ready: 'library/item_bg_1.png',
    lock: 'library/lock.png',
    light: 'small_animation.png',
  },
  [RewardTrack.paid]: {
    width: 153,
    height: 153,
    plain: 'scene/unavailable.png',
    ready: 'scene/available.png',
    lock: 'scene/yellow_lock.png',
    light: 'big_animation.png',
  },
};
const lockSize = 44;

/** A reward that glints while it can be claimed. Emits '.click', or '.click.lock' for the lock of a later one. */
export class RoadReward extends Node {
  private readonly look;
  private readonly cell;
  private readonly clipArea;
  private readonly light;
  private readonly cover;
  private readonly lock;
  /**
   * Made when a special reward is first shown locked, then kept and merely hidden, so that
   * repeated updates don't pile up animations.
   */
  private sparks: Node | undefined;

  constructor(parent: Node, track: RewardTrack, atlas: string, options: NodeOptions) {
    const look = looks[track];
    const { width, height } = look;
    super(parent, { ...options, width, height });
    this.look = look;
    this.cell = new PackageGrid(this, { width, height, touchable: false });
    this.clipArea = new Node(this, { width, height, touchable: false });
    // The light sweeps across the full width of the cell; the mask keeps it within the rounded
    // frame.
    mask(this.clipArea, { rect: { x: 5, y: 5, width: width - 10, height: height - 12, radius: 12 } });
    this.light = new EffectDirectMove(this.clipArea, `${atlas}/${look.light}`, width);
    this.cover = selectionCover(this);
    const corner = { right: -lockSize / 3, top: -lockSize / 3, width: lockSize, height: lockSize };
    this.lock = picture(this, { src: look.lock, ...corner, touchable: true });
    this.lock.on('tap', (touch: Touch) => {
      // Without this, a tap on the lock would go on to the reward and emit '.click' as well.
      touch.stop();
      this.emit('.click.lock');
    });
    this.on('tap', () => this.emit('.click'));
  }

  /**
   * The state picks one of three looks: ready has the bright background and the moving light,
   * waiting has the lock, and any other state has the cover of a claimed reward.
   */
  setInfo({ item, state }: Reward): void {
    const isReady = state === RewardState.ready;
    const isLocked = state === RewardState.waiting;
    this.cell.setInfo(item);
    this.cell.setBg(isReady ? this.look.ready : this.look.plain);
    this.lock.visible = isLocked;
    this.cover.visible = !isReady && !isLocked;
    this.clipArea.visible = isReady;
    // The effect is stopped as well as hidden, so it doesn't run on behind a reward that can't be
    // claimed.
    if (isReady) this.light.playEffect();
    else this.light.stopEffect();
    // An item without an id is looked up as 0, and an article that isn't found counts as not
    // special.
    this.sparkle(isLocked && DataBase.getElementById('article', item.id ?? 0)?.isShowAni === true);
  }

  /** Lets special rewards sparkle while they are locked. */
  private sparkle(isSpecial: boolean): void {
    if (isSpecial) {
      // Fits the animation to the cell: a free reward of width 127 gives about 0.89, a paid one of
      // width 153 about 1.07.
      const scale = this.width / 143;
      this.sparks ??= movie(this, {
        atlas: `${AppConfig.RES_URL}effect/sign.atlas`,
        interval: 100,
        loop: true,
        scale,
        touchable: false,
      });
    }
    if (this.sparks) this.sparks.visible = isSpecial;
  }
}

export interface Step {
  badge: { src: string; size: number; text: string | number; isBelow?: boolean; hint?: string };
  free: Reward;
  paid?: Reward;
  isReached: boolean;
}

/** How a step connects to its neighbours; `isNextReached` is undefined for the last step. */
export interface Neighbours {
  isFirst: boolean;
  isNextReached: boolean | undefined;
}

export const rowHeight = 200;
/** The middles of the columns. */
export interface Columns {
  badge: number;
  free: number;
  paid: number;
}
/**
 * The x of each middle, not of a left edge: a paid reward of width 153 around 565 starts at 488.5.
 */
export const usualColumns: Columns = { badge: 92, free: 306, paid: 565 };
const railWidth = 30;
const bubble = { width: 168, height: 44 };

/** A step of a road: its badge, the free reward and the paid one. Emits '.click' and '.click.lock' with the track. */
export class RoadRow extends Node {
  private readonly ground;
  private readonly rails;
  private readonly ties;
  private readonly lane;
  private readonly stone;
  private readonly badge;
  private readonly text;
  private readonly free;
  private readonly paid;
  private hint: string | undefined;

  constructor(
    parent: Node,
    private readonly atlas: string,
    private readonly columns = usualColumns,
  ) {
    super(parent, { width: parent.width, height: rowHeight });
    const { width } = this;
    this.ground = picture(this, { src: `${atlas}/grown_bg.png`, width, height: rowHeight });
    // Each rail covers half the row. The upper half leads to this step and the lower half to the
    // next one, so the line between two steps is made of halves from both rows.
    const rail = { x: columns.badge - railWidth / 2, width: railWidth, height: rowHeight / 2, slice: '6,0,6,0' };
    const [left, right] = [Math.min(columns.badge, columns.free), columns.paid];
    this.lane = picture(this, { src: `${atlas}/lane.png`, slice: '6,12,6,12', x: right - 106, width: 212, height: rowHeight });
    picture(this, { src: `${atlas}/line.png`, width, bottom: 0 });
    // The width is left to show, because the tie ends at the paid column or, without a paid
    // reward, at the free one. With the usual columns it starts at 92 and is 473 or 214 wide.
    this.ties = picture(this, { x: left, y: (rowHeight - 14) / 2, height: 14 });
    this.rails = [0, rowHeight / 2].map((y) => picture(this, { ...rail, y }));
    this.stone = picture(this, { src: `${atlas}/stone.png`, x: columns.badge - 66, y: rowHeight / 2 - 76 });
    this.badge = picture(this, { fit: 'inside' });
    this.text = label(this, {
      look: 'heading',
      align: 'center',
      valign: 'middle',
      width: 120,
      height: 40,
      x: columns.badge - 60,
    });
    this.free = this.addReward(RewardTrack.free, atlas, columns.free);
    this.paid = this.addReward(RewardTrack.paid, atlas, columns.paid);
    this.badge.on('tap', () => this.showHint());
  }

  private addReward(track: RewardTrack, atlas: string, middle: number): RoadReward {
    const { width, height } = looks[track];
    const reward = new RoadReward(this, track, atlas, { x: middle - width / 2, y: (rowHeight - height) / 2 });
    // The reward doesn't know its track, so the row adds it here.
    for (const event of ['.click', '.click.lock']) reward.on(event, () => this.emit(event, track));
    return reward;
  }

  /**
   * Rows are reused, so whatever depends on the step is set again on each call, including the
   * parts that this step hides.
   */
  show({ badge, free, paid, isReached }: Step, { isFirst, isNextReached }: Neighbours): void {
    const { atlas, columns, rails, ties } = this;
    const srcOf = (name: string, isLit = false) => `${atlas}/${name}${isLit ? '_lit' : ''}.png`;
    rails[0].src = isFirst ? '' : srcOf('rail', isReached);
    // Lit by the next step's state, just as the upper rail of the next row is, so both halves of
    // one stretch change together.
    rails[1].src = isNextReached === undefined ? '' : srcOf('rail', isNextReached);
    ties.src = srcOf('tie', isReached);
    ties.width = (paid ? columns.paid : columns.free) - ties.x;
    const { src, size, text, isBelow = false, hint } = badge;
    // The badge is centred, then raised to make room for a text below it. A size of 100 gives 50;
    // with a text below it gives 32, and with a blank one 48.
    const top = (rowHeight - size) / 2 - (isBelow ? (text === '' ? 2 : 18) : 0);
    this.badge.set({ x: this.columns.badge - size / 2, y: top, width: size, height: size });
    this.badge.src = src;
    this.text.y = isBelow ? rowHeight / 2 + 32 : (rowHeight - 44) / 2;
    this.text.restyle({ size: isBelow ? 25 : 34 });
    this.text.text = text;
    this.stone.visible = isBelow;
    this.hint = hint;
    this.ground.visible = isReached;
    this.free.setInfo(free);
    this.paid.visible = this.lane.visible = !!paid;
    // A step without a paid reward leaves the old content in the hidden cell; the next step that
    // has one replaces it.
    if (paid) this.paid.setInfo(paid);
  }

  /**
   * Does nothing for a step without a hint. With the usual badge column the note starts at 92 - 84
   * = 8, which is also the least distance from the edge. The next touch anywhere on the stage
   * removes it.
   */
  private showHint(): void {
    if (!this.hint) return;
    const note = picture(this, {
      src: 'scene/cup_num_bg.png',
      slice: '15,15,15,15',
      ...bubble,
      x: Math.max(8, this.columns.badge - bubble.width / 2),
      bottom: 2,
    });
    const line = { look: 'paper', size: 20, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(note, { ...line, ...bubble, text: this.hint });
    stage.once('down', () => note.destroy(), note);
  }
}
