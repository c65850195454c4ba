/*
 * Draws the cells of the two dice grids, with a badge in the corner for owned dice and the
 * coloured name of the quality for missing ones.
 */
import { DiceCard, FormationDice, formationDiceSize } from '../../../common';
import { label, type Node, picture } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { ColorEnum, t } from '../../../tables';

/** An owned die: a badge tells that it is new or can be awakened. */
export class DiceElement extends FormationDice {
  private readonly badge = picture(this, { right: -5, top: -5, touchable: false });

  constructor(parent?: Node | null) {
    super(parent, formationDiceSize.width);
    // A tap takes the new mark away at once, without waiting for the list to be shown again.
    this.on('.click', () => this.showBadge(false));
  }

  override show(die: DiceEntity): void {
    super.show(die);
    this.showBadge(die.havenew === 1);
  }

  private showBadge(isNew: boolean): void {
    // New wins over awakening: a new die that can awaken shows the awakening badge only after its
    // new mark is gone.
    this.badge.src = isNew ? 'diceres/new_small.png' : this.vo?.canAwake ? 'diceres/awake.png' : '';
  }
}

/** A die that the player does not have yet. */
export class UnActiveDice extends DiceCard {
  private readonly qualityTxt = label(this, { look: 'small', width: this.width, y: 137, align: 'center' });

  constructor(parent?: Node | null) {
    super(parent, formationDiceSize);
  }

  override show(die: DiceEntity): void {
    super.show(die);
    const quality = die.dice?.quality ?? 1;
    this.qualityTxt.text = t(`dice_qulity_name_${quality}`);
    this.qualityTxt.color = ColorEnum.getColorByDiceQuality(quality);
  }
}
