/*
 * Draws a die's icon on a card of its quality, with an animated glow behind a switch. `show` may
 * be called again and again on one portrait, as it replaces the icon and the glow each time.
 */
import { QualityCard } from '../../common';
import { type Movie, movie, type Node, type NodeOptions, picture } from '../../engine';
import { Quality } from '../../protocol';
import type { DiceVo } from '../../tables';
import { AppConfig } from '../../tables';

const glowSize = 190;

/** A large picture of a die; legendary dice glow. */
export class DicePortrait extends QualityCard {
  /**
   * Read only inside `show`, so a change has no effect until the next call.
   */
  glows = true;
  private readonly icon;
  private glow: Movie | undefined;

  constructor(parent: Node | null | undefined, { width = 135, ...options }: NodeOptions) {
    super(parent, { ...options, width, height: width });
    const size = 1.04 * width;
    // The icon is a little larger than the card and sticks out at the top: for width 135 it is
    // 140.4 wide, at x -2.7 and y -14.85.
    this.icon = picture(this, { x: (width - size) / 2, y: -0.11 * width, width: size, height: size, fit: 'grow' });
  }

  show(row: DiceVo, isAwakened = false): void {
    this.showQuality(row.quality);
    this.icon.src = isAwakened ? row.awakenIcon : (row.article?.iconUrl ?? '');
    // Without this, each further call would leave another glow on the card.
    this.glow?.destroy();
    this.glow = undefined;
    if (!this.glows || row.quality !== Quality.legendary) return;
    this.glow = movie(this, {
      atlas: `${AppConfig.RES_URL}effect/${isAwakened ? 'dice_awake_effect' : 'dice_effect'}.atlas`,
      interval: 200,
      anchorX: 0.5,
      anchorY: 0.5,
      x: this.width / 2,
      y: this.height * 0.47,
      scale: this.width / glowSize,
    });
  }
}
