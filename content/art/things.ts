// What players own and win: currencies, tokens, chests, avatars, badges, ranks.

import { honors, tiers } from '../tables/progress';
import { type CreatureName, creature } from './creatures/creatures';
import { dice } from './dice/dice';
import type { Emblem } from './dice/parts';
import {
  at,
  badge,
  card,
  cell,
  chest,
  clip,
  down,
  emblems,
  fittedText,
  glow,
  INK,
  icon,
  line,
  medal,
  metal,
  mirror,
  onGrid,
  oval,
  path,
  type Quality,
  type Ramp,
  ramps,
  rays,
  rect,
  solid,
  star,
  type Tier,
  text,
  tint,
  turn,
} from './kit';
import { cake } from './props';
import { defineAnimation, definePictures, type Picture, picture } from './recipe';

/**
 * The side of an item's picture. Some drawings below are written in numbers that fit 110, such as
 * the lanes of the battlefields and the word tiles, so changing this alone would leave them out of
 * place.
 */
const size = 110;
/**
 * A drawing in grid coordinates around 0, 0 that is told how wide its outline must be. The makers
 * below take colours and signs first and return such a function, which `thing` then hands to
 * `onGrid`.
 */
type Draw = (outline: number) => string;
const thing = (draw: Draw) => picture(size, size, onGrid(size, draw));
const sign = (name: string) => picture(size, size, icon(size, name));
const white = '#ffffff';

/** A coin of its own kind: a rim and a sign pressed into it. */
const token =
  (ramp: Ramp, emblem: Emblem): Draw =>
  (w) => {
    // The tones are taken by position. The dark disc is painted first and the base disc over it
    // sits 2 lower and is 2 flatter, so a dark sickle of up to 4 stays visible at the top: that
    // makes the face look sunken. The emblem is painted twice, dark and 3 lower, then bright,
    // which gives it an edge below.
    const [glowing, light, base, deep] = ramps[ramp];
    return (
      solid(oval(0, 0, 44), down(light, base), w, 4) +
      tint(deep, oval(0, 0, 33), 0.65) +
      tint(base, oval(0, 2, 33, 31)) +
      at(0, 3, tint(deep, emblems[emblem]), 0.46) +
      at(0, 0, tint(glowing, emblems[emblem]), 0.46)
    );
  };
/** A ticket with bitten ends. */
const ticket =
  (ramp: Ramp, emblem: Emblem): Draw =>
  (w) => {
    const [glowing, light, base, deep] = ramps[ramp];
    // The arcs run against the direction of the outline, so they cut half circles of radius 9 into
    // both ends instead of bulging outwards.
    const paper = 'M-46-28H46V-9A9 9 0 0 0 46 9V28H-46V9A9 9 0 0 0-46-9Z';
    // The dashed line at -20 parts the stub from the rest. The emblem stands at 13, the middle
    // between the line and the edge at 46. It is scaled to 0.4, so its outline is asked for at 1.6
    // times `w` and ends at 0.64; with plain `w` it would nearly vanish. Other scaled emblems
    // below do the same.
    const seam = line('M-20-24V24', deep, 3, 0.8, '6 5');
    return turn(
      -14,
      solid(paper, down(light, base), w, 3) + seam + at(13, 0, solid(emblems[emblem], down(white, glowing), w * 1.6, 3), 0.4),
    );
  };
/** A cut stone; better kinds show up to three of them. */
const stone =
  (ramp: Ramp, count: number): Draw =>
  (w) => {
    const [glowing, light, base, deep] = ramps[ramp];
    // The whole stone is painted first, then a bright facet at the upper left and a dark one at
    // the lower right, both translucent and both within its outline.
    const shard =
      solid('M-16-34L8-44L24-18L18 40L-18 40L-26-6Z', down(light, base), w, 2) +
      tint(glowing, 'M-16-34L8-44L-2-10L-26-6Z', 0.8) +
      tint(deep, 'M-2-10L24-18L18 40H2Z', 0.35);
    // The companions are the same stone at 0.66 and 12 lower. They are added before the main one
    // and so stand behind it: the left one for a count above 1, the right one above 2. A count
    // over 3 looks like 3.
    const small = at(0, 12, shard, 0.66);
    return (
      (count > 1 ? at(-26, 2, turn(-16, small)) : '') + (count > 2 ? at(26, 2, turn(16, small)) : '') + at(0, 2, shard, 0.96)
    );
  };
/**
 * The head, its hole and the shaft are one path, so a single outline runs round them. The hole is
 * drawn in the opposite direction to the head, which keeps it open under SVG's normal fill rule.
 * The shaft runs in the same direction as the head, so the place where they overlap stays filled.
 */
const keyOf =
  (ramp: Ramp): Draw =>
  (w) =>
    turn(
      35,
      solid(
        'M0-50A21 21 0 1 1 0-8A21 21 0 1 1 0-50Z M0-38A9 9 0 1 0 0-20A9 9 0 1 0 0-38Z M-6-12H6V18H19V27H6V33H15V42H6V46H-6Z',
        metal(ramp),
        w,
        2,
      ),
    );
/**
 * Each place is the middle and the size of one icon, turned into a corner by taking off half: -24,
 * 18 with size 48 is put at -48, -6. Later places cover earlier ones, so their order decides what
 * lies on top. The outline width is not used, as the icons are ready drawings.
 */
const heap =
  (name: 'coin' | 'gem', places: [number, number, number][]): Draw =>
  () =>
    places.map(([x, y, s]) => at(x - s / 2, y - s / 2, icon(s, name))).join('');
const wordTile = (words: [string, string], ramp: Ramp) =>
  picture(size, size, (say) => {
    // The word is known just when a language is drawn, so its size is chosen here: a single
    // Chinese character gets 60, an English word starts from 42 and is held to a width of 96 by
    // `fittedText`.
    const word = say(...words);
    return at(3, 2, card(104, 106, ramp, { r: 22, thickness: 8 })) + fittedText(55, 53, word, 96, word.length > 1 ? 42 : 60);
  });
const emblem =
  (name: Emblem, ramp: Ramp): Draw =>
  (w) =>
    solid(emblems[name], metal(ramp), w, 4);

/**
 * The keys carry no extension; `named` adds it. The four `dj_zi_` tiles form a phrase when read in
 * order, in Chinese and in English, so they must be changed together. In `dj_fuqian` the sticks
 * precede the pot, which hides their lower ends. `dj_baoxiangjifen` calls `onGrid` itself because
 * its chest is placed in the picture's own coordinates, from the corner, and not on the grid.
 */
const items: Record<string, Picture> = {
  dj_jinbi: sign('coin'),
  dj_zuanshi: sign('gem'),
  dj_huangguan: sign('crown'),
  dj_jiangbei: sign('trophy'),
  dj_yaoshi: sign('key'),
  dj_jingyan: picture(
    size,
    size,
    onGrid(size, (w) => solid(star(5, 50, 27), down(ramps.sky[1], ramps.sky[2]), w, 5) + text(0, 14, 'XP', 30, { width: 4 })),
  ),
  dj_zhenrongquan: thing(ticket('violet', 'swords')),
  dj_shuaxinbi: thing(token('green', 'swap')),
  dj_huoba: thing(
    (w) =>
      solid('M-11 0H11L5 48H-5Z', metal('wood'), w, 3) +
      solid(rect(-17, -6, 34, 12, 5), metal('stone'), w, 2) +
      at(
        0,
        -26,
        solid(emblems.flame, down('#ffe566', '#f8802a'), w * 1.6, 4) + at(0, 12, tint('#fff6b0', emblems.flame), 0.5),
        0.52,
      ),
  ),
  dj_chanzi: thing((w) =>
    turn(
      38,
      solid(rect(-5, -40, 10, 52, 4) + rect(-16, -48, 32, 11, 5), metal('wood'), w, 2) +
        solid('M-20 8H20V28C20 42 8 50 0 50C-8 50-20 42-20 28Z', metal('stone'), w, 4),
    ),
  ),
  dj_zhuanpanquan: thing(ticket('pink', 'star')),
  dj_xuyuanbi: thing(token('teal', 'leaf')),
  dj_fuqian: thing(
    (w) =>
      turn(-14, solid(rect(-5, -50, 10, 60, 3), metal('red'), w, 2)) +
      turn(12, solid(rect(-5, -50, 10, 60, 3), metal('yellow'), w, 2)) +
      solid(rect(-5, -48, 10, 60, 3), metal('cream'), w, 2) +
      solid('M-30-6H30L24 44H-24Z', metal('wood'), w, 4) +
      at(0, 19, tint(ramps.wood[0], emblems.clover), 0.3),
  ),
  dj_pintu: thing(emblem('puzzle', 'sky')),
  dj_touzibi: thing(
    (w) =>
      solid(oval(0, 0, 44), metal('violet'), w, 4) +
      tint(ramps.violet[3], rect(-21, -21, 42, 42, 10)) +
      tint(ramps.violet[0], rect(-21, -24, 42, 42, 10)) +
      tint(ramps.violet[3], oval(-10, -13, 4.6) + oval(10, 7, 4.6) + oval(10, -13, 4.6) + oval(-10, 7, 4.6)),
  ),
  dj_jiaohuan1: thing(token('stone', 'swap')),
  dj_jiaohuan2: thing(token('sky', 'swap')),
  dj_jiaohuan3: thing(token('violet', 'swap')),
  dj_jiaohuan4: thing(token('orange', 'swap')),
  dj_menpiao: thing(ticket('orange', 'helmet')),
  dj_gongxian: thing(token('sky', 'shield')),
  dj_saijijifen: thing(token('pink', 'luckyStar')),
  dj_huoyue: thing(token('teal', 'bolt')),
  dj_zhouhuoyue: thing(token('orange', 'sun')),
  dj_binggan: thing(
    (w) =>
      solid('M0-44C28-44 46-24 44 2C42 28 24 44 0 44C-26 44-44 26-44 0C-44-26-26-44 0-44Z', down('#f0bd78', '#cf8a45'), w, 5) +
      tint(
        '#7a4426',
        oval(-18, -14, 7, 6) + oval(14, -20, 6) + oval(20, 10, 7, 6) + oval(-8, 20, 6) + oval(-26, 8, 4) + oval(2, 0, 5),
      ),
  ),
  dj_xingxing: thing(emblem('luckyStar', 'yellow')),
  dj_qianghuashi: thing(stone('sky', 1)),
  dj_shishishi: thing(stone('violet', 2)),
  dj_chuanshuoshi: thing(stone('orange', 3)),
  dj_shuijing: thing((w) => solid(emblems.crystal, down('#eafaff', '#bf9dff', '#895cee'), w, 4)),
  dj_baoxiangjifen: picture(size, size, onGrid(size, token('red', 'star')) + at(50, 54, chest(54, { tier: 'royal' }))),
  dj_manghequan: thing(ticket('teal', 'question')),
  dj_juanzhou: thing(
    (w) =>
      solid(rect(-30, -34, 60, 68, 3), metal('cream'), w, 3) +
      solid(rect(-42, -46, 84, 18, 9) + rect(-42, 28, 84, 18, 9), down('#fff8e6', '#e6b074'), w, 3) +
      at(0, 0, tint(ramps.orange[2], emblems.rune), 0.36) +
      tint(ramps.red[2], oval(-42, -37, 5, 9) + oval(42, -37, 5, 9) + oval(-42, 37, 5, 9) + oval(42, 37, 5, 9)),
  ),
  dj_denglong: thing(
    (w) =>
      line('M0-48V-30M0 30V48', ramps.yellow[3], 5) +
      solid('M0-30C34-30 44-14 44 0C44 14 34 30 0 30C-34 30-44 14-44 0C-44-14-34-30 0-30Z', metal('red'), w, 5) +
      line('M-18-28C-26-10-26 10-18 28M18-28C26-10 26 10 18 28M0-30V30', ramps.red[3], 3, 0.5) +
      solid(rect(-20, -37, 40, 11, 4) + rect(-20, 26, 40, 11, 4), metal('yellow'), w, 2),
  ),
  dj_lingpai: thing(
    (w) =>
      solid('M-28-40C-10-50 10-50 28-40L34 30C20 46-20 46-34 30Z', metal('yellow'), w, 4) +
      at(0, 0, tint('#b4661a', emblems.shield), 0.44) +
      at(0, -3, tint('#fff6b0', emblems.shield), 0.42),
  ),
  dj_yaoshi_1: thing(keyOf('yellow')),
  dj_yaoshi_2: thing(keyOf('sky')),
  dj_yaoshi_3: thing(keyOf('red')),
  dj_dangao: picture(size, size, cake(size)),
  dj_jinianzhang: sign('medalStar'),
  dj_ronglianzhi: thing(
    (w) =>
      solid('M-40-12H40C40 24 24 42 0 42C-24 42-40 24-40 12Z', metal('stone'), w, 4) +
      tint('#ff9f2e', oval(0, -11, 34, 8)) +
      tint('#fff0a0', oval(0, -12, 24, 4)) +
      at(0, -34, solid(emblems.flame, down('#ffe566', '#f8802a'), w * 2.4, 4), 0.3),
  ),
  dj_zi_1: wordTile(['骰', 'Dice'], 'red'),
  dj_zi_2: wordTile(['子', 'in'], 'sky'),
  dj_zi_3: wordTile(['王', 'the'], 'green'),
  dj_zi_4: wordTile(['国', 'Clouds'], 'violet'),
  dj_jinbi_1: thing(
    heap('coin', [
      [-24, 18, 48],
      [24, 18, 48],
      [0, 20, 50],
      [-12, -6, 46],
      [14, -6, 46],
      [0, -26, 46],
    ]),
  ),
  dj_zuanshi_1: thing(
    heap('gem', [
      [-24, 14, 50],
      [24, 14, 50],
      [0, -14, 50],
      [0, 22, 54],
    ]),
  ),
};

// Packs wear a ribbon in the colour of their shelf.
const packs: Record<string, [ramp: Ramp, ribbon: Ramp]> = {
  first: ['red', 'yellow'],
  pack: ['violet', 'yellow'],
  hot: ['orange', 'cream'],
  grow: ['green', 'yellow'],
  active: ['pink', 'sky'],
  lineup: ['blue', 'yellow'],
  privilege: ['night', 'yellow'],
  help: ['teal', 'cream'],
};
/**
 * Built from the back: box, lid, band, bow. The lid is wider than the box and overlaps its top by
 * 6, the band runs over both, and the bow comes last to hide the band's upper end.
 */
const present =
  (box: Ramp, ribbon: Ramp): Draw =>
  (w) =>
    solid(rect(-36, -6, 72, 50, 8), metal(box), w) +
    solid(rect(-43, -22, 86, 22, 8), metal(box), w, 2) +
    tint(metal(ribbon), rect(-9, -20, 18, 64, 1)) +
    solid('M0-22C-10-50-42-50-36-30C-32-20-12-18 0-22C12-18 32-20 36-30C42-50 10-50 0-22Z', metal(ribbon), w, 2);
/**
 * `as const` keeps each pair a tuple of name and picture; as a mixed array `named` would not
 * accept it.
 */
const packIcons = Object.entries(packs).map(([name, [box, ribbon]]) => [`lb_${name}`, thing(present(box, ribbon))] as const);

/**
 * The key goes into file names and the value chooses the look. One entry yields a closed icon, an
 * open icon and, unless the key begins with `zixuan`, an animation of the opening, so renaming a
 * key renames all of them.
 */
const chests: Record<string, Tier> = {
  mu: 'wood',
  tie: 'iron',
  mianfei: 'free',
  duizhan: 'battle',
  qishi: 'knight',
  longchao: 'dragon',
  xietong: 'silver',
  huangguan: 'crown',
  huangjin: 'golden',
  zuanshi: 'diamond',
  wangzhe: 'king',
  manghe: 'mystery',
  zixuan_1: 'choice1',
  zixuan_2: 'choice2',
  zixuan_3: 'choice3',
  zixuan_4: 'choice4',
};
/**
 * Two pictures per chest, flattened into one list. The open chest is drawn at 118 instead of 130:
 * moved by 6 it stays centred, and moved down by 12 it still stands on the lower edge.
 */
const chestIcons = Object.entries(chests).flatMap(([name, tier]) => [
  [`bx_${name}`, picture(130, 130, chest(130, { tier }))] as const,
  [`bx_${name}_open`, picture(130, 130, at(6, 12, chest(118, { tier, open: true })))] as const,
]);

// Union flags, signs of what a die does, and badges of honour.
const totems: Record<string, [sign: Emblem, ramp: Ramp]> = {
  jian: ['swords', 'red'],
  dun: ['shield', 'blue'],
  liu: ['clover', 'green'],
  chengbao: ['bastion', 'orange'],
  long: ['dragon', 'violet'],
  huangguan: ['luckyStar', 'pink'],
};
/**
 * The cloth is painted over the lower part of the pole and ends in a notch, 38 at the sides and 22
 * in the middle. The emblem is centred at -9 to stay clear of that notch.
 */
const flags = Object.entries(totems).map(
  ([name, [emblemName, ramp]]) =>
    [
      `tt_${name}`,
      thing(
        (w) =>
          solid(rect(-42, -48, 84, 10, 5), metal('wood'), w, 1.5) +
          solid('M-34-40H34V38L0 22L-34 38Z', metal(ramp), w, 4) +
          at(0, -9, solid(emblems[emblemName], down(white, '#ffe566'), w * 1.8, 3), 0.48),
      ),
    ] as const,
);
/**
 * The sign is a plain string here, while `totems` asks for an `Emblem`, so a misspelt name in this
 * table passes the type check.
 */
const effects: Record<string, [sign: string, ramp: Ramp]> = {
  boss: ['demon', 'red'],
  chain: ['chain', 'sky'],
  chance: ['clover', 'green'],
  charge: ['battery', 'yellow'],
  crit: ['skull', 'red'],
  link: ['twins', 'pink'],
  poison: ['bubbles', 'lime'],
  power: ['fist', 'orange'],
  push: ['wave', 'sky'],
  skill: ['spark', 'violet'],
  slow: ['snow', 'sky'],
  sp: ['energy', 'violet'],
  speed: ['chevrons', 'yellow'],
  splash: ['sun', 'orange'],
  stun: ['luckyStar', 'yellow'],
  time: ['clock', 'teal'],
  trap: ['caltrop', 'wood'],
  weaken: ['heartbreak', 'pink'],
};
const effectIcons = Object.entries(effects).map(
  ([name, [emblemName, ramp]]) => [`attr_${name}`, picture(64, 64, badge(64, emblemName, { ramp }))] as const,
);

/**
 * Keyed by the id of an honour in the progress table. The type promises a value for any number, so
 * TypeScript does not report an id that has no entry.
 */
const deeds: Record<number, [sign: string, ramp: Ramp]> = {
  1: ['cutlery', 'orange'],
  2: ['trophy', 'blue'],
  3: ['trophy', 'violet'],
  4: ['handshake', 'green'],
  5: ['question', 'sky'],
  6: ['skull', 'red'],
  7: ['film', 'teal'],
  8: ['coin', 'night'],
  9: ['padlock', 'wood'],
  10: ['refresh', 'green'],
  11: ['swords', 'red'],
  12: ['target', 'sky'],
  13: ['demon', 'violet'],
  14: ['axe', 'orange'],
  15: ['crown', 'red'],
};
/**
 * Five leaves fanned 30 degrees apart. Each is tilted by -24, moved 38 out from the middle and
 * then swung to its angle; the order matters, as turning before moving would spin the leaf in
 * place. This makes the right half of the wreath.
 */
const sprig = [-70, -40, -10, 20, 50]
  .map((angle) => turn(angle, at(38, 0, turn(-24, 'M-2 14C-12 4-10-10 0-17C10-10 10 4-2 14Z'))))
  .join('');
/**
 * Turning by 18 shifts the fan to run from -52 to 68 degrees, leaving the wreath open at the top.
 * The turn has to come before `mirror`, so that the left half leans the opposite way.
 */
const laurel = at(0, -2, mirror(turn(18, sprig)), 0.96);
const honorIcons = honors.map(({ id }) => {
  // Taking an entry apart throws if there is none, and this runs as soon as the module is loaded.
  // A new honour in the table therefore needs its line in `deeds` first.
  const [emblemName, ramp] = deeds[id];
  return [
    `honor_${id}`,
    picture(
      120,
      120,
      onGrid(
        120,
        (w) =>
          solid(laurel, metal('yellow'), w, 3) +
          solid(path('M0-46L32-28V8L0 26L-32 8V-28Z'), metal(ramp), w, 4) +
          `<g fill="none" stroke="${ramps[ramp][0]}" stroke-width="3" stroke-linejoin="round">${path('M0-38L25-24V4L0 18L-25 4V-24Z')}</g>` +
          at(-22, -32, icon(44, emblemName)),
      ),
    ),
  ] as const;
});

/**
 * Turns pairs into a record of file names. A name that occurs twice keeps the last picture without
 * a warning; the lists joined for `icons` avoid that by their different prefixes, such as `lb_`,
 * `bx_`, `tt_` and `pf_`.
 */
const named = (entries: (readonly [string, Picture])[]) =>
  Object.fromEntries(entries.map(([name, drawn]) => [`${name}.png`, drawn]));

// Small battlefields for the wardrobe.
const skinColours: Record<number, [ground: Ramp, lane: Ramp, sign: Emblem]> = {
  2: ['grass', 'sand', 'leaf'],
  5: ['sugar', 'cream', 'cake'],
  6: ['moss', 'iris', 'moon'],
  8: ['coal', 'clay', 'volcano'],
  11: ['frost', 'ice', 'snow'],
  12: ['royal', 'marble', 'luckyStar'],
};
/**
 * The keys of the table arrive as strings and go straight into the name, as in `pf_2`.
 */
const skinIcons = Object.entries(skinColours).map(([id, [ground, road, emblemName]]) => {
  // The upper face of the card, used as a clip: it ends at 98 of 110, so the card's thick lower
  // edge stays visible under the field.
  const face = rect(4, 4, 102, 94, 18);
  // The lane is one path stroked twice, 20 wide in a darker tone and 14 wide in a lighter one,
  // which leaves a border of 3 on each side. It starts and ends at 110, below the face, so the
  // clip cuts its ends off cleanly. Both strokes need the same path or the border becomes uneven.
  const field =
    tint(down(ramps[ground][0], ramps[ground][1]), rect(0, 0, size, size)) +
    line('M22 110V42Q22 26 38 26H72Q88 26 88 42V110', ramps[road][2], 20) +
    line('M22 110V42Q22 26 38 26H72Q88 26 88 42V110', ramps[road][1], 14);
  // The emblem of 44 stands at 33 and reaches 77, just between the inner edges of the lane at 32
  // and 78.
  return [
    `pf_${id}`,
    picture(
      size,
      size,
      card(size, size, ground, { r: 22, thickness: 8 }) +
        clip(face, field) +
        at(
          33,
          46,
          onGrid(44, (w) => solid(emblems[emblemName], down(white, '#ffe566'), w, 4)),
        ),
    ),
  ] as const;
});

/**
 * All lists end in one record, as the pictures share the folder `icon`.
 */
export const icons = definePictures(
  'icon',
  named([...Object.entries(items), ...packIcons, ...chestIcons, ...flags, ...effectIcons, ...honorIcons, ...skinIcons]),
);

// Avatars look out of their frame.
const portrait = (quality: Quality, art: string) =>
  picture(101, 101, cell(101, { quality }) + clip(rect(9, 10, 83, 76, 11), art));
/**
 * Centred across the frame of 101: with a scale of 74 it starts at 13.5. The top is fixed at 18,
 * so such a creature ends at 92, while the clip in `portrait` stops at 86 and cuts it off at the
 * frame.
 */
const someone = (name: CreatureName, scale = 84) => at((101 - scale) / 2, 18, creature(scale, name));
/**
 * The ears go before the head so that it covers their roots, and the collar and its bell come
 * last, over the chin.
 */
const cat: Draw = (w) =>
  solid(mirror('M8-34L34-50L38-14Z'), metal('cream'), w, 3) +
  solid('M0-36C30-36 42-18 42 4C42 30 24 42 0 42C-24 42-42 30-42 4C-42-18-30-36 0-36Z', metal('cream'), w, 4) +
  tint(INK, oval(-16, -2, 4.5, 6) + oval(16, -2, 4.5, 6)) +
  line('M-8 12C-4 17 0 15 0 11C0 15 4 17 8 12M-44 6L-28 8M44 6L28 8M-43 16L-28 14M43 16L28 14', INK, 3) +
  tint('#f05c7a', 'M-4 6H4L0 11Z') +
  solid(rect(-26, 32, 52, 9, 4), metal('red'), w, 2) +
  solid(oval(0, 42, 8), metal('yellow'), w, 2);
/**
 * The quality sets the frame. Art is placed from the corner of the whole picture and not from the
 * inside of the frame, so an offset has to allow for the border.
 */
const avatars: Record<string, Picture> = {
  tx_moren: portrait('rare', at(16, 13, dice(68, { kind: 'fire' }))),
  tx_yunduo: portrait('rare', someone('storm', 74)),
  tx_tuanzi: portrait('normal', someone('walker', 74)),
  tx_zhaocai: portrait('epic', at(14, 13, onGrid(74, cat))),
  tx_baiyin: portrait('normal', someone('knight', 74)),
  tx_huangjin: portrait('legendary', someone('boulder', 74)),
  tx_zuanshi: portrait('rare', someone('moth', 74)),
  tx_wangzhe: portrait('epic', someone('dragon', 74)),
  tx_leishen: portrait('legendary', at(16, 13, dice(68, { kind: 'bolt' }))),
  tx_xiongmao: portrait(
    'epic',
    at(
      14,
      14,
      onGrid(
        74,
        (w) =>
          solid(oval(-30, -30, 14) + oval(30, -30, 14), '#3a3f66', w, 3) +
          solid('M0-36C30-36 44-18 44 4C44 30 24 42 0 42C-24 42-44 30-44 4C-44-18-30-36 0-36Z', down(white, '#dfe8fb'), w, 4) +
          tint('#3a3f66', turn(20, oval(-18, 4, 10, 13)) + turn(-20, oval(18, 4, 10, 13))) +
          tint(white, oval(-15, -2, 4) + oval(15, -2, 4)) +
          tint('#3a3f66', oval(0, 12, 6, 4)) +
          line('M-7 20C-3 24 3 24 7 20', '#3a3f66', 3),
      ),
    ),
  ),
};
export const photos = definePictures('photo', named(Object.entries(avatars)));
/**
 * The same drawings once more, in the folder of the items. The prefix `tx_` keeps them apart from
 * the names in `icons`.
 */
export const avatarItems = definePictures('icon', named(Object.entries(avatars)));

// Ranks: four tiers of five grades. The metal tells the tier, the pips the grade.
const metals: [frame: Ramp, field: Ramp][] = [
  ['stone', 'sky'],
  ['yellow', 'orange'],
  ['sky', 'violet'],
  ['yellow', 'red'],
];
/**
 * The number in the name runs on through the tiers: tier 0, grade 0 gives `rank_1` and tier 3,
 * grade 4 gives `rank_20`. The pips count from one as well, so the first grade shows one.
 */
export const ranks = definePictures(
  'rank',
  named(
    tiers.flatMap((_, tier) =>
      Array.from({ length: 5 }, (_, grade) => {
        // There must be a pair in `metals` for each entry of `tiers`; a tier beyond the fourth
        // would throw here while the module loads. The crown is tied to index 3 and not to the
        // last tier.
        const [frame, field] = metals[tier];
        return [
          `rank_${tier * 5 + grade + 1}`,
          picture(120, 120, at(7, 8, medal(106, { ramp: field, pips: grade + 1, frame, crowned: tier === 3 }))),
        ] as const;
      }),
    ),
  ),
);

// A chest that is opened crouches, jumps and bursts open.
const opening = (tier: Tier): Picture[] => {
  const side = 300;
  // The chest is drawn around a point near its feet, which is then put at 150, 272. Scaling works
  // from that point, so a squashed chest stays on the ground instead of shrinking towards its
  // middle. `lift` moves the point up: 16 puts it at 256.
  const stretched = (x: number, y: number, open: boolean, lift = 0) =>
    `<g transform="translate(150 ${272 - lift}) scale(${x} ${y})">${at(-100, -186, chest(200, { tier, open }))}</g>`;
  // A square of 280 at 10, 8 has its middle at 150, 148, behind the chest. One strength drives
  // glow and rays, so they fade together.
  const light = (strength: number) => at(10, 8, glow(280, '#ffe566', strength) + rays(280, '#fff6b8', 14, strength));
  // Wide and low, then tall and narrow in the air, then open. The lid changes in the same frame as
  // the light appears, which hides the jump between the two drawings. The light peaks in the fifth
  // frame and is still at 0.35 in the last, so an animation that stops there keeps a faint shine.
  return [
    stretched(1, 1, false),
    stretched(1.1, 0.84, false),
    stretched(0.92, 1.12, false, 16),
    light(0.9) + stretched(1.06, 0.9, true),
    light(1) + stretched(0.96, 1.05, true, 6),
    light(0.9) + stretched(1, 1, true),
    light(0.6) + stretched(1, 1, true),
    light(0.35) + stretched(1, 1, true),
  ].map((art) => picture(side, side, art));
};
/**
 * The four chests of choice are left out by the start of their key, so a new key beginning with
 * `zixuan` gets icons but no animation.
 */
const opened = Object.entries(chests).filter(([name]) => !name.startsWith('zixuan'));
/**
 * The key and the ending are joined without a separator: `mu` becomes `box/bx_mubaoxiang`.
 */
export const openings = opened.map(([name, tier]) => defineAnimation(`box/bx_${name}baoxiang`, opening(tier), { scale: 1.2 }));
