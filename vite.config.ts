import { defineConfig } from 'vitest/config';

export default defineConfig({
  // Pictures, tables and sounds are built into one folder that the page's address space starts with.
  publicDir: 'build/res',
  build: { outDir: 'build/web', copyPublicDir: false, chunkSizeWarningLimit: 700, target: 'es2022' },
  server: { watch: { ignored: ['**/build/**', '**/data/**'] } },
  test: {
    include: ['{src,server,content,tools,test}/**/*.test.ts'],
    environment: 'node',
    setupFiles: ['test/node/setup.ts'],
    // Whole clients load a thousand modules for each file of tests.
    experimental: { fsModuleCache: true },
    deps: { optimizer: { ssr: { enabled: true, include: ['pixi.js'] } } },
    // Whole clients and battles are played; a busy machine takes its time.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // Code is fetched in real time, which the played games' own clock knows nothing of.
    retry: process.env.CI ? 1 : 0,
  },
});
