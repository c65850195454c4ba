/*
 * Runs the union chat between the panel, the server and the `unionChats` model. Lists and single
 * messages are drawn from the model when their replies arrive, and everything the player says goes
 * out through `say`. The input has two modes, public and private, told apart by whether
 * `privateStr` is empty. Opening a room takes two steps: `openRoom` remembers the guest, and
 * `invite` uses it once the room is reported as created.
 */
import { HallCollection, TabGraphWorker } from '../../../common';
import type { Point } from '../../../engine';
import { factories } from '../../../framework';
import { onReply, SendType, send } from '../../../model';
import { type RequestFields, roomInvitation, UnionChatType } from '../../../protocol';
import { type ExpressionVo, t } from '../../../tables';
import { type UnionChatVo, unionChats } from '../model/chat';
import type { UnionChatPanel } from './chatPanel';

const joinTab = 0;
const createTab = 1;
const forUnion = 1;

export class UnionChatGraphWorker extends TabGraphWorker<UnionChatPanel> {
  /** The prefix of the input while a private message is written, and the player whom it names. */
  private privateStr = '';
  private addressee = 0;
  /** A message of the member whose menu was opened last. */
  private selectChat: UnionChatVo | undefined;
  /** The next room's invitation goes to this member alone; 0 for everybody. */
  private guest = 0;
  /** Whether the next redraw scrolls to the newest message. */
  private scrollsToNewest = false;
  /** The code of a closed room whose invitation is deleted as soon as it arrives. */
  private withdrawnRoom = 0;

  constructor(panel: UnionChatPanel) {
    super('UnionChatGraphWorker', panel, '.unselect.union');
    onReply(this, 'UNION_CHAT_LIST', () => this.showChats());
    onReply(this, 'UNION_CHAT_DELETE_PUSH', () => this.showChats());
    onReply(this, 'UNION_CHAT_PUSH', ({ status }) => status === 0 && this.showNew());
    // Draws nothing on acceptance; a new message is added by the 'UNION_CHAT_PUSH' handler.
    this.onAcceptedWhileShown('UNION_CHAT_SEND', () => {});
    this.on('.union.chat.create.room', ([fighttype, roomid]: [number, number]) => this.isShown && this.invite(fighttype, roomid));
    this.on('.union.chat.cancel.room', (roomid: number) => this.isShown && this.withdraw(roomid));

    panel.on('.send', () => this.sendText());
    panel.on('.union.face.select', ({ id }: ExpressionVo) => this.say({ type: UnionChatType.face, img: id }));
    panel.on('.union.select.player', (chat: UnionChatVo, place: Point) => {
      if (chat.sendtype === SendType.own) return;
      this.selectChat = chat;
      panel.showMenu(place);
    });
    panel.btnCheck.on('tap', () => factories.get('MemberInfoFactory').startFactory(this.selectChat?.senduid));
    panel.btnChat.on('tap', () => this.whisper());
    panel.inputTxt.on('change', (text: string) => {
      // Editing the prefix in any way ends the private message and empties the input, so words
      // meant for one member do not go to everybody. In public mode the prefix is empty, which
      // every text includes, so nothing happens.
      if (!text.includes(this.privateStr)) this.speakToAll();
    });
    panel.btnRoom.on('tap', () => this.openRoom());
    panel.on('.union.chat.private.room', ({ senduid }: UnionChatVo) => this.openRoom(senduid));
    panel.on('.union.join.room', ({ roomid }: UnionChatVo) => {
      factories.get('RoomFactory').startFactory(joinTab, forUnion, roomid);
    });
    panel.on('.union.cancel.room', (chat: UnionChatVo) => {
      send('UNION_CHAT_DELETE_ROOM', { lid: chat.id });
      this.discard(chat);
    });
  }

  protected override ask(): void {
    // After a lost connection too: the player may have missed the newest.
    this.scrollsToNewest = true;
    send('UNION_CHAT_LIST');
    if (!HallCollection.UNION_CHAT_MESSAGE) return;
    // Cleared before the model is told, so whatever `newMessage` sets off already finds the flag
    // down.
    HallCollection.UNION_CHAT_MESSAGE = false;
    unionChats.newMessage();
  }

  private showChats(): void {
    // Returning here leaves `scrollsToNewest` set, so the scroll is still due at the next redraw
    // that is shown.
    if (!this.isShown) return;
    this.base.setInfo(unionChats.list, this.scrollsToNewest);
    this.base.setFace(unionChats.faceList);
    // Holds for one redraw. A later one, such as after a deletion, keeps the reader's place.
    this.scrollsToNewest = false;
  }

  private showNew(): void {
    const { chat } = unionChats;
    if (!this.isShown || !chat) return;
    HallCollection.UNION_CHAT_MESSAGE = false;
    this.base.addChat(chat);
    // The first check matters because 0 means that no room is waiting: a message whose `roomid` is
    // 0 would otherwise match and be deleted.
    if (!this.withdrawnRoom || this.withdrawnRoom !== chat.roomid) return;
    this.withdrawnRoom = 0;
    this.discard(chat);
  }

  private discard({ id, type }: UnionChatVo): void {
    send('UNION_CHAT_DELETE', { lid: id, type });
  }

  private say(message: RequestFields<'UNION_CHAT_SEND'>): void {
    send('UNION_CHAT_SEND', message);
    this.scrollsToNewest = true;
  }

  private sendText(): void {
    // With the prefix 'To Bo: ', the input 'To Bo: hello ' gives 'hello'. If nothing but the
    // prefix is left, nothing is sent and the private mode stays on.
    const content = this.base.inputTxt.text.replace(this.privateStr, '').trim();
    if (!content) return;
    if (this.privateStr) this.say({ type: UnionChatType.private, touid: this.addressee, content });
    else this.say({ type: UnionChatType.text, content });
    this.speakToAll();
  }

  private speakToAll(): void {
    // Both are emptied together: a prefix left behind would make the next message private.
    this.privateStr = this.base.inputTxt.text = '';
  }

  private whisper(): void {
    if (!this.selectChat) return;
    const { senduid, playername } = this.selectChat;
    this.addressee = senduid;
    // Stored before the input is filled, so that the new text already agrees with the prefix that
    // the 'change' handler looks for. Anything typed before is replaced.
    this.privateStr = t('对xx说', [playername]);
    this.base.inputTxt.text = this.privateStr;
  }

  private openRoom(guest = 0): void {
    // Set on every call, also to 0, so that a guest from an earlier private room does not receive
    // the invitation to a public one.
    this.guest = guest;
    factories.get('RoomFactory').startFactory(createTab, forUnion);
  }

  private invite(roomtype: number, roomid: number): void {
    const room = { roomid, roomtype };
    if (this.guest) this.say({ type: UnionChatType.private, subtype: roomInvitation, touid: this.guest, ...room });
    else this.say({ type: UnionChatType.text, ...room });
  }

  /** Deletes the invitation to a closed room, at once or as soon as it arrives. */
  private withdraw(roomid: number): void {
    const invitation = unionChats.list.find((chat) => chat.roomid === roomid);
    // Only one code can wait at a time. It is kept when the invitation is not on the list yet, and
    // `showNew` compares it with each message it adds; a later call overwrites it.
    this.withdrawnRoom = invitation ? 0 : roomid;
    if (invitation) this.discard(invitation);
  }
}
