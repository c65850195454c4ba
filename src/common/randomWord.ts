/**
 * So many signs that nobody can guess: digits for an alphabet of ten signs, letters too for one of 36. Browsers make the usual
 * identifiers only for pages that come over TLS or from their own machine.
 */
export const randomWord = (count: number, signs: number): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(count)), (byte) => (byte % signs).toString(signs)).join('');
