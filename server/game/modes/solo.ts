/*
 * Runs a daily contest in which a player's best run of the day counts. Finishing a run spends a
 * try, then updates three separate things: the score on the day's board, the highest round of the
 * day and the lasting records. The commands read the first two back, and the highest round decides
 * which rewards can be claimed.
 */
import { diamond, gold, goldenChest, ironChest } from '../../../content/tables/itemIds';
import { day, isPast, untilNext } from '../clock';
import type { Commands, Context } from '../feature';
import type { Player } from '../player/player';
import { claimRung, type Ladder, rungs } from '../rewards';
import { boardOf, newContest, scoreOf, setScore } from './contest';
import type { EventMode } from './mode';
import { buyTries, spendTry, triesADay, triesOf, triesPrice, watchForTry } from './tries';

/**
 * Each row holds the round to reach, the item and its amount, so a best of 8 rounds today reaches
 * the first three rows.
 */
const ladder: Ladder = [
  [3, gold, 100],
  [5, gold, 300],
  [7, ironChest, 1],
  [9, diamond, 20],
  [12, gold, 1000],
  [15, goldenChest, 1],
  [18, diamond, 100],
  [20, goldenChest, 2],
];

/** Scores are a hundred for every round, and one for every monster. */
const contest = newContest({ name: 'solo', period: day, residentScore: (trophies) => 600 + Math.sqrt(trophies) * 22 });

const records = (player: Player) => player.part('solo', () => ({ round: 0, score: 0, time: 0 }));
const todayOf = ({ player, realm }: Context) =>
  player.periodic('soloToday', day, realm.now(), () => ({ round: 0, done: [] as number[] }));

export const solo: EventMode = {
  unlock: 'solo',
  refusal: (context) => (triesOf(context, 'solo').left <= 0 ? '今日次数已用完' : undefined),
  /** The result shows how a run compares with the best one before it. */
  finish(context, { began, rounds, score, seconds }) {
    const { player, realm } = context;
    spendTry(context, 'solo', began);
    // A run that began on an earlier day leaves today's board and rounds alone, but still counts
    // for the records below.
    if (!isPast(day, began, realm.now())) {
      setScore(realm, contest, player, Math.max(scoreOf(realm, contest, player), score));
      const today = todayOf(context);
      today.round = Math.max(today.round, rounds);
    }
    const best = records(player);
    // Copied before the record changes, since `best` is updated in place and would otherwise
    // answer with the new values.
    const before = { usermaxround: best.round, maxscore: best.score, maxtime: best.time };
    const time = seconds * 1000;
    // At equal scores the faster run wins: 1200 points in 80 seconds (80000) replace 1200 in
    // 90000.
    if (score > best.score || (score === best.score && time < best.time)) Object.assign(best, { score, time });
    // Kept apart from score and time, so it may come from a different run.
    best.round = Math.max(best.round, rounds);
    return before;
  },
};

export const soloCommands: Commands = {
  ACTIVE_PERSON_INFO(context) {
    const { rows, score } = boardOf(context.realm, contest, context.player, 20);
    const { round, done } = todayOf(context);
    return {
      rewardlist: rungs(ladder, round, done).map(({ at, articlelist }) => ({ round: at, articlelist })),
      ranklist: rows.map((row) => ({ ...row, personalrank: row.place })),
      maxnum: triesADay,
      hasnum: triesOf(context, 'solo').left,
      round,
      cdtime: untilNext(day, context.realm.now()),
      money: triesPrice,
      score,
    };
  },
  ACTIVE_PERSON_GET(context, { id }) {
    const { round, done } = todayOf(context);
    return { id, ...claimRung(context, ladder, round, done, id) };
  },
  /** Without a daily limit: the screen could not show one before the advert is watched. */
  ACTIVE_PERSON_LOOK: (context) => watchForTry(context, 'solo'),
  ACTIVE_RESET: (context) => buyTries(context, 'solo', triesADay),
};
