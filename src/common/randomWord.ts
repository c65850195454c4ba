/**
 * A text of `count` random characters that nobody can guess: digits if `signs` is 10, letters too if it is 36. Browsers offer
 * `crypto.randomUUID` only to pages that come over TLS or from localhost.
 */
export const randomWord = (count: number, signs: number): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(count)), (byte) => (byte % signs).toString(signs)).join('');
