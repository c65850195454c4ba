// The kingdom in the clouds: the player's castle in the hall, which grows with the league, and the skies behind it.
import type { SkeletonClip, SkeletonPart } from '../../src/engine/formats';
import { definePictures, defineSkeletons, type Picture, picture, type Say } from '../../tools/art/recipe';
import { type CreatureName, creature } from './creatures';
import { dice } from './dice';
import type { Kind } from './dice-kinds';
import {
  at,
  clip,
  cloud,
  down,
  flag,
  glow,
  growth,
  INK,
  land,
  line,
  oval,
  plant,
  type Ramp,
  ramps,
  rays,
  rect,
  soft,
  solid,
  text,
  tilt,
  tint,
  tower,
  towerTop,
  type World,
} from './kit';

/**
 * One tower of a castle. x and y place the middle of its base relative to the castle's 0,0. Each
 * floor pairs a wall ramp with a pip count from 0 to 7, listed from the ground up.
 */
interface Tower {
  x: number;
  y: number;
  width: number;
  floors: [Ramp, number][];
  roof: Ramp;
  flag: Ramp;
}
/**
 * One league's castle, from which both the animated clip and the still picture are drawn.
 */
interface Castle {
  world: World;
  /** Back to front. */
  towers: Tower[];
  /**
   * The first ramp colours the left tree and bush, the second those on the right; a missing one
   * falls back to the plant's green.
   */
  trees: Ramp[];
  walker: CreatureName;
  dice: [Kind, Kind];
}

/**
 * Floors come last as a rest parameter, so a row reads from the ground up and can have any height.
 */
const build = (x: number, y: number, width: number, roof: Ramp, flagRamp: Ramp, ...floors: Tower['floors']): Tower => ({
  x,
  y,
  width,
  floors,
  roof,
  flag: flagRamp,
});

// One castle for every five ranks. 0,0 is the middle of the ground before the gate.
const castles: Castle[] = [
  {
    world: 'meadow',
    trees: ['green', 'lime'],
    walker: 'walker',
    dice: ['fire', 'leaf'],
    towers: [
      build(-104, -24, 50, 'violet', 'red', ['lime', 1]),
      build(104, -24, 50, 'green', 'red', ['orange', 2]),
      build(0, -14, 76, 'red', 'sky', ['violet', 0]),
    ],
  },
  {
    world: 'meadow',
    trees: ['green', 'lime'],
    walker: 'runner',
    dice: ['ice', 'fire'],
    towers: [
      build(-96, -28, 54, 'pink', 'yellow', ['sky', 5], ['cream', 3]),
      build(96, -28, 54, 'sky', 'yellow', ['pink', 5], ['cream', 2]),
      build(0, -16, 74, 'red', 'sky', ['violet', 0], ['cream', 5]),
      build(-150, -6, 40, 'violet', 'red', ['lime', 1]),
      build(150, -6, 40, 'green', 'red', ['orange', 2]),
    ],
  },
  {
    world: 'heath',
    trees: ['pink', 'violet'],
    walker: 'gatecrasher',
    dice: ['bolt', 'moon'],
    towers: [
      build(-54, -36, 44, 'blue', 'yellow', ['sky', 4], ['cream', 2], ['sky', 3]),
      build(54, -36, 44, 'blue', 'yellow', ['sky', 4], ['cream', 2], ['sky', 3]),
      build(-108, -26, 52, 'orange', 'red', ['violet', 5], ['cream', 3]),
      build(108, -26, 52, 'orange', 'red', ['violet', 5], ['cream', 2]),
      build(0, -16, 68, 'violet', 'yellow', ['blue', 0], ['cream', 5], ['yellow', 4]),
      build(-160, -6, 38, 'teal', 'red', ['pink', 1]),
      build(160, -6, 38, 'pink', 'red', ['teal', 2]),
    ],
  },
  {
    world: 'snow',
    trees: ['teal', 'sky'],
    walker: 'ghost',
    dice: ['star', 'ice'],
    towers: [
      build(-52, -40, 44, 'violet', 'red', ['yellow', 4], ['cream', 2], ['yellow', 3], ['cream', 5]),
      build(52, -40, 44, 'violet', 'red', ['yellow', 4], ['cream', 2], ['yellow', 3], ['cream', 5]),
      build(-106, -28, 50, 'blue', 'yellow', ['sky', 5], ['cream', 3], ['sky', 2]),
      build(106, -28, 50, 'blue', 'yellow', ['sky', 5], ['cream', 2], ['sky', 3]),
      build(0, -16, 62, 'red', 'yellow', ['red', 0], ['cream', 6], ['orange', 5], ['yellow', 4]),
      build(-160, -6, 42, 'pink', 'yellow', ['violet', 1], ['cream', 2]),
      build(160, -6, 42, 'pink', 'yellow', ['violet', 2], ['cream', 1]),
    ],
  },
];

/**
 * Drawn around its own middle. island() adds it after the towers, because it has to cover the wall
 * of the central one.
 */
const gate =
  solid('M-22-6V-34C-22-60 22-60 22-34V-6Z', down(ramps.wood[1], ramps.wood[2]), 3, 3) +
  line('M0-52V-8', ramps.wood[3], 2.5) +
  tint('#ffd23f', oval(-6, -27, 2.8) + oval(6, -27, 2.8));
/**
 * Serves three times in island(): as the land's outline, as its cliff and as the clip for the
 * growth, so a change of shape carries through to all of them.
 */
const ground = 'M-236-2C-216-40-116-52 0-52C116-52 218-40 238-2C244 26 154 44 0 44C-154 44-242 28-236-2Z';
/**
 * The hanging underside. Its upper edge lies beneath the ground's outline, so the land must be
 * drawn over it.
 */
const rock = 'M-226 6C-190 60-130 50-90 84C-60 104-34 82 0 116C30 84 56 104 88 82C128 50 200 60 230 6Z';

/**
 * Later markup covers earlier markup, so the order runs from rock to land, growth, towers, gate
 * and plants. The growth box starts at -240, -56 and measures 490 by 100, which spans the ground;
 * the clip cuts off tufts that would hang over the edge.
 */
const island = ({ world, towers, trees }: Castle) =>
  solid(rock, down('#d6a272', '#9a6250', '#6d4256'), 4, 6) +
  land(ground, world, { drop: 16 }) +
  clip(ground, at(-240, -56, growth(490, 100, world, 21))) +
  towers.map(({ x, y, width, floors, roof }) => at(x, y, tower(width, floors, { roof }))).join('') +
  at(0, -6, gate) +
  at(-226, -58, plant(62, 'tree', { ramp: trees[0] })) +
  at(170, -54, plant(58, 'tree', { ramp: trees[1] })) +
  at(-84, -28, plant(38, 'bush', { ramp: trees[0] })) +
  at(44, -26, plant(34, 'bush', { ramp: trees[1] })) +
  at(-134, -10, plant(26, 'mushroom', { ramp: 'red' }));

/**
 * Filled as a side effect while the clips are built. A picture's index is its frame number, so
 * reordering or removing entries would make clips show the wrong art.
 */
const parts: Picture[] = [];
/** Draws a part on a picture of its own and places it by its pivot. */
const part = (
  x: number,
  y: number,
  width: number,
  height: number,
  art: string,
  pivot: [number, number],
  tracks?: SkeletonPart['tracks'],
) => {
  // The push comes first, so that parts.length - 1 is the index of this very picture.
  parts.push(picture(width, height, art));
  // Callers give the pivot from the picture's top-left corner, and it is stored as an offset from
  // the middle. A flag's foot at 6, 46 in a 44 by 48 picture becomes -16, 22.
  const place: SkeletonPart = { frame: parts.length - 1, x, y, pivotX: pivot[0] - width / 2, pivotY: pivot[1] - height / 2 };
  return tracks ? { ...place, tracks } : place;
};

/**
 * Shared by all clips and tracks. Each track ends on this time with the value it began with, so
 * the loop has no jump.
 */
const period = 4800;
/**
 * Tracks are flat lists of time and value. Seven marks stand 800 apart and swap between 1.06 and
 * 0.82; six steps, an even number, bring the last back to the first. Neighbouring towers pass
 * phases that differ by one, so their flags flutter in opposition.
 */
const wave = (phase: number): SkeletonPart['tracks'] => {
  const marks = Array.from({ length: 7 }, (_, i) => [(i * period) / 6, (i + phase) % 2 ? 0.82 : 1.06]);
  return { scaleX: marks.flat() };
};
/**
 * One high hop and a lower rebound; negative is up. For 600 and 14 the peaks are -14 at 780 and
 * -5.6 at 1120, with rest from 1260. Keep from above 0 and at most 4140, or the times would no
 * longer run in order before the period ends.
 */
const hops = (from: number, height: number) => [
  0,
  0,
  from,
  0,
  from + 180,
  -height,
  from + 360,
  0,
  from + 520,
  -height * 0.4,
  from + 660,
  0,
  period,
  0,
];

/**
 * Runs part() for every castle at load, which fills the shared picture list. The first castle
 * takes frames 0 to 8: three flags, the island, two dice, the walker and two clouds.
 */
const clips = castles.map((castle, i): SkeletonClip => {
  // The pole's foot sinks 6 below the tower's top, so that the roof hides it. For width 50, one
  // floor and y -24, the top is 92 up and the foot lands at -110.
  const flags = castle.towers.map(({ x, y, width, floors, flag: ramp }, n) =>
    part(x, y - towerTop(width, floors.length) + 6, 44, 48, at(6, 46, flag(ramp), 0.95), [6, 46], wave(n)),
  );
  const [left, right] = castle.dice;
  // Flags come before the island, as in castleWithFlags, so the roofs can overlap their poles. The
  // island's pivot 246, 336 is where its 0,0 was drawn. The dice hop at 600 and 2700, one after
  // the other. The walker goes out by 2200, waits until 2400, is back by 4600 and rocks between -4
  // and 4 every 400.
  return {
    name: `league_${i}`,
    duration: period,
    parts: [
      ...flags,
      part(0, 0, 492, 500, at(246, 336, island(castle)), [246, 336]),
      part(-42, 14, 52, 60, at(6, 12, dice(40, { kind: left })), [26, 56], { y: hops(600, 14) }),
      part(40, 16, 52, 60, at(6, 12, dice(40, { kind: right })), [26, 56], { y: hops(2700, 14) }),
      part(92, 14, 60, 60, at(10, 14, creature(40, castle.walker)), [30, 54], {
        x: [0, 0, 2200, 52, 2400, 52, 4600, 0, period, 0],
        rotation: Array.from({ length: 13 }, (_, n) => [(n * period) / 12, n % 2 ? 4 : -4]).flat(),
      }),
      part(-210, 96, 190, 90, at(8, 8, cloud(170)), [95, 45], { x: [0, -10, period / 2, 14, period, -10] }),
      part(190, 104, 190, 90, at(8, 8, cloud(170)), [95, 45], { x: [0, 12, period / 2, -12, period, 12] }),
    ],
  };
});

/**
 * Frame numbers in the clips index this same list, so the two must stay together.
 */
export const league = defineSkeletons('dice', { jianzhu: { pictures: parts, clips } });

// Skies are taller than any phone.
const height = 1600;
/**
 * Seven stops spread evenly over the height, with the palest in the middle at 800.
 */
const skyColours = ['#2568d2', '#4aa6f4', '#9fe0ff', '#dff7ff', '#7cc2f7', '#4a92e6', '#3b78d6'];
/**
 * Overshoots both sides by 20 so that no edge shows. sky() shifts it down by 160, which carries
 * its lower end past the picture.
 */
const sea =
  'M-20 770C-10 720 60 706 100 734C130 690 210 700 230 738C270 712 330 716 350 744C390 706 470 716 486 742C520 694 610 694 636 738C670 716 730 730 740 770V1600H-20Z';
/**
 * The opacity sits on a group around the cloud. Set on the fill instead, it would darken the
 * places where the cloud's ovals overlap.
 */
const faint = (x: number, y: number, size: number, opacity: number, color = '#ffffff') =>
  `<g opacity="${opacity}">${at(x, y, cloud(size, color))}</g>`;

/** Clouds above, light behind the middle, a sea of clouds below it. */
const sky = (colours = skyColours, haze = '#c9eeff') =>
  tint(down(...colours), rect(0, 0, 720, height)) +
  at(0, 160, at(-340, -140, rays(1400, '#ffffff', 16, 0.4))) +
  at(
    0,
    160,
    faint(-90, 300, 300, 0.8, haze) + faint(500, 250, 330, 0.8, haze) + faint(-60, 560, 300, 0.8) + faint(470, 590, 340, 0.8),
  ) +
  faint(420, 60, 260, 0.35) +
  at(0, 160, at(0, -14, tint('#ffffff', sea, 0.55)) + tint(down('#ffffff', '#c4e7ff', '#7dbcf5', '#4f97e8'), sea)) +
  at(0, 160, faint(40, 880, 240, 0.35) + faint(420, 900, 300, 0.3) + faint(-60, 1130, 300, 0.22) + faint(460, 1180, 280, 0.22));

/**
 * The still counterpart of a clip, with the same flag anchor. Flags come first so that the island
 * covers the feet of their poles.
 */
const castleWithFlags = (castle: Castle) =>
  castle.towers.map(({ x, y, width, floors, flag: ramp }) => at(x, y - towerTop(width, floors.length) + 6, flag(ramp))).join('') +
  island(castle);

/**
 * Clouds come first because the dice and creatures stand on them.
 */
const crowd =
  at(-60, 1100, cloud(400)) +
  at(360, 1090, cloud(420)) +
  at(150, 1130, cloud(420)) +
  tilt(70, 1130, -12, dice(120, { kind: 'fire' })) +
  tilt(196, 1160, 6, dice(104, { kind: 'leaf' })) +
  tilt(520, 1118, 10, dice(122, { kind: 'ice' })) +
  tilt(414, 1166, -8, dice(100, { kind: 'star', awake: true })) +
  at(300, 1096, creature(110, 'walker')) +
  at(12, 1030, creature(92, 'gatecrasher')) +
  at(622, 1026, creature(92, 'runner'));

const gold = down('#ffffff', '#fff6b8', '#ffc021');
const logo = (say: Say) => {
  // The space decides the layout: DICE KINGDOM gives two rows at size 104, a name without a space
  // one row at 132.
  const rows = say('骰子王国', 'DICE KINGDOM', '骰子王國').split(' ');
  const size = rows.length > 1 ? 104 : 132;
  // Baselines for two rows fall at 124 and 217.6, which keeps both within the 260 of the picture.
  const written = (color: string, outline: string, width: number) =>
    rows.map((row, i) => text(340, 20 + size + i * size * 0.9, row, size, { color, outline, width })).join('');
  // All rows get their wide ink before any row gets its gold; row by row, the ink of the second
  // would run over the letters of the first.
  return written(INK, INK, 20) + written(gold, '#c2561b', 9);
};

/**
 * Also seven stops, so it can replace the day colours in sky() without moving the bright middle.
 */
const duskSky = ['#4b2f9c', '#8d5bd6', '#ff9fb8', '#ffe0c2', '#f0a3c4', '#9a6bd0', '#5d45ad'];

/**
 * The halves share the edge from 0, 910 to 720, 690. The lines follow that slope but start at -10
 * and end at 730, so their round ends fall outside the picture. Of the 26 of ink, 6 show on either
 * side of the gold.
 */
const versus =
  tint(down('#e0566a', '#a92a52'), 'M0 0H720V690L0 910Z') +
  tint(down('#2c82dd', '#1a3f8f'), 'M0 910L720 690V1600H0Z') +
  at(-340, -240, rays(1400, '#ffb8a8', 18, 0.35)) +
  at(-340, 400, rays(1400, '#9fd8ff', 18, 0.35)) +
  line('M-10 913L730 687', INK, 26) +
  line('M-10 913L730 687', '#ffc021', 14) +
  line('M-10 909L730 683', '#fff6b8', 4);

// A new rank arrives in a ring that fills; a lost one leaves in red light.
const ring = (color: string, width: number) =>
  `<circle cx="160" cy="160" r="136" fill="none" stroke="${color}" stroke-width="${width}"/>`;
/**
 * Background and bar share centre and radius and must stay aligned: the bar is 24 wide in a
 * channel of 26, which leaves 1 on each side.
 */
const rankRings = {
  'rank_round_bg.png': picture(320, 320, tint('#1c2658', oval(160, 160, 136), 0.55) + ring(INK, 34) + ring('#39437d', 26)),
  'rank_round_bar.png': picture(320, 320, ring('#ffc021', 24) + ring('#fff08a', 6)),
  'down_light.png': picture(460, 460, glow(460, '#f04a58') + rays(460, '#ff8f78', 16, 0.6)),
};

/**
 * The logo and one background are functions, because their text depends on the language that say()
 * picks.
 */
export const skies = definePictures('bg', {
  ...rankRings,
  'nbg.jpg': picture(720, height, sky()),
  'loading.jpg': picture(720, height, sky() + at(360, 900, castleWithFlags(castles[2]), 1.32) + at(0, 60, crowd)),
  'logo_1.png': picture(680, 260, logo),
  'fightloading1.jpg': picture(720, height, versus),
  'stargameloadingbg.jpg': picture(
    720,
    height,
    (say) =>
      sky(duskSky, '#ffd9ec') +
      at(140, 560, glow(440, '#fff6b8')) +
      tilt(230, 700, -10, dice(150, { kind: 'star' })) +
      tilt(350, 690, 10, dice(150, { kind: 'ice' })) +
      text(360, 560, say('消除星星', 'STAR POP', '消除星星'), 92, { outline: INK, width: 16 }),
  ),
  'stargamebg.jpg': picture(720, height, sky(duskSky, '#ffd9ec')),
  'stargame_missionbg.jpg': picture(
    720,
    height,
    sky(duskSky, '#ffd9ec') + soft(4, tint('#3a2480', rect(0, 0, 720, height), 0.25)),
  ),
});
