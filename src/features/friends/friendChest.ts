/*
 * Draws a chest that repeats a loop: it rocks, a stripe of light crosses it, it rests, and it
 * starts again. `play` ends in `shine` and `shine` ends in `play`, so the loop runs until `stop`
 * cancels it.
 */
import { box, ease, Node, type NodeOptions, picture, tween } from '../../engine';

const frameTime = 1000 / 60;
const tilt = 10;
const side = 112;

/** The chest of the friends. It rocks and glints while it can be opened. */
export class FriendChest extends Node {
  /**
   * Pivot and position are both half the side, so the chest turns about its middle and still fills
   * the node.
   */
  private readonly body = box(this, { x: side / 2, y: side / 2, width: side, height: side, pivotX: side / 2, pivotY: side / 2 });
  private readonly icon = picture(this.body, { width: side, height: side, fit: 'grow' });
  private readonly glint = box(this.body, {
    x: 14,
    y: 24,
    width: side - 28,
    height: side - 40,
    visible: false,
    touchable: false,
  });
  private readonly stripe = picture(this.glint, { src: 'scene/chest_light.png', height: this.glint.height });

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { ...options, width: side, height: side, touchable: true });
    this.glint.clip = true;
  }

  set url(src: string) {
    this.icon.src = src;
  }

  play(): void {
    this.stop();
    const swing = tween(this.body);
    // One degree a frame.
    for (const [angle, way] of [
      [-tilt, tilt],
      [tilt, 2 * tilt],
      [-tilt, 2 * tilt],
      [tilt, 2 * tilt],
      [0, tilt],
    ]) {
      // `way` is the distance from the previous angle: 10 + 20 + 20 + 20 + 10 makes 80 frames,
      // about 1.3 seconds.
      swing.to({ angle }, way * frameTime, ease.linear);
    }
    swing.call(() => this.shine());
  }

  stop(): void {
    // Either tween may be the one running, depending on the phase of the loop, so both are
    // cancelled.
    tween.cancel(this.body);
    tween.cancel(this.stripe);
    this.glint.visible = false;
    this.body.angle = 0;
  }

  private shine(): void {
    const { glint, stripe } = this;
    glint.visible = true;
    stripe.x = 0;
    tween(stripe)
      .to({ x: glint.width }, (glint.width / 3) * frameTime, ease.linear)
      .call(() => {
        glint.visible = false;
      })
      .wait(1500)
      .call(() => this.play());
  }
}
