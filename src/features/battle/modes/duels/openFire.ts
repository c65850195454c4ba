/*
 * Sets up the open-fire battle, which differs from the ordinary duel in its result window. The
 * worker takes the latest result and hands it with the fight data to a panel of its own, which
 * replaces the outcome part with two lines, one for points and one for wins.
 */
import { label, markup, picture } from '../../../../engine';
import { latest } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import { battleModule } from '../../battleModule';
import { PVPFightGraphWorker } from '../../fightWorker';
import { fightData } from '../../model/fightData';
import { PVPFightResultPanel } from '../../result/resultPanel';
import { PVPSocketGraphWorker } from '../../socketWorker';
import { PVPFightPanel } from '../../view';

const rowWidth = 520;

/** Shows the event's points and wins instead of rewards, without a fanfare. */
class FullFireFightResultPanel extends PVPFightResultPanel {
  protected override showOutcome({ life, jifenadd, jifentotal, winnumtotal }: Reply<'CROSS_PVP_RESULT'>): void {
    // Lives left at the end mean a win, and this one flag picks the signs and the colour of the
    // points.
    const hasWon = life > 0;
    this.outcome.y = 800;
    const add = (name: string, gain: string, total: number, color: string) => {
      const line = picture(this.outcome, { src: 'fight/name_bg.png', slice: '15,15,15,15', width: rowWidth, height: 52 });
      label(line, { look: 'value', text: t(name), x: 24, centerY: 0 });
      // Gives the gain in colour with the total behind it, such as +10 (250). The no-break spaces
      // keep the two apart and on one line.
      const text = `<span color='${color}'>${gain}</span>\u00a0\u00a0(${total})`;
      markup(line, { look: 'value', text, right: 24, centerY: 0 });
    };
    // A gain needs its plus added, while a negative number brings its own minus: -5 stays -5.
    const points = hasWon ? `+${jifenadd}` : `${jifenadd}`;
    add('积分', points, jifentotal, hasWon ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT);
    add('胜场', hasWon ? '+1' : '+0', winnumtotal, ColorEnum.COLOR_GREEN_TEXT);
  }
}

class OpenfireFightGraphWorker extends PVPFightGraphWorker {
  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    // Without a stored result no window opens.
    if (result) this.result.open(new FullFireFightResultPanel(this.leave)).setInfo(result, fightData);
  }
}

class OpenfireFightPanel extends PVPFightPanel {}

/** All players fight with dice of the highest level. */
export default battleModule({
  fight: () => new OpenfireFightGraphWorker('OpenfireFightGraphWorker', new OpenfireFightPanel()),
  socket: () => new PVPSocketGraphWorker('OpenfireFightSocketGraphWorker'),
  end: '.openfire.fight.end',
});
