interface TrieNode {
  /** Whether a banned word ends here. */
  isWordEnd: boolean;
  next: Map<string, TrieNode>;
}

const newTrieNode = (): TrieNode => ({ isWordEnd: false, next: new Map() });
let root = newTrieNode();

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
  let prefixes: [string[], TrieNode][] = [[[], root]];
  while (prefixes.length) {
    const longer: typeof prefixes = [];
    for (const [letters, { next }] of prefixes) {
      for (const [letter, entry] of next) {
        const word = [...letters, letter];
        while (entry.isWordEnd && has(supply, word)) {
          found.push(word);
          change(supply, word, -1);
        }
        if (entry.next.size && has(supply, word)) longer.push([word, entry]);
      }
    }
    prefixes = longer;
  }
  return found;
}

/** The filter for banned words. Its work grows with text and list, never with the number of letter combinations. */
export const ShieldUtils = {
  /** Reads the list: one word per line, which may end in a tab and a 0. */
  parseWords(list: string): void {
    root = newTrieNode();
    for (const line of list.split('\n')) {
      const word = line.replace('\t0', '').replace('\r', '').toLowerCase();
      let node = root;
      for (const letter of word.split('')) {
        const next = node.next.get(letter) ?? newTrieNode();
        node.next.set(letter, next);
        node = next;
      }
      if (word) node.isWordEnd = true;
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
