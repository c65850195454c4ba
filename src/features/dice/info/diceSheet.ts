/*
 * Builds the fixed frame for the pages of a die and leaves the content to subclasses, which fill
 * it through `showHead` and `showAttributes` and add their own buttons. The parts are created once
 * and then only updated, so a page can be given another die without being rebuilt. Positions are
 * fixed numbers within a width of 656, which subclasses have to respect when they add something.
 */
import { CardCount } from '../../../common';
import { type Button, button, grid, label, markup, Node, picture, row } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { ColorEnum } from '../../../tables';
import type { Attribute } from '../attributes';
import { DicePortrait } from '../portrait';
import { AttributeCell } from './attributeCell';

export const sheetWidth = 656;
const cellsTop = 226;
const buttonsTop = 562;
const contentLeft = 196;

/** The layout that both pages of a die share: portrait, name, card count, six attributes and the buttons. */
export abstract class DiceSheet extends Node {
  readonly portrait = new DicePortrait(this, { x: 40, y: 12 });
  protected readonly nameTxt = label(this, {
    look: 'heading',
    x: contentLeft,
    y: 0,
    height: 40,
    valign: 'middle',
    overflow: 'shrink',
  });
  protected readonly stateTxt = label(this, { look: 'amount', x: contentLeft, y: 2, height: 40, valign: 'middle' });
  private readonly describeTxt;
  private readonly count = new CardCount(this, { x: 38, y: 172, width: 139, height: 28 }, [18, 17, 16]);
  protected readonly cells: AttributeCell[];
  protected readonly attributes = grid(this, { columns: 2, spaceX: 12, spaceY: 10, centerX: 0, y: cellsTop });
  /** Up to three large buttons; hidden ones leave no gap. */
  protected readonly buttons = row(this, { space: 12, centerX: 0, y: buttonsTop });
  /** One line between the attributes and the buttons. */
  protected readonly noteTxt = markup(this, { look: 'amount', y: 514, x: 30, width: sheetWidth - 60, height: 40 });

  constructor() {
    super(null, { width: sheetWidth, height: 650 });
    const ground = picture(this, {
      src: 'diceres/des_bg.png',
      slice: '25,25,25,25',
      x: contentLeft - 4,
      y: 46,
      width: 424,
      height: 104,
    });
    this.describeTxt = label(ground, { look: 'caption', strokeWidth: 0, x: 14, y: 8, width: 396, height: 84, valign: 'middle' });
    this.describeTxt.restyle({ wrap: true, overflow: 'shrink' });
    this.noteTxt.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
    // Created here and not beside the field, as the grid that holds them is initialised after this
    // field's declaration.
    this.cells = Array.from({ length: 6 }, () => new AttributeCell(this.attributes));
  }

  /**
   * A die without a table row leaves the whole head unchanged.
   */
  protected showHead(die: DiceEntity, state: string, description: string, isAwakened = false): void {
    const { nameTxt, stateTxt } = this;
    const row = die.dice;
    if (!row) return;
    this.portrait.show(row, isAwakened);
    nameTxt.color = stateTxt.color = ColorEnum.getColorByDiceQuality(row.quality);
    nameTxt.stroke = ColorEnum.getStrokeByDiceQuality(row.quality);
    nameTxt.text = row.name;
    stateTxt.text = state;
    // Name and state share 410 units, and the state has priority. A state 120 wide leaves the name
    // at most 290, and a longer name shrinks. The state then starts at 196 + 290 + 16 = 502.
    nameTxt.width = Math.min(nameTxt.textWidth, 410 - stateTxt.textWidth);
    stateTxt.x = nameTxt.x + nameTxt.width + 16;
    this.describeTxt.text = description;
    this.count.setInfo(die);
  }

  protected showAttributes(attributes: Attribute[], ground: string): void {
    this.cells.forEach((cell, i) => {
      // With fewer than six attributes the remaining cells keep what they showed before, so
      // callers should pass a full list.
      if (attributes[i]) cell.show(attributes[i], ground);
    });
  }

  /** A small button above the attributes; there is room for three. */
  protected addSwitch(place: number, text: string, onTap: () => void): Button {
    // Places 0, 1 and 2 start at 196, 338 and 480. With a width of 134 the gaps are 8, and the
    // third ends at 614, inside the sheet.
    return button(this, { look: 'blue-small', text, x: contentLeft + place * 142, y: 164, width: 134, onTap });
  }
}
