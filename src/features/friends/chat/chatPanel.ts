/*
 * Lays out the private chat: title, row of heads, scrolling messages, share button and input bar.
 * It holds no conversation logic; taps and choices are passed on as events, and the owner answers
 * by calling the setters. The messages are rebuilt in full with each setInfo, while the heads are
 * changed through setHead and selectHead.
 */
import { ChatBar, chatBarHeight } from '../../../common';
import { button, column, label, list, Node, picture, scroll, timers } from '../../../engine';
import type { FriendChatGroup, FriendList } from '../../../model';
import { type ExpressionVo, t } from '../../../tables';
import { chatCells, FriendChatElement, FriendChatHead } from './cells';

/** The private chat. It lies over the page of the friends. */
export class FriendChatPanel extends Node {
  /**
   * The uid whose head wears the frame; -1 until selectHead is called.
   */
  private chosen = -1;
  private readonly titleTxt;
  readonly btnBack;
  private readonly heads;
  private readonly area;
  private readonly messages;
  readonly btnShare;
  private readonly bar;

  constructor(width: number, height: number) {
    super(null, { width, height, touchable: true });
    picture(this, { src: 'library/centerbg2.png', slice: '14,14,14,14', x: -14, y: -14, width: width + 28, height: height + 28 });
    const title = picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width, height: 84 });
    this.btnBack = button(title, { skin: 'active/btn_back.png', name: 'btnBack', x: 16, y: 6 });
    this.titleTxt = label(title, { look: 'heading', width: 480, height: 78, centerX: 0, align: 'center', valign: 'middle' });
    this.titleTxt.overflow = 'shrink';

    this.heads = list<FriendChatGroup>(this, {
      x: 12,
      y: 94,
      width: width - 24,
      height: 127,
      horizontal: true,
      space: 6,
      // The function reads chosen when it is called, so refreshing the list is enough to move the
      // frame.
      row: (parent) => new FriendChatHead(parent, (uid) => uid === this.chosen),
    });
    this.heads.on('pick', (group: FriendChatGroup) => this.emit('.friend.select.chat.head', group));
    picture(this, { src: 'library/jiemian8.png', slice: '10,10,10,10', y: 228, width, height: height - 228 - chatBarHeight });
    // Ends 70 pixels above the chat bar. The share button, 50 high, fits in that strip with 12
    // pixels above it and 8 below.
    this.area = scroll(this, { y: 236, width, height: height - 236 - chatBarHeight - 70 });
    this.messages = column(this.area.content, { space: 30 });

    this.btnShare = button(this, { look: 'blue-small', x: 12, y: height - chatBarHeight - 58, width: 210, height: 50 });
    picture(this.btnShare, { src: 'friend/share_icon.png', x: 10, y: 6, width: 34, height: 34 });
    label(this.btnShare, {
      look: 'blue-small',
      size: 20,
      text: t('阵容分享'),
      x: 48,
      width: 152,
      height: 44,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });

    this.bar = new ChatBar(this);
    this.bar.on('.send', () => this.emit('.send'));
    this.bar.faces.on('.select', (face: ExpressionVo) => this.emit('.friend.face.select', face));
  }

  /**
   * Lets the owner read and clear the typed text without knowing the bar.
   */
  get input() {
    return this.bar.input;
  }

  setInfo({ player, list }: FriendChatGroup, toNewest: boolean): void {
    this.titleTxt.text = player.playername;
    this.input.prompt = t('对xx说', [player.playername]);
    // Without clearing, each redraw would add the whole conversation a second time.
    this.messages.clear();
    // A type missing from the table falls back to the base class, so the message still appears
    // with its time.
    for (const chat of list) new (chatCells[chat.type] ?? FriendChatElement)(this.messages, chat);
    // Put off until the frame's end, so that area.end is read after all the new messages are in.
    // When toNewest is false the scroll offset is not touched here.
    if (toNewest) timers.atFrameEnd(this, this.showNewest);
  }

  setFace(faces: ExpressionVo[]): void {
    this.bar.faces.setInfo(faces);
  }

  setHead({ chatList }: FriendList): void {
    this.heads.items = chatList;
  }

  selectHead(uid: number): void {
    this.chosen = uid;
    // The items themselves are unchanged, so the rows must be told to draw their frames again.
    this.heads.refresh();
  }

  private showNewest(): void {
    this.area.offset = this.area.end;
  }
}
