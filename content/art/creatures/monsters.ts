/*
 * Turns the table of monsters into still pictures, each in an everyday and a feast version, with
 * portraits for bosses. The small functions for rise, margin, shadow and feast look are shared
 * with the skeletons, so still and moving figures keep the same measures.
 */
import { at, cell, clip, rect, shadow } from '../kit';
import type { Ramp } from '../kit/paint';
import { definePictures, type Picture, picture } from '../recipe';
import { type Creature, type CreatureName, creature, creatures } from './creatures';

/** Picture, creature, size on the path, and its colour at the pumpkin feast. */
export const monsters: [file: string, name: CreatureName, size: number, feast: Ramp][] = [
  ['monster01', 'walker', 70, 'orange'],
  ['monster02', 'runner', 64, 'violet'],
  ['monster03', 'brute', 88, 'night'],
  ['monster04', 'bucket', 72, 'lime'],
  ['monster05', 'shroom', 62, 'heather'],
  ['monster06', 'dozer', 70, 'slate'],
  ['monster07', 'hothead', 62, 'violet'],
  ['monster08', 'boulder', 88, 'night'],
  ['monster09', 'knight', 84, 'violet'],
  ['monster10', 'straw', 74, 'orange'],
  ['monster31', 'piggy', 72, 'violet'],
  ['monster32', 'ghost', 60, 'lime'],
  ['monster33', 'gatecrasher', 74, 'orange'],
  ['boss01', 'keeper', 132, 'lime'],
  ['boss02', 'gorgon', 132, 'violet'],
  ['boss03', 'conjurer', 132, 'lime'],
  ['boss04', 'priest', 132, 'slate'],
  ['boss05', 'dragon', 132, 'night'],
  ['boss06', 'phoenix', 132, 'violet'],
  ['boss07', 'demon', 132, 'orange'],
];

/** The life number is written a little below the picture's middle, so a big body stands higher in its picture. */
export const riseOf = (name: CreatureName, size: number) => ((creatures[name] as Creature).boss ? size * 0.09 : 0);
/**
 * Room for parts that reach beyond the picture. Dragon wings extend to 87 on a grid that ends at
 * 50, so a boss of 132 gets 73.92 on top of its size.
 */
export const marginOf = (name: CreatureName, size: number) => size * ((creatures[name] as Creature).boss ? 0.56 : 0.4);
/**
 * On a picture of 100 the feet are centred at height 91, so a shadow at 95 lies just under them.
 */
export const shadowOf = (size: number) => at(size / 2, size * 0.95, shadow(size * 0.34));
/**
 * The pumpkin takes the place of whatever the creature holds otherwise.
 */
export const feastLook = (ramp: Ramp): Partial<Creature> => ({ ramp, held: 'pumpkin pumpkinStalk' });

const figure = (name: CreatureName, size: number, change?: Partial<Creature>) => {
  // The shadow comes first to lie underneath, and rises together with the body so the feet stay on
  // it.
  const art = at(0, -riseOf(name, size), shadowOf(size) + creature(size, name, change));
  return picture(size, size, art, marginOf(name, size));
};

/** Bosses announce themselves by a portrait. */
const portrait = (name: CreatureName, change?: Partial<Creature>) =>
  picture(65, 65, cell(65, { quality: 'legendary' }) + clip(rect(6, 7, 53, 47, 9), at(7.5, 17, creature(50, name, change))));

export const monsterPictures = definePictures(
  'monster',
  Object.fromEntries(
    monsters.flatMap(([file, name, size, ramp]) => {
      const pictures: [string, Picture][] = [
        [`${file}.png`, figure(name, size)],
        [`wsj_${file}.png`, figure(name, size, feastLook(ramp))],
      ];
      // This goes by the file name, while rise and margin go by the creature's boss flag, so a new
      // row must agree in both. Feast portraits change only the colour.
      if (file.startsWith('boss'))
        pictures.push([`${file}_small.png`, portrait(name)], [`wsj_${file}_small.png`, portrait(name, { ramp })]);
      return pictures;
    }),
  ),
);
