import { addScore, type Contest } from '../contest';
import { day, untilNext, week } from '../counters';
import { type Commands, type Context, refuse } from '../feature';
import { grant, holds, type Item, take } from '../items';
import { commonPrizes, draw, drawPrizes, plain } from './chance';
import {
  claimsOf,
  crystal,
  diamond,
  endOfWeek,
  gold,
  goldenChest,
  ironChest,
  kingsChest,
  ranksOf,
  star,
  startOfWeek,
} from './event';

// The wishing well: leaves buy wishes, and wishes fill a bar of luck that turns a wheel of one's own choice.

const leaf = 1000012;
const leafPrice = 30;
const atOnce = 5;
const luckNeeded = 10;
const choices = 4;

const luckyPrizes: Item[] = [
  { id: kingsChest, num: 1 },
  { id: crystal, num: 2 },
  { id: diamond, num: 200 },
  { id: goldenChest, num: 2 },
  { id: gold, num: 8000 },
  { id: ironChest, num: 5 },
];
const contest: Contest = {
  name: 'wishes',
  period: week,
  resident: (trophies) => 2 + Math.sqrt(trophies) / 4,
  prizes: drawPrizes,
};

/** What stars buy; the wheel of joy pays with them too. */
const goods = [
  { id: 1, item: { id: ironChest, num: 1 }, price: 5 },
  { id: 2, item: { id: gold, num: 1000 }, price: 8 },
  { id: 3, item: { id: goldenChest, num: 1 }, price: 15 },
  { id: 4, item: { id: crystal, num: 1 }, price: 40 },
];
const shelf = () =>
  goods.map(({ id, item, price }) => ({ id, articlelist: [item], price, order: id, number: 99, name: '', buytype: star }));

function exchange({ player, realm }: Context, id: number, count: number) {
  const good = goods.find((one) => one.id === id) ?? refuse('商品不存在');
  const times = Math.min(99, Math.max(1, count));
  take(player, star, good.price * times);
  return grant(player, [{ id: good.item.id, num: good.item.num * times }], realm.random);
}

const wellOf = ({ player, realm }: Context) =>
  player.periodic('well', week, realm.now(), () => ({ luck: 0, chosen: [] as number[] }));

// The wishing tree: it gives something for every while that somebody stays.

const waits = [2, 5, 10, 20, 30].map((minutes) => minutes * 60_000);
const treeGifts: Item[] = [
  { id: gold, num: 200 },
  { id: diamond, num: 5 },
  { id: gold, num: 600 },
  { id: ironChest, num: 1 },
  { id: diamond, num: 20 },
];
const wishLines = ['愿你的骰子都是六点！', '愿首领今天放假。', '愿队友从不掉线。', '愿宝箱里有惊喜。', '愿每次合成都刚刚好。'];

const treeOf = ({ player, realm }: Context) =>
  player.periodic('tree', day, realm.now(), () => ({ taken: 0, since: realm.now() }));

function nextGift(context: Context) {
  const { taken, since } = treeOf(context);
  if (taken === waits.length) return { state: 2, endtime: 0 };
  const endtime = Math.max(0, since + waits[taken] - context.realm.now());
  return { state: endtime === 0 ? 1 : 0, endtime };
}

const line = ({ realm }: Context) => wishLines[Math.floor(realm.random() * wishLines.length)];

export const wishCommands: Commands = {
  WISH_POOL_INFO(context) {
    const { player, realm } = context;
    const { luck, chosen } = wellOf(context);
    const leaves = holds(player, leaf);
    return {
      articlelist: commonPrizes.map(plain),
      ticketnum: leaves,
      ticketprice: leafPrice,
      ticketarticle: { id: leaf, num: leaves },
      luckyGuy: [
        { id: leaf, type: '0', consumption: claimsOf(context, 'free wish', day).length === 0 ? '0' : '1' },
        { id: leaf, type: '1', consumption: String(atOnce) },
      ],
      starttime: startOfWeek(context),
      endtime: endOfWeek(context),
      remainingtime: untilNext(week, realm.now()),
      maxluckyvalue: luckNeeded,
      luckyvalue: luck,
      allreward: [...luckyPrizes, ...commonPrizes.map(plain)],
      lucklyreward: luckyPrizes,
      choicelucklyreward: chosen.map((index) => luckyPrizes[index]),
      othernum: atOnce,
    };
  },
  WISH_POOL_REWARD(context, { type }) {
    const { player, realm } = context;
    const count = type === 1 ? atOnce : 1;
    const free = claimsOf(context, 'free wish', day);
    if (count === 1 && free.length === 0) free.push(0);
    else {
      const own = Math.min(count, holds(player, leaf));
      take(player, diamond, (count - own) * leafPrice);
      take(player, leaf, own);
    }
    wellOf(context).luck += count;
    addScore(realm, contest, player, count);
    const won = Array.from({ length: count }, () => plain(commonPrizes[draw(context, commonPrizes)]));
    const [thebreadarticle] = grant(player, [{ id: star, num: count }], realm.random);
    return { articlelist: grant(player, won, realm.random), thebreadarticle };
  },
  WISH_POOL_CHOICE_REWARD(context, { intlist }) {
    const chosen = [...new Set(intlist)].map((id) => luckyPrizes.findIndex((prize) => prize.id === id));
    if (chosen.length !== choices || chosen.includes(-1)) refuse('设置无效');
    wellOf(context).chosen = chosen;
    return { articlelist: chosen.map((index) => luckyPrizes[index]) };
  },
  WISH_POOL_LUCKLY_REWARD(context) {
    const { player, realm } = context;
    const well = wellOf(context);
    if (well.luck < luckNeeded || well.chosen.length === 0) refuse('奖励不可领取');
    well.luck -= luckNeeded;
    const index = Math.floor(realm.random() * well.chosen.length);
    const prize = luckyPrizes[well.chosen[index]];
    well.chosen = [];
    return { articlelist: grant(player, [prize], realm.random), index };
  },
  WISH_POOL_SHOP_INFO: ({ player, realm }) => ({
    shoplist: shelf(),
    shoplist2: [],
    exchange1: { id: star, num: holds(player, star) },
    exchange2: { id: star, num: holds(player, star) },
    remainingtime: untilNext(week, realm.now()),
  }),
  WISH_POOL_SHOP_EXCHANGE: (context, { id, type }) => ({ articlelist: exchange(context, id, type) }),
  WISH_POOL_RANKING_INFO(context) {
    const { list, score, ranking } = ranksOf(context, contest);
    return { rankinfo: list, score, ranking };
  },
  MID_TURN_SHOP_LIST: ({ player, realm }) => ({
    shoplist: shelf(),
    shoplist2: [],
    mooncake1: { id: star, num: holds(player, star) },
    mooncake2: { id: star, num: holds(player, star) },
    remainingtime: untilNext(week, realm.now()),
  }),
  MID_TURN_SHOP_BUY: (context, { id, type }) => ({ reward: exchange(context, id, type) }),

  WISHING_TREE_INFO: (context) => nextGift(context),
  WISHING_TREE_GET(context) {
    const { player, realm } = context;
    const tree = treeOf(context);
    if (nextGift(context).state !== 1) refuse('奖励不可领取');
    const gift = treeGifts[tree.taken];
    Object.assign(tree, { taken: tree.taken + 1, since: realm.now() });
    return { articlelist: grant(player, [gift], realm.random) };
  },
  WISHING_TREE_REWARD_INFO(context) {
    const { taken } = treeOf(context);
    return { state: nextGift(context).state, rewardlist: treeGifts.slice(taken, taken + 1), barrage: line(context) };
  },
  WISHING_TREE_BARRAGE: (context) => ({ barrage: line(context) }),
  WISHING_TREE_BARRAGE_LIST: () => ({ barrage: wishLines }),
  WISHING_TREE_REWARD_LIST: () => ({
    rewardlist: treeGifts.map((gift, index) => ({ rank: String(waits[index] / 60_000), articlelist: [gift] })),
  }),
};
