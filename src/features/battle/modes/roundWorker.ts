import { latest } from '../../../model';
import { PVPFightGraphWorker } from '../fightWorker';
import { fightData } from '../model/fightData';
import { BattlePhase } from '../phase';
import type { FightPanel } from '../viewInterfaces';

/** Battles in rounds. The boss of each round is known in advance, so no reel plays. Each mode has its own result panel. */
export class RoundGraphWorker<Panel extends FightPanel = FightPanel> extends PVPFightGraphWorker<Panel> {
  override addBoss(): void {
    const next = latest('CROSS_PVP_LOADING');
    if (this.phase === BattlePhase.over || !next) return;
    const { bossid, round, countdown: countTime, rewardnum, rewardtotal } = next;
    Object.assign(fightData, { bossid, round, countTime, rewardnum, rewardtotal });
    this.showInfo();
    this.openRound(round);
  }

  protected openRound(_round: number): void {
    this.endBossAni();
  }

  override showResult(): void {
    this.endFight();
    this.showResultPanel();
  }
}
