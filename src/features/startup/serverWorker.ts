/*
 * Requests the server entry with the token from the log-in, then tells the start worker to
 * connect. Replies from both transports meet in `answered`; a miss and a time-out meet in
 * `failed`, which offers to ask again.
 */
import { hostPage, reload } from '../../common';
import { requestTimeout, storage, timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { http, jsonp, withQuery } from '../../framework/data';
import { AppConfig, type ServerEntry, t } from '../../tables';
import { interruptStart } from './interruptStart';

const tag = 'serverlist';

interface EntryReply {
  status: number;
  msg: string;
  data: ServerEntry & { isweihu: number; msg: string };
}

export class ServerGraphWorker extends GraphWorker {
  constructor() {
    super('ServerGraphWorker', undefined);
    this.on(`.http${tag}`, (reply: EntryReply) => this.answered(reply));
    this.on(`.jsonp${tag}`, (reply: EntryReply) => this.answered(reply));
    this.on(`.miss${tag}`, () => this.failed());
  }

  startup(): void {
    const { TOKEN: token, CHANNEL: channel, VERSION: version, device } = AppConfig;
    const path = device.miniGame ? 'Game/getServersxyx' : 'Game/getServers';
    // Only a mini game using the default path goes without a callback; spreading `false` then adds
    // no parameter.
    const hasCallback = !device.miniGame || !!hostPage.serverUrl;
    const url = withQuery(hostPage.serverUrl ?? path, {
      token,
      channel,
      version,
      ...(hasCallback && { callback: 'callbackJsonp' }),
      from: device.ios ? 1 : 0,
    });
    timers.once(requestTimeout, this, this.failed);
    if (device.miniGame) http.send(tag, url);
    else jsonp.send(tag, url);
  }

  private failed(): void {
    // After a miss the timer is still running and would report the same failure a second time.
    timers.clear(this);
    interruptStart(t('连接服务器失败，请稍后再试'), { retry: () => this.startup() });
  }

  /** The request names no language, so texts that the packs know are translated here. */
  private answered({ status, msg, data }: EntryReply): void {
    timers.clear(this);
    if (status !== 0) {
      // Without the stored token, the reload cannot pick up the refused one from storage.
      storage.remove('token');
      interruptStart(t(msg), { name: t('确定'), retry: () => reload(true) });
      return;
    }
    // Comes before '.game.start', whose handler connects to `AppConfig.SERVERADDRESS`.
    AppConfig.setServerEntry(data);
    // Any value but 0 stops the start here with the entry's own message, and the module stays
    // open.
    if (data.isweihu !== 0) {
      interruptStart(t(data.msg));
      return;
    }
    factories.get('StartFactory').dispatchAction('.game.start');
    factories.get('ServerFactory').disposeFactory();
  }

  override onRemove(): void {
    timers.clear(this);
  }
}
