import type { Plugin } from 'vite';

// Code is fetched in real time, but the games in tests have a clock of their own. In tests the client notes what it fetches,
// so that this clock can stand still meanwhile, however busy the machine is.

declare global {
  /** Outlives the modules, which tests load again for every player. */
  var fetching: Set<Promise<unknown>> | undefined;
}

export function noted<Code>(code: Promise<Code>): Promise<Code> {
  const arrival: Promise<unknown> = Promise.allSettled([code]).then(() => globalThis.fetching?.delete(arrival));
  globalThis.fetching ??= new Set();
  globalThis.fetching.add(arrival);
  return code;
}

/** Also waits for what the arriving code asks for in its turn. */
export async function codeFetched(): Promise<void> {
  while (globalThis.fetching?.size) {
    await Promise.all(globalThis.fetching);
    await new Promise(setImmediate);
  }
}

export const noteImports: Plugin = {
  name: 'note-imports',
  enforce: 'post',
  apply: (_, { mode }) => mode === 'test',
  transform(source, file) {
    if (!/\/src\/.*(?<!\.test)\.ts$/.test(file)) return undefined;
    const code = source.replace(/\bimport\(["'][^"']+["']\)/g, 'noted($&)');
    return code === source ? undefined : { code: `import { noted } from '/test/node/imports.ts';${code}`, map: null };
  },
};
