/*
 * Lays out the friends page and displays what it is handed, without sending any command. The
 * worker fills it through `setBaseInfo`, `setInfo` and `setTip`, and listens to its public
 * controls and to the events that the rows emit on the page. The ordinary content lives in
 * `container`, while the chat is a sibling that takes its place, so the two are shown in turn. The
 * status menu exists only while it is open.
 */
import { BaseScenePanel, EmptyNote, progressBar, setComponentRed } from '../../common';
import { box, button, checkBox, list, markup, picture, stage } from '../../engine';
import type { FriendList, PlayerVo, UserInfo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';
import { FriendChatPanel } from './chat/chatPanel';
import { FriendChest } from './friendChest';
import { FriendElement } from './friendElement';
import { PlayerCard } from './playerRow';
import { StateTextMenu, StatusLine, statusOf } from './statusText';

const green = ColorEnum.COLOR_GREEN_TEXT;

/** The page of the friends, with the player's own card and the chest that friends fill. */
export class FriendPanel extends BaseScenePanel {
  private readonly card = picture(this.container, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    x: 8,
    y: 10,
    width: this.width - 16,
    height: 196,
  });
  private readonly own = new PlayerCard(this.card, { x: 24, y: 16, scale: 1.12 });
  readonly btnhelp = button(this.own.line, { skin: 'library/btn_help.png', name: 'btnhelp', width: 40, height: 40 });
  readonly statusbg = picture(this.card, {
    name: 'statusbg',
    src: 'library/rounded_rectangle.png',
    slice: '10,10,10,10',
    x: 24,
    y: 128,
    width: 344,
    height: 42,
    touchable: true,
  });
  private readonly statusLine = new StatusLine(this.statusbg, { x: 6, width: 296, height: 42 });

  readonly chest = new FriendChest(this.card, { x: 540, y: 16 });
  private readonly keyBar = progressBar(this.card, { x: 500, y: 136, width: 180, height: 28 });
  private readonly keyImg = picture(this.card, { x: 468, y: 130, width: 44, height: 44, fit: 'inside' });

  private readonly strip = picture(this.container, {
    src: 'library/substrate.png',
    slice: '20,24,20,24',
    x: 8,
    y: 214,
    width: 704,
    height: 56,
  });
  private readonly countTxt = markup(this.strip, { look: 'caption', x: 20, height: 54, valign: 'middle' });
  readonly selected = checkBox(this.strip, { text: t('屏蔽好友游戏邀请'), textLook: 'caption', y: 8, height: 40, centerX: -16 });
  private readonly giftTxt = markup(this.strip, {
    look: 'caption',
    right: 20,
    width: 220,
    height: 54,
    align: 'right',
    valign: 'middle',
  });

  /**
   * The list begins 8 below the strip (214 + 56 + 8 = 278). At the bottom it leaves 100 above
   * `bH`, enough for the bar, which is 88 high and sits 10 above `bH`.
   */
  private readonly friends = list<PlayerVo>(this.container, {
    x: 8,
    y: 278,
    width: 704,
    height: this.height - 278 - 100 - this.bH,
    space: 10,
    // The page itself is passed along as the target of the row's events.
    row: (parent) => new FriendElement(parent, this),
  });
  private readonly nobody = new EmptyNote(this.container, t('暂无好友'), { visible: false });

  private readonly bar = box(this.container, { width: this.width, height: 88, bottom: this.bH + 10 });
  readonly btnManager = button(this.bar, { look: 'blue', text: t('好友管理'), width: 270, centerX: -150, centerY: 0 });
  readonly btnOnekey = button(this.bar, { look: 'green', text: t('一键赠送和领取'), width: 270, centerX: 150, centerY: 0 });

  private menu: StateTextMenu | undefined;
  /**
   * Made once without a parent and kept for the life of the page; `showChat` and `closeChat` only
   * attach and detach it.
   */
  readonly chat = new FriendChatPanel(this.width, this.height - this.bH);

  constructor(type: number) {
    super(type);
    picture(this.statusbg, { src: 'library/chatarrow.png', right: 12, centerY: 0 });
    // A detached chat is not among the page's children, so it has to be destroyed explicitly.
    this.onDestroy(() => this.chat.destroy());
  }

  setBaseInfo({ photo, playername, serverid, score, level, rank }: UserInfo): void {
    this.own.show({ avatar: photo, playername, sid: serverid, trophy: score, level, rank });
  }

  setInfo({ list, treasure, friendnummax, fightstate, onlinemsg }: FriendList): void {
    const { key, maxnum, getnum, gethavenum } = treasure;
    this.keyImg.src = key.article?.iconUrl ?? '';
    // With 12 keys of 40 the bar stands at 0.3 and reads 12/40.
    this.keyBar.value = key.num / maxnum;
    this.keyBar.text = `${key.num}/${maxnum}`;
    // A negative status falls back to status 0.
    this.statusLine.show(statusOf(Math.max(0, onlinemsg)));
    this.chest.url = treasure.treasure.article?.iconUrl ?? '';
    // `play` begins with a stop, so each new set of data restarts the rocking from upright instead
    // of stacking a second loop.
    if (treasure.enough) this.chest.play();
    else this.chest.stop();
    // Only the number shown is capped: 103 friends with a limit of 100 read as 100, yet the list
    // below still gets all of them.
    const count = Math.min(list.length, friendnummax);
    this.countTxt.text = Locale.getHtmlString('好友上限数', [green, count, friendnummax]) ?? '';
    // Overwrites whatever a tap left in the box, so that it shows the state held in the model.
    this.selected.checked = fightstate === 1;
    this.giftTxt.text = Locale.getHtmlString('今日领取好友礼物', [green, getnum, gethavenum]) ?? '';
    this.nobody.visible = !list.length;
    this.friends.items = list;
  }

  setTip(hasApplications: boolean, hasHearts: boolean): void {
    setComponentRed(this.btnManager, hasApplications);
    setComponentRed(this.btnOnekey, hasHearts);
  }

  /** Opens the status menu below the player's own status; the next tap anywhere closes it. */
  showStatusMenu({ onlinemsg }: FriendList): void {
    // Removes an earlier menu and its stage listener first, so at most one of each exists.
    this.hideStatusMenu();
    const { card, statusbg } = this;
    this.menu = new StateTextMenu(this.container, this, onlinemsg);
    // The menu hangs in the container but the status field in the card, so both offsets are added
    // up: x is 8 + 24 = 32 and y is 10 + 128 + 42 + 2 = 182.
    this.menu.set({ x: card.x + statusbg.x, y: card.y + statusbg.y + statusbg.height + 2 });
    stage.on('tap', this.hideStatusMenu, this);
  }

  hideStatusMenu(): void {
    // May be called with no menu open; it then just has nothing to destroy.
    stage.off('tap', this.hideStatusMenu, this);
    this.menu?.destroy();
    this.menu = undefined;
  }

  showChat(): void {
    // The chat is added to the page and not to the container, which is hidden next and would hide
    // the chat with it.
    this.add(this.chat);
    this.container.visible = false;
  }

  closeChat(): void {
    // Detached, not destroyed, since the same panel is shown again the next time.
    this.chat.remove();
    this.container.visible = true;
  }
}
