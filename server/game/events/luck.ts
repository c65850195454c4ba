/*
 * Runs several small events: fortune sticks, daily packs, a jigsaw of tasks, words to exchange for
 * boxes, a daily dice draw, and rewards for legends and a line-up. Each keeps its own record with
 * the player, and no timer is involved. Daily and weekly records are fetched by the current time,
 * while leftover words and past draws are settled when the player next touches the event. Handlers
 * therefore have to go through these accessors before they read or change anything.
 */
import { DataBase } from '../../../src/tables';
import { collectionOf } from '../collection';
import { day, untilNext, week } from '../counters';
import { type Commands, type Context, refuse } from '../feature';
import { grant, holds, type Item, take } from '../items';
import { claim, climb, type Ladder } from '../ladder';
import { sendMail } from '../mail';
import { stateOf } from '../progress';
import {
  claimsOf,
  crystal,
  diamond,
  endOfWeek,
  evening,
  eveningEnds,
  type Follow,
  gold,
  goldenChest,
  ironChest,
  kingsChest,
  newcomer,
  spans,
  stepsOf,
} from './event';
import { type EventTask, finishTask, progressOf, tasksFor, toBattle, toDice } from './tasks';

// Fortune sticks: one a day, and a second for diamonds or an advert.

const grades: Item[][] = [
  [{ id: diamond, num: 50 }],
  [{ id: ironChest, num: 2 }],
  [{ id: diamond, num: 20 }],
  [{ id: gold, num: 800 }],
  [{ id: gold, num: 400 }],
];
const secondStick = 20;
const freeBox = { id: gold, num: 200 };

/**
 * claimed mixes two things: 0 stands for the free box, 1 and 2 for the gift of the first and
 * second stick. They cannot collide because drawn is raised before a stick can be claimed.
 */
const sticksOf = ({ player, realm }: Context) =>
  player.periodic('sticks', day, realm.now(), () => ({
    drawn: 0,
    open: true,
    stick: null as number[] | null,
    claimed: [] as number[],
  }));

/**
 * The first number of a stick is its grade and picks the reward, so it must be a valid position in
 * grades.
 */
const cardOf = ([sing, singmiddle, singavoid]: number[]) => ({ sing, singmiddle, singavoid, reward: grades[sing] });

const luckySection = 24;
/**
 * The order of the table matters: the first pack unlocks the last one.
 */
const luckyPacks = () => DataBase.getTableByName('shop').filter(({ shoptype }) => shoptype === luckySection);
const luckyBought = ({ player, realm }: Context) =>
  player.periodic('lucky packs', day, realm.now(), () => ({ ids: [] as number[] })).ids;
const [onSale, sold, locked] = [0, 1, 2];

/** Two packs a page; the last one is only for those who have the first. */
function luckyShelves(context: Context) {
  const bought = luckyBought(context);
  const [basic, ...others] = luckyPacks();
  const last = others.at(-1);
  // Sold is tested before locked, so a bought pack shows as sold in any case. If there is just one
  // pack, last is undefined and nothing gets locked.
  const shelf = [basic, ...others].map((pack) => ({
    shopid: pack.id,
    type: bought.includes(pack.id) ? sold : pack === last && !bought.includes(basic.id) ? locked : onSale,
  }));
  return { shop: shelf.slice(0, 2), shop2: shelf.slice(2), shoptype: 1 };
}

export function deliverLuckyPack(context: Context, amount: number, id: number): boolean {
  const { shop, shop2 } = luckyShelves(context);
  const pack = luckyPacks().find((row) => row.id === id && row.num === amount);
  // Unknown ids, a wrong amount, and packs that are sold or locked all return false, before
  // anything is recorded or granted.
  if (!pack || [...shop, ...shop2].find(({ shopid }) => shopid === id)?.type !== onSale) return false;
  luckyBought(context).push(id);
  grant(context.player, [{ id: pack.reward.id, num: pack.reward.num }], context.realm.random);
  return true;
}

// The jigsaw: every task lights a piece of a picture.

const [toFightPage, toCoop] = [2, 103];

/**
 * The rewards are empty because pieces pay through forPieces. Several tasks share a deed: ten
 * battles light both piece 1 and piece 7.
 */
const pieces: EventTask[] = [
  { id: 1, describe: '完成3场对战', deed: 'battles', num: 3, goto: toBattle, reward: [] },
  { id: 2, describe: '赢得2场对战', deed: 'wins', num: 2, goto: toBattle, reward: [] },
  { id: 3, describe: '召唤60颗骰子', deed: 'summons', num: 60, goto: toBattle, reward: [] },
  { id: 4, describe: '开启2个宝箱', deed: 'chests', num: 2, goto: toFightPage, reward: [] },
  { id: 5, describe: '升级1颗骰子', deed: 'upgrades', num: 1, goto: toDice, reward: [] },
  { id: 6, describe: '完成1场协同作战', deed: 'coops', num: 1, goto: toCoop, reward: [] },
  { id: 7, describe: '完成10场对战', deed: 'battles', num: 10, goto: toBattle, reward: [] },
  { id: 8, describe: '赢得15场对战', deed: 'wins', num: 15, goto: toBattle, reward: [] },
  { id: 9, describe: '击败30名首领', deed: 'bosses', num: 30, goto: toBattle, reward: [] },
  { id: 10, describe: '完成5场协同作战', deed: 'coops', num: 5, goto: toCoop, reward: [] },
  { id: 11, describe: '开启10个宝箱', deed: 'chests', num: 10, goto: toFightPage, reward: [] },
  { id: 12, describe: '召唤500颗骰子', deed: 'summons', num: 500, goto: toBattle, reward: [] },
];
/**
 * The last target equals the number of pieces, so it must move along if pieces are added or
 * removed.
 */
const forPieces: Ladder = [
  [3, gold, 500],
  [6, ironChest, 2],
  [9, goldenChest, 1],
  [12, kingsChest, 1],
];
/**
 * A piece is lit when its task has a status above 0.
 */
const lit = (context: Context) => progressOf(context, 'jigsaw', pieces).filter(({ status }) => status > 0).length;

// Words: battles drop them, and a whole saying buys a box.

const words = [1000041, 1000042, 1000043, 1000044];
/**
 * needs holds positions in words, not item ids, and times is how often a box can be had in a week.
 */
const boxes = [
  { boxid: 1, box: { id: ironChest, num: 1 }, needs: [0, 1], times: 10 },
  { boxid: 2, box: { id: goldenChest, num: 1 }, needs: [0, 1, 2], times: 5 },
  { boxid: 3, box: { id: kingsChest, num: 1 }, needs: [0, 1, 2, 3], times: 2 },
];
/**
 * Maps boxid to the number of exchanges; a box without an entry has had none.
 */
const exchanged = ({ player, realm }: Context) => player.periodic<Record<number, number>>('words', week, realm.now(), () => ({}));

const goldPerWord = 50;
/** Words that the last event left behind are worth a little gold. */
function tidyWords({ player, realm }: Context) {
  const now = Math.floor(realm.now() / week);
  // On first contact the mark is set to the current week, so nothing is swept then.
  const event = player.part('words of', () => ({ week: now }));
  if (event.week === now) return;
  // Moving the mark makes the sweep happen once per week; further calls return above.
  event.week = now;
  const left = words.map((id) => ({ id, num: holds(player, id) })).filter(({ num }) => num > 0);
  for (const { id, num } of left) take(player, id, num);
  const count = left.reduce((sum, { num }) => sum + num, 0);
  // Three leftover words turn into 150 gold.
  const worth = [{ id: gold, num: count * goldPerWord }];
  // Without leftovers there is no mail, though the mark has still moved on.
  if (count > 0) sendMail(player, realm.now(), '集字换宝', '活动结束了，剩下的字换成了金币。', worth);
}
/** Boxes of which the player wants to hear no more. */
const silenced = ({ player }: Context) => player.part('silent words', () => ({ boxes: [] as number[] }));

export const dropWords: Follow = (context) => {
  const { player, realm } = context;
  // Must come before the drop, or a fresh word would be swept up along with those of last week.
  tidyWords(context);
  // Half of the calls drop a word. Squaring the random number favours the front of the list: below
  // 0.5 the square stays under 0.25 and gives the first word, so that one makes up half of the
  // drops, and the fourth about 13 percent.
  if (realm.random() < 0.5) grant(player, [{ id: words[Math.floor(realm.random() ** 2 * words.length)], num: 1 }], realm.random);
};

// Lucky dice: up to four kinds a day; those that are drawn in the evening pay.

const pick = 1000013;
const pickTasks = tasksFor(pick);
const picksADay = 4;
/**
 * Gives 1 while today's free pick is unused, otherwise 0, so it serves both as a number to add and
 * as a condition.
 */
const freePick = (context: Context) => (claimsOf(context, 'free pick', day).length ? 0 : 1);
const offered = 15;
const perHit = 60;

/**
 * The draw is computed from this list, past days included, so a change of the table or the filter
 * also changes results not yet paid.
 */
const diceOnOffer = () =>
  DataBase.getTableByName('dice')
    .filter((row) => row.quality >= 2 && row.show !== 1)
    .slice(0, offered)
    .map(({ id }) => id);

/** The same four for everybody, by the number of the day. */
const drawnOn = (number: number) => {
  const kinds = diceOnOffer();
  // Splicing removes each drawn kind, so the four differ. With 15 kinds, day 10 takes position 70
  // % 15 = 10, then 73 % 14 = 3, 76 % 13 = 11 and 79 % 12 = 7, each in the shrunken list. This
  // needs a fresh array per call, which diceOnOffer builds.
  return Array.from({ length: 4 }, (_, index) => kinds.splice((number * 7 + index * 3) % kinds.length, 1)[0]);
};

/**
 * Pays all draws since the last visit before handing out the picks, and returns the stored record,
 * so callers can write to it.
 */
function picksOf({ player, realm }: Context): Record<number, number[]> {
  const today = evening(realm.now());
  // A new player starts with paid at today, so there are no past draws to settle.
  const book = player.part('luckyDice', () => ({ picks: {} as Record<number, number[]>, paid: today }));
  // paid moves on with each settled draw, so none pays twice. Today stays out, as its draw is
  // still to come.
  for (; book.paid < today; book.paid++) {
    const hits = (book.picks[book.paid] ?? []).filter((id) => drawnOn(book.paid).includes(id)).length;
    // Hits of one draw share a mail: two right dice bring 120 diamonds.
    if (hits > 0) sendMail(player, realm.now(), '幸运骰子', '你选的骰子中奖了！', [{ id: diamond, num: hits * perHit }]);
    // Settling day 20 drops day 13. The window looks back two days, so those picks must outlive
    // their payment.
    delete book.picks[book.paid - 7];
  }
  return book.picks;
}

// Legends: steps for owning them. And a line-up that newcomers are told to collect.

const forLegends = [1, 3, 6, 10];
const legendReward = [{ id: crystal, num: 2 }];
/** Not before the step below has been reached. */
const behindLock = 3;
const legendsOf = ({ player }: Context) =>
  collectionOf(player).dice.filter(({ diceid }) => DataBase.getElementById('dice', diceid)?.quality === 4).length;
const legendClaims = ({ player }: Context) => player.part('legends', () => ({ done: [] as number[] })).done;

const combos = () => DataBase.getTableByName('syncytiumdice');
/** The first line-up of the guide that holds a whole combo. */
function lineup(): number[] {
  const lineups = DataBase.getTableByName('recommenddice').map(({ dice }) => dice.split(',').map(Number));
  // If no line-up contains a full combo, the first one is used, and comboOfLineup then sends an
  // empty list.
  return lineups.find((dice) => combos().some(({ diceids }) => diceids.every((id) => dice.includes(id)))) ?? lineups[0];
}
/** The combo that all dice of the line-up make together. */
const comboOfLineup = () => {
  const dice = lineup();
  const combo = combos().find(({ diceids }) => diceids.every((id) => dice.includes(id)));
  return combo ? [{ syncytiumid: combo.id, sycytiumlevel: 1, type: combo.type }] : [];
};
const ownedOfLineup = ({ player }: Context) => {
  return lineup().filter((id) => collectionOf(player).dice.some(({ diceid }) => diceid === id));
};
const forLineup: Ladder = [
  [2, gold, 500],
  [3, ironChest, 1],
  [4, diamond, 50],
  [5, goldenChest, 2],
];

export const luckCommands: Commands = {
  LUCKSIGN_INFO(context) {
    const { drawn, open, stick, claimed } = sticksOf(context);
    return {
      singcard: stick ? cardOf(stick) : undefined,
      singnum: drawn,
      singtype: open ? 1 : 0,
      rewardtype: stick && !claimed.includes(drawn) ? 1 : 2,
      luckshop: {
        ...luckyShelves(context),
        expendDiamond: secondStick,
        freebox: { ...freeBox, state: stateOf(claimed, 0, true) },
      },
      endtime: untilNext(day, context.realm.now()),
    };
  },
  LUCKSIGN_SIGN(context) {
    const sticks = sticksOf(context);
    // A new stick has to wait until the gift of the last one is taken: claims go by the latest
    // number, so drawing on would put the older gift out of reach.
    if (!sticks.open || (sticks.stick && !sticks.claimed.includes(sticks.drawn))) refuse('奖励不可领取');
    const any = (count: number) => Math.floor(context.realm.random() * count);
    // any(n) gives 0 to n - 1, so the grade always fits the list. Closing the draw here is what
    // makes the second stick depend on LUCKSIGN_AD.
    Object.assign(sticks, { drawn: sticks.drawn + 1, open: false, stick: [any(grades.length), any(4), any(4)] });
    return cardOf(sticks.stick!);
  },
  LUCKSIGN_GIFT_REWARD(context, { type }) {
    const { drawn, stick, claimed } = sticksOf(context);
    if (type === 2) return claim(context, claimed, 0, true, [freeBox]);
    // Before the first stick the condition is false and the reward empty, so there is nothing to
    // claim.
    return claim(context, claimed, drawn, stick !== null, stick ? grades[stick[0]] : []);
  },
  LUCKSIGN_AD(context, { type }) {
    const sticks = sticksOf(context);
    // Refuses while a draw is still open, so nobody pays for a stick they already have, and after
    // the second stick of the day.
    if (sticks.open || sticks.drawn >= 2) refuse('今日次数已用完');
    if (type === 2) take(context.player, diamond, secondStick);
    sticks.open = true;
    return {};
  },

  // endtime is the time left, not a moment: the current time is taken off the end of the week.
  JIG_SA_INFO: (context) => ({
    rewardlist: stepsOf(forPieces, lit(context), claimsOf(context, 'jigsaw')),
    jigsawtasklist: progressOf(context, 'jigsaw', pieces),
    begintime: 0,
    endtime: endOfWeek(context) - context.realm.now(),
    number: lit(context),
  }),
  JIG_SA_BAR_GET_REWARD: (context, { id }) => ({
    reward: climb(context, forPieces, lit(context), claimsOf(context, 'jigsaw'), id).articlelist,
  }),

  COLLECT_WORDS_INFO(context) {
    // Sweeps before counting, so the window does not show words of a past week.
    tidyWords(context);
    return {
      box: boxes.map(({ boxid, box, needs, times }) => ({
        boxid,
        box,
        num: times - (exchanged(context)[boxid] ?? 0),
        exchangeword: needs.map((word) => ({ id: words[word], num: 1 })),
        order: boxid,
        status: silenced(context).boxes.includes(boxid) ? 1 : 0,
      })),
      word: words.map((id) => ({ id, num: holds(context.player, id) })),
      endtime: untilNext(week, context.realm.now()),
    };
  },
  COLLECT_WORDS_EXCHAGNE_HINT(context, { id }) {
    if (!boxes.some(({ boxid }) => boxid === id)) refuse('商品不存在');
    const choice = silenced(context);
    // Works as a switch: a silenced box is heard again, any other is silenced.
    choice.boxes = choice.boxes.includes(id) ? choice.boxes.filter((one) => one !== id) : [...choice.boxes, id];
    return {};
  },
  COLLECT_WORDS_EXCHAGNE(context, { id }) {
    const { player, realm } = context;
    const { box, needs, times } = boxes.find(({ boxid }) => boxid === id) ?? refuse('商品不存在');
    const count = exchanged(context)[id] ?? 0;
    if (count >= times) refuse('商品已售出');
    // Every needed word is checked before the first is taken, so a refused exchange costs nothing.
    if (needs.some((word) => holds(player, words[word]) < 1)) refuse('道具不足');
    for (const word of needs) take(player, words[word], 1);
    exchanged(context)[id] = count + 1;
    return { articlelist: grant(player, [box], realm.random) };
  },

  LUCKY_DICE_INFO(context) {
    const { player, realm } = context;
    const picks = picksOf(context);
    const today = evening(realm.now());
    // Shows the two days before and today. Past days reveal their draw, while today's stays empty
    // and its picks have state 0; a past pick has 1 for a hit and 2 for a miss.
    const daydice = [today - 2, today - 1, today].map((number) => ({
      day: number,
      dicelist: number < today ? drawnOn(number) : [],
      open: number < today ? 1 : 0,
      opentime: eveningEnds(number),
      remainingnum: { id: pick, num: number === today ? holds(player, pick) + freePick(context) : 0 },
      selectdice: (picks[number] ?? []).map((id) => {
        return { id, num: 1, state: number === today ? 0 : drawnOn(number).includes(id) ? 1 : 2 };
      }),
    }));
    return { daydice, dicelist: diceOnOffer(), openday: 2 };
  },
  LUCKY_DICE_SELECT_DICE(context, { id }) {
    const picks = picksOf(context);
    const today = evening(context.realm.now());
    picks[today] ??= [];
    // Refuses dice not on offer, a repeated pick and a fifth one. This stands before the payment,
    // so a refused pick uses up nothing.
    if (!diceOnOffer().includes(id) || picks[today].includes(id) || picks[today].length >= picksADay) refuse('设置无效');
    // The free pick goes first; a pick item is spent only after it is used.
    if (freePick(context)) claimsOf(context, 'free pick', day).push(0);
    else take(context.player, pick, 1);
    picks[today].push(id);
    return {};
  },
  LUCKY_DICE_TASK_INFO: (context) => ({
    tasklist: progressOf(context, 'picks', pickTasks, 'day').map(({ id, describe, num, hasnum, status, reward }) => {
      return {
        id,
        taskdescribe: describe,
        taskname: describe,
        tasknum: num,
        completenum: hasnum,
        state: status,
        article: reward[0],
      };
    }),
  }),
  // Key and period must equal those of the task list above, or progress and claims would come from
  // different records.
  LUCKY_DICE_TASK_GET: (context, { id }) => finishTask(context, 'picks', pickTasks, id, 'day'),

  LEGEND_DICE_INFO: (context) => ({
    chargemx: forLegends.map((target, id) => ({
      id,
      target,
      rewardstatus:
        legendsOf(context) < (forLegends[id - 1] ?? 0)
          ? behindLock
          : stateOf(legendClaims(context), id, legendsOf(context) >= target),
      articlelist: legendReward,
    })),
    rechargemoney: legendsOf(context),
  }),
  LEGEND_SUMMON_CLICK: () => ({}),
  // All steps pay the same reward; the id just selects the target and marks the claim.
  LEGEND_DICE_GET: (context, { id }) =>
    claim(context, legendClaims(context), id, legendsOf(context) >= forLegends[id], legendReward),

  NOVICE_COMBINATION_INFO(context) {
    // The line-up comes from the tables here, so ownership is compared by dice id, not by object.
    const owned = ownedOfLineup(context);
    return {
      dice: lineup().map((diceid) => ({ diceid, type: owned.includes(diceid) ? 1 : 0, getid: 1, getname: '商城' })),
      dicellist: stepsOf(forLineup, owned.length, claimsOf(context, 'lineup', spans.ever)).map(({ num, status, articlelist }) => {
        return { status, hasnum: num, rewards: articlelist };
      }),
      num: owned.length,
      enttime: newcomer(context).left,
      syncy: comboOfLineup(),
    };
  },
  NOVICE_COMBINATION_GET: (context, { id }) =>
    climb(context, forLineup, ownedOfLineup(context).length, claimsOf(context, 'lineup', spans.ever), id),
};
