import { periodOf } from './clock';
import { collectionOf, lineupOf } from './dice/collection';
import type { Realm } from './feature';
import type { Item } from './items';
import { capped } from './limits';
import type { Player } from './player';
import { sendMail } from './social/mail';

/** What the places of a ranking bring when it ends; `to` is the last place of the band. */
export interface Prize {
  to: number;
  items: Item[];
}

/** A ranking that starts anew after each period. */
export interface Contest {
  name: string;
  period: number;
  /** What somebody who lives on the server reaches, by his trophies: nobody begins alone. */
  resident(trophies: number): number;
  prizes?: readonly Prize[];
  /** A period is over: all who have scored, the best first. */
  ended?(realm: Realm, standings: { uid: number; score: number }[]): void;
}

interface Season {
  number: number;
  scores: Record<number, number>;
}

const seasonOf = (realm: Realm, { name }: Contest) => realm.shared<Season>(`contest ${name}`, () => ({ number: -1, scores: {} }));

/** The scores of the running period, by player. Thousands of them are read far more often than changed. */
export function scoresOf(realm: Realm, contest: Contest): Readonly<Record<number, number>> {
  const { number, scores } = realm.peek(() => seasonOf(realm, contest));
  return number === periodOf(contest.period, realm.now()) ? scores : scoresToChange(realm, contest);
}

/** Ends the last period first, if nobody has done that yet. */
export function scoresToChange(realm: Realm, contest: Contest): Record<number, number> {
  const season = seasonOf(realm, contest);
  const number = periodOf(contest.period, realm.now());
  if (season.number !== number) {
    if (season.number >= 0) {
      const standings = ranked(season.scores);
      award(realm, contest.prizes ?? [], standings);
      contest.ended?.(realm, standings);
    }
    const residents = realm.residents();
    const scores = residents.map(({ uid, record }) => [uid, Math.round(contest.resident(record.score))]);
    Object.assign(season, { number, scores: Object.fromEntries(scores) });
  }
  return season.scores;
}

export const scoreOf = (realm: Realm, contest: Contest, { uid }: Player) => scoresOf(realm, contest)[uid] ?? 0;

export function addScore(realm: Realm, contest: Contest, { uid }: Player, score: number): number {
  const scores = scoresToChange(realm, contest);
  scores[uid] = Math.max(0, capped((scores[uid] ?? 0) + score));
  return scores[uid];
}

const ranked = (scores: Record<number, number>) =>
  Object.entries(scores)
    .filter(([, score]) => score > 0)
    .sort(([, a], [, b]) => b - a)
    .map(([uid, score]) => ({ uid: Number(uid), score }));

export function award(realm: Realm, prizes: readonly Prize[], standings: { uid: number }[]) {
  for (const [index, { uid }] of standings.entries()) {
    const prize = prizes.find(({ to }) => index < to);
    const player = realm.player(uid);
    if (!prize || !player || realm.isResident(uid)) continue;
    sendMail(player, realm.now(), '榜单奖励', '恭喜上榜！这是你的名次带来的奖励。', prize.items);
    realm.save(player);
  }
}

const boardSize = 100;

/** The best players as rows of a ranking, with what any of its screens shows of a player, and one's own place. */
export function boardOf(realm: Realm, contest: Contest, player: Player, size = boardSize) {
  const all = ranked(scoresOf(realm, contest));
  const rows = all.slice(0, size).flatMap(({ uid, score }, index) => {
    const one = realm.player(uid);
    return one ? [{ place: index + 1, score, player: one, ...face(one) }] : [];
  });
  return { rows, score: scoreOf(realm, contest, player), ranking: all.findIndex(({ uid }) => uid === player.uid) + 1 };
}

export function face(player: Player) {
  const { playername, rank, level, photo, monthcard, monthcardbig } = player.record;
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
