/*
 * Puts the loading frame on the top layer, then starts the worker that loads the files and fills
 * the frame's bar. Both share the one frame, which disposal takes off the screen again.
 */
import type { Asset } from '../../engine';
import { app, Module } from '../../framework';
import { AppConfig } from '../../tables';
import { LoadingFrame } from './loadingFrame';
import { LoadingGraphWorker } from './loadingWorker';
import { showTitle } from './titleScene';

/** Covers the screen while everything that the hall needs is loaded. */
export class LoadingModule extends Module {
  static assets(): Asset[] {
    const pictures = [AppConfig.getLoadingBg(), AppConfig.getLogo()];
    // An empty address is dropped, so without a logo only the background is requested.
    return pictures.filter(Boolean).map((url) => ({ url, kind: 'picture' }));
  }

  private readonly frame = new LoadingFrame();
  private readonly worker = new LoadingGraphWorker(this.frame);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    app.topLayer.add(this.frame);
    showTitle();
    this.worker.startup();
  }

  override dispose(): void {
    this.frame.remove();
  }
}
