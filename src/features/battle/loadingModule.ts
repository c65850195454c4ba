import { app, Module } from '../../framework';
import type { FightResources } from './fightResources';
import { LoadingFightFrame } from './loadingFrame';
import { LoadingFightGraphWorker } from './loadingWorker';

/** Covers the screen while a battle loads. The battle takes it away when its field is built. */
export default class LoadingFightModule extends Module {
  private readonly loading = new LoadingFightFrame();
  private readonly loadingGW = new LoadingFightGraphWorker(this.loading);
  override readonly graphWorkers = [this.loadingGW];

  override start(resources?: FightResources): void {
    app.topLayer.add(this.loading);
    this.loadingGW.startup(resources);
  }

  override dispose(): void {
    this.loading.remove();
  }
}
