/*
 * Starts the server as a process of its own and checks what it leaves behind, prints and returns
 * when it is killed, signalled or started twice. The tests share no server: each asks for its own
 * temporary folder.
 */
import { expect, it } from 'vitest';
import { temporaryFolder } from '../temporaryFolder';
import { killUnderTrade } from './kills';
import { connect, serverProcess } from './serverProcess';

it('keeps every confirmed swap, donation and purchase when it is killed, and none half done', async () => {
  const { answered, wrong } = await killUnderTrade(temporaryFolder(), 2);
  // Without this, a run in which no request was answered would pass the next check with nothing to
  // lose.
  expect(answered).toBeGreaterThan(0);
  expect(wrong).toBe(0);
});

it('keeps serving when nobody reads its output any more', async () => {
  const server = await serverProcess(temporaryFolder());
  const { data } = await (await fetch(`${server.address}/Index/qorToken?account=ann&password=secret`)).json();
  const ask = await connect(server.address, data.token);
  // Both pipes are destroyed before the two requests, so whatever the server prints from here on
  // meets a closed pipe.
  server.closeOutput();
  for (const str of ['first', 'second']) expect(await ask('SUGGEST_SEND', { str })).toMatchObject({ status: 0 });
  await server.stop();
});

it('refuses a second server on the same folder with one message, and stops on a signal', async () => {
  const folder = temporaryFolder();
  const first = await serverProcess(folder);
  const second = await serverProcess(folder).then(
    (server) => server.stop(),
    (error) => error.message,
  );
  // SIGHUP is what a closed terminal sends. Windows has no signals: it ends a process at once, without an exit code.
  const hasSignals = process.platform !== 'win32';
  expect(await first.stop(hasSignals ? 'SIGHUP' : 'SIGTERM')).toBe(hasSignals ? 0 : null);
  // The failed start rejects with all that the process wrote to its error output, so the line
  // break belongs to the text.
  expect(second).toBe(`Another server is using ${folder}; stop it, or name another folder with --data.\n`);
});
