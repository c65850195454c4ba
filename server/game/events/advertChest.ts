/*
 * Runs a roulette that players turn by watching adverts, with a limit per day and a pause between
 * turns. One turn raises two counters: the day's, which governs the limit, the pause and the
 * reward for a full day, and the week's, which governs double prizes and a track of step gifts.
 * The list command and the claims derive their states from these counters, and the red dot reads
 * the list.
 */
import { crystal, goldenChest, ironChest, refreshCoin } from '../../../content/tables/itemIds';
import { Currency, RewardState } from '../../../src/protocol';
import { drawIndex } from '../../random';
import { day, untilNext, week } from '../clock';
import { anyReady, type Commands, type Context, checkAdverts, type RedDots, refuse } from '../feature';
import { grant } from '../player/items';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { starsOfWeek } from '../shop/recruiting';
import { lastOfWeek, newcomer, startOfWeek } from './event';

/** The prizes of the advert chest's roulette. */
const prizesOf = (now: number) => [
  { id: Currency.gold, num: 200, chance: 0.26 },
  { id: Currency.diamond, num: 10, chance: 0.2 },
  { id: ironChest, num: 1, chance: 0.16 },
  { id: Currency.gold, num: 1000, chance: 0.12 },
  { id: refreshCoin, num: 1, chance: 0.1 },
  { id: Currency.diamond, num: 50, chance: 0.08 },
  { id: goldenChest, num: 1, chance: 0.06 },
  { id: starsOfWeek(now).star.articleid, num: 1, chance: 0.02 },
];
/** Index of the last prize, a die of the week. */
const featured = 7;
/** How many turns it takes until one pays twice. */
const untilCritical = 3;
const advertsADay = 5;
/**
 * Milliseconds, counted from the last turn. That moment is kept with the day's record, so the
 * first turn of a new day needs no wait.
 */
const pause = 5 * 60_000;
/** For watching all adverts of a day. */
const endReward = [{ id: goldenChest, num: 1 }];
/**
 * Turns needed within a week, matched by index with `stepRewards`, so both lists must keep the
 * same length and order. At five turns a day the last step takes at least three days.
 */
const steps = [1, 3, 6, 10, 15];
const stepRewards = [
  { id: Currency.gold, num: 500 },
  { id: ironChest, num: 1 },
  { id: Currency.diamond, num: 60 },
  { id: goldenChest, num: 1 },
  { id: crystal, num: 2 },
];

/**
 * Turns count from 1, so turns 3, 6 and 9 pay twice. A count of 0 would pass too, hence callers
 * hand in the number of a turn that is being made or is next.
 */
const isCritical = (turn: number) => turn % untilCritical === 0;
/**
 * Leaves out `chance`, so neither the client's list nor the granted item carries it.
 */
const plain = ({ id, num }: { id: number; num: number }) => ({ id, num });
/**
 * `at` is the time of the last turn and 0 before the first. `done` holds index 0 once the reward
 * for a full day is claimed.
 */
const today = ({ player, realm }: Context) =>
  player.periodic('adverts', day, realm.now(), () => ({ turns: 0, at: 0, done: [] as number[] }));

/**
 * `done` holds indexes into `steps`, not the numbers of turns.
 */
interface Track {
  turns: number;
  done: number[];
}

/** The track of gifts for watching adverts, which starts over each week. */
const thisWeek = (context: Context) =>
  context.player.periodic('advertSteps', week, context.realm.now(), () => newcomersTrack(context) ?? { turns: 0, done: [] });

/** In earlier versions only newcomers had such a track, and it did not start over each week. */
function newcomersTrack(context: Context): Track | undefined {
  // Reads the same key as the weekly track. An entry that has a `number` is passed over; one
  // without it is carried into the week while the player's newcomer time lasts, with absent fields
  // taken as 0 turns and no claims.
  const { number, turns = 0, done = [] } = context.player.part<Partial<Track> & { number?: number }>('advertSteps', () => ({}));
  return number === undefined && newcomer(context).left > 0 ? { turns, done } : undefined;
}

export const advertChestCommands = {
  ADVERTISE_CHEST_LIST(context) {
    const now = context.realm.now();
    const { turns, at, done } = today(context);
    const track = thisWeek(context);
    const prizes = prizesOf(now);
    // A turn made two minutes ago leaves 180000 ms. Without the lower bound of 0, an old or unset
    // `at` would give a negative time.
    const cdtime = Math.max(0, at + pause - now);
    return {
      article: prizes.map((prize, index) => ({ ...plain(prize), state: index === featured ? 1 : 0 })),
      basecolor: prizes.map((_, index) => (index === featured ? 1 : 0)),
      icon: `advert_${starsOfWeek(now).star.id}.png`,
      nummax: advertsADay,
      num: turns,
      endstatus: stateOf(done, 0, turns >= advertsADay),
      endarticle: endReward,
      cannum: advertsADay - turns,
      starttime: startOfWeek(context),
      endtime: lastOfWeek(context),
      cdtime,
      cdstatus: cdtime > 0 ? 1 : 0,
      crit: isCritical(track.turns + 1) ? 1 : 0,
      newstatus: newcomer(context).left > 0 ? 0 : 1,
      issuetask: steps.map((num, index) => ({
        num,
        status: stateOf(track.done, index, track.turns >= num),
        rewards: [stepRewards[index]],
      })),
      issueendtime: untilNext(week, now),
      hasnum: track.turns,
    };
  },
  ADVERTISE_CHEST_LOTTERY(context) {
    checkAdverts(context);
    const { player, realm } = context;
    const watched = today(context);
    if (watched.turns >= advertsADay) refuse('今日次数已用完');
    if (watched.at + pause > realm.now()) refuse('冷却中');
    // The limit and the pause are checked before this, and the turn is counted before a prize is
    // drawn.
    Object.assign(watched, { turns: watched.turns + 1, at: realm.now() });
    // The increment writes to the weekly track itself. As that track runs on across days, five
    // turns on one day make the first turn of the next day number 6, which pays twice.
    const crit = isCritical(++thisWeek(context).turns) ? 1 : 0;
    const prizes = prizesOf(realm.now());
    // The chances add up to 1. The index is sent to the client, so the prizes must stand in the
    // same order here as in the list command.
    const index = drawIndex(
      prizes.map(({ chance }) => chance),
      realm.random(),
    );
    // A critical turn draws once and grants that prize twice, with a `grant` call for each share.
    const shares = Array.from({ length: 1 + crit }, () => grant(player, [plain(prizes[index])], realm.random));
    return { article: shares.flat(), index, crit };
  },
  ADVERTISE_CHEST_NEW_REWARD(context, { id }) {
    const { turns, done } = thisWeek(context);
    // For an id without a step, the comparison with `undefined` is false and the reward stays
    // `undefined`, so nothing counts as earned.
    return claim(context, done, id, turns >= steps[id], stepRewards[id] && [stepRewards[id]]);
  },
  ADVERTISE_CHEST_GET(context) {
    const { turns, done } = today(context);
    // There is a single reward here, so the claim has the fixed index 0 in the day's own list.
    return claim(context, done, 0, turns >= advertsADay, endReward);
  },
} satisfies Commands;

export const advertChestDots: RedDots = {
  // The dot lights for rewards that can be claimed, not for a turn that is available.
  ADVERTISE_CHEST_TIP(context) {
    const { issuetask, endstatus } = advertChestCommands.ADVERTISE_CHEST_LIST(context);
    return anyReady(issuetask) || endstatus === RewardState.ready;
  },
};
