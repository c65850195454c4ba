import { diceChestOpen } from '../../model';
import type { Reply } from '../../protocol';
import { LotteryPanel } from './reveal';

type Opened = Reply<'DICE_CHEST_OPEN_INFO'>;

/**
 * The server opens a won chest at once. Its reveal fills the screen, so it has to wait while a wheel turns or a result
 * is read.
 */
class ChestReveals {
  private readonly holders = new Set<object>();
  private waiting: Opened[] = [];
  private done: (() => void) | undefined;

  /** `done` runs when the player has seen it all. */
  show(opened: Opened, done: () => void): void {
    this.waiting.push(opened);
    this.done = done;
    this.showWaiting();
  }

  hold(owner: object): void {
    this.holders.add(owner);
  }

  release(owner: object): void {
    if (this.holders.delete(owner)) this.showWaiting();
  }

  /** The chests of one draw are revealed as one. */
  private showWaiting(): void {
    if (this.holders.size || !this.waiting.length) return;
    diceChestOpen.setList({ ...this.waiting[0], articlelist: this.waiting.flatMap(({ articlelist }) => articlelist) });
    this.waiting = [];
    new LotteryPanel(this.done).setInfo(diceChestOpen);
  }
}

export const chestReveals = new ChestReveals();
