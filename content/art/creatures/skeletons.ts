import type { SkeletonClip, SkeletonPart, SkeletonTrack } from '../../../src/engine/formats';
import { onGrid, type Ramp } from '../kit/paint';
import { defineSkeletons, type Picture, picture, type SkeletonRecipe } from '../recipe';
import { type Creature, type CreatureName, creatureLayers, creatures, foot } from './creatures';
import { feastLook, marginOf, monsters, riseOf, shadowOf } from './monsters';

type Tracks = NonNullable<SkeletonPart['tracks']>;
type Layer = keyof ReturnType<typeof creatureLayers>;
type Marks = [time: number, value: number][];

/** Milliseconds in which each foot steps once. The clip lasts four times as long, so that the eyes blink only once in it. */
const pace = 480;
const walk = 4 * pace;
const roar = 900;

/** Heights on the creature's grid of 100, whose middle is 0. */
const ground = 41;
const joints = { foot: 16, neck: -28, back: 6, hand: 12 };

const round = (value: number) => Math.round(value * 1000) / 1000;
const track = (marks: Marks): SkeletonTrack => marks.flatMap(([time, value]) => [Math.round(time), round(value)]);
/** Swings between two values throughout the walk, `lag` milliseconds later for parts that follow the body. */
const wave = (period: number, from: number, to: number, lag = 0): Marks =>
  Array.from({ length: (2 * walk) / period + 3 }, (_, i) => [lag + ((i - 2) * period) / 2, i % 2 ? to : from]);
const map = (marks: Marks, change: (value: number) => number): Marks => marks.map(([time, value]) => [time, change(value)]);
const later = (marks: Marks, lag: number): Marks => marks.map(([time, value], i) => [i ? time + lag : time, value]);

/** A movement as values over time. `tall` is the body's height, 1 at rest; the other parts follow it. */
interface Motion {
  duration: number;
  tall: Marks;
  /** The height for parts that lag behind. */
  late: Marks;
  sway: Marks;
  lateSway: Marks;
  eyes: Marks;
  /** How wide wings and fists spread. */
  spread: Marks;
  lift(side: -1 | 1): Marks;
}

const walking: Motion = {
  duration: walk,
  tall: wave(pace / 2, 0.95, 1.04),
  late: wave(pace / 2, 0.95, 1.04, 50),
  sway: wave(pace, -2.5, 2.5, pace / 4),
  lateSway: wave(pace, -6, 6, pace / 4 + 90),
  eyes: [
    [0, 1],
    [walk * 0.6, 1],
    [walk * 0.6 + 50, 0],
    [walk * 0.6 + 110, 0],
    [walk * 0.6 + 180, 1],
  ],
  spread: wave(pace, 0.93, 1.05, 70),
  lift: (side) =>
    Array.from({ length: 4 }, (_, i) => i * pace + (side > 0 ? pace / 2 : 0)).flatMap(
      (start): Marks => [
        [start, 0],
        [start + pace / 4, -8],
        [start + pace / 2, 0],
      ],
    ),
};

/** The creature ducks, rears up with wide eyes, and comes down heavily. */
const rearing: Marks = [
  [0, 1],
  [160, 0.78],
  [340, 1.2],
  [560, 1.14],
  [680, 0.84],
  [790, 1.05],
  [roar, 1],
];
const shaking: Marks = [
  [0, 0],
  [340, -5],
  [420, 5],
  [500, -5],
  [580, 5],
  [680, 0],
];
const roaring: Motion = {
  duration: roar,
  tall: rearing,
  late: [...later(rearing, 45).slice(0, -1), [roar, 1]],
  sway: map(shaking, (angle) => angle * 0.6),
  lateSway: map(later(shaking, 40), (angle) => angle * -2),
  eyes: [
    [0, 1],
    [120, 0],
    [200, 0],
    [320, 1.25],
    [600, 1.25],
    [720, 1],
  ],
  spread: [
    [0, 1],
    [160, 0.75],
    [340, 1.22],
    [600, 1.18],
    [roar, 1],
  ],
  lift: () => [
    [0, 0],
    [260, 0],
    [400, -7],
    [590, -7],
    [670, 0],
  ],
};

const wide = (tall: Marks, amount = 0.8) => map(tall, (value) => 1 - (value - 1) * amount);

/** One creature's clips; their pictures are counted from `first`. */
function figure(file: string, name: CreatureName, size: number, change: Partial<Creature>, first: number): SkeletonRecipe {
  const look: Creature = { ...creatures[name], ...change };
  const rise = riseOf(name, size);
  const pictures: Picture[] = [];
  const drawn = (draw: (outline: number) => string) =>
    first + pictures.push(picture(size, size, onGrid(size, draw), marginOf(name, size))) - 1;
  const layers = (...names: Layer[]) =>
    drawn((w) => {
      const all = creatureLayers(look, w);
      return names.map((layer) => all[layer]).join('');
    });
  const shade = first + pictures.push(picture(size, size, shadowOf(size), size * 0.2)) - 1;
  const frames = {
    behind: look.behind && layers('behind'),
    foot: drawn((w) => foot(look.ramp, w)),
    body: layers('body', 'shut', 'mouth'),
    eyes: layers('eyes'),
    head: look.head && layers('head'),
    held: look.held && layers('held'),
  };
  const eyeLine = look.boss ? -17 : -13;
  const unit = size / 100;

  /** A picture that turns and grows about a point of the grid. */
  const part = (frame: number | string | undefined, y: number, tracks: Tracks, x = 0): SkeletonPart[] => {
    if (typeof frame !== 'number') return [];
    return [{ frame, x: round(x * unit), y: round(y * unit - rise), pivotX: round(x * unit), pivotY: round(y * unit), tracks }];
  };
  /** Moves a part at this height up and down, and to and fro, with the body. */
  const riding = (height: number, tall: Marks, sway: Marks): Tracks => ({
    x: track(map(sway, (angle) => Math.sin((angle * Math.PI) / 180) * (ground - height) * unit)),
    y: track(map(tall, (value) => (1 - value) * (ground - height) * unit)),
  });
  const step = (side: -1 | 1, { lift }: Motion): SkeletonPart => ({
    frame: frames.foot,
    x: round(side * joints.foot * unit),
    y: round(ground * unit - rise),
    tracks: { y: track(map(lift(side), (height) => height * unit)) },
  });
  const clip = (called: string, motion: Motion): SkeletonClip => {
    const { duration, tall, late, sway, lateSway, spread } = motion;
    return {
      name: called,
      duration,
      parts: [
        { frame: shade, x: 0, y: round(-rise) },
        ...part(frames.behind, joints.back, {
          ...riding(joints.back, late, sway),
          scaleX: track(spread),
          scaleY: track(wide(spread, -0.5)),
        }),
        step(-1, motion),
        step(1, motion),
        ...part(frames.body, ground, { scaleX: track(wide(tall)), scaleY: track(tall), rotation: track(sway) }),
        ...part(frames.eyes, eyeLine, { ...riding(eyeLine, tall, sway), scaleY: track(motion.eyes) }),
        ...part(frames.head, joints.neck, { ...riding(joints.neck, late, sway), rotation: track(lateSway) }),
        ...part(frames.held, joints.hand, { ...riding(joints.hand, late, sway), rotation: track(lateSway) }, 50),
      ],
    };
  };
  return { pictures, clips: [clip(file, walking), ...(look.boss ? [clip(`${file}_roar`, roaring)] : [])] };
}

/** All monsters on one page, so that a crowd is drawn in one go. Clips are named like the pictures. */
const everybody = (changeOf: (feast: Ramp) => Partial<Creature>) =>
  monsters.reduce<SkeletonRecipe>(
    ({ pictures, clips }, [file, name, size, feast]) => {
      const more = figure(file, name, size, changeOf(feast), pictures.length);
      return { pictures: [...pictures, ...more.pictures], clips: [...clips, ...more.clips] };
    },
    { pictures: [], clips: [] },
  );

export const monsterSkeletons = defineSkeletons('monster', {
  monsters: everybody(() => ({})),
  wsj_monsters: everybody(feastLook),
});
