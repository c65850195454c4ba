import { mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { join } from 'node:path';

/** Keeps records by id. A record is either the whole old or the whole new one, whatever happens while it is written. */
export interface Store<T> {
  all(): T[];
  save(id: number, record: T): void;
  /** Resolves when everything saved so far lies safely. */
  flush(): Promise<void>;
}

export function memoryStore<T>(): Store<T> {
  const records = new Map<number, string>();
  return {
    all: () => [...records.values()].map((text) => JSON.parse(text)),
    save: (id, record) => void records.set(id, JSON.stringify(record)),
    flush: async () => {},
  };
}

export function fileStore<T>(folder: string): Store<T> {
  mkdirSync(folder, { recursive: true });
  const waiting = new Map<number, string>();
  let writing: Promise<void> | undefined;

  async function writeAll() {
    while (waiting.size > 0) {
      const [[id, text]] = waiting;
      waiting.delete(id);
      try {
        await writeWhole(join(folder, `${id}.json`), text);
      } catch (error) {
        console.error(`Record ${id} was not saved:`, error);
        if (!waiting.has(id)) waiting.set(id, text);
        await new Promise((resolve) => setTimeout(resolve, 1000));
      }
    }
    writing = undefined;
  }

  return {
    all() {
      const names = readdirSync(folder);
      for (const name of names) if (name.endsWith('.new')) rmSync(join(folder, name));
      return names.filter((name) => /^\d+\.json$/.test(name)).map((name) => JSON.parse(readFileSync(join(folder, name), 'utf8')));
    },
    save(id, record) {
      waiting.set(id, JSON.stringify(record));
      writing ??= writeAll();
    },
    async flush() {
      while (writing) await writing;
    },
  };
}

async function writeWhole(name: string, text: string) {
  const file = await open(`${name}.new`, 'w');
  try {
    await file.writeFile(text);
    await file.sync();
  } finally {
    await file.close();
  }
  await rename(`${name}.new`, name);
}
