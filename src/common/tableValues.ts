import type { SyncytiumdiceVo, SyncytiumskillVo } from '../tables';
import { changeNumToString } from './format';

const decimals = 4;
/** The `display` of a combo skill that lowers a value. */
const reduction = 1;

/** The units in which the tables give values. */
const Unit = { plain: 0, perMille: 1, milliseconds: 2 };

/** A value of the tables as the player reads it: a plain number, a percentage or seconds. */
export function formatValue(unit: number, value: number): string {
  if (unit === Unit.plain) return changeNumToString(value, decimals);
  if (unit === Unit.perMille) return `${changeNumToString(value / 10, decimals)}%`;
  return unit === Unit.milliseconds ? `${changeNumToString(value / 1000, decimals)}s` : '';
}

/** What a combo skill of some level gives the dice of one group. */
export const comboValue = ({ num, numtype, display }: SyncytiumskillVo, { coefficient }: SyncytiumdiceVo): string =>
  `${display === reduction ? '-' : '+'}${formatValue(numtype, (num * coefficient) / 100)}`;
