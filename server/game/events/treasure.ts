/*
 * Runs two weekly events for a player: a treasure hunt paid with torches and a birthday wheel paid
 * with badges. Each paid draw adds to the player's score in the weekly contest, and that one score
 * also opens the stages of the ring and the rungs of the ladder, so draws are counted in a single
 * place. What has been claimed is kept in lists of indices from claimsOf, which the handlers
 * change in place. Badges come from daily tasks, and the wheel gives each prize once before it
 * starts over. The red dots ask the same helpers as the commands, so a dot and its screen agree.
 */
import { crystal, diamond, gold, goldenChest, ironChest, kingsChest, torch } from '../../../content/tables/itemIds';
import { RewardState } from '../../../src/protocol';
import { day, untilNext, week } from '../clock';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { addScore, newContest, prizeTable, scoreOf } from '../modes/contest';
import { amountOf, type Item, take } from '../player/items';
import { claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { torchPacks } from '../shop/torches';
import { award, commonPrizes, draw, drawPrizes, news, plain, ticketDraw, wheelPrizes } from './chance';
import { claimsOf, ranksOf, takeLeftovers } from './event';
import { finishTask, progressOf, tasksFor } from './tasks';

// The treasure hunt: torches buy draws, and the number of draws unlocks stages and extra rewards.

const torches = ticketDraw({ name: 'torch', ticket: torch, price: 30, atOnce: 10 });
/**
 * The contest doubles as the draw counter of the hunt, so its period also decides when stages and
 * rungs start again.
 */
const contest = newContest({
  name: 'treasure',
  period: week,
  // At 900 trophies this gives 4 + 30 / 3 = 14.
  residentScore: (trophies) => 4 + Math.sqrt(trophies) / 3,
  title: '秘境探宝',
  prizes: drawPrizes,
});
/**
 * Draws needed for each stage. The position in this list is the id that requests send and that the
 * 'ring' claims store, so reordering it changes the meaning of claims already made.
 */
const stages = [10, 30, 60, 100];
/**
 * The position of a prize is sent to the client as its id and as the index of the result, so the
 * list and the draw must share this order.
 */
const ring: Item[] = [
  { id: diamond, num: 50 },
  { id: goldenChest, num: 1 },
  { id: crystal, num: 1 },
  { id: gold, num: 3000 },
];
/**
 * Each rung holds the draws needed, the item id and the amount.
 */
const ladder: Ladder = [
  [5, gold, 500],
  [15, ironChest, 2],
  [40, goldenChest, 1],
  [80, kingsChest, 1],
  [150, kingsChest, 2],
];

/**
 * The player's score in this week's contest, which grows by one for each draw.
 */
const explored = ({ player, realm }: Context) => scoreOf(realm, contest, player);

/** One spin of the ring for each stage that was reached. */
const spinsLeft = (context: Context, stage: number) =>
  explored(context) >= stages[stage] && !claimsOf(context, 'ring').includes(stage) ? 1 : 0;

// The birthday wheel: its tickets come from tasks alone.

const badge = 1000035;
const badgeTasks = tasksFor(badge);
/**
 * Keeps the order of wheelPrizes, so one index fits both lists: the chances are read there and the
 * prize is handed out from here.
 */
const wheel: Item[] = wheelPrizes.map(plain);
/**
 * Hands back the claims list itself: YEAR_TURNT_EXTRACT pushes to it and empties it.
 */
const wonBefore = (context: Context) => claimsOf(context, 'birthday wheel');

/** Badges lapse with the week's wheel. */
export const clearOldBadges = (context: Context) => takeLeftovers(context, 'badges of', [badge]);

/**
 * Checked with satisfies instead of a type annotation, so the handlers keep their exact types and
 * treasureDots can call YEAR_TURNT_TASKLIST and read its tasks.
 */
export const treasureCommands = {
  // Claimed stages are tested first because spinsLeft is 0 for them too. For the others its 0 or 1
  // is sent as the state: at 35 draws with stage 0 claimed, stage 1 (30) gives 1 and stage 2 (60)
  // gives 0.
  SEEKING_TREASURES_INFO(context) {
    return {
      torchnum: torches.held(context).num,
      torchprice: torches.price,
      ticketarticle: torches.held(context),
      explore: stages.map((phasenum, stage) => ({
        phasenum,
        type: claimsOf(context, 'ring').includes(stage) ? RewardState.claimed : spinsLeft(context, stage),
      })),
      ticket: torches.costs(context),
      remainingtime: untilNext(week, context.realm.now()),
      maxexplore: stages.at(-1),
      explorenum: explored(context),
      contents: news(context),
    };
  },
  SEEKING_TREASURES_LOTTERY(context, { type }) {
    const { player, realm } = context;
    // The payment settles how many draws the request gets, and the same count feeds the score and
    // the number of prizes.
    const count = torches.pay(context, type);
    addScore(realm, contest, player, count);
    // draw yields a position in commonPrizes, and plain turns the entry found there into the item
    // to award. The draws are independent, so a prize can come up twice.
    const won = Array.from({ length: count }, () => plain(commonPrizes[draw(context, commonPrizes)]));
    return { articlelist: award(context, won) };
  },
  SEEKING_TREASURES_PROGRESS_REWARDS_LIST: (context, { id }) => ({
    rewards: ring.map((rewards, index) => ({ id: index, rewards })),
    num: spinsLeft(context, id),
  }),
  // An id outside the stages is refused as well: comparing the score with undefined is false, so
  // spinsLeft gives 0.
  SEEKING_TREASURES_PROGRESS_REWARDS_GET(context, { id }) {
    if (spinsLeft(context, id) === 0) refuse('奖励不可领取');
    // The claim has to be stored, or the same stage could be spun again.
    claimsOf(context, 'ring').push(id);
    // Each ring prize is equally likely: 0.6 * 4 is 2.4, which rounds down to index 2, the
    // crystal.
    const index = Math.floor(context.realm.random() * ring.length);
    return { rewards: award(context, [ring[index]]), num: 0, index };
  },
  SEEKING_TREASURES_REWARDS_LIST: () => ({ articlelist: commonPrizes.map(plain) }),
  SEEKING_TREASURES_SHOP: (context) => ({ shp: torchPacks(context) }),
  SEEKING_TREASURES_RANK(context) {
    const { list, score, ranking } = ranksOf(context, contest);
    // A ranking of 0 or none at all is sent as -1.
    return { list: list.map((row) => ({ ...row, secretplacerank: row.place, num: row.score })), rank: ranking || -1, num: score };
  },
  SEEKING_TREASURES_RANK_REWARDS: () => ({ rewardlist: prizeTable(drawPrizes) }),
  SEEKING_COUNTREWATDS_INFO: (context) => ({
    num: explored(context),
    rewards: rungs(ladder, explored(context), claimsOf(context, 'explored')).map(({ at, articlelist }, id) => ({
      id,
      hasnum: at,
      status: articlelist.state,
      rewards: [articlelist],
    })),
  }),
  // Takes the same ladder, score and 'explored' claims as the info command, so the id listed there
  // names the same rung here.
  SEEKING_COUNTREWATDS_GET: (context, { id }) => claimRung(context, ladder, explored(context), claimsOf(context, 'explored'), id),

  // After the last prize is won the whole wheel shows as claimed, until the next extract empties
  // the list.
  YEAR_TURNT_INFO: (context) => ({
    ticket: amountOf(context.player, badge),
    rewards: wheel.map((prize, index) => ({
      ...prize,
      state: wonBefore(context).includes(index) ? RewardState.claimed : RewardState.waiting,
    })),
    ticketid: badge,
    endtime: untilNext(week, context.realm.now()),
  }),
  YEAR_TURNT_EXTRACT(context) {
    // One badge pays for one turn, whichever prize comes out.
    take(context.player, badge, 1);
    const won = wonBefore(context);
    // Each prize is there once; an empty wheel is filled again.
    if (won.length >= wheel.length) won.length = 0;
    // Positions still on the wheel. With five prizes and 0 and 2 already won this is [1, 3, 4];
    // the draw runs over those three chances only, and a result of 1 leads back through left to
    // wheel position 3.
    const left = [...wheel.keys()].filter((index) => !won.includes(index));
    const chances = left.map((one) => wheelPrizes[one]);
    const index = left[draw(context, chances)];
    // Stored as a position on the wheel, not as an item id, so prizes with the same item stay
    // apart.
    won.push(index);
    return { articlelist: award(context, [wheel[index]]), oldid: index };
  },
  YEAR_TURNT_TASKLIST: (context) => ({
    tasks: progressOf(context, 'badges', badgeTasks, 'day').map(({ id, name, num, hasnum, describe, reward, status, goto }) => {
      // The names shift on the way out: num becomes tasknum, and hasnum becomes num.
      return { id, tasknum: num, num: hasnum, taskname: name, taskdescribe: describe, reward, status, gotos: goto };
    }),
    endtime: untilNext(day, context.realm.now()),
  }),
  // Must use the same key and period as the task list, or it would look at other progress.
  YEAR_TURNT_TASK_GET: (context, { id }) => finishTask(context, 'badges', badgeTasks, id, 'day'),
} satisfies Commands;

export const treasureDots: RedDots = {
  // Lit by a free draw or by a stage whose spin is still open.
  SEEK_TREASURE_TIP_ID: (context) => torches.isFree(context) || stages.some((_, stage) => spinsLeft(context, stage) > 0),
  TREASUR_REWARD_TIP_ID: (context) => hasReadyRung(ladder, explored(context), claimsOf(context, 'explored')),
  YEALTURN_EXTRACT_TIP_ID: ({ player }) => amountOf(player, badge) > 0,
  // Goes through the command's own answer, so the dot follows the statuses that the player sees.
  YEALTURN_TASK_TIP_ID: (context) => anyReady(treasureCommands.YEAR_TURNT_TASKLIST(context).tasks),
};
