import { Node, type NodeOptions, type Row, type Scroll } from '../../engine';

/** Cells near the seen part are ready before they are seen. */
const margin = 100;

interface GridOptions<T, Cell extends Row<T>> extends NodeOptions {
  columns: number;
  spaceX: number;
  spaceY: number;
  make: (parent: Node) => Cell;
}

/** Equal cells side by side, made once and used again. Within a scroll panel only those near the seen part are drawn. */
export class CellGrid<T, Cell extends Row<T>> extends Node {
  /** The cells that show something, in order. */
  cells: Cell[] = [];
  private readonly made: Cell[] = [];

  constructor(
    parent: Node | null | undefined,
    private readonly options: GridOptions<T, Cell>,
  ) {
    super(parent, options);
  }

  show(items: readonly T[]): void {
    const { columns, spaceX, spaceY, make } = this.options;
    while (this.made.length < items.length) this.made.push(make(this));
    this.cells = this.made.slice(0, items.length);
    for (const cell of this.made.slice(items.length)) cell.visible = false;
    this.cells.forEach((cell, i) => {
      cell.position.set((i % columns) * (cell.width + spaceX), Math.floor(i / columns) * (cell.height + spaceY));
      cell.visible = true;
      cell.show(items[i], i);
    });
    const [first] = this.made;
    const lines = Math.ceil(items.length / columns);
    if (first) this.resize(columns * (first.width + spaceX) - spaceX, Math.max(0, lines * (first.height + spaceY) - spaceY));
  }

  /** Hides what the panel does not show at the moment. */
  cull(panel: Scroll): void {
    const top = this.fromStage(0, panel.toStage(0, 0).y).y - margin;
    const bottom = top + panel.height + 2 * margin;
    for (const cell of this.cells) cell.visible = cell.y + cell.height > top && cell.y < bottom;
  }
}
