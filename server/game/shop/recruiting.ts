/*
 * Runs a weekly draw in which diamonds buy one or ten lots, each either chest points or a
 * legendary die. The week number alone decides which legends are favoured, so nothing about them
 * is stored. The shop uses the same choice for its notice and for royal chests.
 */
import { chestPoints } from '../../../content/tables/itemIds';
import { Currency, Quality } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { periodOf, untilNext, week } from '../clock';
import { type Commands, refuse } from '../feature';
import { count } from '../player/counters';
import { grant, type Item, take } from '../player/items';

const { diamond } = Currency;
const poster = 81;
/**
 * Prices and times are matched by index, which is the type in the request: 150 for one draw, 1350
 * for ten.
 */
const prices = [150, 1350];
const times = [1, 10];
const legendChance = 0.2;
const points = 20;

const legends = () => DataBase.getTableByName('dice').filter(({ quality, show }) => quality === Quality.legendary && show !== 1);

/** Legends that come more often this week: the first in the recruiting, as its star, the others in royal chests. */
export function starsOfWeek(now: number) {
  const all = legends();
  const first = periodOf(week, now) * 4;
  // Each week moves on by four and wraps round: with 10 legends, week 3 starts at 12 and takes
  // indexes 2, 3, 4 and 5.
  const [star, ...favoured] = [0, 1, 2, 3].map((step) => all[(first + step) % all.length]);
  return { star, favoured };
}

export function recruitingNow(now: number) {
  const left = untilNext(week, now);
  const [money1, money2] = prices;
  const [starttime, endtime] = [now + left - week, now + left - 1];
  return { id: poster, starttime, endtime, money1, money2, discount: 9, cdtime: left, diceid: starsOfWeek(now).star.id };
}

export const recruitingCommands: Commands = {
  UP_SHOP_DRAW({ player, realm }, { type }) {
    const price = prices[type] ?? refuse('商品不存在');
    // Payment comes before the draw, so a player who cannot pay gets nothing.
    take(player, diamond, price);
    count(player, realm.now(), 'purchases');
    // The star is in the lots twice, so among n legends its share is 2 in n + 1.
    const lots = [...legends(), starsOfWeek(realm.now()).star];
    const rewards = Array.from({ length: times[type] }, (): Item => {
      if (realm.random() >= legendChance) return { id: chestPoints, num: points };
      return { id: lots[Math.floor(realm.random() * lots.length)].articleid, num: 1 };
    });
    return { rewards: grant(player, rewards, realm.random) };
  },
};
