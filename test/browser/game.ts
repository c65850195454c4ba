import type { Browser, Page } from 'playwright-core';
import type * as dev from '../../src/dev';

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
}

declare global {
  interface Window {
    game: DevTools;
  }
}

const longestWait = 40_000;

/** A player at their own browser. */
export async function openGame(browser: Browser, address: string, options: GameOptions = {}) {
  const { width = 720, height = 1280, lang = 'zh', query = '', hall = true } = options;
  const context = await browser.newContext({ viewport: { width, height }, locale: lang });
  const page = await context.newPage();
  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(`error: ${error.message}`));
  page.on('console', (message) => {
    if (['error', 'warning'].includes(message.type())) problems.push(`${message.type()}: ${message.text()}`);
  });
  // Served from its sources the page would start anew whenever one of them is saved.
  await page.routeWebSocket(/\?token=/, () => {});
  await page.goto(`${address}/?dev&lang=${lang}&${query}`);
  const game = new Game(page, problems);
  if (hall) await game.waitForModule('HallFactory');
  return game;
}

export class Game {
  constructor(
    readonly page: Page,
    readonly problems: string[],
  ) {}

  async waitForModule(name: string): Promise<void> {
    await this.page.waitForFunction((module) => window.game?.factories.find(module)?.isStart, name, { timeout: longestWait });
  }

  /** Waits for a text or named node to be on the stage. */
  async waitFor(what: string): Promise<void> {
    await this.page.waitForFunction((text) => window.game?.findAll(text).length > 0, what, { timeout: longestWait });
  }

  /** Clicks where the player sees it. */
  async tap(what: string): Promise<void> {
    await this.waitFor(what);
    // Opening windows take no touches yet.
    await this.page.waitForFunction(() => !window.game.app.lockLayer.width, undefined, { timeout: longestWait });
    const place = await this.page.evaluate((text) => window.game.onPage(text), what);
    await this.page.mouse.click(place!.x, place!.y);
  }

  async start(module: string, ...args: unknown[]): Promise<void> {
    await this.page.evaluate(([name, rest]) => window.game.start(name, ...rest), [module, args] as const);
    await this.waitForModule(module);
  }

  texts(): Promise<string[]> {
    return this.page.evaluate(() => window.game.texts());
  }
}
