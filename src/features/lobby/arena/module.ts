/*
 * Joins the arena's panel and its worker into a module for the mode.
 */
import { ModeModule } from '../modeModule';
import { ArenaGraphWorker } from './arenaWorker';
import { ArenaPanel } from './panel';

export default class ArenaModule extends ModeModule {
  override readonly graphWorkers = [new ArenaGraphWorker(new ArenaPanel())] as const;
}
