/*
 * Draws the invitation window and the card to share. `InviteFriendPanel` holds three tab pages
 * above a common foot, and its `setInfo` hands one server reply to all three pages before it fills
 * the foot. The pages send nothing themselves: they emit events or expose their buttons and fields
 * for a worker to listen to. `InviteSharePanel` stands apart and is filled once, in its
 * constructor.
 */
import {
  avatarIcon,
  CloseType,
  CommonStateItemElement,
  EmptyNote,
  getNameColor,
  type Item,
  ItemGrid,
  levelBadge,
  norTabs,
  rankIcon,
  StageClosePanel,
  setComponentRed,
  TitleBasePanel,
} from '../../../common';
import { ActivityRow, claimButton, type RowView, yellowButton } from '../../../common/eventWindow';
import { button, input, label, list, markup, Node, picture, type Row, row, timers } from '../../../engine';
import type { UserInfo } from '../../../model';
import { InviteCodeState, type Message, type Reply, RewardState } from '../../../protocol';
import { AppConfig, ColorEnum, Locale, t } from '../../../tables';

export type Invitations = Reply<'INVITATION_FRIEND_INFO'>;
export type Task = Message<'InvitationTask'>;
export type Invited = Message<'InvitationPersonal'>;

const pageWidth = 608;
const pageHeight = 650;
const longestCode = 20;
const middle = { align: 'center', valign: 'middle' } as const;

/** The button and the hint of each `InviteCodeState`. */
export const codeStateTexts = [
  { text: '领取', hint: '' },
  { text: '已绑定', hint: '你已经绑定过好友了' },
  { text: '已过期', hint: '你已不在新手期，不能绑定了' },
];

/**
 * Maps a task to what `ActivityRow` draws. A task with `hasnum` 2 and `num` 5 gives a progress of
 * 2 reached out of 5 needed.
 */
const viewOf = ({ describe, reward, status, hasnum, num }: Task): RowView => ({
  state: status,
  text: describe,
  rewards: reward,
  progress: { reached: hasnum, needed: num },
  button: claimButton(status, yellowButton('去邀请')),
});

/** What invitations bring, step by step. Emits '.click' with a task whose button is pressed. */
export class InviteGiftContainer extends Node {
  /**
   * The row's press is emitted again on this container, so a listener needs no access to the rows.
   */
  private readonly tasks = list<Task>(this, {
    width: pageWidth,
    height: pageHeight,
    space: 12,
    row: (parent) =>
      new ActivityRow(parent, { arrangement: 'stacked', view: viewOf, press: (task) => this.emit('.click', task) }),
  });

  setInfo({ tasklist }: Invitations): void {
    this.tasks.items = tasklist;
    const first = tasklist.findIndex(({ status }) => status === RewardState.ready);
    // `findIndex` gives -1 when no reward is ready and 0 when the first row has it; neither needs
    // scrolling. With the first ready task at index 2, the list scrolls to row 2 once the timer
    // fires.
    if (first > 0) timers.once(100, this, this.scrollTo, first);
  }

  private scrollTo(index: number): void {
    this.tasks.scrollTo(index, 300);
  }
}

/** Where a newcomer enters the code of the player who invited them. */
export class BindGiftContainer extends Node {
  private readonly ground = picture(this, {
    src: 'library/input_bg.png',
    slice: '12,12,12,12',
    width: 460,
    height: 64,
    x: 74,
    y: 380,
  });
  /**
   * A child of `ground`, so hiding the ground in `setInfo` takes the field away with it.
   */
  readonly code = input(this.ground, {
    x: 18,
    width: 424,
    height: 58,
    look: 'paper',
    size: 26,
    align: 'center',
    limit: longestCode,
    allow: /[0-9A-Za-z]/,
    prompt: t('请输入邀请码'),
  });
  /**
   * Takes the same strip as the input field, y 380 and height 64, so only one of the two may show
   * at a time.
   */
  private readonly hintTxt = label(this, { look: 'value', y: 380, width: pageWidth, height: 64, overflow: 'shrink', ...middle });
  readonly btnBind = button(this, { look: 'yellow', x: 194, y: 490, width: 220 });

  constructor() {
    super();
    picture(this, { src: `${AppConfig.BG_URL}bind_gfit_bg.png`, x: 2, y: 30, width: 604, height: 300 });
  }

  setInfo({ bindingstate }: Invitations): void {
    // An unknown state falls back to the open one, as in the worker's `bind`; change both
    // together. The hint then decides the rest: for the bound state it replaces the input field
    // and greys the button, while a state without a hint leaves the field and the normal button.
    const { text, hint } = codeStateTexts[bindingstate] ?? codeStateTexts[InviteCodeState.open];
    this.ground.visible = !hint;
    this.hintTxt.text = hint && t(hint);
    this.btnBind.text = t(text);
    this.btnBind.grey = !!hint;
  }
}

class HasInvitedElement extends Node implements Row<Invited> {
  /**
   * Field initialisers run after `super`, so `width` and `height` are already the 622 by 109 given
   * there.
   */
  private readonly bg = picture(this, { slice: '14,14,14,14', width: this.width, height: this.height });
  private readonly head = picture(this, { x: 14, y: 11, width: 84, height: 84, fit: 'grow' });
  private readonly nameTxt = label(this, { look: 'amount', size: 23, x: 114, y: 14, width: 300, overflow: 'shrink' });
  private readonly levelTxt = levelBadge(this, { x: 112, y: 50, size: 44 });
  private readonly rankImg = picture(this, { x: 160, y: 48, width: 52, height: 48, fit: 'inside' });
  /**
   * Unset until the first `show`, which must come before a tap.
   */
  private player!: Invited;
  private readonly btnAdd = button(this, { look: 'green-small', text: t('加为好友'), width: 150, right: 26, centerY: 0 });
  private readonly relation = picture(this, { right: 34, centerY: 0 });

  constructor(parent: Node, add: (player: Invited) => void) {
    super(parent, { width: 622, height: 109 });
    // Reads `player` at the time of the tap, so a row that is shown again for someone else adds
    // the right one.
    this.btnAdd.on('tap', () => add(this.player));
  }

  show(player: Invited, index: number): void {
    this.player = player;
    // Alternates two backgrounds: index 0 takes `legion_bg_1`, index 1 `legion_bg_2`, index 2 the
    // first again.
    this.bg.src = `union/legion_bg_${(index % 2) + 1}.png`;
    this.head.src = avatarIcon(player.avatar);
    this.levelTxt.text = player.level;
    this.rankImg.src = rankIcon(player.rank);
    this.nameTxt.text = player.playername;
    this.nameTxt.color = getNameColor(player.serveruid, player.isfriend === 1);
    // The button and the relation sign share the right edge, and exactly one is visible. The
    // button needs a player who is neither a friend nor already applied to.
    this.btnAdd.visible = !player.isfriend && !player.isapply;
    this.relation.visible = !this.btnAdd.visible;
    // A pending application wins over friendship: `isapply` 1 gives the application label,
    // anything else the friend label. The source is also set while the button hides the picture,
    // which does no harm to the display.
    this.relation.src = player.isapply === 1 ? 'friend/apply_label.png' : 'friend/has_friend.png';
  }
}

/** The players who joined with the player's code. Emits '.click' with one to befriend. */
export class HasInvitedContainer extends Node {
  /**
   * Rows are 622 wide on a page of 608, so x is (608 - 622) / 2 = -7 to centre them.
   */
  private readonly players = list<Invited>(this, {
    x: -7,
    width: 622,
    height: pageHeight,
    space: 10,
    row: (parent) => new HasInvitedElement(parent, (player) => this.emit('.click', player)),
  });
  private readonly nothing = new EmptyNote(this, t('暂无记录'));

  setInfo({ invitationlist }: Invitations): void {
    this.players.items = invitationlist;
    this.nothing.visible = !invitationlist.length;
  }
}

export class InviteFriendPanel extends TitleBasePanel {
  readonly norTab = norTabs(this.body, { x: 24, width: pageWidth, height: 800, tabY: 34, buttonWidth: 184 });
  readonly gifts = new InviteGiftContainer();
  readonly bind = new BindGiftContainer();
  readonly invited = new HasInvitedContainer(null, { width: pageWidth, height: pageHeight });
  /**
   * Belongs to the body and not to a tab, so the code, the invite button and the count stay in
   * view on every tab.
   */
  private readonly foot = picture(this.body, {
    src: 'library/rounded_rectangle.png',
    slice: '10,10,10,10',
    width: 612,
    height: 180,
    centerX: 0,
    bottom: 24,
  });
  private readonly codeTxt = markup(this.foot, { look: 'value', width: 612, y: 14, align: 'center' });
  readonly btnInvite = button(this.foot, { look: 'yellow', text: t('邀请'), width: 220, centerX: 0, y: 58 });
  private readonly countTxt = label(this.foot, { look: 'caption', width: 612, y: 140, align: 'center' });
  readonly daily = new CommonStateItemElement(this.foot, { width: 78, height: 78, right: 40, y: 52 });
  private readonly dailyTxt = label(this.foot, {
    look: 'small',
    text: t('每日礼'),
    right: 19,
    width: 120,
    y: 138,
    align: 'center',
  });

  constructor() {
    super({ height: 986, title: t('邀请好友') });
    this.norTab.container.y = 98;
    // The order fixes the indexes: `setInfo` and `setTip` both rely on the gifts being tab 0.
    this.norTab.addTab(t('邀请有礼'), this.gifts);
    this.norTab.addTab(t('绑定有礼'), this.bind);
    this.norTab.addTab(t('已邀请'), this.invited);
    this.setHelpInfo(t('邀请好友说明'), `${t('邀请好友说明绑定有礼内容')}&nbsp;&nbsp;#p${t('邀请好友说明邀请有礼内容')}`);
  }

  setInfo(info: Invitations): void {
    // Hidden pages are filled too, so each is up to date when its tab is opened.
    for (const page of [this.gifts, this.bind, this.invited]) page.setInfo(info);
    this.countTxt.text = t('已邀请X人', [info.invitationlist.length]);
    this.codeTxt.text = Locale.getHtmlString('我的邀请码', [ColorEnum.COLOR_YELLOW_TEXT, info.num]) ?? '';
    // The daily gift belongs to the first tab only. The worker calls this method again on
    // '.select', which is what updates the visibility after a change of tab.
    this.daily.visible = this.dailyTxt.visible = this.norTab.selectIndex === 0;
    // Without rewards an empty item stands in, so its state is undefined and the red dot goes out.
    const gift: Item = info.rewards ?? {};
    this.daily.setInfo(gift);
    setComponentRed(this.daily, gift.state === RewardState.ready, 0.8);
  }

  setTip(hasGifts: boolean): void {
    // The assertion holds because the constructor has already added the tabs.
    setComponentRed(this.norTab.getBtn(0)!, hasGifts, 0.8);
  }
}

/** A reward in a bubble. */
class InviteShareElement extends Node {
  constructor(parent: Node, item: Item) {
    super(parent, { width: 116, height: 140 });
    picture(this, { src: 'library/item_pao.png', width: 116, height: 140 });
    const icon = new ItemGrid(this, { x: 10, y: 10, width: 96, height: 96 });
    icon.setInfo(item);
    icon.showTip = true;
    label(this, { look: 'value', text: `×${item.num}`, centerX: 0, y: 138 });
  }
}

/** The card to show to others. A tap anywhere on it closes it. */
export class InviteSharePanel extends StageClosePanel {
  /**
   * Takes the code and the articles from the info it is given; a later reply does not change an
   * open card.
   */
  constructor({ num, articlelist }: Invitations, { photo, playername }: UserInfo) {
    super({ picture: `${AppConfig.BG_URL}invite_share_bg.jpg`, closeType: CloseType.shade });
    this.frame.on('tap', () => this.closePanel());
    const body = new Node(this.body, { width: 640, height: 960 });
    picture(body, { src: avatarIcon(photo), x: 44, y: 620, width: 130, height: 130, fit: 'grow' });
    label(body, { look: 'value', text: playername, x: 24, y: 760, width: 170, align: 'center', overflow: 'shrink' });
    const gifts = row(body, { y: 616, space: 32 });
    for (const item of articlelist) new InviteShareElement(gifts, item);
    // Centres the row in the 420 wide space that starts at x 200, so it must follow the loop that
    // fills the row. Two bubbles take 116 + 32 + 116 = 264, which puts the row at 200 + 78 = 278.
    gifts.x = 200 + (420 - gifts.width) / 2;
    const plate = picture(body, { src: 'library/substrate.png', width: 520, height: 72, x: 60, y: 830 });
    label(plate, { look: 'heading', text: t('邀请码X', [num]), width: 520, height: 70, ...middle });
  }
}
