import { Node, picture, type Skeleton, skeleton, timers, tween } from '../../engine';
import { app, type LockKey, lockStage } from '../../framework';
import { AppConfig } from '../../tables';

const everybody = -1;

/** The busy spinner: turns over the locked stage while somebody waits for something. */
class TurnLoad extends Node {
  private isOpen = false;
  private animation: Skeleton | undefined;
  private readonly waits = new Map<LockKey, { stop: () => void }>();

  /** Until the first loading has finished nothing is covered. */
  openTurn(): void {
    this.isOpen = true;
    this.visible = false;
    this.touchable = false;
  }

  /** Waits under a key; after so many seconds, if any are given, the player gets the screen back. */
  startLoad(seconds = 0, key: LockKey = 'turnload'): void {
    if (!this.isOpen) return;
    lockStage(true, key);
    if (this.parent !== app.topEffectLayer) app.topEffectLayer.add(this);
    this.animation ??= skeleton(this, { file: `${AppConfig.DICE_URL}loading.sk`, rate: 3 });
    this.animation.position.set(app.StageWidth / 2, app.StageHeight / 2);
    if (!this.waits.size) this.animation.play('newAnimation');
    this.visible = true;
    const wait = this.waits.get(key) ?? { stop: () => this.timeOut(key) };
    this.waits.set(key, wait);
    if (seconds) timers.once(seconds * 1000, wait, wait.stop);
  }

  stopLoad(key: LockKey = 'turnload'): void {
    if (!this.isOpen) return;
    lockStage(false, key);
    const wait = this.waits.get(key);
    if (wait) timers.clear(wait);
    this.waits.delete(key);
    if (this.waits.size) return;
    this.visible = false;
    this.animation?.pause();
  }

  private timeOut(key: LockKey): void {
    this.stopLoad(key);
    console.info('请求超时');
    lockStage(false, everybody);
  }
}

export const tl = new TurnLoad();

/** Tells that answers are slow: a sign that comes and goes in a second and is never in the way. */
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
