/*
 * Draws the rows of the private chat: the heads of the friends and the messages. Each message
 * starts from a base that sets its side and time stamp, and the subclass adds its content and then
 * the final height, which the column of messages needs for stacking. The table at the end picks
 * the class by message type.
 */
import { avatarIcon, chatTime, SharedLineUpCard, setComponentRed, speechBubble, UseFaceElement } from '../../../common';
import { label, Node, picture, type Row } from '../../../engine';
import { app } from '../../../framework';
import { type FriendChatGroup, type FriendChatVo, SendType } from '../../../model';
import { FriendChatType } from '../../../protocol';

const headSize = 88;
const top = 26;

/** The friend at the other end of a conversation. */
export class FriendChatHead extends Node implements Row<FriendChatGroup> {
  private readonly head = picture(this, { x: 14, y: 6, width: 86, height: 86, fit: 'grow' });
  private readonly frame = picture(this, { src: 'library/selected_bg.png', slice: '20,20,20,20', x: 8, width: 98, height: 98 });
  private readonly nameTxt = label(this, { look: 'small', y: 99, width: 114, align: 'center', overflow: 'shrink' });

  /**
   * The choice belongs to the owner of the list, so the row asks for it each time it is shown
   * instead of keeping a copy.
   */
  constructor(
    parent: Node,
    private readonly isChosen: (uid: number) => boolean,
  ) {
    super(parent, { width: 114, height: 127 });
  }

  show({ player }: FriendChatGroup): void {
    this.head.src = avatarIcon(player.avatar);
    this.nameTxt.text = player.playername;
    this.frame.visible = this.isChosen(player.serveruid);
    setComponentRed(this.head, player.hasUnread, 0.8);
  }
}

/** The base of all messages: the time stamp. A message of unknown type shows nothing else. */
export class FriendChatElement extends Node {
  protected readonly isOwn: boolean;

  constructor(parent: Node, { sendtype, sendtime }: FriendChatVo) {
    // This height fits the time stamp alone; subclasses replace it once their content is in place.
    super(parent, { width: app.StageWidth, height: 24 });
    // Set in the base constructor, before any subclass code places its parts by it: own messages
    // keep to the right, the friend's to the left.
    this.isOwn = sendtype === SendType.own;
    const time = label(this, { look: 'small', size: 16, text: chatTime(sendtime) });
    time.set(this.isOwn ? { right: 124 } : { x: 124 });
  }

  protected addHead({ photo }: FriendChatVo): void {
    const place = this.isOwn ? { right: 14 } : { x: 14 };
    picture(this, { src: avatarIcon(photo), ...place, y: top - 8, width: headSize, height: headSize, fit: 'grow' });
  }
}

class FriendNormalChatElement extends FriendChatElement {
  constructor(parent: Node, chat: FriendChatVo) {
    super(parent, chat);
    this.addHead(chat);
    const side = this.isOwn ? 0 : 1;
    const place = this.isOwn ? { right: 124 } : { x: 124 };
    const bubble = speechBubble(this, chat.content, { src: `friend/chat_bg_${side}.png`, ...place, y: top });
    const arrow = picture(this, { src: `friend/chat_arrow_${side}.png`, y: top + 22 });
    // The head takes up 14 + 88 = 102 pixels from its edge; the arrow starts there and the bubble
    // at 124.
    arrow.set(this.isOwn ? { right: 102 } : { x: 102 });
    // The head ends at 18 + 88 = 106, so 110 keeps a short message from running into the next. A
    // bubble 60 high gives 110, one of 200 gives 226.
    this.height = Math.max(110, top + bubble.height);
  }
}

class FriendFaceChatElement extends FriendChatElement {
  constructor(parent: Node, chat: FriendChatVo) {
    super(parent, chat);
    this.addHead(chat);
    const { face } = chat;
    // A message without a face still shows time and head, and keeps its full height.
    if (face) new UseFaceElement(this, face, { x: this.isOwn ? this.width - 242 : 130, y: top + 30 });
    this.height = 140;
  }
}

class FriendGroupChatElement extends FriendChatElement {
  constructor(parent: Node, chat: FriendChatVo) {
    super(parent, chat);
    // The card gets the whole message and its time; no head is added here, unlike in the other two
    // types.
    new SharedLineUpCard(this, chat, chat.sendtime);
    this.height = 230;
  }
}

/** How each type of message looks. */
export const chatCells: Record<number, typeof FriendChatElement | undefined> = {
  [FriendChatType.text]: FriendNormalChatElement,
  [FriendChatType.face]: FriendFaceChatElement,
  [FriendChatType.lineUp]: FriendGroupChatElement,
};
