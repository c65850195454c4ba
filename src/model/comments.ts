import type { Message, Reply } from '../protocol';
import { ClientObject, copyFields } from './store';

/** What players say about a die. */
export class CommentVo extends ClientObject {
  hotcommentlist: Message<'CommentInfo'>[] = [];
  /** The hot comments, then all pages loaded so far. */
  allComment: Message<'CommentInfo'>[] = [];
  /** Whether another page follows, after the comment `lastCommentId`. */
  nextMore = false;
  lastCommentId = 0;
  /** 1 when the player may write a comment. */
  commenttype = 0;
  /** The league and level needed to write a comment. */
  rank = 0;
  level = 0;

  setInfo(reply: Reply<'COMMENT_MAIN_INFO'>): void {
    copyFields(this, reply, true);
    this.allComment = [...this.hotcommentlist];
    this.addComment(reply);
  }

  /** Adds a page; false when it held nothing new. */
  addComment({ commentlist, type }: Reply<'COMMENT_MAIN_INFO'> | Message<'CommentMore'>): boolean {
    this.nextMore = type !== 0;
    this.lastCommentId = commentlist.at(-1)?.commentid ?? 0;
    const isHot = ({ commentid }: Message<'CommentInfo'>) => this.hotcommentlist.some((hot) => hot.commentid === commentid);
    const fresh = commentlist.filter((comment) => !isHot(comment));
    this.allComment.push(...fresh);
    return fresh.length > 0;
  }

  getComment(id: number): Message<'CommentInfo'> | undefined {
    return this.allComment.find(({ commentid }) => commentid === id);
  }

  delComment(id: number): void {
    const place = this.allComment.map(({ commentid }) => commentid).lastIndexOf(id);
    if (place >= 0) this.allComment.splice(place, 1);
  }

  updateCommentLike(id: number): void {
    const comment = this.getComment(id);
    if (!comment) return;
    comment.fabulous++;
    comment.fabuloustype = 1;
  }
}

export const comments = new CommentVo();
