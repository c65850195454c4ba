import { at, metal, type Ramp, ramps, solid, star, tint } from '../kit';
import { defineAtlas, type Picture, picture } from '../recipe';

const colors: Ramp[] = ['red', 'sky', 'yellow', 'green', 'violet'];

/** What flies off when a tile bursts, in the colours of the tiles. */
export const sparks = defineAtlas(
  'stargame',
  Object.fromEntries(
    colors.map((ramp, i): [string, Picture] => [
      `spark_${i + 1}.png`,
      picture(48, 48, at(24, 25, solid(star(5, 19, 10), metal(ramp), 2.5, 2) + tint(ramps[ramp][0], star(5, 10, 5)))),
    ]),
  ),
);
