import { type Movie, movie, Node, type NodeOptions, picture } from '../../engine';
import type { DiceVo } from '../../tables';
import { AppConfig } from '../../tables';

const legendary = 4;
const glowSize = 190;

/** A large picture of a die; legends glow. */
export class DicePortrait extends Node {
  private readonly icon;
  private glow: Movie | undefined;

  constructor(parent: Node | null | undefined, { width = 135, ...options }: NodeOptions) {
    super(parent, { ...options, width, height: width });
    picture(this, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', width, height: width });
    const size = 1.25 * width;
    this.icon = picture(this, { x: (width - size) / 2, y: -0.18 * width, width: size, height: size, fit: 'grow' });
  }

  show(row: DiceVo, isAwakened = false): void {
    this.icon.src = isAwakened ? row.awakenIcon : (row.article?.iconUrl ?? '');
    this.glow?.destroy();
    this.glow = undefined;
    if (row.quality !== legendary) return;
    this.glow = movie(this, {
      atlas: `${AppConfig.RES_URL}effect/${isAwakened ? 'dice_awake_effect' : 'dice_effect'}.atlas`,
      interval: 200,
      anchorX: 0.5,
      anchorY: 0.5,
      x: this.width / 2,
      y: this.height / 2,
      scale: this.width / glowSize,
    });
  }
}
