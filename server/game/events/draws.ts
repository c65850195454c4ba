/*
 * Runs three games of chance: a wheel turned for tickets, a board of hidden boxes, and a cat that
 * pays back more diamonds than were staked. For the wheel and the boxes, a command takes payment,
 * adds the number of draws to a weekly contest and grants the prizes; that one score feeds both
 * the ranking and the goals built by goalsFor. The cat has no contest: its plays unlock with money
 * spent, and catCommands builds it twice with separate state.
 */
import {
  chestPoints,
  diamond,
  diamondKey,
  gold,
  goldenChest,
  goldenKey,
  ironChest,
  kingsChest,
  star,
  wheelTicket,
} from '../../../content/tables/itemIds';
import { BoxPayment, DrawKind, noFurtherTier, Quality } from '../../../src/protocol';
import { week } from '../clock';
import { anyReady, type Commands, type Context, checkAdverts, type RedDots, refuse } from '../feature';
import { addScore, type Contest, newContest, type Prize, prizeTable, scoreOf } from '../modes/contest';
import { grant, type Item, stake, take } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { award, diceOf, draw, drawPrizes, news, plain, ticketDraw, wheelPrizes } from './chance';
import { claimsOf, countIn, endOfWeek, lastOfWeek, ranksOf, startOfWeek } from './event';

interface DrawGoal {
  id: number;
  num: number;
  reward: Item[];
  describe: string;
}

/** Rewards for those who draw often. */
const goalsFor = (name: string, contest: Contest, goals: readonly DrawGoal[]) => ({
  list(context: Context) {
    const number = scoreOf(context.realm, contest, context.player);
    const done = claimsOf(context, name);
    const rewards = goals.map(({ num, ...goal }) => {
      // The names swap on the way out: hasnum carries the threshold and num the progress, capped
      // at it. With 27 draws, the goal of 20 goes out as 20 of 20 and the goal of 50 as 27 of 50.
      return { ...goal, hasnum: num, num: Math.min(num, number), status: stateOf(done, goal.id, number >= num) };
    });
    return { number, rewards };
  },
  claim(context: Context, { id }: { id: number }) {
    const goal = goals.find((one) => one.id === id);
    const isEarned = goal && scoreOf(context.realm, contest, context.player) >= goal.num;
    // Claims last a week, like the contest they are measured by, so goals can be earned again in
    // the next one.
    return claim(context, claimsOf(context, name), id, isEarned, goal?.reward);
  },
});

// The wheel: tickets turn it, once or eleven times.

const tickets = ticketDraw({ name: 'turn', ticket: wheelTicket, price: 100, atOnce: 11 });
const wheelContest = newContest({
  name: 'wheel',
  period: week,
  // A resident with 1600 trophies scores 2 + 40 / 4 = 12 draws.
  residentScore: (trophies) => 2 + Math.sqrt(trophies) / 4,
  title: '欢乐大转盘',
  prizes: drawPrizes,
});
const turnGoals = goalsFor('wheel goals', wheelContest, [
  { id: 1, num: 5, reward: [{ id: gold, num: 1000 }], describe: '转动转盘5次' },
  { id: 2, num: 20, reward: [{ id: ironChest, num: 3 }], describe: '转动转盘20次' },
  { id: 3, num: 50, reward: [{ id: goldenChest, num: 2 }], describe: '转动转盘50次' },
  { id: 4, num: 100, reward: [{ id: kingsChest, num: 1 }], describe: '转动转盘100次' },
  { id: 5, num: 200, reward: [{ id: kingsChest, num: 3 }], describe: '转动转盘200次' },
]);

// Mystery boxes: a board of boxes with hidden prizes, which can be filled again.

const boxPrice = 100;
const newBoardPrice = 20;

/** What a board hides: always the same kinds of things, and never in the same places. */
function hiddenPrizes({ realm }: Context): Item[] {
  const any = (quality: number, count: number, num: number) => {
    const kinds = diceOf(quality);
    return Array.from({ length: count }, () => {
      // diceOf returns a fresh array, so splice removes the chosen kind without touching the
      // table, and no die appears twice on a board. With fewer than count kinds of a quality,
      // reading articleid would throw.
      return { id: kinds.splice(Math.floor(realm.random() * kinds.length), 1)[0].articleid, num };
    });
  };
  const prizes = [
    ...any(Quality.legendary, 2, 1),
    ...any(Quality.epic, 3, 5),
    ...[8, 16, 24, 40].map((num) => ({ id: chestPoints, num })),
    { id: goldenKey, num: 1 },
    { id: diamondKey, num: 1 },
    { id: gold, num: 2000 },
  ];
  // Moves the prizes out one by one from random places, which shuffles them. The length is read
  // once, before the first splice, so the shrinking array does not cut the result short.
  return Array.from({ length: prizes.length }, () => prizes.splice(Math.floor(realm.random() * prizes.length), 1)[0]);
}
const boxPrizes: Prize[] = [...drawPrizes, { to: 100, items: [{ id: diamond, num: 15 }] }];
const boxContest = newContest({
  name: 'boxes',
  period: week,
  residentScore: (trophies) => 3 + Math.sqrt(trophies) / 5,
  title: '幸运盲盒',
  prizes: boxPrizes,
});
const boxGoals = goalsFor('box tasks', boxContest, [
  { id: 1, num: 5, reward: [{ id: gold, num: 1000 }], describe: '开启5个盲盒' },
  { id: 2, num: 20, reward: [{ id: goldenChest, num: 1 }], describe: '开启20个盲盒' },
  { id: 3, num: 50, reward: [{ id: kingsChest, num: 1 }], describe: '开启50个盲盒' },
  { id: 4, num: 100, reward: [{ id: kingsChest, num: 2 }], describe: '开启100个盲盒' },
  { id: 5, num: 200, reward: [{ id: kingsChest, num: 4 }], describe: '开启200个盲盒' },
]);

const boardOf = (context: Context) => {
  const { player, realm } = context;
  // The handlers change this object in place. The adverts and the first flag live beside the
  // boxes, so they survive a refill within the week.
  return player.periodic('boxes', week, realm.now(), () => ({
    hidden: hiddenPrizes(context),
    open: [] as number[],
    adverts: 2,
    first: true,
  }));
};

/** The first opening of a week has one box at half its price. */
const priceOf = (boxes: number, { first }: { first: boolean }) => (first ? boxes - 0.5 : boxes) * boxPrice;

// The fortune cat: pay some diamonds, get more back; so the stake never counts as spending.

interface CatPlay {
  price: number;
  low: number;
  high: number;
  /** What must have been spent on the game, this week or as a newcomer, before this play is offered. */
  money: number;
}

interface CatState {
  spins: number;
  /** What the last play brought. */
  last: number;
  records: string[];
}

/**
 * The order matters: the number of plays made is the index of the next one, and the money
 * thresholds must not fall from row to row, because timesOf only counts how many are reached.
 */
const catPlays: CatPlay[] = [
  { price: 0, low: 10, high: 60, money: 0 },
  { price: 50, low: 55, high: 150, money: 0 },
  { price: 100, low: 110, high: 300, money: 6 },
  { price: 300, low: 320, high: 900, money: 30 },
  { price: 800, low: 850, high: 2400, money: 98 },
];

const catRecord = (name: string, diamonds: number) => `#green${name}#end +${diamonds}`;
/** Records of the residents' plays. */
const othersAtCat = ({ realm }: Context) =>
  realm
    .residents()
    .slice(0, catPlays.length)
    .map(({ record }, index) => catRecord(record.playername, Math.round((catPlays[index].low + catPlays[index].high) / 2)));

/**
 * Builds the handlers of one cat. The name keeps its state apart; with 'week' the plays start
 * again each week, with 'ever' both the plays and the money spent carry on.
 */
const catCommands = (name: string, span: 'week' | 'ever') => {
  const stateOfCat = ({ player, realm }: Context) => {
    // What a newcomer has played counts on after the end of a week.
    const last = span === 'ever' ? player.takePast<CatState>(name, week, realm.now())?.data : undefined;
    return player.periodic<CatState>(name, week, realm.now(), () => last ?? { spins: 0, last: 0, records: [] });
  };
  const spent = (context: Context) => countIn(context, 'money', span);
  // With 30 spent, four rows are unlocked; after one play, 4 - 1 = 3 are left.
  const timesOf = (context: Context) =>
    catPlays.filter(({ money }) => money <= spent(context)).length - stateOfCat(context).spins;
  return {
    timesOf,
    info(context: Context) {
      const { spins, last, records } = stateOfCat(context);
      // After the fifth play spins is 5, one past the end, so the last row stays on display.
      const play = catPlays[Math.min(spins, catPlays.length - 1)];
      const money = spent(context);
      // needmoney is the first threshold above what was spent: 30 after spending 6, and
      // noFurtherTier from 98 on.
      return {
        times: timesOf(context),
        needmoney: catPlays.find((one) => one.money > money)?.money ?? noFurtherTier,
        nowmoney: money,
        lastdiamond: last,
        needdiamond: play.price,
        getdiamond: `${play.low}_${play.high}`,
        recordlist: [...records, ...othersAtCat(context)],
      };
    },
    spin(context: Context) {
      const { player, realm } = context;
      const state = stateOfCat(context);
      // This also guards the index below: if a play is left, spins is smaller than the number of
      // rows.
      if (timesOf(context) <= 0) refuse('今日次数已用完');
      const play = catPlays[state.spins];
      stake(player, play.price);
      // Squared, so that large wins are rare.
      const num = play.low + Math.round((play.high - play.low) * realm.random() ** 2);
      // With a random value of 0.5 the second play brings 55 + round(95 * 0.25) = 79, against 103
      // without the square.
      Object.assign(state, { spins: state.spins + 1, last: num });
      state.records.unshift(catRecord(player.record.playername, num));
      return { rewardlist: grant(player, [{ id: diamond, num }], realm.random) };
    },
  };
};

const [cat, firstCat] = [catCommands('fortuneCat', 'week'), catCommands('firstFortuneCat', 'ever')];

export const drawCommands: Commands = {
  MID_TURN_INFO(context) {
    return {
      articlelist: wheelPrizes.map(plain),
      contents: news(context),
      ticketprice: tickets.price,
      ticketarticle: tickets.held(context),
      luckyGuy: tickets.costs(context),
      starttime: startOfWeek(context),
      endtime: endOfWeek(context),
      remainingtime: endOfWeek(context) - context.realm.now(),
    };
  },
  MID_TURN_START(context, { type }) {
    const { player, realm } = context;
    const count = tickets.pay(context, type);
    // These are positions in wheelPrizes, the order in which MID_TURN_INFO lists the cells, so a
    // single turn can report where it stopped; several turns report -1. Draws are independent and
    // may repeat a cell.
    const won = Array.from({ length: count }, () => draw(context, wheelPrizes));
    addScore(realm, wheelContest, player, count);
    const items = won.map((index) => plain(wheelPrizes[index]));
    const [thebreadarticle] = grant(player, [{ id: star, num: count }], realm.random);
    const articlelist = award(context, items);
    return { articlelist, index: count === 1 ? won[0] : -1, thebreadarticle };
  },
  LUCKY_BUY_RANKING_INFO(context) {
    const { list, score, ranking } = ranksOf(context, wheelContest);
    return { rankinfo: list, score, ranking };
  },
  LUCKY_BUY_RANK_REWARD: () => ({ rewardlist: prizeTable(drawPrizes) }),
  CARISTMAS_TASK_INFO: turnGoals.list,
  CARISTMAS_GET_REWARD: turnGoals.claim,

  BLIND_BOX_INFO(context) {
    const board = boardOf(context);
    const { hidden, open, adverts, first } = board;
    const isDone = open.length === hidden.length;
    // Closed boxes go out as id 0 and num 0, so the client does not learn what is in them.
    return {
      boxindex: hidden.map((item, index) => (open.includes(index) ? item : { id: 0, num: 0 })),
      oncediamond: boxPrice,
      alldiamond: priceOf(hidden.length - open.length, board),
      resetdiamond: newBoardPrice,
      islook: adverts > 0 ? 1 : 0,
      isfreereset: isDone ? 1 : 0,
      starttime: startOfWeek(context),
      endtime: lastOfWeek(context),
      isfrist: first ? 1 : 0,
      discount: 5,
    };
  },
  BLIND_BOX_GET(context, { type, id }) {
    const { player, realm } = context;
    const board = boardOf(context);
    const closed = [...board.hidden.keys()].filter((index) => !board.open.includes(index));
    // A multiple opening ignores id and takes every closed box. For a single one, an opened or
    // unknown index leaves the list empty, and the call is refused before anything is paid.
    const chosen = type === DrawKind.multi ? closed : closed.filter((index) => index === id);
    if (chosen.length === 0) refuse('奖励已领取');
    // The price depends on board.first, so it is worked out before the flag is cleared: in the
    // first opening twelve boxes cost 11.5 * 100 = 1150, and one box costs 50.
    take(player, diamond, priceOf(chosen.length, board));
    board.first = false;
    board.open.push(...chosen);
    const rewards = chosen.map((index) => board.hidden[index]);
    addScore(realm, boxContest, player, chosen.length);
    return { rewards: grant(player, rewards, realm.random), type };
  },
  BLIND_BOX_RESET(context, { type }) {
    const board = boardOf(context);
    // Diamonds buy a new board at any time. Otherwise a finished board is refilled free of charge,
    // and an unfinished one uses up one of the week's two adverts.
    if (type === BoxPayment.diamonds) take(context.player, diamond, newBoardPrice);
    else if (board.open.length < board.hidden.length) {
      checkAdverts(context);
      if (board.adverts === 0) refuse('今日次数已用完');
      board.adverts--;
    }
    // Both are replaced together, since open holds indexes into hidden.
    Object.assign(board, { hidden: hiddenPrizes(context), open: [] });
    return {};
  },
  BLIND_BOX_RANK_INFO(context) {
    const { list, score, ranking } = ranksOf(context, boxContest);
    return { rankinfo: list, score, ranking };
  },
  BLIND_BOX_RANK_REWARD_INFO: () => ({ rewardlist: prizeTable(boxPrizes) }),
  BLIND_BOX_TASK_INFO: boxGoals.list,
  BLIND_BOX_TASK_GET: boxGoals.claim,

  FORTUNECAT_INFO: cat.info,
  FORTUNECAT_REWARD: cat.spin,
  NEW_FORTUNECAT_INFO: firstCat.info,
  NEW_FORTUNECAT_REWARD: firstCat.spin,
};

export const drawDots: RedDots = {
  Aintsty_Red: tickets.isFree,
  Christmas_Red_Tip: (context) => anyReady(turnGoals.list(context).rewards),
  BLIND_BOX_TASK_TIP: (context) => anyReady(boxGoals.list(context).rewards),
  FORTUNECAT_TIP_ID: (context) => cat.timesOf(context) > 0,
  NEW_FORTUNECAT_TIP_ID: (context) => firstCat.timesOf(context) > 0,
};
