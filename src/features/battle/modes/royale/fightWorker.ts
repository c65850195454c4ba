import { clock } from '../../../../engine';
import { dispatchTo } from '../../../../framework';
import { latest } from '../../../../model';
import { fightData } from '../../model/fightData';
import { DealtGraphWorker } from '../dealtWorker';
import { RoyaleFightResultPanel } from './resultPanel';

/** Informs the royale's page, which reports the player's progress to the server. */
export const tellRoyale = dispatchTo('RoyaleFactory');

export class RoyaleFightGraphWorker extends DealtGraphWorker {
  /** When the result came. The winner's countdown to the next match starts then. */
  private startTime = 0;

  override addComboSkillAni(): void {
    tellRoyale('.royale.game.start');
    super.addComboSkillAni();
  }

  override showResult(): void {
    this.startTime = clock.now();
    super.showResult();
    tellRoyale('.royale.game.end');
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    if (!result) return;
    const panel = this.result.open(new RoyaleFightResultPanel(this.leave));
    panel.setInfo(result, fightData);
    if (result.life > 0) panel.startClock(this.startTime + result.cdtime);
  }
}
