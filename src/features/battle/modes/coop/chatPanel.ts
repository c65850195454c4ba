/*
 * Builds the chat window of the co-op battle. The window is created hidden and without a parent,
 * and whoever owns it must add it to a layer and destroy it. Each update rebuilds the whole list
 * from the fight data, so the window keeps no messages of its own. The input field and the send
 * button are public because their handlers are attached from outside.
 */
import { changeTimeToDateFormat } from '../../../../common';
import { button, column, input, label, Node, picture, row, scroll } from '../../../../engine';
import { app } from '../../../../framework';
import { DataBase, t } from '../../../../tables';
import type { FightChatVo, PVPFightData } from '../../model/fightData';

const rowWidth = 640;
const avatarSize = 110;
/**
 * Indexed by `sendtype`. Entry 0 puts the avatar on the right (640 - 110 - 5 = 525) and the bubble
 * at 5, with its arrow at the right edge; entry 1 is the reverse, with the arrow at -18 sticking
 * out to the left.
 */
const sides = [
  { icon: rowWidth - avatarSize - 5, bubble: rowWidth - avatarSize - 525, arrow: 490, time: 35 },
  { icon: 5, bubble: 130, arrow: -18, time: 135 },
];

/** A message beside its sender's avatar. */
class PVENormalChatElement extends Node {
  constructor(parent: Node, { sendtype, photo, content, time }: FightChatVo) {
    super(parent, { width: rowWidth });
    const { icon, bubble, arrow, time: timeX } = sides[sendtype];
    picture(this, {
      src: DataBase.getElementById('photo', photo)?.iconUrl,
      x: icon,
      width: avatarSize,
      height: avatarSize,
      fit: 'inside',
    });
    const chatbg = picture(this, { src: `friend/chat_bg_${sendtype}.png`, slice: '30,30,30,30', x: bubble, y: 18, width: 492 });
    const text = label(chatbg, { text: content, look: 'paper', size: 21, x: 30, y: 27, width: 432, wrap: true, leading: 10 });
    // The text starts at 27, so 57 leaves 30 below it. The height can be set only once the wrapped
    // text has been measured.
    chatbg.height = text.textHeight + 57;
    picture(chatbg, { src: `friend/chat_arrow_${sendtype}.png`, x: arrow, y: 30 });
    label(this, { look: 'small', text: changeTimeToDateFormat(time, 'YYYY/MM/dd hh:mm:ss'), x: timeX, y: -10 });
    // The bubble starts at 18, so text 20 high gives 18 + 77 = 95, and the row still takes the
    // avatar's 110.
    this.height = Math.max(chatbg.y + chatbg.height, avatarSize);
  }
}

/** The partners' chat. It is kept up to date while hidden, and closes with a tap beside it. */
export class PVEChatPanel extends Node {
  private readonly bg = picture(this, { src: 'fight/chat_bg.png', slice: '70,70,70,70', width: 730, height: 941, x: -5 });
  private readonly panel = scroll(this.bg, { x: 45, y: 50, width: rowWidth, height: 781 });
  private readonly bottombg = picture(this.bg, { src: 'fight/chat_bottom_bg.png', slice: '70,70,70,70', width: 730, bottom: 0 });
  private readonly inputBg = picture(this.bottombg, { src: 'union/chat_input_bg.png', slice: '20,20,20,20', x: 46, y: 60 });
  readonly inputTxt = input(this.inputBg, {
    look: 'paper',
    size: 25,
    x: 10,
    width: 447,
    height: 51,
    prompt: t('请输入聊天内容'),
    limit: 50,
  });
  readonly btnSend = button(this.bottombg, { look: 'yellow-small', x: 538, y: 63, width: 142 });

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, visible: false, touchable: true });
    this.inputBg.resize(467, 51);
    const caption = row(this.btnSend, { centerX: 0, centerY: -2, space: 8, align: 'middle' });
    picture(caption, { src: 'union/icon_send.png' });
    label(caption, { look: 'caption', size: 21, text: t('发言') });
    this.bg.y = 268 + app.posMove;
    this.on('tap', ({ target }) => {
      // Taps inside the window arrive here too, so the target decides; without this check, a tap
      // on the input field would close the chat.
      if (!this.bg.contains(target)) this.visible = false;
    });
  }

  setInfo({ chatList }: PVPFightData): void {
    const { panel } = this;
    // Without clearing, each call would add the whole chat once more below the old one.
    panel.content.clear();
    const vbox = column(panel.content, { y: 10, space: 30 });
    for (const line of chatList) new PVENormalChatElement(vbox, line);
    panel.offset = panel.end;
  }
}
