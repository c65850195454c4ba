import { Node, picture, type Skeleton, skeleton, timers, tween } from '../../engine';
import { app, type LockKey, lockStage, unlockStage } from '../../framework';
import { AppConfig } from '../../tables';

/** The busy spinner, which turns over the locked stage while the player has to wait. `startBusy` and `stopBusy` control it. */
class TurnLoad {
  private isOpen = false;
  private animation: Skeleton | undefined;
  private readonly waits = new Map<LockKey, { stop: () => void }>();

  /** Allows the spinner, which is not shown before the first loading has finished. */
  openTurn(): void {
    this.isOpen = true;
  }

  /** Begins to wait under a key. If `seconds` are given, the player gets the screen back after them. */
  startLoad(key: LockKey, seconds = 0): void {
    if (!this.isOpen) return;
    lockStage(true, key);
    if (!this.animation?.onStage) this.show();
    const wait = this.waits.get(key) ?? { stop: () => this.timeOut(key) };
    this.waits.set(key, wait);
    if (seconds) timers.once(seconds * 1000, wait, wait.stop);
  }

  stopLoad(key: LockKey): void {
    if (!this.isOpen) return;
    lockStage(false, key);
    const wait = this.waits.get(key);
    if (wait) timers.clear(wait);
    this.waits.delete(key);
    if (!this.waits.size) this.animation?.remove();
  }

  private show(): void {
    if (!this.animation || this.animation.destroyed)
      this.animation = skeleton(null, { name: 'TurnLoad', file: `${AppConfig.DICE_URL}loading.sk`, rate: 3, touchable: false });
    this.animation.position.set(app.StageWidth / 2, app.StageHeight / 2);
    app.topEffectLayer.add(this.animation).play('newAnimation');
  }

  private timeOut(key: LockKey): void {
    this.stopLoad(key);
    console.info('请求超时');
    unlockStage();
  }
}

export const tl = new TurnLoad();

/** The weak-signal icon: it fades in and out within a second and takes no input. */
class SignalWeak extends Node {
  constructor() {
    super(app.topEffectLayer, { centerX: 0, centerY: 0, touchable: false, alpha: 0 });
    picture(this, { src: 'library/wifi.png', centerX: 0, centerY: 0 });
    tween(this)
      .to({ alpha: 1 }, 500)
      .to({ alpha: 0 }, 500)
      .call(() => this.destroy());
  }
}

/** One at a time. */
export function showSingleWeak(): void {
  if (!app.topEffectLayer.children.some((child) => child instanceof SignalWeak)) new SignalWeak();
}
