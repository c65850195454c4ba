import { crystal, diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { DrawKind } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { drawIndex } from '../../random';
import { day } from '../clock';
import type { Context } from '../feature';
import type { Prize } from '../modes/contest';
import { amountOf, grant, type Item, take } from '../player/items';
import { claimsOf } from './event';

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

/** The twelve cells of both wheels. */
export const wheelPrizes: Chance[] = [
  ...commonPrizes,
  { id: gold, num: 1000, chance: 16 },
  { id: ironChest, num: 2, chance: 9 },
  { id: diamond, num: 200, chance: 2 },
  { id: diamondChest, num: 1, chance: 3 },
];

/** Hands out what was drawn. Returns it as it was on display: a crystal, not the souls in it. */
export function award({ player, realm }: Context, items: readonly Item[]): Item[] {
  grant(player, items, realm.random);
  return [...items];
}

/** The dice of one quality that can be won. */
export const diceOf = (quality: number) =>
  DataBase.getTableByName('dice').filter((row) => row.quality === quality && row.show !== 1);

/** A draw for tickets: the first of the day is free, ten tickets buy `atOnce` draws, and diamonds make up for missing ones. */
export function ticketDraw({ name, ticket, price, atOnce }: { name: string; ticket: number; price: number; atOnce: number }) {
  const freeUsed = (context: Context) => claimsOf(context, `free ${name}`, day);
  const costOf = (context: Context, type: number) => (type === DrawKind.multi ? 10 : Math.min(1, freeUsed(context).length));
  return {
    isFree: (context: Context) => freeUsed(context).length === 0,
    price,
    atOnce,
    held: ({ player }: Context): Item => ({ id: ticket, num: amountOf(player, ticket) }),
    costs: (context: Context) =>
      [0, 1].map((type) => ({ id: ticket, type: String(type), consumption: String(costOf(context, type)) })),
    /** Returns how many draws were paid for. */
    pay(context: Context, type: number): number {
      const { player } = context;
      const cost = costOf(context, type);
      const own = Math.min(cost, amountOf(player, ticket));
      take(player, diamond, (cost - own) * price);
      take(player, ticket, own);
      if (cost === 0) freeUsed(context).push(0);
      return type === DrawKind.multi ? atOnce : 1;
    },
  };
}

/** The lines of the draws' broadcast bars. */
export const news = ({ realm }: Context): string[] =>
  realm
    .residents()
    .slice(0, 6)
    .map(({ record }) => `#green${record.playername}#end手气真好，抽中了大奖！`);

/** What the busiest players get when a draw's ranking ends. */
export const drawPrizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 300 }] },
  { to: 3, items: [{ id: diamond, num: 150 }] },
  { to: 10, items: [{ id: diamond, num: 80 }] },
  { to: 50, items: [{ id: diamond, num: 30 }] },
];
