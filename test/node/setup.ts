import { afterAll, afterEach } from 'vitest';
import { seeded } from '../../server/random';
import { setHooks } from '../../src/framework/hooks';
import { collectErrors, takeErrors } from './errors';
import { codeFetched } from './imports';
import { quietHooks } from './quietHooks';

// A whole client replaces this with the real set-up.
setHooks(quietHooks);

// Every run has the same random numbers, and the game's own log stays out of the report.
Math.random = seeded(7);
console.info = () => {};
// Panels that are tested without a client get no files, and would warn about every picture.
console.warn = () => {};
// Node.js 25 and later have a `localStorage` that stores nothing and prints a warning when it is used.
Reflect.deleteProperty(globalThis, 'localStorage');
collectErrors();

async function failOnErrors(): Promise<void> {
  await codeFetched();
  const errors = takeErrors();
  if (errors.length) throw new Error(`Errors were logged:\n${errors.join('\n')}`);
}

afterEach(failOnErrors);
afterAll(failOnErrors);
