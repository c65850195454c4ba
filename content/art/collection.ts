/*
 * Draws the pictures of the dice collection and an animation in which dice melt into a crystal.
 * The still pictures go into one atlas, where two groups are computed from lists and spread in
 * beside the single entries. The animation is a list of pictures and one clip whose parts name a
 * picture by its position in that list, so inserting or moving a picture means renumbering the
 * frames. Its tracks alternate time and value on a scale that ends at the clip's duration, and the
 * parts are timed by hand to meet one another.
 */
import { bands } from '../tables/collection';
import type { Text } from '../tables/text';
import { dice } from './dice/dice';
import type { Kind } from './dice/kinds';
import { crystal } from './diceCards';
import {
  at,
  button,
  card,
  down,
  glow,
  icon,
  metal,
  onGrid,
  oval,
  pip,
  pipGrid,
  type Ramp,
  ramps,
  rays,
  solid,
  star,
  tint,
  turn,
  words,
} from './kit';
import { defineAtlas, defineSkeletons, type Picture, picture, type SkeletonRecipe } from './recipe';

/** How a die grows by merging: one more muzzle with each pip. */
const pips = Object.fromEntries(
  [2, 3, 4, 5, 6, 7].map((count) => {
    // Counts 2 to 6 show that many pips, and 7 stands for the last step, which shows a single star
    // instead.
    const lamps = count < 7 ? pipGrid(count, 14, 14, pip('yellow')) : solid(star(8, 21, 13), metal('yellow'), 2, 1);
    // The point 30, 28 is the middle of the card's face: the card spans 2 to 58, and its thickness
    // of 5 at the bottom moves the visual centre up.
    const art = at(3, 2, card(54, 56, 'red', { r: 15, thickness: 5 })) + at(30, 28, lamps);
    // The name counts the steps and not the pips: two pips give start_point_1.png and the star
    // gives start_point_6.png.
    return [`start_point_${count - 1}.png`, picture(60, 60, art)];
  }),
);

const small = (sign: string) => picture(40, 40, button(40, 40, { tone: 'blue' }) + at(9, 6, icon(22, sign)));
/**
 * Drawn around 0,0, so it is placed by its centre at 20, 17, whereas icons are placed by their
 * upper left corner.
 */
const minus = solid('M-9-3H9V3H-9Z', '#ffffff', 2, 1);

/** The background of a tag on a codex entry. */
const tag = (ramp: Ramp) => picture(60, 36, card(60, 36, ramp, { r: 11, thickness: 4 }));

const groupTitle = (ramp: Ramp, name: Text) =>
  picture(622, 64, (say) => card(622, 64, ramp, { r: 16, thickness: 6 }) + words(say, name, 311, 40, 560, 30));
/**
 * Matched by index to bands.versus, so it needs a ramp for each heading there. The first heading
 * becomes dtitle_0_1.png on stone.
 */
const leagueRamps: Ramp[] = ['stone', 'yellow', 'sky', 'violet'];

/** Headings over the recommended line-ups of each league and for co-op. */
const groupTitles = {
  ...Object.fromEntries(bands.versus.map((name, i) => [`dtitle_0_${i + 1}.png`, groupTitle(leagueRamps[i], name)])),
  'dtitle_2_1.png': groupTitle('green', ['合作阵容', 'For co-op', '合作陣容']),
};

export const collection = defineAtlas('diceres', {
  'bq_leixing.png': tag('violet'),
  'bq_shuxing.png': tag('teal'),
  ...pips,
  'arrow.png': picture(
    70,
    70,
    onGrid(70, (w) => turn(90, solid('M0-46L42 0H19V44H-19V0H-42Z', down('#ffe566', '#ffa913'), w, 3))),
  ),
  'btnshare.png': picture(50, 50, button(50, 50, { tone: 'blue' }) + at(10, 6, icon(30, 'send'))),
  'btnexchange.png': picture(50, 50, button(50, 50, { tone: 'blue' }) + at(8, 4, icon(34, 'shop'))),
  'btnbag.png': picture(50, 50, button(50, 50, { tone: 'blue' }) + at(8, 5, crystal(34))),
  ...groupTitles,
  'btnback.png': picture(64, 64, button(64, 64, { tone: 'blue' }) + at(13, 8, icon(38, 'back'))),
  'btnplus.png': small('plus'),
  'btnminus.png': picture(40, 40, button(40, 40, { tone: 'blue' }) + at(20, 17, minus)),
});

/**
 * Moves 0,0 to the middle of the picture. Art that starts at its corner has to be pulled back by
 * half its size first, as crystal(130) is by -65.
 */
const centred = (size: number, art: string): Picture => picture(size, size, at(size / 2, size / 2, art));
/**
 * Painted from back to front: the bowl hides the upper ends of the legs, the rim hides the bowl's
 * open edge, and the green brew lies inside the rim.
 */
const cauldron = centred(
  320,
  tint('#2b2f5e', oval(0, 118, 110, 16), 0.25) +
    solid('M-70 96L-84 126H-58L-46 104ZM70 96L84 126H58L46 104Z', metal('night'), 4, 4) +
    solid('M-118-20C-130 40-96 112 0 112C96 112 130 40 118-20Z', metal('violet'), 5, 8) +
    solid(oval(0, -22, 122, 30), down(ramps.violet[1], ramps.violet[2]), 5, 5) +
    tint(ramps.green[1], oval(0, -22, 98, 19)) +
    tint('#ffffff', oval(-34, -27, 16, 5) + oval(20, -17, 9, 3), 0.7),
);
/**
 * Feeds both the pictures and the falling parts. The dice must stay last in the pictures, after
 * the five others, because die i is looked up as frame 5 + i.
 */
const melted: Kind[] = ['heart', 'dragon', 'moon'];

/** Dice fall into the cauldron, and a crystal rises from it. */
const smelting: SkeletonRecipe = {
  pictures: [
    picture(420, 420, rays(420, ramps.sky[0], 16, 0.85)),
    cauldron,
    centred(160, at(-65, -65, crystal(130))),
    centred(40, tint(ramps.sky[0], star(4, 19, 5)) + tint('#ffffff', star(4, 12, 3.5))),
    picture(260, 260, glow(260, '#d9f7ff')),
    ...melted.map((kind) => centred(110, at(-38, -34, dice(76, { kind })))),
  ],
  clips: [
    {
      name: 'newAnimation',
      duration: 2400,
      parts: [
        {
          frame: 0,
          x: 0,
          y: -130,
          tracks: {
            alpha: [0, 0, 1300, 0, 1600, 0.9, 2400, 0.9],
            rotation: [0, 0, 2400, 70],
            scaleX: [1300, 0.4, 1700, 1.1],
            scaleY: [1300, 0.4, 1700, 1.1],
          },
        },
        ...melted.map((_, i) => {
          // The dice start at 200, 430 and 660 and land 380 later, at 580, 810 and 1040. The
          // cauldron's scale tracks start a squash at exactly these times, so a change here has to
          // be repeated there.
          const start = 200 + i * 230;
          // The alpha jumps from 0 to 1 within one unit of time, so a die is hidden until it
          // falls, and it fades during the last 10 of its fall. The middle die drops straight at x
          // 0, the others 46 to either side.
          return {
            frame: 5 + i,
            x: (i - 1) * 46,
            y: 40,
            tracks: {
              y: [start, -330, start + 380, 0],
              rotation: [start, -60 + i * 60, start + 380, 60 - i * 60],
              alpha: [start - 1, 0, start, 1, start + 370, 1, start + 380, 0],
            },
          };
        }),
        {
          frame: 1,
          x: 0,
          y: 100,
          tracks: {
            scaleX: [
              0, 0, 180, 1.08, 260, 1, 580, 1, 640, 1.06, 720, 1, 810, 1.06, 900, 1, 1040, 1.07, 1250, 0.92, 1380, 1.12, 1550, 1,
            ],
            scaleY: [
              0, 0, 180, 1.08, 260, 1, 580, 1, 640, 0.94, 720, 1, 810, 0.94, 900, 1, 1040, 0.93, 1250, 1.1, 1380, 0.9, 1550, 1,
            ],
          },
        },
        {
          frame: 4,
          x: 0,
          y: 60,
          tracks: { alpha: [1250, 0, 1350, 1, 1800, 0], scaleX: [1250, 0.5, 1500, 2], scaleY: [1250, 0.5, 1500, 2] },
        },
        {
          frame: 2,
          x: 0,
          y: -130,
          tracks: {
            y: [1320, 200, 1650, -14, 1800, 0],
            alpha: [1319, 0, 1320, 1],
            scaleX: [1320, 0.4, 1700, 1.25, 1850, 1.1],
            scaleY: [1320, 0.4, 1700, 1.25, 1850, 1.1],
          },
        },
        ...Array.from({ length: 12 }, (_, i) => {
          // A step of 2.4 radians is about 137.5 degrees, close to the golden angle, so the twelve
          // sparks spread around the circle without lining up.
          const angle = i * 2.4;
          // Sparks leave in four waves at 1340, 1390, 1440 and 1490. The last one fades out at
          // 2110, before the clip ends at 2400.
          const start = 1340 + (i % 4) * 50;
          // The end point on a circle of radius 210, in whole numbers: spark 0 flies to 210, 0 and
          // spark 1 to -155, 142.
          const way = [Math.cos(angle), Math.sin(angle)].map((part) => Math.round(part * 210));
          return {
            frame: 3,
            x: 0,
            y: -130,
            tracks: {
              x: [start, 0, start + 620, way[0]],
              y: [start, 0, start + 620, way[1]],
              alpha: [start - 1, 0, start, 1, start + 400, 1, start + 620, 0],
            },
          };
        }),
      ],
    },
  ],
};
export const smeltingSkeletons = defineSkeletons('dice', { ronglian: smelting }, { scale: 1 });
