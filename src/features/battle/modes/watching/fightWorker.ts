/*
 * Controls a battle that the user only watches. Taps reach the lookups and the quit button, while
 * dragging, chat and similar actions are overridden with empty methods. Until the battle is built,
 * dice moves change only the shared fight data; after that they take the base class's normal way.
 */
import type { Node } from '../../../../engine';
import { latest } from '../../../../model';
import type { CommandName, Reply } from '../../../../protocol';
import { PVPFightGraphWorker } from '../../fightWorker';
import { fightData } from '../../model/fightData';
import type { WatchRoyaleFightPanel } from './fightPanel';
import { WatchPVPFightResultPanel } from './resultPanel';

/** The spectator's controller: the player's own actions do nothing. */
export class WatchRoyaleFightGraphWorker extends PVPFightGraphWorker<WatchRoyaleFightPanel> {
  /** A spectator gets only the snapshot from before the loading, so no move since then may be dropped. */
  protected override isDropped(command: CommandName): boolean {
    if (this.isBuilt) return super.isDropped(command);
    fightData.skipAnimations();
    // Before the battle is built, dice moves get through in any case, because diceSynSuccess can
    // apply them without a board. Other commands still follow the base rule.
    return command !== 'CROSS_PVP_SYN_DICE' && super.isDropped(command);
  }

  override diceSynSuccess(move: Reply<'CROSS_PVP_SYN_DICE'>): void {
    if (this.isBuilt) super.diceSynSuccess(move);
    else {
      // The data must follow every move even now, or the board would later be built from an
      // outdated state.
      fightData.updateDice(move);
      fightData.skipAnimations();
    }
  }

  protected override rejoin(): void {
    // Coming back is the same as entering for the first time.
    this.enterGame();
  }

  protected override controls(): Node[] {
    const { bossIcon, btnCombo, btnQuit } = this.base;
    return [bossIcon, btnCombo, btnQuit];
  }

  override onMouseHandler(pressed: Node): void {
    if (pressed === this.base.btnQuit) this.leave();
    else super.onMouseHandler(pressed);
  }

  override startMoveHandler(): void {}
  override addWildDoorHandler(): void {}
  override showFaceChat(): void {}
  override endBossAni(): void {}
  protected override sendRecord(): void {}

  override showResult(): void {
    // The fight is ended first, and the result follows at once.
    this.endFight();
    this.showResultPanel();
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    if (result) this.result.open(new WatchPVPFightResultPanel(this.leave)).setInfo(result, fightData);
  }
}
