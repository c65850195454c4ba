/*
 * Places a node's visible children in rows and columns and sizes the node to hold them. `arrange`
 * works in two passes: it first measures the widest child of each column and the tallest of each
 * row, then turns those sizes into positions. It runs through `watchChildren` and again when
 * `space` is set. `row`, `column` and `grid` differ only in the rules they pass.
 */
import { Node, type NodeOptions, watchChildren } from '../node';
import { AutoSizeNode } from '../pictures/autoSizeNode';

/**
 * Share of a cell's free room that goes before the child: one 60 wide in a column of 100 starts at
 * (100 - 60) * 0.5 = 20 for `center`.
 */
const alignments = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };

interface Rules {
  columns: number;
  spaceX: number;
  spaceY: number;
  alignX?: 'left' | 'center' | 'right';
  alignY?: 'top' | 'middle' | 'bottom';
}

/** Lays its visible children out in rows of `columns` each. Hidden ones leave no gap. */
export class Layout extends AutoSizeNode {
  constructor(
    parent: Node | null | undefined,
    options: NodeOptions,
    private readonly rules: Rules,
  ) {
    super();
    this.set(options);
    watchChildren(this, this.arrange, this);
    parent?.add(this, options.under);
  }

  set space(value: number) {
    this.rules.spaceX = this.rules.spaceY = value;
    this.arrange();
  }

  /** Runs automatically, except after a child was scaled. */
  override arrange(): void {
    const { columns, spaceX, spaceY, alignX = 'left', alignY = 'top' } = this.rules;
    const shown = this.children.filter((child): child is Node => child instanceof Node && child.visible);
    const widths: number[] = [];
    const heights: number[] = [];
    const cells = shown.map((child, i) => {
      // With infinite columns `i % columns` is i and the row stays 0; with one column it is the
      // reverse.
      const column = i % columns;
      const row = Math.floor(i / columns);
      const width = child.width * child.scaleX;
      const height = child.height * child.scaleY;
      widths[column] = Math.max(widths[column] ?? 0, width);
      heights[row] = Math.max(heights[row] ?? 0, height);
      return { child, column, row, width, height };
    });
    // Sizes 30 and 50 with a space of 10 start at 0 and 40.
    const starts = (sizes: number[], space: number) => {
      let next = 0;
      return sizes.map((size) => {
        next += size + space;
        return next - size - space;
      });
    };
    const lefts = starts(widths, spaceX);
    const tops = starts(heights, spaceY);
    for (const { child, column, row, width, height } of cells) {
      // A node's position is that of its pivot, so the scaled pivot is added to bring its edge to
      // the cell.
      child.x = lefts[column] + (widths[column] - width) * alignments[alignX] + child.pivotX * child.scaleX;
      child.y = tops[row] + (heights[row] - height) * alignments[alignY] + child.pivotY * child.scaleY;
    }
    // Leaves out the space after the last size.
    const end = (starts: number[], sizes: number[]) => (sizes.length ? starts.at(-1)! + sizes.at(-1)! : 0);
    this.fitContent(end(lefts, widths), end(tops, heights));
  }
}

export const row = (parent?: Node | null, options: NodeOptions & { space?: number; align?: Rules['alignY'] } = {}): Layout =>
  new Layout(parent, options, {
    columns: Number.POSITIVE_INFINITY,
    spaceX: options.space ?? 0,
    spaceY: 0,
    alignY: options.align,
  });

export const column = (parent?: Node | null, options: NodeOptions & { space?: number; align?: Rules['alignX'] } = {}): Layout =>
  new Layout(parent, options, { columns: 1, spaceX: 0, spaceY: options.space ?? 0, alignX: options.align });

export const grid = (parent: Node | null | undefined, options: NodeOptions & Partial<Rules> & { columns: number }): Layout =>
  new Layout(parent, options, { ...options, spaceX: options.spaceX ?? 0, spaceY: options.spaceY ?? 0 });
