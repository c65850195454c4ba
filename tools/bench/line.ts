import type { Browser, Page } from 'playwright-core';
import { startServer } from '../../server/host';
import { openGame } from '../../test/browser/game';
import { megabytes, report } from './budget';

const slowLine = { offline: false, latency: 40, downloadThroughput: 1.5e6 / 8, uploadThroughput: 0.75e6 / 8 };
const timeInHall = 30_000;
const longestWait = { timeout: 120_000, polling: 50 };

/** Megabytes that have come over the line. */
const arrived = async (tab: Page) =>
  megabytes(
    await tab.evaluate(() =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).reduce((sum, file) => sum + file.transferSize, 0),
    ),
  );

/** Seconds since the page was opened, when a node of that name is first seen with no loading screen over it. */
async function secondsUntil(tab: Page, name: string): Promise<number> {
  const seen = await tab.waitForFunction(
    (what) => window.game?.findAll(what).length && !window.game.factories.get('LoadingFightFactory').isStart && performance.now(),
    name,
    longestWait,
  );
  return Number(await seen.jsonValue()) / 1000;
}

async function throttle(tab: Page): Promise<void> {
  await tab.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
  const session = await tab.context().newCDPSession(tab);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', slowLine);
}

/** A first visit at 1.5 Mbit/s: to the hall, half a minute there, then a ranked battle. In Chinese, whose font is the largest. */
export async function line(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0 });
  // Hardly any pixels: the graphics chip is not what is measured.
  const game = await openGame(browser, server.address, {
    width: 180,
    height: 320,
    hall: false,
    prepare: throttle,
  });
  const tab = game.page;
  try {
    const hall = await secondsUntil(tab, 'pvpGrid');
    report('To the hall at 1.5 Mbit/s', `${hall.toFixed(1)} s, ${(await arrived(tab)).toFixed(2)} MB`, '12 s', hall <= 12);

    await tab.waitForTimeout(timeInHall);
    await game.tap('pvpGrid');
    await game.tap('btnMatch');
    const found = await tab.waitForFunction(
      () => window.game.factories.get('PVPFactory').isWanted && performance.now(),
      0,
      longestWait,
    );
    const before = await arrived(tab);
    const battle = (await secondsUntil(tab, 'btnBuy')) - Number(await found.jsonValue()) / 1000;
    const size = (await arrived(tab)) - before;
    report('The first battle loads in', `${battle.toFixed(1)} s, ${size.toFixed(2)} MB`, '8 s', battle <= 8);
  } finally {
    await tab.close();
    await server.close();
  }
}
