import { Module } from '../../framework';
import { sock } from '../../model';
import { AnnounceFrame } from './announceFrame';
import { AnnounceGraphWorker } from './announceWorker';

/** Notices and news of other players, scrolling by at the top of the screen. */
export default class AnnounceModule extends Module {
  private readonly frame = new AnnounceFrame();
  private readonly worker = new AnnounceGraphWorker(this.frame);
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker];

  override start(): void {
    this.worker.startup();
  }

  override dispose(): void {
    this.frame.remove();
  }
}
