/*
 * Builds the layered animations of the larger effects as recipes: a list of pictures, and clips
 * whose parts move those pictures over time. A part names its picture by position in the list, so
 * adding or reordering pictures means renumbering the parts. Tracks are flat lists of time and
 * value in turn, with times rising up to about the clip's duration. The recipes go through
 * `defineSkeletons` in two groups that differ in scale. The last table holds single pictures
 * without any timeline, drawn with the same halos, hoops and signs.
 */
import type { SkeletonPart, SkeletonTrack } from '../../../src/engine/formats';
import { dice } from '../dice/dice';
import { emblems } from '../dice/parts';
import { at, down, icon, line, metal, mirror, oval, path, radial, rays, rect, ribbon, shadow, solid, star, tint } from '../kit';
import { type Ramp, ramps } from '../kit/paint';
import { defineSkeletons, type Picture, picture, type SkeletonRecipe } from '../recipe';
import { halo, hoop, sign } from './shapes';

/**
 * The type of the optional `tracks` field without undefined, so that `part` and `both` can spread
 * and default it.
 */
type Tracks = NonNullable<SkeletonPart['tracks']>;
/**
 * `x` and `y` are the place of rest, and tracks of the same name are offsets from it: a track that
 * ends at 0 brings the part home.
 */
const part = (frame: number, x = 0, y = 0, tracks: Tracks = {}): SkeletonPart => ({ frame, x, y, tracks });
/**
 * Both axes share one and the same array, so a track must not be changed in place afterwards.
 */
const both = (track: SkeletonTrack): Tracks => ({ scaleX: track, scaleY: track });

/**
 * For art drawn around 0,0. Anything further out than half the size falls outside the picture.
 */
const centred = (size: number, art: string): Picture => picture(size, size, at(size / 2, size / 2, art));
/**
 * `rays` fills a box that starts at its corner, so unlike the other helpers this one needs no
 * `centred`.
 */
const shine = (ramp: Ramp, size = 400): Picture => picture(size, size, rays(size, ramps[ramp][1], 16, 0.85));
/**
 * Radius 100 plus half the stroke reaches 106, which leaves a margin of 4 in the box of 220.
 */
const ring = (ramp: Ramp): Picture => centred(220, hoop(ramp, 100, 12));
/**
 * White in the middle and clear at the rim, so it can be scaled up to a flash without a visible
 * edge.
 */
const light = (ramp: Ramp): Picture =>
  centred(240, tint(radial('#ffffff', `${ramps[ramp][0]}dd`, `${ramps[ramp][1]}00`), oval(0, 0, 119)));
const twinkle = (ramp: Ramp): Picture => centred(40, tint(ramps[ramp][0], star(4, 19, 5)) + tint('#ffffff', star(4, 12, 3.5)));

/** Little stars that leave a point one after the other. */
const sparks = (frame: number, count: number, from: number, distance: number, length: number): SkeletonPart[] =>
  Array.from({ length: count }, (_, i) => {
    // Steps of 2.4 radians are close to the golden angle of 137.5 degrees, so stars that follow
    // each other leave in very different directions and any count spreads evenly.
    const angle = (i * 2.4) % (2 * Math.PI);
    // Four waves, 50 apart: star 5 leaves with star 1. The last wave ends 150 after the first,
    // which the clip's duration has to allow for. `from` must be at least 1, because the alpha
    // track begins one unit before the start.
    const start = from + (i % 4) * 50;
    // Whole numbers keep the tracks short. Star 1 at a distance of 150 ends at -111, 101.
    const [x, y] = [Math.cos(angle) * distance, Math.sin(angle) * distance].map(Math.round);
    return part(frame, 0, 0, {
      x: [start, 0, start + length, x],
      y: [start, 0, start + length, y],
      alpha: [start - 1, 0, start, 1, start + length * 0.6, 1, start + length, 0],
      ...both([start, 0.4, start + length * 0.4, 1.2, start + length, 0.3]),
    });
  });

/** The busy spinner: a die that turns somersaults. */
const loading: SkeletonRecipe = {
  pictures: [picture(90, 30, at(45, 15, shadow(36, 10))), picture(76, 80, dice(76, { kind: 'star' }), 18)],
  clips: [
    {
      name: 'newAnimation',
      duration: 1100,
      parts: [
        part(0, 0, 44, both([0, 1, 160, 1.05, 520, 0.55, 880, 1.05, 1100, 1])),
        part(1, 0, 0, {
          y: [0, 0, 150, 7, 520, -62, 880, 7, 1100, 0],
          rotation: [0, 0, 150, 0, 880, 360, 1100, 360],
          scaleX: [0, 1, 150, 1.12, 320, 0.94, 720, 0.96, 890, 1.14, 1100, 1],
          scaleY: [0, 1, 150, 0.84, 320, 1.08, 720, 1.05, 890, 0.82, 1100, 1],
        }),
      ],
    },
  ],
};

/** Behind the name of a combo skill; better skills bring more light. */
const comboRamps: Ramp[] = ['sky', 'violet', 'orange', 'yellow'];
/**
 * The order of `comboRamps` is the order of the levels. Each ramp adds three pictures, band, rays
 * and star, and the clips count on exactly that.
 */
const comboSkill: SkeletonRecipe = {
  pictures: comboRamps.flatMap((ramp) => [
    picture(
      360,
      110,
      at(180, 55, tint(radial(`${ramps[ramp][1]}`, `${ramps[ramp][2]}00`), oval(0, 0, 178, 52))) +
        at(40, 22, ribbon(280, 60, { tone: ramp === 'yellow' || ramp === 'orange' ? 'yellow' : 'blue' })),
    ),
    shine(ramp, 300),
    twinkle(ramp),
  ]),
  clips: comboRamps.map((_, level) => {
    // Position of this level's first picture: level 2 uses 6, 7 and 8.
    const first = level * 3;
    // The rays overshoot to 1.1 before they settle. The lowest level leaves this part out.
    const turning = part(first + 1, 0, 0, {
      rotation: [0, 0, 1400, 70],
      ...both([0, 0.2, 240, 1.1, 1000, 1, 1400, 1]),
      alpha: [0, 0, 200, 0.9],
    });
    // Unrolls sideways past its width while its height dips to 0.9, then both settle at 1 together
    // at 300.
    const band = part(first, 0, 0, {
      scaleX: [0, 0.1, 180, 1.08, 300, 1],
      scaleY: [0, 0.5, 180, 0.9, 300, 1],
      alpha: [0, 0, 90, 1],
    });
    // Clip names count from 1, levels from 0. Stars go from 4 to 16 and their distance from 150 to
    // 210; the last are gone at 950, well inside the 1400.
    return {
      name: `dengji${level + 1}`,
      duration: 1400,
      parts: [...(level ? [turning] : []), band, ...sparks(first + 2, 4 + level * 4, 180, 150 + level * 20, 620)],
    };
  }),
};

/** A boss steps onto the path: the sky darkens behind it and warning signs rush past. */
const bossWarning: SkeletonRecipe = {
  pictures: [
    picture(
      720,
      240,
      tint(down('#7a224700', '#7a2247', '#7a2247', '#7a224700'), rect(0, 0, 720, 240)) +
        [46, 188].map((y) => line(`M0 ${y}H720`, ramps.yellow[2], 12, 0.95, '34 22')).join(''),
    ),
    shine('red', 460),
    picture(80, 80, icon(80, 'alert')),
    centred(200, tint(radial(`${ramps.red[1]}cc`, `${ramps.red[2]}00`), oval(0, 0, 99))),
  ],
  clips: [
    {
      name: 'warning',
      duration: 1800,
      parts: [
        part(0, 0, 0, { scaleY: [0, 0, 220, 1.15, 340, 1, 1500, 1, 1800, 0], alpha: [0, 0, 120, 1, 1600, 1, 1800, 0] }),
        part(1, 0, 0, {
          rotation: [0, 0, 1800, 60],
          alpha: [0, 0, 260, 0.9, 1500, 0.9, 1750, 0],
          ...both([0, 0.3, 300, 1.1, 1800, 1.2]),
        }),
        part(3, 0, 0, { alpha: [0, 0, 200, 1, 500, 0.5, 800, 1, 1100, 0.5, 1400, 1, 1750, 0], ...both([0, 1.4, 1800, 1.9]) }),
        ...[-1, 1].map((side) =>
          part(2, side * 250, 0, {
            x: [0, side * 260, 260, -side * 8, 360, 0, 1500, 0, 1750, side * 260],
            ...both([0, 1, 400, 1, 600, 1.2, 800, 1, 1000, 1.2, 1200, 1]),
          }),
        ),
      ],
    },
  ],
};

/**
 * Three overlapping circles go into `solid` as one path. Its box leaves a few units around them
 * for the outline and the thickness below.
 */
const cloudOf = (ramp: Ramp): Picture =>
  centred(130, solid(oval(-22, 8, 34) + oval(20, 14, 30) + oval(4, -18, 32), metal(ramp), 3.4, 8));
/** The biggest bomb there is: it drops, everything turns white, a mushroom of toy smoke remains. */
const bigBomb: SkeletonRecipe = {
  pictures: [
    picture(
      120,
      150,
      at(
        60,
        80,
        solid(mirror('M14-40L40-66V-30L28-20Z'), metal('red'), 3.4, 3) +
          solid('M0 62C-30 40-38 12-34-12C-30-38-16-46 0-46C16-46 30-38 34-12C38 12 30 40 0 62Z', metal('slate'), 3.4, 6) +
          tint('#ffffff', star(5, 16, 8)),
      ),
    ),
    light('yellow'),
    centred(
      300,
      solid(star(13, 140, 92), metal('orange'), 5, 5) +
        tint(ramps.yellow[0], star(13, 104, 66)) +
        tint('#ffffff', oval(0, 0, 46)),
    ),
    cloudOf('cream'),
    ring('yellow'),
  ],
  clips: [
    {
      name: 'bomb',
      duration: 1500,
      parts: [
        part(0, 0, -20, { y: [0, -620, 260, 0], alpha: [0, 1, 260, 1, 270, 0], ...both([0, 0.7, 260, 1.1]) }),
        part(4, 0, 0, { alpha: [250, 0, 260, 1, 900, 0], ...both([250, 0.2, 900, 3.4]) }),
        part(2, 0, 0, {
          alpha: [250, 0, 260, 1, 620, 1, 760, 0],
          rotation: [250, 0, 760, 24],
          ...both([250, 0.2, 420, 1.5, 760, 1.25]),
        }),
        ...Array.from({ length: 9 }, (_, i) => {
          // Nine clouds, 40 degrees apart, on a flattened ring that is raised by 40: they end
          // between about -158 and 78 in height. They set out at 420, while the burst is still
          // fully visible.
          const angle = (i / 9) * 2 * Math.PI;
          return part(3, 0, 0, {
            x: [420, 0, 1400, Math.round(Math.cos(angle) * 210)],
            y: [420, 0, 1400, Math.round(Math.sin(angle) * 120 - 40)],
            alpha: [420, 0, 440, 1, 1050, 1, 1500, 0],
            ...both([420, 0.4, 800, i % 2 ? 1.25 : 1.5, 1500, 0.5]),
          });
        }),
        part(1, 0, 0, { alpha: [230, 0, 260, 1, 700, 0], ...both([230, 0.3, 500, 3.6]) }),
      ],
    },
  ],
};

/** A legendary die comes out of its chest. */
const summoning: SkeletonRecipe = {
  pictures: [
    shine('yellow'),
    ring('yellow'),
    light('yellow'),
    twinkle('yellow'),
    picture(190, 240, at(15, 60, dice(160, { kind: 'star', level: 0 }))),
    picture(150, 130, at(10, 2, icon(130, 'crown'))),
  ],
  clips: [
    {
      name: 'legendary',
      duration: 1700,
      parts: [
        part(0, 0, 0, {
          rotation: [0, 0, 1700, 80],
          alpha: [300, 0, 700, 1, 1500, 1, 1700, 0],
          ...both([300, 0.2, 900, 1.5, 1700, 1.7]),
        }),
        part(4, 0, 0, {
          y: [0, 580, 420, -20, 560, 0],
          rotation: [0, -320, 420, 8, 560, 0, 900, -6, 1000, 6, 1100, -6, 1200, 0],
          alpha: [0, 0, 80, 1, 1280, 1, 1300, 0],
          ...both([0, 0.3, 420, 1, 900, 1, 1280, 1.25]),
        }),
        part(5, 0, -118, { y: [0, -420, 560, -420, 800, 0, 900, -12, 980, 0], alpha: [560, 0, 580, 1, 1280, 1, 1300, 0] }),
        part(1, 0, 0, { alpha: [1200, 0, 1230, 1, 1650, 0], ...both([1200, 0.3, 1650, 2.8]) }),
        part(2, 0, 0, { alpha: [1180, 0, 1290, 1, 1700, 0], ...both([1180, 0.3, 1400, 2.6]) }),
        ...sparks(3, 14, 1240, 260, 400),
      ],
    },
  ],
};

/** Gold gathers around a die; in the flash it has changed. */
const awakening: SkeletonRecipe = {
  pictures: [
    shine('yellow'),
    ring('yellow'),
    light('yellow'),
    twinkle('yellow'),
    centred(190, sign('flame', 'yellow', 70) + halo('yellow', 94)),
  ],
  clips: [
    {
      name: 'awakening',
      duration: 1400,
      parts: [
        part(0, 0, 0, {
          rotation: [0, 0, 1400, 60],
          alpha: [0, 0, 300, 0.8, 1000, 0.9, 1400, 0],
          ...both([0, 0.4, 500, 1.2, 1400, 1.3]),
        }),
        ...[0, 140, 280].map((start) =>
          part(1, 0, 0, { alpha: [start, 0, start + 60, 0.9, start + 260, 0], ...both([start, 2.2, start + 260, 0.4]) }),
        ),
        part(4, 0, 0, { alpha: [0, 0, 200, 1, 480, 1, 520, 0], ...both([0, 0.4, 480, 1.2]) }),
        part(2, 0, 0, { alpha: [380, 0, 500, 1, 900, 0], ...both([380, 0.4, 560, 2.1, 900, 2.4]) }),
        part(1, 0, 0, { alpha: [500, 0, 520, 1, 1000, 0], ...both([500, 0.5, 1000, 2.6]) }),
        ...sparks(3, 14, 520, 230, 620),
      ],
    },
  ],
};

/**
 * The keys are what gets passed on as names, so a constant can be renamed freely but a key can't.
 */
export const effectSkeletons = defineSkeletons(
  'dice',
  { loading, zuheji: comboSkill, zhaohuandh: summoning, awake_effect: awakening },
  { scale: 1 },
);
/** Drawn at a low resolution: they are large, soft and gone in a moment. */
export const flashSkeletons = defineSkeletons('dice', { bossyujing: bossWarning, bombN: bigBomb }, { scale: 0.65 });

// Pictures that the code of the battle moves.
const pointer = (ramp: Ramp, emblem: keyof typeof emblems): Picture => {
  // `shade` is the second colour of the ramp, the same one that `hoop` uses for its wide stroke.
  const [glow, shade] = ramps[ramp];
  // Two triangles that taper downwards and fade to nothing, a narrow white one on a wider coloured
  // one. The picture therefore points up, and whatever moves it has to turn it from there.
  const trail = tint(down(shade, `${shade}00`), 'M13 34H47L30 118Z') + tint(down('#ffffff', `${glow}00`), 'M23 34H37L30 92Z');
  // The head comes last: its halo reaches from 1 to 55 and softens the flat upper edge of the
  // trail at 34.
  return picture(60, 120, trail + at(30, 28, halo(ramp, 27) + sign(emblem, ramp, 48)));
};

/**
 * The pointers share one size and one head position, so they can stand in for each other. The moon
 * sits at -46, exactly on its hoop of radius 46. The sprint lines end at -30 - |y|, so the middle
 * one is 54 long and the outer two 28. In the red light two clear stops keep the centre free and
 * only the rim is coloured.
 */
export const movedPictures = {
  'skill_light.png': pointer('violet', 'dagger'),
  'skill_band.png': pointer('sand', 'scarab'),
  'sakura_light.png': pointer('pink', 'blossom'),
  'angel_light.png': pointer('sky', 'wings'),
  'wild_point.png': pointer('green', 'paw'),
  'Nbomb.png': pointer('red', 'bomb'),
  'Nbomb1.png': pointer('violet', 'bomb'),
  'boss_fireball.png': pointer('red', 'flame'),
  'sakura_sign.png': centred(40, sign('blossom', 'pink', 34)),
  'moon_round.png': centred(120, hoop('yellow', 46, 4) + at(0, -46, sign('moon', 'yellow', 22))),
  'boss_refine_round.png': centred(230, hoop('green', 100, 12) + halo('green', 80)),
  'boss_dragon.png': centred(150, halo('red', 74) + solid(emblems.wyrm, metal('red'), 4, 5)),
  'boss_sprint_light.png': centred(
    180,
    tint(radial(`${ramps.sky[0]}cc`, `${ramps.sky[1]}00`), oval(0, 0, 88, 60)) +
      [-26, 0, 26].map((y) => line(`M-84 ${y}H${-30 - Math.abs(y)}`, '#ffffff', 5, 0.8)).join(''),
  ),
  'egg.png': picture(
    110,
    130,
    at(55, 118, shadow(40)) +
      at(
        55,
        62,
        solid(path('M0-56C28-56 46-10 46 16C46 44 26 56 0 56C-26 56-46 44-46 16C-46-10-28-56 0-56Z'), metal('orange'), 3.6, 7) +
          tint(ramps.yellow[1], oval(-18, -6, 8, 10) + oval(16, 12, 10, 8) + oval(8, -28, 6, 7) + oval(-14, 30, 7, 6), 0.9),
      ),
  ),
  'red_light.png': picture(128, 128, tint(radial('#ea466000', '#ea466000', '#ea466099'), rect(0, 0, 128, 128))),
};
