import { defineConfig } from 'vitest/config';
import { noteImports } from './test/node/imports.ts';
import { compressBuild } from './tools/compress.ts';
import { addMissingLicences } from './tools/licences.ts';
import { nameByResources } from './tools/nameByResources.ts';

/** Code that every start needs and that seldom changes: in files of its own it loads in parallel and stays cached. */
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
  // Pictures, tables and sounds are built into one folder, which is served at the root of the page.
  publicDir: 'build/res',
  build: {
    outDir: 'build/web',
    copyPublicDir: false,
    target: 'es2022',
    // The libraries' licences must be served with the page. The fonts have theirs beside them.
    license: { fileName: licences },
    rolldownOptions: { output: { codeSplitting: { groups } } },
  },
  server: { watch: { ignored: ['**/build/**', '**/data/**'] } },
  test: {
    // Tests that run whole clients load a thousand modules for each test file.
    experimental: { fsModuleCache: true },
    deps: { optimizer: { ssr: { enabled: true, include: ['pixi.js'] } } },
    // Servers begin their days at local midnight, and the tests depend on the time of day.
    env: { TZ: 'UTC' },
    // Tests play whole clients and battles, which takes long on a busy machine.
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
