import { DiceIcon, selectionCover } from '../../../common';
import { label, Node, type NodeOptions, type Picture, picture, type Row, row } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { DataBase, t } from '../../../tables';

/** Copies of a die, out of every frame. */
export function diePicture(parent: Node, diceid: number, options: NodeOptions & { size: number }): Picture {
  const { size, ...place } = options;
  const src = DataBase.getElementById('dice', diceid)?.article?.iconUrl;
  return picture(parent, { src, width: size, height: size, fit: 'grow', ...place });
}

/** Copies of a die in a swap; one of several says so. A tap emits '.select' with the die's id. */
export class ChangeDiceIcon extends Node {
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
    if (index > 0) label(this, { look: 'value', text: t('或'), x: -48, y: 30, width: 36, align: 'center' });
    this.on('tap', () => this.emit('.select', diceid));
  }

  setSelect(diceid: number): void {
    this.frame.visible = diceid === this.diceid;
  }
}

/** Dice of which one is to be had, side by side. */
export function diceChoices(
  parent: Node,
  dice: DiceEntity[],
  options: NodeOptions & { count: number; space?: number; or?: boolean },
) {
  const { count, space = 60, or = true, ...place } = options;
  const icons = row(parent, { space, centerX: 0, ...place });
  return dice.map(({ diceid }, i) => new ChangeDiceIcon(icons, diceid, { count, index: or ? i : 0 }));
}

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
