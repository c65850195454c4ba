import { InfoMode, showDiceInfo } from '../../common';
import type { DiceEntity } from '../../model';

/** Opens the window of a die without its upgrade buttons; does nothing for an empty slot. */
export const viewDie = (die?: DiceEntity) => die && showDiceInfo(die, InfoMode.viewOnly);
