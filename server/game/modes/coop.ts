/*
 * Handles what surrounds cooperative battles: chests paid with keys, the daily tries with two ways
 * to get more, and the ranking of pairs. The tries live on the player's record, where the renewal
 * refills them and both the purchase and the advert first require that none is left. The ranking
 * is derived from all players' best rounds when it is requested.
 */
import { coopChest } from '../../../content/tables/itemIds';
import { Currency, FightTypeEnum } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { collectionOf, lineupOf } from '../dice/collection';
import { eventDrops } from '../events/drops';
import { type Commands, type Context, checkAdverts, type Realm, refuse } from '../feature';
import { areFriends } from '../friends/friends';
import { openChest, take } from '../player/items';
import type { Player } from '../player/player';
import { coopAdverts, coopPrice, coopTimes, keysForChest } from '../player/prices';
import { bestOf } from '../player/progress';
import { shownCards } from '../shop/cards';

const { diamond, key } = Currency;
const boardSize = 100;

/**
 * Tries above the daily number survive the renewal: if the quota were 3, a player with 5 would
 * keep 5 and one with 1 would get 3.
 */
export function renewCoopTries({ player: { record } }: Context) {
  record.coordinationtime = Math.max(coopTimes, record.coordinationtime);
  record.lookadvmax = coopAdverts;
  record.monthcoordination = 0;
}

/** More tries are available only when today's are used up. */
function checkSpent({ record }: Player) {
  if (record.coordinationtime > 0) refuse('合作次数尚未用完');
}

/** Each player's best round and the partner in it. Two players who set their record together are one pair. */
function bestPairs(realm: Realm) {
  const pairs = new Map<string, { round: number; uids: number[] }>();
  const records = realm.players().map((one) => ({ uid: one.uid, ...bestOf(one) }));
  // Best rounds come first, so the first record seen for a pair is its highest and later ones are
  // skipped.
  for (const { uid, coop: round, partner } of records.sort((a, b) => b.coop - a.coop)) {
    // Sorting makes the key the same from both sides: players 9 and 12 give "12,9" whoever comes
    // first.
    const name = [uid, partner].sort().join();
    if (round > 0 && !pairs.has(name)) pairs.set(name, { round, uids: [uid, partner] });
  }
  return [...pairs.values()];
}

export const coopCommands: Commands = {
  OPEN_COOP_CHEST({ player, realm }, { id }) {
    // A request for more than 20 opens 20, and the keys are charged for that reduced number.
    const chests = Math.min(id, 20);
    if (chests < 1) refuse('请选择宝箱数量');
    take(player, key, chests * keysForChest);
    const chest = DataBase.getElementById('article', coopChest)!;
    for (let i = 0; i < chests; i++) openChest(player, chest, realm.random, undefined, eventDrops({ player, realm }));
    return { keynum: player.record.keynum };
  },
  BUY_COOP_TIMES({ player }) {
    checkSpent(player);
    take(player, diamond, coopPrice);
    // Assigning instead of adding loses nothing, since `checkSpent` has refused anyone with tries
    // left.
    player.record.coordinationtime = coopTimes;
    return { coordinationtime: player.record.coordinationtime };
  },
  WATCH_COOPTIMES_AD({ player, realm }) {
    checkAdverts({ realm });
    checkSpent(player);
    if (player.record.lookadvmax <= 0) refuse('今日次数已用完');
    // The monthly card spares one advert a day.
    if (player.record.monthcard === 1) player.record.monthcoordination = 1;
    player.record.lookadvmax--;
    player.record.coordinationtime++;
    return { coordinationtime: player.record.coordinationtime };
  },
  COORDINATION_RANK({ player, realm }) {
    const pairs = realm.peek(() => bestPairs(realm));
    const user = (one: Player) => {
      const { uid, record } = one;
      const dice = lineupOf(one, collectionOf(one).chosen[FightTypeEnum.PVE_FIGHT] ?? 0);
      return {
        serveruid: uid,
        playname: record.playername,
        rank: record.rank,
        ranknum: record.score,
        photo: record.photo,
        ...shownCards(one),
        dicelist: dice.map((die) => die.diceid),
        diceawaken: dice.map((die) => die.awakennum),
        friend: areFriends(player, one) ? 1 : 0,
      };
    };
    // The player's own place is sought among all pairs, so it can exceed the 100 shown; without a
    // pair it is 0.
    return {
      coordinationrankinfo: pairs.slice(0, boardSize).map(({ round, uids }, index) => {
        return { round, ranking: index + 1, rankinfo: uids.flatMap((uid) => realm.player(uid) ?? []).map(user) };
      }),
      ranking: pairs.findIndex(({ uids }) => uids.includes(player.uid)) + 1,
      score: bestOf(player).coop,
    };
  },
};
