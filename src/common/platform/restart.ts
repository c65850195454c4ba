import { longestRequest, timers } from '../../engine';
import { platform, sdk, startBusy, stopBusy } from '../../framework/data';
import { runState } from '../../model';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';

/** Starts the client anew, with the same account or, when told so, back at the log-in. */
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
  // Whoever goes back in the browser's history is not to meet the client that was left.
  location.replace(`${location.pathname}?${query}`);
}

/** The page as the server hands it out now; nothing while it cannot be had. */
async function currentPage(): Promise<string | undefined> {
  const request = new AbortController();
  timers.once(longestRequest, request, request.abort);
  try {
    const answer = await platform.fetch(location.href, { cache: 'no-cache', signal: request.signal });
    return answer.ok ? await answer.text() : undefined;
  } catch {
    return undefined;
  } finally {
    timers.clear(request);
  }
}

/** Starts anew once the server is there: nothing leads back into the game from the browser's own error page. */
export async function restart(askAgain: () => void): Promise<void> {
  const isPage = !AppConfig.isApp && !AppConfig.device.miniGame;
  startBusy('restart');
  const canStart = !isPage || (await currentPage()) !== undefined;
  stopBusy('restart');
  if (canStart) reload();
  else askAgain();
}

let renewal: Promise<boolean> | undefined;

/**
 * Gives way to the page of a newer build, if there is one, since the server no longer has this one's code. Tells whether it does.
 * The name of a page's script changes with anything in the build.
 */
export function renew(): Promise<boolean> {
  renewal ??= currentPage().then((page) => {
    renewal = undefined;
    // A hotel's network answers with a page of its own until the guest has logged in.
    if (!page?.includes('type="module"')) return false;
    const script = document.querySelector('script[type=module]')?.getAttribute('src');
    if (!script || page.includes(script) || runState.isFighting) return false;
    reload();
    return true;
  });
  return renewal;
}

/** Only the app can be left. */
export function quitGame(): void {
  if (!AppConfig.isApp) return;
  if (sdk.os === 'android') sdk.send('exitGame');
  else reload();
}
