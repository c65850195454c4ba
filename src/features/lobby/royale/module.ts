/*
 * Builds the royale panel and hands it to the worker that controls it.
 */
import { ModeModule } from '../modeModule';
import { RoyalePanel } from './panel';
import { RoyaleGraphWorker } from './royaleWorker';

export default class RoyaleModule extends ModeModule {
  override readonly graphWorkers = [new RoyaleGraphWorker(new RoyalePanel())] as const;
}
