/*
 * Puts the record button's frame on the app's record layer at the start and takes it off on
 * dispose. The frame is built once with the module and shared with its worker.
 */
import { app, Module } from '../../../framework';
import { sdk } from '../../../framework/data';
import { RecordFrame } from './recordFrame';
import { RecordGraphWorker } from './recordWorker';

/** Records the screen, where the host can do that. */
export default class RecordModule extends Module {
  private readonly frame = new RecordFrame();
  override readonly dataWorkers = [sdk];
  override readonly graphWorkers = [new RecordGraphWorker(this.frame)];

  override start(): void {
    app.recordLayer.add(this.frame);
  }

  override dispose(): void {
    this.frame.remove();
  }
}
