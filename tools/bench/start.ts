import type { Browser, Page } from 'playwright-core';
import { startServer } from '../../server/host';
import { megabytes, report } from './budget';

const warmStarts = 3;

/** Opens the page; returns the time until the hall was there, and the files downloaded until then. */
async function visit(tab: Page, address: string) {
  await tab.goto(address);
  const waiting = await tab.waitForFunction(
    () => {
      if (!window.game?.factories.find('HallFactory')?.isStart || !window.game.findAll('pvpGrid').length) return undefined;
      const files = ['navigation', 'resource'].flatMap(
        (kind) => performance.getEntriesByType(kind) as PerformanceResourceTiming[],
      );
      return { time: performance.now(), files: files.map(({ name, transferSize }) => ({ name, size: transferSize })) };
    },
    undefined,
    { timeout: 90_000 },
  );
  return (await waiting.jsonValue())!;
}

/** The way into the hall, on the built page. In Chinese, whose font is the largest file. */
export async function start(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0 });
  // Hardly any pixels: the graphics chip is not what is measured.
  const tab = await browser.newPage({ viewport: { width: 90, height: 160 } });
  try {
    await tab.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
    const address = `${server.address}/?dev&lang=zh`;
    const { files } = await visit(tab, address);
    const sizeOf = (list: typeof files) => list.reduce((sum, { size }) => sum + size, 0);
    const code = sizeOf(files.filter(({ name }) => name.endsWith('.js'))) / 1024;
    const all = megabytes(sizeOf(files));
    report('Code loaded before the hall, compressed', `${code.toFixed(0)} KB`, '350 KB', code <= 350);
    report('All that is loaded before the hall', `${all.toFixed(2)} MB in ${files.length} files`, '6 MB', all <= 6);

    const times: number[] = [];
    while (times.length < warmStarts) times.push((await visit(tab, address)).time / 1000);
    const best = Math.min(...times);
    report(
      'Start to hall with a warm cache',
      `${best.toFixed(2)} s (slowest ${Math.max(...times).toFixed(2)} s)`,
      '3 s',
      best <= 3,
    );
  } finally {
    await tab.close();
    await server.close();
  }
}
