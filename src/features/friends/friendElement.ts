import { avatarIcon, changeSecondToDateString2, levelBadge, rankIcon, setComponentRed } from '../../common';
import { button, label, Node, picture, type Row, row, type Touch } from '../../engine';
import { friendList, type PlayerVo } from '../../model';
import { ColorEnum, t } from '../../tables';
import { MoodLine, moodOf } from './mood';

const green = ColorEnum.COLOR_GREEN_TEXT;
const topBond = 3;

/** How full the heart of a bond is, 0 to 4, on its way to the next level. */
export function bondStep({ friendliness, friendlv }: Pick<PlayerVo, 'friendliness' | 'friendlv'>, levels: number[]): number {
  const part = friendliness / (friendlv < topBond ? levels[friendlv] : levels[levels.length - 1]);
  return [0.24, 0.49, 0.69, 0.98].filter((step) => part > step).length;
}

/** What the heart button of a friend looks like who gave none, gave one, or whose heart is taken. */
const received: Record<number, string> = { 2: 'friend/has_get_heart.png' };

const presence: Record<number, string> = { 1: '在线', 2: '战斗中' };

/** A friend. What is pressed is told on the page. */
export class FriendElement extends Node implements Row<PlayerVo> {
  private friend: PlayerVo | undefined;
  private readonly bg = picture(this, { slice: '14,14,14,14', width: 704, height: 107 });
  private readonly head = picture(this, { x: 16, y: 8, width: 72, height: 72, fit: 'grow' });
  private readonly presenceTxt = label(this, { look: 'small', size: 17, x: 4, y: 81, width: 98, align: 'center' });

  private readonly line = row(this, { x: 106, y: 4, height: 40, space: 6, align: 'middle' });
  private readonly nameTxt = label(this.line, { look: 'amount', size: 23 });
  private readonly serverTxt = label(this.line, { look: 'small', color: green });
  private readonly bond = picture(this.line, { width: 40, height: 40, touchable: true });
  private readonly bondTxt = label(this.bond, { look: 'small', width: 40, height: 36, align: 'center', valign: 'middle' });

  private readonly pill = picture(this, { slice: '0,16,0,16', x: 112, y: 45, width: 104, height: 28 });
  private readonly trophyTxt = label(this.pill, { look: 'small', x: 30, width: 66, height: 26, valign: 'middle' });
  private readonly levelTxt = levelBadge(this, { x: 226, y: 41, size: 36 });
  private readonly rankImg = picture(this, { x: 268, y: 40, width: 42, height: 38, fit: 'inside' });
  private readonly mood = new MoodLine(this, { x: 108, y: 74, width: 360, height: 30 });

  private readonly btnGet = this.control('.friend.get.heart', 492);
  private readonly btnSend = this.control('.friend.send.heart', 562);
  private readonly btnChat = this.control('.friend.check.chat', 632);

  constructor(
    parent: Node,
    private readonly page: Node,
  ) {
    super(parent, { width: 704, height: 107 });
    picture(this.pill, { src: 'library/icon_cup.png', x: -4, y: -3, width: 32, height: 32, fit: 'inside' });
    this.btnChat.skin = 'friend/chat_icon.png';
    this.tell(this.bond, '.friend.click.heart');
    this.tell(this, '.player.select.player');
  }

  show(friend: PlayerVo, index: number): void {
    this.friend = friend;
    const { online, loginstate, getstate } = friend;
    const isUnread = friend.chatstate === 1;
    this.bg.src = isUnread
      ? 'friend/chat_message_bg.png'
      : online
        ? `union/legion_bg_${(index % 2) + 1}.png`
        : 'friend/offline_bg.png';
    this.pill.src = isUnread || online ? 'union/round_bg.png' : 'friend/offline_round_bg.png';
    this.head.src = avatarIcon(friend.avatar);
    this.presenceTxt.text = online
      ? t(presence[loginstate])
      : t('离线时间', [changeSecondToDateString2(Math.floor(friend.Offlinetime / 1000))]);
    this.presenceTxt.color = online ? green : ColorEnum.COLOR_WHITE;
    this.nameTxt.text = friend.playername;
    this.serverTxt.text = `(S${friend.sid})`;
    this.bond.src = `friend/friendly_${bondStep(friend, friendList.friendlvs)}.png`;
    this.bondTxt.text = friend.friendlv;
    this.trophyTxt.text = friend.trophy;
    this.levelTxt.text = friend.level;
    this.rankImg.src = rankIcon(friend.rank);
    this.mood.show(online ? moodOf(friend.onlinemsg) : { icon: 'friend/off_line.png', text: t('离线请留言') });
    this.btnSend.skin = friend.givingstate === 0 ? 'friend/send_heart.png' : 'friend/has_send_heart.png';
    this.btnGet.visible = getstate !== 0;
    this.btnGet.skin = received[getstate] ?? 'friend/get_heart.png';
    setComponentRed(this.btnChat, isUnread, 0.8);
  }

  private control(event: string, x: number) {
    const one = button(this, { x, y: 24, width: 58, height: 58 });
    this.tell(one, event);
    return one;
  }

  private tell(part: Node, event: string): void {
    part.on('tap', (touch: Touch) => {
      touch.stop();
      this.page.emit(event, this.friend);
    });
  }
}
