/*
 * Provides the status texts a player can choose from, a line that draws one and a menu that lists
 * them. Statuses are known by an index from 0, which the menu emits on the page it was given; it
 * neither stores the choice nor closes itself.
 */
import { label, Node, picture } from '../../engine';
import { t } from '../../tables';

/** How many status texts a player can choose from. */
const statusCount = 6;

/**
 * Files and text keys count from 1, so index 0 gives `state_text_1` and index 5 `state_text_6`.
 */
export const statusOf = (index: number) => ({ icon: `friend/state_text_${index + 1}.png`, text: t(`state_text_${index + 1}`) });

/** A status text with its icon. */
export class StatusLine extends Node {
  private readonly icon = picture(this, { x: 4, width: 28, height: 28, centerY: 0, fit: 'inside' });
  private readonly text = label(this, { look: 'caption', x: 38, valign: 'middle', overflow: 'shrink' });

  constructor(parent: Node, options: { x?: number; y?: number; width: number; height: number }) {
    super(parent, options);
    this.text.resize(options.width - 44, options.height);
  }

  show({ icon, text }: { icon: string; text: string }): void {
    this.icon.src = icon;
    this.text.text = text;
  }
}

/** The menu of status texts. Emits '.state.selected.click' on the page. */
export class StateTextMenu extends Node {
  constructor(parent: Node, page: Node, chosen: number) {
    // Six lines of 52 plus 40 for the borders make 352.
    super(parent, { width: 344, height: statusCount * 52 + 40, touchable: true });
    picture(this, { src: 'library/panelbg_b.png', slice: '20,20,25,20', width: this.width, height: this.height });
    for (let index = 0; index < statusCount; index++) {
      const line = new StatusLine(this, { x: 15, y: 18 + index * 52, width: 314, height: 50 });
      line.show(statusOf(index));
      const ground = { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width: 314, height: 50, under: true };
      // With a `chosen` outside 0 to 5, no line is marked.
      if (index === chosen) picture(line, ground);
      line.on('tap', () => page.emit('.state.selected.click', index));
    }
  }
}
