import { button, label, movie, Node, type NodeOptions } from '../../engine';
import { AppConfig } from '../../tables';

/** A like with its count. Likes are switched off, so it is made hidden. */
export class LikeButton extends Node {
  readonly btn = button(this, { skin: 'library/zan.png' });
  private readonly count = label(this, { look: 'caption', x: 50, height: 46, valign: 'middle' });

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { width: 110, height: 46, visible: false, ...options });
  }

  setInfo({ num, ispraise }: { num: number; ispraise: number }): void {
    this.count.text = num;
    this.btn.grey = ispraise !== 1;
  }

  /** Celebrates a like that was just given. */
  playEffect(): void {
    const atlas = `${AppConfig.RES_URL}effect/give_like.atlas`;
    const effect = movie(this, { atlas, loop: false, x: 23, anchorX: 0.5, anchorY: 1, touchable: false });
    effect.once('end', () => effect.destroy());
  }
}
