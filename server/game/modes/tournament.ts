import { diamond, gold } from '../../../content/tables/itemIds';
import { FightTypeEnum, RoyalePhase, RoyaleStanding } from '../../../src/protocol';
import type { Realm } from '../feature';
import { sendMail } from '../mail';
import type { Player } from '../player/player';
import { addEdition, type Edition } from '../seasons/champions';
import { mailPrize, type Prize } from './contest';

// The course of a royale. Every hour players sign up and fight one battle after another until they lose. The places that no
// person takes go to a simulated crowd that halves at a steady pace. The residents are those of the crowd who last longest.

const minute = 60_000;
export const cycle = 60 * minute;
const signUpEnds = 14 * minute;
export const battleStart = 15 * minute;
const halving = 5 * minute;
export const places = 64;
export const fee = 20;
const winsToWin = Math.log2(places);
/** The fewest wins with which an unbeaten player gets the title when the time is up, so that beginning late does not pay. */
const winsForTitle = winsToWin - 1;
/** The time after which the crowd has its winner. */
const duration = winsToWin * halving;
/** People who are still unbeaten play on, at the longest until shortly before the next sign-up. */
const longest = cycle - battleStart - minute;
/** Time to find the next opponent. */
export const searchTime = 3 * minute;
/** A search that began in time may end this much later. */
const searchGrace = 30_000;

export const prizes: Prize[] = [
  {
    to: 1,
    items: [
      { id: diamond, num: 300 },
      { id: gold, num: 5000 },
    ],
  },
  { to: 4, items: [{ id: diamond, num: 100 }] },
  { to: 16, items: [{ id: diamond, num: 30 }] },
  { to: places, items: [{ id: gold, num: 300 }] },
];

/** `time` counts from the beginning of the tournament. */
interface News {
  time: number;
  text: string;
}

interface Entrant {
  wins: number;
  state: number;
  /** When the next battle must have begun; undefined during a battle. */
  by?: number;
  isSearching?: boolean;
  hasFought?: boolean;
  /** Whether the list of modes has shown the call since the last log-in. */
  isCalled?: boolean;
  /** How long the player lasted and their final place, once the royale is over for them. */
  time: number;
  place: number;
}

export interface Game {
  number: number;
  entrants: Record<number, Entrant>;
  news: News[];
  /** When residents have been beaten in a battle, by their ids. */
  beaten?: Record<number, number>;
  /** How long it went on, once it is over. */
  took?: number;
}

const newGame = (number: number): Game => ({ number, entrants: {}, news: [] });
export const startOf = ({ number }: Game) => number * cycle + battleStart;
const timeIn = (realm: Realm, game: Game) => game.took ?? Math.min(longest, realm.now() - startOf(game));
const crowdOf = ({ entrants }: Game) => places - Object.keys(entrants).length;
const line = (color: string, { record }: Player, text: string) => `#${color}${record.playername}#end${text}`;

const recordsOf = (realm: Realm, number: number) =>
  realm.shared('tournaments', () => ({ game: newGame(number - 1), last: newGame(number - 2), champions: [] as Edition[] }));

/** The tournament of this hour and the one before it, brought up to the present. */
export function tournamentOf(realm: Realm) {
  const number = Math.floor(realm.now() / cycle);
  const records = recordsOf(realm, number);
  catchUp(realm, records.game);
  // A clock that is corrected at the full hour may fall back into the last one, whose royale is over.
  if (records.game.number !== number && records.game.number !== number + 1) {
    // If the clock was set back by hours, this royale never ends: everybody still in it gets their fee back.
    for (const [player, entrant] of fighters(realm, records.game)) {
      entrant.hasFought = false;
      leave(realm, records.game, player);
    }
    records.last = records.game;
    records.game = newGame(number);
    catchUp(realm, records.game);
  }
  return records;
}

export const royaleChampions = (realm: Realm): Edition[] => tournamentOf(realm).champions;

/** The current phase and how long it still lasts. For a champion the royale is over, although others may play on. */
export function phaseOf(realm: Realm, game: Game, player?: Player) {
  const time = realm.now() - game.number * cycle;
  if (time < signUpEnds) return { state: RoyalePhase.signUp, left: signUpEnds - time };
  if (time < battleStart) return { state: RoyalePhase.closed, left: battleStart - time };
  const hasWon = player && game.entrants[player.uid]?.state === RoyaleStanding.won;
  if (game.took === undefined && !hasWon) return { state: RoyalePhase.running, left: battleStart + longest - time };
  return { state: RoyalePhase.over, left: cycle - time };
}

/** When the battles begin or, once the royale is over, when the next sign-up does. */
export const dateOf = (game: Game, state: number): number =>
  state === RoyalePhase.over ? (game.number + 1) * cycle : startOf(game);

/** Removes players who let their time run out, and ends a royale that has its champion and nobody who still fights. */
function catchUp(realm: Realm, game: Game) {
  if (game.took !== undefined) return;
  const time = timeIn(realm, game);
  for (const [player, entrant] of fighters(realm, game)) {
    const battle = () => realm.battles.of(player.uid);
    // The player's battle has ended without a result that counts here.
    if (entrant.by === undefined && !battle()) entrant.by = Math.max(realm.now(), startOf(game)) + searchTime;
    const deadline = (entrant.by ?? Number.POSITIVE_INFINITY) + (entrant.isSearching ? searchGrace : 0) - startOf(game);
    if (time > deadline && battle()?.fighttype !== FightTypeEnum.ROYALE_FIGHT) leave(realm, game, player, deadline);
  }
  const unbeaten = fighters(realm, game);
  const isWon = hasChampion(game);
  if (time < longest && (unbeaten.length > 0 || (!isWon && time < duration))) return;
  const most = Math.max(winsForTitle, ...unbeaten.map(([, { wins }]) => wins));
  for (const [player, { wins }] of unbeaten) {
    if (!isWon && wins === most) crownEntrant(realm, game, player);
    else leave(realm, game, player);
  }
  close(realm, game);
}

const hasChampion = ({ entrants }: Game) => Object.values(entrants).some(({ state }) => state === RoyaleStanding.won);

function fighters(realm: Realm, { entrants }: Game) {
  return Object.entries(entrants).flatMap(([uid, entrant]) => {
    const player = entrant.state === RoyaleStanding.fighting && realm.player(Number(uid));
    return player ? [[player, entrant] as const] : [];
  });
}

/** The residents by how long they will last, longest first, with the times of their wins and defeat. The order changes hourly. */
export function residentsIn(realm: Realm, game: Game) {
  const residents = realm.residents();
  const now = timeIn(realm, game);
  const fighting = game.took === undefined ? realm.battles.fighting(FightTypeEnum.ROYALE_FIGHT) : [];
  return residents.map((_, index) => {
    const player = residents[(game.number + index) % residents.length];
    const isFighting = fighting.includes(player.uid);
    const staysOn = index === 0 || isFighting;
    const planned = staysOn ? longest : Math.floor(halving * Math.log2(crowdOf(game) / (index + 1)));
    const end = game.beaten?.[player.uid] ?? planned;
    const rounds = Array.from({ length: winsToWin }, (_, round) => round * halving + minute + index * 15_000);
    return { player, end, isFighting, isIn: end >= now, wins: rounds.filter((time) => time < end && time <= now) };
  });
}

/**
 * The resident whom a person meets when no other person is free: an unbeaten one who is not fighting. The best is kept for finals:
 * if all people lose, the title needs a champion whom nobody has beaten.
 */
export function residentFor(realm: Realm, game: Game, { uid }: Player): Player | undefined {
  const free = residentsIn(realm, game).filter(({ isFighting }) => !isFighting);
  const unbeaten = free.filter(({ player }) => !game.beaten?.[player.uid]);
  const isFinal = game.entrants[uid]?.wins === winsToWin - 1;
  // Several people together may have beaten them all.
  const [best, ...others] = unbeaten.length > (isFinal ? 0 : 1) ? unbeaten : free;
  if (isFinal) return best?.player;
  return (others.findLast(({ isIn }) => isIn) ?? others[0] ?? best)?.player;
}

/** How many are still in or, during the sign-up, how many have signed up so far. */
export function peopleIn(realm: Realm, game: Game, time = timeIn(realm, game)): number {
  const crowd = crowdOf(game);
  const toCome = Math.max(0, -time - (battleStart - signUpEnds)) / signUpEnds;
  const left = time < 0 ? Math.min(crowd - Math.sign(toCome), crowd * (1 - toCome)) : crowd * 0.5 ** (time / halving);
  // The best of the crowd waits for the last person.
  return fighters(realm, game).length + Math.max(1, Math.floor(left));
}

/** How much time the player has left to begin the next battle. */
export const timeLeft = (realm: Realm, { by }: Entrant) => (by === undefined ? searchTime : Math.max(0, by - realm.now()));

export function enrol(game: Game, { uid }: Player): void {
  game.entrants[uid] = { wins: 0, state: RoyaleStanding.fighting, by: startOf(game) + searchTime, time: 0, place: 0 };
}

/** No deadline runs during these players' battle. */
export function suspendDeadlines(realm: Realm, players: readonly { uid: number }[], isRoyale = false): void {
  const { entrants } = tournamentOf(realm).game;
  for (const { uid } of players) {
    // Once a player has fought, battles of other modes do not stop the clock: they could be used to wait for the end.
    const isExcused = entrants[uid] && (isRoyale || !entrants[uid].hasFought);
    if (isExcused) Object.assign(entrants[uid], { by: undefined, isSearching: false });
  }
}

function finishEntrant(realm: Realm, entrant: Entrant, player: Player, end: Pick<Entrant, 'state' | 'time' | 'place'>) {
  Object.assign(entrant, end);
  const prize = prizes.find(({ to }) => end.place <= to);
  const now = realm.now();
  const title = '万人吃鸡模式';
  if (!entrant.hasFought) sendMail(player, now, title, '你没有上场，报名费退还给你。', [{ id: diamond, num: fee }]);
  else if (prize) mailPrize(player, now, title, prize);
  realm.tellChanges(player);
}

export function leave(realm: Realm, game: Game, player: Player, time = timeIn(realm, game)): void {
  const entrant = game.entrants[player.uid];
  // The last round counts as half a round of the crowd at most, so that waiting earns no better place.
  const lasted = Math.min(time, (entrant.wins + 0.5) * halving);
  game.news.push({ time, text: line('red', player, '被淘汰了') });
  finishEntrant(realm, entrant, player, { state: RoyaleStanding.out, time: lasted, place: peopleIn(realm, game, lasted) });
}

export function win(realm: Realm, game: Game, player: Player, loser: number): void {
  const entrant = game.entrants[player.uid];
  const time = timeIn(realm, game);
  if (realm.isResident(loser)) game.beaten = { [loser]: time, ...game.beaten };
  entrant.wins++;
  entrant.by = realm.now() + searchTime;
  game.news.push({ time, text: line('green', player, '赢了一场') });
  if (entrant.wins >= winsToWin) crownEntrant(realm, game, player);
}

/** Residents have lost a battle against others. */
export function knockOut(realm: Realm, number: number, losers: number[]): void {
  const { game } = tournamentOf(realm);
  if (game.number !== number || game.took !== undefined) return;
  for (const { player, isIn } of residentsIn(realm, game))
    if (isIn && losers.includes(player.uid)) game.beaten = { [player.uid]: timeIn(realm, game), ...game.beaten };
}

function crownEntrant(realm: Realm, game: Game, player: Player) {
  finishEntrant(realm, game.entrants[player.uid], player, { state: RoyaleStanding.won, time: timeIn(realm, game), place: 1 });
  realm.announce(line('green', player, '赢得了万人吃鸡！'));
}

/** The title goes to all who were never beaten or, if there are none, to the best of the crowd. */
function close(realm: Realm, game: Game) {
  game.took = Math.max(hasChampion(game) ? 0 : duration, ...game.news.map(({ time }) => time));
  const standings = standingsOf(realm, game);
  const champions = standings.filter(({ hasWon }, index) => hasWon || index === 0);
  const uids = champions.map(({ player }) => player.uid);
  addEdition(realm, recordsOf(realm, game.number).champions, uids, champions[0].time);
}

/**
 * All people and residents: the champions, then the others by how long they have lasted. People who are out keep the place that
 * decided their prize; the places that are left out are those of the nameless crowd.
 */
export function standingsOf(realm: Realm, game: Game) {
  const now = timeIn(realm, game);
  const people = Object.entries(game.entrants).flatMap(([uid, { state, wins, time, place }]) => {
    const player = realm.player(Number(uid));
    if (!player) return [];
    return [{ player, wins, time: state === RoyaleStanding.fighting ? now : time, place, hasWon: state === RoyaleStanding.won }];
  });
  const residents = residentsIn(realm, game).map(({ player, end, wins }) => ({
    player,
    wins: wins.length,
    time: Math.min(end, now),
    place: 0,
    hasWon: false,
  }));
  let last = 0;
  return [...people, ...residents]
    .sort((a, b) => Number(b.hasWon) - Number(a.hasWon) || b.time - a.time || b.wins - a.wins)
    .map((one, index) => {
      const place = one.place || Math.max(last, index) + 1;
      last = Math.max(last, place);
      return { ...one, place };
    })
    .sort((a, b) => a.place - b.place);
}

/** What has happened so far, the latest last. */
export function newsOf(realm: Realm, game: Game): string[] {
  const ofResidents = residentsIn(realm, game).flatMap(({ player, end, isIn, wins }): News[] => [
    ...wins.map((time) => ({ time, text: line('green', player, '赢了一场') })),
    ...(isIn ? [] : [{ time: end, text: line('red', player, '被淘汰了') }]),
  ]);
  const all = [{ time: 0, text: '比赛开始了' }, ...ofResidents, ...game.news];
  return all.sort((a, b) => a.time - b.time).map(({ text }) => text);
}
