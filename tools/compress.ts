import { readdirSync, rmSync, statSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const compressible = /\.(html|js|css|json|xml|txt|dic|atlas|sk|svg)$/;
/** Browsers accept Brotli only over TLS or from this machine, so a phone in the same network needs gzip. */
const packers = {
  br: (bytes: Buffer) => promisify(brotliCompress)(bytes),
  gz: (bytes: Buffer) => promisify(gzip)(bytes, { level: 9 }),
};

const changedAt = (path: string) => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** Puts compressed copies beside the code and the tables of a folder, for the server to send as they are. */
export async function compress(folder: string): Promise<void> {
  const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => join(folder, name));
  for (const path of paths) if (/\.(br|gz)$/.test(path) && !changedAt(path.slice(0, -3))) rmSync(path);
  const work = paths
    .filter((path) => compressible.test(path))
    .flatMap((path) =>
      Object.entries(packers).map(async ([ending, pack]) => {
        const copy = `${path}.${ending}`;
        if (changedAt(copy) <= changedAt(path)) await writeFile(copy, await pack(await readFile(path)));
      }),
    );
  await Promise.all(work);
}

export const compressBuild = (...folders: string[]): Plugin => ({
  name: 'compress',
  apply: 'build',
  closeBundle: async () => void (await Promise.all(folders.map(compress))),
});
