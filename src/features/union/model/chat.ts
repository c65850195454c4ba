/*
 * Holds the union chat as it arrives from the server, and decides which private texts count as the
 * newest. A full reply replaces the list, a push appends one message and a delete push removes one
 * by its id. The list stays sorted from oldest to newest, which checkChat needs because it reads
 * it backwards. A pushed message that is not the player's own also raises the chat's red dot flag
 * and has the dots redrawn.
 */
import { HallCollection } from '../../../common';
import { timers } from '../../../engine';
import { bindReplies, by, ChatVo, ClientObject, copyFields, ifAccepted, replyType, SendType, sock } from '../../../model';
import { type Message, type Reply, UnionChatType } from '../../../protocol';
import { DataBase, type ExpressionVo } from '../../../tables';

export class UnionChatVo extends ChatVo {
  roomid = 0;
  /** The fight type of the room. */
  roomtype = 0;
  unionposition = 0;
  time = 0;
  id = 0;
  /** Whether this is the newest private text that its sender wrote to the player. */
  islast = false;
}

const chatOf = (entry: Message<'Chatinfo'>) => copyFields(new UnionChatVo(), entry);

class UnionChatList extends ClientObject {
  list: UnionChatVo[] = [];
  /** The emotes that the player may send. */
  faceList: ExpressionVo[] = [];
  /** The latest message. */
  chat: UnionChatVo | undefined;

  setChat({ chatinfo, useexpressions }: Reply<'UNION_CHAT_LIST'>): void {
    this.list = chatinfo.map(chatOf).sort(by(({ time }) => time));
    // An id without a row in the table turns into an empty array, which flatMap drops, so faceList
    // can be shorter than useexpressions.
    this.faceList = useexpressions.flatMap((id) => DataBase.getElementById('expression', id) ?? []);
    this.checkChat();
  }

  addChat({ chatinfo }: Reply<'UNION_CHAT_PUSH'>): void {
    if (!chatinfo) return;
    this.chat = chatOf(chatinfo);
    this.list.push(this.chat);
    this.checkChat();
    // The player's own line is listed too, but it must not raise the red dot.
    if (this.chat.sendtype === SendType.own) return;
    HallCollection.UNION_CHAT_MESSAGE = true;
    timers.atFrameEnd(this, this.newMessage);
  }

  deleteChat({ id }: Reply<'UNION_CHAT_DELETE_PUSH'>): void {
    const index = this.list.findIndex((chat) => chat.id === id);
    if (index >= 0) this.list.splice(index, 1);
  }

  /** Makes the screens redraw their red dots. */
  newMessage(): void {
    sock.dispatchAction(replyType('NEW_TIP'), { reds: [] });
  }

  private checkChat(): void {
    const senders = new Set<number>();
    // Going from newest to oldest, the first text met from a sender is the newest. With texts from
    // 7, 8 and 7 again, the last two get true and the first false.
    for (const chat of [...this.list].reverse()) {
      if (chat.type !== UnionChatType.private || chat.subtype !== 0 || chat.sendtype !== SendType.toPlayer) continue;
      chat.islast = !senders.has(chat.senduid);
      senders.add(chat.senduid);
    }
  }
}

export const unionChats = bindReplies(new UnionChatList(), {
  UNION_CHAT_LIST: ifAccepted((chats, reply) => chats.setChat(reply)),
  UNION_CHAT_PUSH: ifAccepted((chats, push) => chats.addChat(push)),
  UNION_CHAT_DELETE_PUSH: ifAccepted((chats, push) => chats.deleteChat(push)),
});
