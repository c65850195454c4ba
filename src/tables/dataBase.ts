import { AppConfig } from './appConfig';
import { toInt } from './columns';
import { ROW_TYPES, type RowTypes } from './schema';
import { find, rowsOf, store, type TableName } from './store';
import { readXml } from './xml';

const { langpack: _, ...packTables } = ROW_TYPES;

/** The table files of a language pack, in the order of reading. */
export const TABLE_NAMES = ['language', ...Object.keys(packTables)] as ('language' | TableName)[];

/** The configuration tables: what game and servers agree on about dice, monsters, shops and the rest. */
export const DataBase = {
  /** Reads the tables of the chosen pack; `read` gives the text of a file such as "dice.xml". */
  parseXml(read: (file: string) => string) {
    for (const name of TABLE_NAMES) this.parse(name, read(`${name}.xml`));
  },

  parse(name: 'language' | TableName, xml: string) {
    const { rows } = readXml(xml, name);
    if (name === 'language') {
      const field = AppConfig.LANG_PACK_VO?.field ?? 'language';
      store.language = new Map(rows.map((row) => [toInt(row.id), row[field]]));
      return;
    }
    const key = name === 'rank' || name === 'level' ? 'level' : 'id';
    const RowType = ROW_TYPES[name];
    const table = new Map(rows.map((row) => [toInt(row[key]), new RowType(row)]));
    store.tables = { ...store.tables, [name]: table };
  },

  /** Reads "langpack.xml", which comes before any pack is chosen. */
  parseLangPack(xml: string) {
    const { root, rows } = readXml(xml, 'b');
    AppConfig.LANG_GAME_TYPE = root.gametype ? toInt(root.gametype) : 1;
    store.tables.langpack = new Map(rows.map((row) => [toInt(row.id), new ROW_TYPES.langpack(row)]));
  },

  getElementById: find,

  /** All rows of a table, in the order of its file. */
  getTableByName: rowsOf,

  getDiceConsumeByLevelAndQuality(quality: number, level: number) {
    return rowsOf('diceconsume').find((row) => row.quality === quality && row.level === level);
  },
  getSyncytiumskill(type: number, level: number) {
    return rowsOf('syncytiumskill').find((row) => row.type === type && row.level === level);
  },
  getSyncytiumdiceGroup(type: number) {
    return rowsOf('syncytiumdice').filter((row) => row.type === type);
  },
  getChatWordsByType(type: number) {
    return rowsOf('expression').filter((row) => row.emtype === type);
  },
  /** What a chest holds for a player of that level. */
  getTreasureByArticleId(chest: number, level: number): RowTypes['treasure'] | undefined {
    return rowsOf('treasure').find((row) => row.treasureid === chest && (!row.level || row.level === level));
  },
};
