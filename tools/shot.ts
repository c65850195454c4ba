// Plays a few steps in a real browser, saves what the player sees side by side, and names the flaws of each picture:
//   npm run shot -- MailboxFactory --lang en,zh,zh-TW --size 1080x2400 --out build/mail.png
//   npm run shot -- "tap:pvpGrid,look,hall,TaskFactory,tap:Weekly" --veteran --lang en
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { startServer } from '../server/host';
import { veteran } from '../server/testing';
import { openBrowser } from '../test/browser/chromium';
import { type Game, openGame } from '../test/browser/game';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    /** One or more languages, separated by commas; the steps are played in each. */
    lang: { type: 'string', default: 'zh' },
    size: { type: 'string', default: '720x1280' },
    out: { type: 'string', default: 'build/shot.png' },
    /** Further parameters of the page's address, such as "host=android". */
    query: { type: 'string', default: '' },
    /** Overrides the server's settings, for example '{"phoneBinding":true}'. */
    settings: { type: 'string', default: '{}' },
    /** Begins without waiting for the hall. */
    early: { type: 'boolean' },
    /** Plays an account that has everything unlocked. */
    veteran: { type: 'boolean' },
  },
});
const [width, height] = values.size.split('x').map(Number);
const pictures: Buffer[] = [];
/** Milliseconds after which a label that has not appeared counts as misspelt. */
const longestWait = 20_000;

const actions: Record<string, (game: Game, what: string) => Promise<unknown>> = {
  start: (game, module) => game.start(module),
  async tap(game, what) {
    await game.waitFor(what, longestWait);
    await game.tap(what);
  },
  /** Clicks a point of the page: "at:360 640". */
  at: ({ page }, place) => page.mouse.click(...(place.split(' ').map(Number) as [number, number])),
  wait: ({ page }, time) => page.waitForTimeout(Number(time)),
  /** Calls one of the server's shortcuts for developers: "dev:give?items=1000001:500". */
  dev: ({ page }, call) =>
    page.evaluate((to) => fetch(`dev/${to}&account=${window.game.AppConfig.USERNAME}`).then(() => {}), call),
  /** Reloads the page and waits for the hall. */
  async hall(game) {
    await game.page.reload();
    await game.waitForModule('HallFactory');
  },
  async look(game) {
    await game.page.waitForTimeout(800);
    pictures.push(await game.picture());
    for (const line of [...game.problems.splice(0), ...(await game.flaws())]) console.log(`${pictures.length}: ${line}`);
  },
};

function play(game: Game, step: string): Promise<unknown> {
  const [action, ...rest] = step.endsWith('Factory') ? ['start', step.replace('start:', '')] : step.split(':');
  if (!actions[action]) throw new Error(`Unknown step "${step}": there are ${Object.keys(actions).join(', ')}`);
  return actions[action](game, rest.join(':'));
}

/** Four pictures to a row. */
function sheet(path: string) {
  const columns = Math.min(pictures.length, 4);
  const size = { width: width * columns, height: height * Math.ceil(pictures.length / columns) };
  const placed = pictures.map((input, i) => ({ input, left: (i % columns) * width, top: Math.floor(i / columns) * height }));
  return sharp({ create: { ...size, channels: 3, background: '#000000' } })
    .composite(placed)
    .toFile(path);
}

const steps = [...positionals.flatMap((step) => step.split(',')).filter(Boolean), 'look'];
const server = await startServer({ port: 0, dev: true, noReload: true, settings: JSON.parse(values.settings) });
const browser = await openBrowser();
try {
  for (const lang of values.lang.split(',')) {
    const storage = values.veteran ? await veteran(server.world, `Pip${lang.replace('-', '')}`) : {};
    const game = await openGame(browser, server.address, {
      width,
      height,
      lang,
      storage,
      query: values.query,
      hall: !values.early,
    });
    for (const step of steps) await play(game, step);
    await game.page.context().close();
  }
} finally {
  await browser.close();
  await server.close();
  if (pictures.length) {
    await sheet(values.out);
    console.log(values.out);
  }
}
