import type { RequestTag } from '../actionCollection';
import { DataWorker } from '../workers';
import { platform, startBusy, stopBusy } from './platform';

/** Sends requests by script element; the reply calls a global function. Announces ".jsonp" and the request's name. */
export class JsonpDataWorker extends DataWorker<'.jsonp'> {
  private readonly names = new Map<object, RequestTag>();

  /** The address must already name the callback. */
  send(name: RequestTag, url: string, callback = 'callbackJsonp', loading = true): void {
    (globalThis as Record<string, unknown>)[callback] = (reply: unknown) => this.arrived(reply);
    if (loading) startBusy(name, 10);
    const script: object = platform.addScript(url, () => {
      this.names.delete(script);
      stopBusy(name);
    });
    this.names.set(script, name);
  }

  /** Several requests may be under way: the script that calls tells which one is answered. */
  private arrived(reply: unknown): void {
    const name = this.names.get(platform.currentScript() ?? this);
    if (name === undefined) return;
    stopBusy(name);
    this.dispatchAction(`${this.command}${name}`, reply);
  }
}
