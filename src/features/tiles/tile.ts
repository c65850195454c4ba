import { box, ease, Node, picture, tween } from '../../engine';
import type { Cell } from './board';

export const cellSize = 83;
/** The speed of a moving tile in cells per frame. */
const speed = 1 / 5;

export const tilePicture = (kind: number): string => (kind ? `stargame/icon_${kind}.png` : '');

/** One of the tiles on the board. It stands on its lower edge, from which it springs. */
export class StarGameElement extends Node {
  private readonly body = box(this, {
    width: cellSize,
    height: cellSize,
    pivotX: cellSize / 2,
    pivotY: cellSize,
    x: cellSize / 2,
    y: cellSize,
  });
  private readonly face = picture(this.body, { width: cellSize, height: cellSize, fit: 'inside' });
  private readonly frame = picture(this.body, {
    src: 'stargame/selectsp.png',
    width: cellSize,
    height: cellSize,
    fit: 'inside',
    visible: false,
  });
  /** Cells still to travel. */
  moveNum = 0;
  private kind = 0;

  constructor(
    parent: Node,
    private home: Cell,
  ) {
    super(parent, { width: cellSize, height: cellSize, touchable: true });
    this.cell = home;
    this.on('down', () => this.spring(1.06, 0.9));
  }

  get cell(): Cell {
    return this.home;
  }
  set cell(cell: Cell) {
    this.home = cell;
    this.position.set(cell.column * cellSize, cell.row * cellSize);
  }

  /** The kind; 0 is an empty cell. */
  get gridId(): number {
    return this.kind;
  }
  set gridId(kind: number) {
    this.kind = kind;
    this.face.src = tilePicture(kind);
    this.select = false;
  }

  set select(isSelected: boolean) {
    this.frame.visible = isSelected;
    if (isSelected) this.spring(0.9, 1.14);
  }

  /** Grows into its place after `delay` milliseconds. */
  appear(delay: number): void {
    tween.cancel(this.body);
    this.body.set({ angle: 0, scale: 0 });
    tween(this.body).wait(delay).to({ scaleX: 1, scaleY: 1 }, 320, ease.backOut);
  }

  /** Moves on by one frame, down or to the left. Returns true while there is more to move. */
  move(isShift: boolean): boolean {
    const { column, row } = this.cell;
    const axis = isShift ? 'x' : 'y';
    const end = (isShift ? column - this.moveNum : row + this.moveNum) * cellSize;
    const left = Math.abs(end - this[axis]) - cellSize * speed;
    if (left > 0.01) {
      this[axis] = isShift ? end + left : end - left;
      return true;
    }
    this[axis] = end;
    this.moveNum = 0;
    if (isShift) this.spring(0.9, 1.06);
    else this.spring(1.14, 0.8);
    return false;
  }

  /** Shakes to show that it has no neighbour of its kind. */
  refuse(): void {
    this.spring(1, 1);
    tween(this.body).to({ angle: -7 }, 50).to({ angle: 6 }, 70).to({ angle: 0 }, 260, ease.elasticOut);
  }

  /** Distorts the tile, which then springs back into shape. */
  private spring(scaleX: number, scaleY: number): void {
    tween.cancel(this.body);
    this.body.set({ angle: 0, scaleX, scaleY });
    tween(this.body).to({ scaleX: 1, scaleY: 1 }, 420, ease.elasticOut);
  }
}
