import { box, button, column, input, label, list, Node, picture, row, scroll, stage, timers } from '../../../engine';
import type { FriendChatGroup, FriendList } from '../../../model';
import { type ExpressionVo, t } from '../../../tables';
import { chatCells, FriendChatElement, FriendChatHead, FriendFaceElement } from './cells';

const barHeight = 92;
const longest = 60;

/** The private chat. It lies over the page of the friends. */
export class FriendChatPanel extends Node {
  private chosen = -1;
  private readonly titleTxt;
  readonly btnBack;
  private readonly heads;
  private readonly talk;
  private readonly messages;
  readonly btnShare;
  private readonly faceBar;
  private readonly faces;
  readonly input;
  readonly btnFace;
  readonly btnSend;

  constructor(width: number, height: number) {
    super(null, { width, height, touchable: true });
    picture(this, { src: 'library/centerbg2.png', slice: '14,14,14,14', x: -14, y: -14, width: width + 28, height: height + 28 });
    const title = picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width, height: 84 });
    this.btnBack = button(title, { skin: 'active/btn_back.png', x: 16, y: 6 });
    this.titleTxt = label(title, { look: 'heading', width: 480, height: 78, centerX: 0, align: 'center', valign: 'middle' });
    this.titleTxt.overflow = 'shrink';

    this.heads = list<FriendChatGroup>(this, {
      x: 12,
      y: 94,
      width: width - 24,
      height: 127,
      horizontal: true,
      space: 6,
      row: (parent) => new FriendChatHead(parent, (uid) => uid === this.chosen),
    });
    this.heads.on('pick', (group: FriendChatGroup) => this.emit('.friend.select.chat.head', group));
    picture(this, { src: 'library/jiemian8.png', slice: '10,10,10,10', y: 228, width, height: height - 228 - barHeight });
    this.talk = scroll(this, { y: 236, width, height: height - 236 - barHeight - 70 });
    this.messages = column(this.talk.content, { space: 30 });

    this.btnShare = button(this, { look: 'blue-small', x: 12, y: height - barHeight - 58, width: 210, height: 50 });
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

    this.faceBar = picture(this, {
      src: 'library/panelbg_b.png',
      slice: '20,20,25,20',
      width: 710,
      height: 150,
      centerX: 0,
      y: height - barHeight - 150,
      visible: false,
    });
    const strip = scroll(this.faceBar, { x: 14, width: 682, height: 150, horizontal: true });
    this.faces = row(strip.content, { y: 42, space: 10 });

    const bar = box(this, { y: height - barHeight, width, height: barHeight });
    picture(bar, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width, height: barHeight });
    const ground = picture(bar, { src: 'union/chat_input_bg.png', slice: '20,20,20,20', x: 18, y: 16, width: 436, height: 54 });
    this.input = input(ground, { x: 16, width: 404, height: 50, look: 'paper', limit: longest });
    this.btnFace = button(bar, { skin: 'chat/face_icon.png', x: 466, y: 14 });
    this.btnSend = button(bar, { look: 'yellow', text: t('发言'), x: 536, y: 10, width: 168, height: 66 });
  }

  setInfo({ player, list }: FriendChatGroup, toNewest: boolean): void {
    this.titleTxt.text = player.playername;
    this.input.prompt = t('对xx说', [player.playername]);
    this.messages.clear();
    for (const chat of list) new (chatCells[chat.type] ?? FriendChatElement)(this.messages, chat);
    if (toNewest) timers.later(this, this.showNewest);
  }

  setFace(faces: ExpressionVo[]): void {
    this.faces.clear();
    for (const face of faces) {
      const cell = new FriendFaceElement(this.faces, face);
      cell.on('tap', () => this.emit('.friend.face.select', face));
    }
    this.faces.x = Math.max(0, (682 - this.faces.width) / 2);
    this.hideChat();
  }

  setHead({ chatList }: FriendList): void {
    this.heads.items = chatList;
  }

  selectHead(uid: number): void {
    this.chosen = uid;
    this.heads.refresh();
  }

  /** Opens the emotes; the next tap anywhere closes them. */
  showChat(): void {
    if (this.faceBar.visible) return;
    this.faceBar.visible = true;
    for (const cell of this.faces.children) (cell as FriendFaceElement).play();
    stage.on('tap', this.hideChat, this);
  }

  hideChat(): void {
    stage.off('tap', this.hideChat, this);
    this.faceBar.visible = false;
    for (const cell of this.faces.children) (cell as FriendFaceElement).stop();
  }

  private showNewest(): void {
    this.talk.offset = this.talk.end;
  }
}
