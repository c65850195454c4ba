import { store } from './store';
import type { Attributes } from './xml';

/** Reads one field of a row from its element. `name` is the field's name and, without `fromAttribute`, the attribute's. */
export interface Column<T> {
  (attributes: Attributes, name: string): T;
  /** For texts in several languages: the attribute with the id of the text. */
  textId?: string;
}

export type Columns = Record<string, Column<unknown>>;

type Row<C extends Columns> = { [K in keyof C]: C[K] extends Column<infer T> ? T : never };

/** The leading whole number of a text; NaN, which equals nothing and is false, when there is none. */
export const toInt = (value: string | undefined): number => Number.parseInt(value ?? '', 10);

export const int: Column<number> = (attributes, name) => toInt(attributes[name]);

export const real: Column<number> = (attributes, name) => Number.parseFloat(attributes[name]);

export const text: Column<string> = (attributes, name) => attributes[name] ?? '';

/** A whole number, or the default where the attribute is absent or empty. */
export const intOr =
  (defaultValue: number): Column<number> =>
  (attributes, name) =>
    attributes[name] ? toInt(attributes[name]) : defaultValue;

/** A field whose attribute has another name. */
export const fromAttribute =
  <T>(attribute: string, column: Column<T>): Column<T> =>
  (attributes) =>
    column(attributes, attribute);

/** A text in the player's language: an id into the language table, with the plain attribute to fall back on. */
export const translated = (textId: string): Column<string> =>
  Object.assign(
    (attributes: Attributes, name: string) =>
      (attributes[textId] && store.language.get(toInt(attributes[textId]))) || (attributes[name] ?? ''),
    { textId },
  );

export const splitInts = (value: string): number[] => value.split(',').map(toInt);

type RowType<C extends Columns> = { new (attributes: Attributes): Row<C>; columns: Columns };

/** The base class of a row type: its fields are read from an element before the row's own initialisers run. */
export function row<C extends Columns>(columns: C): RowType<C> {
  const entries = Object.entries(columns);
  class TableRow {
    static columns = columns;

    constructor(attributes: Attributes) {
      const self = this as Record<string, unknown>;
      for (const [name, read] of entries) self[name] = read(attributes, name);
    }
  }
  return TableRow as unknown as RowType<C>;
}
