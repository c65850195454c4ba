/*
 * Counts a player's wins of the current week and turns them into rewards on two ladders that share
 * the same win counts. A won battle adds one point to the weekly contest, and the commands read
 * that score back to list rungs, pay claims and build the ranking. The pass flag and both claim
 * lists sit in one weekly record, while a copy of the flag on the account lets rankings show other
 * players' passes.
 */
import { diamond, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { untilNext, week } from '../clock';
import type { Commands, Context, RedDots } from '../feature';
import type { Player } from '../player/player';
import { circlePassPrice } from '../player/prices';
import { claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { addScore, boardOf, newContest, scoreOf } from './contest';
import type { EventMode } from './mode';

/** Rewards for the wins of a week: one track for everybody, and one for those who bought the week's pass. */
const free: Ladder = [
  [1, gold, 200],
  [3, gold, 400],
  [5, ironChest, 1],
  [8, diamond, 20],
  [12, gold, 1000],
  [16, goldenChest, 1],
  [20, diamond, 60],
  [25, kingsChest, 1],
];
/**
 * The win counts must match those of `free` row by row, because LOOP_INFO joins the two ladders by
 * index.
 */
const paid: Ladder = [
  [1, diamond, 30],
  [3, ironChest, 1],
  [5, diamond, 50],
  [8, goldenChest, 1],
  [12, diamond, 80],
  [16, goldenChest, 2],
  [20, diamond, 150],
  [25, kingsChest, 2],
];

/**
 * A resident with 400 trophies starts the week with 2 + 20 / 4 = 7 wins, one with 6400 with 2 + 80
 * / 4 = 22.
 */
const contest = newContest({ name: 'circle', period: week, residentScore: (trophies) => 2 + Math.sqrt(trophies) / 4 });

const thisWeek = ({ player, realm }: Context) =>
  player.periodic('circle', week, realm.now(), () => ({ pass: false, free: [] as number[], paid: [] as number[] }));

export const circle: EventMode = {
  unlock: 'circle',
  finish({ player, realm }, { won }) {
    if (won) addScore(realm, contest, player, 1);
    return {};
  },
};

/** Whether the player has this week's pass. Also updates the mark of it on the account, which a new week clears. */
export function circlePass(context: Context): boolean {
  const { pass } = thisWeek(context);
  context.player.record.loopsectionvip = pass ? 1 : 0;
  return pass;
}

export function deliverCirclePass(context: Context, amount: number): boolean {
  // A wrong amount or a second purchase within the week returns false and changes nothing in the
  // weekly record.
  if (amount !== circlePassPrice || circlePass(context)) return false;
  thisWeek(context).pass = true;
  // Asking again copies the new flag to the account mark and returns true.
  return circlePass(context);
}

const passOf = (player: Player) => player.record.loopsectionvip;

export const circleCommands: Commands = {
  LOOP_INFO(context) {
    const { player, realm } = context;
    const claims = thisWeek(context);
    const { rows, score } = boardOf(realm, contest, player, 10);
    // Without the pass the paid ladder is computed for 0 wins. The call also refreshes the account
    // mark, which `passOf` reads further down.
    const extra = rungs(paid, circlePass(context) ? score : 0, claims.paid);
    return {
      rewardlist: rungs(free, score, claims.free).map(({ at, articlelist }, index) => ({
        round: at,
        articlelist,
        viparticlelist: extra[index].articlelist,
      })),
      ranklist: rows.map((row) => ({ ...row, looprank: row.place, winnum: row.score, loopvip: passOf(row.player) })),
      winnum: score,
      isloopvip: passOf(player),
      loopmoney: circlePassPrice,
      showloopmoney: String(circlePassPrice),
      countdown: untilNext(week, realm.now()),
      isopen: 1,
    };
  },
  LOOP_REWARD(context, { id }) {
    return claimRung(context, free, scoreOf(context.realm, contest, context.player), thisWeek(context).free, id);
  },
  LOOP_VIP_REWARD(context, { id }) {
    const wins = circlePass(context) ? scoreOf(context.realm, contest, context.player) : 0;
    return claimRung(context, paid, wins, thisWeek(context).paid, id);
  },
  LOOP_RANK_INFO({ player, realm }) {
    const { rows, score, ranking } = boardOf(realm, contest, player);
    return {
      rankinfo: rows.map((row) => ({ ...row, looprank: row.place, winnum: row.score, loopvip: passOf(row.player) })),
      winnum: score,
      ranking,
    };
  },
};

export const circleDots: RedDots = {
  Loop_Tip(context) {
    const claims = thisWeek(context);
    const score = scoreOf(context.realm, contest, context.player);
    return hasReadyRung(free, score, claims.free) || (circlePass(context) && hasReadyRung(paid, score, claims.paid));
  },
};
