/*
 * Runs the comment window of one die: the panel's events become requests, and accepted replies
 * change the shared `comments` model, from which the panel is redrawn. `startup` must set the die
 * first, since requests carry its id. Likes and deletions are applied locally to the remembered
 * comment, whereas a new comment makes the list load afresh. Paging is guarded twice, by the
 * worker's cursor and by the panel's furthest row.
 */
import { addMsg, onAccepted } from '../../../common';
import { GraphWorker } from '../../../framework';
import { comments, send, userInfo } from '../../../model';
import { DataBase, t } from '../../../tables';
import { AddCommentPanel, askDeletion, type Comment, type CommentPanel } from './panels';

export class CommentGraphWorker extends GraphWorker<CommentPanel> {
  private dieId = 0;
  /** The comment that the player liked or deleted last. */
  private chosen = 0;
  /**
   * The cursor of the page requested last, so that further scrolling does not request it again
   * while the reply is under way.
   */
  private lastCursor = 0;
  private addPanel: AddCommentPanel | undefined;

  constructor(panel: CommentPanel) {
    super('CommentGraphWorker', panel);
    onAccepted(this, 'COMMENT_MAIN_INFO', () => this.showInfo());
    onAccepted(this, 'COMMENT_ADD', () => {
      addMsg(t('评论发表成功'));
      // Paging starts over because the refreshed list begins at its first page again.
      this.resetPaging();
      this.addPanel?.closePanel();
      this.refresh();
    });
    onAccepted(this, 'COMMENT_DEL', () => {
      // The handler takes the id from `chosen`, not from the reply.
      comments.delComment(this.chosen);
      this.resetPaging();
      this.showInfo();
    });
    onAccepted(this, 'COMMENT_ZAN', () => {
      comments.updateCommentLike(this.chosen);
      this.showInfo();
    });
    onAccepted(this, 'COMMENT_MORE', (page) => {
      // When the model reports that nothing was added, the guards are lifted and the same cursor
      // may be requested again.
      if (!comments.addComment(page)) this.resetPaging();
      this.showInfo();
    });
    panel.on('.comment.zan.click', ({ commentid, fabuloustype }: Comment) => {
      // A type of 1 marks a comment the player has already liked, which needs no request.
      if (fabuloustype === 1) addMsg(t('已点赞'));
      else this.ask('COMMENT_ZAN', commentid);
    });
    panel.on('.comment.del.click', ({ commentid }: Comment) => askDeletion(() => this.ask('COMMENT_DEL', commentid)));
    panel.on('.select', () => this.loadMore());
    panel.btnAdd.on('tap', () => this.write());
  }

  startup(dieId: number): void {
    this.dieId = dieId;
    this.refresh();
  }

  private refresh(): void {
    send('COMMENT_MAIN_INFO', { id: this.dieId });
  }

  private ask(command: 'COMMENT_ZAN' | 'COMMENT_DEL', id: number): void {
    // Must be stored before sending, because the reply handlers read it.
    this.chosen = id;
    send(command, { id, type: this.dieId });
  }

  private showInfo(): void {
    const die = DataBase.getElementById('dice', this.dieId);
    this.base.setInfo(die ? `${t(`dice_qulity_name_${die.quality}`)} · ${die.name}` : '', comments);
  }

  /**
   * Both guards go back together: with just one of them reset, the other could still hold back the
   * next page.
   */
  private resetPaging(): void {
    this.lastCursor = 0;
    this.base.resetPaging();
  }

  private loadMore(): void {
    const { lastCommentId: cursor } = comments;
    // A cursor of 0 means there is no page to continue from.
    if (!cursor || cursor === this.lastCursor) return;
    this.lastCursor = cursor;
    send('COMMENT_MORE', { id: this.dieId, type: cursor });
  }

  private write(): void {
    const { level, rank, commenttype } = comments;
    // Both level and rank must be reached. This is tested first, so a player below the limit gets
    // that message even if `commenttype` is 0.
    if (userInfo.level < level || userInfo.rank < rank) {
      addMsg(t('等级达到X级并且段位达到X才能评论', [level, DataBase.getElementById('rank', rank)?.name ?? rank]));
    } else if (commenttype === 0) addMsg(t('已评论'));
    else if (!this.addPanel) this.openAddPanel();
  }

  private openAddPanel(): void {
    const panel = new AddCommentPanel();
    this.addPanel = panel;
    // Clearing the field on removal, however the window was closed, lets the player open it again.
    panel.on('.remove', () => {
      this.addPanel = undefined;
    });
    panel.btnSend.on('tap', () => {
      const { text: str } = panel.field;
      // The window stays open until the server accepts the comment, so the text is not lost before
      // then.
      if (str) send('COMMENT_ADD', { id: this.dieId, str });
      else addMsg(t('请输入评论'));
    });
    panel.openAlert();
  }
}
