import type { SyncytiumdiceVo, SyncytiumskillVo } from '../tables';
import { changeNumToString } from './format';

const decimals = 4;

/** How tables want a value shown: 0 as it is, 1 per mille as percent, 2 milliseconds as seconds. */
export function showValue(mode: number, value: number): string {
  if (mode === 0) return changeNumToString(value, decimals);
  if (mode === 1) return `${changeNumToString(value / 10, decimals)}%`;
  return mode === 2 ? `${changeNumToString(value / 1000, decimals)}s` : '';
}

/** What a combo skill of some level gives the dice of one group. */
export const comboValue = ({ num, numtype, display }: SyncytiumskillVo, { coefficient }: SyncytiumdiceVo): string =>
  `${display === 1 ? '-' : '+'}${showValue(numtype, (num * coefficient) / 100)}`;
