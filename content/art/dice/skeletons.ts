/*
 * Turns each row of the dice table into a skeleton: a list of pictures and the clips that move
 * them. skeleton cuts the die into pictures, clipsOf names the clips of one pose, and face and
 * muzzle supply their parts. Parts refer to pictures by number, so the picture list and frames
 * must keep the same order. Tracks are flat lists that alternate time and value.
 */
import type { SkeletonClip, SkeletonPart, SkeletonTrack } from '../../../src/engine/formats';
import { dice as rows } from '../../tables/dice';
import { at, INK, line, oval, pip, type Ramp, radial, ramps, soft, star, tint } from '../kit';
import { defineSkeletons, picture, type SkeletonRecipe } from '../recipe';
import { diceLayers, litEmblem } from './dice';
import { type Kind, kinds } from './kinds';

type Tracks = NonNullable<SkeletonPart['tracks']>;

// A skeleton's origin is the middle of the die's 76 x 80 box; its pictures stand in this order.
const frames = { crest: 0, plain: 1, awake: 2, emblem: 3, lit: 4, pip: 5, flare: 6, ring: 7, aura: 8 };

const flare = (ramp: Ramp) =>
  tint(radial('#ffffff', `${ramps[ramp][0]}cc`, `${ramps[ramp][1]}00`), oval(0, 0, 23)) + tint('#ffffff', star(8, 20, 6), 0.9);

/** The rim that glows while a kind is in one of its active states. */
const aura = (ramp: Ramp) => {
  const rim = (color: string, width: number) =>
    line('M24 12H52Q67 12 67 27V55Q67 70 52 70H24Q9 70 9 55V27Q9 12 24 12Z', color, width);
  // Painted from wide to narrow: a blurred band, the same band sharp, then a pale core of 2.4 on
  // top.
  return soft(3, rim(ramps[ramp][1], 9)) + rim(ramps[ramp][1], 5) + rim(ramps[ramp][0], 2.4);
};
/**
 * State 1 takes the first ramp and state 2 the second, so a kind can have two active states at
 * most unless a ramp is added.
 */
const auraRamps: Ramp[] = ['yellow', 'pink'];

/** Height and width of a die that jumps up, lands and comes to rest. */
interface Squash {
  tall: SkeletonTrack;
  wide: SkeletonTrack;
}
/**
 * The die starts at 0.4 of its height, overshoots to 1.18, and is at rest by 580, just before the
 * clip of 600 ends.
 */
const landing: Squash = {
  tall: [0, 0.4, 200, 1.18, 340, 0.85, 470, 1.05, 580, 1],
  wide: [0, 0.4, 200, 0.9, 340, 1.15, 470, 0.97, 580, 1],
};
const recoil: Squash = { tall: [0, 1, 90, 0.84, 240, 1.08, 420, 1], wide: [0, 1, 90, 1.1, 240, 0.96, 420, 1] };

/** A part that stands `height` above the die's lower edge keeps its place in the squashed die. */
const riding = ({ tall, wide }: Squash, height: number, stretch = 1): Tracks => ({
  y: tall.map((value, i) => (i % 2 ? height * (1 - value) : value)),
  scaleX: wide,
  scaleY: tall.map((value, i) => (i % 2 ? value * stretch : value)),
});

interface Pose {
  awake: boolean;
  /** 0 is the normal state. */
  state: number;
}

function face({ awake, state }: Pose, move?: Squash): SkeletonPart[] {
  // Both poses share one crest picture, drawn at the awake scale of 0.95. Shrinking it by 0.87
  // gives about 0.83, close to the 0.82 that diceLayers uses for a plain die.
  const crestHeight = awake ? 1 : 0.87;
  // Must equal the duration of the resting clips in clipsOf. The idle tracks begin and end on the
  // same value at this time, so the clip repeats without a jump.
  const beat = state ? 900 : 2600;
  const sway: SkeletonTrack = move
    ? [0, 0, 120, -9, 280, 8, 420, 0]
    : [0, 0, beat / 4, state ? 5 : 3, (beat * 3) / 4, state ? -5 : -3, beat, 0];
  const breath: SkeletonTrack = [0, 1, beat / 2, state ? 1.1 : 1.06, beat, 1];
  // The lower edge lies at y 38 and the emblem at y 1, hence a height of 37. When recoil squashes
  // the die to 0.84, riding moves the emblem down by 37 * 0.16 = 5.92.
  const emblem = move ? riding(move, 37) : { scaleX: breath, scaleY: breath };
  const flash: SkeletonTrack = state ? [0, 0.25, beat / 2, 0.6, beat, 0.25] : [0, 0, 80, 1, 260, 0.9, 420, 0];
  // A part's y minus its pivotY gives the middle of its picture at rest. The body has 38 for both,
  // so it stays centred yet is squashed towards its lower edge.
  const parts: SkeletonPart[] = [
    {
      frame: frames.crest,
      x: 0,
      y: -30,
      pivotY: 10,
      tracks: { ...(move ? riding(move, 68, crestHeight) : { scaleY: [0, crestHeight] }), rotation: sway },
    },
    {
      frame: awake ? frames.awake : frames.plain,
      x: 0,
      y: 38,
      pivotY: 38,
      ...(move && { tracks: { scaleX: move.wide, scaleY: move.tall } }),
    },
    { frame: frames.emblem, x: 0, y: 1, tracks: emblem },
  ];
  if (state) {
    const glow = { alpha: [0, 0.65, beat / 2, 1, beat, 0.65], ...(move && riding(move, 38)) };
    parts.push({ frame: frames.aura + state - 1, x: 0, y: 0, tracks: glow });
  }
  // Reuses the emblem's tracks so that the lit sign stays exactly over the dark one while its
  // alpha changes.
  if (state || move) parts.push({ frame: frames.lit, x: 0, y: 1, tracks: { ...emblem, alpha: flash } });
  return parts;
}

const kick: SkeletonTrack = [0, 1, 60, 1.2, 170, 0.92, 260, 1];
const flash = (size: number): Tracks => ({
  alpha: [0, 0, 30, 1, 130, 0.9, 260, 0],
  scaleX: [0, size * 0.4, 70, size * 1.2, 260, size * 0.6],
  scaleY: [0, size * 0.4, 70, size * 1.2, 260, size * 0.6],
  rotation: [0, 0, 260, 40],
});
const muzzle = (frame: number, flareSize: number): SkeletonPart[] => [
  { frame: frames.flare, x: 0, y: 0, tracks: flash(flareSize) },
  { frame, x: 0, y: 0, tracks: { scaleX: kick, scaleY: kick } },
];
// The flare is hardly larger than the pip: the player counts pips to merge.
const pipMuzzle = muzzle(frames.pip, 0.5);
// The highest level has no pips: its emblem lights up and fires.
const emblemMuzzle = muzzle(frames.lit, 1.4);

/** Kinds that show a number. Their pips are rings, the last one around the number, so that it can be read. */
const numbered: Kind[] = ['combo', 'dragon', 'devil', 'planet', 'raven'];
const ringMuzzle = muzzle(frames.ring, 1.4);
/**
 * The circle is made of two half arcs, because an SVG arc that ends where it starts draws nothing.
 * The ink below is 2.6 wider, which leaves an outline of 1.3 on either side.
 */
const ring = (ramp: Ramp, radius: number, width: number) => {
  const half = `A${radius} ${radius} 0 1 1`;
  const circle = `M${-radius} 0${half} ${radius} 0${half} ${-radius} 0Z`;
  return line(circle, INK, width + 2.6) + line(circle, ramps[ramp][0], width);
};

/**
 * Yields 17 clips for a pose. Level 3 is named dice_normal_3 and syn_3 in the plain normal pose,
 * but dice_awake_active_1_3 and syn_awake_active_1_3 when awake in state 1.
 */
function clipsOf(pose: Pose, muzzles: SkeletonPart[][]): SkeletonClip[] {
  const awake = pose.awake ? 'awake_' : '';
  const state = pose.state ? `active_${pose.state}` : 'normal';
  const opening = `syn_${awake}${pose.state ? `${state}_` : ''}`;
  const levels = [1, 2, 3, 4, 5, 6, 7];
  // The seven resting clips share this one array, so a change made to it in place would show in
  // all of them.
  const resting = face(pose);
  return [
    ...levels.map((level) => ({ name: `dice_${awake}${state}_${level}`, duration: pose.state ? 900 : 2600, parts: resting })),
    { name: `dice_${awake}${state}_8`, duration: 420, parts: face(pose, recoil) },
    ...levels.map((level) => ({ name: `${opening}${level}`, duration: 600, parts: face(pose, landing) })),
    ...muzzles.map((parts, i) => ({ name: `battery_${awake}${state}_${i + 1}`, duration: 260, parts })),
  ];
}

function skeleton(kind: Kind, states: number, awakens: boolean): SkeletonRecipe {
  const lamp = kinds[kind][1];
  const isNumbered = numbered.includes(kind);
  const body = (awake: boolean) => {
    const { frame, glass, gloss, jewel } = diceLayers({ kind, level: 0, awake });
    return picture(76, 80, frame + glass + gloss + jewel, 5);
  };
  const { crest, emblem } = diceLayers({ kind, level: 0, awake: true });
  // Two active states and an awakening give 2 * 3 = 6 poses.
  const poses = [false, ...(awakens ? [true] : [])].flatMap((awake) =>
    Array.from({ length: states + 1 }, (_, state) => ({ awake, state })),
  );
  // The order must match frames. Blank pictures of 1 x 1 hold the place of what a kind lacks, so
  // later numbers don't shift; the auras come last because their count varies.
  return {
    pictures: [
      picture(84, 46, at(4, 23, crest)),
      body(false),
      awakens ? body(true) : picture(1, 1, ''),
      picture(60, 60, at(-8, -11, emblem)),
      picture(66, 66, at(33, 33, litEmblem(kind), 0.5)),
      picture(30, 30, at(15, 15, isNumbered ? ring(lamp, 7.5, 2.4) : pip(lamp))),
      picture(48, 48, at(24, 24, flare(lamp))),
      isNumbered ? picture(66, 66, at(33, 33, ring(lamp, 27, 4))) : picture(1, 1, ''),
      ...auraRamps.slice(0, states).map((ramp) => picture(76, 80, aura(ramp), 8)),
    ],
    clips: poses.flatMap((pose) => clipsOf(pose, [pipMuzzle, isNumbered ? ringMuzzle : emblemMuzzle])),
  };
}

/**
 * type counts from 1 in the order of the keys in kinds, so reordering those keys would give dice
 * the wrong looks.
 */
const names = Object.keys(kinds) as Kind[];
export const diceSkeletons = defineSkeletons(
  'dice',
  Object.fromEntries(
    rows.map(({ id, type, states = 0, awakening }) => [`sz_${id}`, skeleton(names[type - 1], states, !!awakening)]),
  ),
);
