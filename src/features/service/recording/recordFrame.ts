import { Node, type Point, picture, type Touch } from '../../../engine';
import { app } from '../../../framework';

const pictures = { idle: 'library/btnrecord.png', recording: 'library/btnstoprecord.png' };
/** A shorter press is a tap. */
const dragDelay = 100;

/** A button that floats over everything. After a short hold it follows the finger. */
export class RecordFrame extends Node {
  /** Begins at the edge of the screen, below the hall's side buttons and clear of windows. */
  readonly btnRecord = picture(this, { x: 0, y: 850 + app.posMove, touchable: true, holdTime: dragDelay });
  private state: keyof typeof pictures = 'idle';
  /** The point at which the finger holds the button; undefined while it is not dragged. */
  private grip: Point | undefined;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
    this.recordState = 'idle';
    this.btnRecord.on('hold', (touch: Touch) => this.grab(touch));
    this.btnRecord.on('move', (touch: Touch) => this.drag(touch));
    this.btnRecord.on('up', () => this.drop());
  }

  get recordState(): keyof typeof pictures {
    return this.state;
  }
  set recordState(state: keyof typeof pictures) {
    this.state = state;
    this.btnRecord.src = pictures[state];
  }

  private grab(touch: Touch): void {
    this.grip = touch.local(this.btnRecord);
    touch.dragged = true;
  }

  private drag(touch: Touch): void {
    if (!this.grip) return;
    const { x, y } = touch.local(this);
    this.btnRecord.position.set(Math.round(x - this.grip.x), Math.round(y - this.grip.y));
  }

  private drop(): void {
    this.grip = undefined;
    this.checkPos();
  }

  /** Moves the button back onto the screen. */
  private checkPos(): void {
    const { btnRecord } = this;
    btnRecord.x = Math.min(Math.max(btnRecord.x, 0), this.width - btnRecord.width);
    btnRecord.y = Math.min(Math.max(btnRecord.y, 0), this.height - btnRecord.height);
  }
}
