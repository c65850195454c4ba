import { rays } from './light';
import { at, clip, down, INK, mirror, oval, radial, ramps, rect, solid, tint } from './paint';

type Face = [edge: string, light: string, base: string, side: string];

// Interface surfaces: edge light, face from light to base, side. They are cut into nine parts, so decoration stays inside the corners.
export const tones = {
  yellow: ['#fff08a', '#ffcd2e', '#ffa913', '#c26c08'],
  blue: ['#9fd8ff', '#4aa8f5', '#2c82dd', '#1a5fae'],
  green: ['#c9f587', '#6ddb5c', '#36b95d', '#1f806c'],
  red: ['#ffb8a8', '#ff7070', '#ea4660', '#a92a52'],
  navy: ['#7f9be6', '#4f6fc4', '#3a57a8', '#263c80'],
} satisfies Record<string, Face>;
export type Tone = keyof typeof tones;
export const slab = (w: number, h: number, [edge, light, base, side]: Face, r: number, thickness: number, outline = 3) => {
  const layer = (top: number, bottom: number, fill: string) =>
    tint(fill, rect(outline, outline + top, w - 2 * outline, h - 2 * outline - top - bottom, r - outline));
  return tint(INK, rect(0, 0, w, h, r)) + layer(0, 0, side) + layer(0, thickness, edge) + layer(3, thickness, down(light, base));
};

export const button = (w: number, h: number, { tone = 'yellow' }: { tone?: Tone } = {}) => {
  const [r, thickness, sheen] = h < 60 ? [14, 5, 10] : [21, 8, 17];
  return slab(w, h, tones[tone], r, thickness) + tint('#ffffff', rect(8, thickness + 2, w - 16, sheen, sheen / 2), 0.26);
};
// An entry button is a picture of its own, with a burst of light behind the art.
export const entry = (w: number, h: number, { tone = 'yellow', art = '' }: { tone?: Tone; art?: string } = {}) => {
  const [edge] = tones[tone];
  const face = rect(6, 9, w - 12, h - 23, 16);
  const frame = `<g fill="none" stroke="${edge}" stroke-width="2.5" opacity=".75">${rect(8, 11, w - 16, h - 27, 15)}</g>`;
  return slab(w, h, tones[tone], 22, 11, 3.5) + clip(face, at(-h * 0.35, -h * 0.55, rays(h * 2, edge, 14, 0.75))) + frame + art;
};
export const panel = (w: number, h: number, { tone = 'blue' }: { tone?: Tone } = {}) => {
  const side = tones[tone][3];
  const field = tone === 'red' ? '#c9455f' : '#3d6fc2';
  return (
    slab(w, h, tones[tone], 20, 6) + tint(side, rect(11, 11, w - 22, h - 27, 9)) + tint(field, rect(11, 13, w - 22, h - 29, 7))
  );
};
export const paper = (w: number, h: number) =>
  tint('#2f5aa6', rect(0, 0, w, h, 16), 0.55) +
  tint('#f3f8ff', rect(0, 0, w, h - 3, 16)) +
  tint('#dfeafb', rect(4, 4, w - 8, h - 11, 12));
export const plate = (w: number, h: number, r = h / 2) =>
  tint('#141a45', rect(0, 0, w, h, r), 0.5) + tint(down('#27306b', '#3d4a92'), rect(2, 3, w - 4, h - 5, r - 2), 0.75);
export const bar = (w: number, h: number, value: number, { tone = 'yellow' }: { tone?: Tone } = {}) => {
  const [edge, light, base] = tones[tone];
  const filled = Math.max(h - 6, (w - 6) * Math.min(1, value));
  const track = tint(INK, rect(0, 0, w, h, h / 2)) + tint('#39437d', rect(3, 3, w - 6, h - 6, h / 2 - 3));
  const sheen = tint(edge, rect(h / 2, 5.5, filled - h + 6, h * 0.16, h * 0.08), 0.9);
  return track + tint(down(light, base), rect(3, 3, filled, h - 6, h / 2 - 3)) + sheen;
};
export const ribbon = (w: number, h: number, { tone = 'red' }: { tone?: Tone } = {}) => {
  const [edge, light, base, side] = tones[tone];
  const tail = `M${24 - w / 2} 12H${-6 - w / 2}L${8 - w / 2} ${h / 2 + 10}L${-6 - w / 2} ${h + 8}H${34 - w / 2}Z`;
  const band = solid(rect(18, 0, w - 36, h, 3), down(light, base)) + tint(edge, rect(24, 5, w - 48, 3, 1.5), 0.8);
  return at(w / 2, 0, solid(mirror(tail), down(base, side), 3, 2)) + band;
};

// Quality shows twice: by colour and by the number of pips on the edge.
export const qualities = { normal: 'stone', rare: 'sky', epic: 'violet', legendary: 'orange' } as const;
export type Quality = keyof typeof qualities;
export const cell = (size: number, { quality = 'normal' }: { quality?: Quality } = {}) => {
  const [glow, light, base, deep] = ramps[qualities[quality]];
  const count = Object.keys(qualities).indexOf(quality) + 1;
  const pips = Array.from({ length: count }, (_, i) => oval(size / 2 + (i - (count - 1) / 2) * 8, size - 5.4, 2.4));
  const hollow =
    tint(deep, rect(8, 9, size - 16, size - 22, 9)) + tint(radial(light, base), rect(8, 11, size - 16, size - 24, 9));
  return slab(size, size, [glow, light, base, deep], 14, 7, 2.5) + hollow + tint(glow, pips.join(''));
};
