import { defineConfig } from 'vitest/config';
import { noteImports } from './test/node/imports.ts';

/** What every start needs comes side by side, and what seldom changes stays in the browser's cache when the game does change. */
const groups = [
  { name: 'messages', test: /@bufbuild|src\/protocol/, tags: ['$initial' as const] },
  { name: 'renderer', test: /node_modules/, tags: ['$initial' as const] },
];

export default defineConfig({
  plugins: [noteImports],
  // Pictures, tables and sounds are built into one folder that the page's address space starts with.
  publicDir: 'build/res',
  build: {
    outDir: 'build/web',
    copyPublicDir: false,
    target: 'es2022',
    rolldownOptions: { output: { codeSplitting: { groups } } },
  },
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
    // The journeys run in real time, beside all other tests.
    retry: process.env.CI ? 1 : 0,
  },
});
