import { day, periodOf, untilNext } from '../clock';
import { collectionOf, lineupOf } from '../dice/collection';
import type { Realm } from '../feature';
import { sendMail } from '../mail';
import type { Item } from '../player/items';
import { capped } from '../player/limits';
import type { Player } from '../player/player';
import { shownCards } from '../shop/cards';

/** What the places of a ranking bring when it ends; `to` is the last place of the band. */
export interface Prize {
  to: number;
  items: Item[];
}

/** A ranking that starts over after each period. `title` heads the letters with its prizes. */
export type Contest = {
  name: string;
  period: number;
  /** The score of a resident with that many trophies, so that no ranking is empty. */
  residentScore(trophies: number): number;
  /** Called at the end of a period with all who have scored, the best first. */
  ended?(realm: Realm, standings: { uid: number; score: number }[]): void;
} & ({ title: string; prizes: readonly Prize[] } | { title?: never; prizes?: never });

const contests: Contest[] = [];

/** Every ranking is made by this, so that `endContests` knows it. */
export function newContest(contest: Contest): Contest {
  contests.push(contest);
  return contest;
}

/** Ends the rankings whose time ran out while the server was down, and from then on those of every midnight. */
export function endContests(realm: Realm): void {
  realm.after(untilNext(day, realm.now()), () => endContests(realm));
  for (const contest of contests) currentPeriod(realm, contest);
}

/** Each score is a record of its own. It counts for as long as its period runs. */
interface Score {
  uid: number;
  period: number;
  score: number;
}

const scoresIn = (realm: Realm, { name }: Contest) => realm.collection<Score>(`scores ${name}`);

/** The running period and the sum of its scores. Ends the last period first: somebody may look before `endContests` does. */
function currentPeriod(realm: Realm, contest: Contest) {
  const period = realm.shared(`contest ${contest.name}`, () => ({ number: -1, total: 0 }));
  const number = periodOf(contest.period, realm.now());
  // A clock that is corrected at midnight may fall back into the last period, whose prizes have been paid.
  if (period.number === number || period.number === number + 1) return period;
  if (period.number >= 0) {
    const standings = standingsIn(realm, contest, period.number);
    if (contest.prizes) mailPrizes(realm, contest.title, contest.prizes, standings);
    contest.ended?.(realm, standings);
  }
  Object.assign(period, { number, total: 0 });
  for (const one of realm.residents()) setScore(realm, contest, one, Math.round(contest.residentScore(one.record.score)));
  return period;
}

export const totalOf = (realm: Realm, contest: Contest) => capped(currentPeriod(realm, contest).total);

export function scoreOf(realm: Realm, contest: Contest, { uid }: Player): number {
  const { number } = currentPeriod(realm, contest);
  const kept = scoresIn(realm, contest).find(uid);
  return kept?.period === number ? kept.score : 0;
}

export function setScore(realm: Realm, contest: Contest, player: Player, reached: number): number {
  const period = currentPeriod(realm, contest);
  const score = Math.max(0, capped(reached));
  period.total += score - scoreOf(realm, contest, player);
  const entry = { uid: player.uid, period: period.number, score };
  Object.assign(
    scoresIn(realm, contest).get(player.uid, () => entry),
    entry,
  );
  return score;
}

export const addScore = (realm: Realm, contest: Contest, player: Player, score: number) =>
  setScore(realm, contest, player, scoreOf(realm, contest, player) + score);

const standingsIn = (realm: Realm, contest: Contest, number: number) =>
  scoresIn(realm, contest)
    .all()
    .filter(({ period, score }) => period === number && score > 0)
    .sort((a, b) => b.score - a.score || a.uid - b.uid);

export const mailPrize = (player: Player, now: number, title: string, { items }: Prize) =>
  sendMail(player, now, title, '恭喜上榜！这是你的名次带来的奖励。', items);

export function mailPrizes(realm: Realm, title: string, prizes: readonly Prize[], standings: { uid: number }[]) {
  for (const [index, { uid }] of standings.entries()) {
    const prize = prizes.find(({ to }) => index < to);
    const player = realm.player(uid);
    if (!prize || !player || realm.isResident(uid)) continue;
    mailPrize(player, realm.now(), title, prize);
    realm.tellChanges(player);
  }
}

const boardSize = 100;

/** The best players as rows with all that ranking screens show of a player, and the player's own score and place. */
export function boardOf(realm: Realm, contest: Contest, player: Player, size = boardSize) {
  const all = standingsIn(realm, contest, currentPeriod(realm, contest).number);
  const rows = all.slice(0, size).flatMap(({ uid, score }, index) => {
    const one = realm.player(uid);
    return one ? [{ place: index + 1, score, player: one, ...playerRow(one) }] : [];
  });
  return { rows, score: scoreOf(realm, contest, player), ranking: all.findIndex(({ uid }) => uid === player.uid) + 1 };
}

export function playerRow(player: Player) {
  const { playername, rank, level, photo } = player.record;
  const { monthcard, monthcardbig } = shownCards(player);
  const dice = lineupOf(player, collectionOf(player).chosen[0] ?? 0);
  return {
    serveruid: player.uid,
    playername,
    rank,
    level,
    photo,
    monthlycard: monthcard,
    monthlycardbig: monthcardbig,
    dicelist: dice.map(({ diceid }) => diceid),
    diceawaken: dice.map(({ awakennum }) => awakennum),
  };
}

/** The prizes as the table of a ranking shows them: places as "4,10", or one place alone. */
export const prizeTable = (prizes: readonly Prize[]) =>
  prizes.map(({ to, items }, index) => {
    const from = (prizes[index - 1]?.to ?? 0) + 1;
    return { rank: from === to ? String(to) : `${from},${to}`, articlelist: items };
  });
