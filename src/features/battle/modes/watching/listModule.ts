/*
 * Opens the list of battles to watch. Starting only sends the request; the worker shows the panel
 * once a reply holds battles.
 */
import { Module } from '../../../../framework';
import { fsock, send, sock } from '../../../../model';
import { WatchFightPanel } from './listPanel';
import { WatchFightGraphWorker } from './listWorker';

/** The list of battles that can be watched. */
export default class WatchFightModule extends Module {
  /**
   * Has to stand before graphWorkers, whose initialiser uses it.
   */
  private readonly panel = new WatchFightPanel();
  override readonly dataWorkers = [sock, fsock];
  override readonly graphWorkers = [new WatchFightGraphWorker(this.panel)];

  override start(): void {
    send('ROYALE_WATCHING_INFO');
  }

  override dispose(): void {
    this.panel.removeForParent();
  }
}
