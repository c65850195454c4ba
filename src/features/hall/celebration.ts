import { addSky, MusicPlayer } from '../../common';
import { type Asset, assets, box, button, label, movie, Node } from '../../engine';
import { app, factories } from '../../framework';
import { AppConfig, t } from '../../tables';

/** The middle of badge, ring and light. */
export const heart = { x: 360, y: 395 };
export const lightAtlas = () => `${AppConfig.RES_URL}effect/dice_lv_up_light.atlas`;

/** A full-screen congratulation. It loads its files, waits for the player's word, and lets go of them. */
export abstract class CelebrationPanel extends Node {
  protected readonly content: Node;

  constructor(private readonly callback?: () => void) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    addSky(this);
    this.content = box(this, { width: 720, height: app.StageHeight - app.posMove, y: app.posMove });
  }

  protected abstract readonly files: Asset[];
  protected abstract show(): void;

  protected open(sound: string): void {
    const load = () => assets.load(this.files);
    factories.get('FacLoadingFactory').startFactory(load, () => {
      this.show();
      app.topEffectLayer.add(this);
      MusicPlayer.playSound(sound);
    });
  }

  protected addTitle(text: string): void {
    label(this.content, {
      text,
      look: 'title',
      size: 60,
      strokeWidth: 8,
      stroke: '#935f05',
      y: 110,
      width: 720,
      align: 'center',
    });
  }

  protected addLight(): Node {
    return movie(this.content, { ...heart, atlas: lightAtlas(), interval: 200, anchorX: 0.5, anchorY: 0.5 });
  }

  protected addConfirm(options: { bottom?: number; y?: number }): Node {
    return button(this.content, { ...options, look: 'yellow', text: t('确定'), centerX: 0, onTap: () => this.close() });
  }

  private close(): void {
    this.destroy();
    assets.release(this.files);
    this.callback?.();
  }
}
