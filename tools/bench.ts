/** Measures the engine against bare PixiJS in a real browser; both in one run, so that only the ratio counts. */
import { build, preview } from 'vite';
import { openBrowser } from '../test/browser/chromium';

/**
 * Both functions live in the bench page. They can be called only inside evaluate, once the page's
 * script has put them on window.
 */
declare function compare(frames: number): Promise<{ ours: number; bare: number; sprites: number }>;
declare function play(minutes: number): Promise<void>;

const minutes = 10;
const page = 'src/engine/bench/index.html';
const settings = { logLevel: 'error', publicDir: false, build: { outDir: 'build/bench' } } as const;
await build({ ...settings, build: { ...settings.build, rolldownOptions: { input: page } } });
/**
 * Port 0 lets the system choose a free port, so the address has to be read from resolvedUrls.
 */
const server = await preview({ ...settings, preview: { port: 0, host: '127.0.0.1' } });
const browser = await openBrowser();
try {
  const tab = await browser.newPage();
  tab.on('pageerror', (error) => console.error(error));
  await tab.goto(`${server.resolvedUrls!.local[0]}${page}`);
  await tab.waitForFunction(() => 'compare' in window);

  const { ours, bare, sprites } = await tab.evaluate(() => compare(600));
  const times = `${ours.toFixed(3)} ms against ${bare.toFixed(3)} ms`;
  console.log(
    `Battlefield at its worst (${sprites} sprites): ${(ours / bare).toFixed(2)} × bare PixiJS (${times}; budget 1.3 ×)`,
  );

  // The heap is read through the DevTools protocol. Garbage is collected before each reading, so
  // that objects no longer in use do not count as growth.
  const session = await tab.context().newCDPSession(tab);
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize / 2 ** 20;
  };
  // Pools, caches and compiled code fill up first.
  await tab.evaluate(() => play(6));
  const before = await heap();
  // The function runs in the page and cannot see variables of this script, so the minutes go in as
  // an argument.
  await tab.evaluate((time) => play(time), minutes);
  console.log(`Memory after ${minutes} more minutes of battle: ${((await heap()) - before).toFixed(2)} MB more (budget 0)`);
} finally {
  // Runs after a failed measurement too; otherwise the browser and the server would stay open.
  await browser.close();
  await server.close();
}
