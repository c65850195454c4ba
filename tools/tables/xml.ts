/*
 * Writes table rows, interface texts, the list of packs and legal texts as the content of files,
 * one language at a time. `tableFiles` does most of the work: it turns each row into attributes
 * and, on the way, gathers the texts that go into a file of their own. Everything is returned as
 * strings; nothing is written to disk here.
 */
import type { Text } from '../../content/tables/text';
import type { Document } from '../../content/texts/documents';
import type { Texts } from '../../content/texts/texts';
import { ROW_TYPES } from '../../src/tables/schema';
import { escapeXml } from '../../src/tables/xml';
import { inLanguage, type PackFolder, packs } from './languages';
import type { RawRow, RawTables } from './raw';

const element = (name: string, attributes: [string, string][]) =>
  `<${name}${attributes.map(([key, value]) => ` ${key}="${escapeXml(value)}"`).join('')}/>`;

export const xmlDocument = (root: string, name: string, rows: [string, string][][]) =>
  `<${root}>\n${rows.map((row) => element(name, row)).join('\n')}\n</${root}>\n`;

/**
 * Turns rows into the files of one language pack. Texts go once each into "language.xml", under ids that all packs
 * share; columns that hold plain text carry it themselves.
 */
export function tableFiles(tables: RawTables, folder: PackFolder): Map<string, string> {
  // The search cannot fail, because `PackFolder` is derived from the folders in `packs`.
  const { field } = packs.find((pack) => pack.folder === folder)!;
  const ids = new Map<string, number>();
  const texts: string[] = [];
  // The key joins all languages, so texts that agree in Chinese but differ in English get separate
  // ids. It does not depend on `folder`, and so the same tables give the same numbers in every
  // pack. Ids start at 1, which lets a plain truth test tell a known text from a new one.
  const textId = (text: Text) => {
    const key = text.join('\n');
    const known = ids.get(key);
    if (known) return known;
    texts.push(inLanguage(text, folder));
    ids.set(key, texts.length);
    return texts.length;
  };

  const attributesOf = (name: keyof RawTables, row: RawRow) => {
    const { columns } = ROW_TYPES[name];
    return Object.entries(row).flatMap(([column, value]): [string, string][] => {
      // Only undefined and the empty string are dropped; 0 is written. As this comes before the
      // column check, an unknown column raises an error only in a row where it has a value.
      if (value === undefined || value === '') return [];
      if (!columns[column]) throw new Error(`${name}: unknown column ${column}`);
      if (typeof value !== 'object') return [[column, String(value)]];
      // A column with a `textId` is replaced by the attribute of that name, holding the number of
      // the text. Other columns carry the text in the language of the pack.
      const idAttribute = columns[column].textId;
      return [idAttribute ? [idAttribute, String(textId(value))] : [column, inLanguage(value, folder)]];
    });
  };

  const files = new Map<string, string>();
  for (const [name, rows] of Object.entries(tables) as [keyof RawTables, RawRow[]][])
    files.set(
      `${name}.xml`,
      xmlDocument(
        `${name}s`,
        name,
        rows.map((row) => attributesOf(name, row)),
      ),
    );
  // Must come after the loop, since `texts` fills up while the rows are turned into attributes.
  // The position plus one is the id that `textId` gave out.
  const languageRows = texts.map((text, index): [string, string][] => [
    ['id', String(index + 1)],
    [field, text],
  ]);
  return files.set('language.xml', xmlDocument('languages', 'language', languageRows));
}

/** The interface texts of one pack. Where only the English text is given, the key is the Chinese one. */
export const textFile = (texts: Texts, folder: PackFolder) =>
  xmlDocument(
    'bs',
    'b',
    Object.entries(texts).map(([key, text]): [string, string][] => [
      ['key', key],
      ['value', inLanguage(typeof text === 'string' ? [key, text] : text, folder)],
    ]),
  );

/**
 * The pack with id 1 is the default one. `letter` fills two attributes, so changing it in `packs`
 * changes both.
 */
export const langPackFile = () =>
  `<bs gametype="4">\n${packs
    .map(({ id, folder, name, sign, field, letter }) =>
      element('b', [
        ['id', String(id)],
        ['type', String(id)],
        ['langpack', `${folder}/`],
        ['langname', name],
        ['langsign', sign],
        ['field', field],
        ['default', id === 1 ? '1' : '0'],
        ['letter', String(letter)],
        ['sales', String(letter)],
        ['shenhe', '0'],
      ]),
    )
    .join('\n')}\n</bs>\n`;

const heading = (text: string, size: number) => `<span style='fontSize:${size};bold:true;'>${text}</span>`;

/** A legal text: one paragraph a line, headings in markup. */
export const documentFile = ({ title, sections }: Document, folder: PackFolder) =>
  [
    heading(inLanguage(title, folder), 28),
    ...sections.flatMap((section) => [
      '',
      heading(inLanguage(section.heading, folder), 23),
      ...section.paragraphs.map((paragraph) => inLanguage(paragraph, folder)),
    ]),
  ].join('\n');
