// What players say about dice. No button of the client leads there.
import { DataBase } from '../../../src/tables';
import { playerText } from '../../translation';
import { type Commands, type Context, refuse } from '../feature';
import type { Player } from '../player/player';

/**
 * A comment is stored with its author and does not name him, so whoever lists comments has to
 * carry the author along. `likes` holds the uids of those who liked it, which gives the number and
 * also shows who has done so already.
 */
interface Comment {
  commentid: number;
  dice: number;
  content: string;
  time: number;
  likes: number[];
}

/**
 * `last` is the running number behind the ids. It is not lowered when a comment is deleted, so the
 * next one does not take over the id just freed.
 */
const commentsOf = (player: Player) => player.part('comments', () => ({ last: 0, list: [] as Comment[] }));
const page = 20;
const commentLevel = 2;

/** All comments on a die, the most liked first. Ids are unique among all authors. */
function commentsOn({ player, realm }: Context, dice: number) {
  // Goes through the comments of every player. With equal likes the newer comment comes first.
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

export const commentCommands: Commands = {
  COMMENT_MAIN_INFO(context, { id }) {
    const all = commentsOn(context, id);
    // The list is sorted by likes, so the hot comments are its first three at most and the rest
    // follows without a gap. `COMMENT_MORE` depends on that: of 30 comments with three hot ones,
    // places 4 to 23 are sent here, and it goes on with 24 to 30.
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
  // `type` is the id of the comment after which to go on. If that comment is gone, `from` is 0 and
  // the page stays empty instead of starting over.
  COMMENT_MORE(context, { id, type }) {
    const all = commentsOn(context, id);
    const from = all.findIndex(({ commentid }) => commentid === type) + 1;
    return { commentlist: from > 0 ? all.slice(from, from + page) : [], type: from > 0 && all.length > from + page ? 1 : 0 };
  },
  COMMENT_ADD({ player, realm }, { id, str }) {
    // Length and emptiness are judged by the text that `playerText` returns, which is also what
    // gets stored.
    const content = playerText(str);
    const own = commentsOf(player);
    if (!content || content.length > 100) refuse('评论长度不符');
    if (!DataBase.getElementById('dice', id)) refuse('设置无效');
    if (player.record.level < commentLevel) refuse('等级不足');
    if (own.list.some(({ dice }) => dice === id)) refuse('已经评论过了');
    // The author's part comes first, then three digits of his running number: the first comment of
    // player 12 gets 12001.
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
    // An unknown comment and a second like are refused with the same message.
    if (!comment || comment.likes.includes(player.uid)) refuse('已经点过赞了');
    comment.likes.push(player.uid);
    // The like changes the data of the author, who is usually not the player sending the command,
    // so the realm is told about him separately.
    realm.tellChanges(author!);
  },
};
