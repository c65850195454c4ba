/*
 * Draws the emotes and phrases of the battle chat, both the panel to choose from and the bubbles
 * that appear for a side. A tap in the panel only emits '.fight.chat.select' with the id on the
 * field; it neither opens a bubble nor hides the panel. The bubbles are independent of the panel
 * and destroy themselves after three seconds.
 */
import { column, label, type Movie, movie, Node, type Picture, picture, row, timers, tween } from '../../../engine';
import { FightTypeEnum, Owner, PhraseType } from '../../../protocol';
import { DataBase, type ExpressionVo } from '../../../tables';
import type { PVPFightData } from '../model/fightData';
import type { SideNumber } from '../viewInterfaces';
import type { Field } from './field';

const facesPerRow = 5;
const wordsPerRow = 4;
const faceTime = 3000;
const wordTime = 3000;

/**
 * Cuts a list into rows, the last one possibly shorter: 7 items at 5 a row give 5 and 2. An empty
 * list gives no rows.
 */
const inRows = <T>(list: readonly T[], length: number): T[][] =>
  Array.from({ length: Math.ceil(list.length / length) }, (_, i) => list.slice(i * length, (i + 1) * length));

/** An emote in its bubble; the face reaches out of it. */
class FaceBubble extends Node {
  protected readonly face: Movie;

  constructor(parent: Node, vo: ExpressionVo | undefined, isPlaying: boolean) {
    super(parent, { width: 122, height: 95 });
    picture(this, { src: 'diceres/face_bg.png', slice: '30,30,30,30', width: 122, height: 95 });
    this.face = movie(this, { atlas: vo?.aniUrl, interval: vo?.time, x: -13, y: -52, playing: isPlaying });
  }
}

/** An emote to choose. */
export class ChatElement extends FaceBubble {
  /**
   * The face is built at rest, and moves only between showFace and hideFace.
   */
  constructor(parent: Node, field: Field, id: number) {
    super(parent, DataBase.getElementById('expression', id), false);
    this.on('tap', () => field.emit('.fight.chat.select', id));
  }

  showFace(): void {
    this.face.play();
  }
  hideFace(): void {
    this.face.stop();
  }
}

/** A phrase on its paper. */
function phrase(parent: Node, vo: ExpressionVo, width: number, height: number, size: number): Picture {
  const paper = picture(parent, { src: 'fight/chat_word_bg.png', slice: '20,22,20,22', width, height });
  // The size is an upper limit, since text too long for the paper is shrunk to fit.
  const style = { size, look: 'paper', align: 'center', valign: 'middle', overflow: 'shrink' } as const;
  label(paper, { text: vo.eminfo, x: 9, y: 3, width: width - 18, height: height - 9, ...style });
  return paper;
}

/** A bubble that shows a side's emote for a while. */
export class ChatGrid extends FaceBubble {
  constructor(parent: Node, vo: ExpressionVo, type: SideNumber) {
    super(parent, vo, true);
    // The player's own bubble points down from its lower edge, the other side's points up from its
    // top.
    const arrow = type === Owner.self ? { src: 'fight/arrow_down.png', y: 85 } : { src: 'fight/arrow_up.png', y: -19 };
    picture(this, { ...arrow, centerX: 0, under: type === Owner.oppo });
    timers.once(faceTime, this, this.destroy);
  }
}

/** The same for a phrase. It swells twice to be noticed. */
export class WordChatGrid extends Node {
  constructor(parent: Node, vo: ExpressionVo, type: SideNumber) {
    super(parent, { width: 170, height: 60 });
    const paper = phrase(this, vo, 170, 60, 22);
    const arrow = type === Owner.self ? { src: 'fight/word_arrow_down.png', y: 55 } : { src: 'fight/word_arrow_up.png', y: -17 };
    picture(paper, { ...arrow, centerX: 0 });
    // Half of 170 by 60, so that the paper swells around its middle and not from a corner.
    paper.origin.set(85, 30);
    tween(paper).to({ scale: 1.3 }, 500).to({ scale: 1 }, 500).repeat(2);
    timers.once(wordTime, this, this.destroy);
  }
}

/** The emotes and phrases that the player can send, over the chat button. */
export class ChatPicker extends Node {
  private readonly faces: ChatElement[] = [];

  constructor(parent: Node, field: Field, { chatArr, fighttype }: PVPFightData) {
    super(parent, { visible: false });
    // Made first so that it lies behind the rows; its final size is known only once they are
    // filled.
    const ground = picture(this, { src: 'fight/chat_content_bg.png', slice: '10,10,13,10' });
    const chatbox = column(this, { x: 10, y: 10, space: 10 });
    for (const ids of inRows(chatArr, facesPerRow)) {
      const line = row(chatbox, { space: 10 });
      this.faces.push(...ids.map((id) => new ChatElement(line, field, id)));
    }
    // The emote rows must be in place before this, because their height decides where the phrases
    // begin.
    const chatwordBox = column(this, { y: chatbox.y + chatbox.height + 14, space: 8 });
    for (const words of inRows(
      DataBase.getChatWordsByType(fighttype === FightTypeEnum.PVE_FIGHT ? PhraseType.coop : PhraseType.duel),
      wordsPerRow,
    )) {
      const line = row(chatwordBox, { space: 6 });
      for (const word of words) {
        const paper = phrase(line, word, 158, 58, 20);
        paper.on('tap', () => field.emit('.fight.chat.select', word.id));
      }
    }
    // Full rows of both kinds are equally wide: 5 * 122 + 4 * 10 and 4 * 158 + 3 * 6 are both 650,
    // which makes the panel 670. With shorter rows the wider box decides.
    this.resize(Math.max(chatbox.width, chatwordBox.width) + 20, chatwordBox.y + chatwordBox.height + 14);
    ground.resize(this.width, this.height);
    // Centres the phrases, which needs the final width from the resize above.
    chatwordBox.x = (this.width - chatwordBox.width) / 2;
  }

  /**
   * Stops the faces along with hiding the panel, so that they don't go on playing unseen.
   */
  show(isOn: boolean): void {
    this.visible = isOn;
    for (const face of this.faces) {
      if (isOn) face.showFace();
      else face.hideFace();
    }
  }
}
