import { hostPage, randomString } from '../common';
import { t } from '../tables';

/**
 * Simulates a mini-game host for developers: open the page with "?host=mini". It logs in by itself, shows adverts and records the
 * screen, each after a moment. "refuse=login" makes a call fail; "?host=mini&stargame" leads into the tile game instead.
 */

type Page = typeof globalThis & { sdkCallback(reply: string): void };
const page = globalThis as Page;
const delay = 300;
const playerKey = 'mini.player';

export function simulateMiniGame(refused: string[]): void {
  const answer = (call: string, type: string, fields: object = {}, wait = delay) => {
    const outcome = refused.includes(call) ? { status: 1, msg: `${call}: refused` } : { status: 0, ...fields };
    setTimeout(() => page.sdkCallback(JSON.stringify({ type, ...outcome })), wait);
  };
  Object.assign(hostPage, {
    $minigame: 'tt',
    // Mini-games fetch the reply instead of running it as a script, so it must be plain JSON: the default address returns that.
    serverUrl: undefined,
    async login() {
      const player = localStorage.getItem(playerKey) ?? randomString(32, 36);
      localStorage.setItem(playerKey, player);
      const query = new URLSearchParams({ account: `mini${player.slice(0, 6)}`, password: player });
      const { data } = await (await fetch(`Index/qorToken?${query}`)).json();
      const entertype = new URLSearchParams(location.search).has('stargame') ? 1 : 0;
      answer('login', 'minigamelogin', { token: data.token, channel: 'mini', entertype });
    },
    logOut() {
      localStorage.removeItem(playerKey);
      location.reload();
    },
    sendpay: (order: Record<string, string>) => void fetch(`order?${new URLSearchParams(order)}`),
    watchVideo: () => answer('watchVideo', 'watchvideo', {}, 1500),
    recordStart: () => answer('recordStart', 'recordstart'),
    recordStop: () => answer('recordStop', 'recordstop', { msg: t('录制完成'), path: 'video.mp4' }),
    shareRecord: (path: string) => console.info('mini', 'shareRecord', path),
  });
}
