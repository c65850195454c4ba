/*
 * Runs tweens on plain objects and a node by a clock that is moved by hand, and compares the
 * values at chosen moments. The clock is shared, so it is reset before each test. The easing
 * curves are checked directly, without a tween.
 */
import { beforeEach, expect, it } from 'vitest';
import { box } from '../node';
import { clock } from '../time';
import { ease } from './ease';
import { tween } from './tween';

beforeEach(() => {
  clock.reset();
  clock.takeOver();
});

it('runs the steps of a tween in order, and animates properties with setters', () => {
  const log: string[] = [];
  const target = {
    x: 0,
    get y() {
      return this.x * 2;
    },
    set y(value: number) {
      this.x = value / 2;
    },
  };
  tween(target)
    .to({ y: 20 }, 300)
    .wait(100)
    .call(() => log.push(`${Math.round(clock.now())} ${target.x}`))
    .to({ x: 0 }, 200, ease.backOut);
  clock.advance(150);
  expect(target.x).toBeCloseTo(5);
  // This reaches 400 ms, the end of the move and the wait, so the call runs while x is still 10.
  clock.advance(250);
  expect(log).toEqual(['400 10']);
  clock.advance(200);
  expect(target.x).toBe(0);
});

it('animates both scales of a node with one number', () => {
  const node = box(null, { scale: 0.5 });
  tween(node).to({ scale: 1 }, 100);
  clock.advance(50);
  expect([node.scaleX, node.scaleY]).toEqual([0.75, 0.75]);
});

it('from() sets the given values at once and moves back to the current ones', () => {
  const target = { alpha: 1 };
  tween(target).from({ alpha: 0 }, 100);
  // No time has passed: the first step shows its start as soon as it is added.
  expect(target.alpha).toBe(0);
  clock.advance(100);
  expect(target.alpha).toBe(1);
});

it('lets a later tween take over one property and leaves the other to the first', () => {
  const target = { x: 0, y: 0 };
  tween(target).to({ x: 100, y: 100 }, 100);
  clock.advance(50);
  // Takes x over at 50 and drops it from the first tween, which still brings y to 100.
  tween(target).to({ x: 0 }, 100);
  clock.advance(100);
  expect(target).toEqual({ x: 0, y: 100 });
});

it('runs nothing more once cancelled or destroyed', () => {
  const target = { x: 0, destroyed: false };
  const other = { x: 0 };
  let ends = 0;
  tween(target)
    .to({ x: 10 }, 100)
    .call(() => ends++);
  tween(other)
    .to({ x: 10 }, 100)
    .call(() => ends++);
  clock.advance(50);
  // The flag is noticed at the next update, while cancel acts at once and leaves the other x at 5.
  target.destroyed = true;
  tween.cancel(other);
  clock.advance(500);
  expect([ends, other.x]).toEqual([0, 5]);
});

it('repeats the chain as often as asked', () => {
  const target = { x: 0 };
  let rounds = 0;
  tween(target)
    .to({ x: 10 }, 50)
    .to({ x: 0 }, 50)
    .call(() => rounds++)
    .repeat(3);
  // Three rounds take 300 ms, so a fourth would have time to show.
  clock.advance(1000);
  expect(rounds).toBe(3);
});

it('begins every easing curve at 0 and ends it at 1', () => {
  for (const [name, curve] of Object.entries(ease)) {
    expect(curve(0), name).toBeCloseTo(0);
    expect(curve(1), name).toBeCloseTo(1);
    // Two close points in the middle must not lie far apart, which would mean a jump.
    expect(Math.abs(curve(0.5) - curve(0.501)), name).toBeLessThan(0.05);
  }
  expect(ease.bounceOut(0.5)).toBeCloseTo(0.765625);
});
