import { Currency } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { day, periodOf, periodStart } from '../clock';
import { type Contest, type Prize, prizeTable, setScore } from '../contest';
import type { Commands, Context, Realm, RedDots } from '../feature';
import type { Item } from '../items';
import { claim } from '../ladder';
import type { Player } from '../player';
import { growthPrice } from '../prices';
import { gainTrophies } from '../progress';
import { sendMail } from '../social/mail';

export const seasonTime = 30 * day;
export const season = (now: number) => periodOf(seasonTime, now);
export const seasonEnd = (now: number) => periodStart(seasonTime, season(now) + 1);
/** Seasons are counted anew after every twelve. */
export const seasonNumber = (now: number) => 1 + (season(now) % 12);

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

const contest: Contest = { name: 'season', period: seasonTime, resident: (trophies) => trophies, prizes };

/** Notes how many trophies a player has now; the last number of a season counts. */
export function noteTrophies(realm: Realm, player: Player) {
  setScore(realm, contest, player, player.record.score);
}

/** Beyond a certain step the road of trophies begins anew. */
function returnToRoad(player: Player) {
  const { record } = player;
  const [renewed, lasting] = [1, 0].map((reset) => DataBase.getTableByName('trophy').filter((step) => step.reset === reset));
  for (const { id } of renewed) record.rewards[id - 1] = 0;
  record.score = Math.min(record.score, lasting.at(-1)?.consume ?? 0);
  gainTrophies(player, 0);
}

/** Notes the running season for a player; true when he was last seen in an earlier one. */
export function enterSeason({ player, realm }: Context): boolean {
  const number = season(realm.now());
  const seen = player.part('season', () => ({ number }));
  const isNew = seen.number < number;
  seen.number = number;
  return isNew;
}

/** Pays for the league of the last season, and makes the poster of the new one due. */
export function endSeason({ player, realm }: Context) {
  player.record.posterstatus = 0;
  sendMail(player, realm.now(), '赛季奖励', '新赛季开始了！这是你上赛季段位的奖励。', leaguePrize(player.record.rank));
  returnToRoad(player);
}

/** Tells a player who is online what a log-in would have told him of the new season. */
export function announceSeason({ player, realm }: Context) {
  const now = realm.now();
  player.push('USER_INFO_SYN', {
    intlist: [{ key: 'rankcycle', value: seasonNumber(now) }],
    longlist: [{ key: 'rankremainingtime', value: seasonEnd(now) - now }],
  });
  player.push('SEASON_RANK_POSTER_PUSH', { type: player.record.posterstatus, index: seasonNumber(now), endtime: seasonEnd(now) });
}

/** A pack that pays at every third league; bought once. */
const growth = () =>
  DataBase.getTableByName('rank').flatMap(({ level }) =>
    level > 1 && level % 3 === 1 ? [{ id: level, rankid: level, articlelist: [{ id: diamond, num: 40 + level * 10 }] }] : [],
  );

const growthOf = (player: Player) => player.part('growth', () => ({ bought: false, done: [] as number[] }));

/** For the shop: whether the pack is bought, and whether it has something to claim. */
export function growthState(player: Player) {
  const { bought, done } = growthOf(player);
  return { bought, isReady: bought && growth().some(({ id }) => !done.includes(id) && player.record.maxrank >= id) };
}

export function deliverGrowth({ player }: Context, amount: number): boolean {
  if (amount !== growthPrice || growthOf(player).bought) return false;
  growthOf(player).bought = true;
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
    const { bought, done } = growthOf(player);
    return {
      type: bought ? 1 : 0,
      price: growthPrice,
      showprice: String(growthPrice),
      ranklist: growth().map((step) => {
        return { ...step, type: done.includes(step.id) ? 2 : player.record.maxrank >= step.rankid ? 1 : 0 };
      }),
    };
  },
  USER_RANK_GROW_REWARD_GET(context, { id }) {
    const { bought, done } = growthOf(context.player);
    const step = growth().find((one) => one.id === id);
    return claim(context, done, id, bought && step && context.player.record.maxrank >= step.rankid, step?.articlelist);
  },
};

export const seasonDots: RedDots = {
  Rank_Level_Reward_Tip: ({ player }) => growthState(player).isReady,
};
