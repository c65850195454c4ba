import { mask, type Node } from '../../engine';

/** Hides a growing wedge of a node, from twelve o'clock on; all of it at 1. */
export function circleCoolDown(target: Node, progress: number, isAnticlockwise = false): void {
  const { width, height } = target;
  const hidden = 360 * Math.min(1, Math.max(0, progress));
  const [from, to] = isAnticlockwise ? [0, 360 - hidden] : [hidden, 360];
  mask(target, { pie: { x: width / 2, y: height / 2, radius: Math.hypot(width, height) / 2, from, to } });
}
