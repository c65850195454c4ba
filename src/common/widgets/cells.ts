/*
 * Provides display pieces for items, clocks, titles, friend requests and list grounds. The pieces
 * create their children once in the constructor; those with a setInfo can be filled again with
 * other data. Where a layout depends on the size of a picture, it runs again on that picture's
 * 'ready' event. Choices and requests are passed on as events, so the owner decides what follows
 * from them.
 */
import { type Label, label, type Markup, markup, Node, type NodeOptions, type Picture, picture, type Touch } from '../../engine';
import { app } from '../../framework';
import { userInfo } from '../../model';
import { RewardState } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { nameAndCount } from '../format';
import { selectionCover } from '../items/diceIcons';
import { entityOf, type Item, ItemGrid, PackageGrid } from '../items/itemCells';
import { cardFrame, chestItemOf, qualityOf } from '../items/lotteryElement';
import { openers } from '../openers';
import { addMsg } from '../windows/messages';

/** A banner with a clock and, as a rule, the time that is left. */
export class ClockGrid extends Node {
  private readonly clock: Picture;
  private readonly text: Markup;

  constructor(parent?: Node | null, { width = app.StageWidth, height = 60, ...options }: NodeOptions = {}) {
    super(parent, { ...options, width, height });
    picture(this, { src: 'active/round_bg_oppo.png', width, height });
    this.clock = picture(this, { src: 'library/clock.png', centerY: 0 });
    // The clock's width is part of its position, so the place is worked out again once the picture
    // is ready.
    this.clock.on('ready', this.layOut, this);
    this.text = markup(this, { look: 'value', size: 28, align: 'center', valign: 'middle', width, height });
  }

  setInfo(content: string): void {
    this.text.text = content;
    this.layOut();
  }

  /**
   * The text is centred on the whole banner and the clock stands 20 to the left of it. With a
   * width of 640, a text of 200 and a clock of 40, x is 220 - 20 - 40 = 160. A long text would
   * push the clock out at the left, hence the lower bound of 0.
   */
  private layOut(): void {
    this.clock.x = Math.max(0, (this.width - this.text.textWidth) / 2 - 20 - this.clock.width);
  }
}

/** An item that can be ticked; a tap emits '.select' with its key and whether it is ticked, and changes nothing itself. */
export class CommonChoiceItemElement extends Node {
  protected readonly grid: PackageGrid;
  protected readonly cover: Picture;
  private key: unknown;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, options);
    this.grid = new PackageGrid(this, { width: this.width, height: this.height });
    this.cover = selectionCover(this);
    // The event carries the state from before the tap: an unticked item sends false, and it stays
    // unticked until the owner sets `select`.
    this.on('tap', () => this.emit('.select', this.key, this.select));
  }

  /**
   * Leaves the tick as it was, so an owner that reuses the element for another item has to set
   * `select` as well.
   */
  setInfo(item: Item, key: unknown): void {
    this.key = key;
    this.grid.setInfo(item);
  }

  setCanReward(value: boolean): void {
    this.grid.setSelect(value);
  }

  /**
   * The cover's visibility is the only record of the tick.
   */
  get select(): boolean {
    return this.cover.visible;
  }
  set select(value: boolean) {
    this.cover.visible = value;
  }
}

/** An item of a reward track with its claim state. A tap emits '.select' with the item. */
export class CommonStateItemElement extends Node {
  private readonly grid: PackageGrid;
  private readonly cover: Picture;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, options);
    this.grid = new PackageGrid(this, { width: this.width, height: this.height });
    this.cover = selectionCover(this);
    this.grid.on('.select', (item: Item) => this.emit('.select', item));
  }

  setInfo(item: Item): void {
    this.grid.setInfo(item);
    // A ready item is highlighted and has its tip switched off, which leaves the tap to the
    // '.select' event. In every other state the tip is on, and the cover appears only once the
    // reward is claimed.
    this.grid.setSelect(item.state === RewardState.ready);
    this.grid.showTip = item.state !== RewardState.ready;
    this.cover.visible = item.state === RewardState.claimed;
  }
}

/** A framed item with its name and count. */
export class CommonItemsElement extends Node {
  showTip = true;
  private readonly frame: Picture;
  private readonly icon: Picture;
  private readonly text: Label;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    // The size comes before the options, so a caller can replace it; the children below are
    // measured from the result. At the default height of 190 the icon ends at 110 and the text
    // band runs from 113 to 177.
    super(parent, { width: 139, height: 190, ...options });
    const { width, height } = this;
    this.frame = picture(this, { slice: '25,20,72,25', width, height });
    this.icon = picture(this, { y: 20, width, height: 90, fit: 'inside' });
    const band = { x: 11, y: height - 77, width: width - 22, height: 64 };
    this.text = label(this, { ...band, look: 'caption', align: 'center', valign: 'middle', wrap: true, overflow: 'shrink' });
  }

  setInfo(item: Item): void {
    const { article, num } = entityOf(item);
    this.frame.src = cardFrame(qualityOf(chestItemOf(item)));
    this.icon.src = article?.iconUrl ?? '';
    this.text.text = nameAndCount(article?.name, num);
    // Each call adds a listener bound to its own item, so the earlier one has to go first;
    // otherwise a reused element would still open the articles it showed before. `showTip` is read
    // at the tap and can be changed at any time.
    this.off('tap');
    this.on('tap', () => this.showTip && openers.article(item));
  }
}

/** An item on a plain ground, its name and count below. */
export class ItemNumElement extends Node {
  private readonly icon: ItemGrid;
  private readonly text: Label;

  constructor(parent?: Node | null, { bg = 'scene/prograss_normal.png', ...options }: NodeOptions & { bg?: string } = {}) {
    super(parent, options);
    const { width, height } = this;
    // For a width of 100 the icon is 82 wide and starts at x = 9; the text begins at 82 + 15 = 97
    // and takes the height that is left.
    const side = Math.floor(0.82 * width);
    if (bg) picture(this, { src: bg, slice: '15,20,15,20', width, height });
    this.icon = new ItemGrid(this, { x: (width - side) / 2, y: 10, width: side, height: side });
    this.icon.showTip = true;
    // Only a letter value of 1 lets the name wrap, with a leading of 5. Otherwise, also when there
    // is no language pack, it stays on one line. Both cases shrink a text that does not fit.
    const wraps = AppConfig.LANG_PACK_VO?.letter === 1;
    this.text = label(this, {
      look: 'caption',
      y: side + 15,
      width,
      height: height - side - 15,
      align: 'center',
      valign: 'middle',
    });
    this.text.restyle({ wrap: wraps, leading: wraps ? 5 : 0, overflow: 'shrink' });
  }

  setInfo(item: Item): void {
    const { article, num } = entityOf(item);
    this.icon.setInfo(item);
    this.text.text = nameAndCount(article?.name, num, 'X');
  }

  set textFontSize(size: number) {
    this.text.size = size;
  }
  set textStrokeColor(color: string) {
    this.text.stroke = color;
  }
}

/** A bubble that points left to a place on a bar. */
export class CursorElement extends Node {
  private readonly arrow: Picture;
  private readonly bubble: Picture;
  private readonly text: Label;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    this.bubble = picture(this, { src: 'scene/cup_num_bg.png', slice: '15,15,15,15', height: 40 });
    this.arrow = picture(this, { src: 'scene/arraw_left.png' });
    this.text = label(this, { look: 'amount', align: 'center', valign: 'middle', height: 40 });
    this.arrow.on('ready', this.layOut, this);
    // Gives the bubble its smallest size before any content arrives.
    this.setInfo('');
  }

  setInfo(content: string | number): void {
    this.text.text = content;
    this.layOut();
  }

  /**
   * The bubble overlaps the arrow by 2 and is at least 50 wide. With an arrow of 12 by 16 and a
   * text of 45, it starts at x = 10 and is 65 wide, the arrow's y is 12, and the whole node
   * becomes 75 by 40.
   */
  private layOut(): void {
    const { arrow, bubble, text } = this;
    const left = Math.max(0, arrow.width - 2);
    bubble.x = text.x = left;
    bubble.width = text.width = Math.max(text.textWidth + 20, 50);
    arrow.y = (bubble.height - arrow.height) / 2;
    this.resize(left + bubble.width, bubble.height);
  }
}

/** A title between two lines. */
export class LineTitle extends Node {
  private readonly lines: Picture[];
  private readonly text: Label;
  private readonly gap: number;

  constructor(
    parent: Node | null | undefined,
    { title = '', size = 24, gap = 40, ...options }: NodeOptions & { title?: string; size?: number; gap?: number },
  ) {
    super(parent, { ...options, height: 40 });
    // Has to be set before the title, whose setter already uses it.
    this.gap = gap;
    this.lines = [0, 1].map(() => picture(this, { src: 'diceres/line.png', y: 20 }));
    this.text = label(this, { look: 'value', size, align: 'center', valign: 'middle', width: this.width, height: 40 });
    this.title = title;
  }

  /**
   * Each line keeps `gap` from the edge and 20 from the text. With a width of 600, a gap of 40 and
   * a text of 120, a line is (600 - 120 - 40 - 80) / 2 = 180 long: the left one covers 40 to 220,
   * the right one 380 to 560. A title too long for this leaves lines of width 0.
   */
  set title(value: string) {
    this.text.text = value;
    const length = (this.width - this.text.textWidth - 40 - 2 * this.gap) / 2;
    this.lines.forEach((line, i) => {
      line.width = Math.max(0, length);
      line.x = i ? this.width - this.gap - length : this.gap;
    });
  }
}

/** The button of a friend request: emits '.add.friend' with the player's id, and is grey afterwards. */
export class AddFriendGrid extends Node {
  private readonly face: Picture;
  private playerId = 0;

  constructor(parent?: Node | null, { skin = 'friend/add_friend_samll.png', ...options }: NodeOptions & { skin?: string } = {}) {
    super(parent, options);
    this.face = picture(this, { src: skin });
    const measure = () => this.resize(this.face.width, this.face.height);
    this.face.on('ready', measure);
    measure();
    this.on('tap', (touch: Touch) => {
      touch.stop();
      this.ask();
    });
  }

  /**
   * Clears the grey as well, so the button can ask again, for the new player.
   */
  setInfo(uid: number): void {
    this.playerId = uid;
    this.face.grey = false;
  }

  /**
   * The grey face doubles as the note that a request was made, so further taps do nothing. The
   * level is checked before greying: at level 4 with a limit of 5 the player sees a message and
   * can try again later. A negative id brings only the notice that the request was sent, without
   * an event.
   */
  private ask(): void {
    if (this.face.grey) return;
    if (userInfo.level < userInfo.friendunlocklv) {
      addMsg(t('等级不足X', [userInfo.friendunlocklv]));
      return;
    }
    this.face.grey = true;
    if (this.playerId < 0) addMsg(t('已发送好友申请'));
    else this.emit('.add.friend', this.playerId);
  }
}

interface StripesOptions extends NodeOptions {
  src: string;
  slice?: string;
  rowHeight: number;
}

/** A ground on which every other row of a list is marked. */
export class ListBgGrid extends Node {
  constructor(parent: Node | null | undefined, { src, slice, rowHeight, ...options }: StripesOptions) {
    super(parent, options);
    const { width, height } = this;
    picture(this, { src, slice, width, height });
    // Marks the second, fourth and further even rows, as long as they fit completely. With rows of
    // 50 and a height of 220 the marks are at 50 and 150; at a height of 190 the one at 150 is
    // left out. `rowHeight` must be above 0, or the loop would not end.
    for (let y = rowHeight; y + rowHeight <= height; y += 2 * rowHeight) {
      picture(this, { src: 'active/blank_bg.png', slice: '3,7,3,7', y, width, height: rowHeight });
    }
  }
}

/** A small plate as wide as its text. */
export class DetailLabel extends Node {
  private readonly plate: Picture;
  private readonly text: Label;

  constructor(parent: Node | null | undefined, { src, ...options }: NodeOptions & { src: string }) {
    super(parent, options);
    this.plate = picture(this, { src, slice: '0,12,0,12' });
    this.text = label(this, { look: 'caption', size: 19, x: 10, centerY: 0 });
    // Setting the same text again takes over the plate's height, which counts in the node's size.
    this.plate.on('ready', () => this.setInfo(this.text.text));
  }

  setInfo(content: string): void {
    this.text.text = content;
    // Leaves 10 on either side of the text, which starts at x = 10: a text of 60 gives a plate of
    // 80.
    this.plate.width = this.text.textWidth + 20;
    this.resize(this.plate.width, this.plate.height);
  }
}
