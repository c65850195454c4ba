import { diceChestOpen } from '../../model';
import type { Reply } from '../../protocol';
import { LotteryPanel } from './reveal';

type Opened = Reply<'DICE_CHEST_OPEN_INFO'>;

/** Several chests as one, which holds each kind of item once. */
function merged(chests: Opened[]): Opened {
  const items = new Map<number, Opened['articlelist'][number]>();
  for (const item of chests.flatMap(({ articlelist }) => articlelist)) {
    items.set(item.id, { ...item, num: item.num + (items.get(item.id)?.num ?? 0) });
  }
  return { ...chests[0], articlelist: [...items.values()] };
}

/**
 * The server opens a won chest at once. Its reveal fills the screen, so it has to wait while a wheel turns, a result is read,
 * a battle is fought or another chest is revealed.
 */
class ChestReveals {
  private readonly holders = new Set<object>();
  /** Chests won by a draw that is still being shown. */
  private held: Opened[] = [];
  private queue: Opened[] = [];
  private shown: LotteryPanel | undefined;
  private done: (() => void) | undefined;

  /** `done` runs when the player has seen it all. */
  show(opened: Opened, done: () => void): void {
    this.held.push(opened);
    this.done = done;
    this.queueHeld();
  }

  hold(owner: object): void {
    this.holders.add(owner);
  }

  release(owner: object): void {
    if (this.holders.delete(owner)) this.queueHeld();
  }

  /** The chests of one draw or letter are revealed as one. */
  private queueHeld(): void {
    if (this.holders.size || !this.held.length) return;
    this.queue.push(this.held.length > 1 ? merged(this.held) : this.held[0]);
    this.held = [];
    if (!this.shown || this.shown.destroyed) this.reveal();
  }

  private reveal(): void {
    this.shown = undefined;
    const opened = this.queue.shift();
    if (!opened) {
      this.done?.();
      return;
    }
    diceChestOpen.setList(opened);
    this.shown = new LotteryPanel(() => this.reveal());
    this.shown.setInfo(diceChestOpen);
  }
}

export const chestReveals = new ChestReveals();
