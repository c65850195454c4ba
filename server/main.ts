import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { openDatabase } from './database';
import { startServer } from './host';

const { values } = parseArgs({ options: { port: { type: 'string' }, dev: { type: 'boolean' } } });
const wanted = Number(values.port ?? process.env.PORT ?? 8080);
if (!Number.isInteger(wanted) || wanted < 0 || wanted > 65535) throw new Error('The port must be a number from 0 to 65535');

const store = openDatabase(fileURLToPath(new URL('../data', import.meta.url)));
const host = await startOnFreePort(wanted);
console.log(`Dice Kingdom is open at ${host.address}`);

let closing = false;
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    if (closing) return;
    closing = true;
    host.close().then(() => process.exit(0));
  });
}

async function startOnFreePort(port: number) {
  for (let next = port; ; next++) {
    try {
      return await startServer({ port: next, dev: values.dev, guide: !values.dev, store });
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE' || next === port + 50) throw error;
    }
  }
}
