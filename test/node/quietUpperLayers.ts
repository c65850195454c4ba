import type { UpperLayers } from '../../src/framework';

/** For tests of the framework alone, without the windows above it. */
export const quietUpperLayers: UpperLayers = {
  logs: () => false,
  atlasRoot: () => 'res/atlas/',
  busy() {},
  loadingFailed() {},
  weakNetwork() {},
  server: () => ({ address: '', token: '' }),
  playSound() {},
};
