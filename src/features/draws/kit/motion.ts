import type { Ease } from '../../../engine';

/** Slowly off, fast along, slowly in, as on a quarter of a circle. */
export const circleInOut: Ease = (part) =>
  part < 0.5 ? (1 - Math.sqrt(1 - 4 * part * part)) / 2 : (1 + Math.sqrt(1 - (2 * part - 2) ** 2)) / 2;

export const circleOut: Ease = (part) => Math.sqrt(1 - (1 - part) ** 2);
