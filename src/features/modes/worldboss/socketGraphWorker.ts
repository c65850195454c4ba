/*
 * Reuses the single-player socket worker with another atlas for the result.
 */
import { PersonSocketGraphWorker } from '../single/socketGraphWorker';

export class WorldBossSocketGraphWorker extends PersonSocketGraphWorker {
  protected override readonly resultAtlas = 'worldbossresult';
}
