import type { Reply } from '../../../protocol';
import type { PVPFightData } from '../../battle/model/fightData';
import { PVPFightResultPanel } from '../../battle/result/resultPanel';

/** Without statistics and friend button: there is nothing to compare yet, and no real opponent. */
export class TutorPVPFightResultPanel extends PVPFightResultPanel {
  override setInfo(result: Reply<'CROSS_PVP_RESULT'>, fight: PVPFightData): void {
    super.setInfo(result, fight);
    this.btnConfirm.centerX = 0;
    for (const part of [this.btnStatis, this.selfResult, this.oppoResult, this.oppoLabel.icon]) part.visible = false;
  }
}
