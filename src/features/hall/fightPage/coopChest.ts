import { mask, Node, picture, tween } from '../../../engine';

/** Milliseconds for one degree, at one degree a frame. */
const timePerDegree = 1000 / 60;
const swing = 10;
/** Milliseconds for the light to cross the chest, at three pixels a frame. */
const sweepTime = (width: number) => (width / 3) * timePerDegree;

/** The co-op chest: it shakes and shines while the keys suffice to open it. */
export class CooperationChest extends Node {
  private readonly chest = picture(this, { src: 'scene/coop_chest.png', width: 112, height: 112 });
  private readonly clipArea = new Node(this.chest, { width: 112, height: 112, visible: false });
  private readonly light = picture(this.clipArea, { src: 'scene/chest_light.png' });
  private isPlaying = false;

  constructor(parent: Node, x: number, y: number) {
    super(parent, { x, y, width: 112, height: 112, touchable: true });
    this.chest.origin.set(56, 56);
    mask(this.clipArea, { rect: { x: 8, y: 8, width: 96, height: 94, radius: 22 } });
  }

  play(): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    const { chest, clipArea, light } = this;
    const turn = (angle: number, way: number) => tween(chest).to({ angle }, way * timePerDegree);
    const cycle = turn(-swing, swing);
    for (const angle of [swing, -swing, swing]) cycle.to({ angle }, 2 * swing * timePerDegree);
    cycle
      .to({ angle: 0 }, swing * timePerDegree)
      .call(() => {
        clipArea.visible = true;
        light.x = 0;
        tween(light).to({ x: this.width }, sweepTime(this.width));
      })
      .wait(sweepTime(this.width))
      .call(() => {
        clipArea.visible = false;
      })
      .wait(1500)
      .repeat();
  }

  stop(): void {
    this.isPlaying = false;
    tween.cancel(this.chest);
    tween.cancel(this.light);
    this.chest.angle = 0;
    this.clipArea.visible = false;
  }
}
