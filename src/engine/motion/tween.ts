import { Node } from '../node';
import { clock, timers } from '../time';
import { type Ease, ease as easings } from './ease';

type Values = Record<string, number>;

interface Step {
  duration: number;
  ease: Ease;
  values: Values;
  /** The values are the start of the move, not its end. */
  backwards: boolean;
  run?: () => void;
}

interface Change {
  key: string;
  from: number;
  to: number;
}

/** A repeating chain that is further behind than this skips the rounds that it missed. */
const longestCatchUp = 1000;
const rounding = 1e-6;

const running = new Set<Tween>();
const byTarget = new WeakMap<object, Set<Tween>>();

function read(target: object, key: string): number {
  const value = (target as Record<string, number | { x: number } | undefined>)[key];
  // A node's scale reads as a point and is set by one number.
  return typeof value === 'object' ? value.x : (value ?? 0);
}

/** A chain of steps on one target. It starts at once. */
export class Tween {
  private readonly steps: Step[] = [];
  private next = 0;
  private current: Step | undefined;
  private changes: Change[] = [];
  private startedAt = clock.now();
  private rounds = 1;

  constructor(readonly target: object) {}

  /** Moves properties to these values. A later move of the same property takes over from an earlier one. */
  to(values: Values, duration: number, ease: Ease = easings.linear): this {
    return this.append({ duration, ease, values, backwards: false });
  }

  /** Sets these values and moves back to the present ones. */
  from(values: Values, duration: number, ease: Ease = easings.linear): this {
    return this.append({ duration, ease, values, backwards: true });
  }

  wait(duration: number): this {
    return this.append({ duration, ease: easings.linear, values: {}, backwards: false });
  }

  call(run: () => void): this {
    return this.append({ duration: 0, ease: easings.linear, values: {}, backwards: false, run });
  }

  /** Runs the whole chain this many times, by default for ever. An endless chain rests while its node is off the stage. */
  repeat(rounds = Number.POSITIVE_INFINITY): this {
    this.rounds = rounds;
    return this;
  }

  /** Stops where it is; the remaining steps never run. */
  cancel(): void {
    running.delete(this);
    if (this.target instanceof Node) this.target.off('enter', this.run, this);
    const others = byTarget.get(this.target);
    others?.delete(this);
    if (!others?.size) byTarget.delete(this.target);
    this.steps.length = 0;
    this.next = 0;
    this.current = undefined;
  }

  private append(step: Step): this {
    this.steps.push(step);
    if (!running.has(this)) {
      const others = byTarget.get(this.target);
      if (others) others.add(this);
      else byTarget.set(this.target, new Set([this]));
      this.run();
    }
    // A step that starts now shows its first state now, not a frame later.
    if (!this.current && this.steps.length - 1 === this.next && !step.run) this.begin(step);
    return this;
  }

  private run(): void {
    running.add(this);
    if (!timers.has(running, updateAll)) timers.everyFrame(running, updateAll);
    this.startedAt = clock.now();
  }

  /** True when the chain is endless and has to wait for its node to come on the stage. */
  private pauseIfOffStage(): boolean {
    const { target } = this;
    if (this.rounds < Number.POSITIVE_INFINITY || !(target instanceof Node) || target.onStage || target.destroyed) return false;
    running.delete(this);
    target.once('enter', this.run, this);
    return true;
  }

  private begin(step: Step): void {
    this.next++;
    this.current = step;
    this.changes = Object.entries(step.values).map(([key, value]) => {
      const present = read(this.target, key);
      return step.backwards ? { key, from: value, to: present } : { key, from: present, to: value };
    });
    if (!this.changes.length) return;
    for (const other of byTarget.get(this.target) ?? []) {
      if (other !== this) other.changes = other.changes.filter(({ key }) => !(key in step.values));
    }
    if (step.backwards) this.show(step.duration ? 0 : 1);
  }

  private show(part: number): void {
    const progress = this.current!.ease(part);
    for (const { key, from, to } of this.changes) {
      (this.target as Values)[key] = part === 1 ? to : from + (to - from) * progress;
    }
  }

  update(now: number): void {
    while (running.has(this) && !this.pauseIfOffStage()) {
      const gone = (this.target as { destroyed?: boolean }).destroyed === true;
      if (gone || (!this.current && this.next === this.steps.length && !this.startAgain(now))) {
        this.cancel();
        break;
      }
      if (!this.current) this.begin(this.steps[this.next]);
      const { duration, run } = this.current!;
      const passed = now - this.startedAt;
      if (passed < duration - rounding) {
        this.show(Math.max(0, passed) / duration);
        break;
      }
      this.show(1);
      this.startedAt += duration;
      this.current = undefined;
      run?.();
    }
  }

  private startAgain(now: number): boolean {
    this.rounds--;
    if (this.rounds <= 0 || !this.steps.some(({ duration }) => duration > 0)) return false;
    if (now - this.startedAt > longestCatchUp) this.startedAt = now;
    this.next = 0;
    return true;
  }
}

function updateAll(): void {
  const now = clock.now();
  for (const one of [...running]) one.update(now);
  if (!running.size) timers.clear(running);
}

export function tween(target: object): Tween {
  return new Tween(target);
}

/** Stops every movement of a target. */
tween.cancel = (target: object): void => {
  for (const one of [...(byTarget.get(target) ?? [])]) one.cancel();
};

/** For tests: the targets of all running tweens. */
tween.targets = (): object[] => [...running].map(({ target }) => target);
