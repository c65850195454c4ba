import type { Text } from '../../content/tables/text';
import type { TableName } from '../../src/tables/store';

/** A row on its way into a file: attributes by name, texts still in all languages. Empty values are left out. */
export type RawRow = Record<string, string | number | Text | undefined>;

export type RawTables = Record<Exclude<TableName, 'langpack'>, RawRow[]>;

export const reward = (...items: (readonly [item: number, count: number])[]) => items.map((item) => item.join(':')).join(',');
