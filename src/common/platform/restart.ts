import { sdk } from '../../framework/data';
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
  location.href = `${location.pathname}?${query}`;
}

/** Only the app can be left. */
export function quitGame(): void {
  if (!AppConfig.isApp) return;
  if (sdk.os === 'android') sdk.send('exitGame');
  else reload();
}
