// The union's own banner, buttons and signs.

import {
  at,
  button,
  clip,
  cloud,
  down,
  flag,
  glow,
  icon,
  metal,
  onGrid,
  panel,
  type Ramp,
  rays,
  rect,
  solid,
  tint,
  tower,
  towerTop,
  turn,
  white,
} from '../kit';
import { defineAtlas, picture } from '../recipe';

/**
 * The sign of 32 at 10 is centred on the width of 52. From the top it is 5, which sets it above
 * the middle and leaves more of the button free below.
 */
const small = (tone: 'blue' | 'green' | 'yellow' | 'red', sign: string) =>
  picture(52, 50, button(52, 50, { tone }) + at(10, 5, icon(32, sign)));

const large = (sign: string) => picture(76, 72, button(76, 72, { tone: 'blue' }) + at(14, 8, icon(48, sign)));

/**
 * Drawn upright with its point at 48 and turned as a whole at the end, so the shapes can be edited
 * along straight axes. The white point has to follow the yellow body because it covers the lower
 * end of it, from 24 down.
 */
const pencil = (size: number) =>
  onGrid(size, (w) =>
    turn(
      42,
      solid('M-13-44H13V26L0 48L-13 26Z', metal('yellow'), w, 3) +
        solid(rect(-13, -48, 26, 18, 6), metal('pink'), w, 2) +
        solid('M-13 24H13L0 48Z', white, w, 0),
    ),
  );

/**
 * Painted in this order, so the tall tower at 350 comes last and stands in front. The others
 * mirror each other around it: 190 with 510, 250 with 450. Keep the middle one at the end when
 * adding towers.
 */
const castle: [x: number, width: number, floors: [Ramp, number][], roof: Ramp, pennant: Ramp][] = [
  [190, 44, [['green', 2]], 'violet', 'yellow'],
  [
    250,
    54,
    [
      ['sky', 3],
      ['cream', 4],
    ],
    'blue',
    'red',
  ],
  [
    450,
    54,
    [
      ['pink', 3],
      ['cream', 2],
    ],
    'green',
    'yellow',
  ],
  [510, 44, [['orange', 4]], 'blue', 'red'],
  [
    350,
    60,
    [
      ['violet', 5],
      ['orange', 4],
    ],
    'red',
    'sky',
  ],
];
/**
 * The inside of the panel's frame. Sky, clouds and hill are drawn larger than this and rely on the
 * clip to keep them off the frame.
 */
const ground = rect(11, 12, 678, 160, 11);

/**
 * The towers are added after the clip and not inside it, so roofs and flags may rise over the
 * frame without being cut.
 */
export const union = defineAtlas('union', {
  'banner.png': picture(
    700,
    190,
    panel(700, 190) +
      clip(
        ground,
        tint(down('#3d9cf3', '#a9e6ff'), rect(0, 0, 700, 190)) +
          at(150, -150, rays(400, '#ffffff', 16, 0.35)) +
          at(250, -20, glow(200, '#fff6c9', 0.7)) +
          at(30, 40, cloud(130)) +
          at(545, 30, cloud(140)) +
          at(-20, 120, cloud(260, '#e9f8ff')) +
          at(470, 116, cloud(280, '#e9f8ff')) +
          tint(down('#8fdc7b', '#4fae57'), 'M0 176C180 128 520 128 700 176V200H0Z'),
      ) +
      castle
        .map(([x, width, floors, roof, pennant]) => {
          // Lets the towers follow the curve of the hill: the nearer to the middle, the higher
          // they stand. At 350 the base is 154, at 250 it is 159 and at 190 it is 162.
          const base = 164 - Math.round(10 - Math.abs(x - 350) / 20);
          // `towerTop` gives the height for this width and number of floors; the 3 sinks the flag
          // into the roof so that no gap shows.
          const top = at(x, base - towerTop(width, floors.length) + 3, flag(pennant), 0.55);
          // The flag goes before the tower, which then covers the foot of the pole.
          return top + at(x, base, tower(width, floors, { roof }));
        })
        .join(''),
    32,
  ),
  'btn_affairs.png': large('book'),
  'btn_rank.png': large('trophy'),
  'btn_plus.png': small('green', 'plus'),
  'btn_minus.png': picture(52, 50, button(52, 50, { tone: 'red' }) + tint('#ffffff', rect(15, 17, 22, 8, 4))),
  'btn_edit.png': picture(52, 50, button(52, 50, { tone: 'blue' }) + at(9, 4, pencil(34))),
  'btn_send.png': small('green', 'send'),
  'icon_record.png': picture(40, 40, icon(40, 'book')),
  'icon_help.png': picture(40, 40, icon(40, 'handshake')),
  'icon_room.png': picture(40, 40, icon(40, 'swords')),
  'icon_quit.png': picture(40, 40, icon(40, 'back')),
  'arrow.png': picture(60, 60, icon(60, 'exchange')),
});
