import { FestiveScreen, MusicPlayer } from '../../common';
import { type Asset, assets, button, movie, type Node } from '../../engine';
import { app, factories } from '../../framework';
import { AppConfig, t } from '../../tables';

/** The middle of badge, ring and light. */
export const badgeCenter = { x: 360, y: 420 };
export const lightAtlas = () => `${AppConfig.RES_URL}effect/dice_lv_up_light.atlas`;

/** A full-screen congratulation. It loads its files, waits for the player to confirm, and releases them. */
export abstract class CelebrationPanel extends FestiveScreen {
  constructor(private readonly callback?: () => void) {
    super();
  }

  protected abstract readonly files: Asset[];
  protected abstract show(): void;

  protected open(sound: string): void {
    const load = () => assets.load(this.files);
    factories.get('FacLoadingFactory').startFactory(load, () => {
      this.show();
      const { topEffectLayer } = app;
      // An earlier celebration that a battle had covered stays on top, so that the player sees it first.
      const earlier = topEffectLayer.children.findIndex((child) => child instanceof CelebrationPanel);
      topEffectLayer.addChildAt(this, earlier < 0 ? topEffectLayer.children.length : earlier);
      MusicPlayer.playSound(sound);
    });
  }

  protected addLight(): Node {
    return movie(this.content, { ...badgeCenter, atlas: lightAtlas(), interval: 200, scale: 1.6, anchorX: 0.5, anchorY: 0.5 });
  }

  protected addConfirm(parent = this.content): void {
    button(parent, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 130, onTap: () => this.close() });
  }

  private close(): void {
    this.destroy();
    assets.release(this.files);
    this.callback?.();
  }
}
