import { codeFetched } from './imports';

const tries = 20;

/**
 * Repeats a check until it passes, letting code and files arrive in between. It counts tries, where `vi.waitFor` counts real
 * time and so gives up early on a busy machine.
 */
export async function eventually(check: () => void): Promise<void> {
  for (let left = tries - 1; ; left--) {
    try {
      return check();
    } catch (error) {
      if (left === 0) throw error;
    }
    await codeFetched();
    await new Promise(setImmediate);
  }
}
