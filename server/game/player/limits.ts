/** Counts travel as 32-bit integers, so whatever is gained beyond that is lost. */
export const largestCount = 2 ** 31 - 1;

export const capped = (count: number) => Math.min(largestCount, count);
