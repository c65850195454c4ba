import { MusicPlayer, SystemTime } from '../../../common';
import { Movie, type Picture, type Point } from '../../../engine';
import { ConstCollection } from '../../../tables';
import type { DamageVo } from '../damage';
import { angleTo } from '../geometry';
import type { MonsterView } from '../viewInterfaces';
import { effectUrl, pinnedPicture, playOnce } from './effects';
import type { Field } from './field';
import { FieldSprite } from './fieldSprite';

/** Where a picture is pinned, from its top: an arrow by its head, a beam by its foot. */
const anchors = { ball: 0.5, arrow: 0.17, beam: 1 };
/** An arrow's tail grows out of the muzzle within this time. */
const unfoldTime = 110;
/** Milliseconds between explosion sounds. Full boards hit fifty times a second, which drowned out the player's own moves. */
const explosionGap = 120;

/** One shot. It arrives when its flight time is up, wherever its target has gone, and shows what it did there. */
export class BulletBase extends FieldSprite {
  protected vo: DamageVo | undefined;
  protected field!: Field;
  protected readonly bulletAni: Picture;
  protected readonly explosionAni = new Movie(this, { anchorX: 0.5, anchorY: 0.5, playing: false, hideAtRest: true });
  private skillexplosionAni: Movie | undefined;
  protected startTime = 0;
  private lastTime = 0;
  protected explosion = false;
  protected readonly showsSkillExplosion: boolean = true;

  constructor(private readonly shape: keyof typeof anchors = 'ball') {
    super();
    this.bulletAni = pinnedPicture(this, { anchorY: anchors[shape], under: true });
    this.explosionAni.on('end', () => this.exploded());
  }

  setInfo(vo: DamageVo, field: Field): void {
    this.vo = vo;
    this.field = field;
    this.explosion = false;
    this.bulletAni.src = vo.bullet?.bulletURL ?? '';
    this.bulletAni.visible = true;
    this.startTime = this.lastTime = SystemTime.now();
    this.position.set(vo.pos.x, vo.pos.y);
  }

  /** Every frame. */
  update(): void {
    const target = this.target();
    if (!target) this.retire();
    else if (this.approach(target)) this.arrive();
  }

  /** The monster aimed at, if it is still the same one. */
  protected target(): MonsterView | undefined {
    const { vo } = this;
    return vo?.target && !vo.target.destroyed && vo.checkTarget() ? vo.target : undefined;
  }

  /** Moves on by the share of the remaining flight time that has passed. Returns whether the bullet has arrived. */
  protected approach({ x, y }: Point): boolean {
    const now = SystemTime.now();
    const end = this.startTime + ConstCollection.bullet_fly_time;
    if (this.shape === 'arrow' && !this.explosion) {
      this.bulletAni.angle = angleTo(this, { x, y });
      this.bulletAni.scale.set(Math.min(1, 0.3 + (0.7 * (now - this.startTime)) / unfoldTime));
    }
    const part = now >= end ? 1 : (now - this.lastTime) / (end - this.lastTime);
    this.lastTime = now;
    this.position.set(this.x + (x - this.x) * part, this.y + (y - this.y) * part);
    if (part === 1 && this.vo) this.placeExplosion(this.vo);
    return part === 1;
  }

  protected arrive(): void {
    if (this.explosion) return;
    this.explosion = true;
    this.startExplosion();
  }

  protected startExplosion(): void {
    const { vo } = this;
    if (!vo) return;
    vo.target?.flinch();
    this.bulletAni.visible = false;
    this.showExplosion(vo);
    vo.explosion();
    MusicPlayer.playSound('explosion', explosionGap);
  }

  protected showExplosion({ bullet, fightskill, target }: DamageVo): void {
    const monster = target?.vo?.monster;
    if (fightskill === 1 && this.showsSkillExplosion) {
      const { x, y } = this.explosionAni;
      this.skillexplosionAni = playOnce(this, effectUrl('skill_explorsion'), { x, y });
    }
    if (!bullet?.explosionanimation) {
      this.exploded();
      return;
    }
    this.explosionAni.scale.set(bullet.proportion === 1 ? monster?.proportion || 1 : 1);
    this.explosionAni.atlas = bullet.explosionURL;
    this.explosionAni.play(false);
  }

  /** Hits show at the side of the monster that faces the die, so that its face and its health stay free. */
  private placeExplosion({ pos, target }: DamageVo): void {
    const [across, down] = [pos.x - this.x, pos.y - this.y];
    const part = (1.5 * (target?.vo?.monster?.radius ?? 0)) / (Math.hypot(across, down) || 1);
    this.explosionAni.position.set(across * part, down * part);
  }

  protected exploded(): void {
    this.retire();
  }

  protected reset(): void {
    this.vo = undefined;
    this.explosion = false;
    this.explosionAni.stop();
    this.explosionAni.position.set(0, 0);
    this.skillexplosionAni?.destroy();
    this.skillexplosionAni = undefined;
  }
}
