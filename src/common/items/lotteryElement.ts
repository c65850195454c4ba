/*
 * Draws one won item as a card: a frame chosen by quality, a picture, a name strip and, for dice,
 * badges and a progress bar below. Plain items become `DiceChestVo` first, because quality, the
 * die and the article are read from that type. `setInfo` stores the item before it calls
 * `showProgress`, which looks at the stored item again, so a later call can hide or show the bar
 * without passing the item. `cardProgress` does the arithmetic for the bar apart from any node,
 * and `DiceProgress` turns its result into skins, text and font size.
 */
import { type Bar, bar, type Label, label, Node, type NodeOptions, type Picture, picture } from '../../engine';
import { DiceChestVo, type DiceEntity } from '../../model';
import { Quality } from '../../protocol';
import { nameAndCount } from '../format';
import type { Item } from './itemCells';

/** The size that the card's parts were laid out for. */
const design = { width: 205, height: 266 };
const nameStrip = 72;

/**
 * An item that is already a `DiceChestVo` comes back as the same object, so its die data is kept.
 */
export const chestItemOf = (item: Item): DiceChestVo =>
  item instanceof DiceChestVo ? item : new DiceChestVo().setArticleInfo(item);

/**
 * Dice take their quality from the die, other items from the article. A missing article or die
 * gives 0, which ends up with the plain frame.
 */
export const qualityOf = (item: DiceChestVo): number =>
  (item.article?.isdice ? item.dice?.dice?.quality : item.article?.pinzhi) ?? 0;

/**
 * Qualities below epic share one frame; from epic up the number becomes part of the file name, so
 * a picture must exist for it.
 */
export const cardFrame = (quality: number): string =>
  `diceres/lottery_item_bg${quality >= Quality.epic ? `_${quality}` : ''}.png`;

/** The cards held of a die, out of those that its next level takes. Long texts need a smaller font: `sizeStep` is 0 to 2. */
export function cardProgress(die: DiceEntity) {
  const { isMax, hasnum, diceConsume } = die;
  const needed = diceConsume?.consumedice ?? 0;
  // With 12 held of 50 the text is "12/50", 5 characters, so `sizeStep` is 0 and the value 0.24.
  // "1200/5000" has 9 characters and gives step 1, "12000/5000" has 10 and gives step 2. At the
  // top level only the held number is shown.
  const text = isMax ? `${hasnum}` : `${hasnum}/${needed}`;
  return {
    state: isMax ? 'max' : die.checkCanLevel() ? 'full' : 'empty',
    value: isMax ? 1 : hasnum / needed,
    text,
    sizeStep: text.length <= 7 ? 0 : text.length <= 9 ? 1 : 2,
  } as const;
}

/** How many copies of a die the player has toward its next level. */
export class DiceProgress extends Node {
  private readonly bar: Bar;
  private readonly arrow: Picture;
  private readonly count: Label;

  constructor(parent: Node, options?: NodeOptions) {
    // The size comes after the options and so cannot be overridden; a card of another size scales
    // this node instead.
    super(parent, { ...options, width: 240, height: 40 });
    this.bar = bar(this, {
      skin: 'diceres/pro_bg_b.png',
      fill: 'diceres/empty_bar_b.png',
      slice: '0,20,0,20',
      width: 240,
      height: 40,
    });
    this.arrow = picture(this, { x: -28, y: -20 });
    this.count = label(this, { look: 'value', width: 240, height: 40, align: 'center', valign: 'middle' });
  }

  setInfo({ dice }: DiceChestVo): void {
    // Without a die the bar keeps what it showed before.
    if (!dice) return;
    const { state, value, text, sizeStep } = cardProgress(dice);
    // `state` is part of both file names, so the strings that `cardProgress` returns must match
    // the pictures.
    this.bar.skin = `diceres/${state}_bar_b.png`;
    this.arrow.src = `diceres/${state}_arrow_b.png`;
    this.bar.value = value;
    this.count.text = text;
    this.count.size = [40, 36, 32][sizeStep];
  }
}

/** A won item as a card whose frame tells its quality. */
export class LotteryElement extends Node {
  private readonly bg: Picture;
  private readonly icon: Picture;
  private readonly nameTxt: Label;
  private readonly newBadge: Picture;
  private readonly crown: Picture;
  private readonly progress: DiceProgress;
  private item: DiceChestVo | undefined;

  constructor(parent?: Node | null, options: NodeOptions = {}) {
    super(parent, { ...design, ...options });
    const { width, height } = this;
    this.bg = picture(this, { slice: '25,20,72,25', width, height });
    // The picture is a square that must fit above the name strip. At the default size that is
    // min(130, 164, 194) = 130, placed at x 37.5 and y 36.
    const side = Math.min(130, width * 0.8, height - nameStrip);
    this.icon = picture(this, {
      x: (width - side) / 2,
      y: (height - nameStrip - side) / 2 + 4,
      width: side,
      height: side,
      fit: 'grow',
    });
    this.icon.origin.set(side / 2, side / 2);
    const strip = { x: 8, y: height - nameStrip, width: width - 16, height: nameStrip - 6 };
    this.nameTxt = label(this, { ...strip, look: 'value', size: 27, align: 'center', valign: 'middle', overflow: 'shrink' });
    this.newBadge = picture(this, { src: 'diceres/new.png', right: -20, top: -20 });
    this.crown = picture(this, { src: 'diceres/crown.png', scaleX: -1 });
    this.progress = new DiceProgress(this);
    const scaleX = width / design.width;
    const scaleY = height / design.height;
    // The bar is 240 wide, more than the default card, so x is negative to centre it: (205 - 240)
    // / 2 = -17.5. Its y is below the card's own height.
    this.progress.set({ scaleX, scaleY, x: (width - 240 * scaleX) / 2, y: height + 45 * scaleY });
    const placeCrown = () => this.crown.position.set((this.crown.width * 2) / 3, -this.crown.height / 3);
    // The offsets depend on the crown's size, so they are worked out again once its picture is
    // ready.
    this.crown.on('ready', placeCrown);
    placeCrown();
  }

  setInfo(item?: Item): void {
    // Without an item the card only hides; the rest stays as it was.
    this.visible = !!item;
    if (!item) return;
    const vo = chestItemOf(item);
    this.item = vo;
    const quality = qualityOf(vo);
    const isDice = vo.article?.isdice === true;
    this.bg.src = cardFrame(quality);
    this.icon.src = vo.article?.iconUrl ?? '';
    // Pictures of dice keep room around them for their crests.
    this.icon.scale.set(isDice ? 1.3 : 1);
    this.nameTxt.text = nameAndCount(vo.article?.name, vo.num);
    this.newBadge.visible = isDice && vo.dice?.isnew === 1;
    this.crown.visible = isDice && quality === Quality.legendary;
    if (isDice) this.progress.setInfo(vo);
    this.showProgress(isDice);
  }

  /** Only dice have progress to show. */
  showProgress(isShown: boolean): void {
    this.progress.visible = isShown && this.item?.article?.isdice === true;
  }
}
