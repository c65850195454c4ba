import { Currency, RewardState } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Commands, Context, Realm, RedDots } from '../feature';
import { sendMail } from '../mail';
import { mailPrizes, type Prize, prizeTable } from '../modes/contest';
import { type Item, joined } from '../player/items';
import type { Player } from '../player/player';
import { rankFundPrice } from '../player/prices';
import { bestOf, gainTrophies, standingsBy, stateOf } from '../player/progress';
import { claim } from '../rewards';
import { seasonEnd, seasonIndex, seasonLast, seasonNumber } from './calendar';

const { gold, diamond } = Currency;

/** What the league of a player brings when a season ends. */
const leaguePrize = (rank: number): Item[] => [
  { id: gold, num: 200 * rank },
  { id: diamond, num: 5 * rank },
];

const prizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 1000 }] },
  { to: 2, items: [{ id: diamond, num: 700 }] },
  { to: 3, items: [{ id: diamond, num: 500 }] },
  { to: 10, items: [{ id: diamond, num: 300 }] },
  { to: 50, items: [{ id: diamond, num: 150 }] },
  { to: 100, items: [{ id: diamond, num: 80 }] },
];

/** The trophies of the last step that a season's end leaves alone. */
const keptTrophies = () => DataBase.getTableByName('trophy').findLast(({ reset }) => !reset)?.consume ?? 0;

/** The season that the player last saw. `league` is the one in which they ended it, noted when their trophies were set back. */
const seenOf = (player: Player) =>
  player.part<{ number: number; league?: number }>('season', () => ({ number: seasonIndex(player.now()) }));

/**
 * Pays the places of the trophy ranking and resets it and the co-op ranking, for those who are away too. Residents keep their
 * results, so that no board is ever empty.
 */
function closeRankings(realm: Realm) {
  const isPerson = ({ uid }: Player) => !realm.isResident(uid);
  const standings = standingsBy(realm, ({ record }) => record.score);
  mailPrizes(realm, '奖杯排行榜', prizes, standings);
  const kept = keptTrophies();
  for (const player of standings.filter((one) => isPerson(one) && one.record.score > kept)) {
    seenOf(player).league = player.record.rank;
    gainTrophies(player, kept - player.record.score);
  }
  for (const best of standingsBy(realm, (one) => bestOf(one).coop)
    .filter(isPerson)
    .map(bestOf)) {
    Object.assign(best, { coop: 0, partner: 0, earlier: Math.max(best.coop, best.earlier ?? 0) });
  }
}

/** Notes the running season for a player. Returns whether they were last seen in an earlier one. */
export function enterSeason({ player, realm }: Context): boolean {
  const number = seasonIndex(realm.now());
  const running = realm.shared('season', () => ({ number }));
  // A clock that is corrected at midnight may fall back into the last season, which must not end twice.
  if (running.number === number + 1) return false;
  if (running.number < number) closeRankings(realm);
  running.number = number;
  const seen = seenOf(player);
  const isNew = seen.number < number;
  seen.number = number;
  return isNew;
}

/** Pays for the league of the last season, starts the end of the trophy road over, and makes the new poster due. */
export function endSeason({ player, realm }: Context) {
  const { record } = player;
  const seen = seenOf(player);
  const renewed = DataBase.getTableByName('trophy').filter(({ reset }) => reset);
  const unclaimed = renewed.filter(({ id }) => record.rewards[id - 1] === RewardState.ready).map(({ rewardVo }) => rewardVo);
  // What was ready there comes with the same letter.
  const items = [...leaguePrize(seen.league ?? record.rank), ...joined(unclaimed)];
  sendMail(player, realm.now(), '赛季奖励', '新赛季开始了！这是你上赛季段位的奖励。', items);
  delete seen.league;
  for (const { id } of renewed) record.rewards[id - 1] = RewardState.waiting;
  record.posterstatus = 0;
}

/** Sends a player who is online what a log-in would show of the new season. */
export function announceSeason({ player, realm }: Context) {
  const now = realm.now();
  player.push('USER_INFO_SYN', {
    intlist: [{ key: 'rankcycle', value: seasonNumber(now) }],
    longlist: [{ key: 'rankremainingtime', value: seasonEnd(now) - now }],
  });
  player.push('SEASON_RANK_POSTER_PUSH', {
    type: player.record.posterstatus,
    index: seasonNumber(now),
    endtime: seasonLast(now),
  });
}

/** A pack that pays at every third league; bought once. */
const rankFundSteps = () =>
  DataBase.getTableByName('rank').flatMap(({ level }) =>
    level > 1 && level % 3 === 1 ? [{ id: level, rankid: level, articlelist: [{ id: diamond, num: 40 + level * 10 }] }] : [],
  );

const rankFundOf = (player: Player) => player.part('growth', () => ({ bought: false, done: [] as number[] }));

/** For the shop: whether the pack is bought, and whether it has something to claim. */
export function rankFundState(player: Player) {
  const { bought, done } = rankFundOf(player);
  return { bought, isReady: bought && rankFundSteps().some(({ id }) => !done.includes(id) && player.record.maxrank >= id) };
}

export function deliverRankFund({ player }: Context, amount: number): boolean {
  if (amount !== rankFundPrice || rankFundOf(player).bought) return false;
  rankFundOf(player).bought = true;
  return true;
}

export const seasonCommands: Commands = {
  FORMAT_REWARD_INFO: () => ({
    rewardlist: DataBase.getTableByName('rank')
      .map(({ level }) => ({ rank: String(level), articlelist: leaguePrize(level) }))
      .reverse(),
  }),
  FORMAT_SETTLEMENT_INFO: () => ({ rewardlist: prizeTable(prizes) }),
  SEASON_RANK_POSTER_CAHGNE({ player }) {
    player.record.posterstatus = 1;
    return { type: 1 };
  },
  USER_RANK_GROW_REWARD({ player }) {
    const { bought, done } = rankFundOf(player);
    return {
      type: bought ? 1 : 0,
      price: rankFundPrice,
      showprice: String(rankFundPrice),
      ranklist: rankFundSteps().map((step) => {
        return { ...step, type: stateOf(done, step.id, player.record.maxrank >= step.rankid) };
      }),
    };
  },
  USER_RANK_GROW_REWARD_GET(context, { id }) {
    const { bought, done } = rankFundOf(context.player);
    const step = rankFundSteps().find((one) => one.id === id);
    return claim(context, done, id, bought && step && context.player.record.maxrank >= step.rankid, step?.articlelist);
  },
};

export const seasonDots: RedDots = {
  Rank_Level_Reward_Tip: ({ player }) => rankFundState(player).isReady,
};
