/**
 * A text of `length` random characters that nobody can guess: digits if `radix` is 10, letters too if it is 36. Browsers offer
 * `crypto.randomUUID` only to pages that come over TLS or from localhost.
 */
export const randomString = (length: number, radix: number): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(length)), (byte) => (byte % radix).toString(radix)).join('');
