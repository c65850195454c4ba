import { drawIndex } from '../../random';
import type { Prize } from '../contest';
import type { Context } from '../feature';
import type { Item } from '../items';
import { crystal, diamond, gold, goldenChest, ironChest, kingsChest } from './event';

export interface Chance extends Item {
  chance: number;
}

export const plain = ({ id, num }: Item): Item => ({ id, num });

export function draw({ realm }: Context, from: readonly Chance[]): number {
  const total = from.reduce((sum, { chance }) => sum + chance, 0);
  const shares = from.map(({ chance }) => chance / total);
  return drawIndex(shares, realm.random());
}

/** What most draws may bring, from common to rare. */
export const commonPrizes: Chance[] = [
  { id: gold, num: 500, chance: 26 },
  { id: diamond, num: 20, chance: 20 },
  { id: ironChest, num: 1, chance: 18 },
  { id: gold, num: 2000, chance: 14 },
  { id: diamond, num: 60, chance: 10 },
  { id: goldenChest, num: 1, chance: 7 },
  { id: crystal, num: 1, chance: 3 },
  { id: kingsChest, num: 1, chance: 2 },
];

/** What the busiest players get when a draw's ranking ends. */
export const drawPrizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 300 }] },
  { to: 3, items: [{ id: diamond, num: 150 }] },
  { to: 10, items: [{ id: diamond, num: 80 }] },
];
