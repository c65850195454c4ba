import { format } from 'node:util';

// Client and servers log a fault and go on, so that one broken handler stops no other. Tests collect these faults and fail.

declare global {
  /** Outlives the modules, which tests load again for every player. */
  var loggedErrors: string[] | undefined;
}

export function collectErrors(): void {
  globalThis.loggedErrors = [];
  console.error = (...parts) => {
    globalThis.loggedErrors?.push(format(...parts));
  };
}

/** The errors logged since the last call. A test that provokes one takes it here; whatever is left fails the test. */
export const takeErrors = (): string[] => globalThis.loggedErrors?.splice(0) ?? [];
