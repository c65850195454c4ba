import type { Hooks } from '../../src/framework';

/** For tests of the framework alone, without the windows above it. */
export const quietHooks: Hooks = {
  isLogging: () => false,
  atlasRoot: () => 'res/atlas/',
  setBusy() {},
  loadingFailed() {},
  weakNetwork() {},
  server: () => ({ address: '', token: '' }),
  playSound() {},
};
