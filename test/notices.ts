/** Packs that are offered when something was reached. */
export const offers = ['DiceGrowGiftFactory', 'GradeGrowthFactory', 'FormatGiftFactory'] as const;
/** What comes up by itself after the log-in and after battles. It would stand before what a test is about. */
export const notices = ['LoginNotifyFactory', ...offers] as const;
