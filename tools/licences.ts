import { appendFileSync, readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const read = (path: string) => readFileSync(`node_modules/${path}`, 'utf8');

/**
 * Vite collects the licences of the libraries in the page, but only the name for @bufbuild/protobuf, which ships no text. It has
 * two: the notice of one is in its code, and the text of the other is the same as TypeScript's.
 */
export const addMissingLicences = (file: string): Plugin => ({
  name: 'licences',
  apply: 'build',
  writeBundle() {
    const [notice] = read('@bufbuild/protobuf/dist/esm/wire/varint.js').match(/^(\/\/.*\n)+/)!;
    const texts = ['## @bufbuild/protobuf, in full', notice.replaceAll(/^\/\/ ?/gm, ''), read('typescript/LICENSE')];
    appendFileSync(file, `\n${texts.join('\n\n')}`);
  },
});
