import { type Context, refuse } from './feature';
import { sendMail } from './mail';
import { grant, type Item, joined } from './player/items';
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

/** The rewards of a ladder that were reached and not claimed. */
export const restOfLadder = (ladder: Ladder, reached: number, done: readonly number[]): Item[] =>
  ladder.flatMap(([at, id, num], index) => (reached >= at && !done.includes(index) ? { id, num } : []));

/** Mails rewards that were ready, but not claimed before their time ran out. */
export function mailForgotten({ player, realm }: Context, title: string, rewards: readonly Item[]): void {
  if (rewards.length > 0) sendMail(player, realm.now(), title, '这些是你忘了领的奖励。', joined(rewards));
}

/** The rewards of a pass's level: one for everybody, and one for those who have paid for the second row. */
export type PassRewards = readonly [free: Item, paid: Item];

/** What is left of the levels that were reached on a pass. Without `paid`, the second row was not bought. */
export const restOfPass = (
  reached: readonly PassRewards[],
  claimed: { free: readonly number[]; paid?: readonly number[] },
): Item[] =>
  reached.flatMap(([free, paid], level) => [
    ...(claimed.free.includes(level) ? [] : [free]),
    ...(claimed.paid && !claimed.paid.includes(level) ? [paid] : []),
  ]);
