/*
 * Draws the ban and pick stages as two player bars with a scrolling grid of dice between them.
 * setInfo redraws the whole panel from a BanDiceInfo and builds new cells, so selectDice or
 * selectFightDice has to be called after it to bring the marks back. The panel does not store the
 * player's choice: taps leave as events, and the listener answers by calling the select methods.
 * setTime refreshes just the countdown and its plate.
 */
import {
  type Button,
  button,
  grid,
  type Label,
  label,
  Node,
  type Picture,
  picture,
  row,
  type Scroll,
  scroll,
  tween,
} from '../../../../engine';
import { app } from '../../../../framework';
import { lineUpSize } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';
import type { BanDiceInfo, BanDiceVo, BanSide } from './banDiceInfo';
import { BanDiceElement, BanDiceGrid, SelectDiceElement } from './cells';

const columns = 5;
const cell = 110;

/**
 * Where a bar puts its parts. With isRight the photo stands at the right end and the name and rank
 * are laid out to the left of it.
 */
interface Places {
  height: number;
  skin: string;
  avatarX: number;
  banX: number;
  isRight?: boolean;
}

/** A player with the dice that they have banned and picked. */
class PlayerBar extends Node {
  private readonly photo: Picture;
  private readonly nameTxt: Label;
  private readonly rank: Picture;
  private readonly stageIcon: Picture;
  /** The banned dice, once banning is over. */
  private readonly smallBox: Node;
  private readonly largeBox: Node;
  private readonly cover: Picture;
  private readonly lock: Node;

  constructor(
    parent: Node,
    y: number,
    private readonly places: Places,
  ) {
    super(parent, { y, width: parent.width, height: places.height });
    const { avatarX, banX, skin, height } = places;
    picture(this, { src: skin });
    this.photo = picture(this, { x: avatarX, y: 9, width: 72, height: 72, fit: 'inside' });
    this.nameTxt = label(this, { size: 26, strokeWidth: 4, bold: true, height: 90, valign: 'middle' });
    this.rank = picture(this, { width: 50, height: 90, fit: 'inside' });
    this.smallBox = row(this, { x: banX, y: 13, space: 15 });
    this.stageIcon = picture(this, { x: 14, y: 92 });
    this.largeBox = row(this, { y: 130, space: 22 });
    const mask = { src: 'bandice/title_mask.png', slice: '10,0,60,0', width: this.width, height };
    this.cover = picture(this, { ...mask, touchable: false });
    // A child of the cover, so it can be seen only while the cover is visible too.
    this.lock = picture(this.cover, { src: 'bandice/lock_img.png', centerX: 0, centerY: 0 });
  }

  /**
   * Fills the bar and returns the cells of the large row, so that the panel can listen to them and
   * refill them. While banning, that row holds the bans; afterwards it holds lineUpSize empty
   * places, and the bans move to the small row. `waits` covers the bar while the other player has
   * the turn.
   */
  setInfo({ photo, rank, playername, ban, isLocked }: BanSide, isBanning: boolean, waits: boolean): BanDiceGrid[] {
    const { nameTxt, places, largeBox, smallBox } = this;
    this.photo.src = photo ?? '';
    this.rank.src = rank ?? '';
    nameTxt.text = playername;
    // The text has to be set before its width is read. On the right, a name 100 wide starts at 507
    // and ends at 607, with the rank at 452; on the left it starts at 112, with the rank at 217.
    nameTxt.x = places.isRight ? 607 - nameTxt.textWidth : 112;
    this.rank.x = places.isRight ? nameTxt.x - 55 : nameTxt.x + nameTxt.textWidth + 5;
    this.stageIcon.src = `bandice/ban_stage_${isBanning ? 0 : 1}.png`;
    this.cover.visible = isBanning ? waits : isLocked;
    this.lock.visible = isLocked;
    smallBox.clear();
    largeBox.clear();
    if (!isBanning) for (const die of ban) new BanDiceGrid(smallBox, 65, die, 'ban');
    const shown: (BanDiceVo | undefined)[] = isBanning ? ban : Array(lineUpSize).fill(undefined);
    // Bans and locked line-ups get no change mark, since nothing in them can be swapped.
    const cells = shown.map((die) => new BanDiceGrid(largeBox, 100, die, isBanning || isLocked ? undefined : 'change'));
    // Centred after the cells are in, because the row's width depends on them. Five cells of 100
    // with gaps of 22 take 588, which on a bar 720 wide start at 66.
    largeBox.x = (this.width - largeBox.width) / 2;
    return cells;
  }
}

/** Both players, above and below the dice to ban and pick. Emits '.click' with a die and '.remove' with a picked one. */
export class BanDicePanel extends Node {
  private readonly oppoBar: PlayerBar;
  private readonly selfBar: PlayerBar;
  private readonly timePlate: Picture;
  private readonly timeTxt: Label;
  private readonly center: Node;
  private readonly area: Scroll;
  private readonly diceList: Node;
  private readonly centerCover: Node;
  readonly btnConfirm: Button;
  private readonly turn: Picture;
  private readonly turnTxt: Label;
  private elements: (BanDiceElement | SelectDiceElement)[] = [];
  /**
   * The large cells of the player's own bar: their bans while banning, the places of the line-up
   * afterwards.
   */
  private picked: BanDiceGrid[] = [];

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    const { width, height } = this;
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, width, height });
    // Tall screens show more dice at once, and keep a little room at their ends.
    const extraHeight = Math.max(0, height - app.FormatHeight - 100);
    // With a format height of 1280 and a stage of 1500, extraHeight is 120, so the container is
    // 1400 high and leaves 50 free at either end.
    const container = new Node(this, { width, height: app.FormatHeight + extraHeight, centerY: 0 });
    this.oppoBar = new PlayerBar(container, 0, { height: 276, skin: 'bandice/title_oppo.png', avatarX: 30, banX: 555 });
    const own = { height: 292, skin: 'bandice/title_self.png', avatarX: 622, banX: 15, isRight: true };
    this.selfBar = new PlayerBar(container, 988 + extraHeight, own);
    this.timePlate = picture(container, { centerX: 0, y: 278 });
    picture(this.timePlate, { src: 'library/clock.png', x: 155, centerY: 0 });
    this.timeTxt = label(this.timePlate, { size: 30, bold: true, strokeWidth: 4, text: '15s', centerX: 0, centerY: 0 });

    const size = { width: 702, height: 638 + extraHeight };
    this.center = picture(container, { src: 'bandice/centerbg.png', slice: '40,40,40,40', ...size, centerX: 0, y: 345 });
    this.area = scroll(this.center, { y: 20, width: size.width, height: 510 + extraHeight });
    // Five cells of 110 and four gaps of 25 make 650, which leaves a margin of 26 on both sides of
    // the 702 wide area.
    const listWidth = columns * cell + (columns - 1) * 25;
    const place = { x: (size.width - listWidth) / 2, y: 20 };
    this.diceList = grid(this.area.content, { ...place, columns, spaceX: 25, spaceY: 30 });
    this.btnConfirm = button(this.center, { look: 'yellow', centerX: 0, bottom: 18 });
    this.centerCover = picture(this.center, { src: 'bandice/centermask.png', slice: '40,40,40,40', ...size });
    // Added after the list and the button and as large as the centre, so it takes the touches
    // meant for them while it is visible.
    this.centerCover.touchable = true;
    picture(this.centerCover, { src: 'bandice/round_ban.png', centerX: 0, centerY: -150 });
    this.turn = picture(this, { centerX: 0, centerY: 0, visible: false, touchable: false });
    this.turnTxt = label(this.turn, { size: 30, bold: true, strokeWidth: 4, centerX: 0, centerY: 0 });
  }

  setInfo(info: BanDiceInfo): void {
    const { isBanning, isOwnTurn, self, oppo } = info;
    this.oppoBar.setInfo(oppo, isBanning, isOwnTurn);
    this.picked = this.selfBar.setInfo(self, isBanning, !isOwnTurn);
    // The die is read at the time of the tap, because selectFightDice puts other dice into the
    // same cells. An empty place emits undefined.
    for (const slot of this.picked) slot.on('tap', () => this.emit('.remove', slot.vo));
    this.centerCover.visible = isBanning && !isOwnTurn;
    // The stage decides both the list and the class of its cells: every kind that can be banned
    // first, then the player's own dice.
    this.showDice(isBanning ? info.alldicelist : info.selfDice, isBanning ? BanDiceElement : SelectDiceElement);
    this.btnConfirm.text = t(isBanning ? '禁用' : self.isLocked ? '已锁定' : '锁定阵容');
    this.btnConfirm.grey = isBanning ? !isOwnTurn : self.isLocked;
    // Each refresh during banning plays the turn banner from its start again.
    if (isBanning) this.showTurn(isOwnTurn);
    else this.turn.visible = false;
    // Once locked, the dice come from the server's list instead of the local picks. A place beyond
    // the end of that list gets undefined and stays empty.
    if (self.isLocked) for (const [i, slot] of this.picked.entries()) slot.setInfo(info.selfcheckdices[i]);
    this.setTime(info);
  }

  /**
   * Replaces the cells but keeps the scroll position while the stage's cell class stays the same.
   * After an empty list there is no first element to compare, so the offset goes back to 0 as
   * well.
   */
  private showDice(dice: readonly BanDiceVo[], Element: typeof BanDiceElement | typeof SelectDiceElement): void {
    // The list of another stage starts at its top.
    if (!(this.elements[0] instanceof Element)) this.area.offset = 0;
    this.diceList.clear();
    this.elements = dice.map((die) => {
      const element = new Element(this.diceList, die);
      element.on('.click', () => this.emit('.click', die));
      return element;
    });
  }

  setTime({ isBanning, isOwnTurn, remainingtime }: BanDiceInfo): void {
    const isOppo = isBanning && !isOwnTurn;
    this.timePlate.src = `bandice/round_bg_${isOppo ? 'oppo' : 'self'}.png`;
    const text = isBanning ? (isOwnTurn ? '我方倒计时时间' : '对方倒计时时间') : '锁定阵容倒计时时间';
    // Rounded up, so 14200 ms shows as 15 and 0 appears only when no time is left. A negative rest
    // counts as 0.
    this.timeTxt.text = t(text, [Math.ceil(Math.max(0, remainingtime) / 1000)]);
  }

  private showTurn(isOwn: boolean): void {
    const { turn } = this;
    // Without this, the end of an earlier tween would hide the banner in the middle of the new
    // one.
    tween.cancel(turn);
    turn.src = `bandice/round_bg_${isOwn ? 'self' : 'oppo'}.png`;
    this.turnTxt.text = t(isOwn ? '我方ban选回合' : '对方ban选回合');
    turn.visible = true;
    turn.alpha = 0;
    tween(turn)
      .to({ alpha: 1 }, 300)
      .wait(1500)
      .to({ alpha: 0 }, 300)
      .call(() => {
        turn.visible = false;
      });
  }

  /** Frames the die that is about to be banned. */
  selectDice(kind: number): void {
    for (const element of this.elements) element.select = element.vo?.diceid === kind;
  }

  /** Shows the dice picked so far. */
  selectFightDice(kinds: readonly number[]): void {
    for (const element of this.elements) element.select = kinds.includes(element.vo?.diceid ?? 0);
    // Place i shows the die of kinds[i]. An empty place, or a kind that is not in the list, finds
    // no element and clears the cell.
    for (const [i, slot] of this.picked.entries()) slot.setInfo(this.elements.find(({ vo }) => vo?.diceid === kinds[i])?.vo);
  }
}
