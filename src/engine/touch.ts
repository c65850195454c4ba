import { Node, type Point } from './node';
import { clock, timers } from './time';

/** A press that has been this far from its start is a swipe. */
const tapSlack = 50;

export class Touch {
  /** The node whose listeners are called at the moment. */
  current: Node;
  inside = true;
  /** Set when the press has become a drag: its release is no tap. */
  dragged = false;
  /** Set when the press has been too far from its start to be a tap, even if it drags nothing. */
  swiped = false;
  /** Set when the system ended the press: listeners of 'up' then only tidy up, and drop or choose nothing. */
  cancelled = false;
  private stopped = false;

  constructor(
    readonly id: number,
    readonly target: Node,
    public x: number,
    public y: number,
    readonly startX = x,
    readonly startY = y,
    readonly startTime = clock.now(),
  ) {
    this.current = target;
  }

  /** Stops the event from bubbling further. */
  stop(): void {
    this.stopped = true;
  }

  local(node: Node = this.current): Point {
    return node.fromStage(this.x, this.y);
  }

  get distance(): number {
    return Math.hypot(this.x - this.startX, this.y - this.startY);
  }

  /** Whether a release now would make it a tap. */
  get isTap(): boolean {
    return this.inside && !this.dragged && !this.swiped;
  }

  /** Listeners are gathered before the first is called: one that is added meanwhile does not see this event. */
  dispatch(type: TouchType, path: Node[]): void {
    this.stopped = false;
    const calls = path.map((node) => ({ node, listeners: listenersOf(node, type) }));
    for (const { node, listeners } of calls) {
      this.current = node;
      for (const listener of listeners) {
        if (node.destroyed || !listenersOf(node, type).includes(listener)) continue;
        if (listener.once) node.off(type, listener.fn, listener.context, true);
        try {
          listener.fn.call(listener.context, this);
        } catch (error) {
          console.error(error);
        }
      }
      if (this.stopped) return;
    }
  }
}

const touchTypes = ['down', 'move', 'up', 'tap', 'hold'] as const;
type TouchType = (typeof touchTypes)[number];

interface ListenerEntry {
  fn: (touch: Touch) => void;
  context: unknown;
  once: boolean;
}

// The emitter stores a single listener as it is and several in an array.
const listenersOf = (node: Node, type: string): ListenerEntry[] => {
  const entry = (node as unknown as { _events: Record<string, ListenerEntry | ListenerEntry[] | undefined> })._events[type];
  if (!entry) return [];
  return Array.isArray(entry) ? [...entry] : [entry];
};

const takesTouches = (node: Node) => node.touchable ?? touchTypes.some((type) => node.listenerCount(type) > 0);

function hitTest(node: Node, point: Point): Node | undefined {
  if (!node.visible || node.touchable === false) return undefined;
  const area = node.touchArea;
  if (area && (point.x < area.x || point.y < area.y || point.x >= area.x + area.width || point.y >= area.y + area.height))
    return undefined;
  for (let i = node.children.length - 1; i >= 0; i--) {
    const child = node.children[i];
    if (!(child instanceof Node) || !child.visible) continue;
    child.updateLocalTransform();
    const found = hitTest(child, child.localTransform.applyInverse(point));
    if (found) return found;
  }
  return takesTouches(node) && node.covers(point) ? node : undefined;
}

interface Press {
  touch: Touch;
  path: Node[];
  /** The node that has emitted 'hold' for this press. */
  holder?: Node;
}

function hold(press: Press, holder: Node): void {
  if (press.touch.dragged) return;
  press.holder = holder;
  press.touch.dispatch('hold', [holder]);
}

/** Turns fingers on the stage into events of its nodes. */
export class Pointer {
  /** Where a finger was last. */
  lastPoint: Point = { x: 0, y: 0 };
  /** The target of the last press. */
  lastTarget: Node | undefined;
  private readonly presses = new Map<number, Press>();

  constructor(private readonly stage: Node) {}

  /** The node that a press at this point would hit. */
  nodeAt(x: number, y: number): Node {
    return hitTest(this.stage, { x, y }) ?? this.stage;
  }

  down(x: number, y: number, id = 0): void {
    this.lastPoint = { x, y };
    this.cancel(id);
    const target = this.nodeAt(x, y);
    this.lastTarget = target;
    const path: Node[] = [];
    for (let at: Node | null = target; at; at = at === this.stage ? null : (at.parent as Node | null)) path.push(at);
    const press: Press = { touch: new Touch(id, target, x, y), path };
    this.presses.set(id, press);
    const holder = path.find((node) => node.listenerCount('hold') > 0);
    if (holder) timers.once(holder.holdTime, press, hold, press, holder);
    press.touch.dispatch('down', path);
  }

  move(x: number, y: number, id = 0): void {
    const press = this.presses.get(id);
    if (!press) return;
    this.follow(press, x, y);
    if (!press.touch.inside) timers.clear(press);
    press.touch.dispatch('move', press.path);
  }

  up(x: number, y: number, id = 0): void {
    const press = this.lift(id);
    if (!press) return;
    this.follow(press, x, y);
    const { touch, path, holder } = press;
    touch.dispatch('up', path);
    // The tap that ends a long press does not reach the holder's parents.
    if (touch.isTap) touch.dispatch('tap', holder ? path.slice(0, path.indexOf(holder) + 1) : path);
  }

  /** Ends a press that the player did not end: a call came in, or the browser took it for a gesture. */
  cancel(id = 0): void {
    const press = this.lift(id);
    if (!press) return;
    press.touch.cancelled = true;
    press.touch.inside = false;
    press.touch.dispatch('up', press.path);
  }

  /** Emits 'turn' with the wheel's distance on the nearest node under the mouse that listens for it. */
  wheel(x: number, y: number, distance: number): void {
    let at: Node | null = this.nodeAt(x, y);
    while (at && !at.emit('turn', distance)) at = at.parent as Node | null;
  }

  private lift(id: number): Press | undefined {
    const press = this.presses.get(id);
    this.presses.delete(id);
    if (press) timers.clear(press);
    return press;
  }

  private follow(press: Press, x: number, y: number): void {
    const { touch } = press;
    this.lastPoint = { x, y };
    touch.x = x;
    touch.y = y;
    touch.swiped ||= touch.distance >= tapSlack;
    touch.inside = !touch.target.destroyed && (touch.target === this.stage || touch.target.hits(x, y));
  }
}
