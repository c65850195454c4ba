import { DataBase, parseRewards } from '../../../src/tables';
import { playersWords } from '../../speech';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { holds, pay } from '../items';
import { claim } from '../ladder';
import type { Player } from '../player';
import { stateOf } from '../progress';
import { collectionOf, combosOf } from './collection';

// What there is to know and to say about dice: combos, recommended line-ups and comments.

interface Comment {
  commentid: number;
  dice: number;
  content: string;
  time: number;
  likes: number[];
}

const owns = (player: Player, ids: string) =>
  ids.split(',').every((id) => collectionOf(player).dice.some((die) => die.diceid === Number(id)));

const claimsOf = (player: Player) => player.part('codex', () => ({ combos: [] as number[], lineups: [] as number[] }));

/** How far the player has raised each kind of combo skill. */
const comboLevels = (player: Player): Record<number, number> => player.part('comboLevels', () => ({}));

const commentsOf = (player: Player) => player.part('comments', () => ({ last: 0, list: [] as Comment[] }));
const page = 20;
const commentLevel = 2;

/** All comments on a die, the most liked first. Ids are unique among all authors. */
function commentsOn({ player, realm }: Context, dice: number) {
  return realm
    .peek(() => realm.players().flatMap((author) => commentsOf(author).list.map((comment) => ({ author, comment }))))
    .filter(({ comment }) => comment.dice === dice)
    .sort((a, b) => b.comment.likes.length - a.comment.likes.length || b.comment.time - a.comment.time)
    .map(({ author, comment }) => ({
      commentid: comment.commentid,
      content: comment.content,
      time: comment.time,
      fabulous: comment.likes.length,
      fabuloustype: comment.likes.includes(player.uid) ? 1 : 0,
      photo: author.record.photo,
      playername: author.record.playername,
      serveruid: author.uid,
      sid: 1,
    }));
}

/** The combo skills that are active in a line-up; a mode may lend them a level. */
export function combosIn(player: Player, diceids: number[], lentLevel?: number) {
  const rows = combosOf(diceids).map((id) => DataBase.getElementById('syncytiumdice', id)!);
  return [...new Set(rows.map(({ type }) => type))].map((type) => ({
    type,
    level: lentLevel ?? comboLevels(player)[type] ?? 1,
    combinationskillid: rows.filter((row) => row.type === type).map(({ id }) => id),
  }));
}

export const codexCommands: Commands = {
  COMBO_SKILL_INFO({ player }) {
    const types = [...new Set(DataBase.getTableByName('syncytiumskill').map(({ type }) => type))];
    const { combos } = claimsOf(player);
    return {
      skills: types.map((type) => {
        const level = comboLevels(player)[type] ?? 1;
        const cost = DataBase.getSyncytiumskill(type, level)?.cost.filter(({ id }) => id > 0) ?? [];
        const maxlevel = DataBase.getTableByName('syncytiumskill').filter((row) => row.type === type).length;
        return { type, level, maxlevel, rewardlist: cost.map(({ id }) => ({ id, num: holds(player, id) })) };
      }),
      syncy: DataBase.getTableByName('syncytiumdice').map(({ id, dicegroup }) => {
        return { id, status: stateOf(combos, id, owns(player, dicegroup)) };
      }),
    };
  },
  COMBO_SKILL_LEVEL_UP({ player }, { id }) {
    const levels = comboLevels(player);
    const cost = DataBase.getSyncytiumskill(id, levels[id] ?? 1)?.cost.filter((item) => item.id > 0) ?? [];
    if (cost.length === 0) refuse('已达到最高等级');
    pay(player, cost);
    levels[id] = (levels[id] ?? 1) + 1;
  },
  COMBO_SKILL_GET_REWARD(context, { id }) {
    const row = DataBase.getElementById('syncytiumdice', id);
    const [item, num] = (row?.reward ?? '').split(':').map(Number);
    return claim(context, claimsOf(context.player).combos, id, row && owns(context.player, row.dicegroup), [{ id: item, num }]);
  },
  /** No window offers a like, so no die has any. */
  LIKE_DICE_INFO: (_, { id }) => ({ praiseinfo: { id } }),
  LIKE_RECOMMEND_INFO: ({ player }) => ({
    praiselist: DataBase.getTableByName('recommenddice').map(({ id, dice }) => {
      return { id, type: stateOf(claimsOf(player).lineups, id, owns(player, dice)) };
    }),
  }),
  DICE_GROUP_GETREWARDS(context, { id }) {
    const row = DataBase.getElementById('recommenddice', id);
    return claim(
      context,
      claimsOf(context.player).lineups,
      id,
      row && owns(context.player, row.dice),
      parseRewards(row?.reward ?? ''),
    );
  },
  COMMENT_MAIN_INFO(context, { id }) {
    const all = commentsOn(context, id);
    const hot = all.filter(({ fabulous }) => fabulous > 0).slice(0, 3);
    const rest = all.filter((comment) => !hot.includes(comment));
    const commented = commentsOf(context.player).list.some(({ dice }) => dice === id);
    return {
      hotcommentlist: hot,
      commentlist: rest.slice(0, page),
      type: rest.length > page ? 1 : 0,
      commenttype: commented ? 0 : 1,
      rank: 1,
      level: commentLevel,
    };
  },
  COMMENT_MORE(context, { id, type }) {
    const all = commentsOn(context, id);
    const from = all.findIndex(({ commentid }) => commentid === type) + 1;
    return { commentlist: from > 0 ? all.slice(from, from + page) : [], type: from > 0 && all.length > from + page ? 1 : 0 };
  },
  COMMENT_ADD({ player, realm }, { id, str }) {
    const content = playersWords(str);
    const own = commentsOf(player);
    if (!content || content.length > 100) refuse('评论长度不符');
    if (!DataBase.getElementById('dice', id)) refuse('设置无效');
    if (player.record.level < commentLevel) refuse('等级不足');
    if (own.list.some(({ dice }) => dice === id)) refuse('已经评论过了');
    const commentid = (player.uid % 1_000_000) * 1000 + (++own.last % 1000);
    own.list.push({ commentid, dice: id, content, time: realm.now(), likes: [] });
  },
  COMMENT_DEL({ player }, { id }) {
    const own = commentsOf(player);
    if (!own.list.some(({ commentid }) => commentid === id)) refuse('只能删除自己的评论');
    own.list = own.list.filter(({ commentid }) => commentid !== id);
  },
  COMMENT_ZAN({ player, realm }, { id }) {
    const author = realm.peek(() =>
      realm.players().find((other) => commentsOf(other).list.some(({ commentid }) => commentid === id)),
    );
    const comment = author && commentsOf(author).list.find(({ commentid }) => commentid === id);
    if (!comment || comment.likes.includes(player.uid)) refuse('已经点过赞了');
    comment.likes.push(player.uid);
    realm.save(author!);
  },
};

export const codexDots: RedDots = {
  COMBO_SKILL_TIP({ player }) {
    const { combos } = claimsOf(player);
    return DataBase.getTableByName('syncytiumdice').some(({ id, dicegroup }) => !combos.includes(id) && owns(player, dicegroup));
  },
};
