import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { killUnderTrade } from './kills';
import { serverProcess } from './serverProcess';

function newFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'data-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  return folder;
}

it('keeps every confirmed swap, donation and purchase when it is killed, and none half done', async () => {
  const { answered, wrong } = await killUnderTrade(newFolder(), 2);
  expect(answered).toBeGreaterThan(0);
  expect(wrong).toBe(0);
});

it('refuses a second server on the same folder with one message, and stops on a signal', async () => {
  const folder = newFolder();
  const first = await serverProcess(folder);
  const second = await serverProcess(folder).then(
    (server) => server.stop(),
    (error) => error.message,
  );
  // The signal that a closed terminal sends.
  expect(await first.stop('SIGHUP')).toBe(0);
  expect(second).toBe(`Another server is using ${folder}; stop it, or name another folder with --data.\n`);
});
