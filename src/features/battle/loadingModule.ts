import type { Asset } from '../../engine';
import { app, Module } from '../../framework';
import type { FightResources } from './fightResources';
import { LoadingFightFrame, loadingPicture } from './loadingFrame';
import { LoadingFightGraphWorker } from './loadingWorker';

/** Covers the screen while a battle loads. The battle takes it away when its field is built. */
export default class LoadingFightModule extends Module {
  /** Loaded before the start, so that the screen begins with its picture. */
  static assets(): Asset[] {
    return [{ url: loadingPicture(), kind: 'picture' }];
  }

  private readonly loading = new LoadingFightFrame();
  private readonly loadingGW = new LoadingFightGraphWorker(this.loading);
  override readonly graphWorkers = [this.loadingGW];

  override start(resources?: FightResources, onShown?: () => void): void {
    app.topLayer.add(this.loading);
    onShown?.();
    this.loadingGW.startup(resources);
  }

  override dispose(): void {
    this.loading.remove();
  }
}
