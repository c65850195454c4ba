/*
 * A popup list of sort orders that keeps one of them marked. A tap on a row goes to `choose`,
 * which hides the menu, moves the mark and tells listeners the index in `sorts`. Whoever shows the
 * menu again has to set `visible`, as it only hides itself.
 */
import { MusicPlayer } from '../../../common';
import { column, label, Node, type NodeOptions, picture } from '../../../engine';
import { t } from '../../../tables';
import { initialSort, sorts } from './sorts';

const rowHeight = 56;

/** The sort menu. Emits '.sort' with the index of a newly chosen order. */
export class DiceSortView extends Node {
  /**
   * Holds the highlight picture of each row, not the row itself, in the order of `sorts`.
   */
  private readonly entries;
  private chosen = initialSort;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { ...options, width: 220, height: sorts.length * rowHeight + 20, touchable: true });
    const { width, height } = this;
    picture(this, { src: 'diceres/des_bg.png', slice: '25,25,25,25', width, height });
    const lines = column(this, { x: 10, y: 10 });
    this.entries = sorts.map(({ name }, i) => {
      const entry = new Node(lines, { width: width - 20, height: rowHeight, touchable: true });
      const mark = picture(entry, {
        src: 'diceres/attr_lvup_bg.png',
        slice: '15,15,15,15',
        width: width - 20,
        height: rowHeight - 4,
      });
      label(entry, {
        look: 'value',
        text: t(name),
        width: width - 20,
        height: rowHeight - 4,
        align: 'center',
        valign: 'middle',
        overflow: 'shrink',
      });
      entry.on('tap', () => this.choose(i));
      return mark;
    });
    this.mark();
  }

  private choose(index: number): void {
    MusicPlayer.playSound('btnclick');
    this.visible = false;
    // A tap on the current order closes the menu without an event, so listeners do not sort again
    // for nothing.
    if (index === this.chosen) return;
    this.chosen = index;
    this.mark();
    this.emit('.sort', index);
  }

  private mark(): void {
    this.entries.forEach((mark, i) => {
      mark.visible = i === this.chosen;
    });
  }
}
