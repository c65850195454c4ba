/*
 * Ties the panel of the tile game to the worker that runs it: starting shows the panel on the UI
 * layer and enters the first level, and disposing removes it.
 */
import type { Asset } from '../../engine';
import { app, Module } from '../../framework';
import { AppConfig } from '../../tables';
import { StarGameMissionPanel } from './missionPanel';
import { StarGameMissionGraphWorker } from './missionWorker';

/** A small game with tiles that some hosts open in place of the kingdom. */
export default class StarGameModule extends Module {
  static assets = (): Asset[] => [{ url: `${AppConfig.BG_URL}stargame_missionbg.jpg`, kind: 'picture' }];

  private readonly panel = new StarGameMissionPanel();
  /**
   * Needs the panel from the field above, whose events it subscribes to on creation.
   */
  private readonly worker = new StarGameMissionGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    app.uiLayer.add(this.panel);
    this.worker.startup();
  }

  override dispose(): void {
    this.panel.remove();
  }
}
