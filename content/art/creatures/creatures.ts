/*
 * Draws creatures as SVG markup from a table of looks. A look names a colour ramp, a body outline
 * and the parts, mark and mouth that go with it; creatureLayers finds these names in the tables
 * above it and returns one piece of markup per layer. For a still picture, creature joins the
 * layers in order, while the skeletons take them apart and move them separately. Coordinates lie
 * on a grid of 100 with 0,0 in the middle and y growing downwards, so a negative y is above the
 * middle.
 */
import type { Ramp } from '../kit/paint';
import { at, clip, down, INK, line, metal, mirror, onGrid, oval, path, ramps, rect, solid, star, tint, turn } from '../kit/paint';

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
  hood: [
    'night',
    'M-46 4C-50-40-28-64-2-67C12-78 28-76 34-68C25-65 22-59 26-53C42-43 48-20 46 4C38-6 37-20 30-27C14-37-14-37-30-27C-37-20-38-6-46 4Z',
    'M-36-22C-34-44-18-56 0-58',
  ],
  lanternGlass: ['yellow', rect(42, 8, 20, 24, 6), 'M48 15V22'],
  lanternFrame: ['stone', path('M38 10L52-4L66 10Z') + rect(40, 30, 24, 7, 3)],
  snakes: [
    'lime',
    path('M-7-36C-10-50 2-54-3-64C-2-76 14-74 13-62C12-52 6-48 9-36Z') +
      mirror('M10-36C14-50 24-48 25-60C27-71 42-68 41-57C40-43 27-45 25-32Z') +
      mirror('M27-28C38-38 46-33 51-43C57-53 69-44 63-33C55-22 41-25 33-16Z'),
    'M4-64h.1M33-58h.1M-33-58h.1M57-39h.1M-57-39h.1',
  ],
  mitre: ['cream', 'M-29-29C-35-54-17-72 0-84C17-72 35-54 29-29C12-36-12-36-29-29Z'],
  mitreGem: ['red', 'M0-74L11-58L0-42L-11-58Z', 'M-4-61L0-67'],
  staff: ['wood', rect(49, -40, 9, 88, 4)],
  staffOrb: ['red', oval(53.5, -46, 13), 'M48-50C49-53 51-54 54-54'],
  wandStar: ['yellow', at(53, -48, path(star(5, 18, 9)))],
  dragonHorns: ['cream', mirror('M11-34C20-50 17-64 30-77C32-62 46-58 42-40C40-31 32-27 25-25Z'), 'M34-48L40-46M-34-48L-40-46'],
  dragonWings: [
    'violet',
    mirror('M22 8C28-30 50-56 86-60C78-45 82-35 87-22C74-27 67-18 67-5C57-10 50-1 49 12C40 7 30 12 22 8Z'),
    'M74-50C58-38 44-22 34-2M-74-50C-58-38-44-22-34-2',
  ],
  flameCrest: [
    'yellow',
    'M-22-29C-33-50-17-58-20-75C-9-67-5-59-4-50C0-66 10-77 22-84C17-69 25-64 28-73C36-54 30-39 21-29C8-36-8-36-22-29Z',
  ],
  flameWings: [
    'orange',
    mirror(
      'M20 4C24-26 40-40 44-62C54-54 57-45 57-38C65-44 71-51 75-60C86-35 84-20 77-8C85-10 90-14 92-19C92 11 66 36 34 31C24 27 20 16 20 4Z',
    ),
    'M66-30C56-14 46-2 36 8M-66-30C-56-14-46-2-36 8',
  ],
  batWings: [
    'night',
    mirror('M20 2C28-35 52-54 88-46C77-37 75-26 80-12C67-18 59-10 59 5C48-2 40 7 38 20C30 17 22 12 20 2Z'),
    'M76-40C60-34 46-20 34-2M-76-40C-60-34-46-20-34-2',
  ],
  demonHorns: ['orange', mirror('M10-35C24-40 34-50 30-72C52-58 52-30 30-20Z'), 'M36-44L43-42M-36-44L-43-42'],
  strawHat: [
    'sand',
    'M-56-24C-32-31-27-34-25-41C-21-62 21-62 25-41C27-34 32-31 56-24C32-11-32-11-56-24Z',
    'M-25-37C-8-30 8-30 25-37',
  ],
  nightcap: [
    'blue',
    path('M-33-25C-33-55-5-70 18-59C38-50 49-34 47-18L36-17C34-28 29-34 24-35L31-25C11-36-12-36-33-25Z') + oval(42, -11, 9),
    'M-22-48C-10-58 6-58 16-52',
  ],
  visor: [
    'stone',
    'M-40-2C-43-44-24-62 0-62C24-62 43-44 40-2L31-6C31-20 27-27 20-29H-20C-27-27-31-20-31-6Z',
    'M-30-34C-24-48-14-54 0-55',
  ],
  redPlume: ['red', 'M-5-58C-13-80 14-94 36-80C22-80 10-72 7-58Z'],
  pigEars: ['pink', mirror('M12-35C14-54 27-61 41-56C43-42 38-31 29-25Z')],
  coin: ['yellow', 'M-15-38A15 15 0 0 1 15-38Z', 'M-6-44C-4-48 4-48 6-44'],
  bucket: ['sky', 'M-30-26L-37-64H37L30-26C12-33-12-33-30-26Z', 'M-34-53H34'],
  stump: [
    'wood',
    'M-31-27L-34-54L-20-46L-14-65L0-48L15-62L21-46L34-54L31-27C12-34-12-34-31-27Z',
    'M-20-36V-42M2-36V-44M20-36V-42',
  ],
  moss: [
    'green',
    'M-37-18C-46-46-12-54 0-43C12-56 46-44 37-18C28-27 21-17 12-25C4-16-6-18-12-25C-21-17-28-27-37-18Z',
    'M-24-36C-16-42-8-42-4-38',
  ],
  pumpkin: ['orange', path('M50 20C56 15 72 18 71 33C70 47 58 49 50 46C42 49 30 47 29 33C28 18 44 15 50 20Z')],
  pumpkinStalk: ['green', 'M47 19C47 13 49 9 55 7L58 12C54 14 54 16 54 20Z'],
};
/**
 * Patterns on the skin. Each function gets the creature's whole ramp and picks its colour by
 * position: the belly takes the first, the others the fourth. Shapes may run past the body,
 * because creatureLayers clips them to its outline.
 */
const marks: Record<string, (colors: string[]) => string> = {
  belly: ([glow]) => tint(glow, oval(0, 30, 27, 24), 0.35),
  spots: ([, , , deep]) => tint(deep, oval(-30, 8, 8, 10) + oval(32, -4, 7, 9) + oval(24, 32, 10, 7) + oval(-22, 34, 7, 5), 0.4),
  // The outer ends start at x 50 although a loaf is only 39 wide to each side. The clip trims
  // them, so one set of stripes reaches the edge of narrow and wide bodies alike.
  stripes: ([, , , deep]) => line('M-50 10L-28 16M50 10L28 16M-50 28L-26 31M50 28L26 31', deep, 7, 0.45),
  cracks: ([, , , deep]) => line('M-40 6L-28 14L-32 24M40-20L30-10L34 0M22 40L26 30L36 28', deep, 4, 0.7),
};
/**
 * Drawn around 0,0 and moved into place by creatureLayers. The argument is the outline width of
 * the creature; small shapes multiply it by less than 1 so that they get a thinner edge than the
 * body, and a mouth made only of tints ignores it.
 */
const mouths: Record<string, (outline: number) => string> = {
  frown: (w) => line('M-7 3C-3-2 3-2 7 3', INK, w),
  fang: (w) => line('M-9 1H9', INK, w) + solid('M3 0H9L7-7Z', '#ffffff', w * 0.45, 0.5),
  open: () => tint(INK, oval(0, 1, 6, 5)) + tint('#ff7f8e', oval(0, 4, 4, 2)),
  beak: (w) => solid('M-11-6C-4-9 4-9 11-6L0 10Z', metal('yellow'), w * 0.6, 1),
  snout: (w) => solid(oval(0, 1, 13, 9), metal('pink'), w * 0.7, 1) + tint(INK, oval(-4.5, 1, 2, 3) + oval(4.5, 1, 2, 3)),
  yawn: (w) => solid(oval(0, 3, 6, 8), '#7a2247', w * 0.5, 0.5),
  teeth: (w) =>
    solid('M-16-5H16C16 5 8 8 0 8C-8 8-16 5-16-5Z', '#7a2247', w * 0.6, 0.5) + tint('#ffffff', 'M-13-5H-5L-9 2Z M5-5H13L9 2Z'),
};
/**
 * One open eye with its lid. The side is -1 for left, 1 for right and 0 for a single eye in the
 * middle; it also sets the offset, so two eyes of radius 12 sit at -12.24 and 12.24 and just miss
 * each other.
 */
const eye = (side: number, r: number, lid: string, tilt: number, w: number) => {
  const ball = solid(oval(0, 0, r), '#ffffff', w * 0.7, 1);
  // Pupils shift 1.5 towards the nose, against the side, which makes a pair look at one point in
  // front. With side 0 the shift vanishes and the single eye looks straight ahead.
  const pupil =
    tint(INK, oval(-side * 1.5, r * 0.16, r * 0.52, r * 0.58)) +
    tint('#ffffff', oval(-side * 1.5 - r * 0.16, -r * 0.06, r * 0.19));
  // The lid is a cap with a flat lower edge. Its radius of 1.1r is larger than the ball's, so no
  // white shows above it: for r 12 the edge runs from -12.72 to 12.72 at height -3.36, and the top
  // reaches about -13.
  const arc = path(`M${-r * 1.06} ${-r * 0.28}A${r * 1.1} ${r * 1.1} 0 0 1 ${r * 1.06} ${-r * 0.28}Z`);
  const shut = `<g fill="${lid}" stroke="${INK}" stroke-width="${w * 0.7}" stroke-linejoin="round">${arc}</g>`;
  // Only the lid turns, mirrored by the side. A positive tilt lowers the inner ends into a scowl,
  // and a negative one raises them for a sleepy or worried look.
  return at(side * r * 1.02, 0, ball + pupil + turn(-side * tilt, shut));
};

/** Lies under the open eye, which hides it until it blinks. */
const shutEye = (side: number, r: number, w: number) =>
  at(
    side * r * 1.02,
    0,
    line(`M${-r * 0.72} ${-r * 0.1}C${-r * 0.3} ${r * 0.45} ${r * 0.3} ${r * 0.45} ${r * 0.72} ${-r * 0.1}`, INK, w),
  );

/**
 * What a creature looks like. Only the ramp and the body are checked by the compiler; the other
 * names are plain strings, and a misspelt one throws when the creature is drawn.
 */
export interface Creature {
  /**
   * Colours the body, feet, mark and eyelids. Parts bring their own ramp, so a change of this one
   * leaves hats and wings as they are.
   */
  ramp: Ramp;
  body: keyof typeof bodies;
  /** Names of parts, back to front, separated by spaces. */
  behind?: string;
  /**
   * Worn over the face, in the same space-separated form. Later names cover earlier ones, so a
   * crown listed after horns lies on top of them.
   */
  head?: string;
  /** Carried before the body. */
  held?: string;
  /**
   * A key of the marks table; without it the body stays plain.
   */
  mark?: string;
  mouth: string;
  /**
   * Tilt of the eyelids in degrees, 16 if left out. A single eye ignores it.
   */
  scowl?: number;
  /**
   * Exactly 1 gives one large eye in the middle; left out or any other number, the creature gets a
   * pair.
   */
  eyes?: number;
  /**
   * Moves the face and head parts up on the body. Outside this file it also decides how high the
   * figure stands in its picture, how wide the margin is and whether there is a roar clip.
   */
  boss?: boolean;
}

/**
 * Checked with satisfies instead of a type annotation, so the keys stay known and CreatureName can
 * be derived from them. The price is that rows without an optional field don't have it in their
 * type, so reading boss by a variable name needs a cast to Creature.
 */
export const creatures = {
  walker: { ramp: 'lime', body: 'drop', head: 'leaf', mouth: 'frown' },
  runner: { ramp: 'orange', body: 'onion', head: 'band', mouth: 'fang' },
  brute: { ramp: 'violet', body: 'loaf', head: 'stump', mouth: 'fang', mark: 'stripes' },
  bucket: { ramp: 'teal', body: 'drop', head: 'bucket', mouth: 'frown' },
  shroom: { ramp: 'cream', body: 'ghost', head: 'cap', mouth: 'frown' },
  dozer: { ramp: 'heather', body: 'wide', head: 'nightcap', mouth: 'yawn', scowl: -14 },
  hothead: { ramp: 'red', body: 'onion', head: 'flameCrest', mouth: 'fang' },
  boulder: { ramp: 'stone', body: 'loaf', head: 'moss', mouth: 'fang', mark: 'cracks' },
  knight: { ramp: 'lime', body: 'drop', behind: 'shell', head: 'visor redPlume', mouth: 'frown' },
  straw: { ramp: 'sand', body: 'drop', head: 'strawHat', mouth: 'open', mark: 'stripes', scowl: -10 },
  piggy: { ramp: 'pink', body: 'wide', head: 'pigEars coin', mouth: 'snout', scowl: -12 },
  ghost: { ramp: 'sky', body: 'ghost', head: 'candle', mouth: 'open' },
  gatecrasher: { ramp: 'plum', body: 'loaf', head: 'party', mouth: 'fang', mark: 'spots' },
  carrier: { ramp: 'teal', body: 'wide', head: 'spark', mouth: 'open', scowl: -8 },
  digger: { ramp: 'wood', body: 'drop', head: 'acorn', mouth: 'open' },
  golem: { ramp: 'stone', body: 'loaf', behind: 'fists', head: 'horns', mouth: 'teeth', mark: 'cracks', eyes: 1, boss: true },
  urchin: { ramp: 'red', body: 'wide', behind: 'spikes', mouth: 'teeth', mark: 'spots', boss: true },
  moth: { ramp: 'violet', body: 'onion', behind: 'wings', mouth: 'fang', mark: 'stripes', boss: true },
  storm: { ramp: 'blue', body: 'cloud', head: 'spark', mouth: 'teeth', mark: 'belly', boss: true },
  crab: { ramp: 'red', body: 'wide', behind: 'claws', head: 'pot', mouth: 'teeth', mark: 'belly', boss: true },
  keeper: { ramp: 'stone', body: 'ghost', head: 'hood', held: 'lanternGlass lanternFrame', mouth: 'teeth', boss: true },
  gorgon: { ramp: 'teal', body: 'drop', head: 'snakes', mouth: 'fang', mark: 'belly', boss: true },
  conjurer: { ramp: 'pink', body: 'drop', head: 'wizard', held: 'staff wandStar', mouth: 'fang', mark: 'spots', boss: true },
  priest: { ramp: 'sand', body: 'loaf', head: 'mitre mitreGem', held: 'staff staffOrb', mouth: 'frown', boss: true },
  dragon: {
    ramp: 'green',
    body: 'wide',
    behind: 'dragonWings',
    head: 'dragonHorns crown',
    mouth: 'teeth',
    mark: 'belly',
    boss: true,
  },
  phoenix: { ramp: 'red', body: 'onion', behind: 'flameWings', head: 'flameCrest', mouth: 'beak', mark: 'belly', boss: true },
  demon: {
    ramp: 'violet',
    body: 'loaf',
    behind: 'batWings',
    head: 'demonHorns crown',
    mouth: 'teeth',
    mark: 'stripes',
    boss: true,
  },
} satisfies Record<string, Creature>;
export type CreatureName = keyof typeof creatures;

/**
 * Drawn around its own 0,0 because the skeletons use one foot picture for both sides. The places
 * used below, 16 to either side at height 41, are repeated there as joints, so change both
 * together.
 */
export const foot = (ramp: Ramp, w: number) => solid(oval(0, 0, 12, 8), down(ramps[ramp][2], ramps[ramp][3]), w, 2);

// The face sits high: the belly stays free for the health number.
export function creatureLayers(look: Creature, w: number) {
  // The defaults describe an ordinary scowling creature with two eyes, so table rows only state
  // what differs.
  const { ramp, body, behind, head, held, mark, mouth, scowl = 16, eyes = 2, boss = false } = look;
  const colors = ramps[ramp];
  const [glow, light, base] = colors;
  // Splitting an empty string gives one empty name; the filter drops it, so a missing list yields
  // empty markup instead of a failed lookup.
  const drawParts = (names = '') =>
    names
      .split(' ')
      .filter(Boolean)
      .map((name) => {
        // The fallback detail is a bare move without a stroke, so parts without detail need no
        // branch of their own.
        const [material, shape, detail = 'M0 0'] = parts[name];
        return solid(shape, metal(material), w, 2.5) + line(detail, ramps[material][0], 4, 0.6);
      })
      .join('');
  // The order of the keys is the painting order, since creature joins the values as they come:
  // shut must stay before eyes to be hidden by them. A boss has its eyes at -17 instead of -13,
  // heights that the skeletons repeat as their eye line. A single eye reaches 3 lower than a pair,
  // so the mouth drops by 3 as well: on the golem the eye ends at -17 + 15 = -2, just where the
  // teeth begin at 3 - 5 = -2.
  return {
    behind: drawParts(behind),
    feet: at(-16, 41, foot(ramp, w)) + at(16, 41, foot(ramp, w)),
    body:
      solid(bodies[body], down(light, base), w, 4) +
      (mark ? clip(bodies[body], marks[mark](colors)) : '') +
      tint(glow, oval(-22, -20, 5, 8), 0.7),
    shut: at(0, boss ? -17 : -13, eyes === 1 ? shutEye(0, 15, w) : shutEye(-1, 12, w) + shutEye(1, 12, w)),
    eyes: at(
      0,
      boss ? -17 : -13,
      eyes === 1 ? eye(0, 15, light, 0, w) : eye(-1, 12, light, scowl, w) + eye(1, 12, light, scowl, w),
    ),
    mouth: at(0, (boss ? 0 : 4) + (eyes === 1 ? 3 : 0), mouths[mouth](w)),
    head: at(0, boss ? -6 : 0, drawParts(head)),
    held: drawParts(held),
  };
}
/**
 * Fields in the change replace those of the table and are not merged with them: a new held list
 * takes away the staff that a conjurer carries.
 */
export const creature = (size: number, name: CreatureName, change: Partial<Creature> = {}) =>
  onGrid(size, (w) => Object.values(creatureLayers({ ...creatures[name], ...change }, w)).join(''));
