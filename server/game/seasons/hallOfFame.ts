/*
 * Keeps the champions of five halls and gives gold to those who admire them, and to the champions
 * and their friends. Three halls are decided here once a week from the players' records; the
 * royale and the world boss bring their own lists. No timer does the weekly work: the first
 * request of a week that needs the editions does it, even one that only shows a player's card. The
 * red dot, the lists and the claims all go through editionsOf, so they see the same champions.
 */
import { unlocks } from '../../../content/tables/unlocks';
import { Currency, FameTitle } from '../../../src/protocol';
import { periodOf, week } from '../clock';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { areFriends } from '../friends/friends';
import { royaleChampions } from '../modes/tournament';
import { bossChampions } from '../modes/worldBoss';
import { grant } from '../player/items';
import type { Player } from '../player/player';
import { bestOf, crownsOf } from '../player/progress';
import { addEdition, type Edition } from './champions';

// No button of the client leads to the halls; the cards of players name their titles.

/** The halls that honour somebody every week. */
const halls: Record<number, (player: Player) => { score: number; partner?: number }> = {
  [FameTitle.trophies]: ({ record }) => ({ score: record.score }),
  [FameTitle.crowns]: (player) => ({ score: crownsOf(player).total }),
  [FameTitle.coopRounds]: (player) => ({ score: bestOf(player).coop, partner: bestOf(player).partner }),
};

const gift = { id: Currency.gold, num: 100 };

/** Once a week, the player who leads at that time becomes the next champion of each hall. */
function weeklyEditions(realm: Realm): Record<number, Edition[]> {
  const fame = realm.shared('hallOfFame', () => ({ week: -1, editions: {} as Record<number, Edition[]> }));
  const now = periodOf(week, realm.now());
  if (fame.week === now) return fame.editions;
  // Set before anybody is chosen, so a hall in which nobody scores stays without a new champion
  // until next week. A week in which nothing asks for the editions gets none.
  fame.week = now;
  for (const [type, resultOf] of Object.entries(halls)) {
    const [best] = realm.peek(() =>
      realm
        .players()
        .map((player) => ({ player, ...resultOf(player) }))
        .sort((a, b) => b.score - a.score),
    );
    fame.editions[Number(type)] ??= [];
    const editions = fame.editions[Number(type)];
    // Covers both a realm without players and a best score of 0. The hall then keeps its earlier
    // champions.
    if (!(best?.score > 0)) continue;
    // A partner of 0 or none is left out, so a co-op champion may stand alone.
    const uids = [best.player.uid, ...(best.partner ? [best.partner] : [])];
    addEdition(realm, editions, uids, best.score);
  }
  return fame.editions;
}

/** The royale and the world boss have a champion whenever one of them ends. */
const editionsOf = (realm: Realm): Record<number, Edition[]> => ({
  ...weeklyEditions(realm),
  [FameTitle.royale]: royaleChampions(realm),
  [FameTitle.bossDamage]: bossChampions(realm),
});

/** The titles that a player has won, the oldest first, and how often the player was admired for them. */
export function fameOf(realm: Realm, { uid }: Player) {
  // Works on copies that carry their hall's type, since an edition itself does not say which hall
  // it belongs to.
  const won = Object.entries(editionsOf(realm))
    .flatMap(([type, editions]) => editions.filter(({ uids }) => uids.includes(uid)).map((edition) => ({ ...edition, type })))
    .sort((a, b) => a.num - b.num);
  return {
    hallofame: won.map(({ type, num }) => ({ type: Number(type), word: num })),
    hallofamecount: won.length,
    worshipnum: won.reduce((sum, { worship }) => sum + worship, 0),
  };
}

const worshipped = (player: Player) => player.part('worshipped', () => ({ done: [] as string[] }));

/**
 * Kept apart from the list above, so that admiring an edition does not use up the gift for
 * champions and friends.
 */
const championGifts = (player: Player) => player.part('championGifts', () => ({ done: [] as string[] }));

/** Whether the player may claim the second gift, which is for champions and their friends. */
const isEntitled = ({ player, realm }: Context, { uids }: Edition) =>
  uids.some((uid) => {
    const champion = realm.player(uid);
    return uid === player.uid || (champion && areFriends(player, champion));
  });

/** Each gift of an edition is given once. */
function giveOnce({ player, realm }: Context, { done }: { done: string[] }, type: number, { num }: Edition) {
  // The key needs the type, because each hall counts its own editions: 3:7 and 4:7 are different
  // ones.
  if (done.includes(`${type}:${num}`)) refuse('奖励已领取');
  done.push(`${type}:${num}`);
  return grant(player, [gift], realm.random);
}

/**
 * Looks only among the editions that are still kept, so a forgotten one is refused just like an
 * unknown type.
 */
const editionOf = (realm: Realm, type: number, id: number) =>
  editionsOf(realm)[type]?.find(({ num }) => num === id) ?? refuse('奖励不可领取');

const shown = ({ player, realm }: Context, type: number, edition?: Edition) => {
  if (!edition) return { type, num: 0 };
  const { num, uids, score, worship } = edition;
  return {
    type,
    num,
    score,
    worship,
    isworship: worshipped(player).done.includes(`${type}:${num}`) ? 1 : 0,
    user: uids.flatMap((uid) => {
      const one = realm.player(uid);
      // A champion whom the realm does not know is left out, but the edition is still shown.
      if (!one) return [];
      return [
        { avatar: one.record.photo, name: one.record.playername, serveruids: uid, isfriends: areFriends(player, one) ? 1 : 0 },
      ];
    }),
  };
};

export const hallOfFameCommands: Commands = {
  HALLFAME_INFO(context) {
    const editions = editionsOf(context.realm);
    // New editions are put in front, so the first is the latest. A hall without any is shown with
    // num 0.
    return { halloffamelist: [1, 2, 3, 4, 5].map((type) => shown(context, type, editions[type]?.[0])) };
  },
  HALLFAME_PREVIOUS_INFO(context, { type }) {
    // This list includes the current edition too.
    return { halloffamelist: (editionsOf(context.realm)[type] ?? []).map((edition) => shown(context, type, edition)) };
  },
  HALLFAME_WARSHIP(context, { type, id }) {
    const edition = editionOf(context.realm, type, id);
    edition.worship++;
    return { isworship: 1, reward: giveOnce(context, worshipped(context.player), type, edition) };
  },
  HALLFAME_GETREWARD(context, { type, id }) {
    const edition = editionOf(context.realm, type, id);
    if (!isEntitled(context, edition)) refuse('奖励不可领取');
    return { reward: giveOnce(context, championGifts(context.player), type, edition) };
  },
};

export const hallOfFameDots: RedDots = {
  // Only the latest edition of each hall counts here, so older ones that were never admired do not
  // light the dot.
  HALLFAME_TIP_ID: ({ player, realm }) =>
    player.record.level >= unlocks.hallOfFame.level &&
    Object.entries(editionsOf(realm)).some(([type, [last]]) => last && !worshipped(player).done.includes(`${type}:${last.num}`)),
};
