import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

/** Makes the script's file name depend on the resources too, so that open pages notice a build that changed only those. */
export const nameByResources = (folder: string): Plugin => ({
  name: 'name-by-resources',
  apply: 'build',
  augmentChunkHash({ isEntry }) {
    if (!isEntry) return undefined;
    const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((path) => !/\.(br|gz)$/.test(path));
    const all = createHash('sha1');
    for (const path of paths.sort())
      if (statSync(join(folder, path)).isFile()) all.update(path).update(readFileSync(join(folder, path)));
    return all.digest('hex');
  },
});
