import type { Text } from '../../content/tables/text';
import type { TableName } from '../../src/tables/store';

/** A row on its way into a file: attributes by name, texts still in all languages. Empty values are left out. */
export type RawRow = Record<string, string | number | Text | undefined>;

export type RawTables = Record<Exclude<TableName, 'langpack'>, RawRow[]>;

export const reward = (...items: (readonly [item: number, count: number])[]) => items.map((item) => item.join(':')).join(',');

export const GOLD = 1000001;
export const DIAMOND = 1000002;
export const CROWN = 1000003;
export const EXPERIENCE = 1000004;
