import { criticalDamage } from '../collection';
import { addScore, boardOf, type Contest, type Prize, prizeTable } from '../contest';
import { week } from '../counters';
import { type Commands, type Realm, refuse } from '../feature';
import { take } from '../items';
import { sendMail } from '../mail';
import type { Player } from '../player';
import { diamond, type EventMode, gold } from './mode';

// Every hour many sign up and play one battle after another; whoever loses is out, and the last one wins.

const minute = 60_000;
const cycle = 60 * minute;
const signUpEnds = 20 * minute;
const begins = 21 * minute;
const places = 64;
const winsToWin = 6;
const fee = 20;
const neededLevel = 6;
/** Time to find the next opponent. */
const patience = 3 * minute;
/** Half of those who are no players of this server lose in this time. */
const halving = 5 * minute;
const critPerWin = 50;
const watchFrom = 16;
const seatsToWatch = 20;
const [signUp, closed, running] = [1, 2, 3];
const [fights, isOut, hasWon] = [0, 1, 2];
const fighttype = 4;

const prizes: Prize[] = [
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
const [windiamond, wingold] = prizes[0].items.map(({ num }) => num);

const contest: Contest = { name: 'royale', period: week, resident: (trophies) => Math.sqrt(trophies) / 5 };

interface Entrant {
  wins: number;
  state: number;
  /** Until when he must have begun his next battle. */
  by: number;
}

const newGame = (number: number) => ({ number, entrants: {} as Record<number, Entrant>, news: [] as string[] });

function phaseOf(realm: Realm) {
  const time = realm.now() % cycle;
  if (time < signUpEnds) return { state: signUp, left: signUpEnds - time };
  if (time < begins) return { state: closed, left: begins - time };
  return { state: running, left: cycle - time };
}

const startOf = (number: number) => number * cycle + begins;

function royaleOf(realm: Realm) {
  const number = Math.floor(realm.now() / cycle);
  const royale = realm.shared('royale', () => ({
    game: newGame(number),
    champion: { uid: 0, wins: 0, time: 0 },
    games: 0,
  }));
  if (royale.game.number !== number) {
    if (!Object.values(royale.game.entrants).some(({ state }) => state === hasWon)) {
      const residents = realm.players().filter(({ uid }) => realm.isResident(uid));
      const { uid } = residents[royale.game.number % residents.length];
      royale.champion = { uid, wins: winsToWin, time: cycle - begins - (royale.game.number % 7) * minute };
    }
    royale.game = newGame(number);
    royale.games++;
  }
  for (const [uid, entrant] of Object.entries(royale.game.entrants)) {
    const isLate = phaseOf(realm).state === running && entrant.state === fights && realm.now() > entrant.by;
    const player = isLate && !realm.battles.of(Number(uid)) && realm.player(Number(uid));
    if (player) leave(realm, royale.game, player);
  }
  return royale;
}

type Game = ReturnType<typeof newGame>;

/** Everybody still in the game: the players, and as many others as are left by now. */
function leftIn(realm: Realm, { number, entrants }: Game) {
  const people = Object.values(entrants);
  const others = places - people.length;
  const since = realm.now() - startOf(number);
  const rest = since < 0 ? others : Math.floor(others * 0.5 ** (since / halving));
  return people.filter(({ state }) => state === fights).length + rest;
}

const lastGame = (player: Player) => player.part('royale', () => ({ number: -1, place: 0 }));

function reward(realm: Realm, { number }: Game, player: Player, place: number) {
  Object.assign(lastGame(player), { number, place });
  const prize = prizes.find(({ to }) => place <= to);
  if (prize) sendMail(player, realm.now(), '榜单奖励', '恭喜上榜！这是你的名次带来的奖励。', prize.items);
}

function leave(realm: Realm, game: Game, player: Player) {
  const place = Math.max(2, leftIn(realm, game));
  game.entrants[player.uid].state = isOut;
  game.news.push(`#red${player.record.playername}#end被淘汰了`);
  reward(realm, game, player, place);
}

export const royale: EventMode = {
  refusal({ player, realm }) {
    const { game } = royaleOf(realm);
    if (phaseOf(realm).state !== running) return '暂未开放';
    return game.entrants[player.uid]?.state === fights ? undefined : '你不在本场比赛中';
  },
  critical: ({ player, realm }) => (royaleOf(realm).game.entrants[player.uid]?.wins ?? 0) * critPerWin,
  finish({ player, realm }, { won }) {
    const state = royaleOf(realm);
    const { game } = state;
    const entrant = game.entrants[player.uid];
    if (entrant?.state !== fights) return {};
    if (!won) {
      leave(realm, game, player);
      return {};
    }
    entrant.wins++;
    entrant.by = realm.now() + patience;
    addScore(realm, contest, player, 1);
    game.news.push(`#green${player.record.playername}#end赢了一场`);
    if (entrant.wins < winsToWin) return { cdtime: patience };
    for (const uid of Object.keys(game.entrants)) {
      const other = game.entrants[Number(uid)].state === fights && realm.player(Number(uid));
      if (other && other !== player) leave(realm, game, other);
    }
    entrant.state = hasWon;
    reward(realm, game, player, 1);
    realm.announce(`#green${player.record.playername}#end赢得了万人吃鸡！`);
    state.champion = { uid: player.uid, wins: entrant.wins, time: realm.now() - startOf(game.number) };
    return {};
  },
};

export const royaleOverview = (realm: Realm) => {
  const { state, left } = phaseOf(realm);
  return { newfightopen: 1, newfightstate: state, newfighttime: left, newfightdiamond: fee };
};

const clock = (time: number) => new Date(time).toISOString().slice(11, 16);

export const royaleCommands: Commands = {
  ROYALE_INFO({ player, realm }) {
    const { game, champion, games } = royaleOf(realm);
    const { state, left } = phaseOf(realm);
    const entrant = game.entrants[player.uid];
    const winner = realm.player(champion.uid);
    const alive = leftIn(realm, game);
    const last = lastGame(player);
    // Others come bit by bit while the sign-up is open.
    const others = places - Object.keys(game.entrants).length;
    const signed = Object.keys(game.entrants).length + Math.floor(others * Math.min(0.95, 1 - left / signUpEnds));
    const bonus = (entrant?.wins ?? 0) * critPerWin;
    return {
      state,
      lastwinplayername: winner?.record.playername ?? '',
      championphoto: winner?.record.photo ?? 0,
      championwins: champion.wins,
      championtime: champion.time,
      lastwindiamond: windiamond,
      lastwingold: wingold,
      lastranking: last.number === game.number || last.number === game.number - 1 ? last.place : 0,
      totalpeople: places,
      nowpeople: state === signUp ? signed : alive,
      signupdiamond: fee,
      signuplevel: neededLevel,
      issignup: entrant ? 1 : 0,
      newfightnum: games === 0 ? 1 : games + 1,
      gameover: entrant?.state ?? fights,
      winnum: entrant?.wins ?? 0,
      dicecriticalstrike: criticalDamage(player) + bonus,
      adddicecriticalstrike: bonus,
      windiamond,
      wingold,
      recordlist: game.news.slice(-20),
      watchingstate: state === running && alive <= watchFrom ? 1 : 0,
      watchingnum: watchFrom,
      cdtime: entrant && state === running ? Math.max(0, entrant.by - realm.now()) : 0,
      showtime: clock(startOf(game.number + (state === running ? 1 : 0))),
      remainingtime: left,
    };
  },
  ROYALE_SIGN({ player, realm }) {
    const { game } = royaleOf(realm);
    const { state, left } = phaseOf(realm);
    if (state !== signUp || game.entrants[player.uid]) refuse('暂未开放');
    if (player.record.level < neededLevel) refuse('等级不足');
    take(player, diamond, fee);
    game.entrants[player.uid] = { wins: 0, state: fights, by: startOf(game.number) + patience };
    realm.after(left + begins - signUpEnds, () => {
      player.push('ROYALE_BATTLE_STATE', { state: running });
      player.push('ROYALE_PUSH_FIGHT_TIME', { time: patience });
    });
    return {};
  },
  /** Whoever is looking for an opponent does not run out of time. */
  ROYALE_BEAT_HEART({ player, realm }, { id }) {
    const entrant = royaleOf(realm).game.entrants[player.uid];
    if (entrant && id === 0) entrant.by = Math.max(entrant.by, realm.now() + 10_000);
    return undefined;
  },
  ROYALE_RANK_REWARD: () => ({ rewardlist: prizeTable(prizes) }),
  ROYALE_RANK_INFO({ player, realm }) {
    const { rows, score, ranking } = boardOf(realm, contest, player);
    const time = (wins: number) => Math.min(winsToWin, wins) * 4 * minute;
    return {
      rankling: rows.map((row) => ({ ...row, hungerrank: row.place, winnum: row.score, time: time(row.score) })),
      winnum: score,
      time: time(score),
      ranking,
    };
  },
  ROYALE_WATCHING_INFO({ player, realm }) {
    return {
      wat: realm.battles.running(fighttype).flatMap(({ id, watchers, players: [first, second] }) => {
        if (first.uid === player.uid || second?.uid === player.uid) return [];
        return [
          {
            servicename: first.name,
            rank: first.rank,
            rivalname: second.name,
            rivalrank: second.rank,
            roomid: id,
            num: watchers,
            url: realm.battleAddress(player),
            wssid: 1,
            countnum: seatsToWatch,
          },
        ];
      }),
    };
  },
};
