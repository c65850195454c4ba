import { dispatchTo, type GraphWorker, Module } from '../../framework';
import { queue } from '../../framework/data';
import { sock } from '../../model';
import type { ModeGraphWorker } from './modeWorker';

const tellScene = dispatchTo('SceneFactory');

/** Puts the screen of its first controller over the list of modes. Every visit creates a new screen. */
export abstract class ModeModule extends Module {
  abstract override readonly graphWorkers: readonly [ModeGraphWorker, ...GraphWorker[]];
  override readonly dataWorkers = [sock, queue];

  override start(): void {
    const [worker] = this.graphWorkers;
    tellScene('.active.add.panel', { type: 0, target: worker.base });
    worker.startup();
  }

  override dispose(): void {
    tellScene('.active.remove.panel', { target: this.graphWorkers[0].base });
    this.factory.clearFactory();
  }
}
