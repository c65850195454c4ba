/*
 * Puts cartoon creatures together as SVG markup from tables of bodies, worn parts, markings and
 * mouths. A row in the table of creatures chooses entries by their keys, creatureLayers turns the
 * row into one string of markup per layer, and creature joins these into a drawing of the wanted
 * size. The shapes share one coordinate system around 0,0, which lets the same hat or mouth serve
 * different bodies. The outline width comes from onGrid and is passed down to the shapes that
 * carry an outline.
 */
import type { Ramp } from './kit/paint';
import { at, clip, down, INK, line, metal, mirror, onGrid, oval, path, ramps, solid, star, tint, turn } from './kit/paint';

// Creatures are put together from a body, a face and a few parts.
const bodies = {
  drop: 'M0-40C22-40 33-16 38 12C42 34 26 41 0 41C-26 41-42 34-38 12C-33-16-22-40 0-40Z',
  loaf: 'M-18-37H18C33-37 39-29 39-16V22C39 36 31 41 18 41H-18C-31 41-39 36-39 22V-16C-39-29-33-37-18-37Z',
  ghost:
    'M0-40C24-40 37-22 37 0V35C37 45 29 43 25 37C21 31 15 31 12 37C7 45-7 45-12 37C-15 31-21 31-25 37C-29 43-37 45-37 35V0C-37-22-24-40 0-40Z',
  onion: 'M4-50C2-34 41-26 41 8C41 32 25 41 0 41C-25 41-41 32-41 8C-41-24-8-32 4-50Z',
  cloud: 'M-20 40C-44 42-48 14-34 6C-46-16-22-34-10-28C-2-46 28-42 27-24C46-22 46 2 37 8C48 22 36 42 20 40Z',
  wide: 'M0-36C30-36 46-14 48 14C49 36 30 41 0 41C-30 41-49 36-48 14C-46-14-30-36 0-36Z',
};
// Worn on the head or carried behind the body: ramp, shape, drawn detail.
const parts: Record<string, [material: Ramp, shape: string, detail?: string]> = {
  leaf: ['green', 'M-2-34C-4-52 8-62 30-60C30-44 16-36 4-36L2-30Z', 'M2-38C8-46 14-52 22-55'],
  pot: ['stone', 'M-30-31C-30-57-18-65 0-65C18-65 30-57 30-31L41-28V-21H-41V-28Z', 'M-29-33H29'],
  acorn: ['wood', 'M-34-23C-36-47-18-57-4-57L-2-67H6L6-57C20-57 36-47 34-23Z', 'M-30-33L-12-51M-14-27L10-51M6-27L24-45'],
  party: ['pink', 'M-20-30L4-68L22-32C10-26-8-25-20-30Z', 'M-10-42L14-38M-2-54L12-52'],
  band: ['red', 'M-36-30C-14-38 14-38 36-30L34-18C14-26-14-26-34-18Z M34-28L56-38L52-26L58-16L35-19Z'],
  horns: ['cream', mirror('M10-36C26-38 34-48 32-64C50-54 50-30 30-20Z'), 'M34-40L42-36M-34-40L-42-36'],
  crown: ['yellow', 'M-24-30L-32-58L-14-46L0-66L14-46L32-58L24-30C10-35-10-35-24-30Z', 'M-20-38C-8-42 8-42 20-38'],
  spark: ['yellow', at(0, -52, path(star(4, 20, 8)))],
  candle: ['orange', 'M0-70C10-60 12-52 8-46C5-41-5-41-8-46C-12-54-2-58 0-70Z'],
  cap: [
    'red',
    'M-56-20C-54-56-26-70 0-70C26-70 54-56 56-20C30-30-30-30-56-20Z',
    'M-34-40a2 2 0 1 1 0 .1M-4-56a2 2 0 1 1 0 .1M28-42a2 2 0 1 1 0 .1',
  ],
  wizard: [
    'violet',
    'M-44-26C-30-34-24-36-20-38L10-78L18-60L22-37C28-35 36-32 44-26C20-18-20-18-44-26Z',
    'M-20-36C-8-32 10-32 22-36',
  ],
  shell: ['orange', 'M6-40C40-52 70-20 60 14C54 36 30 42 6 40Z', 'M40 22C56 10 52-18 36-16C24-14 28 4 38 0'],
  wings: [
    'pink',
    mirror('M20 0C30-44 62-58 72-40C80-22 66-8 56-4C72 4 64 32 40 30C28 28 22 18 20 0Z'),
    'M58-36L54-30M-58-36L-54-30',
  ],
  spikes: ['cream', path(star(13, 62, 40))],
  fists: [
    'stone',
    mirror('M30 0C48-10 66 2 66 20C66 34 54 40 44 34C36 30 32 14 30 0Z'),
    'M50 14V24M57 13V22M-50 14V24M-57 13V22',
  ],
  claws: ['orange', mirror('M28 14C34-2 40-10 44-16C34-34 50-50 60-46L52-30L66-38C74-24 64-10 54-8C52 6 42 20 32 24Z')],
};
/**
 * Receives the colours of the body's ramp in the order glow, light, base, deep. creatureLayers
 * clips the result to the body, so a marking may overshoot: the stripes begin at x -50, although
 * the loaf reaches only to -39.
 */
const marks: Record<string, (colors: string[]) => string> = {
  belly: ([glow]) => tint(glow, oval(0, 30, 27, 24), 0.35),
  spots: ([, , , deep]) => tint(deep, oval(-30, 8, 8, 10) + oval(32, -4, 7, 9) + oval(24, 32, 10, 7) + oval(-22, 34, 7, 5), 0.4),
  stripes: ([, , , deep]) => line('M-50 10L-28 16M50 10L28 16M-50 28L-26 31M50 28L26 31', deep, 7, 0.45),
  cracks: ([, , , deep]) => line('M-40 6L-28 14L-32 24M40-20L30-10L34 0M22 40L26 30L36 28', deep, 4, 0.7),
};
/**
 * Drawn around 0,0 and moved into the face by creatureLayers. Small details take a fraction of the
 * outline width, such as 0.45 for the fang, since a full line would swallow them.
 */
const mouths: Record<string, (outline: number) => string> = {
  frown: (w) => line('M-7 3C-3-2 3-2 7 3', INK, w),
  fang: (w) => line('M-9 1H9', INK, w) + solid('M3 0H9L7-7Z', '#ffffff', w * 0.45, 0.5),
  open: () => tint(INK, oval(0, 1, 6, 5)) + tint('#ff7f8e', oval(0, 4, 4, 2)),
  teeth: (w) =>
    solid('M-16-5H16C16 5 8 8 0 8C-8 8-16 5-16-5Z', '#7a2247', w * 0.6, 0.5) + tint('#ffffff', 'M-13-5H-5L-9 2Z M5-5H13L9 2Z'),
};
/**
 * The side is -1 for left, 1 for right and 0 for a single eye in the middle, where the sideways
 * shift, the pupil's offset and the tilt all become 0. With r 12 the centres lie at -12.24 and
 * 12.24, so a pair of eyes almost touches.
 */
const eye = (side: number, r: number, lid: string, tilt: number, w: number) => {
  const ball = solid(oval(0, 0, r), '#ffffff', w * 0.7, 1);
  // The pupil moves 1.5 towards the middle of the face and slightly down; its gleam is tied to the
  // same shift, so the two stay together.
  const pupil =
    tint(INK, oval(-side * 1.5, r * 0.16, r * 0.52, r * 0.58)) +
    tint('#ffffff', oval(-side * 1.5 - r * 0.16, -r * 0.06, r * 0.19));
  // The lid is a cap a little larger than the eyeball, with radius 1.1 r and a straight edge at
  // -0.28 r. It covers the top of the ball completely, so no white shows above it.
  const arc = path(`M${-r * 1.06} ${-r * 0.28}A${r * 1.1} ${r * 1.1} 0 0 1 ${r * 1.06} ${-r * 0.28}Z`);
  // Filled with the ramp's light colour, which is also where the body's gradient begins, so the
  // lid looks like skin.
  const shut = `<g fill="${lid}" stroke="${INK}" stroke-width="${w * 0.7}" stroke-linejoin="round">${arc}</g>`;
  // Only the lid turns. A positive tilt lowers its inner end on both sides, which looks angry; a
  // negative one raises it, which looks worried.
  return at(side * r * 1.02, 0, ball + pupil + turn(-side * tilt, shut));
};

/**
 * The type checks only body against its table. The names in behind and head must be keys of parts,
 * mark a key of marks and mouth a key of mouths, or drawing the creature throws.
 */
export interface Creature {
  ramp: Ramp;
  body: keyof typeof bodies;
  behind?: string;
  head?: string;
  mark?: string;
  mouth: string;
  /**
   * Tilt of the lids in degrees, 16 when left out. It has no effect on a single eye.
   */
  scowl?: number;
  /**
   * A value of 1 draws one larger eye in the middle; anything else draws two.
   */
  eyes?: number;
  /**
   * Does not change the size. It moves the eyes and the mouth up by 4 and the head part by 6,
   * which leaves more of the belly free.
   */
  boss?: boolean;
}

/**
 * Keys are the names passed to creature; the results screens ask for 'walker', so renaming a row
 * means changing its callers.
 */
export const creatures: Record<string, Creature> = {
  walker: { ramp: 'lime', body: 'drop', head: 'leaf', mouth: 'frown' },
  runner: { ramp: 'orange', body: 'onion', head: 'band', mouth: 'fang' },
  brute: { ramp: 'violet', body: 'loaf', head: 'pot', mouth: 'fang', mark: 'stripes' },
  digger: { ramp: 'wood', body: 'drop', head: 'acorn', mouth: 'open' },
  carrier: { ramp: 'teal', body: 'wide', head: 'spark', mouth: 'open', scowl: -8 },
  spirit: { ramp: 'sky', body: 'ghost', head: 'candle', mouth: 'frown', scowl: -12 },
  prankster: { ramp: 'pink', body: 'loaf', head: 'party', mouth: 'fang', mark: 'spots' },
  snail: { ramp: 'lime', body: 'drop', behind: 'shell', head: 'crown', mouth: 'teeth', mark: 'belly', boss: true },
  moth: { ramp: 'violet', body: 'onion', behind: 'wings', mouth: 'fang', mark: 'stripes', boss: true },
  urchin: { ramp: 'red', body: 'wide', behind: 'spikes', mouth: 'teeth', mark: 'spots', boss: true },
  golem: { ramp: 'stone', body: 'loaf', behind: 'fists', head: 'horns', mouth: 'teeth', mark: 'cracks', eyes: 1, boss: true },
  storm: { ramp: 'blue', body: 'cloud', head: 'spark', mouth: 'teeth', mark: 'belly', boss: true },
  toadstool: { ramp: 'cream', body: 'ghost', head: 'cap', mouth: 'fang', boss: true },
  crab: { ramp: 'red', body: 'wide', behind: 'claws', head: 'pot', mouth: 'teeth', mark: 'belly', boss: true },
  wizard: { ramp: 'teal', body: 'drop', head: 'wizard', mouth: 'fang', mark: 'spots', eyes: 1, boss: true },
};

// The face sits high: the belly stays free for the health number.
export function creatureLayers(look: Creature, w: number) {
  const { ramp, body, behind, head, mark, mouth, scowl = 16, eyes = 2, boss = false } = look;
  const colors = ramps[ramp];
  const [glow, light, base, deep] = colors;
  // Without a name the layer is an empty string and adds nothing. A part brings its own ramp, so
  // its colour does not depend on the body. Parts without drawn detail fall back to 'M0 0', a path
  // that draws no line.
  const wear = (name?: string) => {
    if (!name) return '';
    const [material, shape, detail = 'M0 0'] = parts[name];
    return solid(shape, metal(material), w, 2.5) + line(detail, ramps[material][0], 4, 0.6);
  };
  return {
    behind: wear(behind),
    feet: solid(oval(-16, 41, 12, 8) + oval(16, 41, 12, 8), down(base, deep), w, 2),
    body:
      solid(bodies[body], down(light, base), w, 4) +
      (mark ? clip(bodies[body], marks[mark](colors)) : '') +
      tint(glow, oval(-22, -20, 5, 8), 0.7),
    eyes: at(
      0,
      boss ? -17 : -13,
      eyes === 1 ? eye(0, 15, light, 0, w) : eye(-1, 12, light, scowl, w) + eye(1, 12, light, scowl, w),
    ),
    mouth: at(0, (boss ? 0 : 4) + (eyes === 1 ? 3 : 0), mouths[mouth](w)),
    head: at(0, boss ? -6 : 0, wear(head)),
  };
}
/**
 * Object.values keeps the order in which creatureLayers lists its properties, so that order is the
 * painting order: the part behind comes first and the head part last, over the eyes and mouth.
 * Reordering the properties there changes what covers what.
 */
export const creature = (size: number, name: string) =>
  onGrid(size, (w) => Object.values(creatureLayers(creatures[name], w)).join(''));
