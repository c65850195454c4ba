import type { Context } from '../feature';
import type { Item } from '../player/items';
import { cakesInChest } from './birthdayPass';
import { cookiesInChest } from './wishingWell';
import { wordInChest } from './words';

/** What the events add to an arena or co-op chest. */
export const eventDrops = (context: Context): Item[] => [
  ...wordInChest(context),
  ...cookiesInChest(context),
  ...cakesInChest(context),
];
