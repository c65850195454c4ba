/*
 * Lays out the two cards of another player and the alert that asks before blocking one. Both cards
 * create their sections once, and `show` refills them, so it can be called again for a new reply.
 * The full card scrolls and adds honours and statistics. The short one has a fixed body and a
 * menu, whose taps leave as one event with the index of the button.
 */
import { Alert, BattleStatistics, CloseType, fromFriendList, InfoGloryPanel, StageClosePanel } from '../../../common';
import { type ButtonLook, button, column, label, picture, row, scroll } from '../../../engine';
import { t } from '../../../tables';
import { LineUpSection, type Member, ProfileRow, UnionSection, width, withTitle } from './sections';

/**
 * The numbers are indexes into `menu` below: a tap on the third button emits 2, which is `remove`.
 * Reordering one without the other would make a button start a different action.
 */
export const FriendMenu = { battle: 0, coop: 1, remove: 2, block: 3 } as const;

/** The buttons of the menu, in the order of `FriendMenu`. */
const menu: [text: string, look: ButtonLook][] = [
  ['邀请对战', 'yellow'],
  ['邀请协同', 'blue'],
  ['删除好友', 'red'],
  ['拉黑', 'red'],
];

/** The whole card of a player. */
export class MemberInfoPanel extends StageClosePanel {
  /**
   * The fields below add their sections to this column as they are initialised, so their order is
   * the order on the card, and `rows` has to come first.
   */
  private readonly rows = column(scroll(this.body, { x: 26, y: 60, width, height: 970 }).content, { space: 12 });
  readonly profile = new ProfileRow(this.rows);
  private readonly honours = picture(withTitle(this.rows, '获得荣耀'), {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    width,
    height: 200,
  });
  readonly glories = new InfoGloryPanel(this.honours, { y: 8 });
  private readonly nothingTxt = label(this.honours, { look: 'value', text: t('暂无信息'), centerX: 0, centerY: 0 });
  readonly union = new UnionSection(withTitle(this.rows, '军团信息'));
  private readonly lineUp = new LineUpSection(withTitle(this.rows, '出战骰子'));
  private readonly statistics = new BattleStatistics(withTitle(this.rows, '挑战模式统计'));

  constructor() {
    super({ height: 1056, closeType: CloseType.both, title: t('个人信息') });
  }

  show(member: Member): void {
    const { hallofame, hallofamecount, worshipnum } = member;
    // The request button is hidden for a friend and shown for anyone else.
    this.profile.show(member, !member.isfriend);
    this.union.show(member);
    this.lineUp.show(member);
    this.statistics.setInfo(member.infolist);
    this.glories.visible = hallofame.length > 0;
    this.nothingTxt.visible = !hallofame.length;
    // Three honours give a box of 200 with the honours in it; none gives a box of 80, which holds
    // just the text.
    this.honours.height = hallofame.length ? 200 : 80;
    this.glories.setInfo(hallofame, hallofamecount, worshipnum);
  }
}

/** The short card of a friend, with the buttons for friends, or of a player from another server. */
export class FriendInfoPanel extends StageClosePanel {
  private readonly rows = column(this.body, { x: 26, y: 60, space: 12 });
  readonly profile = new ProfileRow(this.rows);
  readonly union = new UnionSection(withTitle(this.rows, '军团信息'));
  private readonly lineUp = new LineUpSection(withTitle(this.rows, '出战骰子'));
  private readonly menu = row(this.body, { space: 12, centerX: 0, y: 572 });

  constructor() {
    super({ height: 684, closeType: CloseType.both, title: t('个人信息') });
    menu.forEach(([text, look], type) => {
      const one = button(this.menu, { look, text: t(text), width: 142, textSize: 22 });
      one.on('tap', () => this.emit('.friend.player.menu.click', type));
    });
  }

  show(member: Member, openedFrom: number): void {
    const isFromFriends = openedFrom === fromFriendList;
    // Hidden only when both hold: the card comes from the friend list and the player is a friend.
    this.profile.show(member, !isFromFriends || !member.isfriend);
    this.union.show(member);
    this.lineUp.show(member);
    this.menu.visible = isFromFriends;
    // The menu starts at y 572, so without it the card can end at 590, which is 94 less.
    this.resize(this.width, isFromFriends ? 684 : 590);
  }
}

/** A question whose confirm button is red and stands on the left. `names` are the texts of both buttons. */
export class RedAlert extends Alert {
  constructor(text: string, names: [cancel: string, confirm: string], confirm: () => void) {
    super(text, { flag: Alert.CANCEL_CONFIRM, names, confirm });
    // The button exists only after `super` has run, and the `!` relies on a flag that includes a
    // confirm button.
    this.buttons.confirm!.skin = 'library/button_red.png';
  }
}
