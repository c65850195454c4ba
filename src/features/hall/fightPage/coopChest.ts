import { mask, Node, picture, tween } from '../../../engine';

/** Milliseconds for one degree, at one degree a frame. */
const degree = 1000 / 60;
const swing = 10;
/** Milliseconds for the light to cross the chest, at three pixels a frame. */
const sweepTime = (width: number) => (width / 3) * degree;

/** The co-operative chest: it shakes and shines while the keys suffice to open it. */
export class CooperationChest extends Node {
  private readonly chest = picture(this, { src: 'scene/coop_chest.png', width: 112, height: 112 });
  private readonly glass = new Node(this.chest, { width: 112, height: 112, visible: false });
  private readonly light = picture(this.glass, { src: 'scene/chest_light.png' });
  private isPlaying = false;

  constructor(parent: Node, x: number, y: number) {
    super(parent, { x, y, width: 112, height: 112, touchable: true });
    this.chest.origin.set(56, 56);
    mask(this.glass, { rect: { x: 8, y: 8, width: 96, height: 94, radius: 22 } });
  }

  play(): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    const { chest, glass, light } = this;
    const turn = (angle: number, way: number) => tween(chest).to({ angle }, way * degree);
    const cycle = turn(-swing, swing);
    for (const angle of [swing, -swing, swing]) cycle.to({ angle }, 2 * swing * degree);
    cycle
      .to({ angle: 0 }, swing * degree)
      .call(() => {
        glass.visible = true;
        light.x = 0;
        tween(light).to({ x: this.width }, sweepTime(this.width));
      })
      .wait(sweepTime(this.width))
      .call(() => {
        glass.visible = false;
      })
      .wait(1500)
      .repeat();
  }

  stop(): void {
    this.isPlaying = false;
    tween.cancel(this.chest);
    tween.cancel(this.light);
    this.chest.angle = 0;
    this.glass.visible = false;
  }
}
