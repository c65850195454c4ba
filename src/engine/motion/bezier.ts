import type { Point } from '../node';

export const lerp = (from: Point, to: Point, part: number): Point => ({
  x: from.x + (to.x - from.x) * part,
  y: from.y + (to.y - from.y) * part,
});

/** Cuts corners until one point is left. */
function pointAt(anchors: readonly Point[], part: number): Point {
  if (anchors.length <= 1) return anchors[0];
  return pointAt(
    anchors.slice(1).map((to, i) => lerp(anchors[i], to, part)),
    part,
  );
}

/** Points of the Bézier curve from the first anchor up to, but not including, the last one. */
export const createBezierPoints = (anchors: readonly Point[], count: number): Point[] =>
  Array.from({ length: count }, (_, i) => pointAt(anchors, i / count));
