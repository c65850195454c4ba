/*
 * Draws small signs as strings of vector markup, centred on 0,0 with coordinates that run from
 * about -50 to 50. Each entry of the table is a function of the outline width, so a caller can
 * choose an outline to suit the size shown, and some entries scale that width for finer parts.
 * Shapes are joined with +, and what comes later is painted over what came before, so the order of
 * the terms matters. The constants above the table are paths and small helpers that its entries
 * build on.
 */
import { at, down, gold, INK, line, metal, oval, ramps, rect, solid, star, text, tint, turn, white } from './paint';

/**
 * Colours the face in both person signs and the two hands of `handshake`; `hand` stays white.
 */
const skin = down('#ffe9cf', '#ffc79c');
const hand =
  'M-8-48C-1-48 3-43 3-37V-12L26-8C36-6 41 0 39 10L34 32C32 42 25 47 16 47H-7C-15 47-20 43-24 37L-40 12C-44 5-35-3-28 3L-19 11V-37C-19-43-15-48-8-48Z';
const thumb = 'M-16-4L0-44C12-47 19-37 15-25L11-12H33C42-12 47-4 44 5L35 33C33 40 28 43 21 43H-16Z';
/**
 * The shoulders go first so that the face covers their top. The signature is that of a table
 * entry, so `person` uses it directly and `addPerson` calls it inside a larger drawing.
 */
const head = (w: number) =>
  solid('M-34 44C-34 14-18 6 0 6C18 6 34 14 34 44Z', metal('sky'), w, 3) +
  solid(oval(0, -18, 24), skin, w, 3) +
  tint(INK, oval(-8, -18, 3, 4) + oval(8, -18, 3, 4)) +
  line('M-7-7C-3-3 3-3 7-7', INK, 3);
/**
 * An arch from -r to r with its ends at y -0.52r and its control points at -r, so its top is at
 * -0.88r. For r = 46 the ends lie at -23.9 and the top at -40.5.
 */
const wave = (r: number) => `M${-r} ${-r * 0.52}C${-r * 0.5} ${-r} ${r * 0.5} ${-r} ${r} ${-r * 0.52}`;
const letter = (sign: string) => (w: number) => text(0, 33, sign, 92, { width: w * 1.25, outline: INK });

/** Signs of controls and of what players do, drawn on the 100 x 100 grid like all icons. */
export const signs: Record<string, (outline: number) => string> = {
  help: letter('?'),
  info: letter('i'),
  // The wooden bars come last and overlap the glass by 3 units at both ends, hiding its flat
  // edges.
  hourglass: (w) =>
    solid('M-26-36H26C27-16 10-8 6 0C10 8 27 16 26 36H-26C-27 16-10 8-6 0C-10-8-27-16-26-36Z', down('#e9fbff', '#9fdcff'), w, 3) +
    tint('#ffc021', 'M-17-22H17C14-12 4-8 0-2C-4-8-14-12-17-22Z M-20 33C-18 20-6 18 0 10C6 18 18 20 20 33Z') +
    solid(rect(-35, -47, 70, 14, 6) + rect(-35, 33, 70, 14, 6), metal('wood'), w, 2),
  wifi: (w) => {
    // Draws all three arches in one colour, so the ink is finished before the white starts. Their
    // tops are about 12 units apart: with w = 3 the ink reaches 8.5 to either side, and inking
    // arch by arch would spoil a neighbour's white.
    const band = (color: string, width: number) =>
      [46, 30, 14].map((r, i) => at(0, 22 - i * 2, line(wave(r), color, width))).join('');
    return (
      band(INK, 11 + w * 2) +
      band('#ffffff', 11) +
      at(22, 26, solid(oval(0, 0, 18), metal('red'), w, 2) + tint('#ffffff', rect(-3, -11, 6, 13, 3) + oval(0, 8, 3.6)))
    );
  },
  like: (w) => solid(thumb, gold, w, 3) + solid(rect(-44, -8, 24, 50, 6), metal('blue'), w, 2),
  hand: (w) => solid(hand, '#ffffff', w, 3) + line('M4-10V8M16-7V10M27-5V11', ramps.stone[1], 4),
  camera: (w) =>
    solid('M16-4L44-24V28L16 8Z', metal('stone'), w, 2) +
    solid(rect(-46, -26, 66, 56, 12), white, w, 3) +
    solid(oval(-13, 1, 13), metal('red'), w * 0.8, 2),
  stop: (w) => solid(rect(-32, -32, 64, 64, 12), white, w, 3),
  play: (w) => solid('M-26-40L40 0L-26 40Z', white, w, 3),
  bin: (w) =>
    solid('M-30-18H30L24 44H-24Z', metal('stone'), w, 3) +
    solid(rect(-38, -32, 76, 14, 6) + rect(-12, -44, 24, 12, 5), metal('stone'), w, 2) +
    line('M-10-4L-8 32M10-4L8 32', ramps.stone[3], 5),
  handshake: (w) =>
    solid(rect(-46, -22, 22, 40, 6), metal('sky'), w, 2) +
    solid(rect(24, -22, 22, 40, 6), metal('pink'), w, 2) +
    solid('M-30-16C-16-24 0-20 8-14L30-14V14L8 34C0 40-8 36-12 30L-30 14Z', skin, w, 3) +
    solid('M30-16C14-24 0-22-8-12C-12-4-2 2 6-4L14-8L30 6Z', skin, w, 2) +
    line('M0 32L-8 22M10 28L0 16M19 19L9 9', '#d98a5c', 4),
  phone: (w) =>
    solid(rect(-26, -48, 52, 96, 12), metal('night'), w, 2) +
    tint(down('#bdf0ff', '#5aa8f2'), rect(-19, -37, 38, 66, 4)) +
    tint('#ffffff', oval(0, 38, 4.5)),
  // The waves are drawn twice, ink first; the extra width leaves w / 2 of ink on either side of
  // the white.
  speaker: (w) =>
    solid('M-40-14H-20L4-36V36L-20 14H-40Z', white, w, 3) +
    line('M18-16C28-8 28 8 18 16M28-30C46-16 46 16 28 30', INK, 6 + w) +
    line('M18-16C28-8 28 8 18 16M28-30C46-16 46 16 28 30', '#ffffff', 6),
  mute: (w) =>
    solid('M-40-14H-20L4-36V36L-20 14H-40Z', white, w, 3) +
    at(28, 0, solid(turn(45, 'M-5-20H5V-5H20V5H5V20H-5V5H-20V-5H-5Z'), metal('red'), w, 2)),
  send: (w) => solid('M-44-8L44-42L22 42L-4 16Z', white, w, 3) + line('M-4 16L44-42', ramps.stone[2], 5),
  back: (w) => solid('M-46 0L-4-40V-18H42V18H-4V40Z', white, w, 3),
  up: (w) => solid('M0-46L42 0H19V44H-19V0H-42Z', metal('green'), w, 3),
  refresh: (w) => {
    // A band between arcs of radius 38 and 26, ending in an arrowhead. The arcs run around 0,0, so
    // the copy turned by 180 degrees completes the circle.
    const arrow = 'M-38-4A38 38 0 0 1 22-31L30-44L44-10L8-10L15-21A26 26 0 0 0-25-2Z';
    return solid(`${arrow}`, white, w, 2) + solid(turn(180, arrow), white, w, 2);
  },
  exchange: (w) =>
    solid('M-44-10L-16-38V-22H42V-2H-16V18Z', metal('yellow'), w, 2) +
    solid(turn(180, 'M-42-12L-14-40V-24H44V-4H-14V16Z'), metal('sky'), w, 2),
  calendar: (w) =>
    solid(rect(-40, -34, 80, 76, 10), white, w, 3) +
    solid('M-40-14V-24C-40-31-36-34-30-34H30C36-34 40-31 40-24V-14Z', metal('red'), w, 2) +
    solid(rect(-24, -46, 9, 20, 4) + rect(15, -46, 9, 20, 4), metal('stone'), w, 1.5) +
    tint(ramps.sky[2], rect(-28, -4, 14, 13, 3) + rect(-7, -4, 14, 13, 3) + rect(14, -4, 14, 13, 3) + rect(-28, 17, 14, 13, 3)) +
    tint(ramps.yellow[2], rect(-7, 17, 14, 13, 3)),
  book: (w) =>
    solid('M-42-34C-24-42-8-40 0-32C8-40 24-42 42-34V34C24 28 8 30 0 38C-8 30-24 28-42 34Z', white, w, 3) +
    line(
      'M0-30V34M-32-18C-24-21-16-21-10-18M-32-4C-24-7-16-7-10-4M32-18C24-21 16-21 10-18M32-4C24-7 16-7 10-4',
      ramps.stone[2],
      5,
    ),
  person: head,
  addPerson: (w) => at(-12, 0, head(w)) + at(28, 20, solid('M-6-20H6V-6H20V6H6V20H-6V6H-20V-6H-6Z', metal('green'), w, 2)),
  medalStar: (w) =>
    solid('M-28-48H-8L6-10H-14Z', metal('blue'), w, 2) +
    solid('M28-48H8L-6-10H14Z', metal('red'), w, 2) +
    solid(oval(0, 14, 32), gold, w, 3) +
    at(0, 14, tint('#d98410', star(5, 20, 9))),
  double: (w) => text(0, 30, 'x2', 78, { width: w * 1.2, outline: INK }),
  eye: (w) =>
    solid('M-48 0C-24-36 24-36 48 0C24 36-24 36-48 0Z', white, w, 3) +
    tint(ramps.sky[2], oval(0, 0, 19)) +
    tint(INK, oval(0, 0, 10)) +
    tint('#ffffff', oval(-6, -7, 5)),
  target: (w) =>
    solid(oval(0, 0, 44), metal('red'), w, 3) +
    tint('#ffffff', oval(0, 0, 31)) +
    tint(ramps.red[2], oval(0, 0, 19)) +
    tint('#ffffff', oval(0, 0, 7)),
  // Drawn upright, the blade reaches y -58, beyond the grid; turned by 45 degrees its tip lies
  // only about 41 from the centre on each axis.
  sword: (w) =>
    turn(
      45,
      solid('M-8-44L0-58L8-44V14H-8Z', down('#ffffff', ramps.stone[1]), w, 2) +
        solid(rect(-22, 10, 44, 11, 5) + rect(-6, 20, 12, 26, 5), gold, w, 2),
    ),
  film: (w) =>
    solid(rect(-46, -30, 64, 60, 12), metal('violet'), w, 3) +
    solid('M18-8L46-24V24L18 8Z', metal('violet'), w, 2) +
    solid('M-26-15L0 0L-26 15Z', '#ffffff', w * 0.6, 1),
  // The fold lines at x -16 and 14 meet the corners of the outline, so move them together.
  map: (w) =>
    solid('M-44-30L-16-40L14-30L44-40V30L14 40L-16 30L-44 40Z', white, w, 3) +
    line('M-16-38V28M14-28V38', ramps.stone[2], 4) +
    line('M-34 20L-24 4L-6 8L4-12L26-16', ramps.red[2], 5, 1, '9 6'),
};
