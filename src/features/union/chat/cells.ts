/*
 * Turns a chat message into the node that shows it. `createChatElement` picks a class by the
 * message's type and subtype, and that class draws itself in its constructor and sets its own
 * height, by which the messages are stacked. Taps on pictures and buttons are emitted on `target`
 * along with the message, and whoever owns the target decides what follows. Private messages alone
 * change after they are drawn, through `refreshChat`.
 */
import { avatarIcon, chatDice, chatTime, htmlTransform, SharedLineUpCard, speechBubble, UseFaceElement } from '../../../common';
import { button, label, markup, Node, picture, row, type Touch } from '../../../engine';
import { app } from '../../../framework';
import { SendType } from '../../../model';
import { FightTypeEnum, roomInvitation, UnionChatType } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { iconButton } from '../cells';
import type { UnionChatVo } from '../model/chat';

const cardWidth = 680;
const headSize = 100;
/**
 * The member's picture stands 10 from the edge and is 100 wide, which leaves a gap of 10 before
 * the content.
 */
const contentLeft = 120;
/**
 * Where a member's words begin, below the line with name, office and time.
 */
const top = 30;

/** A message. Events go to `target`. */
export class UnionChatElement extends Node {
  constructor(
    parent: Node,
    protected readonly vo: UnionChatVo,
    protected readonly target: Node,
  ) {
    super(parent, { width: app.StageWidth });
  }

  /** Redraws what may have changed since the message was drawn. */
  refreshChat(): void {}
}

/**
 * Subclasses pass these on unchanged, which lets a single `new` in `createChatElement` build them
 * all. A subclass with other parameters would not fit the table.
 */
type Arguments = ConstructorParameters<typeof UnionChatElement>;
type Cell = new (...args: Arguments) => UnionChatElement;

/** A message of unknown type shows only its time stamp. */
class UnknownChatElement extends UnionChatElement {
  constructor(...args: Arguments) {
    super(...args);
    this.height = 24;
    label(this, { look: 'small', text: chatTime(this.vo.time), centerX: 0 });
  }
}

/** A member's message, on the same side as the member's picture. */
abstract class MemberChatElement extends UnionChatElement {
  /**
   * The base constructor has stored `vo` by the time these fields are initialised. `side` is the
   * same distance from the right edge for the player's own messages and from the left for others.
   */
  protected readonly isOwn = this.vo.sendtype === SendType.own;
  protected readonly side = this.isOwn ? { right: contentLeft } : { x: contentLeft };

  constructor(...args: Arguments) {
    super(...args);
    const { vo, isOwn } = this;
    const head = picture(this, { src: avatarIcon(vo.photo), width: headSize, height: headSize, fit: 'grow' });
    head.set(isOwn ? { right: 10 } : { x: 10 });
    head.on('tap', (touch: Touch) => {
      // The tap leads the panel to show its menu and to listen for a tap on the stage that hides
      // it. Were this tap to travel on to the stage, the menu could close as it opens.
      touch.stop();
      // The middle of the picture's lower edge, (50, 100), in stage coordinates, since the panel
      // places the menu in its own space.
      this.target.emit('.union.select.player', vo, head.toStage(headSize / 2, headSize));
    });
    const line = row(this, { space: 10, align: 'middle', ...this.side });
    label(line, { look: 'amount', size: 20, text: isOwn ? t('我') : vo.playername });
    const color = ColorEnum.getColorByOfficePosit(vo.unionposition);
    label(line, { look: 'small', text: t(`officce_posit_${vo.unionposition}`), color });
    label(line, { look: 'small', size: 15, text: chatTime(vo.time) });
  }
}

class NormalChatElement extends MemberChatElement {
  constructor(...args: Arguments) {
    super(...args);
    const { content, unionposition } = this.vo;
    const bubble = speechBubble(this, content, { src: `union/chat_bg_${unionposition}.png`, y: top, ...this.side });
    // A short message must still make room for the picture: a bubble 50 high gives max(100, 80) =
    // 100, one 120 high gives 150.
    this.height = Math.max(headSize, top + bubble.height);
  }
}

class FaceChatElement extends MemberChatElement {
  constructor(...args: Arguments) {
    super(...args);
    const { face } = this.vo;
    this.height = 146;
    // Without a `face` the cell keeps its height and shows just the member's line.
    if (face) new UseFaceElement(this, face, { x: this.isOwn ? this.width - 238 : 124, y: top + 34 });
  }
}

class SystemChatElement extends UnionChatElement {
  constructor(...args: Arguments) {
    super(...args);
    this.height = 56;
    const banner = picture(this, { src: `union/sys_msg_${this.vo.subtype}.png`, width: cardWidth, height: 48, centerX: 0, y: 4 });
    const text = htmlTransform(this.vo.content);
    const words = markup(banner, { look: 'amount', size: 20, text, width: cardWidth, height: 46 });
    // The banner has a fixed height, so a long notice is shrunk to fit instead of making the cell
    // taller.
    words.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
  }
}

/** The ground of private messages and room invitations, with a title that names a player. */
function card(parent: Node, title: string, name: string, look: 0 | 1): Node {
  // No height is set here, because it depends on what the caller puts on the card. `refreshChat`
  // and `drawRoom` set it.
  const ground = picture(parent, { src: `union/prim_chat_${look}.png`, slice: '28,28,32,28', width: cardWidth, centerX: 0 });
  const band = picture(ground, { src: 'library/info_griry_bg.png', slice: '14,14,14,14', x: 10, y: 10, width: cardWidth - 20 });
  band.height = 46;
  const text = Locale.getHtmlString(title, [ColorEnum.COLOR_YELLOW_TEXT, name]);
  const words = markup(band, { look: 'amount', size: 20, text, width: cardWidth - 20, height: 46 });
  words.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
  return ground;
}

class PrivateChatElement extends UnionChatElement {
  private readonly ground: Node;
  private readonly btnRoom: Node;
  /**
   * Where the wrapped text ends. It is measured once, as the words stay the same, and both heights
   * in `refreshChat` are derived from it.
   */
  private readonly textEnd: number;

  constructor(...args: Arguments) {
    super(...args);
    const { vo } = this;
    const isOwn = vo.sendtype === SendType.own;
    // The title names the other side: the receiver on the player's own message, the sender on one
    // that came in.
    this.ground = isOwn ? card(this, '我对别人说', vo.toplayername, 0) : card(this, '别人对我说', vo.playername, 1);
    const words = label(this.ground, { look: 'paper', text: vo.content, x: 20, y: 68, width: cardWidth - 40, wrap: true });
    this.textEnd = words.y + words.textHeight;
    this.btnRoom = iconButton(this.ground, {
      look: 'green-small',
      icon: 'union/icon_room.png',
      text: t('开私房'),
      x: 20,
      y: this.textEnd + 10,
      width: 170,
      onTap: () => this.target.emit('.union.chat.private.room', vo),
    });
    label(this.ground, { look: 'paperSmall', size: 16, text: chatTime(vo.time), right: 20, bottom: 14 });
    // Has to come after the button, the ground and `textEnd` are set, which is also why the base
    // constructor cannot do it for all cells.
    this.refreshChat();
  }

  /** Only the newest private message of a sender has the room button. */
  override refreshChat(): void {
    this.btnRoom.visible = this.vo.islast;
    // With text ending at 108, the card is 184 high with the button, which starts at 118, and 148
    // without it. The cell takes the same height, so the messages below move up when the button
    // goes.
    this.height = this.ground.height = this.textEnd + (this.vo.islast ? 76 : 40);
  }
}

/** Invites to a room. `drawRoom` takes the keys of the titles for a duel and for a co-op battle. */
abstract class RoomChatElement extends UnionChatElement {
  /**
   * Subclasses call this from their own constructors and put their buttons on the returned ground.
   * A room type other than `PVE_FIGHT` gets the title for a duel.
   */
  protected drawRoom(battle: string, coop: string): Node {
    const { playername, roomtype, userdice } = this.vo;
    const ground = card(this, roomtype === FightTypeEnum.PVE_FIGHT ? coop : battle, playername, 1);
    chatDice(ground, userdice, { y: 76 });
    this.height = ground.height = 252;
    return ground;
  }

  /**
   * The options that both kinds of invitation share for the button that joins; each adds its own
   * text. The button is disabled on the player's own invitation, which is meant for others.
   */
  protected get joining() {
    const onTap = () => this.target.emit('.union.join.room', this.vo);
    return {
      look: 'green-small',
      right: 20,
      bottom: 18,
      width: 170,
      disabled: this.vo.sendtype === SendType.own,
      onTap,
    } as const;
  }
}

class PrivateRoomChatElement extends RoomChatElement {
  constructor(...args: Arguments) {
    super(...args);
    const ground = this.drawRoom('私聊对战邀请', '私聊协同邀请');
    const refuse = () => this.target.emit('.union.cancel.room', this.vo);
    // The joining button reaches from 20 to 190 off the right edge, so 206 leaves a gap of 16
    // between the two.
    button(ground, { look: 'red-small', text: t('拒绝'), right: 206, bottom: 18, width: 170, onTap: refuse });
    button(ground, { ...this.joining, text: t('同意') });
  }
}

class NormalRoomChatElement extends RoomChatElement {
  constructor(...args: Arguments) {
    super(...args);
    button(this.drawRoom('群聊对战邀请', '群聊协同邀请'), { ...this.joining, text: t('加入房间') });
  }
}

class ShareGroupChatElement extends UnionChatElement {
  constructor(...args: Arguments) {
    super(...args);
    new SharedLineUpCard(this, this.vo, this.vo.time);
    this.height = 245;
  }
}

/** How each type of message looks: usually, and as an invitation. */
const cells: Record<number, [Cell, Cell?] | undefined> = {
  [UnionChatType.text]: [NormalChatElement, NormalRoomChatElement],
  [UnionChatType.system]: [SystemChatElement],
  [UnionChatType.private]: [PrivateChatElement, PrivateRoomChatElement],
  [UnionChatType.face]: [FaceChatElement],
  [UnionChatType.lineUp]: [ShareGroupChatElement],
};

export function createChatElement(parent: Node, vo: UnionChatVo, target: Node): UnionChatElement {
  // A type that is not in the table still gets a cell, so one such message does not stop the rest
  // from being drawn.
  const [usual, invitation] = cells[vo.type] ?? [UnknownChatElement];
  // A text message with the subtype `roomInvitation` becomes a `NormalRoomChatElement`. A system
  // message with that subtype stays a `SystemChatElement`, because its entry has no second class.
  return new ((vo.subtype === roomInvitation && invitation) || usual)(parent, vo, target);
}
