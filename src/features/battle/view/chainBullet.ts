/*
 * Flies like an arrow, then shows a blast for each entry of the damage list and lightning between
 * neighbours in it. BulletBase handles the flight and calls showExplosion on arrival; from then on
 * update keeps blasts and lights on their monsters. The last blast to end retires the bullet.
 */
import { type Movie, type Picture, picture } from '../../../engine';
import type { DamageTarget, DamageVo } from '../damage';
import { BulletBase } from './bulletBase';
import { pictureUrl, playOnce } from './effects';

interface Blast {
  damage: DamageTarget;
  effect: Movie;
}

interface Link {
  from: DamageTarget;
  to: DamageTarget;
  light: Picture;
}

/** Strikes several monsters at once and joins them with lightning. */
export class ChainBullet extends BulletBase {
  private blasts: Blast[] = [];
  private links: Link[] = [];

  constructor(private readonly color: string) {
    super('arrow');
  }

  override update(): void {
    super.update();
    if (this.explosion) this.follow();
  }

  protected override showExplosion({ bullet, damageList }: DamageVo): void {
    const { effectLayer } = this.field;
    // `slice(1)` makes i the index of the predecessor: A, B, C give the pairs A-B and B-C.
    this.links = damageList.slice(1).flatMap((to, i) => {
      const from = damageList[i];
      if (!from.checkTarget() || !to.checkTarget()) return [];
      return { from, to, light: picture(effectLayer, { src: pictureUrl(`dice_light_${this.color}`) }) };
    });
    this.blasts = damageList.map((damage) => {
      const scale = bullet?.proportion === 1 ? damage.monster?.vo?.monster?.proportion || 1 : 1;
      const { x = this.x, y = this.y } = damage.monster ?? {};
      const blast: Blast = {
        damage,
        effect: playOnce(effectLayer, bullet?.explosionURL ?? '', { x, y, scale }, () => this.burnt(blast)),
      };
      return blast;
    });
    this.follow();
  }

  /**
   * Blasts and lights lie on the field's layer, not under this sprite, so they are destroyed here.
   * Lights need no check, as follow drops each one it destroys.
   */
  protected override reset(): void {
    super.reset();
    for (const { effect } of this.blasts) if (!effect.destroyed) effect.destroy();
    for (const { light } of this.links) light.destroy();
    this.blasts = [];
    this.links = [];
  }

  private burnt(blast: Blast): void {
    this.blasts = this.blasts.filter((one) => one !== blast);
    if (!this.blasts.length) this.retire();
  }

  private follow(): void {
    for (const { damage, effect } of this.blasts) {
      // When the check fails, the blast plays on where it last was.
      if (damage.checkTarget()) effect.position.copyFrom(damage.monster!.position);
    }
    this.links = this.links.filter(({ from, to, light }) => {
      if (!from.checkTarget() || !to.checkTarget()) {
        light.destroy();
        return false;
      }
      const { x, y } = from.monster!;
      const [across, down] = [to.monster!.x - x, to.monster!.y - y];
      light.pivot.set(light.width / 2, 0);
      light.position.set(x, y);
      // The light hangs down from its pivot, so a target straight below gives 0 degrees and one
      // straight to the right gives -90.
      light.angle = (Math.atan2(-across, down) * 180) / Math.PI;
      // Stretches the light to the distance: 200 apart with a picture 100 high gives 2. The 1
      // avoids dividing by a height of zero.
      light.scale.y = Math.hypot(across, down) / (light.height || 1);
      return true;
    });
  }
}
