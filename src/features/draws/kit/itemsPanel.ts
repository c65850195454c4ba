/*
 * Shows a list of items in a window with a paper ground. The constructor sets up the list and how
 * a cell is made; each call of setItems replaces what it shows.
 */
import { CloseType, CommonItemsElement, type Item, paper, StageClosePanel } from '../../../common';
import { list, type Node } from '../../../engine';
import { t } from '../../../tables';

/** Items in rows of four, each with its name. */
export class ItemsPanel extends StageClosePanel {
  private readonly items;

  constructor(title: string) {
    super({ height: 820, closeType: CloseType.both, title: t(title) });
    const ground = paper(this, { y: 80, across: 28, down: 108 });
    const make = (parent: Node) => {
      const cell = new CommonItemsElement(parent);
      // Adds the `show` method through which the list fills a row to the cell itself, so no
      // wrapping node is needed.
      return Object.assign(cell, { show: (item: Item) => cell.setInfo(item) });
    };
    const place = { x: 18, y: 18, width: 595, height: ground.height - 36, columns: 4, spaceX: 13, space: 20 };
    this.items = list<Item>(ground, { ...place, row: make });
  }

  setItems(items: Item[]): void {
    this.items.items = items;
  }
}
