/*
 * Puts the loading screen on the top layer, informs the host page if it offers a hook for that,
 * and hands the loading itself to the worker. Disposing takes the screen away again.
 */
import { hostPage } from '../../common';
import type { Asset } from '../../engine';
import { app, Module } from '../../framework';
import { AppConfig } from '../../tables';
import { background, StarGameLoadingFrame } from './loadingFrame';
import { StarGameLoadingGraphWorker } from './loadingWorker';

/** Covers the screen while the tile game is fetched. */
export default class StarGameLoadingModule extends Module {
  /**
   * An empty logo address is dropped here, so that it is not requested as a picture.
   */
  static assets = (): Asset[] => [background(), AppConfig.getLogo()].filter(Boolean).map((url) => ({ url, kind: 'picture' }));

  private readonly frame = new StarGameLoadingFrame();
  private readonly worker = new StarGameLoadingGraphWorker(this.frame);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    app.topLayer.add(this.frame);
    hostPage.loadingON?.();
    this.worker.startup();
  }

  override dispose(): void {
    this.frame.remove();
  }
}
