import { countDown, holding, keep, type Timed } from '../../../model';

export class WorldBossInfo extends holding('WorldBoss') implements Timed {
  refreshTime(seconds: number): boolean {
    return countDown(this, ['cdtime', 'boostypecdtime'], seconds);
  }
}

export const worldBossInfo = keep(new WorldBossInfo(), { WORLD_BOSS_INFO: 'whole' });
