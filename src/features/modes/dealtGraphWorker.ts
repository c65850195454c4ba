import { PVPFightGraphWorker } from '../battle/fightGraphWorker';
import type { PVPFightPanel } from '../battle/view';
import { revealLineUp } from './lineUpReveal';

/** Battles with dice that the player did not choose begin by showing them. */
export class DealtGraphWorker extends PVPFightGraphWorker<PVPFightPanel> {
  protected override openingOver(): void {
    revealLineUp(this.base.sky, this.base.selfScienceBox, () => this.addBoss());
  }
}
