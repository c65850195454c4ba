import { type Node, type Point, Skeleton } from '../../../engine';
import type { PipView } from '../viewInterfaces';

/** One pip of a die. It rests on the first picture of its clip, which a shot plays once. */
export class Battery extends Skeleton implements PipView {
  private action = '';

  constructor(
    parent: Node,
    /** The place of the face on the battlefield. */
    private readonly corner: Point,
  ) {
    super(parent);
    this.on('ready', this.stop, this);
    this.on('end', () => {
      this.frame = 0;
    });
  }

  get localPoint(): Point {
    return { x: this.corner.x + this.x, y: this.corner.y + this.y };
  }

  setBattery(file: string, action: string): void {
    if (file === this.file && action === this.action) return;
    this.action = action;
    this.file = file;
    if (this.ready) this.stop();
  }

  fire(): void {
    this.play(this.action, false);
  }

  private stop(): void {
    this.play(this.action, false);
    this.frame = 0;
  }
}
