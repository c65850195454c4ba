/*
 * Pays players for what they have counted up. Finished battles add wins and beaten bosses to
 * weekly contests, while money, diamonds and chest points are read from counters by day, week or
 * for good. Both kinds of number are held against a ladder of targets and against the steps
 * already claimed. Info commands, claims and red dots each work this out anew from the same
 * stores, so they agree without passing results to each other. Money steps left unclaimed are
 * mailed once their day or week is over.
 */
import { diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { BossLadder, FightTypeEnum, LadderTab } from '../../../src/protocol';
import { untilNext, week } from '../clock';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { addScore, type Contest, newContest, type Prize, prizeTable, scoreOf, totalOf } from '../modes/contest';
import { count, type Deed, takeLastCounts } from '../player/counters';
import { claimRung, hasReadyRung, type Ladder, mailForgotten, restOfLadder } from '../rewards';
import {
  type BattleHook,
  claimsOf,
  countIn,
  endOfWeek,
  lastOfWeek,
  ranksOf,
  type Span,
  spans,
  startOfWeek,
  stepsOf,
  takeOldClaims,
  timeLeft,
} from './event';
import { takeRestOfWeek } from './topUps';

// Events that pay for counts: the more wins, bosses, chests or diamonds, the higher the reward.

const prizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 200 }] },
  { to: 3, items: [{ id: diamond, num: 120 }] },
  { to: 10, items: [{ id: diamond, num: 60 }] },
  { to: 100, items: [{ id: gold, num: 800 }] },
];

const wins = newContest({
  name: 'wins',
  period: week,
  // The square root flattens the curve: 900 trophies give 3 + 30 / 3 = 13, and 3600 trophies give
  // 23, not four times as much.
  residentScore: (trophies) => 3 + Math.sqrt(trophies) / 3,
  title: '赢对战得豪礼',
  prizes,
});
const banWins = newContest({
  name: 'banWins',
  period: week,
  residentScore: (trophies) => Math.sqrt(trophies) / 6,
  title: '对决之王',
  prizes,
});
/**
 * This contest is given neither title nor prizes; its rewards are the two boss ladders below,
 * which players claim by command.
 */
const bosses = newContest({ name: 'bosses', period: week, residentScore: (trophies) => 4 + Math.sqrt(trophies) / 2 });

/**
 * Wins count when they are fought outside a room, each fight type for its own contest. Bosses
 * count in lost battles and in rooms too, because that line looks at nothing but their number.
 */
export const noteForLadders: BattleHook = ({ player, realm }, { fighttype, won, room, bosses: beaten }) => {
  if (won && !room && fighttype === FightTypeEnum.PVP_FIGHT) addScore(realm, wins, player, 1);
  if (won && !room && fighttype === FightTypeEnum.BAN_FIGHT) addScore(realm, banWins, player, 1);
  if (beaten > 0) addScore(realm, bosses, player, beaten);
};

/**
 * A rung is target, item id and amount. Its position is the id that a claim names, so inserting or
 * reordering rungs changes what an id pays.
 */
const forWins: Ladder = [
  [1, gold, 300],
  [5, ironChest, 1],
  [10, gold, 1000],
  [20, diamond, 50],
  [35, goldenChest, 1],
  [50, kingsChest, 1],
];
const forBanWins: Ladder = [
  [1, gold, 500],
  [3, diamond, 30],
  [6, goldenChest, 1],
  [10, kingsChest, 1],
];
const forBosses: Ladder = [
  [3, gold, 300],
  [10, ironChest, 1],
  [25, diamond, 40],
  [50, goldenChest, 1],
];
/**
 * These targets are met by the realm's total, not by one player's score. The steps pair up by
 * position with ownBosses, so the one at 250 also asks for 5 bosses of one's own; keep both lists
 * equally long.
 */
const forAllBosses: Ladder = [
  [100, gold, 500],
  [250, diamond, 20],
  [500, goldenChest, 1],
];
/** How many bosses a player must have defeated to claim each step that all players have reached together. */
const ownBosses = [1, 5, 10];
/**
 * Daily and weekly ladders share these targets. A payment of 30 on a fresh day reaches the first
 * two steps of the day and counts towards those of the week as well.
 */
const forMoney: Ladder = [
  [6, ironChest, 1],
  [30, gold, 5000],
  [68, goldenChest, 1],
  [128, diamondChest, 1],
  [328, kingsChest, 2],
  [648, kingsChest, 4],
];
const forDiamonds: Ladder = [
  [50, gold, 300],
  [200, ironChest, 1],
  [500, gold, 3000],
  [1000, goldenChest, 1],
  [2000, diamondChest, 1],
  [3000, kingsChest, 1],
];
/**
 * Targets are points, not chests: one kingsChest brings 100 points and so passes the steps at 20
 * and 60 at once.
 */
const forChestPoints: Ladder = [
  [20, gold, 300],
  [60, ironChest, 1],
  [120, diamond, 40],
  [200, goldenChest, 1],
  [400, kingsChest, 1],
];
/** Points for royal chests, in the order in which the window names them. */
const chestPoints = new Map([
  [kingsChest, 100],
  [diamondChest, 30],
  [goldenChest, 10],
]);

/** Counts a royal chest that was bought with diamonds. */
export function countRoyalChest({ player, realm }: Context, chest: number) {
  // A chest without an entry in the map adds 0 points, so callers may pass any chest id.
  count(player, realm.now(), 'chestPoints', chestPoints.get(chest) ?? 0);
  // This second count is in pieces, apart from the points above.
  if (chest === kingsChest) count(player, realm.now(), 'kingsChests');
}

/** Ladders on a single count. */
const counted = {
  moneyToday: { deed: 'money', period: 'day', ladder: forMoney },
  moneyOfWeek: { deed: 'money', period: 'week', ladder: forMoney },
  diamondsToday: { deed: 'diamonds', period: 'day', ladder: forDiamonds },
  diamondsOfWeek: { deed: 'diamonds', period: 'week', ladder: forDiamonds },
  // The windows with two tabs are events of their own, with claims of their own.
  tabMoneyToday: { deed: 'money', period: 'day', ladder: forMoney },
  tabMoneyOfWeek: { deed: 'money', period: 'week', ladder: forMoney },
  tabDiamondsToday: { deed: 'diamonds', period: 'day', ladder: forDiamonds },
  tabDiamondsOfWeek: { deed: 'diamonds', period: 'week', ladder: forDiamonds },
  chests: { deed: 'chestPoints', period: 'week', ladder: forChestPoints },
  firstChests: { deed: 'chestPoints', period: 'ever', ladder: forChestPoints },
} satisfies Record<string, { deed: Deed; period: Span; ladder: Ladder }>;

/**
 * Because the table uses satisfies instead of a type annotation, this is the union of its exact
 * names. The names double as the keys of the claims, so renaming one cuts players off from what
 * they have claimed.
 */
type Counted = keyof typeof counted;

/** Mails what a player has earned with money on a day or in a week that is over, and not claimed. */
export function mailLastTopUps(context: Context) {
  // Counts of the finished periods, looked up below by the period of each ladder.
  const last = takeLastCounts(context.player, context.realm.now());
  const rest = Object.entries(counted).flatMap(([name, { deed, period, ladder }]) => {
    // Ladders on diamonds or chest points yield false here and drop out, as does a period without
    // finished counts.
    const counts = deed === 'money' && last[period];
    if (!counts) return [];
    // Claims are fetched by the number of the finished period, not the current one, so steps
    // claimed back then are left out. moneyToday and tabMoneyToday each add their own rest, since
    // each has its own claims.
    return restOfLadder(ladder, counts.data.money ?? 0, takeOldClaims(context, name, spans[period], counts.number));
  });
  mailForgotten(context, '活动', [...rest, ...takeRestOfWeek(context)]);
}

/**
 * Brings together the count and the claims of one ladder, both for the same period, so that a
 * claim is judged by the same numbers that the window shows.
 */
function ladderState(context: Context, name: Counted) {
  const { deed, period, ladder } = counted[name];
  const number = countIn(context, deed, period);
  const done = claimsOf(context, name, spans[period]);
  return { ladder, number, done, rewardinfo: stepsOf(ladder, number, done) };
}

/**
 * Takes the name first and returns the handler, so the command table can bind one ladder to each
 * command.
 */
const info = (name: Counted) => (context: Context) => {
  const { rewardinfo, number } = ladderState(context, name);
  return { rewardinfo, number, endtime: timeLeft(context, counted[name].period) };
};

/**
 * The count is read again at the moment of the claim; the client sends nothing but the position of
 * the step.
 */
const claimStep =
  (name: Counted) =>
  (context: Context, { id }: { id: number }) => {
    const { ladder, number, done } = ladderState(context, name);
    return claimRung(context, ladder, number, done, id);
  };

const isRed = (steps: { status: number }[]) => (anyReady(steps) ? 1 : 0);

/**
 * Each rung pays a single kind of item, so the reply carries the first article of a step instead
 * of a list.
 */
function victory(context: Context, contest: Contest, ladder: Ladder) {
  const { list, score } = ranksOf(context, contest, 3);
  return {
    ranklist: list,
    rewardinfo: stepsOf(ladder, score, claimsOf(context, contest.name)).map(({ num, articlelist }) => ({
      victorynum: num,
      articlelist: articlelist[0],
    })),
    victorynum: score,
    cdtime: untilNext(week, context.realm.now()),
  };
}

function claimVictory(context: Context, contest: Contest, ladder: Ladder, id: number) {
  const { score } = ranksOf(context, contest, 0);
  const { articlelist } = claimRung(context, ladder, score, claimsOf(context, contest.name), id);
  // oldid is the item id of the rung, not its position: id 1 of forWins gives ironChest.
  return { rewardinfo: articlelist, oldid: ladder[id][1] };
}

function ranking(context: Context, contest: Contest) {
  const { list, score, ranking } = ranksOf(context, contest);
  return { ranklist: list, winnum: score, ranking };
}

/**
 * One total for the whole realm, so it can rise without the player doing anything.
 */
const beatenByAll = ({ realm }: Context) => totalOf(realm, bosses);

export const ladderCommands: Commands = {
  VICTORY_INFO: (context) => victory(context, wins, forWins),
  VICTORY_REWARD_GET: (context, { id }) => claimVictory(context, wins, forWins, id),
  VICTORY_RANK_INFO: (context) => ranking(context, wins),
  VICTORY_RANK_REWARD: () => ({ rewardlist: prizeTable(prizes) }),
  DUEL_INFO: (context) => victory(context, banWins, forBanWins),
  DUEL_GET_REWARD: (context, { id }) => claimVictory(context, banWins, forBanWins, id),
  DUEL_RANKING_INFO: (context) => ranking(context, banWins),
  DUEL_RANLING_REWARD: () => ({ rewardlist: prizeTable(prizes) }),

  CARISTMAS_BOSS_INFO(context) {
    const { score } = ranksOf(context, bosses, 0);
    const all = beatenByAll(context);
    return {
      rewardlist1: stepsOf(forBosses, score, claimsOf(context, 'bosses')),
      rewardlist2: stepsOf(forAllBosses, all, claimsOf(context, 'allBosses')).map((step, i) => ({ ...step, num2: ownBosses[i] })),
      personalkill: score,
      allkill: all,
      begintime: startOfWeek(context),
      endtime: lastOfWeek(context),
    };
  },
  CARISTMAS_BOSS_GET_REWARD(context, { id, type }) {
    const { score } = ranksOf(context, bosses, 0);
    // Any type other than everybody is taken as a claim on the personal ladder.
    if (type !== BossLadder.everybody) return claimRung(context, forBosses, score, claimsOf(context, 'bosses'), id);
    // claimRung below sees just the common total, so the player's own share has to be checked
    // before it. With 250 bosses beaten together but 4 by the player, step 1 is refused, as it
    // asks for 5.
    if (score < ownBosses[id]) refuse('奖励不可领取');
    return claimRung(context, forAllBosses, beatenByAll(context), claimsOf(context, 'allBosses'), id);
  },
  CARISTMAS_BOSS_REWARD_INFO(context) {
    const { list, score, ranking } = ranksOf(context, bosses);
    return { rankinfo: list, killnum: score, killranging: ranking };
  },

  RI_CHONG_INFO: info('moneyToday'),
  RI_CHONG_GET: claimStep('moneyToday'),
  LEI_CHONG_INFO: info('moneyOfWeek'),
  LEI_CHONG_GET: claimStep('moneyOfWeek'),
  RI_XIAO_INFO: info('diamondsToday'),
  RI_XIAO_GET: claimStep('diamondsToday'),
  LEI_XIAO_INFO: info('diamondsOfWeek'),
  LEI_XIAO_GET: claimStep('diamondsOfWeek'),
  // nums follows the insertion order of the map, 100, 30, 10, which must stay the order of the
  // chests in the window.
  NEW_OPENCHEST_INFO: (context) => ({ ...info('firstChests')(context), nums: [...chestPoints.values()] }),
  NEW_OPENCHEST_GETREWARD: claimStep('firstChests'),
  CHEST_GIFT_INFO: (context) => ({ ...info('chests')(context), nums: [...chestPoints.values()] }),
  CHEST_GIFT_GETREWARD: claimStep('chests'),

  // Both tabs travel in one reply, each with its own steps, count and red mark; the end of the
  // week serves for both.
  CARISTMAS_RECHARGE_INFO(context) {
    const [today, total] = [ladderState(context, 'tabMoneyToday'), ladderState(context, 'tabMoneyOfWeek')];
    return {
      rewardlist1: today.rewardinfo,
      rewardlist2: total.rewardinfo,
      todayrecharge: today.number,
      totalrecharge: total.number,
      endtime: endOfWeek(context),
      todayred: isRed(today.rewardinfo),
      totalred: isRed(total.rewardinfo),
    };
  },
  // A request without the total type falls to the ladder of the day.
  CARISTMAS_RECHARGE_GET: (context, request) =>
    claimStep(request.type === LadderTab.total ? 'tabMoneyOfWeek' : 'tabMoneyToday')(context, request),
  // Unlike the recharge window, the steps are sent with their position as id, the value that a
  // claim has to name.
  HALLOWEEN_INFO(context) {
    const [today, total] = [ladderState(context, 'tabDiamondsToday'), ladderState(context, 'tabDiamondsOfWeek')];
    return {
      rewardlist: today.rewardinfo.map((step, id) => ({ ...step, id })),
      rewardlist2: total.rewardinfo.map((step, id) => ({ ...step, id })),
      todayrecharge: today.number,
      totalrecharge: total.number,
      endtime: endOfWeek(context),
    };
  },
  HALLOWEEN_REWARD_GET: (context, request) =>
    claimStep(request.type === LadderTab.total ? 'tabDiamondsOfWeek' : 'tabDiamondsToday')(context, request),
};

/**
 * Uses the same ladder and claims as claimVictory, but takes the score alone and builds no
 * ranking.
 */
const isVictoryReady = (contest: Contest, ladder: Ladder) => (context: Context) =>
  hasReadyRung(ladder, scoreOf(context.realm, contest, context.player), claimsOf(context, contest.name));
/**
 * Accepts several ladders because one dot can stand for a window with two tabs; it lights as soon
 * as one of them has a step ready.
 */
const isStepReady =
  (...names: Counted[]) =>
  (context: Context) =>
    names.some((name) => anyReady(ladderState(context, name).rewardinfo));

/**
 * Each dot only reads state, with the same ladders and claim keys as the commands; a dot on other
 * keys would stay lit after a claim.
 */
export const ladderDots: RedDots = {
  Victory_Red: isVictoryReady(wins, forWins),
  DUEL_TIP: isVictoryReady(banWins, forBanWins),
  Christmas_Boss_Tip(context) {
    const score = scoreOf(context.realm, bosses, context.player);
    if (hasReadyRung(forBosses, score, claimsOf(context, 'bosses'))) return true;
    // ownBosses ascends, so the filter keeps the front of the ladder and the positions still match
    // the claims: a score of 7 keeps steps 0 and 1. With gaps, the claims would point at wrong
    // steps.
    const within = forAllBosses.filter((_, index) => ownBosses[index] <= score);
    // Below the first share of 1 boss nothing is left to test, whatever the realm has beaten.
    return within.length > 0 && hasReadyRung(within, beatenByAll(context), claimsOf(context, 'allBosses'));
  },
  Christmas_Change_Tip: isStepReady('tabMoneyToday', 'tabMoneyOfWeek'),
  // Clients show these two on the tabs the other way round than their names say.
  Halloween_Days_Red: isStepReady('tabDiamondsOfWeek'),
  Halloween_Cumulative_Red: isStepReady('tabDiamondsToday'),
  ACTIVITY_RI_CHONG_TIP: isStepReady('moneyToday'),
  ACTIVITY_LEI_CHONG_TIP: isStepReady('moneyOfWeek'),
  ACTIVITY_RI_XIAO_TIP: isStepReady('diamondsToday'),
  ACTIVITY_LEI_XIAO_TIP: isStepReady('diamondsOfWeek'),
  OPENCHEST_TIP_ID: isStepReady('firstChests'),
  CHEST_GIFT_TIP_ID: isStepReady('chests'),
};
