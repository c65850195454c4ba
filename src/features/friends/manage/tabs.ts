/*
 * Builds the three pages of the friend manager on a common base. `PlayersTab` lays out a list
 * between header and footer, and passes itself to every row, so that row buttons emit their events
 * on the tab with the player attached. Each page's `setInfo` takes a model object, chooses the
 * players and hands them to `showPlayers`, which also switches the note for an empty list. Nothing
 * here talks to the server.
 */
import { durationInWords, EmptyNote, LineTitle, textField } from '../../../common';
import { type Button, button, checkBox, label, list, markup, Node, picture, type Row } from '../../../engine';
import type { BlackList, FriendApplyList, FriendRecommendList, PlayerVo } from '../../../model';
import { ColorEnum, Locale, t } from '../../../tables';
import { PlayerRow } from '../playerRow';

export const tabWidth = 622;
export const tabHeight = 836;
const footer = 84;
const longestId = 9;

/** A row whose buttons emit their events, with the player, on the tab. */
abstract class TabElement extends PlayerRow implements Row<PlayerVo> {
  /**
   * Set by `show`, which has to run before a button is tapped.
   */
  protected player!: PlayerVo;

  constructor(
    parent: Node,
    private readonly tab: Node,
  ) {
    super(parent);
  }

  show(player: PlayerVo, index: number): void {
    this.player = player;
    this.showPlayer(player, index);
  }

  protected emitOnTap(part: Button, event: string): Button {
    // Looks up `player` at the tap, so the event names the one shown now even if the row has been
    // reused.
    part.on('tap', () => this.tab.emit(event, this.player));
    return part;
  }
}

class RecommendTabElement extends TabElement {
  /**
   * May call `emitOnTap` here because subclass fields are initialised after the base constructor
   * has stored `tab`.
   */
  private readonly btnAdd = this.emitOnTap(
    button(this, { look: 'green-small', text: t('加为好友'), width: 150, right: 18, centerY: 0 }),
    '.add.friends',
  );
  private readonly applied = picture(this, { src: 'friend/apply_label.png', right: 28, centerY: 0 });

  override show(player: PlayerVo, index: number): void {
    super.show(player, index);
    // The label and the button take the same place, so one is hidden whenever the other shows.
    this.applied.visible = player.applyed;
    this.btnAdd.visible = !player.applyed;
  }
}

class ApplyTabElement extends TabElement {
  constructor(parent: Node, tab: Node) {
    super(parent, tab);
    this.emitOnTap(button(this, { skin: 'friend/btn_refuse.png', right: 96, centerY: 0 }), '.refuse.to.add');
    this.emitOnTap(button(this, { skin: 'friend/btn_pass.png', right: 22, centerY: 0 }), '.agree.to.add');
  }
}

class BlackTabElement extends TabElement {
  constructor(parent: Node, tab: Node) {
    super(parent, tab);
    this.emitOnTap(button(this, { look: 'red-small', text: t('移除'), width: 140, right: 22, centerY: 0 }), '.block.friends');
  }
}

/** A list of players between a header of height `top` and a footer of height `bottom`. */
class PlayersTab extends Node {
  protected readonly players;
  private readonly nothing;

  /**
   * The list gets what header and footer leave of the 836: 836 - 58 - 84 = 694 for applications,
   * 836 - 130 - 100 = 606 for recommendations and 836 - 58 - 0 = 778 for blocked players.
   */
  constructor(kind: new (parent: Node, tab: Node) => TabElement, nothing: string, top: number, bottom = footer, space = 10) {
    super(null, { width: tabWidth, height: tabHeight });
    const height = tabHeight - top - bottom;
    const row = (parent: Node) => new kind(parent, this);
    this.players = list<PlayerVo>(this, { y: top, width: tabWidth, height, space, row });
    this.nothing = new EmptyNote(this, nothing, { visible: false });
  }

  protected showPlayers(players: PlayerVo[]): void {
    // Use this rather than setting the items directly, or the note for an empty list goes out of
    // step.
    this.players.items = players;
    this.nothing.visible = !players.length;
  }
}

/** Finds players to befriend. */
export class RecommendTabContainer extends PlayersTab {
  readonly field;
  readonly btnSearch = button(this, { look: 'yellow', text: t('搜索'), width: 150, right: 0, y: 4 });
  private readonly header = new LineTitle(this, { title: t('有缘人'), y: 82, width: tabWidth, gap: 10 });
  readonly btnApply = button(this, { look: 'green', text: t('一键申请'), centerX: -150, bottom: 10 });
  readonly btnChange = button(this, { look: 'blue', text: t('换一批'), centerX: 150, bottom: 10 });
  /**
   * Sits under `btnChange`, on the same centre line, and tells how long that button stays
   * disabled.
   */
  private readonly clockTxt = markup(this, { look: 'small', centerX: 150, bottom: -14 });

  constructor() {
    super(RecommendTabElement, t('暂无有缘人'), 130, 100);
    const writing = { ground: 'bar', allow: /\d/, limit: longestId, prompt: t('请输入玩家数字ID') } as const;
    this.field = textField(this, { y: 8, width: 450, height: 56 }, writing);
  }

  /** The players shown. One button sends a request to all of them. */
  get shown(): PlayerVo[] {
    return this.players.items;
  }

  setInfo({ showsSearch, list, searchList, cdtime }: FriendRecommendList): void {
    const players = showsSearch ? searchList : list;
    // Clears the typed ID on every redraw, also on one caused by an application and not by a
    // search.
    this.field.text = '';
    // An empty result leaves the previous title, so a search without a match does not announce
    // results.
    if (players.length) this.header.title = t(showsSearch ? '搜索结果' : '有缘人');
    this.showPlayers(players);
    this.setTime(cdtime);
  }

  /**
   * `rest` is in milliseconds and is rounded down to seconds: 65,400 gives 65. The button is freed
   * only at 0 or below, so during the last second it is still disabled while the rounded time is
   * already 0.
   */
  setTime(rest: number): void {
    const time = durationInWords(Math.floor(rest / 1000));
    this.btnChange.disabled = rest > 0;
    this.clockTxt.text = rest > 0 ? (Locale.getHtmlString('倒计时XX', [ColorEnum.COLOR_GREEN_TEXT, time]) ?? '') : '';
  }
}

/** Answers friend requests. */
export class ApplyTabContainer extends PlayersTab {
  private readonly countTxt = label(this, { look: 'amount', x: 8, y: 4, height: 44, valign: 'middle' });
  readonly shield = checkBox(this, { text: t('屏蔽好友申请'), textLook: 'caption', right: 6, y: 4, height: 44 });
  /**
   * Groups both buttons, so that `setInfo` can hide them with one flag. Its height is the default
   * footer that `PlayersTab` keeps free.
   */
  private readonly buttons = new Node(this, { width: tabWidth, height: footer, bottom: 0 });
  readonly btnRefuse = button(this.buttons, { look: 'red', text: t('一键拒绝'), centerX: -150, bottom: 0 });
  readonly btnAgree = button(this.buttons, { look: 'green', text: t('一键同意'), centerX: 150, bottom: 0 });

  constructor() {
    super(ApplyTabElement, t('暂无申请信息'), 58);
  }

  setInfo({ list, shieldingstate, applymax }: FriendApplyList): void {
    const isBlocked = shieldingstate === 1;
    this.shield.checked = isBlocked;
    // While applications are blocked the page looks empty, even if the model still holds some.
    // Count and buttons go too, but the check box stays so that blocking can be switched off.
    this.showPlayers(isBlocked ? [] : list);
    this.countTxt.visible = this.buttons.visible = !isBlocked && list.length > 0;
    this.countTxt.text = t('申请人数x', [list.length, applymax]);
  }
}

/** The blocked players. */
export class BlackTabContainer extends PlayersTab {
  private readonly countTxt = label(this, { look: 'amount', x: 8, y: 4, height: 44, valign: 'middle' });

  constructor() {
    // No footer, as this page has no buttons for all players, and wider gaps between the rows.
    super(BlackTabElement, t('暂无信息'), 58, 0, 20);
  }

  setInfo({ list, maxnum }: BlackList): void {
    this.showPlayers(list);
    this.countTxt.text = t('拉黑人数x', [list.length, maxnum]);
  }
}
