import { defineAtlas, picture } from '../../tools/art/recipe';
import { at, button, card, down, icon, onGrid, pip, pipGrid, solid, turn } from './kit';

/** How a die grows by merging: one more muzzle with each pip. */
const pips = Object.fromEntries(
  [1, 2, 3, 4, 5, 6].map((count) => [
    `start_point_${count}.png`,
    picture(
      60,
      60,
      at(3, 2, card(54, 56, 'red', { r: 15, thickness: 5 })) + at(30, 28, pipGrid(count, 14, 14, pip('yellow')), 1),
    ),
  ]),
);

export const collection = defineAtlas('collection', {
  ...pips,
  'arrow.png': picture(
    70,
    70,
    onGrid(70, (w) => turn(90, solid('M0-46L42 0H19V44H-19V0H-42Z', down('#ffe566', '#ffa913'), w, 3))),
  ),
  'btnshare.png': picture(50, 50, button(50, 50, { tone: 'blue' }) + at(10, 6, icon(30, 'send'))),
});
