import { Node, type Skeleton, skeleton } from '../../../engine';
import { AppConfig, type MonsterVo } from '../../../tables';
import { pinnedPicture } from './effects';

/** All monsters share a sheet. */
export const monsterSheet = (): string => `${AppConfig.MONSTER_URL}${AppConfig.active_boss ? 'wsj_' : ''}monsters.sk`;

/** Frames of its walk for every pixel of its path. */
const framesPerPixel = 0.6;

/** The body of a monster. Its animation follows the distance walked, so a frozen monster stands perfectly still. */
export class MonsterFigure extends Node {
  private readonly body: Skeleton = skeleton(this);
  /** Stands for the body where it does not move, such as an egg. */
  private readonly still = pinnedPicture(this, {});
  private kind = '';
  private isWalking = false;

  /** Shows a monster, a still picture in its place, or nothing. */
  show(monster: MonsterVo | undefined, still = ''): void {
    this.kind = monster?.icon.replace(/\.\w+$/, '') ?? '';
    this.still.src = still;
    this.body.visible = !still && !!monster;
    this.isWalking = false;
    if (monster) this.body.file = monsterSheet();
    this.walk(0);
  }

  /** Shows the pose after a walked distance. */
  walk(distance: number): void {
    const { body } = this;
    if (!this.isWalking) body.play(this.kind);
    this.isWalking = true;
    if (body.frameCount) body.frame = (Math.max(0, distance) * framesPerPixel) % body.frameCount;
  }

  /** Only bosses have this clip. */
  roar(): void {
    this.isWalking = false;
    this.body.play(`${this.kind}_roar`, false);
  }
}
