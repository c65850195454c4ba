import { Currency, RewardState } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { collectionOf, lineupOf } from '../dice/collection';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { areFriends } from '../friends/friends';
import { grant } from '../player/items';
import type { Player } from '../player/player';
import { claimed, crownsOf, levelRewards, ready, standingsBy } from '../player/progress';
import { shownCards } from '../shop/cards';

/** Gives a reward once. `states` holds 0 for a locked reward, 1 for a ready one and 2 for a claimed one. */
function claim({ player, realm }: Context, states: Record<number, number>, index: number, reward?: { id: number; num: number }) {
  if (states[index] !== ready || !reward) refuse('奖励不可领取');
  states[index] = claimed;
  return grant(player, [reward], realm.random);
}

const boardSize = 100;

function board(context: Context, score: (player: Player) => number, articleid: number) {
  const players = standingsBy(context.realm, score);
  const rows = players.slice(0, boardSize).map((player, index) => {
    const dice = lineupOf(player, collectionOf(player).chosen[0] ?? 0);
    return {
      serveruid: player.uid,
      rank: player.record.rank,
      playname: player.record.playername,
      ranking: index + 1,
      serverid: 1,
      score: score(player),
      dicelist: dice.map((die) => die.diceid),
      diceawakenlist: dice.map((die) => die.awakennum),
      articleid,
      ...shownCards(player),
      photo: player.record.photo,
      friend: areFriends(context.player, player) ? 1 : 0,
    };
  });
  return { rows, ranking: players.indexOf(context.player) + 1, score: score(context.player) };
}

export const leagueCommands: Commands = {
  LEVEL_INFO: ({ player }) => ({ reward: DataBase.getTableByName('level').map((row) => levelRewards(player)[row.level] ?? 0) }),
  LEVEL_INFO_GET(context, { id }) {
    const row = DataBase.getTableByName('level')[id];
    return { articlelist: claim(context, levelRewards(context.player), row?.level, row?.rewardVo) };
  },
  CUP_CHEST_GET(context, { id }) {
    const articlelist = claim(context, context.player.record.rewards, id - 1, DataBase.getElementById('trophy', id)?.rewardVo);
    return { articlelist, index: id - 1 };
  },
  TROPHY_VIP_REWARD(context, { id }) {
    const reward = DataBase.getElementById('trophy', id)?.vipRewardVo;
    return { articlelist: claim(context, context.player.record.rankvipreward, id - 1, reward), index: id - 1 };
  },
  TROPHY_RANK(context) {
    const { rows, ranking, score } = board(context, (player) => player.record.score, Currency.trophy);
    return { trophyrankinfo: rows, ranking, score };
  },
  CROWN_RANK(context) {
    const { rows, ranking, score } = board(context, (player) => crownsOf(player).total, Currency.crown);
    return { crownrankinfo: rows, ranking, score };
  },
};

export const leagueDots: RedDots = {
  Level_Award_Tip: ({ player }) => Object.values(levelRewards(player)).includes(RewardState.ready),
  League_Tip: ({ player: { record } }) =>
    record.rewards.includes(RewardState.ready) || record.rankvipreward.includes(RewardState.ready),
};
