/*
 * Logs a web player in and hands over to the server choice. Typed accounts and visitors share one
 * request path: `ask` sends, and the reply comes back as an event to `answered`, unless the timer
 * fires first. What `answered` stores decides how the next `startup` begins.
 */
import { hostPage, showAlert } from '../../common';
import { requestTimeout, storage, timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { jsonp, withQuery } from '../../framework/data';
import { AppConfig, t } from '../../tables';
import { interruptStart } from './interruptStart';
import type { LoginPanel } from './loginPanel';
import { getVisitor, keepVisitor, type Visitor } from './visitor';

const tag = 'localweblogin';

interface LoginReply {
  status: number;
  info: string;
  data: { token: string; username: string; channel?: string };
}

/** The log-in on web pages. A player who has never typed an account gets a visitor's account, which this browser remembers. */
export class LoginGraphWorker extends GraphWorker<LoginPanel> {
  /**
   * Set while the latest request is a visitor's; `answered` reads it to decide what to remember.
   */
  private visitor: Visitor | undefined;

  constructor(panel: LoginPanel) {
    super('LoginGraphWorker', panel);
    panel.btnLogin.on('tap', () => this.logIn());
    panel.password.on('submit', () => this.logIn());
    panel.btnVisit.on('tap', () => this.visit());
    this.on(`.jsonp${tag}`, (reply: LoginReply) => this.answered(reply));
  }

  startup(): void {
    const account = storage.get('account');
    // A stored account shows the form with the name filled in and waits for the password. Without
    // one the form stays hidden and the visit starts at once.
    this.base.form.visible = account !== undefined;
    if (account === undefined) this.visit();
    else this.base.account.text = account;
  }

  private logIn(): void {
    const { account, password } = this.base;
    if (!account.text) showAlert(t('请输入账号'));
    else if (!password.text) showAlert(t('请输入密码'));
    else {
      this.visitor = undefined;
      this.ask(account.text, password.text);
    }
  }

  private visit(): void {
    this.visitor = getVisitor();
    this.ask(this.visitor.name, this.visitor.key);
  }

  private ask(account: string, password: string): void {
    const base = hostPage.loginUrl ?? 'Index/qorToken?callback=callbackJsonp';
    timers.once(requestTimeout, this, this.timedOut);
    // The changing `_` makes each address new, so that no cached reply is used.
    jsonp.send(tag, withQuery(base, { account, password, _: Date.now() }));
  }

  private timedOut(): void {
    interruptStart(t('连接服务器失败，请稍后再试'), { name: t('重试'), retry: () => this.startup() });
  }

  private answered({ status, info, data }: LoginReply): void {
    timers.clear(this);
    if (status !== 0) {
      // A refused visitor has no form on screen yet, and needs one to go on.
      this.base.form.visible = true;
      showAlert(info);
      return;
    }
    AppConfig.TOKEN = data.token;
    AppConfig.USERNAME = data.username;
    // `||` also passes over an empty string: a reply with '' keeps the channel known so far, or
    // 'local' if there is none.
    AppConfig.CHANNEL = data.channel || AppConfig.CHANNEL || 'local';
    storage.set('token', data.token);
    storage.set('username', data.username);
    if (this.visitor) {
      keepVisitor(this.visitor);
      // With no account stored, the next start visits again instead of showing the form.
      storage.remove('account');
    } else storage.set('account', this.base.account.text);
    factories.get('ServerFactory').startFactory();
  }

  /**
   * Otherwise a time-out could still raise its alert after the worker is gone.
   */
  override onRemove(): void {
    timers.clear(this);
  }
}
