import { avatarIcon, BaseScenePanel, levelBadge, progressBar, rankIcon, setComponentRed } from '../../common';
import { box, button, check, label, list, markup, picture, row, stage } from '../../engine';
import type { FriendList, PlayerVo, UserInfo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';
import { FriendChatPanel } from './chat/chatPanel';
import { FriendChest } from './friendChest';
import { FriendElement } from './friendElement';
import { MoodLine, moodOf, StateTextMenu } from './mood';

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
  private readonly head = picture(this.card, { x: 24, y: 20, width: 96, height: 96, fit: 'grow' });
  private readonly line = row(this.card, { x: 134, y: 18, height: 44, space: 6, align: 'middle' });
  private readonly nameTxt = label(this.line, { look: 'value' });
  private readonly serverTxt = label(this.line, { look: 'caption', color: green });
  readonly btnhelp = button(this.line, { skin: 'library/btn_help.png', scale: 0.8 });
  private readonly pill = picture(this.card, {
    src: 'union/round_bg.png',
    slice: '0,16,0,16',
    x: 142,
    y: 74,
    width: 112,
    height: 32,
  });
  private readonly trophyTxt = label(this.pill, { look: 'caption', x: 34, width: 70, height: 30, valign: 'middle' });
  private readonly levelTxt = levelBadge(this.card, { x: 264, y: 67, size: 44 });
  private readonly rankImg = picture(this.card, { x: 314, y: 64, width: 54, height: 50, fit: 'inside' });
  readonly statusbg = picture(this.card, {
    src: 'library/rounded_rectangle.png',
    slice: '10,10,10,10',
    x: 24,
    y: 128,
    width: 344,
    height: 42,
    touchable: true,
  });
  private readonly mood = new MoodLine(this.statusbg, { x: 6, width: 296, height: 42 });

  readonly chest = new FriendChest(this.card, { x: 490, y: 12 });
  private readonly keyBar = progressBar(this.card, { x: 478, y: 138, width: 150, height: 28 });
  private readonly keyImg = picture(this.card, { x: 448, y: 130, width: 44, height: 44, fit: 'inside' });

  private readonly countTxt = markup(this.container, { look: 'caption', x: 20, y: 214, height: 40, valign: 'middle' });
  readonly selected = check(this.container, { text: t('屏蔽好友游戏邀请'), textLook: 'caption', y: 214, height: 40, centerX: 0 });
  private readonly giftTxt = markup(this.container, {
    look: 'caption',
    right: 20,
    y: 214,
    width: 220,
    height: 40,
    align: 'right',
    valign: 'middle',
  });

  private readonly friends = list<PlayerVo>(this.container, {
    x: 8,
    y: 260,
    width: 704,
    height: this.height - 260 - 88 - this.bH,
    space: 10,
    row: (parent) => new FriendElement(parent, this),
  });
  private readonly nobodyTxt = label(this.container, { look: 'value', size: 28, text: t('暂无好友'), y: 600, centerX: 0 });

  private readonly bar = box(this.container, { width: this.width, height: 88, bottom: this.bH });
  readonly btnManager = button(this.bar, { look: 'blue', text: t('好友管理'), width: 220, centerX: -140, centerY: 0 });
  readonly btnOnekey = button(this.bar, { look: 'green', text: t('一键赠送和领取'), width: 220, centerX: 140, centerY: 0 });

  private menu: StateTextMenu | undefined;
  readonly chat = new FriendChatPanel(this.width, this.height - this.bH);

  constructor(type: number) {
    super(type);
    picture(this.pill, { src: 'library/icon_cup.png', x: -6, y: -4, width: 40, height: 40, fit: 'inside' });
    picture(this.statusbg, { src: 'library/chatarrow.png', right: 12, centerY: 0 });
    this.nobodyTxt.visible = false;
    this.disposer(() => this.chat.destroy());
  }

  setBaseInfo({ photo, playername, serverid, score, level, rank }: UserInfo): void {
    this.head.src = avatarIcon(photo);
    this.nameTxt.text = playername;
    this.serverTxt.text = `(S${serverid})`;
    this.trophyTxt.text = score;
    this.levelTxt.text = level;
    this.rankImg.src = rankIcon(rank);
  }

  setInfo({ list, treasure, friendnummax, fightstate, onlinemsg }: FriendList): void {
    const { key, maxnum, getnum, gethavenum } = treasure;
    this.keyImg.src = key.article?.iconUrl ?? '';
    this.keyBar.value = key.num / maxnum;
    this.keyBar.text = `${key.num}/${maxnum}`;
    this.mood.show(moodOf(onlinemsg));
    this.chest.url = treasure.treasure.article?.iconUrl ?? '';
    if (treasure.enough) this.chest.play();
    else this.chest.stop();
    const count = Math.min(list.length, friendnummax);
    this.countTxt.text = Locale.getHtmlString('好友上限数', [green, count, friendnummax]) ?? '';
    this.selected.checked = fightstate === 1;
    this.giftTxt.text = Locale.getHtmlString('今日领取好友礼物', [green, getnum, gethavenum]) ?? '';
    this.nobodyTxt.visible = !list.length;
    this.friends.items = list;
  }

  setTip(hasApplications: boolean, hasHearts: boolean): void {
    setComponentRed(this.btnManager, hasApplications);
    setComponentRed(this.btnOnekey, hasHearts);
  }

  /** Opens the menu below the own line; the next tap anywhere closes it. */
  showCritDes({ onlinemsg }: FriendList): void {
    this.hideCritDes();
    const { card, statusbg } = this;
    this.menu = new StateTextMenu(this.container, this, onlinemsg);
    this.menu.set({ x: card.x + statusbg.x + 65, y: card.y + statusbg.y + statusbg.height + 2 });
    stage.on('tap', this.hideCritDes, this);
  }

  hideCritDes(): void {
    stage.off('tap', this.hideCritDes, this);
    this.menu?.destroy();
    this.menu = undefined;
  }

  showChat(): void {
    this.add(this.chat);
  }

  closeChat(): void {
    this.chat.remove();
  }
}
