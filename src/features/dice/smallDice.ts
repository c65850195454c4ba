import { DiceIcon } from '../../common';
import type { DiceEntity } from '../../model';

/** A die in colour with its level, or grey and without one while the player does not own it. */
export class SmallDice extends DiceIcon {
  override setInfo(die?: DiceEntity): void {
    super.setInfo(die);
    this.levelBg.visible = !!die?.active;
    this.dice.grey = !die?.active;
  }

  show(die: DiceEntity): void {
    this.setInfo(die);
  }
}
