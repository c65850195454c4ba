import { hostPage, reloadIfOutdated } from './common';
import { drawing, stage, startDrawing, storage } from './engine';
import { app, factories, type ModuleName } from './framework';
import { platform } from './framework/data';
import { setUp } from './setUp';
import { showStartFailure } from './startFailure';
import { AppConfig, type Device, type HostGlobals, languageSignOf } from './tables';

const address = new URL(location.href);
const query = address.searchParams;
const language = query.get('lang') ?? storage.get('language') ?? navigator.language;
const sign = languageSignOf(language) ?? 'zh';
// Otherwise browsers may offer to translate the page.
document.documentElement.lang = sign === 'zh_ft' ? 'zh-Hant' : sign;

/**
 * The player's account: a restart or a host page passes it in the address, and this browser remembers the last one. A link never
 * replaces a remembered account, and the token is removed from the address, which the player may share. In a phone app, the app
 * logs the player in.
 */
function player(): HostGlobals {
  const remembered = platform.bridge() ? {} : { $token: storage.get('token'), $username: storage.get('username') };
  const [$channel, $token, $username] = ['channel', 'tokenName', 'qorid'].map((name) => query.get(name) ?? undefined);
  if ($channel === undefined) return remembered;
  for (const name of ['channel', 'tokenName', 'qorid']) query.delete(name);
  history.replaceState(null, '', address);
  const isAnother = $token && remembered.$token && $token !== remembered.$token;
  return isAnother ? remembered : { $channel, $token, $username };
}

function device(): Device {
  const { userAgent, maxTouchPoints } = navigator;
  return {
    app: !!platform.bridge(),
    miniGame: !!hostPage.$minigame,
    miniGameHost: typeof hostPage.$minigame === 'string' ? hostPage.$minigame : undefined,
    ios: /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && maxTouchPoints > 1),
    android: /Android/.test(userAgent),
    tall: !app.isFit,
    language,
  };
}

/** Developers can see what only phones and mini-game hosts show. */
async function playHost(name: string): Promise<void> {
  const refused = query.getAll('refuse');
  if (name === 'mini') (await import('./dev/miniGame')).simulateMiniGame(refused);
  else (await import('./dev/phone')).simulatePhone(name === 'ios' ? 'ios' : 'android', refused);
}

async function start(): Promise<void> {
  if (query.has('host')) await playHost(query.get('host')!);
  // Fetched while the renderer gets ready.
  import('./features/startup');
  const screen = document.getElementById('screen')!;
  await startDrawing(screen, query.has('dev') ? Number(query.get('pause')) : 0);
  app.fit(stage.screen.width, stage.screen.height, !!hostPage.$minigame);
  AppConfig.app_res(window as HostGlobals, device(), player());
  screen.style.setProperty('--surroundings', `url("${new URL(`${AppConfig.ADDRESS}art/bg/surroundings.webp`, location.href)}")`);
  setUp();
  // Vite's event for code that failed to load.
  addEventListener('vite:preloadError', () => void reloadIfOutdated());
  if (query.has('dev')) {
    const open = (name: ModuleName, ...args: unknown[]) => factories.get(name).startFactory(...args);
    Object.assign(window, { game: { ...(await import('./dev')), stage, app, factories, AppConfig, start: open } });
  }
  factories.get('StartFactory').startFactory();
}

start().catch((error) => {
  console.error(error);
  showStartFailure(drawing() ? 'loading' : 'graphics', sign);
});
