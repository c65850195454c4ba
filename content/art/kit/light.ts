/*
 * Paints glows, rays and bursts that fill a square of the given size from its top-left corner.
 */
import type { Ramp } from './paint';
import { at, metal, onGrid, oval, radial, radiate, ramps, solid, star, tint } from './paint';

/**
 * Alpha digits are appended to the colour, so it must have exactly six hex digits.
 */
export const glow = (size: number, color: string, opacity = 0.9) =>
  tint(radial(`${color}ee`, `${color}66`, `${color}00`), oval(size / 2, size / 2, size / 2), opacity);
export const rays = (size: number, color: string, count = 12, opacity = 0.5) =>
  at(size / 2, size / 2, tint(radial(color, `${color}00`), radiate(count, 'M0 0L-7-50H7Z'), opacity), size / 100);
export const burst = (size: number, { ramp = 'orange' }: { ramp?: Ramp } = {}) => {
  const heart = tint(ramps[ramp][0], star(11, 33, 21)) + tint('#ffffff', oval(0, 0, 13));
  return onGrid(size, (w) => solid(star(11, 48, 31), metal(ramp), w, 2) + heart);
};
