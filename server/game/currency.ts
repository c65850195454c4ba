/** Items that are counted in the title bar or on the account instead of lying in the bag. */
export const currency = {
  gold: 1000001,
  diamond: 1000002,
  crown: 1000003,
  trophy: 1000005,
  key: 1000006,
} as const;
