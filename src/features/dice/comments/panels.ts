/*
 * Draws the comment windows: the scrolling list, the form for a new comment and the question
 * before a deletion. Nothing here talks to the server. Rows emit likes and deletions on the list's
 * panel, which also emits '.select' as scrolling nears the end; the form exposes its field and
 * button to its owner. `setInfo` may be called at any time to redraw the list from the model.
 */
import { Alert, avatarIcon, CloseType, changeTimeToDateFormat, EmptyNote, getNameColor, StageClosePanel } from '../../../common';
import { button, input, label, list, markup, Node, picture, type Row } from '../../../engine';
import type { CommentVo } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, Locale, t } from '../../../tables';

export type Comment = Message<'CommentInfo'>;

const rowHeight = 218;
/** The next page is requested this many rows before the end. */
const ahead = 4;

/** A player's comment on a die. Taps on its like and delete buttons are emitted on `board`. */
class CommentElement extends Node implements Row<Comment> {
  /**
   * Set by `show`, and read by the tap handlers at the time of the tap, so a reused row reports
   * the comment it currently shows.
   */
  private comment!: Comment;
  private readonly bg = picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width: 610, height: rowHeight });
  private readonly head = picture(this.bg, {
    src: 'library/rounded_rectangle.png',
    slice: '10,10,10,10',
    width: 610,
    height: 76,
  });
  private readonly photo = picture(this.head, { x: 10, y: 6, width: 64, height: 64, fit: 'grow' });
  private readonly nameTxt = markup(this.head, { look: 'amount', x: 88, height: 74, valign: 'middle' });
  private readonly btnDelete = button(this.head, { skin: 'library/del_icon.png', y: 18 });
  private readonly likesTxt = label(this.head, {
    look: 'amount',
    right: 76,
    width: 90,
    height: 74,
    align: 'right',
    valign: 'middle',
  });
  private readonly btnLike = button(this.head, { skin: 'library/zan.png', right: 14, y: 12 });
  private readonly contentTxt = label(this, {
    look: 'amount',
    x: 20,
    y: 88,
    width: 570,
    height: 96,
    wrap: true,
    overflow: 'shrink',
  });
  private readonly dateTxt = label(this, { look: 'small', right: 20, bottom: 10, color: '#a9c4f2' });

  constructor(parent: Node, board: Node) {
    super(parent, { width: 610, height: rowHeight });
    this.btnDelete.on('tap', () => board.emit('.comment.del.click', this.comment));
    this.btnLike.on('tap', () => board.emit('.comment.zan.click', this.comment));
  }

  show(comment: Comment): void {
    this.comment = comment;
    const { serveruid, playername, sid } = comment;
    this.photo.src = avatarIcon(comment.photo);
    this.nameTxt.text = Locale.getHtmlString('玩家名和服务器', [getNameColor(serveruid), playername, '#7eece1', sid]) ?? '';
    // The button follows the name, so the text must be set before its width is read: a name 150
    // wide puts the button at 88 + 150 + 12 = 250.
    this.btnDelete.x = this.nameTxt.x + this.nameTxt.textWidth + 12;
    this.btnDelete.visible = !!AppConfig.DiceComments;
    this.likesTxt.text = comment.fabulous;
    // The icon gets its colour once the player has liked the comment; while grey it still takes
    // taps.
    this.btnLike.grey = comment.fabuloustype !== 1;
    // Line breaks become spaces, so a comment of many short lines does not use up the fixed height
    // of the text.
    this.contentTxt.text = comment.content.replace(/\r?\n/g, '     ');
    this.dateTxt.text = changeTimeToDateFormat(comment.time, 'YYYY-MM-dd');
  }
}

/** All comments on a die. Emits '.select' when the next page is needed. */
export class CommentPanel extends StageClosePanel {
  /** The furthest row seen so far, so that scrolling back and forth requests nothing. */
  private lastNum = 0;
  private hasMore = false;
  /**
   * The rows receive this panel as their `board`, which is why their events can be heard on it.
   */
  private readonly comments = list<Comment>(this.body, {
    x: 23,
    y: 60,
    width: 610,
    height: 860,
    space: 10,
    row: (parent) => new CommentElement(parent, this),
  });
  private readonly nothing = new EmptyNote(this.body, t('暂无记录'), { visible: false });
  readonly btnAdd = button(this.body, { look: 'yellow', text: t('添加评论'), centerX: 0, bottom: 34, width: 340 });

  constructor() {
    super({ height: 1048, closeType: CloseType.both });
    this.comments.on('scroll', this.onScroll, this);
  }

  setInfo(title: string, { allComment, commenttype, nextMore }: CommentVo): void {
    this.title = title;
    this.hasMore = nextMore;
    this.comments.items = allComment;
    this.nothing.visible = !allComment.length;
    // With a `commenttype` of 0 the button turns grey but is not disabled, so a tap can still be
    // answered with a message.
    this.btnAdd.text = t(commenttype === 0 ? '已评论' : '添加评论');
    this.btnAdd.grey = commenttype === 0;
  }

  resetPaging(): void {
    // Needed whenever the list starts over; otherwise rows up to the old furthest one would
    // request nothing.
    this.lastNum = 0;
  }

  private onScroll(): void {
    const { end, offset, items } = this.comments;
    // An `end` of 0 means there is nothing to scroll, and it would make the division below
    // meaningless.
    if (!this.hasMore || !end) return;
    // The scrolled share is converted to rows. With 20 rows, three quarters gives row 15, and 15 +
    // 4 is below 20; four fifths gives row 16, and the next page is requested.
    const place = Math.floor((offset / end) * items.length);
    if (place <= this.lastNum) return;
    this.lastNum = place;
    // Every further row within this range emits again; the listener has to ignore repeats for the
    // same page.
    if (place + ahead >= items.length) this.emit('.select');
  }
}

/**
 * The form for a new comment. It neither checks nor sends the text: its owner listens to
 * `btnSend`, reads `field` and closes the window.
 */
export class AddCommentPanel extends StageClosePanel {
  static readonly MaxCharNum = 100;
  private readonly ground = picture(this.body, {
    src: 'library/centerbg.png',
    slice: '20,20,20,20',
    width: 596,
    height: 430,
    centerX: 0,
    y: 70,
  });
  readonly field = input(this.ground, {
    x: 22,
    y: 20,
    width: 552,
    height: 350,
    look: 'paper',
    size: 25,
    lines: 10,
    limit: AddCommentPanel.MaxCharNum,
    prompt: t('请输入详细内容'),
  });
  private readonly countTxt = label(this.ground, { look: 'paper', right: 24, bottom: 16 });
  readonly btnSend = button(this.body, { look: 'yellow', text: t('发布评论'), centerX: 0, bottom: 50, width: 260 });

  constructor() {
    super({ height: 670, closeType: CloseType.shade, title: t('添加评论') });
    this.field.on('change', this.count, this);
    // Shows 0/100 before the first change.
    this.count();
  }

  private count(): void {
    // Spreading the string counts code points instead of UTF-16 units, so a simple emoji counts as
    // one character, not two.
    this.countTxt.text = `${[...this.field.text].length}/${AddCommentPanel.MaxCharNum}`;
  }
}

/**
 * `confirm` is handed to the dialog, so the caller must put the actual deletion there.
 */
export const askDeletion = (confirm: () => void): void =>
  new Alert(t('是否删除这条评论'), { flag: Alert.CONFIRM_CANCEL, closeType: CloseType.both, confirm }).openAlert();
