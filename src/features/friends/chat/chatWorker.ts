/*
 * Runs the private chat between the friend model, the server and the panel. Replies and pushes are
 * ignored unless the chat has been started, and those that matter end in showInfo, which redraws
 * from friendList. selectid names the partner for sending, redrawing and reconnecting alike.
 * scrollsToNewest is set ahead of a redraw and used up by it.
 */
import { addMsg } from '../../../common';
import { GraphWorker } from '../../../framework';
import { diceList, type FriendChatGroup, friendList, onReconnection, onReply, send } from '../../../model';
import { FriendChatType } from '../../../protocol';
import type { ExpressionVo } from '../../../tables';
import type { FriendChatPanel } from './chatPanel';
import { LineupSharingPanel } from './sharingPanel';

const nobody = -1;

/** The private chat. It runs from '.show.friend.chat.panel' until the player closes it or leaves the friends page. */
export class FriendChatGraphWorker extends GraphWorker<FriendChatPanel> {
  private isStarted = false;
  private selectid = nobody;
  /** Whether the next redraw scrolls to the newest message. */
  private scrollsToNewest = false;

  constructor(panel: FriendChatPanel) {
    super('FriendChatGraphWorker', panel);
    this.on('.show.friend.chat.panel', () => {
      this.isStarted = this.scrollsToNewest = true;
      // Forgets the last partner, so showInfo opens the first conversation in the list.
      this.selectid = nobody;
      this.showInfo();
    });
    this.on('.unselect.friend', () => {
      this.isStarted = false;
    });
    onReply(this, 'FRIEND_CHAT_LIST', ({ status }) => this.isStarted && status === 0 && this.showInfo());
    onReply(this, 'FRIEND_CHAT_SEND', ({ status, info }) => this.isStarted && status !== 0 && addMsg(info));
    onReply(this, 'FRIEND_CHAT_PUSH', () => this.isStarted && this.receive());
    // Messages may have been missed while offline, so the open conversation is requested again.
    onReconnection(this, () => this.isStarted && send('FRIEND_CHAT_LIST', { lid: this.selectid }));
    panel.on('.friend.select.chat.head', ({ player }: FriendChatGroup) => this.talkTo(player.serveruid));
    panel.on('.friend.face.select', ({ id }: ExpressionVo) => this.say(FriendChatType.face, { img: id }));
    panel.btnBack.on('tap', () => this.close());
    panel.on('.send', () => this.sendText());
    panel.btnShare.on('tap', () => {
      new LineupSharingPanel(diceList.groupArr, (img) => this.say(FriendChatType.lineUp, { img })).openAlert();
    });
  }

  private showInfo(): void {
    // Falls back to the first conversation when the chosen one is not found; with none at all the
    // chat closes.
    const group = friendList.getChat(this.selectid) ?? friendList.chatList[0];
    if (!group) {
      this.close();
      return;
    }
    // Written back because the fallback may have picked another partner, and say sends to this
    // uid.
    this.selectid = group.player.serveruid;
    this.base.setInfo(group, this.scrollsToNewest);
    this.base.setFace(friendList.faceList);
    this.scrollsToNewest = false;
    this.base.setHead(friendList);
    this.base.selectHead(this.selectid);
  }

  private talkTo(uid: number): void {
    // Choosing the open conversation again, or one the model does not know, does nothing.
    if (uid === this.selectid || !friendList.getChat(uid)) return;
    this.selectid = uid;
    // What is known of the conversation is shown at once: the player may write before the rest has come.
    this.scrollsToNewest = true;
    this.showInfo();
    // Again when the rest has come.
    this.scrollsToNewest = true;
    send('FRIEND_CHAT_LIST', { lid: uid });
  }

  private sendText(): void {
    // Text of nothing but spaces is not sent and stays in the input.
    const content = this.base.input.text.trim();
    if (content) this.say(FriendChatType.text, { content });
  }

  private say(type: number, message: { img?: number; content?: string }): void {
    send('FRIEND_CHAT_SEND', { touid: this.selectid, type, ...message });
    // Sharing a line-up leaves a half-written text alone; a sent text or face clears it.
    if (type !== FriendChatType.lineUp) this.base.input.text = '';
    this.scrollsToNewest = true;
  }

  /** The player's own messages arrive by the same push. */
  private receive(): void {
    const { pushid } = friendList;
    // News for another conversation renews just the heads; the open one is neither redrawn nor
    // scrolled.
    if (pushid !== this.selectid) {
      this.base.setHead(friendList);
      return;
    }
    const friend = friendList.dic.get(pushid);
    // Cleared before showInfo redraws the heads, and reported to the server as well, since the
    // message is being read right now.
    if (friend) friend.chatstate = 0;
    this.scrollsToNewest = true;
    send('FRIEND_CHAT_TIP_REMOVE', { lid: pushid });
    this.showInfo();
  }

  private close(): void {
    // Stopped before the action goes out, so that a late reply cannot redraw a closed chat.
    this.isStarted = false;
    this.dispatchAction('.close.friend.chat.panel');
  }
}
