import { type Shape, shape, tween } from '../../../engine';
import { PVPFightPanel } from '../../battle/view';

/** Where the player's half begins. */
const ownHalf = 510;

/** The opponent's half is dark until the fight reaches it. */
export class TutorFightNewPanel extends PVPFightPanel {
  private black!: Shape;
  protected override readonly canGiveUp = false;

  protected override createChatButtons(): void {}

  protected override createChildren(): void {
    super.createChildren();
    const { container } = this;
    this.black = shape(container, {
      y: -container.y,
      width: container.width,
      height: ownHalf + container.y,
      alpha: 0.7,
      touchable: false,
      draw: (pen, width, height) => pen.rect(0, 0, width, height, '#000000'),
    });
  }

  unlockMask(): void {
    tween(this.black).to({ alpha: 0 }, 500);
  }

  /** No boss comes. */
  override showCount(): void {
    this.bossIcon.visible = this.countTxt.visible = false;
  }
}
