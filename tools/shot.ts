// Plays a few steps in a real browser and saves what the player sees:
//   tsx tools/shot.ts MailboxFactory --lang en --size 1080x2400 --out mail.png
//   tsx tools/shot.ts "tap:商店,wait:500,start:MailboxFactory"
import { parseArgs } from 'node:util';
import { startServer } from '../server/host';
import { openBrowser } from '../test/browser/chromium';
import { openGame } from '../test/browser/game';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    lang: { type: 'string', default: 'zh' },
    size: { type: 'string', default: '720x1280' },
    port: { type: 'string' },
    out: { type: 'string', default: 'build/shot.png' },
    /** Further parameters of the page's address, such as "host=android". */
    query: { type: 'string', default: '' },
    /** Takes the picture without waiting for the hall. */
    early: { type: 'boolean' },
  },
});
const [width, height] = values.size.split('x').map(Number);
const steps = positionals.flatMap((step) => step.split(',')).filter(Boolean);

const server = values.port ? undefined : await startServer({ port: 0, dev: true, still: true });
const browser = await openBrowser();
try {
  const address = server?.address ?? `http://localhost:${values.port}`;
  const game = await openGame(browser, address, { width, height, lang: values.lang, query: values.query, hall: !values.early });
  for (const step of steps) {
    const [action, ...rest] = step.includes(':') ? step.split(':') : ['start', step];
    const what = rest.join(':');
    if (action === 'tap') await game.tap(what);
    else if (action === 'wait') await game.page.waitForTimeout(Number(what));
    else if (action === 'start') await game.start(what);
    else throw new Error(`Unknown step "${step}": there are tap:TEXT, wait:MS and start:MODULE`);
  }
  await game.page.waitForTimeout(600);
  await game.page.screenshot({ path: values.out });
  for (const line of game.problems) console.log(line);
  console.log(values.out);
} finally {
  await browser.close();
  await server?.close();
}
