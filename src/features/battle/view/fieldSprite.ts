import { Node, pool, timers } from '../../../engine';
import { runState } from '../../../model';

/** A view is pooled only after this time: shots and numbers may still refer to it. */
const grace = 1000;
const keys = new Set<string>();

/** The base of dice, monster and bullet views, which are pooled while a battle runs. */
export abstract class FieldSprite extends Node {
  private key = '';

  static take<T extends FieldSprite>(key: string, make: () => T): T {
    keys.add(key);
    const sprite = pool.take(key, make);
    sprite.key = key;
    return sprite;
  }

  /** Destroys all pooled views. */
  static clearPools(): void {
    for (const key of keys) pool.clear(key);
    keys.clear();
  }

  /** Leaves the field at once and forgets what it showed. */
  retire(): void {
    this.reset();
    this.remove();
    timers.once(grace, this, this.recover);
  }

  /** Back to the state of a new one. */
  protected abstract reset(): void;

  private recover(): void {
    if (runState.fight_state) pool.give(this.key, this);
    else this.destroy();
  }
}
