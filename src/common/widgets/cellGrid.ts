import { Node, type NodeOptions, type Row, stage, timers } from '../../engine';

/** Cells within this distance of the screen are prepared, one per frame: their pictures are there before they are seen. */
const margin = 400;

interface GridOptions<T, Cell extends Row<T>> extends NodeOptions {
  cell: { width: number; height: number };
  columns?: number;
  spaceX?: number;
  spaceY?: number;
  make: (parent: Node) => Cell;
  /** Tells items apart, for lists where a tap must not pick an item that has moved under the finger meanwhile. */
  idOf?: (item: T) => number;
}

/**
 * Equal cells on a long page that scrolls. It has its full size at once, but only cells near the screen are made and drawn.
 * A tap on a cell emits 'pick' with its item.
 */
export class CellGrid<T, Cell extends Row<T>> extends Node {
  private items: readonly T[] = [];
  private readonly made: (Cell | undefined)[] = [];
  /** The indexes whose cells show their present item. */
  private readonly filled = new Set<number>();
  private readonly columns: number;
  private readonly step: { x: number; y: number };

  constructor(
    parent: Node | null | undefined,
    private readonly options: GridOptions<T, Cell>,
  ) {
    super(null, options);
    const { cell, columns = 1, spaceX = 0, spaceY = 0 } = options;
    this.columns = columns;
    this.step = { x: cell.width + spaceX, y: cell.height + spaceY };
    this.width = columns * this.step.x - spaceX;
    // Not at once: what lies above may still change its height.
    this.on('enter', () => timers.everyFrame(this, this.updateCells));
    this.on('leave', () => timers.clear(this));
    parent?.add(this);
  }

  /** The cells that show something by now, in order. */
  get cells(): Cell[] {
    return this.made.filter((cell, i): cell is Cell => !!cell && this.filled.has(i));
  }

  show(items: readonly T[]): void {
    this.items = items;
    this.filled.clear();
    this.height = Math.max(0, Math.ceil(items.length / this.columns) * this.step.y - (this.options.spaceY ?? 0));
  }

  private updateCells(): void {
    const { items, made, filled } = this;
    const top = this.fromStage(0, 0).y;
    let filledNow = 0;
    for (let i = 0; i < Math.max(items.length, made.length); i++) {
      const y = this.placeOf(i).y - top;
      const distance = i < items.length ? Math.max(y - stage.height, -y - this.step.y) : Number.POSITIVE_INFINITY;
      // Cells in sight are filled one row per frame, or at once if they have been made already.
      const isDue = distance < 0 ? made[i] || filledNow < this.columns : distance < margin && !filledNow;
      if (isDue && !filled.has(i)) {
        this.fill(i);
        filledNow++;
      }
      const cell = made[i];
      if (cell) cell.visible = filled.has(i) && distance < margin;
    }
  }

  private placeOf(index: number): { x: number; y: number } {
    return { x: (index % this.columns) * this.step.x, y: Math.floor(index / this.columns) * this.step.y };
  }

  private idAt(index: number): number | undefined {
    if (index >= this.items.length) return undefined;
    return this.options.idOf?.(this.items[index]) ?? index;
  }

  private fill(index: number): void {
    const cell = this.made[index] ?? this.make(index);
    this.filled.add(index);
    cell.show(this.items[index], index);
  }

  private make(index: number): Cell {
    const cell = this.options.make(this).set(this.placeOf(index));
    // The list may change while the finger rests on the cell.
    let pressed: number | undefined;
    cell.on('down', () => {
      pressed = this.idAt(index);
    });
    cell.on('tap', () => pressed !== undefined && pressed === this.idAt(index) && this.emit('pick', this.items[index]));
    this.made[index] = cell;
    return cell;
  }
}
