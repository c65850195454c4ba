import type { Text } from '../tables/text';

/** The interface texts: key, then the texts. English alone stands for keys that are their own Chinese text. */
export type Texts = Record<string, string | Text>;

export const texts: Texts = {};
