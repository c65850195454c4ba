/*
 * Shows a pointing effect on the summon button, driven by each `setInfo` once `openLead` has armed
 * it.
 */
import { TutorEffect } from '../../../common';
import type { PVPFightData } from '../../battle/model/fightData';
import { PVPFightPanel } from '../../battle/view';

enum Lead {
  off,
  armed,
  shown,
  done,
}

/** Points once at the button that summons dice, as soon as the player can pay for one. */
export class TutorFightPanel extends PVPFightPanel {
  private tutorLead!: TutorEffect;
  private openshow = Lead.off;

  protected override createChildren(): void {
    super.createChildren();
    const btnBuy = this.btnBuy!;
    this.tutorLead = new TutorEffect(btnBuy, 1);
    this.tutorLead.position.set(btnBuy.width / 2, btnBuy.height / 2);
    this.tutorLead.show = false;
  }

  openLead(): void {
    if (this.openshow === Lead.off) this.openshow = Lead.armed;
  }

  override setInfo(fight: PVPFightData): void {
    super.setInfo(fight);
    const canBuy = !this.btnBuy?.grey;
    // Waits for a different condition in each state: armed moves on when the button is usable,
    // shown when it turns grey. Off and done match neither, so the hint never returns.
    if (this.openshow === (canBuy ? Lead.armed : Lead.shown)) {
      this.openshow++;
      this.tutorLead.show = canBuy;
    }
  }
}
