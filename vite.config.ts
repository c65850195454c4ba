import { defineConfig } from 'vitest/config';
import { noteImports } from './test/node/imports.ts';
import { compressBuild } from './tools/compress.ts';
import { nameByResources } from './tools/edition.ts';
import { addMissingLicences } from './tools/licences.ts';

/** What every start needs comes side by side, and what seldom changes stays in the browser's cache when the game does change. */
const groups = [
  { name: 'messages', test: /@bufbuild|src\/protocol/, tags: ['$initial' as const] },
  { name: 'renderer', test: /node_modules/, tags: ['$initial' as const] },
];

const licences = 'licences.md';

export default defineConfig({
  plugins: [
    nameByResources('build/res'),
    compressBuild('build/web', 'build/res'),
    addMissingLicences(`build/web/${licences}`),
    noteImports,
  ],
  // Pictures, tables and sounds are built into one folder that the page's address space starts with.
  publicDir: 'build/res',
  build: {
    outDir: 'build/web',
    copyPublicDir: false,
    target: 'es2022',
    // Whoever serves the page owes the authors of its libraries their licences. The fonts have theirs beside them.
    license: { fileName: licences },
    rolldownOptions: { output: { codeSplitting: { groups } } },
  },
  server: { watch: { ignored: ['**/build/**', '**/data/**'] } },
  test: {
    // Whole clients load a thousand modules for each file of tests.
    experimental: { fsModuleCache: true },
    deps: { optimizer: { ssr: { enabled: true, include: ['pixi.js'] } } },
    // Servers begin their days at the local midnight; the tests know at what time of the day they play.
    env: { TZ: 'UTC' },
    // Whole clients and battles are played; a busy machine takes its time.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    projects: [
      {
        extends: true,
        test: {
          name: 'node',
          include: ['{src,server,content,tools,test/node}/**/*.test.ts'],
          setupFiles: ['test/node/setup.ts'],
        },
      },
      // Only the journeys run in real time, so only they get a second try.
      { extends: true, test: { name: 'journeys', include: ['test/browser/*.test.ts'], retry: process.env.CI ? 1 : 0 } },
    ],
  },
});
