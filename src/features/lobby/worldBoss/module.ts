/*
 * Builds the world boss panel and hands it to the worker that drives it.
 */
import { ModeModule } from '../modeModule';
import { WorldBossPanel } from './panel';
import { WorldBossGraphWorker } from './worldBossWorker';

export default class WorldBossModule extends ModeModule {
  override readonly graphWorkers = [new WorldBossGraphWorker(new WorldBossPanel())] as const;
}
