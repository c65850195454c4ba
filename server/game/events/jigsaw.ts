/*
 * Runs a picture of twelve pieces, each lit by a task, with prizes for the number of lit pieces.
 * The tasks carry no reward of their own: `lit` counts the finished ones, and the ladder turns
 * that count into chests and gold. The window, the claim and the red dot share the key `jigsaw`,
 * so they must keep using the same one to agree on what was claimed.
 */
import { gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { Destination } from '../../../src/protocol';
import type { Commands, Context, RedDots } from '../feature';
import { claimRung, hasReadyRung, type Ladder } from '../rewards';
import { claimsOf, endOfWeek, stepsOf } from './event';
import { type EventTask, progressOf } from './tasks';

// The jigsaw: every task lights a piece of a picture.

const pieces: EventTask[] = [
  { id: 1, describe: '完成3场对战', deed: 'battles', num: 3, goto: Destination.ranked, reward: [] },
  { id: 2, describe: '赢得2场对战', deed: 'wins', num: 2, goto: Destination.ranked, reward: [] },
  { id: 3, describe: '召唤60颗骰子', deed: 'summons', num: 60, goto: Destination.ranked, reward: [] },
  { id: 4, describe: '开启2个宝箱', deed: 'chests', num: 2, goto: Destination.fight, reward: [] },
  { id: 5, describe: '升级1颗骰子', deed: 'upgrades', num: 1, goto: Destination.dice, reward: [] },
  { id: 6, describe: '完成1场合作', deed: 'coops', num: 1, goto: Destination.coop, reward: [] },
  { id: 7, describe: '完成10场对战', deed: 'battles', num: 10, goto: Destination.ranked, reward: [] },
  { id: 8, describe: '赢得15场对战', deed: 'wins', num: 15, goto: Destination.ranked, reward: [] },
  { id: 9, describe: '击败30名首领', deed: 'bosses', num: 30, goto: Destination.ranked, reward: [] },
  { id: 10, describe: '完成5场合作', deed: 'coops', num: 5, goto: Destination.coop, reward: [] },
  { id: 11, describe: '开启10个宝箱', deed: 'chests', num: 10, goto: Destination.fight, reward: [] },
  { id: 12, describe: '召唤500颗骰子', deed: 'summons', num: 500, goto: Destination.ranked, reward: [] },
];
/**
 * Pieces needed, item and number. The last step needs all twelve pieces, so a change to the tasks
 * has to keep the two in line.
 */
const forPieces: Ladder = [
  [3, gold, 500],
  [6, ironChest, 2],
  [9, goldenChest, 1],
  [12, kingsChest, 1],
];
/**
 * Worked out anew on each call. Which pieces are lit does not matter: any seven reach the steps at
 * 3 and 6.
 */
const lit = (context: Context) => progressOf(context, 'jigsaw', pieces).filter(({ status }) => status > 0).length;

export const jigsawCommands: Commands = {
  // `endtime` is the time left in the week, not a date.
  JIG_SA_INFO: (context) => ({
    rewardlist: stepsOf(forPieces, lit(context), claimsOf(context, 'jigsaw')),
    jigsawtasklist: progressOf(context, 'jigsaw', pieces),
    begintime: 0,
    endtime: endOfWeek(context) - context.realm.now(),
    number: lit(context),
  }),
  // The pieces are counted again at the claim, so the client's word is not needed for them.
  JIG_SA_BAR_GET_REWARD: (context, { id }) => ({
    reward: claimRung(context, forPieces, lit(context), claimsOf(context, 'jigsaw'), id).articlelist,
  }),
};

export const jigsawDots: RedDots = {
  JIGSAW_TIP: (context) => hasReadyRung(forPieces, lit(context), claimsOf(context, 'jigsaw')),
};
