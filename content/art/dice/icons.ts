import { dice as rows } from '../../tables/dice';
import { at, metal, onGrid, solid } from '../kit';
import { definePictures, type Picture, picture } from '../recipe';
import { dice } from './dice';
import { type Kind, kinds } from './kinds';
import { emblems } from './parts';

const names = Object.keys(kinds) as Kind[];

/** Cards draw a die a quarter larger than themselves, so its crest may reach over their edge. */
const icon = (size: number, kind: Kind, awake = false) => {
  const width = awake ? 0.67 : 0.7;
  return picture(size, size, at((size * (1 - width)) / 2, size * 0.2, dice(size * width, { kind, awake })));
};
/** The item that awakens a kind: its sign in a golden flame. */
const soul = (kind: Kind) =>
  picture(
    100,
    100,
    at(
      4,
      3,
      onGrid(93, (w) => solid(emblems.flame, metal('yellow'), w, 5)),
    ) + at(50, 62, solid(emblems[kinds[kind][2]], '#ffffff', 8, 4), 0.4),
  );
/** Power-up buttons write over the die, which therefore keeps its emblem dark. */
const power = (kind: Kind, awake = false) => picture(110, 110, at(16, 13, dice(78, { kind, awake, level: 0 })));

export const diceIcons = definePictures(
  'icon',
  Object.fromEntries(
    rows.flatMap(({ id, type, awakening }): [string, Picture][] => {
      const kind = names[type - 1];
      const pictures: [string, Picture][] = [
        [`sz_${id}.png`, icon(125, kind)],
        [`sz_${id}_power.png`, power(kind)],
        [`sz_${id}_small.png`, icon(60, kind)],
      ];
      if (awakening)
        pictures.push(
          [`sz_${id}_awake.png`, icon(125, kind, true)],
          [`sz_${id}_awake_power.png`, power(kind, true)],
          [`jx_${id}.png`, soul(kind)],
        );
      return pictures;
    }),
  ),
);
