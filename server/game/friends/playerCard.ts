/*
 * Answers a request to look at another player with one flat object, gathered from that player's
 * record, battle history, shop cards, lineup, union and fame. The viewer in the context matters
 * only for the friendship flag; the realm is needed to find the other player, their union and
 * their fame.
 */
import { collectionOf, lineupOf } from '../dice/collection';
import { type Commands, type Context, refuse } from '../feature';
import type { Player } from '../player/player';
import { historyOf, winRate } from '../player/profile';
import { fameOf } from '../seasons/hallOfFame';
import { shownCards } from '../shop/cards';
import { infoOf, unionOf } from '../union/registry';
import { areFriends } from './friends';

/** What one player is shown of another. */
const profile = ({ player, realm }: Context, other: Player) => {
  const { battles, wins, longest } = historyOf(other);
  const { record } = other;
  const { monthcard, monthcardbig } = shownCards(other);
  // A player may have no union. Then type is 0 and unioninfo stays empty, while unionposition is
  // still copied from the record.
  const union = unionOf(realm, other);
  return {
    uid: other.uid,
    fuid: other.uid,
    sid: 1,
    name: record.playername,
    level: record.level,
    rank: record.rank,
    score: record.score,
    maxscore: record.maxscore,
    photo: record.photo,
    monthlycard: monthcard,
    monthlycardbig: monthcardbig,
    infolist: [winRate({ battles, wins }), wins, battles, longest, record.maxscore, collectionOf(other).dice.length],
    dicelist: lineupOf(other, collectionOf(other).chosen[0] ?? 0).map((die) => ({ ...die, isnew: 0 })),
    isfriend: areFriends(player, other) ? 1 : 0,
    type: union ? 1 : 0,
    unioninfo: union && infoOf(union, realm),
    unionposition: record.unionposition,
    ...fameOf(realm, other),
  };
};

export const playerCardCommands: Commands = {
  // An unknown lid ends in refuse, so profile can rely on having a player.
  UNION_PLAYER_INFO: (context, { lid }) => profile(context, context.realm.player(lid) ?? refuse('未找到该用户信息！')),
};
