// The fair: booths of all draws, with their prizes, tickets and cards.

import { defineAtlas, definePictures, type Picture, picture } from '../../tools/art/recipe';
import type { Text } from '../tables/text';
import { dice } from './dice';
import {
  at,
  card,
  chest,
  clip,
  down,
  glow,
  gold,
  INK,
  icon,
  line,
  metal,
  mirror,
  onGrid,
  oval,
  panel,
  plate,
  type Ramp,
  radial,
  ramps,
  rays,
  rect,
  ribbon,
  ring,
  scatter,
  solid,
  spin,
  stamp,
  text,
  tint,
  turn,
  written,
} from './kit';

/**
 * Measured from the top left corner of the whole booth, not from the ribbon or the scene.
 */
type Well = [x: number, y: number, width: number, height: number];

const stripe = 44;
/**
 * Height of the part above the name, unless a booth passes its own top. With 190 the scene stands
 * on y 164 and the ribbon covers 160 to 222, so wells can begin at 232.
 */
const head = 190;

/** Stripes with scalloped ends, as on a market stall. */
const awning = (width: number, ramp: Ramp) => {
  // Whole stripes only, with at least 12 left free at either side. A width of 680 gives 14
  // stripes, and centring their 616 puts the first at x 32.
  const count = Math.floor((width - 24) / stripe);
  const left = (width - count * stripe) / 2;
  // The sides run from 12 down to 46, then a half circle with a radius of half a stripe bulges to
  // 68 and leads back to the left side.
  const flap = (i: number) => `M${left + i * stripe} 12h${stripe}v34a${stripe / 2} ${stripe / 2} 0 0 1-${stripe} 0Z`;
  const flaps = Array.from({ length: count }, (_, i) =>
    solid(flap(i), i % 2 ? down('#ffffff', '#ffe9d6') : down(ramps[ramp][1], ramps[ramp][2]), 2, 1),
  );
  // The shadow comes first so that the flaps cover most of it; it shows in the gaps between their
  // rounded ends.
  return tint(INK, rect(left, 14, count * stripe, 50, 6), 0.25) + flaps.join('');
};

const confetti = (width: number, height: number) =>
  scatter(23, 34, (next) => {
    // The index stays within the five colours as long as next() is below 1. Change the factor
    // together with the list.
    const color = ['#ffe566', '#ff8f78', '#8be0ff', '#84e58f', '#ffa3d4'][Math.floor(next() * 5)];
    // In a booth of 680 with a top of 190 the pieces land between x 30 and 650 and between y 60
    // and 190, which keeps them above the wells.
    return at(
      30 + next() * (width - 60),
      60 + next() * (height - 60),
      turn(next() * 180, tint(color, rect(-5, -3, 10, 6, 2), 0.9)),
    );
  });

/** A stall with its name below what it offers; `wells` are darker places for content. */
const booth = (
  width: number,
  height: number,
  ramp: Ramp,
  scene: string,
  name: Text,
  wells: Well[] = [],
  top = head,
  view = '',
): Picture =>
  picture(width, height, (say) => {
    // The palest colour is called light here and glowing further down, because glow is the
    // imported function in this module.
    const [light, , base, deep] = ramps[ramp];
    // The rays fill a square of 840, wider than the booth, and would spill over the frame without
    // the clip. Their middle lies at half the width and 20 below half of top.
    const inside = clip(
      rect(11, 13, width - 22, height - 29, 9),
      tint(down(base, deep, deep), rect(0, 0, width, height)) +
        at(width / 2 - 420, top / 2 - 400, rays(840, light, 22, 0.42)) +
        confetti(width, top),
    );
    const hollows = wells.map(
      ([x, y, w, h]) => tint(INK, rect(x, y, w, h, 20), 0.42) + tint('#ffffff', rect(x, y + h - 2, w, 2, 1), 0.2),
    );
    // The order decides what covers what. The view lies over the wells, and the ribbon comes after
    // the scene because it starts 4 above the ground line and hides the feet of what stands there.
    // The name may take up width - 260, less than the ribbon's width - 168, so it keeps clear of
    // the ends.
    return (
      panel(width, height) +
      inside +
      hollows.join('') +
      view +
      awning(width, ramp) +
      at(width / 2, top - 26, scene) +
      at(84, top - 30, ribbon(width - 168, 62, { tone: 'yellow' })) +
      written(width / 2, top - 2, say(...name), width - 260, 38, '#935f05')
    );
  });

/**
 * Puts the middle of the art at x and its foot on y 0, given art drawn from its top left corner in
 * a square of this size. stand(-150, 104, …) covers x -202 to -98 and y -104 to 0.
 */
const stand = (x: number, size: number, art: string) => at(x - size / 2, -size, art);

/** The cat that waves for luck. */
const cat = (size: number, ramp: Ramp) =>
  onGrid(size, (w) => {
    // The ramp colours nothing but the collar; fur, bell and coin look the same on all cats.
    const [, light, base] = ramps[ramp];
    const fur = down('#ffffff', '#ffeeda');
    const ear = 'M10-34L32-48L34-20Z';
    // Painted from back to front: tail, body and ears come before the head, which hides where they
    // join. The collar follows the head so that it lies over the chin, and the bell hangs on top
    // of it.
    return (
      solid('M24 6C44 4 44-22 40-34C48-38 46-50 36-49C24-48 24-34 26-24C26-14 22-8 18-6Z', fur, w) +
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
const carp = (size: number, ramp: Ramp) =>
  onGrid(size, (w) => {
    const [glowing, light, base, deep] = ramps[ramp];
    // The tail and the back fin come before the body, which covers their roots, while the belly
    // fin comes after it and lies on top.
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

/** A present with a question on it; open, it shines. */
const box = (size: number, ramp: Ramp, sign = '?') =>
  onGrid(size, (w) => {
    const [glowing, light, base, deep] = ramps[ramp];
    // The lid overlaps the top 6 of the body, and the dark strip reaches 3 below the lid as its
    // shadow. The golden band runs over both, so the sign needs its deep outline to stand out
    // against it. An empty sign leaves the front bare.
    return (
      solid(rect(-38, -14, 76, 58, 9), down(light, base), w, 4) +
      tint(deep, rect(-38, -14, 76, 9), 0.4) +
      solid(rect(-44, -30, 88, 22, 7), down(glowing, light), w, 3) +
      solid(rect(-9, -30, 18, 74, 2), metal('yellow'), w * 0.6, 2) +
      solid(mirror('M2-30C12-50 36-50 32-36C28-30 14-28 2-30Z'), metal('yellow'), w * 0.8, 2) +
      (sign ? text(0, 28, sign, 40, { outline: deep, width: 4 }) : '')
    );
  });

/** A sun-like burst behind an open present. */
const opened = (size: number) =>
  glow(size, '#fff3a6') + at(size / 2, size / 2, tint(radial('#fffbd0', '#ffe56600'), spin(12, `M0 0L-7-${size / 2}H7Z`), 0.8));

/** What glitters where the torch has not been yet; 0,0 is the middle of its ground. */
const cave =
  solid('M-290 0C-280-60-220-70-200-104C-150-160-60-150 0-160C70-150 150-160 200-104C220-70 280-60 290 0Z', metal('coal'), 3, 6) +
  solid('M-190 0C-180-90-120-126 0-128C120-126 180-90 190 0Z', down('#1b1740', '#3a2a5e'), 3, 2) +
  tint(radial('#ffe566cc', '#ffb54d66', '#ffb54d00'), oval(0, -36, 170, 60)) +
  stand(-116, 66, icon(66, 'gem')) +
  stand(-54, 84, chest(84, { tier: 'golden' })) +
  stand(34, 104, chest(104, { tier: 'king', open: true })) +
  stand(118, 64, icon(64, 'coin')) +
  tint(ramps.coal[3], oval(0, 2, 292, 7));

/** Bulbs around a square, every other one lit. */
const bulbs = (size: number, lit: number, ramp: Ramp) => {
  // Must be even. Each side starts with an even step and ends with an odd one, so lit and dark
  // bulbs go on alternating around the corners.
  const count = 14;
  const gap = (size - 22) / count;
  // Each step adds four spots, one per side, walking clockwise. A side includes the corner it
  // starts from and stops one gap before the next, so no corner is counted twice. A size of 582
  // gives a gap of 40 and 56 spots in all.
  const spots = Array.from({ length: count }, (_, i) => i).flatMap((i) => [
    [11 + i * gap, 11],
    [size - 11, 11 + i * gap],
    [size - 11 - i * gap, size - 11],
    [11, size - 11 - i * gap],
  ]);
  // Spots come in groups of four, so i / 4 rounded down is the step along the side. Spots 4 to 7
  // belong to step 1 and glow when lit is 1. Other values than 0 and 1 would light nothing.
  const bulb = ([x, y]: number[], i: number) =>
    Math.floor(i / 4) % 2 === lit
      ? tint(radial('#fff7b0', '#ffe56600'), oval(x, y, 13)) +
        tint('#fff7b0', oval(x, y, 6.5)) +
        tint('#ffffff', oval(x - 1.5, y - 2, 2.5))
      : '';
  // The ring and the dark sockets belong to the picture for lit 0 alone. The one for lit 1 holds
  // bare glowing bulbs and relies on the first for its ring.
  const frame = lit
    ? ''
    : ring(size, size, ramps[ramp][3], 22, 15) + tint(INK, spots.map(([x, y]) => oval(x, y, 6.5)).join(''), 0.5);
  return picture(size, size, frame + spots.map(bulb).join(''));
};

/**
 * x is measured from the middle of the booth, since booth places the whole scene at half its
 * width.
 */
const wheelScene =
  stand(-150, 104, dice(104, { kind: 'star' })) +
  stand(0, 126, icon(126, 'gift')) +
  stand(150, 108, chest(108, { tier: 'royal' }));
const wheelWells: Well[] = [[40, 232, 600, 42]];

/**
 * The cat booths pass a top of 350 because a cat of 260 standing on the default ground at 164
 * would reach up to -96; on 324 its box starts at 64. The treasure booth names head just to reach
 * the last argument, and its cave stands on y 492 in the space between the first two wells.
 */
export const drawBooths = definePictures('bg', {
  'caristams_roundtable_bg.png': booth(680, 1110, 'violet', wheelScene, ['欢乐大转盘', 'Wheel of Joy', '歡樂大轉盤'], wheelWells),
  'midaut_light_1.png': bulbs(582, 0, 'violet'),
  'midaut_light_2.png': bulbs(582, 1, 'violet'),
  'year_turn_bg.png': booth(
    680,
    1060,
    'red',
    stand(-150, 108, icon(108, 'cake')) + stand(0, 124, icon(124, 'crown')) + stand(150, 108, icon(108, 'gift')),
    ['周年庆转盘', 'Birthday Wheel', '週年慶轉盤'],
    wheelWells,
  ),
  'yeal_ligth1.png': bulbs(582, 0, 'red'),
  'yeal_ligth2.png': bulbs(582, 1, 'red'),
  'wish_bg.png': booth(
    680,
    840,
    'teal',
    stand(-150, 106, dice(106, { kind: 'leaf' })) +
      stand(0, 126, icon(126, 'clover')) +
      stand(150, 106, dice(106, { kind: 'moon' })),
    ['幸运许愿池', 'Wishing Well', '幸運許願池'],
    [
      [40, 232, 600, 42],
      [40, 330, 600, 230],
    ],
  ),
  'wish_choise_bg.png': booth(
    680,
    820,
    'sky',
    stand(-130, 106, icon(106, 'clover')) + stand(0, 126, box(126, 'pink')) + stand(130, 106, icon(106, 'clover')),
    ['幸运抽奖', 'Lucky Draw', '幸運抽獎'],
    [[36, 240, 608, 430]],
  ),
  'blind_box_bg.png': booth(
    680,
    1050,
    'pink',
    stand(-150, 108, box(108, 'sky')) + stand(0, 128, box(128, 'orange')) + stand(150, 108, box(108, 'green')),
    ['幸运盲盒', 'Mystery Boxes', '幸運盲盒'],
    [[28, 232, 624, 606]],
  ),
  'fortunecat_bg.png': booth(
    680,
    1000,
    'red',
    stand(-210, 96, icon(96, 'coin')) + stand(0, 260, cat(260, 'red')) + stand(210, 96, icon(96, 'gem')),
    ['招财猫', 'Fortune Cat', '招財貓'],
    [
      [40, 390, 600, 150],
      [40, 556, 600, 160],
    ],
    350,
  ),
  'fortunecat1_bg.png': booth(
    680,
    1000,
    'blue',
    stand(-210, 96, icon(96, 'coin')) + stand(0, 260, cat(260, 'blue')) + stand(210, 96, icon(96, 'gem')),
    ['新手招财猫', 'Beginner’s Fortune Cat', '新手招財貓'],
    [
      [40, 390, 600, 150],
      [40, 556, 600, 160],
    ],
    350,
  ),
  'secret_setting.png': booth(
    680,
    1080,
    'night',
    stand(-160, 104, icon(104, 'compass')) +
      stand(0, 130, chest(130, { tier: 'gold', open: true })) +
      stand(160, 104, icon(104, 'map')),
    ['秘境探宝', 'Treasure Hunt', '秘境探寶'],
    [
      [40, 232, 600, 42],
      [30, 610, 620, 190],
      [30, 820, 620, 230],
    ],
    head,
    at(340, 492, cave),
  ),
  'lucky_charm_bg.png': booth(
    680,
    1080,
    'sky',
    stand(-150, 110, carp(110, 'red')) + stand(0, 134, carp(134, 'orange')) + stand(150, 110, carp(110, 'yellow')),
    ['幸运锦鲤', 'Lucky Carp', '幸運錦鯉'],
    [
      [34, 320, 612, 280],
      [34, 630, 612, 420],
    ],
  ),
  'new_lucky_charm_bg.png': booth(
    680,
    1130,
    'blue',
    stand(-150, 110, carp(110, 'violet')) + stand(0, 134, carp(134, 'yellow')) + stand(150, 110, carp(110, 'sky')),
    ['幸运锦鲤', 'Lucky Carp', '幸運錦鯉'],
    [
      [34, 320, 612, 330],
      [34, 680, 612, 390],
    ],
  ),
  'lukcy_dice_bg.png': booth(
    680,
    1130,
    'green',
    stand(-150, 108, dice(108, { kind: 'fire' })) +
      stand(0, 126, dice(126, { kind: 'star' })) +
      stand(150, 108, dice(108, { kind: 'ice' })),
    ['幸运骰子', 'Lucky Dice', '幸運骰子'],
    [
      [34, 320, 612, 150],
      [34, 540, 612, 150],
      [34, 730, 612, 370],
    ],
  ),
});

/**
 * The names come as a pair, plain first and lit second, and become the keys of the result, so that
 * each wheel can spread it into its atlas. Both pictures keep the strip at the same place; in the
 * lit one it is painted after the rays and covers them.
 */
const cells = (ramp: Ramp, [plain, lit]: [string, string]) => ({
  [plain]: picture(
    130,
    130,
    card(130, 130, 'cream', { r: 20, thickness: 7 }) + tint(ramps[ramp][2], rect(9, 88, 112, 30, 9), 0.85),
  ),
  [lit]: picture(
    130,
    130,
    card(130, 130, 'yellow', { r: 20, thickness: 7 }) +
      clip(rect(6, 7, 118, 112, 15), at(-35, -35, rays(200, '#ffffff', 14, 0.8))) +
      tint(ramps.orange[3], rect(9, 88, 112, 30, 9), 0.8),
  ),
});
/** What the middle of a wheel holds until something is won. */
const hope = (ramp: Ramp, sign: string) =>
  picture(266, 266, glow(266, ramps[ramp][1], 0.8) + at(3, 3, rays(260, '#ffffff', 14, 0.5)) + at(58, 58, icon(150, sign)));
/**
 * Violet also colours the booth and the bulbs of this wheel, as red does for the birthday wheel,
 * so change all of them together.
 */
export const roundTable = defineAtlas('caristamsroundtable', {
  ...cells('violet', ['item_bg.png', 'item_bg_1.png']),
  'lucky_txt.png': hope('violet', 'gift'),
});
export const yearTurntable = defineAtlas('yearturntable', {
  ...cells('red', ['reward_bg.png', 'reward_bg_1.png']),
  'lucky_txt.png': hope('red', 'cake'),
});

/**
 * The bar has the size of its groove, 400 x 30, with the fill set in by 3, so laid at the same
 * place it leaves the rim visible. wish_open.png holds the burst of light without a present.
 */
export const wishWell = defineAtlas('wish', {
  'wish_no_open.png': picture(160, 160, at(5, 5, box(150, 'pink'))),
  'wish_selected.png': picture(160, 160, glow(160, '#fff3a6') + at(5, 5, box(150, 'yellow'))),
  'wish_open.png': picture(160, 160, opened(160)),
  'prograss_red.png': picture(400, 30, plate(400, 30)),
  'prograss_red$bar.png': picture(
    400,
    30,
    tint(down(ramps.pink[1], ramps.pink[2]), rect(3, 3, 394, 24, 12)) + tint('#ffffff', rect(14, 6, 372, 5, 2.5), 0.4),
  ),
});

export const blindBox = defineAtlas('blindbox', {
  'blind_box_icon.png': picture(132, 132, at(2, 2, box(128, 'orange'))),
  'light.png': picture(140, 140, opened(140)),
  'zhekou.png': picture(64, 40, (say) => card(64, 40, 'red', { r: 12, thickness: 4 }) + text(32, 27, say('折扣', 'SALE'), 19)),
});

export const fortuneCat = defineAtlas('fortunecat', {
  'catnum_bg.png': picture(
    88,
    118,
    card(88, 118, 'yellow', { r: 18, thickness: 7 }) + tint(down('#fff6e0', '#ffffff', '#fff0d0'), rect(10, 12, 68, 88, 10)),
  ),
});

const cardBack = (width: number, height: number, ramp: Ramp, sign: string) => {
  // The shorter side sets the size of the sign, so it fits either shape of card: 200 x 236 gives
  // 124.
  const side = Math.min(width, height) * 0.62;
  // The rays fill a square of twice the height around the middle of the card, enough to reach the
  // corners of these upright cards before the clip cuts them. The sign sits 3 above the middle to
  // allow for the thicker lower edge.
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

export const palaceCards = defineAtlas('underground', {
  'cardbackbg_l.png': cardBack(200, 236, 'night', 'key'),
  'lucky_brand.png': cardBack(157, 206, 'violet', 'clover'),
  'old_box.png': picture(60, 60, chest(60, { tier: 'royal' })),
});

const ticket = (ramp: Ramp) => {
  const [light, mid, base, deep] = ramps[ramp];
  // The arcs between x 138 and 158 bend into the paper and cut a notch of radius 10 at the top and
  // the bottom. The dashed line at 148 joins their middles, so the three must move together.
  const paper = 'M12 0H138A10 10 0 0 0 158 0H578Q590 0 590 12V78Q590 90 578 90H158A10 10 0 0 0 138 90H12Q0 90 0 78V12Q0 0 12 0Z';
  // The same shape lies below in the deep colour. The upper one is shifted by 3,2 and shrunk to
  // 0.99, which leaves a rim of about 3 at both ends. The carp covers x 20 to 80, within the stub
  // that ends at the notches.
  return picture(
    590,
    92,
    tint(deep, paper) +
      at(3, 2, solid(paper, down(mid, base), 0, 3), 0.99) +
      line('M148 16V76', light, 3, 0.9, '7 7') +
      at(20, 4, carp(60, 'orange'), 1),
  );
};
/**
 * Both carp atlases spread these same two pictures, so a change here shows in both draws.
 */
const stamps = {
  'prize.png': picture(104, 74, (say) => stamp(104, 74, say('中奖', 'WON'), '#e0453f')),
  'no_prize.png': picture(104, 74, (say) => stamp(104, 74, say('未中', 'MISS'), '#6b7391')),
};
export const luckyCharm = defineAtlas('lucky_charm', { 'jiangjuan_bg.png': ticket('red'), ...stamps });
/**
 * The carp numbers don't follow the booth from left to right: carp_0 is the yellow one in the
 * middle, carp_1 the violet one on the left and carp_2 the sky one on the right.
 */
export const newLuckyCharm = defineAtlas('newluckycharm', {
  'jiangjuan_bg.png': ticket('blue'),
  ...stamps,
  'me_icon.png': picture(34, 34, at(2, 2, icon(30, 'person'))),
  'carp_0.png': picture(64, 64, carp(64, 'yellow')),
  'carp_1.png': picture(64, 64, carp(64, 'violet')),
  'carp_2.png': picture(64, 64, carp(64, 'sky')),
});
/**
 * These stamps are 96 x 58 instead of 104 x 74, so the shared stamps can't be used here.
 */
export const luckyDice = defineAtlas('luckydice', {
  'winning.png': picture(96, 58, (say) => stamp(96, 58, say('命中', 'HIT'), '#e0453f')),
  'not_winning.png': picture(96, 58, (say) => stamp(96, 58, say('未中', 'MISS'), '#6b7391')),
});
