import type { Browser, Page } from 'playwright-core';
import type * as dev from '../../src/dev';
import { notices } from '../notices';

/** What the page offers with "?dev". */
export type DevTools = typeof dev & {
  start(module: string, ...args: unknown[]): void;
  factories: typeof import('../../src/framework').factories;
  app: typeof import('../../src/framework').app;
  AppConfig: typeof import('../../src/tables').AppConfig;
};

export interface GameOptions {
  width?: number;
  height?: number;
  lang?: string;
  query?: string;
  /** Waits until the player is in the hall. */
  hall?: boolean;
  /** What this browser remembers of earlier visits. */
  storage?: Record<string, string>;
  /** Lets notices and offers come up. */
  hasNotices?: boolean;
  /** Milliseconds between two frames: drawing without a graphics card takes all the power of a machine. */
  pause?: number;
  /** Runs before the page is opened. */
  prepare?: (page: Page) => Promise<unknown>;
}

declare global {
  interface Window {
    game: DevTools;
  }
}

/** A busy machine without a graphics card takes its time; nobody waits longer than needed. */
const longestWait = 90_000;

/** A player at their own browser. */
export async function openGame(browser: Browser, address: string, options: GameOptions = {}) {
  const { width = 720, height = 1280, lang = 'zh', query = '', hall = true, storage = {}, hasNotices = false } = options;
  const localStorage = Object.entries(storage).map(([name, value]) => ({ name, value }));
  const storageState = { cookies: [], origins: [{ origin: address, localStorage }] };
  const context = await browser.newContext({ viewport: { width, height }, locale: lang, storageState });
  const page = await context.newPage();
  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(`error: ${error.message}`));
  page.on('console', (message) => {
    if (['error', 'warning'].includes(message.type())) problems.push(`${message.type()}: ${message.text()}`);
  });
  // Keeps a page that is served from its sources from reloading whenever one of them is saved.
  await page.routeWebSocket(/\?token=/, () => {});
  if (!hasNotices) await page.addInitScript(keepAway, notices);
  await options.prepare?.(page);
  await page.goto(`${address}/?dev&lang=${lang}&${query}&pause=${options.pause ?? 1000}`, { waitUntil: 'commit' });
  const game = new Game(page, problems);
  if (hall) await game.waitForModule('HallFactory');
  return game;
}

/** Runs in the page, before it hands out its tools and starts. */
function keepAway(modules: typeof notices): void {
  let game: DevTools;
  Object.defineProperty(window, 'game', {
    // A method, since build tools wrap a function that gets its name here in a helper that the page does not have.
    get() {
      return game;
    },
    set(tools: DevTools) {
      game = tools;
      for (const name of modules) game.factories.get(name).startFactory = () => {};
    },
  });
}

export class Game {
  constructor(
    readonly page: Page,
    readonly problems: string[],
  ) {}

  async waitForModule(name: string): Promise<void> {
    await this.page.waitForFunction((module) => window.game?.factories.find(module)?.isStart, name, { timeout: longestWait });
  }

  isOpen(module: string): Promise<boolean> {
    return this.page.evaluate((name) => !!window.game.factories.find(name)?.isStart, module);
  }

  /** Waits for a text or named node to be on the stage. Where it does not come, the error names the texts that are there. */
  async waitFor(what: string, timeout = longestWait): Promise<void> {
    await this.page
      .waitForFunction((text) => window.game?.findAll(text).length > 0, what, { timeout })
      .catch(() => this.page.evaluate((text) => void window.game.find(text), what));
  }

  async waitUntilGone(what: string): Promise<void> {
    await this.page.waitForFunction((text) => !window.game.findAll(text).length, what, { timeout: longestWait });
  }

  /** Clicks where the player sees it, as soon as it has come to rest. */
  async tap(what: string): Promise<void> {
    // The input may be locked again between looking and clicking.
    do await this.click(what);
    while (await this.page.evaluate(() => window.game.lastTouched() === window.game.app.lockLayer));
  }

  private async click(what: string): Promise<void> {
    await this.waitFor(what);
    // Windows take no touches while they open, and a hasty second touch in the same place is ignored a little longer.
    const isFree = () => !window.game.app.lockLayer.width && !window.game.app.lockLayer.children.length;
    await this.page.waitForFunction(isFree, undefined, { timeout: longestWait });
    const place = await this.page.evaluate(async (text) => {
      const { onPage } = window.game;
      let [before, now] = [onPage(text), onPage(text)];
      for (let tries = 0; tries < 60; tries++) {
        for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame);
        [before, now] = [now, onPage(text)];
        if (now && before && Math.hypot(now.x - before.x, now.y - before.y) < 2) break;
      }
      return now;
    }, what);
    if (!place) throw new Error(`"${what}" went away before it could be tapped`);
    await this.page.mouse.click(place.x, place.y);
  }

  /** Buys a die in battle and waits for it: the button then names the price of the next one. */
  async summon(price: number): Promise<void> {
    await this.tap('btnBuy');
    const isNext = (next: string) => window.game.texts('btnBuy').includes(next);
    await this.page.waitForFunction(isNext, `${price + 10}`, { timeout: longestWait });
  }

  /** Saves what the player sees now as a picture in "build/journeys", and returns its path. */
  async save(name: string): Promise<string> {
    const path = `build/journeys/${name}.png`;
    await this.picture(path);
    return path;
  }

  async picture(path?: string): Promise<Buffer> {
    await this.page.evaluate(() => window.game?.redraw());
    return this.page.screenshot({ path, timeout: longestWait });
  }

  /** What a designer would frown at on the screen as it is. */
  flaws(): Promise<string[]> {
    return this.page.evaluate(() => window.game.flaws());
  }

  async start(module: string, ...args: unknown[]): Promise<void> {
    await this.page.evaluate(([name, rest]) => window.game.start(name, ...rest), [module, args] as const);
    await this.waitForModule(module);
  }

  texts(): Promise<string[]> {
    return this.page.evaluate(() => window.game.texts());
  }
}
