/*
 * Draws the still pictures that a battle lays over monsters, path and board, and registers them as
 * two sets, buff and bg. Marks on monsters come from worn or enclosed, things on the path from
 * lying, partly through mine and cloud. Beams, falling balls, the soul, the ring and the fallout
 * rims join the pictures from skeletons in battlePictures. Ramps are read by position, and
 * transparency is added as two hex digits after a colour.
 */
import { type Emblem, emblems } from '../dice/parts';
import { at, down, INK, line, metal, onGrid, oval, path, radial, rect, shadow, solid, tint, turn } from '../kit';
import { type Ramp, ramps } from '../kit/paint';
import { definePictures, type Picture, picture } from '../recipe';
import { movedPictures } from './skeletons';

/**
 * The outline of 9 is heavy because callers shrink the sign: at 0.24 it comes out near 2.2, at 0.3
 * at 2.7.
 */
const sign = (emblem: Emblem, ramp: Ramp) => solid(emblems[emblem], down('#ffffff', ...ramps[ramp].slice(0, 2)), 9, 4);

/** Signs stand around the monster, so that its face and its life number stay free. */
const places = [
  [-40, -4],
  [40, -4],
  [-34, -36],
  [34, -36],
];
/**
 * A stack of 1 shows two signs, one on each side. A stack of 3 fills all four places, and more
 * adds nothing.
 */
const worn = (emblem: Emblem, ramp: Ramp, stack = 1) => {
  const [glow, light, base] = ramps[ramp];
  const pool = tint(radial(`${light}00`, `${base}66`, `${light}cc`, `${light}00`), oval(0, 36, 52, 19));
  const signs = places.slice(0, stack + 1).map(([x, y], i) => at(x, y, turn(i % 2 ? 12 : -12, sign(emblem, ramp)), 0.24));
  return picture(110, 110, at(55, 55, pool + line('M-44 38C-30 49 30 49 44 38', glow, 3, 0.8) + signs.join('')));
};
/** Effects that enclose a monster are made of glass, so that they do not hide it. */
const enclosed = (shape: string, ramp: Ramp, shine: string) => {
  const [glow, light, base] = ramps[ramp];
  const glass = tint(radial(`${light}22`, `${base}88`), shape) + line(shape, base, 4) + line(shape, glow, 2);
  return picture(110, 110, at(55, 55, glass + line(shine, '#ffffff', 5, 0.9)));
};

/**
 * The shadow is joined in first and so lies beneath. draw gets its outline width from onGrid and
 * passes it on to solid.
 */
const lying = (draw: (outline: number) => string, width = 72) => {
  const ground = at(width / 2, width * 0.8, shadow(width * 0.42));
  return picture(width, width, ground + onGrid(width, draw), 6);
};
const mine = (ramp: Ramp, spikes: number) =>
  lying((w) => {
    // Spreads the spikes evenly about the upright: 3 stand at about -43, 0 and 43 degrees, 7 stand
    // about 19 apart, out to 56.
    const fan = Array.from({ length: spikes }, (_, i) => turn((i - (spikes - 1) / 2) * (130 / spikes), rect(-5, -44, 10, 26, 4)));
    const lamp = solid(oval(0, -4, 10), radial('#ffffff', ramps.red[1], ramps.red[2]), w * 0.7, 1.5);
    return (
      solid(at(0, 10, fan.join('')), metal('stone'), w, 2) +
      solid('M-38 26C-38-22 38-22 38 26C30 40-30 40-38 26Z', metal(ramp), w) +
      lamp
    );
  });
const cloud = (ramp: Ramp, emblem: Emblem) =>
  lying((w) => {
    const shape = 'M-30 30C-56 28-52-4-30-6C-28-34 8-38 16-16C40-24 58 6 36 26C26 34-14 36-30 30Z';
    // The opacity sits on a group, so fill and outline fade as one and do not show through each
    // other. The sign stays outside and keeps its full strength.
    return `<g opacity=".88">${solid(shape, metal(ramp), w, 5)}</g>${at(2, 6, sign(emblem, ramp), 0.3)}`;
  }, 84);

const onPath: Record<string, Picture> = {
  duyun: cloud('lime', 'skull'),
  miwu: cloud('cream', 'fog'),
  dici: lying(
    (w) =>
      solid([-30, 0, 30].map((x) => path(`M${x - 15} 30L${x} -18L${x + 15} 30Z`)).join(''), metal('stone'), w) +
      solid(rect(-48, 26, 96, 14, 6), metal('wood'), w, 2),
  ),
  dilei: mine('green', 3),
  dilei1: mine('orange', 5),
  dilei2: mine('violet', 7),
  liusha: lying((w) => {
    const whirl = [0, 120, 240].map((angle) =>
      turn(angle, tint(ramps.wood[2], 'M0 0C-6-16 8-34 34-28C42-24 42-12 38-4C34-18 12-20 0 0Z', 0.75)),
    );
    // The blades are turned first and the whole whirl is squashed afterwards, so it lies flat in
    // the sand's oval. Squashing each blade before its turn would tip it out of that plane.
    const pit = `<g transform="translate(0 12) scale(1 .48)">${whirl.join('')}${tint(ramps.wood[3], oval(0, 0, 9))}</g>`;
    return solid(oval(0, 12, 47, 24), metal('sand'), w, 3) + pit;
  }, 84),
  dun: lying((w) => solid(emblems.bastion, metal('blue'), w) + line('M-28-34H20', ramps.blue[0], 5, 0.8)),
  niu: lying((w) => solid(emblems.bull, metal('wood'), w), 84),
  zhadan: lying((w) => solid(emblems.bomb, metal('night'), w) + line('M-20 4C-18-4-14-9-8-10', '#ffffff', 5, 0.8)),
};

const onMonsters: Record<string, Picture> = {
  du: worn('bubbles', 'violet'),
  bing: worn('snow', 'sky'),
  bing2: worn('snow', 'sky', 2),
  bing3: worn('snow', 'sky', 3),
  suo: worn('padlock', 'yellow', 3),
  bingdu: worn('virus', 'lime'),
  sp: worn('star', 'violet'),
  chuansong: worn('portal', 'pink'),
  ganran: worn('skull', 'lime'),
  pojia: worn('crack', 'stone'),
  jiasu: worn('chevrons', 'orange'),
  jiansu: worn('spiral', 'blue'),
  moyan: worn('eye', 'green'),
  yinyue: worn('note', 'pink'),
  paopao: worn('bubble', 'sky'),
  paopao2: worn('bubble', 'sky', 2),
  paopao3: enclosed('M0-50A50 50 0 1 1 0 50A50 50 0 1 1 0-50Z', 'sky', 'M-36-14C-32-28-24-34-12-38'),
  nangua: worn('pumpkin', 'orange'),
  yanjiang: worn('flame', 'orange', 2),
  qi: worn('pennant', 'red'),
  bingfeng: enclosed('M-30-48H30L48-30V36L34 50H-34L-48 36V-30Z', 'sky', 'M-38-10V-26L-26-38'),
  ruodian: worn('target', 'red'),
  dangao: worn('cake', 'pink'),
};

/**
 * onPath is spread last, so a key present in both tables would keep only the path picture.
 */
export const buffPictures = definePictures(
  'buff',
  Object.fromEntries(Object.entries({ ...onMonsters, ...onPath }).map(([name, drawn]) => [`buff_${name}.png`, drawn])),
);

/** Pictures that battle effects use one at a time. */
const beam = (ramp: Ramp) => {
  const [glow, light, base] = ramps[ramp];
  const bolt = 'M15-4L8 12L22 22L9 36L20 48L10 62L21 74L8 88L15 104';
  // The same zigzag is drawn four times, each thinner than the last, for a glow around a white
  // core. It runs from -4 to 104 in a picture 100 high and crosses both edges at x 13.25, so
  // copies set end to end meet.
  return picture(30, 100, line(bolt, base, 13, 0.35) + line(bolt, light, 7) + line(bolt, glow, 3.5) + line(bolt, '#ffffff', 1.6));
};
const falling = (ramp: Ramp) => {
  const [glow, light, base] = ramps[ramp];
  // The tail is clear at the top and strongest at 112; the ball, centred at 114, is drawn later
  // and covers its lower end.
  const tail = tint(down(`${base}00`, light), 'M35 0L66 112H4Z') + tint(down('#ffffff00', glow), 'M35 30L52 112H18Z');
  return picture(
    70,
    150,
    tail +
      at(
        35,
        114,
        solid(oval(0, 0, 29), metal(ramp), 3.4, 4) +
          tint(ramps[ramp][3], oval(-10, 6, 6, 5) + oval(10, -9, 5, 4) + oval(9, 13, 4, 3), 0.5),
      ),
  );
};
const soul = picture(
  46,
  90,
  tint(down(`${ramps.violet[1]}`, `${ramps.violet[2]}00`), 'M4 24C8 60 18 74 23 90C28 74 38 60 42 24Z') +
    at(23, 24, solid(emblems.raven, metal('violet'), 7, 3), 0.37),
);
/**
 * Eight wedges stand 45 degrees apart, feet on the circle of radius 42 and tips at 58, just inside
 * the half width of 60.
 */
const ring = picture(
  120,
  120,
  at(
    60,
    60,
    [0, 1, 2, 3, 4, 5, 6, 7].map((i) => turn(i * 45, tint(down('#ffffff', ramps.yellow[1]), 'M0-58L8-42H-8Z'))).join('') +
      line('M0-42A42 42 0 1 1 0 42A42 42 0 1 1 0-42Z', ramps.yellow[1], 4, 0.8),
  ),
);
/** Fallout around a board. It lies in the board's middle, where the dice must stay in sight: only its rim is drawn. */
const fallout = (ramp: Ramp) => {
  const rim = 'M-216-142H216Q236-142 236-122V122Q236 142 216 142H-216Q-236 142-236 122V-122Q-236-142-216-142Z';
  const blades = [0, 120, 240].map((angle) => turn(angle, tint(INK, 'M-2.5-4.5L-7.5-13Q0-17 7.5-13L2.5-4.5Z'))).join('');
  const warning = solid(oval(0, 0, 19), down(...ramps[ramp].slice(0, 2)), 3) + blades + tint(INK, oval(0, 0, 3));
  // The signs nearly touch the picture's edge: 230 + 19 is 249 of 255 sideways, 136 + 19 is 155 of
  // 160 upwards. Larger ones would be cut off.
  const corners = [-230, 230].flatMap((x) => [-136, 136].map((y) => at(x, y, warning)));
  return picture(
    510,
    320,
    at(255, 160, line(rim, ramps[ramp][1], 14, 0.35) + line(rim, ramps[ramp][0], 4, 0.9) + corners.join('')),
  );
};

/**
 * movedPictures comes first, so a name listed below it replaces a moved picture of that name.
 */
export const battlePictures = definePictures('bg', {
  ...movedPictures,
  'dice_light_yellow.png': beam('yellow'),
  'dice_light_red.png': beam('red'),
  'dice_light_blue.png': beam('sky'),
  'dice_light_pink.png': beam('pink'),
  'meteor.png': falling('orange'),
  'meteor1.png': falling('violet'),
  'meteorfire.png': falling('red'),
  'shadow_soul.png': soul,
  'sun_round.png': ring,
  ...Object.fromEntries([0, 1, 2, 3, 4, 5].map((i) => [`bomb_buff_${i}.png`, fallout(i % 2 ? 'orange' : 'yellow')])),
});
