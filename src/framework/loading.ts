import { longestRequest, within } from '../engine';
import { isolated } from './actions';
import { app } from './application';
import { Module } from './module';
import { upperLayers } from './upperLayers';

type Load = () => Promise<unknown>;
const lockKey = 'faceloading';

/** Loads modules and pictures one after the other behind the busy spinner. */
export class FacLoadingModule extends Module {
  private readonly queue: { load: Load; done: () => void }[] = [];
  private isLoading = false;

  override start(load: Load, done: () => void): void {
    this.queue.push({ load, done: app.inHall(done) });
    if (!this.isLoading) this.serve();
  }

  override startAgain(load: Load, done: () => void): void {
    this.start(load, done);
  }

  private async serve(): Promise<void> {
    this.isLoading = true;
    upperLayers.busy(lockKey, true);
    for (let next = this.queue.shift(); next; next = this.queue.shift()) {
      const { load, done } = next;
      await within(longestRequest, load().catch(console.error));
      // A module whose `start` starts other modules adds them to the queue here.
      isolated(done);
    }
    this.isLoading = false;
    this.factory.disposeFactory();
    upperLayers.busy(lockKey, false);
  }
}
