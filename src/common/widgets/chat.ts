/*
 * Supplies the parts of a chat: bubbles, rows of dice, cards for shared line-ups, and an input
 * line with a bar of emotes. The functions and the card build their content once from the data
 * they are given. The input line owns the emote bar and opens it, while the bar closes itself
 * through a listener on the stage. Sending and choosing an emote are only announced as events;
 * acting on them is up to the owner.
 */
import { button, input, label, markup, Node, type NodeOptions, type Picture, picture, row, scroll, stage } from '../../engine';
import { DiceEntity } from '../../model';
import type { Message } from '../../protocol';
import { ColorEnum, type ExpressionVo, Locale, t } from '../../tables';
import { changeTimeToDateFormat } from '../format';
import { DiceIcon } from '../items/diceIcons';
import { FaceCell } from './faces';

export const chatTime = (time: number): string => changeTimeToDateFormat(time, 'YYYY/MM/dd hh:mm:ss');

/** The dice that somebody shows in a chat; a tap explains one. */
export function chatDice(parent: Node, dice: Message<'Userdicechat'>[], options: NodeOptions & { space?: number }): Node {
  // The options come last, so a caller can replace the spacing and the centring.
  const cells = row(parent, { space: 25, centerX: 0, ...options });
  for (const { diceid, level, awaken: awakennum } of dice) {
    const icon = new DiceIcon(cells);
    icon.setInfo(new DiceEntity({ diceid, level, awakennum }));
    icon.showTip = true;
  }
  return cells;
}

const longestLine = 474;

/** A chat message in a bubble that is as large as its text. */
export function speechBubble(parent: Node, text: string, options: NodeOptions & { src: string }): Picture {
  const bubble = picture(parent, { slice: '28,28,32,28', ...options });
  const words = label(bubble, { look: 'paper', text, x: 24, y: 20, leading: 2 });
  // Wrapping is switched on only for a text that is too wide, so short ones keep their natural
  // width. The bubble is measured afterwards, when the height includes the extra lines. A full
  // line of 474 gives a width of 524; a text of 30 would give 80 and is raised to the minimum of
  // 90.
  if (words.textWidth > longestLine) {
    words.wrap = true;
    words.width = longestLine;
  }
  bubble.resize(Math.max(words.textWidth + 50, 90), words.textHeight + 44);
  return bubble;
}

interface SharedLineUp {
  playername: string;
  /** The line-up's name. */
  content: string;
  userdice: Message<'Userdicechat'>[];
}

/** A line-up that somebody shows to others. */
export class SharedLineUpCard extends Node {
  constructor(parent: Node, { playername, content, userdice }: SharedLineUp, time: number) {
    super(parent, { width: 685, height: 230, centerX: 0 });
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width: 685, height: 230 });
    const text = Locale.getHtmlString('玩家分享阵容', [ColorEnum.COLOR_GREEN_TEXT, playername, content]);
    // The width of 637 leaves 24 free on both sides of the card.
    markup(this, { look: 'amount', text, x: 24, y: 20, width: 637, align: 'center', overflow: 'shrink' });
    chatDice(this, userdice, { y: 74 });
    label(this, { look: 'small', size: 16, text: chatTime(time), right: 30, bottom: 18 });
  }
}

/**
 * Drops the cell's background and lets the bar start and stop the face from outside.
 */
class FaceButton extends FaceCell {
  constructor(parent: Node) {
    super(parent);
    this.bg.visible = false;
  }

  play(): void {
    this.face.play();
  }
  stop(): void {
    this.rest();
  }
}

const barWidth = 710;

/** The emotes that the player may send. They move only while the bar is open. Emits '.select' with the chosen one. */
export class FaceBar extends Node {
  private readonly faces;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { width: barWidth, height: 150, centerX: 0, visible: false, ...options });
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width: barWidth, height: 150 });
    const strip = scroll(this, { x: 14, width: barWidth - 28, height: 150, horizontal: true });
    this.faces = row(strip.content, { y: 42, space: 10 });
  }

  setInfo(faces: ExpressionVo[]): void {
    this.faces.clear();
    for (const face of faces) {
      const cell = new FaceButton(this.faces);
      cell.setInfo(face);
      cell.on('tap', () => this.emit('.select', face));
    }
    // Centres a row that is narrower than the visible 682: one of 400 starts at x = 141. A longer
    // row starts at 0 and is scrolled. The width is final only after all cells have been added.
    this.faces.x = Math.max(0, (barWidth - 28 - this.faces.width) / 2);
    // Closes an open bar and puts the new cells to rest, as they may move only while it is open.
    this.hide();
  }

  /** The next tap anywhere closes the bar. */
  show(): void {
    // A bar that is already open neither restarts its faces nor registers the stage listener
    // again.
    if (this.visible) return;
    this.visible = true;
    for (const cell of this.faces.children) (cell as FaceButton).play();
    stage.on('tap', this.hide, this);
  }

  /**
   * Also runs while the bar is closed, from `setInfo`. The listener must go, or every later tap on
   * the stage would end up here.
   */
  hide(): void {
    stage.off('tap', this.hide, this);
    this.visible = false;
    for (const cell of this.faces.children) (cell as FaceButton).stop();
  }
}

export const chatBarHeight = 92;
const longestText = 60;

/** The input line at the lower end of a chat, with the emotes above it. Emits '.send'. */
export class ChatBar extends Node {
  /**
   * These fields are created as soon as the base constructor returns, before the rest of the
   * constructor runs. The width is not at hand here, so the constructor sets the widths below.
   */
  private readonly ground = picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', height: chatBarHeight });
  private readonly field = picture(this, { src: 'union/chat_input_bg.png', slice: '20,20,20,20', x: 18, y: 16, height: 54 });
  readonly input = input(this.field, { x: 16, height: 50, look: 'paper', limit: longestText, prompt: t('请输入聊天内容') });
  /**
   * The offset equals the emote bar's height, so it ends where the input line begins.
   */
  readonly faces = new FaceBar(this, { y: -150 });

  constructor(parent: Node, { width = parent.width, ...options }: NodeOptions = {}) {
    super(parent, { bottom: 0, ...options, width, height: chatBarHeight });
    // For a width of 750 the field covers 18 to 484 and the input is 434 wide, 16 in from either
    // end of it. The emote button starts at 496, and the send button covers 566 to 734.
    this.ground.width = width;
    this.field.width = width - 284;
    this.input.width = width - 316;
    // Shared by the input's submit and the send button. The event carries no text, so the owner
    // reads `input`, which is not emptied here.
    const send = () => this.emit('.send');
    this.input.on('submit', send);
    button(this, { skin: 'chat/face_icon.png', name: 'btnFace', x: width - 254, y: 14, onTap: () => this.faces.show() });
    button(this, {
      look: 'yellow',
      text: t('发言'),
      name: 'btnSend',
      x: width - 184,
      y: 10,
      width: 168,
      height: 66,
      onTap: send,
    });
  }
}
