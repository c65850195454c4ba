import { Node, stage } from '../engine';

export type LockKey = string | number;
/** Stands for every holder. */
const allKeys = -1;
const holders = new Set<LockKey>();

/** Releases the input lock for every key. */
export const unlockStage = (): void => lockStage(false, allKeys);

/**
 * Locks or unlocks the stage under a key. It stays locked until every key is released: its topmost child, usually the lock layer,
 * then takes all touches.
 */
export function lockStage(lock: boolean, key: LockKey): void {
  if (lock) {
    if (key !== allKeys) holders.add(key);
  } else if (key === allKeys) {
    holders.clear();
  } else {
    holders.delete(key);
  }
  const cover = stage.children.at(-1);
  if (!(cover instanceof Node)) return;
  if (lock) cover.resize(stage.width, stage.height);
  else if (!holders.size) cover.resize(0, 0);
}
