/** Simplified Chinese and English. Traditional Chinese is made from the simplified; a third text overrules that. */
export type Text = readonly [cn: string, en: string, tw?: string];
