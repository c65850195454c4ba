import { type Context, refuse } from './feature';
import { grant, type Item } from './player/items';
import { ready, stateOf } from './player/progress';

/** Gives a reward once: `done` lists what was claimed before. */
export function claim({ player, realm }: Context, done: number[], id: number, earned = false, reward: readonly Item[] = []) {
  if (stateOf(done, id, earned) !== ready) refuse('奖励不可领取');
  done.push(id);
  return { articlelist: grant(player, reward, realm.random) };
}

/** A bar of rewards: what must be reached for each, and the reward. */
export type Ladder = readonly (readonly [at: number, id: number, num: number])[];

/** The rewards of a ladder with their states, as replies list them. */
export const rungs = (ladder: Ladder, reached: number, done: readonly number[]) =>
  ladder.map(([at, id, num], index) => ({ at, articlelist: { id, num, state: stateOf(done, index, reached >= at) } }));

export const hasReadyRung = (ladder: Ladder, reached: number, done: readonly number[]) =>
  ladder.some(([at], index) => reached >= at && !done.includes(index));

export function claimRung(context: Context, ladder: Ladder, reached: number, done: number[], index: number) {
  const [at, id, num] = ladder[index] ?? refuse('奖励不可领取');
  return claim(context, done, index, reached >= at, [{ id, num }]);
}
