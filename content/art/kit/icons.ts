/*
 * Draws icons, treasure chests, rank medals and round badges as markup on the 100 by 100 grid of
 * onGrid(), centred on 0,0. Every drawing is a function of the outline width, which onGrid() works
 * out from the final size, so nothing is drawn until a size is known. The chest and medal reuse
 * drawings from the icon table, and the badge wraps a finished icon. Where a drawing is scaled
 * down inside another, its outline is usually widened first to make up for the shrinking.
 */
import { type Emblem, emblems } from '../dice/parts';
import type { Ramp } from './paint';
import {
  at,
  down,
  gold,
  INK,
  line,
  metal,
  mirror,
  onGrid,
  oval,
  pipGrid,
  radial,
  ramps,
  rect,
  solid,
  star,
  tint,
  turn,
  white,
} from './paint';
import { signs } from './signs';

// Icons
const blade = (w: number) =>
  solid('M-7-46L0-58L7-46V16H-7Z', down('#ffffff', ramps.stone[1]), w, 2) +
  line('M0-44V10', ramps.stone[2], 2.5, 0.6) +
  solid(rect(-19, 13, 38, 10, 5) + rect(-5, 20, 10, 20, 4) + oval(0, 43, 8), gold, w, 2);
/**
 * The hair comes after the face because its lower edge has to cover the top of the head.
 */
const player = (ramp: Ramp, w: number) =>
  solid('M-30 44C-30 18-18 10 0 10C18 10 30 18 30 44Z', metal(ramp), w) +
  solid(oval(0, -10, 23), down('#ffe9cf', '#ffc79c'), w) +
  tint(INK, oval(-8, -7, 3, 4) + oval(8, -7, 3, 4)) +
  line('M-7 3C-3 7 3 7 7 3', INK, 3) +
  solid('M-26-12C-28-40 28-40 26-12C10-20-10-20-26-12Z', metal(ramp), w * 0.8, 2) +
  tint('#ffffff', oval(0, -26, 4.5));
/**
 * Fixes shape and paint now and leaves the outline for later, which fits simple one-piece signs
 * into the same table as the drawn ones.
 */
function glyph(shape: string, fill = white) {
  return (w: number) => solid(shape, fill, w, 2);
}
/**
 * The inner circle runs against the outer one, which leaves it open as a hole under SVG's default
 * nonzero fill rule. The stem runs with the outer circle, so their overlap stays filled.
 */
const key = 'M0-50A21 21 0 1 1 0-8A21 21 0 1 1 0-50Z M0-38A9 9 0 1 0 0-20A9 9 0 1 0 0-38Z M-6-12H6V18H19V27H6V33H15V42H6V46H-6Z';

/**
 * Each entry draws around 0,0 with the outline it is given. Small details take a fraction of it so
 * that ink does not swallow them.
 */
const icons: Record<string, (outline: number) => string> = {
  // The dark square is offset by 3, 3 before the turn of 45 degrees, which moves it about 4.2
  // straight down, as a shade under the light one.
  coin: (w) =>
    solid(oval(0, 0, 44), gold, w) +
    tint('#d98410', oval(0, 0, 32)) +
    tint('#ffca35', oval(0, 2, 32, 30)) +
    tint('#c97410', turn(45, rect(-12, -12, 30, 30, 8))) +
    tint('#fff3a6', turn(45, rect(-15, -15, 30, 30, 8))) +
    tint('#e08d14', oval(0, 0, 6)),
  // The facets reuse the corner points of the outer shape, so the points have to be moved
  // together.
  gem: (w) =>
    solid('M-25-36H25L46-9L0 43L-46-9Z', down('#7fe3ff', '#2f9df5'), w, 2) +
    tint('#c9f6ff', 'M-25-36L-15-9H15L25-36Z') +
    tint('#4fc4ff', 'M-46-9H-15L0 43Z') +
    tint('#1d7fe0', 'M46-9H15L0 43Z', 0.75) +
    tint('#8fe9ff', 'M-15-9H15L0 43Z') +
    line('M-34-14L-24-28', '#ffffff', 5),
  key: glyph(turn(35, key), gold),
  trophy: (w) =>
    solid(mirror('M24-26C44-32 46 4 16 4L18-5C32-4 34-18 24-18Z') + rect(-6, 8, 12, 24, 2), gold, w, 2) +
    solid('M-28-42H28C30-8 18 16 0 16C-18 16-30-8-28-42Z', gold, w) +
    solid(rect(-24, 28, 48, 15, 5), metal('violet'), w, 2) +
    at(0, -15, tint('#d98410', star(5, 14, 7))),
  crown: (w) =>
    solid('M-36 30L-44-22L-20-4L0-36L20-4L44-22L36 30Z', gold, w) +
    tint('#d98410', rect(-34, 17, 68, 7, 3), 0.6) +
    solid(oval(0, 8, 8), metal('red'), w / 2, 1) +
    solid(oval(-44, -24, 5) + oval(0, -39, 6) + oval(44, -24, 5), '#fff2a8', w, 1),
  life: (w) => solid(emblems.heart, metal('red'), w, 4) + line('M-32-18C-32-26-26-30-20-30', '#ffffff', 6, 0.9),
  helmet: (w) =>
    solid('M-34-4C-44-58 44-58 34-4L18-8C20-30-20-30-18-8Z', metal('red'), w, 2) +
    solid('M-33 4C-33-40 33-40 33 4V24C33 36 23 44 9 45V16H-9V45C-23 44-33 36-33 24Z', gold, w, 2) +
    tint(INK, mirror('M5 0C14-4 24-2 26 2C24 10 12 12 5 9Z')),
  energy: (w) =>
    solid(oval(0, 0, 42), radial('#8a6bff', '#4b2fc0'), w) + solid(star(4, 36, 13), down('#ffffff', '#ffe566'), w * 0.6, 2),
  // The shackle is drawn first; its ends reach down to -4, behind the body that starts at -10.
  lock: (w) =>
    solid('M-24-4V-20C-24-52 24-52 24-20V-4H12V-20C12-36-12-36-12-20V-4Z', metal('stone'), w, 2) +
    solid(rect(-34, -10, 68, 52, 12), gold, w) +
    tint(INK, oval(0, 12, 8) + rect(-4, 12, 8, 17, 4)),
  timer: (w) => solid(oval(0, 0, 42), metal('sky'), w) + tint('#ffffff', oval(0, 0, 30)) + line('M0-18V0L13 8', INK, 7),
  swords: (w) => turn(-42, blade(w)) + turn(42, blade(w)),
  // The awning comes after the wall to hide its top edge, and the cream stripes repeat the
  // awning's scallops to line up with them.
  shop: (w) =>
    solid(rect(-34, -8, 68, 50, 5), metal('wood'), w) +
    tint(ramps.wood[3], rect(-22, 8, 20, 34, 4)) +
    tint('#bdf0ff', rect(5, 8, 20, 18, 4)) +
    solid('M-36-42H36L46-10C46 4 28 4 28-6C28 4 10 4 9-6C9 4-9 4-9-6C-10 4-28 4-28-6C-28 4-46 4-46-10Z', metal('red'), w) +
    tint('#fff6ea', 'M-21-42H-7L-9-6C-9 2-27 2-28-6Z M7-42H21L28-6C28 2 10 2 9-6Z'),
  gift: (w) =>
    solid(rect(-34, -6, 68, 48, 7), metal('violet'), w) +
    solid(rect(-40, -20, 80, 20, 7), metal('violet'), w, 2) +
    tint(gold, rect(-8, -19, 16, 60, 1)) +
    solid('M0-20C-10-46-38-48-34-30C-32-20-12-18 0-20C12-18 32-20 34-30C38-48 10-46 0-20Z', gold, w, 2),
  // At scale 0.42 an outline of w * 1.8 ends up at about 0.76 w.
  banner: (w) =>
    solid(rect(-40, -46, 80, 9, 4), metal('wood'), w, 1.5) +
    solid('M-30-38H30V36L0 20L-30 36Z', metal('green'), w) +
    at(0, -8, solid(emblems.shield, down('#ffffff', '#ffe566'), w * 1.8, 3), 0.42),
  // The second figure is drawn later and a little larger, so it stands in front.
  friends: (w) => at(20, -4, player('pink', w), 0.8) + at(-16, 4, player('sky', w), 0.92),
  mail: (w) => solid(rect(-44, -30, 88, 62, 10), white, w) + line('M-38-22L0 8L38-22', ramps.stone[2], 6),
  chat: (w) =>
    solid('M-42-30C-42-38-36-42-28-42H28C36-42 42-38 42-30V10C42 18 36 22 28 22H-6L-26 42V22H-28C-36 22-42 18-42 10Z', white, w) +
    tint(ramps.blue[2], oval(-20, -10, 6) + oval(0, -10, 6) + oval(20, -10, 6)),
  flag: (w) =>
    solid(rect(-32, -46, 9, 92, 4), metal('wood'), w, 1.5) + solid('M-23-42C-4-52 10-30 40-40V4C10 14-4-8-23 2Z', white, w),
  video: (w) => solid(rect(-44, -32, 88, 64, 14), metal('violet'), w) + solid('M-13-19L21 0L-13 19Z', '#ffffff', w * 0.6, 1),
  alert: (w) => solid(oval(0, 0, 40), metal('red'), w, 4) + tint('#ffffff', rect(-6, -24, 12, 28, 6) + oval(0, 17, 7)),
  plus: glyph('M-12-38H12V-12H38V12H12V38H-12V12H-38V-12H-12Z'),
  close: glyph(turn(45, 'M-11-42H11V-11H42V11H11V42H-11V11H-42V-11H-11Z')),
  check: glyph('M-42 2L-26-14L-9 4L27-36L43-20L-9 36Z', metal('lime')),
  menu: glyph(rect(-36, -33, 72, 16, 8) + rect(-36, -8, 72, 16, 8) + rect(-36, 17, 72, 16, 8)),
};
/**
 * This table wins over signs, and signs over emblems: helmet, which is also an emblem, gives the
 * icon drawn here. A name found in none of them throws while drawing.
 */
export const icon = (size: number, name: string) =>
  onGrid(size, icons[name] ?? signs[name] ?? ((w) => solid(emblems[name as Emblem], down('#ffffff', '#ffe566'), w)));

// Treasure and ranks
const tiers = {
  wood: ['wood', 'stone'],
  iron: ['stone', 'stone', 'anvil'],
  free: ['green', 'cream', 'clover'],
  battle: ['wood', 'yellow', 'sword'],
  knight: ['blue', 'stone', 'helmet'],
  dragon: ['green', 'yellow', 'dragon'],
  silver: ['sky', 'cream', 'shield'],
  gold: ['red', 'yellow', 'star'],
  golden: ['yellow', 'orange', 'star'],
  diamond: ['sky', 'blue', 'crystal'],
  crown: ['pink', 'yellow', 'heart'],
  royal: ['violet', 'yellow', 'heart'],
  king: ['red', 'yellow', 'ankh'],
  mystery: ['teal', 'pink', 'question'],
  choice1: ['stone', 'cream', 'swap'],
  choice2: ['sky', 'cream', 'swap'],
  choice3: ['violet', 'cream', 'swap'],
  choice4: ['orange', 'cream', 'swap'],
} satisfies Record<string, [wood: Ramp, trim: Ramp, sign?: Emblem]>;
/**
 * Taken from the table's keys, so a new row is at once a valid tier.
 */
export type Tier = keyof typeof tiers;
/**
 * Draws the closed chest or the open one from the same pieces, in a different order.
 */
export const chest = (size: number, { tier = 'wood', open = false }: { tier?: Tier; open?: boolean } = {}) =>
  onGrid(size, (w) => {
    // The annotation widens the row to an optional third place; wood has no sign, and its own
    // narrow type would not allow reading one.
    const [wood, trim, sign]: readonly [Ramp, Ramp, Emblem?] = tiers[tier];
    const rivets = (y: number) => tint(ramps[trim][3], oval(-25.5, y, 2.6) + oval(25.5, y, 2.6), 0.8);
    // Always drawn shut; the open chest squashes this same markup.
    const lid =
      solid('M-44-2V-16C-44-36-30-44 0-44C30-44 44-36 44-16V-2Z', metal(wood), w) +
      solid(mirror('M33-2V-37L18-42V-2Z'), metal(trim), w * 0.6, 2) +
      rivets(-30) +
      (sign ? at(0, -30, solid(emblems[sign], down('#ffffff', '#ffe566'), w * 2.2, 4), 0.24) : '');
    const trunk =
      solid('M-42-4H42V30C42 38 37 42 30 42H-30C-37 42-42 38-42 30Z', metal(wood), w) +
      solid(mirror('M33 0H18V42H30Q33 42 33 38Z'), metal(trim), w * 0.6, 2) +
      rivets(34);
    // Covers the seam, where the lid ends at -2 and the trunk begins at -4.
    const rim = solid(rect(-47, -8, 94, 11, 4), metal(trim), w * 0.8, 2);
    const clasp = solid(rect(-13, -15, 26, 29, 8), gold, w, 2) + tint(INK, oval(0, -2, 5) + rect(-2.5, -2, 5, 10, 2.5));
    if (!open) return trunk + lid + rim + clasp;
    // Twice the outline at scale 0.4 leaves 0.8 of the chest's own.
    const coin = at(0, 0, icons.coin(w * 2), 0.4);
    const loot = at(-24, -12, coin) + at(24, -12, coin) + at(0, -19, coin);
    // The glow's last colour ends in 00, so it fades to nothing instead of showing an edge.
    const inside = solid('M-44-6L-38-32H38L44-6Z', '#5a2f3d', w, 1) + tint(radial('#fff6b0', '#ffe56600'), oval(0, -18, 56, 30));
    // Scaled to 0.55 and lifted by 30, the lid runs from about -54 to -31 and seems tipped back.
    // Trunk and rim come last to hide the lower parts of the coins.
    return `<g transform="translate(0 -30) scale(1 .55)">${lid}</g>${inside}${loot}${trunk}${rim}`;
  });

/** A winged shield. The frame is gold unless told otherwise; the highest wear a crown. */
export const medal = (
  size: number,
  {
    ramp = 'violet',
    pips = 3,
    frame = 'yellow',
    crowned = false,
  }: { ramp?: Ramp; pips?: number; frame?: Ramp; crowned?: boolean } = {},
) => {
  const [, light, base, deep] = ramps[ramp];
  const wings = mirror('M18-14C30-34 52-30 53-17C53-10 50-8 46-6C51-2 47 9 38 9C38 17 26 22 14 18Z');
  const shield = 'M0-48C14-38 26-36 36-36C38 6 28 30 0 46C-28 30-38 6-36-36C-26-36-14-38 0-48Z';
  const field = 'M0-36C11-29 19-27 26-27C27 2 19 18 0 31C-19 18-27 2-26-27C-19-27-11-29 0-36Z';
  // A pip count of 0 or 7 has no places and leaves the shield empty.
  const rank = pipGrid(pips, 13, 13, tint(deep, oval(0, 1.4, 5.6)) + tint('#ffffff', oval(0, 0, 5.2)));
  // The lighter field is slightly smaller and 3 lower, so the deep one beneath shows as a shaded
  // upper edge.
  const front = tint(deep, field) + at(0, 3, tint(down(light, base), field), 0.96) + at(0, -4, rank);
  const crown = (w: number) => (crowned ? at(0, -41, icons.crown(w * 2), 0.36) : '');
  return onGrid(size, (w) => solid(wings, metal(frame), w, 2) + solid(shield, metal(frame), w) + front + crown(w));
};

/**
 * An icon starts at its top-left corner, so -35, -35 centres one of size 70. Its outline is worked
 * out for 70 whatever the badge's size, and comes to about 2.8 on this grid.
 */
export const badge = (size: number, name: string, { ramp = 'blue' }: { ramp?: Ramp } = {}) =>
  onGrid(
    size,
    (w) =>
      solid(oval(0, 0, 45), metal(ramp), w, 5) + tint(ramps[ramp][0], oval(0, -30, 26, 8), 0.35) + at(-35, -35, icon(70, name)),
  );
