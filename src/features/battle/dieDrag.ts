import { type Node, stage, type Touch } from '../../engine';
import { app } from '../../framework';
import type { CellView } from './viewInterfaces';

/** The die floats this far above the finger, which would otherwise hide it. */
const lift = 20;

const isOnStage = ({ x, y }: Touch) => x >= 0 && y >= 0 && x <= stage.width && y <= stage.height;

/** A die that follows the finger above everything else. */
export class DieDrag {
  private readonly die: Node;
  /** Where on the cell it was grabbed. */
  private readonly grip: { x: number; y: number };

  constructor(
    readonly cell: CellView,
    private readonly touch: Touch,
    private readonly dropped: (touch: Touch) => void,
    /** The finger has left the stage, or the system has taken it away. */
    private readonly cancelled: () => void,
  ) {
    this.die = cell.dice!;
    this.grip = touch.local(cell);
    app.moveLayer.add(this.die);
    this.place(touch);
    stage.on('move', this.follow, this);
    stage.on('up', this.drop, this);
  }

  /** Leaves the die where it is: its cell takes it back. */
  end(): void {
    stage.off('move', this.follow, this);
    stage.off('up', this.drop, this);
  }

  /** Ignores all other fingers. */
  private follow(touch: Touch): void {
    if (touch.id !== this.touch.id) return;
    if (isOnStage(touch)) this.place(touch);
    else this.cancelled();
  }

  private place(touch: Touch): void {
    if (this.die.destroyed) return;
    const { x, y } = app.moveLayer.fromStage(touch.x, touch.y);
    this.die.position.set(x - this.grip.x, y - this.grip.y - lift);
  }

  private drop(touch: Touch): void {
    if (touch.id !== this.touch.id) return;
    if (touch.cancelled) this.cancelled();
    else this.dropped(touch);
  }
}
