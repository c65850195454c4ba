/** Packs that are offered when the player has reached something. */
export const offers = ['DiceGrowGiftFactory', 'GradeGrowthFactory', 'FormatGiftFactory'] as const;
/** Windows that open by themselves after the log-in and after battles. They would cover what is tested. */
export const notices = ['LoginNotifyFactory', ...offers] as const;
