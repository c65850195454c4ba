import { requestTimeout, withTimeout } from '../engine';
import { runIsolated } from './actions';
import { app } from './application';
import { hooks } from './hooks';
import { Module } from './module';

type Load = () => Promise<unknown>;
const lockKey = 'faceloading';

/** Loads modules and pictures one after the other behind the busy spinner. */
export class FacLoadingModule extends Module {
  private readonly queue: { load: Load; done: () => void }[] = [];
  private isLoading = false;

  override start(load: Load, done: () => void): void {
    this.queue.push({ load, done: app.whenInHall(done) });
    if (!this.isLoading) this.loadQueued();
  }

  override startAgain(load: Load, done: () => void): void {
    this.start(load, done);
  }

  private async loadQueued(): Promise<void> {
    this.isLoading = true;
    hooks.setBusy(lockKey, true);
    for (let next = this.queue.shift(); next; next = this.queue.shift()) {
      const { load, done } = next;
      await withTimeout(requestTimeout, load().catch(console.error));
      // A module whose `start` starts other modules adds them to the queue here.
      runIsolated(done);
    }
    this.isLoading = false;
    this.factory.disposeFactory();
    hooks.setBusy(lockKey, false);
  }
}
