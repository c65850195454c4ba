/*
 * Answers which modes are open and hands out the gifts for a player's first login days. Both parts
 * of the gift logic rest on one calendar record: `countDay` raises its day count at most once per
 * day period, and the gift commands compare that count with the list of claimed indexes. The red
 * dot is worked out from the same answer the client gets, so the two agree on what is ready.
 * `daysAway` must be asked before `countDay`, which sets the last visit to today and so brings the
 * absence down to 0.
 */
import { diamondChest, epicChoice, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { unlocks } from '../../../content/tables/unlocks';
import { Currency, FullFirePhase, ModeState } from '../../../src/protocol';
import { day, periodOf, untilNext, week } from '../clock';
import { anyReady, type Commands, type RedDots, refuse } from '../feature';
import { arenaTicket } from '../modes/arena';
import { mirrorTicket } from '../modes/mirror';
import { royaleOverview, tellTimeToBattle } from '../modes/royale';
import { worldBossOverview } from '../modes/worldBoss';
import { grant, type Item } from '../player/items';
import type { Player } from '../player/player';
import { claimed, ready } from '../player/progress';

/**
 * Gifts for the first days after an account was opened; a day that was missed stays claimable. The client announces those of
 * days 2, 7, 11 and 14 as big ones.
 */
const loginGifts: Item[] = [
  { id: Currency.gold, num: 500 },
  { id: goldenChest, num: 1 },
  { id: Currency.diamond, num: 50 },
  { id: Currency.gold, num: 2000 },
  { id: ironChest, num: 1 },
  { id: Currency.diamond, num: 100 },
  { id: epicChoice, num: 1 },
  { id: Currency.gold, num: 3000 },
  { id: ironChest, num: 2 },
  { id: Currency.diamond, num: 120 },
  { id: diamondChest, num: 1 },
  { id: Currency.gold, num: 5000 },
  { id: Currency.diamond, num: 150 },
  { id: kingsChest, num: 1 },
];

/**
 * `days` counts the days with a visit, not the days since the account was opened. `last` is a day
 * period number with 0 for no visit yet, and `claimed` holds indexes into `loginGifts`.
 */
const calendar = (player: Player) => player.part('loginGifts', () => ({ days: 0, last: 0, claimed: [] as number[] }));

/** Days since the player's last visit; 0 for somebody who is new. */
export function daysAway(player: Player, now: number): number {
  const { last } = calendar(player);
  // A `last` of 0 ends the expression at once, so a new player does not seem to have been away
  // since period 0. With `last` at 20000 and today at 20003 the result is 3.
  return last && periodOf(day, now) - last;
}

/** Counts today as a day on which the player has come. Returns false if it was counted before. */
export function countDay(player: Player, now: number): boolean {
  const gifts = calendar(player);
  const today = periodOf(day, now);
  if (gifts.last === today) return false;
  // Visits in periods 100, 101 and 105 make `days` 3: a gap delays later gifts but loses none. The
  // count may run past the length of the gift list.
  Object.assign(gifts, { last: today, days: gifts.days + 1 });
  return true;
}

const { open } = ModeState;

export const activityCommands = {
  /** Every mode that this server can play is open all week long; levels decide who may enter. */
  ACTIVE_INFO({ player, realm }) {
    const left = untilNext(week, realm.now());
    tellTimeToBattle({ player, realm });
    return {
      randomArena: arenaTicket(player),
      randomopen: open,
      randomlevel: unlocks.arena.level,
      randomremainingtime: left,
      imageopen: open,
      imagelevel: unlocks.mirror.level,
      imageticket: mirrorTicket(player),
      imageremainingtime: left,
      persionopen: open,
      persionlevel: unlocks.solo.level,
      loopopen: open,
      looplocklevel: unlocks.circle.level,
      loopremainingtime: left,
      bloodyopen: open,
      bloodylevel: unlocks.survival.level,
      bloodyremainingtime: left,
      worldopen: open,
      worldlevel: unlocks.worldBoss.level,
      ...worldBossOverview(realm),
      banopen: open,
      banlevel: unlocks.ban.level,
      bantime: left,
      fullopen: FullFirePhase.running,
      fulllevel: unlocks.fullFire.level,
      fulltime: left,
      ...royaleOverview(realm),
      eatchickenlevel: unlocks.royale.level,
    };
  },
  LOGINGIFT_INFO({ player }) {
    const { days, claimed: done } = calendar(player);
    // With `days` at 3, indexes 0 to 2 are ready or claimed and the rest have state 0. The day
    // shown is capped at the number of gifts because the count itself is not.
    return {
      rewardlist: loginGifts.map((gift, index) => ({
        ...gift,
        state: done.includes(index) ? claimed : index < days ? ready : 0,
      })),
      day: Math.min(days, loginGifts.length),
    };
  },
  LOGINGIFT_GET_REWARDS({ player, realm }, { id }) {
    const { days, claimed: done } = calendar(player);
    // The first test is needed even with the second: once `days` is 20, an id of 15 is below it
    // but has no gift.
    if (!loginGifts[id] || id >= days || done.includes(id)) refuse('奖励不可领取');
    // `done` is the array inside the player's record, so this push is what marks the gift as
    // claimed.
    done.push(id);
    return { articlelist: grant(player, [loginGifts[id]], realm.random) };
  },
} satisfies Commands;

export const activityDots: RedDots = {
  LOGINGIFT_TIP_ID: (context) => anyReady(activityCommands.LOGINGIFT_INFO(context).rewardlist),
};
