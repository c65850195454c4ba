import { DataBase } from '../../../src/tables';
import type { Realm } from '../feature';
import { offerGrowthPack } from '../shop/pushedPacks';
import { capped } from './limits';
import type { Player } from './player';

/** The same as in `RewardState`; 0 is still to be earned. */
export const ready = 1;
export const claimed = 2;

/** State of a reward that is listed in `done` once it was claimed. */
export const stateOf = (done: readonly number[], id: number, earned: boolean) =>
  done.includes(id) ? claimed : earned ? ready : 0;

/** Adds or takes trophies, which decide the league and open its rewards. They never fall below 0. */
export function gainTrophies(player: Player, num: number) {
  const { record } = player;
  record.score = Math.max(0, capped(record.score + num));
  record.maxscore = Math.max(record.maxscore, record.score);
  const ranks = DataBase.getTableByName('rank');
  record.rank = (ranks.find((rank) => !(record.score >= rank.consume)) ?? ranks.at(-1))?.level ?? 1;
  record.maxrank = Math.max(record.maxrank, record.rank);
  for (const step of DataBase.getTableByName('trophy')) {
    if (step.consume <= record.score) record.rewards[step.id - 1] ||= ready;
    // Steps stay reached when trophies are lost.
    const isReached = record.rewards[step.id - 1] > 0;
    if (isReached && record.rankvip === 1 && step.vipRewardVo.id > 0) record.rankvipreward[step.id - 1] ||= ready;
  }
}

export function gainExperience(player: Player, num: number) {
  const { record } = player;
  record.nowexp = capped(record.nowexp + num);
  while (record.nextexp > 0 && record.nowexp >= record.nextexp) {
    record.nowexp -= record.nextexp;
    record.level++;
    record.nextexp = experienceOf(record.level);
    levelRewards(player)[record.level] = ready;
    offerGrowthPack(player);
  }
}

export const experienceOf = (level: number) => DataBase.getElementById('level', level)?.experience || 0;

export const levelRewards = (player: Player): Record<number, number> => player.part('levelRewards', () => ({}));

/** Crowns gathered over all time. */
export const crownsOf = (player: Player) => player.part('crowns', () => ({ total: 0 }));

/** The player's best co-op round of this season, and the partner's id. `earlier` is the best of the seasons before. */
export const bestOf = (player: Player) =>
  player.part<{ coop: number; partner: number; earlier?: number }>('best', () => ({ coop: 0, partner: 0 }));

/** The most rounds of any season. */
export const mostRoundsOf = (player: Player) => Math.max(bestOf(player).coop, bestOf(player).earlier ?? 0);

/** All players who have scored, the best first. */
export const standingsBy = (realm: Realm, score: (player: Player) => number): Player[] =>
  realm
    .peek(() => realm.players().map((player) => ({ player, points: score(player) })))
    .filter(({ points }) => points > 0)
    .sort((a, b) => b.points - a.points)
    .map(({ player }) => player);
