/*
 * Builds the bench page, serves it on a local port and measures it in a new tab of the given
 * browser. The page's own functions do the work inside the tab, while the heap is read from
 * outside through the DevTools protocol. Frame time comes first, then memory, and each value goes
 * to report with its limit and whether it was kept.
 */
import type { Browser, Page } from 'playwright-core';
import { build, preview } from 'vite';
import { megabytes, report } from './budget';

declare function compare(frames: number): Promise<{ ours: number; bare: number; sprites: number }>;
declare function play(minutes: number): Promise<void>;

const page = 'src/engine/bench/index.html';
/** Megabytes by which two measurements of the same heap differ anyway. */
const noise = 0.25;

/**
 * Collecting garbage first leaves only objects still in use in the figure, so two readings can be
 * compared.
 */
async function heapOf(tab: Page): Promise<number> {
  const session = await tab.context().newCDPSession(tab);
  await session.send('HeapProfiler.collectGarbage');
  return megabytes((await session.send('Runtime.getHeapUsage')).usedSize);
}

/** The engine against bare PixiJS; both in one run, so that only the ratio counts. */
export async function battlefield(browser: Browser): Promise<void> {
  const settings = { configFile: false, logLevel: 'error', publicDir: false } as const;
  // Build and preview get the same output, so that the server finds what was just built.
  const output = { outDir: 'build/bench', target: 'es2022', rolldownOptions: { input: page } };
  await build({ ...settings, build: output });
  const server = await preview({ ...settings, build: output, preview: { port: 0, host: '127.0.0.1' } });
  const tab = await browser.newPage();
  try {
    tab.on('pageerror', (error) => console.error(error));
    await tab.goto(`${server.resolvedUrls!.local[0]}${page}`);
    await tab.waitForFunction(() => 'compare' in window);

    const { ours, bare, sprites } = await tab.evaluate(() => compare(600));
    const times = `${(ours / bare).toFixed(2)} × bare (${ours.toFixed(3)} and ${bare.toFixed(3)} ms)`;
    report(`A frame of the worst battlefield, ${sprites} sprites`, times, '1.3 ×', ours <= bare * 1.3);

    // Pools, caches and compiled code fill up first.
    await tab.evaluate(() => play(6));
    // Read only after the warm-up, or the first filling of the pools would count as growth.
    const before = await heapOf(tab);
    await tab.evaluate(() => play(10));
    const growth = (await heapOf(tab)) - before;
    // A heap that shrinks passes too, since only growth of 0.25 MB or more fails.
    report('Memory after ten more minutes of it', `${growth.toFixed(2)} MB more`, `none (± ${noise} MB)`, growth < noise);
  } finally {
    // The browser belongs to the caller and stays open.
    await tab.close();
    await server.close();
  }
}
