/*
 * Joins the world boss panel to the worker that drives it, and gives the pair to the mode module.
 */
import { ModeModule } from '../modeModule';
import { WorldBossPanel } from './panel';
import { WorldBossGraphWorker } from './worldBossGraphWorker';

export default class WorldBossModule extends ModeModule {
  override readonly graphWorkers = [new WorldBossGraphWorker(new WorldBossPanel())] as const;
}
