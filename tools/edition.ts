import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

/** Names the page's script by the resources as well, so that open pages see a newer build by it when only these have changed. */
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
