/*
 * Lays out the chat: a scrolling column of messages, the input bar below it, a button for opening
 * a room and a small menu for a chosen member. The panel sends nothing itself; it passes on events
 * and exposes its buttons and input for a worker to listen to. Messages are either replaced as a
 * whole by `setInfo` or added one at a time by `addChat`.
 */
import { ChatBar, chatBarHeight } from '../../../common';
import { button, column, Node, type Point, picture, scroll, stage, timers } from '../../../engine';
import type { ExpressionVo } from '../../../tables';
import { t } from '../../../tables';
import { board, iconButton, recess } from '../cells';
import type { UnionChatVo } from '../model/chat';
import { createChatElement, type UnionChatElement } from './cells';

/** Room for the button above the bar, so that the newest message can be seen whole. */
const foot = 65;
const menuWidth = 190;

/** The chat of the union's members. */
export class UnionChatPanel extends Node {
  private readonly area;
  private readonly messages;
  readonly btnRoom;
  private readonly bar;
  private readonly menu;
  readonly btnCheck;
  readonly btnChat;

  constructor(width: number, height: number) {
    super(null, { width, height });
    const listHeight = height - chatBarHeight;
    picture(this, { src: 'library/centerbg2.png', slice: '14,14,14,14', width, height: listHeight + 24 });
    recess(this, { width, height: listHeight + 12 });
    this.area = scroll(this, { y: 6, width, height: listHeight - 6 });
    this.messages = column(this.area.content, { y: 8, space: 12 });
    // Cells set their own heights, so the scrolled content has to be measured again whenever the
    // column grows or shrinks.
    this.messages.on('resize', this.measure, this);
    const room = { icon: 'union/icon_room.png', text: t('开房间'), x: 12, y: listHeight - 56, width: 190, height: 50 };
    this.btnRoom = iconButton(this, { look: 'blue-small', ...room });
    this.bar = new ChatBar(this);
    this.bar.on('.send', () => this.emit('.send'));
    this.bar.faces.on('.select', (face: ExpressionVo) => this.emit('.union.face.select', face));

    this.menu = board(this, { width: menuWidth, height: 146, visible: false });
    const place = { look: 'blue-small', x: 18, width: menuWidth - 36, height: 48 } as const;
    this.btnCheck = button(this.menu, { ...place, text: t('查看信息'), y: 18 });
    this.btnChat = button(this.menu, { ...place, text: t('私聊'), y: 74 });
  }

  get inputTxt() {
    return this.bar.input;
  }

  setInfo(chats: UnionChatVo[], toNewest: boolean): void {
    this.messages.clear();
    for (const chat of chats) createChatElement(this.messages, chat, this);
    // Otherwise the scroll offset is not touched, so a redraw need not pull the reader away from
    // older messages.
    if (toNewest) this.movetoLast();
  }

  /** Earlier messages may look different now. */
  addChat(chat: UnionChatVo): void {
    // The cast holds because `createChatElement` makes every child of this column. The new cell is
    // added afterwards, as it draws itself up to date.
    for (const cell of this.messages.children) (cell as UnionChatElement).refreshChat();
    createChatElement(this.messages, chat, this);
    this.movetoLast();
  }

  setFace(faces: ExpressionVo[]): void {
    this.bar.faces.setInfo(faces);
  }

  showMenu({ x, y }: Point): void {
    const place = this.fromStage(x, y);
    // Centred on the point but kept inside the panel. At a width of 640, a point at 30 gives -65
    // and so 0, and one at 620 gives 525 and so 450.
    this.menu.x = Math.min(Math.max(place.x - menuWidth / 2, 0), this.width - menuWidth);
    this.menu.y = Math.min(place.y, this.height - chatBarHeight - this.menu.height);
    this.menu.visible = true;
    stage.on('tap', this.hideMenu, this);
  }

  private hideMenu(): void {
    // Needs the same function and context as the `on` call in `showMenu`, or the listener would
    // stay on the stage.
    stage.off('tap', this.hideMenu, this);
    this.menu.visible = false;
  }

  private movetoLast(): void {
    // Waits until the frame ends, so that the new cells count in the content's height; an `end`
    // read right away could be that of the shorter content.
    timers.atFrameEnd(this, this.showNewest);
  }

  private showNewest(): void {
    this.area.offset = this.area.end;
  }

  private measure(): void {
    this.area.content.height = this.messages.height + foot;
  }
}
