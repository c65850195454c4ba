import type { Text } from '../../tables/text';
import type { Say } from '../recipe';
import { text } from './paint';
import type { Tone } from './surfaces';

/** The outline colours of words, by the tone of the surface below them. */
export const outlines: Partial<Record<Tone, string>> = { yellow: '#935f05', blue: '#1778af', green: '#29837c', red: '#b7425d' };

/** The largest size at which words keep to one line of this width. */
export const fittedSize = (words: string, width: number, largest: number) =>
  Math.min(largest, width / [...words].reduce((sum, letter) => sum + (letter > '⺀' ? 1.04 : 0.58), 0));

/** One line around x,y, as large as its width allows. */
export const fittedText = (x: number, y: number, words: string, width: number, largest: number, outline?: string) => {
  const size = fittedSize(words, width, largest);
  return text(x, y + size * 0.34, words, size, { outline });
};

/** One line that stands on y, as large as its width allows. */
export const words = (say: Say, line: Text, x: number, y: number, width: number, largest: number, color?: string) =>
  text(x, y, say(...line), fittedSize(say(...line), width, largest), { color });
