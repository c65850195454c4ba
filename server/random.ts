/** The index that a random number falls on when each entry takes its share of 1. */
export function drawIndex(shares: readonly number[], random: number): number {
  let sum = 0;
  const index = shares.findIndex((share) => {
    sum += share;
    return random < sum;
  });
  return Math.max(0, index);
}

/** Numbers that look random and come out the same every time. */
export function seeded(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}
