/*
 * Replaces the solo battle's result atlas with the one for the world boss.
 */
import { PersonSocketGraphWorker } from '../solo/socketWorker';

export class WorldBossSocketGraphWorker extends PersonSocketGraphWorker {
  protected override readonly resultAtlas = 'worldbossresult';
}
