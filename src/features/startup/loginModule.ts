/*
 * Opens one of two log-ins, picked by `AppConfig.isApp` when the module is built. Panel and worker
 * are made as a pair, so the worker that starts is the one listening to the panel on display.
 */
import { app, Module } from '../../framework';
import { http, jsonp, sdk } from '../../framework/data';
import { AppConfig } from '../../tables';
import { AppLoginPanel } from './appLoginPanel';
import { AppLoginGraphWorker } from './appLoginWorker';
import { LoginPanel } from './loginPanel';
import { LoginGraphWorker } from './loginWorker';

const inApp = () => {
  const panel = new AppLoginPanel();
  return { panel, worker: new AppLoginGraphWorker(panel) };
};

const inBrowser = () => {
  const panel = new LoginPanel();
  return { panel, worker: new LoginGraphWorker(panel) };
};

/** Finds out who plays: the phone's own log-in, or an account of this server. */
export class LoginModule extends Module {
  /**
   * Must stay above `graphWorkers`, which reads it: field initializers run from top to bottom.
   */
  private readonly login = AppConfig.isApp ? inApp() : inBrowser();
  override readonly dataWorkers = [http, jsonp, sdk];
  override readonly graphWorkers = [this.login.worker];

  override start(): void {
    app.topLayer.add(this.login.panel);
    this.login.worker.startup();
  }

  override dispose(): void {
    this.login.panel.remove();
  }
}
