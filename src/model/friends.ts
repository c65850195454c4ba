import { clock } from '../engine';
import { HeartState, type Message, Presence, type Reply } from '../protocol';
import { ArticleEntity, DataBase, type ExpressionVo } from '../tables';
import { ChatVo } from './chat';
import { by } from './order';
import { byUid, type PlayerVo, toPlayers } from './players';
import { ClientObject, copyFields } from './store';

const nothingToCollect: number[] = [HeartState.none, HeartState.unavailable];
const recentChat = 3 * 24 * 60 * 60 * 1000;

/** The chest that friends fill with hearts. */
export class FriendTreasureVo {
  readonly maxnum: number = 0;
  /** Hearts that the player may receive a day, and has received today. */
  readonly gethavenum: number = 0;
  readonly getnum: number = 0;
  readonly treasure = new ArticleEntity();
  /** The hearts held. */
  readonly key = new ArticleEntity();

  constructor(box?: Message<'TreasureBox'>) {
    if (!box) return;
    this.maxnum = box.maxnum;
    this.gethavenum = box.gethavenum;
    this.getnum = box.getnum;
    this.treasure.setArticleInfo(box.box ?? {});
    this.key.setArticleInfo(box.key ?? {});
  }

  get enough(): boolean {
    return this.key.num >= this.maxnum;
  }
  get full(): boolean {
    return this.getnum >= this.gethavenum;
  }
}

/** A private message; its type is a `FriendChatType`. */
export class FriendChatVo extends ChatVo {
  sendtime = 0;
}

/** A conversation, oldest message first. */
export class FriendChatGroup {
  list: FriendChatVo[] = [];

  constructor(public player: PlayerVo) {}

  setChats(chats: Message<'Chat'>[]): void {
    this.list = [];
    this.addChats(chats);
  }

  addChats(chats: Message<'Chat'>[]): void {
    this.list.push(...chats.map((chat) => copyFields(new FriendChatVo(), chat)));
    this.list.sort(by((chat) => chat.sendtime));
  }
}

const closest = [(one: PlayerVo) => -one.friendliness, (one: PlayerVo) => -one.trophy, (one: PlayerVo) => one.fuid] as const;

const byPresence = by<PlayerVo>(
  (one) => -Number(one.hasUnread),
  (one) => -one.loginstate,
);
const friendOrder = (a: PlayerVo, b: PlayerVo): number => {
  const bothOffline = !a.online && !b.online;
  return byPresence(a, b) || (bothOffline ? a.Offlinetime - b.Offlinetime : by(...closest)(a, b));
};

/** The player's friends and the conversations with them. */
export class FriendList extends ClientObject {
  /** Friends with unread messages first, then those in battle, online and offline. */
  list: PlayerVo[] = [];
  dic = new Map<number, PlayerVo>();
  friendnummax = 0;
  /** 1 while invitations to battles are blocked. */
  fightstate = 0;
  treasure = new FriendTreasureVo();
  /** What each friendship level takes, and the co-op bonus it gives. */
  friendlvs: number[] = [];
  friendadd: number[] = [];
  /** The index of the player's status line; -1 until the first list arrives. */
  onlinemsg = -1;
  /** The opened conversation first, then the newest. */
  chatList: FriendChatGroup[] = [];
  /** The emotes that the player may send. */
  faceList: ExpressionVo[] = [];
  /** The friend whose conversation was opened last, and the friend who wrote last, by uid. */
  openid = 0;
  pushid = 0;

  addList(reply: Reply<'FRIEND_LIST'>): void {
    this.list = toPlayers(reply.buddy);
    this.dic = byUid(this.list);
    this.treasure = new FriendTreasureVo(reply.box);
    const { friendlvs, friendadd, friendnummax, fightstate, onlinemsg } = reply;
    Object.assign(this, { friendlvs, friendadd, friendnummax, fightstate, onlinemsg });
    // Conversations must refer to the friends' new records.
    for (const group of this.chatList) group.player = this.dic.get(group.player.serveruid) ?? group.player;
    this.sortList();
  }

  sortList(): void {
    this.list.sort(friendOrder);
  }

  getChat(uid: number): FriendChatGroup | undefined {
    return this.chatList.find((group) => group.player.serveruid === uid);
  }

  setChat({ useexpressions, touid, chatlist }: Reply<'FRIEND_CHAT_LIST'>): void {
    this.faceList = useexpressions.flatMap((id) => DataBase.getElementById('expression', id) ?? []);
    const friend = this.dic.get(touid);
    if (!friend) return;
    this.chatWith(friend).setChats(chatlist);
    friend.chatstate = 0;
    this.sortAll();
  }

  pushChat({ uid, chatinfo }: Reply<'FRIEND_CHAT_PUSH'>): void {
    this.pushid = uid;
    const friend = this.dic.get(uid);
    if (!friend || !chatinfo) return;
    friend.chattime = clock.date();
    friend.chatstate = 1;
    this.chatWith(friend).addChats([chatinfo]);
    this.sortAll();
  }

  /** Lists the conversations when the chat opens: with that friend, and all that are unread or recent. */
  initChat(uid: number): void {
    this.openid = uid;
    const isCurrent = (one: PlayerVo) => one.hasUnread || one.serveruid === uid || clock.date() - one.chattime < recentChat;
    this.chatList = this.list.filter(isCurrent).map((one) => new FriendChatGroup(one));
    this.sortChat();
  }

  sortChat(): void {
    this.chatList.sort(
      by(
        ({ player }) => -Number(player.serveruid === this.openid),
        ({ player }) => -player.chattime,
        ({ player }) => -Number(player.hasUnread),
        ...closest.map(
          (value) =>
            ({ player }: FriendChatGroup) =>
              value(player),
        ),
      ),
    );
  }

  getFriendaddValue(level: number): number {
    return this.friendadd[level - 1] ?? 0;
  }

  /** Whether no heart is left to give or to claim. */
  isFlag(): boolean {
    return this.list.every(({ getstate, givingstate }) => nothingToCollect.includes(getstate) && givingstate === 1);
  }

  get onlineNum(): number {
    return this.list.filter((one) => one.loginstate === Presence.online).length;
  }

  private chatWith(friend: PlayerVo): FriendChatGroup {
    let group = this.getChat(friend.serveruid);
    if (!group) {
      group = new FriendChatGroup(friend);
      this.chatList.push(group);
    }
    return group;
  }

  private sortAll(): void {
    this.sortList();
    this.sortChat();
  }
}

export const friendList = new FriendList();
