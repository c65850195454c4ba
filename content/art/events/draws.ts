// The fair: booths of all draws, with their prizes, tickets and cards.

import type { Text } from '../../tables/text';
import {
  at,
  card,
  chest,
  clip,
  down,
  fill,
  glow,
  gold,
  INK,
  icon,
  line,
  metal,
  mirror,
  onGrid,
  oval,
  plant,
  plate,
  type Ramp,
  radial,
  radiate,
  ramps,
  rays,
  rect,
  ring,
  scatter,
  solid,
  stamp,
  text,
  tilt,
  tint,
  turn,
} from '../kit';
import { box, cake, die, monster, type Prop, scene, sign } from '../props';
import { defineAtlas, definePictures, picture } from '../recipe';
import {
  awning,
  backdrop,
  balloon,
  booth,
  bunting,
  confetti,
  fairyLights,
  lanterns,
  moon,
  stalactites,
  stars,
  strung,
  times,
  vines,
} from './fair';

/**
 * Shared by the cat and by paw.png, which is a picture of its own, so that the paw matches the
 * body.
 */
const fur = down('#ffffff', '#ffeeda');

/** The lucky cat, without the paw that it waves. */
const cat =
  (ramp: Ramp): Prop =>
  (size) =>
    onGrid(size, (w) => {
      // Only the two middle tones are taken, and only the collar wears them; fur, bell and face
      // keep their colours whatever the ramp.
      const [, light, base] = ramps[ramp];
      // Just the right ear, which mirror turns into a pair. The ears are drawn before the head, so
      // the head covers their lower ends.
      const ear = 'M10-34L32-48L34-20Z';
      return (
        solid('M-30 46C-40 16-26-2 0-2C26-2 40 16 30 46Z', fur, w, 4) +
        solid(mirror(ear), fur, w * 0.8) +
        tint(ramps.pink[1], mirror('M17-33L28-41L29-27Z')) +
        solid('M-34-16C-36-38-16-42 0-42C16-42 36-38 34-16C34 2 16 8 0 8C-16 8-34 2-34-16Z', fur, w, 4) +
        line('M-20-18C-17-23-11-23-8-18M8-18C11-23 17-23 20-18', INK, 3.4) +
        tint(ramps.pink[2], 'M-4-12H4L0-7Z') +
        line('M0-7V-4M-7-4C-4 0 0 0 0-4C0 0 4 0 7-4', INK, 2.6) +
        line('M-38-14L-26-12M-38-4L-26-7M38-14L26-12M38-4L26-7', INK, 1.8, 0.7) +
        tint(ramps.pink[1], oval(-21, -9, 5, 3) + oval(21, -9, 5, 3), 0.8) +
        solid('M-26 4C-12 14 12 14 26 4L24 12C10 20-10 20-24 12Z', down(light, base), w * 0.7) +
        solid(oval(0, 17, 6), gold, w * 0.7) +
        solid(oval(0, 32, 15, 12), gold, w * 0.8) +
        tint('#d98410', rect(-5, 27, 10, 10, 3)) +
        tint('#fff3a6', oval(-6, 26, 3, 2))
      );
    });

/** A carp that leaps to the right. */
const carp =
  (ramp: Ramp): Prop =>
  (size) =>
    onGrid(size, (w) => {
      // All four tones are used, so the ramp recolours everything but the eye and mouth. The tail
      // and back fin come before the body, which hides their roots; the lower fin comes after it
      // and lies on top.
      const [glowing, light, base, deep] = ramps[ramp];
      return (
        solid('M-26 6C-44-6-50-24-44-34C-36-32-30-20-20-10C-30 10-44 26-48 24C-50 14-42 8-26 6Z', down(light, base), w) +
        solid('M-2-18C2-36 18-40 26-34C22-28 20-22 20-14Z', down(light, deep), w * 0.8) +
        solid('M-28 4C-18-20 14-28 36-12C46-4 48 4 46 10C32 30-10 32-28 4Z', down(glowing, light, base), w, 4) +
        line('M-12-4C-8 2-8 8-12 14M2-8C6 0 6 10 2 18M14-10C18-2 18 8 14 16', deep, 2.4, 0.5) +
        solid('M8 16C4 30-6 34-12 32C-8 26-6 20-4 16Z', down(light, base), w * 0.8) +
        tint('#ffffff', oval(32, -1, 6.5)) +
        tint(INK, oval(33.5, 0, 3.6)) +
        tint('#ffffff', oval(32.4, -1.6, 1.3)) +
        line('M45 10C41 13 38 13 36 12', INK, 2.4)
      );
    });

/** A present with a question on it. */
const present =
  (ramp: Ramp): Prop =>
  (size) =>
    onGrid(size, (w) => {
      // The box starts at y -14 and the lid ends at -8, so they overlap by 6. Of the dark strip
      // from -14 to -5 only the last 3 units show, as the lid's shadow. The ribbon stays yellow in
      // every ramp.
      const [glowing, light, base, deep] = ramps[ramp];
      return (
        solid(rect(-38, -14, 76, 58, 9), down(light, base), w, 4) +
        tint(deep, rect(-38, -14, 76, 9), 0.4) +
        solid(rect(-44, -30, 88, 22, 7), down(glowing, light), w, 3) +
        solid(rect(-9, -30, 18, 74, 2), metal('yellow'), w * 0.6, 2) +
        solid(mirror('M2-30C12-50 36-50 32-36C28-30 14-28 2-30Z'), metal('yellow'), w * 0.8, 2) +
        text(0, 28, '?', 40, { outline: deep, width: 4 })
      );
    });

/** A sun-like burst behind an open present. */
const opened = (size: number) =>
  glow(size, '#fff3a6') +
  at(size / 2, size / 2, tint(radial('#fffbd0', '#ffe56600'), radiate(12, `M0 0L-7-${size / 2}H7Z`), 0.8));

/** Bulbs around a square, every other one lit. */
const bulbs = (size: number, lit: number, ramp: Ramp) => {
  // Bulbs for each side, 56 in all. The number has to be even: the last bulb of a side is then an
  // odd step and the next side starts with an even one, so the pattern still alternates around the
  // corners.
  const count = 14;
  // Rows run 11 pixels in from the edge. For 582 the gap is 560 / 14 = 40, and a side's last bulb
  // is at 11 + 13 * 40 = 531. The corner at 571 belongs to the next side, so no spot is used
  // twice.
  const gap = (size - 22) / count;
  const spots = Array.from({ length: count }, (_, i) => i).flatMap((i) => [
    [11 + i * gap, 11],
    [size - 11, 11 + i * gap],
    [size - 11 - i * gap, size - 11],
    [11, size - 11 - i * gap],
  ]);
  // The list holds four spots per step, one for each side, so dividing the index by 4 gives the
  // step. Spots 0 to 3 are step 0 and glow when lit is 0; spots 4 to 7 are step 1 and glow when
  // lit is 1. Each picture lights 28 bulbs.
  const bulb = ([x, y]: number[], i: number) =>
    Math.floor(i / 4) % 2 === lit
      ? tint(radial('#fff7b0', '#ffe56600'), oval(x, y, 13)) +
        tint('#fff7b0', oval(x, y, 6.5)) +
        tint('#ffffff', oval(x - 1.5, y - 2, 2.5))
      : '';
  // Only the picture for lit 0 holds the ring and the dark bulbs. The one for lit 1 has nothing
  // but its glowing bulbs, so it needs the other beneath it to show a full frame.
  const frame = lit
    ? ''
    : ring(size, size, ramps[ramp][3], 22, 15) + tint(INK, spots.map(([x, y]) => oval(x, y, 6.5)).join(''), 0.5);
  return picture(size, size, frame + spots.map(bulb).join(''));
};

/** Burns on a wall; 0,0 is where the flame begins. */
const torch =
  at(-110, -130, glow(220, ramps.orange[1], 0.7)) +
  solid('M-9 4H9L5 70H-5Z', metal('wood'), 3, 2) +
  solid('M0-58C8-38 24-30 20-12C18 4-18 4-20-12C-22-24-12-28-10-38C-4-36 0-44 0-58Z', metal('orange'), 3, 3) +
  tint(ramps.yellow[1], 'M0-30C12-16 12-2 0-2C-12-2-12-16 0-30Z') +
  solid('M-20-4H20L13 14H-13Z', metal('stone'), 3, 2);

/**
 * Each row gives a place across, a size and a prop. It shares the origin of the cave, which adds
 * it without moving it, so the places are measured from the middle of the ground.
 */
const hoard = scene(
  [-150, 62, sign('gem')],
  [150, 58, sign('coin')],
  [-84, 96, box('golden')],
  [88, 92, box('diamond')],
  [0, 124, box('king', true)],
);

/** A cave with a hoard in torchlight; 0,0 is the middle of its ground. */
const cave =
  solid('M-330 0C-320-70-270-96-230-140C-160-186-70-176 0-186C80-176 160-186 230-140C270-96 320-70 330 0Z', metal('coal'), 3, 6) +
  solid('M-212 0C-204-110-130-156 0-158C130-156 204-110 212 0Z', down(ramps.moss[3], ramps.night[3]), 3, 2) +
  tint(radial('#ffe566ee', '#ffb54d77', '#ffb54d00'), oval(0, -56, 200, 96)) +
  hoard +
  [-250, 250].map((x) => at(x, -70, torch, 0.7)).join('') +
  tint(ramps.coal[3], oval(0, 2, 332, 8));

/** A round basin of stones; 0,0 is the middle of its water. */
const well =
  tint(metal('grass'), oval(0, 92, 400, 78)) +
  at(-330, -10, plant(110, 'bush')) +
  at(222, -4, plant(104, 'bush', { ramp: 'lime' })) +
  solid('M-236 0V70A236 56 0 0 0 236 70V0Z', metal('stone'), 4, 6) +
  line(
    `M-236 36A236 56 0 0 0 236 36${times(9, (i) => `M${i * 50 - 200} ${56 * Math.sqrt(1 - ((i * 50 - 200) / 236) ** 2) + (i % 2) * 35}v35`)}`,
    ramps.stone[3],
    3,
    0.6,
  ) +
  solid(oval(0, 0, 248, 60), metal('frost'), 4, 4) +
  solid(oval(0, -2, 208, 42), radial(...ramps.sky.slice(0, 3)), 3, 1) +
  line('M-150 0q40 20 110 22M150-6q-30-18-90-20M-50-4q50 16 100 0', '#ffffff', 3.5, 0.7) +
  tint(down(`${ramps.sky[0]}00`, `${ramps.sky[0]}88`), 'M-208-2L-290-230H290L208-2A208 42 0 0 1-208-2Z') +
  at(-286, 70, plant(56, 'mushroom', { ramp: 'red' })) +
  at(238, 76, icon(50, 'flower'));

/**
 * The outline starts and closes at 0,0, the notch of the leaf, so x and y place the notch and
 * scaling leaves it there. The two leaves in pond lie below the nearer wave, which starts at 152.
 */
const lily = (x: number, y: number, scale: number) =>
  at(x, y, solid('M0 0L30-12C50 16-44 28-42 0C-40-14-6-20 16-16Z', metal('green'), 2.6, 2), scale);
/** Water up to the name, and bubbles all the way down. */
const pond = (ramp: Ramp) =>
  [126, 152]
    .map((y, row) =>
      solid(`M${-row * 34} ${y}${times(11, () => 'q34 24 68 0')}V1200H-34Z`, down(...ramps[ramp].slice(1 + row)), 2.6, 2),
    )
    .join('') +
  scatter(5, 40, (next) => tint('#ffffff', oval(next() * 680, 200 + next() * 860, 3 + next() * 7), 0.16)) +
  lily(56, 176, 0.8) +
  lily(626, 166, 0.9);
/**
 * The carps are centred on -160, 0 and 160: 54 is half of 108, and 74 is half of 148. The outer
 * two turn 34 degrees around their own middles, in opposite directions, which makes the three
 * follow an arc.
 */
const leaping = (left: Ramp, middle: Ramp, right: Ramp) =>
  tilt(-160, -56, -34, at(-54, -54, carp(left)(108))) +
  at(-74, -146, carp(middle)(148)) +
  tilt(160, -56, 34, at(-54, -54, carp(right)(108)));

/**
 * The two cat booths differ only in name and ramp, and the ramp also reaches the cat's collar. The
 * wells are x, y, width and height: the upper one ends at 398 + 142 = 540, which leaves 16 pixels
 * before the next.
 */
const catBooth = (ramp: Ramp, name: Text) =>
  booth({
    name,
    height: 1000,
    ramp,
    top: 350,
    roof: lanterns('red', 'yellow'),
    sky: at(140, 10, glow(400, ramps.yellow[1], 0.7)),
    scene: scene(
      [-236, 70, sign('coin')],
      [236, 70, sign('coin')],
      [-170, 96, sign('gem')],
      [176, 96, sign('gem')],
      [0, 270, cat(ramp)],
    ),
    wells: [
      [40, 398, 600, 142],
      [40, 556, 600, 160],
    ],
  });

/**
 * The strip under the name that four booths share, with 40 pixels free on both sides of a picture
 * 680 wide. The written type keeps it at exactly four numbers; without it the compiler would infer
 * a list of any length.
 */
const counter: [number, number, number, number] = [40, 232, 600, 42];

/**
 * The left half only. It begins at x -10 so that its outer edge lies outside the picture, and
 * cardTable flips it for the right side, where x becomes 720 - x.
 */
const curtain =
  solid('M-10-170H150C140-40 110 110 26 190C40 300 30 500-10 560Z', metal('red'), 4, 6) +
  line('M40-160C40-20 30 90 10 170M96-160C90-30 66 90 22 180', ramps.red[3], 5, 0.5) +
  solid(rect(-14, 178, 56, 20, 10), gold, 3, 2);
/**
 * Layers go from back to front: the table is drawn after the curtains and covers them from y 128
 * down, though they hang to 560. It is wider than the 720 pixels of the picture, which keeps its
 * side edges out of sight. The pattern on the cloth has 5 columns, 135 apart, and 12 rows, 100
 * apart.
 */
const cardTable = backdrop(
  down(ramps.plum[3], ramps.plum[2], ramps.plum[3]),
  stars(720, 400) +
    curtain +
    `<g transform="translate(720 0) scale(-1 1)">${curtain}</g>` +
    solid(rect(-4, 128, 728, 1400, 70), metal('wood'), 4, 6) +
    tint(radial(ramps.teal[2], ramps.teal[3]), rect(14, 146, 692, 1400, 54)) +
    tint(
      ramps.teal[0],
      times(60, (i) => at(90 + (i % 5) * 135, 220 + Math.floor(i / 5) * 100, turn(45, rect(-9, -9, 18, 18, 4)))),
      0.1,
    ) +
    strung(12, () => at(-22, -13, glow(44, ramps.yellow[1])) + solid(oval(0, 9, 7, 9), gold, 2, 1), { right: 720, y: -90 }),
);

/**
 * 28 rows of 7 bricks, from y -160 to 1456. The opacity steps between 0.1 and 0.24 by index, not
 * by chance, so the wall comes out the same each time.
 */
const bricks = times(28 * 7, (i) => {
  // Odd rows move left by half a step. Brick 9 is column 2 of row 1, so it lies at x 2 * 124 - 62
  // = 186 and y 58 - 160 = -102. The last brick of an odd row still ends at 798, beyond the right
  // edge at 720.
  const row = Math.floor(i / 7);
  return tint(ramps.night[1], rect((i % 7) * 124 - (row % 2) * 62, row * 58 - 160, 116, 50, 9), 0.1 + ((i * 7) % 5) * 0.035);
});
/**
 * The floor starts at y 1150 and is drawn over the arch, whose feet end at 1160, so no gap shows
 * between them. The torches hang at 46 and 674, equally far from both sides, and their handles end
 * at 1110, above the floor.
 */
const vault = backdrop(
  down(ramps.moss[3], ramps.night[3], ramps.coal[3]),
  bricks +
    solid('M18 1160V300C18 110 702 110 702 300V1160Z', metal('iris'), 4, 6) +
    solid('M40 1160V306C40 140 680 140 680 306V1160Z', down(ramps.moss[3], ramps.night[3]), 3, 2) +
    solid(rect(-10, 1150, 740, 320), metal('coal'), 4, 4) +
    line('M0 1214H720M0 1310H720M130 1152L96 1214M590 1152L624 1214M250 1214L226 1310M470 1214L494 1310', ramps.coal[3], 4, 0.7) +
    [46, 674].map((x) => at(x, 1040, torch)).join('') +
    at(110, 1230, scene([-40, 110, box('golden', true)], [40, 48, sign('coin')])) +
    at(620, 1230, scene([0, 130, monster('digger')])),
);

/**
 * Wells are given in the picture's own pixels, so a change of height or a moved well has to be
 * checked against the others: in the treasure hunt they end at 886 and 1136 of 1170. Each pair of
 * light pictures uses the ramp of its wheel's booth. The mystery boxes get a dark panel through
 * sky instead of wells. The lucky dice are three scenes of one prop each, so that the outer two
 * can be tilted on their own.
 */
export const drawBooths = definePictures('bg', {
  'caristams_roundtable_bg.png': booth({
    name: ['欢乐大转盘', 'Wheel of Joy', '歡樂大轉盤'],
    height: 1110,
    ramp: 'violet',
    roof: awning('pink'),
    scene: scene([-150, 100, die('star')], [0, 108, monster('conjurer')], [150, 104, box('royal')]),
    wells: [counter],
  }),
  'midaut_light_1.png': bulbs(582, 0, 'violet'),
  'midaut_light_2.png': bulbs(582, 1, 'violet'),
  'year_turn_bg.png': booth({
    name: ['周年庆转盘', 'Anniversary Wheel', '週年慶轉盤'],
    height: 1030,
    ramp: 'red',
    roof: bunting,
    scene: scene(
      [-196, 104, balloon('sky')],
      [-136, 118, balloon('yellow')],
      [196, 104, balloon('pink')],
      [136, 118, balloon('green')],
      [0, 146, cake],
    ),
    wells: [counter],
  }),
  'yeal_ligth1.png': bulbs(582, 0, 'red'),
  'yeal_ligth2.png': bulbs(582, 1, 'red'),
  'wish_bg.png': booth({
    name: ['幸运许愿池', 'Wishing Well', '幸運許願池'],
    height: 1060,
    ramp: 'teal',
    roof: vines,
    sky: stars(680, 600) + at(340, 580, well),
    scene: scene([-140, 96, die('leaf')], [0, 126, monster('shroom')], [140, 96, die('moon')]),
    wells: [counter, [34, 836, 612, 76]],
  }),
  'wish_choise_bg.png': booth({
    name: ['幸运抽奖', 'Lucky Draw', '幸運抽獎'],
    height: 820,
    ramp: 'sky',
    roof: vines,
    scene: scene([-130, 96, sign('clover')], [0, 126, present('pink')], [130, 96, sign('clover')]),
    wells: [[36, 240, 608, 430]],
  }),
  'blind_box_bg.png': booth({
    name: ['幸运盲盒', 'Mystery Boxes', '幸運盲盒'],
    height: 1130,
    ramp: 'pink',
    roof: awning('sky'),
    sky: confetti + tint(ramps.plum[3], rect(28, 232, 624, 672, 20), 0.7),
    scene: scene([-150, 100, present('sky')], [0, 116, monster('carrier')], [150, 100, present('green')]),
  }),
  'fortunecat_bg.png': catBooth('red', ['幸运电磁猫', 'Fortune Cat', '幸運電磁貓']),
  'fortunecat1_bg.png': catBooth('blue', ['新手电磁猫', 'Beginner’s Fortune Cat', '新手電磁貓']),
  'secret_setting.png': booth({
    name: ['秘境探宝', 'Treasure Hunt', '秘境探寶'],
    height: 1170,
    ramp: 'heather',
    roof: stalactites,
    sky: stars(680, 420) + at(340, 516, cave),
    scene: scene([-150, 96, sign('map')], [0, 118, monster('digger')]) + at(150, -52, torch, 0.8),
    wells: [counter, [30, 690, 620, 196], [30, 900, 620, 236]],
  }),
  'lucky_charm_bg.png': booth({
    name: ['幸运锦鲤', 'Lucky Carp', '幸運錦鯉'],
    height: 1080,
    ramp: 'orange',
    roof: '',
    sky: at(190, -50, glow(300, ramps.yellow[0])) + pond('sky'),
    scene: leaping('red', 'orange', 'yellow'),
    wells: [
      [34, 320, 612, 280],
      [34, 630, 612, 420],
    ],
  }),
  'new_lucky_charm_bg.png': booth({
    name: ['新幸运锦鲤', 'New Lucky Carp', '新幸運錦鯉'],
    height: 1130,
    ramp: 'night',
    roof: '',
    sky: stars(680, 130) + at(586, 72, moon(70)) + pond('blue'),
    scene: leaping('violet', 'yellow', 'sky'),
    wells: [[34, 696, 612, 374]],
  }),
  'lukcy_dice_bg.png': booth({
    name: ['幸运骰子', 'Lucky Dice', '幸運骰子'],
    height: 1130,
    ramp: 'green',
    roof: fairyLights,
    scene:
      tilt(-140, 0, -12, scene([0, 98, die('fire')])) +
      scene([0, 116, die('star')]) +
      tilt(140, 0, 12, scene([0, 98, die('ice')])),
    wells: [
      [34, 320, 612, 150],
      [34, 540, 612, 150],
      [34, 730, 612, 370],
    ],
  }),
  'card_table.jpg': cardTable,
  'palace_vault.jpg': vault,
});

/**
 * Returns two entries under the names it is given, ready to be spread into an atlas. Size and
 * label strip are the same in both, so the lit cell can take the place of the plain one without a
 * jump. Only the plain strip follows the ramp; the lit cell is yellow and orange on every wheel.
 */
const cells = (ramp: Ramp, [plain, lit]: [string, string]) => ({
  [plain]: picture(
    130,
    130,
    card(130, 130, 'cream', { r: 20, thickness: 7 }) + tint(ramps[ramp][2], rect(9, 80, 112, 38, 9), 0.85),
  ),
  [lit]: picture(
    130,
    130,
    card(130, 130, 'yellow', { r: 20, thickness: 7 }) +
      clip(rect(6, 7, 118, 112, 15), at(-35, -35, rays(200, '#ffffff', 14, 0.8))) +
      tint(ramps.orange[3], rect(9, 80, 112, 38, 9), 0.8),
  ),
});
/** Shown in the middle of a wheel until something is won. */
const wheelHub = (ramp: Ramp, prop: Prop) =>
  picture(266, 266, glow(266, ramps[ramp][1], 0.8) + at(3, 3, rays(260, '#ffffff', 14, 0.5)) + at(53, 48, prop(160)));
/**
 * Violet matches the booth and bulbs of this wheel, so change all of them together.
 */
export const roundTable = defineAtlas('caristamsroundtable', {
  ...cells('violet', ['item_bg.png', 'item_bg_1.png']),
  'lucky_txt.png': wheelHub('violet', present('pink')),
});
/**
 * Repeats lucky_txt.png from the other wheel, but under another atlas name. The cake is a prop
 * already and is passed as it is, while present needs a ramp before it becomes one.
 */
export const yearTurntable = defineAtlas('yearturntable', {
  ...cells('red', ['reward_bg.png', 'reward_bg_1.png']),
  'lucky_txt.png': wheelHub('red', cake),
});

/**
 * One picture used in three atlases under three names, so a change here shows on the wishing well,
 * the mystery boxes and the treasure hunt alike.
 */
const sale = picture(60, 34, (say) => card(60, 34, 'red', { r: 11, thickness: 4 }) + text(30, 22, say('折扣', 'SALE'), 17));

/**
 * The closed and the selected present have the same size and place, so only the glow and the
 * wrapping change when one replaces the other. The bubble's fill is faint in the middle and
 * stronger at the rim, which lets what is behind it show through. One plate goes with two fills of
 * its size, red and yellow.
 */
export const wishWell = defineAtlas('wish', {
  'wish_no_open.png': picture(160, 160, at(5, 5, present('pink')(150))),
  'wish_selected.png': picture(160, 160, glow(160, '#fff3a6') + at(5, 5, present('yellow')(150))),
  'wish_five.png': sale,
  'wish_open.png': picture(160, 160, opened(160)),
  'bubble.png': picture(
    190,
    190,
    tint(radial('#ffffff11', '#ffffff22', `${ramps.sky[0]}aa`), oval(95, 95, 92)) +
      line('M26 76Q36 36 76 24', '#ffffff', 7, 0.85),
  ),
  'prograss_red.png': picture(400, 36, plate(400, 36)),
  'prograss_red$bar.png': picture(400, 36, fill(400, 36, 'red')),
  'prograss_yellow$bar.png': picture(400, 36, fill(400, 36, 'yellow')),
});

/**
 * The position is the number in the file name, box_0 orange to box_4 red, so add new colours at
 * the end.
 */
const wrappings: Ramp[] = ['orange', 'sky', 'green', 'violet', 'red'];
/**
 * A present of 212 in a picture of 220 has 4 pixels free at each side and sits flush with the
 * bottom, since 8 + 212 = 220.
 */
export const blindBox = defineAtlas('blindbox', {
  ...Object.fromEntries(wrappings.map((ramp, i) => [`box_${i}.png`, picture(220, 220, at(4, 8, present(ramp)(212)))])),
  'light.png': picture(140, 140, opened(140)),
  'zhekou.png': sale,
  'shelf.png': picture(200, 26, solid(rect(10, 3, 180, 18, 6), metal('wood'), 3, 2)),
});

/**
 * Unlike the cat, the paw is drawn directly in pixels and not by onGrid, so another size means a
 * new path or a scale. The pale field on the number plate has 10 pixels of yellow at either side.
 */
export const fortuneCat = defineAtlas('fortunecat', {
  'catnum_bg.png': picture(
    88,
    118,
    card(88, 118, 'yellow', { r: 18, thickness: 7 }) + tint(down('#fff6e0', '#ffffff', '#fff0d0'), rect(10, 12, 68, 88, 10)),
  ),
  'paw.png': picture(
    70,
    130,
    solid('M14 112C8 80 10 56 8 36C6 0 64 0 62 36C60 60 58 84 48 114C42 128 18 128 14 112Z', fur, 5, 6) +
      tint(ramps.pink[1], oval(35, 44, 12, 10) + oval(20, 29, 5) + oval(35, 22, 5) + oval(50, 29, 5)),
  ),
});

/**
 * One design for cards of different shape. The rays are twice as wide as the card is high and
 * centred on it, so they reach into all corners.
 */
const cardBack = (width: number, height: number, ramp: Ramp, sign: string) => {
  // The sign takes 62 percent of the shorter side, so it fits upright and wide cards. On 200 x 236
  // that is 124, placed at 38,53; the 6 taken from the height lifts it to the middle of the face,
  // above the card's thick lower edge.
  const side = Math.min(width, height) * 0.62;
  return picture(
    width,
    height,
    card(width, height, ramp, { r: 18, thickness: 7 }) +
      clip(
        rect(8, 9, width - 16, height - 24, 12),
        at(width / 2 - height, -height / 2, rays(height * 2, ramps[ramp][0], 16, 0.45)),
      ) +
      `<g fill="none" stroke="${ramps[ramp][0]}" stroke-width="3" opacity=".7">${rect(13, 14, width - 26, height - 34, 10)}</g>` +
      at((width - side) / 2, (height - 6 - side) / 2, icon(side, sign)),
  );
};

/**
 * Both backs come from cardBack and differ in size, ramp and sign only.
 */
export const palaceCards = defineAtlas('underground', {
  'cardbackbg_l.png': cardBack(200, 236, 'dune', 'pickaxe'),
  'lucky_brand.png': cardBack(157, 206, 'red', 'clover'),
  'old_box.png': picture(72, 72, at(3, 3, chest(66, { tier: 'royal' }))),
});

/**
 * Holds just the shared sale tag; the cave itself is among the booths.
 */
export const hunt = defineAtlas('seekingtreasures', {
  'discount.png': sale,
});

/**
 * The shape is laid down twice: full size in the deepest tone, then moved by 3,2 and shrunk to
 * 0.99. The face thus spans about 3 to 587 of 590 pixels, and the dark copy shows around it as a
 * rim.
 */
const ticket = (ramp: Ramp) => {
  // Each tone has one part: the lightest for the dashed line, the middle two for the face, the
  // deepest for the rim.
  const [light, mid, base, deep] = ramps[ramp];
  // The two arcs of radius 10, from x 138 to 158 at top and bottom, bite into the paper because
  // their sweep flag is 0; with 1 they would bulge outward. The dashed line at 148 runs between
  // their middles, so move all three together.
  const paper = 'M12 0H138A10 10 0 0 0 158 0H578Q590 0 590 12V78Q590 90 578 90H158A10 10 0 0 0 138 90H12Q0 90 0 78V12Q0 0 12 0Z';
  return picture(
    590,
    92,
    tint(deep, paper) + at(3, 2, solid(paper, down(mid, base), 0, 3), 0.99) + line('M148 16V76', light, 3, 0.9, '7 7'),
  );
};
/**
 * Both carp draws spread these into their atlases and so share names and pictures. The lucky dice
 * have smaller stamps of their own.
 */
const stamps = {
  'prize.png': picture(104, 74, (say) => stamp(104, 74, say('中奖', 'WON'), '#e0453f')),
  'no_prize.png': picture(104, 74, (say) => stamp(104, 74, say('未中', 'MISS'), '#6b7391')),
};
/**
 * The ball's radius of 34 in a picture of 76 leaves 4 pixels around it for the outline.
 */
export const luckyCharm = defineAtlas('lucky_charm', {
  'jiangjuan_bg.png': ticket('red'),
  'ball.png': picture(76, 76, solid(oval(38, 38, 34), gold, 3, 4) + line('M17 32Q20 19 32 15', '#ffffff', 4, 0.85)),
  ...stamps,
});
/**
 * The position numbers the files: yellow is carp_0 and tier_0, sky is carp_2 and tier_2.
 */
const tiers: Ramp[] = ['yellow', 'violet', 'sky'];
/**
 * Each tier yields two files, and flatMap keeps them in one flat list of pairs, as
 * Object.fromEntries needs; map would nest them one level too deep. The frost carp continues the
 * numbering as carp_3 but is written by hand, since its tier is a wide row and not a card of 80 x
 * 100. A fourth entry in tiers would claim the name carp_3 and, being spread last, replace it.
 */
export const newLuckyCharm = defineAtlas('newluckycharm', {
  'jiangjuan_bg.png': ticket('blue'),
  ...stamps,
  'carp_3.png': picture(76, 76, at(3, 3, carp('frost')(70))),
  'tier_white.png': picture(440, 66, card(440, 66, 'frost') + tint(ramps.frost[3], rect(252, 9, 174, 42, 9))),
  'me_icon.png': picture(34, 34, at(2, 2, icon(30, 'person'))),
  ...Object.fromEntries(
    tiers.flatMap((ramp, i) => [
      [`carp_${i}.png`, picture(76, 76, at(3, 3, carp(ramp)(70)))],
      [`tier_${i}.png`, picture(80, 100, card(80, 100, ramp) + tint(ramps[ramp][3], rect(9, 48, 62, 37, 9)))],
    ]),
  ),
});
/**
 * The two stamps share one size, so either fits the same place, and say picks the word for the
 * language.
 */
export const luckyDice = defineAtlas('luckydice', {
  'winning.png': picture(96, 58, (say) => stamp(96, 58, say('命中', 'HIT'), '#e0453f')),
  'not_winning.png': picture(96, 58, (say) => stamp(96, 58, say('未中', 'MISS'), '#6b7391')),
});
