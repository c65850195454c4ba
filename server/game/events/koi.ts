/*
 * Collects tickets in one round per evening and draws twelve winners once that evening is over.
 * Every access goes through `rounds`, which creates missing rounds, draws those that are due and
 * returns the last six days. `draw` stores the winners in the round and mails the prizes, so both
 * windows show the same stored result, one counting three winning places and the other twelve.
 * `drawKoi` can also be called alone, to draw without anyone opening a window.
 */
import { crystal, diamond, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import { DrawDayState } from '../../../src/protocol';
import { evening, eveningEnd } from '../clock';
import { type Commands, type Context, type Realm, refuse } from '../feature';
import { sendMail } from '../mail';
import { prizeTable } from '../modes/contest';
import type { Item } from '../player/items';

// Lucky carp (koi): every purchase brings a ticket for the draw of the evening.

interface Ticket {
  uid: number;
  number: number;
  money: number;
  time: number;
}

interface Round {
  /**
   * The winners point into this list by index, so after the draw nothing may be removed from it or
   * moved.
   */
  tickets: Ticket[];
  /** Indices of the tickets that were drawn, the best first; null before the draw. */
  winners: number[] | null;
}

const shownDays = 6;
/** The plain raffle: how many tickets win, and the diamonds that they pay for each unit of money spent on them. */
const [drawnNumbers, perMoney] = [3, 20];

interface Tier {
  /**
   * The first place, counted from 0, that no longer belongs to the tier: the third tier covers
   * places 3 to 5.
   */
  to: number;
  items: Item[];
}
/** Golden, purple, blue and white carp. */
const tiers: Tier[] = [
  {
    to: 1,
    items: [
      { id: kingsChest, num: 1 },
      { id: crystal, num: 2 },
    ],
  },
  { to: 3, items: [{ id: goldenChest, num: 2 }] },
  { to: 6, items: [{ id: diamond, num: 80 }] },
  { to: 12, items: [{ id: ironChest, num: 1 }] },
];
const winnerCount = tiers.at(-1)!.to;

/**
 * Five digits, from 10000 to 99999. Two tickets may share a number, which does no harm, since
 * winners are picked by index.
 */
const anyNumber = ({ random }: Realm) => 10_000 + Math.floor(random() * 90_000);

function draw(realm: Realm, round: Round, at: number) {
  // Each resident joins with one ticket just before the draw, so they compete for the places too.
  for (const { uid } of realm.residents()) round.tickets.push({ uid, number: anyNumber(realm), money: 6, time: at });
  const places = [...round.tickets.keys()];
  round.winners = Array.from({ length: Math.min(winnerCount, places.length) }, () => {
    // `splice` takes the place out of the pool, so no ticket wins twice, though a player with
    // several tickets can win several times.
    return places.splice(Math.floor(realm.random() * places.length), 1)[0];
  });
  for (const [rank, place] of round.winners.entries()) {
    const { uid, money } = round.tickets[place];
    const player = realm.player(uid);
    // Residents keep their place among the winners but get no mail.
    if (!player || realm.isResident(uid)) continue;
    // A copy, because the push below would otherwise add diamonds to the tier table for good.
    const items = [...tiers.find(({ to }) => rank < to)!.items];
    // The first three places also get the prize of the plain raffle: a ticket of 6 brings 6 * 20 =
    // 120 diamonds.
    if (rank < drawnNumbers) items.push({ id: diamond, num: Math.round(money * perMoney) });
    sendMail(player, realm.now(), '幸运锦鲤', '你的锦鲤券中奖了！', items);
    realm.tellChanges(player);
  }
}

const roundsOf = (realm: Realm) => realm.shared<{ rounds: Record<number, Round> }>('carp', () => ({ rounds: {} })).rounds;

/** Draws every round whose evening has come, and forgets those that are no longer shown. */
export function drawKoi(realm: Realm): void {
  const roundsByDay = roundsOf(realm);
  const today = evening(realm.now());
  for (const number of Object.keys(roundsByDay).map(Number)) {
    // Even an empty list of winners counts as drawn, so a round is drawn and mailed once.
    if (number < today && !roundsByDay[number].winners) draw(realm, roundsByDay[number], eveningEnd(number));
    // Comes after the draw, so that a round nobody looked at for a week still pays before it is
    // dropped.
    if (number <= today - shownDays) delete roundsByDay[number];
  }
}

/** The rounds of the last days, the one that still collects tickets at the end. */
function rounds(realm: Realm) {
  const roundsByDay = roundsOf(realm);
  // If today is 100, these are the days 95 to 100.
  const numbers = Array.from({ length: shownDays }, (_, index) => evening(realm.now()) - shownDays + 1 + index);
  for (const number of numbers) roundsByDay[number] ??= { tickets: [], winners: null };
  // Has to run after the missing days are created: those in the past then get winners from the
  // residents' tickets, and their state below is right.
  drawKoi(realm);
  return numbers.map((day) => ({
    ...roundsByDay[day],
    day,
    open: roundsByDay[day].winners ? DrawDayState.drawn : DrawDayState.waiting,
    opentime: eveningEnd(day),
  }));
}

export function giveKoiTicket({ player, realm }: Context, money: number) {
  // The round is a shallow copy, but its `tickets` is the stored array, so the push reaches the
  // shared state.
  rounds(realm)
    .at(-1)!
    .tickets.push({ uid: player.uid, number: anyNumber(realm), money, time: realm.now() });
}

/** The player's tickets; `best` is how many places count as won. */
const ownOf = ({ player }: Context, { tickets, winners }: Round, best: number) =>
  tickets.flatMap((ticket, place) => {
    // A ticket in place 4 has won where `best` is 12 and has not where it is 3. Before the draw
    // the rank is -1.
    const rank = winners?.indexOf(place) ?? -1;
    return ticket.uid === player.uid ? [{ ...ticket, state: rank >= 0 && rank < best ? 1 : 0 }] : [];
  });

/** The winners of one tier. */
function winnersOf(realm: Realm, { tickets, winners }: Round, tier: number) {
  // Tier 0 has no tier before it and starts at 0; tier 2 takes places 3 to 5. Before the draw the
  // list is empty.
  const places = winners?.slice(tiers[tier - 1]?.to ?? 0, tiers[tier].to) ?? [];
  return places.map((place) => {
    const { uid, number } = tickets[place];
    return { prizeNumber: String(number), playername: realm.player(uid)?.record.playername ?? '', serviceuid: uid };
  });
}

export const koiCommands: Commands = {
  LUCKY_CHARM_INFO: (context) => ({
    openday: shownDays - 1,
    listActivitybuyall: rounds(context.realm).map((round) => ({
      day: round.day,
      open: round.open,
      opentime: round.opentime,
      opennum: drawnNumbers,
      luckydrawnum: (round.winners ?? []).slice(0, drawnNumbers).map((place) => round.tickets[place].number),
      listactivitybuy: ownOf(context, round, drawnNumbers).map(({ number, money, state, time }) => ({
        num: number,
        money,
        state,
        time,
      })),
    })),
  }),
  NEW_LUCKY_CHARM_INFO: (context) => ({
    openday: shownDays - 1,
    listbrocad: rounds(context.realm).map((round) => ({
      day: round.day,
      open: round.open,
      opentime: round.opentime,
      thewinning: [0, 1, 2].map((tier) => ({ thewinning1: winnersOf(context.realm, round, tier) })),
      oneself: ownOf(context, round, winnerCount).map(({ number, money, state, time }) => {
        return { prizeNumber: String(number), money, state, time };
      }),
    })),
  }),
  NEW_LUCKY_CHARM_REWARD_INFO: () => ({
    rewardlist: prizeTable(tiers).map(({ articlelist }, tier) => ({ rank: String(tier + 1), articlelist })),
  }),
  NEW_WHITE_LUCKY_CHARM_INFO({ realm }, { id }) {
    // `id` is the index in the six days, 0 being the oldest, and not the number of a day.
    const round = rounds(realm)[id] ?? refuse('活动已结束');
    return { thewinning1: winnersOf(realm, round, tiers.length - 1) };
  },
};
