/*
 * Answers requests about players: the profile sheet, the list of recent battles and reports of
 * other players. The first two only gather what other features keep, with the battle history held
 * here as a part of the player. A report changes nothing in the game and goes to the server's log.
 */
import type { Fields } from '../../../src/protocol';
import { Currency } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { oneLine } from '../../translation';
import { collectionOf } from '../dice/collection';
import { type Commands, refuse } from '../feature';
import { areFriends } from '../friends/friends';
import { infoOf, unionOf } from '../union/registry';
import type { Player } from './player';
import { crownsOf } from './progress';

/** A player's totals in ranked battles, and their last battles of any type. */
export const historyOf = (player: Player) =>
  player.part('history', () => ({ battles: 0, wins: 0, streak: 0, longest: 0, records: [] as Fields<'FightInfo'>[] }));

/**
 * In hundredths of a percent: 1 win in 3 battles gives 3333. Without battles it is 0 rather than
 * NaN.
 */
export const winRate = ({ battles, wins }: { battles: number; wins: number }) =>
  battles === 0 ? 0 : Math.round((wins / battles) * 10_000);

/** What a player can be reported for, in the order of the form. */
const reasons = ['name', 'cheating', 'advertising'];

export const profileCommands: Commands = {
  ROLR_INFO({ player, realm }) {
    const { battles, wins, longest } = historyOf(player);
    const { record } = player;
    const union = unionOf(realm, player);
    return {
      crownarticle: { id: Currency.crown, num: crownsOf(player).total },
      trophyarticle: { id: Currency.trophy, num: record.score },
      score: record.score,
      maxscore: record.maxscore,
      level: record.level,
      rank: record.rank,
      // How many leagues are open, not how far the player has come.
      maxrank: DataBase.getTableByName('rank').length,
      name: record.playername,
      photo: record.photo,
      monthlycard: record.monthcard,
      monthlycardbig: record.monthcardbig,
      infolist: [winRate({ battles, wins }), wins, battles, longest, record.maxscore, collectionOf(player).dice.length],
      type: union ? 1 : 0,
      unioninfo: union && infoOf(union, realm),
      unionposition: record.unionposition,
    };
  },
  FIGHT_RECORD: ({ player, realm }) => ({
    fithginfo: historyOf(player).records.map((record) => {
      // An opponent who cannot be found counts as no friend. Friendship is worked out on a copy
      // for each request, so the kept record does not go stale.
      const other = realm.player(record.playerserveruid2 ?? 0);
      return { ...record, isfriend: other && areFriends(player, other) ? 1 : 0 };
    }),
  }),
  REPORT_SEND({ player }, { type, content, fromserveruid: reported }) {
    const text = oneLine(content).slice(0, 100) || refuse('请输入举报消息内容！');
    // `type` lists positions in `reasons`: '0,2' stands for name and advertising. Reordering the
    // list would change what reports mean.
    const ticked = reasons.filter((_, index) => type.split(',').includes(String(index)));
    console.log(`Player ${player.uid} reports player ${reported}: ${[...ticked, text].join(', ')}`);
  },
};
