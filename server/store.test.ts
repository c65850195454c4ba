/*
 * Kills a process in the middle of its writing and checks what it leaves on the disk. A child
 * saves twenty records, reports that they are flushed, and then overwrites them without end; the
 * parent kills it and opens the same folder with a store of its own.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { fileStore } from './store';

const folder = mkdtempSync(join(tmpdir(), 'accounts-'));
afterEach(() => rmSync(folder, { recursive: true, force: true }));

it('keeps every record whole when the process is killed while writing', async () => {
  const writer = join(folder, 'writer.mts');
  writeFileSync(
    writer,
    `import { fileStore } from ${JSON.stringify(join(import.meta.dirname, 'store.ts'))};
    const store = fileStore(process.argv[2]);
    for (let id = 1; id <= 20; id++) store.save(id, { id, round: 0, text: 'x'.repeat(20000) });
    await store.flush();
    console.log('ready');
    for (let round = 1; ; round++) {
      for (let id = 1; id <= 20; id++) store.save(id, { id, round, text: String(round % 10).repeat(20000) });
      await new Promise((resolve) => setTimeout(resolve, 1));
    }`,
  );
  const data = join(folder, 'data');
  const child = spawn(process.execPath, ['--import', 'tsx', writer, data], { stdio: ['ignore', 'pipe', 'inherit'] });
  // The first output comes after the flush, so from here on all twenty records must be found.
  await new Promise((resolve) => child.stdout.once('data', resolve));
  await new Promise((resolve) => setTimeout(resolve, 150));
  // Listens before the kill, so that the exit cannot be missed.
  const gone = new Promise((resolve) => child.once('exit', resolve));
  child.kill('SIGKILL');
  await gone;

  const records = fileStore<{ id: number; text: string }>(data).all();
  expect(records.map(({ id }) => id).sort((a, b) => a - b)).toEqual(Array.from({ length: 20 }, (_, index) => index + 1));
  // Each round repeats a single character 20,000 times: a cut record is too short, and a blend of
  // rounds 3 and 4 has two characters.
  for (const { text } of records) expect([text.length, new Set(text).size]).toEqual([20_000, 1]);
});
