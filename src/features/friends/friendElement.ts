/*
 * Shows one friend as a row: presence, bond, status line and the buttons for hearts and chat.
 * `show` fills the row from a friend and remembers that friend; a tap on the row or one of its
 * parts then emits an event on the page with the remembered friend. The row sends no command
 * itself, so whoever listens on the page decides what a tap does.
 */
import { durationInOneUnit, setComponentRed } from '../../common';
import { button, label, type Node, picture, type Row, type Touch } from '../../engine';
import { friendList, type PlayerVo } from '../../model';
import { HeartState, Presence } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { PlayerRow } from './playerRow';
import { StatusLine, statusOf } from './statusText';

const green = ColorEnum.COLOR_GREEN_TEXT;
const maxBondLevel = 3;

/** How full the heart of a bond is, 0 to 4, on its way to the next level. */
export function bondStep({ friendliness, friendlv }: Pick<PlayerVo, 'friendliness' | 'friendlv'>, levels: number[]): number {
  // Below level 3 the goal is the entry at the friend's level, and from there on the last entry.
  // With levels [0, 50, 150], level 1 aims at 50 and level 3 at 150. A missing entry makes the
  // result NaN, which exceeds no threshold and so ends in step 0.
  const part = friendliness / (friendlv < maxBondLevel ? levels[friendlv] : levels[levels.length - 1]);
  // Counts the thresholds strictly exceeded: 13 / 50 = 0.26 passes only 0.24 and gives 1, while 12
  // / 50 equals 0.24 and gives 0.
  return [0.24, 0.49, 0.69, 0.98].filter((step) => part > step).length;
}

const presenceTexts: Record<number, string> = { [Presence.online]: '在线', [Presence.inBattle]: '战斗中' };

/** The row of a friend. It emits its taps on the page. */
export class FriendElement extends PlayerRow implements Row<PlayerVo> {
  private friend: PlayerVo | undefined;
  private readonly presenceTxt = label(this, { look: 'small', x: 6, y: 98, width: 100, align: 'center', overflow: 'shrink' });
  private readonly bond = picture(this.card.line, { width: 44, height: 44, touchable: true });
  private readonly bondTxt = label(this.bond, { look: 'small', width: 44, height: 40, align: 'center', valign: 'middle' });
  private readonly statusLine = new StatusLine(this, { x: 110, y: 94, width: 360, height: 32 });

  private readonly btnGet = this.addButton('.friend.get.heart', 478);
  private readonly btnSend = this.addButton('.friend.send.heart', 552);
  private readonly btnChat = this.addButton('.friend.check.chat', 626);

  constructor(
    parent: Node,
    private readonly page: Node,
  ) {
    super(parent, { width: 704, height: 134 });
    this.btnChat.skin = 'friend/chat_icon.png';
    this.emitOnTap(this.bond, '.friend.click.heart');
    this.emitOnTap(this, '.player.select.player');
  }

  show(friend: PlayerVo, index: number): void {
    this.friend = friend;
    const { online, loginstate, getstate } = friend;
    const isUnread = friend.hasUnread;
    // Runs before the skins below are set, so that theirs are the last word. An unread message
    // outranks being offline.
    this.showPlayer(friend, index);
    if (isUnread) this.bg.src = 'friend/chat_message_bg.png';
    else if (!online) this.bg.src = 'friend/offline_bg.png';
    this.card.standing.plateSkin = online || isUnread ? 'union/round_bg.png' : 'friend/offline_round_bg.png';
    // The time offline is cut down to whole units of a thousand before it is formatted, so 90500
    // becomes 90.
    this.presenceTxt.text = online
      ? t(presenceTexts[loginstate])
      : t('离线时间', [durationInOneUnit(Math.floor(friend.Offlinetime / 1000))]);
    this.presenceTxt.color = online ? green : ColorEnum.COLOR_WHITE;
    this.bond.src = `friend/friendly_${bondStep(friend, friendList.friendlvs)}.png`;
    this.bondTxt.text = friend.friendlv;
    this.statusLine.show(online ? statusOf(friend.onlinemsg) : { icon: 'friend/off_line.png', text: t('离线请留言') });
    this.btnSend.skin = friend.givingstate === 0 ? 'friend/send_heart.png' : 'friend/has_send_heart.png';
    this.btnGet.visible = getstate !== HeartState.none;
    this.btnGet.skin = getstate === HeartState.collected ? 'friend/has_get_heart.png' : 'friend/get_heart.png';
    setComponentRed(this.btnChat, isUnread, 0.8);
  }

  private addButton(event: string, x: number) {
    const one = button(this, { x, y: 46, width: 62, height: 62 });
    this.emitOnTap(one, event);
    return one;
  }

  private emitOnTap(part: Node, event: string): void {
    part.on('tap', (touch: Touch) => {
      // The parts lie inside the row, which listens for taps too; without the stop, a tap on a
      // button would also select the player.
      touch.stop();
      // The friend is read at the time of the tap, so a row that is filled again emits the friend
      // it shows now.
      this.page.emit(event, this.friend);
    });
  }
}
