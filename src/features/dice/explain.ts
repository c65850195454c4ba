import { InfoMode, showDiceInfo } from '../../common';
import type { DiceEntity } from '../../model';

/** Opens the window of a die without its upgrade buttons; an empty place has none. */
export const explain = (die?: DiceEntity) => die && showDiceInfo(die, InfoMode.viewOnly);
