// The kingdom in the clouds: the player's castle in the hall, which grows with the league, and the skies behind it.
import type { SkeletonClip, SkeletonPart } from '../../../src/engine/formats';
import { type CreatureName, creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import type { Kind } from '../dice/kinds';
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
  scatter,
  soft,
  solid,
  star,
  text,
  tilt,
  tint,
  tower,
  towerTop,
  type World,
} from '../kit';
import { definePictures, defineSkeletons, type Picture, picture, type Say } from '../recipe';

/**
 * The point x, y is the middle of the tower's foot, in the castle's own coordinates where y grows
 * downwards, so a smaller y stands farther back. The same x, y, width and number of floors also
 * place the flag, so a changed tower takes its flag along.
 */
interface Tower {
  x: number;
  y: number;
  width: number;
  /**
   * Each pair is a colour and a count of lit windows. The build function cuts the last two
   * characters off for the colour and reads the last one as the number, so "violet 0, cream 5"
   * gives violet with 0 and cream with 5. A count must therefore be a single digit, and the cast
   * to Ramp means that a misspelt colour passes the type check.
   */
  floors: [Ramp, number][];
  roof: Ramp;
  /**
   * Not handed to tower(): the flag is drawn apart from its tower so that it can move by itself.
   */
  flag: Ramp;
}
/**
 * One stage of the castle. The still pictures below pick castles by the fixed indexes 0 to 3, so
 * reordering the list changes them as well as the clip names.
 */
interface Castle {
  world: World;
  /** Back to front. */
  towers: Tower[];
  /**
   * Entries 0 and 1 are both read: the first colours the tree and bush on the left, the second
   * those on the right.
   */
  trees: Ramp[];
  walker: CreatureName;
  /**
   * Left one first. Like the walker, the dice appear only in the moving clips and not in the still
   * pictures of a castle.
   */
  dice: [Kind, Kind];
}

/** Floors from the ground up, each its colour and its lit windows: "violet 0, cream 5". */
const build = (x: number, y: number, width: number, floors: string, roof: Ramp, flagRamp: Ramp): Tower => ({
  x,
  y,
  width,
  floors: floors.split(', ').map((floor) => [floor.slice(0, -2) as Ramp, Number(floor.at(-1))]),
  roof,
  flag: flagRamp,
});

// One castle for every five ranks. 0,0 is the middle of the ground before the gate.
const castles: Castle[] = [
  {
    world: 'meadow',
    trees: ['green', 'lime'],
    walker: 'walker',
    dice: ['ice', 'fire'],
    towers: [
      build(-108, -26, 66, 'sky 5, cream 3', 'pink', 'yellow'),
      build(108, -26, 66, 'pink 5, cream 2', 'sky', 'yellow'),
      build(0, -12, 84, 'violet 0, cream 5, orange 4', 'red', 'sky'),
      build(-158, -8, 48, 'lime 1', 'violet', 'red'),
      build(158, -8, 48, 'orange 2', 'green', 'red'),
    ],
  },
  {
    world: 'meadow',
    trees: ['orange', 'yellow'],
    walker: 'runner',
    dice: ['leaf', 'bolt'],
    towers: [
      build(-96, -28, 62, 'teal 5, cream 3, yellow 4', 'orange', 'red'),
      build(96, -28, 62, 'teal 5, cream 2, yellow 4', 'orange', 'red'),
      build(0, -12, 84, 'red 0, cream 5, yellow 6', 'blue', 'yellow'),
      build(-156, -8, 48, 'sky 1, cream 2', 'red', 'yellow'),
      build(156, -8, 48, 'sky 2, cream 1', 'red', 'yellow'),
    ],
  },
  {
    world: 'heath',
    trees: ['pink', 'violet'],
    walker: 'gatecrasher',
    dice: ['bolt', 'moon'],
    towers: [
      build(-62, -36, 52, 'sky 4, cream 2, sky 3, cream 5', 'blue', 'yellow'),
      build(62, -36, 52, 'sky 4, cream 2, sky 3, cream 5', 'blue', 'yellow'),
      build(-118, -24, 56, 'violet 5, cream 3, pink 4', 'orange', 'red'),
      build(118, -24, 56, 'violet 5, cream 2, pink 4', 'orange', 'red'),
      build(0, -12, 70, 'blue 0, cream 5, yellow 4, cream 6', 'violet', 'yellow'),
      build(-168, -6, 42, 'pink 1, cream 2', 'teal', 'red'),
      build(168, -6, 42, 'teal 2, cream 1', 'pink', 'red'),
    ],
  },
  {
    world: 'snow',
    trees: ['teal', 'sky'],
    walker: 'ghost',
    dice: ['star', 'ice'],
    towers: [
      build(-56, -38, 47, 'yellow 4, cream 2, yellow 3, cream 5, yellow 1', 'violet', 'red'),
      build(56, -38, 47, 'yellow 4, cream 2, yellow 3, cream 5, yellow 1', 'violet', 'red'),
      build(-112, -26, 52, 'sky 5, cream 3, sky 2, cream 4', 'blue', 'yellow'),
      build(112, -26, 52, 'sky 5, cream 2, sky 3, cream 4', 'blue', 'yellow'),
      build(0, -12, 60, 'red 0, cream 6, orange 5, yellow 4, cream 3', 'red', 'yellow'),
      build(-164, -6, 44, 'violet 1, cream 2, violet 3', 'pink', 'yellow'),
      build(164, -6, 44, 'violet 2, cream 1, violet 3', 'pink', 'yellow'),
    ],
  },
];

/**
 * Drawn around its own origin with its sill at y -6. The island sets it at 0, -6, which puts the
 * sill at -12, exactly the foot of the middle tower in all four castles. That tower's lowest floor
 * has 0 lit windows, leaving room for the gate.
 */
const gate =
  solid('M-22-6V-34C-22-60 22-60 22-34V-6Z', down(ramps.wood[1], ramps.wood[2]), 3, 3) +
  line('M0-52V-8', ramps.wood[3], 2.5) +
  tint('#ffd23f', oval(-6, -27, 2.8) + oval(6, -27, 2.8));
/**
 * Serves twice, as the outline of the land and as the clip for what grows on it, so a changed
 * outline keeps the growth inside the edge. The growth is laid from -240, -56 over 490 by 100 and
 * has to go on covering the whole shape.
 */
const ground = 'M-236-2C-216-40-116-52 0-52C116-52 218-40 238-2C244 26 154 44 0 44C-154 44-242 28-236-2Z';
/**
 * Its flat top at y 6 lies under the land, which is painted later.
 */
const rock = 'M-226 6C-190 60-130 50-90 84C-60 104-34 82 0 116C30 84 56 104 88 82C128 50 200 60 230 6Z';

/**
 * Painted from back to front: rock, land, growth, towers, gate, then plants. Flags are left out,
 * and whoever uses the island must paint them before it so that the roofs cover the feet of their
 * poles.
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
 * Shared by all the clips and filled while they are built. A frame number is a position in this
 * list, so entries may only be appended. A castle with five towers adds 11 pictures, so the first
 * takes frames 0 to 10 and the second starts at 11.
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
  // Has to come before the frame number is taken, which is the index of the picture just added.
  parts.push(picture(width, height, art));
  // Callers give the pivot in pixels from the picture's top left corner, while the part wants it
  // from the centre. A flag's [6, 46] on 44 by 48 becomes -16, 22, and the island's [246, 366] on
  // 492 by 500 becomes 0, 116.
  const place: SkeletonPart = { frame: parts.length - 1, x, y, pivotX: pivot[0] - width / 2, pivotY: pivot[1] - height / 2 };
  return tracks ? { ...place, tracks } : place;
};

/**
 * Length of each clip. Every track ends here on the value it had at 0, so a repeat shows no jump.
 */
const period = 4800;
/**
 * Seven keys, 800 apart, swing the width between 1.06 and 0.82. The number of steps must stay
 * even, or the last key would differ from the first. The phase is the tower's index, so neighbours
 * in the list swing against each other. As the pivot sits at the flag's origin, that side stays
 * put while the rest narrows.
 */
const wave = (phase: number): SkeletonPart['tracks'] => {
  const marks = Array.from({ length: 7 }, (_, i) => [(i * period) / 6, (i + phase) % 2 ? 0.82 : 1.06]);
  // Tracks are flat lists in which time and value take turns, hence the flattening of the pairs.
  return { scaleX: marks.flat() };
};
/**
 * A high hop and a second one of 0.4 the height, with up being negative. For 600 and 14 the part
 * is at -14 at 780, lands at 960, reaches -5.6 at 1120 and rests from 1260. To keep the times
 * rising, from must be above 0 and from + 660 below the period.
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
 * Building a clip also appends its pictures to the shared list, so all clips must be ready before
 * the skeleton is defined from both.
 */
const clips = castles.map((castle, i): SkeletonClip => {
  // The foot of the pole goes 6 below the top of the tower, where the roof hides it, because the
  // flags stand first in the list of parts.
  const flags = castle.towers.map(({ x, y, width, floors, flag: ramp }, n) =>
    part(x, y - towerTop(width, floors.length) + 6, 44, 48, at(6, 46, flag(ramp), 0.95), [6, 46], wave(n)),
  );
  const [left, right] = castle.dice;
  // Parts are listed from back to front, with the clouds last. The left die is at rest from 1260
  // and the right one starts at 2700, so they are never in the air together. The walker goes 52 to
  // the right by 2200, waits until 2400 and is back at 4600, rocking by 4 degrees about its feet
  // all the while.
  return {
    name: `league_${i}`,
    duration: period,
    parts: [
      ...flags,
      part(0, 0, 492, 500, at(246, 366, island(castle)), [246, 366]),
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

export const league = defineSkeletons('dice', { jianzhu: { pictures: parts, clips } });

// Skies are taller than any phone.
const height = 1600;
const skyColours = ['#1d56bf', '#2a72d8', '#55b0f6', '#a5e2ff', '#dff7ff', '#7cc2f7', '#4a92e6', '#3b78d6'];
/**
 * Drawn 160 lower than written, so its bottom at 1440 lands on 1600, the height of the picture. It
 * runs 20 past both sides, which keeps its ends out of sight. A paler copy 14 higher leaves a soft
 * rim along the crests.
 */
const sea =
  'M-20 770C-10 720 60 706 100 734C130 690 210 700 230 738C270 712 330 716 350 744C390 706 470 716 486 742C520 694 610 694 636 738C670 716 730 730 740 770V1440H-20Z';
/**
 * The opacity sits on the group, so a cloud fades as one piece and overlapping shapes inside it
 * don't show through each other.
 */
const faint = (x: number, y: number, size: number, opacity: number, color = '#ffffff') =>
  `<g opacity="${opacity}">${at(x, y, cloud(size, color))}</g>`;

/** Clouds above, light behind the middle, a sea of clouds below it. */
const sky = (colours = skyColours, haze = '#c9eeff') =>
  tint(down(...colours), rect(0, 0, 720, height)) +
  at(0, 160, at(-340, -140, rays(1400, '#ffffff', 16, 0.36))) +
  at(
    0,
    160,
    faint(-90, 300, 300, 0.8, haze) + faint(500, 250, 330, 0.8, haze) + faint(-60, 560, 300, 0.8) + faint(470, 590, 340, 0.8),
  ) +
  faint(420, 60, 260, 0.35) +
  at(0, 160, at(0, -14, tint('#ffffff', sea, 0.55)) + tint(down('#ffffff', '#c4e7ff', '#7dbcf5', '#4f97e8', '#3b78d6'), sea)) +
  at(0, 160, faint(40, 880, 240, 0.35) + faint(420, 900, 300, 0.3) + faint(-60, 1130, 300, 0.22) + faint(460, 1180, 280, 0.22));

/**
 * For still pictures. The offset of 6 has to match the one in the clips, or the poles would sit
 * differently here.
 */
const castleWithFlags = (castle: Castle) =>
  castle.towers.map(({ x, y, width, floors, flag: ramp }) => at(x, y - towerTop(width, floors.length) + 6, flag(ramp))).join('') +
  island(castle);

/**
 * Meant to be placed 60 lower: the pale strip then ends at 1236 + 310 + 60 = 1606, just past the
 * bottom edge at 1600.
 */
const crowd =
  at(-60, 1100, cloud(400)) +
  at(360, 1090, cloud(420)) +
  at(150, 1130, cloud(420)) +
  tint(down('#ffffff', '#c4e7ff'), rect(0, 1236, 720, 310)) +
  tilt(70, 1130, -12, dice(120, { kind: 'fire' })) +
  tilt(196, 1160, 6, dice(104, { kind: 'leaf' })) +
  tilt(520, 1118, 10, dice(122, { kind: 'ice' })) +
  tilt(414, 1166, -8, dice(100, { kind: 'star', awake: true })) +
  at(300, 1096, creature(110, 'walker')) +
  at(12, 1030, creature(92, 'gatecrasher')) +
  at(622, 1026, creature(92, 'runner'));

const gold = down('#ffffff', '#fff6b8', '#ffc021');
const logo = (say: Say) => {
  // Each word gets a row of its own, so the English name takes two and the Chinese ones take one.
  // A third row would have its baseline at about 311, below the 260 high picture.
  const rows = say('骰子王国', 'DICE KINGDOM', '骰子王國').split(' ');
  const size = rows.length > 1 ? 104 : 132;
  // All rows are written in dark first and in gold afterwards. Doing both row by row would let the
  // wide dark outline of the second row run over the gold letters of the first, as the baselines
  // are only 93.6 apart at size 104.
  const written = (color: string, outline: string, width: number) =>
    rows.map((row, i) => text(340, 20 + size + i * size * 0.9, row, size, { color, outline, width })).join('');
  return written(INK, INK, 20) + written(gold, '#c2561b', 9);
};

const duskSky = ['#4b2f9c', '#8d5bd6', '#ff9fb8', '#ffe0c2', '#f0a3c4', '#9a6bd0', '#5d45ad'];

/**
 * The halves meet on a slant from 0, 910 to 720, 690, through the middle of the picture. The three
 * strokes follow that slant and run 10 past each side to hide their ends, so moving the seam means
 * changing all five paths.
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
 * Track and bar share centre, radius and picture size, so one can lie on the other. The bar is 24
 * wide on a band of 26, leaving 1 on each side, and the dark ring of 34 shows as a rim of 4.
 */
const rankRings = {
  'rank_round_bg.png': picture(320, 320, tint('#1c2658', oval(160, 160, 136), 0.55) + ring(INK, 34) + ring('#39437d', 26)),
  'rank_round_bar.png': picture(320, 320, ring('#ffc021', 24) + ring('#fff08a', 6)),
  'down_light.png': picture(460, 460, glow(460, '#f04a58') + rays(460, '#ff8f78', 16, 0.6)),
};

const islet = (castle: Castle) => castleWithFlags(castle) + at(-290, 50, cloud(210)) + at(90, 62, cloud(220));

/** What a wide window shows beside the game, which covers the middle third. */
const surroundings =
  tint(down('#2568d2', '#55b0f6', '#a5e2ff', '#dff7ff'), rect(0, 0, 1600, 900)) +
  at(-100, -380, rays(1800, '#ffffff', 20, 0.3)) +
  faint(-40, 130, 300, 0.4) +
  faint(1330, 70, 320, 0.4) +
  faint(330, 40, 190, 0.3) +
  faint(1060, 250, 210, 0.5) +
  at(440, 330, islet(castles[3]), 0.3) +
  at(1470, 370, islet(castles[0]), 0.34) +
  at(220, 590, islet(castles[1]), 0.68) +
  at(1280, 630, islet(castles[2]), 0.62) +
  [-120, 130, 380, 960, 1190, 1400].map((x, i) => faint(x, 730 + (i % 2) * 36, 380, 0.9)).join('') +
  tint(down('#ffffff00', '#ffffff', '#ffffff'), rect(0, 830, 1600, 70));

const confetti = scatter(11, 46, (next) => {
  // Four numbers are drawn for each piece, in this order. Adding or swapping a draw shifts what
  // all later pieces get.
  const [x, y, turned, ramp] = [next() * 720, next() * height, next() * 90, next()];
  // One number picks both colour and shape: its quarter gives the colour, its place within the
  // quarter the shape. With 0.6 the index is 2, sky, and the rest of 0.1 is below 0.12, so it is a
  // star; 0.7 is sky too, but leaves 0.2 and becomes a square. The number must stay below 1, or
  // the index would run past the four colours.
  const color = ramps[(['yellow', 'pink', 'sky', 'lime'] as const)[Math.floor(ramp * 4)]][1];
  return at(x, y, tilt(0, 0, turned, tint(color, ramp % 0.25 < 0.12 ? star(4, 11, 4) : rect(-6, -6, 12, 12, 3), 0.5)));
});

/** Evening falls over the hall's sky, so that what was won shines. */
const evening =
  tint(down('#1c1f63', '#2f2f92', '#5540b8', '#8d5bd6', '#d88ad0'), rect(0, 0, 720, height)) +
  confetti +
  [-110, 380, 130].map((x, i) => faint(x, 1190 + i * 36, 440, 0.16, '#ffd9ec')).join('') +
  [-150, 400, 110].map((x, i) => faint(x, 1350 + i * 44, 500, 0.22, '#ffd9ec')).join('');

/** Phones may cut the icon of the installed page to a circle. */
const appIcon =
  tint(down('#2568d2', '#55b0f6', '#dff7ff'), rect(0, 0, 344, 344)) +
  at(-28, -28, rays(400, '#ffffff', 16, 0.3)) +
  tilt(69, 106, -8, dice(180, { kind: 'star' }));

/**
 * The pictures saved as .jpg paint their whole area, since that format has no transparency. Those
 * with words are given as functions of say, the others as finished art.
 */
export const skies = definePictures('bg', {
  'appicon.png': picture(344, 344, appIcon),
  'surroundings.jpg': picture(1600, 900, surroundings),
  'notice_head.png': picture(
    602,
    170,
    tint(down('#4aa6f4', '#c9eeff'), rect(0, 0, 602, 170, 14)) +
      faint(14, 70, 150, 0.8) +
      faint(440, 26, 140, 0.6) +
      at(301, 134, islet(castles[0]), 0.32) +
      tilt(110, 80, -10, dice(66, { kind: 'fire' })) +
      at(440, 76, creature(72, 'walker')),
  ),
  'evening.jpg': picture(720, height, evening),
  ...rankRings,
  'nbg.jpg': picture(720, height, sky()),
  'loading.jpg': picture(720, height, sky() + at(360, 960, castleWithFlags(castles[2]), 1.25) + at(0, 60, crowd)),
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
