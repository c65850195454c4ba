/*
 * Shows a gain of SP as an icon beside a number, centred on the node's place or a little to its
 * left. The inner node rises by 50 and the whole grid then destroys itself, at once or after the
 * icon's animation. `setInfo` is therefore meant to run once for each grid.
 */
import { type Digits, digits, ease, type Movie, Node, type NodeOptions, picture, tween } from '../../../engine';
import { effectUrl, pinnedMovie } from './effects';

const topY = -50;
const iconSize = 24;
const gap = 6;

/** An SP gain that rises from its place. */
export class AddSpGrid extends Node {
  private readonly sp = new Node(this);

  constructor(parent: Node, options: NodeOptions) {
    super(parent, options);
  }

  setInfo(addsp: number): void {
    const { sp } = this;
    const number = amount(sp, addsp);
    // The number comes first because its width sets the layout: at width 40, the icon starts at
    // -35 and the number at -5, ending at 35.
    const left = -(number.width + iconSize + gap) / 2;
    picture(sp, { src: 'fight/icon_sp.png', x: left, width: iconSize, height: iconSize });
    number.x = left + iconSize + gap;
    tween(sp)
      .to({ y: topY }, 800, ease.quartOut)
      .call(() => this.destroy());
  }
}

/** An SP gain whose icon plays an animation at the top. */
export class AddSpEffectGrid extends Node {
  private readonly sp = new Node(this);

  constructor(parent: Node, options: NodeOptions) {
    super(parent, options);
  }

  setInfo(addsp: number): void {
    const { sp } = this;
    const number = amount(sp, addsp);
    // No gap here, but a shift of 15 to the left: at width 40, the icon starts at -47 and the
    // number at -23.
    const left = -(number.width + iconSize) / 2 - 15;
    const icon = pinnedMovie(sp, effectUrl('skill_addsp'), { anchorX: 0, anchorY: 0.5, playing: false, interval: 50 });
    icon.position.set(left, iconSize / 2);
    number.x = left + iconSize;
    tween(sp)
      .to({ y: topY }, 200, ease.quartOut)
      .call(() => this.playIcon(icon));
  }

  private playIcon(icon: Movie): void {
    icon.play(false);
    icon.once('end', () =>
      tween(this)
        .wait(200)
        .call(() => this.destroy()),
    );
  }
}

const amount = (parent: Node, addsp: number): Digits => digits(parent, { look: 'caption', text: `+${addsp}`, height: iconSize });
