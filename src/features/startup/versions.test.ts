/*
 * Checks how the version tables change requested addresses: they are paired line by line, and a
 * path without a version keeps its address.
 */
import { expect, test } from 'vitest';
import { files } from '../../engine';
import { CacheResManager } from './versions';

test('a file is requested with its version, or without one if the tables do not fully list it', async () => {
  const tables: Record<string, string> = { allfiles: '/cn/dice.xml\r\n/cn/rank.xml\r\n', filetable1: 'a 12ab\r\n' };
  const asked: string[] = [];
  // Must be set before `loadConfig`, which wraps the reader it finds and hands the versioned
  // addresses to it.
  files.read = async (address) => {
    asked.push(address);
    return new TextEncoder().encode(tables[/update\/(\w+)/.exec(address)?.[1] ?? '']);
  };
  await CacheResManager.loadConfig();
  for (const name of ['cn/dice.xml', 'cn/rank.xml', 'cn/shop.xml']) await files.read(name);
  expect(asked.filter((address) => address.startsWith('cn/'))).toEqual(['cn/dice.xml?12ab', 'cn/rank.xml', 'cn/shop.xml']);
});
