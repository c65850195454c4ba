import { existsSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { recordsOfOldAccount } from './oldAccounts';
import { recordsWithSkins, renewSkins } from './oldSkins';
import { RecordOwner } from './records';
import type { Change, Store } from './store';

/** Version of the records that this server writes. A file keeps its own in `user_version`. */
const version = 2;

/** Why a folder cannot be used, in one sentence for the person who started the server. */
export class DataError extends Error {}

export interface DatabaseStore extends Store {
  close(): void;
}

/** The records in one SQLite file of that folder, which no other process can open meanwhile. */
export function openDatabase(folder: string): DatabaseStore {
  const file = join(folder, 'game.db');
  let database: Database.Database | undefined;
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    database = new Database(file);
    const found = prepare(database, file);
    const store = storeIn(database, file);
    if (store.names(RecordOwner.accounts).length === 0) store.write(oldRecords(join(folder, 'accounts')));
    if (found < version) update(database, store);
    return store;
  } catch (error) {
    database?.close();
    if (error instanceof DataError) throw error;
    const { code = '' } = error as { code?: string };
    if (/BUSY|LOCKED/.test(code))
      throw new DataError(`Another server is using ${folder}; stop it, or name another folder with --data.`);
    throw /CORRUPT|NOTADB/.test(code)
      ? damaged(file)
      : new DataError(`The folder ${folder} cannot be written.`, { cause: error });
  }
}

const damaged = (what: string) => new DataError(`${what} is damaged and was left as it is; restore it or move it away.`);

/** Returns the version of the records in the file. */
function prepare(database: Database.Database, file: string): number {
  database.exec('PRAGMA locking_mode = EXCLUSIVE');
  // Before the first write, so that a damaged file stays as it was found.
  const [verdict] = database.prepare('PRAGMA quick_check(1)').raw().get() as [string];
  if (verdict !== 'ok') throw damaged(file);
  // The quick check looks at the pages of the file, not at the JSON on them.
  const isNew = !database.prepare("SELECT 1 FROM sqlite_schema WHERE name = 'records'").get();
  const broken = isNew ? undefined : database.prepare('SELECT name, owner FROM records WHERE NOT json_valid(json)').raw().get();
  if (broken) {
    const [name, owner] = broken as [string, string];
    throw damaged(`The record "${name}" of "${owner}" in ${file}`);
  }
  const [found] = database.prepare('PRAGMA user_version').raw().get() as [number];
  // Setting the version is a write: it takes the lock, and shows at once whether the file can be written.
  database.exec(`
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    CREATE TABLE IF NOT EXISTS records (owner TEXT NOT NULL, name TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (owner, name));
    PRAGMA user_version = ${found};
  `);
  return found;
}

function update(database: Database.Database, store: Store) {
  const names = recordsWithSkins.map((name) => `'${name}'`).join();
  const rows = database.prepare(`SELECT owner, name, json FROM records WHERE name IN (${names})`).raw().all();
  store.write((rows as [string, string, string][]).map(([owner, name, json]) => ({ owner, name, text: renewSkins(json) })));
  database.exec(`PRAGMA user_version = ${version}`);
}

function storeIn(database: Database.Database, file: string): DatabaseStore {
  const one = database.prepare('SELECT json FROM records WHERE owner = ? AND name = ?').raw();
  const names = database.prepare('SELECT name FROM records WHERE owner = ? ORDER BY rowid').raw();
  const put = database.prepare('INSERT INTO records VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET json = excluded.json');
  const remove = database.prepare('DELETE FROM records WHERE owner = ? AND name = ?');
  return {
    read: (owner, name) => (one.get([owner, name]) as [string] | undefined)?.[0],
    names: (owner) => (names.all([owner]) as [string][]).map(([name]) => name),
    write(changes) {
      database.exec('BEGIN');
      try {
        for (const { owner, name, text } of changes) {
          if (text === undefined) remove.run([owner, name]);
          else put.run([owner, name, text]);
        }
        database.exec('COMMIT');
      } catch (error) {
        // After some faults, such as a full disk, SQLite has rolled back by itself.
        if (database.inTransaction) database.exec('ROLLBACK');
        throw error;
      }
    },
    close() {
      try {
        // Leaves one file, and gives up the lock now: prepared statements keep the connection until they are collected.
        database.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT 1 FROM records LIMIT 1');
      } catch (error) {
        throw new DataError(`The disk of ${file} is full or fails; keep the files beside it, which the next start needs.`, {
          cause: error,
        });
      } finally {
        database.close();
      }
    },
  };
}

/** Earlier versions kept a file for each account. The files stay where they are. */
function oldRecords(folder: string): Change[] {
  const files = existsSync(folder) ? readdirSync(folder).filter((name) => /^\d+\.json$/.test(name)) : [];
  return files
    .sort((a, b) => Number.parseInt(a, 10) - Number.parseInt(b, 10))
    .flatMap((name) => {
      try {
        return recordsOfOldAccount(readFileSync(join(folder, name), 'utf8'));
      } catch {
        throw damaged(join(folder, name));
      }
    });
}
