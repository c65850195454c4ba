/*
 * Shows twelve prize cells around a middle field and runs a light around them to the drawn one.
 * `setPrizes` fills the cells; `startTurn` empties the middle, sets the bulbs blinking and hands
 * the index to the ring. The ring reports back twice: '.stop' ends the blinking, and '.complete'
 * is passed on to whoever started the turn. The wheel does not show the win by itself, so the
 * caller has to call `showWon` afterwards. The won prize, the note and a pulsing placeholder share
 * the middle, and `showWon` and `setNote` keep them from showing over each other.
 */
import { type Item, ItemGrid, selectionCover, showArticleTip } from '../../../../common';
import { ease, label, Node, type NodeOptions, picture, timers, tween } from '../../../../engine';
import { RewardState } from '../../../../protocol';
import { t } from '../../../../tables';
import { nameOf, textOf } from './prizes';
import { placesAround, Ring, type RingCell } from './ring';

const step = 136;
const cellSize = 130;
const border = 22;
/**
 * Four cells in a row span three steps plus one cell, with the border on both sides: 3 * 136 + 130
 * + 2 * 22 = 582. A step is 6 wider than a cell, which leaves the gap between neighbours.
 */
export const wheelSize = 3 * step + cellSize + 2 * border;
const blinkTime = 100;

/** A prize of the wheel, with its name. */
class MidTurnItem extends Node implements RingCell {
  private readonly ground;
  private readonly icon = new ItemGrid(this, { x: 31, y: 10, width: 68, height: 68, touchable: false });
  private readonly nameTxt;
  private readonly cover = selectionCover(this, cellSize, cellSize);
  private item: Item | undefined;

  constructor(
    parent: Node,
    private readonly skin: string,
  ) {
    super(parent, { width: cellSize, height: cellSize });
    this.ground = picture(this, { src: `${skin}.png`, width: cellSize, height: cellSize, under: true });
    const line = { x: 10, y: 79, width: cellSize - 20, height: 40, align: 'center', valign: 'middle' } as const;
    this.nameTxt = label(this, { look: 'caption', size: 18, leading: -5, ...line, wrap: true, overflow: 'shrink' });
    this.cover.visible = false;
    // The cover was created by a field initializer, before the name label, so it is added again to
    // lie above it.
    this.add(this.cover);
    this.on('tap', () => this.item && showArticleTip(this.item));
  }

  setInfo(item: Item): void {
    this.item = item;
    this.icon.setInfo(item);
    // With more than one piece the text comes from `textOf`, otherwise the bare name is used; a
    // missing `num` counts as 0.
    this.nameTxt.text = (item.num ?? 0) > 1 ? textOf(item) : nameOf(item);
    this.cover.visible = item.state === RewardState.claimed;
  }

  set select(isLit: boolean) {
    // The lit look is a second picture: a skin "a/cell" switches between "a/cell.png" and
    // "a/cell_1.png".
    this.ground.src = `${this.skin}${isLit ? '_1' : ''}.png`;
  }
}

interface WheelOptions extends NodeOptions {
  /** The picture of a cell; that of a lit one ends in "_1". */
  cell: string;
  /** Two pictures of the bulbs around the wheel, each with every other bulb lit. */
  lights: readonly [string, string];
  restTime?: number;
}

/** Twelve prizes around the one that was won last. Emits '.complete' when it has stopped. */
export class Wheel extends Node {
  private readonly bulbs;
  private readonly ring: Ring<MidTurnItem>;
  private readonly placeholder;
  private readonly middle: Node;
  private readonly won;
  private readonly wonTxt;
  private readonly note;

  constructor(parent: Node, { cell, lights, restTime, ...options }: WheelOptions) {
    super(parent, { ...options, width: wheelSize, height: wheelSize });
    this.bulbs = lights.map((src) => picture(this, { src, width: wheelSize, height: wheelSize }));
    const make = (ring: Node) => new MidTurnItem(ring, cell);
    this.ring = new Ring(this, { x: border, y: border, places: placesAround(4, 4), stepX: step, stepY: step, make, restTime });
    this.ring.on('.stop', () => this.stopBlinking());
    this.ring.on('.complete', () => this.emit('.complete'));
    // The middle is the space of two by two cells without the gap behind them: it starts at 22 +
    // 136 = 158 and is 2 * 136 - 6 = 266 wide, so it ends at 424, 6 before the last column at 430.
    const room = { x: border + step, y: border + step, width: 2 * step - 6, height: 2 * step - 6 };
    // The placeholder is taken from the folder of the cell picture, so that folder must hold a
    // lucky_txt.png.
    this.placeholder = picture(this, { src: `${cell.split('/')[0]}/lucky_txt.png`, ...room });
    this.middle = new Node(this, { ...room, visible: false });
    const { width } = room;
    // Both parts are scaled by tweens; with the origin at their centre they grow in place instead
    // of from the top left corner.
    for (const part of [this.placeholder, this.middle]) part.origin.set(width / 2, width / 2);
    tween(this.placeholder).to({ scale: 1.08 }, 900, ease.sineInOut).to({ scale: 1 }, 900, ease.sineInOut).repeat();
    picture(this.middle, { src: 'shop/light_l.png', width, height: width });
    label(this.middle, { look: 'value', text: t('恭喜获得'), y: 22, width, align: 'center' });
    this.won = new ItemGrid(this.middle, { x: (width - 125) / 2, y: 66, width: 125, height: 125 });
    this.won.showTip = true;
    this.wonTxt = label(this.middle, { look: 'amount', y: 204, width, align: 'center', overflow: 'shrink' });
    this.note = label(this, { ...room, look: 'heading', align: 'center', valign: 'middle', wrap: true });
  }

  setPrizes(items: readonly Item[]): void {
    // A list shorter than the ring leaves the remaining cells as they were.
    for (const [index, cell] of this.ring.cells.entries()) if (items[index]) cell.setInfo(items[index]);
  }

  /** A text in the middle, shown while no won prize is there. */
  setNote(text: string): void {
    this.note.text = text;
    this.placeholder.visible = !text && !this.middle.visible;
  }

  showWon(item?: Item): void {
    // The pop-in has to be decided before `visible` is set below. A second win shown while the
    // middle is already open replaces the first without the animation.
    if (item && !this.middle.visible) tween(this.middle).from({ scale: 0.3 }, 320, ease.backOut);
    this.middle.visible = !!item;
    this.note.visible = !item;
    this.placeholder.visible = !item && !this.note.text;
    if (!item) return;
    this.won.setInfo(item);
    this.wonTxt.text = textOf(item);
  }

  startTurn(index: number): void {
    this.showWon();
    // Hiding one of the two pictures puts them out of step. `blink` flips both, so from here on
    // exactly one is visible; had both started visible, the whole rim would flash on and off.
    this.bulbs[1].visible = false;
    timers.loop(blinkTime, this, this.blink);
    this.ring.startTurn(index);
  }

  private blink(): void {
    for (const bulbs of this.bulbs) bulbs.visible = !bulbs.visible;
  }

  private stopBlinking(): void {
    // The loop is found again by the same owner and method that started it, so `blink` must be
    // passed as the method itself, not wrapped in a new function.
    timers.clear(this, this.blink);
    for (const bulbs of this.bulbs) bulbs.visible = true;
  }
}
