import { FormationDice, selectionCover } from '../../../common';
import { label, Node, type NodeOptions, type Picture, picture, type Row, row } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { DataBase, t } from '../../../tables';
import { recess } from '../cells';

export const plainIcon = (diceid: number): string | undefined => DataBase.getElementById('dice', diceid)?.article?.iconUrl;

/** An awakened die has a picture of its own. */
export const ownedIcon = ({ diceid, dice, awakennum }: DiceEntity): string | undefined =>
  awakennum > 0 ? dice?.awakenIcon : plainIcon(diceid);

/** A die without any frame. */
export function diePicture(parent: Node, src: string | undefined, { size, ...place }: NodeOptions & { size: number }): Picture {
  return picture(parent, { src, width: size, height: size, fit: 'grow', ...place });
}

/** Copies of a die in a swap; `hasOr` puts an "or" before them. A tap emits '.select' with the die's id. */
class ChangeDiceIcon extends Node {
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    slice: '20,20,20,20',
    x: -8,
    y: -8,
    width: 112,
    height: 112,
    visible: false,
  });

  constructor(
    parent: Node,
    private readonly diceid: number,
    options: NodeOptions & { count: number; hasOr?: boolean },
  ) {
    const { count, hasOr, ...place } = options;
    super(parent, { ...place, width: 96, height: 124 });
    diePicture(this, plainIcon(diceid), { size: 120, x: -12, y: -18 });
    label(this, { look: 'amount', text: `x${count}`, width: 96, y: 94, align: 'center' });
    if (hasOr) label(this, { look: 'value', text: t('或'), x: -45, y: 30, width: 40, align: 'center' });
    this.on('tap', () => this.emit('.select', diceid));
  }

  setSelect(diceid: number): void {
    this.frame.visible = diceid === this.diceid;
  }
}

interface Swap {
  /** The keys of the titles over the two sides. */
  titles: [left: string, right: string];
  one: number;
  others: number[];
  count: number;
  /** Leaves out the "or" between the others, where the player is to pick one of them. */
  isChoice?: boolean;
}

/** The two sides of a swap: one die, and the others of which one is given for it. Returns the icons of the others. */
export function swapSides(parent: Node, { titles, one, others, count, isChoice }: Swap, place: { y: number; width: number }) {
  const { width } = place;
  const both = new Node(parent, { ...place, height: 184, centerX: 0 });
  const leftWidth = others.length > 1 ? 144 : (width - 56) / 2;
  const sides = [
    { x: 0, width: leftWidth },
    { x: leftWidth + 56, width: width - leftWidth - 56 },
  ].map((side, i) => {
    const ground = recess(both, { ...side, height: both.height });
    label(ground, { look: 'caption', text: t(titles[i]), width: side.width, y: 6, align: 'center', overflow: 'shrink' });
    return row(ground, { space: 50, centerX: 0, y: 54 });
  });
  picture(both, { src: 'union/arrow.png', x: leftWidth + 4, centerY: 0, width: 48, height: 48 });
  new ChangeDiceIcon(sides[0], one, { count });
  return others.map((diceid, index) => new ChangeDiceIcon(sides[1], diceid, { count, hasOr: index > 0 && !isChoice }));
}

export const idsOf = (dice: DiceEntity[]): number[] => dice.map(({ diceid }) => diceid);

/** A die of the collection with its copies and its way to the next level; ticked while it is chosen. */
export class ChangeDiceElement extends FormationDice implements Row<DiceEntity> {
  private readonly cover = selectionCover(this);

  constructor(
    parent: Node,
    private readonly isChosen?: (diceid: number) => boolean,
  ) {
    super(parent, 130);
    // The level badge juts out of the card's corner, where the list would cut it off.
    this.set({ pivotX: -5, pivotY: -5 });
  }

  override show(die: DiceEntity): void {
    super.show(die);
    this.cover.visible = this.isChosen?.(die.diceid) ?? false;
  }
}
