import type { Browser } from 'playwright-core';
import sharp from 'sharp';
import { devTools } from '../../server/dev';
import { startServer } from '../../server/host';
import { veteran } from '../../server/testing';
import { openGame } from '../../test/browser/game';
import { report } from './budget';

const textureSize = 2048;
/** Pictures of the search and the loading screen, which are gone when the battlefield is shown. */
const beforeBattle = /search_|fightloading/;
/** Awakened, these ten kinds bring the most pictures with them. */
const battle: Record<string, string> = {
  account: 'Pip',
  scene: 'crowd',
  dice: '1324,1301,1351,1302,1337,1322,1305,1350,1342,1343',
  awaken: '1',
};

/** Every picture file that a player in the hall has to fetch for the richest battle, its result included. */
export async function art(browser: Browser): Promise<void> {
  const server = await startServer({ port: 0 });
  try {
    const storage = await veteran(server.world, battle.account);
    const game = await openGame(browser, server.address, { lang: 'en', storage });
    await game.tap('pvpGrid');
    // The hall fetches its other pages in its first quiet moments.
    await game.page.waitForTimeout(10_000);
    const paths = new Set<string>();
    game.page.on('request', (request) => paths.add(new URL(request.url()).pathname));
    devTools(server.world.game).battle((name) => battle[name] ?? '', { url: '', host: new URL(server.address).host });
    await game.tap('Ranked');
    await game.waitFor('btnBuy');
    await game.page.waitForTimeout(5000);
    await game.page.context().close();

    const files = [...paths].filter((path) => path.endsWith('.webp') && !beforeBattle.test(path));
    const sizes = await Promise.all(files.map((path) => sharp(`build/res${path}`).metadata()));
    const textures = sizes.reduce((sum, { width, height }) => sum + width * height, 0) / textureSize ** 2;
    const measured = `${textures.toFixed(2)} (in ${files.length} files)`;
    report(`A battle's art, in textures of ${textureSize} × ${textureSize}`, measured, '4', textures <= 4);
  } finally {
    await server.close();
  }
}
