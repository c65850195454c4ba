import { unlocks } from '../../../content/tables/unlocks';
import { FightTypeEnum, ModeState, RoyaleBeat, RoyalePhase, RoyaleStanding } from '../../../src/protocol';
import type { Combatant } from '../../battle/combatant';
import { modeOf } from '../../battle/modes';
import { rules } from '../../battle/rules';
import { day, localHour } from '../clock';
import { collectionOf, criticalDamage } from '../dice/collection';
import { styleOf } from '../dice/looks';
import { type Commands, type Context, type Realm, refuse } from '../feature';
import { count } from '../player/counters';
import { stake } from '../player/items';
import type { Player } from '../player/player';
import { hasUnlocked, requireUnlocked } from '../player/unlocks';
import { playerRow, prizeTable } from './contest';
import { dealKinds, withDice } from './dealing';
import type { EventMode, Seating } from './mode';
import {
  battleStart,
  cycle,
  dateOf,
  enrol,
  fee,
  type Game,
  knockOut,
  leave,
  newsOf,
  peopleIn,
  phaseOf,
  places,
  prizes,
  residentFor,
  residentsIn,
  searchTime,
  standingsOf,
  startOf,
  suspendDeadlines,
  timeLeft,
  tournamentOf,
  win,
} from './tournament';

const fighttype = FightTypeEnum.ROYALE_FIGHT;
/** The other places are kept for the simulated crowd. */
const seatsForPeople = places / 2;
const highestDice = 10;
/** In per mille. */
const critPerWin = 500;
const watchFrom = 16;
const battlesToWatch = 3;
const newsShown = 20;

const [windiamond, wingold] = prizes[0].items.map(({ num }) => num);

const bonusOf = ({ entrants }: Game, uid: number) => (entrants[uid]?.wins ?? 0) * critPerWin;

/** Both players get the same dice, at the levels of their own up to a limit. A bot gets its opponent's levels. */
function seat(realm: Realm, players: Seating['players']): Seating {
  const { game } = tournamentOf(realm);
  const kinds = dealKinds(5, realm.random);
  return {
    // Not before the battlefield opens: calling off a battle that was found must not bring a player more time.
    opened: () => suspendDeadlines(realm, players, true),
    players: players.map((player) => {
      const { uid } = player.botSkill === undefined ? player : players[0];
      const owned = collectionOf(realm.player(uid)!).dice;
      const dice = kinds.map(({ id, dicelevel }) => {
        const level = owned.find(({ diceid }) => diceid === id)?.level ?? dicelevel;
        return { id, level: Math.min(highestDice, level), awaken: 0 };
      });
      return { ...withDice(player, dice), criticalDamage: player.criticalDamage + bonusOf(game, uid) };
    }),
  };
}

export const royale: EventMode = {
  unlock: 'royale',
  refusal({ player, realm }) {
    const { game } = tournamentOf(realm);
    if (phaseOf(realm, game).state !== RoyalePhase.running) return '暂未开放';
    return game.entrants[player.uid]?.state === RoyaleStanding.fighting ? undefined : '你不在本场比赛中';
  },
  seat,
  resident: ({ player, realm }) => residentFor(realm, tournamentOf(realm).game, player),
  finish({ player, realm }, { began, won, rival }) {
    const { game } = tournamentOf(realm);
    const entrant = game.entrants[player.uid];
    // The battle may have outlasted its own royale.
    if (entrant?.state !== RoyaleStanding.fighting || began < startOf(game)) return {};
    if (!entrant.hasFought) count(player, realm.now(), 'diamonds', fee);
    entrant.hasFought = true;
    if (won) win(realm, game, player, rival!.uid);
    else leave(realm, game, player);
    return entrant.state === RoyaleStanding.fighting ? { cdtime: searchTime } : {};
  },
};

export const royaleOverview = (realm: Realm) => {
  const { state, left } = phaseOf(realm, tournamentOf(realm).game);
  return { newfightopen: ModeState.open, newfightstate: state, newfighttime: left, newfightdiamond: fee };
};

const remindersOf = (player: Player, realm: Realm) =>
  player.periodic('royaleReminders', day, realm.now(), () => ({ isOff: false }));

/** The player's entry in the running royale, if they have yet to begin their first battle of it. */
function awaited({ player, realm }: Context) {
  const { game } = tournamentOf(realm);
  if (phaseOf(realm, game).state !== RoyalePhase.running) return undefined;
  const entrant = game.entrants[player.uid];
  if (entrant?.state !== RoyaleStanding.fighting || entrant.hasFought || realm.battles.of(player.uid)) return undefined;
  return entrant;
}

/** Calls a player to their first battle: at the start, and at each log-in, since clients log in again after every battle. */
export function callToBattle(context: Context) {
  const { player, realm } = context;
  const entrant = awaited(context);
  if (!entrant) return;
  entrant.isCalled = false;
  player.push('SYSTEM_BROADCAST', { content: '万人吃鸡已经开始，赶紧去匹配吧！' });
  player.push('ROYALE_BATTLE_STATE', { state: RoyalePhase.running });
  player.push('ROYALE_PUSH_FIGHT_TIME', { time: timeLeft(realm, entrant) });
}

/** Sends the time left once more when the list of modes is first opened after a call: clients show it only there. */
export function tellTimeToBattle(context: Context) {
  const { player, realm } = context;
  const entrant = awaited(context);
  if (!entrant || entrant.isCalled) return;
  entrant.isCalled = true;
  player.push('ROYALE_PUSH_FIGHT_TIME', { time: timeLeft(realm, entrant) });
}

/** From now on, calls all who may take part to each sign-up, and those who have signed up to the start. */
export function callToRoyales(realm: Realm) {
  const time = realm.now() % cycle;
  realm.after((time < battleStart ? battleStart : cycle) - time, () => {
    callToRoyales(realm);
    const { game } = tournamentOf(realm);
    const { state } = phaseOf(realm, game);
    for (const player of realm.online()) {
      if (state === RoyalePhase.signUp && hasUnlocked(player, royale.unlock) && !remindersOf(player, realm).isOff)
        player.push('ROYALE_BATTLE_STATE', { state });
      callToBattle({ player, realm });
    }
  });
}

const canWatch = (realm: Realm, game: Game) =>
  phaseOf(realm, game).state === RoyalePhase.running && peopleIn(realm, game) <= watchFrom;

function asBot(resident: Player, botSkill: number): Combatant & { botSkill: number } {
  const { playername: name, level, rank, photo: avatar } = resident.record;
  const strength = { dice: [], criticalDamage: criticalDamage(resident), comboSkills: [], privilege: 0 };
  return { uid: resident.uid, name, level, rank, avatar, ...styleOf(resident), ...strength, botSkill };
}

/**
 * Lets residents who are still in play fight when somebody wants to watch. The one who is to last longer nearly always wins, and
 * the other is out. The best residents fight last: a person may need them for the final.
 */
function addBattlesToWatch(realm: Realm, game: Game) {
  const { battles } = realm;
  const free = residentsIn(realm, game).filter(({ isIn, isFighting }) => isIn && !isFighting);
  for (let count = battles.watchable().length; count < battlesToWatch && free.length >= 2; count++) {
    const pair = free.splice(-2).map(({ player }, index) => asBot(player, index === 0 ? 0.8 : 0.1));
    if (realm.random() < 0.5) pair.reverse();
    const ended = (losers: number[]) => knockOut(realm, game.number, losers);
    battles.open(modeOf(fighttype)!, seat(realm, pair).players, realm.now(), { ended }).step();
  }
}

export const royaleCommands: Commands = {
  ROYALE_INFO({ player, realm }) {
    const { game, last, champions } = tournamentOf(realm);
    const { state, left } = phaseOf(realm, game, player);
    const entrant = game.entrants[player.uid];
    const ended = state === RoyalePhase.over ? game : last;
    const standings = standingsOf(realm, ended);
    const champion = standings.find((one) => one.hasWon && one.player === player) ?? standings[0];
    return {
      state,
      lastwinplayername: champion.player.record.playername,
      championphoto: champion.player.record.photo,
      championwins: champion.wins,
      championtime: champion.time,
      lastwindiamond: windiamond,
      lastwingold: wingold,
      lastranking: ended.entrants[player.uid]?.place ?? 0,
      totalpeople: places,
      // At least all who are in a battle: it may last longer than the crowd's schedule allows.
      nowpeople: Math.max(peopleIn(realm, game), realm.battles.fighting(fighttype).length),
      signupdiamond: fee,
      signuplevel: unlocks.royale.level,
      issignup: entrant ? 1 : 0,
      newfightnum: champions[0].num + 1,
      gameover: entrant?.state ?? RoyaleStanding.fighting,
      winnum: entrant?.wins ?? 0,
      dicecriticalstrike: criticalDamage(player),
      adddicecriticalstrike: bonusOf(game, player.uid),
      windiamond,
      wingold,
      recordlist: state === RoyalePhase.running ? newsOf(realm, game).slice(-newsShown) : [],
      watchingstate: canWatch(realm, game) ? 1 : 0,
      watchingnum: watchFrom,
      cdtime: entrant && state === RoyalePhase.running ? timeLeft(realm, entrant) : 0,
      showtime: localHour(dateOf(game, state)),
      remainingtime: left,
    };
  },
  ROYALE_SIGN({ player, realm }) {
    const { game } = tournamentOf(realm);
    if (phaseOf(realm, game).state !== RoyalePhase.signUp || game.entrants[player.uid]) refuse('暂未开放');
    if (Object.keys(game.entrants).length >= seatsForPeople) refuse('已满员');
    requireUnlocked(player, royale.unlock);
    // The fee counts as spent only after the first battle: a player who never fights gets it back.
    stake(player, fee);
    enrol(game, player);
    return {};
  },
  /** A search that runs when the time is up may still find its opponent. */
  ROYALE_BEAT_HEART({ player, realm }, { id }) {
    const entrant = tournamentOf(realm).game.entrants[player.uid];
    if (entrant) entrant.isSearching = id === RoyaleBeat.searching;
    return undefined;
  },
  ROYALE_SKIP_HINT({ player, realm }) {
    remindersOf(player, realm).isOff = true;
    return {};
  },
  /** Clients show the ranks of this table as they are sent, so the last one is put into words here. */
  ROYALE_RANK_REWARD: () => ({
    rewardlist: prizeTable(prizes).map(({ rank, articlelist }, index) => ({
      rank: index === prizes.length - 1 ? '其他名次' : rank.replace(',', '-'),
      articlelist,
    })),
  }),
  /** The ranking of the running royale or the last one. */
  ROYALE_RANK_INFO({ player, realm }) {
    const { game, last } = tournamentOf(realm);
    const shown = phaseOf(realm, game).state >= RoyalePhase.running ? game : last;
    const standings = standingsOf(realm, shown);
    const own = standings.find((one) => one.player === player);
    return {
      rankling: standings.map((one) => ({ ...playerRow(one.player), hungerrank: one.place, winnum: one.wins, time: one.time })),
      winnum: own?.wins,
      time: own?.time,
      ranking: own?.place,
    };
  },
  ROYALE_WATCHING_INFO({ player, realm }) {
    const { game } = tournamentOf(realm);
    if (canWatch(realm, game)) addBattlesToWatch(realm, game);
    const others = realm.battles.watchable().filter(({ players }) => players.every(({ uid }) => uid !== player.uid));
    return {
      wat: others.map(({ id, watchers, players: [first, second] }) => ({
        servicename: first.name,
        rank: first.rank,
        rivalname: second.name,
        rivalrank: second.rank,
        roomid: id,
        num: watchers,
        url: realm.battleAddress(player),
        wssid: 1,
        countnum: rules.watchers,
      })),
    };
  },
};
