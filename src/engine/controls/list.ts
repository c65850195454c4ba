import type { Node } from '../node';
import { Scroll, type ScrollOptions } from './scroll';

/** The view of one item; it is recycled for other items while the list scrolls. */
export type Row<T> = Node & { show(item: T, index: number): void };

export interface ListOptions<T> extends ScrollOptions {
  row: (parent: Node) => Row<T>;
  items?: T[];
  /** Between rows, and between columns unless `spaceX` is set. */
  space?: number;
  spaceX?: number;
  /** How many items stand side by side. */
  columns?: number;
}

/** A scroll panel for any number of equal rows: only those in sight exist. A tap on one emits 'pick' with item and index. */
export class List<T = unknown> extends Scroll {
  private entries: T[];
  private readonly make: (parent: Node) => Row<T>;
  private readonly columns: number;
  private readonly space: number;
  private readonly spaceAcross: number;
  private readonly shown = new Map<number, Row<T>>();
  private readonly spare: Row<T>[] = [];
  private rowSize: { along: number; across: number } | undefined;

  constructor(parent: Node | null | undefined, options: ListOptions<T>) {
    super(null, options);
    this.make = options.row;
    this.columns = options.columns ?? 1;
    this.space = options.space ?? 0;
    this.spaceAcross = options.spaceX ?? this.space;
    this.entries = options.items ?? [];
    this.on('resize', this.fill);
    this.fill();
    parent?.add(this, options.under);
  }

  get items(): T[] {
    return this.entries;
  }
  set items(items: T[]) {
    this.entries = items;
    this.refresh();
  }

  /** Shows the items again after they changed. */
  refresh(): void {
    for (const index of [...this.shown.keys()]) this.hide(index);
    if (this.offset > this.end) this.offset = this.end;
    this.fill();
  }

  /** The row that shows an item, while it is in sight. */
  rowOf(index: number): Row<T> | undefined {
    return this.shown.get(index);
  }

  /** Scrolls an item to the start of the viewport. */
  scrollTo(index: number, duration = 0): void {
    const to = Math.floor(index / this.columns) * this.step;
    if (duration) this.glide(to, duration);
    else this.offset = to;
  }

  override get extent(): number {
    if (!this.entries?.length) return 0;
    return Math.ceil(this.entries.length / this.columns) * this.step - this.space;
  }

  protected override show(position: number): void {
    super.show(position);
    this.fill();
  }

  private get step(): number {
    if (!this.rowSize) {
      const row = this.take();
      this.rowSize = this.horizontal ? { along: row.width, across: row.height } : { along: row.height, across: row.width };
      row.visible = false;
      this.spare.push(row);
    }
    return Math.max(1, this.rowSize.along + this.space);
  }

  private fill(): void {
    if (!this.entries.length) return;
    const { step, columns, offset } = this;
    const size = this.horizontal ? this.width : this.height;
    const first = Math.max(0, Math.floor((offset + this.space) / step)) * columns;
    const end = Math.min(this.entries.length, Math.ceil((offset + size) / step) * columns);
    for (const index of [...this.shown.keys()]) if (index < first || index >= end) this.hide(index);
    for (let index = first; index < end; index++) if (!this.shown.has(index)) this.put(index);
  }

  private put(index: number): void {
    const row = this.take();
    const along = Math.floor(index / this.columns) * this.step;
    const across = (index % this.columns) * (this.rowSize!.across + this.spaceAcross);
    row.position.set(this.horizontal ? along : across, this.horizontal ? across : along);
    row.visible = true;
    this.shown.set(index, row);
    row.show(this.entries[index], index);
  }

  private hide(index: number): void {
    const row = this.shown.get(index)!;
    row.visible = false;
    this.shown.delete(index);
    this.spare.push(row);
  }

  private take(): Row<T> {
    const spare = this.spare.pop();
    if (spare) return spare;
    const row = this.make(this.content);
    row.touchable ??= true;
    row.on('tap', () => {
      for (const [index, shown] of this.shown) if (shown === row) return void this.emit('pick', this.entries[index], index);
    });
    return row;
  }
}

export const list = <T>(parent: Node | null | undefined, options: ListOptions<T>): List<T> => new List(parent, options);
