import { Node, tween } from '../../../engine';
import { ShotType } from '../../../protocol';
import type { DamageVo } from '../damage';
import { BulletBase } from './bulletBase';
import { type EffectOptions, effectUrl, pictureUrl, pinnedPicture, playOnce } from './effects';
import type { Field } from './field';

interface SkillShow extends EffectOptions {
  effect: string;
  /** The effect only shows if the shot has exactly this many hits, which may all be on one monster. */
  hits?: number;
  /** The picture that falls on the monster first. */
  falling?: string;
}

const shows = {
  rage: { effect: 'skill_rage', anchorY: 100 / 180 },
  sword: { effect: 'light_sword', anchorY: 235 / 290, hits: 2 },
  water: { effect: 'skill_water', interval: 100 },
  meteor: { effect: 'meteorfire_explosion', falling: 'meteorfire' },
} satisfies Record<string, SkillShow>;

const fallHeight = 100;
const fallTime = 167;

/** An arrow; a skill shot also shows something on the monster while it flies. */
export class SkillBullet extends BulletBase {
  /** Stays on the monster. */
  private show: Node | undefined;

  constructor(private readonly skill: keyof typeof shows) {
    super('arrow');
  }

  override setInfo(vo: DamageVo, field: Field): void {
    super.setInfo(vo, field);
    const { effect, hits, falling, ...options }: SkillShow = shows[this.skill];
    if (vo.fighttype !== ShotType.skill || (hits && vo.damageList.length !== hits)) return;
    const show = new Node(this);
    this.show = show;
    const strike = () => playOnce(show, effectUrl(effect), options);
    if (!falling) strike();
    else {
      const missile = pinnedPicture(show, { src: pictureUrl(falling), anchorY: 1, y: -fallHeight });
      tween(missile)
        .to({ y: 0 }, fallTime)
        .call(() => {
          missile.destroy();
          strike();
        });
    }
    this.follow();
  }

  override update(): void {
    super.update();
    this.follow();
  }

  protected override reset(): void {
    super.reset();
    this.show?.destroy();
    this.show = undefined;
  }

  private follow(): void {
    const target = this.show && this.target();
    if (target) this.show!.position.set(target.x - this.x, target.y - this.y);
  }
}
