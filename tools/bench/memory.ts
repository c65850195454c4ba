import type { Browser, Page } from 'playwright-core';
import { startServer } from '../../server/host';
import { veteran } from '../../server/testing';
import type { ModuleName } from '../../src/framework';
import { openGame } from '../../test/browser/game';
import { megabytes, report } from './budget';

/** Some of the windows with the largest pictures. */
const windows: ModuleName[] = [
  'ActivityGrowUpFactory',
  'AdmittanceFactory',
  'AdvertiseChestFactory',
  'AwakeningFactory',
  'BlindBoxFactory',
  'CaristmasRechargeFactory',
  'CaristmasRoundTableFactory',
  'CollectWordsFactory',
  'CrownBoxFactory',
  'FestivalFactory',
  'FortunecatFactory',
  'GoodLuckSignFactory',
  'HotEventsFactory',
  'JigsawPuzzleFactory',
  'LanternFactory',
  'LegendSummonFactory',
  'LuckyCharmFactory',
  'LuckyDiceFactory',
  'RiChongFactory',
  'SeekingTreasuresFactory',
  'UndergroundFactory',
  'WishFactory',
  'WishingTreeFactory',
  'YearTurntableFactory',
];
const timeInWindow = 500;
/** Pictures linger for a while after their last user. */
const untilFreed = 7000;

/** The decoded pictures of the page; those that were closed have no size. */
declare const bitmaps: ImageBitmap[];
/** As text, since the compiler's helpers do not exist in the page. */
const collectBitmaps = `(() => {
  const decode = createImageBitmap;
  window.bitmaps = [];
  window.createImageBitmap = async (...args) => {
    const bitmap = await decode(...args);
    bitmaps.push(bitmap);
    return bitmap;
  };
})()`;

/** The pictures that stay in memory after many windows: an old phone closes a page that takes too much. */
export async function memory(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0 });
  const storage = await veteran(server.world, 'Bench');
  const prepare = (page: Page) => page.addInitScript(collectBitmaps);
  // Hardly any pixels: the graphics chip is not what is measured.
  const game = await openGame(browser, server.address, { width: 90, height: 160, storage, prepare });
  try {
    for (const name of windows) {
      await game.start(name);
      await game.page.waitForTimeout(timeInWindow);
      await game.page.evaluate((module) => window.game.factories.get(module).disposeFactory(), name);
    }
    await game.page.waitForTimeout(untilFreed);
    const bytes = await game.page.evaluate(() => bitmaps.reduce((sum, { width, height }) => sum + width * height * 4, 0));
    const size = megabytes(bytes);
    report(`Pictures in memory after ${windows.length} windows`, `${size.toFixed(0)} MB`, '240 MB', size <= 240);
  } finally {
    await game.page.context().close();
    await server.close();
  }
}
