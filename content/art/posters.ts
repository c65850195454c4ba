// Pictures with words, drawn from the tables that name them: events, offers, news, the codex, combo skills.

import { activities } from '../tables/activities';
import { basics, modes } from '../tables/codex';
import { comboSkills, lineUps, showcase } from '../tables/collection';
import { dice as diceTable } from '../tables/dice';
import type { Text } from '../tables/text';
import { balloon, booth, bunting, confetti } from './events/fair';
import {
  at,
  card,
  clip,
  down,
  fittedSize,
  icon,
  panel,
  paper,
  qualityRamps,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  text,
  tint,
} from './kit';
import { box, cake, die, monster, type Prop, scene, sign } from './props';
import { defineAtlas, definePictures, type Picture, picture, type Say } from './recipe';

/**
 * The index of an event or codex page picks its colour here, modulo the length, so a new order
 * recolours both. Events also move on by 3 for each full row of eight: event 8, counted from 0,
 * gets (8 + 3) % 8 = 3, pink, not orange again.
 */
const scheme: Ramp[] = ['orange', 'violet', 'sky', 'pink', 'green', 'red', 'teal', 'blue'];

/**
 * `y` is the middle of the line, not its baseline: the letters are set a third of their size
 * lower, so a name that has to shrink stays centred on the same height.
 */
const title = (x: number, y: number, words: string, width: number, largest: number) => {
  const size = fittedSize(words, width, largest);
  return text(x, y + size * 0.34, words, size, { color: down('#ffffff', '#ffffff', '#fff3b0') });
};

/** A card with a burst of light behind its sign, and its name beside it. */
export const banner = (width: number, height: number, ramp: Ramp, art: string, name: Text, about?: Text): Picture =>
  picture(width, height, (say) => {
    const [glow] = ramps[ramp];
    const face = rect(5, 6, width - 10, height - 17, 18);
    // The sign takes a left part 0.75 of the height wide, and the words are centred in the rest.
    // At 600 × 130 that is 97.5 + 502.5 / 2 = 348.75; with a room of 450.5 they start no further
    // left than 123.5, clear of an event's sign, which ends at 112.2. The room is positive only
    // while the banner is wider than 1.15 times its height.
    const middle = height * 0.75 + (width - height * 0.75) / 2;
    const room = width - height * 1.15;
    const words = title(middle, about ? height * 0.38 : height * 0.47, say(...name), room, height * 0.3);
    const small = about ? title(middle, height * 0.68, say(...about), room, height * 0.15) : '';
    const light = clip(face, at(-height * 0.35, -height * 0.5, rays(height * 2, glow, 16, 0.55)));
    return card(width, height, ramp, { r: 22, thickness: 8 }) + light + at(height * 0.14, height * 0.09, art) + words + small;
  });

/** The ribbon with the name of a window of this width. */
export const nameRibbon = (width: number, words: string) => {
  // The ribbon is 80 narrower than the window and the words 170, which keeps 45 free at each end
  // of the ribbon: in a window of 620 the ribbon gets 540 and the words 450.
  const size = fittedSize(words, width - 170, 40);
  return (
    at(40, 2, ribbon(width - 80, 60, { tone: 'yellow' })) + text(width / 2, 32 + size * 0.34, words, size, { outline: '#935f05' })
  );
};

/**
 * `headed` and `sheet` both measure from this. The name ribbon runs from 184 to 244, across the
 * lower edge of the head at 223, and the paper of `sheet` starts at 270, below the ribbon.
 */
const headHeight = 210;
/** A window with its sign and name on top; below them lies `body`, or the plain ground. */
export const headed = (
  width: number,
  height: number,
  ramp: Ramp,
  art: string,
  name: Text | undefined,
  body: (say: Say) => string = () => '',
): Picture =>
  picture(width, height, (say) => {
    const light = clip(
      rect(11, 13, width - 22, headHeight, 9),
      tint(down(ramps[ramp][1], ramps[ramp][2]), rect(0, 0, width, headHeight + 20)) +
        at(width / 2 - 260, -130, rays(520, ramps[ramp][0], 18, 0.6)),
    );
    // The ribbon is joined last and so lies over `body`. In `headed` the body draws in the
    // window's own coordinates, while `sheet` moves it to the corner of its paper.
    const strip = name ? at(0, headHeight - 28, nameRibbon(width, say(...name))) : '';
    return panel(width, height) + light + at(width / 2 - 70, 30, art) + body(say) + strip;
  });

/** The frame of a pop-up that is one picture: its middle stays calm for what is written over it, or holds `body`. */
export const sheet = (
  width: number,
  height: number,
  ramp: Ramp,
  art: string,
  name: Text,
  body: (say: Say) => string = () => '',
): Picture =>
  headed(width, height, ramp, art, name, (say) =>
    at(28, headHeight + 60, paper(width - 56, height - headHeight - 96) + body(say)),
  );

// What stands for each event, in the order of the table: ten to a line. One without a sign gets a present.
// biome-ignore format: the lines count the events
const eventProps: Prop[] = [
  sign('coin'), sign('trophy'), die('joker'), sign('key'), sign('book'), box('wood'), sign('swords'), die('gambler'), sign('gem'), monster('demon'),
  monster('straw'), sign('gem'), monster('ghost'), sign('gift'), die('wave'), box('royal'), die('cake'), die('leaf', true), sign('coin'), die('angel'),
  die('water'), sign('gem'), box('royal', true), monster('piggy'), box('king'), die('pyramid'), die('fairy'), die('sakura'), die('fortune'), die('katana'),
  sign('calendar'), box('king', true), die('prism'), die('offering'), die('whim'), sign('gem'), sign('gem'), sign('gem'), die('pegasus'), die('rune'),
  sign('mail'), sign('mail'), die('moon'), sign('energy'), box('mystery'), die('sun'), die('firecracker'), die('flower'), sign('shop'), die('fortune', true),
  sign('gift'), sign('gem'), box('golden'), sign('gift'), box('diamond', true), box('golden', true), die('dragon', true), die('compass'), die('combo'), sign('calendar'),
  box('king'), die('star', true), die('fire', true), die('cake', true), die('berserker'), sign('medalStar'), box('crown'), sign('friends'), sign('gift'),
];

/** Neighbours in the list seldom share a colour. */
const eventRamp = (index: number) => scheme[(index + Math.floor(index / scheme.length) * 3) % scheme.length];

/**
 * Position ties everything together: event i takes prop i, a colour from i and files numbered i +
 * 1. A row put into the middle of the activities needs a sign at the same place in `eventProps`,
 * or the later events get their neighbour's.
 */
const eventBanners = activities.flatMap(({ name, text: about }, i) => {
  const [ramp, prop] = [eventRamp(i), eventProps[i] ?? sign('gift')];
  const row: [string, Picture][] = [[`activity_${i + 1}.png`, banner(600, 130, ramp, at(12, 15, prop(82)), name)]];
  if (about) row.push([`activity_bg_${i + 1}.png`, sheet(620, 640, ramp, prop(140), name)]);
  return row;
});

/** Packs of the shop by the name of their picture. */
export const offerLooks: Record<string, [ramp: Ramp, sign: string]> = {
  chest: ['violet', 'gift'],
  first: ['red', 'gift'],
  pack: ['violet', 'gift'],
  hot: ['orange', 'gem'],
  grow: ['green', 'star'],
  active: ['pink', 'star'],
  fragment: ['sky', 'puzzle'],
  lineup: ['blue', 'swords'],
  privilege: ['night', 'crown'],
  help: ['teal', 'heart'],
};
/** The art of the recruiting offer. It is also shown alone, as a poster, so it says what is on offer. */
const recruiting = (say: Say) =>
  at(92, 0, rays(380, '#ffffff', 16, 0.9)) +
  at(40, 110, die('prism')(140)) +
  at(384, 110, die('angel')(140)) +
  at(182, 60, die('pegasus')(200)) +
  title(282, 330, say('限时招募', 'Limited Recruiting'), 500, 48) +
  title(282, 396, say('概率提升，尽在商城', 'Better odds, now in the shop'), 500, 30);
/**
 * `undefined` makes the default `body` of `sheet` apply, so the paper stays empty. The paper is
 * 620 - 56 = 564 wide, hence the 282 at which `recruiting` centres its lines.
 */
const offerSheets = Object.entries(offerLooks).map(([name, [ramp, signName]]): [string, Picture] => [
  `shop_bg_${name}.png`,
  sheet(
    620,
    760,
    ramp,
    icon(140, signName),
    ['超值礼包', 'Special Offer', '超值禮包'],
    name === 'fragment' ? recruiting : undefined,
  ),
]);

/**
 * Keyed by the `icon` of a codex page, which also names its files. There is no fallback sign as
 * there is for events, so a page with a new icon needs an entry.
 */
const codexSigns: Record<string, string> = {
  pvp: 'swords',
  pve: 'handshake',
  arena: 'trophy',
  circle: 'refresh',
  royale: 'crown',
  summon: 'plus',
  merge: 'twins',
  power: 'fist',
  crit: 'skull',
  awake: 'sun',
};
/**
 * Modes and basics share one count, so the colours run on from one list to the next. If two pages
 * had the same icon, the later would replace the earlier in `Object.fromEntries`.
 */
const codex = [...modes, ...basics].flatMap((page, i): [string, Picture][] => {
  const ramp = scheme[i % scheme.length];
  const drawn = codexSigns[page.icon];
  return [
    [`codex_${page.icon}.png`, picture(120, 126, card(120, 126, ramp, { r: 24, thickness: 8 }) + at(20, 16, icon(80, drawn)))],
    [`codex_${page.icon}_banner.png`, banner(614, 220, ramp, at(0, 6, icon(150, drawn)), page.name)],
  ];
});

// Names of combo skills and of the dice on the loading screen.
const nameArt = (words: Text, width: number, color: string) =>
  picture(width, 67, (say) => {
    const spelled = say(...words);
    const size = fittedSize(spelled, width - 12, 40);
    // The width grows with the letters, 40 / 6 = 6.7 at full size, but stays at 3 for letters
    // smaller than 18.
    return text(width / 2, 33 + size * 0.36, spelled, size, { color: down('#ffffff', color), width: Math.max(3, size / 6) });
  });
const comboNames = comboSkills.map(({ type, name }): [string, Picture] => [
  `combo_name_${type}.png`,
  nameArt(name, 192, '#ffd873'),
]);
const shown = [...new Set(showcase.map((show) => show.dice))].map((id): [string, Picture] => {
  // Here `die` is a row of the table and hides the imported drawing function. An id without a row
  // falls back to two empty words, since `nameArt` spreads them into `say`.
  const row = diceTable.find((die) => die.id === id);
  return [`show_name_${id}.png`, nameArt(row?.name ?? ['', ''], 300, '#ffb54d')];
});
const groups = [...new Set(showcase.map((show) => show.lineUp))].map((id): [string, Picture] => {
  const row = lineUps.find((lineUp) => lineUp.id === id);
  return [`show_combo_${id}.png`, nameArt(row?.name ?? ['', ''], 300, '#8be0ff')];
});
const skillCards = qualityRamps.map((ramp, i): [string, Picture] => [
  `dice_bg_${i + 1}.png`,
  picture(
    556,
    236,
    card(556, 236, ramp, { r: 30, thickness: 10 }) +
      clip(rect(6, 7, 544, 215, 24), at(-42, -250, rays(640, ramps[ramp][0], 18, 0.6))) +
      tint(ramps[ramp][3], rect(14, 108, 528, 106, 20), 0.55),
  ),
]);

export const posters = definePictures('bg', Object.fromEntries([...eventBanners, ...offerSheets]));
export const codexPictures = definePictures('treasuryicon', Object.fromEntries(codex));
/**
 * Four lists go into one folder. Their prefixes keep the names apart, as an equal name would
 * silently replace the earlier picture.
 */
export const skillNames = definePictures('skill', Object.fromEntries([...comboNames, ...shown, ...groups, ...skillCards]));

/**
 * `x` is the left edge here, unlike in `scene`, where it is the middle: the first balloon covers
 * -270 to -100. Negative `y` is above the ground line.
 */
const balloons: [x: number, y: number, size: number, ramp: Ramp][] = [
  [-270, -650, 170, 'sky'],
  [-170, -560, 130, 'yellow'],
  [60, -580, 130, 'green'],
  [130, -660, 170, 'violet'],
];
/**
 * Later markup covers earlier: the balloons hang behind, then comes the cake, from -210 to 210,
 * and the figures and the gift stand in front of it.
 */
const party =
  balloons.map(([x, y, size, ramp]) => at(x, y, balloon(ramp)(size))).join('') +
  scene(
    [0, 420, cake],
    [-212, 190, monster('gatecrasher')],
    [214, 190, monster('piggy')],
    [-112, 120, die('fire')],
    [112, 120, die('star')],
    [0, 130, sign('gift')],
  );

// Pop-ups that are one picture.
export const popUps = definePictures('bg', {
  'banding_bg.png': sheet(656, 900, 'sky', icon(140, 'phone'), ['手机绑定', 'Link phone', '手機綁定']),
  'anniversary_bg.png': booth({
    name: ['周年庆典', 'Anniversary Party', '週年慶典'],
    height: 860,
    ramp: 'pink',
    top: 784,
    roof: bunting,
    sky: at(0, 20, confetti) + at(0, 230, confetti) + at(0, 440, confetti),
    scene: party,
  }),
});

// What sells best, by kind: offers, packs, month card, token, ranks, league, big card.
const bestSellers: [name: Text | undefined, ramp: Ramp, sign: string][] = [
  // The client writes the title of diamonds, with their price.
  [undefined, 'sky', 'gem'],
  [['超值礼包', 'Special Pack', '超值禮包'], 'violet', 'gift'],
  [['月卡特惠', 'Monthly Card', '月卡特惠'], 'blue', 'calendar'],
  [['荣耀战令', 'Glory Pass', '榮耀戰令'], 'orange', 'crown'],
  [['段位礼包', 'League Rewards', '段位禮包'], 'red', 'medalStar'],
  [['赛季特权', 'Season Privilege', '賽季特權'], 'pink', 'trophy'],
  [['至尊月卡', 'Royal Card', '至尊月卡'], 'night', 'star'],
];
const offerCard = (name: Text | undefined, ramp: Ramp, drawn: string) =>
  picture(250, 300, (say) => {
    const light = clip(rect(6, 7, 238, 280, 17), at(-55, -50, rays(360, ramps[ramp][0], 16, 0.55)));
    // Without a name the sign is smaller and ends at 184 instead of 214, which leaves more of the
    // lower part free. Both sizes are centred on 125, half the card's width.
    const art = name ? at(53, 70, icon(144, drawn)) + title(125, 38, say(...name), 216, 32) : at(65, 64, icon(120, drawn));
    return card(250, 300, ramp, { r: 22, thickness: 8 }) + light + art;
  });
/**
 * The place in `bestSellers` is the number in the file name, counted from 0 here, so new rows
 * belong at the end.
 */
export const giftbag = defineAtlas('giftbag', {
  ...Object.fromEntries(bestSellers.map((seller, kind) => [`hot_events_${kind}.png`, offerCard(...seller)])),
  'double_icon.png': picture(64, 44, card(64, 44, 'red', { r: 14, thickness: 5 }) + text(32, 29, '×2', 26)),
});
