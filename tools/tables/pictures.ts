/*
 * Works out which picture files the finished tables need. The constant maps table columns to path
 * patterns, and the function walks the rows of those tables and fills the patterns in. A column
 * that names pictures but is not listed here adds nothing to the result.
 */
import type { RawTables } from './raw';
import { tables } from './tables';

/** Which columns name pictures, and in which folder these lie. "*" stands for the name. */
const PICTURES: Partial<Record<keyof RawTables, Record<string, string>>> = {
  article: { iconName: 'icon/*', icon: 'icon/*' },
  dice: {
    bonescartoon: 'dice/*.png',
    icon1: 'icon/*',
    icon2: 'icon/*',
    icon3: 'icon/*',
    icon4: 'icon/*',
    specialicon1: 'icon/*',
    specialicon2: 'icon/*',
  },
  monster: { icon: 'monster/*', icon1: 'monster/*', icon2: 'monster/*', icon3: 'monster/*' },
  bullet: { bulletanimation: 'bullet/ammunition/*', explosionanimation: 'bullet/*.atlas' },
  rank: { icon: 'rank/*' },
  buff: { icon: 'buff/*', icon1: 'buff/*', icon2: 'buff/*' },
  treasure: { icon: 'icon/*', effect: 'box/*.atlas' },
  level: { icon: 'icon/*' },
  shop: { icon: 'activebanner/*', icon1: 'bg/*' },
  expression: { icon: 'face/*.atlas' },
  skin: { icon: 'bg/*', icon1: 'bg/*', icon2: 'bg/*', icon3: 'bg/*', icon4: 'bg/*' },
  dicetabloid: { banner: 'activebanner/*', icon: 'bg/*' },
  photo: { icon: 'photo/*' },
  legionphoto: { icon: 'icon/*' },
  activity: { icon: 'bg/*', icon1: 'bg/*' },
  honor: { icon: 'icon/*' },
  syncytiumskill: { icon: 'skill/*' },
  diceshow: { icon: 'skill/*', icon1: 'skill/*' },
  knowledge: { icon: 'treasuryicon/*', pic: 'treasuryicon/*' },
};

/** Every picture that a row refers to, for the art to draw. */
export function wantedPictures(): string[] {
  // A cell may name several pictures, parted by commas: "a.png,b.png" in the icon column of
  // dicetabloid gives "bg/a.png" and "bg/b.png". Empty cells are skipped, and the set drops
  // pictures that several rows share.
  const wanted = new Set<string>();
  for (const [table, columns] of Object.entries(PICTURES))
    for (const row of tables[table as keyof RawTables])
      for (const [column, path] of Object.entries(columns))
        if (row[column]) for (const name of String(row[column]).split(',')) wanted.add(path.replace('*', name));
  // Sorting makes the result independent of the order of tables and rows.
  return [...wanted].sort();
}
