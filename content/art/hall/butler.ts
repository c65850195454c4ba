// Pip, the butler, who shows new players around.

import { at, down, INK, line, metal, mirror, oval, ramps, rect, solid, tint, turn } from '../kit';
import { definePictures, picture } from '../recipe';

const width = 270;
const height = 344;
const cream = down(ramps.cream[0], ramps.cream[1], ramps.cream[2]);
const coat = down('#5b5fa8', '#3d3f83');

/** The head is a die; its middle is the origin. */
const head =
  solid(rect(-88, -88, 176, 172, 44), cream, 6, 9) +
  tint('#ffffff', oval(-50, -66, 22, 8), 0.9) +
  tint(ramps.red[1], oval(-58, 26, 15, 9) + oval(58, 26, 15, 9), 0.45);

/**
 * The two white spots are offset from x by fixed amounts and not mirrored, so both eyes catch the
 * light from the same side.
 */
const eye = (x: number) => tint(INK, oval(x, -4, 11, 15)) + tint('#ffffff', oval(x - 3, -10, 4.5, 5.5) + oval(x + 4, 3, 2.2));

/**
 * The monocle shares its centre, 34 and -4, with the right eye and has to come after it to lie
 * over it. Its rim is two circles of the same radius, 9 and 5 wide, which leaves a darker edge of
 * 2 on either side.
 */
const face =
  eye(-34) +
  eye(34) +
  line('M-54-34C-46-44-28-44-20-36', INK, 7) +
  line('M20-42C28-52 46-52 54-42', INK, 7) +
  // A monocle, and its chain.
  `<circle cx="34" cy="-4" r="25" fill="#dcf9ff" fill-opacity=".28" stroke="${ramps.yellow[3]}" stroke-width="9"/>` +
  `<circle cx="34" cy="-4" r="25" fill="none" stroke="${ramps.yellow[2]}" stroke-width="5"/>` +
  line('M58 4C72 24 72 48 66 74', ramps.yellow[2], 3.5) +
  line('M-9 46C-4 52 4 52 9 46', INK, 5) +
  solid(mirror('M0 26C10 18 24 20 30 30C36 38 46 38 52 30C52 46 36 52 22 46C12 42 6 38 0 38Z'), metal('wood'), 4, 2);

/** A small bowler with a single pip. */
const hat =
  solid('M-46 0C-46-46-26-60 0-60C26-60 46-46 46 0Z', coat, 5, 3) +
  tint(ramps.red[2], 'M-45-16H45L46-3H-46Z') +
  tint('#ffffff', oval(4, -36, 8)) +
  solid('M-70-2C-40-12 40-12 70-2C74 8 66 12 56 12H-56C-66 12-74 8-70-2Z', coat, 5, 3);

/**
 * The origin is the neck. Placed at y 236, the lower edge at 110 comes to 346, just past the
 * picture's height of 344.
 */
const body =
  solid('M-70 110C-78 40-44 0 0 0C44 0 78 40 70 110Z', coat, 6, 4) +
  solid('M-24 4L0 70L24 4Z', '#ffffff', 4, 2) +
  solid(mirror('M0 16L30 0C36 10 36 26 30 36L0 22Z'), metal('red'), 4, 2) +
  solid(rect(-8, 8, 16, 20, 6), metal('red'), 4, 1);

const glove = solid('M-20 8C-24-12-8-22 4-18C6-30 20-28 18-14C28-8 26 14 12 20C0 24-16 22-20 8Z', '#ffffff', 5, 3);

/**
 * The handle is stroked twice, 12 wide in ink and 5 wide in blue, and the cup then covers its open
 * ends.
 */
const cup =
  `<path d="M24 -16C44 -20 44 8 22 6" fill="none" stroke="${INK}" stroke-width="12"/>` +
  `<path d="M24 -16C44 -20 44 8 22 6" fill="none" stroke="${ramps.sky[1]}" stroke-width="5"/>` +
  solid('M-28-26H28C28 2 18 16 0 16C-18 16-28 2-28-26Z', metal('sky'), 5, 3) +
  line('M-10-40C-16-50-4-54-10-64M8-40C2-50 14-54 8-64', '#ffffff', 5, 0.85);

/**
 * The order is the depth: the head covers the collar, the hat the head, and the glove comes after
 * the cup so that it seems to hold it.
 */
const butler =
  at(130, 236, body) +
  at(130, 152, head + face) +
  at(118, 72, turn(-7, hat)) +
  at(216, 246, cup) +
  at(206, 270, glove) +
  at(44, 282, glove);

export const butlerPictures = definePictures('bg', { 'npc.png': picture(width, height, butler) });
