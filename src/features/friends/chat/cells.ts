import { avatarIcon, changeTimeToDateFormat, DiceIcon, FaceCell, setComponentRed } from '../../../common';
import { label, markup, movie, Node, picture, type Row, row } from '../../../engine';
import { app } from '../../../framework';
import { DiceEntity, type FriendChatGroup, type FriendChatVo } from '../../../model';
import { ColorEnum, type ExpressionVo, Locale } from '../../../tables';

const own = 1;
const headSize = 88;
const bubbleWidth = 522;
const top = 26;

/** The friend at the other end of a conversation. */
export class FriendChatHead extends Node implements Row<FriendChatGroup> {
  private readonly head = picture(this, { x: 14, y: 6, width: 86, height: 86, fit: 'grow' });
  private readonly frame = picture(this, { src: 'library/selected_bg.png', slice: '20,20,20,20', x: 8, width: 98, height: 98 });
  private readonly nameTxt = label(this, { look: 'small', y: 99, width: 114, align: 'center', overflow: 'shrink' });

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
    setComponentRed(this.head, player.chatstate === 1, 0.8);
  }
}

/** An emote to send. It moves only while the emotes are open. */
export class FriendFaceElement extends FaceCell {
  constructor(parent: Node, face: ExpressionVo) {
    super(parent);
    this.setInfo(face);
  }

  play(): void {
    this.face.play();
  }

  stop(): void {
    this.rest();
  }
}

/** A message of a kind that nobody knows any more: only when it came. */
export class FriendChatElement extends Node {
  protected readonly isOwn: boolean;

  constructor(parent: Node, { sendtype, sendtime }: FriendChatVo) {
    super(parent, { width: app.StageWidth, height: 24 });
    this.isOwn = sendtype === own;
    const time = label(this, { look: 'small', size: 16, text: changeTimeToDateFormat(sendtime, 'YYYY/MM/dd hh:mm:ss') });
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
    const bubble = picture(this, { src: `friend/chat_bg_${side}.png`, slice: '28,28,32,28', ...place, y: top });
    const words = label(bubble, { look: 'paper', text: chat.content, x: 24, y: 22, leading: 10, wrap: true });
    // Short words have a short bubble.
    const width = Math.min(words.textWidth, bubbleWidth - 48);
    words.width = width + 2;
    bubble.resize(Math.max(width + 50, 90), words.textHeight + 50);
    const arrow = picture(this, { src: `friend/chat_arrow_${side}.png`, y: top + 22 });
    arrow.set(this.isOwn ? { right: 102 } : { x: 102 });
    this.height = Math.max(110, top + bubble.height);
  }
}

class FriendFaceChatElement extends FriendChatElement {
  constructor(parent: Node, chat: FriendChatVo) {
    super(parent, chat);
    this.addHead(chat);
    const { face } = chat;
    if (face) {
      const place = { x: this.isOwn ? this.width - 254 : 118, y: top - 12, scale: 0.9 };
      movie(this, { ...place, atlas: face.aniUrl, interval: face.time, touchable: false });
    }
    this.height = 140;
  }
}

class FriendGroupChatElement extends FriendChatElement {
  constructor(parent: Node, chat: FriendChatVo) {
    super(parent, chat);
    const card = picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', centerX: 0, width: 685, height: 230 });
    const text = Locale.getHtmlString('玩家分享阵容', [ColorEnum.COLOR_GREEN_TEXT, chat.playername, chat.content]);
    markup(card, { look: 'amount', text, y: 24, centerX: 0 });
    const dice = row(card, { y: 74, space: 20, centerX: 0 });
    for (const { diceid, level, awaken: awakennum } of chat.userdice) {
      const icon = new DiceIcon(dice);
      icon.setInfo(Object.assign(new DiceEntity(), { diceid, level, awakennum }));
      icon.showTip = true;
    }
    const time = changeTimeToDateFormat(chat.sendtime, 'YYYY/MM/dd hh:mm:ss');
    label(card, { look: 'small', size: 16, text: time, right: 30, bottom: 18 });
    this.height = 230;
  }
}

/** How each type of message looks. */
export const chatCells: Record<number, typeof FriendChatElement | undefined> = {
  0: FriendNormalChatElement,
  1: FriendFaceChatElement,
  3: FriendGroupChatElement,
};
