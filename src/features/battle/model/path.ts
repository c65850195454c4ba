import type { Point } from '../../../engine';
import type { Path } from '../../../tables';

/** The way that monsters walk, measured from its first point. */
export class MonsterPath {
  /** The distance at which each segment ends. */
  readonly ends: readonly number[];

  constructor(readonly points: Path) {
    let walked = 0;
    this.ends = points.slice(1).map(([x, y], i) => {
      walked += Math.hypot(x - points[i][0], y - points[i][1]);
      return walked;
    });
  }

  get length(): number {
    return this.ends.at(-1) ?? 0;
  }

  /** The point at a distance in pixels. A negative distance lies before the first point; nothing gets past the last one. */
  at(distance: number): Point {
    const i = this.segmentAt(distance);
    const [[x, y], [toX, toY]] = [this.points[i], this.points[i + 1]];
    const start = this.ends[i - 1] ?? 0;
    const part = (Math.min(distance, this.length) - start) / (this.ends[i] - start);
    return { x: x + part * (toX - x), y: y + part * (toY - y) };
  }

  /** The walking direction at a distance, in degrees: 0 to the right, 90 down. */
  heading(distance: number): number {
    const i = this.segmentAt(distance);
    const [[x, y], [toX, toY]] = [this.points[i], this.points[i + 1]];
    return (Math.atan2(toY - y, toX - x) * 180) / Math.PI;
  }

  /** At a corner, this is the segment before it. */
  private segmentAt(distance: number): number {
    const i = this.ends.findIndex((end) => end >= distance);
    return i < 0 ? this.ends.length - 1 : i;
  }
}
