import { ease } from '../motion/ease';
import { tween } from '../motion/tween';
import { Node, type NodeOptions, watchChildren } from '../node';
import { clock, timers } from '../time';
import type { Touch } from '../touch';

export interface ScrollOptions extends NodeOptions {
  horizontal?: boolean;
}

/** Pixels that a finger moves before it drags; less is still a tap. */
const slack = 8;
/** Speeds are pixels a frame. */
const friction = 0.965;
const restSpeed = 0.3;
const stiffness = 0.16;
const resistance = 0.45;
const fastest = 90;
const frameTime = 1000 / 60;
/** The milliseconds before the release over which the fling's speed is measured. */
const trailTime = 90;

/** A touch drags one panel only: the innermost that scrolls in its direction. */
const draggedPanels = new WeakMap<Touch, Scroll>();

/** Shows a part of its content, which follows the finger, rolls on and springs back at its ends. */
export class Scroll extends Node {
  readonly content: Node;
  readonly horizontal: boolean;
  /** While true, neither finger nor wheel scrolls it. */
  locked = false;
  private shift = 0;
  private speed = 0;
  private grip: { finger: number; shift: number } | undefined;
  private trail: { at: number; time: number }[] = [];

  constructor(parent?: Node | null, options: ScrollOptions = {}) {
    super();
    this.horizontal = options.horizontal ?? false;
    this.content = new Node(this);
    this.set(options);
    this.clip = true;
    this.touchable = true;
    this.on('down', this.press);
    this.on('move', this.drag);
    this.on('up', this.release);
    if (!this.horizontal) {
      this.on('turn', (distance: number) => {
        if (!this.locked) this.offset += distance;
      });
    }
    this.on('leave', () => {
      this.offset = this.shift;
    });
    for (const node of [this, this.content]) node.on('resize', this.changed, this);
    watchChildren(this.content, this.changed, this);
    parent?.add(this, options.under);
  }

  /** How far the content is scrolled from its beginning. */
  get offset(): number {
    return this.shift;
  }
  set offset(value: number) {
    this.stop();
    this.show(Math.min(Math.max(value, 0), this.end));
  }

  /** How long the content is: what its size says, or else as far as its children reach. */
  get extent(): number {
    const { content } = this;
    const given = this.horizontal ? content.width : content.height;
    if (given) return given;
    const ends = content.children.map((child) => {
      if (!(child instanceof Node) || !child.visible) return 0;
      return this.horizontal
        ? child.x + (child.width - child.pivotX) * child.scaleX
        : child.y + (child.height - child.pivotY) * child.scaleY;
    });
    return Math.max(0, ...ends);
  }

  /** The largest offset. */
  get end(): number {
    return Math.max(0, this.extent - (this.horizontal ? this.width : this.height));
  }

  /** Scrolls smoothly to a position. */
  glide(position: number, duration = 300): void {
    this.stop();
    tween(this).to({ rolled: Math.min(Math.max(position, 0), this.end) }, duration, ease.cubicOut);
  }

  protected get rolled(): number {
    return this.shift;
  }
  protected set rolled(value: number) {
    this.show(value);
  }

  protected show(position: number): void {
    this.shift = position;
    if (this.horizontal) this.content.x = -position;
    else this.content.y = -position;
    this.emit('scroll', position);
  }

  /** Waits for the end of the frame: content that is cleared and refilled within one must not scroll. */
  private changed(): void {
    if (this.shift) timers.atFrameEnd(this, this.stayInside);
  }

  /** Closes the gap that shorter content leaves at its end, unless a finger or the spring is moving it already. */
  private stayInside(): void {
    if (!this.grip && !timers.has(this, this.roll) && this.shift > this.end) this.offset = this.end;
  }

  private stop(): void {
    this.speed = 0;
    timers.clear(this, this.roll);
    tween.cancel(this);
  }

  private press(touch: Touch): void {
    // A touch that stops a moving panel is no tap on what happens to be below.
    if (Math.abs(this.speed) > 1) touch.dragged = true;
    this.stop();
    this.grip = undefined;
    this.trail = [];
  }

  private drag(touch: Touch): void {
    const finger = this.fingerOf(touch);
    if (!this.grip) {
      const from = this.fromStage(touch.startX, touch.startY);
      const to = touch.local(this);
      const [along, across] = this.horizontal ? [to.x - from.x, to.y - from.y] : [to.y - from.y, to.x - from.x];
      if (draggedPanels.has(touch) || Math.abs(along) < slack || Math.abs(along) < Math.abs(across)) return;
      if (this.locked || (!this.end && !this.shift)) return;
      draggedPanels.set(touch, this);
      touch.dragged = true;
      this.grip = { finger, shift: this.shift };
      this.emit('drag');
    }
    const { end } = this;
    const wanted = this.grip.shift + this.grip.finger - finger;
    const inside = Math.min(Math.max(wanted, 0), end);
    this.show(inside + (wanted - inside) * resistance);
    const now = clock.now();
    this.trail = [...this.trail.filter(({ time }) => now - time < trailTime), { at: finger, time: now }];
  }

  private release(): void {
    const first = this.trail[0];
    const last = this.trail.at(-1);
    const moving = this.grip && first && last && clock.now() - last.time < trailTime && last.time > first.time;
    this.grip = undefined;
    this.speed = 0;
    if (moving) {
      const speed = ((first.at - last.at) / (last.time - first.time)) * frameTime;
      this.speed = Math.max(-fastest, Math.min(fastest, speed));
    }
    if (this.speed || this.shift < 0 || this.shift > this.end) timers.everyFrame(this, this.roll);
  }

  private roll(): void {
    const { end } = this;
    const beyond = this.shift < 0 ? this.shift : Math.max(0, this.shift - end);
    this.speed *= beyond ? 0.7 : friction;
    let next = this.shift + this.speed - beyond * stiffness;
    if (Math.abs(this.speed) < restSpeed && Math.abs(beyond) < 0.5) {
      this.stop();
      // Resting on a whole pixel keeps the content sharp.
      next = Math.min(Math.max(Math.round(next), 0), end);
    }
    this.show(next);
  }

  private fingerOf(touch: Touch): number {
    const { x, y } = touch.local(this);
    return this.horizontal ? x : y;
  }
}

export const scroll = (parent?: Node | null, options?: ScrollOptions): Scroll => new Scroll(parent, options);
