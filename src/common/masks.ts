import { mask, type Node } from '../engine';

const limited = (progress: number) => Math.min(1, Math.max(0, progress));

/** Hides a growing wedge of a node, from twelve o'clock on; all of it at 1. */
export function circleCoolDown(target: Node, progress: number, isAnticlockwise = false): void {
  const { width, height } = target;
  const hidden = 360 * limited(progress);
  const [from, to] = isAnticlockwise ? [0, 360 - hidden] : [hidden, 360];
  mask(target, { pie: { x: width / 2, y: height / 2, radius: Math.hypot(width, height) / 2, from, to } });
}

/** Shows only so much of a node, from the left or the top, or with `fromEnd` from the other edge. */
export function rectMask(target: Node, progress: number, { isVertical = false, fromEnd = false } = {}): void {
  const part = limited(progress);
  const width = target.width * (isVertical ? 1 : part);
  const height = target.height * (isVertical ? part : 1);
  mask(target, { rect: { x: fromEnd ? target.width - width : 0, y: fromEnd ? target.height - height : 0, width, height } });
}
