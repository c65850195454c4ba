import type { Text } from '../tables/text';

/** Interface texts by key. Where only the English text is given, the key is the Chinese text. */
export type Texts = Record<string, string | Text>;

/** A numbered family of texts: prefix0, prefix1, … */
export const family = (prefix: string, first: number, texts: readonly Text[]): Texts =>
  Object.fromEntries(texts.map((text, index) => [prefix + (first + index), text]));

/** A stretch of markup in the colour that the parameter of this index names. */
export const span = (index: number, text: string) => `|@span color='{${index}}'@|${text}|@/span@|`;
