import type { Asset } from '../../../engine';
import { MonsterType } from '../../../protocol';
import { AppConfig, DataBase } from '../../../tables';
import { battleModule } from '../../battle/battleModule';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { atlases, pictures } from '../../battle/fightResources';
import { fightData } from '../../battle/model/fightData';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';
import { CircleFightPanel } from './fightPanel';

class CircleFightGraphWorker extends PVPFightGraphWorker<CircleFightPanel> {
  /** Bosses come whenever somebody has earned one: there is none to draw, and no time to count. */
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
    const row = DataBase.getElementById('monster', fightData.sides[side].circle?.bossid ?? 0);
    if (row?.type === MonsterType.boss) this.openBossInfo(row);
  }
}

class CircleSocketGraphWorker extends PVPSocketGraphWorker {
  override getCommonRes(): Asset[] {
    return [...pictures(AppConfig.BG_URL, 'circle_fight_bg.jpg', 'red_light.png'), ...atlases('fight', 'pvpresult')];
  }
}

/** Two players, each inside a ring on which monsters go round until they are defeated. */
export default battleModule({
  fight: () => new CircleFightGraphWorker('CircleFightGraphWorker', new CircleFightPanel()),
  socket: () => new CircleSocketGraphWorker('CircleSocketGraphWorker'),
  end: '.circle.fight.end',
});
