import type { Text } from '../../content/tables/text';
import { toTraditional } from '../../content/texts/traditional';

/** The language packs, in the order of "langpack.xml". `letter` is 1 where spaces separate words, so that lines may wrap. */
export const packs = [
  { id: 1, folder: 'cn', name: '简体中文', sign: 'zh', field: 'language', letter: 0 },
  { id: 2, folder: 'tw', name: '繁體中文', sign: 'zh_ft', field: 'ftlanguage', letter: 0 },
  { id: 3, folder: 'en', name: 'English', sign: 'en', field: 'yylanguage', letter: 1 },
] as const;

export type PackFolder = (typeof packs)[number]['folder'];

export const inLanguage = ([simplified, english, traditional]: Text, folder: PackFolder): string =>
  folder === 'cn' ? simplified : folder === 'en' ? english : (traditional ?? toTraditional(simplified));
