/*
 * Serves the cooperative fights: chests opened for keys, further tries, and the ranking of the
 * best pairs. The tries left are a number on the player's record, which purchases and adverts add
 * to and the renewal only lifts to a minimum. Chests and tries are paid for before they are handed
 * out. The ranking is worked out anew from all players at each request, so nothing here has to
 * keep it up to date.
 */
import { Currency } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { collectionOf, lineupOf } from './dice/collection';
import { wordInChest } from './events/words';
import { type Commands, type Context, refuse } from './feature';
import { openChest, take } from './items';
import { coopChest, coopPrice, coopTimes, keysForChest } from './prices';
import { bestOf } from './progress';
import { areFriends } from './social/friends';

const { diamond, key } = Currency;
const coopFight = 1;

/**
 * Tries are lifted to `coopTimes`, not added to: unused ones do not pile up, yet somebody who has
 * bought more than that keeps them all. The advert views start again at 3, whatever was left.
 */
export function renewCoopTries({ player: { record } }: Context) {
  record.coordinationtime = Math.max(coopTimes, record.coordinationtime);
  record.lookadvmax = 3;
}

export const coopCommands: Commands = {
  OPEN_COOP_CHEST({ player, realm }, { id }) {
    // Here `id` is the number of chests. More than 20 are cut to 20 before the keys are taken, so
    // a request for 25 pays for 20 and opens 20.
    const chests = Math.min(id, 20);
    if (chests < 1) refuse('请选择宝箱数量');
    take(player, key, chests * keysForChest);
    const chest = DataBase.getElementById('article', coopChest)!;
    // `wordInChest` is asked again for each chest, so that every chest has its own chance of a
    // word.
    for (let i = 0; i < chests; i++) openChest(player, chest, realm.random, undefined, wordInChest({ player, realm }));
    return { keynum: player.record.keynum };
  },
  BUY_COOP_TIMES({ player }) {
    take(player, diamond, coopPrice);
    player.record.coordinationtime += coopTimes;
    return { coordinationtime: player.record.coordinationtime };
  },
  WATCH_COOPTIMES_AD({ player }) {
    if (player.record.lookadvmax <= 0) refuse('今日次数已用完');
    player.record.lookadvmax--;
    player.record.coordinationtime++;
    return { coordinationtime: player.record.coordinationtime };
  },
  /** Pairs are kept by the player who set the record, with the partner he had. */
  COORDINATION_RANK({ player, realm }) {
    const rows = realm.peek(() =>
      realm
        .players()
        .map((one) => ({ one, ...bestOf(one) }))
        .filter(({ coop }) => coop > 0)
        .sort((a, b) => b.coop - a.coop),
    );
    const user = (one: typeof player) => {
      // `friend` is seen from the player who asks, so the same pair can look different to two
      // players.
      const { uid, record } = one;
      const dice = lineupOf(one, collectionOf(one).chosen[coopFight] ?? 0);
      return {
        serveruid: uid,
        playname: record.playername,
        rank: record.rank,
        ranknum: record.score,
        photo: record.photo,
        monthcard: record.monthcard,
        monthcardbig: record.monthcardbig,
        dicelist: dice.map((die) => die.diceid),
        diceawaken: dice.map((die) => die.awakennum),
        friend: areFriends(player, one) ? 1 : 0,
      };
    };
    // The own place is looked up in the whole list, not in the hundred rows sent: somebody at 150
    // is told 150. Without a record `findIndex` gives -1, which becomes place 0. The comparison is
    // by identity, so `realm.players()` has to yield the same object as the context.
    return {
      coordinationrankinfo: rows.slice(0, 100).map(({ one, coop, partner }, index) => {
        // A partner who is not set or not found is left out, and the row then shows one player
        // alone.
        const other = partner ? realm.player(partner) : undefined;
        return { round: coop, ranking: index + 1, rankinfo: [user(one), ...(other ? [user(other)] : [])] };
      }),
      ranking: rows.findIndex(({ one }) => one === player) + 1,
      score: bestOf(player).coop,
    };
  },
};
