/** Simplified characters and their traditional forms, in pairs. Where the form depends on the word, the words below decide. */
const PAIRS = '';

const WORDS: Record<string, string> = {};

const characters = new Map<string, string>();
for (let n = 0; n < PAIRS.length; n += 2) characters.set(PAIRS[n], PAIRS[n + 1]);
const words = Object.keys(WORDS).length ? new RegExp(Object.keys(WORDS).join('|'), 'g') : undefined;

const convert = (text: string) => text.replace(/\p{Script=Han}/gu, (char) => characters.get(char) ?? char);

export function toTraditional(simplified: string): string {
  if (!words) return convert(simplified);
  let result = '';
  let last = 0;
  for (const match of simplified.matchAll(words)) {
    result += convert(simplified.slice(last, match.index)) + WORDS[match[0]];
    last = match.index + match[0].length;
  }
  return result + convert(simplified.slice(last));
}
