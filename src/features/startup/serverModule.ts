/*
 * Starts the worker that requests the server entry by http or jsonp; after success that worker
 * disposes of this module itself.
 */
import { Module } from '../../framework';
import { http, jsonp, sdk } from '../../framework/data';
import { ServerGraphWorker } from './serverWorker';

/** Asks which game server to play on. */
export class ServerModule extends Module {
  private readonly worker = new ServerGraphWorker();
  override readonly dataWorkers = [jsonp, http, sdk];
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.startup();
  }
}
