/*
 * Lays out the lone board for a battle in rounds, with a quit button at the top and the player's
 * own ground. The round is written whenever setInfo runs, and the base class's showCount is
 * switched off.
 */
import { button } from '../../../../engine';
import { ConstCollection } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { LonePanel } from '../lonePanel';

export class PersonFightPanel extends LonePanel {
  protected override readonly selfLinePos = ConstCollection.selfpersonLinePos;
  /**
   * One entry for each side; both are equal.
   */
  protected override readonly boards = [
    { x: 153, y: 481 },
    { x: 153, y: 481 },
  ] as const;
  protected override readonly bombY = [610, 610] as const;
  protected override readonly stormY = [300, 0] as const;

  protected override createGiveUp(): void {
    this.btnGiveUp = button(this.container, { skin: 'fight/btn_quit.png', x: 630, y: 98, name: 'btnGiveUp' });
    this.btnGiveUp.visible = this.canGiveUp;
  }

  protected override createChildren(): void {
    super.createChildren();
    // The icon and the counter exist once super has run, so they are moved afterwards.
    this.bossIcon.position.set(260, 96);
    this.countTxt.set({ x: 334, y: 95 });
  }

  protected override groundsOf({ self }: PVPFightData) {
    return [self.skin?.personbg];
  }

  override setInfo(fight: PVPFightData): void {
    super.setInfo(fight);
    this.showRound(fight);
  }

  override showCount(): void {}
}
