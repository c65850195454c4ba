import { Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { drawIndex } from '../../random';
import { day } from '../clock';
import { seasonSkin } from '../dice/looks';
import type { Context } from '../feature';
import { type Item, ownedOf } from '../player/items';
import { section, shopRows } from './sections';

// What the shop has for a player today, and what they have bought of it.

const seniorAdverts = 3;
const seniorExempt = 3;

interface Good extends Item {
  good: number;
  buytype: 0 | 1;
  price: number;
  discount: number;
  sold: boolean;
}

interface Stock {
  goods: { id: number; sold: boolean }[];
  refreshedAt: number;
  packsAt: number;
  /** How often the packs have been refreshed today. */
  packsTurn?: number;
  /** Whether the card's own refresh of the day is used. */
  spared: boolean;
  /** Free refreshes of the premium mall: by advert and by card. */
  adverts: number;
  exempt: number;
  senior: Good[];
  /** Offers bought today. */
  bought: number[];
}

export const legendShelf = 5;
const legendChance = 0.25;

const packsShown = 3;

/** The packs that are on sale now: each refresh brings the next ones. */
export function packsOnSale({ packsTurn = 0 }: Stock) {
  const all = shopRows(section.packs);
  const first = (packsTurn * packsShown) % all.length;
  return all.slice(first, first + packsShown);
}

/** One of each shelf, and never the same twice; legends are only now and then among them. */
export function dailyGoods(random: () => number, isSure: boolean) {
  const table = DataBase.getTableByName('everydayshop');
  const shelves = isSure || random() < legendChance ? [1, 2, 3, 4, legendShelf, 6] : [1, 2, 3, 4, 4, 6];
  const goods: Stock['goods'] = [];
  for (const shelf of shelves) {
    const choice = table.filter(({ id, type }) => type === shelf && !goods.some((good) => good.id === id));
    const total = choice.reduce((sum, row) => sum + row.probability, 0);
    const index = drawIndex(
      choice.map((row) => row.probability / total),
      random(),
    );
    if (choice[index]) goods.push({ id: choice[index].id, sold: false });
  }
  return goods;
}

const skinChance = 0.2;
const skinPrice = 1500;

/** The premium mall opens with the first of the five Gold ranks. */
export const seniorRank = 6;

/** Rare dice, some of them cheaper today, and now and then a battlefield that the wardrobe does not sell. */
export function seniorGoods({ player, realm: { random } }: Context): Good[] {
  const kinds = (quality: number) => DataBase.getTableByName('dice').filter((row) => row.quality === quality && row.show !== 1);
  const [epics, legends] = [kinds(Quality.epic), kinds(Quality.legendary)];
  const goods = Array.from({ length: 6 }, (_, index): Good => {
    const legendary = index >= 3;
    const left = legendary ? legends : epics;
    const [row] = left.splice(Math.floor(random() * left.length), 1);
    const discount = random() < 0.3 ? 5 + Math.floor(random() * 4) : 10;
    const buytype = legendary ? 1 : 0;
    return {
      good: index + 1,
      id: row.articleid,
      num: legendary ? 1 : 3,
      buytype,
      price: legendary ? 600 : 4000,
      discount,
      sold: false,
    };
  });
  const skin = DataBase.getTableByName('skin').find(
    ({ id, channel }) => channel !== 0 && id !== seasonSkin && !ownedOf(player, 'skins').includes(id),
  );
  if (skin && random() < skinChance) Object.assign(goods[5], { id: skin.articleid, num: 1, buytype: 1, price: skinPrice });
  return goods;
}

export const stockOf = (context: Context) =>
  context.player.periodic<Stock>('shop', day, context.realm.now(), () => {
    return {
      goods: dailyGoods(context.realm.random, false),
      refreshedAt: 0,
      packsAt: 0,
      spared: false,
      adverts: seniorAdverts,
      exempt: seniorExempt,
      senior: seniorGoods(context),
      bought: [],
    };
  });

/** Refreshes of the daily goods since the last that brought a legend. It counts on from day to day. */
export const luckOf = (player: Context['player']) => player.part('shopLuck', () => ({ plain: 0 }));

/** Diamond packs whose first purchase has counted double. */
export const doubled = (player: Context['player']) => player.part<number[]>('doubled', () => []);
