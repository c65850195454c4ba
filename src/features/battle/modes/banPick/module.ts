/*
 * Joins the panel and its worker into one module: start lets the worker connect, the worker adds
 * the panel to the stage when the first state arrives, and dispose takes the panel off.
 */
import { Module } from '../../../../framework';
import { queue } from '../../../../framework/data';
import { fsock } from '../../../../model';
import { AppConfig } from '../../../../tables';
import { BanDicePanel } from './banDicePanel';
import { BanDiceGraphWorker } from './banDiceWorker';

/** Before a ban battle, both players ban dice and then pick theirs from the rest. */
export default class BanDiceModule extends Module {
  static readonly assets = () => [{ url: `${AppConfig.BG_URL}nbg.jpg`, kind: 'picture' as const }];
  private readonly panel = new BanDicePanel();
  /**
   * Needs the panel, so it has to be declared after it.
   */
  private readonly worker = new BanDiceGraphWorker(this.panel);
  override readonly dataWorkers = [fsock, queue];
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.startup();
  }

  override dispose(): void {
    this.panel.remove();
  }
}
