import { clock } from '../../../engine';
import { dispatchTo } from '../../../framework';
import { latest } from '../../../model';
import type { Reply } from '../../../protocol';
import { battleModule } from '../../battle/battleModule';
import { fightData } from '../../battle/model/fightData';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { PVPFightPanel } from '../../battle/view';
import { DealtGraphWorker } from '../lineUpReveal';
import { RoyaleFightResultPanel } from './resultPanel';

/** The page of the tournament tells the server how its players are doing. */
const tellEvent = dispatchTo('RoyaleFactory');

class RoyaleFightGraphWorker extends DealtGraphWorker {
  /** When the result came: from then on the winner's time for the next match runs. */
  private startTime = 0;

  override addComboSkillAni(): void {
    tellEvent('.royale.game.start');
    super.addComboSkillAni();
  }

  override showResult(): void {
    this.startTime = clock.now();
    super.showResult();
    tellEvent('.royale.game.end');
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    if (!result) return;
    const panel = this.openResult(new RoyaleFightResultPanel(this.leave));
    panel.setInfo(result, fightData);
    if (result.life > 0) panel.startClock(this.startTime + result.cdtime);
  }
}

class RoyaleSocketGraphWorker extends PVPSocketGraphWorker {
  protected override kicked(push: Reply<'MESSAGE_PUSH'>): void {
    super.kicked(push);
    if (push.status) tellEvent('.cancel.royale.match');
  }
}

/** A battle of the tournament: whoever loses it is out. */
export default battleModule({
  fight: () => new RoyaleFightGraphWorker('RoyaleFightGraphWorker', new PVPFightPanel()),
  socket: () => new RoyaleSocketGraphWorker('RoyaleSocketGraphWorker'),
  end: '.royale.fight.end',
});
