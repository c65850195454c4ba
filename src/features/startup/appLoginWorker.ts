/*
 * Takes a log-in from the native layer to the channel's check and on into the game. The layer is
 * initialised first; its log-in reply is then sent to the address listed for its channel, and a
 * good answer fills AppConfig before ServerFactory starts. Two flags join the steps, since the tap
 * on Enter and the end of the initialisation can come in either order. Failures end in refused,
 * which makes a new attempt possible.
 */
import { AgeTipPanel, hostPage, PolicyPanel, PrivacyPanel } from '../../common';
import { timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { http, sdk, startBusy, stopBusy, withQuery } from '../../framework/data';
import { AppConfig, t } from '../../tables';
import type { AppLoginPanel } from './appLoginPanel';
import { interruptStart } from './interruptStart';

/**
 * Names the request and also both of its outcomes, '.http' and '.miss' followed by this tag, so
 * the three must agree.
 */
const tag = '.sdk.login.game';
const longestWait = 15_000;

/** The fields of the native log-in reply that the channel's check is sent, in this order. */
const checkedFields = ['username', 'session', 'uid', 'version', 'channel', 'serverChannel', 'JGregistId', 'qqzone', 'authCode'];

interface NativeLogin {
  [key: string]: string | number | undefined;
  status: number;
  bind?: number;
  version?: string;
  channel?: string;
}

interface CheckReply {
  status: number;
  data: { username: string; token: string; channel: string; isbind: number };
}

/** The log-in on phones: first the phone's native layer, then the channel's check of the native reply. */
export class AppLoginGraphWorker extends GraphWorker<AppLoginPanel> {
  private initsdk = false;
  private enter = false;

  constructor(panel: AppLoginPanel) {
    super('AppLoginGraphWorker', panel);
    panel.btnAge.on('tap', () => !AppConfig.IOS_SHEN_HE && new AgeTipPanel().openPanel());
    panel.btnPolicy.on('tap', () => new PolicyPanel().openPanel());
    panel.btnPrivacy.on('tap', () => new PrivacyPanel().openPanel());
    panel.btnEnter.on('tap', () => this.tapEnter());
    this.on('.sdksdkInitBack', ({ status }: NativeLogin) => this.initialised(status));
    this.on('.sdksdkLoginBack', (login: NativeLogin) => this.enterGame(login));
    this.on(`.http${tag}`, (reply: CheckReply) => this.checkOver(reply));
    this.on(`.miss${tag}`, () => this.refused(t('连接服务器失败，请稍后再试')));
  }

  startup(): void {
    sdk.send('sdkInit');
  }

  private initialised(status: number): void {
    if (status !== 0) {
      this.refused(t('登录失败'));
      return;
    }
    this.initsdk = true;
    // Enter was pressed while the layer was still starting, so the log-in waiting for it goes on
    // now.
    if (this.enter) this.sdkLogin();
  }

  private tapEnter(): void {
    // Further taps are ignored while an attempt runs; only refused clears the flag.
    if (this.enter) return;
    this.enter = true;
    this.sdkLogin();
  }

  private sdkLogin(): void {
    // Too early: the player sees a busy sign until initialised calls this method again, or until
    // 15 seconds have passed and the attempt is refused.
    if (!this.initsdk) {
      startBusy('initsdk');
      timers.once(longestWait, this, this.refused, t('登录失败'));
      return;
    }
    // Without this the timeout set while waiting would still refuse a log-in that is already under
    // way.
    timers.clear(this);
    stopBusy('initsdk');
    sdk.send('sdkLogin');
  }

  private enterGame(login: NativeLogin): void {
    if (login.status !== 0) {
      this.refused(t('登录失败'));
      return;
    }
    AppConfig.isBind = login.bind === 1;
    AppConfig.VERSION = login.version ?? '';
    const address = hostPage.channelDic?.[login.channel ?? ''];
    if (!address) {
      console.info('该渠道未注册地址', login.channel);
      this.refused(t('登录失败'));
      return;
    }
    // Leaves out fields that are missing, empty or 0 and keeps the order of the list: a reply with
    // a username, a uid of 0 and a channel yields username and channel. The time added below makes
    // each address different, so no cached answer is used.
    const filled = checkedFields.flatMap((key) => (login[key] ? [[key, login[key]]] : []));
    http.send(tag, withQuery(address, { ...Object.fromEntries(filled), _: Date.now() }));
  }

  private checkOver(reply: CheckReply): void {
    const { status, data } = reply;
    if (status !== 0) {
      // Each channel words its refusal in fields of its own, so the whole reply is shown.
      this.refused(JSON.stringify(reply), t('确定'));
      return;
    }
    AppConfig.USERNAME = data.username;
    AppConfig.TOKEN = data.token;
    AppConfig.CHANNEL = data.channel;
    AppConfig.isBind = data.isbind === 1;
    factories.get('ServerFactory').startFactory();
    factories.get('StartFactory').dispatchAction('.app.login.ok');
  }

  /** Tells why the log-in failed, and lets the Enter button be pressed again. */
  private refused(text: string, name = t('重试')): void {
    // Ends the wait first, so that a failure reported early is not followed by a second one from
    // the timer.
    timers.clear(this);
    stopBusy('initsdk');
    this.enter = false;
    interruptStart(text, {
      name,
      // Initialises again only if that had not succeeded; otherwise the player simply presses
      // Enter once more.
      retry: () => {
        if (!this.initsdk) this.startup();
      },
    });
  }

  override onRemove(): void {
    timers.clear(this);
  }
}
