import { readdir, stat } from 'node:fs/promises';
import { join, relative, sep } from 'node:path';

/** A word that changes with the file. */
export const versionOf = ({ size, mtimeMs }: { size: number; mtimeMs: number }) =>
  `${size.toString(36)}-${Math.floor(mtimeMs).toString(36)}`;

/**
 * Two tables tell pages the versions of all resources, so that browsers may keep these for good: line by line the files, each
 * after one sign, and their versions, each after one word.
 */
export async function versionTable(folder: string, url: string): Promise<string | undefined> {
  const name = /^\/update\/(allfiles|filetable1)\.txt(\?|$)/.exec(url)?.[1];
  if (!name) return undefined;
  const entries = await readdir(folder, { recursive: true, withFileTypes: true });
  const paths = entries.filter((entry) => entry.isFile()).map((entry) => join(entry.parentPath, entry.name));
  const lines = paths.sort().map(async (path) => {
    if (name === 'filetable1') return `v ${versionOf(await stat(path))}`;
    return `/${relative(folder, path).split(sep).join('/')}`;
  });
  return (await Promise.all(lines)).join('\n');
}
