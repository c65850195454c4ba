interface Letter {
  /** A banned word ends here. */
  end: boolean;
  next: Map<string, Letter>;
}

const newLetter = (): Letter => ({ end: false, next: new Map() });
let root = newLetter();

/** How often each letter may still be used. */
type Supply = Map<string, number>;

const change = (supply: Supply, letters: string[], by: number) => {
  for (const letter of letters) supply.set(letter, (supply.get(letter) ?? 0) + by);
};

const has = (supply: Supply, letters: string[]) =>
  letters.every((letter) => (supply.get(letter) ?? 0) >= letters.filter((one) => one === letter).length);

/** The banned words in a text, short ones first: their letters may stand anywhere in it, each used once. */
function search(text: string): string[][] {
  const supply: Supply = new Map();
  change(supply, text.toLowerCase().split(''), 1);
  const found: string[][] = [];
  let beginnings: [string[], Letter][] = [[[], root]];
  while (beginnings.length) {
    const longer: typeof beginnings = [];
    for (const [letters, { next }] of beginnings) {
      for (const [letter, entry] of next) {
        const word = [...letters, letter];
        while (entry.end && has(supply, word)) {
          found.push(word);
          change(supply, word, -1);
        }
        if (entry.next.size && has(supply, word)) longer.push([word, entry]);
      }
    }
    beginnings = longer;
  }
  return found;
}

/** The filter for banned words. Its work grows with text and list, never with the number of letter combinations. */
export const ShieldUtils = {
  /** Reads the list: one word per line, which may end in a tab and a 0. */
  parseWords(list: string): void {
    root = newLetter();
    for (const line of list.split('\n')) {
      const word = line.replace('\t0', '').replace('\r', '').toLowerCase();
      let at = root;
      for (const letter of word.split('')) {
        const next = at.next.get(letter) ?? newLetter();
        at.next.set(letter, next);
        at = next;
      }
      if (word) at.end = true;
    }
  },

  isShield: (text: string): boolean => search(text).length > 0,

  /** The text with the letters of banned words turned into stars. */
  shieldWords(text: string): string {
    const letters = text.split('');
    for (const letter of search(text).flat()) {
      const place = letters.findIndex((one) => one.toLowerCase() === letter);
      if (place >= 0) letters[place] = '*';
    }
    return letters.join('');
  },
};
