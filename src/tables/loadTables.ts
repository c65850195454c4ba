import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { AppConfig } from './appConfig';
import { DataBase } from './dataBase';
import { Locale } from './locale';

/** Reads the built tables and texts in Node: for the servers, the tools and the tests. */
export function loadTables(language = 'zh', resources = 'build/res'): void {
  const read = (file: string) => readFileSync(join(resources, file), 'utf8');
  DataBase.parseLangPack(read('langpack.xml'));
  AppConfig.device.language = language;
  AppConfig.LANG_PACK_TYPE = 0;
  AppConfig.getLangPack();
  Locale.parseXML(read(`${AppConfig.LANG_PACK}lang.xml`));
  DataBase.parseXml((file) => read(AppConfig.LANG_PACK + file));
}
