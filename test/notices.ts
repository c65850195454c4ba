/** What comes up by itself after the log-in and after battles. It would stand before what a test is about. */
export const notices = ['LoginNotifyFactory', 'DiceGrowGiftFactory', 'GradeGrowthFactory'] as const;
