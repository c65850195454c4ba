/*
 * Adds the ending to a round-based battle against the world boss: the server's result message
 * triggers showResult, and the result panel is filled from that stored message.
 */
import { latest, userInfo } from '../../../../model';
import { fightData } from '../../model/fightData';
import { RoundGraphWorker } from '../roundWorker';
import type { WorldBossFightPanel } from './fightPanel';
import { WorldBossFightResultPanel } from './resultPanel';

export class WorldBossFightGraphWorker extends RoundGraphWorker<WorldBossFightPanel> {
  constructor(id: string, base: WorldBossFightPanel) {
    super(id, base);
    this.onCommand('CROSS_WORLD_BOSS_RESULT', () => this.showResult());
  }

  override showResultPanel(): void {
    const result = latest('CROSS_WORLD_BOSS_RESULT');
    // The user and the boss id are passed along because the panel takes the statistics' owner and
    // the boss picture from them.
    if (result) this.result.open(new WorldBossFightResultPanel(this.leave)).setInfo(result, userInfo, fightData.bossid);
  }
}
