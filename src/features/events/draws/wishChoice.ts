/*
 * Two windows and a helper for a draw among six wishes. In the first, every tap on a candidate or
 * a filled slot goes through `toggle`, which edits `chosen`; `showChosen` then repaints slots and
 * marks from that array, and `finish` passes the ids to the `confirm` callback. The second only
 * displays: its owner has to move the light through `ring`, listen to `btnStart` and call
 * `setLuck`.
 */
import {
  addMsg,
  CloseType,
  entityOf,
  type Item,
  ItemGrid,
  PackageGrid,
  paper,
  StageClosePanel,
  selectionCover,
  showAlert,
  showArticleTip,
} from '../../../common';
import { PicturePanel, paragraphs } from '../../../common/eventWindow';
import { button, ease, grid, label, Node, picture, row, scroll, tween } from '../../../engine';
import { t } from '../../../tables';
import { placesAround, Ring, type RingCell } from './kit';

/**
 * The help lines, the label and the message below spell out six themselves, so another count has
 * to be changed there too.
 */
const wishes = 6;
const help = [
  '1.你需要在奖池内选取任意6个心愿奖品',
  '2.选取完成后，这6个心愿奖品将会放置在6个礼包内',
  '3.在点击【开始抽奖】后，你会在6个礼包内随机获得一个奖品',
  '4.幸运抽奖完成后，许愿池的幸运值进度条将会扣除一定值',
  '5.各奖励获取概率均为：0.166',
];

/** Opens the information of a chest, a coin or a die; other wishes open nothing. */
export function explainWish(item: Item): void {
  const { article } = entityOf(item);
  // The coin test comes first, so an article flagged as both coin and die opens the alert. An item
  // without an article falls through both tests.
  if (article?.ischangecoin) showAlert(article.description, { title: article.name });
  else if (article?.isdicechest || article?.isdice) showArticleTip(item);
}

/** The player chooses what may lie in the six parcels. */
export class WishChangeSelectDiceAlert extends StageClosePanel {
  private readonly ground = paper(this, { y: 90, insetX: 30, insetY: 160 });
  /**
   * Slot `i` displays `chosen[i]`; the two arrays have to keep the same length and order.
   */
  private readonly slots;
  /** A wish that is taken out leaves its slot empty for the next one. */
  private readonly chosen: (Item | undefined)[] = Array(wishes).fill(undefined);
  /**
   * Keyed by the item object, not its id. `toggle` compares objects as well, so two candidates
   * with equal ids would still be marked separately.
   */
  private readonly marks = new Map<Item, Node>();

  constructor(
    candidates: readonly Item[],
    private readonly confirm: (ids: number[]) => void,
  ) {
    super({ height: 910, closeType: CloseType.both, title: t('幸运抽奖') });
    this.setHelpInfo(t('幸运抽奖活动说明'), paragraphs(...help));
    const { ground } = this;
    label(ground, { look: 'paper', text: t('你的心愿骰子：'), x: 16, y: 14 });
    const line = row(ground, { x: 13, y: 50, space: 10 });
    this.slots = Array.from({ length: wishes }, (_, index) => {
      const slot = new Node(line, { width: 90, height: 90, touchable: true });
      picture(slot, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', width: 90, height: 90 });
      // `chosen` is read at the time of the tap: an empty slot does nothing, and a filled one
      // hands its item to `toggle`, which takes it out.
      slot.on('tap', () => this.chosen[index] && this.toggle(this.chosen[index]));
      return new ItemGrid(slot, { width: 90, height: 90, touchable: false });
    });
    button(ground, { look: 'yellow', text: t('确定'), centerX: 0, y: 158, onTap: () => this.finish() });
    label(ground, { look: 'paper', text: t('请选择6个心愿骰子：'), x: 16, y: 246 });
    // The list starts at 280 and leaves 12 below it, which makes the 292.
    const area = scroll(ground, { x: 0, y: 280, width: ground.width, height: ground.height - 292 });
    const cells = grid(area.content, { x: 30, y: 6, columns: 4, spaceX: 22, spaceY: 18 });
    for (const item of candidates) {
      const cell = new PackageGrid(cells, { width: 124, height: 124 });
      cell.setInfo(item);
      this.marks.set(item, selectionCover(cell));
      cell.on('tap', () => this.toggle(item));
    }
    const note = t('6个心愿骰子只能选择一次，请谨慎挑选！');
    label(this.body, { look: 'small', text: note, bottom: 28, width: this.width, align: 'center' });
    // Has to come after the slots and marks exist, because it walks both; with nothing chosen yet
    // it hides each mark.
    this.showChosen();
  }

  /**
   * With A, B, C in the first slots, tapping B leaves A, empty, C; tapping D then puts D in slot
   * 1, the first gap. When all six are taken, a new item finds neither index and is ignored, while
   * a chosen one can still be removed.
   */
  private toggle(item: Item): void {
    const index = this.chosen.indexOf(item);
    const free = this.chosen.indexOf(undefined);
    if (index >= 0) this.chosen[index] = undefined;
    else if (free >= 0) this.chosen[free] = item;
    this.showChosen();
  }

  private showChosen(): void {
    for (const [index, slot] of this.slots.entries()) slot.setInfo(this.chosen[index] ?? {});
    for (const [item, mark] of this.marks) mark.visible = this.chosen.includes(item);
  }

  private finish(): void {
    // A gap in any slot stops here and keeps the window open, so the callback receives a full set
    // of six.
    if (this.chosen.includes(undefined)) {
      addMsg(t('你必须选择6种骰子'));
      return;
    }
    // The ids go out in slot order, while the window is still open. The check above has ruled out
    // undefined entries, so `?.` is there for the type checker.
    this.confirm(this.chosen.map((item) => item?.id ?? 0));
    this.closePanel();
  }
}

const size = 160;

/** A parcel that shows what was in it once it is open. */
class WishChoiceRewardElement extends Node implements RingCell {
  private readonly parcel = picture(this, { src: 'wish/wish_no_open.png', width: size, height: size });
  /**
   * Centred in the parcel: (160 - 110) / 2 = 25.
   */
  private readonly prize = new ItemGrid(this, { x: 25, y: 25, width: 110, height: 110, visible: false });

  constructor(parent: Node) {
    super(parent, { width: size, height: size });
    this.prize.on('.select', explainWish);
  }

  /**
   * Both lighting and unlighting hide the prize, so a parcel stays open only if `setInfo` comes
   * after the last change of `select`.
   */
  set select(isLit: boolean) {
    this.parcel.src = `wish/wish_${isLit ? 'selected' : 'no_open'}.png`;
    this.prize.visible = false;
  }

  setInfo(prize: Item): void {
    this.parcel.src = 'wish/wish_open.png';
    this.prize.setInfo(prize);
    this.prize.visible = true;
    // Half of 110, so the prize grows from its middle and not from its corner.
    this.prize.origin.set(55, 55);
    tween(this.prize).from({ scale: 0.2 }, 400, ease.backOut);
  }
}

/** The lucky draw: a light runs over six parcels and opens one. */
export class WishChoiceRewardPanel extends PicturePanel {
  /**
   * Field initialisers run once `super` has returned, which is why `this.body` can be used here.
   */
  readonly ring = new Ring(this.body, {
    x: 66,
    y: 272,
    places: placesAround(3, 2),
    stepX: 194,
    stepY: 196,
    make: (parent) => new WishChoiceRewardElement(parent),
  });
  readonly btnStart = button(this.body, { look: 'yellow', text: t('开始抽奖'), centerX: 0, y: 700, width: 280 });

  constructor() {
    super({ background: 'wish_choise_bg.png', closeType: CloseType.shade });
    this.btnHelp.visible = true;
  }

  /**
   * Changes only the button's grey state; the caller judges whether the luck is full.
   */
  setLuck(isFull: boolean): void {
    this.btnStart.grey = !isFull;
  }
}
