/*
 * Passes every start, with the entry's id and a fromDie flag that is false unless given, on to its
 * single worker, and lists sock for data.
 */
import { Module } from '../../../framework';
import { sock } from '../../../model';
import { TreasureDetailGraphWorker } from './detailWorker';

/** Explains one entry of the codex. */
export default class TreasureDetailModule extends Module {
  private readonly worker = new TreasureDetailGraphWorker();
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker];

  override start(id: number, fromDie = false): void {
    this.worker.startup(id, fromDie);
  }
}
