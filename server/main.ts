/*
 * Starts the server from command-line options and keeps it running until a signal asks it to end.
 * The options are checked first, then the store is opened and handed to the host. Expected
 * failures at start-up end the process with one sentence and exit code 1, while others are thrown
 * on with their stack.
 */
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { DataError, openDatabase } from './database';
import { startServer } from './host';

function stop(sentence: string): never {
  console.error(sentence);
  process.exit(1);
}

const { values } = parseArgs({
  options: { port: { type: 'string' }, host: { type: 'string' }, data: { type: 'string' }, dev: { type: 'boolean' } },
});
const { dev, host: listenOn } = values;
const chosenPort = values.port ?? process.env.PORT;
const port = Number(chosenPort ?? 8080);
// Text that is no number becomes NaN and fails the integer test, as does 80.5.
if (!Number.isInteger(port) || port < 0 || port > 65535) stop('The port must be a number from 0 to 65535.');
if (dev && listenOn) stop('The development server lets anybody act as any player, so it serves this machine only.');

// Output that leads nowhere any more, such as to a closed terminal, must not end the server.
for (const output of [process.stdout, process.stderr]) output.on('error', () => {});

try {
  const store = openDatabase(values.data ? resolve(values.data) : fileURLToPath(new URL('../data', import.meta.url)));
  const host = await startServer({ port, sparePorts: chosenPort ? 0 : 50, listenOn, dev, guide: !dev, store });
  // Handling these signals replaces Node's default of ending at once, which leaves time to close.
  const stopped = new Promise((signalled) => {
    // SIGHUP comes when the terminal is closed.
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, signalled);
  });
  console.log(`Dice Kingdom is open at ${host.address}`);
  await stopped;
  // The host closes before the store that it was given.
  await host.close();
  store.close();
  process.exit(0);
} catch (error) {
  if (error instanceof DataError) stop(error.message);
  const { code, syscall } = error as NodeJS.ErrnoException;
  if (code === 'EADDRINUSE') stop(`Port ${port} is in use; name another with --port.`);
  if (syscall === 'listen' || syscall === 'getaddrinfo')
    stop(`This machine cannot listen on ${listenOn ?? 'localhost'}:${port}.`);
  throw error;
}
