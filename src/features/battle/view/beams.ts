/*
 * Draws shots that join the muzzle to the target instead of flying there. `approach` stretches the
 * beam towards the target's current place, and its result says whether the shot has arrived. The
 * plain beam arrives after a fixed time, while the gun's beam leaves that to the end of its aiming
 * animation.
 */
import { SystemTime } from '../../../common';
import { Movie, type Point } from '../../../engine';
import { ConstCollection } from '../../../tables';
import type { DamageVo } from '../damage';
import { BulletBase } from './bulletBase';
import { effectUrl } from './effects';
import type { Field } from './field';

/** A beam from the muzzle to the monster. Only its end moves. */
export class LightBullet extends BulletBase {
  constructor() {
    super('beam');
  }

  protected override approach({ x, y }: Point): boolean {
    const [across, down] = [x - this.x, y - this.y];
    const { bulletAni, explosionAni } = this;
    // The picture points up at angle 0 and turns clockwise, so a target straight to the right
    // gives 90 degrees.
    bulletAni.angle = (Math.atan2(across, -down) * 180) / Math.PI;
    // A distance of 200 with a picture 100 high gives a scale of 2. Height 0 counts as 1, which
    // avoids a division by zero.
    bulletAni.scale.y = Math.hypot(across, down) / (bulletAni.height || 1);
    explosionAni.position.set(across, down);
    return SystemTime.now() - this.startTime >= ConstCollection.bullet_fly_time;
  }

  /** The beam stays until the explosion is over. */
  protected override startExplosion(): void {
    super.startExplosion();
    // Set after the base method, so that its handling of the beam can't have the last word.
    this.bulletAni.visible = true;
  }
}

/** Takes aim first: the shot counts when the cross-hairs have closed. */
export class GunEffect extends LightBullet {
  protected override readonly showsSkillExplosion = false;
  private readonly aim = new Movie(this, {
    atlas: effectUrl('gun_target'),
    interval: 40,
    anchorX: 0.5,
    anchorY: 0.5,
    playing: false,
    hideAtRest: true,
  });

  constructor() {
    super();
    // If the target is gone by now, the shot retires without arriving.
    this.aim.on('end', () => (this.target() ? this.arrive() : this.retire()));
  }

  override setInfo(vo: DamageVo, field: Field): void {
    super.setInfo(vo, field);
    this.aim.play(false);
  }

  protected override approach(target: Point): boolean {
    super.approach(target);
    this.aim.position.copyFrom(this.explosionAni.position);
    // Drops the beam's own timing, so the end of the aim alone decides.
    return false;
  }

  protected override reset(): void {
    super.reset();
    this.aim.stop();
  }
}
