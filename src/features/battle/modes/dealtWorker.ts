import { PVPFightGraphWorker } from '../fightWorker';
import type { PVPFightPanel } from '../view';
import { revealLineUp } from './lineUpReveal';

/** Battles with dice that the player did not choose begin by showing them. */
export class DealtGraphWorker extends PVPFightGraphWorker<PVPFightPanel> {
  protected override openingOver(): void {
    revealLineUp(this.base.overlay, this.base.selfScienceBox, () => this.addBoss());
  }
}
