import { type Item, MusicPlayer, PackageGrid } from '../../../common';
import { Node, type NodeOptions, picture, timers, tween } from '../../../engine';

const cellSize = 84;
const pitch = cellSize + 14;
/** The place, counted from the left, where the frame marks the prize. */
const framePlace = 2;
const driftDelay = 1000;
const turnTime = 5000;
const pause = 1200;
/** How often the whole strip passes before it stops. */
const rounds = 8;

/** A prize whose odds are raised. */
export const isFeatured = ({ state }: Item): boolean => state === 1;

/** Easing that speeds up and then slows down. */
const lotteryround = (part: number): number => {
  if (part <= 1 / 4) return 6.4 * part * part;
  if (part <= 1 / 2) return 0.4 + 0.4 * (11 - 12 * part) * (part - 1 / 4);
  return 0.9 + 0.2 * (3 - 2 * part) * (part - 1 / 2);
};

/** The x of a prize once the strip has moved by `travelled` pixels: cells that leave at one end come back at the other. */
export function cellX(index: number, travelled: number, count: number): number {
  const length = count * pitch;
  const x = (index * pitch - travelled) % length;
  if (x < -pitch) return x + length;
  return x > (count - 1) * pitch ? x - length : x;
}

/** How far the strip has to travel until a prize stands in the frame. */
export const distanceTo = (index: number, count: number): number => pitch * ((index - framePlace + count) % count);

/** A strip of prizes that drifts past a window, and stops with the won one in the frame. */
export class Roulette extends Node {
  private readonly strip = new Node(this, { width: 586, height: 120 });
  private readonly frame = picture(this, { src: 'advertisechest/mask.png', x: framePlace * pitch - 5, y: 8, touchable: false });
  private cells: Node[] = [];
  private travelled = 0;
  private isTurning = false;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { width: 586, height: 120, ...options });
    this.strip.clip = true;
  }

  get posx(): number {
    return this.travelled;
  }
  set posx(value: number) {
    this.travelled = value;
    this.cells.forEach((cell, index) => {
      cell.x = cellX(index, value, this.cells.length);
    });
  }

  /** `colors`: a value above 0 highlights the ground of that prize. `framedIndex`: the prize that begins in the frame. */
  setInfo(prizes: Item[], colors: number[], framedIndex: number): void {
    if (this.isTurning) return;
    this.strip.clear();
    this.cells = prizes.map((prize, index) => {
      const cell = new PackageGrid(this.strip, { y: 17, width: cellSize, height: cellSize });
      cell.setInfo({ id: prize.id, num: prize.num });
      cell.showTip = true;
      cell.setSelect(colors[index] > 0, 'library/item_bg_1.png');
      if (isFeatured(prize)) picture(cell, { src: 'advertisechest/ad_up.png', right: -8, top: -10, touchable: false });
      return cell;
    });
    this.posx = distanceTo(framedIndex, prizes.length);
    timers.once(driftDelay, this, this.startTurn);
  }

  /** `stopped` runs when the strip has stopped, `done` a moment later. */
  turnTo(index: number, stopped: () => void, done: () => void): void {
    const count = this.cells.length;
    this.isTurning = true;
    timers.clear(this);
    this.frame.visible = true;
    MusicPlayer.playSound('adturnstart');
    tween(this)
      .to({ posx: pitch * (rounds * count + index - framePlace) }, turnTime, lotteryround)
      .call(() => {
        this.posx = distanceTo(index, count);
        MusicPlayer.playSound('adturnstop');
        stopped();
      })
      .wait(pause)
      .call(() => {
        this.isTurning = false;
        done();
      });
  }

  private startTurn(): void {
    this.frame.visible = false;
    timers.loop(20, this, this.drift);
  }

  private drift(): void {
    this.posx = (this.travelled + 1) % (this.cells.length * pitch);
  }
}
