/*
 * Runs the battle screen of the ring mode. Bosses get no introduction, and a tap on either side's
 * counter opens the details of the boss named in that side's current fight data.
 */
import { MonsterType } from '../../../../protocol';
import { DataBase } from '../../../../tables';
import { PVPFightGraphWorker } from '../../fightWorker';
import { fightData } from '../../model/fightData';
import type { CircleFightPanel } from './fightPanel';

export class CircleFightGraphWorker extends PVPFightGraphWorker<CircleFightPanel> {
  /** A boss comes whenever a player has earned one, so there is no reel and no countdown. */
  override addBoss(): void {
    this.endBossAni();
  }

  protected override controls() {
    const { btnBuy, btnChatSelf, btnChatOppo, btnCombo, self } = this.base;
    return [btnBuy, btnChatSelf, btnChatOppo, btnCombo, self.rankIcon];
  }

  override addBaseEvent(): void {
    super.addBaseEvent();
    for (const [i, { icon }] of this.base.counts.entries()) icon.on('tap', () => this.showCircleBossInfo(i));
  }

  private showCircleBossInfo(side: number): void {
    // The id is read at the moment of the tap, with 0 for a side without ring data. A row that is
    // missing or not of the boss type opens nothing.
    const row = DataBase.getElementById('monster', fightData.sides[side].circle?.bossid ?? 0);
    if (row?.type === MonsterType.boss) this.openBossInfo(row);
  }
}
