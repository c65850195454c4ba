import { Module } from '../../framework';
import { http, jsonp, sdk } from '../../framework/data';
import { sock } from '../../model';
import { SDKGraphWorker } from './sdkWorker';

/** Chooses the language, then handles the native layer's messages for as long as the client runs. */
export class SDKModule extends Module {
  private readonly worker = new SDKGraphWorker();
  override readonly dataWorkers = [sock, sdk, http, jsonp];
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.startup();
  }
}
