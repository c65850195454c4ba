import { changeNumToString } from './format';

const units = ['', 'K', 'M', 'B', 'T', ...[...'abcdefghijklmnopqrstuvwxyz'].map((letter) => letter + letter)];
const bigUnits = ['', '万', '亿'];

/** Whole numbers of any length, written as text. Nothing uses them yet. */
export const CalculateUtils = {
  compare(a: string, b: string): 0 | 1 | 2 {
    const [left, right] = [BigInt(a), BigInt(b)];
    if (left === right) return 0;
    return left > right ? 1 : 2;
  },
  add: (a: string, b: string): string => `${BigInt(a) + BigInt(b)}`,
  minus: (a: string, b: string): string => `${BigInt(a) - BigInt(b)}`,
  multiply: (a: string, b: string): string => `${BigInt(a) * BigInt(b)}`,

  /** The whole part of a / b; nothing when b is 0. */
  dividebyStr: (a: string, b: string): string | undefined => (BigInt(b) ? `${BigInt(a) / BigInt(b)}` : undefined),

  /** a / b, cut off after the given number of decimals. */
  dividebyNum: (a: string, b: string, decimals = 2): number =>
    BigInt(b) ? Number((BigInt(a) * 10n ** BigInt(decimals)) / BigInt(b)) / 10 ** decimals : Number.NaN,

  /** "1.2M": values of at most `save` characters stay as they are. */
  changeNumToText(value: string, save = 0, decimals = 1): string {
    if (save === -1 || value.length <= save) return value;
    const { sign, digits } = split(value);
    const group = Math.floor((digits.length - 1) / 3);
    const lead = ((digits.length - 1) % 3) + 1;
    if (!group) return sign + digits;
    const shown = Number(digits.slice(0, lead + decimals)) / 10 ** decimals;
    return sign + changeNumToString(shown, decimals) + (units[group] ?? `e${group * 3}`);
  },

  /** "123.4万", in steps of four digits. */
  changeNumToTextCN(value: string, save = 6): string {
    if (save === -1 || value.length <= save) return value;
    const { sign, digits } = split(value);
    const group = Math.floor((digits.length - 1) / 4);
    if (!group) return sign + digits;
    if (group > 2) return `${sign + digits.slice(0, -8)}亿`;
    const decimals = 3 - ((digits.length - 1) % 4);
    return sign + changeNumToString(Number(digits.slice(0, 4)) / 10 ** decimals, decimals) + bigUnits[group];
  },
};

function split(value: string): { sign: string; digits: string } {
  const digits = `${BigInt(value)}`;
  return digits.startsWith('-') ? { sign: '-', digits: digits.slice(1) } : { sign: '', digits };
}
