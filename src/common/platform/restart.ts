import { requestTimeout, timers } from '../../engine';
import { platform, sdk, startBusy, stopBusy } from '../../framework/data';
import { runState } from '../../model';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';

/** Restarts the client, with the same account or, if `logsOut` is set, at the log-in. */
export function reload(logsOut = false): void {
  if (AppConfig.isApp) {
    sdk.send('sdkLoginOut', logsOut ? '1' : '0');
    return;
  }
  if (hostPage.localdebug) {
    location.reload();
    return;
  }
  const { CHANNEL: channel, TOKEN: tokenName, USERNAME: qorid } = AppConfig;
  const query = new URLSearchParams(location.search);
  for (const [name, value] of Object.entries(logsOut ? { channel } : { channel, tokenName, qorid })) query.set(name, value);
  // `replace`, so that the browser's back button does not lead to the old client.
  location.replace(`${location.pathname}?${query}`);
}

/** Loads the page as the server delivers it now; undefined if it cannot be loaded. */
async function fetchPage(): Promise<string | undefined> {
  const request = new AbortController();
  timers.once(requestTimeout, request, request.abort);
  try {
    const answer = await platform.fetch(location.href, { cache: 'no-cache', signal: request.signal });
    return answer.ok ? await answer.text() : undefined;
  } catch {
    return undefined;
  } finally {
    timers.clear(request);
  }
}

/** Restarts if the server answers, else calls `askAgain`: the browser's own error page would offer no way back into the game. */
export async function restart(askAgain: () => void): Promise<void> {
  const isPage = !AppConfig.isApp && !AppConfig.device.miniGame;
  startBusy('restart');
  const canStart = !isPage || (await fetchPage()) !== undefined;
  stopBusy('restart');
  if (canStart) reload();
  else askAgain();
}

let outdatedCheck: Promise<boolean> | undefined;

/**
 * Reloads if the server has a newer build, because then it no longer has this one's code. Resolves to whether it reloads. The
 * name of the page's script changes with anything in the build.
 */
export function reloadIfOutdated(): Promise<boolean> {
  outdatedCheck ??= fetchPage().then((page) => {
    outdatedCheck = undefined;
    // A captive portal, such as a hotel's, answers with a page of its own.
    if (!page?.includes('type="module"')) return false;
    const script = document.querySelector('script[type=module]')?.getAttribute('src');
    if (!script || page.includes(script) || runState.isFighting) return false;
    reload();
    return true;
  });
  return outdatedCheck;
}

/** Does nothing outside the app: only the app can be left. */
export function quitGame(): void {
  if (!AppConfig.isApp) return;
  if (sdk.os === 'android') sdk.send('exitGame');
  else reload();
}
