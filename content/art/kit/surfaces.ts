import { rays } from './light';
import type { Ramp } from './paint';
import { at, clip, down, INK, mirror, oval, radial, ramps, rect, solid, text, tint, turn } from './paint';

type Face = [edge: string, light: string, base: string, side: string];

// Interface surfaces. They are cut into nine parts, so decoration stays inside the corners.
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
/** An empty bar, and the filled part in a picture of the same size. */
export const track = (w: number, h: number) =>
  tint(INK, rect(0, 0, w, h, h / 2)) + tint('#39437d', rect(3, 3, w - 6, h - 6, h / 2 - 3));
export const fill = (w: number, h: number, tone: Tone) => {
  const [edge, light, base] = tones[tone];
  const sheen = tint(edge, rect(h / 2, 5.5, Math.max(0, w - h), h * 0.16, h * 0.08), 0.9);
  return tint(down(light, base), rect(3, 3, w - 6, h - 6, h / 2 - 3)) + sheen;
};
export const bar = (w: number, h: number, value: number, { tone = 'yellow' }: { tone?: Tone } = {}) =>
  track(w, h) + fill(Math.max(h, w * Math.min(1, value)), h, tone);
export const ribbon = (w: number, h: number, { tone = 'red' }: { tone?: Tone } = {}) => {
  const [edge, light, base, side] = tones[tone];
  const tail = `M${24 - w / 2} 12H${-6 - w / 2}L${8 - w / 2} ${h / 2 + 10}L${-6 - w / 2} ${h + 8}H${34 - w / 2}Z`;
  const band = solid(rect(18, 0, w - 36, h, 3), down(light, base)) + tint(edge, rect(24, 5, w - 48, 3, 1.5), 0.8);
  return at(w / 2, 0, solid(mirror(tail), down(base, side), 3, 2)) + band;
};

// Quality shows twice: by colour and by the number of pips on the edge.
export const qualities = { normal: 'stone', rare: 'sky', epic: 'violet', legendary: 'orange' } as const;
export const qualityRamps: Ramp[] = Object.values(qualities);
export type Quality = keyof typeof qualities;
export const cell = (size: number, { quality = 'normal' }: { quality?: Quality } = {}) => {
  const [glow, light, base, deep] = ramps[qualities[quality]];
  const count = Object.keys(qualities).indexOf(quality) + 1;
  const pips = Array.from({ length: count }, (_, i) => oval(size / 2 + (i - (count - 1) / 2) * 8, size - 5.4, 2.4));
  const hollow =
    tint(deep, rect(8, 9, size - 16, size - 22, 9)) + tint(radial(light, base), rect(8, 11, size - 16, size - 24, 9));
  return slab(size, size, [glow, light, base, deep], 14, 7, 2.5) + hollow + tint(glow, pips.join(''));
};

// Smaller surfaces of many screens. `r` is the corner radius.
export const strip = (w: number, h: number, color: string, { r = 12, opacity = 1 } = {}) =>
  tint(color, rect(0, 0, w, h, r), opacity);
/** A raised card: rim, face and thickness of one ramp. */
export const card = (w: number, h: number, ramp: Ramp, { r = 16, thickness = 6 } = {}) => slab(w, h, ramps[ramp], r, thickness);
/** A light board under dark text, with an ink rim. */
export const note = (w: number, h: number, r = 16) =>
  tint(INK, rect(0, 0, w, h, r)) +
  tint('#b9c9ea', rect(2.5, 2.5, w - 5, h - 5, r - 2)) +
  tint(down('#ffffff', '#eaf1ff'), rect(2.5, 2.5, w - 5, h - 9, r - 2));
/** A speech bubble's or marker's pointer whose tip is at 0,0; it points down unless turned. */
export const tip = (fill: string, degrees = 0, size = 1) =>
  at(0, 0, turn(degrees, solid('M-14-20H14L0 0Z', fill, 2.5, 1) + tint(fill, 'M-13-25H13V-18H-13Z')), size);
/** Dark glass over what cannot be used now. */
export const veil = (w: number, h: number, r = 14) => tint('#171c47', rect(0, 0, w, h, r), 0.66);
export const ring = (w: number, h: number, color: string, r = 16, width = 6) =>
  `<g fill="none" stroke-width="${width + 5}" stroke="${INK}">${rect(width / 2 + 2.5, width / 2 + 2.5, w - width - 5, h - width - 5, r)}</g>
   <g fill="none" stroke-width="${width}" stroke="${color}">${rect(width / 2 + 2.5, width / 2 + 2.5, w - width - 5, h - width - 5, r)}</g>`;

/** A frame whose corners fit borders of 15 pixels. */
export const framed = (w: number, h: number, tone: Tone) =>
  slab(w, h, tones[tone], 15, 6) +
  tint(tones[tone][3], rect(9, 9, w - 18, h - 23, 6)) +
  tint('#3d6fc2', rect(9, 11, w - 18, h - 25, 5));
export const tilt = (x: number, y: number, degrees: number, art: string) => at(x, y, turn(degrees, art));
/** Words stamped across something that is done. */
export const stamp = (w: number, h: number, words: string, color: string) => {
  const size = Math.min(h * 0.42, (w * 1.25) / words.length, w / 3.9);
  const frame = `<g fill="#ffffff" fill-opacity=".88" stroke="${color}" stroke-width="4">${rect(8 - w / 2, -h * 0.32, w - 16, h * 0.6, 9)}</g>`;
  return at(w / 2, h / 2, turn(-9, frame + text(0, size * 0.3, words, size, { color, outline: 'none' })));
};
/** Dark words in a light bubble that points down. Long words take two lines. */
export const wordBubble = (w: number, h: number, words: string) => {
  const wide = [...words].reduce((sum, letter) => sum + (letter > '⺀' ? 1 : 0.56), 0);
  const cut = wide > 11 ? words.indexOf(' ', words.length / 2) + 1 || Math.ceil(words.length / 2) : words.length;
  const rows = [words.slice(0, cut), words.slice(cut)].filter(Boolean);
  const size = Math.min((h - 26) / rows.length / 1.15, (w - 26) / (wide / rows.length) / 1.04);
  const lines = rows.map((row, i) =>
    text(w / 2, (h - 16) / 2 + size * (0.34 + 1.15 * (i - (rows.length - 1) / 2)), row, size, {
      color: '#37444c',
      outline: 'none',
    }),
  );
  return note(w, h - 14, 14) + at(w / 2, h - 2, tip('#eaf1ff', 0, 0.8)) + lines.join('');
};
