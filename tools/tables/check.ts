// Finds what would surprise players: ids of missing rows, and texts that are missing altogether or in one language.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { dice } from '../../content/tables/dice';
import type { Text } from '../../content/tables/text';
import { sections, texts } from '../../content/texts';
import { inLanguage, packs } from './languages';
import type { RawTables } from './raw';
import { tables } from './tables';

type Name = keyof RawTables;

/** Columns that refer to rows of another table: one id or several joined by ",". */
const REFERENCES: Partial<Record<Name, Record<string, Name>>> = {
  dice: { articleid: 'article', bulletid: 'bullet', bulletid1: 'bullet', buffid: 'buff', buffid1: 'buff', awaken: 'diceawaken' },
  diceawaken: { diceid: 'dice' },
  monster: { skillgroup: 'monsterskill' },
  buff: { deathbuff: 'buff' },
  everydayshop: { articleid: 'article' },
  expression: { articleid: 'article' },
  skin: { articleid: 'article' },
  photo: { articleid: 'article' },
  trophy: { rank: 'rank' },
  recommenddice: { dice: 'dice' },
  dicedetails: { id: 'dice', ...Object.fromEntries([1, 2, 3, 4, 5].map((n) => [`dicegroup${n}`, 'dice' as const])) },
  syncytiumdice: { dicegroup: 'dice' },
  diceshow: { diceid: 'dice', dicegroup: 'dice' },
};

/** Columns that list items with their counts. */
const REWARDS: Partial<Record<Name, string[]>> = {
  article: ['ids'],
  diceawaken: ['consume'],
  trophy: ['reward', 'vipreward'],
  rank: ['reward'],
  level: ['reward'],
  honor: ['reward'],
  treasure: ['articleid'],
  shop: ['articleid'],
  legionpersonal: ['reward'],
  activity: ['reward'],
  recommenddice: ['reward'],
  syncytiumdice: ['reward'],
  syncytiumskill: ['consume'],
};

/**
 * Numbers become strings here, as in `keysOf`, so both sides compare alike. An empty column refers
 * to nothing, but 0 counts as the id "0".
 */
const split = (value: unknown) => (value === undefined || value === '' ? [] : String(value).split(','));

/**
 * Rows without an id are known by their level.
 */
const keysOf = (name: Name) => tables[name].map((row) => String(row.id ?? row.level));

function tableProblems(): string[] {
  const problems: string[] = [];
  // The keys of all tables are gathered before any row is checked, because tables refer to each
  // other in both directions, as dice and diceawaken do.
  const keys = new Map(Object.keys(tables).map((name) => [name as Name, new Set(keysOf(name as Name))]));
  for (const [name, rows] of Object.entries(tables) as [Name, RawTables[Name]][]) {
    // The set holds equal keys once, so it is smaller than the table when a key repeats.
    if (keys.get(name)!.size < rows.length) problems.push(`${name}: an id stands twice`);
    for (const row of rows) {
      const where = `${name} ${row.id ?? row.level}`;
      for (const [column, target] of Object.entries(REFERENCES[name] ?? {}))
        for (const id of split(row[column]))
          if (!keys.get(target)!.has(id)) problems.push(`${where}: ${column} ${id} is not in ${target}`);
      // An entry reads "id:count", such as "1000001:2000", and the part before the colon must be
      // an article.
      for (const column of REWARDS[name] ?? [])
        for (const entry of split(row[column]))
          if (!/^\d+:\d+$/.test(entry) || !keys.get('article')!.has(entry.split(':')[0]))
            problems.push(`${where}: ${column} "${entry}" is no item with a count`);
      // An object in a row is taken to be a text, so other columns may hold only plain values.
      for (const [column, value] of Object.entries(row))
        if (typeof value === 'object') problems.push(...textProblems(`${where} ${column}`, value));
    }
  }
  // Here the target table depends on the row: type 0 means dice, other types mean monsters. An
  // empty or zero `diceid` is skipped.
  for (const { id, type, diceid } of tables.knowledge)
    if (diceid && !keys.get(type === 0 ? 'dice' : 'monster')!.has(String(diceid)))
      problems.push(`knowledge ${id}: ${diceid} is unknown`);
  return problems;
}

/** Kinds may share a bullet on purpose. But one without `bullets` shoots that of its own id, which another kind may use. */
const bulletProblems = () =>
  dice
    .filter(({ speed, bullets }) => speed && !bullets)
    .flatMap(({ id }) => {
      // Only bullets that other dice name can clash. Two dice that name none shoot by their own
      // ids, which differ as long as no id stands twice.
      const other = dice.find((die) => die.id !== id && [die.bullets, die.awakenedBullets].some((named) => named?.includes(id)));
      return other ? [`dice ${id}: shoots bullet ${id}, which is that of dice ${other.id}; give it \`bullets\` of its own`] : [];
    });

/**
 * Sorted, so a translation may change the order of placeholders but not drop or repeat one: "{1}
 * of {0}" gives "{0},{1}". The pattern must stay free of groups, since `String` would join them to
 * the match.
 */
const markers = (text: string) => [...text.matchAll(/\{\d\}/g)].map(String).sort().join();

function textProblems(where: string, text: Text): string[] {
  // The first pack is the measure for the others, so simplified Chinese has to stay first in
  // `packs`.
  const [simplified, ...others] = packs.map(({ folder }) => inLanguage(text, folder));
  const problems = others.some((other) => markers(other) !== markers(simplified)) ? [`${where}: placeholders differ`] : [];
  if (!simplified) problems.push(`${where}: no Chinese text`);
  // Chinese characters in the English text pass only when both entries are equal, as for a name
  // that is kept on purpose.
  if (/\p{Script=Han}/u.test(text[1]) && text[0] !== text[1]) problems.push(`${where}: the English text is Chinese`);
  return problems;
}

/**
 * A literal in single or double quotes with at least one Chinese character; template strings are
 * not matched. Group 1 is the quote, which the end must repeat, and group 2 is the key. Escapes
 * are read in pairs, so an escaped quote does not end the literal.
 */
const CHINESE = /(['"])((?:(?!\1)[^\\\n]|\\.)*\p{Script=Han}(?:(?!\1)[^\\\n]|\\.)*)\1/gu;
/**
 * Line comments go only when they fill the whole line. Cutting at any "//" would also cut through
 * strings that contain one.
 */
const COMMENT = /\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm;
/** Players never read the log, so it is not translated. */
const LOG_LINE = /^\s*console\.\w+\(.*\);$/gm;
/**
 * Finds only refusals whose first argument is a literal in single quotes.
 */
const REFUSAL = /refuse\(\s*'([^']+)'/g;

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
    .map((file) => join(folder, file));

/** Texts that the code asks for: every Chinese literal of the interface is a key, and so is every refusal of a server. */
function keysInCode(): Map<string, string> {
  const keys = new Map<string, string>();
  const code = (file: string) => readFileSync(file, 'utf8').replace(COMMENT, '').replace(LOG_LINE, '');
  // The source spells a line break as backslash and n, while the keys hold a real one. A key used
  // in several files is reported with the last of them.
  for (const file of ['src/common', 'src/features', 'src/model'].flatMap(filesIn))
    for (const [, , key] of code(file).matchAll(CHINESE)) keys.set(key.replaceAll('\\n', '\n'), file);
  for (const file of filesIn('server')) for (const [, key] of code(file).matchAll(REFUSAL)) keys.set(key, file);
  return keys;
}

/**
 * Compares with undefined, so an empty text counts as present here.
 */
export const missingTexts = () =>
  [...keysInCode()].filter(([key]) => texts[key] === undefined).map(([key, file]) => `${file}: no text "${key}"`);

/**
 * A text given as a plain string has its own key as the Chinese version, so it is checked as a
 * pair of key and text.
 */
export function contentProblems(): string[] {
  const seen = new Set<string>();
  // `add` returns the set, which is truthy, so a key is dropped at first sight and kept from the
  // second on. This has to read the sections, because `texts` is one object and can hold a key
  // only once.
  const twice = sections.flatMap((section) => Object.keys(section)).filter((key) => seen.has(key) || !seen.add(key));
  return [
    ...tableProblems(),
    ...bulletProblems(),
    ...Object.entries(texts).flatMap(([key, text]) =>
      textProblems(`text "${key}"`, typeof text === 'string' ? [key, text] : text),
    ),
    ...twice.map((key) => `text "${key}" stands twice`),
  ];
}

// Runs only when started as a script; the tests import the functions without printing or setting
// an exit code. A nonzero code lets a calling build stop.
if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const problems = [...contentProblems(), ...missingTexts()];
  console.log(problems.join('\n') || 'All tables and texts are whole.');
  process.exitCode = problems.length ? 1 : 0;
}
