/*
 * Lists prizes in a dialog that is closed by its shade. `setItems` fills the list, whose cells
 * show icon and name, and a tap hands the item to `explain`, which callers can replace to show
 * something other than the usual tip.
 */
import { CloseType, type Item, paper, StageClosePanel, showArticleTip } from '../../../../common';
import { label, list, Node, picture, type Row } from '../../../../engine';
import { t } from '../../../../tables';
import { iconOf, nameOf } from './prizes';

/** A prize with its name, and without a count. */
class PrizeCell extends Node implements Row<Item> {
  private readonly icon;
  private readonly nameTxt;

  constructor(parent: Node) {
    super(parent, { width: 139, height: 190 });
    const { width, height } = this;
    picture(this, { src: 'diceres/lottery_item_bg.png', slice: '25,20,72,25', width, height });
    this.icon = picture(this, { y: 14, width, height: 98, fit: 'inside' });
    const band = { x: 11, y: height - 77, width: width - 22, height: 64, align: 'center', valign: 'middle' } as const;
    this.nameTxt = label(this, { ...band, look: 'caption', wrap: true, overflow: 'shrink' });
  }

  /**
   * The parts are built once in the constructor and only their content is swapped here, so a cell
   * can be reused for another prize.
   */
  show(item: Item): void {
    this.icon.src = iconOf(item);
    this.nameTxt.text = nameOf(item);
  }
}

/** Prizes in rows of four; a tap explains one. */
export class ItemsPanel extends StageClosePanel {
  private readonly items;

  constructor(title: string, explain: (item: Item) => void = showArticleTip) {
    super({ height: 820, closeType: CloseType.shade, title: t(title) });
    const ground = paper(this, { y: 80, insetX: 28, insetY: 108 });
    // Four cells of 139 and three gaps of 13 fill the width of 595 exactly; change these numbers
    // together.
    const place = { x: 18, y: 18, width: 595, height: ground.height - 36, columns: 4, spaceX: 13, space: 20 };
    this.items = list<Item>(ground, { ...place, row: (parent) => new PrizeCell(parent) });
    this.items.on('pick', (item: Item) => explain(item));
  }

  setItems(items: Item[]): void {
    this.items.items = items;
  }
}
