/*
 * Draws the outdoors as SVG markup: land with its growth and lanes, the game board, plants,
 * clouds, flags and dice towers. A world name leads to three ramps, and from these the land,
 * growth, lane and board take their colours. Texture comes from a seeded generator, so the same
 * arguments give the same picture on every run. Nearly everything is layered by order, since later
 * markup covers earlier markup.
 */
import type { Ramp } from './paint';
import {
  across,
  at,
  clip,
  down,
  gold,
  INK,
  line,
  metal,
  onGrid,
  oval,
  pip,
  pipGrid,
  radial,
  radiate,
  ramps,
  rect,
  soft,
  solid,
  tint,
} from './paint';
import { slab } from './surfaces';

// Scenery. A world names the ramps of its ground, lane and board.
export const worlds = {
  meadow: ['grass', 'sand', 'slate'],
  heath: ['heather', 'rose', 'plum'],
  snow: ['frost', 'ice', 'slate'],
  dusk: ['iris', 'rose', 'plum'],
  desert: ['dune', 'sand', 'slate'],
  canyon: ['clay', 'dune', 'plum'],
  candy: ['sugar', 'sand', 'heather'],
  mint: ['mint', 'rose', 'slate'],
  night: ['moss', 'iris', 'slate'],
  ember: ['coal', 'clay', 'plum'],
  palace: ['royal', 'marble', 'slate'],
  chamber: ['plum', 'marble', 'heather'],
} satisfies Record<string, [ground: Ramp, lane: Ramp, board: Ramp]>;
/**
 * Derived from the table, so a new row is enough to add a world.
 */
export type World = keyof typeof worlds;
/**
 * Calls draw with a generator of numbers between 0 and 1. Each call to next() moves the sequence
 * on, so adding or reordering calls inside draw changes everything drawn afterwards. A seed of 0
 * would stay 0 for ever.
 */
export const scatter = (seed: number, count: number, draw: (next: () => number) => string) => {
  let state = seed;
  const next = () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
  // The first number follows the seed too closely: 7 gives about 0.00016. It is thrown away.
  next();
  return Array.from({ length: Math.round(count) }, () => draw(next)).join('');
};
export const shadow = (rx: number, ry = rx * 0.32) => soft(3, tint(INK, oval(0, 0, rx, ry), 0.3));

// Land seen from above: the edge drops towards the viewer by `drop` pixels.
export const land = (outline: string, world: World, { drop = 40, width = 720 } = {}) => {
  const [light, base, low, deep] = ramps[worlds[world][0]];
  const [, , soil, rock] = ramps[worlds[world][1]];
  // One stripe for about every 22 pixels of width, so 720 gives 33. They are far longer than
  // needed and are clipped to the outline.
  const strata = scatter(41, width / 22, (next) =>
    line(`M${Math.round(next() * width)} 0v1400`, next() < 0.5 ? soil : INK, 5 + next() * 16, 0.16),
  );
  // The cliff is the outline again, moved down by the drop, with a darker copy at about a third of
  // the way as the shade under the edge.
  const cliff =
    at(0, drop, line(outline, INK, 7) + tint(down(soil, rock), outline) + clip(outline, strata)) +
    at(0, drop * 0.34, tint(deep, outline));
  // The lit surface sits 5 higher than the low colour, which leaves a thin lip along the front.
  return cliff + line(outline, INK, 7) + tint(low, outline) + at(0, -5, tint(down(light, base), outline));
};
// Ground texture: broad soft patches, then tufts, then flowers.
export const growth = (w: number, h: number, world: World, seed = 7) => {
  // Items are placed by their origin and may reach out of the box, so clip the result where the
  // edge matters.
  const [light, , low] = ramps[worlds[world][0]];
  const tuft = 'M-9 0C-10-6-12-8-14-10C-8-10-6-7-5-4C-4-10-2-14 1-16C2-12 3-8 3-4C5-8 9-10 13-9C9-6 9-3 8 0Z';
  // Patches fade by a gradient: a blur over the whole ground would take most of the drawing time.
  const patch = (color: string) => radial(`${color}77`, `${color}55`, `${color}00`);
  const petals = radiate(5, oval(0, -4, 2.6, 3.4));
  // Room is the area for one item: a field of 490 by 100 gets 5 patches, 12 tufts and 4 flowers.
  // Adding it to the seed gives each layer its own sequence, so they do not land on the same
  // spots.
  const sow = (room: number, draw: (next: () => number) => string) =>
    scatter(seed + room, (w * h) / room, (next) => at(next() * w, next() * h, draw(next), 0.6 + next() * 0.5));
  const patches = sow(9000, (next) => tint(patch(next() < 0.5 ? light : low), oval(0, 0, 72, 27)));
  const tufts = sow(4200, (next) => tint(next() < 0.5 ? light : low, tuft));
  return (
    patches + tufts + sow(12000, (next) => tint(next() < 0.5 ? '#ffffff' : '#ffb0dc', petals) + tint('#ffb31c', oval(0, 0, 2.4)))
  );
};
export const lane = (route: string, world: World) => {
  const [light, base, edge, deep] = ramps[worlds[world][1]];
  // The same route is stroked ever narrower, so what remains of each wider stroke becomes a
  // border: 3 of deep on each side, then 5 of edge.
  const bed =
    at(0, 5, line(route, INK, 88, 0.2)) + line(route, deep, 82) + line(route, edge, 76) + at(0, 2, line(route, base, 66));
  return bed + at(0, 2.5, line(route, edge, 53, 0.6, '30 6')) + line(route, light, 53, 1, '30 6');
};
// A 3 x 5 board whose first well starts at 0,0.
export const board = (world: World) => {
  const [edge, light, base, deep] = ramps[worlds[world][2]];
  // The light rim reaches 1 beyond the hole on three sides, and the gradient starts 6 lower,
  // leaving a dark band as shade under the upper edge.
  const hollow =
    tint(edge, rect(-1, 0, 78, 79, 17), 0.45) +
    tint(deep, rect(0, 0, 76, 76, 16)) +
    tint(down(deep, base), rect(0, 6, 76, 70, 16));
  const well = hollow + tint(light, oval(38, 40, 5), 0.3);
  // Wells are 76 wide with steps of 84 and 87, so the gaps are 8 across and 11 down, and the whole
  // field measures 412 by 250.
  const wells = Array.from({ length: 15 }, (_, i) => at((i % 5) * 84, Math.floor(i / 5) * 87, well));
  // Index 0 to 3 gives the four corners of that field; new sizes for the wells need new numbers
  // here.
  const studs = [0, 1, 2, 3].map((i) => at((i % 2) * 414 - 1, i < 2 ? -2 : 252, solid(oval(0, 0, 6.5), gold, 2, 1.5)));
  const cast = at(-13, -2, soft(6, tint(INK, rect(0, 0, 446, 284, 30), 0.45)));
  return cast + at(-17, -16, slab(446, 290, [edge, light, light, base], 30, 11, 3.5)) + wells.join('') + studs.join('');
};

/**
 * Each drawing gets the four colours of a ramp, takes what it needs by position and stands with
 * its foot near 46 on the grid.
 */
const plants: Record<string, (colors: string[], outline: number) => string> = {
  tree: ([glow, ...leaves], w) =>
    solid(rect(-7, 14, 14, 32, 4), down(ramps.wood[2], ramps.wood[3]), w, 2) +
    solid(
      'M0-46C18-48 30-34 27-22C42-18 42 6 28 10C24 24-24 24-28 10C-42 6-42-18-27-22C-30-34-18-48 0-46Z',
      down(...leaves),
      w,
      6,
    ) +
    tint(glow, oval(-12, -28, 7, 4.5) + oval(-24, -8, 5, 3) + oval(12, -14, 5, 3), 0.75),
  bush: ([glow, ...leaves], w) =>
    solid('M-46 42C-54 18-36 2-24 4C-20-18 14-22 20 0C40-4 54 20 44 42C30 50-30 50-46 42Z', down(...leaves), w, 6) +
    tint(glow, oval(-10, 2, 7, 4) + oval(-30, 18, 5, 3) + oval(22, 14, 6, 3.5), 0.75),
  mushroom: ([, light, base], w) =>
    solid('M-12 2H12L16 42C10 48-10 48-16 42Z', down('#ffffff', ramps.cream[2]), w) +
    solid('M-42 8C-40-24-18-36 0-36C18-36 40-24 42 8C20 18-20 18-42 8Z', down(light, base), w, 5) +
    tint('#ffffff', oval(-18, -8, 8, 7) + oval(10, -18, 7, 5) + oval(24, 0, 5)),
  rock: ([, light, base], w) =>
    solid('M-40 40C-46 18-30-10-6-12C10-16 40 2 42 26C44 42 30 46 0 46C-20 46-38 48-40 40Z', down(light, base), w, 5),
};
/**
 * The shadow comes first to lie under the plant. An unknown name throws, since names are plain
 * strings.
 */
export const plant = (size: number, name: string, { ramp = 'green' }: { ramp?: Ramp } = {}) =>
  onGrid(size, (w) => at(0, 45, shadow(34, 9)) + plants[name](ramps[ramp], w));
/**
 * Starts at its top-left corner and is about 0.48 of its width high. The ovals overlap, so use a
 * solid colour and fade the whole group.
 */
export const cloud = (w: number, color = '#ffffff') =>
  at(0, 0, tint(color, oval(50, 34, 50, 14) + oval(34, 24, 20, 17) + oval(58, 18, 24, 20) + oval(78, 28, 15, 13)), w / 100);

/** A flag on its pole, whose foot is at 0,0. */
export const flag = (ramp: Ramp) => {
  const pennant = solid('M2-34C12-40 18-28 32-34L26-24L32-14C18-10 12-20 2-14Z', metal(ramp), 2.4, 1.5);
  return line('M0 0V-34', INK, 6) + line('M0 0V-33', ramps.cream[2], 2.4) + pennant;
};
/** Where a tower's flag stands, above the middle of its base. */
export const towerTop = (w: number, floors: number) => ((87 * floors + 97) * w) / 100;
/** A building of stacked dice, whose pips are its lit windows. Floors run from the ground up; 0,0 is the middle of the base. */
export const tower = (w: number, floors: [Ramp, pips: number][], { roof = 'red' }: { roof?: Ramp } = {}) => {
  // Dividing by the unit cancels the final scaling: at width 50 an outline of 6 is drawn and shows
  // as 3, so towers of all widths have equal ink.
  const unit = w / 100;
  const top = -87 * floors.length;
  const [shine, ...slates] = ramps[roof];
  // The wall is 90 high in a step of 87, so it reaches 3 below its own base.
  const storey = ([ramp, pips]: [Ramp, number]) =>
    solid(rect(-50, -87, 100, 90, 17), across(ramps[ramp][1], ramps[ramp][2]), 3 / unit, 3 / unit) +
    tint(ramps[ramp][0], rect(-36, -82, 50, 3 / unit, 2), 0.8) +
    at(0, -40, pipGrid(pips, 27, 25, pip('yellow')));
  // Positions are set before the reversal. Upper floors are then painted first, and each lower one
  // covers the overhang of the floor above.
  const storeys = floors.map((floor, i) => at(0, -87 * i, storey(floor))).reverse();
  // Drawn after the floors and 4 below their top, so that it sits over the wall without a gap.
  const cone =
    solid('M-64 0Q-20-35 0-100Q20-35 64 0Q0 18-64 0Z', across(...slates), 3 / unit, 3 / unit) +
    line('M-30-14Q-12-36-4-66', shine, 5, 0.7);
  return at(0, 0, storeys.join('') + at(0, top + 4, cone), unit);
};
