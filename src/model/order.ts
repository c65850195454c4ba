import { RewardState } from '../protocol';

const claimableFirst: number[] = [RewardState.ready, RewardState.waiting, RewardState.claimed];

/** Compares by the first value that differs; smaller comes first. */
export const by =
  <T>(...values: ((one: T) => number)[]) =>
  (a: T, b: T): number => {
    for (const value of values) {
      const difference = value(a) - value(b);
      if (difference) return difference;
    }
    return 0;
  };

/** Where the state of a reward puts it in a list: claimable first, then what is still to earn, then what is claimed. */
export const claimOrder = (state: number): number => claimableFirst.indexOf(state);
