import type { Browser, Page } from 'playwright-core';
import { startServer } from '../../server/host';
import { type Game, openGame } from '../../test/browser/game';
import { touchGuide } from '../../test/browser/guide';
import { megabytes, report } from './budget';

const slowLine = { offline: false, latency: 40, downloadThroughput: 1.5e6 / 8, uploadThroughput: 0.75e6 / 8 };
const timeInHall = 30_000;
/** The step of the tutorial that points at the battle button. */
const stepIntoBattle = 1;
const longestWait = { timeout: 120_000, polling: 50 };

/** Megabytes downloaded so far. */
const arrived = async (tab: Page) =>
  megabytes(
    await tab.evaluate(() =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).reduce((sum, file) => sum + file.transferSize, 0),
    ),
  );

/** Seconds from opening the page until a node of that name is seen with no loading screen over it. */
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

/** Hardly any pixels: the graphics chip is not what is measured. In Chinese, whose font is the largest. */
const visit = (browser: Browser, address: string): Promise<Game> =>
  openGame(browser, address, { width: 180, height: 320, hall: false, prepare: throttle });

/** A first visit at 1.5 Mbit/s: to the hall, half a minute there, then a ranked battle. */
export async function line(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0 });
  const game = await visit(browser, server.address);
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

/** A new player on the same line, who follows the tutorial at once. */
export async function newcomer(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0, guide: true });
  const game = await visit(browser, server.address);
  const tab = game.page;
  try {
    await secondsUntil(tab, 'pvpGrid');
    await tab.evaluate(() => addEventListener('pointerup', () => performance.mark('tap'), true));
    const answer = tab.waitForFunction(
      (step) => {
        const { AppConfig, factories, findAll } = window.game;
        const isAnswered = factories.get('LoadingFightFactory').isStart || findAll('TurnLoad').length > 0;
        return (
          AppConfig.TUTOR_STEP > step && isAnswered && performance.now() - performance.getEntriesByName('tap').at(-1)!.startTime
        );
      },
      stepIntoBattle,
      { timeout: longestWait.timeout },
    );
    while ((await tab.evaluate(() => window.game.AppConfig.TUTOR_STEP)) <= stepIntoBattle) {
      await touchGuide(game);
      await tab.waitForTimeout(100);
    }
    const battle = await secondsUntil(tab, 'btnBuy');
    const size = await arrived(tab);
    report('A newcomer is in battle after', `${battle.toFixed(1)} s, ${size.toFixed(2)} MB`, '22 s', battle <= 22);
    const wait = Number(await (await answer).jsonValue());
    report('The tap that leads there is answered in', `${wait.toFixed(0)} ms`, '200 ms', wait <= 200);
  } finally {
    await tab.close();
    await server.close();
  }
}
