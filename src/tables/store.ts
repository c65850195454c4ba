import type { RowTypes } from './schema';

type Tables = { [N in keyof RowTypes]?: Map<number, RowTypes[N]> };

/** Every table read so far: rows by key, in the order of their file. Use `DataBase`; rows themselves may use `find`. */
export const store = {
  tables: {} as Tables,
  language: new Map<number, string>(),
};

export type TableName = keyof RowTypes;

export const find = <N extends TableName>(name: N, id: number): RowTypes[N] | undefined => store.tables[name]?.get(id);

export const rowsOf = <N extends TableName>(name: N): RowTypes[N][] => [...(store.tables[name]?.values() ?? [])];
