import { Button, type Movie, movie, Node, type NodeOptions, picture, tween } from '../../../engine';
import type { ComboSkillVo } from '../../../model';
import { AppConfig, t } from '../../../tables';

const sweepPause = 1500;
const sweepTime = 800;

/** Raises a combo skill; it shines when the player can pay for it. */
export class LevelupButton extends Button {
  private readonly window = new Node(this, { touchable: false });
  private readonly light = picture(this.window, { src: 'diceres/level_light.png', visible: false });
  private arrow: Movie | undefined;

  constructor(parent: Node, options: NodeOptions) {
    super(parent, { ...options, look: 'blue-small', width: 150 });
    this.window.resize(this.width - 10, this.height - 8);
    this.window.set({ x: 5, y: 2 });
    this.window.clip = true;
    this.light.resize(50, this.height);
  }

  setValue({ ismax, enough }: ComboSkillVo): void {
    const isReady = !ismax && enough;
    this.disabled = ismax;
    this.look = isReady ? 'green-small' : 'blue-small';
    this.text = ismax ? t('品质MAX') : t('提升品质');
    this.shine(isReady);
  }

  private shine(isReady: boolean): void {
    if (isReady === !!this.arrow) return;
    this.arrow?.destroy();
    this.arrow = undefined;
    this.light.visible = isReady;
    tween.cancel(this.light);
    if (!isReady) return;
    const atlas = `${AppConfig.RES_URL}effect/levelup_arrow.atlas`;
    this.arrow = movie(this, { atlas, interval: 100, x: 0, y: this.height / 2, anchorX: 0.5, anchorY: 0.5, touchable: false });
    this.light.x = -50;
    tween(this.light).to({ x: this.width }, sweepTime).to({ x: -50 }, 0).wait(sweepPause).repeat();
  }
}
