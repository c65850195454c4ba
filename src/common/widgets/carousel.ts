import { type Layout, Node, type NodeOptions, type Picture, picture, row, stage, type Touch, timers, tween } from '../../engine';

const slideTime = 400;
const stayTime = 5000;

interface CarouselOptions extends NodeOptions {
  width: number;
  height: number;
  /** Moves on to the next view by itself. */
  autoMove?: boolean;
  /** The dot of the view shown, and those of the others. */
  dots?: [selected: string, other: string];
}

/**
 * Shows one of several views of its own size, follows a finger to the next or the previous one, and round again at the end.
 * Emits '.stop.move.scene' with true while a finger or a slide moves it, and '.complete' with the index of the view shown.
 */
export class RotationStack extends Node {
  readonly pointHBox: Layout;
  private readonly strip: Node;
  private readonly dots: [string, string];
  private readonly autoMove: boolean;
  private views: Node[] = [];
  private shownIndex = -1;
  private isSliding = false;
  private isHeld = false;
  private downX = 0;

  constructor(parent: Node | null | undefined, options: CarouselOptions) {
    super(parent, options);
    const { width, height } = options;
    const window = new Node(this, { width, height });
    window.clip = true;
    this.strip = new Node(window, { width, height });
    this.pointHBox = row(this, { space: 10, centerX: 0, top: height + 8 });
    this.dots = options.dots ?? ['scene/recharge_selected.png', 'scene/recharge_unselected.png'];
    this.autoMove = options.autoMove ?? false;
    window.touchable = true;
    window.on('down', this.hold, this);
    this.onDestroy(() => this.clearContainers());
  }

  get index(): number {
    return this.shownIndex;
  }

  /** Takes these views over and shows the first. */
  addContainers(views: Node[]): void {
    this.clearContainers();
    this.views = views;
    if (views.length > 1) {
      views.forEach((_, i) => {
        picture(this.pointHBox, { src: this.dots[1] }).on('tap', () => this.select(i));
      });
    }
    if (views.length) this.select(0, false);
  }

  clearContainers(): void {
    this.stopMove();
    timers.clear(this);
    for (const view of this.views) view.destroy();
    this.views = [];
    this.shownIndex = -1;
    if (!this.destroyed) this.pointHBox.clear();
  }

  /** Shows a view and restarts the wait for the next. The index wraps around. */
  select(wanted: number, slides = true): void {
    if (this.autoMove && this.views.length > 1) timers.loop(stayTime, this, this.goOn);
    this.moveTo(wanted, slides);
  }

  /** Like `select`, but does not restart the wait for the next view. */
  private moveTo(wanted: number, slides = true): void {
    const { views } = this;
    if (!views.length || (slides && this.isSliding)) return;
    tween.cancel(this.strip);
    const isForward = wanted > this.shownIndex;
    const index = (wanted + views.length) % views.length;
    const view = views[index];
    this.shownIndex = index;
    const isInPlace = view.parent === this.strip && this.strip.x + view.x === 0;
    if (!slides || isInPlace) {
      this.arrive();
      return;
    }
    if (view.parent !== this.strip) this.put(view, isForward);
    this.isSliding = true;
    tween(this.strip)
      .to({ x: -view.x }, slideTime)
      .call(() => this.arrive());
  }

  /** Ends a slide at once, at the view that it leads to. */
  stopMove(): void {
    tween.cancel(this.strip);
    if (this.isSliding && !this.destroyed) this.arrive();
  }

  private goOn(): void {
    if (!this.isHeld) this.moveTo(this.shownIndex + 1);
  }

  private put(view: Node, isForward: boolean): void {
    view.x = isForward ? this.width : -this.width;
    this.strip.add(view);
  }

  private arrive(): void {
    const view = this.views[this.shownIndex];
    this.isSliding = false;
    this.strip.removeChildren();
    this.strip.x = view.x = 0;
    this.strip.add(view);
    this.pointHBox.children.forEach((dot, i) => {
      (dot as Picture).src = this.dots[i === this.shownIndex ? 0 : 1];
    });
    this.emit('.stop.move.scene', false);
    this.emit('.complete', this.shownIndex);
  }

  private hold({ x }: Touch): void {
    if (this.isSliding || this.views.length < 2) return;
    this.downX = x;
    this.isHeld = true;
    this.emit('.stop.move.scene', true);
    stage.on('move', this.drag, this);
    stage.on('up', this.letGo, this);
  }

  private drag(touch: Touch): void {
    const moved = touch.x - this.downX;
    if (Math.abs(moved) > 8) touch.dragged = true;
    const count = this.views.length;
    const neighbour = this.views[(this.shownIndex + (moved > 0 ? count - 1 : 1)) % count];
    this.put(neighbour, moved <= 0);
    this.strip.x = moved;
    if (Math.abs(moved) >= this.width / 4) this.letGo(touch);
  }

  private letGo({ x }: Touch): void {
    stage.off('move', this.drag, this);
    stage.off('up', this.letGo, this);
    this.isHeld = false;
    const moved = x - this.downX;
    if (Math.abs(moved) < this.width / 4) this.moveTo(this.shownIndex);
    else this.moveTo(this.shownIndex + (moved > 0 ? -1 : 1));
  }
}
