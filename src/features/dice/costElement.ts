/*
 * Shows one cost as an item icon with the amount held against the amount needed, green if it
 * suffices and red if not. `show` may be called again to display another cost.
 */
import { ItemGrid } from '../../common';
import { markup, Node, type NodeOptions, picture } from '../../engine';
import { countHeld, isEnough, LevelupItem } from '../../model';
import { type ArticleEntity, ColorEnum, Locale } from '../../tables';

/** What something costs: the item, how many the player has and how many it takes. */
export class CostElement extends Node {
  private readonly icon;
  private readonly count;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 118, height: 118, ...options });
    const { width, height } = this;
    picture(this, { src: 'library/item_bg.png', slice: '13,13,13,13', width, height });
    this.icon = new ItemGrid(this, { x: 12, y: 8, width: width - 24, height: height - 24 });
    // The icon lets taps through to this element, where owners listen for them.
    this.icon.touchable = false;
    // The text reaches 26 beyond either side, 118 + 52 = 170 at the default size, and shrinks if
    // it is longer still.
    this.count = markup(this, { look: 'amount', x: -26, width: width + 52, y: height + 6, align: 'center', overflow: 'shrink' });
  }

  show(cost: ArticleEntity): void {
    // A `LevelupItem` brings its own count and verdict; for other articles both are looked up in
    // the model.
    const [held, enough] = cost instanceof LevelupItem ? [cost.hasnum, cost.enough] : [countHeld(cost.id), isEnough(cost)];
    const color = enough ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT;
    this.icon.setInfo(cost);
    this.count.text = Locale.getHtmlString('A/B', [color, held, cost.num]) ?? '';
  }
}
