import { DiceIcon, selectionCover } from '../../../common';
import { label, Node, type NodeOptions, type Picture, picture, type Row, row } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { DataBase, t } from '../../../tables';
import { recess } from '../cells';

/** Copies of a die, out of every frame. */
export function diePicture(parent: Node, diceid: number, options: NodeOptions & { size: number }): Picture {
  const { size, ...place } = options;
  const src = DataBase.getElementById('dice', diceid)?.article?.iconUrl;
  return picture(parent, { src, width: size, height: size, fit: 'grow', ...place });
}

/** Copies of a die in a swap; one of several says so. A tap emits '.select' with the die's id. */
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
    options: NodeOptions & { count: number; index?: number },
  ) {
    const { count, index = 0, ...place } = options;
    super(parent, { ...place, width: 96, height: 124 });
    diePicture(this, diceid, { size: 120, x: -12, y: -18 });
    label(this, { look: 'amount', text: `x${count}`, width: 96, y: 94, align: 'center' });
    if (index > 0) label(this, { look: 'value', text: t('或'), x: -45, y: 30, width: 40, align: 'center' });
    this.on('tap', () => this.emit('.select', diceid));
  }

  setSelect(diceid: number): void {
    this.frame.visible = diceid === this.diceid;
  }
}

interface Swap {
  /** The keys of what stands over the two sides. */
  titles: [left: string, right: string];
  one: number;
  others: number[];
  count: number;
}

/** The two sides of a swap: one die, and those of which one goes the other way. Answers the icons of these. */
export function swapSides(parent: Node, { titles, one, others, count }: Swap, place: { y: number; width: number }) {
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
  return others.map((diceid, index) => new ChangeDiceIcon(sides[1], diceid, { count, index }));
}

export const idsOf = (dice: DiceEntity[]): number[] => dice.map(({ diceid }) => diceid);

/** An owned die with the copies that the player holds. */
export class OwnedDice extends Node implements Row<DiceEntity> {
  vo: DiceEntity | undefined;
  private readonly icon = new DiceIcon(this, { x: 12, y: 24, width: 104, height: 104 });
  private readonly countTxt = label(this, { look: 'amount', x: 12, y: 132, width: 104, align: 'center' });
  private readonly cover = selectionCover(this.icon);

  constructor(
    parent: Node,
    private readonly isChosen?: (diceid: number) => boolean,
  ) {
    super(parent, { width: 130, height: 162 });
  }

  show(die: DiceEntity): void {
    this.vo = die;
    this.icon.setInfo(die);
    this.countTxt.text = `x${die.hasnum}`;
    this.cover.visible = this.isChosen?.(die.diceid) ?? false;
  }
}
