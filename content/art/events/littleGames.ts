// Little games: riddles, words, a jigsaw, a wishing tree and fortune sticks.

import type { Text } from '../../tables/text';
import { creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import type { Kind } from '../dice/kinds';
import { fortuneSticks } from '../effects/interface';
import {
  at,
  button,
  card,
  chest,
  clip,
  cloud,
  down,
  fittedText,
  glow,
  gold,
  INK,
  icon,
  line,
  metal,
  note,
  oval,
  plant,
  type Ramp,
  radial,
  ramps,
  rays,
  rect,
  ribbon,
  ring,
  scatter,
  slab,
  solid,
  stamp,
  star,
  tilt,
  tint,
  tones,
  tower,
} from '../kit';
import { box, die, monster, type Prop, scene, sign } from '../props';
import { defineAtlas, definePictures, picture } from '../recipe';
import { backdrop, booth, bunting, lantern, lanterns, moon, stars } from './fair';

/**
 * Goes into the word atlas as `have_get.png`. The New Year atlas has a file of the same name and
 * size, 126 by 80, but with its own green stamp and other words, so a change here doesn't reach
 * it.
 */
const usedUpStamp = picture(126, 80, (say) => stamp(126, 80, say('已兑完', 'All gone', '已兌完'), '#ea4660'));

/** The picture of the jigsaw: a fine day in the kingdom. */
const [pieceSize, columns, rows] = [152, 4, 3];
/**
 * 608 by 456, exact multiples of a piece, so the cuts between pieces and the whole picture share
 * one set of coordinates.
 */
const [viewWidth, viewHeight] = [pieceSize * columns, pieceSize * rows];
/**
 * Painted from back to front: sky, far hills, towers, near hills, then what stands on them. The
 * hills run from -20 to 640 and down to 470, past the 608 by 456 of the view, so that their
 * outlines fall outside the clip and no dark line shows at the rim.
 */
const view =
  tint(down('#5cc8ff', '#bdf0ff', '#fff3d1'), rect(0, 0, viewWidth, viewHeight)) +
  at(330, -130, rays(460, '#ffffff', 18, 0.5)) +
  at(510, 44, icon(84, 'sun')) +
  at(24, 40, cloud(150)) +
  at(300, 22, cloud(110)) +
  at(400, 120, cloud(170), 0.8) +
  solid('M-20 300C90 220 190 240 290 290C400 220 520 230 640 300V470H-20Z', metal('teal'), 3, 4) +
  at(
    158,
    326,
    tower(92, [
      ['sky', 5],
      ['violet', 4],
      ['pink', 3],
    ]),
  ) +
  at(
    452,
    316,
    tower(72, [
      ['orange', 3],
      ['yellow', 2],
    ]),
  ) +
  solid('M-20 336C120 290 260 330 340 322C450 306 560 322 640 346V470H-20Z', metal('green'), 3, 5) +
  at(4, 262, plant(96, 'tree')) +
  at(526, 264, plant(104, 'tree', { ramp: 'lime' })) +
  at(246, 300, plant(70, 'bush')) +
  at(322, 258, creature(110, 'piggy')) +
  at(62, 352, dice(84, { kind: 'leaf' })) +
  at(206, 346, dice(92, { kind: 'heart' })) +
  at(418, 356, dice(84, { kind: 'star' })) +
  at(536, 382, icon(54, 'flower')) +
  at(10, 408, icon(42, 'tulip'));

/**
 * Serves both as a corner in pixels and as a direction of length 1, such as [0, 1] for downwards.
 */
type Point = [x: number, y: number];
/** One side of a piece, from a corner in a direction; the knob lies to its left for 1, to its right for -1. */
const side = ([x, y]: Point, [dx, dy]: Point, knob: number) => {
  // Turns a place measured in piece sizes into pixels: `along` runs from the corner in the
  // direction, `out` stands square to it, and the sign of `knob` picks the side. From [0, 152] in
  // direction [1, 0] with knob 1, `spot(0.5, 0.17)` is 76 126.16, which is 25.84 above the line.
  const spot = (along: number, out: number) =>
    `${x + pieceSize * (along * dx + out * knob * dy)} ${y + pieceSize * (along * dy - out * knob * dx)}`;
  const end = `L${spot(1, 0)}`;
  // The rim of the jigsaw passes 0 and gets a straight side.
  if (!knob) return end;
  // The knob sits between 0.38 and 0.62 of the side, and its two curves mirror each other about
  // 0.5. That symmetry has to stay: the neighbour draws the same side from the opposite corner,
  // and only a mirrored knob gives both the same edge. The control points at 0.32 and 0.68 lie
  // further out than the neck, which makes the head wider than its foot.
  return `L${spot(0.38, 0)}C${spot(0.46, -0.02)} ${spot(0.32, 0.17)} ${spot(0.5, 0.17)}C${spot(0.68, 0.17)} ${spot(0.54, -0.02)} ${spot(0.62, 0)}${end}`;
};
/**
 * The outline in the coordinates of the whole view, not of the piece, so that it can cut the view
 * directly.
 */
const pieceShape = (column: number, row: number) => {
  const [x, y] = [column * pieceSize, row * pieceSize];
  const [right, below] = [x + pieceSize, y + pieceSize];
  // Neighbours differ by one in column or row, so they get opposite signs. Pieces with an odd sum
  // have knobs above and below and hollows left and right; those with an even sum have it the
  // other way round. Where 0,0 and 1,0 meet, the first passes 1 going down and the second -1 going
  // up, and both bulge to x 177.84: a knob for the first, a hollow for the second.
  const knob = (column + row) % 2 ? 1 : -1;
  // Clockwise from the upper left corner, so the left of each direction is the outside of the
  // piece and a knob of 1 sticks out. Each side starts where the one before ended, which is why
  // only the first corner needs a move.
  const sides = [
    side([x, y], [1, 0], row ? knob : 0),
    side([right, y], [0, 1], column < columns - 1 ? -knob : 0),
    side([right, below], [-1, 0], row < rows - 1 ? knob : 0),
    side([x, below], [0, -1], column ? -knob : 0),
  ];
  return `M${x} ${y}${sides.join('')}Z`;
};
/** Without light and shade: these are filters, and the rasteriser aborts on a filter that lies outside the piece. */
const flatView = view.replace(/ filter="[^"]*"/g, '');
/** What the knobs need around a piece. */
const knobRoom = 30;
const piece = (index: number) => {
  // Numbers run along the rows: index 5 is column 1, row 1.
  const [column, row] = [index % columns, Math.floor(index / columns)];
  const shape = pieceShape(column, row);
  // The lines come after the clip, since they straddle the edge and would otherwise lose their
  // outer half. The thin white one lies on the dark one and leaves a dark rim on both sides of it.
  const art = clip(shape, flatView) + line(shape, INK, 3.5) + line(shape, '#ffffff', 1.2, 0.6);
  // 212 for each piece, also for those at the rim that have fewer knobs. A knob reaches 25.84 out
  // and half the dark line adds 1.75, together 27.59, which stays within the room of 30. A larger
  // knob or a thicker line needs more room.
  const size = pieceSize + 2 * knobRoom;
  // Moves the piece's own corner to 30, 30. For column 1, row 1 the shift is 30 - 152 = -122 both
  // ways.
  return picture(size, size, at(knobRoom - column * pieceSize, knobRoom - row * pieceSize, art));
};

/**
 * The pieces are `0.png` to `11.png`, so columns and rows also decide how many files there are.
 * The finished picture uses the shaded view, unlike the pieces, and is 16 larger each way for the
 * 8 of frame around it.
 */
export const jigsawArt = defineAtlas('jigsawpuzzle', {
  ...Object.fromEntries(Array.from({ length: columns * rows }, (_, index) => [`${index}.png`, piece(index)])),
  'symbol.png': picture(24, 24, at(12, 12, solid(star(5, 11, 5.5), gold, 1.6, 1))),
  'chart_bg.png': picture(viewWidth + 16, viewHeight + 16, (say) => {
    // The words are centred on 312, the middle of the ribbon that starts at 152 and is 320 wide,
    // and also the middle of the 624 wide picture.
    const words = say('拼图完成！', 'Masterpiece!', '拼圖完成！');
    return (
      at(8, 8, clip(rect(0, 0, viewWidth, viewHeight, 12), view)) +
      ring(viewWidth + 16, viewHeight + 16, '#ffc021', 20, 9) +
      at(152, 14, ribbon(320, 62, { tone: 'red' })) +
      fittedText(312, 42, words, 230, 34, '#b7425d')
    );
  }),
});

/**
 * The three states of an answer share size and shape and differ only in colour, so one can replace
 * another without anything moving.
 */
const answer = (ramp: Ramp) =>
  picture(560, 92, card(560, 92, ramp, { r: 22, thickness: 7 }) + tint('#ffffff', rect(14, 10, 532, 16, 8), 0.25));
/**
 * An icon of 40 placed at 12, 11 has its middle at 32, 31, the middle of the disc. Change one and
 * the other must follow.
 */
const mark = (ramp: Ramp, name: string) =>
  picture(64, 64, solid(oval(32, 31, 26), metal(ramp), 3, 3) + at(12, 11, icon(40, name)));

export const riddleArt = defineAtlas('lantern', {
  'quest_bg.png': answer('sky'),
  'quest_right_bg.png': answer('green'),
  'quest_wrong_bg.png': answer('red'),
  'question.png': picture(600, 170, note(600, 170, 22)),
  'right_img.png': mark('green', 'check'),
  'wrong_img.png': mark('red', 'close'),
});

/**
 * The dark band of a row is inset by 10 on the left and right: 10 + 612 + 10 = 632.
 */
export const wordArt = defineAtlas('collectword', {
  'have_get.png': usedUpStamp,
  'row_bg.png': picture(632, 170, slab(632, 170, tones.navy, 18, 6) + tint(INK, rect(10, 11, 612, 42, 11), 0.22)),
  'becomes.png': picture(40, 40, solid('M4 14H20V4L38 20L20 36V26H4Z', gold, 2.4, 2)),
});

export const summonArt = defineAtlas('legendsummon', {
  'recharge_btn.png': picture(250, 78, (say) => {
    // The die ends at x 62. Words of at most 164 around 152 span 70 to 234, so they stay clear of
    // it in every language.
    const words = say('召唤传说', 'Find legends', '召喚傳說');
    return (
      button(250, 78, { tone: 'yellow' }) +
      at(12, 10, dice(50, { kind: 'star' })) +
      fittedText(152, 36, words, 164, 30, '#935f05')
    );
  }),
});

/** One layer of a fir's drooping boughs; 0,0 is the middle of its lower edge. */
const bough = (width: number, height: number, shade: number) => {
  const half = width / 2;
  const tips = 6;
  const step = width / tips;
  // Runs from right to left in steps relative to the last point, and the six together cover
  // exactly the width, ending at the left corner. A curve sinks half as deep as its control point:
  // for a width of 620 a step is 103.3, the control point is 51.7 down and the tip hangs about 26
  // below the edge.
  const hem = Array.from({ length: tips }, () => `q${-step / 2} ${step * 0.5} ${-step} 0`).join('');
  // Down the right flank from the top, back along the hem, and up the left flank with the same
  // control points mirrored and in reverse order.
  const shape = `M0 ${-height}C${half * 0.16} ${-height * 0.55} ${half * 0.6} ${-height * 0.16} ${half} 0${hem}C${-half * 0.6} ${-height * 0.16} ${-half * 0.16} ${-height * 0.55} 0 ${-height}Z`;
  const [light, mid, deep] = ramps.teal;
  // Layers take turns between a lighter and a darker run of the ramp, so that each stands out from
  // the one it overlaps.
  return solid(shape, shade % 2 ? down(mid, deep, ramps.teal[3]) : down(light, mid, deep), 5, 8);
};
/**
 * From the lowest to the highest, because later layers are painted over earlier ones. Each lower
 * edge must lie below the top of the layer before it, or the trunk side would show a gap: the
 * first reaches up to -340 and the second starts at -190. The last ends at -580 - 180 = -760, just
 * where the star is centred.
 */
const boughs: [y: number, width: number, height: number][] = [
  [-40, 620, 300],
  [-190, 530, 270],
  [-330, 430, 240],
  [-460, 330, 210],
  [-580, 220, 180],
];
/**
 * Here x and y are the middle of a die; the fir takes off half the size on placing it. The first
 * one, 66 large at -206, -98, is drawn from -239, -131.
 */
const ornaments: [x: number, y: number, size: number, kind: Kind][] = [
  [-206, -98, 66, 'fire'],
  [-70, -72, 74, 'heart'],
  [86, -92, 68, 'ice'],
  [214, -104, 62, 'leaf'],
  [-138, -236, 62, 'star'],
  [12, -226, 68, 'bolt'],
  [150, -246, 60, 'heart'],
  [-76, -372, 58, 'ice'],
  [78, -382, 56, 'fire'],
  [-4, -500, 52, 'leaf'],
];
/**
 * Hangs between -half and half at height `y`, with its middle 34 lower.
 */
const garland = (y: number, half: number) => {
  const bulbs = Array.from({ length: 11 }, (_, i) => {
    // Runs from -1 at the left end through 0 in the middle to 1 at the right end.
    const part = i / 5 - 1;
    const color = ['#ffe566', '#ff8f78', '#8be0ff', '#ffa3d4'][i % 4];
    // This follows the cord exactly: a curve whose control point is 68 down sinks by half of that,
    // 34, and 1 - part² gives its shape. For a height of -150 and a half of 222 the middle bulb is
    // at 0, -116 and the outer ones at -150. Change 34 and 68 together.
    const [x, dy] = [part * half, y + 34 * (1 - part * part)];
    // The halo appends two digits of opacity to the colour, so the colours above must be written
    // with six digits.
    return tint(radial(`${color}cc`, `${color}00`), oval(x, dy + 6, 20)) + solid(oval(x, dy + 6, 7), color, 2, 1.5);
  });
  return line(`M${-half} ${y}Q0 ${y + 68} ${half} ${y}`, '#ffcd2e', 4) + bulbs.join('');
};
/**
 * 0,0 is the foot of the trunk, and everything above it has a negative y. The trunk comes first so
 * that the lowest bough hides its upper end; the garlands, dice, star and presents follow so that
 * they lie in front of the boughs.
 */
const fir =
  solid(rect(-36, -60, 72, 90, 12), metal('wood'), 5, 6) +
  boughs.map(([y, width, height], i) => at(0, y, bough(width, height, i))).join('') +
  garland(-150, 222) +
  garland(-296, 178) +
  garland(-430, 130) +
  ornaments.map(([x, y, size, kind]) => at(x - size / 2, y - size / 2, dice(size, { kind }))).join('') +
  at(-120, -880, glow(240, '#fff3a8', 0.9)) +
  at(0, -756, solid(star(5, 62, 30), gold, 5, 6)) +
  at(-284, -70, chest(120, { tier: 'royal' })) +
  at(-170, -26, icon(92, 'gift')) +
  at(172, -74, chest(122, { tier: 'golden' })) +
  at(92, -24, icon(88, 'gift'));

/**
 * The point at 27 on either end is drawn inwards, which gives the ribbon its notches. The two
 * stars are mirrored: one starts at 30, the other ends 30 before the right edge.
 */
const wishRibbon = (ramp: Ramp) =>
  picture(
    230,
    54,
    solid('M6 8H224L208 27L224 46H6L22 27Z', down(ramps[ramp][1], ramps[ramp][2]), 3, 3) +
      tint('#ffffff', rect(26, 13, 178, 5, 2.5), 0.4) +
      at(30, 15, icon(24, 'star')) +
      at(176, 15, icon(24, 'star')),
  );
export const treeArt = defineAtlas('tree', {
  'ribbon_0.png': wishRibbon('pink'),
  'ribbon_1.png': wishRibbon('sky'),
  'ribbon_2.png': wishRibbon('orange'),
  'ribbon_3.png': wishRibbon('violet'),
});

/**
 * From the best to the plainest. The place in the list becomes the number of the file, so a new
 * grade in the middle would shift the later ones.
 */
const grades: Text[] = [
  ['上上签', 'Splendid!'],
  ['大吉', 'Great luck'],
  ['中吉', 'Good luck'],
  ['小吉', 'A bit of luck'],
  ['平安', 'No bad luck', '平安'],
];
/** What a day is bad for; below, what it is good for. */
const avoid: Text[] = [
  ['手抖', 'Shaky thumbs'],
  ['犹豫', 'Dithering', '猶豫'],
  ['空腹', 'Empty stomachs'],
  ['熬夜', 'Late nights'],
];
const suited: Text[] = [
  ['合骰', 'Merging'],
  ['开箱', 'Chests', '開箱'],
  ['会友', 'Old friends', '會友'],
  ['打首领', 'Big bosses', '打首領'],
];
/**
 * Files count from 1 while the list counts from 0: the four texts of `avoid` become `ji_1.png` to
 * `ji_4.png`. The result is meant to be spread into an atlas.
 */
const numbered = (name: string, words: Text[], draw: (one: Text) => ReturnType<typeof picture>) =>
  Object.fromEntries(words.map((one, i) => [`${name}_${i + 1}.png`, draw(one)]));
/**
 * Takes the colour and heading first and returns a function of the words alone, which is the shape
 * `numbered` expects for drawing.
 */
const omen = (tone: Ramp, head: Text) => (words: Text) =>
  picture(
    170,
    112,
    (say) =>
      card(170, 112, tone, { r: 18, thickness: 6 }) +
      tint(INK, rect(10, 44, 150, 52, 12), 0.3) +
      fittedText(85, 25, say(...head), 140, 24) +
      fittedText(85, 68, say(...words), 136, 25),
  );
/**
 * The coloured cap has the same left edge, width and corners as the stick, so it covers the
 * stick's upper 92 without a step at the sides.
 */
const fortuneStick = (ramp: Ramp, name: string) =>
  picture(
    120,
    380,
    solid(rect(28, 8, 64, 360, 24), down('#fff3d1', '#ffd98a'), 5, 6) +
      solid(rect(28, 8, 64, 92, 24), metal(ramp), 4, 5) +
      at(36, 30, icon(48, name)) +
      line('M60 130V330', '#c98a3a', 3, 0.5, '16 12'),
  );

/**
 * Spread into both the fortune atlas and the loose windows, so a change shows in both places.
 */
const sticks = {
  'sign_tong.png': picture(300, 340, at(150, 135, fortuneSticks())),
  'sign_1.png': fortuneStick('red', 'clover'),
  'sign_2.png': fortuneStick('teal', 'seedling'),
};
/**
 * Drawn once for the fortune sticks and the New Year's sticks alike.
 */
const titles = numbered('title', grades, (words) =>
  picture(300, 70, (say) => fittedText(150, 35, say(...words), 290, 50, '#a3482f')),
);

/**
 * The present is first moved by -32, -32 so that its middle is at 0,0; only then does the tilt
 * turn it on the spot.
 */
export const fortuneArt = defineAtlas('goodlucksign', {
  ...sticks,
  ...titles,
  ...numbered('ji', avoid, omen('red', ['忌', 'Beware of'])),
  ...numbered('yi', suited, omen('green', ['宜', 'Good for'])),
  'gift.png': picture(64, 64, tilt(32, 32, 10, at(-32, -32, icon(64, 'gift')))),
  'discount.png': picture(84, 84, at(42, 42, solid(star(14, 38, 32), metal('red'), 3, 3))),
  'line_xie.png': picture(100, 6, tint('#ff8f78', rect(0, 1, 100, 4, 2))),
  'shelf.png': picture(644, 604, solid(rect(3, 3, 638, 596, 24), down(ramps.wood[2], ramps.wood[3]), 3, 3)),
  'add_flag.png': picture(40, 40, icon(40, 'plus')),
});

const dot = (isLit: boolean) => picture(26, 26, solid(oval(13, 12, 8), metal(isLit ? 'yellow' : 'slate'), 2.4, 1.5));
/** The sticks of the New Year. */
export const newYearArt = defineAtlas('lucksign', {
  ...titles,
  'have_get.png': picture(126, 80, (say) => stamp(126, 80, say('已领取', 'CLAIMED', '已領取'), '#3cc46a')),
  'point1.png': dot(false),
  'point2.png': dot(true),
  'present.png': picture(260, 260, icon(260, 'gift')),
  'role.png': picture(260, 260, at(20, 36, creature(220, 'piggy'))),
  'talk_bg.png': picture(330, 110, note(330, 110)),
});

/** The reading of a stick, on a scroll. */
const reading = (ramp: Ramp) =>
  picture(
    480,
    390,
    solid(rect(22, 18, 436, 350, 16), down('#fffaf0', '#ffe9c4'), 5, 6) +
      clip(rect(24, 20, 432, 346, 14), at(0, -80, rays(480, ramps[ramp][0], 20, 0.7))) +
      solid(rect(4, 4, 472, 34, 16), metal(ramp), 5, 5) +
      solid(rect(4, 350, 472, 34, 16), metal(ramp), 5, 5),
  );

/**
 * Starts at -160 because `backdrop` moves its art down by 160: the flakes fall from the upper edge
 * of the picture to 1400.
 */
const snowfall = scatter(17, 110, (next) => tint('#ffffff', oval(next() * 720, next() * 1400 - 160, 2 + next() * 3), 0.7));
/**
 * With the shift of 160 the visible part runs from -160 to 1440. The hills therefore go down to
 * 1450 and sideways from -10 to 730, which keeps their outlines off the picture. The snow comes
 * last to fall in front of the fir.
 */
const winterNight = backdrop(
  down(ramps.moss[3], ramps.moss[2], ramps.slate[1], ramps.slate[0]),
  stars(720, 700) +
    at(590, 250, moon(120)) +
    solid('M-10 800C120 700 240 760 360 820C480 730 620 720 730 790V1450H-10Z', metal('ice'), 3, 4) +
    at(56, 790, tower(56, [['red', 4]], { roof: 'frost' })) +
    at(668, 780, tower(50, [['violet', 3]], { roof: 'frost' })) +
    solid('M-10 980C160 900 560 900 730 980V1450H-10Z', down(...ramps.frost.slice(0, 3)), 3, 5) +
    at(10, 300, glow(700, ramps.yellow[1], 0.35)) +
    at(360, 1020, fir) +
    snowfall,
);

/**
 * The height also goes to the stars, whose number grows with the area: 680 by 1000 gives 136.
 */
const riddleBooth = (height: number, name: Text, middle: Prop) =>
  booth({
    name,
    height,
    ramp: 'night',
    roof: lanterns('red', 'orange', 'pink'),
    sky: stars(680, height) + at(596, 118, moon(56)),
    scene: scene([-140, 96, lantern('red')], [0, 124, middle], [140, 96, lantern('yellow')]),
  });

/** The floor on which the cup of sticks stands, before a round gate. */
const shrine =
  solid(oval(340, 610, 270), gold, 4, 5) +
  solid(oval(340, 610, 252), radial(ramps.orange[1], ramps.red[2], ramps.red[3]), 3, 2) +
  at(90, 360, rays(500, ramps.yellow[0], 18, 0.5)) +
  solid(rect(0, 774, 680, 290), down(ramps.wood[2], ramps.wood[3]), 4, 4) +
  line('M0 856H680M0 930H680', ramps.wood[3], 3, 0.7);
/**
 * The height is fixed since the shrine is drawn for it: its floor ends at 774 + 290 = 1064, below
 * the window's 1040. A taller window needs a longer floor.
 */
const stickBooth = (ramp: Ramp, name: Text, middle: Prop) =>
  booth({
    name,
    height: 1040,
    ramp,
    roof: lanterns('yellow', 'red'),
    sky: shrine,
    scene: scene([-136, 88, sign('coin')], [0, 128, middle], [136, 92, sign('clover')]),
  });

/**
 * The well of the jigsaw, 628 by 476, leaves 2 on each side of the finished picture of 624 by 472,
 * so the two sizes belong together. An empty roof hangs nothing, as in the summoning window; a
 * window without a sky of its own gets the confetti.
 */
export const collectWindows = definePictures('bg', {
  'lantern_bg.png': riddleBooth(1000, ['元宵灯谜', 'Lantern Riddles', '元宵燈謎'], monster('moth')),
  'lanternanswer_bg.png': riddleBooth(1000, ['猜猜看', 'Riddle Me This', '猜猜看'], sign('question')),
  'collectword_bg.png': booth({
    name: ['集字换宝', 'Words for Chests', '集字換寶'],
    height: 930,
    ramp: 'red',
    roof: lanterns('yellow'),
    scene: scene([-150, 96, box('golden')], [0, 130, sign('book')], [150, 100, box('royal')]),
  }),
  'jigsawpuzzle_bg.png': booth({
    name: ['王国拼图', 'A Kingdom in Pieces', '王國拼圖'],
    height: 930,
    ramp: 'sky',
    roof: bunting,
    scene:
      tilt(-136, 0, -14, scene([0, 96, sign('puzzle')])) +
      scene([0, 128, monster('straw')]) +
      tilt(136, 0, 14, scene([0, 96, sign('puzzle')])),
    wells: [[26, 256, 628, 476]],
  }),
  'legend_summon_bg.png': booth({
    name: ['传说召唤', 'Legend Summon', '傳說召喚'],
    height: 1070,
    ramp: 'royal',
    roof: '',
    sky: stars(680, 1070) + at(190, -50, glow(300, ramps.pink[1])),
    scene: scene([-170, 100, die('fire', true)], [0, 116, monster('phoenix')], [170, 100, die('ice', true)]),
  }),
  'goodluck_bg.png': stickBooth('red', ['吉祥幸运签', 'Fortune Sticks', '吉祥幸運籤'], monster('piggy')),
  'luckSign_bg.png': stickBooth('orange', ['元旦幸运签', 'New Year’s Luck', '元旦幸運籤'], sign('crackers')),
  ...sticks,
  'tree_bg.jpg': winterNight,
  'shopGift.png': picture(
    616,
    214,
    card(616, 214, 'red', { r: 20, thickness: 8 }) + clip(rect(6, 7, 604, 192, 15), at(90, -180, rays(560, '#ffffff', 20, 0.22))),
  ),
  'gift_bg.png': picture(
    616,
    128,
    card(616, 128, 'orange', { r: 20, thickness: 8 }) +
      clip(rect(6, 7, 604, 108, 15), at(330, -110, rays(360, '#ffffff', 18, 0.35))),
  ),
  'shine.png': picture(620, 620, glow(620, '#fff3a8', 0.8)),
  'unsign_shine.png': picture(680, 680, rays(680, '#ffe566', 12, 0.6) + at(90, 90, glow(500, '#fff3a8', 0.9))),
  'des_1.png': reading('red'),
  'des_2.png': reading('teal'),
});
