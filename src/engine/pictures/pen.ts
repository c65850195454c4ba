/*
 * Wraps a Pixi Graphics so that a caller adds a path and its paint in one call. The methods return
 * the pen for chaining, and the closed shapes end in `fill`. Order matters for `hole`, which works
 * on what was drawn just before it.
 */
import type { Graphics } from 'pixi.js';

/**
 * Arc angles start at the right, so a quarter turn is taken off: 0 degrees becomes -π/2, the top.
 */
const radians = (degrees: number) => ((degrees - 90) * Math.PI) / 180;

/** Draws filled shapes, each in one colour. */
export class Pen {
  constructor(private readonly graphics: Graphics) {}

  rect(x: number, y: number, width: number, height: number, color: string, alpha = 1, radius = 0): this {
    if (radius) this.graphics.roundRect(x, y, width, height, radius);
    else this.graphics.rect(x, y, width, height);
    return this.fill(color, alpha);
  }

  roundRect(x: number, y: number, width: number, height: number, radius: number, color: string, alpha = 1): this {
    return this.rect(x, y, width, height, color, alpha, radius);
  }

  circle(x: number, y: number, radius: number, color: string, alpha = 1): this {
    this.graphics.circle(x, y, radius);
    return this.fill(color, alpha);
  }

  /** A wedge between two angles: degrees, clockwise from the top. */
  pie(x: number, y: number, radius: number, from: number, to: number, color: string, alpha = 1): this {
    if (to <= from) return this;
    // The ends of a full turn point the same way, so a circle is drawn instead of an arc.
    if (to - from >= 360) return this.circle(x, y, radius, color, alpha);
    this.graphics.moveTo(x, y).arc(x, y, radius, radians(from), radians(to)).closePath();
    return this.fill(color, alpha);
  }

  /** Cuts a piece out of the shape drawn last. */
  hole(x: number, y: number, width: number, height: number, radius: number): this {
    this.graphics.roundRect(x, y, width, height, radius).cut();
    return this;
  }

  line(points: number[], width: number, color: string, alpha = 1): this {
    // False leaves the path open, so the last point is not joined to the first.
    this.graphics.poly(points, false).stroke({ width, color, alpha, cap: 'round', join: 'round' });
    return this;
  }

  private fill(color: string, alpha: number): this {
    this.graphics.fill({ color, alpha });
    return this;
  }
}
