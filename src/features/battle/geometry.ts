import type { Node, Point } from '../../engine';

/** Where a point of one node lies in another, whatever the screen's proportions. */
export function pointIn(layer: Node, node: Node, x = 0, y = 0): Point {
  const point = node.toStage(x, y);
  return layer.fromStage(point.x, point.y);
}

/** The clockwise rotation, in degrees, that makes an upright picture point from one place to the other. */
export const angleTo = (from: Point, to: Point): number => (Math.atan2(to.x - from.x, from.y - to.y) * 180) / Math.PI;
