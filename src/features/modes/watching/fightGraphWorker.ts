/*
 * Runs the battle screen for an onlooker: it keeps the PVP worker's display and empties or
 * replaces the handlers of a player's actions. Both ways out, the quit button and the result
 * panel, dispose of the factory.
 */
import { latest } from '../../../model';
import { PVPFightGraphWorker } from '../../battle/fightGraphWorker';
import { fightData } from '../../battle/model/fightData';
import type { FightScienceVo } from '../../battle/model/fightScience';
import type { WatchRoyaleFightPanel } from './fightPanel';
import { WatchPVPFightResultPanel } from './resultPanel';

/** Whatever a player could do is not for those who look on. */
export class WatchRoyaleFightGraphWorker extends PVPFightGraphWorker<WatchRoyaleFightPanel> {
  /** The snapshot is here already. */
  protected override rejoin(): void {
    this.enterGame();
  }

  override addBaseEvent(): void {
    super.addBaseEvent();
    this.base.btnQuit.on('tap', () => this.factory?.disposeFactory());
  }

  /**
   * Shows the dice through `checkfightdice` where a player would buy.
   */
  override buyScienceHandler(vo: FightScienceVo): void {
    this.checkfightdice(vo);
  }

  override startMoveHandler(): void {}
  override showFaceChat(): void {}
  override endBossAni(): void {}

  override showResult(): void {
    this.endFight();
    this.showResultPanel();
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    // Without a result there is nothing to show, and a panel that is already there is not built
    // twice.
    if (!result || this.resultPanel) return;
    const panel = new WatchPVPFightResultPanel(() => this.factory?.disposeFactory());
    panel.setInfo(result, fightData);
    this.resultPanel = panel;
  }
}
